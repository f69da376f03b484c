/*
 * Answers the queue's questions and carries out its orders by passing them to the game's services;
 * it keeps nothing but references to them. For a request, Identify and AddDeviceInformation fill
 * in fields in place, and Send hands the request to the transport. Session and opponent data are
 * read from LibModel at the moment of the call, so a request carries what is current then.
 * Questions about the configuration have no answer until it is loaded.
 */
#include "sync/queue/GameSyncQueueHost.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "core/settings/BuildSettingsAsset.h"
#include "debug/benchmarks/ReplayCheckManagerLaunchOptions.h"
#include "engine/scene/Application.h"
#include "engine/scene/SystemInfo.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "model/world/ZoStorage.h"
#include "net/hub/HalvexSyncQueueActiveTransport.h"
#include "platform/account/MailRuHelper.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "platform/social/Steam.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "platform/statistics/AppsFlyerManager.h"
#include "platform/statistics/StatSender.h"
#include "render/quality/DeviceFeatures.h"
#include "sync/queue/ActionType.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

// Only stores the references and calls none of the services.
GameSyncQueueHost::GameSyncQueueHost(
    HalvexSyncQueueActiveTransport& transport, LaunchOptions& launchOptions, BuildSettingsAsset& buildSettings,
    LocaleManager& localeManager, UserInfo& userInfo, LibModel& libModel, ConfigLoader& configLoader,
    ConfigQueryHelpers& configQueryHelpers, ZoStorage& storage, AppGlobalState& appGlobalState,
    AppStateHelpers& appStateHelpers, AnalyticsHelpers& analyticsHelpers, StatSender& statSender,
    MessagesManager& messagesManager, PopupsManager& popupsManager, BlurScreenManager& blurScreenManager, Steam& steam,
    MailRuHelper& mailRuHelper, AppsFlyerManager& appsFlyerManager, ReplayCheckManagerLaunchOptions& replayCheckOptions)
    : _transport(transport)
    , _launchOptions(launchOptions)
    , _buildSettings(buildSettings)
    , _localeManager(localeManager)
    , _userInfo(userInfo)
    , _libModel(libModel)
    , _configLoader(configLoader)
    , _configQueryHelpers(configQueryHelpers)
    , _storage(storage)
    , _appGlobalState(appGlobalState)
    , _appStateHelpers(appStateHelpers)
    , _analyticsHelpers(analyticsHelpers)
    , _statSender(statSender)
    , _messagesManager(messagesManager)
    , _popupsManager(popupsManager)
    , _blurScreenManager(blurScreenManager)
    , _steam(steam)
    , _mailRuHelper(mailRuHelper)
    , _appsFlyerManager(appsFlyerManager)
    , _replayCheckOptions(replayCheckOptions) {}

// The road

std::string GameSyncQueueHost::ServerUrl() const {
    return _launchOptions.ServerUrl();
}

bool GameSyncQueueHost::IsInternetAvailable() const {
    return Application::IsReachable();
}

bool GameSyncQueueHost::IsTestServer() const {
    return Feature::TestServer();
}

Task<Halvex::SyncQueueActiveTransportResponse> GameSyncQueueHost::Send(Ref<SystemRequest> request, std::string traceId,
                                                                       bool adviseCacheFlush, CancellationToken token) {
    // The transport's outcome leaves here in one of three ways: as a cancellation, as the
    // transport's own exception, or as the response. The order matters, since a cancelled call
    // must not surface as a transport error.
    const auto result = co_await _transport.Send(request, traceId, adviseCacheFlush, token);
    token.ThrowIfCancelled(); // Whoever has given up waiting would never look at an error.
    // The transport reports a failure as a value; rethrowing it lets the caller handle it with an
    // ordinary catch around its co_await.
    if (result.IsError()) std::rethrow_exception(result.GetError());
    co_return result.GetValue();
}

// Who sends

static std::optional<std::string> Given(std::string text) { // an empty text is not sent
    return text.empty() ? std::nullopt : std::optional(std::move(text));
}

std::string GameSyncQueueHost::UserUid() const {
    return _userInfo.uniqueIdentifier();
}

void GameSyncQueueHost::Identify(SystemRequest& request) const {
    // Optional fields whose condition does not hold are left as they came, not cleared, so the
    // caller should pass a request that has not been filled for another player or session.
    request.UserId = UserUid();
    request.Name = Given(_userInfo.userName());
    // This is the raw id: the marker for a new session is sent as it stands, while SessionId()
    // below turns the same marker into an empty text.
    request.SessionId = Given(_libModel.SessionId); // The server may have said none, or one that is no text.
    request.SessionToken = Given(_libModel.SessionToken);
    request.UidToken = Given(_libModel.uid_token);
    request.OnlineVersion = _libModel.GetOurOnlineVersion();
    if (_libModel.opponent) {
        // For a squad war opponent the uid is left out, but the bot flag is still sent. Without an
        // opponent neither is set.
        if (!_libModel.IsSquadWarOpponent) request.LastOpponentUid = _libModel.OpponentUid;
        request.LastOpponentIsBot = _libModel.OpponentIsBot;
    }
    request.Pve = _appStateHelpers.IsPve();

    request.GameVersion = _buildSettings.version;
    request.Build = _buildSettings.versionNumber;
    request.AiVersion = _buildSettings.aiVersion;
    request.MinAiVersion = _buildSettings.minAiVersionSupport;
    request.BuildTimestamp = App::BUILD_TIME;

    request.DeviceId = SystemInfo::DeviceUniqueIdentifier();
    request.Locale = _localeManager.CurrentLocale();
    request.Platform = PlatformHelper::currentPlatform();
    request.AndroidAdvID = UIDHelper::ANDROID_ADV_ID;
    request.AppsflyerId = Given(_appsFlyerManager.AppsflyerId());
    // The ticket and the id are asked for on this platform alone; elsewhere the whole Steam block
    // stays unset.
    if (PlatformHelper::IsSteam()) {
        request.Steam = SystemRequestSyncModelSteam{_steam.SteamSessionTicket(), _steam.SteamUserId()};
    }
    // Outside the replay checker the field is not touched, so false there means a checker that is
    // not checking saved battles.
    if (PlatformHelper::IsReplayChecker) request.ReplayCheckModeSavedBattles = _replayCheckOptions.IsSavedBattleChecker;
    if (PlatformHelper::IsMailRu()) {
        request.Mailru = SystemRequestSyncModelMailRu{_mailRuHelper.Uid, _mailRuHelper.Hash, _mailRuHelper.Ip,
                                                      PlatformHelper::IsEditor()};
    }
}

