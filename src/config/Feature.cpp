/*
 * Answers whether an optional function of the game is on. Most switches pass a record's name to
 * FeatureAvailable, which weighs the record's performance limit and then compares the build's
 * version with the number stored under GetKey. That key joins platform and environment, and the
 * environment follows from the remembered checks of the server address. Some switches add
 * conditions of their own, such as a loaded configuration, a completed tutorial or a platform.
 */
#include "config/Feature.h"

#include "app/managers/ServerCheckCached.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "debug/benchmarks/Benchmark.h"
#include "debug/console/DebugTool.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/links/LaunchOptions.h"
#include "render/quality/PerformanceMonitor.h"

namespace orvanta {
namespace {

using Utils = DictionaryUtils;

// What an address begins with; the settings name the maker's own servers.
constexpr const char* STAGE_SERVER_URLS[] = {"http://127.0.0.1",  "https://127.0.0.1", "http://localhost",
                                             "https://localhost", "http://192.168.",   "https://192.168."};

// Appends the addresses of a space-separated setting to the fixed ones. Empty pieces are dropped,
// because every address begins with an empty text and would count as a match.
std::vector<std::string> ServersOf(std::string_view setting, std::vector<std::string> always) {
    for (const std::string& server : Strings::Split(StartSettings::Text(setting), ' ')) {
        if (!server.empty()) always.push_back(server);
    }
    return always;
}

// The static is built at the first call, so the setting "stage_servers" is read once and later
// changes to it don't reach the list.
ServerCheckCached& IsStageServer() {
    static ServerCheckCached check(
        ServersOf("stage_servers", {std::begin(STAGE_SERVER_URLS), std::end(STAGE_SERVER_URLS)}));
    return check;
}

// Starts from an empty list: its addresses come from the setting alone.
ServerCheckCached& IsDevServer() {
    static ServerCheckCached check(ServersOf("dev_servers", {}));
    return check;
}

bool IsLoaded() {
    return Holder::ConfigLoader->ConfigLoaded();
}
bool TutorialIsOver() {
    return Holder::LibModel->TutorialCompleted();
}
bool IsOn(std::string_view name) {
    return Feature::FeatureAvailable(name, false, false);
}

// A limit of 2 keeps a feature on at status 0 to 2 and turns it off from 3. Benchmark runs ignore
// limits, and a record without a limit is let through before the monitor is asked.
bool IsTooSlow(int32_t limit) {
    if (limit == Feature::NO_PERFORMANCE_LIMIT || Holder::LaunchOptions->Benchmark ||
        Benchmark::RUNNING_IN_BENCHMARK_MODE) {
        return false;
    }
    return Holder::PerformanceMonitor->CurrentStatus() > limit;
}

} // namespace

bool Feature::FeatureAvailable(std::string_view featureName, bool resultIfNotExists, bool ignorePerformanceLimit) {
    const Dictionary* entry = Holder::LibProcessor->GetFeatureByName(featureName);
    // The default is used up here. Whatever goes wrong with a record that exists ends in false,
    // even if the caller passed true.
    if (entry == nullptr) return resultIfNotExists;
    try {
        const int32_t limit = Utils::GetIntOrDefault(entry, "performance_limit", NO_PERFORMANCE_LIMIT);
        if (!ignorePerformanceLimit && IsTooSlow(limit)) return false;
        // A record without the current key counts as disabled, so each platform and environment
        // has to be listed.
        const int32_t version = Utils::GetIntOrDefault(entry, GetKey(), ALWAYS_DISABLED);
        // ALWAYS_DISABLED needs its own test, since build 10 is also >= -1. With build 10, a
        // record of 10 or 0 is on and one of 11 is off.
        return version != ALWAYS_DISABLED && Holder::BuildSettings->versionNumber >= version;
    } catch (...) {
        // An exception while the record is read turns this one feature off and doesn't reach the
        // caller.
        zoLog::Error(std::current_exception());
        return false;
    }
}

// Stage and dev servers both count as test servers, so both read the "stage" keys of the records.
bool Feature::TestServer() {
    const std::string server = Holder::LaunchOptions->ServerUrl();
    return IsStageServer().Satisfied(server) || IsDevServer().Satisfied(server);
}

// Uses the same remembered check as TestServer: once that holds an answer, another serverUrl gets
// the same answer until the reset.
bool Feature::IsItStage(std::string_view serverUrl) {
    return IsStageServer().Satisfied(serverUrl);
}

// Both checks have to be reset together, because TestServer combines them and one stale answer
// could decide the result.
void Feature::ResetIsItStageFlag() {
    IsStageServer().Reset();
    IsDevServer().Reset();
}

std::string_view Feature::Env() {
    return TestServer() ? STAGE_SUFFIX : PROD_SUFFIX;
}

// Put together at each call, so it follows the current platform and the server check; android on a
// test server gives "android_stage".
std::string Feature::GetKey() {
    return NameOf(PlatformHelper::CurrentPlatformForFeatures()) + "_" + std::string(Env());
}

// Defines a method that evaluates its expression at each call; the switch itself remembers
// nothing.
#define SWITCH(operation, ...)                                                                                         \
    bool Feature::operation() {                                                                                        \
        return __VA_ARGS__;                                                                                            \
    }

// IsOn makes a missing record count as off, while GaEnabled and RandomLoginName pass true and are
// on without one. Where IsLoaded comes first, && keeps the later conditions from being evaluated
// before the configuration is there. In CouponEnabled the disabling record wins if both are on.
SWITCH(AsteroidsSelectActions, IsOn(ASTEROIDS_SELECT_ACTIONS))
SWITCH(CameraHalt, IsOn(CAMERA_HALT))
SWITCH(CleanAudioClips, IsOn(CLEAN_AUDIO_CLIPS))
SWITCH(CleanWithAdditiveScene, IsOn(CLEAN_WITH_ADDITIVE_SCENE))
SWITCH(CouponEnabled, IsOn("coupon_enabled") && !IsOn("coupon_disabled"))
SWITCH(DesktopUI, IsOn(DESKTOP_UI))
SWITCH(DisableFbAchievements, IsOn(DISABLE_FB_ACHIEVEMENTS))
SWITCH(DisableFbInvites, PlatformHelper::IsAmazon() || IsOn(DISABLE_FB_INVITES))
SWITCH(DontFilterInputByFontAvailableChars,
       IsOn("dont_filter_input_by_font_chars") || Strings::Lower(L10N::Localization()) == "ko")
SWITCH(EnableCinemaDirector, IsOn(ENABLE_CINEMA_DIRECTOR))
SWITCH(ExtendedSquadMemberRoles, IsOn("extended_squad_member_roles"))
SWITCH(FBInviteEnabled, IsOn("fb_invite_enabled"))
SWITCH(FilterNamesChars, IsOn(FILTER_NAMES_CHARS))
SWITCH(GaEnabled, FeatureAvailable(GA_ENABLED, true, false))
SWITCH(GoogleFeaturing, FeatureAvailable(GOOGLE_FEATURING, PlatformHelper::IsAnyAndroid(), false))
SWITCH(IconHintBubble, IsOn(ICON_HINT_BUBBLE))
SWITCH(IgaWorksGui, IsOn("iga_works_gui"))
SWITCH(IgnoreShadowPerformanceLimitEnabled, IsOn(IGNORE_SHADOW_PERFORMANCE_LIMIT))
SWITCH(InventoryItems, TutorialIsOver() && IsOn("inventory_items"))
SWITCH(InviteToSquad, IsOn("invite_to_squad"))
SWITCH(LastTouchCheck, IsOn(LAST_TOUCH_CHECK))
SWITCH(LeaveUnitsBodies, IsLoaded() && !TutorialIsOver())
SWITCH(MapObjectHighlightUnderMouse, IsLoaded() && IsOn(MAPOBJECT_HIGHLIGHT_UNDER_MOUSE))
SWITCH(OpenObjectsEffect, IsOn(OPEN_OBJECTS_EFECT))
SWITCH(OutbackHeight, IsLoaded() && IsOn(OUTBACK_HEIGHT))
SWITCH(RandomLoginName, FeatureAvailable("random_login_name", true, false))
SWITCH(RateMe, IsOn(RATE_ME))
SWITCH(RecordScreen, IsOn(RECORD_SCREEN))
SWITCH(RemoveAddressablesHandleOnNewObjectsRemove, IsOn(REMOVE_ADDRESSABLES_HANDLE_ON_NEW_OBJECTS_REMOVE))
SWITCH(RestPoints, TutorialIsOver() && IsOn("rest_points"))
SWITCH(SFDebug, IsOn(SF_DEBUG))
SWITCH(SaveToPrefMutedPlayersInChat, IsOn(ALLOW_TO_SAVE_MUTED_PLAYERS_FOR_CHAT))
SWITCH(SaveToPrefMutedPlayersInSquadChat, IsOn(ALLOW_TO_SAVE_MUTED_PLAYERS_FOR_SQUAD_CHAT))
SWITCH(TStoreClipboardEnabled, IsOn(TSTORE_CLIPBOARD))
SWITCH(TelegramEnabled, IsOn(TELEGRAM))
SWITCH(TranslatorItem, IsOn(TRANSLATOR_ITEM))
SWITCH(TrueSubscriptions, DebugTool::STORE_SUBSCRIPTIONS_ENABLED || IsOn("true_subscriptions"))
SWITCH(TutorialIntro, IsOn("tutorial_intro"))
SWITCH(TutorialLessRequests, IsLoaded() && !TutorialIsOver() && IsOn(TUTORIAL_LESS_REQUESTS))
SWITCH(UserProfile, IsOn(USER_PROFILE))
SWITCH(WebplayerPushesGenerator, IsLoaded() && IsOn(WEBPLAYER_PUSHES_GENERATOR))
SWITCH(ZoSharing, IsOn(ZO_SHARING))

#undef SWITCH

bool Feature::SmoothCountersAnimations() {
    // These platforms don't consult the record at all.
    if (PlatformHelper::IsWsaStandaloneOrEditor()) return true;
    const bool inBattle = Holder::AppGlobalState->AppState == AppState::Battle;
    // On the mobile platform a battle rules the animations out; otherwise the record decides.
    return !(PlatformHelper::IsWsaMobilePlatform() && inBattle) && IsOn(SMOOTH_COUNTERS_ANIMATIONS);
}

bool Feature::GoldOreGUI() {
    // The number found in the user's upgrades serves as the code of a configuration item, whose
    // level is compared below.
    const int32_t code = Holder::LibModel->Get("user", "upgrades", "40100");
    const Dictionary* center = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
    // An unknown item lets the GUI through, whereas a known item without a level counts as level
    // 0.
    return center == nullptr ||
           Utils::GetIntOrDefault(center, "level", 0) >= ConfigConstants::gold_ore_storage_cc_level;
}

// Asked at the start of every load: it must not change while assets are on their way.
bool Feature::PrewarmAssetsInParallel() {
    static std::optional<bool> answer;
    // This early false isn't stored, so the first call after loading still settles the answer for
    // the rest of the run.
    if (!IsLoaded()) return false;
    if (!answer) answer = IsOn("prewarm_assets_in_parallel");
    return *answer;
}

bool Feature::ShadowsEnabled(std::optional<int32_t> in_needCheckCCLvlOnBattle) {
    if (PlatformHelper::IsWsaMobilePlatform()) return false;
    // With the constant at 6, a level of 7 and the adjustments on mean no shadows. A level of 6,
    // or none, goes on to the SHADOWS record.
    if (in_needCheckCCLvlOnBattle && *in_needCheckCCLvlOnBattle > CC_LEVEL_TO_SHADOW_ADJUSTMENTS &&
        IsOn(SHADOW_ADJUSTMENTS)) {
        return false;
    }
    // The other record decides whether the limit of SHADOWS is ignored. It is read through IsOn,
    // so a performance limit of its own still applies to it.
    return FeatureAvailable(SHADOWS, false, IgnoreShadowPerformanceLimitEnabled());
}

} // namespace orvanta
