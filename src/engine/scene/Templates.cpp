#include "engine/scene/Templates.h"

#include "engine/base/text/Json.h"
#include "engine/scene/AssetStore.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/TemplateReader.h"

namespace orvanta {

SceneObject& Templates::Read(std::string_view text, std::string_view path) {
    const Ref<AssetNeeds> needs = New<AssetNeeds>();
    const AssetCollector collector(*needs);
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

    Value Reference(const Object& target) override {
        const auto* component = dynamic_cast<const Component*>(&target);
        const auto* object = component ? &component->GetSceneObject() : dynamic_cast<const SceneObject*>(&target);
        if (object == &_root) return ".";
        if (object)
            if (const std::string path = PathBelowRoot(object->GetTransform()); !path.empty()) return path;
        const Object& asset = object ? object->GetTransform().Root().GetSceneObject() : target;
        const std::string path = AssetStore::PathOf(asset);
        return path.empty() ? Value() : Value("@" + path);
    }

    Value Write(const SceneObject& object) {
        const Ref<Dictionary> node = New<Dictionary>();
        node->Set("Name", object.Name());
        if (object.Layer() != 0) node->Set("Layer", Layers::Name(object.Layer()));
        if (!object.Tag().empty()) node->Set("Tag", object.Tag());
        if (!object.ActiveSelf()) node->Set("Active", false);
        const Ref<List> components = New<List>();
        for (const Ref<Component>& component : Lifecycle::ComponentsOf(object)) {
            component->OnBeforeSerialize();
            const Ref<Dictionary> fields = New<Dictionary>();
            fields->Set("Class", Lifecycle::ClassOf(*component).Name);
            if (!component->Enabled()) fields->Set("Enabled", false);
            WriteObjectFields(*component, *fields, *this);
            const bool isPlain = fields->Count() == 1 && *Lifecycle::ClassOf(*component).Type == typeid(Transform);
            if (!isPlain) components->Add(fields);
        }
        if (components->Count() > 0) node->Set("Components", components);
        const Ref<List> children = New<List>();
        const Transform& place = object.GetTransform();
        for (int32_t i = 0; i < place.ChildCount(); ++i) children->Add(Write(place.Child(i).GetSceneObject()));
        if (children->Count() > 0) node->Set("Children", children);
        return node;
    }

private:
    std::string PathBelowRoot(const Transform& node) const { // "" outside of the root's tree
        const Transform* parent = node.Parent();
        if (!parent) return {};
        int32_t earlier = 0;
        const std::string& name = node.GetSceneObject().Name();
        for (int32_t i = 0; &parent->Child(i) != &node; ++i)
            earlier += parent->Child(i).GetSceneObject().Name() == name;
        const std::string step = earlier > 0 ? name + "[" + std::to_string(earlier) + "]" : name;
        if (parent == &_root.GetTransform()) return step;
        const std::string above = PathBelowRoot(*parent);
        return above.empty() ? above : above + "/" + step;
    }

    const SceneObject& _root;
};

// Fields of the class that makes its own default parts, and of its bases, are that class's care.
void CollectFields(const ObjectClass& type, const ObjectClass* partsMaker,
                   std::vector<const ObjectClass::Field*>& fields) {
    if (partsMaker && partsMaker->IsA(*type.Type)) return;
    for (const std::type_info* base : type.Bases)
        if (const ObjectClass* known = ObjectClass::Find(*base)) CollectFields(*known, partsMaker, fields);
    for (const ObjectClass::Field& field : type.OwnFields)
        if (field.Kind->RefersTo) fields.push_back(&field);
}

void MakeParts(Component& component, int32_t levels, std::vector<Component*>& made) {
    const ObjectClass& type = Lifecycle::ClassOf(component);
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
    return Json::Write(TemplateWriter(object).Write(object), {.Indented = true});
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
    for (Component* part : made) part->OnAfterDeserialize();
    for (Component* part : made) part->MakeDefaultParts();
    return &root;
}

} // namespace orvanta
