#include "platform/account/ZoIdWebGLLib.h"

#include "core/collections/DictionaryUtils.h"
#include "engine/base/Log.h"
#include "engine/base/text/Json.h"
#include "engine/outside/HostPage.h"

namespace orvanta {

// The page's keys are not always written the same way.
static Value Member(const Dictionary& from, std::string_view name) {
    for (const auto& [key, value] : from) {
        if (Strings::EqualsAnyCase(key, name)) return value;
    }
    return {};
}

static std::string TextOf(const Dictionary& from, std::string_view key) {
    const Value value = Member(from, key);
    const std::string* text = value.AsText();
    return text ? *text : std::string();
}

static Ref<Dictionary> ReadObject(std::string_view text) {
    const Value value = Json::Read(text);
    if (!value.AsDictionary()) throw JsonError("The page's answer is no object");
    return value.AsDictionary();
}

ZoIdWebGLLib::ZoIdWebGLLib(HostPage& page, LoggerOf<ZoIdWebGLLib>& logger) : _page(page), _logger(logger) {
    ListenToPage();
}

// What the page tells by itself

void ZoIdWebGLLib::Listen(std::string_view notification, void (*raise)(const Dictionary& told)) {
    _page.Listen(notification, [&logger = _logger, raise](std::string_view text) {
        try {
            raise(*ReadObject(text));
        } catch (...) {
            logger.Write(LogLevel::Error, "The page told something unreadable", std::current_exception());
        }
    });
}

void ZoIdWebGLLib::ListenToPage() {
    Listen("OnChangeLanguage", [](const Dictionary& told) { LanguageChanged({TextOf(told, "language")}); });
    _page.Listen("OnCreateSupportRequest", [this](std::string_view) { OnCreateSupportRequest(); });
    _page.Listen("OnAdsFinished", [](std::string_view) { AdsFinished(); });
    _page.Listen("OnAdsFailed", [](std::string_view) { AdsFailed(); });
    _page.Listen("OnAdsSkipped", [](std::string_view) { AdsSkipped(); });
    _page.Listen("OnAdsVideoAvailable", [](std::string_view) { AdsVideoAvailable(); });
    _page.Listen("OnAdsInterstitialAvailable", [](std::string_view) { AdsInterstitialAvailable(); });
    Listen("OnPushToken", [](const Dictionary& told) { PushToken({TextOf(told, "token")}); });
    _page.Listen("OnDisableKeyboardInputCapture", [](std::string_view) { DisableKeyboardInputCapture(); });
    _page.Listen("OnEnableKeyboardInputCapture", [](std::string_view) { EnableKeyboardInputCapture(); });
    Listen("OnFocusChanged", [](const Dictionary& told) {
        FocusChanged({told["focus"].ToBool(), TextOf(told, "reason")});
    });
}

void ZoIdWebGLLib::OnCreateSupportRequest() {
    SupportRequest({[&page = _page](const ZoIdSupportRequestDto& answer) {
        const auto optional = [](const std::optional<std::string>& text) { return text ? Value(*text) : Value(); };
        const auto record = New<Dictionary>(
            std::initializer_list<std::pair<std::string_view, Value>>{{"attachment", optional(answer.Attachment)},
                                                                      {"userId", answer.UserId},
                                                                      {"message", optional(answer.Message)}});
        const Value text = Json::Write(record);
        page.Tell("AnswerSupportRequest", {&text, 1});
    }});
}

// Questions

Task<std::string> ZoIdWebGLLib::Ask(std::string function, std::optional<std::string> text) {
    std::shared_ptr<Answer> answer = _pending[function];
    if (!answer) {
        answer = _pending[function] = std::make_shared<Answer>();
        _page.Call(
            function, text, [answer](std::string_view result) { answer->TrySetResult(std::string(result)); },
            [answer](std::string_view reason) {
                answer->TrySetError(std::make_exception_ptr(ZoIdEngineLibJsException(std::string(reason))));
            });
    }
    co_await WhenAny({answer->Awaited()});                                                // also when it fails
    if (std::shared_ptr<Answer>& slot = _pending[function]; slot == answer) slot.reset(); // else: a newer question
    co_return answer->Awaited().Result();
}

Task<Ref<Dictionary>> ZoIdWebGLLib::Request(std::string function, Ref<Dictionary> question, bool secret) {
    _logger.Write(LogLevel::Debug, "Requesting " + function);
    const std::string answer = co_await Ask(function, question ? std::optional(Json::Write(question)) : std::nullopt);
    if (!secret) _logger.Write(LogLevel::Debug, "Received raw " + function + " result " + answer);
    co_return ReadObject(answer);
}

Task<bool> ZoIdWebGLLib::IsTrue(std::string function, Ref<Dictionary> question, std::string key) {
    const Ref<Dictionary> answer = co_await Request(function, question);
    const Value value = Member(*answer, key);
    co_return !value.IsNone() && value.ToBool();
}

static Ref<Dictionary> Record(std::initializer_list<std::pair<std::string_view, Value>> items = {}) {
    return New<Dictionary>(items);
}

// The account and its portal

static std::vector<std::string> Texts(const Value& list) {
    std::vector<std::string> texts;
    if (const List* values = list.AsList()) {
        for (const Value& value : *values) texts.push_back(value.ToText());
    }
    return texts;
}

static SocialOptions ReadSocial(const Dictionary& social) {
    SocialOptions options;
    const Value& portal = social["social"];
    if (const std::string* name = portal.AsText()) {
        options.Social = EnumNamedAnyCase<ZoIdSocial>(*name).value_or(ZoIdSocial::NUMBER_unknown_default_open_api);
    } else if (!portal.IsNone()) {
        options.Social = static_cast<ZoIdSocial>(portal.ToInt());
    }
    options.UserId = TextOf(social, "userId");
    options.DisplayName = TextOf(social, "displayName");
    if (const List* capabilities = social["capabilities"].AsList()) {
        for (const Value& one : *capabilities) {
            using Capability = EZoIdSdkAdapterInfoSocialCapability;
            const std::string* name = one.AsText();
            const auto known =
                name ? EnumNamedAnyCase<Capability>(*name) : std::optional(static_cast<Capability>(one.ToInt()));
            if (known) options.Capabilities.push_back(*known);
        }
    }
    return options;
}

Task<ZoIdSdkAdapterInfoDto> ZoIdWebGLLib::SdkGetInfo() {
    const Ref<Dictionary> answer = co_await Request("GetInfo", nullptr, /*secret=*/true);
    ZoIdSdkAdapterInfoDto info;
    if (const Value* version = FindPath(answer.get(), {"sdk", "version"}); version && version->AsDictionary()) {
        const Dictionary* parts = version->AsDictionary();
        info.Sdk = {DictionaryUtils::GetIntOrDefault(parts, "major", 0),
                    DictionaryUtils::GetIntOrDefault(parts, "minor", 0)};
    }
    if (const Dictionary* environment = (*answer)["environment"].AsDictionary()) {
        info.Environment.IsMobile = DictionaryUtils::GetBoolOrDefault(environment, "isMobile", false);
        info.Environment.SupportedLocales = Texts((*environment)["supportedLocales"]);
        info.Environment.DefaultLocale = DictionaryUtils::GetStringOrDefault(environment, "defaultLocale", "en");
    }
    if (const Dictionary* account = (*answer)["zoId"].AsDictionary()) {
        info.Locale = TextOf(*account, "locale");
        info.GameToken = TextOf(*account, "gameToken");
    }
    if (const Dictionary* social = (*answer)["social"].AsDictionary()) info.Social = ReadSocial(*social);
    co_return info;
}

Task<bool> ZoIdWebGLLib::SdkWordsFilter(std::string) {
    return Task<bool>::Done(true);
}

static Task<> TellLanguage(Task<std::string> answer, LoggerOf<ZoIdWebGLLib>& logger, std::string language) {
    try {
        co_await answer;
    } catch (...) {
        logger.Write(LogLevel::Error, "SdkChangeLanguage to lang: " + language, std::current_exception());
    }
}

void ZoIdWebGLLib::SdkChangeLanguage(std::string portalLanguage) {
    _logger.Write(LogLevel::Debug, "Requesting ChangeLanguage to: " + portalLanguage);
    _pending["ChangeLanguage"].reset(); // The last choice counts, even while the page still takes the one before.
    TellLanguage(Ask("ChangeLanguage", Json::Write(Record({{"lang", portalLanguage}}))), _logger, portalLanguage)
        .Forget();
}

Task<std::vector<ZoIdSdkGetFriendsResultFriend>> ZoIdWebGLLib::Friends(std::string function, Ref<Dictionary> question) {
    const Ref<Dictionary> answer = co_await Request(function, question);
    std::vector<ZoIdSdkGetFriendsResultFriend> friends;
    const Value all = Member(*answer, "Friends");
    const List* list = all.AsList();
    for (const Value& one : list ? std::span(list->begin(), list->end()) : std::span<const Value>()) {
        const Dictionary* record = one.AsDictionary();
        if (!record) continue;
        const Dictionary* photo = (*record)["photo"].AsDictionary();
        friends.push_back({TextOf(*record, "firstName"), TextOf(*record, "lastName"), TextOf(*record, "GameId"),
                           photo ? TextOf(*photo, "url") : "",
                           static_cast<ZoIdSdkGender>(DictionaryUtils::GetInt32SafeOrDefault(record, "gender", 0))});
    }
    co_return friends;
}

Task<std::vector<ZoIdSdkGetFriendsResultFriend>> ZoIdWebGLLib::SdkGetFriends() {
    return Friends("GetFriends", Record());
}

Task<std::vector<ZoIdSdkGetFriendsResultFriend>> ZoIdWebGLLib::SdkInviteFriends(std::string inviteText) {
    return Friends("InviteFriends", Record({{"inviteText", inviteText}, {"trackString", Value()}}));
}

Task<bool> ZoIdWebGLLib::TryOnPortal(std::string function, Ref<Dictionary> question) {
    try {
        co_return co_await IsTrue(function, question, "success");
    } catch (const Error& error) {
        _logger.Write(LogLevel::Error, function + ": " + error.Message());
    }
    co_return false;
}

Task<bool> ZoIdWebGLLib::SdkJoinCommunity(std::string communityId) {
    return TryOnPortal("JoinCommunity", Record({{"community_id", communityId}}));
}

Task<bool> ZoIdWebGLLib::SdkAddToFavorites() {
    return TryOnPortal("AddToFavorites", Record());
}

void ZoIdWebGLLib::SdkSetStatus(ZoIdSdkAdapterSetStatusRequestDto request) {
    _logger.Write(LogLevel::Debug, "Requesting SdkSetStatus");
    Ask("SetStatus",
        Json::Write(Record({{"name", request.Name}, {"status", request.Status}, {"priority", request.Priority}})))
        .Forget();
}

// Windows, reviews, adverts, pushes

Task<> ZoIdWebGLLib::SdkOpenModal(ZoIdSdkAdapterOpenModalRequestDto request) {
    return Request("OpenModal", Record({{"Url", request.Url}}));
}

Task<bool> ZoIdWebGLLib::CanReview() {
    const Ref<Dictionary> answer = co_await Request("CanReview", Record());
    const Value* value = FindPath(answer.get(), {"canReview", "value"});
    co_return value && !value->IsNone() && value->ToBool();
}

Task<bool> ZoIdWebGLLib::RequestReview() {
    return IsTrue("RequestReview", Record(), "shown");
}

Task<bool> ZoIdWebGLLib::AdsIsVideoReady() {
    return IsTrue("AdsIsVideoReady", Record(), "success");
}

Task<bool> ZoIdWebGLLib::AdsShowVideo() {
    return IsTrue("AdsShowVideo", Record(), "success");
}

Task<bool> ZoIdWebGLLib::AdsIsInterstitialReady() {
    return IsTrue("AdsIsInterstitialReady", Record(), "success");
}

Task<bool> ZoIdWebGLLib::AdsShowInterstitial() {
    return IsTrue("AdsShowInterstitial", Record(), "success");
}

Task<std::string> ZoIdWebGLLib::PushRegister() {
    const Ref<Dictionary> answer = co_await Request("PushRegister", Record(), /*secret=*/true);
    co_return TextOf(*answer, "token");
}

// Statistics

Task<> ZoIdWebGLLib::SdkStatInitialize(ZoIdSdkAdapterStatInitializeRequestDto request) {
    return Request("StatInitialize", Record({{"userId", request.UserId},
                                             {"userLevel", request.UserLevel},
                                             {"buildVersion", request.BuildVersion},
                                             {"trackingEnabled", request.TrackingEnabled}}));
}

void ZoIdWebGLLib::SdkSendZoEvent(std::string_view json) {
    _sendZoEventQueue.emplace_back(json);
    if (!_isSendingZoEvents) ProcessEventQueue().Forget();
}

Task<> ZoIdWebGLLib::ProcessEventQueue() {
    _isSendingZoEvents = true;
    while (!_sendZoEventQueue.empty()) {
        const std::string event = std::move(_sendZoEventQueue.front());
        _sendZoEventQueue.pop_front();
        _logger.Write(LogLevel::Debug, "Sending zo event: " + event);
        _pending["SendZoEvent"].reset(); // of one that got no answer in time
        try {
            co_await Ask("SendZoEvent", event).Within(SendZoEventTimeoutSec, TimeKind::Unscaled);
        } catch (const Error& error) {
            _logger.Write(LogLevel::Error, error.Message());
        }
    }
    _isSendingZoEvents = false;
}

} // namespace orvanta
