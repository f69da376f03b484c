#pragma once

#include "visuals/controllers/BuildingViewController.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class ParticleSystem;
class VfxInstantiatePropertiesHolder;

class HeroplaceEffectTransformHolder : public Component {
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

class HeroplaceEffectViewController : public BuildingViewController {
public:
    enum class HeroplaceEffectStateEnum : int32_t { DISABLE = 0, HEAL, UPGRADE, SLEEP };

    ~HeroplaceEffectViewController() override;
    void OnReleaseImpl() override;

    Handle<VfxInstantiatePropertiesHolder> EffectVfxPropHolder;
    Handle<Transform> EffectParentTransform;

    // A type that is set while the ring loads is shown when it comes.
    void SetupEffectType(HeroplaceEffectStateEnum effectState);

private:
    void TryInit();
    void ShowState();

    HeroplaceEffectStateEnum m_currentEffectState = HeroplaceEffectStateEnum::DISABLE;
    // It runs from the ring's request until its release.
    RunSlot _ring;
    Ref<VfxHolder> _effectVfxHolder;

    BOOST_DESCRIBE_CLASS(HeroplaceEffectViewController, (BuildingViewController),
                         (EffectVfxPropHolder, EffectParentTransform), (), ())
};

} // namespace orvanta
