/*
 * Describes bullets that a view fires at a point or an object. A data asset holds what a bullet
 * shows and plays on its way and at its hit, the base class runs the flight, and a subclass adds
 * only the path, as a function of the share flown. Init may be called again on the same bullet for
 * its next flight, and replaces the target and the lifetime of the last one.
 */
#pragma once

#include "engine/scene/DataAsset.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/projectiles/ProjectileVCBase.h"
#include "visuals/projectiles/TargetPositionProvider.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class BattleMapObject;

// Chooses in DamageDirection how the hit effect is turned; NONE leaves it unturned.
enum class DAMAGE_EFFECT_ORIENTATION : int32_t { NONE = 0, RANDOM_ROTATION, FROM_BULLET_DIRECTION };
BOOST_DESCRIBE_ENUM(DAMAGE_EFFECT_ORIENTATION, NONE, RANDOM_ROTATION, FROM_BULLET_DIRECTION)

class BulletViewControllerBasePropHolder : public DataAsset {
public:
    ~BulletViewControllerBasePropHolder() override;

    bool IsRotateToDirection = false;
    float LiveAfterDamage = 0; // seconds for which its trail lingers
    std::string CreateSoundName, DamageVfxName, DamageSoundName;
    bool UseAnimation = false, UseFadeout = false; // with both, it plays the next state as it arrives
    int32_t FadeoutAnimationIndex = 0;
    // The first keeps the direction of the hit level, with a y of 0, and changes nothing for NONE.
    // The second puts the effect at height 0, under or over the target.
    bool DamageLockPlaneRotation_XZ = false, EffectOnGround = false;
    DAMAGE_EFFECT_ORIENTATION DamageVfxOrientation = DAMAGE_EFFECT_ORIENTATION::NONE;

    BOOST_DESCRIBE_CLASS(BulletViewControllerBasePropHolder, (DataAsset),
                         (IsRotateToDirection, LiveAfterDamage, CreateSoundName, DamageVfxName, DamageSoundName,
                          UseAnimation, UseFadeout, FadeoutAnimationIndex, DamageLockPlaneRotation_XZ, EffectOnGround,
                          DamageVfxOrientation),
                         (), ())
};

// A bullet that a view has fired: it flies for a given time, shows its hit and goes back to the pool.
class BulletViewControllerBase : public ProjectileVCBase {
public:
    using BulletMovementAlgorithmBase = std::function<Vector3(const Vector3& start, const Vector3& end, float share)>;

    ~BulletViewControllerBase() override;

    Handle<BulletViewControllerBasePropHolder> Holder; // without it the bullet does not move
    // Hidden at the hit only if LiveAfterDamage is above 0, and shown again by the next Init.
    std::vector<Handle<SceneObject>> HideAfterDamage;
    // May be empty; the hit then goes without the fadeout state.
    Handle<AnimatorViewController_OV_Wex> AnimatorVC;

    void Init(Ref<VfxHolder> selfVfxHolder, const Vector3& targetPos, float flyTime);
    void Init(Ref<VfxHolder> selfVfxHolder, BattleMapObject& target, float flyTime);
    static Quaternion MoveDirectionRotation(const Vector3& prevPos, const Vector3& newPos);

protected:
    // Called once for each flight, after _targetPositionProvider is set. The path it returns gets
    // the same start each time, but an end that may move.
    virtual BulletMovementAlgorithmBase MakeBulletMovementAlgorithm() const = 0;

    // Filled anew by each Init, before OnInit starts the flight that reads it.
    std::optional<TargetPositionProvider> _targetPositionProvider;

private:
    void OnInit(Ref<VfxHolder> selfVfxHolder, float flyTime);
    Task<> StartFlyAnimationTask(float flyTime, CancellationToken token);
    void Arrive(const Vector3& target);
    Vector3 DamageDirection() const;

    BOOST_DESCRIBE_CLASS(BulletViewControllerBase, (ProjectileVCBase), (Holder, HideAfterDamage, AnimatorVC), (), ())
};

class BulletVC_Linear : public BulletViewControllerBase {
public:
    ~BulletVC_Linear() override;

    // Keeps the height of the start during the flight, whatever the height of the target.
    bool LockHeight = false;

private:
    BulletMovementAlgorithmBase MakeBulletMovementAlgorithm() const override;

    BOOST_DESCRIBE_CLASS(BulletVC_Linear, (BulletViewControllerBase), (LockHeight), (), ())
};

class BulletVC_Parabolic : public BulletViewControllerBase {
public:
    ~BulletVC_Parabolic() override;

    // The rise grows with the distance: a target 2 away gives 5 * 2 / 4 = 2.5.
    float Height = 5, ReferenceDistance = 4; // it rises so high over so long a way

private:
    BulletMovementAlgorithmBase MakeBulletMovementAlgorithm() const override;

    BOOST_DESCRIBE_CLASS(BulletVC_Parabolic, (BulletViewControllerBase), (Height, ReferenceDistance), (), ())
};

} // namespace orvanta
