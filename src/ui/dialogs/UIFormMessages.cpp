/*
 * Shows passing messages, signs for connection and loading, a fade of the screen, inbox news and a
 * log. Messages wait in a queue: each line reports when it has been read, and a single job then
 * takes read lines off the front and moves them out. Each frame the feed is placed anew, because
 * it stands in a column over a map and in a row while a window is open. Inbox news runs apart from
 * the queue, as a task that shares one flag with the code that closes or stops it. Disabling the
 * form clears the feed, and removing it ends the blinking and the log.
 */
#include "ui/dialogs/UIFormMessages.h"

#include "core/log/zoLog.h"
#include "core/tasks/Job.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/inbox/InboxHelper.h"
#include "ui/dialogs/Notification.h"
#include "ui/dialogs/ScreenLog.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIShade.h"
#include "ui/inbox/UINewItemNotification.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIDownloadBundleSpinner.h"

namespace orvanta {

static const Registered<UIFormMessages> registered;

UIFormMessages::UIFormMessages() = default;
UIFormMessages::~UIFormMessages() = default;

static bool HasWindow() {
    return UIShade::IsAnyShown();
}

// ---- Its life

void UIFormMessages::OnCreate() {
    UIForm::OnCreate();
    SetShown(LogOnScreenLayout, false);
    DebugTool::OnLogOnScreenChangedEvent.Add(this, &UIFormMessages::OnShowLogsChanged);
    // The event tells only of later changes, so the present setting is applied by hand.
    OnShowLogsChanged();
}

void UIFormMessages::OnDisable() {
    UIForm::OnDisable();
    ClearAllMessages();
}

void UIFormMessages::OnRemoved() {
    JobHelper::kill_job(std::exchange(_showConnectionLostIconJob, nullptr));
    // The event belongs to the debug tool and not to this form, so a removed form has to leave it.
    DebugTool::OnLogOnScreenChangedEvent.Remove(this, &UIFormMessages::OnShowLogsChanged);
    _log = nullptr;
    UIForm::OnRemoved();
}

// ---- The feed

void UIFormMessages::AddMessage(std::string_view text, MessageDetailsType type,
                                const Callback<void(Text&)>& setupCallback) {
    if (!IsActiveAndEnabled())
        return zoLog::Warn(this, Format("Trying to AddMessage {0} while form is inactive!", text));
    // A text that still waits is not added twice. The line that is fading out has left the queue,
    // so its text may come again.
    const auto saysIt = [&](const Handle<ZoText>& line) { return line && line->UnformattedText() == text; };
    if (std::ranges::any_of(_notifications, saysIt)) return;
    const Handle<ZoText>& source = type == MessageDetailsType::Normal ? normalMessagePrefab : criticalMessagePrefab;
    if (!source) return;
    ZoText& line = *SceneObject::Instantiate(*source, *Feed);
    // The callback comes before the text, so what it sets up on the line is in place when the text
    // arrives.
    setupCallback(line);
    line.SetText(text);
    line.GetSceneObject().SetActive(true);
    if (!_notifications.empty() && _notifications.back())
        line.Rectangle().SetAnchoredPosition({0, PlaceBelow(*_notifications.back())});
    // In the queue before PlaceFeed, so that a row counts the new line in its width.
    _notifications.push_back(&line);
    PlaceFeed();
    line.GetSceneObject().AddComponent<Notification>().Notify(Callback<void()>(this, &UIFormMessages::OnMessageRead));
}

// ---- Its place: a column over a map, and a row above a window

void UIFormMessages::PlaceFeed() {
    const bool isRow = HasWindow();
    const Rect screen = Rectangle().LocalRect();
    // A screen of 2400 by 1080 is a phone, since 2400 is more than 2160; one of 1920 by 1080 is
    // not.
    const bool isPhone = screen.width > 2 * screen.height; // Windows are higher there.
    const float up = isPhone ? 110 : 102;
    if (Feed) Feed->SetAnchoredPosition({0, isRow ? up : 0});
    // A row is laid out each frame, but a column only when a row has just ended: otherwise it
    // would undo the rise that HideMessages gives the lines.
    if (isRow)
        StandInRow();
    else if (_isRow)
        StandInColumn();
    _isRow = isRow;
}

// Nothing waits for room: the oldest lines end for the newest. The line that goes keeps its place until it has gone.
void UIFormMessages::StandInRow() {
    constexpr float between = 40; // The ground of each is 16 wider than its words at both sides.
    const auto widthOf = [](const Handle<ZoText>& line) { return line->PreferredWidth() + between; };
    // A copy, so the queue keeps its entries. A line destroyed below leaves an empty handle there,
    // which the other loops skip or count as read.
    std::deque<Handle<ZoText>> row = _notifications;
    // The line that is going is older than all in the queue. It may be empty, and the erase then
    // drops it.
    row.push_front(_popupSprite);
    std::erase(row, nullptr);
    float width = 0;
    for (const Handle<ZoText>& line : row) width += widthOf(line);
    // The last line stays even if it is too wide. With widths of 300, 400 and 500 on a screen of
    // 1000, the sum of 1200 loses the oldest line and 900 fits.
    for (; row.size() > 1 && width > Rectangle().LocalRect().width; row.pop_front()) {
        width -= widthOf(row.front());
        DestroyObject(&row.front()->GetSceneObject());
    }
    // The row is centred: widths of 200 and 300 start at -250 and put the middles at -150 and 100.
    float left = -width / 2;
    for (const Handle<ZoText>& line : row) {
        const float half = widthOf(line) / 2;
        const bool isGoing = line == _popupSprite;
        RectTransform& place = line->Rectangle();
        // HideMessages is moving the going line upwards, so only its x is set here.
        place.SetAnchoredPosition({left + half, isGoing ? place.AnchoredPosition().y : FirstPlace()});
        left += 2 * half;
    }
}

void UIFormMessages::StandInColumn() {
    float y = FirstPlace();
    for (const Handle<ZoText>& line : _notifications) {
        if (!line) continue;
        line->Rectangle().SetAnchoredPosition({0, y});
        y = PlaceBelow(*line);
    }
}

float UIFormMessages::FirstPlace() const {
    return normalMessagePrefab ? normalMessagePrefab->Rectangle().AnchoredPosition().y : 0;
}

// Up is positive: a line at -100 with a height of 30 and a distance of 10 puts the next one at
// -140.
float UIFormMessages::PlaceBelow(const ZoText& line) const {
    return line.Rectangle().AnchoredPosition().y - line.PreferredHeight() - distanceBetweenMessages;
}

void UIFormMessages::OnMessageRead() {
    // One job is enough, since it goes on to the next line as long as that one has been read.
    if (JobHelper::is_running(_showNotificationJob)) return;
    // Stored before it starts, so the field already holds the job when its first step runs. The
    // local reference keeps it alive through the start.
    _showNotificationJob = Job::make(HideMessages(this), false);
    const Ref<Job> job = _showNotificationJob;
    job->start();
}

// An empty handle or a line without its marker counts as read, so that it cannot hold up the lines
// behind it.
static bool IsRead(const Handle<ZoText>& line) {
    const auto* marker = line ? line->GetComponent<Notification>() : nullptr;
    return !marker || marker->readyToBeHidden;
}

static void Rise(const Handle<ZoText>& line, float way) {
    if (line) line->Rectangle().SetAnchoredPosition(line->Rectangle().AnchoredPosition() + Vector2(0, way));
}

// Takes a handle because the form can be destroyed between two steps, so it is checked after each
// wait.
Routine UIFormMessages::HideMessages(Handle<UIFormMessages> self) {
    // Only the front is looked at: a line that has been read waits for the older ones before it.
    while (!self->_notifications.empty() && IsRead(self->_notifications.front())) {
        const Handle<ZoText> line = self->_notifications.front();
        self->_notifications.pop_front();
        self->_popupSprite = line;
        const float length = self->TextAlphaCurve.Length();
        // The way along the curve between two moments, so that frames of any length add up to the
        // same total. On a straight curve from 0 to 50 in one second, 0.2 to 0.3 gives 5. Past the
        // end of the curve it gives 0.
        const auto step = [&](const AnimationCurve& curve, float from, float to) {
            return curve.Evaluate(std::min(to, curve.Length())) - curve.Evaluate(std::min(from, curve.Length()));
        };
        for (float passed = 0; passed < length;) {
            co_yield orvanta::Step();
            if (!self) co_return;
            // A crowded row may have destroyed the line meanwhile, and the loop then goes on to
            // the next one.
            if (!line) break;
            // Held at the length, so the last step ends exactly there: with a length of 1, a frame
            // of 0.1 after 0.95 leads to 1.
            const float before = std::exchange(passed, std::min(length, passed + Time::UnscaledDelta()));
            Rise(line, step(self->TextPositionCurve, before, passed));
            // In a row, StandInRow sets the height of the waiting lines, so they must not rise as
            // well.
            for (const Handle<ZoText>& other : self->_notifications)
                if (!self->_isRow) Rise(other, step(self->MessagePositionCurve, before, passed));
            // The curve is read backwards, from its end to its start.
            if (auto* group = line->GetComponent<CanvasGroup>())
                group->SetAlpha(self->TextAlphaCurve.Evaluate(length - passed));
        }
        if (line) DestroyObject(&line->GetSceneObject());
        self->_popupSprite = nullptr;
    }
}

void UIFormMessages::KillNotificationJob() {
    JobHelper::kill_job(std::exchange(_showNotificationJob, nullptr));
}

void UIFormMessages::ClearAllMessages() {
    // The job goes first, since it works on the lines destroyed below. Its own line joins the
    // queue to be destroyed with the rest.
    KillNotificationJob();
    _notifications.push_back(std::exchange(_popupSprite, nullptr));
    for (const Handle<ZoText>& line : std::exchange(_notifications, {}))
        if (line) DestroyObject(&line->GetSceneObject());
}

// ---- Signs

void UIFormMessages::SetActiveConnectionLostIcon(bool active) {
    // The old job ends in either case, so repeated calls never leave two jobs blinking.
    JobHelper::kill_job(std::exchange(_showConnectionLostIconJob, nullptr));
    SetShown(ConnectionLostGrop, active);
    if (active) _showConnectionLostIconJob = Job::make(BlinkConnectionLostIcon(this));
}

Routine UIFormMessages::BlinkConnectionLostIcon(Handle<UIFormMessages> self) {
    for (bool isRed = true; self; isRed = !isRed) {
        SetShown(self->ConnectionLostIconRed, isRed);
        SetShown(self->ConnectionLostIconBlue, !isRed);
        // Real time, so the blinking does not depend on the speed of the game's clock.
        co_yield orvanta::Step::Seconds(ConnectionLostIconUpdateInterval, TimeKind::Real);
    }
}

void UIFormMessages::ShowSpinner() {
    SetShown(Spinner, true);
}

void UIFormMessages::HideSpinner() {
    SetShown(Spinner, false);
}

void UIFormMessages::ShowDownloadSpinner() {
    if (BundleSpinner) BundleSpinner->Show();
}

void UIFormMessages::HideDownloadSpinner() {
    if (BundleSpinner) BundleSpinner->Hide();
}

void UIFormMessages::UpdateDownloadsCounter(const DownloadStatus& status) {
    if (BundleSpinner) BundleSpinner->UpdateCounter(status);
}

// The image covers the screen, so fading in means that the image disappears.
void UIFormMessages::FadeIn(float duration) {
    Fade(0, duration);
}

void UIFormMessages::FadeOut(float duration) {
    Fade(1, duration);
}

void UIFormMessages::Fade(float alpha, float duration) {
    if (!fadeImage) return;
    // The old fade is ended first, or two would set the alpha of the same image.
    if (_fade) _fade->Kill();
    _fade = Tweens::Fade(*fadeImage, alpha, duration)->SetEase(Ease::Linear);
}

// ---- News of the inbox

Task<Handle<UINewItemNotification>> UIFormMessages::MakeNotification(InboxMessageStyle style, CancellationToken token) {
    if (style == InboxMessageStyle::Dark) {
        const Handle<UIDarkItemNotification> dark = co_await FormUtility::CreateFormItem<UIDarkItemNotification>(token);
        co_return dark.Get();
    }
    co_return co_await FormUtility::CreateFormItem<UINewItemNotification>(token);
}

static void Remove(const Handle<UINewItemNotification>& widget) {
    if (widget) DestroyObject(&widget->GetSceneObject());
}

Task<> UIFormMessages::ShowNotification(InboxItemNotificationData data, CancellationToken token) {
    // Keeps the form alive across the waits and for the closing callback below.
    const Ref<UIFormMessages> self(this);
    const Handle<UINewItemNotification> widget = co_await MakeNotification(data.Style, token);
    // Loading takes time, and the request or the holder may be gone by now. A widget made for
    // nothing is removed.
    if (token.IsCancelled() || !newInboxItemNotificationHolder) co_return Remove(widget);
    if (!widget) co_return zoLog::Error(this, "ItemNotificationData.Style == null");
    PlaceNotification(*widget, data.PositionType);
    _hasActiveNotification = true;
    const auto viewModel = New<NewInboxItemNotificationViewModel>(data.Message);
    widget->Refresh(viewModel);
    _inboxHelper->AddToShownInboxMessageId(*data.Message);
    // The time runs from here, so loading does not shorten it. If a window was open already, only
    // the time ends the notice.
    const auto isRead = [until = Time::Now() + ShowInboxNotificationDuration, hadWindow = HasWindow()] {
        return Time::Now() >= until || (!hadWindow && HasWindow()); // It makes room for a window that opens.
    };
    co_await Frame::Until(isRead, token).Quietly();
    if (token.IsCancelled()) {
        _hasActiveNotification = false;
        co_return Remove(widget);
    }
    // StopCurrentNotification may have removed the widget during the wait.
    if (!widget) co_return;
    viewModel->Show(false, false, [self, widget] {
        Remove(widget);
        self->_hasActiveNotification = false;
    });
    // The task ends only when the closing callback or StopCurrentNotification clears the flag, or
    // the form is destroyed, so its caller can wait for the notice to be gone.
    co_await Frame::Until([self] { return !self->_hasActiveNotification || self->IsDestroyed(); }, token).Quietly();
}

void UIFormMessages::PlaceNotification(UINewItemNotification& widget, InboxMessagePositionType position) {
    constexpr float belowTop = 125, aboveBottom = 56, overWindow = 36;
    // The buttons of a window are at its bottom, and those of a map leave a gap there.
    const bool isOverWindow = HasWindow(), isTop = position == InboxMessagePositionType::Top || isOverWindow;
    RectTransform& holder = *newInboxItemNotificationHolder;
    // Anchors and pivot share one edge, so the offset counts inwards from it: 125 down from the
    // top, 56 up from the bottom. Over a window it is 36 down from the top, whatever place was
    // asked for.
    const Vector2 edge{0.5f, isTop ? 1.0f : 0.0f};
    holder.SetAnchorMin(edge);
    holder.SetAnchorMax(edge);
    holder.SetPivot(edge);
    holder.SetAnchoredPosition({0, isOverWindow ? -overWindow : isTop ? -belowTop : aboveBottom});
    Transform& place = widget.GetTransform();
    // The world position is not kept, and the lines below put the widget at the holder's origin in
    // its normal size.
    place.SetParent(&holder, false);
    place.SetLocalPosition({0, 0, 0});
    place.SetLocalScale({1, 1, 1});
}

void UIFormMessages::StopCurrentNotification() {
    // Also lets a ShowNotification that waits for the closing finish.
    _hasActiveNotification = false;
    if (!newInboxItemNotificationHolder) return;
    for (UINewItemNotification* widget :
         newInboxItemNotificationHolder->GetSceneObject().GetComponentsBelow<UINewItemNotification>(
             Search::WithInactive))
        Remove(widget);
}

// ---- The log on the screen

void UIFormMessages::OnShowLogsChanged() {
    const bool isOn = DebugTool::SHOW_LOGS_ON_SCREEN;
    // Switching on makes a new log, and switching off destroys the old one.
    _log = isOn ? std::make_unique<ScreenLog>() : nullptr;
    if (DebugLogsText) DebugLogsText->SetText("");
    SetShown(LogOnScreenLayout, isOn);
}

void UIFormMessages::OnFrame() {
    // The form is not told when windows open or close, so the place is checked each frame.
    PlaceFeed();
    // The text is set only when there is news, not each frame.
    const auto news = _log && DebugLogsText ? _log->TakeNews() : std::nullopt;
    if (news) DebugLogsText->SetText(*news);
}

} // namespace orvanta
