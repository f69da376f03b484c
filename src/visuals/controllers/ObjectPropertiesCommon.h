/*
 * Holds what a model states about itself: movement, effects, pooling, cooldowns, animation names,
 * shadows, turrets and bullets. Three data assets carry the settings of models in general, of
 * units and of buildings, and a component on the model points at them with handles. Callers ask
 * the component, whose accessors read the asset or, when its handle is empty, an object with the
 * default values written here. These initialisers are therefore the behaviour of a model without
 * assets, and changing one changes each such model.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class ObjectPropertiesScriptableObjectCommon : public DataAsset { // what many models share
public:
    // ModelMovementAlgorithmName() hands these names out as text, so renaming an enumerator
    // changes the string that its callers get.
    enum class MovementAlgorithmEnum : int32_t {
        None = 0,
        LinearMovementAlgorithm,
        LinearRotationMovementAlgorithm,
        LinearRotationMovementAlgorithmAltitudeAcceleration,
        ParabolicMovementAlgorithm,
        ParabolicMovementAlgorithmNew,
        QubicRootMovementAlgorithm,
        StayMovementAlgorithm
    };
    // Boost.Describe knows only the enumerators that are listed, so one that is added above has to
    // be added here as well.
    BOOST_DESCRIBE_NESTED_ENUM(MovementAlgorithmEnum, None, LinearMovementAlgorithm, LinearRotationMovementAlgorithm,
                               LinearRotationMovementAlgorithmAltitudeAcceleration, ParabolicMovementAlgorithm,
                               ParabolicMovementAlgorithmNew, QubicRootMovementAlgorithm, StayMovementAlgorithm)
    using Names = std::vector<std::string>;

    ~ObjectPropertiesScriptableObjectCommon() override;
    bool DamageEffectOnEnterAttack = false, GroundEffectOnActivation = false, SetDamagePointAsParent = false;
    // A code of 0 is not "none", so a check for a missing effect has to compare with -1.
    int32_t MarkerOnGroundEffectCode = -1, MarkerOnGroundEffectVersion = 1; // -1: none
    bool EffectOnGround = false;
    float DamageEffectTimeToLive = 1; // seconds, of this model as an effect
    MovementAlgorithmEnum ModelMovementAlgorithm = MovementAlgorithmEnum::None;
    bool RotateToTargetDamagePoint = false;
    Vector3 BubbleOffset{0, 2, 0};
    // The position in the list is the performance status: with the defaults, status 0 allows 20
    // instances, status 1 allows 10 and status 2 allows 5. A list from an asset takes the place of
    // the whole default.
    std::vector<int32_t> LODPoolLimit{20, 10, 5}; // instances in use, by performance status
    bool StoreInPool = true, ActivateAttackTransformsSeparated = false;
    int32_t DamageEffectCode = -1, GroundDamageEffectCode = -1; // against what flies, and what does not; -1: none
    // These are whole milliseconds, while DamageEffectTimeToLive above counts seconds: two seconds
    // are 2000 here and 2 there.
    int64_t DestroyCooldownMs = 0, SelfDestroyCooldownMs = 0;   // it stays that long after its last action
    Names IdleAnimationsList, WorkingAnimationsList, DieAnimationsList, EpicDieAnimationsList,
        FlyingTargetAttackAnimationsList, MovementAnimationsList, AttackAnimationsList, SelfDestroyAnimationsList,
        ActivationAnimationsList;
    // Fields are listed by hand. One that is added to the class but not here stays unknown to
    // whatever works from the description.
    BOOST_DESCRIBE_CLASS(ObjectPropertiesScriptableObjectCommon, (DataAsset),
                         (DamageEffectOnEnterAttack, GroundEffectOnActivation, SetDamagePointAsParent,
                          MarkerOnGroundEffectCode, MarkerOnGroundEffectVersion, EffectOnGround, DamageEffectTimeToLive,
                          ModelMovementAlgorithm, RotateToTargetDamagePoint, BubbleOffset, LODPoolLimit, StoreInPool,
                          ActivateAttackTransformsSeparated, DamageEffectCode, GroundDamageEffectCode,
                          DestroyCooldownMs, SelfDestroyCooldownMs, IdleAnimationsList, WorkingAnimationsList,
                          DieAnimationsList, EpicDieAnimationsList, FlyingTargetAttackAnimationsList,
                          MovementAnimationsList, AttackAnimationsList, SelfDestroyAnimationsList,
                          ActivationAnimationsList),
                         (), ())
};

class ObjectPropertiesScriptableObjectUnit : public DataAsset {
public:
    ~ObjectPropertiesScriptableObjectUnit() override;
    bool UseEpicDie = false, SupportVerticalStacking = true; // the second: flying ones spread in height
    float DestroyLiftingDownTime = 0.2f, AnimationsPerCell = 1, FlyingRollAmpCoeff = 1;
    // The default equals one second. DamageEffectTimeToLive is in seconds, so the two cannot be
    // compared without a factor of 1000.
    float Rotation180Time = 1000; // ms
    bool ShadowPlaneEnable = false;
    int32_t ShadowType = 0;
    Vector2 ShadowSize{1, 1}, ShadowOffset;
    BOOST_DESCRIBE_CLASS(ObjectPropertiesScriptableObjectUnit, (DataAsset),
                         (UseEpicDie, SupportVerticalStacking, DestroyLiftingDownTime, AnimationsPerCell,
                          FlyingRollAmpCoeff, Rotation180Time, ShadowPlaneEnable, ShadowType, ShadowSize, ShadowOffset),
                         (), ())
};

class ObjectPropertiesScriptableObjectBuilding : public DataAsset {
public:
    ~ObjectPropertiesScriptableObjectBuilding() override;
    bool TurretRotationAroundOnIdle = false;
    // At the default speed a full turn takes 12 seconds, and the 15 degrees of the default angle
    // take half a second.
    float TurretRotationAroundUpAngle = -15, TurretAngleSpeed = 30; // degrees, degrees a second
    Vector3 BuildsiteOffset;
    BOOST_DESCRIBE_CLASS(ObjectPropertiesScriptableObjectBuilding, (DataAsset),
                         (TurretRotationAroundOnIdle, TurretRotationAroundUpAngle, TurretAngleSpeed, BuildsiteOffset),
                         (), ())
};

// On the root of a model: what the rules, the pool and the shadows have to know of how it looks.
class ObjectPropertiesCommon : public Component {
public:
    using CommonHolder = ObjectPropertiesScriptableObjectCommon;
    using UnitHolder = ObjectPropertiesScriptableObjectUnit;
    using BuildingHolder = ObjectPropertiesScriptableObjectBuilding;
    using Transforms = std::vector<Handle<Transform>>;
    using Names = std::vector<std::string>;

    ~ObjectPropertiesCommon() override;
    Handle<CommonHolder> PropHolderCommon; // a model without one has the defaults, here and below
    Handle<UnitHolder> PropHolderUnit;
    Handle<BuildingHolder> PropHolderBuilding;
    // These handles can be empty, and unlike the property holders they have no default to fall
    // back on, so a user has to test them.
    Handle<Transform> BasicTransform, RotationTransform, VerticalBasicRotationTransform; // root, turret, barrel
    // The body, and where it is hit
    Handle<Transform> ObjectTransform, DamagePoint;
    // Where shots begin, and what is shown while it attacks or works
    Transforms ShotPoints, AttackTransformsContinuous, AttackTransformsEveryAttack, WorkingTransforms;
    Transforms DisabledOnFreezeTransforms, DisabledOnSelectTransforms;

    // The reference leads into the asset that the handle holds, or into a default object that
    // lives as long as the program. It needs no null test, but it must not be kept longer than the
    // asset, so fetch it anew instead of storing it.
    const CommonHolder& Common() const;
    const UnitHolder& Unit() const;
    const BuildingHolder& Building() const;

    // Of all models
    bool ActivateAttackTransformsSeparated() const { return Common().ActivateAttackTransformsSeparated; }
    // The accessors look the holder up at each call and keep no copy, so a holder that is replaced
    // shows its values at the next call.
    bool DamageEffectOnEnterAttack() const { return Common().DamageEffectOnEnterAttack; }
    int32_t GroundDamageEffectCode() const { return Common().GroundDamageEffectCode; }
    int32_t DamageEffectCode() const { return Common().DamageEffectCode; }
    bool EffectOnGround() const { return Common().EffectOnGround; }
    bool GroundEffectOnActivation() const { return Common().GroundEffectOnActivation; }
    bool SetDamagePointAsParent() const { return Common().SetDamagePointAsParent; }
    int32_t MarkerOnGroundEffectCode() const { return Common().MarkerOnGroundEffectCode; }
    int32_t MarkerOnGroundEffectVersion() const { return Common().MarkerOnGroundEffectVersion; }
    float DamageEffectTimeToLive() const { return Common().DamageEffectTimeToLive; }
    bool RotateToTargetDamagePoint() const { return Common().RotateToTargetDamagePoint; }
    // Vectors and lists come back by reference, without a copy, and live only as long as the
    // holder that contains them.
    const Vector3& BubbleOffset() const { return Common().BubbleOffset; }
    const std::vector<int32_t>& LODPoolLimit() const { return Common().LODPoolLimit; }
    // True without a holder, so a model has to have an asset to opt out of the pool.
    bool StoreInPool() const { return Common().StoreInPool; }
    // Zero without a holder, which means that the model does not stay after its last action.
    int64_t DestroyCooldownMs() const { return Common().DestroyCooldownMs; }
    int64_t SelfDestroyCooldownMs() const { return Common().SelfDestroyCooldownMs; }
    // Returned by value, because the text is made from the enumerator at each call and is not
    // stored in the holder.
    std::string ModelMovementAlgorithmName() const; // "" for none
    // The lists of names are empty without a holder, and also when the asset names no clips. A
    // caller that picks an entry has to check the size first.
    const Names& IdleAnimationsList() const { return Common().IdleAnimationsList; }
    const Names& WorkingAnimationsList() const { return Common().WorkingAnimationsList; }
    const Names& DieAnimationsList() const { return Common().DieAnimationsList; }
    const Names& EpicDieAnimationsList() const { return Common().EpicDieAnimationsList; }
    const Names& FlyingTargetAttackAnimationsList() const { return Common().FlyingTargetAttackAnimationsList; }
    const Names& MovementAnimationsList() const { return Common().MovementAnimationsList; }
    const Names& AttackAnimationsList() const { return Common().AttackAnimationsList; }
    const Names& SelfDestroyAnimationsList() const { return Common().SelfDestroyAnimationsList; }
    const Names& ActivationAnimationsList() const { return Common().ActivationAnimationsList; }

    // Of units
    bool UseEpicDie() const { return Unit().UseEpicDie; }
    // Without a unit holder this is true while UseEpicDie() is false, so a missing holder does not
    // simply mean that everything is off.
    bool SupportVerticalStacking() const { return Unit().SupportVerticalStacking; }
    float DestroyLiftingDownTime() const { return Unit().DestroyLiftingDownTime; }
    float AnimationsPerCell() const { return Unit().AnimationsPerCell; }
    float FlyingRollAmpCoeff() const { return Unit().FlyingRollAmpCoeff; }
    float Rotation180Time() const { return Unit().Rotation180Time; }
    bool ShadowPlaneEnable() const { return Unit().ShadowPlaneEnable; }
    int32_t ShadowType() const { return Unit().ShadowType; }
    const Vector2& ShadowSize() const { return Unit().ShadowSize; }
    const Vector2& ShadowOffset() const { return Unit().ShadowOffset; }

    // Of buildings
    bool TurretRotationAroundOnIdle() const { return Building().TurretRotationAroundOnIdle; }
    float TurretRotationAroundUpAngle() const { return Building().TurretRotationAroundUpAngle; }
    float TurretAngleSpeed() const { return Building().TurretAngleSpeed; }
    const Vector3& BuildsiteOffset() const { return Building().BuildsiteOffset; }

    // Of bullets
    float BulletSpeedCoeff = 0;          // the share of the flight that is cut off
    // To be compared with the squared length of the way that is left, which saves a square root:
    // 0.25 here means half a unit of distance.
    float BulletMinDistanceToTarget = 0; // squared: nearer than this it has landed
    float BulletDestroyDelay = 0;        // seconds that it stays after that

    // What a bullet is without a description of the attack
    static constexpr bool IsParticleBullet = false, DoNotCutoffBulletLifetime = false, RandomizeBulletsCoords = false;
    // These are constants of the class, equal for all models, and no asset can change them. They
    // can be read through the component like its other properties.
    static constexpr int32_t NumberOfBullets = 0, BulletCode = -1, BulletDelayMS = 0;
    static constexpr float BulletsInterval = 0, ParabolicBulletMaxHeight = 3;
    static constexpr std::string_view BulletMovementAlgorithmName = "";

private:
    // The three bullet numbers above are described because they are set per model. The static
    // constants are left out, as no object stores them.
    BOOST_DESCRIBE_CLASS(ObjectPropertiesCommon, (Component),
                         (PropHolderCommon, PropHolderUnit, PropHolderBuilding, BasicTransform, RotationTransform,
                          VerticalBasicRotationTransform, ObjectTransform, DamagePoint, ShotPoints,
                          AttackTransformsContinuous, AttackTransformsEveryAttack, WorkingTransforms,
                          DisabledOnFreezeTransforms, DisabledOnSelectTransforms, BulletSpeedCoeff,
                          BulletMinDistanceToTarget, BulletDestroyDelay),
                         (), ())
};

} // namespace orvanta
