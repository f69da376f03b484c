#include "config/Feature.h"

#include "app/App.h"
#include "app/AppGlobalState.h"
#include "app/LaunchOptions.h"
#include "app/ServerCheckCached.h"
#include "app/StaticDependenciesHolder.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/BuildSettingsAsset.h"
#include "core/DictionaryUtils.h"
#include "core/PlatformHelper.h"
#include "core/StartSettings.h"
#include "core/zoLog.h"
#include "debug/Benchmark.h"
#include "engine/base/Strings.h"
#include "localisation/L10N.h"
#include "model/LibModel.h"
#include "model/LibProcessor.h"
#include "render/PerformanceMonitor.h"

namespace orvanta {
namespace {

using Holder = StaticDependenciesHolder;
using Utils = DictionaryUtils;

std::vector<std::string> ServersOf(std::string_view setting, std::vector<std::string> always) {
    for (const std::string& server : Strings::Split(StartSettings::Text(setting), ' ')) {
        if (!server.empty()) always.push_back(server);
    }
    return always;
}

ServerCheckCached& StageServers() {
    static ServerCheckCached check(
        ServersOf("stage_servers", {"http://127.0.0.1", "https://127.0.0.1", "http://localhost", "https://localhost",
                                    "http://192.168.", "https://192.168."}));
    return check;
}

ServerCheckCached& DevServers() {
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
    if (entry == nullptr) return resultIfNotExists;
    try {
        const int32_t limit = Utils::GetIntOrDefault(entry, "performance_limit", NO_PERFORMANCE_LIMIT);
        if (!ignorePerformanceLimit && IsTooSlow(limit)) return false;
        const int32_t version = Utils::GetIntOrDefault(entry, GetKey(), ALWAYS_DISABLED);
        return version != ALWAYS_DISABLED && Holder::BuildSettings->versionNumber >= version;
    } catch (...) {
        zoLog::Error(std::current_exception());
        return false;
    }
}

bool Feature::TestServer() {
    const std::string server = Holder::LaunchOptions->ServerUrl();
    return StageServers().Satisfied(server) || DevServers().Satisfied(server);
}

bool Feature::IsItStage(std::string_view serverUrl) {
    return StageServers().Satisfied(serverUrl);
}

void Feature::ResetIsItStageFlag() {
    StageServers().Reset();
    DevServers().Reset();
}

std::string_view Feature::Env() {
    return TestServer() ? "stage" : "prod";
}

std::string Feature::GetKey() {
    return NameOf(PlatformHelper::CurrentPlatformForFeatures()) + "_" + std::string(Env());
}

#define SWITCH(operation, ...)                                                                                         \
    bool Feature::operation() {                                                                                        \
        return __VA_ARGS__;                                                                                            \
    }

SWITCH(AsteroidsSelectActions, IsOn("asteroids_select_actions"))
SWITCH(CameraHalt, IsOn("camera_halt"))
SWITCH(CleanAudioClips, IsOn("clean_audio_clips"))
SWITCH(CleanWithAdditiveScene, IsOn("clean_with_additive_scene"))
SWITCH(CouponEnabled, IsOn("coupon_enabled") && !IsOn("coupon_disabled"))
SWITCH(DesktopUI, IsOn("desktop_ui"))
SWITCH(DisableFbAchievements, IsOn("disable_fb_achievements"))
SWITCH(DisableFbInvites, PlatformHelper::IsAmazon() || IsOn("disable_fb_invites"))
SWITCH(DontFilterInputByFontAvailableChars,
       IsOn("dont_filter_input_by_font_chars") || Strings::Lower(L10N::Localization()) == "ko")
SWITCH(EnableCinemaDirector, IsOn("enable_cinema_director"))
SWITCH(ExtendedSquadMemberRoles, IsOn("extended_squad_member_roles"))
SWITCH(FBInviteEnabled, IsOn("fb_invite_enabled"))
SWITCH(FilterNamesChars, IsOn("filter_names_chars"))
SWITCH(GaEnabled, FeatureAvailable("ga_enabled", true, false))
SWITCH(GoogleFeaturing, FeatureAvailable("google_featuring", PlatformHelper::IsAnyAndroid(), false))
SWITCH(IconHintBubble, IsOn("icon_hint_bubble"))
SWITCH(IgaWorksGui, IsOn("iga_works_gui"))
SWITCH(IgnoreShadowPerformanceLimitEnabled, IsOn("ignore_shadow_performance_limit"))
SWITCH(InventoryItems, TutorialIsOver() && IsOn("inventory_items"))
SWITCH(InviteToSquad, IsOn("invite_to_squad"))
SWITCH(LastTouchCheck, IsOn("last_touch_check"))
SWITCH(LeaveUnitsBodies, IsLoaded() && !TutorialIsOver())
SWITCH(MapObjectHighlightUnderMouse, IsLoaded() && IsOn("mapobject_highlight_under_mouse"))
SWITCH(OpenObjectsEffect, IsOn("open_objects_effect"))
SWITCH(OutbackHeight, IsLoaded() && IsOn("outback_height"))
SWITCH(RandomLoginName, FeatureAvailable("random_login_name", true, false))
SWITCH(RateMe, IsOn("rate_me"))
SWITCH(RecordScreen, IsOn("record_screen"))
SWITCH(RemoveAddressablesHandleOnNewObjectsRemove, IsOn("remove_adressables_handle_on_new_objects_remove"))
SWITCH(RestPoints, TutorialIsOver() && IsOn("rest_points"))
SWITCH(SFDebug, IsOn("sf_debug"))
SWITCH(SaveToPrefMutedPlayersInChat, IsOn("save_muted_players_in_chat"))
SWITCH(SaveToPrefMutedPlayersInSquadChat, IsOn("save_muted_players_in_squad_chat"))
SWITCH(TStoreClipboardEnabled, IsOn("tstore_clipboard"))
SWITCH(TelegramEnabled, IsOn("telegram"))
SWITCH(TranslatorItem, IsOn("translator_item"))
SWITCH(TutorialIntro, IsOn("tutorial_intro"))
SWITCH(TutorialLessRequests, IsLoaded() && !TutorialIsOver() && IsOn("tutorial_less_requests"))
SWITCH(UserProfile, IsOn("user_profile"))
SWITCH(WebplayerPushesGenerator, IsLoaded() && IsOn("webplayer_pushes_generator"))
SWITCH(ZoSharing, IsOn("zo_sharing"))

#undef SWITCH

bool Feature::SmoothCountersAnimations() {
    if (PlatformHelper::IsWsaStandaloneOrEditor()) return true;
    const bool inBattle = Holder::AppGlobalState->AppState == AppState::Battle;
    return !(PlatformHelper::IsWsaMobilePlatform() && inBattle) && IsOn("smooth_counters_animations");
}

bool Feature::GoldOreGUI() {
    const int32_t code = Holder::LibModel->Get("user", "upgrades", "40100");
    const Dictionary* center = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
    return center == nullptr ||
           Utils::GetIntOrDefault(center, "level", 0) >= ConfigConstants::gold_ore_storage_cc_level;
}

// Asked at the start of every load: it must not change while assets are on their way.
bool Feature::PrewarmAssetsInParallel() {
    static std::optional<bool> answer;
    if (!IsLoaded()) return false;
    if (!answer) answer = IsOn("prewarm_assets_in_parallel");
    return *answer;
}

bool Feature::ShadowsEnabled(std::optional<int32_t> in_needCheckCCLvlOnBattle) {
    if (PlatformHelper::IsWsaMobilePlatform()) return false;
    if (in_needCheckCCLvlOnBattle && *in_needCheckCCLvlOnBattle > CC_LEVEL_TO_SHADOW_ADJUSTMENTS &&
        IsOn("shadow_adjustments")) {
        return false;
    }
    return FeatureAvailable("shadows", false, IgnoreShadowPerformanceLimitEnabled());
}

} // namespace orvanta
