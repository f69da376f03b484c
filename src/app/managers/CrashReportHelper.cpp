/*
 * Sends errors from the log to a crash report service, together with data about the player, the
 * build and the state of the game. The service is started by a hook at load, independent of the
 * helper object, which later adds a sink to the log and the first contexts. The setters then keep
 * the contexts up to date, so that a report carries the latest state. A logged exception takes a
 * longer path: it is posted to a frame, gets a dump of the log attached and is then reported. Most
 * of this depends on the platform check and on Initialized.
 */
#include "app/managers/CrashReportHelper.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "core/values/CryptoUtils.h"
#include "debug/console/CrashReportContexts.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/draw/Camera.h"
#include "engine/outside/CrashNote.h"
#include "engine/outside/LocalServices.h"
#include "engine/scene/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SystemInfo.h"
#include "net/messages/AnalyticsUserPlatform.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "platform/social/Social.h"
#include "platform/support/SupportDataProvider.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/base/BuilderMapView.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

namespace {

using Contexts = CrashReportContexts;

// The flags are set by the first call and not cleared here, so even a new helper in the same
// process can't send these data again.
bool userDataIsSet = false, socialDataIsSet = false; // for the whole process
// The limit applies twice: it is passed to the service as an option, and LogMessagesReceiver uses
// it to drop lines early.
constexpr ReportLevel diagnosticLevel = ReportLevel::Error;
// LeaveBreadcrumb uses the numeric value of a LogLevel as the index, so the names must keep the
// order of that enumeration.
constexpr const char* levelNames[] = {"Trace", "Debug", "Information", "Warning", "Error", "Critical", "None"};

// The service: reports stay in memory until an adapter of a real one is set.
CrashReports& Service() {
    // The choice is made anew in every call. An adapter set later is used from then on, while
    // reports already in the local service stay there.
    static LocalCrashReports local;
    return CrashReportHelper::Reports ? *CrashReportHelper::Reports : local;
}

// Debug and whatever else isn't listed become the lowest kind used here. Trace, on the other hand,
// is reported as Info, together with Information.
ReportLevel CastLogLevelToCrashReportLevel(LogLevel level) {
    switch (level) {
    case LogLevel::Trace:
    case LogLevel::Information:
        return ReportLevel::Info;
    case LogLevel::Warning:
        return ReportLevel::Warning;
    case LogLevel::Error:
        return ReportLevel::Error;
    case LogLevel::Critical:
        return ReportLevel::Fatal;
    default:
        return ReportLevel::Debug;
    }
}

// The record is written as one JSON text under its name, so a caller must supply all the fields of
// a context each time, not only those that changed.
template <class Record> void SetContext(std::string_view name, const Record& record) {
    Service().ConfigureScope([&](CrashScope& scope) { scope.SetContext(name, Json::WriteRecord(record)); });
}

void SetTag(std::string_view name, std::string_view value) {
    Service().ConfigureScope([&](CrashScope& scope) { scope.SetTag(name, value); });
}

// Set as BeforeSend, so the view is looked up when a report goes out, not when the service starts.
// Early reports, without AppViews, go out without this context, while a missing or other view
// gives "n/a".
void AddArea(CrashReport& report) { // what is on screen
    if (!StaticDependenciesHolder::AppViews) return;
    const MapView* view = StaticDependenciesHolder::AppViews->GetCurrentMapView();
    const bool isBattle = dynamic_cast<const BattleMapView*>(view),
               isBuilder = dynamic_cast<const BuilderMapView*>(view);
    const char* area = isBattle ? "battle" : isBuilder ? "builder" : "n/a";
    report.Contexts["context"] = Json::WriteRecord(Contexts::CrashReportContextsContext{area});
}

// Starts the service without waiting for a CrashReportHelper to be created, so errors during the
// start can be reported too.
const RunAtLoad hook(&CrashReportHelper::InitializeCrashReport);

} // namespace

// Takes every line of the log. Lines come from any thread.
class CrashReportHelper::CrashReportLogger : public LogSink {
public:
    // The sink is in the log exactly as long as this object lives. The helper owns it, so no line
    // reaches the helper through it after the sink is gone.
    explicit CrashReportLogger(CrashReportHelper& helper) : _helper(helper) {
        LogManager::GetLoggerFactory().AddSink(*this);
    }
    ~CrashReportLogger() override { LogManager::GetLoggerFactory().RemoveSink(*this); }
    void Write(const LogRecord& record) override {
        _helper.LogMessagesReceiver(record.message, record.level, record.error);
    }

private:
    CrashReportHelper& _helper;
};

