#pragma once

#include "engine/scene/Fields.h"
#include "engine/scene/Templates.h"

namespace orvanta {

// Builds what a JSON file of content/ describes: a template, a settings asset, the roots of a scene. Mistakes are
// collected with their lines and logged together; the rest loads.
class TemplateReader final : public FieldReader {
public:
    TemplateReader(std::string_view text, std::string_view path, Value content = {}); // none: it is parsed here
    ~TemplateReader() override;

    SceneObject& ReadTemplate();
    std::vector<SceneObject*> ReadScene(); // as templates; a reference starts with the name of its root
    Object* ReadAsset();                   // {"Class": ...}; none when there is no such asset class
    void Report() const;

    static Object* ReadAny(BytesView data, std::string_view path, const Value& content); // template or settings asset

    static std::string PathBelow(const Transform* top, const Transform& node); // as Node reads it; "" when outside

    SceneObject* Node(std::string_view path) override;
    void* Asset(std::string_view path, Resources::Pick pick) override;
    void Enter(std::string_view key, int32_t index) override;
    void Leave() override;
    void Mistake(std::string_view reason) override;

private:
    struct Step {
        std::string_view Key;
        int32_t Index;
    };
    struct Pending { // fields are set when all nodes exist, since they refer to each other
        Ref<Component> To;
        Value Fields;
        std::vector<Step> Place;
    };
    SceneObject& Build(const Dictionary& node, Transform* parent, SceneObject* present);
    SceneObject& Make(const Dictionary& node, Transform* parent);
    void Describe(SceneObject& object, const std::string& key, const Value& value);
    void SetShortForm(SceneObject& object, std::string_view key, const Value& value, int32_t depth);
    void SetComponent(SceneObject& object, const std::string& className, const Value& fields, int32_t number);
    void AddChild(SceneObject& object, std::string_view name, const Dictionary& node);
    void ChangeChild(SceneObject& object, std::string_view path, const Dictionary& node);
    SceneObject* Nearest(std::string_view path, const SceneObject& from, bool upwards);
    void FillByNames(Component& component, const std::set<std::string_view>& written);
    void BuildComponents(SceneObject& object, const List& components);
    void BuildChildren(SceneObject& object, const List& children);
    void FillFields();
    Object* MakeAsset(const Dictionary& record);
    void* OwnAsset(std::string_view name, Resources::Pick pick); // of the template's "Assets"
    int32_t LineOf(std::span<const Step> place) const;

    std::string_view _text;
    std::string _path;
    Value _content;
    std::vector<SceneObject*> _roots;
    bool _isScene = false;
    std::map<std::string, Handle<Object>, std::less<>> _ownAssets;
    std::vector<Step> _place;
    std::vector<Pending> _pending;
    std::set<const SceneObject*> _added; // by a "+" of this file
    const Component* _filled = nullptr;  // whose fields are being read
    std::vector<std::pair<int32_t, std::string>> _mistakes;
};

} // namespace orvanta
