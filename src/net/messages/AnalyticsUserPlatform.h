/*
 * Gives each installation source a fixed number and describes the enum to Boost.Describe, so that
 * generic code can go through its enumerators and their names. The enum and the macro below it
 * hold the same list and have to be changed together.
 */
#pragma once

namespace orvanta {

// The store or channel that this installation came from.
enum class AnalyticsUserPlatform : int32_t {
    Unspecified = 0,
    Editor = 1,
    AppStore = 2,
    AndroidGooglePlay = 3,
    AndroidZuvazozeze = 4,
    AndroidAmazon = 5,
    StandaloneSteamWin = 6,
    StandaloneSteamMacos = 7,
    StandaloneWindowsStore = 8,
    StandaloneMailRu = 9,
    AndroidRuStore = 10,
    AndroidAppBazar = 11,
    WebGlUnspecified = 12,
    WebGlZoId = 13,
    WebGlVkontaktePlay = 14,
    WebGlOdnoklassniki = 15,
    WebGlVkontakteCom = 16,
    WebGlYandexGames = 17,
    WebGlAbsoluteGames = 18,
    WebGlKongregate = 19,
    StandaloneReplayChecker = 20,
    WebGlFacebookGames = 21,
    AndroidSamsung = 22,
    // The numbers skip 23, so a value cast from 23 matches no enumerator.
    Browser = 24,
    BrowserIos = 25,
    BrowserAndroid = 26,
    BrowserWindows = 27,
    BrowserLinux = 28,
    BrowserMacOs = 29,
    AndroidOneStore = 30,
    AndroidEgs = 31,
    AppStoreEgs = 32,
    WebGlCrazyGames = 33
};
// An enumerator left out here still compiles, but code that works through Boost.Describe won't
// find it. The macro has to stay in the enum's own namespace.
BOOST_DESCRIBE_ENUM(AnalyticsUserPlatform, Unspecified, Editor, AppStore, AndroidGooglePlay, AndroidZuvazozeze,
                    AndroidAmazon, StandaloneSteamWin, StandaloneSteamMacos, StandaloneWindowsStore, StandaloneMailRu,
                    AndroidRuStore, AndroidAppBazar, WebGlUnspecified, WebGlZoId, WebGlVkontaktePlay,
                    WebGlOdnoklassniki, WebGlVkontakteCom, WebGlYandexGames, WebGlAbsoluteGames, WebGlKongregate,
                    StandaloneReplayChecker, WebGlFacebookGames, AndroidSamsung, Browser, BrowserIos, BrowserAndroid,
                    BrowserWindows, BrowserLinux, BrowserMacOs, AndroidOneStore, AndroidEgs, AppStoreEgs,
                    WebGlCrazyGames)

} // namespace orvanta
