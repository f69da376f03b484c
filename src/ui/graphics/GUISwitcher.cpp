/*
 * Turns a double tap into a switch between the normal interface and a free camera without it. The
 * switch toggles the interface, flips the camera rig's tutor mode and exchanges the drag and pinch
 * speeds. The camera's height is carried over into the mode just entered.
 */
#include "ui/graphics/GUISwitcher.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<GUISwitcher> registered;

GUISwitcher::~GUISwitcher() = default;

void GUISwitcher::OnCreate() {
    // The object is off until somebody wants it.
    GetSceneObject().SetActive(false);
}

void GUISwitcher::Tap() {
    const float now = Time::Real();
    const bool isSecond = now - _lastTap < DoubleTapInterval;
    // Clearing the time after a pair makes a third quick tap start a new pair.
    _lastTap = isSecond ? 0 : now;
    if (isSecond) GUISwitch();
}

void GUISwitcher::GUISwitch() {
    GameCamera& rig = *StaticDependenciesHolder::GameCamera;
    CameraDragControl& drag = *rig.DragControl();
    CameraHeightControl& height = *rig.HeightControl();
    // Recorded on the first switch alone, before the speeds below are overwritten.
    if (!_originalDragLerpSpeed) _originalDragLerpSpeed = drag.DragLerpSpeed;
    if (!_originalPinchSpeed) _originalPinchSpeed = height.heightPinchSpeed;
    StaticDependenciesHolder::UICamera->ShowHideGUI();

    const float before = rig.MainCamera()->GetTransform().Position().y;
    const bool wasFree = rig.IsTutorMode();
    if (wasFree)
        rig.DisableTutorMode();
    else
        rig.EnableTutorMode();
    drag.DragLerpSpeed = wasFree ? *_originalDragLerpSpeed : _dragLerpSpeed;
    height.heightPinchSpeed = wasFree ? *_originalPinchSpeed : _pinchSpeed;

    // They are the ends of the mode's own zoom line.
    const float nearest = height.positions.at(0).y, farthest = height.positions.at(1).y;
    // With ends at 10 and 30, a height of 15 gives 0.25; equal ends would divide by zero.
    if (nearest != farthest) height.SetPercent((before - nearest) / (farthest - nearest));
}

} // namespace orvanta
