/*
 * Words the dialog for each kind of account connection. Setup looks up a set of text keys by type,
 * localizes them and puts them on the two texts and the buttons. Whoever opens the form listens to
 * the two click events, since the form itself connects nothing. Setup has to run before the dialog
 * makes sense, and may run again for another type.
 */
#include "ui/profile/UIFormSocialConnect.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "platform/social/SocialConnectionHelper.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormSocialConnect> registered;

UIFormSocialConnect::~UIFormSocialConnect() = default;

namespace {

struct Words { // keys of texts
    std::string_view Title, Message, Left, Right;
};
struct ServiceWords {
    std::string_view Title, Offer, Failure;
};

// The platform picks the service. Whatever is neither an iPhone player nor Amazon gets the last
// set.
ServiceWords OfGameService() {
    if (PlatformHelper::IPhonePlayer())
        return {"ds_connect_to_gc_title", "ds_gc_connection_needed", "ds_error_connecting_to_gamecenter"};
    if (PlatformHelper::IsAmazon())
        return {"ds_connect_to_game_circle_title", "ds_gamecircle_connection_needed",
                "ds_error_connecting_to_gamecircle"};
    return {"ds_connect_to_gp_title", "ds_gp_connection_needed", "ds_error_connecting_to_google"};
}

// An empty Left means that there is no button to refuse with. For example, GPFailed on Amazon
// takes the Game Circle title and failure text, with "ds_later" and "ds_try_again" as buttons.
Words WordsOf(SocialConnectFormType type) {
    using enum SocialConnectFormType;
    const ServiceWords service = OfGameService();
    switch (type) {
    case FBLogin:
        return {"ds_connect_to_fb_title", "ds_fb_connection_needed", "ds_later", "ds_connect"};
    case FBInvite:
        return {"ds_connect_to_fb_title", "ds_fb_connect_invite", "ds_later", "ds_connect"};
    case FBFailed:
        return {"ds_connect_to_fb_title", "ds_error_connecting_to_facebook", "ds_later", "ds_try_again"};
    case GPLogin:
        return {service.Title, service.Offer, "ds_later", "ds_connect"};
    case GPInvite:
        return {"fpgc_title", "fpgc_message", "ds_later", "ds_connect"};
    case GPFailed:
    case GCFailed:
        return {service.Title, service.Failure, "ds_later", "ds_try_again"};
    // Tells of the same failure as the two cases above, but offers no retry, just one button to
    // confirm.
    case GameCircle:
        return {service.Title, service.Failure, "", "ds_ok"};
    case GameCenter:
        return {"ds_not_logged_to_gc_title", "ds_not_logged_to_gc_message", "", "ds_not_logged_to_gc_button_text"};
    case FBPermissions:
        return {"ds_fb_permissions_title", "ds_fb_permissions_needed", "ds_no", "ds_yes"};
    case IosFBErrorCode2:
        break;
    }
    // Serves IosFBErrorCode2 and also any value that the switch does not name.
    return {"fcm_title", "fcm_message", "", "fcm_button_text"};
}

} // namespace

void UIFormSocialConnect::Setup(SocialConnectFormType type) {
    const Words words = WordsOf(type);
    Title->SetText(L10N::GetLocalizedL10NInfo(words.Title));
    Message->SetText(L10N::GetLocalizedL10NInfo(words.Message));
    // Set both ways, so a button hidden by an earlier type returns. The text is looked up only
    // when there is a key.
    SetShown(NoButton, !words.Left.empty());
    if (!words.Left.empty()) NoButton->SetText(L10N::GetLocalizedL10NInfo(words.Left));
    YesButton->SetText(L10N::GetLocalizedL10NInfo(words.Right));
}

void UIFormSocialConnect::OnLeftButtonClick() {
    zoLog::Warn(this, "OnLeftButtonClick");
    InvokeUIAction(LeftButtonClickEvent);
}

void UIFormSocialConnect::OnRightButtonClick() {
    zoLog::Warn(this, "OnRightButtonClick");
    InvokeUIAction(RightButtonClickEvent);
}

} // namespace orvanta
