/*
 * Components that tie cameras to other things in the scene. Two read the zoom percent of the
 * shared GameCamera every frame and pass it on, to a canvas scaler or to the performance monitor.
 * Others size an orthographic camera from a transform, detach a leftover render target on removal,
 * or forward position, rotation, zoom and angle to the controls of the game camera.
 */
#include "visuals/camera/CameraHelpers.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasScaler.h"
#include "render/quality/PerformanceMonitor.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<CameraOnDestroyCleaner> registeredCameraOnDestroyCleaner;
static const Registered<DynamicPixelsController> registeredDynamicPixelsController;
static const Registered<BindCameraSizeToScale> registeredBindCameraSizeToScale;
static const Registered<CameraFlyByController> registeredCameraFlyByController;
static const Registered<OldLODForTests> registeredOldLODForTests;
static const Registered<RenderTextureDrawable> registeredRenderTextureDrawable;

CameraOnDestroyCleaner::~CameraOnDestroyCleaner() = default;
DynamicPixelsController::~DynamicPixelsController() = default;
BindCameraSizeToScale::~BindCameraSizeToScale() = default;
CameraFlyByController::~CameraFlyByController() = default;
OldLODForTests::~OldLODForTests() = default;
RenderTextureDrawable::~RenderTextureDrawable() = default;

void CameraOnDestroyCleaner::OnCreate() {
    _target = GetComponent<Camera>();
}

void CameraOnDestroyCleaner::OnRemoved() {
    if (!_target || !_target->Target()) return;
    _target->SetTarget({});
    zoLog::Warn(this, "The camera's render target is still set: " + GetSceneObject().Path());
}

void DynamicPixelsController::OnFrame() {
    const float percent = StaticDependenciesHolder::GameCamera->HeightControl()->HeightPercent;
    // Compares with the last applied percent, not the last frame's, so a slow zoom still adds up:
    // after 0.500, 0.506 is skipped and 0.511 applied. The initial -1 lets the first frame
    // through.
    if (std::abs(_percent - percent) < TOLERANCE) return;
    _percent = percent;
    GetComponent<CanvasScaler>()->SetDynamicPixelsPerUnit(distanceCurve.Evaluate(percent));
}

float BindCameraSizeToScale::ReferenceScale() const {
    const Vector3 scale = Tr->WorldScale();
    return ReferenceAxis == Axis::X ? scale.x : ReferenceAxis == Axis::Y ? scale.y : scale.z;
}

void BindCameraSizeToScale::SetCameraSize() {
    if (Camera && Tr && Camera->IsOrthographic()) Camera->SetOrthographicSize(ReferenceScale() * K);
}

// Stores the ratio that SetCameraSize multiplies back: size 5 at scale 2 gives K 2.5, and at scale
// 3 the size becomes 7.5. Needs both handles set and a scale other than zero on the chosen axis.
void BindCameraSizeToScale::GetCurrentK() {
    K = Camera->OrthographicSize() / ReferenceScale();
}

// While this is null, the getters return neutral values and the setters do nothing.
GameCamera* CameraFlyByController::Rig() const {
    return IsActiveAndEnabled() ? StaticDependenciesHolder::GameCamera.Get() : nullptr;
}

Vector3 CameraFlyByController::Position() const {
    return Rig() ? Rig()->DragControl()->Position() : Vector3();
}

void CameraFlyByController::SetPosition(const Vector3& value) {
    if (Rig()) Rig()->DragControl()->SetPosition(value);
}

Quaternion CameraFlyByController::Rotation() const {
    return Rig() ? Rig()->RotationControl()->Rotation() : Quaternion();
}

void CameraFlyByController::SetRotation(const Quaternion& value) {
    if (Rig()) Rig()->RotationControl()->SetRotation(value);
}

float CameraFlyByController::Percent() const {
    return Rig() ? Rig()->HeightControl()->Percent() : 0;
}

void CameraFlyByController::SetPercent(float value) {
    // Sets the eased value and its target together, so the zoom's own easing does not pull the
    // camera away from the clip.
    if (Rig()) Rig()->HeightControl()->SetPercent(value);
}

float CameraFlyByController::Angle() const {
    return Rig() ? Rig()->ViewControl()->Angle() : 0;
}

void CameraFlyByController::SetAngle(float value) {
    if (Rig()) Rig()->ViewControl()->SetAngle(value);
}

void OldLODForTests::OnFrame() {
    // With lod0 at 0.5, a percent of 0.49 reports 30 frames and 0.5 already reports 10.
    const bool close = StaticDependenciesHolder::GameCamera->HeightControl()->HeightPercent < lod0;
    StaticDependenciesHolder::PerformanceMonitor->UpdateStatus(/*averageFps=*/close ? 30 : 10);
}

} // namespace orvanta
