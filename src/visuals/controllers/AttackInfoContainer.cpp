/*
 * Gathers what an attacking model shows against a ground or flying target. Of starts from the
 * model's ObjectPropertiesCommon, turned into attack settings by CreateClone, and then lets an
 * ObjectPropertiesAttackTransform on the same model replace parts of them. The target kind picks
 * the damage effect code as well as the ground or air half of the replacing data.
 */
#include "visuals/controllers/AttackInfoContainer.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

static const Registered<ObjectPropertiesAttackInfo> registeredObjectPropertiesAttackInfo;
static const Registered<ObjectPropertiesAttackTransform> registeredObjectPropertiesAttackTransform;

ObjectPropertiesAttackInfo::~ObjectPropertiesAttackInfo() = default;
ObjectPropertiesAttackTransform::~ObjectPropertiesAttackTransform() = default;

// Fields not set here keep their defaults, so the result has no bullets and BulletCode -1. A null
// objectProp gives the defaults throughout.
AttackInfoPropContainer AttackInfoPropContainer::CreateClone(const ObjectPropertiesCommon* objectProp,
                                                             bool isFlyingTarget) {
    AttackInfoPropContainer info;
    if (!objectProp) return info;
    info.ActivateAttackTransformsSeparated = objectProp->ActivateAttackTransformsSeparated();
    info.DamageEffectOnEnterAttack = objectProp->DamageEffectOnEnterAttack();
    const int32_t effect = isFlyingTarget ? objectProp->DamageEffectCode() : objectProp->GroundDamageEffectCode();
    // The code -1 means no effect and leaves the name empty; a code of 17 becomes "17".
    if (effect != -1) info.DamageEffectName = std::to_string(effect);
    info.FireOnGround = objectProp->EffectOnGround();
    info.LockVerticalRotationDamage = true;
    return info;
}

std::optional<AttackInfoContainer> AttackInfoContainer::Of(const SceneObject& model, bool isFlyingTarget) {
    const ObjectPropertiesCommon* common = model.GetComponent<ObjectPropertiesCommon>();
    if (!common) return {};
    AttackInfoPropContainer prop = AttackInfoPropContainer::CreateClone(common, isFlyingTarget);
    const ObjectPropertiesAttackTransform* own = model.GetComponent<ObjectPropertiesAttackTransform>();
    // The lists are filled by position, and all three have the same type, so a swapped pair would
    // still compile. The order is shot points, continuous, every attack.
    if (!own)
        return {{prop, common->ShotPoints, common->AttackTransformsContinuous, common->AttackTransformsEveryAttack}};
    // Without CommonAttackInfo the settings from the common component stay, but the transform
    // lists below come from own in either case, even when they are empty.
    if (own->CommonAttackInfo)
        prop = isFlyingTarget ? own->CommonAttackInfo->AirInfo : own->CommonAttackInfo->GroundInfo;
    if (isFlyingTarget)
        return {{prop, own->AirShotPoints, own->AirAttackTransformsContinuous, own->AirAttackTransformsEveryAttack}};
    return {
        {prop, own->GroundShotPoints, own->GroundAttackTransformsContinuous, own->GroundAttackTransformsEveryAttack}};
}

} // namespace orvanta
