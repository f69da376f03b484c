/*
 * Flies a projectile from its launcher to its target and plays the hit. A view asks its derived
 * class for a movement algorithm at the start of a flight, feeds it the target and progress at
 * each step, and copies the resulting position and rotation to MoveTransform. The algorithms keep
 * the state of one flight; the settings come from data assets named Holder. Without a Holder the
 * type is NONE, no algorithm is made, and the steps do nothing.
 */
#include "visuals/projectiles/TolvaneBulletViewController.h"

#include "engine/motion/Spline.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using enum TOLVANE_MOVEMENT_TYPE_ENUM;

// ---- The ways of flying

void TolvaneMovementAlgorithmBase::LookAlong(const Vector3& way) {
    // A zero way has no direction, so the last rotation stays.
    if (!IsZero(way)) m_currentRotation = LookRotation(Normalized(way));
}

void TolvaneMovementAlgorithmLinearWithMoveOrientation::UpdateMove(float progress) {
    m_currentPosition = OnLine(progress);
    // Faces along the whole line from start to target, so a moving target turns the projectile
    // too.
    LookAlong(_targetPosition - _startPosition);
}

TolvaneMovementAlgorithmParabolic::TolvaneMovementAlgorithmParabolic(const TolvaneMovementAlgorithmDescParabolic& desc)
    : TolvaneMovementAlgorithmBase(desc) {
    // The arc flattens with the square of the distance. With a ReferenceDistance of 10 and a
    // HeightAmplitude of 4, a shot over 5 has reach 0.5 and rises 0.25 * 4 = 1. From 10 on it
    // rises the full 4. A zero reference means no arc and avoids the division. The height is fixed
    // here, even if the target moves later.
    const float reach = desc.ReferenceDistance == 0
                            ? 0
                            : Maths::Clamp01(Length(_targetPosition - _startPosition) / desc.ReferenceDistance);
    m_heightAmplitude = reach * reach * desc.HeightAmplitude;
}

void TolvaneMovementAlgorithmParabolic::UpdateMove(float progress) {
    // The sine lifts the straight line by nothing at the ends and by the full amplitude at
    // progress 0.5. At progress 0 the position stays as it was set.
    if (progress != 0)
        m_currentPosition = OnLine(progress) + Vector3{0, std::sin(Maths::Pi * progress) * m_heightAmplitude, 0};
}

void TolvaneMovementAlgorithmParabolicWithMoveOrientation::UpdateMove(float progress) {
    // Must be saved first, because the base step overwrites m_currentPosition.
    const Vector3 before = m_currentPosition;
    TolvaneMovementAlgorithmParabolic::UpdateMove(progress);
    // Faces along the last step. At progress 0 there has been no step yet, so a point a tenth of
    // the way along the straight line serves instead.
    LookAlong((progress == 0 ? OnLine(0.1f) : m_currentPosition) - before);
}

// Lays the path through four nodes: the launcher, the end of the straight part, a swerved middle
// and the displaced target. The random offsets are drawn once here, so they hold for the whole
// flight. Without a usable path, the position stays at the start.
TolvaneMovementAlgorithmSimpleRocket::TolvaneMovementAlgorithmSimpleRocket(TolvaneMovementAlgorithmDescSpline desc)
    : TolvaneMovementAlgorithmBase(desc)
    , m_desc(std::move(desc)) {
    if (!HasPath()) return;
    const Vector3 ahead = m_desc.StartingDirection ? m_desc.StartingDirection->Position() : _targetPosition;
    // With the start at 0, the target 10 ahead and a StraightPathLength of 2, this point lies at
    // 2. Half of the remaining 8 is 4, so node 2 lies at 6 before its swerve.
    const Vector3 out = _startPosition + Normalized(ahead - _startPosition) * m_desc.StraightPathLength;
    // Limits the swerve on each axis to half the remaining way, so that a short shot does not bend
    // too far.
    const float half = Length(_targetPosition - out) / 2, far = std::min(m_desc.MaxTrajectoryRandomOffset, half);
    const Vector3 swerve{Random::Range(-far, far), Random::Range(-far, far), Random::Range(-far, far)};
    const float miss = m_desc.MaxDamageRandomOffset;
    // The height offset starts at 0, so the end point does not fall below the target.
    m_damagePositionRandomOffset = {Random::Range(-miss, miss), Random::Range(0.0f, miss), Random::Range(-miss, miss)};
    PlaceNode(0, _startPosition);
    PlaceNode(1, out);
    PlaceNode(2, out + Normalized(_targetPosition - _startPosition) * half + swerve);
    PlaceNode(3, _targetPosition + m_damagePositionRandomOffset);
    Sample(0);
}

