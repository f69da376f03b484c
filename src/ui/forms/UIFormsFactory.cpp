#include "ui/forms/UIFormsFactory.h"

#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Format.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

UIFormsFactory::UIFormsFactory(ResourcesManager& resourcesManager) : _resourcesManager(resourcesManager) {}

Task<Handle<SceneObject>> UIFormsFactory::LoadForm(const ClassInfo& formType, CancellationToken cancellation) {
    const Handle<SceneObject> found =
        co_await _resourcesManager.FindTemplateForFormAsync(std::string(formType.Name()), cancellation);
    co_return found ? Handle<SceneObject>(SceneObject::Instantiate(*found)) : Handle<SceneObject>();
}

Task<Handle<UIForm>> UIFormsFactory::CreateForm(const ClassInfo& formType, CancellationToken cancellation) {
    const Handle<SceneObject> object = co_await LoadForm(formType, cancellation);
    if (!object) {
        if (!PlatformHelper::IsReplayChecker && !cancellation.IsCancelled())
            zoLog::Error("UIFormsFactory", Format("Failed to create form of type {0}", formType.Name()));
        co_return Handle<UIForm>();
    }
    if (cancellation.IsCancelled()) {
        DestroyObject(object);
        co_return Handle<UIForm>();
    }
    UIForm* form = object->GetComponent<UIForm>();
    if (!form) {
        zoLog::Error("UIFormsFactory", Format("Can't find UIForm conponent of form {0}", formType.Name()));
        // Nobody would ever take the object away.
        DestroyObject(object);
        co_return Handle<UIForm>();
    }
    // A form comes to life when its object first becomes active, and switches itself off again. A template that is
    // stored inactive would do so at its first show.
    if (!object->ActiveSelf() && object->Activations() == 0) object->SetActive(true);
    co_return Handle<UIForm>(form);
}

} // namespace orvanta
