/*
 * Moves the camera along the zoom line. A pinch, a setter or the outback floor changes the target
 * percent, OnFrame eases HeightPercent towards it, and PlaceCamera turns that percent into a local
 * position between positions[0] and positions[1]. A pinch also takes dragging away from the drag
 * control until it ends. The performance modes move the far end of the line and set scaleFactor to
 * match.
 */
#include "visuals/camera/CameraHeightControl.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "ui/motion/Easing.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

static const Registered<CameraHeightControl> registered;

CameraHeightControl::~CameraHeightControl() = default;

void CameraHeightControl::OnCreate() {
    _rig = GetComponent<GameCamera>();
    // Kept because the high mode overwrites positions; the low mode restores the line from here.
    lowPerfomancePositions = positions;
    HeightPercent = _percentTo = defaultHeight;
}

void CameraHeightControl::SetPercent(float percent) {
    HeightPercent = _percentTo = Maths::Clamp01(percent);
    PlaceCamera();
}

void CameraHeightControl::SetTargetPercent(float target) {
    _percentTo = Maths::Clamp01(target);
}

void CameraHeightControl::CameraToDefaultHeight() {
    zoLog::Debug(this, Format("CameraToDefaultHeight. defaultHeight: {0}", defaultHeight));
    // The division keeps the same distance on a longer line: with defaultHeight 0.5 and
    // scaleFactor 1.25 the percent is 0.4, and 0.4 of 1.25 is 0.5 again.
    SetPercent(defaultHeight / scaleFactor);
}

void CameraHeightControl::SetZooming(bool value) {
    if (std::exchange(_zooming, value) != value) OnZoomEvent(value);
}

void CameraHeightControl::PlaceCamera() {
    _rig->ViewControl()->mainCameraTransform().SetLocalPosition(Lerp(positions[0], positions[1], HeightPercent));
}

void CameraHeightControl::OnFrame() {
    const TouchControl* touches = TouchControl::Unlocked();
    if (!touches || _rig->IsQuitting() || !HeightControlEnabled) return;
    if (touches->TouchCount() == 2) {
        if (PlatformHelper::IsInputMouseControllable() || !_rig->ViewControl()->scrolling) Pinch(*touches);
    } else if (_zooming) {
        SetZooming(false);
        // Done once, as the pinch ends, so a tool that clears the flag at other times is not
        // overruled every frame.
        _rig->DragControl()->SetCameraDrag(true);
    }
    const float delta = _rig->realDeltaTime();
    // The floor only lifts a target that lies below it. With outback off it is 0, and a clamped
    // target cannot be lower.
    if (!_zooming && _percentTo < _outbackPercent)
        _percentTo =
            Maths::Lerp(_percentTo, _outbackPercent, Easing::EaseOut(delta * comebackLerpSpeed, EasingType::Sine));
    if (touches->TouchCount() == 0) zooming_happened = false;
    // Covers a share of the remaining gap: at speed 1, a 0.02 s frame and scale 1 that is 2%.
    HeightPercent = Maths::Lerp(HeightPercent, _percentTo, heightLerpSpeed * delta / scaleFactor);
    PlaceCamera();
}

void CameraHeightControl::Pinch(const TouchControl& touches) {
    const float change = touches.pinchDistanceDelta();
    // For the wheel, a larger step eases faster: 450 gives 4.5, while 100 is raised to 3 and 900
    // cut to 6. A zero change keeps the last speed, so the easing runs out evenly.
    if (PlatformHelper::IsInputMouseControllable() && change != 0)
        heightLerpSpeed = std::clamp(std::abs(change) / 100, MinLerpSpeed, MaxLerpSpeed);
    // The thresholds only guard the start; once zooming, even the smallest change counts.
    if (!_zooming && std::abs(change) >= heightMinForce && touches.FingersAreApart(min2FingerDistance)) {
        SetZooming(true);
        zooming_happened = true;
        _rig->DragControl()->SetCameraDrag(false);
    }
    if (_zooming) SetTargetPercent(_percentTo - change * heightPinchSpeed);
}

static float HighPerfomanceFactor() {
    return float(ConfigConstants::high_perfomance_scale_factor) / 100;
}

void CameraHeightControl::SwitchPerfomanceMode() {
    if (_highPerfomanceMode)
        SetCameraToLowPerfomanceMode();
    else
        SetCameraToHighPerfomanceMode();
}

void CameraHeightControl::SetCameraToHighPerfomanceMode() {
    if (std::exchange(_highPerfomanceMode, true)) return;
    const std::vector<Vector3>& low = lowPerfomancePositions;
    // Built from the low line, so repeated switches do not add up. The near end stays; a factor of
    // 1.5 makes a line of length 10 one of 15.
    positions = highPerfomancePositions = {low[0], low[0] + (low[1] - low[0]) * HighPerfomanceFactor()};
    _rig->SetHeightInitialPositions();
    RestoreScaleFactor();
}

void CameraHeightControl::SetCameraToLowPerfomanceMode() {
    if (!std::exchange(_highPerfomanceMode, false)) return;
    positions = lowPerfomancePositions;
    _rig->SetHeightInitialPositions();
    RestoreScaleFactor();
}

void CameraHeightControl::RestoreScaleFactor() {
    scaleFactor = _highPerfomanceMode ? HighPerfomanceFactor() : 1;
}

static float OutbackPercent(bool outback) {
    return outback ? float(ConfigConstants::outback_height_percent) * 0.01f : 0;
}

void CameraHeightControl::SetOutback(bool value) {
    if (std::exchange(_outback, value) != value) _outbackPercent = OutbackPercent(value);
}

// Unlike SetOutback, works out the floor even when the flag is unchanged, and so picks up a new
// config value.
void CameraHeightControl::CheckOutback(bool enable) {
    if (!Feature::OutbackHeight()) return;
    _outback = enable;
    _outbackPercent = OutbackPercent(enable);
}

} // namespace orvanta
