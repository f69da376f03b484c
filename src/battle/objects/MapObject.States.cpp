/*
 * Moves an object through its states and runs its planned actions and its timer. The number in
 * _state comes from the model; GetObjStateBasedOnState() turns it into a state object, which
 * SetState() puts in place with Leave(), Enter() and events. Update() then drives the current
 * state, while actions from outside wait in a sorted queue until LastActionAt reaches them. In the
 * builder, SetAt() starts a timer that ends in ExecuteOnFinish(). Several methods hold a reference
 * to the object itself, because the calls they make could otherwise destroy it midway.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/objects/ObjectStates.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/units/Unit.h"
#include "core/log/zoLog.h"
#include "core/tasks/Job.h"
#include "engine/base/ListSort.h"
#include "model/rules/LibProcessor.h"
#include "render/pools/FrameBudgetManager.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/BuildingActions.h"
#include "sync/queue/SyncQueue.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

using namespace objects;

namespace {

// The form in which the answer of zo.getPeriod is read. BOOST_DESCRIBE_CLASS exposes the members
// under their C++ names, so renaming one changes the described name too.
struct TGetPeriodResult {
    struct Params {
        int32_t _period_changed = 0;
        BOOST_DESCRIBE_CLASS(Params, (), (_period_changed), (), ())
    };
    Params action_params;
    BOOST_DESCRIBE_CLASS(TGetPeriodResult, (), (action_params), (), ())
};

} // namespace

void MapObject::SetState(Ref<GameObjectState> newState, bool doNotRaiseEvent) {
    const Ref self(this);
    // This reference keeps the old state alive through its own Leave() and after _objState has
    // been overwritten.
    const Ref<GameObjectState> former = _objState;
    // A refused change leaves everything as it was, _previousState included. A null newState is
    // not refused, even by a state that can't be interrupted.
    if (former && newState && !former->CanBeInterrupted() && !newState->CanForceInterrupt())
        return zoLog::Debug(this, Format("Can't move from {0} to {1}", former->ToString(), newState->ToString()));

    _previousState = former;
    // Outside battle, the step from waiting to normal or to an idle turret is made without an
    // event. This has to be tested before _objState is replaced, as it asks about the state being
    // left.
    if (!IsBattleOrReplay() && ObjStateIs<WaitForNormalState>() &&
        (As<NormalState>(newState) || As<TurretIdleState>(newState)))
        doNotRaiseEvent = true;
    if (former) former->Leave();

    // Leave() runs with the old state still in place, Enter() with the new one.
    _objState = newState;
    if (newState)
        newState->Enter(doNotRaiseEvent);
    else if (!doNotRaiseEvent)
        OnStateChanged();

    // Movement functions must go on from where the object is now, so their start points are set
    // again after the change.
    if (Position().Inited) {
        if (Function) Function->StartPoint = GetStartPoint();
        for (const Ref<ModelMovementAlgorithm>& bullet : BulletFunctions) {
            if (bullet) bullet->StartPoint = Position().ToVector3_XZ();
        }
    }
    if (As<ActivationState>(newState.get()) && As<MovingState>(PreviousState())) {
        if (Unit* unit = As<Unit>(this)) unit->OnUnitMoved();
    }
}

// Just swaps the pointer: no Leave(), Enter(), interruption check, event or update of
// _previousState. The attack, moving, dead and waiting setters take this short way, whereas
// SetStoppedState() goes through SetState().
void MapObject::SetObjState(Ref<GameObjectState> newState) {
    _objState = std::move(newState);
}

void MapObject::SetAttackState() {
    SetObjState(New<AttackState>(*this));
}

void MapObject::SetMovingState() {
    SetObjState(New<MovingState>(*this));
}

void MapObject::SetDeadState() {
    SetObjState(New<DeadState>(*this));
}

void MapObject::SetWaitingState() {
    SetObjState(New<WaitingState>(*this));
}

void MapObject::SetStoppedState() {
    SetState(New<BuilderSceneStoppedState>(*this));
}

Ref<GameObjectState> MapObject::GetObjStateBasedOnState(bool realState) {
    // In battle a Broken object gives FreezeState here, but BrokenState when realState is true. A
    // Normal one passes on to the default case and gives WaitForNormalState.
    if (!realState && !AppGlobalState->BuilderOrVisit() && _state != ObjectStates::Normal)
        return New<FreezeState>(*this);
    switch (_state) {
    case ObjectStates::DoesNotExist:
        return New<BuildingCancelState>(*this);
    case ObjectStates::Building:
        return New<BuildingProcessState>(*this);
    case ObjectStates::Working:
        return New<WorkingProcessState>(*this);
    case ObjectStates::Broken:
        return New<BrokenState>(*this);
    case ObjectStates::Full:
        return New<FullState>(*this);
    case ObjectStates::CapturedAsteroid:
        return New<CapturedResourceAsteroidState>(*this);
    case ObjectStates::PiratesAsteroid:
        return New<PiratesAsteroidState>(*this);
    default:
        return New<WaitForNormalState>(*this);
    }
}

// Builds the state again only when _state differs from the number it was built for. The cache owns
// the result, so the returned pointer must not be kept across a change of _state.
GameObjectState* MapObject::RealState() const {
    if (!_realState || _realStateNumber != _state) {
        _realState = const_cast<MapObject*>(this)->GetObjStateBasedOnState(/*realState=*/true);
        _realStateNumber = _state;
    }
    return _realState.get();
}

