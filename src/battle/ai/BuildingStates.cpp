/*
 * Plans the timed actions of idle turrets, traps and switched-off towers, and picks the sounds of
 * building sites. Each UpdateAction() leaves at most one NextAction, which the base Update() runs
 * when it is due. The idle pauses are random and count from Now(), while a trap counts from
 * LastActionAt and a deactivated tower waits for a time it was given.
 */
#include "battle/ai/BuildingStates.h"

#include "battle/defences/SentryCannon.h"
#include "battle/paths/MapGeometry.h"

namespace orvanta {

using Attacker = AttackerBattleMapObject;

// The fixed prefix replaces the class id, which gives "buildings.building_start" for a site that
// has just begun.
std::string BuildsiteState::GetSoundNameOnEnter() const {
    return Format("{0}.{1}", "buildings", SoundPostfixOnEnter());
}

std::string BuildsiteState::GetSoundNameOnLeave() const {
    return Format("{0}.{1}", "buildings", SoundPostfixOnLeave());
}

// An empty postfix silences the state, since the base class checks it before it asks for a sound
// name.
std::string_view BrokenState::SoundPostfixOnEnter() const {
    return _obj.IgnoreBrokenStateSoundOnEnter() ? "" : BuildsiteState::SoundPostfixOnEnter();
}

std::string_view BrokenState::SoundPostfixOnLeave() const {
    return _obj.IgnoreBrokenStateSoundOnLeave() ? "" : BuildsiteState::SoundPostfixOnLeave();
}

void WaitForNormalState::UpdateAction() {
    // One pause per state object: a later call leaves no action.
    if (std::exchange(_actionPlanned, true)) return;
    const int32_t period = Random::Range(MIN_STOPPED_TIME, MAX_STOPPED_TIME);
    Plan(Now() + period, _obj.Position().ToVector3_XZ(), {&_obj, &MapObject::ReadyForNormalState}, period);
}

void TurretIdleState::UpdateAction() {
    Attacker* turret = As<Attacker>(&_obj);
    if (!turret) return;
    const float pause = Random::Range(float{_minTimeBetweenRotates}, float{_maxTimeBetweenRotates});
    // The exchange comes first, so the flag is spent by the first plan even if the turret does not
    // turn at once.
    const bool atOnce = std::exchange(_firstTime, false) && turret->TurretRotationAroundOnIdle();
    const int64_t period = atOnce ? 0 : Maths::ToLong(pause);
    // The longer side sets the range: a 3 by 2 building passes 3.
    const Int2 cell =
        Int2::GetRandomPosOnRange(_obj.Position(), std::max(_obj.Width(), _obj.Height()), MapGeometry::MapSize);
    Plan(Now() + period, cell.ToVector3_XZ(), {turret, &Attacker::RotateTurret}, period);
}

// The random time of the next turn must not become the object's LastActionAt: a battle counts from that.
void TurretIdleState::Leave() {
    _obj.NextAction = nullptr;
    if (Attacker* turret = As<Attacker>(&_obj)) turret->StopRotating();
}

void TriggeredState::Enter(bool dontRaiseEvent) {
    // Marked before the base Enter(), so that planning, the state event and the animation already
    // find the cannon triggered.
    if (auto* cannon = As<SentryCannon>(&_obj)) cannon->SetTriggered(true);
    GameObjectState::Enter(dontRaiseEvent);
}

void TriggeredState::Leave() {
    GameObjectState::Leave();
    _obj.RewindAnimationOnKey(/*in_rewindOnEnd=*/false);
}

void TriggeredState::UpdateAction() {
    Attacker* trap = As<Attacker>(&_obj);
    // Only an attacker can be triggered, so anything else is frozen instead.
    if (!trap) return _obj.SetState(New<FreezeState>(_obj));
    const int32_t period = trap->TriggerTime();
    Plan(_obj.LastActionAt + period, _obj.Position().ToVector3_XZ(), {trap, &Attacker::Trigger}, period);
}

DeactivatedState::DeactivatedState(MapObject& obj, int64_t at, int64_t period)
    : GameObjectState(obj)
    , _at(at)
    , _period(period)
    , _previousState(obj.ObjState()) {}

void DeactivatedState::Enter(bool dontRaiseEvent) {
    GameObjectState::Enter(dontRaiseEvent);
    _obj.RewindAnimationOnKeyByName(/*in_rewindOnEnd=*/false, "");
    _obj.RegisterFreeze(/*fade=*/true);
    if (_at == FREEZED_FOREVER) _obj.DeactivatedForever();
}

void DeactivatedState::Leave() {
    GameObjectState::Leave();
    _obj.UnregisterFreeze(/*fade=*/true);
}

void DeactivatedState::UpdateAction() {
    Attacker* tower = As<Attacker>(&_obj);
    // A tower switched off forever gets no plan, so this state never ends by its own action.
    if (!tower || _at == FREEZED_FOREVER) return;
    // A cannon switched off during its countdown goes on to Trigger at _at; others are activated.
    const bool wasArmed = As<SentryCannon>(&_obj) && As<TriggeredState>(_previousState);
    Plan(_at, _obj.Position().ToVector3_XZ(), {tower, wasArmed ? &Attacker::Trigger : &Attacker::Activate}, _period);
}

} // namespace orvanta
