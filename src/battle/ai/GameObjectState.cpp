/*
 * Runs the cycle that the states share. Enter() plans through SetAction(), which calls the state's
 * UpdateAction() and enqueues the result. Update() carries out the plan when it is due and plans
 * again, and Leave() hands the time on. LastActionAt links the plans, and because callbacks may
 * replace the state, IsCurrent() is checked before going on.
 */
#include "battle/ai/GameObjectState.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/AI.h"
#include "battle/units/UnitTargeted.h"
#include "core/services/StaticDependenciesHolder.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

GameObjectState::~GameObjectState() = default;

int64_t GameObjectState::Now() {
    const AppGlobalState* app = StaticDependenciesHolder::AppGlobalState.Get();
    if (app && app->BattleOrReplay()) return StaticDependenciesHolder::SyncQueue->ServerTime();
    // Game time is in seconds: 12.5 becomes 12500.
    return Maths::ToLong(Time::Now() * 1000.f);
}

std::string GameObjectState::ToString() const {
    return Format("{0}", *this);
}

bool GameObjectState::IsCurrent() const {
    return _obj.ObjState() == this;
}

AIAction& GameObjectState::Plan(int64_t at, const Vector3& destination, AIAction::Method action, int64_t period) {
    return *(_obj.NextAction = New<AIAction>(at, destination, std::move(action), period));
}

void GameObjectState::Enter(bool dontRaiseEvent) {
    const Ref self(this);
    // Buffs are brought up to date before SetAction() plans, so the plan is made with them
    // applied.
    _obj.CheckAndAndApplyBuffsAndDebuffs(_obj.LastActionAt);
    PlaySoundOnEnter();
    if (ClearExternalActions()) _obj.QueuedExternalAIActions.clear();
    CheckPathOnEnterIfNeeded();
    SetAction();
    if (!dontRaiseEvent) _obj.OnStateChanged();
    _obj.StartAnimationAndStateBasedEffects();
}

void GameObjectState::Leave() {
    PlaySoundOnLeave();
    _obj.StopAnimationAndStateBasedEffects();
    ResetAction();
}

void GameObjectState::Update() {
    const Ref self(this);
    if (!_obj.NextAction) {
        CheckPaths();
        SetAction();
    }
    // Holds the record, since the action may replace NextAction while it runs.
    const Ref<AIAction> action = _obj.NextAction;
    if (!action) return CheckPaths();
    // Copied, because a state may refill the same record during planning.
    const int64_t at = action->At;
    if (Now() < at) return;

    // Takes the planned time, not the clock: an action due at 8000 but run at 8016 with a period
    // of 500 is followed by one at 8500.
    _obj.LastActionAt = at;
    _obj.CheckAndAndApplyBuffsAndDebuffs(at);
    action->Action(at);
    _obj.CheckAndExecuteQueuedExternalAction();
    CheckPaths();
    // A replaced state must not plan, as SetAction() would wipe its successor's action. Planning
    // can change the state too, hence the second check.
    if (IsCurrent()) SetAction();
    if (IsCurrent()) ApplyEffectsAndSound();
}

void GameObjectState::ApplyEffectsAndSound() {
    PlaySoundOnUpdate();
    _obj.ApplyAllRepeatableEffects();
    _obj.PlayAnimationForCurrentState();
}

void GameObjectState::Message(const Msg& msg) {
    _obj.SetState(msg.NewState);
}

void GameObjectState::SetAction() {
    const Ref self(this);
    // Cleared first, so an UpdateAction() that returns early leaves no old plan behind.
    _obj.NextAction = nullptr;
    UpdateAction();
    if (!_obj.NextAction || !IsCurrent()) return;
    _obj.ObjTimePair = {&_obj, _obj.NextAction->At, _obj.GetAISortId(), DoNotCallInBattle()};
    if (!_obj.IgnoreAIInStateMachine && AI::Instance()) AI::Instance()->EnqueueAction(_obj.ObjTimePair);
}

void GameObjectState::ResetAction() {
    // A state left at 8700 with an action due at 9000 hands on 9000. With nothing pending,
    // LastActionAt stays as it is.
    if (_obj.NextAction) _obj.LastActionAt = std::exchange(_obj.NextAction, nullptr)->At;
}

void GameObjectState::CheckPaths() {
    if (_obj.GetObjectType() != MapObjectType::Unit || !_obj.IsBattleOrReplay()) return;
    Unit& unit = *AsUnit(&_obj);
    if (!unit.IsDeployed() || As<UnitTargeted>(&unit)) return;
    // BuildPath() comes first, and NeedNewPath is read only after it.
    unit.BuildPath(/*force=*/false);
    if (unit.NeedNewPath) unit.GetNewPath();
}

std::string GameObjectState::GetSoundNameOnEnter() const {
    return Format("{0}.{1}", _obj.ClassId(), SoundPostfixOnEnter());
}

std::string GameObjectState::GetSoundNameOnLeave() const {
    return Format("{0}.{1}", _obj.ClassId(), SoundPostfixOnLeave());
}

void GameObjectState::PlaySound(const std::string& name) {
    if (!MasterAudioHelper::SoundEnabledAndExists(name)) return;
    if (SceneObject* view = _obj.GameObject()) MasterAudioHelper::Play3DSound(name, view->GetTransform().Position());
    PlaySoundEvent(name);
}

// Repeats the enter sound after an action, so an attacking object sounds its "shot" again.
void GameObjectState::PlaySoundOnUpdate() {
    if (!SoundPostfixOnEnter().empty() && _obj.GameObject()) PlaySound(GetSoundNameOnEnter());
}

void GameObjectState::PlaySoundOnEnter() {
    if (SoundPostfixOnEnter().empty()) return;
    if (_obj.GameObject())
        PlaySound(GetSoundNameOnEnter());
    else
        MasterAudioHelper::Play2DSound(GetSoundNameOnEnter());
}

void GameObjectState::PlaySoundOnLeave() {
    if (!SoundPostfixOnLeave().empty() && _obj.GameObject()) PlaySound(GetSoundNameOnLeave());
}

} // namespace orvanta
