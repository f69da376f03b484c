/*
 * Turns text into a tree of objects and back, and makes a starting tree for a component class.
 * Reading is left to TemplateReader. Writing first builds a JSON record of the tree with
 * TemplateWriter, then lays it out as text with Print. Layer, tag, active state and enabled state
 * are left out where they have their default. A default tree gets a child for each reference field
 * that can be given one, and its callbacks run once all parts stand.
 */
#include "engine/scene/Templates.h"

#include "engine/base/text/Json.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/TemplateReader.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

SceneObject& Templates::Read(std::string_view text, std::string_view path) {
    // The scope opens before the reader is made and lasts until the return, so it covers the
    // parsing as well as the building. The root comes back even when mistakes were found; Report
    // logs them last.
    const Ref<AssetNeeds> needs = New<AssetNeeds>();
    const NeededAssetsScope scope(*needs);
    TemplateReader reader(text, path);
    SceneObject& root = reader.ReadTemplate();
    Lifecycle::SetAssets(root, needs);
    reader.Report();
    return root;
}

namespace {

class TemplateWriter final : public FieldWriter {
public:
    explicit TemplateWriter(const SceneObject& root) : _root(root) {}

    // A component is written as the path of its object, so the type of the field has to tell which
    // component is meant when the text is read. The root has no path below itself and is written
    // as ".".
    Value Reference(const Object& target) override {
        const auto* component = dynamic_cast<const Component*>(&target);
        const auto* object = component ? &component->GetSceneObject() : dynamic_cast<const SceneObject*>(&target);
        if (object == &_root) return ".";
        if (object)
            if (const std::string path = TemplateReader::PathBelow(&_root.GetTransform(), object->GetTransform());
                !path.empty())
                return path;
        // A target outside the written tree is named by the asset that its topmost node belongs
        // to, with "@" before the path. Without such a path the reference becomes null.
        const Object& asset = object ? object->GetTransform().Root().GetSceneObject() : target;
        const std::string path = AssetStore::PathOf(asset);
        return path.empty() ? Value() : Value("@" + path);
    }

    Ref<Dictionary> Write(const SceneObject& object) {
        const Ref<Dictionary> node = New<Dictionary>();
        // Children carry their name in the key under which they are written, so the root alone
        // needs a "Name".
        if (&object == &_root) node->Set("Name", object.Name());
        if (object.Layer() != 0) node->Set("Layer", Layers::Name(object.Layer()));
        if (!object.Tag().empty()) node->Set("Tag", object.Tag());
        if (!object.ActiveSelf()) node->Set("Active", false);
        for (const Ref<Component>& component : Lifecycle::ComponentsOf(object)) WriteComponent(*component, *node);
        const Transform& place = object.GetTransform();
        // The key holds a path in the form Node reads, such as "+Card[1]" for a second Card,
        // because Set with the bare name would replace the first one.
        for (int32_t i = 0; i < place.ChildCount(); ++i)
            node->Set("+" + TemplateReader::PathBelow(&place, place.Child(i)), Write(place.Child(i).GetSceneObject()));
        return node;
    }

private:
    void WriteComponent(Component& component, Dictionary& node) {
        // Must run before the fields are read, so that a component can still bring them up to
        // date.
        component.OnBeforeSerialize();
        const Ref<Dictionary> fields = New<Dictionary>();
        if (!component.Enabled()) fields->Set("Enabled", false);
        WriteObjectFields(component, *fields, *this);
        if (fields->Count() == 0 && GoesWithoutSaying(component)) return;
        const std::string_view name = Lifecycle::ClassOf(component).Name;
        // The first component of a class stands as a plain record. When Add refuses a second, that
        // record is wrapped in a list and the new one joins it: {a} becomes [{a}, {b}], and a
        // third is just appended.
        if (node.Add(name, fields)) return;
        if (!node[name].AsList()) node.Set(name, New<List>(List{node[name]}));
        node[name].AsList()->Add(fields);
    }

    bool GoesWithoutSaying(const Component& component) const { // a child's kind of transform is its parent's
        const Transform& place = component.GetTransform();
        if (&component != &place) return false;
        // The parent of the written root is not part of the text, so the root is compared with a
        // plain Transform instead.
        const Transform* parent = &place == &_root.GetTransform() ? nullptr : place.Parent();
        return typeid(place) == (parent ? typeid(*parent) : typeid(Transform));
    }