// This is a list of the platforms that do report, so a new kind of player stays without reports
// until it is added here. The last two conditions take out cases that the list would let through.
bool CrashReportHelper::IsCrashReportPlatform() {
    const PlayerKind player = Application::Player();
    const bool isKnown = player == PlayerKind::MacPlayer || player == PlayerKind::WindowsPlayer ||
                         player == PlayerKind::IPhone || player == PlayerKind::Android || player == PlayerKind::TvOS;
    return isKnown && !PlatformHelper::IsWsaPlatform() && !PlatformHelper::IsWindowsEditor();
}

// Where no reports are sent, the log tells of a crash.
void CrashReportHelper::InitializeCrashReport() {
    // The note of the last run is taken before the platform check, since both branches use it.
    const std::string crash = CrashNote::Take();
    if (!IsCrashReportPlatform()) {
        if (!crash.empty()) zoLog::Warn("CrashReportHelper", "The last run has ended with a crash.\n" + crash);
        return;
    }
    CrashReportOptions options;
    options.Address = StartSettings::Text("crash_report_address");
    options.DiagnosticLevel = diagnosticLevel;
    options.Environment = AppBuildUtils::IsForDevelopDefined() ? "development" : "production";
    // A development build traces everything, others one run in ten on average.
    options.TracesSampleRate = AppBuildUtils::IsForDevelopDefined() ? 1.0f : 0.1f;
    options.BeforeSend = &AddArea;
    Service().Start(std::move(options));
    // From here on the setters pass their check. The crash of the last run is reported only after
    // Start, with the options already in force.
    Initialized = true;
    if (!crash.empty()) Service().ReportMessage(crash, ReportLevel::Fatal);
}

CrashReportHelper::CrashReportHelper(LoggerOf<CrashReportHelper>& logger, BuildSettingsAsset& buildSettings,
                                     LaunchOptions& launchOptions, Lazy<SupportDataProvider>& supportDataProvider,
                                     SignalBus& signalBus)
    : _logger(logger)
    , _buildSettings(buildSettings)
    , _supportDataProvider(supportDataProvider) {
    // On other platforms the constructor ends here: there is no sink and no subscription, and no
    // context is set.
    if (!IsCrashReportPlatform()) return;
    _logSource = std::make_unique<CrashReportLogger>(*this);
    signalBus.Subscribe<OnPauseChangedSignal>(this, &CrashReportHelper::OnPauseChangedSignalHandler);
    // Calls the handler once by hand, so that the foreground context exists before the first real
    // change of the pause.
    OnPauseChangedSignalHandler({});
    SetCurrentServerUrlData(launchOptions.ServerUrl());
    SetGitCommitData();
    SetBuildNumberTag();
    SetUserPlatformTag();
}

CrashReportHelper::~CrashReportHelper() = default;

// Every caller must stop on false. The message is logged at the first failed check only, and the
// exchange isn't reached while the service is initialised, so the one message isn't used up by
// successful checks.
bool CrashReportHelper::CheckCrashReportInitializedAndLog(std::string_view operation) {
    if (!Initialized && !std::exchange(_logCrashReportNotInitializedOnceCalled, true)) {
        _logger.Write(LogLevel::Information, nullptr,
                      "{0}: the crash reports are not initialized, although they start before everything else. See the "
                      "device's log. This message is shown once.",
                      operation);
    }
    return Initialized;
}

// A report must not disturb the game, so a failure while gathering data ends as a line of text in
// the log. Only exceptions derived from std::exception are caught.
void CrashReportHelper::Guarded(const std::function<void()>& update) {
    try {
        update();
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, ErrorText(std::current_exception()));
    }
}

bool CrashReportHelper::CanLeaveBreadcrumb() {
    // The counter belongs to the frame in _lastBreadcrumbFrame. In any other frame it is out of
    // date and isn't looked at, which keeps a flood of messages in one frame from pushing out the
    // older ones.
    return Time::FrameNumber() != _lastBreadcrumbFrame || _breadcrumbsInCurrentFrame < MAX_BREADCRUMBS_PER_FRAME;
}

