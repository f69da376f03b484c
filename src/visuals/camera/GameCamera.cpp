/*
 * Joins the camera rig to its control components and tells listeners the place of the view once it
 * is final in a frame. Construct has to come before Initialize, which subscribes through the
 * stored bus. OnCreate records the starting limits, and until it is through no place is reported.
 * From then on the rig's late step and the view control's each raise a flag, and when both that
 * are needed stand, the bubbles are updated and the place goes out. Locking works apart from this,
 * by switching the touch control's object off.
 */
#include "visuals/camera/GameCamera.h"

#include "app/managers/CrashReportHelper.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/ScreenSignals.h"
#include "config/ConfigConstants.h"
#include "core/scene/TransformHelper.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"
#include "platform/statistics/StatSender.h"
#include "render/pools/LookCamera.h"
#include "render/quality/DeviceFeatures.h"
#include "visuals/audio/ZoAudioManager.h"
#include "visuals/bubbles/BubbleRotator.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraLimitControl.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraSwitcher.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/TouchControl.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<GameCamera> registered;

GameCamera::~GameCamera() = default;

void GameCamera::Construct(UICamera& uiCamera, SignalBus& signalBus, StatSender& statSender,
                           AppGlobalState& appGlobalState, ZoAudioManager& zoAudioManager,
                           CrashReportHelper& crashReports) {
    _uiCamera = &uiCamera;
    _signalBus = &signalBus;
    _statSender = &statSender;
    _appGlobalState = &appGlobalState;
    _zoAudioManager = &zoAudioManager;
    _crashReports = &crashReports;
}

void GameCamera::Initialize() {
    _signalBus->Subscribe<UiCameraShowHideGuiSignal>(this, &GameCamera::OnShowHideGui);
}

void GameCamera::Dispose() {
    // A late step that still comes after this finds the flag down and reports nothing.
    _initialized = false;
    _signalBus->TryUnsubscribe<UiCameraShowHideGuiSignal>(this, &GameCamera::OnShowHideGui);
}

void GameCamera::OnShowHideGui() {
    if (_bubblesCamera) _bubblesCamera->GetSceneObject().SetActive(!_bubblesCamera->GetSceneObject().ActiveSelf());
}

// ---- Its parts. After the rig's end there are none.

template <class T> static T* PartOf(const GameCamera& rig) {
    // The part is looked up at each call and not kept, so hold the pointer where it is needed
    // often.
    return rig.IsDestroyed() ? nullptr : rig.GetComponent<T>();
}

CameraDragControl* GameCamera::DragControl() const {
    return PartOf<CameraDragControl>(*this);
}

CameraRotationControl* GameCamera::RotationControl() const {
    return PartOf<CameraRotationControl>(*this);
}

CameraViewControl* GameCamera::ViewControl() const {
    return PartOf<CameraViewControl>(*this);
}

CameraLimitControl* GameCamera::LimitControl() const {
    return PartOf<CameraLimitControl>(*this);
}

CameraRaycastControl* GameCamera::RaycastControl() const {
    return PartOf<CameraRaycastControl>(*this);
}

CameraHeightControl* GameCamera::HeightControl() const {
    return PartOf<CameraHeightControl>(*this);
}

LookCamera* GameCamera::LookCamera() const {
    // Within the class the bare name means this method, so the type needs its namespace.
    return PartOf<orvanta::LookCamera>(*this);
}

CameraSwitcher* GameCamera::CameraSwitcher() const {
    return PartOf<orvanta::CameraSwitcher>(*this);
}

Camera* GameCamera::MainCamera() const {
    // Null has two causes here: the view control is gone, or it holds no camera. OnEnable tests
    // for both at once.
    const CameraViewControl* view = ViewControl();
    return view ? view->mainCamera.Get() : nullptr;
}

Camera* GameCamera::BubblesCamera() const {
    return _bubblesCamera.Get();
}

int32_t GameCamera::NoZOrderLayerIndex() {
    return Layers::Index(NO_Z_ORDER_LAYER_NAME);
}

float GameCamera::GetDPIRatio() {
    // A touch screen twice as dense as the default gives 0.5; where a mouse controls the game,
    // density does not count.
    return PlatformHelper::IsInputMouseControllable() ? 1
                                                      : DpiHelper::DefaultScreenDpiValue / DeviceFeatures::ScreenDpi();
}