void GameSyncQueueHost::AddDeviceInformation(SystemRequest& request) const {
    request.SystemInfo = DeviceFeatures::GetSystemInfo();
}

Task<AnalyticsUserPlatform> GameSyncQueueHost::AnalyticsPlatform() {
    return _analyticsHelpers.GetAnalyticsUserPlatform();
}

// State of the game

int32_t GameSyncQueueHost::GameSpeed() const {
    return _appGlobalState.Speed();
}

bool GameSyncQueueHost::IsAtHome() const {
    // Any other application state counts as away from home.
    return _appGlobalState.AppState == AppState::Builder;
}

bool GameSyncQueueHost::NeedsSquadInfo() const {
    return _libModel.RequestSquadInfo;
}

bool GameSyncQueueHost::TakeSavedCommandsFlag() {
    // Reading and clearing are one step, so the flag is reported once: a second call gives false
    // until something sets it again. A caller that drops the result loses the information.
    return std::exchange(_libModel.SavedCommands, false);
}

std::string GameSyncQueueHost::SessionId() const {
    // Callers can test for an empty text without knowing the marker that LibModel uses while a
    // session is being made.
    return _libModel.SessionId == LibModel::NEW_SESSION_ID ? "" : _libModel.SessionId;
}

std::optional<ActionType> GameSyncQueueHost::TypeOfCommand(std::string_view cmd) const {
    // No type is something else than ActionType::user, which is the type of commands that stand in
    // no list. Before the configuration is loaded the lists cannot be asked, and the caller has to
    // decide what to do with the command.
    return _configLoader.ConfigLoaded() ? std::optional(_configQueryHelpers.GetActionType(cmd)) : std::nullopt;
}

std::optional<int32_t> GameSyncQueueHost::ExpectedServerLockTimeOnPause() const {
    // There are two ways to get no answer: the configuration is not loaded, or the constant has no
    // value in it. A constant of 0 is an answer and comes back as 0.
    if (!_configLoader.ConfigLoaded()) return std::nullopt;
    const Value seconds =
        ConfigConstants::GetConstantValue(_configLoader.GetConfigConstantByCode("expected_server_lock_time_on_pause"));
    return seconds.IsNone() ? std::nullopt : std::optional(seconds.ToInt());
}

// Unsent commands

void GameSyncQueueHost::Save(const std::string& path, const Value& data) {
    _storage.SerializeJsonToStorage(path, data);
}

Value GameSyncQueueHost::Load(const std::string& path) {
    // When the storage yields nothing, the caller gets a default Value, so it tests the value
    // itself and not an optional.
    return _storage.DeserializeJsonFromStorage<Value>(path).value_or(Value());
}

// Errors and figures

void GameSyncQueueHost::ShowErrorMessage(const Errors& error) {
    const std::string text = L10N::GetLocalizedL10NInfo(error.message_code);
    // show_message is tested first and so outweighs ignore: an error with both set is still shown,
    // on any server.
    if (error.show_message) return _messagesManager.ShowMessage(text, MessageDetailsType::Critical);
    // What follows is a notice for test servers; elsewhere an error that is not meant to be shown
    // ends here silently.
    if (error.ignore || !IsTestServer()) return;
    const std::string code = L10N::GetLocalizedL10NInfo(error.code);
    auto message = New<InboxMessage>();
    message->notification_only = true;
    // A lookup that gives nothing, or gives the code back, means there is no localised title. A
    // code "abc" without an entry is then titled "Response error, code: abc".
    message->title = code.empty() || code == error.code ? "Response error, code: " + error.code : code;
    message->text = text;
    _messagesManager.AddInboxMessageNotification({message});
}

void GameSyncQueueHost::ShowErrorScreen(const std::vector<Ref<Errors>>* errors) {
    // Null and an empty list look the same to the popup, and the screen opens in both cases. The
    // list is copied, so the caller's own is not changed.
    _popupsManager.ShowHouston(errors ? *errors : std::vector<Ref<Errors>>());
    // Nothing in this class turns the renderer on again.
    _blurScreenManager.Disable3DRenderer();
}

void GameSyncQueueHost::CountSentBatch(int32_t commands) {
    // The argument is the number of commands in one batch, so this is called once for a batch and
    // not once for a command.
    _statSender.SendBatchSent(commands);
}

void GameSyncQueueHost::CountInvalidSession() {
    _statSender.SendSessionInvalid();
}

void GameSyncQueueHost::SendMaintenanceStats() {
    _statSender.SendMaintenanceStats();
}

} // namespace orvanta
