/*
 * Loads squads with their members and wars by two separate paths, one for the player's own squad
 * and one for another squad. The own path runs as a cancellable task: it sends an action if
 * needed, polls the world until its state says loaded or the time is up, adds the war and raises
 * SquadDataLoadingComplete. The other path keeps one pending request in _requestParams, waits for
 * SquadInfoReceivedSignal and hands the result to the request's callback. Both meet in
 * RequestSquadWarInfoAndUpdateSquadInfo, which asks the hub for the war and writes it into a
 * SquadInfo record.
 */
#include "features/squad/SquadDataLoaderHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/SquadSignals.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Application.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/SquadWarMessages.h"
#include "sync/commands/SquadActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SyncData.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Loader = SquadDataLoaderHelper;

static constexpr const char* tag = "SquadDataLoaderHelper";

// ---- Our own squad

void SquadDataLoaderHelper::GetSquadInfo(bool force, std::optional<int32_t> squadWarId) {
    // A plain call during a running load adds nothing, and its squadWarId is dropped: the event of
    // the running load has to serve this caller too.
    if (_loading.IsRunning() && !force) return;
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    if (!home) return SquadDataLoadingComplete();
    // _newest outlives the load, so LoadOurs can tell a token cancelled by Release, which is still
    // the newest, from one replaced by a later load.
    const CancellationToken token = _newest = _loading.Restart();
    LibModel& model = *Holder::LibModel;
    const Ref<SquadInfo> known = model.OurSquadInfo();
    const bool isMissing = model.OurSquadInfoLoadingState == LoadingStateEnum::EMPTY || !known || known->Dirty;
    if (model.OurSquadBasicInfo() && (force || isMissing)) {
        zoLog::Debug(tag, "Our squad info was not loaded. Loading");
        // Must leave LOADED before the action runs: WaitForOurSquadInfo ends on that state, and a
        // forced reload would otherwise be over at once with the old record.
        model.OurSquadInfoLoadingState = LoadingStateEnum::LOADING;
        const MapObject* squad = home->FindSquad();
        if (!squad) {
            _loading.End(token);
            return SquadDataLoadingComplete();
        }
        New<SquadsGetInfoAction>(squad->Code(), squad->State(), squad->ObjectId(), model.squadId)->RealRun();
    }
    LoadOurs(token, squadWarId).Forget();
}

Task<> SquadDataLoaderHelper::LoadOurs(CancellationToken token, std::optional<int32_t> squadWarId) {
    co_await WaitForOurSquadInfo(token, squadWarId);
    // The record may be half filled. When another load has begun since, it is that one's.
    if (token.IsCancelled() && token == _newest) Holder::LibModel->ResetOurSquadDetailedInfo();
    _loading.End(token);
    SquadDataLoadingComplete();
}

Task<> SquadDataLoaderHelper::WaitForOurSquadInfo(CancellationToken token, std::optional<int32_t> squadWarId) {
    const LibModel& model = *Holder::LibModel;
    // Linked to token, so Release and the time limit both end the wait, while token itself stays
    // uncancelled when only the time has run out.
    const CancellationSource timeOut = CancellationSource::Create({token});
    timeOut.CancelAfter(TimeOut, TimeKind::Real);
    const auto isOver = [] {
        const LibModel& world = *Holder::LibModel;
        return !world.IsInSquad() || world.OurSquadInfoLoadingState == LoadingStateEnum::LOADED;
    };
    co_await Frame::Until(isOver, timeOut.Token()).Quietly();
    // Asks token and not the linked one: after a timeout the method goes on, and a record that is
    // already there still gets its war.
    if (token.IsCancelled()) co_return zoLog::Warn(tag, "WaitForOurSquadInfo canceled!");
    if (!model.OurSquadInfo()) {
        if (model.IsInSquad()) zoLog::Warn(tag, "StaticDependenciesHolder.LibModel.OurSquadInfo is null");
        co_return;
    }
    if (!co_await UpdateSquadWarInfo(token, squadWarId)) zoLog::Warn(tag, "UpdateSquadWarInfo canceled!");
}

