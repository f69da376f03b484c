/*
 * Waits for what the player does with his fingers or mouse: a touch, a drag of the map, or a click
 * on one element. Event handlers only raise flags, and the waiting coroutines look at these from
 * frame to frame. Cancellation ends the waits quietly, so callers learn of it from the token or
 * from a false result. Subscriptions are undone both when a wait ends and in the destructors.
 */
#include "scripting/steps/PlayerInputListener.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/widgets/UISelectableItem.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

// ---- Touches

void PlayerInputListener::Subscribe() {
    TouchControl* touches = TouchControl::get();
    if (_subscribed || !touches) return;
    touches->TouchEnded.Add(this, &PlayerInputListener::OnTouchEndedHandler);
    _subscribed = true;
}

void PlayerInputListener::Unsubscribe() {
    // The TouchControl may already be gone, for instance when the destructor calls this; the flag
    // is cleared all the same.
    TouchControl* touches = _subscribed ? TouchControl::get() : nullptr;
    if (touches) touches->TouchEnded.Remove(this, &PlayerInputListener::OnTouchEndedHandler);
    _subscribed = false;
}

void PlayerInputListener::OnTouchEndedHandler() {
    _playerTouched = true;
    Unsubscribe();
}

Task<> PlayerInputListener::WaitAnyTouch(CancellationToken cancellationToken) {
    const auto noFinger = [] {
        const TouchControl* touches = TouchControl::get();
        return !touches || touches->TouchCount() == 0;
    };
    while (TouchControl::get() && !cancellationToken.IsCancelled()) {
        // A finger that is already down when the wait begins must be lifted first, so that its
        // release is not taken for a new touch.
        if (co_await Frame::Until(noFinger, cancellationToken).Quietly()) co_return;
        _playerTouched = false;
        Subscribe();
        const bool isCancelled = co_await Frame::Until([this] { return _playerTouched; }, cancellationToken).Quietly();
        Unsubscribe();
        // IgnoreNextClick is read only after these two frames, so it also counts when it is set
        // just after the release. It uses up one touch, and the loop then waits for another.
        if (isCancelled || co_await Frame::Skip(2, cancellationToken).Quietly()) co_return;
        if (!std::exchange(IgnoreNextClick, false)) co_return;
    }
}

Task<> PlayerInputListener::WaitPlayerDrag(CancellationToken cancellationToken) {
    const auto isDragging = [] { return StaticDependenciesHolder::GameCamera->DragControl()->Dragging(); };
    co_await Frame::Until(isDragging, cancellationToken).Quietly();
}

Task<bool> AnyTouchCondition::WaitTargetAction(CancellationToken cancellationToken) {
    const CancellationSource waits = CancellationSource::Create({cancellationToken});
    const auto listener = New<PlayerInputListener>();
    co_await WhenAny({listener->WaitAnyTouch(waits.Token()), PlayerInputListener::WaitPlayerDrag(waits.Token())});
    // Ends whichever wait lost. The result has to come from the outer token, since this one is
    // cancelled by now in either case.
    waits.Cancel();
    co_return !cancellationToken.IsCancelled();
}

// ---- A click on one element

Task<bool> ButtonClickCompletition::WaitTargetAction(CancellationToken cancellationToken) {
    // Searches anew in each frame, because the interface may replace the element while the player
    // looks at it; the handlers then move to the new one.
    for (; !_targetClicked && !cancellationToken.IsCancelled(); co_await Frame::Next())
        if (RectTransform* element = _search->FindTarget(); element != _target.Get()) Listen(element);
    Listen(nullptr);
    co_return _targetClicked;
}

void ButtonClickCompletition::Listen(RectTransform* element) {
    const auto wire = [this](RectTransform& target, bool listen) {
        const auto join = [&](auto& event, auto method) {
            if (listen)
                event.Add(this, method);
            else
                event.Remove(this, method);
        };
        const SceneObject& object = target.GetSceneObject();
        // An item and a button may both be joined, which does no harm as both only raise the same
        // flag. Of the buttons just one is taken: a ZO_Btn below, else a plain Button below, else
        // a ZO_Btn above.
        auto* item = object.GetComponentBelow<UISelectableItem>(Search::ActiveOnly);
        if (item) join(item->OnClickEvent, &ButtonClickCompletition::OnTargetSelectableClicked);
        if (auto* button = object.GetComponentBelow<ZO_Btn>(Search::ActiveOnly))
            join(button->Clicked, &ButtonClickCompletition::OnTargetButtonClicked);
        else if (auto* plain = object.GetComponentBelow<Button>(Search::ActiveOnly))
            join(plain->OnClick, &ButtonClickCompletition::OnTargetButtonClicked);
        else if (auto* around = object.GetComponentAbove<ZO_Btn>()) // It is only a part of one.
            join(around->Clicked, &ButtonClickCompletition::OnTargetButtonClicked);
        else if (!item && listen)
            zoLog::Warn(LuaTutorials::Logger, "Target UI is not button!");
    };
    if (_target) wire(*_target, false);
    _target = element;
    if (_target) wire(*_target, true);
}

void ButtonClickCompletition::OnTargetButtonClicked() {
    if (!LockClickEvent()) _targetClicked = true;
}

void ButtonClickCompletition::OnTargetSelectableClicked(Ref<UISelectableItem>) {
    OnTargetButtonClicked();
}

bool ButtonClickCompletition::LockClickEvent() { // The right mouse button does not count.
    const TouchControl* touches = TouchControl::get();
    return PlatformHelper::IsInputMouseControllable() && touches && touches->rightMouseButton;
}

} // namespace orvanta
