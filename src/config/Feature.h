/*
 * Offers the switches by which callers ask whether an optional function is on. All members are
 * static, and the answers are worked out from services that have to be bound before the first
 * question: the configuration, the build settings and the launch options. FeatureAvailable is the
 * general question behind most of the named switches and takes one of the record names listed at
 * the end. The kind of server is remembered between calls and selects the environment part of the
 * key, so it has to be reset when the server changes.
 */
#pragma once

namespace orvanta {

class Dictionary;

// Optional functions of the game. Each is a record of the configuration's "features": from which version on it is on,
// by platform and environment, and on which weaker devices it stays off.
class Feature {
public:
    // Also stands in for a missing key, which is why a record that doesn't name a platform is off
    // there.
    static constexpr int32_t ALWAYS_DISABLED = -1;
    // Used for records without "performance_limit". IsTooSlow looks for exactly this value and
    // then skips the monitor, so 998 would be an ordinary limit and 999 is none.
    static constexpr int32_t NO_PERFORMANCE_LIMIT = 999;
    // The highest level at which "shadow_adjustments" has no effect; it starts to count at 7.
    static constexpr int32_t CC_LEVEL_TO_SHADOW_ADJUSTMENTS = 6;

    // These form the end of the keys in the configuration, so changing one here would leave its
    // records unfound and the features off.
    static constexpr std::string_view PROD_SUFFIX = "prod", STAGE_SUFFIX = "stage";

    // resultIfNotExists is for a name without a record, not for a damaged or incomplete record.
    // ignorePerformanceLimit skips the test of the device, but the version still has to fit.
    static bool FeatureAvailable(std::string_view featureName, bool resultIfNotExists, bool ignorePerformanceLimit);

    // Test servers begin with loopback and private addresses, and with those of the settings "stage_servers" and
    // "dev_servers". The first answer holds until the flag is reset.
    static bool TestServer();
    // Leaves dev servers out, unlike TestServer. The address matters only while no answer is
    // remembered.
    static bool IsItStage(std::string_view serverUrl);
    // To be called after a change of server; otherwise GetKey goes on choosing records for the
    // earlier one.
    static void ResetIsItStageFlag();
    static std::string_view Env(); // one of the suffixes
    // Beta has no suffix of its own and reads the same records as its environment.
    static std::string_view EnvWithBeta() { return Env(); }
    static bool IsItBeta() { return false; }
    static std::string GetKey(); // "android_prod"

    static bool AsteroidsSelectActions();
    static bool CameraHalt();
    static bool CleanAudioClips();
    static bool CleanWithAdditiveScene();
    // Needs "coupon_enabled" on and "coupon_disabled" not on.
    static bool CouponEnabled();
    static bool DesktopUI();
    static bool DisableFbAchievements();
    // True on Amazon whatever the record says.
    static bool DisableFbInvites();
    // Also true for the localisation "ko", in capitals or not, without a record.
    static bool DontFilterInputByFontAvailableChars();
    static bool EnableCinemaDirector();
    static bool ExtendedSquadMemberRoles();
    static bool FBInviteEnabled();
    static bool FilterNamesChars();
    // On without a record, but a record that lacks the current key turns it off.
    static bool GaEnabled();
    // Depends on a level reached by the player, not on a record.
    static bool GoldOreGUI();
    // Without a record the answer is true on Android and false elsewhere.
    static bool GoogleFeaturing();
    static bool IconHintBubble();
    static bool IgaWorksGui();
    static bool IgnoreShadowPerformanceLimitEnabled();
    // Stays off until the tutorial is completed, even if the record is on; the same goes for
    // RestPoints.
    static bool InventoryItems();
    static bool InviteToSquad();
    static bool LastTouchCheck();
    // Has no record: true from the loading of the configuration until the tutorial is completed.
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
    // Without a value the level isn't tested and "shadow_adjustments" plays no part.
    static bool ShadowsEnabled(std::optional<int32_t> in_needCheckCCLvlOnBattle);
    static bool SmoothCountersAnimations();
    static bool TStoreClipboardEnabled();
    static bool TelegramEnabled();
    static bool TranslatorItem();
    // A debug setting can turn this on without the record.
    static bool TrueSubscriptions();
    static bool TutorialIntro();
    static bool TutorialLessRequests();
    static bool TwitterEnabled() { return false; }
    static bool UserProfile();
    static bool WebplayerPushesGenerator();
    static bool ZoSharing();