bool TolvaneMovementAlgorithmSimpleRocket::HasPath() const {
    // Nodes 0 to 3 are written by index, so fewer than four would be out of range.
    return m_desc.PathSpline && m_desc.PathSpline->GetNodes().size() >= 4;
}

// Nodes and samples both count as points of the world here, wherever the path's object stands.
void TolvaneMovementAlgorithmSimpleRocket::PlaceNode(int32_t index, const Vector3& world) {
    m_desc.PathSpline->SetNodePosition(index, world);
}

void TolvaneMovementAlgorithmSimpleRocket::Sample(float share) {
    // The path is sampled in units of nodes: with four nodes, a share of 0.5 becomes 1.5, halfway
    // between nodes 1 and 2.
    const SplineSample sample = m_desc.PathSpline->Sample(share * float(m_desc.PathSpline->GetNodes().size() - 1));
    m_currentPosition = sample.Location;
    m_currentRotation = sample.Rotation;
}

void TolvaneMovementAlgorithmSimpleRocket::UpdateMove(float progress) {
    if (!HasPath() || m_desc.BulletSpeedCurve.IsEmpty()) return;
    // Only the end follows the target. The stored offset is added again so that the miss stays the
    // same from step to step.
    PlaceNode(3, _targetPosition + m_damagePositionRandomOffset);
    // The curve turns progress in time into a share of the path, which sets the speed along it.
    Sample(m_desc.BulletSpeedCurve.Evaluate(progress));
}

// ---- The view

TolvaneBulletViewController::~TolvaneBulletViewController() = default;

void TolvaneBulletViewController::InitWithStartPosition(const Vector3& targetPosition) {
    if (!MoveTransform) return;
    // Brings the transform back to its parent's origin before its world position is read below as
    // the start of the flight. In the other order, a reused projectile would start where its last
    // flight ended.
    MoveTransform->SetLocalPosition({});
    if (MovementType() != NONE)
        m_movementAlgorithm = MakeMovementAlgorithm({MoveTransform->Position(), targetPosition});
    // Takes the pose for progress 0 before the renderers come on, so that the projectile does not
    // show in its old place.
    UpdateMoveBullet(targetPosition, 0);
    SetVisibleRenders(true);
}

void TolvaneBulletViewController::UpdateMoveBullet(const Vector3& targetPosition, float progress) {
    if (!m_movementAlgorithm) return;
    m_movementAlgorithm->UpdateMove(targetPosition, progress);
    MoveTransform->SetPosition(m_movementAlgorithm->GetPosition());
    // LINEAR keeps whatever rotation the transform has. PARABOLIC computes no rotation either, but
    // it is not excepted, so its projectile gets the default one.
    if (MovementType() != LINEAR) MoveTransform->SetRotation(m_movementAlgorithm->GetRotation());
}

// Ends the flight: without the algorithm, later UpdateMoveBullet calls do nothing until the next
// InitWithStartPosition. The renderers are hidden even if there is no MoveTransform to place the
// hit effect.
void TolvaneBulletViewController::OnDamage() {
    m_movementAlgorithm.reset();
    SetVisibleRenders(false);
    if (!MoveTransform) return;
    const Vector3 place =
        UseDamageOnGroundPosition ? AtHeight(MoveTransform->Position(), 0) : MoveTransform->Position();
    Quaternion turn = UseDamageRotation ? MoveTransform->Rotation() : Quaternion();
    // Drops the vertical part of the forward direction, so the effect lies level: (0, -0.6, 0.8)
    // becomes (0, 0, 0.8).
    if (UseGroundLockRotation) turn = LookRotation(AtHeight(turn * Vector3{0, 0, 1}, 0));
    // Works on a copy, so the configured DamageEffect keeps its own offset and rotation for later
    // hits.
    VfxInstantiateProperties hit = DamageEffect;
    hit.Offset = {place};
    hit.Rotation = {turn, Space::Own};
    MakeVfx(hit, {});
    PlaySoundAt(DamageSoundEffectName, place);
}

void TolvaneBulletViewController::SetVisibleRenders(bool visible) {
    EnableRenderers(HideRenderAfterDamage, visible);
}

class ProjectileVcPropHolderLinear : public DataAsset {
public:
    bool UseOrientation = false;

