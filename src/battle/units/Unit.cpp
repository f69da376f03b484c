/*
 * Carries a unit through its life in battle, from deploy through its changes of state to retreat,
 * destruction and clearing. Deploying is a fixed sequence: the unit is marked, gets its index and
 * log entry, has a path built if it attacks, and only then receives its view and first state.
 * Later steps read what earlier ones set, such as the index in the log entry and the path in the
 * first facing. Steps that need the model run directly or, when the view is loaded asynchronously,
 * from a callback.
 */
#include "battle/units/Unit.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/combat/BattleMemory.h"
#include "battle/paths/MapGeometry.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "debug/console/DebugTool.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "render/managers/ShadowRenderPSMgr.h"
#include "render/managers/UnitDeathEffectMgr.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/pools/ObjectPrefabType.h"
#include "sync/queue/SyncQueue.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

static const Registered<Unit> registered;

Unit::Unit() = default;

Unit::~Unit() {
    JobHelper::kill_job(_beforeInstantiateSpecialJob);
}

ObjectPrefabType Unit::GetPrefabType() const {
    return ObjectPrefabType::Unit;
}

BudgetType Unit::BugdetCode() const {
    return _isDeployed ? BudgetType::AIUnit : BudgetType::AINewUnit;
}

// The first flag that is set decides, so the order of the tests matters for a unit that carries
// several.
int32_t Unit::GetAISortIdOffset() const {
    if (DefenderSquadUnit) return DEFENDERS_ID_ADD;
    if (DefenderHero) return DEFENDER_HERO_ID_ADD;
    if (AttackerHero) return ATTACKER_HERO_ID_ADD;
    if (DefenderUnit) return DEFENDER_UNIT_ID_ADD;
    return SummonedUnit ? SUMMONED_UNIT_ID_ADD : 0;
}

void Unit::SetIsDeployed(bool value) {
    _isDeployed = value;
    if (!value) return;
    // Listeners are told after the flag is set, so they already see a deployed unit. Clearing the
    // flag tells nobody.
    Deployed(*this);
    NeedNewPath = true;
}

// A negative number lets the deploy come before all else that its side does at the same time.
void Unit::SetDeployIndex(Int2 cell) {
    const std::string digits =
        Format("{0}{1}{2}", Code(), cell.x - MapGeometry::MapOffset, cell.y - MapGeometry::MapOffset);
    // Code 12 at 5, 7 after the map offset gives 1257 and so the index -1257; a summoner with sort
    // id 100 makes it -1357. Digits that do not parse leave the index as it was. TakeUnitIndex
    // replaces the number during the deploy.
    if (const std::optional<int32_t> number = Strings::ParseInt(digits))
        UnitIndex = -(*number + (Summoner ? Summoner->GetAISortId() : 0));
}

void Unit::DeployWithCheck(int64_t time) {
    if (!OnCheckDeploy || OnCheckDeploy(*this, time)) Deploy(time);
}

void Unit::Deploy(int64_t time) {
    // This comes before the path is built because it hands the favourite buildings to the path map
    // as forced targets.
    InitFavourites();
    MarkDeployed(time);
    OnUnitMoved();
    TakeUnitIndex(time);
    if (!IsDefender()) {
        if (!DeployIgnore) OnUnitDeployedNotIgnore();
        BuildPath(/*force=*/true);
        GetNewPath();
    }
    UpdatePositionOffset(/*deploy=*/true);
    const bool viewComesLater = DebugTool::EnableAsyncInstantiateUnits;
    // The callback gets a receiver only when the view comes later. In that case facing and the
    // hitpoint bubble are handled below at once, and ShowDeploy repeats them with the deploy
    // effect when the view is there.
    if (_instantiateOnDeploy)
        CreateView(Position(), /*instantiateInPosition=*/true, {viewComesLater ? this : nullptr, &Unit::ShowDeploy});
    OnMovingToPosition(Position());
    SetStateAfterDeployed();
    if (viewComesLater) {
        FaceTheWay();
        SetupHPBubble();
    } else {
        ShowDeploy();
    }
}

void Unit::MarkDeployed(int64_t time) {
    SetIsDeployed(true);
    LastActionAt = _deployTime = time;
}

void Unit::TakeUnitIndex(int64_t time) {
    BattleLogBuilder& log = BattleLogBuilder::Instance();
    if (IsDefender()) {
        UnitIndex = ++log.DefendersDeployed;
        return;
    }
    // With both counters at 4, an ignored unit takes 5 and a counted one takes 4. The index must
    // be set before the entry is written, as the entry carries it.
    UnitIndex = DeployIgnore ? ++log.IgnoreDeployUnitsDeployed : log.UnitsDeployed; // The entry raises the second.
    LogDeployAction(time);
}

void Unit::FaceTheWay() {
    const Int2 next = GetNextPoint();
    RotateModelWithTargetCheck(next.Inited ? next.ToVector3_XZ() : Vector3());
}

void Unit::ShowDeploy() {
    FaceTheWay();
    if (_instantiateOnDeploy && !LibModel->CampaignDefence) MakeDeployVFX();
    SetupHPBubble();
}

