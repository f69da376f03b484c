#include "engine/scene/TemplateReader.h"

#include "engine/base/Log.h"
#include "engine/base/text/Json.h"
#include "engine/scene/AssetStore.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

namespace {

std::vector<std::string>& BeingRead() {
    static std::vector<std::string>& paths = *new std::vector<std::string>;
    return paths;
}

// Finds the line of a value by walking the text once more: only mistakes pay for it.
class LineFinder {
public:
    explicit LineFinder(std::string_view text) : _text(text) {}

    void EnterKey(std::string_view key) {
        if (!Take('{')) return;
        while (!AtEnd() && !Take('}')) {
            const std::string_view found = Text();
            Take(':');
            if (found == key) return SkipBlanks();
            SkipValue();
            Take(',');
        }
    }
    void EnterIndex(int32_t index) {
        if (!Take('[')) return;
        for (; index > 0 && !AtEnd(); --index) {
            SkipValue();
            Take(',');
        }
        SkipBlanks();
    }
    int32_t Line() const {
        return 1 + int32_t(std::count(_text.begin(), _text.begin() + ptrdiff_t(std::min(_at, _text.size())), '\n'));
    }

private:
    bool AtEnd() const { return _at >= _text.size(); }
    void SkipBlanks() {
        while (!AtEnd()) {
            if (_text.substr(_at, 2) == "//")
                _at = std::min(_text.find('\n', _at), _text.size());
            else if (_text.substr(_at, 2) == "/*")
                _at = std::min(_text.find("*/", _at), _text.size() - 2) + 2;
            else if (std::strchr(" \t\r\n", _text[_at]))
                ++_at;
            else
                return;
        }
    }
    bool Take(char expected) {
        SkipBlanks();
        if (AtEnd() || _text[_at] != expected) return false;
        ++_at;
        return true;
    }
    std::string_view Text() { // keys with escapes are not told apart: nobody writes them
        if (!Take('"')) return ++_at, std::string_view();
        const size_t start = _at;
        while (!AtEnd() && _text[_at] != '"') _at += _text[_at] == '\\' ? 2 : 1;
        return _text.substr(start, std::min(_at++, _text.size()) - start);
    }
    void SkipValue() {
        int32_t depth = 0;
        do {
            SkipBlanks();
            if (AtEnd()) return;
            const char c = _text[_at];
            if (c == '"') {
                Text();
            } else {
                if (c == '{' || c == '[') ++depth;
                if (c == '}' || c == ']') {
                    if (depth == 0) return;
                    --depth;
                }
                ++_at;
                if (depth == 0 && !std::strchr("{}[]:,", c)) // the rest of a number or a word
                    while (!AtEnd() && !std::strchr(",]} \t\r\n/", _text[_at])) ++_at;
            }
        } while (depth > 0);
    }

    std::string_view _text;
    size_t _at = 0;
};

// "Card[1]" is the second node of that name.
std::pair<std::string_view, int32_t> SplitIndex(std::string_view step) {
    const size_t bracket = step.ends_with(']') ? step.rfind('[') : std::string_view::npos;
    if (bracket == std::string_view::npos) return {step, 0};
    int32_t index = 0;
    const char* end = step.data() + step.size() - 1;
    const auto parsed = std::from_chars(step.data() + bracket + 1, end, index);
    if (parsed.ec != std::errc() || parsed.ptr != end) return {step, 0};
    return {step.substr(0, bracket), index};
}

SceneObject* FindStep(std::span<SceneObject* const> nodes, std::string_view step) {
    auto [name, index] = SplitIndex(step);
    for (SceneObject* node : nodes)
        if (node->Name() == name && index-- == 0) return node;
    return nullptr;
}

std::vector<SceneObject*> ChildrenOf(const SceneObject& object) {
    std::vector<SceneObject*> children;
    const Transform& place = object.GetTransform();
    for (int32_t i = 0; i < place.ChildCount(); ++i) children.push_back(&place.Child(i).GetSceneObject());
    return children;
}

} // namespace

TemplateReader::TemplateReader(std::string_view text, std::string_view path, Value content)
    : _text(text)
    , _path(path)
    , _content(std::move(content)) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    try {
        if (_content.IsNone()) _content = Json::Read(text);
    } catch (const JsonError& error) {
        throw TemplateError(_path + ": " + error.Message());
    }
    BeingRead().push_back(_path);
}

