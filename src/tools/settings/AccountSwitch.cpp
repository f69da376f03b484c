/*
 * Turns one button press into its opposite action: a linked account is disconnected, otherwise
 * connecting is started. Connecting is not awaited, so false says only that nothing was
 * disconnected, not that a login succeeded.
 */
#include "tools/settings/AccountSwitch.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "platform/social/Social.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialPlatformAdapterWSA.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

void AccountSwitch::AskForFacebookCredentialsAnew() {
    if (!PlatformHelper::IsWsaPlatform()) return;
    if (auto* store = dynamic_cast<SocialPlatformAdapterWSA*>(&Holder::Social->GetAdapter()))
        store->ForceEnterCredentialsOnFacebookLogin = true;
}

Task<bool> AccountSwitch::Facebook(ToolBase& window) {
    const Ref tool(&window);
    // Comes before the branch, so the request for fresh credentials is set both for a login now
    // and for one that follows a disconnect.
    AskForFacebookCredentialsAnew();
    if (!Holder::Social->GetUser()->HasFacebook()) {
        zoLog::Debug(tool.get(), "Connect to Facebook");
        Holder::SocialConnectionHelper->ConnectToFacebookWithoutDialog();
        co_return false;
    }
    zoLog::Debug(tool.get(), "Disconnect from Facebook");
    co_await Holder::Social->DisconnectFacebook();
    co_return true;
}

// A device without Google's services has connected its Game Center with the same button. An iPhone leaves that only in
// its own settings.
Task<bool> AccountSwitch::Google(ToolBase& window) {
    const Ref tool(&window);
    const Ref<User> user = Holder::Social->GetUser();
    const bool hasGoogle = user->HasGooglePlayGameServices();
    // With no Google account, an initialized Game Center counts as the linked one, except on an
    // iPhone, where the press goes to connecting.
    if (!hasGoogle && (!user->GameCenter->Initialized() || PlatformHelper::IPhonePlayer())) {
        zoLog::Debug(tool.get(), "Connect to Google");
        Holder::SocialConnectionHelper->ConnectToGCWithoutDialog();
        co_return false;
    }
    zoLog::Debug(tool.get(), "Disconnect from Google");
    // The value read before the branch also picks the service, so the test and the disconnect
    // cannot disagree.
    co_await (hasGoogle ? Holder::Social->DisconnectGooglePlayServices() : Holder::Social->DisconnectGameCenter());
    co_return true;
}

} // namespace orvanta
