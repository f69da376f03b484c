#include "platform/social/SocialStatusEndpoint.h"

#include "core/io/HttpTransport.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/scene/SystemInfo.h"
#include "model/rules/RequestHelper.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

static constexpr std::string_view category = "SendSocialStatus";

std::string SocialUserData::IdsToString() const {
    return Format("gc_id: {0}, fb_id: {1}, swa_id: {2}, swa_info: {3}", gc_id, fb_id, swa_id, "");
}

bool SocialStatusEndpoint::CanSendSocialStatus(const User& socialUser) {
    const SignInWithAppleData& apple = *socialUser.SignInWithApple;
    const bool can = socialUser.HasFacebook() || socialUser.HasGameCenterOrGooglePlayGameServices() ||
                     (apple.Initialized() && !apple.SwaInfo.empty()) || !UIDHelper::IDFA.empty();
    if (!can) zoLog::Debug(category, "[SendSocialStatus] Not a social id or IDFA present!");
    return can;
}

// Nothing that could sign somebody in may reach the log.
static std::string WithoutSecrets(const Dictionary& request) {
    const auto shown = New<Dictionary>(request);
    shown->Remove("swa_info");
    return Json::Write(Value(shown));
}

static Ref<SocialStatusResponse> ReadAnswer(const std::string& text) {
    auto answer = New<SocialStatusResponse>();
    const Value json = Json::Read(text);
    if (json.AsDictionary()) ReadFields(*json.AsDictionary(), *answer);
    std::string accounts;
    for (const Ref<SocialUserData>& user : answer->users) accounts += " " + user->uid;
    zoLog::Info(category, Format("WWW Response: action {0}, accounts:{1}", answer->action, accounts));
    return answer;
}

Task<SocialStatusAnswer> SocialStatusEndpoint::SendSocialStatus(Ref<User> socialUser) {
    if (!_userInfo.admin_id().empty()) {
        zoLog::Warn(category, "[SendSocialStatus] Not sending social status because admin_id is set");
        co_return {};
    }
    if (!CanSendSocialStatus(*socialUser)) co_return {};
    const std::string gameServiceId = PlatformHelper::IPhonePlayer()   ? socialUser->GameCenter->UserId
                                      : PlatformHelper::IsAnyAndroid() ? socialUser->GooglePlayServices->UserId
                                                                       : "";
    const auto textOrNone = [](const std::string& text) { return text.empty() ? Value() : Value(text); };
    const auto request =
        New<Dictionary>(Dictionary{{"platform", std::string(NameOf(PlatformHelper::currentPlatform()))},
                                   {"gc_id", textOrNone(gameServiceId)},
                                   {"fb_id", textOrNone(socialUser->Facebook->UserId)},
                                   {"ios_adv_id", textOrNone(UIDHelper::IDFA)},
                                   {"android_adv_id", textOrNone(UIDHelper::ANDROID_ADV_ID)},
                                   {"device_id", SystemInfo::DeviceUniqueIdentifier()},
                                   {"uid", _userInfo.uniqueIdentifier()},
                                   {"swa_id", textOrNone(socialUser->SignInWithApple->UserId)},
                                   {"swa_info", textOrNone(socialUser->SignInWithApple->SwaInfo)}});
    const std::string shown = WithoutSecrets(*request);
    zoLog::Info(category, Format("Sending social status for user: {0}\n{1}", socialUser->ToLog(), shown));
    try {
        const auto answer =
            co_await _requestHelper.Get().RequestRoute("/send_social_status", Json::Write(Value(request)));
        const std::string text = answer.DataString.value_or("");
        if (!answer.Response->IsErrored()) co_return {shown, ReadAnswer(text)};
        zoLog::Error(category, Format("Error while sending social status: {0}", answer.Response->Error));
    } catch (const std::exception& error) {
        zoLog::Error(category, error.what());
    }
    co_return {};
}

bool SocialStatusPrefs::IsAccountChosen() {
    return !StaticDependenciesHolder::StoredPrefsManager->GetString(UserInfo::PREFS_KEY_ALREADY_CHOSEN_ACCOUNT).empty();
}

void SocialStatusPrefs::SetAccountIsChosen() {
    StaticDependenciesHolder::StoredPrefsManager->SetString(UserInfo::PREFS_KEY_ALREADY_CHOSEN_ACCOUNT, "1");
}

void SocialStatusPrefs::DropChosenAccountFlag() {
    StaticDependenciesHolder::StoredPrefsManager->DeleteKey(UserInfo::PREFS_KEY_ALREADY_CHOSEN_ACCOUNT);
}

} // namespace orvanta
