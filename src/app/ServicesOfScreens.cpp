// The shell, the interface, the platform: one line binds one service.
#include "app/AppGlobalState.h"
#include "app/AskForReviewSupport.h"
#include "app/BlurScreenManager.h"
#include "app/BrowserManager.h"
#include "app/CrashReportHelper.h"
#include "app/CustomSupportManager.h"
#include "app/DeepIntegrationManager.h"
#include "app/DeviceTunerWrapper.h"
#include "app/FeedbackManager.h"
#include "app/ForceReloadHandler.h"
#include "app/Installers.h"
#include "app/MessagesManager.h"
#include "app/OrientationManager.h"
#include "app/PopupsManager.h"
#include "app/Preloader.h"
#include "app/RestartAppManager.h"
#include "app/ScreenTimeout.h"
#include "app/StreamingManager.h"
#include "app/TextureDownloadManager.h"
#include "debug/AppLoadingProfiler.h"
#include "debug/BenchmarkManager.h"
#include "debug/DebugHelper.h"
#include "debug/GraphicsDebugHUDHelper.h"
#include "debug/PrewarmProfiler.h"
#include "debug/ReplayCheckManagerLaunchOptions.h"
#include "debug/ReplayCheckerManager.h"
#include "engine/base/Container.h"
#include "features/WebViewHelper.h"
#include "platform/AdQualityHelper.h"
#include "platform/AnalyticsEvents.h"
#include "platform/AnalyticsHelpers.h"
#include "platform/AndroidPlatform.h"
#include "platform/AppsFlyerManager.h"
#include "platform/DODAdevizuZezoror.h"
#include "platform/DeepLinkHandler.h"
#include "platform/DeepLinkProcessor.h"
#include "platform/DialogsHelper.h"
#include "platform/FluentSender.h"
#include "platform/FriendsManager.h"
#include "platform/GameDeepLinkPoller.h"
#include "platform/GameDeepLinkProcessorHelpers.h"
#include "platform/GameLogDumpGenerator.h"
#include "platform/InterstitialHelper.h"
#include "platform/MouseOutOfScreenListener.h"
#include "platform/PlayerPrefsManager.h"
#include "platform/PushManager.h"
#include "platform/QualityManager.h"
#include "platform/RewardedVideoOptions.h"
#include "platform/ServersideLocalPushes.h"
#include "platform/SharingHelpers.h"
#include "platform/Social.h"
#include "platform/SocialConnectionHelper.h"
#include "platform/SocialHelpers.h"
#include "platform/SocialStatusEndpoint.h"
#include "platform/StatSender.h"
#include "platform/StatSenderTransport.h"
#include "platform/Steam.h"
#include "platform/SupportDataProvider.h"
#include "platform/SupportManager.h"
#include "platform/TTSManager.h"
#include "platform/UserInfo.h"
#include "platform/UwpHelper.h"
#include "platform/ZoEventsHelper.h"
#include "platform/ZoIdAuthenticator.h"
#include "platform/ZoIdStatus.h"
#include "platform/ZoIdUrlProvider.h"
#include "platform/ZoIdVideoAdapter.h"
#include "platform/ZoIdWebGLLib.h"
#include "ui/AddMessageInputToolHelper.h"
#include "ui/ComicsHelper.h"
#include "ui/MapObjectCachedValueSource.h"
#include "ui/ShopItemIconCollection.h"
#include "ui/UIFormManager.h"
#include "ui/UnitsInBattleConfigsHelper.h"
#include "ui/mvvm/BubbleCanvases.h"
#include "ui/mvvm/UICanvases.h"
#include "ui/mvvm/UIFormsFactory.h"

