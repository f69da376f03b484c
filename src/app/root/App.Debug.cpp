// Responses that no server sent: the way home without a request, missions of the tutorial, previews, demos, replay
// checks.
#include "app/root/App.h"
#include "app/managers/BlurScreenManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "app/root/AppViews.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/ObjectCopy.h"
#include "core/log/zoLog.h"
#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "model/world/WorldHelper.h"
#include "scripting/tutorial/DemoReplayData.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

// One("a", 1) gives the dictionary {"a": 1}.
static Ref<Dictionary> One(std::string_view key, Value value) {
    const Ref<Dictionary> made = New<Dictionary>();
    made->Set(key, std::move(value));
    return made;
}

// Makes a new record on each call, so callers can set has_replay or battle_type without changing
// the last response. Configs and session come from that response if there is one, the squad from
// the model.
Ref<SystemResponse> App::SyntheticSystem() const {
    const Ref<SyncData>& last = _s->AppGlobalState->LastResponse;
    const Ref<SystemResponse> system = New<SystemResponse>();
    if (last && last->system) {
        system->configs = last->system->configs;
        system->session_id = last->system->session_id;
    }
    const LibModel& model = *_s->LibModel;
    system->squad_id = model.squadId;
    if (model.m_ourSquadBasicInfo) system->visit_squad_badge = model.m_ourSquadBasicInfo->badge;
    return system;
}

void App::ReReceiveLastResponse(bool lastNeedWorld, bool lastOpponent) {
    // The world response wins when both flags are set. A response that is asked for but was never
    // stored is passed over silently, and the last response is played instead.
    if (lastNeedWorld && _lastResponseWithWorld) {
        // The commands in the queue are newer than this world.
        _clearQueueWhenWorldInResponse = false;
        return OnResponse(_lastResponseWithWorld, EQueueState::Waiting).Forget();
    }
    const bool useOpponent = lastOpponent && _lastResponseWithOpponent;
    OnResponse(useOpponent ? _lastResponseWithOpponent : _s->AppGlobalState->LastResponse, EQueueState::Waiting)
        .Forget();
}

// Changes the stored response itself: whoever receives it again later comes home, too.
void App::CreateResponseWithOurWorld() {
    if (!_lastResponseWithWorld) return;
    SyncData& response = *_lastResponseWithWorld;
    // Has to come before the lines below: it tests has_replay, which is cleared next, and changes
    // the old world, which is then replaced.
    if (response.system && response.system->has_replay && response.world) response.world->Remove("army");
    if (response.system) {
        response.system->has_replay = false;
        response.system->download_time = _s->SyncQueue->ServerTime();
    }
    response.opponent = nullptr;
    response.visit_world = nullptr;
    // The model's own dictionary and no copy, so later changes to our_world show in this response
    // too.
    response.world = _s->LibModel->our_world;
    response.uid_token = _s->LibModel->uid_token;
}

// Prepares a response but does not play it: it is stored where ReReceiveLastResponse finds it when
// asked for the opponent.
void App::CreateResponseWithOpponent(const std::string& tutorialMission, int32_t asteroidId, Ref<Dictionary> opponent) {
    if (!_lastResponseWithWorld || !_lastResponseWithWorld->system) {
        zoLog::Error(this, "CreateResponseWithOpponent without any response");
        // With no system record to build on, the world is requested from the server, and a stored
        // opponent response stays as it was.
        return SendNeedWorldRequest(false, false).Forget();
    }
    const Ref<SyncData> response = New<SyncData>();
    response->system = _lastResponseWithWorld->system; // the same one, changed
    SystemResponse& system = *response->system;
    // RunDemoReplay may have left this flag set on the same shared record.
    system.demo_battle = false;
    system.download_time = _s->SyncQueue->ServerTime();
    // Mission "5" gives "name_mission_5", "campaign_5" and mission_code 5. Text that is no number
    // still forms the names, but its code is 0.
    system.visit_username = "name_mission_" + tutorialMission;
    system.opponent_uid = "campaign_" + tutorialMission;
    system.opponent_world_id = 1;
    system.opponent_world_created_at = 0;
    response->opponent = std::move(opponent);
    response->opponent_is_bot = false;
    response->asteroid_id = asteroidId;
    response->mission_code = Strings::ParseInt(tutorialMission).value_or(0);
    response->uid_token = _s->LibModel->uid_token;
    _lastResponseWithOpponent = response;
    _s->LibModel->ResponseWithOpponent = response;
}

Task<> App::AttackYourself(Callback<void(Ref<SyncData>)> callback) {
    // The world is handed over before PlayDebugBattle switches model.world back to our_world, so
    // during a visit the visited world is the one attacked.
    return PlayDebugBattle(_s->LibModel->world, std::move(callback));
}

Task<> App::PlayDebugBattle(Ref<Dictionary> defender, Callback<void(Ref<SyncData>)> callback) {
    const Ref<SyncData> response = New<SyncData>();
    response->system = SyntheticSystem();
    // A deep copy, because the defender may be the very dictionary that model.world or our_world
    // holds, and the battle needs a tree of its own.
    response->opponent = ObjectCopy::DeepCloneViaJsonOnlyDictionaryStringObject(defender.get());
    LibModel& model = *_s->LibModel;
    response->uid_token = model.uid_token;
    if (model.visit_world) model.world = model.our_world; // The player attacks, and not his host.
    model.TestBattle = true;
    // The caller sees the response before it is played and can still change it, as both hold the
    // same object.
    callback(response);
    return OnResponse(response, EQueueState::Waiting);
}

