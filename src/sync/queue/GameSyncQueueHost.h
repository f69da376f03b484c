/*
 * Declares the adapter through which the sync queue reaches the game's services. The queue sees
 * only the ISyncQueueHost side, while the constructor takes the services by reference and the
 * overrides pass calls on to them. The class has no state of its own beyond these references, so
 * what it answers can change between two calls whenever a service changes.
 */
#pragma once

#include "sync/queue/ISyncQueueHost.h"

namespace orvanta {

// Names are enough here because the class holds only references; the source file includes the full
// definitions. A member held by value would need its header here.
class AnalyticsHelpers;
class AppGlobalState;
class AppStateHelpers;
class AppsFlyerManager;
class BlurScreenManager;
class BuildSettingsAsset;
class ConfigLoader;
class ConfigQueryHelpers;
class HalvexSyncQueueActiveTransport;
class LaunchOptions;
class LibModel;
class LocaleManager;
class MailRuHelper;
class MessagesManager;
class PopupsManager;
class ReplayCheckManagerLaunchOptions;
class StatSender;
class Steam;
class UserInfo;
class ZoStorage;

// The game around the sync queue. Bind<ISyncQueueHost>().To<GameSyncQueueHost>()
class GameSyncQueueHost : public ISyncQueueHost {
public:
    GameSyncQueueHost(HalvexSyncQueueActiveTransport& transport, LaunchOptions& launchOptions,
                      BuildSettingsAsset& buildSettings, LocaleManager& localeManager, UserInfo& userInfo,
                      LibModel& libModel, ConfigLoader& configLoader, ConfigQueryHelpers& configQueryHelpers,
                      ZoStorage& storage, AppGlobalState& appGlobalState, AppStateHelpers& appStateHelpers,
                      AnalyticsHelpers& analyticsHelpers, StatSender& statSender, MessagesManager& messagesManager,
                      PopupsManager& popupsManager, BlurScreenManager& blurScreenManager, Steam& steam,
                      MailRuHelper& mailRuHelper, AppsFlyerManager& appsFlyerManager,
                      ReplayCheckManagerLaunchOptions& replayCheckOptions);

    std::string ServerUrl() const override;
    bool IsInternetAvailable() const override;
    bool IsTestServer() const override;
    // Failures of the transport and cancellation both come out as exceptions from co_await, not as
    // a response.
    Task<Halvex::SyncQueueActiveTransportResponse> Send(Ref<SystemRequest> request, std::string traceId,
                                                        bool adviseCacheFlush, CancellationToken token) override;
    std::string UserUid() const override;
    // Const for the host only: the request is the output and is changed in place.
    void Identify(SystemRequest& request) const override;
    void AddDeviceInformation(SystemRequest& request) const override;
    Task<AnalyticsUserPlatform> AnalyticsPlatform() override;
    int32_t GameSpeed() const override;
    bool IsAtHome() const override;
    bool NeedsSquadInfo() const override;
    // Not const, because the call changes LibModel; calling it just to look loses the flag.
    bool TakeSavedCommandsFlag() override;
    std::string SessionId() const override;
    std::optional<ActionType> TypeOfCommand(std::string_view cmd) const override;
    std::optional<int32_t> ExpectedServerLockTimeOnPause() const override;
    void Save(const std::string& path, const Value& data) override;
    Value Load(const std::string& path) override;
    void ShowErrorMessage(const Errors& error) override;
    // Null is allowed and stands for no errors to list.
    void ShowErrorScreen(const std::vector<Ref<Errors>>* errors) override;
    void CountSentBatch(int32_t commands) override;
    void CountInvalidSession() override;
    void SendMaintenanceStats() override;

private:
    // None of these is owned, so each service has to outlive the host. The initialiser list
    // follows this order; keep the two in step when a service is added.
    HalvexSyncQueueActiveTransport& _transport;
    LaunchOptions& _launchOptions;
    BuildSettingsAsset& _buildSettings;
    LocaleManager& _localeManager;
    UserInfo& _userInfo;
    // Source of the session, the tokens, the opponent and the squad flag, and written to by
    // TakeSavedCommandsFlag.
    LibModel& _libModel;
    // Asked first whether the configuration is there, before _configQueryHelpers is used for a
    // command's type.
    ConfigLoader& _configLoader;
    ConfigQueryHelpers& _configQueryHelpers;
    ZoStorage& _storage;
    AppGlobalState& _appGlobalState;
    AppStateHelpers& _appStateHelpers;
    AnalyticsHelpers& _analyticsHelpers;
    StatSender& _statSender;
    MessagesManager& _messagesManager;
    PopupsManager& _popupsManager;
    BlurScreenManager& _blurScreenManager;
    Steam& _steam;
    MailRuHelper& _mailRuHelper;
    AppsFlyerManager& _appsFlyerManager;
    ReplayCheckManagerLaunchOptions& _replayCheckOptions;
};

} // namespace orvanta