void MapObject::SetObjStateBasedOnState() {
    SetState(GetObjStateBasedOnState(/*realState=*/false));
    UpdateBubbles();
}

void MapObject::ReadyForNormalState(int64_t /*time*/) {
    if (GetObjectType() == MapObjectType::Military)
        SetState(New<TurretIdleState>(*this));
    else
        SetState(New<NormalState>(*this));
    UpdateBubbles();
}

bool MapObject::RealStateIsNormal() const {
    return RealStateIs<WaitForNormalState>() || RealStateIs<NormalState>();
}

bool MapObject::RealStateIsWorkingProcessState() const {
    return RealStateIs<WorkingProcessState>();
}

bool MapObject::ObjStateIsNormal() const {
    return ObjStateIs<NormalState, WaitForNormalState>();
}

bool MapObject::IsGeneralAttackState() const {
    return ObjStateIs<AttackState, HealingState, DefendState>();
}

bool MapObject::IsGeneralMovingState() const {
    if (ObjStateIs<MovingState, RoamingState, HurryUpState>()) return true;
    const auto* disrupted = As<DisruptedState>(ObjState());
    // A disrupted object counts as moving only while its state lets it move.
    return disrupted && disrupted->CanMove();
}

void MapObject::OnStateChanged() {
    StateChanged();
    MapObjectStateChanged(*this);
    EffectsControllerBaseHelper::OnStateChanged(EffectsController.Get(), ObjState());
}

// Gives the longer of the current animation and the time left until DestroyActiveTill(), in
// seconds. With a 1.5 s animation, an end at 12000 ms and a server time of 9000 ms, the wait is 3
// s. An end already past gives a negative number, and the animation length wins.
bool MapObject::HasWaitAfterDeathTime(float& waitTime) const {
    waitTime = 0;
    if (!UseNewAnimationSystem) return false;
    waitTime = EffectsControllerWithAnimatorHelper::GetCurrentAnimationTimelenght(
        As<EffectsControllerWithAnimator>(EffectsController.Get()));
    const auto* fighter = dynamic_cast<const BattleMapObject*>(this);
    if (fighter && fighter->DestroyActiveTill() > 0)
        waitTime = std::max(waitTime, (fighter->DestroyActiveTill() - Holder::SyncQueue->ServerTime()) * 0.001f);
    return waitTime > 0;
}

// The AI

void MapObject::Update(int64_t at, bool checkAt) {
    const Ref self(this);
    // An action of the linked object due at the same moment runs first, even if this object's own
    // entry then proves stale. The link is cleared afterwards, so it serves once; with another
    // time it stays.
    if (const Ref<MapObject> other = ObjectForSingleAction; other && other->NextAction && other->NextAction->At == at) {
        other->Update(at, checkAt);
        ObjectForSingleAction = nullptr;
    }
    if (checkAt && NextAction && NextAction->At != at) return; // The queue's entry is stale.
    // The local reference keeps the state alive if its Update() switches the object to a different
    // one.
    if (const Ref<GameObjectState> state = _objState) state->Update();
}

BudgetType MapObject::BugdetCode() const {
    return BudgetType::AIBuilding;
}

