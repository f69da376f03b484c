/*
 * Sends the player's social and device ids to the server and reads back an action and the accounts
 * it lists. SendSocialStatus decides whether to send, builds the request from the user and the
 * device, and turns the answer into objects. What goes to the log passes through the ToString
 * methods here, which hold back the Apple sign-in payload. A separate flag in the preferences
 * records that the player has chosen an account.
 */
#include "platform/social/SocialStatusEndpoint.h"

#include "core/io/HttpTransport.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/SystemInfo.h"
#include "model/rules/RequestHelper.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

static constexpr std::string_view category = "SendSocialStatus";

std::string UserData::IdsToString() const {
    // The real swa_info is not handed to the formatter; a fixed text takes its place, so the label
    // appears without the secret. ToString below does the same.
    return Format("gc_id: {0}, fb_id: {1}, swa_id: {2}, swa_info: {3}", gc_id, fb_id, swa_id, "");
}

std::string UserData::ToString() const {
    return Format("uid: {0}, name: {1}, gc_id: {2}, fb_id: {3}, fame: {4}, level: {5}, force: {6}, fake_name: {7}, "
                  "swa_id: {8}, swa_info: {9}, Name: {10}",
                  uid, name, gc_id, fb_id, fame, level, force, fake_name, swa_id, "", Name());
}

std::string SendSocialStatusRequest::ToString() const {
    const Ref<Dictionary> fields = WriteFields(*this);
    // Removed only from the dictionary made for the log; the request is const and still carries
    // the value to the server.
    fields->Remove("swa_info");
    std::string text;
    // The separator is added only once there is text, so two fields read as "a: 1, b: 2" with no
    // comma at either end.
    for (const auto& [key, value] : *fields) text += (text.empty() ? "" : ", ") + key + ": " + value.ToText();
    return text;
}

std::string SendSocialStatusResponse::ToString() const {
    std::vector<std::string> accounts;
    for (const Ref<UserData>& user : users) accounts.push_back(user->ToString());
    return Format("[SendSocialStatusResponse: action={0}, users={1}]", action, Strings::Join("; ", accounts));
}

bool SocialStatusEndpoint::CanSendSocialStatus(const User& socialUser) {
    const User::SignInWithAppleData& apple = *socialUser.SignInWithApple;
    // One of these is enough. An Apple id without its SwaInfo does not count by itself, but such a
    // user can still be sent when, for example, the IDFA is present.
    const bool can = socialUser.HasFacebook() || socialUser.HasGameCenterOrGooglePlayGameServices() ||
                     (apple.Initialized() && !apple.SwaInfo.empty()) || !UIDHelper::IDFA.empty();
    if (!can) zoLog::Debug(category, "[SendSocialStatus] Not a social id or IDFA present!");
    return can;
}

SendSocialStatusRequest SocialStatusEndpoint::RequestOf(const User& socialUser) const {
    // Turns an empty string into no value at all, so the request can tell an id that is absent
    // from one that is set.
    const auto textOrNone = [](const std::string& text) {
        return text.empty() ? std::nullopt : std::optional<std::string>(text);
    };
    return {.platform = std::string(NameOf(PlatformHelper::currentPlatform())),
            .gc_id = textOrNone(socialUser.PlatformDependantOldGcId()),
            .fb_id = textOrNone(socialUser.Facebook->UserId),
            .ios_adv_id = textOrNone(UIDHelper::IDFA),
            .android_adv_id = textOrNone(UIDHelper::ANDROID_ADV_ID),
            .device_id = SystemInfo::DeviceUniqueIdentifier(),
            .uid = _userInfo.uniqueIdentifier(),
            .swa_id = textOrNone(socialUser.SignInWithApple->UserId),
            .swa_info = textOrNone(socialUser.SignInWithApple->SwaInfo)};
}

static Ref<SendSocialStatusResponse> ReadAnswer(const std::string& text) {
    auto answer = New<SendSocialStatusResponse>();
    // Whatever parsing throws is caught in SendSocialStatus, which calls this inside its try
    // block.
    ReadFields(*DictionaryConverter::ReadJson(text), *answer);
    // The text itself is never logged, as it may hold a secret.
    zoLog::Info(category, "WWW Response:\n" + answer->ToString());
    return answer;
}

Task<SocialStatusAnswer> SocialStatusEndpoint::SendSocialStatus(Ref<User> socialUser) {
    // Tested before anything else, so with an admin id set no request is even built.
    if (!_userInfo.admin_id().empty()) {
        zoLog::Warn(category, "[SendSocialStatus] Not sending social status because admin_id is set");
        co_return {};
    }
    if (!CanSendSocialStatus(*socialUser)) co_return {};
    const SendSocialStatusRequest request = RequestOf(*socialUser);
    zoLog::Info(category, Format("Sending social status for user: {0}\n{1}", socialUser->ToLog(), request.ToString()));
    try {
        const auto answer =
            co_await _requestHelper.Get().RequestRoute("/send_social_status", Json::WriteRecord(request));
        const std::string text = answer.DataString.value_or("");
        // The text is parsed only when the response has no error. The request is returned with the
        // answer, so the caller can see which ids were sent.
        if (!answer.Response->IsErrored()) co_return {request, ReadAnswer(text)};
        zoLog::Error(category, Format("Error while sending social status: {0}", answer.Response->Error));
    } catch (const std::exception& error) {
        zoLog::Error(category, error.what());
    }
    // A failed request ends in the same empty answer as one that was never sent; the difference
    // shows only in the log.
    co_return {};
}

bool SocialStatusPrefs::IsAccountChosen() {
    // Any text that is not empty counts as chosen, so the "1" written below is just a mark.
    // StoredPrefsManager must be set before these three methods are used.
    return !StaticDependenciesHolder::StoredPrefsManager->GetString(UserInfo::PREFS_KEY_ALREADY_CHOSEN_ACCOUNT).empty();
}

void SocialStatusPrefs::SetAccountIsChosen() {
    StaticDependenciesHolder::StoredPrefsManager->SetString(UserInfo::PREFS_KEY_ALREADY_CHOSEN_ACCOUNT, "1");
}

void SocialStatusPrefs::DropChosenAccountFlag() {
    // Deletes the key instead of writing another value, since a text such as "0" would still count
    // as chosen.
    StaticDependenciesHolder::StoredPrefsManager->DeleteKey(UserInfo::PREFS_KEY_ALREADY_CHOSEN_ACCOUNT);
}

} // namespace orvanta
