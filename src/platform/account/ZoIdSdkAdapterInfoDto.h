#pragma once

#include "engine/base/Describe.h"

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
    NUMBER_unknown_default_open_api = 11184809 // any other
};
BOOST_DESCRIBE_ENUM(ZoIdSocial, Unspecified, ZoId, VkontaktePlay, Odnoklassniki, VkontakteCom, YandexGames,
                    AbsoluteGames, Kongregate, FacebookGames, NUMBER_unknown_default_open_api)

// A portal or a capability that is newer than the game does not keep the player out.
void FromValue(const Value& from, ZoIdSocial& portal);
void FromValue(const Value& from, EZoIdSdkAdapterInfoSocialCapability& capability);

struct VersionOptions {
    int32_t Major = 0, Minor = 0;
};
BOOST_DESCRIBE_STRUCT(VersionOptions, (), (Major, Minor))

struct SdkOptions { // the account library
    VersionOptions Version;
    int32_t BuildNumber = 0;
};
BOOST_DESCRIBE_STRUCT(SdkOptions, (), (Version, BuildNumber))

struct EnvironmentOptions { // the page's device, and the portal's languages in its own codes
    std::string Os;
    bool IsMobile = false;
    std::vector<std::string> SupportedLocales;
    std::string DefaultLocale = "en";
};
BOOST_DESCRIBE_STRUCT(EnvironmentOptions, (), (Os, IsMobile, SupportedLocales, DefaultLocale))

struct ZoIdOptions { // the account; neither token is ever logged
    std::string UserId;
    bool MarketingEnabled = false;
    std::string Locale, GeoCountry;
    std::string Token;
    std::string GameToken; // signs the player in at the game server
    std::string GameUid;
    bool Guest = false, HasEmail = false, EmailValidated = false, HasCompletedOrder = false;
};
BOOST_DESCRIBE_STRUCT(ZoIdOptions, (),
                      (UserId, MarketingEnabled, Locale, GeoCountry, Token, GameToken, GameUid, Guest, HasEmail,
                       EmailValidated, HasCompletedOrder))

struct SocialOptions { // the portal, and the player there
    ZoIdSocial Social{};
    std::string UserId, DisplayName;
    std::vector<EZoIdSdkAdapterInfoSocialCapability> Capabilities;
};
BOOST_DESCRIBE_STRUCT(SocialOptions, (), (Social, UserId, DisplayName, Capabilities))

struct ZoIdSdkAdapterInfoDto { // what the account library knows of the page and the player
    std::string Game;
    SdkOptions Sdk;
    EnvironmentOptions Environment;
    ZoIdOptions ZoId;
    SocialOptions Social;
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterInfoDto, (), (Game, Sdk, Environment, ZoId, Social))

} // namespace orvanta