// Returns false only if the hub request was cancelled. Having nothing to ask for counts as
// success, be it for lack of a record or of a known war.
Task<bool> SquadDataLoaderHelper::UpdateSquadWarInfo(CancellationToken token, std::optional<int32_t> squadWarId) {
    const LibModel& model = *Holder::LibModel;
    const Ref<SquadWarResponse> war = model.SquadWar();
    if (ConfigConstants::squad_war_version == 1 || !model.OurSquadInfo() || !war) co_return true;
    // The caller's id comes first, then the running war, then the last one. With none given, a
    // current war 12 and a last war 11, it asks for 12; without a current war, for 11.
    if (!squadWarId && war->current) squadWarId = war->current->id;
    if (!squadWarId && war->last) squadWarId = war->last->id;
    if (!squadWarId) {
        zoLog::Warn(tag, "UpdateSquadWarInfo: SquadWarId is null");
        co_return true;
    }
    co_return co_await RequestSquadWarInfoAndUpdateSquadInfo(model.squadId, *squadWarId, token, nullptr, false);
}

void SquadDataLoaderHelper::Release() {
    // LoadOurs does the rest when its wait ends: the token is cancelled and still the newest, so
    // it drops the detailed record and raises the event. A pending request for another squad is
    // not touched.
    _loading.Cancel();
}

// ---- Another squad

std::string SquadDataLoaderHelper::GetSquadInfoData::ToString() const {
    return Json::Write(Ref(New<Dictionary>(Dictionary{{"CommandCenterObjectId", CommandCenterObjectId},
                                                      {"SquadId", SquadId},
                                                      {"SquadWarId", SquadWarId.value_or(0)},
                                                      {"TournamentId", TournamentId.value_or(0)},
                                                      {"HallOfFameInfo", HallOfFameInfo}})));
}

void SquadDataLoaderHelper::GetSquadInfo(GetSquadInfoData requestParams) {
    zoLog::Debug(tag, "GetSquadInfo called, requestParams: " + requestParams.ToString());
    // Only one request can be pending. The earlier caller gets its callback now, with no squad,
    // instead of never.
    if (_requestParams) {
        zoLog::Warn(tag, "GetSquadInfo called before previous request completed");
        Answer(nullptr, {});
    }
    _requestParams = std::move(requestParams);
    // The subscription outlives each request, so it is taken off first; two calls in a row still
    // leave one handler.
    Holder::Signals->TryUnsubscribe<SquadInfoReceivedSignal>(this, &Loader::OnSquadInfoReceived);
    Holder::Signals->Subscribe<SquadInfoReceivedSignal>(this, &Loader::OnSquadInfoReceived);
    const GetSquadInfoData& wanted = *_requestParams;
    if (wanted.CommandCenterObjectId == 0 || wanted.SquadId == 0) {
        zoLog::Error(tag, "GetSquadInfo -> no valid requestParams");
        return Answer(nullptr, {});
    }
    const auto action =
        New<SquadsGetInfoAction>(ActionBase::GlobalCode, ActionBase::AnyState, wanted.CommandCenterObjectId,
                                 wanted.SquadId, wanted.TournamentId, wanted.HallOfFameInfo);
    if (!action->ExecuteAction()) {
        zoLog::Error(tag, "GetSquadInfo -> !action.ExecuteAction(), error: " + action->Result);
        return Answer(nullptr, {});
    }
    // The result comes by signal, not as a return value. Until then _requestParams keeps the
    // request, and no time limit runs on it, unlike for our own squad.
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    Holder::SyncQueue->SendAllRequestsImmediately();
}

// Needs a pending request. It is moved out and cleared before the callback runs, so the callback
// may start a new request without having it wiped here. The number is the squad's id when no squad
// was found, the tournament's id when one was, and empty for a refused or replaced request.
void SquadDataLoaderHelper::Answer(const Ref<SquadInfo>& squad, std::optional<int32_t> number) {
    const GetSquadInfoData request = std::move(*_requestParams);
    _requestParams.reset();
    if (request.CompletedCallback) request.CompletedCallback(squad, number);
}