bool GameCamera::IsPositionVisible(const Vector3& position) const {
    const Vector3 pixel = MainCamera()->WorldToScreen(position);
    // The edges are outside: at a width of 960, x has to lie between 0 and 960 but equal neither.
    return pixel.x > 0 && pixel.x < Screen::Width() && pixel.y > 0 && pixel.y < Screen::Height();
}

bool GameCamera::IsQuitting() const {
    return _appGlobalState && _appGlobalState->Quitting;
}

// ---- Its life and its frame

void GameCamera::OnCreate() {
    // The controls must already stand on the object, as they are used here without a test.
    initialXLimits = LimitControl()->x;
    initialYLimits = LimitControl()->y;
    initialViewLimits = ViewControl()->CameraScrollLimits;
    SetHeightInitialPositions();
    _initialized = true;
}

void GameCamera::OnEnable() {
    if (_zoAudioManager && MainCamera())
        TransformHelper::LinkAndResetTransform(&MainCamera()->GetTransform(), _zoAudioManager->ListinerTransform.Get());
}

void GameCamera::OnDisable() {
    // The listener goes back to the audio manager, so it does not stay linked to the camera of a
    // disabled rig.
    if (_zoAudioManager)
        TransformHelper::LinkAndResetTransform(&_zoAudioManager->GetTransform(),
                                               _zoAudioManager->ListinerTransform.Get());
}

void GameCamera::OnStart() {
    if (LockOnStart) LockCamera();
    // Without this the first frame would count its length from zero and not from the start.
    _previousTime = Time::RealExact();
}

void GameCamera::OnFrame() {
    const double now = Time::RealExact(); // A float of seconds is too coarse after a few days.
    // The exchange stores the new time and yields the old: frames at 10.00 and 10.02 give 0.02.
    // Only the small difference becomes a float.
    _deltaTime = float(now - std::exchange(_previousTime, now));
}

void GameCamera::OnLateFrame() {
    if (_statSender && Time::Real() > _lastZoomStatSend + ConfigConstants::zoom_send_interval) {
        // Noted even when there is no height control, so the next try waits a whole interval. A
        // height of 0.375 is sent as 37.
        _lastZoomStatSend = Time::Real();
        if (HeightControl()) _statSender->SendZoomLevel(Maths::FloorToInt(HeightControl()->HeightPercent * 100));
    }
    UnlockGameCameraLateUpdate();
}

void GameCamera::UnlockGameCameraLateUpdate() {
    _gameCameraLateUpdateComplete = true;
    OnPositionUpdated();
}

void GameCamera::UnlockCameraViewControlLateUpdate() {
    _cameraViewControlLateUpdateComplete = true;
    OnPositionUpdated();
}

void GameCamera::OnPositionUpdated() {
    if (!_initialized || IsQuitting() || !_uiCamera || !_gameCameraLateUpdateComplete) return;
    // If the rig's step comes first it stops here, and the view control's step then gets through.
    if (_needCheckCameraViewControl && !_cameraViewControlLateUpdateComplete) return;
    // Both flags fall before anyone is told, so a flag raised by a listener counts for the next
    // round.
    LockAllUpdate();
    _uiCamera->BubbleRotator->UpdateBubbleTransform();
    OnCameraPositionUpdatedCallback(ViewControl()->LastMainCameraPosition());
}

// ---- The lock

void GameCamera::LockCamera() {
    if (TouchControl* touches = TouchControl::instance()) {
        // Touches held at this moment are dropped, or they would still be listed after
        // UnlockCamera.
        touches->Touches.clear();
        touches->GetSceneObject().SetActive(false);
    }
    _lastZoomStatSend = 0;
}

void GameCamera::UnlockCamera() {
    if (TouchControl::isInstantinated()) TouchControl::instance()->GetSceneObject().SetActive(true);
    _lastZoomStatSend = 0;
}

bool GameCamera::IsCameraLocked() const {
    // Without a touch control the camera counts as unlocked; an inactive parent of its object
    // locks it too.
    return TouchControl::isInstantinated() && !TouchControl::instance()->GetSceneObject().ActiveInHierarchy();
}

void CameraExtensions::LayerCullingShow(Camera& camera, int32_t layerMask) {
    camera.SetCullingMask(camera.CullingMask() | layerMask);
}

void CameraExtensions::LayerCullingHide(Camera& camera, int32_t layerMask) {
    // Only the given bits fall: 0111 without 0010 leaves 0101, and a bit that was not set changes
    // nothing.
    camera.SetCullingMask(camera.CullingMask() & ~layerMask);
}

} // namespace orvanta
