/*
 * Carries questions and notifications between the game and the web page around it. A question goes
 * through Ask, with JSON text where it has any, and its answer comes back as text that ReadRecord
 * turns into a record. Request adds logging to that path, and RequestOrNone also turns an Error
 * into an empty answer. Notifications come the other way: the constructor subscribes to them, and
 * each raises a static event. Questions on their way are shared through _pending, while game
 * moments wait in a queue and leave one at a time.
 */
#include "platform/account/ZoIdWebGLLib.h"

#include "core/log/LogSecrets.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/outside/HostPage.h"

namespace orvanta {

// A text is looked up as a member name and falls back to unknown; anything else is cast from its
// number without a check against the members. So "YandexGames" gives that member, "NewPortal"
// gives unknown, and 42 stays 42.
template <class E> static E MemberOr(const Value& from, E unknown) {
    const std::string* name = from.AsText();
    return name ? EnumNamedAnyCase<E>(*name).value_or(unknown) : static_cast<E>(from.ToInt());
}

void FromValue(const Value& from, ZoIdSocial& portal) {
    portal = MemberOr(from, ZoIdSocial::NUMBER_unknown_default_open_api);
}

void FromValue(const Value& from, EZoIdSdkAdapterInfoSocialCapability& capability) {
    // No member has the value -1, so an unknown name matches nothing the game asks for, yet keeps
    // its place in the list.
    capability = MemberOr(from, static_cast<EZoIdSdkAdapterInfoSocialCapability>(-1));
}

// Callers get a record or an exception, so they need no check of their own for an empty result.
template <class Record> static Record ReadRecord(std::string_view text) {
    std::optional<Record> record = Json::ReadRecord<Record>(text);
    if (!record) throw JsonError("The page told nothing");
    return std::move(*record);
}

ZoIdWebGLLib::ZoIdWebGLLib(HostPage& page, LoggerOf<ZoIdWebGLLib>& logger) : _page(page), _logger(logger) {
    ListenToPage();
}

// What the page tells by itself

template <class Args> void ZoIdWebGLLib::Listen(std::string_view notification, Event<const Args&>& event) {
    // The record type follows from the Dto member of Args. The event is held by reference, which
    // needs it to outlive the handler; those passed in are static members. The catch also covers
    // what a listener throws, so nothing escapes into the page's call.
    _page.Listen(notification, [&logger = _logger, &event](std::string_view text) {
        try {
            event(Args{ReadRecord<decltype(Args::Dto)>(text)});
        } catch (...) {
            logger.Write(LogLevel::Error, "The page told something unreadable", std::current_exception());
        }
    });
}

void ZoIdWebGLLib::ListenToPage() {
    Listen("OnChangeLanguage", LanguageChanged);
    // This handler holds the library itself, so the library must live as long as the page can
    // raise the notification.
    _page.Listen("OnCreateSupportRequest", [this](std::string_view) { OnCreateSupportRequest(); });
    _page.Listen("OnAdsFinished", [](std::string_view) { AdsFinished(); });
    _page.Listen("OnAdsFailed", [](std::string_view) { AdsFailed(); });
    _page.Listen("OnAdsSkipped", [](std::string_view) { AdsSkipped(); });
    _page.Listen("OnAdsVideoAvailable", [](std::string_view) { AdsVideoAvailable(); });
    _page.Listen("OnAdsInterstitialAvailable", [](std::string_view) { AdsInterstitialAvailable(); });
    Listen("OnPushToken", PushToken);
    _page.Listen("OnDisableKeyboardInputCapture", [](std::string_view) { DisableKeyboardInputCapture(); });
    _page.Listen("OnEnableKeyboardInputCapture", [](std::string_view) { EnableKeyboardInputCapture(); });
    Listen("OnFocusChanged", FocusChanged);
}

void ZoIdWebGLLib::OnCreateSupportRequest() {
    // The listener gets a function to answer with and may call it later. It holds the page and not
    // this library, so the page must still exist by then.
    SupportRequest({[&page = _page](const ZoIdSupportRequestDto& answer) {
        const Value text = Json::WriteRecord(answer);
        page.Tell("AnswerSupportRequest", {&text, 1});
    }});
}

// Questions

Task<std::string> ZoIdWebGLLib::Ask(std::string function, std::optional<std::string> text) {
    // The key is the function alone and not the text: while a question is on its way, a second one
    // joins it and its own text is not sent. A caller whose text must go out clears the slot
    // first, as SdkChangeLanguage and ProcessEventQueue do.
    std::shared_ptr<Source> source = _pending[function];
    if (!source) {
        // The slot is filled before the page is called, so the source is in place even if the
        // answer comes during the call.
        source = _pending[function] = std::make_shared<Source>();
        // Both callbacks share ownership of the source. An answer that arrives after the slot was
        // cleared still finds it alive and reaches those who wait on that source, not the newer
        // question.
        _page.Call(
            function, text, [source](std::string_view result) { source->TrySetResult(std::string(result)); },
            [source](std::string_view reason) {
                source->TrySetError(std::make_exception_ptr(ZoIdEngineLibJsException(std::string(reason))));
            });
    }
    // This also ends when it fails.
    co_await WhenAny({source->Awaited()});
    // Otherwise a newer question has the slot.
    if (std::shared_ptr<Source>& slot = _pending[function]; slot == source) slot.reset();
    // A refusal is thrown from here as ZoIdEngineLibJsException. The slot is already free by then,
    // so the next caller asks the page anew.
    co_return source->Awaited().Result();
}

// Readable JSON passes through LogSecrets; any other text is reduced to its length, so "not found"
// is logged as "of 9 bytes, no JSON".
static std::string ToLogText(std::string_view json) {
    Value tree;
    if (Json::TryRead(json, tree)) return LogSecrets::ToLogText(tree);
    return Format("of {0} bytes, no JSON", json.size()); // It can't be searched for secrets.
}

template <class Answer> Task<Answer> ZoIdWebGLLib::Request(std::string function, std::string question) {
    _logger.Write(LogLevel::Debug, "Requesting " + function + " " + ToLogText(question));
    const std::string answer = co_await Ask(function, question);
    // Logged before it is read, so an answer that ReadRecord rejects still leaves a trace.
    _logger.Write(LogLevel::Debug, "Received raw " + function + " result " + ToLogText(answer));
    co_return ReadRecord<Answer>(answer);
}

template <class Answer> Task<Answer> ZoIdWebGLLib::RequestOrNone(std::string function, std::string question) {
    try {
        // The co_await has to stand inside the try: handing on the inner task unawaited would let
        // its error pass the catch.
        co_return co_await Request<Answer>(function, std::move(question));
    } catch (const Error& error) {
        _logger.Write(LogLevel::Error, function + ": " + error.Message());
    }
    // After an error the caller gets a record with its default values, which must therefore read
    // as a failure.
    co_return Answer();
}

// The account and its portal

Task<ZoIdSdkAdapterInfoDto> ZoIdWebGLLib::SdkGetInfo() {
    _logger.Write(LogLevel::Information, "Requesting GetInfo");
    co_return ReadRecord<ZoIdSdkAdapterInfoDto>(co_await Ask("GetInfo", {})); // It holds tokens: no word in the log.
}

Task<ZoIdSdkWordsFilterResultDto> ZoIdWebGLLib::SdkWordsFilter(ZoIdSdkWordsFilterRequestDto) {
    return Task<ZoIdSdkWordsFilterResultDto>::Done(ZoIdSdkWordsFilterResultDto{.Success = true});
}

// The request is taken by value, so it lives in the coroutine's frame and the catch can still name
// the language after the wait.
Task<> ZoIdWebGLLib::SdkChangeLanguage(ZoIdSdkChangeLanguageRequestDto request) {
    try {
        _logger.Write(LogLevel::Debug, "Requesting ChangeLanguage to: " + request.Language);
        _pending["ChangeLanguage"].reset(); // The last choice counts, even while the page still takes the one before.
        const std::string answer = co_await Ask("ChangeLanguage", Json::WriteRecord(request));
        _logger.Write(LogLevel::Debug, "Received raw ChangeLanguage result " + answer);
    } catch (...) {
        _logger.Write(LogLevel::Error, "SdkChangeLanguage to lang: " + request.Language, std::current_exception());
    }
}

Task<ZoIdSdkGetFriendsResultDto> ZoIdWebGLLib::SdkGetFriends() {
    return Request<ZoIdSdkGetFriendsResultDto>("GetFriends");
}

Task<ZoIdSdkInviteFriendsResultDto> ZoIdWebGLLib::SdkInviteFriends(ZoIdSdkAdapterInviteFriendsRequestDto request) {
    return Request<ZoIdSdkInviteFriendsResultDto>("InviteFriends", Json::WriteRecord(request));
}

Task<ZoIdSdkJoinCommunityResultDto> ZoIdWebGLLib::SdkJoinCommunity(ZoIdSdkAdapterJoinCommunityRequestDto request) {
    return RequestOrNone<ZoIdSdkJoinCommunityResultDto>("JoinCommunity", Json::WriteRecord(request));
}

Task<ZoIdSdkAddToFavoritesResultDto> ZoIdWebGLLib::SdkAddToFavorites() {
    return RequestOrNone<ZoIdSdkAddToFavoritesResultDto>("AddToFavorites", "{}");
}

Task<> ZoIdWebGLLib::SetStatus(std::string status) {
    _logger.Write(LogLevel::Debug, "Requesting SdkSetStatus");
    // The answer's text is dropped; only its arrival counts.
    co_await Ask("SetStatus", std::move(status));
    _logger.Write(LogLevel::Debug, "SdkSetStatus completed successfully");
}

void ZoIdWebGLLib::SdkSetStatus(ZoIdSdkAdapterSetStatusRequestDto request) {
    // The caller does not wait for the page, so a later refusal cannot reach it.
    SetStatus(Json::WriteRecord(request)).Forget();
}

// Windows, reviews, adverts, pushes

Task<ZoIdSdkAdapterOpenModalResultDto> ZoIdWebGLLib::SdkOpenModal(ZoIdSdkAdapterOpenModalRequestDto request) {
    return Request<ZoIdSdkAdapterOpenModalResultDto>("OpenModal", Json::WriteRecord(request));
}

Task<ZoIdSdkAdapterCanReviewResult> ZoIdWebGLLib::CanReview() {
    return Request<ZoIdSdkAdapterCanReviewResult>("CanReview");
}

Task<ZoIdSdkAdapterRequestReviewResult> ZoIdWebGLLib::RequestReview() {
    return Request<ZoIdSdkAdapterRequestReviewResult>("RequestReview");
}

Task<ZoIdSdkAdapterStatInitializeResponseDto> ZoIdWebGLLib::AdsIsVideoReady() {
    return Request<ZoIdSdkAdapterStatInitializeResponseDto>("AdsIsVideoReady");
}

Task<ZoIdSdkAdapterStatInitializeResponseDto> ZoIdWebGLLib::AdsShowVideo() {
    return Request<ZoIdSdkAdapterStatInitializeResponseDto>("AdsShowVideo");
}

Task<ZoIdSdkAdsIsInterstitialReadyResponseDto> ZoIdWebGLLib::AdsIsInterstitialReady() {
    return Request<ZoIdSdkAdsIsInterstitialReadyResponseDto>("AdsIsInterstitialReady");
}

Task<ZoIdSdkAdsShowInterstitialResponseDto> ZoIdWebGLLib::AdsShowInterstitial() {
    return Request<ZoIdSdkAdsShowInterstitialResponseDto>("AdsShowInterstitial");
}

Task<ZoIdSdkAdapterPushTokenResponseDto> ZoIdWebGLLib::PushRegister() {
    return Request<ZoIdSdkAdapterPushTokenResponseDto>("PushRegister");
}

// Statistics

Task<ZoIdSdkAdapterStatInitializeResponseDto>
ZoIdWebGLLib::SdkStatInitialize(ZoIdSdkAdapterStatInitializeRequestDto request) {
    return Request<ZoIdSdkAdapterStatInitializeResponseDto>("StatInitialize", Json::WriteRecord(request));
}

Task<ZoIdSdkAdapterStatInitializeResponseDto> ZoIdWebGLLib::SdkStatEvent(ZoIdSdkAdapterStatEventRequestDto request) {
    return Request<ZoIdSdkAdapterStatInitializeResponseDto>("StatEvent", Json::WriteRecord(request));
}

void ZoIdWebGLLib::SdkSendZoEvent(std::string_view json) {
    _sendZoEventQueue.emplace_back(json);
    // One loop at a time serves the queue. A moment added during a send is picked up by the
    // running loop, which looks at the queue again after each one. Neither the queue nor the flag
    // has a lock.
    if (!_isSendingZoEvents) ProcessEventQueue().Forget();
}

Task<> ZoIdWebGLLib::ProcessEventQueue() {
    // Raised before the first wait, so that moments arriving meanwhile only join the queue.
    _isSendingZoEvents = true;
    while (!_sendZoEventQueue.empty()) {
        // Taken out before it is sent, so a moment that fails is not tried again and does not hold
        // up the rest.
        const std::string event = std::move(_sendZoEventQueue.front());
        _sendZoEventQueue.pop_front();
        _logger.Write(LogLevel::Debug, "Sending zo event: " + event);
        // It may belong to one that got no answer in time.
        _pending["SendZoEvent"].reset();
        try {
            // Unscaled time keeps a paused or slowed game from stretching the limit. If the page
            // stays silent, three queued moments take about 30 seconds, 10 for each.
            co_await Ask("SendZoEvent", event).Within(SendZoEventTimeoutSec, TimeKind::Unscaled);
        } catch (const Error& error) {
            _logger.Write(LogLevel::Error, error.Message());
        }
    }
    // There is no wait between the last look at the queue and this line, so no moment is left
    // behind in between.
    _isSendingZoEvents = false;
}

} // namespace orvanta
