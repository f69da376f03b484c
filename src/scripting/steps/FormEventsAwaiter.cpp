/*
 * Turns the static form events into tasks that a tutorial step can await. A wait subscribes a
 * handler, the handler raises a flag and unsubscribes itself, and Frame::Until ends the task once
 * it sees the flag. The flags are not cleared again, so after its event has come, a later wait of
 * the same kind finds its flag already raised.
 */
#include "scripting/steps/FormEventsAwaiter.h"

#include "engine/base/tasks/Frame.h"
#include "ui/story/UIFormCursorMarker.h"
#include "ui/story/UIFormDialogs.h"

namespace orvanta {

static bool IsOfTheTutorial(UIForm& form) {
    return dynamic_cast<UIFormDialogs*>(&form) || dynamic_cast<UIFormCursorMarker*>(&form);
}

Task<> FormEventsAwaiter::WaitFormOpened(CancellationToken token) {
    UIForm::OnFormOpened.Add(this, &FormEventsAwaiter::OnFormOpened);
    co_await Frame::Until([this] { return _openned; }, token).Quietly();
}

Task<> FormEventsAwaiter::WaitFormClosed(CancellationToken token) {
    UIForm::OnFormClosed.Add(this, &FormEventsAwaiter::OnFormClosed);
    co_await Frame::Until([this] { return _closed; }, token).Quietly();
}

Task<> FormEventsAwaiter::WaitCloseOrOpen(CancellationToken token) {
    co_await WhenAny({WaitFormOpened(token), WaitFormClosed(token)});
}

void FormEventsAwaiter::OnFormOpened(UIForm& form) {
    if (IsOfTheTutorial(form)) return;
    _openned = true;
    UIForm::OnFormOpened.Remove(this, &FormEventsAwaiter::OnFormOpened);
}

void FormEventsAwaiter::OnFormClosed(UIForm& form) {
    if (IsOfTheTutorial(form)) return;
    _closed = true;
    UIForm::OnFormClosed.Remove(this, &FormEventsAwaiter::OnFormClosed);
}

void FormEventsAwaiter::Dispose() {
    // A cancelled wait leaves its handler subscribed, so the static events would still refer to
    // this object without these two lines.
    UIForm::OnFormOpened.Remove(this, &FormEventsAwaiter::OnFormOpened);
    UIForm::OnFormClosed.Remove(this, &FormEventsAwaiter::OnFormClosed);
}

} // namespace orvanta
