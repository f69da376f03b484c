#pragma once

namespace orvanta {

enum class EZoIdSdkAdapterInfoSocialCapability : int32_t { // what a portal allows or forbids
    FriendsList = 0,
    FriendsInvite = 1,
    GamesOfChanceDisabled = 2,
    RateApplication = 3,
    OutgoingLinksForbidden = 4,
    AdsAvailable = 5,
    LegalDialogsDisabled = 6,
    SupportDialogsDisabled = 7,
    ExternalIncentivesDisabled = 8
};
BOOST_DESCRIBE_ENUM(EZoIdSdkAdapterInfoSocialCapability, FriendsList, FriendsInvite, GamesOfChanceDisabled,
                    RateApplication, OutgoingLinksForbidden, AdsAvailable, LegalDialogsDisabled, SupportDialogsDisabled,
                    ExternalIncentivesDisabled)

enum class ZoIdSocial : int32_t { // the portal around the game
    Unspecified = -1,
    ZoId = 0,
    VkontaktePlay = 1,
    Odnoklassniki = 2,
    VkontakteCom = 3,
    YandexGames = 4,
    AbsoluteGames = 5,
    Kongregate = 6,
    FacebookGames = 7,
    NUMBER_unknown_default_open_api = 11184809
};
BOOST_DESCRIBE_ENUM(ZoIdSocial, Unspecified, ZoId, VkontaktePlay, Odnoklassniki, VkontakteCom, YandexGames,
                    AbsoluteGames, Kongregate, FacebookGames, NUMBER_unknown_default_open_api)

struct SocialOptions {
    ZoIdSocial Social{};
    std::string UserId, DisplayName;
    std::vector<EZoIdSdkAdapterInfoSocialCapability> Capabilities;
};

struct ZoIdSdkAdapterInfoDto { // what the account library knows of the page and the player
    struct Version {
        int32_t Major = 0, Minor = 0;
    };
    struct EnvironmentInfo {
        bool IsMobile = false;
        std::vector<std::string> SupportedLocales; // in the portal's codes
        std::string DefaultLocale;
    };
    std::optional<Version> Sdk;
    EnvironmentInfo Environment;
    std::string Locale;    // of the player
    std::string GameToken; // signs him in at the game server; never logged
    SocialOptions Social;
};

} // namespace orvanta
