/*
 * Replays the animations of a model that the renderer already holds, or else fetches one from the
 * pool and puts it there.
 */
#include "ui/story/AvatarPicture.h"

#include "features/events/SpecialEventsHelper.h"
#include "render/pools/ObjectsPool.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/story/Render3DRandomAnimationsController.h"

namespace orvanta {

Task<bool> ShowAvatar(Handle<UIRenderer3D> renderer, AvatarType avatar, CancellationToken token) {
    const auto play = [](const SceneObject* model) {
        Render3DRandomAnimationsController::PlayAvatarAnimations(model, 0, /*randomNoAttention=*/true);
    };
    if (!renderer) co_return false;
    if (renderer->IsActiveAndEnabled() && renderer->ObjectToRender()) {
        play(renderer->ObjectToRender());
        co_return true;
    }
    // Taken before the wait, so that a later call makes this one outdated.
    const int32_t request = renderer->BeginModelRequest();
    const std::string code = SpecialEventsHelper::CurrentOverridenAvatarCode(DialogsHelper::GetAvatarModelId(avatar));
    ObjectsPool& pool = ObjectsPool::instance();
    const Handle<SceneObject> model =
        co_await pool.request_obj_instance_async(code, "", {}, {}, ObjectPrefabType::Tutorial, token, {}, true);
    // During the wait the renderer may have gone, the token been cancelled or a newer request
    // begun. The model then goes back to the pool, as nobody would show or return it.
    if (!renderer || token.IsCancelled() || !renderer->IsLatestModelRequest(request)) {
        pool.disable_obj(model.Get(), ObjectPrefabType::Tutorial, true);
        co_return false;
    }
    // Without a model the renderer's object is switched off, and the caller gets false.
    renderer->GetSceneObject().SetActive(bool(model));
    if (model) {
        renderer->SetObjectToRender(model.Get());
        play(model.Get());
    }
    co_return bool(model);
}

} // namespace orvanta