void SquadDataLoaderHelper::OnSquadInfoReceived(const SquadInfoReceivedSignal& signal) {
    if (!_requestParams) return;
    const std::string id = std::to_string(_requestParams->SquadId);
    const Ref<SquadInfo>* found = signal.Squads.Find(id);
    if (!found && signal.Squads.Count() > 0) return; // It answers an earlier question.
    if (!found || !*found) return Answer(nullptr, _requestParams->SquadId);
    // found points into signal.Squads, so the reference has to be copied before Remove takes the
    // entry away.
    const Ref<SquadInfo> squad = *found;
    if (_requestParams->DontCashSquadInfo) signal.Squads.Remove(id);
    if (!_requestParams->SquadWarId) return Answer(squad, _requestParams->TournamentId);
    // Clearing the slot before the war is fetched lets a new request begin meanwhile; this one
    // lives on in the task's own parameters and gets its own answer.
    GetSquadInfoData request = std::move(*_requestParams);
    _requestParams.reset();
    Complete(std::move(request), squad).Forget();
}

Task<> SquadDataLoaderHelper::Complete(GetSquadInfoData request, Ref<SquadInfo> squad) {
    // Only a cancelled war request costs the caller the squad. If the hub answers with an error
    // the result is still true, and the squad is handed over without war data from this call.
    const bool isDone = co_await RequestSquadWarInfoAndUpdateSquadInfo(request.SquadId, *request.SquadWarId, {}, squad,
                                                                       request.ControlSquadMembersCountBuySquadWarInfo);
    if (request.CompletedCallback) request.CompletedCallback(isDone ? squad : nullptr, request.TournamentId);
}

// ---- Wars

Task<bool> SquadDataLoaderHelper::RequestSquadWarInfoAndUpdateSquadInfo(int32_t squadId, int32_t squadWarId,
                                                                        CancellationToken cancellation,
                                                                        Ref<SquadInfo> squadInfo,
                                                                        bool controlSquadMembersCountBuySquadWarInfo) {
    const auto result = co_await Holder::HalvexSafeHub->GetSquadWarInfo(Halvex::SquadWarId(squadWarId),
                                                                        Halvex::SquadId(squadId), cancellation);
    if (cancellation.IsCancelled()) {
        zoLog::Warn(tag, "UpdateSquadWarInfo: HalvexSafeHub.GetSquadWarInfo canceled!");
        co_return false;
    }
    if (result.IsError()) {
        zoLog::Error(tag, "Error downloading SquadWarInfo", result.GetError());
        co_return true;
    }
    zoLog::Debug(tag, "Successfully downloaded SquadWarInfo");
    // Read after the wait, because our record may have been replaced or dropped meanwhile. It can
    // be null, which FillSquadWarInSquadInfo accepts and this method checks again below.
    const Ref<SquadInfo> target = squadInfo ? squadInfo : Holder::LibModel->OurSquadInfo();
    FillSquadWarInSquadInfo(result.GetValue(), target.get(), squadWarId, controlSquadMembersCountBuySquadWarInfo);
    if (!target) co_return true;
    for (const SquadInfo::WarMembers* side : {&target->squad_war, &target->squad_war_enemy}) {
        for (const Ref<SquadWarMember>& member : *side) member->SquadInfo = target.get();
    }
    co_return true;
}

