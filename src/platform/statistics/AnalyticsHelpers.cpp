/*
 * Maps the running platform to the value analytics knows it by, and tells whether rating the app
 * and inviting friends are possible. Outside the web the answers come from the platform alone. On
 * the web they come from the portal's information, which SdkGetInfo delivers asynchronously, so
 * the methods return tasks. The two feature checks share HasCapability, which looks a capability
 * up in the portal's list.
 */
#include "platform/statistics/AnalyticsHelpers.h"

#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Describe.h"
#include "engine/scene/Application.h"
#include "net/messages/AnalyticsUserPlatform.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

using Analytics = AnalyticsUserPlatform;

static AnalyticsUserPlatform PlatformOfPortal(ZoIdSocial portal) {
    switch (portal) {
    case ZoIdSocial::ZoId:
        return Analytics::WebGlZoId;
    case ZoIdSocial::VkontaktePlay:
        return Analytics::WebGlVkontaktePlay;
    case ZoIdSocial::Odnoklassniki:
        return Analytics::WebGlOdnoklassniki;
    case ZoIdSocial::VkontakteCom:
        return Analytics::WebGlVkontakteCom;
    case ZoIdSocial::YandexGames:
        return Analytics::WebGlYandexGames;
    case ZoIdSocial::AbsoluteGames:
        return Analytics::WebGlAbsoluteGames;
    case ZoIdSocial::Kongregate:
        return Analytics::WebGlKongregate;
    case ZoIdSocial::FacebookGames:
        return Analytics::WebGlFacebookGames;
    // A portal without a case of its own is still reported as web, so a new one does not make the
    // caller fail.
    default:
        return Analytics::WebGlUnspecified;
    }
}

Task<AnalyticsUserPlatform> AnalyticsHelpers::GetAnalyticsUserPlatform() {
    switch (const Platforms platform = PlatformHelper::currentPlatform()) {
    case Platforms::iphone:
        co_return Analytics::AppStore;
    case Platforms::android:
        co_return Analytics::AndroidGooglePlay;
    case Platforms::canvas:
    case Platforms::zoid:
        // This is the one case that waits for the web library; the others finish without asking
        // it.
        co_return PlatformOfPortal((co_await _webLibrary.SdkGetInfo()).Social.Social);
    case Platforms::editor:
        co_return Analytics::Editor;
    case Platforms::win8:
        co_return Analytics::StandaloneWindowsStore;
    case Platforms::amazon:
        co_return Analytics::AndroidAmazon;
    case Platforms::steam:
        // Whatever is not the Windows player counts as macOS here.
        co_return Application::Player() == PlayerKind::WindowsPlayer ? Analytics::StandaloneSteamWin
                                                                     : Analytics::StandaloneSteamMacos;
    case Platforms::zuvazozeze:
        co_return Analytics::AndroidZuvazozeze;
    case Platforms::mailru:
        co_return Analytics::StandaloneMailRu;
    case Platforms::app_bazar:
        co_return Analytics::AndroidAppBazar;
    case Platforms::rustore:
        co_return Analytics::AndroidRuStore;
    case Platforms::replay_checker:
        co_return Analytics::StandaloneReplayChecker;
    default:
        // Unlike an unknown portal, an unknown platform is an error. As this is a coroutine, it
        // reaches the caller through the task, when the result is taken. A new platform therefore
        // needs its own case above.
        throw Error("AnalyticsUserPlatform does not know platform " + NameOf(platform));
    }
}

Task<bool> AnalyticsHelpers::HasCapability(EZoIdSdkAdapterInfoSocialCapability capability) {
    const ZoIdSdkAdapterInfoDto info = co_await _webLibrary.SdkGetInfo();
    co_return std::ranges::find(info.Social.Capabilities, capability) != info.Social.Capabilities.end();
}

Task<bool> AnalyticsHelpers::ZoIdRateMeSupported() {
    // Off these platforms the answer is yes at once, and the web library is not asked.
    if (!PlatformHelper::IsZoIdWebGlPlatform()) return Task<bool>::Done(true);
    return HasCapability(EZoIdSdkAdapterInfoSocialCapability::RateApplication);
}

Task<bool> AnalyticsHelpers::CanShowInviteFriendsButton() {
    // The condition is IsWebGl here, not IsZoIdWebGlPlatform as for the rating, so the two checks
    // need not agree on when the portal is asked.
    if (!PlatformHelper::IsWebGl) return Task<bool>::Done(true);
    return HasCapability(EZoIdSdkAdapterInfoSocialCapability::FriendsInvite);
}

static const RegisteredService<AnalyticsHelpers> service;

} // namespace orvanta
