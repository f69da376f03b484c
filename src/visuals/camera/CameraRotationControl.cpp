/*
 * Turns the camera rig with two fingers by hanging it below a temporary pivot on the ground. Each
 * frame decides whether a turn begins, goes on or ends, and the eased finger angle then rotates
 * the pivot, which carries the rig along. Dragging is off for as long as the pivot exists, so
 * every way out of a turn has to go through ResetToBeforeRotationState.
 */
#include "visuals/camera/CameraRotationControl.h"

#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"
#include "engine/ui/input/Input.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraLimitControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

static const Registered<CameraRotationControl> registered;

CameraRotationControl::~CameraRotationControl() = default;

void CameraRotationControl::OnCreate() {
    _rig = GetComponent<GameCamera>();
    _defaultRotation = Rotation();
}

Quaternion CameraRotationControl::Rotation() const {
    return GetTransform().Rotation();
}

void CameraRotationControl::SetRotation(const Quaternion& rotation) {
    GetTransform().SetRotation(rotation);
}

void CameraRotationControl::OnFrame() {
    const TouchControl* touches = TouchControl::Unlocked();
    if (!touches || _rig->IsQuitting() || !RotationEnabled) return;
    if (touches->TouchCount() != 2) {
        rotating = false;
        ResetToBeforeRotationState();
        // Stays set while one finger of a finished turn is still down, and is cleared when the
        // last one leaves.
        if (touches->TouchCount() == 0) rotating_happened = false;
        return;
    }
    // A tilt in progress keeps a turn from starting, except under mouse control.
    const bool free = !_rig->ViewControl()->scrolling || PlatformHelper::IsInputMouseControllable();
    // With the default threshold of 1, a change of 0.4 is ignored and one of -1.2 starts a turn,
    // which already moves in this frame.
    if (!rotating && free && std::abs(touches->turnAngleDelta()) >= rotateMinForce && touches->rightMouseButton &&
        touches->FingersAreApart(min2FingerDistance))
        BeginTurn(*touches);
    if (rotating) Turn(touches->turnAngleDelta() * rotationSpeed);
}

void CameraRotationControl::BeginTurn(const TouchControl& touches) {
    ResetToBeforeRotationState();
    rotating = rotating_happened = true;
    _rig->DragControl()->SetCameraDrag(false);
    // The mouse's fingers are where it is: about them the base would leave the picture.
    const bool isMouse = PlatformHelper::IsInputMouseControllable() || Input::IsMadeUp(touches.FirstTouch()->first);
    const Vector2 centre = isMouse
                               ? Vector2{float(Screen::Width()), float(Screen::Height())} / 2
                               : (touches.FirstTouch()->second.position + touches.SecondTouch()->second.position) / 2;
    pivot = &SceneObject::Create(Format("{0}_Pivot", Name())).GetTransform();
    // The pivot is placed before the rig is hung below it; moving it afterwards would drag the rig
    // along.
    pivot->SetPosition(_rig->DragControl()->GroundPointUnder(centre));
    GetTransform().SetParent(pivot.Get(), /*keepWorld=*/true);
    cachedPosition = GetTransform().LocalPosition();
}

void CameraRotationControl::Turn(float delta) {
    // Somebody has ended the turn under the fingers.
    if (!pivot) return;
    RotatePivot(delta);
    if (!updateLimits) return;
    // Worked out from the place stored at the start, not from the last limited one, so a push
    // against the limits does not add up over the frames.
    Vector3 position = pivot->ToWorldPoint(cachedPosition);
    _rig->LimitControl()->UpdateLimits(position);
    GetTransform().SetPosition(position);
}

// Needs a pivot. With a weight of 0.3 and a steady delta of 10, the steps are 3, then 5.1, and so
// on towards 10.
void CameraRotationControl::RotatePivot(float delta) {
    _rotationLerpY = DragLerpDisabled ? delta : Maths::Lerp(_rotationLerpY, delta, lerpSpeed * _rig->realDeltaTime());
    pivot->Rotate({0, 1, 0}, _rotationLerpY);
}

bool CameraRotationControl::ResetToBeforeRotationState() {
    if (!pivot) return false;
    // The rig leaves with its world pose kept before the pivot is destroyed. The handle is emptied
    // too, so a second call returns false and changes nothing.
    GetTransform().SetParent(nullptr, /*keepWorld=*/true);
    DestroyObject(&std::exchange(pivot, {})->GetSceneObject());
    _rotationLerpY = 0;
    _rig->DragControl()->ResetDragTarget();
    _rig->DragControl()->SetCameraDrag(true);
    return true;
}

} // namespace orvanta