void SquadDataLoaderHelper::FillSquadWarInSquadInfo(const Halvex::SquadWarResponse& squadWarResponse,
                                                    SquadInfo* squadInfo, int32_t squadWarId,
                                                    bool controlSquadMembersCountBuySquadWarInfo) {
    using Halvex::SquadWarSquadStatus;
    if (!squadInfo) return zoLog::Warn(tag, "squadInfo == null is null");
    squadInfo->squad_war_id = squadWarId;
    const Ref<SquadWarResponse> wars = Holder::LibModel->SquadWar();
    // Any war other than the current one gets an override of the visual state. With war 12
    // running, loading 11 sets it and loading 12 leaves it reset.
    const bool isCurrent = wars && wars->current && wars->current->id == squadWarId;
    squadInfo->OverridenVisualState.reset();
    if (!isCurrent) {
        squadInfo->OverridenVisualState =
            Holder::SquadWarHelper->GetVisualStateForNotCurrentSquadWar(squadWarResponse, SquadWarVisualStates::None);
    }
    const bool hasNoEnemy = squadWarResponse.Status != SquadWarSquadStatus::AtWar;
    if (hasNoEnemy) {
        ResetAttacksInfo(*squadInfo);
        zoLog::Warn(tag, Format("Your squad not at war, status: {0}", WriteField(squadWarResponse.Status)));
    }
    const Halvex::SquadWarSquad ours = squadWarResponse.OurSquad.value_or(Halvex::SquadWarSquad());
    Halvex::SquadWarSquad enemy;
    if (!hasNoEnemy && squadWarResponse.EnemySquad) enemy = *squadWarResponse.EnemySquad;

    squadInfo->SquadWarResultsProcessed = squadWarResponse.ResultsProcessed;
    FillSquadInSquadInfo(ours, *squadInfo);
    squadInfo->enemy_squad = New<SquadInfo>();
    FillSquadInSquadInfo(enemy, *squadInfo->enemy_squad);
    const int32_t id = ours.Id.AsPrimitive(), enemyId = enemy.Id.AsPrimitive();
    // FillMembersInSquadInfo only appends, so without clearing, a second load would list each
    // member twice.
    squadInfo->squad_war.clear();
    squadInfo->squad_war_enemy.clear();
    // The ids swap places for the other side: with ours 5 and the enemy 9, squad_war gets 5
    // against 9 and squad_war_enemy 9 against 5.
    FillMembersInSquadInfo(ours, squadInfo->squad_war, id, enemyId);
    FillMembersInSquadInfo(enemy, squadInfo->squad_war_enemy, enemyId, id);
    // Our own squad's record knows all its members, also those who do not fight.
    if (controlSquadMembersCountBuySquadWarInfo)
        squadInfo->enemy_squad->members_count = static_cast<int32_t>(squadInfo->squad_war_enemy.size());
    SessionRecords::SortSquadWarMembers(squadInfo->squad_war);
    SessionRecords::SortSquadWarMembers(squadInfo->squad_war_enemy);
}

// Serves both sides. A squad without a badge sets the target's badge to null, so an old one does
// not linger, and members_count is left alone for the caller.
void SquadDataLoaderHelper::FillSquadInSquadInfo(const Halvex::SquadWarSquad& squad, SquadInfo& target) {
    target.id = squad.Id.AsPrimitive();
    target.name = squad.Name.ToString();
    target.lvl = squad.Level.AsPrimitive();
    target.total_fame = squad.Fame.AsPrimitive();
    target.exp = squad.Exp.AsPrimitive();
    target.badge = squad.Badge ? New<Badge>(*squad.Badge) : nullptr;
    target.SquadWarHealth = squad.Health;
    target.SquadWarDamage = squad.Damage;
    target.SquadWarStars = squad.Stars;
    target.SquadWarExp = squad.ExpWar;
    target.SquadWarStatus = squad.Status;
}