TemplateReader::~TemplateReader() {
    BeingRead().pop_back();
}

void TemplateReader::Enter(std::string_view key, int32_t index) {
    _place.push_back({key, index});
}

void TemplateReader::Leave() {
    _place.pop_back();
}

int32_t TemplateReader::LineOf(std::span<const Step> place) const {
    LineFinder finder(_text);
    for (const Step& step : place)
        if (step.Key.empty())
            finder.EnterIndex(step.Index);
        else
            finder.EnterKey(step.Key);
    return finder.Line();
}

void TemplateReader::Mistake(std::string_view reason) {
    _mistakes.emplace_back(LineOf(_place), reason);
}

void TemplateReader::Report() const {
    for (const auto& [line, reason] : _mistakes)
        Log::Write(LogKind::Error, nullptr, "{0}:{1}: {2}", _path, line, reason);
}

SceneObject* TemplateReader::Node(std::string_view path) {
    if (path == ".") return _isScene || _roots.empty() ? nullptr : _roots.front();
    std::vector<SceneObject*> nodes = _isScene || _roots.empty() ? _roots : ChildrenOf(*_roots.front());
    while (true) {
        const size_t slash = path.find('/');
        SceneObject* found = FindStep(nodes, path.substr(0, slash));
        if (!found || slash == std::string_view::npos) return found;
        nodes = ChildrenOf(*found);
        path.remove_prefix(slash + 1);
    }
}

void* TemplateReader::Asset(std::string_view path, Resources::Pick pick) {
    return AssetStore::Needed(path, pick);
}

SceneObject& TemplateReader::Make(const Dictionary& node, Transform* parent) {
    const std::string* use = node["Use"].AsText();
    if (use) {
        const kinds::Place place(*this, "Use");
        const SceneObject* source = nullptr;
        if (std::find(BeingRead().begin(), BeingRead().end(), *use) != BeingRead().end())
            Mistake("\"" + *use + "\" uses itself");
        else if (source = Resources::Load<SceneObject>(*use); !source)
            Mistake("there is no template \"" + *use + "\"");
        if (source) {
            SceneObject& copy = Lifecycle::CopyAsTemplate(*source, parent);
            copy.SetName(source->Name());
            return copy;
        }
    }
    return Lifecycle::CreateTemplate(parent);
}

SceneObject& TemplateReader::Build(const Dictionary& node, Transform* parent, SceneObject* present) {
    SceneObject& object = present ? *present : Make(node, parent);
    if (!parent && !present) _roots.push_back(&object);
    for (const auto& [key, value] : node) {
        const kinds::Place place(*this, key);
        try {
            if (key == "Name") {
                object.SetName(value.ToText());
            } else if (key == "Active") {
                object.SetActive(value.ToBool());
            } else if (key == "Tag") {
                object.SetTag(value.ToText());
            } else if (key == "Layer") {
                const int32_t layer = Layers::Index(value.ToText());
                if (layer < 0)
                    Mistake("unknown layer \"" + value.ToText() + "\"");
                else
                    object.SetLayer(layer);
            } else if (key == "Components" && value.AsList()) {
                BuildComponents(object, *value.AsList());
            } else if (key == "Children" && value.AsList()) {
                BuildChildren(object, *value.AsList());
            } else if (key != "Use") {
                Mistake("a node has no \"" + key + "\" of this kind");
            }
        } catch (const ConversionError& error) {
            Mistake(error.Message());
        }
    }
    return object;
}

