/*
 * Builds scene objects, components and assets from a JSON text. It works in two passes: Build
 * creates the tree of nodes and components and queues each component's fields, then FillFields
 * writes them, when every node that a reference may name exists. The reader keeps the steps that
 * led to the value at hand in _place, so that Mistake can find its line. Mistakes are collected
 * rather than thrown, and Report logs them at the end, so one bad entry does not stop the rest.
 * ReadAny runs this whole path for one text.
 */
#include "engine/scene/TemplateReader.h"

#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/ShortForms.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

namespace {

// The paths of all readers now alive, innermost last. Make looks here to notice a template that
// uses itself, even by way of others.
std::vector<std::string>& BeingRead() {
    static std::vector<std::string>& paths = *new std::vector<std::string>;
    return paths;
}

// Finds the line of a value by walking the text once more: only mistakes pay for it.
class LineFinder {
public:
    explicit LineFinder(std::string_view text) : _text(text) {}

    void EnterKey(std::string_view key) {
        const size_t start = _at;
        if (!Take('{')) return;
        while (!AtEnd() && !Take('}')) {
            const std::string_view found = Text();
            Take(':');
            if (found == key) return SkipBlanks();
            // Nested records are passed over whole, so a key of the same name further down is not
            // mistaken for this one.
            SkipValue();
            Take(',');
        }
        // The key stands in a short form, or was left unset.
        _at = start;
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
        // The position may lie one past the end after an escape at the end of the text, hence the
        // limit.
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
        // Stepping over the unexpected character keeps the loop in EnterKey moving on a text that
        // is not as it should be.
        if (!Take('"')) return ++_at, std::string_view();
        const size_t start = _at;
        while (!AtEnd() && _text[_at] != '"') _at += _text[_at] == '\\' ? 2 : 1;
        return _text.substr(start, std::min(_at++, _text.size()) - start);
    }
    // Moves past one value. Records and lists are followed by depth until the bracket that opened
    // them is closed, and texts are read whole so that brackets inside them do not count.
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
                    // This bracket closes the container around the value, so it is left for the
                    // caller to take.
                    if (depth == 0) return;
                    --depth;
                }
                ++_at;
                // This is the rest of a number or a word.
                if (depth == 0 && !std::strchr("{}[]:,", c))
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

// Each step must be a direct child of the node before it. Only the first is looked for among the
// given nodes.
SceneObject* FindPath(std::vector<SceneObject*> nodes, std::string_view path) {
    while (true) {
        const size_t slash = path.find('/');
        SceneObject* found = FindStep(nodes, path.substr(0, slash));
        if (!found || slash == std::string_view::npos) return found;
        nodes = ChildrenOf(*found);
        path.remove_prefix(slash + 1);
    }
}

// All fitting nodes of the first level below the object that has any.
template <class Fits> std::vector<SceneObject*> Shallowest(const SceneObject& object, Fits fits) {
    std::vector<SceneObject*> level = ChildrenOf(object), found;
    while (!level.empty() && found.empty()) {
        std::vector<SceneObject*> next;
        for (SceneObject* node : level) {
            if (fits(*node)) found.push_back(node);
            std::ranges::copy(ChildrenOf(*node), std::back_inserter(next));
        }
        level = std::move(next);
    }
    return found;
}

// A node called "Title" serves the fields Title, title, _title and m_title.
bool ServesField(std::string_view node, std::string_view field) {
    if (node == field) return true;
    // For the field "m_title" this leaves "title", whose first letter in upper case and remaining
    // letters must then match the node "Title".
    field.remove_prefix(field.starts_with("m_") ? 2 : field.starts_with('_') ? 1 : 0);
    return !field.empty() && !node.empty() && node[0] == std::toupper(uint8_t(field[0])) &&
           node.substr(1) == field.substr(1);
}

bool RefersToNothing(const ObjectClass::Field& field, const Component& component) {
    // This writer turns every reference that points somewhere into true, so what remains None
    // afterwards has no target. A list counts as nothing when it is empty or holds only such gaps.
    struct AnyTarget final : FieldWriter {
        Value Reference(const Object&) override { return true; }
    } writer;
    Value value;
    field.With(component, ObjectClass::Access::Read, [&](void* member) { value = field.Kind->Write(member, writer); });
    const List* list = value.AsList();
    return list ? std::ranges::all_of(*list, &Value::IsNone) : value.IsNone();
}

bool IsChildKey(std::string_view key) {
    return key.starts_with('+') || key.starts_with('#') || key == "Children";
}

bool IsShortForm(std::string_view key) {
    // A class with a lower-case name goes before a short form, so the table cannot hide it.
    return !key.empty() && std::islower(uint8_t(key[0])) && !ObjectClass::Named(key);
}

} // namespace

