/*
 * Keeps a cannon hidden until it is triggered, then lets it fight like other attackers. The first
 * unit within the trigger radius starts the TriggeredState, and from then on distances are judged
 * by the attack range. Drawing follows the state separately, through Reveal and Hide.
 */
#include "battle/defences/SentryCannon.h"

#include "battle/ai/BuildingStates.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<SentryCannon> registered;

SentryCannon::~SentryCannon() = default;

bool SentryCannon::Triggered() const {
    return _triggered || RealStateIs<BuildingProcessState>();
}

void SentryCannon::SetTriggered(int64_t time) {
    LastActionAt = time;
    SetState(New<TriggeredState>(*this));
}

bool SentryCannon::CheckDistanceToPosition(Vector2 pos) const {
    const Vector3 centre = GetFixedPosition();
    const float dx = pos.x - centre.x, dz = pos.y - centre.z;
    // Distances are rounded to whole units before the comparison: 3 by 3 gives 4.24, which counts
    // as 4 and lies within a radius of 4.
    const auto distance = static_cast<int32_t>(std::round(std::sqrt(dx * dx + dz * dz)));
    return Triggered() ? MinAttackRange() <= distance && distance <= AttackRange() : distance <= TriggerRadius();
}

void SentryCannon::CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) {
    if (Triggered() || !CheckDistanceToPosition(GetTrueDistance(unit)))
        return AttackerBattleMapObject::CheckDistanceAndSetTargetForTurret(unit, time);
    AddOnce(Targets, unit);
    // The later of the two times is taken, so that LastActionAt does not move back.
    SetTriggered(std::max(time, LastActionAt));
}

void SentryCannon::SearchForTarget() {
    ResetTargetAndCoord();
    if (Targets.empty()) return;
    const auto favourite = std::ranges::find_if(Targets, [&](const Handle<MapObject>& one) {
        return TargetIsUnitAndFavourite(one.Get(), GetFavouriteTarget());
    });
    ReturnToTarget((favourite != Targets.end() ? *favourite : Targets.front()).Get());
}

void SentryCannon::Reveal() {
    // An undecided value also differs from true, so the first call goes through. A call that
    // returns false is tried again next time.
    if (_enabled != true || IsAtHome()) _enabled = EnableObjectRenders();
}

void SentryCannon::Hide() {
    if (_enabled != false || IsAtHome()) _enabled = !DisableObjectRenders();
}

void SentryCannon::EnableCurrentStateEffects() {
    AttackerBattleMapObject::EnableCurrentStateEffects();
    const bool fights = IsBattleOrReplay() && !ObjStateIs<FreezeState, WaitForNormalState, TurretIdleState>();
    if (fights || IsAtHome() || RealStateIs<BuildingProcessState>()) {
        Reveal();
    } else if (_enabled != true) {
        Hide();
    }
}

} // namespace orvanta
