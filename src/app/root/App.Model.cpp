// How a response fills the world model and the player's record.
#include "app/root/App.h"
#include "app/managers/CrashReportHelper.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "debug/benchmarks/Benchmark.h"
#include "engine/base/Enums.h"
#include "features/squadevents/SquadEventHelper.h"
#include "model/world/LibModel.h"
#include "model/world/WorldMender.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/SocialHelpers.h"
#include "render/quality/DeviceFeatures.h"
#include "render/quality/PerformanceMonitor.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/Attack.h"
#include "sync/records/MatchMakingDebug.h"
#include "sync/records/SquadEvent.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadTournament.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "ui/forms/FormUtility.h"
#include "views/battle/BattleStatsHelper.h"

namespace orvanta {

// Copies a response into LibModel and UserInfo. FillModel sets the order: the worlds go first,
// because the preview flag, the delayed actions and the player's numbers depend on them, and
// ModelFilled comes last. Plain assignments overwrite the old value even when the response brings
// nothing, while values behind a check survive such a response. SystemOf lends a shared empty
// SystemResponse when there is none, so the Take methods need no null checks for it.
// FinishResponse calls FillSquadInfo too, so that one must also cope with responses that carry no
// world.
static const SystemResponse& SystemOf(const SyncData& response) {
    static const Ref<SystemResponse> nothing = New<SystemResponse>();
    return response.system ? *response.system : *nothing;
}

// The response must not be null. The state comes from the caller and not from AppGlobalState; it
// decides whether delayed actions are added and whether the squad level is refreshed.
void App::FillModel(Ref<SyncData> response, AppState state) {
    LibModel& model = *_s->LibModel;
    _s->CrashReportHelper->SetBattleOrReplayOrVisitMetadata(response.get());
    TakeWorlds(response);
    TakeSession(*response);
    TakeBattle(*response);
    TakeReplay(*response);
    TestCheckMode = response->check_replay_test;
    // TestCheckMode follows the response, but CheckMode is only switched on here: a later response
    // without the test leaves it on.
    if (TestCheckMode) _s->AppGlobalState->CheckMode = true;
    // Reads the world that TakeWorlds has just stored, or the earlier one if this response has
    // none.
    model.PreviewMode = model.world && (*model.world)["preview"].AsBool().value_or(false);
    // Commands may run here at once, so FillUserInfo further down reads the numbers they leave
    // behind.
    AddResponseDelayedActions(*response, state);
    if (response->attacks) model.SetAttacks(response->attacks);
    FillSquadInfo(response, state);
    TakeSquadWar(*response);
    // During a visit the numbers come from our_world. Without a visit, or while our_world is
    // missing, they come from world.
    FillUserInfo(*response, model.visit_world && model.our_world ? model.our_world : model.world);
    // A replay is left out unless it has a mission code, since its world need not be ours. With
    // DefenceBattleType set, our side is the opponent entry. FillUserInfo must have run by now,
    // because GetOurOnlineKey may return the user name it sets.
    if (response->world && (!model.HasReplay || model.MissionCode > 0)) {
        const Ref<Dictionary>& ours = model.DefenceBattleType ? response->opponent : response->world;
        model.CheckOnlineSection(GetOurOnlineKey(), ours.get(), false);
    }
    _s->PerformanceMonitor->LoadLastPerformanceStatus();
    DeviceFeatures::SetFeatures(response->perf_settings.get());
    const Ref<SyncData>& last = _s->AppGlobalState->LastResponse;
    if (last && last->remote_config) model.RemoteConfig = *last->remote_config;
    if (response->world) {
        // Has to follow FillUserInfo, whose results it passes on.
        _s->CrashReportHelper->SetUserMetadata(*_s->UserInfo, _analyticsPlatform);
        _s->SocialHelpers->ReportAllLeaderboards().Forget();
    }
    _s->BattleStatsHelper->Initialize();
    ModelFilled();
}

void App::TakeWorlds(const Ref<SyncData>& response) {
    LibModel& model = *_s->LibModel;
    const SystemResponse& system = SystemOf(*response);
    // Worlds are mended before the model takes hold of them, so OnUserWorldBecameAvailable already
    // meets the mended ones. Until the config is loaded they go in as they came.
    if (_s->ConfigLoader->ConfigLoaded()) {
        for (const Ref<Dictionary>& world : {response->world, response->opponent, response->visit_world})
            if (world) MendWorld(*world, _s->container.Get<ConfigQueryHelpers>());
    }
    // In a replay the attacker's world stands in for ours. As a pupil's it would show no button that leads home.
    if (response->world && response->opponent && model.TutorialCompleted()) CompleteTutorial(*response->world);
    // Without a world in the response, world and our_world keep their old values, unlike opponent
    // and visit_world at the end.
    if (response->world) {
        _lastResponseWithWorld = response;
        model.world = response->world;
        // A demo attacks one's own base.
        if (!system.demo_battle) model.our_world = response->world;
        OnUserWorldBecameAvailable();
    }
    if (response->debug) model.SetMatchMakingDebug(response->debug);
    if (response->matchmaking_stats_bag) model.MatchmakingStatsBag = response->matchmaking_stats_bag;
    if (response->visit_world)
        model.CheckOnlineSection(GlobalConstants::VISITING_FAKE_NAME, response->visit_world.get(), true);
    // Without an opponent this block leaves the last battle's values in place. A missing battle
    // type becomes the enum's zero value, a missing scan time 0.
    if (response->opponent) {
        _lastResponseWithOpponent = response;
        model.BattleType = system.battle_type.value_or(EBattleType{});
        model.DefenceBattleType = system.defence_battle_type;
        model.SquadWarId = system.squadwar_id;
        model.ScanStartedAt = system.scan_started_at.value_or(0);
        model.LastTopPlace = system.last_top_place;
        model.OpponentLastTopPlace = system.opponent_last_top_place;
    }
    // Set even when null: a response without an opponent or a visited world ends the battle or the
    // visit in the model. FillModel relies on that when it picks the world for the player's
    // numbers.
    model.opponent = response->opponent;
    model.visit_world = response->visit_world;
}

void App::TakeSession(const SyncData& response) {
    LibModel& model = *_s->LibModel;
    const SystemResponse& system = SystemOf(response);
    model.uid_token = response.uid_token;
    model.RubinCode = response.rubin_code;
    model.RubinHash = response.rubin_hash;
    model.SessionId = system.session_id;
    model.DownloadTime = system.download_time;
    // These three are kept when the new text is empty, so a response that leaves them out doesn't
    // wipe them.
    if (!system.zoid_url.empty()) model.ZoIdUrl = system.zoid_url;
    if (response.tokens && !response.tokens->zoid.empty()) model.ZoIdToken = response.tokens->zoid;
    if (!response.login_password.empty()) model.SFLoginPassword = response.login_password;
}

// Overwrites the whole group with or without an opponent, so a base response doesn't inherit bits
// of the last battle.
void App::TakeBattle(const SyncData& response) {
    LibModel& model = *_s->LibModel;
    const SystemResponse& system = SystemOf(response);
    model.AsteroidId = response.asteroid_id;
    model.MissionCode = response.mission_code;
    model.CampaignDefence = false;
    model.battle_trophies = response.battle_trophies;
    model.TournamentTrophies = response.tournament_trophies;
    model.OpponentUid = system.opponent_uid;
    model.OpponentIsBot = response.opponent_is_bot;
    model.OpponentWorldId = system.opponent_world_id;
    model.OpponentWorldCreatedAt = system.opponent_world_created_at;
    model.RevengeId = system.revenge_id;
    model.RevengeDay = system.revenge_day;
    model.DeployedUnits = response.deployed_units;
    model.DeployLogSize = response.deploy_log_size;
    model.BattleLog = response.battle_log;
    model.FullLog = response.full_replay;
    model.CameraWaypoints = response.camera_waypoints;
    // The old value is lost here, which is why ApplyBase reads it before the filling.
    model.DemoBattle = system.demo_battle;
    model.NeedBattleAction = response.replay_check_need_battle_action;
    model.BattleId = response.battle_id;
    model.BattleUid = response.battle_uid;
    model.ServerBattleId = response.server_battle_id;
}

void App::TakeReplay(const SyncData& response) {
    LibModel& model = *_s->LibModel;
    const SystemResponse& system = SystemOf(response);
    model.HasReplay = system.has_replay;
    // With an odd length, soldiers who stand still would keep the battle going for weeks.
    constexpr int32_t longestReplay = 600000; // milliseconds
    // The limit is ten minutes: a length of 95000 stays as it is, one of 3600000 becomes 600000.
    model.ReplayLength = std::min(system.replay_length, longestReplay);
    model.ReplayId = response.replay_id;
    model.ReplayAIVersion = response.replay_ai_version;
    model.ReplayAttackInfo = response.replay_attack_info;
    model.ReplayLostUnits = response.replay_attack_info_destroyed;
    model.ReplayIdent = response.replay_ident;
    model.ReplayFixedCollect = response.replay_fixed_collect;
    model.ReplayAttackerUid = response.replay_attacker_uid;
    model.ReplayDefenderUid = response.replay_defender_uid;
    model.ReplayAttackerName = response.replay_attacker_name;
    model.ReplayDefenderName = response.replay_defender_name;
    model.ReplayAttackerUserParams = response.replay_attacker_user_params;
    model.ReplayDefenderUserParams = response.replay_defender_user_params;
    model.ReplayDamagePercent = response.replay_damage_percent;
    // The names differ on the two sides: replay_attacker_fame is stored as the fame earned, while
    // the fame before the battle has a field of its own.
    model.ReplayAttackerEarnedFame = response.replay_attacker_fame;
    model.ReplayDefenderEarnedFame = response.replay_defender_fame;
    model.ReplayAttackerFameBeforeBattle = response.replay_attacker_fame_before_battle;
    model.ReplayDefenderFameBeforeBattle = response.replay_defender_fame_before_battle;
    model.ReplayAttackerLevel = response.replay_attacker_level;
    model.ReplayDefenderLevel = response.replay_defender_level;
    model.ReplayAttackerCCLevel = response.replay_attacker_cc_level;
    model.ReplayAttackerStats = response.replay_attacker_stats;
    model.ReplayMinerals = response.replay_minerals;
    model.ReplayUranium = response.replay_uranium;
    model.ReplayGoldOre = response.replay_gold_ore;
    model.ReplayEarnedMinerals = response.replay_attacker_minerals;
    model.ReplayEarnedUranium = response.replay_attacker_uranium;
    model.ReplayEarnedGoldOre = response.replay_attacker_gold_ore;
    model.ReplayEarnedCrystal = FormUtility::ConvertStringToCrystalType(response.replay_crystal);
    model.ReplayEarnedStars = response.replay_stars;
    model.ReplayDay = response.replay_day;
    model.ReplayAttackerSquadName = response.replay_attacker_squad_name;
    model.ReplayDefenderSquadName = response.replay_defender_squad_name;
    model.ReplayAttackerSquadBadge = response.replay_attacker_squad_badge;
    model.ReplayDefenderSquadBadge = response.replay_defender_squad_badge;
    model.ReplayAttackerSquadLevel = response.replay_attacker_squad_lvl;
    model.ReplayDefenderSquadLevel = response.replay_defender_squad_lvl;
}

void App::TakeSquadWar(const SyncData& response) {
    LibModel& model = *_s->LibModel;
    const SystemResponse& system = SystemOf(response);
    // squadTournament and squad_tournament are two different fields. The first brings the ids,
    // which stay as they are when it is missing; the second is handed on without a check.
    if (response.squadTournament) {
        model.SquadTournamentId = response.squadTournament->tournamentId;
        model.PreviousSquadTournamentId = response.squadTournament->previousTournamentId;
    }
    _s->SquadEventHelper->FillBestSquadsTournamentData(response.squad_tournament);
    model.IsSquadWarOpponent = system.squadwar_opponent;
    model.IsSquadWarVisit = response.visit_squadbase;
    // TakeWorlds has already set SquadWarId if there is an opponent. A visit to a squad base sets
    // it here; otherwise the old id stays.
    if (response.visit_squadbase) model.SquadWarId = system.squadwar_id;
}

void App::FillUserInfo(const SyncData& response, Ref<Dictionary> world) {
    UserInfo& user = *_s->UserInfo;
    const SystemResponse& system = SystemOf(response);
    user.SetUserName(system.name);
    user.userParams = system.user_params;
    user.visitUserName = system.visit_username;
    user.visitUserParams = system.visit_user_params;
    user.visitUserLevel = system.visit_userlevel;
    user.visitSquadBadge = system.visit_squad_badge;
    user.visitSquadName = system.visit_squad_name;
    user.visitSquadLevel = system.visit_squad_lvl;
    user.global_chat_banned = system.global_chat_banned;

    // Ties an int field of UserInfo, held as a pointer to member, to its part and key in the
    // world's User section.
    struct Number {
        int32_t UserInfo::*Field;
        std::string_view Part, Key;
    };
    using U = UserInfo;
    // A new number needs no more than a row here. Limits and resources share key names, so the
    // part matters: mineralsLimit reads minerals from limits, the field minerals reads it from
    // resources.
    static constexpr Number numbers[] = {
        {&U::mineralsLimit, "limits", "minerals"},
        {&U::uraniumLimit, "limits", "uranium"},
        {&U::goldOreLimit, "limits", "gold_ore"},
        {&U::larvaLimit, "limits", "larva"},
        {&U::buildersLimit, "limits", "builders"},
        {&U::minerals, "resources", "minerals"},
        {&U::uranium, "resources", "uranium"},
        {&U::gold_ore, "resources", "gold_ore"},
        {&U::larva, "resources", "larva"},
        {&U::energy, "resources", "energy"},
        {&U::spice, "resources", "spice"},
        {&U::builders, "resources", "builders"},
        {&U::experience, "stats", "exp"},
        {&U::level, "stats", "level"},
        {&U::fame, "stats", "fame"},
        {&U::win_attacks, "stats", "win_attacks"},
        {&U::entity_fr, "resources", "entity_fr"},
        {&U::entity_sh, "resources", "entity_sh"},
        {&U::entity_cr, "resources", "entity_cr"},
        {&U::impulse_fr, "resources", "impulse_fr"},
        {&U::impulse_sh, "resources", "impulse_sh"},
        {&U::impulse_cr, "resources", "impulse_cr"},
        {&U::spirit_fr, "resources", "spirit_fr"},
        {&U::spirit_sh, "resources", "spirit_sh"},
        {&U::spirit_cr, "resources", "spirit_cr"},
        {&U::shadow_fr, "resources", "shadow_fr"},
        {&U::shadow_sh, "resources", "shadow_sh"},
        {&U::shadow_cr, "resources", "shadow_cr"},
        {&U::statue_booster, "resources", "statue_booster"},
    };
    LibModel& model = *_s->LibModel;
    // The lookups go through ExecuteOnWorld because the given world may be our_world while
    // model.world is another.
    model.ExecuteOnWorld(std::move(world), [&user, &model] {
        for (const Number& number : numbers)
            user.*number.Field = model.Get(WorldSections::User, number.Part, number.Key);
    });
}

void App::FillSquadInfo(const Ref<SyncData>& response, AppState state) {
    LibModel& model = *_s->LibModel;
    const int32_t squadId = SystemOf(*response).squad_id;
    // The exchange must stay on the left: it stores the new id, and on the right a response with a
    // world would skip it. From squad 12 to 12 without a world gives false; from 12 to 0, or with
    // a world, true.
    const bool hasChanged = std::exchange(model.squadId, squadId) != squadId || response->world;
    if (response->squad_tournament) model.SetSquadsTournamentsData(response->squad_tournament);
    if (squadId == 0) ResetLastChatMessageTimestamp();
    FillSquadWarV2Info(*response);
    // Comes before the new squad data is stored, which it could otherwise wipe out.
    if (hasChanged) model.ResetOurSquadInfo();

    if (response->squad) model.m_ourSquadBasicInfo = response->squad;
    if (response->squads) model.SetSquads(response->squads);
    // New results replace the old ones, a world without results clears them, and other responses
    // leave them alone.
    if (response->squad_search_results) {
        model.SetSquadSearchResults(response->squad_search_results);
    } else if (response->world) {
        model.ResetSquadsSearchResults();
    }
    if (response->squad_search_results_random) model.SetSquadSearchResultsRandom(response->squad_search_results_random);
    // Uses the basic info stored a few lines above, so a squad that arrives with this response
    // counts. The lookup goes by text: id 42 is searched as "42".
    const Ref<SquadInfo>* ours = response->squads && model.m_ourSquadBasicInfo
                                     ? response->squads->Find(std::to_string(model.m_ourSquadBasicInfo->id))
                                     : nullptr;
    if (ours) {
        model.SetOurSquadInfo(*ours);
    } else if (model.OurSquadInfoLoadingState == LoadingStateEnum::LOADING && !model.OurSquadInfo()) {
        // The response has no entry for our squad, so the loading ends as empty instead of staying
        // in progress.
        model.OurSquadInfoLoadingState = LoadingStateEnum::EMPTY;
    }
    if (response->event_squads) model.SetSquadEventTournamentData(response->event_squads);
    if (response->event_journal) model.SetSquadTasksLogData(response->event_journal);
    // Replaced without a check, so events of an earlier response don't stay.
    model.SquadEvents = response->events;
    RefreshSquadLevelInWorld(state);
}

void App::FillSquadWarV2Info(const SyncData& response) {
    if (response.squad_war) _s->LibModel->SetSquadWar(response.squad_war);
}

// Without a squad the level is 0. The action runs only on a difference: with 3 in the model and 4
// in the squad it runs with 4, with 4 and 4 nothing happens. Outside Builder, in a benchmark and
// while a replay streams, the level is left alone.
void App::RefreshSquadLevelInWorld(AppState state) {
    const LibModel& model = *_s->LibModel;
    if (state != AppState::Builder || Benchmark::RUNNING_IN_BENCHMARK_MODE || model.StreamingReplay) return;
    const int32_t level = model.m_ourSquadBasicInfo ? model.m_ourSquadBasicInfo->lvl : 0;
    if (_s->LibModel->GetSquadLevelInModel() != level) SetSquadLevelAction::ExecuteAction(level);
}

void App::ResetLastChatMessageTimestamp() {
    _s->PlayerPrefsManager->SetInt(GlobalConstants::CHAT_LAST_MSG_TIMESTAMP_KEY, 0);
}

// Below server API version 1 the key is the unique identifier, from 1 on the user name, which
// FillUserInfo has to set first.
std::string App::GetOurOnlineKey() const {
    return _s->AppGlobalState->ServerApiVersion() < 1 ? _s->UserInfo->uniqueIdentifier() : _s->UserInfo->userName();
}

} // namespace orvanta