TemplateReader::TemplateReader(std::string_view text, std::string_view path, Value content)
    : _text(text)
    , _path(path)
    , _content(std::move(content)) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    try {
        // Content that was parsed before is used as it is. The text then serves only to find the
        // lines of mistakes.
        if (_content.IsNone()) _content = Json::Read(text);
    } catch (const JsonError& error) {
        throw TemplateError(_path + ": " + error.Message());
    }
    // This comes last because the destructor does not run when the constructor throws, and a path
    // entered earlier would stay in the list.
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

// Repeats the steps on the text: a step with a key enters a record, one without enters a list. For
// "Children", index 1, "Name" the finder stops at the list, skips one element, then stops at the
// value of "Name" and counts the line breaks before it.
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
    // A repeated node would tell it again.
    std::pair<int32_t, std::string> mistake(LineOf(_place), reason);
    if (std::ranges::find(_mistakes, mistake) == _mistakes.end()) _mistakes.push_back(std::move(mistake));
}

void TemplateReader::Report() const {
    for (const auto& [line, reason] : _mistakes)
        Log::Write(LogKind::Error, nullptr, "{0}:{1}: {2}", _path, line, reason);
}

// Gives a path that Node can follow back. The second "Card" below "Hand" becomes "Hand/Card[1]",
// while a first one has no brackets. With a top given, a node that does not stand below it gives
// an empty text, which is passed up unchanged. Without a top the path begins with the root's name.
std::string TemplateReader::PathBelow(const Transform* top, const Transform& node) {
    const Transform* parent = node.Parent();
    const std::string& name = node.GetSceneObject().Name();
    if (!parent) return top ? std::string() : name;
    int32_t earlier = 0;
    for (int32_t i = 0; &parent->Child(i) != &node; ++i) earlier += parent->Child(i).GetSceneObject().Name() == name;
    const std::string step = earlier > 0 ? name + "[" + std::to_string(earlier) + "]" : name;
    if (parent == top) return step;
    const std::string above = PathBelow(top, *parent);
    return above.empty() ? above : above + "/" + step;
}

// Finds the first step at any depth, on the shallowest level that has the name, and the further
// steps strictly child by child. Upwards, the search widens to the parent's whole subtree whenever
// nothing was found.
SceneObject* TemplateReader::Nearest(std::string_view path, const SceneObject& from, bool upwards) {
    const size_t slash = path.find('/');
    const std::string_view step = path.substr(0, slash), name = SplitIndex(step).first;
    for (const Transform* top = &from.GetTransform(); top; top = upwards ? top->Parent() : nullptr) {
        const std::vector<SceneObject*> named =
            Shallowest(top->GetSceneObject(), [&](const SceneObject& node) { return node.Name() == name; });
        if (named.empty()) continue;
        // An index makes the choice plain, so "Card[0]" is accepted where "Card" is reported. The
        // first node is still returned after the report.
        if (named.size() > 1 && step == name)
            Mistake(Format("{0} nodes called \"{1}\" are equally near", int32_t(named.size()), name));
        SceneObject* found = FindStep(named, step);
        // The climb ends at the first level that has the name, even if the index asks for more
        // nodes than stand there.
        return !found || slash == std::string_view::npos ? found : FindPath(ChildrenOf(*found), path.substr(slash + 1));
    }
    return nullptr;
}

// "#" is the object whose component is being filled and "#Name" the nearest such node seen from
// it, so both give null outside FillFields. "." is a template's root. Other paths begin below the
// root in a template, but with the name of a root in a scene.
SceneObject* TemplateReader::Node(std::string_view path) {
    if (path == "#") return _filled ? &_filled->GetSceneObject() : nullptr;
    if (path.starts_with('#'))
        return _filled ? Nearest(path.substr(1), _filled->GetSceneObject(), /*upwards=*/true) : nullptr;
    if (path == ".") return _isScene || _roots.empty() ? nullptr : _roots.front();
    return FindPath(_isScene || _roots.empty() ? _roots : ChildrenOf(*_roots.front()), path);
}

