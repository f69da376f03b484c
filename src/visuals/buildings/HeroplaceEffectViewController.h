#pragma once

#include "visuals/controllers/BuildingViewController.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class ParticleSystem;
class VfxInstantiatePropertiesHolder;

class HeroplaceEffectTransformHolder : public Component { // the parts of the ring around a hero's place
public:
    ~HeroplaceEffectTransformHolder() override;

    Handle<ParticleSystem> UpCircleParticle;
    Handle<SceneObject> HealParticleObj, UpgradeParticleObj, SleepParticleObj;
    Color HealColor, UpgradeColor, SleepColor;

    BOOST_DESCRIBE_CLASS(HeroplaceEffectTransformHolder, (Component),
                         (UpCircleParticle, HealParticleObj, UpgradeParticleObj, SleepParticleObj, HealColor,
                          UpgradeColor, SleepColor),
                         (), ())
};

class HeroplaceEffectViewController : public BuildingViewController { // a ring tells what the hero is doing
public:
    enum class HeroplaceEffectStateEnum : int32_t { DISABLE = 0, HEAL, UPGRADE, SLEEP };

    ~HeroplaceEffectViewController() override;
    void OnReleaseImpl() override;

    Handle<VfxInstantiatePropertiesHolder> EffectVfxPropHolder;
    Handle<Transform> EffectParentTransform;

    void SetupEffectType(HeroplaceEffectStateEnum effectState); // one set while the ring loads is shown when it comes

private:
    void TryInit();
    void ShowState();

    HeroplaceEffectStateEnum m_currentEffectState = HeroplaceEffectStateEnum::DISABLE;
    RunSlot _ring; // from its request until the release
    Ref<VfxHolder> _effectVfxHolder;

    BOOST_DESCRIBE_CLASS(HeroplaceEffectViewController, (BuildingViewController),
                         (EffectVfxPropHolder, EffectParentTransform), (), ())
};

} // namespace orvanta