namespace orvanta {

// Binds in the same three groups as the other two functions: plain, Eager, WithLifecycle.
// AskForReviewSupport shows how the functions depend on one another: it looks up AppGlobalState,
// DODAdevizuZezoror, FeedbackManager, PlayerPrefsManager, StatSender and UwpHelper, which are
// bound here, and also LibProcessor and LocaleManager from BindServicesOfData. Its container must
// therefore be able to reach the bindings of both functions.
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
    // Opens the feedback window whose events AskForReviewSupport turns into stored answers; it may
    // hand back no window, and the caller checks for that.
    container.Bind<FeedbackManager>();
    container.Bind<AndroidPlatform>();
    container.Bind<BenchmarkManager>();
    container.Bind<UIFormManager>();
    container.Bind<PopupsManager>();
    container.Bind<DeepIntegrationManager>();
    container.Bind<CustomSupportManager>();
    // AskForReviewSupport reports the player's choice through this service, and then whether the
    // store dialog succeeded or failed.
    container.Bind<StatSender>();
    container.Bind<StatSenderTransport>();
    container.Bind<FriendsManager>();
    container.Bind<ScreenTimeout>();
    container.Bind<QualityManager>();
    // Holds two things for the review prompt: the install time as plain text and the record of
    // earlier answers in encrypted form.
    container.Bind<PlayerPrefsManager>();
    container.Bind<RewardedVideoOptions>();
    container.Bind<UserInfo>();
    container.Bind<FluentSender>();
    container.Bind<ZoIdWebGLLib>();
    container.Bind<ZoEventsHelper>();
    container.Bind<StreamingManager>();
    // Not the same service as TextureDownloadHelper, which BindServicesOfData binds.
    container.Bind<TextureDownloadManager>();
    container.Bind<GameDeepLinkProcessorHelpers>();
    container.Bind<ZoIdStatus>();
    container.Bind<SupportDataProvider>();
    container.Bind<DebugHelper>();
    container.Bind<AddMessageInputToolHelper>();
    container.Bind<ZoIdUrlProvider>();
    container.Bind<GameDeepLinkPoller>();
    // The cached counterpart has its own type and binding, so code picks between it and
    // MapObjectValueSource by the class it asks for.
    container.Bind<MapObjectCachedValueSource>();
    container.Bind<GraphicsDebugHUDHelper>();
    container.Bind<UnitsInBattleConfigsHelper>();
    container.Bind<AppLoadingProfiler>();
    container.Bind<PrewarmProfiler>();
    container.Bind<ComicsHelper>();
    container.Bind<DeviceTunerWrapper>();
    container.Bind<CrashReportHelper>();
    container.Bind<Steam>();
    // Shows the store dialog for AskForReviewSupport on WSA and in the editor; on other platforms
    // the review goes through DODAdevizuZezoror.
    container.Bind<UwpHelper>();
    container.Bind<Social>();
    container.Bind<SocialHelpers>();
    container.Bind<SocialStatusEndpoint>();
    container.Bind<SocialConnectionHelper>();
    // The two Eager services of this function start here; the lines above are all plain bindings.
    container.Bind<ForceReloadHandler>().Eager();
    // AskForReviewSupport calls OpenReview on this one for platforms other than WSA and the
    // editor.
    container.Bind<DODAdevizuZezoror>().Eager();
    // The WithLifecycle group starts here. AskForReviewSupport owns a cancellation source that its
    // Dispose cancels and releases, so it has teardown work that a plain object would not have.
    container.Bind<AskForReviewSupport>().WithLifecycle();
    // The review prompt reads the app state and the sync flag from here, and holds back unless the
    // state is Builder and no sync is running.
    container.Bind<AppGlobalState>().WithLifecycle();
    container.Bind<ReplayCheckerManager>().WithLifecycle();
    container.Bind<ReplayCheckManagerLaunchOptions>().WithLifecycle();
    container.Bind<RestartAppManager>().WithLifecycle();
    // UICanvases and BubbleCanvases are bound separately, each with its own lifecycle, and so is
    // the forms factory after them.
    container.Bind<UICanvases>().WithLifecycle();
    container.Bind<BubbleCanvases>().WithLifecycle();
    container.Bind<UIFormsFactory>().WithLifecycle();
}

} // namespace orvanta