    const SceneObject& _root;
};

// Fills lines of 120 columns with the members of a record; each child begins a line of its own.
void Print(const Value& value, size_t indent, std::string& text) {
    const Dictionary* record = value.AsDictionary();
    const List* list = value.AsList();
    if (!record && !list) return void(text += Json::Write(value));
    bool isFirst = true;
    // The member is first printed on its own to learn its length: at column 90, a label of 10 and
    // a value of 15 make 115, more than 110, so it goes to a new line. It is then printed again
    // straight into the text, because its inner breaks depend on the column where it really
    // starts.
    const auto add = [&](const std::string& label, const Value& member) {
        std::string plain;
        Print(member, indent + 2, plain);
        const size_t column = text.size() - (text.rfind('\n') + 1);
        const bool breaks = label.starts_with("\"+") || column + label.size() + plain.size() > 110;
        text += std::exchange(isFirst, false) ? "" : ",";
        text += breaks ? "\n" + std::string(indent + 2, ' ') : text.ends_with('[') ? "" : " ";
        text += label;
        if (breaks)
            Print(member, indent + 2, text);
        else
            text += plain;
    };
    text += record ? '{' : '[';
    if (record)
        for (const auto& [key, member] : *record) add(Json::Write(key) + ": ", member);
    else
        for (const Value& element : *list) add("", element);
    text += list ? "]" : isFirst ? "}" : " }";
}

// Fields of the class that makes its own default parts, and of its bases, are that class's care.
void CollectFields(const ObjectClass& type, const ObjectClass* partsMaker,
                   std::vector<const ObjectClass::Field*>& fields) {
    if (partsMaker && partsMaker->IsA(*type.Type)) return;
    for (const std::type_info* base : type.Bases)
        if (const ObjectClass* known = ObjectClass::Find(*base)) CollectFields(*known, partsMaker, fields);
    for (const ObjectClass::Field& field : type.OwnFields)
        if (field.Kind->RefersTo) fields.push_back(&field);
}

// Parts are added to made before the component that refers to them. The levels stop classes that
// refer to each other from making parts without end: with 1, the parts get parts of their own, and
// those get none.
void MakeParts(Component& component, int32_t levels, std::vector<Component*>& made) {
    const ObjectClass& type = Lifecycle::ClassOf(component);
    // A PartsMaker that is Component itself counts as none, so all reference fields are then
    // collected.
    const bool hasMaker = type.PartsMaker && *type.PartsMaker != typeid(Component);
    std::vector<const ObjectClass::Field*> fields;
    CollectFields(type, hasMaker ? ObjectClass::Find(*type.PartsMaker) : nullptr, fields);
    for (const ObjectClass::Field* field : fields) {
        const std::type_info& wanted = *field->Kind->RefersTo;
        const ObjectClass* part = ObjectClass::Find(wanted);
        const bool isObject = wanted == typeid(SceneObject);
        if (!isObject && (!part || !part->Make))
            continue; // an interface or abstract class: who knows which one is meant
        SceneObject& child = Lifecycle::CreateTemplate(&component.GetTransform());
        child.SetName(field->Name);
        Object* target = &child;
        if (!isObject) {
            // The new child has its transform already, so a field of that type takes it and no
            // component is added.
            Component* added =
                wanted == typeid(Transform) ? &child.GetTransform() : Lifecycle::AddComponent(child, *part);
            if (!added) continue;
            target = added;
            if (levels > 0) MakeParts(*added, levels - 1, made);
            made.push_back(added);
        }
        field->With(component, ObjectClass::Access::Write, [&](void* value) { field->Kind->Refer(value, *target); });
    }
}

} // namespace

std::string Templates::Write(const SceneObject& object) {
    std::string text;
    Print(TemplateWriter(object).Write(object), 0, text);
    return text + "\n";
}

SceneObject* Templates::MakeDefault(std::string_view className) {
    const ObjectClass* type = ObjectClass::Named(className);
    if (!type || !type->Make || !type->IsA(typeid(Component))) return nullptr;
    SceneObject& root = Lifecycle::CreateTemplate(nullptr);
    root.SetName(className);
    Component* component = Lifecycle::AddComponent(root, *type);
    if (!component) return nullptr;
    std::vector<Component*> made;
    MakeParts(*component, 1, made);
    made.push_back(component);
    // Two passes: no MakeDefaultParts runs before all the parts have been through
    // OnAfterDeserialize. The component itself was added last, so it finds its parts finished in
    // both.
    for (Component* part : made) part->OnAfterDeserialize();
    for (Component* part : made) part->MakeDefaultParts();
    return &root;
}

} // namespace orvanta