void SquadDataLoaderHelper::FillMembersInSquadInfo(const Halvex::SquadWarSquad& squad, WarMembers& target,
                                                   int32_t squadId, int32_t enemySquadId) {
    if (!squad.Members) return;
    for (const Halvex::SquadWarSquadMember& from : *squad.Members) {
        const auto member = New<SquadWarMember>();
        member->uid = member->name = member->attacker_uid = from.Name.ToString();
        member->attacks_count = from.AttacksCount;
        member->cc_level = from.CCLevel.AsPrimitive();
        member->level = from.Level.AsPrimitive();
        member->fame = from.Fame.AsPrimitive();
        member->type = static_cast<int32_t>(from.Role);
        member->sort_id = from.SortId;
        member->in_squad = from.InSquad;
        member->HealthDefence = from.Health.AsPrimitive();
        member->DamageDefence = from.Damage.AsPrimitive();
        member->user_params = New<UserParams>();
        member->user_params->hasGoldenPass = from.GoldenPass;
        member->squad_id = squadId;
        member->enemy_squad_id = enemySquadId;

        // Gives the attack at a place only if it exists and has an end time; otherwise null, and
        // the opponent fields of that place keep their defaults. With two attacks of which only
        // the first has ended, opponent_1 is filled and opponent_2 is not.
        const auto finished = [&](size_t place) -> const Halvex::SquadWarAttack* {
            const bool isThere = from.Attacks && place < from.Attacks->size() && (*from.Attacks)[place].EndAt;
            return isThere ? &(*from.Attacks)[place] : nullptr;
        };
        const auto loot = [](const Halvex::SquadWarAttack& attack) {
            return GetResourcesFromDroppedItems(attack.Rewards ? attack.Rewards->War : std::nullopt);
        };
        const auto ident = [](const Halvex::SquadWarAttack& attack) {
            return attack.ReplayIdent ? attack.ReplayIdent->ToString() : std::string();
        };
        const auto madeAt = [](const Halvex::SquadWarAttack& attack) {
            return attack.ReplayCreatedAt ? static_cast<int32_t>(attack.ReplayCreatedAt->UnixSeconds()) : 0;
        };
        if (const Halvex::SquadWarAttack* attack = finished(0)) {
            const Resources won = loot(*attack);
            member->opponent_1_uid = attack->DefenderName.ToString();
            member->opponent_1_ident = ident(*attack);
            member->opponent_1_replay_created_at = madeAt(*attack);
            member->opponent_1_stars = attack->Stars.AsPrimitive();
            member->opponent_1_dmg_percent = attack->DamagePercent.AsPrimitive();
            member->opponent_1_minerals = won.Minerals;
            member->opponent_1_uranium = won.Uranium;
            member->opponent_1_gold_ore = won.GoldOre;
        }
        // Checked apart from the first, so a finished second attack is kept even if the first has
        // no end time.
        if (const Halvex::SquadWarAttack* attack = finished(1)) {
            const Resources won = loot(*attack);
            member->opponent_2_uid = attack->DefenderName.ToString();
            member->opponent_2_ident = ident(*attack);
            member->opponent_2_replay_created_at = madeAt(*attack);
            member->opponent_2_stars = attack->Stars.AsPrimitive();
            member->opponent_2_dmg_percent = attack->DamagePercent.AsPrimitive();
            member->opponent_2_minerals = won.Minerals;
            member->opponent_2_uranium = won.Uranium;
            member->opponent_2_gold_ore = won.GoldOre;
        }
        target.push_back(member);
        // The member is already in the list, so the skip leaves out just the online state, which
        // needs both the data and its version.
        if (!from.OnlineData || !from.OnlineVersion) continue;
        OnlineStateManager::Instance().UpdateOnlineState(
            member->name, Ref<Dictionary>(WriteField(*from.OnlineData).AsDictionary()), *from.OnlineVersion,
            /*force=*/false);
    }
}

// Counts are set, not added up: with minerals 100 and then 50 the result is 50. Other types are
// passed over, and an absent list gives three zeros.
SquadDataLoaderHelper::Resources
SquadDataLoaderHelper::GetResourcesFromDroppedItems(const std::optional<std::vector<Halvex::DroppedItem>>& items) {
    Resources found;
    if (!items) return found;
    for (const Halvex::DroppedItem& item : *items) {
        if (item.Type == PassRewardType::minerals) found.Minerals = item.Count;
        if (item.Type == PassRewardType::uranium) found.Uranium = item.Count;
        if (item.Type == PassRewardType::gold_ore) found.GoldOre = item.Count;
    }
    return found;
}

void SquadDataLoaderHelper::ResetAttacksInfo(SquadInfo& squadInfo) {
    squadInfo.ClearAttacks();
    for (const WarMembers* side : {&squadInfo.squad_war, &squadInfo.squad_war_enemy}) {
        for (const Ref<SquadWarMember>& member : *side) member->ResetAttackInfo();
    }
}

} // namespace orvanta
