/*
 * Tilts the rig with two fingers, shakes the view and keeps the additional cameras in step with
 * the virtual one. In OnFrame the scroll moves the goal LookAngleTo, and LookAngle eases after it;
 * in OnLateFrame the rig is turned by whatever LookAngle has changed since the last time. Jolts
 * come after the tilt, so they shift the finished pose. Once the main camera has rendered, its
 * position from before the jolt is put back.
 */
#include "visuals/camera/CameraViewControl.h"

#include "config/Feature.h"
#include "core/settings/PlatformHelper.h"
#include "engine/draw/Camera.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"
#include "engine/ui/input/Input.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraSwitcher.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

static const Registered<CameraViewControl> registered;

CameraViewControl::~CameraViewControl() = default;

static constexpr Vector3 Up{0, 1, 0};

void CameraViewControl::OnCreate() {
    _gameCamera = GetComponent<GameCamera>();
    if (mainCamera) mainCamera->Rendered.Add(this, &CameraViewControl::OnMainCameraRendered);
}

void CameraViewControl::OnEnable() {
    _gameCamera->SetNeedCheckCameraViewControl(true);
}

void CameraViewControl::OnDisable() {
    if (_gameCamera) _gameCamera->SetNeedCheckCameraViewControl(false);
}

void CameraViewControl::OnStart() {
    LookAngleTo = LookAngle = 0;
    _defaultRotation = GetTransform().Rotation();
    SyncClipPlaneForSceneCameras();
}

// ---- The cameras

const std::array<Plane, 6>& CameraViewControl::CurrentMainCameraFrustumPlanes() {
    if (!m_currentMainCameraFrustumPlanes) m_currentMainCameraFrustumPlanes = mainCamera->FrustumPlanes();
    return *m_currentMainCameraFrustumPlanes;
}

// The virtual camera's lens is the source. The copies do not follow by themselves, so this has to
// run after each change to it.
void CameraViewControl::SyncClipPlaneForSceneCameras() {
    const VirtualCamera& lens = *_virtualCameraTransform->GetComponent<VirtualCamera>();
    for (const Handle<Camera>& camera : AddititionalCameraArray) {
        if (!camera) continue;
        camera->SetNearClip(lens.NearClip());
        camera->SetFarClip(lens.FarClip());
    }
}

void CameraViewControl::SetFarClipForFrontSceneCameras(float farClipDistance) {
    _virtualCameraTransform->GetComponent<VirtualCamera>()->SetFarClip(farClipDistance);
    SyncClipPlaneForSceneCameras();
}

void CameraViewControl::SetEnableStateForSceneCameras(bool enabled) {
    if (!mainCamera) return;
    mainCamera->SetEnabled(enabled);
    for (const Handle<Camera>& camera : AddititionalCameraArray)
        if (camera) camera->SetEnabled(enabled);
}

void CameraViewControl::ForceMoveCameraToVirtualCamera() {
    // With another virtual camera live, the main camera belongs to that one and is left alone.
    if (!_gameCamera->CameraSwitcher()->InControl()) return;
    mainCamera->GetTransform().SetPositionAndRotation(_virtualCameraTransform->Position(),
                                                      _virtualCameraTransform->Rotation());
}

// ---- Tilt

void CameraViewControl::SetAngle(float angle) {
    _lastScroll = LookAngleTo = LookAngle = Clamp(angle, CameraScrollLimits);
}

// Moves only the goal; ControlScroll eases towards it.
void CameraViewControl::SetTargetAngle(float angle) {
    LookAngleTo = Clamp(angle, CameraScrollLimits);
}

static void WakeBrainOnRequest() { // the way back for a tester who has switched the main camera off
    if (PlatformHelper::IsMobilePlatform()) return;
    if (!Input::Key(KeyCode::C) || !Input::Key(KeyCode::LeftShift) || !Input::Key(KeyCode::LeftAlt)) return;
    if (CameraBrain* brain = SceneObject::FindComponent<CameraBrain>(Search::WithInactive))
        brain->GetSceneObject().SetActive(true);
}

void CameraViewControl::OnFrame() {
    WakeBrainOnRequest();
    if (_gameCamera->IsQuitting()) return;
    m_currentMainCameraFrustumPlanes.reset();
    // Without an unlocked TouchControl the easing stands still as well.
    if (const TouchControl* touches = TouchControl::Unlocked()) ControlScroll(*touches);
}

