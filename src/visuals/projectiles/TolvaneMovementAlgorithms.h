// Where a projectile is at each share of its flight. An algorithm serves one flight; its target may move meanwhile.
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Spline;

// LINEAR is special to the view, which then leaves the rotation alone. For each other type that
// has an algorithm, it applies the algorithm's rotation.
enum class TOLVANE_MOVEMENT_TYPE_ENUM : int32_t {
    NONE = 0,
    LINEAR,
    LINEAR_ORIENTATION,
    PARABOLIC,
    PARABOLIC_ORIENTATION,
    SIMPLE_ROCKET
};

struct TolvaneMovementAlgorithmDescBase {
    Vector3 StartPosition, TargetPosition;
};

struct TolvaneMovementAlgorithmDescParabolic : TolvaneMovementAlgorithmDescBase {
    float HeightAmplitude = 0, ReferenceDistance = 0; // It rises so high from that distance on.
};

struct TolvaneMovementAlgorithmDescSpline : TolvaneMovementAlgorithmDescBase {
    Handle<Spline> PathSpline; // Its first four nodes are moved.
    // Maps progress to the share of the path covered. If it is empty, the rocket stays at its
    // first sample.
    AnimationCurve BulletSpeedCurve;
    // A point the rocket first heads for; without one it heads for the target.
    Handle<Transform> StartingDirection;
    // Lengths in world units. The trajectory offset is further limited by the distance left, the
    // damage offset is not.
    float StraightPathLength = 0, MaxTrajectoryRandomOffset = 0, MaxDamageRandomOffset = 0;
};

class TolvaneMovementAlgorithmBase {
public:
    // The current position begins at the start, so GetPosition is usable before the first step.
    explicit TolvaneMovementAlgorithmBase(const TolvaneMovementAlgorithmDescBase& desc)
        : _startPosition(desc.StartPosition)
        , _targetPosition(desc.TargetPosition)
        , m_currentPosition(desc.StartPosition) {}
    virtual ~TolvaneMovementAlgorithmBase() = default;

    // Stores the new target before the step, since the overrides read _targetPosition. Each
    // override of the one-argument form hides this one in its class, so callers go through the
    // base type.
    void UpdateMove(const Vector3& targetPosition, float progress) { // The last progress may pass 1.
        _targetPosition = targetPosition;
        UpdateMove(progress);
    }
    const Vector3& GetPosition() const { return m_currentPosition; }
    const Quaternion& GetRotation() const { return m_currentRotation; }

protected:
    virtual void UpdateMove(float progress) = 0;
    Vector3 OnLine(float progress) const { return Lerp(_startPosition, _targetPosition, progress); }
    // Sets the rotation to face `way`, or keeps it if `way` is zero.
    void LookAlong(const Vector3& way);

    // The start stays fixed for the flight, while the target is replaced at each step. An override
    // has to write the current position itself.
    Vector3 _startPosition, _targetPosition, m_currentPosition;
    Quaternion m_currentRotation;
};

class TolvaneMovementAlgorithmLinear : public TolvaneMovementAlgorithmBase {
public:
    using TolvaneMovementAlgorithmBase::TolvaneMovementAlgorithmBase;

private:
    void UpdateMove(float progress) override { m_currentPosition = OnLine(progress); }
};

class TolvaneMovementAlgorithmLinearWithMoveOrientation : public TolvaneMovementAlgorithmBase {
public:
    using TolvaneMovementAlgorithmBase::TolvaneMovementAlgorithmBase;

private:
    void UpdateMove(float progress) override;
};

class TolvaneMovementAlgorithmParabolic : public TolvaneMovementAlgorithmBase {
public:
    explicit TolvaneMovementAlgorithmParabolic(const TolvaneMovementAlgorithmDescParabolic& desc);

protected:
    void UpdateMove(float progress) override;

private:
    // Peak of the arc above the straight line, worked out once from the first distance.
    float m_heightAmplitude;
};

class TolvaneMovementAlgorithmParabolicWithMoveOrientation : public TolvaneMovementAlgorithmParabolic {
public:
    using TolvaneMovementAlgorithmParabolic::TolvaneMovementAlgorithmParabolic;

private:
    // Compares the position before and after the base step, so the steps must come in order of
    // flight.
    void UpdateMove(float progress) override;
};

// It leaves its launcher straight, swerves at random, and ends somewhere about its target.
class TolvaneMovementAlgorithmSimpleRocket : public TolvaneMovementAlgorithmBase {
public:
    // Moves the nodes of the shared path object at once, so two flights at a time on one Spline
    // would disturb each other.
    explicit TolvaneMovementAlgorithmSimpleRocket(TolvaneMovementAlgorithmDescSpline desc);

private:
    void UpdateMove(float progress) override;
    // True if there is a path with at least four nodes. It is asked again at each step, because
    // the path object may go away during the flight.
    bool HasPath() const;
    void PlaceNode(int32_t index, const Vector3& world);
    // Takes both position and rotation from the path at a share from 0 to 1.
    void Sample(float share);

    TolvaneMovementAlgorithmDescSpline m_desc;
    // Drawn once per flight and added to the target at each step, so the end point moves with the
    // target without jitter.
    Vector3 m_damagePositionRandomOffset;
};

} // namespace orvanta
