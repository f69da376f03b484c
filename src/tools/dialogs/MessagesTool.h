#pragma once

#include "app/managers/MessagesManager.h"
#include "engine/base/Container.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class AbTestHelper;
class AppGlobalState;
class AppViews;
class BlurScreenManager;
class EngineerData;
class EngineerTool;
class HalvexConnectionStateChangedSignal;
class InboxHelper;
class Job;
class LibModel;
class MessageFormNotification;
class Routine;
class SignalBus;
class UIFormMessages;

// What floats over the game: messages, spinners, news of the inbox, the sign of a lost connection. MessagesManager owns
// it for the whole run; it belongs to no map.
class MessagesTool : public ToolBase {
public:
    using EngineerToolFactory = Factory<EngineerTool, MapView*, std::vector<Ref<EngineerData>>, bool, bool>;

    MessagesTool(MapView* view, BlurScreenManager& blurScreenManager, LibModel& libModel,
                 AppGlobalState& appGlobalState, InboxHelper& inboxHelper, SignalBus& signalBus,
                 Lazy<AppViews>& appViews, EngineerToolFactory& engineerTools, AbTestHelper& abTests);
    ~MessagesTool() override;

    void AddMessage(std::string_view msg, MessageDetailsType type, const Callback<void(Text&)>& setupCallback);
    void ClearMessages();
    void ShowSpinner();
    void HideSpinner();
    void FadeIn(float duration);
    void FadeOut(float duration);

    void ShowDownloadsSpinner(const DownloadStatus& status); // these three: on a form that is there, or not at all
    void UpdateDownloadsSpinner(const DownloadStatus& status);
    void HideDownloadsSpinner();

    void AddInboxMessageNotification(InboxItemNotificationData data); // each message once
    void ResetPlannedToShowInboxNotifications();
    void ForgetTakenInboxMessage(const InboxMessage& message);
    void ResetInboxNotifications();
    void StopCurrentInboxNotification();

    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddForm(std::string_view name) override;
    void AddAllForms() override;
    void SubscribeToAllowEvents() override {} // it shows whatever a tutorial allows

private:
    void OnConnectionStateChanged(const HalvexConnectionStateChangedSignal& signal);
    bool AllowedToShowDisconnectIcon() const;
    void SetActiveToConnectionLostIcon(bool active);
    static Routine ShowConnectionLostIconLater(Handle<MessagesTool> self);
    void OnInboxMessageAdded();
    void OnOnlineTimeChanged(int32_t seconds);
    void AdviseBreak();

    BlurScreenManager& _blurScreenManager;
    LibModel& _libModel;
    AppGlobalState& _appGlobalState;
    InboxHelper& _inboxHelper;
    SignalBus& _signalBus;
    Lazy<AppViews>& _appViews;
    EngineerToolFactory& _engineerTools;
    AbTestHelper& _abTests;
    Ref<Job> _connectionLostJob;
    std::map<int32_t, Handle<MessageFormNotification>> _plannedInboxMessages; // by id
    bool _wasBreakAdvised = false;
};

} // namespace orvanta
