#pragma once

namespace orvanta {

class Dictionary;

// Optional functions of the game. Each is a record of the configuration's "features": from which version on it is on,
// by platform and environment, and on which weaker devices it stays off.
class Feature {
public:
    static constexpr int32_t ALWAYS_DISABLED = -1;
    static constexpr int32_t NO_PERFORMANCE_LIMIT = 999;
    static constexpr int32_t CC_LEVEL_TO_SHADOW_ADJUSTMENTS = 6;

    static bool FeatureAvailable(std::string_view featureName, bool resultIfNotExists, bool ignorePerformanceLimit);

    // Test servers begin with loopback and private addresses, and with those of the settings "stage_servers" and
    // "dev_servers". The first answer holds until the flag is reset.
    static bool TestServer();
    static bool IsItStage(std::string_view serverUrl);
    static void ResetIsItStageFlag();
    static std::string_view Env(); // "stage" or "prod"
    static std::string_view EnvWithBeta() { return Env(); }
    static bool IsItBeta() { return false; }
    static std::string GetKey(); // "android_prod"

    static bool AsteroidsSelectActions();
    static bool CameraHalt();
    static bool CleanAudioClips();
    static bool CleanWithAdditiveScene();
    static bool CouponEnabled();
    static bool DesktopUI();
    static bool DisableFbAchievements();
    static bool DisableFbInvites();
    static bool DontFilterInputByFontAvailableChars();
    static bool EnableCinemaDirector();
    static bool ExtendedSquadMemberRoles();
    static bool FBInviteEnabled();
    static bool FilterNamesChars();
    static bool GaEnabled();
    static bool GoldOreGUI();
    static bool GoogleFeaturing();
    static bool IconHintBubble();
    static bool IgaWorksGui();
    static bool IgnoreShadowPerformanceLimitEnabled();
    static bool InventoryItems();
    static bool InviteToSquad();
    static bool LastTouchCheck();
    static bool LeaveUnitsBodies();
    static bool MapObjectHighlightUnderMouse();
    static bool OpenObjectsEffect();
    static bool OutbackHeight();
    static bool PrewarmAssetsInParallel();
    static bool RandomLoginName();
    static bool RateMe();
    static bool RecordScreen();
    static bool RemoveAddressablesHandleOnNewObjectsRemove();
    static bool RestPoints();
    static bool SFDebug();
    static bool SaveToPrefMutedPlayersInChat();
    static bool SaveToPrefMutedPlayersInSquadChat();
    static bool ShadowsEnabled(std::optional<int32_t> in_needCheckCCLvlOnBattle);
    static bool SmoothCountersAnimations();
    static bool TStoreClipboardEnabled();
    static bool TelegramEnabled();
    static bool TranslatorItem();
    static bool TutorialIntro();
    static bool TutorialLessRequests();
    static bool TwitterEnabled() { return false; }
    static bool UserProfile();
    static bool WebplayerPushesGenerator();
    static bool ZoSharing();
};

} // namespace orvanta