void* TemplateReader::Asset(std::string_view path, Resources::Pick pick) {
    return path.starts_with('#') ? OwnAsset(path.substr(1), pick) : AssetStore::Needed(path, pick);
}

void* TemplateReader::OwnAsset(std::string_view name, Resources::Pick pick) {
    const Value* record = orvanta::FindPath(_content.AsDictionary(), {"Assets", name});
    if (!record || !record->AsDictionary()) return nullptr;
    // The entry is made before the asset. An asset that refers back to itself finds the empty
    // entry and gets null instead of being made without end, and one that failed is not tried and
    // reported again.
    const auto [known, isNew] = _ownAssets.try_emplace(std::string(name));
    if (isNew) {
        // Mistakes inside the asset must point to its own record and not to the field that asked
        // for it, so the place is changed for the time of making.
        const std::vector<Step> asker = std::exchange(_place, {{"Assets", 0}, {known->first, 0}});
        known->second = MakeAsset(*record->AsDictionary());
        _place = asker;
        if (!known->second) return nullptr;
        const Ref<AssetShare> share = New<AssetShare>(_path + "/" + known->first);
        share->Add(*known->second.Get());
        // It lives as long as the template and its copies.
        AssetStore::Keep(share);
    }
    return known->second ? pick(*known->second.Get()) : nullptr;
}