void Unit::LogDeployAction(int64_t time) {
    LogDeploy(time, /*heroId=*/0, /*perkUnitCode=*/0);
}

void Unit::LogDeploy(int64_t time, int32_t heroId, int32_t perkUnitCode) const {
    BattleLogBuilder::Instance().AddEntryUnit(Code(), UnitIndex, time,
                                              {.Action = UnitLogAction::D,
                                               .Cell = Position(),
                                               .Hero = IsHero(),
                                               .NotSent = !NotDeployIgnoreAndDefender(),
                                               .Squad = SquadUnit,
                                               .Ignore = DeployIgnore,
                                               .ZergCellId = ZergCellId,
                                               .HeroId = heroId,
                                               .PerkUnitCode = perkUnitCode});
}

void Unit::LogAct(int64_t time, UnitLogAction action, int32_t attackedId) const {
    BattleLogBuilder::Instance().AddEntryUnit(Code(), UnitIndex, time,
                                              {.Action = action,
                                               .Cell = Position(),
                                               .AttackedId = attackedId,
                                               .Hero = IsHero(),
                                               .NotSent = !NotDeployIgnoreAndDefender()});
}

void Unit::SetStateAfterDeployed() {
    // An idle time below 1 skips the casting state, and the unit moves at once.
    if (AfterDeployIdleTime() < 1) return SetState(New<MovingState>(*this));
    SetState(New<UnitCastingState>(*this, AfterDeployIdleTime()));
}

void Unit::LeaveAttackState() {
    SetState(New<MovingState>(*this));
}

void Unit::StartCasting(int64_t time) {
    if (!DeployedAndAlive()) return;
    CastPerk();
    SetState(New<PerkCastingState>(*this));
}

void Unit::SetStateAfterCasting(int64_t time) {
    SetState(New<MovingState>(*this));
    AfterCastUnitPerk();
}

void Unit::PlanExternalAction(int64_t time, AIAction::Method action) {
    EnqueueExternalAIAction(New<AIAction>(time, Vector3(), std::move(action), /*period=*/0,
                                          /*keepLastAnimationSpeed=*/false, /*checkAnimations=*/true));
}

void Unit::SetShield(int64_t time) {
    // The flag changes before the event, so handlers that ask find the unit hidden already.
    SetIsHidden(true);
    OnUnitHide(time);
}

void Unit::ResetShield(int64_t time) {
    SetIsHidden(false);
    OnUnitUnhide(time);
}

void Unit::Retreat(int64_t time) {
    // The unit is kept in the battle memory before it is marked as destroyed and frozen; the event
    // comes last.
    BattleMemory::Keep(*this);
    SetDestroyed();
    SetState(New<FreezeState>(*this));
    OnUnitRetreated();
}

void Unit::InstatiateRetreatEffect() {
    if (_retreatTime == 0) return;
    // The effect covers only the time that is left: a retreat time of 5000 at server time 3800
    // gives 1200. Once the moment has passed, nothing is played.
    const int64_t left = _retreatTime - StaticDependenciesHolder::SyncQueue->ServerTime();
    if (left > 0) PlayRetreatEffect(left);
}

void Unit::OnDestroyed(int64_t time) {
    if (GameObject() && IsBattleOrReplay() && UnitDeathEffectMgr::Initialized && !Feature::LeaveUnitsBodies()) {
        ClearDamageHighlighEffectImpl();
        UnitDeathEffectMgr::instance().ApplyUnitDeathEffect(*this, DeathEffectId);
    }
    // The shadow is taken away smoothly here, whereas ReleaseGameObject drops it without the
    // smooth option.
    if (ShadowRenderPSMgr::Initialized) ShadowRenderPSMgr::instance().UnregisterShadow(this, /*in_smoothly=*/true);
    AttackerBattleMapObject::OnDestroyed(time);
}

void Unit::Clear() {
    ReleaseAllBuffHiglightEffects();
    ClearDamageHighlighEffectImpl();
    // The member is emptied as the job is killed, so the destructor does not get the same job a
    // second time.
    JobHelper::kill_job(std::exchange(_beforeInstantiateSpecialJob, nullptr));
    EffectsControllerBaseHelper::OnStopAboveWall(EffectsController.Get(), this);
    if (!IsDestroyed()) { // The fallen are cleared when their models have gone, and no rule may notice that.
        ClearControlledTarget();
        _buffsData.clear();
        Summoner = {};
    }
    AttackerBattleMapObject::Clear();
}

void Unit::ResetCachedProperties() {
    AttackerBattleMapObject::ResetCachedProperties();
    ResetMoveSpeed();
}

bool Unit::HasAliveUnits(const Objects& list) const {
    return std::ranges::any_of(list, [&](const Ref<MapObject>& object) {
        const Unit* ally = AsUnit(object.get());
        // The unit itself, perks and heroes still waiting do not count, so a list holding only
        // these gives false, as does an empty one.
        return ally && ally != this && !ally->IsPerk() && ally->DeployedAndAlive() && CheckAlly(*ally) &&
               !ally->ObjStateIs<DefenderHeroWaitingState>();
    });
}

} // namespace orvanta
