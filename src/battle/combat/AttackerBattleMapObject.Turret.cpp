/*
 * Turns a turret's model towards a target, a point or a direction, or keeps it spinning while
 * idle. Callers either set a rotation at once or start a routine, which StartRotation puts in the
 * single job slot, so a new turn replaces the one before it. Each routine yields after a step and
 * asks for the yaw node again before the next, because the node may be gone by then. Yaw is
 * written as a world rotation to the horizontal nodes, and pitch as a local rotation to the
 * vertical ones.
 */
#include "battle/combat/AttackerBattleMapObject.h"

#include "battle/ai/GameObjectState.h"
#include "battle/units/Unit.h"
#include "core/tasks/Job.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

namespace {

constexpr float AlmostOne = 0.999999f;
constexpr Vector3 Up{0, 1, 0}, Right{1, 0, 0};

float Dot(const Quaternion& a, const Quaternion& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

Quaternion LookLevel(Vector3 way) {
    way.y = 0;
    return LookRotation(way);
}

} // namespace

bool AttackerBattleMapObject::SameRotation(const Quaternion& a, const Quaternion& b) {
    // A quaternion and its negative describe the same rotation, hence the absolute value.
    return std::abs(Dot(a, b)) > AlmostOne;
}

float AttackerBattleMapObject::AngleBetween(const Quaternion& a, const Quaternion& b) {
    // The first check also keeps acos in its domain: rounding can push the dot product of equal
    // rotations just above 1, where acos gives NaN.
    return SameRotation(a, b) ? 0 : 2 * std::acos(std::abs(Dot(a, b))) * Maths::ToDegrees;
}

Quaternion AttackerBattleMapObject::TurnTowards(const Quaternion& from, const Quaternion& to, float maxDegrees) {
    const float angle = AngleBetween(from, to);
    // An angle of 0 returns the goal itself and avoids a division by zero. With 90 degrees to go
    // and 30 allowed the fraction is 1/3, and the cap of 1 keeps the unclamped slerp from
    // overshooting.
    return angle == 0 ? to : SlerpUnclamped(from, to, std::min(1.f, maxDegrees / angle));
}

Transform* AttackerBattleMapObject::YawNode() const {
    return RotationTransformBasic() ? RotationTransformBasic() : RotationTransform();
}

Transform* AttackerBattleMapObject::PitchNode() const {
    return VerticalRotationTransformBasic() ? VerticalRotationTransformBasic() : VerticalRotationTransform();
}

bool AttackerBattleMapObject::TurretRotationAroundOnIdle() const {
    return GOPropertiesCommon() && GOPropertiesCommon()->TurretRotationAroundOnIdle();
}

void AttackerBattleMapObject::SetYawNodes(const Quaternion& rotation) {
    for (Transform* node : {RotationTransform(), RotationTransformBasic()}) {
        if (node) node->SetRotation(rotation);
    }
}

void AttackerBattleMapObject::RotateWithVerticalCheckTo(Quaternion targetDirHorizontal, Quaternion targetDirVertical) {
    // Without a separate pitch node the yaw nodes take the whole rotation, tilt included, and the
    // vertical one is dropped.
    if (!PitchNode()) return SetYawNodes(targetDirHorizontal);
    RotateHorizontalTo(targetDirHorizontal);
    RotateVerticalTo(targetDirVertical);
}

void AttackerBattleMapObject::RotateHorizontalTo(Quaternion targetDir) {
    SetYawNodes(AngleAxis(ToEuler(targetDir).y, Up));
}

void AttackerBattleMapObject::RotateVerticalTo(Quaternion targetDir) {
    for (Transform* node : {VerticalRotationTransform(), VerticalRotationTransformBasic()}) {
        if (node) node->SetLocalRotation(AngleAxis(ToEuler(targetDir).x, Right));
    }
}

void AttackerBattleMapObject::RotateTurretTo(Vector3 position) {
    if (!YawNode()) return;
    const Vector3 way = position - YawNode()->Position();
    if (IsNearlyZero(way)) return;
    if (TurretRotationAroundOnIdle()) _upQuaternion = AngleAxis(TurretRotationAroundUpAngle(), Right);
    RotateWithVerticalCheckTo(LookRotation(way), _upQuaternion);
}

void AttackerBattleMapObject::RotateTurretTo(Quaternion rotation, Quaternion previousVerticalRotation) {
    RotateWithVerticalCheckTo(rotation, previousVerticalRotation);
}

Vector3 AttackerBattleMapObject::GetPositionToRotateFrom(Transform* fromTransform) const {
    if (const Transform* pivot = fromTransform ? fromTransform : YawNode()) return pivot->Position();
    return AsUnit(this) ? AsUnit(this)->GetPositionWithOffset() : GetFixedPosition();
}

Quaternion AttackerBattleMapObject::GetTargetRotation(Transform* fromTransform) const {
    const Vector3 from = GetPositionToRotateFrom(fromTransform);
    const MapObject* target = Target();
    // With nothing to aim at, the given node keeps the rotation it has, so the turret does not
    // jump.
    if (!target) return fromTransform ? fromTransform->Rotation() : Quaternion();
    const Transform* point = RotateToTargetDamagePoint() ? TargetDamagePoint() : nullptr;
    // A turret does not aim down at who stands on its own foundation.
    if (point && (AsUnit(this) || target->IsFlying() || !CoordIsInsideObject(target->Position(), /*strict=*/true)))
        return LookRotation(point->Position() - from);
    return LookLevel((AsUnit(target) ? AsUnit(target)->GetPositionWithOffset() : target->GetFixedPosition()) - from);
}

void AttackerBattleMapObject::StartRotation(Routine routine) {
    StopRotating();
    _rotateTurretJob = Job::make(std::move(routine));
}

void AttackerBattleMapObject::StopRotating() {
    // The field is emptied before the job is killed, so a second call has no old job left to find.
    JobHelper::kill_job(std::exchange(_rotateTurretJob, nullptr));
}

void AttackerBattleMapObject::StartRotatingToTarget() {
    if (Target() && YawNode()) StartRotation(RotateTurretToTargetRoutine());
}

Routine AttackerBattleMapObject::RotateTurretToTargetRoutine() {
    while (YawNode() && KeepTurretRotation()) {
        const Quaternion look = GetTargetRotation(RotationTransform() ? RotationTransform() : RotationTransformBasic());
        if (PitchNode()) {
            RotateHorizontalTo(look);
            // Pitch is measured from the pitch node's own position, which may lie at another
            // height than the yaw node.
            RotateVerticalTo(GetTargetRotation(PitchNode()));
        } else {
            SetYawNodes(look);
        }
        co_yield {};
    }
}

void AttackerBattleMapObject::RotateTurret(int64_t time) {
    if (NextAction && YawNode()) StartRotation(RotateTurretFixedSpeedRoutine(NextAction->Destination));
}

// This is a plain function that picks a routine, not a coroutine, so its checks run at the call.
// Even an empty Routine makes StartRotation end the former turn.
Routine AttackerBattleMapObject::RotateTurretFixedSpeedRoutine(Vector3 position) {
    if (!YawNode()) return {};
    if (TurretRotationAroundOnIdle()) return SpinWhileIdle();
    const Vector3 way = position - YawNode()->Position();
    return IsNearlyZero(way) ? Routine() : TurnAtFixedSpeed(LookLevel(way));
}

// The target has to be level, as LookLevel makes it. RotateHorizontalTo applies yaw alone, so a
// tilted target would never compare as the same and the loop would not end.
Routine AttackerBattleMapObject::TurnAtFixedSpeed(Quaternion target) {
    while (YawNode() && !SameRotation(YawNode()->Rotation(), target)) {
        RotateHorizontalTo(TurnTowards(YawNode()->Rotation(), target, TurretAngleSpeed() * Time::SmoothDelta()));
        co_yield {};
    }
}

Routine AttackerBattleMapObject::SpinWhileIdle() {
    float angle = YawNode()->Euler().y;
    while (YawNode()) {
        // The remainder keeps the angle below a full turn: 350 plus a step of 20 gives 10.
        angle = std::fmod(angle + TurretAngleSpeed() * Time::Delta(), 360.f);
        // A default quaternion means that no elevation was set yet; once set, it is kept.
        if (SameRotation(_upQuaternion, {})) _upQuaternion = AngleAxis(TurretRotationAroundUpAngle(), Right);
        RotateWithVerticalCheckTo(AngleAxis(angle, Up), _upQuaternion);
        co_yield {};
    }
}

void AttackerBattleMapObject::RotateTurretForTime(int64_t at) {
    // The rotation is worked out once, here, so a target that moves later is not followed.
    if (Target() && YawNode()) StartRotation(RotateTurretForTimeRoutine(at, GetTargetRotation(YawNode())));
}

void AttackerBattleMapObject::RotateTurretForTimeAndPos(int64_t timeMS, Vector3 direction, bool rotateCanBeStopped) {
    // The flag still belongs to the former turn. If that one may not be stopped and is still
    // running, this request is dropped, so the flag must not be overwritten before the check.
    if (_rotateCanBeStopped) StopRotating();
    if (!YawNode() || JobHelper::is_running(_rotateTurretJob)) return;
    _rotateCanBeStopped = rotateCanBeStopped;
    StartRotation(RotateTurretForTimeRoutine(GameObjectState::Now() + timeMS, LookLevel(direction)));
}

Routine AttackerBattleMapObject::RotateTurretForTimeRoutine(int64_t at, Quaternion targetRotation) {
    if (!YawNode() || GameObjectState::Now() >= at) co_return;
    // Degrees per second, fixed at the start: 90 degrees with 1500 ms left give 90 * 1000 / 1500 =
    // 60. The check above rules out a moment already past.
    const float speed =
        AngleBetween(YawNode()->Rotation(), targetRotation) * 1000 / static_cast<float>(at - GameObjectState::Now());
    while (YawNode() && GameObjectState::Now() < at) {
        const float step = speed * Time::SmoothDelta();
        const Quaternion yaw = TurnTowards(YawNode()->Rotation(), targetRotation, step);
        RotateWithVerticalCheckTo(yaw,
                                  PitchNode() ? TurnTowards(PitchNode()->LocalRotation(), targetRotation, step) : yaw);
        co_yield {};
    }
}

} // namespace orvanta
