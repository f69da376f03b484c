/*
 * Polls the enabled cameras once a frame on iPhones and hands out cleaner components when their
 * number has changed.
 */
#include "visuals/camera/CamerasDestroyHelper.h"

#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/CameraHelpers.h"

namespace orvanta {

void CamerasDestroyHelper::Initialize() {
    if (PlatformHelper::IPhonePlayer()) Work().Forget();
}

Task<> CamerasDestroyHelper::Work() {
    for (size_t previousCount = 0;;) {
        co_await Frame::Next();
        const std::vector<Camera*> cameras = Camera::AllEnabled();
        // The count starts at 0, so the first cameras found trigger a pass; later passes meet
        // cameras that already have the component, which GetOrAddComponent allows for.
        if (std::exchange(previousCount, cameras.size()) == cameras.size()) continue;
        for (Camera* camera : cameras) camera->GetSceneObject().GetOrAddComponent<CameraOnDestroyCleaner>();
    }
}

static const RegisteredService<CamerasDestroyHelper> service;

} // namespace orvanta