void CrashReportHelper::LeaveBreadcrumb(LogLevel level, std::string_view message) {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("LeaveBreadcrumb") || !CanLeaveBreadcrumb()) {
        return;
    }
    const int32_t frame = Time::FrameNumber();
    // The counter must be updated before _lastBreadcrumbFrame, because the comparison needs the
    // old frame.
    _breadcrumbsInCurrentFrame = frame == _lastBreadcrumbFrame ? _breadcrumbsInCurrentFrame + 1 : 0;
    _lastBreadcrumbFrame = frame;
    const std::string text(message);
    Service().ConfigureScope([&](CrashScope& scope) {
        // The report level is Info for every breadcrumb; the real level is kept as a name, such as
        // "Warning".
        scope.AddBreadcrumb({text, levelNames[static_cast<size_t>(level)], ReportLevel::Info, {{"message", text}}});
    });
}

void CrashReportHelper::OnPauseChangedSignalHandler(const OnPauseChangedSignal& signal) {
    if (!IsCrashReportPlatform()) return;
    LeaveBreadcrumb(LogLevel::Warning, signal.Pause ? "ApplicationPause - pause" : "ApplicationPause - restore");
    // The breadcrumb may be left out when the frame has had enough of them, but the context is set
    // regardless of that.
    if (CheckCrashReportInitializedAndLog("SetAppIsForeground")) {
        SetContext("appIsForeground", Contexts::CrashReportContextsAppIsForeground{!signal.Pause});
    }
}

void CrashReportHelper::SetUserMetadata(const UserInfo& userInfo, AnalyticsUserPlatform platform) {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("SetUserMetadata")) return;
    // The flag is set before the data are sent, so a failure inside Guarded isn't followed by a
    // second attempt. A repeated call only logs a warning, and the data of the first player stay.
    if (std::exchange(userDataIsSet, true)) {
        _logger.Write(LogLevel::Warning, "Called SetUserMetadata after it has already been called. Doing nothing.");
        return;
    }
    Guarded([&] {
        SetContext("user", Contexts::CrashReportContextsUser{.name = userInfo.userName(),
                                                             .uid = userInfo.uniqueIdentifier(),
                                                             .device_uid = SystemInfo::DeviceUniqueIdentifier()});
        SetContext("app_param",
                   Contexts::CrashReportContextsApp{.client_platform = NameOf(PlatformHelper::currentPlatform()),
                                                    .analytics_platform = NameOf(platform)});
        // The id and the name are in the context already; as tags they are set a second time, for
        // the whole report.
        SetTag("user_id", userInfo.uniqueIdentifier());
        SetTag("user_name", userInfo.userName());
    });
}

void CrashReportHelper::SetSocialMetadata(const User& user) {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("SetSocialMetadata")) return;
    // This flag is separate from that of SetUserMetadata, so the two calls may come in either
    // order.
    if (std::exchange(socialDataIsSet, true)) {
        _logger.Write(LogLevel::Warning, "Called SetSocialMetadata after it has already been called. Doing nothing.");
        return;
    }
    Guarded([&] {
        SetContext("social", Contexts::CrashReportContextsSocial{.fb_id = user.Facebook->UserId,
                                                                 .gamecenter_id = user.GameCenter->UserId,
                                                                 .gps_id = user.GooglePlayServices->UserId,
                                                                 .swa_id = user.SignInWithApple->UserId,
                                                                 .steam_id = user.Steam->UserId});
    });
}

// A null response leaves the contexts of the one before. Any other response rewrites all three,
// whatever kind it is, so none of them is left over from an earlier battle or visit.
void CrashReportHelper::SetBattleOrReplayOrVisitMetadata(const SyncData* response) {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("SetBattleOrReplayOrVisitMetadata") ||
        !response) {
        return;
    }
    Guarded([&] {
        // The system part may be missing. The opponent and the visited name then become empty
        // texts, which overwrite the earlier ones.
        const SystemResponse* system = response->system.get();
        SetContext("replay", Contexts::CrashReportContextsReplay{.replay_id = std::to_string(response->replay_id),
                                                                 .replay_defender_uid = response->replay_defender_uid,
                                                                 .replay_attacker_uid = response->replay_attacker_uid});
        SetContext("battle", Contexts::CrashReportContextsBattle{.battle_id = std::to_string(response->battle_id),
                                                                 .opponent_uid = system ? system->opponent_uid : ""});
        SetContext("visit", Contexts::CrashReportContextsVisit{system ? system->visit_username : ""});
    });
}

