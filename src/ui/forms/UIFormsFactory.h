#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

class ClassInfo;
class ResourcesManager;
class UIForm;

class UIFormsFactory { // makes forms from the templates that bear their classes' names
public:
    explicit UIFormsFactory(ResourcesManager& resourcesManager);
    Task<Handle<SceneObject>> LoadForm(const ClassInfo& formType, CancellationToken cancellation); // or none
    Task<Handle<UIForm>> CreateForm(const ClassInfo& formType, CancellationToken cancellation);    // or none, as logged

private:
    ResourcesManager& _resourcesManager;
};

} // namespace orvanta
