/*
 * Caches where a map object can be hit. Both getters go through Refresh, so position and radius
 * come from the same reading.
 */
#include "visuals/projectiles/TargetPositionProvider.h"

#include "battle/combat/BattleMapObject.h"
#include "battle/units/Unit.h"

namespace orvanta {

TargetSource_BattleMapObject::TargetSource_BattleMapObject(BattleMapObject& target)
    : TargetMapObjectLifeTimeToken(target.MapObjectLifeTimeToken)
    , _targetWPtr(&target)
    , _updateEveryFrame(AsUnit(&target)) {}

void TargetSource_BattleMapObject::Refresh() {
    // The flag starts true, so the first getter call reads the target. Later calls reuse the
    // cached values until TryUpdate raises the flag again.
    if (!std::exchange(_needUpdateTargetPos, false) || !_targetWPtr) return;
    const BattleMapObject::DamagePointData point = _targetWPtr->GetDamagePointData();
    _lastUpdatedWorldPosition = point.position;
    _lastUpdatedRadius = point.radius;
}

Vector3 TargetSource_BattleMapObject::GetPosition() {
    Refresh();
    return _lastUpdatedWorldPosition;
}

float TargetSource_BattleMapObject::GetRadius() {
    Refresh();
    return _lastUpdatedRadius;
}

} // namespace orvanta
