#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

class ClassInfo;
class ResourcesManager;
class UIForm;

// Makes forms from the templates that bear their classes' names.
class UIFormsFactory {
public:
    explicit UIFormsFactory(ResourcesManager& resourcesManager);
    Task<Handle<SceneObject>> LoadForm(const ClassInfo& formType, CancellationToken cancellation);
    // Gives none when it fails, as the log tells.
    Task<Handle<UIForm>> CreateForm(const ClassInfo& formType, CancellationToken cancellation);

private:
    ResourcesManager& _resourcesManager;
};

} // namespace orvanta
