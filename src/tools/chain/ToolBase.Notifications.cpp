/*
 * Queues notifications for a tool and shows them one after another once the screen is free. The
 * setters put an entry into _notifications and start ShowNotifications as a detached task, in
 * which _hasActiveNotification lets a single loop work through the queue. The queue may change
 * while that loop waits, so it compares the front entry again after its waits. The last method is
 * separate: it shows the dialogs that LibProcessor has gathered and returns when they are closed.
 */
#include "tools/chain/ToolBase.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/ui/input/Input.h"
#include "model/rules/LibProcessor.h"
#include "model/world/DialogData.h"
#include "tools/chain/INotification.h"
#include "tools/story/DialogsTool.h"
#include "views/map/MapView.h"

namespace orvanta {

// The marker interface decides two things: where an entry enters the queue, and whether an open
// child tool or dialog holds it back.
static bool CoversNothing(const Ref<INotification>& notification) {
    return As<IIgnoreCheckChildTools>(notification.get()) != nullptr;
}

// An effect belongs to its moment: it does not wait until all banners and windows have had their turn.
void ToolBase::SetLastNotification(Ref<INotification> notification) {
    if (_isDestroying || !notification) return;
    // An effect goes behind the effects already at the front and before the first covering notice:
    // effects A, B and banner C become A, B, new, C. Other notices go to the end.
    const auto place =
        CoversNothing(notification) ? std::ranges::find_if_not(_notifications, CoversNothing) : _notifications.end();
    _notifications.insert(place, std::move(notification));
    TryShowNextNotification();
}

void ToolBase::SetNextNotification(Ref<INotification> notification) {
    if (_isDestroying || !notification) return;
    // The newest entry goes first, so two calls in a row show their notices in reverse order.
    _notifications.insert(_notifications.begin(), std::move(notification));
    TryShowNextNotification();
}

void ToolBase::PutNotificationsTo(std::vector<Ref<INotification>>& queue) {
    // The exchange leaves an empty queue behind. A loop that is waiting for its entry's turn sees
    // this and ends without showing it.
    std::ranges::move(std::exchange(_notifications, {}), std::back_inserter(queue));
}

void ToolBase::TryShowNextNotification() {
    // Calling this while a loop is running does no harm: the extra task leaves at the flag, and
    // the running loop finds the new entry by itself.
    if (!_token.IsCancelled()) ShowNotifications().Forget();
}

// A notice covers the screen, and would take the tap of whoever is just tapping there. Below a modal window the time of
// the game stands still.
static Task<> AwaitRestingHands(CancellationToken token) {
    constexpr float rest = 0.8f;
    for (Deadline end(rest, TimeKind::Unscaled); !end.IsReached();) {
        // Each touch starts the 0.8 seconds afresh, so a tap after 0.7 seconds puts the end off to
        // 1.5.
        if (!Input::Touches().empty() || Input::MouseButton(0)) end = Deadline(rest, TimeKind::Unscaled);
        if (co_await Frame::Next(token).Quietly()) co_return;
    }
}

Task<> ToolBase::ShowNotifications() {
    constexpr float pause = 0.3f; // Both this and the rest above are seconds.
    // The task is detached, so it holds its own reference to keep the tool alive across the waits.
    const Ref self(this);
    // The flag is read after the three frames, not before. Of several tasks started together the
    // first sets it without another wait in between, and the rest leave here.
    if (co_await Frame::Skip(3, _token).Quietly() || _hasActiveNotification) co_return;
    const auto isScreenFree = [this] {
        // A highlight holds back effects, too, while a child tool or dialog holds back just the
        // notices that cover something. The front is read here, so the queue must not be empty.
        if (_view && !_view->IsDestroyed() && _view->HighlightClassAndActionIsActive()) return false;
        return (!_childTool && !_childDialog) || CoversNothing(_notifications.front());
    };
    _hasActiveNotification = true;
    // If the screen is taken, the loop ends and the queue stays as it is, until another call of
    // TryShowNextNotification.
    while (!_notifications.empty() && !_token.IsCancelled() && isScreenFree()) {
        const Ref<INotification> next = _notifications.front();
        try {
            const bool canShow = next->CanShow();
            if (canShow) {
                const auto isItsTurn = [&] {
                    return !_notifications.empty() && _notifications.front() == next && isScreenFree();
                };
                const Deadline due(next->SecondsBefore(), TimeKind::Game);
                // The wait also ends when another entry has moved to the front. The loop then
                // begins again with that one, and the entry passed over has its full wait again
                // later.
                co_await Frame::Until([&] { return due.IsReached() || !isItsTurn(); }, _token).Quietly();
                if (isItsTurn()) co_await AwaitRestingHands(_token);
                if (_token.IsCancelled() || !isItsTurn()) continue;
            }
            // It leaves the queue before it is shown, so Show can add entries and
            // PutNotificationsTo does not hand on what is already on the screen. What cannot be
            // shown is dropped without a pause.
            _notifications.erase(_notifications.begin());
            if (!canShow) continue;
            co_await next->Show(self, _token);
        } catch (...) {
            // The exception may come before or after the erase above, so the entry is sought by
            // value. Left in the queue, it would fail again on the next round.
            std::erase(_notifications, next);
            if (!_token.IsCancelled())
                zoLog::Warn(this, "TryShowNextNotification exception " + ErrorMessage(std::current_exception()));
            continue;
        }
        // The game's time stands still below a modal window, and effects show there, too.
        co_await Frame::Delay(pause, TimeKind::Unscaled, _token).Quietly();
    }
    _hasActiveNotification = false;
}

Task<> ToolBase::ShowDialogsFromModifiers(CancellationToken token) {
    // The call empties the list at its source, so these lines are not shown a second time by a
    // later call.
    std::vector<Ref<DialogData>> lines = Holder::LibProcessor->GetAllDialogsAndClear();
    if (lines.empty()) co_return;
    const Ref<DialogsTool> dialogs =
        DialogsTool::Create(View(), {.Dialogs = std::move(lines), .Modal = true, .BlockRaycasts = true});
    if (!dialogs) co_return;
    co_await AttachDialog(dialogs);
    // Waiting for the dialog's end lets a caller such as ShowDialogsBeforeBattle go on only after
    // the player has closed it.
    co_await dialogs->WaitDestroy(token);
}

} // namespace orvanta