void CrashReportHelper::SetCameraModeMetadata(AppState state, CameraMode mode) {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("SetCameraModeMetadata")) return;
    Guarded([&] { SetContext("app state", Contexts::CrashReportContextsAppState{NameOf(state), NameOf(mode)}); });
}

void CrashReportHelper::SetCameraDestroyedMetadata(const Camera* camera) {
    // There is no platform check of its own here; Initialized stands in for it, as
    // InitializeCrashReport sets it only after that check.
    if (!CheckCrashReportInitializedAndLog("SetCameraDestroyedMetadata")) return;
    Guarded([&] {
        // Both texture fields below come from this one value. A null camera gives an empty path
        // and false for both.
        const bool hasTarget = camera && camera->Target();
        SetContext("camera",
                   Contexts::CrashReportContextsCamera{.destroyed = camera ? PathOf(&camera->GetSceneObject()) : "",
                                                       .has_target_texture = hasTarget,
                                                       .has_active_texture = hasTarget});
    });
}

void CrashReportHelper::SetCurrentServerUrlData(std::string_view serverUrl) {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("SetCurrentServerUrlData")) return;
    SetContext("serverUrl", Contexts::CrashReportContextsServerUrl{std::string(serverUrl)});
}

void CrashReportHelper::SetGitCommitData() {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("SetGitCommitData")) return;
    SetContext("gitCommit", Contexts::CrashReportContextsGitCommit{_buildSettings.gitCommit});
    SetTag("gitCommit", _buildSettings.gitCommit);
}

// This setter and the next check nothing themselves. The constructor calls them after its platform
// check.
void CrashReportHelper::SetBuildNumberTag() {
    SetTag("build_version", _buildSettings.version);
}

void CrashReportHelper::SetUserPlatformTag() {
    SetTag("user_platform", NameOf(PlatformHelper::currentPlatform()));
}

void CrashReportHelper::LogMessagesReceiver(std::string_view message, LogLevel level, std::exception_ptr error) {
    const ReportLevel reported = CastLogLevelToCrashReportLevel(level);
    // The comparison relies on ReportLevel rising with severity. With the limit at Error, a
    // warning ends here, while Error and Critical go on.
    if (reported < diagnosticLevel) return;
    // A line without an exception is reported at once, on the thread that logged it, and without a
    // dump of the log.
    if (!error) return Service().ReportMessage(message, reported);
    // Log lines may come from any thread, so the work with the dump is handed over to a frame. The
    // exception pointer is copied and keeps the exception alive until then. The line's own message
    // isn't sent along.
    Frame::Post([this, error] { ReportWithLog(error).Forget(); });
}

// Errors that the dump itself logs are reported without one.
Task<> CrashReportHelper::ReportWithLog(std::exception_ptr error) {
    if (!_isDumping) {
        // The scope keeps its attachments between reports. Without this, each exception would add
        // another logs.txt to those before.
        Service().ConfigureScope([](CrashScope& scope) { scope.ClearAttachments(); });
        // The report has to wait for the dump, because an attachment added after ReportException
        // would come too late for it.
        co_await AddLogToAttachment();
    }
    Service().ReportException(error);
}

Task<> CrashReportHelper::AddLogToAttachment() {
    if (!IsCrashReportPlatform() || !CheckCrashReportInitializedAndLog("AddLogToAttachment")) co_return;
    // The flag is set after the check above, so leaving early can't keep it set. While it is set,
    // other exceptions are reported straight away and don't start a second dump.
    _isDumping = true;
    try {
        const std::string dump = co_await _supportDataProvider.Get().CreateEncryptedB64Logs(false);
        // An empty dump adds no attachment, and the report then goes out without a log.
        if (!dump.empty()) {
            Service().ConfigureScope(
                [&dump](CrashScope& scope) { scope.AddAttachment(StringUtils::GetBytes(dump), "logs.txt"); });
        }
    } catch (const std::exception&) { // the report goes out all the same
    }
    // This is reached after success and after a caught exception alike. If the flag stayed set,
    // all later reports would lack the log.
    _isDumping = false;
}

static const RegisteredService<CrashReportHelper> service;

} // namespace orvanta