SceneObject& TemplateReader::Make(const Dictionary& node, Transform* parent) {
    const std::string* use = node["Use"].AsText();
    if (use) {
        const kinds::Place place(*this, "Use");
        const SceneObject* source = nullptr;
        // If "a" uses "b" and "b" uses "a", the reader of "a" is still alive while "b" is loaded,
        // so the second "a" is found here.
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
    // A failed "Use" also ends here: an empty node takes its place, and the other keys are still
    // applied to it.
    return Lifecycle::CreateTemplate(parent);
}

// With a present object nothing is created and the keys are applied to it. Only an object made
// here without a parent becomes a root.
SceneObject& TemplateReader::Build(const Dictionary& node, Transform* parent, SceneObject* present) {
    SceneObject& object = present ? *present : Make(node, parent);
    if (!parent && !present) _roots.push_back(&object);
    // Children take after their parent, so that is finished first.
    for (const bool children : {false, true}) {
        for (const auto& [key, value] : node) {
            if (IsChildKey(key) != children) continue;
            const kinds::Place place(*this, key);
            try {
                Describe(object, key, value);
            } catch (const Error& error) {
                Mistake(error.Message());
            }
        }
    }
    return object;
}

void TemplateReader::Describe(SceneObject& object, const std::string& key, const Value& value) {
    // These are read elsewhere.
    if (key == "Use" || key == "Repeat" || key == "Assets") return;
    if (key == "Name") return object.SetName(value.ToText());
    if (key == "Active") return object.SetActive(value.ToBool());
    if (key == "Tag") return object.SetTag(value.ToText());
    if (key == "Order") return object.GetTransform().SetSiblingIndex(value.ToInt());
    if (key == "Layer") {
        const int32_t layer = Layers::Index(value.ToText());
        if (layer < 0) return Mistake("unknown layer \"" + value.ToText() + "\"");
        return object.SetLayer(layer);
    }
    if (key == "Components" || key == "Children") {
        if (!value.AsList()) return Mistake("expected a list");
        if (key == "Children") return BuildChildren(object, *value.AsList());
        return BuildComponents(object, *value.AsList());
    }
    if (IsChildKey(key)) {
        if (!value.AsDictionary()) return Mistake("a child is a record");
        const std::string_view name = std::string_view(key).substr(1);
        return key[0] == '+' ? AddChild(object, name, *value.AsDictionary())
                             : ChangeChild(object, name, *value.AsDictionary());
    }
    // A short form gets a list as one value, because its pattern may pick elements with "$1". For
    // a class, a list means several components, numbered from 0.
    if (IsShortForm(key)) return SetShortForm(object, key, value, 0);
    const List* several = value.AsList();
    if (!several) return SetComponent(object, key, value, 0);
    for (int32_t i = 0; i < several->Count(); ++i) {
        const kinds::Place place(*this, {}, i);
        SetComponent(object, key, (*several)[i], i);
    }
}

void TemplateReader::SetShortForm(SceneObject& object, std::string_view key, const Value& value, int32_t depth) {
    // The table may nest short forms, but a form that leads back to itself would recurse without
    // end. Depths 0 to 8 are expanded and the next one is refused.
    if (depth > 8) return Mistake(Format("the short form \"{0}\" uses itself", key));
    const Ref<Dictionary> meant = ShortForms::Expand(key, value);
    for (const auto& [name, fields] : *meant)
        if (IsShortForm(name))
            SetShortForm(object, name, fields, depth + 1);
        else
            SetComponent(object, name, fields, 0);
}

// The fields go to the object's component of that class and number, which is added when there is none yet.
void TemplateReader::SetComponent(SceneObject& object, const std::string& className, const Value& fields,
                                  int32_t number) {
    const ObjectClass* type = ObjectClass::Named(className);
    if (!type) return Mistake("unknown class \"" + className + "\"");
    if (!fields.AsDictionary()) return Mistake("expected a record with fields of " + className);
    Component* component = nullptr;
    for (const Ref<Component>& present : Lifecycle::ComponentsOf(object))
        if (&Lifecycle::ClassOf(*present) == type && number-- == 0) component = present.get();
    if (!component) component = Lifecycle::AddComponent(object, *type);
    if (!component) return Mistake("\"" + className + "\" is no component that can be added");
    if (const Value* enabled = fields.AsDictionary()->Find("Enabled")) component->SetEnabled(enabled->ToBool());
    // The fields wait for FillFields, since they may refer to nodes that come later in the text.
    // The place is kept with them so that mistakes found then still get the right line.
    _pending.push_back({Ref(component), fields, _place});
}

void TemplateReader::AddChild(SceneObject& object, std::string_view name, const Dictionary& node) {
    const int32_t copies = node.Contains("Repeat") ? node["Repeat"].ToInt() : 1;
    if (copies < 1 || copies > 1000) return Mistake("\"Repeat\" is a number from 1 to 1000");
    const ObjectClass& placeKind = Lifecycle::ClassOf(object.GetTransform());
    for (int32_t i = 0; i < copies; ++i) {
        SceneObject& child = Make(node, &object.GetTransform());
        child.SetName(SplitIndex(name).first);
        // A child takes on its parent's class of transform when that is a special one, unless the
        // node describes its "Transform" itself.
        if (&Lifecycle::ClassOf(child.GetTransform()) != &placeKind && *placeKind.Type != typeid(Transform) &&
            !node.Contains("Transform"))
            Lifecycle::AddComponent(child, placeKind);
        // FillByNames considers only nodes in this set, so this must happen before the fields are
        // filled. Children from a "Children" list are not entered.
        _added.insert(&child);
        Build(node, &object.GetTransform(), &child);
    }
}

// The path's first step may lie at any depth below the object. The keys are applied to the node
// that is found, and no new one is made.
void TemplateReader::ChangeChild(SceneObject& object, std::string_view path, const Dictionary& node) {
    SceneObject* child = Nearest(path, object, /*upwards=*/false);
    if (!child) return Mistake(Format("there is no \"{0}\" below \"{1}\" to change", path, object.Name()));
    // Build does not call Make for a present node, so the two keys have no effect here beyond this
    // mistake.
    if (node.Contains("Use") || node.Contains("Repeat")) Mistake("\"Use\" and \"Repeat\" belong to a new child, \"+\"");
    Build(node, child->GetTransform().Parent(), child);
}

// What stands beside "Use" is set on top: components by class, children by name.
void TemplateReader::BuildComponents(SceneObject& object, const List& components) {
    std::map<std::string_view, int32_t> seen;
    for (int32_t i = 0; i < components.Count(); ++i) {
        const kinds::Place place(*this, {}, i);
        const Dictionary* fields = components[i].AsDictionary();
        // The count for each class pairs the records with the components: the second record of a
        // class goes to the object's second component of it, or adds that one.
        if (const std::string* name = fields ? (*fields)["Class"].AsText() : nullptr)
            SetComponent(object, *name, components[i], seen[*name]++);
        else
            Mistake("a component is a record with its \"Class\"");
    }
}

void TemplateReader::BuildChildren(SceneObject& object, const List& children) {
    // Taken before the loop, so that records match only children that were there already, such as
    // those a "Use" brought along, and not ones made by this same list.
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
        // The number is added even when it is 0, because SplitIndex takes off the last brackets. A
        // node really named "Card[2]" is thus looked for as "Card[2][0]" and keeps its name whole.
        const std::string step = name + "[" + std::to_string(seen[name]++) + "]";
        Build(*child, &object.GetTransform(), FindStep(present, step));
    }
}

