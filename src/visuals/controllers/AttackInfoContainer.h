/*
 * Holds the data that describes how attacks look, split by whether the target flies. Settings live
 * in AttackInfoPropContainer, which an ObjectPropertiesAttackInfo asset stores once for ground and
 * once for air. ObjectPropertiesAttackTransform adds a model's own transforms for both kinds and
 * may point to such an asset. AttackInfoContainer::Of joins these sources into one value for one
 * kind of target.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class ObjectPropertiesCommon;

class AttackInfoPropContainer { // how the shots at one kind of target look
public:
    bool IsParticleBullet = false;
    int32_t NumberOfBullets = 0, BulletCode = -1; // -1: no bullet
    std::string BulletMovementAlgorithmName;
    int32_t BulletDelayMS = 0;
    bool DoNotCutoffBulletLifetime = false, ActivateAttackTransformsSeparated = false;
    float BulletsInterval = 0;
    bool RandomizeBulletsCoords = false, DamageEffectOnEnterAttack = false;
    // Empty when the source has no effect code; CreateClone from the common properties writes the
    // code as decimal text.
    std::string DamageEffectName;
    bool FireOnGround = false, LockAnyRotationDamage = false, LockVerticalRotationDamage = false;

    // Returns an independent copy, so changing it leaves the source, such as a shared asset's
    // settings, as it was.
    static AttackInfoPropContainer CreateClone(const AttackInfoPropContainer& source) { return source; }
    static AttackInfoPropContainer CreateClone(const ObjectPropertiesCommon* objectProp, bool isFlyingTarget);

    // The lists name bases, public, protected and private members. A new field must be added here
    // too, or code that walks the description will not see it.
    BOOST_DESCRIBE_CLASS(AttackInfoPropContainer, (),
                         (IsParticleBullet, NumberOfBullets, BulletCode, BulletMovementAlgorithmName, BulletDelayMS,
                          DoNotCutoffBulletLifetime, ActivateAttackTransformsSeparated, BulletsInterval,
                          RandomizeBulletsCoords, DamageEffectOnEnterAttack, DamageEffectName, FireOnGround,
                          LockAnyRotationDamage, LockVerticalRotationDamage),
                         (), ())
};

class ObjectPropertiesAttackInfo : public DataAsset {
public:
    ~ObjectPropertiesAttackInfo() override;

    // Of copies one of the two whole, never mixing fields: AirInfo for a flying target, GroundInfo
    // otherwise.
    AttackInfoPropContainer GroundInfo, AirInfo;

    BOOST_DESCRIBE_CLASS(ObjectPropertiesAttackInfo, (DataAsset), (GroundInfo, AirInfo), (), ())
};

class ObjectPropertiesAttackTransform : public Component { // on models that shoot otherwise at what flies
public:
    ~ObjectPropertiesAttackTransform() override;

    // Once a model has this component, these lists replace those of ObjectPropertiesCommon
    // entirely. An empty list therefore means no transforms, not a return to the common ones.
    std::vector<Handle<Transform>> GroundShotPoints, AirShotPoints;
    std::vector<Handle<Transform>> GroundAttackTransformsEveryAttack, AirAttackTransformsEveryAttack;
    std::vector<Handle<Transform>> GroundAttackTransformsContinuous, AirAttackTransformsContinuous;
    // May be null; the settings are then derived from ObjectPropertiesCommon while the lists above
    // still apply.
    Handle<ObjectPropertiesAttackInfo> CommonAttackInfo;

    BOOST_DESCRIBE_CLASS(ObjectPropertiesAttackTransform, (Component),
                         (GroundShotPoints, AirShotPoints, GroundAttackTransformsEveryAttack,
                          AirAttackTransformsEveryAttack, GroundAttackTransformsContinuous,
                          AirAttackTransformsContinuous, CommonAttackInfo),
                         (), ())
};

// Of builds this by position, so the order of the members, and of the three lists of equal type,
// is part of its contract.
struct AttackInfoContainer { // all that an attacker shows against one kind of target
    AttackInfoPropContainer Prop;
    std::vector<Handle<Transform>> ShotPoints, AttackTransformsContinuous, AttackTransformsEveryAttack;

    // None for a model without ObjectPropertiesCommon.
    static std::optional<AttackInfoContainer> Of(const SceneObject& model, bool isFlyingTarget);
};

} // namespace orvanta
