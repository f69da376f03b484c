#pragma once

#include "engine/base/Error.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "platform/account/ZoIdSdkAdapterInfoDto.h"

namespace orvanta {

class HostPage;
template <class T> class LoggerOf;

class ZoIdEngineLibJsException : public Error { // the page's own words
public:
    using Error::Error;
};

// What the page tells by itself

class LanguageChangedEventArgs {
public:
    std::string Language; // in the portal's codes
};

class ZoIdFocusChangedEventArgs {
public:
    bool Focused = false;
    std::string Reason;
};

class PushTokenEventArgs {
public:
    std::string Token; // never logged
};

struct ZoIdSupportRequestDto {
    std::string UserId;
    std::optional<std::string> Attachment, Message;
};

class SupportRequestEventArgs {
public:
    Callback<void(const ZoIdSupportRequestDto&)> SupportRequestAnswer; // at any later time
};

// What the game asks for

struct ZoIdSdkAdapterStatInitializeRequestDto {
    std::string UserId, BuildVersion;
    int32_t UserLevel = 0;
    bool TrackingEnabled = false;
};

struct ZoIdSdkAdapterOpenModalRequestDto {
    std::string Url;
};

struct ZoIdSdkAdapterSetStatusRequestDto {
    std::string Name, Status;
    int32_t Priority = 0;
};

enum class ZoIdSdkGender : int32_t { Unspecified = 0, Female = 1, Male = 2 };

struct ZoIdSdkGetFriendsResultFriend {
    std::string FirstName, LastName, Uid, PhotoUrl;
    ZoIdSdkGender Gender = ZoIdSdkGender::Unspecified;
};

// The account library of the web page around the game. At most one question of a kind is on its way; who asks the same
// meanwhile gets the same answer. On every other platform the page refuses everything.
class ZoIdWebGLLib {
public:
    static constexpr float SendZoEventTimeoutSec = 10;
    static constexpr std::string_view NotWorkingOnThisPlatform = "ZoIdEngineLib not working on this platform";

    inline static Event<const LanguageChangedEventArgs&> LanguageChanged;
    inline static Event<const ZoIdFocusChangedEventArgs&> FocusChanged;
    inline static Event<const PushTokenEventArgs&> PushToken;
    inline static Event<const SupportRequestEventArgs&> SupportRequest;
    inline static Event<> AdsFinished, AdsSkipped, AdsFailed, AdsVideoAvailable, AdsInterstitialAvailable;
    inline static Event<> DisableKeyboardInputCapture, EnableKeyboardInputCapture;

    ZoIdWebGLLib(HostPage& page, LoggerOf<ZoIdWebGLLib>& logger);

    // The account and its portal
    Task<ZoIdSdkAdapterInfoDto> SdkGetInfo();
    Task<bool> SdkWordsFilter(std::string text); // false: it holds forbidden words. So far none are.
    void SdkChangeLanguage(std::string portalLanguage);
    Task<std::vector<ZoIdSdkGetFriendsResultFriend>> SdkGetFriends();
    Task<std::vector<ZoIdSdkGetFriendsResultFriend>> SdkInviteFriends(std::string inviteText); // those invited
    Task<bool> SdkJoinCommunity(std::string communityId);                                      // never fail
    Task<bool> SdkAddToFavorites();
    void SdkSetStatus(ZoIdSdkAdapterSetStatusRequestDto request);

    // Windows, reviews, adverts, pushes
    Task<> SdkOpenModal(ZoIdSdkAdapterOpenModalRequestDto request);
    Task<bool> CanReview();
    Task<bool> RequestReview(); // whether it was shown
    Task<bool> AdsIsVideoReady();
    Task<bool> AdsShowVideo();
    Task<bool> AdsIsInterstitialReady();
    Task<bool> AdsShowInterstitial();
    Task<std::string> PushRegister(); // gives the token

    // Statistics
    Task<> SdkStatInitialize(ZoIdSdkAdapterStatInitializeRequestDto request);
    void SdkSendZoEvent(std::string_view json); // a moment of the game; they leave one after the other

private:
    using Answer = CompletionSource<std::string>;

    void ListenToPage();
    void Listen(std::string_view notification, void (*raise)(const Dictionary& told));
    void OnCreateSupportRequest();
    Task<std::string> Ask(std::string function, std::optional<std::string> text);
    Task<Ref<Dictionary>> Request(std::string function, Ref<Dictionary> question, bool secret = false);
    Task<bool> IsTrue(std::string function, Ref<Dictionary> question, std::string key);
    Task<bool> TryOnPortal(std::string function, Ref<Dictionary> question);
    Task<std::vector<ZoIdSdkGetFriendsResultFriend>> Friends(std::string function, Ref<Dictionary> question);
    Task<> ProcessEventQueue();

    HostPage& _page;
    LoggerOf<ZoIdWebGLLib>& _logger;
    std::map<std::string, std::shared_ptr<Answer>, std::less<>> _pending; // by function
    std::deque<std::string> _sendZoEventQueue;
    bool _isSendingZoEvents = false;
};

} // namespace orvanta
