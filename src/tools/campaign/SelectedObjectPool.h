#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ResourcesManager;
class UISelectedObjectWidget;

class SelectedObjectPool : public Component { // keeps the action bar's buttons from one selection to the next
public:
    static constexpr const char* UI_TEMPLATE_PATH = "UIPrefabs/UISelectedObjectWidget";
    static constexpr int32_t POOL_CAPACITY = 5; // made in advance

    void Construct(ResourcesManager& resourcesManager) { _resourcesManager = &resourcesManager; }
    void InitializeUiTemplate();
    UISelectedObjectWidget* Dequeue(); // detached and inactive; none without a template
    void Enqueue(UISelectedObjectWidget* item);

private:
    void AddWidget();

    ResourcesManager* _resourcesManager = nullptr;
    Handle<SceneObject> _template;
    std::deque<Handle<UISelectedObjectWidget>> _pool;
    BOOST_DESCRIBE_CLASS(SelectedObjectPool, (Component), (), (), ())
};

} // namespace orvanta
