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

void RendererVisibilityObserver::OnEnable() {
    if (const Collider* collider = GetComponent<Collider>()) m_objectBounds = collider->WorldBounds();
}

void RendererVisibilityObserver::OnLateFrame() {
    const GameCamera* rig = StaticDependenciesHolder::GameCamera.Get();
    if (rig && rig->ViewControl())
        SetVisible(Intersects(rig->ViewControl()->CurrentMainCameraFrustumPlanes(), m_objectBounds));
}

void RendererVisibilityObserver::SetVisible(bool visible) {
    if (std::exchange(_visible, visible) != visible) OnVisibleChanged();
}

} // namespace orvanta
