// The shell, the interface, the platform: one line binds one service.
#include "app/managers/AskForReviewSupport.h"
#include "app/managers/ForceReloadHandler.h"
#include "app/root/AppGlobalState.h"
#include "app/root/RestartAppManager.h"
#include "app/start/Installers.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/benchmarks/ReplayCheckManagerLaunchOptions.h"
#include "debug/benchmarks/ReplayCheckerManager.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/GraphicsDebugHUDHelper.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "features/story/ComicsHelper.h"
#include "features/story/ComicsLoader.h"
#include "platform/AnalyticsEvents.h"
#include "platform/account/ZoIdAuthenticator.h"
#include "platform/account/ZoIdStatus.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/ads/AdQualityHelper.h"
#include "platform/ads/InterstitialHelper.h"
#include "platform/ads/RewardedVideoOptions.h"
#include "platform/ads/ZoIdVideoAdapter.h"
#include "platform/device/AndroidPlatform.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/device/DialogsHelper.h"
#include "platform/device/MouseOutOfScreenListener.h"
#include "platform/device/RODIzavivaAndroid.h"
#include "platform/device/RODIzavivaEditor.h"
#include "platform/device/RODIzavivaWebGL.h"
#include "platform/device/TTSManager.h"
#include "platform/friends/FriendsManager.h"
#include "platform/links/SharingHelpers.h"
#include "platform/pushes/PushManager.h"
#include "platform/pushes/ServersideLocalPushes.h"
#include "platform/social/Social.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialHelpers.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "platform/social/Steam.h"
#include "platform/social/UwpHelper.h"
#include "platform/support/GameLogDumpGenerator.h"
#include "platform/support/SupportDataProvider.h"
#include "platform/support/SupportManager.h"
#include "ui/forms/BubbleCanvases.h"
#include "ui/forms/UICanvases.h"
#include "ui/forms/UIFormsFactory.h"

namespace orvanta {

// Binds RODIzaviva, the type that its users ask for, to the implementation for the platform at
// hand. The first test that holds decides, so the order matters: an Android build for RuStore
// passes both Android tests and must meet the narrower one first, or it would get
// RODIzavivaAndroid. When no test holds, To isn't called and the plain binding of RODIzaviva
// stays.
static void BindPlatform(Container& container) {
    // Held by reference, so that To below changes the container's own record and not a copy.
    Bound<RODIzaviva>& platform = container.Bind<RODIzaviva>();
    if (PlatformHelper::IsWebGl)
        platform.To<RODIzavivaWebGL>();
    else if (PlatformHelper::IsEditor())
        platform.To<RODIzavivaEditor>();
    else if (PlatformHelper::IsAnyAndroid() && PlatformHelper::IsRuStore())
        platform.To<RODIzavivaRuStore>();
    else if (PlatformHelper::IsAnyAndroid())
        platform.To<RODIzavivaAndroid>();
}

// Binds these services to the container regardless of the platform, apart from the one choice left
// to BindPlatform. A service for a single platform is therefore present elsewhere too, and whoever
// uses it has to test the platform first.
void BindServicesOfScreens(Container& container) {
    container.Bind<AdQualityHelper>();
    container.Bind<ZoIdVideoAdapter>();
    container.Bind<MouseOutOfScreenListener>();
    container.Bind<InterstitialHelper>();
    container.Bind<AnalyticsEvents>();
    container.Bind<GameLogDumpGenerator>();
    container.Bind<ServersideLocalPushes>();
    container.Bind<TTSManager>();
    container.Bind<DialogsHelper>();
    container.Bind<SupportManager>();
    // TaskInitializeUid takes the user id and its token from this one in WebGL builds, unless an
    // id is forced.
    container.Bind<ZoIdAuthenticator>();
    container.Bind<PushManager>();
    container.Bind<SharingHelpers>();
    container.Bind<AndroidPlatform>();
    container.Bind<BenchmarkManager>();
    container.Bind<FriendsManager>();
    container.Bind<RewardedVideoOptions>();
    container.Bind<ZoIdWebGLLib>();
    container.Bind<ZoIdStatus>();
    container.Bind<SupportDataProvider>();
    container.Bind<DebugHelper>();
    container.Bind<GraphicsDebugHUDHelper>();
    container.Bind<ComicsHelper>();
    container.Bind<ComicsLoader>();
    // Bound on other platforms as well; TaskInitializePlatformEarly initializes it after checking
    // that the game runs on Steam.
    container.Bind<Steam>();
    container.Bind<UwpHelper>();
    // The Facebook login of the start uses this together with SocialStatusEndpoint, so both have
    // to be in the container before TaskInitializeUid is made.
    container.Bind<Social>();
    container.Bind<SocialHelpers>();
    container.Bind<SocialStatusEndpoint>();
    container.Bind<SocialConnectionHelper>();
    // Marked Eager, like DODAdevizuZezoror below, so it doesn't wait for a first request.
    container.Bind<ForceReloadHandler>().Eager();
    BindPlatform(container);
    container.Bind<DODAdevizuZezoror>().Eager();
    // From here on each service carries WithLifecycle, down to the canvases and the factory of the
    // forms.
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