void App::PreviewLand(const std::string& landSkinId) {
    LibModel& model = *_s->LibModel;
    // The skin goes into a copy, so the player's own world keeps the one it has. If the copy has
    // no user entry, the preview runs with the skin unchanged.
    const Ref<Dictionary> copy = ObjectCopy::DeepCloneViaJsonOnlyDictionaryStringObject(model.world.get());
    if (Dictionary* user = (*copy)["user"].AsDictionary()) {
        // Replaces the whole entry, so the previewed skin is the only one in it.
        user->Set("asteroid_skin", One(landSkinId, 1));
    }
    _s->BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, true, false);
    _s->AppViews->DisableViews();
    // Both now point to the copy, while our_world is left alone. That is where
    // CreateResponseWithOurWorld and PlayDebugBattle find the player's base again.
    model.world = model.visit_world = copy;
    _s->AppGlobalState->AppState = AppState::Visit;
    _s->AppViews->InitLandPreview(CreateTokenForView()).Forget();
}

void App::RunDemoReplay(const DemoReplayData& data) {
    // Without a stored response the call ends quietly; unlike CreateResponseWithOpponent it
    // requests nothing.
    if (!_lastResponseWithWorld || !_lastResponseWithWorld->system) return;
    LibModel& model = *_s->LibModel;
    const Ref<Dictionary> deployed = data.ToReplayData();
    const Ref<SyncData> response = New<SyncData>();
    response->system = _lastResponseWithWorld->system; // the same one, changed
    SystemResponse& system = *response->system;
    system.demo_battle = true;
    system.has_replay = true;
    system.replay_length = data.Length;
    system.download_time = _s->SyncQueue->ServerTime();
    system.opponent_world_id = 1;
    system.opponent_world_created_at = 0;
    response->opponent_is_bot = false;
    // The player's base serves twice: a copy of it is the defender, and the attacker's world is
    // made from it and the deployed units.
    response->opponent = ObjectCopy::DeepCloneViaJsonOnlyDictionaryStringObject(model.our_world.get());
    response->world = WorldHelper::CreateAttackerWorldForDemoReplay(model.our_world, deployed);
    response->deployed_units = deployed;
    response->uid_token = model.uid_token;
    OnResponse(response, EQueueState::Waiting).Forget();
}

// Plays a given deploy log against a copy of the model's current opponent. The battle's recorded
// results travel along in the replay fields, and check_replay_test marks the response as a check.
Task<> App::RunCurrentBattleInCheckerMode(CheckedBattle battle) {
    zoLog::Info(this, "Starting battle in checker mode");
    if (!battle.DeployLog) {
        zoLog::Warn(this, "No deploy log - doing nothing");
        // Leaves before a response is made, so model and views stay untouched.
        return {};
    }
    const LibModel& model = *_s->LibModel;
    const Ref<SyncData> response = New<SyncData>();
    response->replay_attack_info_destroyed = battle.AttackInfoDestroyed;
    response->replay_attack_info = battle.AttackInfo;
    response->replay_fixed_collect = battle.FixedCollect;
    response->replay_crystal = battle.Crystal;
    response->replay_stars = battle.Stars;
    response->replay_attacker_minerals = battle.AttackerMinerals;
    response->replay_attacker_uranium = battle.AttackerUranium;
    response->replay_attacker_gold_ore = battle.AttackerGoldOre;
    response->battle_log = battle.BattleLog;
    response->deployed_units = battle.DeployLog->Copy();
    response->check_replay_test = true;
    // The AI version is that of the running build; the battle record does not supply it.
    response->replay_ai_version = _s->BuildSettingsAsset->aiVersion;
    response->system = SyntheticSystem();
    // The system record is new, so these settings do not reach the last response.
    response->system->has_replay = true;
    response->system->replay_length = battle.ReplayLength;
    response->system->battle_type = model.BattleType;
    response->opponent = ObjectCopy::DeepCloneViaJsonOnlyDictionaryStringObject(model.opponent.get());
    response->uid_token = model.uid_token;
    return OnResponse(response, EQueueState::Waiting);
}

// Enters a battle without going through OnResponse, so it does those steps itself. The views are
// disabled and the screen covered first, and the model is filled before the battle view is
// created.
Task<Handle<BattleMapView>> App::LoadViewForSimulateBattle(Ref<SyncData> response, CancellationToken token) {
    _s->AppViews->DisableViews();
    _s->BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, false, false);
    _s->AppViews->ResetTimers();
    FillModel(response, AppState::Battle);
    zoLog::Info(this, "Loading test battle scene");
    EnterBattle();
    const Handle<BattleMapView> battle = co_await _s->AppViews->InitBattleView(token);
    // The view may be missing after the wait; the empty handle then goes back to the caller, who
    // has to check it.
    if (battle) co_await battle->PrepareFirstTool(token); // The battle begins with it.
    co_return battle;
}

void App::SetWaypointsFromLastResponseWithOpponent() {
    // Without a stored opponent response the model keeps the waypoints it has.
    if (_lastResponseWithOpponent) _s->LibModel->CameraWaypoints = _lastResponseWithOpponent->camera_waypoints;
}

} // namespace orvanta
