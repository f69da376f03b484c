#pragma once

#include "engine/base/Error.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "platform/account/ZoIdMessages.h"
#include "platform/account/ZoIdSdkAdapterInfoDto.h"

namespace orvanta {

class HostPage;
template <class T> class LoggerOf;

class ZoIdEngineLibJsException : public Error { // the page's own words
public:
    using Error::Error;
};

// The account library of the web page around the game. At most one question of a kind is on its way; who asks the same
// meanwhile gets the same answer. On every other platform the page refuses everything.
class ZoIdWebGLLib {
public:
    static constexpr float SendZoEventTimeoutSec = 10;
    static constexpr std::string_view NotWorkingOnThisPlatform = "ZoIdEngineLib not working on this platform";

    inline static Event<const LanguageChangedEventArgs&> LanguageChanged;
    inline static Event<const FocusChangedEventArgs&> FocusChanged;
    inline static Event<const PushTokenEventArgs&> PushToken;
    inline static Event<const SupportRequestEventArgs&> SupportRequest;
    inline static Event<> AdsFinished, AdsSkipped, AdsFailed, AdsVideoAvailable, AdsInterstitialAvailable;
    inline static Event<> DisableKeyboardInputCapture, EnableKeyboardInputCapture;

    ZoIdWebGLLib(HostPage& page, LoggerOf<ZoIdWebGLLib>& logger);

    // The account and its portal
    Task<ZoIdSdkAdapterInfoDto> SdkGetInfo();
    Task<ZoIdSdkWordsFilterResultDto> SdkWordsFilter(ZoIdSdkWordsFilterRequestDto request); // So far it accepts all.
    Task<> SdkChangeLanguage(ZoIdSdkChangeLanguageRequestDto request);                      // never fails
    Task<ZoIdSdkGetFriendsResultDto> SdkGetFriends();
    Task<ZoIdSdkInviteFriendsResultDto> SdkInviteFriends(ZoIdSdkAdapterInviteFriendsRequestDto request);
    // These two never fail.
    Task<ZoIdSdkJoinCommunityResultDto> SdkJoinCommunity(ZoIdSdkAdapterJoinCommunityRequestDto request);
    Task<ZoIdSdkAddToFavoritesResultDto> SdkAddToFavorites();
    void SdkSetStatus(ZoIdSdkAdapterSetStatusRequestDto request);

    // Windows, reviews, adverts, pushes
    Task<ZoIdSdkAdapterOpenModalResultDto> SdkOpenModal(ZoIdSdkAdapterOpenModalRequestDto request);
    Task<ZoIdSdkAdapterCanReviewResult> CanReview();
    Task<ZoIdSdkAdapterRequestReviewResult> RequestReview();
    Task<ZoIdSdkAdapterStatInitializeResponseDto> AdsIsVideoReady();
    Task<ZoIdSdkAdapterStatInitializeResponseDto> AdsShowVideo();
    Task<ZoIdSdkAdsIsInterstitialReadyResponseDto> AdsIsInterstitialReady();
    Task<ZoIdSdkAdsShowInterstitialResponseDto> AdsShowInterstitial();
    Task<ZoIdSdkAdapterPushTokenResponseDto> PushRegister();

    // Statistics
    Task<ZoIdSdkAdapterStatInitializeResponseDto> SdkStatInitialize(ZoIdSdkAdapterStatInitializeRequestDto request);
    Task<ZoIdSdkAdapterStatInitializeResponseDto> SdkStatEvent(ZoIdSdkAdapterStatEventRequestDto request);
    void SdkSendZoEvent(std::string_view json); // a moment of the game; they leave one after the other

private:
    using Source = CompletionSource<std::string>;

    void ListenToPage();
    template <class Args> void Listen(std::string_view notification, Event<const Args&>& event);
    void OnCreateSupportRequest();
    Task<std::string> Ask(std::string function, std::optional<std::string> text);
    template <class Answer> Task<Answer> Request(std::string function, std::string question = "{}");
    template <class Answer> Task<Answer> RequestOrNone(std::string function, std::string question);
    Task<> SetStatus(std::string status);
    Task<> ProcessEventQueue();

    HostPage& _page;
    LoggerOf<ZoIdWebGLLib>& _logger;
    std::map<std::string, std::shared_ptr<Source>, std::less<>> _pending; // by function
    std::deque<std::string> _sendZoEventQueue;
    bool _isSendingZoEvents = false;
};

} // namespace orvanta