// A reference that nobody has set takes the "+" node of its own name below the component; a list takes all of them.
void TemplateReader::FillByNames(Component& component, const std::set<std::string_view>& written) {
    const Transform* top = _isScene ? nullptr : &_roots.front()->GetTransform();
    Dictionary paths;
    for (const ObjectClass::Field& field : Lifecycle::ClassOf(component).Fields()) {
        // A field written as null counts as written too, which is how a template keeps a reference
        // empty.
        if ((!field.Kind->RefersTo && !field.Kind->IsListOfReferences) || written.contains(field.Name)) continue;
        const std::vector<SceneObject*> nodes = Shallowest(component.GetSceneObject(), [&](const SceneObject& node) {
            return ServesField(node.Name(), field.Name) && _added.contains(&node);
        });
        // A target that came with a copied template is kept.
        if (nodes.empty() || !RefersToNothing(field, component)) continue;
        const Ref<List> all = New<List>();
        for (const SceneObject* node : nodes) all->Add(PathBelow(top, node->GetTransform()));
        if (!field.Kind->IsListOfReferences && nodes.size() > 1)
            Mistake(Format("several nodes fit the field \"{0}\": name one, or null", field.Name));
        else
            paths.Set(field.Name, field.Kind->IsListOfReferences ? Value(all) : (*all)[0]);
    }
    // The paths go through the same reading as written fields, so each kind of field turns them
    // into references in its own way.
    ReadObjectFields(component, paths, *this);
}

void TemplateReader::FillFields() {
    // Short forms and its class may all speak of one component.
    std::map<const Component*, const Pending*> last;
    std::map<const Component*, std::set<std::string_view>> written;
    for (const Pending& pending : _pending) last[pending.To.get()] = &pending;
    for (const Pending& pending : _pending) {
        _place = pending.Place;
        _filled = pending.To.get();
        // Entries are applied in the order of the text, so a later one for the same component
        // overwrites the fields it shares with an earlier one.
        ReadObjectFields(*pending.To, *pending.Fields.AsDictionary(), *this);
        for (const auto& [key, value] : *pending.Fields.AsDictionary()) written[pending.To.get()].insert(key);
        // A component named by both a short form and its class has two entries. The first only
        // writes its fields. Filling by names and OnAfterDeserialize wait for the second, when all
        // written fields are known.
        if (last[pending.To.get()] != &pending) continue;
        if (!_added.empty()) FillByNames(*pending.To, written[pending.To.get()]);
        Lifecycle::Guard(*pending.To, "OnAfterDeserialize", [&] { pending.To->OnAfterDeserialize(); });
    }
    _filled = nullptr;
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
    const NeededAssetsScope scope(*needs);
    const kinds::Place place(*this, "Roots");
    for (int32_t i = 0; i < roots->Count(); ++i) {
        const kinds::Place at(*this, {}, i);
        if (const Dictionary* root = (*roots)[i].AsDictionary())
            Build(*root, nullptr, nullptr);
        else
            Mistake("a root is a record");
    }
    // FillFields clears the place, but the step for "Roots" is still open here, so the steps are
    // put back for it.
    const std::vector<Step> kept = _place;
    FillFields();
    _place = kept;
    // All roots share the one record of needed assets.
    for (SceneObject* root : _roots) Lifecycle::SetAssets(*root, needs);
    return _roots;
}

Object* TemplateReader::ReadAsset() {
    // The content must be a record here. ReadAny makes sure of it by finding "Class" first.
    return MakeAsset(*_content.AsDictionary());
}

Object* TemplateReader::MakeAsset(const Dictionary& record) {
    const std::string name = record["Class"].ToText();
    const ObjectClass* type = ObjectClass::Named(name);
    const Ref<RefCounted> made = type && type->Make ? type->Make() : Ref<RefCounted>();
    auto* asset = dynamic_cast<Object*>(made.get());
    // A component is an Object too, but it belongs to a node and cannot stand alone as an asset.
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

// "Class" is tested first, so a record with both "Class" and "Name" is read as an asset. Content
// that is no record, or has none of these keys, gives null. Mistakes are logged even then, and
// what could be built is returned in spite of them.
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