void MapObject::OnAttackPlanned(int64_t at, MapObject* target) {
    RefreshEffectControllerOnAttackPlanned(at, target);
}

void MapObject::ResetActionAndLastTime() {
    NextAction = nullptr;
    LastActionAt = 0;
}

void MapObject::EnqueueExternalAIAction(Ref<AIAction> action) {
    QueuedExternalAIActions.push_back(std::move(action));
    ListSort(QueuedExternalAIActions, [](const Ref<AIAction>& a, const Ref<AIAction>& b) {
        // Sorts by falling time, so times 300, 100 and 200 are stored as 300, 200, 100.
        // DequeueExternalAIAction() relies on the earliest being at the back.
        return a->At == b->At ? 0 : a->At < b->At ? 1 : -1;
    });
}

void MapObject::ClearQueueExternalActions() {
    QueuedExternalAIActions.clear();
}

// Returns the earliest due action and drops the others that are due. With LastActionAt at 250 and
// times 300, 200, 100, it returns 100, removes 200 as well and keeps 300.
Ref<AIAction> MapObject::DequeueExternalAIAction() {
    const auto isDue = [this](const Ref<AIAction>& action) { return action->At <= LastActionAt; };
    const auto last = std::find_if(QueuedExternalAIActions.rbegin(), QueuedExternalAIActions.rend(), isDue);
    if (last == QueuedExternalAIActions.rend()) return nullptr;
    // Copied before the erase, which invalidates the iterator.
    const Ref<AIAction> earliest = *last;
    std::erase_if(QueuedExternalAIActions, isDue);
    return earliest;
}

void MapObject::CheckAndExecuteQueuedExternalAction() {
    const Ref<AIAction> action = DequeueExternalAIAction();
    if (!action) return;
    // Set only while the action runs, so code called from it can tell which action is being
    // carried out.
    LastDequeuedAction = action;
    action->Action(LastActionAt);
    LastDequeuedAction = nullptr;
}

// The timer

void MapObject::SetAt(int32_t at) {
    // The exchange returns the old value, so _at is stored in any app state, though the timer is
    // touched only in the builder and only on a change.
    const bool changed = std::exchange(_at, at) != at;
    if (!changed || AppGlobalState->AppState != AppState::Builder) return;
    const Ref self(this);
    if (at == 0)
        KillTimer();
    else
        StartTimer();
    OnAtChanged();
}

// Seconds left on the server's clock; zero or negative once the time has come.
int32_t MapObject::GetDueTime() const {
    return At() - ServerTimeSec();
}

void MapObject::StartTimer() {
    KillTimer();
    // A time already reached finishes within this call, without a job.
    if (GetDueTime() < 1) return ExecuteOnFinish(/*process=*/true);
    _timerJob = Job::make(TimerRoutine());
}

void MapObject::KillTimer() {
    JobHelper::kill_job(std::exchange(_timerJob, nullptr));
}

// Compares with the server time at each step instead of counting down by itself. The temporary
// reference holds the object until the finish is done.
Routine MapObject::TimerRoutine() {
    while (GetDueTime() > 0) co_yield Step();
    Ref(this)->ExecuteOnFinish(/*process=*/true);
}

void MapObject::ExecuteOnFinish(bool process) {
    const auto finish = New<OnFinishAction>(_code, _state, _objectId, ServerTimeSec());
    // A dry run that returns anything but an empty result stops the finish before the real run.
    if (!finish->DryRun().empty()) return;
    finish->RealRun();
    if (process) Holder::LibProcessor->ProcessRequests(/*applyChanges=*/false);
}

int32_t MapObject::GetProcessTimeWithTimeBoost(int32_t configTime, bool isOpponent) {
    const auto question = New<Dictionary>();
    question->Set("_period", configTime);
    question->Set("is_opponent", isOpponent);
    const auto answer = Holder::LuaHelper->CallFunction<TGetPeriodResult>("zo.getPeriod", LuaHelper::Twice(question));
    if (answer) return answer->action_params._period_changed;
    // Without an answer from Lua the unboosted time is used, so the caller still gets a usable
    // duration.
    zoLog::Error("MapObject", "GetProcessTimeWithTimeBoost -> getPeriod returned null");
    return configTime;
}

} // namespace orvanta