    BOOST_DESCRIBE_CLASS(ProjectileVcPropHolderLinear, (DataAsset), (UseOrientation), (), ())
};

class ProjectileVcLinear : public TolvaneBulletViewController {
    TOLVANE_MOVEMENT_TYPE_ENUM MovementType() const override {
        return !Holder ? NONE : Holder->UseOrientation ? LINEAR_ORIENTATION : LINEAR;
    }

    // Reads Holder without a check, which holds because InitWithStartPosition calls it only when
    // MovementType is not NONE. The other two views rely on the same order.
    Algorithm MakeMovementAlgorithm(const TolvaneMovementAlgorithmDescBase& way) const override {
        if (Holder->UseOrientation) return std::make_unique<TolvaneMovementAlgorithmLinearWithMoveOrientation>(way);
        return std::make_unique<TolvaneMovementAlgorithmLinear>(way);
    }

    Handle<ProjectileVcPropHolderLinear> Holder;

    BOOST_DESCRIBE_CLASS(ProjectileVcLinear, (TolvaneBulletViewController), (), (), (Holder))
};

class ProjectileVcPropHolderParabolic : public DataAsset {
public:
    bool UseOrientation = false;
    float HeightAmplitude = 0, ReferenceDistance = 0;

    BOOST_DESCRIBE_CLASS(ProjectileVcPropHolderParabolic, (DataAsset),
                         (UseOrientation, HeightAmplitude, ReferenceDistance), (), ())
};

class ProjectileVcParabolic : public TolvaneBulletViewController {
    TOLVANE_MOVEMENT_TYPE_ENUM MovementType() const override {
        return !Holder ? NONE : Holder->UseOrientation ? PARABOLIC_ORIENTATION : PARABOLIC;
    }

    Algorithm MakeMovementAlgorithm(const TolvaneMovementAlgorithmDescBase& way) const override {
        const TolvaneMovementAlgorithmDescParabolic arc{way, Holder->HeightAmplitude, Holder->ReferenceDistance};
        if (Holder->UseOrientation) return std::make_unique<TolvaneMovementAlgorithmParabolicWithMoveOrientation>(arc);
        return std::make_unique<TolvaneMovementAlgorithmParabolic>(arc);
    }

    Handle<ProjectileVcPropHolderParabolic> Holder;

    BOOST_DESCRIBE_CLASS(ProjectileVcParabolic, (TolvaneBulletViewController), (), (), (Holder))
};

class ProjectileVcPropHolderSimpleRocket : public DataAsset {
public:
    AnimationCurve BulletSpeedCurve;
    float StraightPathLength = 0, MaxTrajectoryRandomOffset = 0, MaxDamageRandomOffset = 0;

    BOOST_DESCRIBE_CLASS(ProjectileVcPropHolderSimpleRocket, (DataAsset),
                         (BulletSpeedCurve, StraightPathLength, MaxTrajectoryRandomOffset, MaxDamageRandomOffset), (),
                         ())
};

class ProjectileVcSimpleRocket : public TolvaneBulletViewController {
    TOLVANE_MOVEMENT_TYPE_ENUM MovementType() const override { return Holder ? SIMPLE_ROCKET : NONE; }

    Algorithm MakeMovementAlgorithm(const TolvaneMovementAlgorithmDescBase& way) const override {
        return std::make_unique<TolvaneMovementAlgorithmSimpleRocket>(TolvaneMovementAlgorithmDescSpline{
            way, Spline, Holder->BulletSpeedCurve, StartingDirectionPoint, Holder->StraightPathLength,
            Holder->MaxTrajectoryRandomOffset, Holder->MaxDamageRandomOffset});
    }

    Handle<ProjectileVcPropHolderSimpleRocket> Holder;
    // The type is qualified because the member has the same name and hides it within the class.
    Handle<orvanta::Spline> Spline;
    Handle<Transform> StartingDirectionPoint;

    BOOST_DESCRIBE_CLASS(ProjectileVcSimpleRocket, (TolvaneBulletViewController), (), (),
                         (Holder, Spline, StartingDirectionPoint))
};

// The settings and derived views have no header, so a new one declared above must be added to this
// list as well.
static const AllRegistered<TolvaneBulletViewController, ProjectileVcPropHolderLinear, ProjectileVcLinear,
                           ProjectileVcPropHolderParabolic, ProjectileVcParabolic, ProjectileVcPropHolderSimpleRocket,
                           ProjectileVcSimpleRocket>
    registered;

} // namespace orvanta
