#pragma once

#include "core/log/LogManager.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class BuildSettingsAsset;
class Camera;
class CrashReports;
class LaunchOptions;
class OnPauseChangedSignal;
class SignalBus;
class SupportDataProvider;
class SyncData;
class User;
class UserInfo;
enum class AnalyticsUserPlatform : int32_t;
enum class AppState : int32_t;
enum class CameraMode : int32_t;

// Tells the crash reports what was going on: version, player, battle, screen, and a trail of breadcrumbs. Errors in the
// log become reports, with the log attached.
class CrashReportHelper {
public:
    static constexpr int32_t MAX_BREADCRUMBS_PER_FRAME = 10;

    CrashReportHelper(LoggerOf<CrashReportHelper>& logger, BuildSettingsAsset& buildSettings,
                      LaunchOptions& launchOptions, Lazy<SupportDataProvider>& supportDataProvider,
                      SignalBus& signalBus);
    ~CrashReportHelper();

    static void InitializeCrashReport(); // before the first scene
    static bool IsCrashReportPlatform();
    static inline bool Initialized = false;
    static inline CrashReports* Reports = nullptr; // the service; none: reports stay in memory

    void LeaveBreadcrumb(LogLevel level, std::string_view message);
    void SetUserMetadata(const UserInfo& userInfo, AnalyticsUserPlatform platform); // once in a process
    void SetSocialMetadata(const User& user);                                       // once in a process
    void SetBattleOrReplayOrVisitMetadata(const SyncData* response);
    void SetCameraModeMetadata(AppState state, CameraMode mode);
    void SetCameraDestroyedMetadata(const Camera* camera);
    void SetCurrentServerUrlData(std::string_view serverUrl);
    void SetGitCommitData();
    void SetBuildNumberTag();
    void SetUserPlatformTag();
    Task<> AddLogToAttachment();

private:
    class CrashReportLogger;

    void OnPauseChangedSignalHandler(const OnPauseChangedSignal& signal);
    void LogMessagesReceiver(std::string_view message, LogLevel level, std::exception_ptr error); // any thread
    Task<> ReportWithLog(std::exception_ptr error);
    bool CanLeaveBreadcrumb();
    bool CheckCrashReportInitializedAndLog(std::string_view operation);
    void Guarded(const std::function<void()>& update);

    LoggerOf<CrashReportHelper>& _logger;
    BuildSettingsAsset& _buildSettings;
    Lazy<SupportDataProvider>& _supportDataProvider;
    std::unique_ptr<CrashReportLogger> _logSource;
    bool _logCrashReportNotInitializedOnceCalled = false;
    bool _isDumping = false; // an error of the dump itself must not ask for another dump
    int32_t _lastBreadcrumbFrame = 0, _breadcrumbsInCurrentFrame = 0;
};

} // namespace orvanta
