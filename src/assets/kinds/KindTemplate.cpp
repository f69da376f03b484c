/*
 * Turns a kind, for one look, level and purpose, into the JSON text of a template. The constructor
 * does the gathering: it measures the body, lays out a flat list of nodes linked by parent
 * pointers, and then adds clips, animators and components to them. Statements are read through
 * All, which fills in the measures, and names in them become paths or assets through Resolved. At
 * the end Written walks the nodes from the root and nests them, moving inner records of settings
 * classes into the shared assets on the way.
 */
#include "assets/kinds/KindTemplate.h"

#include "assets/kinds/KindLibrary.h"
#include "engine/draw/Renderer.h"

namespace orvanta {

namespace {

using Entries = std::initializer_list<std::pair<std::string_view, Value>>;

constexpr float FormPitch = 20, FormFieldOfView = 30; // of the camera that shows a model in a form

Value ListOf(const Vector3& vector) {
    return New<List>(std::initializer_list<Value>{vector.x, vector.y, vector.z});
}

// Records present on both sides are merged field by field; anything else, lists included, is
// replaced. {A: {x: 1, y: 2}} with {A: {y: 3}} merged in becomes {A: {x: 1, y: 3}}.
void Merge(Dictionary& into, const Dictionary& from) {
    for (const auto& [key, value] : from) {
        if (value.AsDictionary() && into[key].AsDictionary())
            Merge(*into[key].AsDictionary(), *value.AsDictionary());
        else
            into.Set(key, value);
    }
}

// A class that is known but has no Make counts as missing, because a component of it could not be
// created.
const ObjectClass* UsableClass(std::string_view name) {
    const ObjectClass* type = ObjectClass::Named(name);
    return type && type->Make ? type : nullptr;
}

template <class Base> bool IsA(std::string_view name) {
    const ClassInfo* type = ClassInfo::Named(name);
    return type && type->IsA(ClassInfo::Of<Base>());
}

// Reads the statement as it was written, without measures filled in, because Measure itself needs
// the scale before there are any.
Vector3 ScaleOf(const Kind& kind) {
    const KindStatement* scale = kind.Last("scale");
    return scale ? ShapeLine(scale->Text, scale->Place).Triple("scale", 1) : Vector3{1, 1, 1};
}

} // namespace

std::string KindTemplate::Write(KindLibrary& library, const Kind& kind, const KindTemplateName& name, Purpose purpose) {
    KindTemplate made(library, kind, name, purpose);
    // Writing the nodes can add assets, so it comes before the assets are set on the root.
    const Ref<Dictionary> root = made.Written(made._nodes.front());
    if (const std::string tag = kind.Setting("tag"); !tag.empty()) root->Set("Tag", tag);
    root->Set("Assets", made._assets);
    return Json::Write(root);
}

// The order of the steps matters. Measures come before the first call of All, body nodes before
// the pieces that hang on them, nodes and the view class before the clips, and clips before the
// animators. The fields of the view and the added components come last, so that they are merged
// over what the animators have set.
KindTemplate::KindTemplate(KindLibrary& library, const Kind& kind, const KindTemplateName& name, Purpose purpose)
    : _kind(kind)
    , _name(name)
    , _purpose(purpose) {
    const ShapeModel& body = library.BodyOf(kind, name.Look);
    Measure(body);
    const Node* above = nullptr;
    // The root takes the last part of the path, "Tank" for "units/Tank". Without a slash, rfind
    // gives npos, which plus 1 is 0, and the whole path is the name.
    for (const std::string& step : {name.Path.substr(name.Path.rfind('/') + 1), std::string("_ObjectPrefab"),
                                    std::string("basic"), std::string("Facing"), std::string("Model")})
        above = &AddNode(step, above);
    // The last node is Model here, and AddBody takes it from the same place, so no node may be
    // added in between.
    _nodes.back().Scale = ScaleOf(kind);
    AddBody(body);
    for (const KindStatement& statement : All({"node"})) AddPiece(statement);
    for (const KindStatement& statement : All({"view"}))
        if (const std::string view = ShapeLine(statement.Head(), statement.Place).Word(1); UsableClass(view))
            _view = view;
    ReadClips();
    AddAnimators();
    AddView();
    for (const KindStatement& statement : All({"add"})) AddComponent(statement);
}

void KindTemplate::Measure(const ShapeModel& body) {
    const Vector3 scale = ScaleOf(_kind);
    const auto scaled = [&](const Vector3& v) { return Vector3{v.x * scale.x, v.y * scale.y, v.z * scale.z}; };
    const Vector3 middle = scaled(body.Box().center), half = scaled(body.Box().extents);
    // A variable that is missing or is not a number counts as 0.
    const auto number = [&](std::string_view name) {
        const auto found = _kind.Variables.find(std::string(name));
        return found == _kind.Variables.end() ? 0 : Strings::ParseFloat(found->second).value_or(0);
    };
    const float turn = number("yaw") + number("lead");
    // A ball of radius r fills the view at r / sin(half the field of view). For 30 degrees and r =
    // 1 that is 1 / sin(15°) = 3.86, and 0.9 brings the camera closer, to 3.48. The lower bound
    // keeps an empty body from giving distance 0.
    const float distance = std::max(Length(half), 0.1f) * 0.9f / std::sin(FormFieldOfView / 360 * Maths::Pi);
    // Going this distance from the eye along the gaze leads to the point on the upright axis at
    // the middle height of the body.
    const Vector3 eye = Vector3{0, middle.y, 0} - FromEuler({FormPitch, turn, 0}) * Vector3{0, 0, distance};
    // The height is that of the top above the origin, while the extent holds full side lengths: a
    // box from 1 to 3 has height 3 and an extent of 2 upwards. The width is the longer of the two
    // level sides.
    _measures = {{"code", _name.Code},
                 {"level", std::to_string(_name.Level)},
                 {"look", std::to_string(_name.Look)},
                 {"height", Json::Write(middle.y + half.y)},
                 {"width", Json::Write(2 * std::max(half.x, half.z))},
                 {"middle", Json::Write(ListOf(middle))},
                 {"extent", Json::Write(ListOf(half * 2))},
                 {"eye", Json::Write(ListOf(eye))},
                 {"gaze", Json::Write(ListOf({FormPitch, turn, 0}))},
                 {"fov", Json::Write(FormFieldOfView)}};
}

// Returns copies in the order of the kind's statements, whatever the order of the words. ReadClips
// needs that to match keys to their clip. A pointer to one of them is good as long as the returned
// list lives.
std::vector<KindStatement> KindTemplate::All(std::initializer_list<std::string_view> words) const {
    std::vector<KindStatement> found;
    for (const KindStatement& statement : _kind.Statements)
        if (std::ranges::find(words, statement.Word()) != words.end())
            found.push_back({Kind::Filled(statement.Text, _measures), statement.Place, statement.IsInherited});
    return found;
}

// The root is "." and does not appear in the paths below it, so Model is
// "_ObjectPrefab/basic/Facing/Model". Nodes keep pointers to their parents and callers keep
// references, so the list must not move its elements when it grows.
KindTemplate::Node& KindTemplate::AddNode(const std::string& name, const Node* parent, const Vector3& position) {
    const std::string path = !parent ? "." : parent->Parent ? parent->Path + "/" + name : name;
    return _nodes.emplace_back(Node{name, path, parent, position});
}

KindTemplate::Node* KindTemplate::FindNode(std::string_view name, const KindStatement* asker) {
    if (name == "Root") return &_nodes.front();
    // The search leaves out the root, which is found as "Root" and not by its own name. Of several
    // nodes with one name, the first added is found.
    const auto found = std::find_if(_nodes.begin() + 1, _nodes.end(), [&](const Node& at) { return at.Name == name; });
    if (found != _nodes.end()) return &*found;
    // A statement of the kind itself must name an existing node. An inherited one may not fit this
    // body, so its caller gets null and skips it, as do callers that pass no asker.
    if (asker && !asker->IsInherited) asker->Fail("there is no node \"" + std::string(name) + "\"");
    return nullptr;
}

void KindTemplate::AddBody(const ShapeModel& body) {
    Node& model = _nodes.back();
    // Model is the first bone, so a list longer than one means that the body has joints; Show
    // decides by that.
    const auto bones = New<List>(std::initializer_list<Value>{model.Path});
    std::vector<const Node*> nodes;
    for (const ShapePoint& point : body.Points) {
        const bool hangs = point.Parent >= 0;
        // Points are placed in the space of the model, nodes relative to their parent: a point at
        // (0, 3, 1) under one at (0, 1, 0) gets (0, 2, 1). A parent must come before its children
        // in the list, or its node would not exist yet.
        const Vector3 base = hangs ? body.Points[size_t(point.Parent)].Place : Vector3();
        nodes.push_back(&AddNode(point.Name, hangs ? nodes[size_t(point.Parent)] : &model, point.Place - base));
        if (point.IsJoint) bones->Add(nodes.back()->Path);
    }
    const Bounds box = body.Box();
    // Top hangs outside Model and must have the scale worked in. Hit and Shot are below Model and
    // get it from there.
    const float top = (box.center.y + box.extents.y) * model.Scale.y;
    if (!FindNode("Top")) AddNode("Top", FindNode("_ObjectPrefab"), {0, top, 0});
    if (!FindNode("Hit")) AddNode("Hit", &model, {0, box.center.y, 0});
    if (!FindNode("Shot")) AddNode("Shot", &model, box.center + Vector3{0, 0, box.extents.z});
    // A body without corners has nothing to draw, but its points and the three places above are
    // still there to be named.
    if (body.Corners.empty()) return;

    const std::string material = _kind.Setting("material");
    Show(AddNode("LOD0", &model), KindLibrary::MeshPath(_kind, _name.Look), material, bones);
    if (_kind.Setting("plain").empty()) return;
    Node& plain = AddNode("LOD2", &model);
    // Starts inactive, so that the two meshes are not drawn over each other.
    plain.IsActive = false;
    Show(plain, KindLibrary::MeshPath(_kind, _name.Look, "plain"), material, bones);
}

void KindTemplate::AddPiece(const KindStatement& statement) {
    const ShapeLine line(statement.Head(), statement.Place);
    const Node* parent = FindNode(line.Has("on") ? line.WordAfter("on") : "Model", &statement);
    if (!parent) return;
    // Names must be unique because FindNode returns the first match. Points of the body and Top,
    // Hit and Shot count too.
    if (FindNode(line.Word(1))) statement.Fail("there is a node of this name already");
    Node& node = AddNode(line.Word(1), parent, line.Triple("at", 0));
    node.Euler = line.Triple("turn", 0);
    // "wider 0.2" on a scale of 1 gives (1.2, 1, 1.2): the height stays as it is.
    node.Scale = line.Triple("scale", 1) + Vector3{1, 0, 1} * line.Number("wider", 0, 0);
    node.IsActive = !line.Has("hidden");
    node.Template = line.WordAfter("template");
    const std::string material =
        line.Has("material") ? std::string(line.WordAfter("material")) : _kind.Setting("material");
    if (line.Has("part"))
        Show(node, KindLibrary::MeshPath(_kind, _name.Look, KindLibrary::PieceOf(statement)), material);
    if (line.Has("mesh")) Show(node, std::string(line.WordAfter("mesh")), material);
    if (line.Has("shadowless")) ComponentOf(node, "MeshRenderer").Set("CastsShadows", "Off");
}

void KindTemplate::Show(Node& node, const std::string& mesh, const std::string& material, const Ref<List>& bones) {
    const bool hasSkin = bones && bones->Count() > 1;
    // Kept on the node as well, so that a "$Name.mesh" reference can find it later.
    node.Mesh = "@" + mesh;
    if (!hasSkin) ComponentOf(node, "MeshFilter").Set("Mesh", node.Mesh);
    Dictionary& renderer = ComponentOf(node, hasSkin ? "SkinnedMeshRenderer" : "MeshRenderer");
    renderer.Set("SharedMaterials", New<List>(std::initializer_list<Value>{"@" + material}));
    if (const KindStatement* said = _kind.Last("material"); said && said->Arguments().back() == "shadowless")
        renderer.Set("CastsShadows", "Off");
    // A skinned renderer holds its mesh and bones itself; the unskinned one has got its mesh
    // through the MeshFilter.
    if (!hasSkin) return;
    renderer.Set("SharedMesh", node.Mesh);
    renderer.Set("Bones", bones);
}

// Callers ask for the same class on a node repeatedly, as AddAnimator does with the view, and
// count on getting the one record back with its earlier fields.
Dictionary& KindTemplate::ComponentOf(Node& node, std::string_view className) {
    node.Components->Add(className, New<Dictionary>());
    return *(*node.Components)[className].AsDictionary();
}

// What is said for a base class, or for a class that is not there, counts as far as the chosen class has such fields.
void KindTemplate::AddView() {
    if (_view.empty() || _purpose == Purpose::Studio) return;
    // The class is there, since the constructor takes a view name just after UsableClass has
    // accepted it.
    const ObjectClass& type = *ObjectClass::Named(_view);
    Dictionary& view = ComponentOf(_nodes.front(), _view);
    for (const KindStatement& statement : All({"view"})) {
        const Ref<Dictionary> said = statement.Record(), fields = New<Dictionary>();
        for (const auto& [key, value] : *said)
            if (statement.Arguments()[0] == _view || type.FindField(key)) fields->Set(key, value);
        // Later statements are merged over earlier ones, so a kind's own values win over those
        // said before them. A record always resolves to a record, so the result can be used
        // directly.
        Merge(view, *Resolved(fields, statement)->AsDictionary());
    }
}

void KindTemplate::AddComponent(const KindStatement& statement) {
    const ShapeLine line(statement.Head(), statement.Place);
    const std::string& className = line.Word(1);
    if (!UsableClass(className)) return;
    // The studio template keeps what can be seen: renderers and particle systems.
    if (_purpose == Purpose::Studio && !IsA<Renderer>(className) && className != "ParticleSystem") return;
    if (Node* node = FindNode(line.Has("on") ? line.WordAfter("on") : "Root", &statement))
        Merge(ComponentOf(*node, className), *Resolved(statement.Record(), statement)->AsDictionary());
}

// Goes through lists and records and replaces marked texts by what they name. An empty result
// tells the caller to leave the entry out, so a list closes up and a record lacks the key.
std::optional<Value> KindTemplate::Resolved(const Value& value, const KindStatement& statement) {
    if (const std::string* text = value.AsText(); text && text->starts_with('$'))
        return Reference(std::string_view(*text).substr(1), statement);
    if (const std::string* text = value.AsText(); text && (text->starts_with('*') || text->starts_with('+')))
        return Effect(*text, statement);
    if (const List* list = value.AsList()) {
        const auto resolved = New<List>();
        for (const Value& item : *list)
            if (const std::optional<Value> one = Resolved(item, statement)) resolved->Add(*one);
        return resolved;
    }
    if (!value.AsDictionary()) return value;
    const auto resolved = New<Dictionary>();
    for (const auto& [key, field] : *value.AsDictionary()) {
        const Value* className = field.AsDictionary() ? field.AsDictionary()->Find("Class") : nullptr;
        // A nested record of an unknown class is dropped together with its field.
        if (className && !ClassInfo::Named(className->ToText())) continue;
        if (const std::optional<Value> one = Resolved(field, statement)) resolved->Set(key, *one);
    }
    return resolved;
}

// "Barrel" is a node, "Shot*" the list of Shot, Shot2 and so on; "Tower.mesh" and "Deploy.clip" are assets.
std::optional<Value> KindTemplate::Reference(std::string_view text, const KindStatement& statement) {
    if (text.ends_with(".clip")) {
        std::optional<Value> clip = ClipReference(text.substr(0, text.rfind('.')));
        if (!clip) statement.Fail("there is no such clip: " + std::string(text));
        return clip;
    }
    if (text.ends_with('*')) {
        const std::string name(text.substr(0, text.size() - 1));
        const auto all = New<List>();
        // The next name is the count plus one, so after Shot comes Shot2. The list ends at the
        // first gap: with Shot, Shot2 and Shot4 it holds two. Just the first search can fail, as
        // the later ones pass no asker.
        for (const Node* node = FindNode(name, &statement); node;
             node = FindNode(name + std::to_string(all->Count() + 1)))
            all->Add(node->Path);
        return all;
    }
    const bool isMesh = text.ends_with(".mesh");
    const Node* node = FindNode(isMesh ? text.substr(0, text.rfind('.')) : text, &statement);
    if (!node) return {};
    return isMesh ? node->Mesh : node->Path;
}

// "+Name" describes an effect, "*Name" is an asset that holds the description; with "at NODE" both have a place.
std::optional<Value> KindTemplate::Effect(const std::string& text, const KindStatement& statement) {
    const ShapeLine line(text.substr(1), statement.Place);
    const Node* place = line.Has("at") ? FindNode(line.WordAfter("at"), &statement) : nullptr;
    // An inherited effect whose node is not in this body is left out rather than shown in the
    // wrong place.
    if (line.Has("at") && !place) return {};
    // "kept" also links the effect to its parent, besides turning off the automatic disabling.
    const auto description = New<Dictionary>(Entries{{"Name", line.Word(0)},
                                                     {"LinkToParent", line.Has("linked") || line.Has("kept")},
                                                     {"UseAutoDisable", !line.Has("kept")},
                                                     {"UseParentOrientation", !line.Has("upright")},
                                                     {"UseParentScale", line.Has("scaled")}});
    if (text[0] == '+') {
        description->Set("VfxUser", ".");
        if (place) description->Set("ParentTransform", place->Path);
        return description;
    }
    const auto holder = New<Dictionary>(Entries{{"Class", "VfxInstantiatePropertiesHolder"}, {"Desc", description}});
    return place ? New<Dictionary>(Entries{{"Holder", holder}, {"Tr", place->Path}}) : holder;
}

// A record of a settings class inside a field becomes one of the template's own assets.
Value KindTemplate::WithAssetsApart(const Value& value) {
    if (const List* list = value.AsList()) {
        const auto items = New<List>();
        for (const Value& item : *list) items->Add(WithAssetsApart(item));
        return items;
    }
    if (!value.AsDictionary()) return value;
    // Inner records are handled first, so an outer one already holds references when it is stored.
    const auto record = New<Dictionary>();
    for (const auto& [key, field] : *value.AsDictionary()) record->Set(key, WithAssetsApart(field));
    const std::string className = (*record)["Class"].ToText();
    if (!IsA<Object>(className)) return record;
    // The number is the count of assets so far: with two there already, the next name ends in 2.
    // It keeps records of the same class apart.
    const std::string name = Format("{0} {1}", className, _assets->Count());
    _assets->Set(name, record);
    return "@#" + name;
}

Ref<Dictionary> KindTemplate::Written(const Node& node) {
    const auto written = New<Dictionary>(Entries{{"Name", node.Name}});
    if (!node.Template.empty()) written->Set("Use", node.Template);
    if (!node.IsActive) written->Set("Active", false);
    if (const std::string layer = _kind.Setting("layer"); !layer.empty() && _purpose == Purpose::Game)
        written->Set("Layer", layer);
    const auto components = New<List>(), children = New<List>();
    components->Add(New<Dictionary>(Entries{{"Class", "Transform"},
                                            {"LocalPosition", ListOf(node.Position)},
                                            {"LocalEuler", ListOf(node.Euler)},
                                            {"LocalScale", ListOf(node.Scale)}}));
    for (const auto& [className, fields] : *node.Components) {
        const Value component = WithAssetsApart(fields);
        // The class is set after the inner assets are taken out. Set earlier, it could make the
        // component itself look like a settings record and move it into the assets.
        component.AsDictionary()->Set("Class", className);
        components->Add(component);
    }
    // Children are found by their parent pointer in the whole list, and so come out in the order
    // in which they were added.
    for (const Node& child : _nodes)
        if (child.Parent == &node) children->Add(Written(child));
    written->Set("Components", components);
    if (children->Count() > 0) written->Set("Children", children);
    return written;
}

} // namespace orvanta
