#pragma once

#include "app/managers/MessagesManager.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Tween.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class InboxHelper;
class Job;
class NewInboxItemNotificationViewModel;
class Notification;
class Routine;
class ScreenLog;
class UIDownloadBundleSpinner;
class UINewItemNotification;
class ZoText;

// What floats over every screen: short messages that stack, rise and fade, spinners, the sign of a lost connection, a
// curtain, news of the inbox, and the log on test servers.
class UIFormMessages : public UIForm {
public:
    static constexpr float ShowInboxNotificationDuration = 6, ConnectionLostIconUpdateInterval = 1; // seconds

    UIFormMessages();
    ~UIFormMessages() override;
    void Construct(InboxHelper& inboxHelper) { _inboxHelper = &inboxHelper; }
    void OnCreate() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnRemoved() override;

    // A text that still stands there is not shown again. The callback may change how the line looks.
    void AddMessage(std::string_view text, MessageDetailsType type, const Callback<void(Text&)>& setupCallback = {});
    void ClearAllMessages();
    void KillNotificationJob();

    void SetActiveConnectionLostIcon(bool active);
    void ShowSpinner();
    void HideSpinner();
    void ShowDownloadSpinner();
    void HideDownloadSpinner();
    void UpdateDownloadsCounter(const DownloadStatus& status);
    void FadeIn(float duration);  // the curtain goes
    void FadeOut(float duration); // and comes

    Task<> ShowNotification(InboxItemNotificationData data, CancellationToken token); // ends when it is gone
    void StopCurrentNotification();
    void ResetInboxNotifications() { StopCurrentNotification(); }

    Handle<ZoText> normalMessagePrefab, criticalMessagePrefab; // with a CanvasGroup
    // The lines stand in it. While a window is open, it lies higher, and they form a row in the strip above that.
    Handle<RectTransform> Feed;
    AnimationCurve TextPositionCurve;    // how the oldest line rises when it goes
    AnimationCurve TextAlphaCurve;       // its opacity, backwards
    AnimationCurve MessagePositionCurve; // how those below it follow
    float distanceBetweenMessages = 10;
    Handle<SceneObject> ConnectionLostGrop, ConnectionLostIconRed, ConnectionLostIconBlue;
    Handle<SceneObject> Spinner;
    Handle<Image> fadeImage;
    Handle<RectTransform> newInboxItemNotificationHolder;
    Handle<SceneObject> LogOnScreenLayout;
    Handle<ZoText> DebugLogsText;
    Handle<UIDownloadBundleSpinner> BundleSpinner;

private:
    float PlaceBelow(const ZoText& line) const;
    float FirstPlace() const;
    void PlaceFeed();
    void StandInRow();
    void StandInColumn();
    void OnMessageRead();
    static Routine HideMessages(Handle<UIFormMessages> self);
    static Routine BlinkConnectionLostIcon(Handle<UIFormMessages> self);
    void Fade(float alpha, float duration);
    Task<Handle<UINewItemNotification>> MakeNotification(InboxMessageStyle style, CancellationToken token);
    void PlaceNotification(UINewItemNotification& widget, InboxMessagePositionType position);
    void OnShowLogsChanged();

    std::deque<Handle<ZoText>> _notifications; // the lines that stand, the oldest first
    bool _isRow = false;
    Handle<ZoText> _popupSprite; // the one that goes
    Ref<Job> _showNotificationJob, _showConnectionLostIconJob;
    Ref<Tween> _fade;
    bool _hasActiveNotification = false;
    std::unique_ptr<ScreenLog> _log;
    InboxHelper* _inboxHelper = nullptr;
    BOOST_DESCRIBE_CLASS(UIFormMessages, (UIForm),
                         (normalMessagePrefab, criticalMessagePrefab, Feed, TextPositionCurve, TextAlphaCurve,
                          MessagePositionCurve, distanceBetweenMessages, ConnectionLostGrop, ConnectionLostIconRed,
                          ConnectionLostIconBlue, Spinner, fadeImage, newInboxItemNotificationHolder, LogOnScreenLayout,
                          DebugLogsText, BundleSpinner),
                         (), ())
};

} // namespace orvanta