    // Names of the records
    static constexpr std::string_view ALLOW_TO_SAVE_MUTED_PLAYERS_FOR_CHAT = "save_muted_players_in_chat";
    // Like the names below, this is looked up exactly as written, so it can change only together
    // with the configuration.
    static constexpr std::string_view ALLOW_TO_SAVE_MUTED_PLAYERS_FOR_SQUAD_CHAT = "save_muted_players_in_squad_chat";
    static constexpr std::string_view ASTEROIDS_SELECT_ACTIONS = "asteroids_select_actions";
    static constexpr std::string_view CAMERA_HALT = "camera_halt";
    static constexpr std::string_view CLEAN_AUDIO_CLIPS = "clean_audio_clips";
    static constexpr std::string_view CLEAN_WITH_ADDITIVE_SCENE = "clean_with_additive_scene";
    static constexpr std::string_view DESKTOP_UI = "desktop_ui";
    static constexpr std::string_view DISABLE_FB_ACHIEVEMENTS = "disable_fb_achievements";
    static constexpr std::string_view DISABLE_FB_INVITES = "disable_fb_invites";
    static constexpr std::string_view ENABLE_CINEMA_DIRECTOR = "enable_cinema_director";
    static constexpr std::string_view FILTER_NAMES_CHARS = "filter_names_chars";
    static constexpr std::string_view GA_ENABLED = "ga_enabled";
    static constexpr std::string_view GOOGLE_FEATURING = "google_featuring";
    static constexpr std::string_view ICON_HINT_BUBBLE = "icon_hint_bubble";
    static constexpr std::string_view IGNORE_SHADOW_PERFORMANCE_LIMIT = "ignore_shadow_performance_limit";
    static constexpr std::string_view LAST_TOUCH_CHECK = "last_touch_check";
    static constexpr std::string_view MAPOBJECT_HIGHLIGHT_UNDER_MOUSE = "mapobject_highlight_under_mouse";
    static constexpr std::string_view OPEN_OBJECTS_EFECT = "open_objects_effect";
    static constexpr std::string_view OUTBACK_HEIGHT = "outback_height";
    static constexpr std::string_view RATE_ME = "rate_me";
    static constexpr std::string_view RECORD_SCREEN = "record_screen";
    static constexpr std::string_view REMOVE_ADDRESSABLES_HANDLE_ON_NEW_OBJECTS_REMOVE =
        "remove_adressables_handle_on_new_objects_remove";
    static constexpr std::string_view SF_DEBUG = "sf_debug";
    static constexpr std::string_view SHADOWS = "shadows";
    static constexpr std::string_view SHADOW_ADJUSTMENTS = "shadow_adjustments";
    static constexpr std::string_view SMOOTH_COUNTERS_ANIMATIONS = "smooth_counters_animations";
    static constexpr std::string_view TELEGRAM = "telegram";
    static constexpr std::string_view TRANSLATOR_ITEM = "translator_item";
    static constexpr std::string_view TSTORE_CLIPBOARD = "tstore_clipboard";
    static constexpr std::string_view TUTORIAL_LESS_REQUESTS = "tutorial_less_requests";
    static constexpr std::string_view TWITTER = "twitter";
    static constexpr std::string_view USER_PROFILE = "user_profile";
    static constexpr std::string_view WEBPLAYER_PUSHES_GENERATOR = "webplayer_pushes_generator";
    static constexpr std::string_view ZO_SHARING = "zo_sharing";
};

} // namespace orvanta