void CameraViewControl::ControlScroll(const TouchControl& touches) {
    CameraDragControl& drag = *_gameCamera->DragControl();
    const bool two = touches.TouchCount() == 2;
    if (two && !scrolling && std::abs(touches.twoFingerScroll()) > ScrollMinForce && touches.rightMouseButton) {
        scrolling = scrolling_happened = true;
        drag.SetCameraDrag(false);
        // Fixed for the whole scroll, so the tilt keeps turning about the same ground point.
        cachedPosition = drag.GroundPointUnder({float(Screen::Width() / 2), float(Screen::Height() / 2)});
    } else if (scrolling && !two) {
        scrolling = false;
        drag.SetCameraDrag(true);
    }
    if (touches.TouchCount() == 0) scrolling_happened = false;

    const float delta = _gameCamera->realDeltaTime();
    // The way of the fingers counts alike, however many frames it takes.
    if (scrolling) SetTargetAngle(LookAngleTo - touches.twoFingerScroll() * CameraScrollSpeed / 60);
    // Runs without fingers, too, so the tilt glides on to its goal after they have left.
    LookAngle = Maths::Lerp(LookAngle, LookAngleTo, delta * CameraScrollLerpSpeed);
}

void CameraViewControl::OnLateFrame() {
    if (mainCamera && !LockSetTransformOnLateUpdate) {
        ApplyTilt();
        UpdateJolting();
    }
    if (mainCamera) _lastMainCameraPosition = mainCamera->GetTransform().Position();
    _gameCamera->UnlockCameraViewControlLateUpdate();
}

void CameraViewControl::ApplyTilt() {
    Transform &rig = GetTransform(), &eye = *_virtualCameraTransform;
    // The axis below is taken from the eye's forward direction, so the eye has to face the rig
    // first.
    eye.LookAt(rig.Position());
    // From 10 to 12 degrees the step is -2. The exchange marks it as done before the check below
    // can drop it.
    const float step = std::exchange(_lastScroll, LookAngle) - LookAngle;
    // A step that would look straight down is dropped, not kept for later.
    if (step != 0 && orvanta::Angle(Up, rig.Position() - eye.Position()) + LookAngle <= 178)
        rig.RotateAround(cachedPosition, Normalized(Cross(eye.Forward(), Up)), step);
}

// ---- Shakes

void CameraViewControl::AddNewJolt(float time, float amplitude, const Vector3& pos) {
    // A time of 0 is refused, as UpdateJolting divides by it. Both times start out equal, which
    // means full strength.
    if (Feature::CameraHalt() && time > 0) m_JoltDescList.push_back({time, time, amplitude, pos});
}

void CameraViewControl::ClearAllJolts() {
    m_JoltDescList.clear();
    m_currentJoltingTime = 0;
}

// The strongest jolt moves the camera for one frame: the height control puts it back in the next.
void CameraViewControl::UpdateJolting() {
    if (m_JoltDescList.empty() || !Feature::CameraHalt()) return;
    float strongest = 0;
    for (JoltDesc& jolt : m_JoltDescList) {
        const float distance = Length(jolt.pos - _virtualCameraTransform->Position());
        // At no distance this is 1. With an influence of 0.01 and a distance of 10 it is 2.1, so
        // an amplitude of 4.2 counts as 2, and as 1 when half the time is left.
        const float fading = CUBIC_OR_LINEAR_INFLUENCE * (distance + distance * distance) + 1;
        // Jolts do not add up; only the strongest one counts.
        strongest = std::max(strongest, jolt.amplitude / fading * jolt.lastEffectTime / jolt.effectTime);
        jolt.lastEffectTime -= Time::Delta();
    }
    std::erase_if(m_JoltDescList, [](const JoltDesc& jolt) { return jolt.lastEffectTime < 0; });
    if (strongest != 0) {
        m_cameraLocalPosBeforeJolting = mainCamera->GetTransform().LocalPosition();
        m_currentJoltingTime += Time::Delta();
        // Keeps the curves' time within one second: 1.05 becomes 0.05.
        if (m_currentJoltingTime > 1) m_currentJoltingTime -= 1;
        const Vector3 offset{CameraJoltingXPosOffsetCurve.Evaluate(m_currentJoltingTime),
                             CameraJoltingYPosOffsetCurve.Evaluate(m_currentJoltingTime), 0};
        _virtualCameraTransform->Translate(offset * (10 * strongest));
    }
    // Also sets the curves' time back, so the next jolt begins at their start.
    if (m_JoltDescList.empty()) ClearAllJolts();
}

void CameraViewControl::OnMainCameraRendered(Camera& camera) {
    // The exchange empties the stored position, so it is restored once for each jolted frame and a
    // calm frame changes nothing.
    if (const auto before = std::exchange(m_cameraLocalPosBeforeJolting, {}))
        camera.GetTransform().SetLocalPosition(*before);
}

} // namespace orvanta
