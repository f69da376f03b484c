// The shell, the interface, the platform: one line binds one service.
#include "app/managers/AskForReviewSupport.h"
#include "app/managers/BlurScreenManager.h"
#include "app/managers/BrowserManager.h"
#include "app/managers/CrashReportHelper.h"
#include "app/managers/CustomSupportManager.h"
#include "app/managers/DeepIntegrationManager.h"
#include "app/managers/FeedbackManager.h"
#include "app/managers/ForceReloadHandler.h"
#include "app/managers/MessagesManager.h"
#include "app/managers/OrientationManager.h"
#include "app/managers/PopupsManager.h"
#include "app/managers/ScreenTimeout.h"
#include "app/managers/StreamingManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/RestartAppManager.h"
#include "app/start/DeviceTunerWrapper.h"
#include "app/start/Installers.h"
#include "app/start/Preloader.h"
#include "assets/remote/TextureDownloadManager.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "debug/benchmarks/ReplayCheckManagerLaunchOptions.h"
#include "debug/benchmarks/ReplayCheckerManager.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/GraphicsDebugHUDHelper.h"
#include "engine/base/Container.h"
#include "features/story/ComicsHelper.h"
#include "platform/AnalyticsEvents.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdAuthenticator.h"
#include "platform/account/ZoIdStatus.h"
#include "platform/account/ZoIdUrlProvider.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/ads/AdQualityHelper.h"
#include "platform/ads/InterstitialHelper.h"
#include "platform/ads/RewardedVideoOptions.h"
#include "platform/ads/ZoIdVideoAdapter.h"
#include "platform/device/AndroidPlatform.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/device/DialogsHelper.h"
#include "platform/device/MouseOutOfScreenListener.h"
#include "platform/device/TTSManager.h"
#include "platform/device/WebViewHelper.h"
#include "platform/friends/FriendsManager.h"
#include "platform/links/DeepLinkHandler.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/links/GameDeepLinkPoller.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/links/SharingHelpers.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/pushes/PushManager.h"
#include "platform/pushes/ServersideLocalPushes.h"
#include "platform/social/Social.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialHelpers.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "platform/social/Steam.h"
#include "platform/social/UwpHelper.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "platform/statistics/AppsFlyerManager.h"
#include "platform/statistics/FluentSender.h"
#include "platform/statistics/StatSender.h"
#include "platform/statistics/StatSenderTransport.h"
#include "platform/statistics/ZoEventsHelper.h"
#include "platform/support/GameLogDumpGenerator.h"
#include "platform/support/SupportDataProvider.h"
#include "platform/support/SupportManager.h"
#include "render/quality/QualityManager.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "ui/army/UnitsInBattleConfigsHelper.h"
#include "ui/dialogs/AddMessageInputToolHelper.h"
#include "ui/forms/BubbleCanvases.h"
#include "ui/forms/UICanvases.h"
#include "ui/forms/UIFormManager.h"
#include "ui/forms/UIFormsFactory.h"
#include "ui/shop/ShopItemIconCollection.h"

namespace orvanta {

void BindServicesOfScreens(Container& container) {
    container.Bind<WebViewHelper>();
    container.Bind<AdQualityHelper>();
    container.Bind<Preloader>();
    container.Bind<ZoIdVideoAdapter>();
    container.Bind<MouseOutOfScreenListener>();
    container.Bind<AnalyticsHelpers>();
    container.Bind<InterstitialHelper>();
    container.Bind<AnalyticsEvents>();
    container.Bind<GameLogDumpGenerator>();
    container.Bind<DeepLinkHandler>();
    container.Bind<DeepLinkProcessor>();
    container.Bind<AppStateHelpers>();
    container.Bind<ServersideLocalPushes>();
    container.Bind<MessagesManager>();
    container.Bind<TTSManager>();
    container.Bind<DialogsHelper>();
    container.Bind<ShopItemIconCollection>();
    container.Bind<BlurScreenManager>();
    container.Bind<BrowserManager>();
    container.Bind<SupportManager>();
    container.Bind<AppsFlyerManager>();
    container.Bind<ZoIdAuthenticator>();
    container.Bind<PushManager>();
    container.Bind<SharingHelpers>();
    container.Bind<OrientationManager>();
    container.Bind<FeedbackManager>();
    container.Bind<AndroidPlatform>();
    container.Bind<BenchmarkManager>();
    container.Bind<UIFormManager>();
    container.Bind<PopupsManager>();
    container.Bind<DeepIntegrationManager>();
    container.Bind<CustomSupportManager>();
    container.Bind<StatSender>();
    container.Bind<StatSenderTransport>();
    container.Bind<FriendsManager>();
    container.Bind<ScreenTimeout>();
    container.Bind<QualityManager>();
    container.Bind<PlayerPrefsManager>();
    container.Bind<RewardedVideoOptions>();
    container.Bind<UserInfo>();
    container.Bind<FluentSender>();
    container.Bind<ZoIdWebGLLib>();
    container.Bind<ZoEventsHelper>();
    container.Bind<StreamingManager>();
    container.Bind<TextureDownloadManager>();
    container.Bind<GameDeepLinkProcessorHelpers>();
    container.Bind<ZoIdStatus>();
    container.Bind<SupportDataProvider>();
    container.Bind<DebugHelper>();
    container.Bind<AddMessageInputToolHelper>();
    container.Bind<ZoIdUrlProvider>();
    container.Bind<GameDeepLinkPoller>();
    container.Bind<MapObjectCachedValueSource>();
    container.Bind<GraphicsDebugHUDHelper>();
    container.Bind<UnitsInBattleConfigsHelper>();
    container.Bind<AppLoadingProfiler>();
    container.Bind<PrewarmProfiler>();
    container.Bind<ComicsHelper>();
    container.Bind<DeviceTunerWrapper>();
    container.Bind<CrashReportHelper>();
    container.Bind<Steam>();
    container.Bind<UwpHelper>();
    container.Bind<Social>();
    container.Bind<SocialHelpers>();
    container.Bind<SocialStatusEndpoint>();
    container.Bind<SocialConnectionHelper>();
    container.Bind<ForceReloadHandler>().Eager();
    container.Bind<DODAdevizuZezoror>().Eager();
    container.Bind<AskForReviewSupport>().WithLifecycle();
    container.Bind<AppGlobalState>().WithLifecycle();
    container.Bind<ReplayCheckerManager>().WithLifecycle();
    container.Bind<ReplayCheckManagerLaunchOptions>().WithLifecycle();
    container.Bind<RestartAppManager>().WithLifecycle();
    container.Bind<UICanvases>().WithLifecycle();
    container.Bind<BubbleCanvases>().WithLifecycle();
    container.Bind<UIFormsFactory>().WithLifecycle();
}

} // namespace orvanta
