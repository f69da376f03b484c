/*
 * Declares the view of a unit whose shot has several timed parts: a gun rollback, two muzzle
 * objects and two line tracers. A shot has one clock and one duration, and each timed part has its
 * own curve. The public fields are the settings and scene links, while the private ones hold the
 * progress of the shot and of the turn.
 */
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/UnitViewControllerBase.h"

namespace orvanta {

// Forward declarations are enough here because the class only holds handles to these types; code
// that reaches into them must include their headers.
class LineRenderer;
class ParticleSystem;

class DragonflyViewController : public UnitViewControllerBase { // turns to its target and fires two tracers
public:
    ~DragonflyViewController() override;
    void OnCreate() override;
    void OnFrame() override;
    // Disabling goes through ResetShot, while the end of the repeated attack effects calls only
    // the animation reset.
    void OnDisable() override { ResetShot(); }
    void StartAttackRepeatableEffectsImpl() override;
    void StopAttackRepeatableEffectsImpl() override { ResetShotAnimation(); }
    void OnLeaveAttackStateImpl() override;

    Handle<Transform> BodyTransform, GunTransform;
    Handle<SceneObject> MuzzleR, MuzzleL;
    Handle<LineRenderer> BulletTrailR, BulletTrailL; // they stand at the muzzles
    Handle<ParticleSystem> DamageParticleSystem;
    float ShotAnimationTime = 1;
    AnimationCurve GunRollbackOffsetCurve, GunMuzzleEnableCurve, TrailTransparencyCurve; // over its seconds
    float TARGET_ROTATION_SPEED = 1, GUN_BODY_DISTANCE = 0.4f;
    bool UnscaledDeltaTime = false;

    void DoShotToTargetTransform(const Transform* target);
    void ResetShotAnimation();
    void ResetShot();

private:
    void StartShot(bool targetIsUnit, const Vector3& damagePoint);
    void BuildBulletTrail(bool targetIsUnit, const Vector3& damagePoint);
    void DrawTracer(const Handle<LineRenderer>& line, const Vector3& end);
    void EmitParticleAtPosition(const Vector3& position);
    void ShowShot(float time);
    void GunMuzzleEnable(float time);
    void GunRollbackOffset(float time);
    void TrailTransparency(float time);
    void TurnBody(float step);

    bool m_shotComplited = true;
    float m_shotTime = 0, m_lookAtTargetValue = 0;

    // Each public field is listed for reflection; the three private ones are left out, so they are
    // not seen as settings.
    BOOST_DESCRIBE_CLASS(DragonflyViewController, (UnitViewControllerBase),
                         (BodyTransform, GunTransform, MuzzleR, MuzzleL, BulletTrailR, BulletTrailL,
                          DamageParticleSystem, ShotAnimationTime, GunRollbackOffsetCurve, GunMuzzleEnableCurve,
                          TrailTransparencyCurve, TARGET_ROTATION_SPEED, GUN_BODY_DISTANCE, UnscaledDeltaTime),
                         (), ())
};

} // namespace orvanta
