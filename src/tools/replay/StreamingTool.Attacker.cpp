/*
 * Sends the player's own running battle to those who watch it. AddSubscriber and the watched ident
 * decide who counts as a watcher, and UpdateReplay sends them what has changed since the previous
 * update. All of its state is static, so it outlives any one battle until
 * ClearSubscribersAndAllData resets it.
 */
#include "tools/replay/StreamingTool.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameInstantReplay.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/BattleActions.h"
#include "sync/records/SquadTournament.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static std::vector<Halvex::UserName> WatchersBut(std::string_view name = {}) {
    std::vector<Halvex::UserName> watchers;
    for (const std::string& watcher : StreamingTool::Subscribers())
        if (watcher != name) watchers.emplace_back(watcher);
    return watchers;
}

// The ident has to match the battle that the online state lists for this player as attacker in the
// given section. No such battle counts as a mismatch, and the warning tells the two cases apart.
bool StreamingTool::IdentIsOk(std::string_view ident, bool squadwar, bool campaign) {
    const Ref<InstantReplayData> battle = OnlineStateManager::Instance().GetInstantReplaySubscribeData(
        Holder::UserInfo->userName(), Holder::UserInfo->uniqueIdentifier(),
        OnlineStateManager::GetLiveBattleSection(squadwar, /*attacker=*/true, campaign));
    if (battle && battle->Ident == ident) return true;
    zoLog::Warn("StreamingTool",
                battle ? Format("Idents mismatch. Ident from online = {0} subscriber ident = {1}", battle->Ident, ident)
                       : "LiveBattleData is null");
    return false;
}

// The ident is stored before the early return, so a watcher who is already listed still renews it.
// The event fires only for a name that is really added.
void StreamingTool::AddSubscriber(const std::string& name, std::string ident) {
    _watchedIdent = std::move(ident);
    if (HasSubscriber(name) || Holder::UserInfo->CheckOurNameOrUid(name)) return;
    _subscribers.push_back(name);
    SubscribersAddedEvent();
}

bool StreamingTool::IsFromWatcher(const Halvex::InstantReplayBattleMessageData& data) {
    return HasSubscriber(data.FromUser.ToString()) && data.Ident.ToString() == _watchedIdent;
}

// True only for a player's first help. The code plays no part, so a second unit from the same
// player is refused too.
bool StreamingTool::UseInvasionHelpFromPlayer(const std::string& from, int32_t) {
    if (std::ranges::count(_helpReceivedFromPlayers, from) > 0) return false;
    _helpReceivedFromPlayers.push_back(from);
    return true;
}

void StreamingTool::ClearSubscribersAndAllData() {
    _subscribers.clear();
    _helpReceivedFromPlayers.clear();
    _watchedIdent.clear();
    _lastWaypoint.reset();
    _lastUpdateTs = _lastUpdateDeploysCounter = 0;
    _squadWasDeployed = _retreatWas = false;
}

// Works on a copy without the hit point, and leaves out the sender, who would otherwise get his
// own emoticon back.
void StreamingTool::BroadcastEmoticon(const Halvex::InstantReplayBattleMessageData& data) {
    Halvex::InstantReplayBattleMessageData relayed = data;
    relayed.Hit.reset();
    Holder::HalvexGameInstantReplay->SendInBattleMessage(WatchersBut(data.FromUser.ToString()), relayed).Forget();
}

// With nobody watching it returns before _lastUpdateTs moves, so the next update sent covers the
// whole gap.
void StreamingTool::UpdateReplay(int64_t battleLength) {
    if (_subscribers.empty() || Holder::AppGlobalState->AppState != AppState::Battle) return;
    const LibModel& model = *Holder::LibModel;
    const BattleMapView* view = Holder::AppViews->BattleMapView();
    if (!view || model.CampaignDefence) return;

    const auto log = New<Dictionary>();
    // Takes the previous length and stores the new one in a single step. If the last update was at
    // 5000 and this one is at 7000, the log starts from 5000 and the next from 7000.
    const int32_t since = int32_t(std::exchange(_lastUpdateTs, battleLength));
    BattleUpdateData update;
    update.new_deploy_log_size = BattleActionBase::AddDeployedUnits(*log, since, /*deployOnly=*/true);
    update.new_deploy_log_size += BattleActionBase::AddCampaignInvasionPerkDeploy(*log, since);
    // The squad's deploy and the retreat are each added once per battle. They enter the log but
    // not new_deploy_log_size.
    if (!_squadWasDeployed) _squadWasDeployed = BattleActionBase::AddSquadDeploy(*log) != 0;
    if (view->RetreatAt() > 0 && !std::exchange(_retreatWas, true))
        BattleActionBase::AddRetreatAt(*log, view->RetreatAt());
    update.new_deploy_log = DictionaryUtils::ToZoJson(log);
    // The running total lets a watcher notice a gap: after 12 deploys, an update with 3 new ones
    // says 15.
    update.deploy_log_size = _lastUpdateDeploysCounter += update.new_deploy_log_size;
    update.replay_length = int32_t(battleLength);
    update.full_log = view->BattleEnded() || _retreatWas;
    update.replay_fixed_collect = view->ViewHelper->TimeForCollect;
    update.is_squadwar = view->IsSquadWarOpponent();
    update.fame = view->Fame;
    if (model.TournamentTrophies) update.tournament_score = model.TournamentTrophies->GetTournamentScore(view->Stars);
    const Waypoint camera = CameraPlayer::GetCurrentWaypoint(*Holder::GameCamera);
    // The camera is sent only when it differs from the last one sent, and not with the full log.
    if (!update.full_log && !(_lastWaypoint && _lastWaypoint->Equals(camera))) {
        _lastWaypoint = camera;
        update.waypoint = camera.ToData();
    }
    Holder::HalvexGameInstantReplay->SendUpdateReplay(update, WatchersBut()).Forget();
}

} // namespace orvanta
