#pragma once

namespace orvanta {

class HostPage;

enum class Platforms : int32_t { // the servers know these numbers
    unknown = 0,
    iphone = 1,
    android = 2,
    canvas = 3, // the social network's web page
    editor = 4,
    standalone = 5,
    win8 = 6,
    amazon = 7,
    samsung = 8,
    tstore = 9,
    steam = 10,
    zuvazozeze = 11,
    iphone_kakao = 12,
    android_kakao = 13,
    zuvazozeze_turkey = 14,
    zuvazozeze_turkey_ios = 15,
    mailru = 16,
    zoid = 17, // the maker's own web portal
    app_bazar = 28,
    rustore = 29,
    replay_checker = 30
};
BOOST_DESCRIBE_ENUM(Platforms, unknown, iphone, android, canvas, editor, standalone, win8, amazon, samsung, tstore,
                    steam, zuvazozeze, iphone_kakao, android_kakao, zuvazozeze_turkey, zuvazozeze_turkey_ios, mailru,
                    zoid, app_bazar, rustore, replay_checker)

// Where the game runs: by the code of the store it is built for, and by the player that it runs in. The two may differ.
class PlatformHelper {
public:
    static constexpr Platforms BuildPlatform = Platforms::rustore;
    static inline Platforms debugPlatform = Platforms::unknown; // in place of the build's code, when set

    static Platforms currentPlatform();
    static Platforms CurrentPlatformForGUI() { return currentPlatform(); }
    static Platforms CurrentPlatformForFeatures() { return currentPlatform(); }
    static Platforms CurrentPlatformForSocialFeatures();
    static std::string currentPlatformWithSuffics();

    // By the code
    static bool IsAmazon();
    static bool IPhonePlayer();
    static bool IsAmazonOrAndroid();
    static bool IsZuvazozezeBuild();
    static bool IsGpgsEnabledPlatform(); // Google Play Games
    static bool IsEditor();
    static bool IsStandaloneDefineOrEditor();
    static bool IsWsaPlatform();
    static bool IsMailRu();
    static bool IsSteam();
    static bool IsAppBazar();
    static bool IsRuStore();
    static bool IsZoIdWebGlPlatform();

    // By the player
    static bool IsAnyAndroid();
    static bool IsAndroidAndNotAmazon();
    static bool NotAmazonAndroid() { return IsAndroidAndNotAmazon(); }
    static bool IsOSXEditor();
    static bool IsOSXPlayer();
    static bool IsWindowsEditor();
    static bool IsMobilePlatform();
    static bool IsWsaMobilePlatform();
    static bool IsWsaStandalonePlatform();
    static bool IsWsaPlatformOrEditor();
    static bool IsWsaStandaloneOrEditor();
    static bool IsStandaloneDefineOrWsaStandalone() { return IsWsaStandalonePlatform(); }
    static bool IsStandaloneDefineOrWsaStandaloneOrWebGL() { return IsWsaStandalonePlatform(); }
    static bool IsInputMouseControllable();
    static bool IsDXRender();

    // Of this build
    static constexpr bool IsKakaoBuild = false;
    static constexpr bool IronSourceRewardedVideoEnabled = true;
    static constexpr bool IsStandaloneDefine = false;
    static inline bool IsWebGl = false; // inside a web page; a journey through the portal says so before the start
    static constexpr bool IsFacebookWebGLBuild = false;
    static constexpr bool IsMacStoreBuildDefine = false;
    static constexpr bool IsDemo = false;
    static inline bool IsReplayChecker = false; // `--checker` sets both before anything else runs
    static inline bool IsDemoOrReplayChecker = false;
    static constexpr bool IsProductionBuild = true;

    static inline HostPage* hostPage = nullptr; // the web page that carries the web build; none in the others
    static void Log(std::string_view message);  // to its console
};

} // namespace orvanta