// What stands beside "Use" is set on top: components by class, children by name.
void TemplateReader::BuildComponents(SceneObject& object, const List& components) {
    std::map<std::string_view, int32_t> seen;
    for (int32_t i = 0; i < components.Count(); ++i) {
        const kinds::Place place(*this, {}, i);
        const Dictionary* fields = components[i].AsDictionary();
        const std::string* name = fields ? (*fields)["Class"].AsText() : nullptr;
        const ObjectClass* type = name ? ObjectClass::Named(*name) : nullptr;
        if (!type) {
            Mistake(name ? "unknown class \"" + *name + "\"" : "a component is a record with its \"Class\"");
            continue;
        }
        Component* component = nullptr;
        int32_t skipped = seen[type->Name]++;
        for (const Ref<Component>& present : Lifecycle::ComponentsOf(object))
            if (&Lifecycle::ClassOf(*present) == type && skipped-- == 0) component = present.get();
        if (!component) component = Lifecycle::AddComponent(object, *type);
        if (!component) {
            Mistake("\"" + *name + "\" is no component that can be added");
            continue;
        }
        if (const Value* enabled = fields->Find("Enabled")) component->SetEnabled(enabled->ToBool());
        _pending.push_back({component, fields, _place});
    }
}

void TemplateReader::BuildChildren(SceneObject& object, const List& children) {
    const std::vector<SceneObject*> present = ChildrenOf(object);
    std::map<std::string, int32_t> seen;
    for (int32_t i = 0; i < children.Count(); ++i) {
        const kinds::Place place(*this, {}, i);
        const Dictionary* child = children[i].AsDictionary();
        if (!child) {
            Mistake("a child is a record");
            continue;
        }
        const std::string name = (*child)["Name"].ToText();
        const std::string step = name + "[" + std::to_string(seen[name]++) + "]";
        Build(*child, &object.GetTransform(), FindStep(present, step));
    }
}

void TemplateReader::FillFields() {
    for (const Pending& pending : _pending) {
        _place = pending.Place;
        ReadObjectFields(*pending.To, *pending.Fields, *this);
        Lifecycle::Guard(*pending.To, "OnAfterDeserialize", [&] { pending.To->OnAfterDeserialize(); });
    }
    _place.clear();
    _pending.clear();
}

SceneObject& TemplateReader::ReadTemplate() {
    const Dictionary* node = _content.AsDictionary();
    if (!node) throw TemplateError(_path + ":1: a template is a record");
    SceneObject& root = Build(*node, nullptr, nullptr);
    FillFields();
    return root;
}

std::vector<SceneObject*> TemplateReader::ReadScene() {
    const Dictionary* scene = _content.AsDictionary();
    const List* roots = scene ? (*scene)["Roots"].AsList() : nullptr;
    if (!roots) throw TemplateError(_path + ":1: a scene has a list of \"Roots\"");
    _isScene = true;
    const Ref<AssetNeeds> needs = New<AssetNeeds>();
    const AssetCollector collector(*needs);
    const kinds::Place place(*this, "Roots");
    for (int32_t i = 0; i < roots->Count(); ++i) {
        const kinds::Place at(*this, {}, i);
        if (const Dictionary* root = (*roots)[i].AsDictionary())
            Build(*root, nullptr, nullptr);
        else
            Mistake("a root is a record");
    }
    const std::vector<Step> kept = _place;
    FillFields();
    _place = kept;
    for (SceneObject* root : _roots) Lifecycle::SetAssets(*root, needs);
    return _roots;
}

Object* TemplateReader::ReadAsset() {
    const Dictionary& record = *_content.AsDictionary();
    const std::string name = record["Class"].ToText();
    const ObjectClass* type = ObjectClass::Named(name);
    const Ref<RefCounted> made = type && type->Make ? type->Make() : Ref<RefCounted>();
    auto* asset = dynamic_cast<Object*>(made.get());
    if (!asset || dynamic_cast<Component*>(asset)) {
        const kinds::Place place(*this, "Class");
        Mistake("\"" + name + "\" is no class of assets");
        return nullptr;
    }
    Lifecycle::LetLive(*asset);
    ReadObjectFields(*asset, record, *this);
    asset->OnAfterDeserialize();
    return asset;
}

Object* TemplateReader::ReadAny(BytesView data, std::string_view path, const Value& parsed) {
    TemplateReader reader(std::string_view(reinterpret_cast<const char*>(data.data()), data.size()), path, parsed);
    const Dictionary* content = reader._content.AsDictionary();
    const auto has = [&](std::string_view key) { return content && content->Contains(key); };
    Object* made = nullptr;
    if (has("Class"))
        made = reader.ReadAsset();
    else if (has("Name") || has("Use") || has("Components") || has("Children"))
        made = &reader.ReadTemplate();
    reader.Report();
    return made;
}

} // namespace orvanta
