/*
 * Tests the collider's world bounds against the main camera's frustum planes in late frames and
 * raises an event when the answer changes. Without a camera rig, its view control or a collider,
 * the last answer stands.
 */
#include "visuals/controllers/RendererVisibilityObserver.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<RendererVisibilityObserver> registered;

RendererVisibilityObserver::~RendererVisibilityObserver() = default;

void RendererVisibilityObserver::OnLateFrame() {
    const GameCamera* rig = StaticDependenciesHolder::GameCamera.Get();
    const Collider* collider = GetComponent<Collider>();
    if (rig && rig->ViewControl() && collider)
        SetVisible(Intersects(rig->ViewControl()->CurrentMainCameraFrustumPlanes(), collider->WorldBounds()));
}

void RendererVisibilityObserver::SetVisible(bool visible) {
    // The new value is stored before the event, which sends the field.
    if (std::exchange(_visible, visible) != visible) OnVisibleChanged();
}

} // namespace orvanta
