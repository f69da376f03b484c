/*
 * Keeps an arrow on a target each frame, either in interface coordinates or at the spot where the
 * map's main camera sees it. Setup stores the data, places the arrow and shows or hides the
 * object; OnFrame then calls Follow, which does nothing once ResetTarget has cleared Data. The
 * optional bobbing is a tween on rootLayout, while Follow moves the widget's own Rectangle().
 */
#include "ui/story/UICursorMarkerWidget.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tools/story/ArrowData.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<UICursorMarkerWidget> registered;

UICursorMarkerWidget::~UICursorMarkerWidget() = default;

void UICursorMarkerWidget::OnEnable() {
    UIBase::OnEnable();
    // The flag is used up here even when there is no animator.
    if (std::exchange(_noPulseStateOnEnabled, false) && animator) animator->SetTrigger("NoPulse");
}

void UICursorMarkerWidget::SetAnimatorState(bool pulse) {
    // An animator that is not active gets its NoPulse later, in OnEnable; a pulse request in that
    // state is dropped.
    if (animator && animator->IsActiveAndEnabled())
        animator->SetTrigger(pulse ? "Show" : "NoPulse");
    else if (!pulse)
        _noPulseStateOnEnabled = true;
}

void UICursorMarkerWidget::OnArrowClickedHandler() {
    InvokeUIAction(ArrowClickedEvent, New<UIEventArgsWithObj>(this, Ref<Component>(this)));
}

void UICursorMarkerWidget::OnFrame() {
    Follow(Data.Instantly);
}

void UICursorMarkerWidget::Setup(const SetupData& data, bool activate) {
    // Another target in the same mode does not count as anew, so an interface arrow glides there
    // from where it stands. The two modes place the widget by different means, so a change of mode
    // starts from a reset layout.
    const bool isAnew = !data.Target || data.DirectUI != Data.DirectUI;
    if (isAnew) ResetTarget();
    // Must come after ResetTarget, which empties Data.
    Data = data;
    if (!data.Target) return GetSceneObject().SetActive(false);
    Follow(isAnew || data.Instantly);
    if (rootCanvasGroup) rootCanvasGroup->SetUsable(data.ArrowRaycastTarget);
    GetSceneObject().SetActive(activate);
    if (!activate || !data.DoAnchoredPosLoopDelta || !rootLayout) return;
    Tweens::AnchoredMove(*rootLayout, rootLayout->AnchoredPosition() + *data.DoAnchoredPosLoopDelta,
                         data.DoAnchoredPosLoopTime)
        ->SetRepeats(-1)
        ->SetUnscaled();
    SetAnimatorState(false);
}

static float DegreesOf(CursorMarkerDirection direction) { // The arrow of the template points down.
    switch (direction) {
    case CursorMarkerDirection::North:
        return 180;
    case CursorMarkerDirection::East:
        return 90;
    case CursorMarkerDirection::West:
        return 270;
    default:
        return 0;
    }
}

void UICursorMarkerWidget::Follow(bool immediately) {
    if (!Data.Target) return;
    const Vector3 target = Data.Target->Position() + Data.Offset;
    RectTransform& place = Rectangle();
    if (Data.DirectUI.value_or(false)) {
        // At speed 10 a frame of 0.02 s covers 0.2 of the remaining way. The clamp keeps a frame
        // longer than 0.1 s from passing the target.
        const float share = immediately ? 1 : std::clamp(Time::UnscaledDelta() * positionSpeed, 0.0f, 1.0f);
        place.SetPosition(Lerp(place.Position(), target, share));
    } else {
        const GameCamera* map = StaticDependenciesHolder::GameCamera.Get();
        const Camera* camera = map ? map->MainCamera() : nullptr;
        if (!camera) return;
        const Vector3 seen = camera->WorldToViewport(target);
        // Both anchors on one viewport point pin the widget there. This is not smoothed, so the
        // arrow keeps up with a moving camera.
        place.SetAnchorMin({seen.x, seen.y});
        place.SetAnchorMax({seen.x, seen.y});
    }
    if (Data.Direction == CursorMarkerDirection::NoDirection) return;
    const Quaternion turned = AngleAxis(DegreesOf(Data.Direction), {0, 0, 1});
    place.SetLocalRotation(
        Slerp(place.LocalRotation(), turned, immediately ? 1 : Time::UnscaledDelta() * rotationSpeed));
}

void UICursorMarkerWidget::ResetTarget() {
    Data = {};
    _noPulseStateOnEnabled = false;
    if (rootLayout) {
        // Killed before the position is zeroed, or the bobbing would move the layout away again.
        Tweens::KillAll(*rootLayout);
        rootLayout->SetAnchoredPosition({});
    }
    Rectangle().SetAnchoredPosition({});
    Rectangle().SetAnchorMin({0, 0});
    Rectangle().SetAnchorMax({1, 1});
}

} // namespace orvanta
