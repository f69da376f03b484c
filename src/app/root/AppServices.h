/*
 * Gathers what the application root works with in one object, which App builds in Construct and
 * then uses through _s. Each service is a Service member made from the same container, so the root
 * needs no long constructor and its header needs only the name AppServices. The service classes
 * are merely declared here. QueueLoader, at the end, passes a service to the prewarm queue if its
 * type is a loader.
 */
#pragma once

#include "assets/prewarm/PrewarmManager.h"
#include "core/services/Service.h"

namespace orvanta {

// Declarations are enough to name these types in the members below. A source file that calls into
// a service has to include that service's own header, as App.cpp does.
class AnalyticsHelpers;
class FirebaseWrapper;
class AppGlobalState;
class AppLoadingProfiler;
class AppViews;
class BattleActionFactory;
class BattleStatsHelper;
class BenchmarkManager;
class BlurScreenManager;
class BubbleCanvases;
class BuildSettingsAsset;
class CameraModeChangeHelper;
class CamerasDestroyHelper;
class ComicsHelper;
class ConfigLoader;
class ConnectionHelper;
class CrashReportHelper;
class CustomSupportManager;
class DebugInfo;
class DeepLinkProcessor;
class EngineTimeoutHelper;
class FlyBy;
class FpsCounter;
class GameCamera;
class GameDeepLinkPoller;
class InfoUpgradeSetup;
class InterstitialHelper;
class LaunchOptions;
class LibModel;
class LibModifiers;
class LibProcessor;
class LoadingProgressState;
class LocaleManager;
class LuaConfigLoader;
class MessagesManager;
class MouseOutOfScreenListener;
class OrientationManager;
class PerformanceMonitor;
class PlayerPrefsManager;
class PopupsManager;
class Preloader;
// Already complete through the include at the top, which QueueLoader needs for its call to
// AddToQueue.
class PrewarmManager;
class PushManager;
class ReplayCheckManagerLaunchOptions;
class ReplayCheckerManager;
class RestartAppManager;
class RewardedVideoManager;
// The keyword should agree with the type's definition. Mixing struct and class is legal, but
// compilers may warn, and on some platforms the keyword becomes part of the names the linker sees.
struct RuntimeConfig;
class RuntimeConfigRefresher;
class ScreenTimeout;
class SelectedObjectPool;
class SignalBus;
class Social;
class SocialConnectionHelper;
class SocialHelpers;
class SocialNetwork;
class SquadEventHelper;
class SquadHelper;
class StatSender;
class StreamingManager;
class SyncQueue;
class TavikHolder;
class UIFormFirstScreen;
class UIFormManager;
class UserInfo;
class WhatsNewHelper;
class ZoIdStatus;
class ZoIdVideoAdapter;
class ZoIdWebGLLib;
class ZoIdWebGLLibHelper;

// What the application root works with.
class AppServices {
public:
    // In the initialiser the outer name is the member and the inner one the parameter.
    explicit AppServices(Container& container) : container(container) {}
    // Has to stay above the services: members are initialised in the order of declaration, and
    // each initialiser below reads this reference. The root also uses it directly, to get the
    // factory of the pause manager.
    Container& container;
    // Each member has the name of its class and hides it within this class, hence the namespace in
    // front of the type. A further service takes a declaration above and a line of this form.
    Service<orvanta::AnalyticsHelpers> AnalyticsHelpers{container};
    Service<orvanta::FirebaseWrapper> FirebaseWrapper{container};
    Service<orvanta::AppGlobalState> AppGlobalState{container};
    Service<orvanta::AppLoadingProfiler> AppLoadingProfiler{container};
    Service<orvanta::AppViews> AppViews{container};
    Service<orvanta::BattleActionFactory> BattleActionFactory{container};
    Service<orvanta::BattleStatsHelper> BattleStatsHelper{container};
    Service<orvanta::BenchmarkManager> BenchmarkManager{container};
    Service<orvanta::BlurScreenManager> BlurScreenManager{container};
    Service<orvanta::BubbleCanvases> BubbleCanvases{container};
    Service<orvanta::BuildSettingsAsset> BuildSettingsAsset{container};
    Service<orvanta::CameraModeChangeHelper> CameraModeChangeHelper{container};
    Service<orvanta::CamerasDestroyHelper> CamerasDestroyHelper{container};
    Service<orvanta::ComicsHelper> ComicsHelper{container};
    Service<orvanta::ConfigLoader> ConfigLoader{container};
    Service<orvanta::ConnectionHelper> ConnectionHelper{container};
    Service<orvanta::CrashReportHelper> CrashReportHelper{container};
    Service<orvanta::CustomSupportManager> CustomSupportManager{container};
    Service<orvanta::DebugInfo> DebugInfo{container};
    Service<orvanta::DeepLinkProcessor> DeepLinkProcessor{container};
    Service<orvanta::EngineTimeoutHelper> EngineTimeoutHelper{container};
    Service<orvanta::FlyBy> FlyBy{container};
    Service<orvanta::FpsCounter> FpsCounter{container};
    Service<orvanta::GameCamera> GameCamera{container};
    Service<orvanta::GameDeepLinkPoller> GameDeepLinkPoller{container};
    Service<orvanta::InfoUpgradeSetup> InfoUpgradeSetup{container};
    Service<orvanta::InterstitialHelper> InterstitialHelper{container};
    Service<orvanta::LaunchOptions> LaunchOptions{container};
    // This service and LibProcessor are given the root by App::Initialize through BindApp, so
    // calls go both ways between them and the root.
    Service<orvanta::LibModel> LibModel{container};
    Service<orvanta::LibModifiers> LibModifiers{container};
    Service<orvanta::LibProcessor> LibProcessor{container};
    Service<orvanta::LoadingProgressState> LoadingProgressState{container};
    Service<orvanta::LocaleManager> LocaleManager{container};
    Service<orvanta::LuaConfigLoader> LuaConfigLoader{container};
    Service<orvanta::MessagesManager> MessagesManager{container};
    Service<orvanta::MouseOutOfScreenListener> MouseOutOfScreenListener{container};
    Service<orvanta::OrientationManager> OrientationManager{container};
    Service<orvanta::PerformanceMonitor> PerformanceMonitor{container};
    Service<orvanta::PlayerPrefsManager> PlayerPrefsManager{container};
    Service<orvanta::PopupsManager> PopupsManager{container};
    Service<orvanta::Preloader> Preloader{container};
    Service<orvanta::PrewarmManager> PrewarmManager{container};
    Service<orvanta::PushManager> PushManager{container};
    Service<orvanta::ReplayCheckManagerLaunchOptions> ReplayCheckManagerLaunchOptions{container};
    Service<orvanta::ReplayCheckerManager> ReplayCheckerManager{container};
    Service<orvanta::RestartAppManager> RestartAppManager{container};
    Service<orvanta::RewardedVideoManager> RewardedVideoManager{container};
    Service<orvanta::RuntimeConfig> RuntimeConfig{container};
    Service<orvanta::RuntimeConfigRefresher> RuntimeConfigRefresher{container};
    Service<orvanta::ScreenTimeout> ScreenTimeout{container};
    Service<orvanta::SelectedObjectPool> SelectedObjectPool{container};
    Service<orvanta::SignalBus> SignalBus{container};
    Service<orvanta::Social> Social{container};
    Service<orvanta::SocialNetwork> SocialNetwork{container};
    Service<orvanta::SocialConnectionHelper> SocialConnectionHelper{container};
    Service<orvanta::SocialHelpers> SocialHelpers{container};
    Service<orvanta::SquadEventHelper> SquadEventHelper{container};
    Service<orvanta::SquadHelper> SquadHelper{container};
    Service<orvanta::StatSender> StatSender{container};
    Service<orvanta::StreamingManager> StreamingManager{container};
    Service<orvanta::SyncQueue> SyncQueue{container};
    Service<orvanta::TavikHolder> TavikHolder{container};
    Service<orvanta::UIFormFirstScreen> UIFormFirstScreen{container};
    // Goes through QueueLoader in InitApp, as BubbleCanvases does, after the atlases.
    Service<orvanta::UIFormManager> UIFormManager{container};
    Service<orvanta::UserInfo> UserInfo{container};
    Service<orvanta::WhatsNewHelper> WhatsNewHelper{container};
    Service<orvanta::ZoIdStatus> ZoIdStatus{container};
    Service<orvanta::ZoIdVideoAdapter> ZoIdVideoAdapter{container};
    Service<orvanta::ZoIdWebGLLib> ZoIdWebGLLib{container};
    Service<orvanta::ZoIdWebGLLibHelper> ZoIdWebGLLibHelper{container};
};

// Services that have nothing to prewarm stay out of the queue.
template <class T> void QueueLoader(PrewarmManager& manager, T& service) {
    // The test looks at the static type T, and the call is compiled only when T derives publicly
    // from IPrewarmLoader. T has to be complete where this is used: for a class that is merely
    // declared the conversion doesn't exist, so a real loader would be left out without any error.
    // That is why a caller includes the headers of the services it passes.
    if constexpr (std::is_convertible_v<T*, IPrewarmLoader*>) manager.AddToQueue(service);
}

} // namespace orvanta
