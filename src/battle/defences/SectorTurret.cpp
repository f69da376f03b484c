/*
 * Confines a turret to a sector of the circle. InitAngles turns the owner's direction and the
 * detect angle into two bounds, the reach test compares a target's bearing with them, and the
 * rotation methods pull a wanted angle back to the nearest bound. The bounds are cached, so a new
 * direction must clear the flag before InitAngles takes effect again. The template bodies live
 * here and are instantiated at the end for the two bases in use.
 */
#include "battle/defences/SectorTurret.h"

#include "battle/ai/BuildingStates.h"
#include "core/values/MathUtil.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

Quaternion Yaw(int32_t degrees) {
    return AngleAxis(static_cast<float>(degrees), {0, 1, 0});
}

} // namespace

int32_t Sector::Get360Angle(int32_t angle) {
    // Negative angles are raised by one full turn, so input must not lie below -360: -30 becomes
    // 330, and 390 becomes 30.
    return angle < 0 ? angle + ANGLE360 : angle % ANGLE360;
}

bool Sector::CheckAnglesInternal(int32_t angle, int32_t minAngle, int32_t maxAngle) {
    const int32_t from = Get360Angle(minAngle), to = Get360Angle(maxAngle);
    if (from <= to) return from <= angle && angle <= to;
    // The sector wraps through 0. From 330 to 30, both 350 and 10 are inside, while 180 is not.
    // The angle itself is not normalised here and must come in as 0 to 359.
    return (from <= angle && angle < ANGLE360) || (0 <= angle && angle <= to);
}

bool Sector::CheckAngles(Vector3 pos, Vector3 origin, int32_t minAngle, int32_t maxAngle) {
    return CheckAnglesInternal(MathUtil::AngleBetweenForwardUpWithOrigin(pos, origin), minAngle, maxAngle);
}

int32_t Sector::GetClosestAngleInSector(int32_t angle, int32_t minAngle, int32_t maxAngle) {
    const int32_t a = Get360Angle(angle);
    const bool wraps = minAngle >= maxAngle;
    if (wraps ? a >= minAngle || (0 <= a && a <= maxAngle) : minAngle <= a && a <= maxAngle) return a;
    // In a wrapping sector from 300 to 60, this is 60 + 120 = 180, which already lies outside. In
    // a plain one from 30 to 90 it is 60, the middle inside, and needs half a turn more.
    const int32_t mid = std::min(minAngle, maxAngle) + std::abs((maxAngle - minAngle) / 2);
    const int32_t behind = wraps ? mid : Get360Angle(mid + ANGLE180); // This is the middle of the arc outside.
    // The middle of the outside arc divides it between the two bounds. For 30 to 90 it is 240, so
    // 200 goes to 90 and 300 goes to 30.
    if (behind > maxAngle) return a > behind || a < maxAngle ? minAngle : maxAngle;
    // Here that middle has itself wrapped. For 200 to 300 it is 70, so 10 goes to 300 and 100 goes
    // to 200.
    return a < behind || a > minAngle ? maxAngle : minAngle;
}

template <class Base> void SectorTurret<Base>::InitAngles() {
    if (std::exchange(_anglesInited, true)) return;
    _minDetectAngle = Get360Angle(GetDirectionDegrees() - DetectAngle());
    _maxDetectAngle = Get360Angle(GetDirectionDegrees() + DetectAngle());
}

template <class Base> bool SectorTurret<Base>::CheckDetectAngle(Vector3 pos) const {
    return CheckAngles(pos, this->GetFixedPosition(), _minDetectAngle, _maxDetectAngle);
}

template <class Base> bool SectorTurret<Base>::IsNotTargetReacheable(const MapObject* target) const {
    return Base::IsNotTargetReacheable(target) || !CheckDetectAngle(target->Position().ToVector3_XZ());
}

template <class Base> void SectorTurret<Base>::SearchForTarget() {
    this->ResetTargetAndCoord();
    MapObject* nearest = nullptr;
    int32_t best = std::numeric_limits<int32_t>::max();
    for (const Handle<MapObject>& candidate : this->Targets) {
        // An empty handle gets the best distance so far and fails the next test. Equal distances
        // keep the earlier candidate.
        const int32_t distance = candidate ? this->Position().GetDistanceSquared(candidate->Position()) : best;
        if (distance >= best) continue;
        best = distance;
        nearest = candidate.Get();
    }
    if (nearest) this->SetTargetAndSplashCoord(nearest, /*notifyTargetChange=*/true);
}

template <class Base> void SectorTurret<Base>::AfterInstantiate() {
    Base::AfterInstantiate();
    InitAngles();
    this->CheckSpecialSelectedEffect();
}

template <class Base> void SectorTurret<Base>::UpdateRotation() {
    _anglesInited = false; // The idle turret then looks around in its new sector.
    this->SetState(New<TurretIdleState>(*this), /*doNotRaiseEvent=*/true);
    _forceRotateDirection = true;
    this->RotateTurret(GameObjectState::Now());
}

template <class Base> Quaternion SectorTurret<Base>::ClampQuaternionYAxisByDetectAngles(Quaternion rotation) const {
    return Yaw(IntoSector(static_cast<int32_t>(ToEuler(rotation).y)));
}

template <class Base> Quaternion SectorTurret<Base>::GetTargetRotation(Transform* fromTransform) const {
    return ClampQuaternionYAxisByDetectAngles(Base::GetTargetRotation(fromTransform));
}

template <class Base> void SectorTurret<Base>::RotateTurretTo(Vector3 position) {
    this->RotateWithVerticalCheckTo(Yaw(GetDirectionDegrees()), this->_upQuaternion);
}

template <class Base> Routine SectorTurret<Base>::RotateTurretFixedSpeedRoutine(Vector3 position) {
    if (!this->YawNode()) return {};
    InitAngles();
    // The flag is used up by this one turn to the middle of the sector; later turns follow the
    // position again.
    if (std::exchange(_forceRotateDirection, false)) return this->TurnAtFixedSpeed(Yaw(GetDirectionDegrees()));
    return this->TurnAtFixedSpeed(
        Yaw(IntoSector(MathUtil::AngleBetweenForwardUpWithOrigin(this->GetFixedPosition(), position))));
}

template class SectorTurret<AttackerBattleMapObject>;
// A further base class needs its own line here and a matching extern line in the header, or
// linking fails.
template class SectorTurret<TowerWithLimitedShots>;

} // namespace orvanta
