/*
 * Declares a view that spins RotateRoot during work and shows an effect for a boost. SetIsWorking
 * only sets a flag for the next OnFrame to read, whereas SetBoostState acts at once, and only on a
 * change.
 */
#pragma once

#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class TechLabViewScriptableObjectPropHolder;
class VfxInstantiatePropertiesHolder;

class StatueViewController : public EffectsControllerBase { // turns while it works, and shows its boost
public:
    enum class STATUE_SIZE_ENUM : int32_t { Small = 0, Middle, Big };
    BOOST_DESCRIBE_NESTED_ENUM(STATUE_SIZE_ENUM, Small, Middle, Big)

    ~StatueViewController() override;
    void OnFrame() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;

    Handle<TechLabViewScriptableObjectPropHolder> TechLabViewPropHolder;
    STATUE_SIZE_ENUM StarueSize = STATUE_SIZE_ENUM::Small;
    Handle<Transform> EffectRoot, RotateRoot;
    Handle<VfxInstantiatePropertiesHolder> BoostVfxPropHolder;

    void SetIsWorking(bool working) { m_isWorkingNow = working; }
    void SetBoostState(bool boost);

private:
    void MakeBoostVfx();
    void ClearBoostVfx();

    // The angle is in degrees; the factor runs from 0 at rest to 1 at full speed and scales the
    // turn rate.
    float m_currentRotateAngle = 0, m_currentSpeedMulByWorking = 0;
    bool m_isWorkingNow = false, _isBoost = false;
    RunSlot _boostLoad;
    // Null until the load in _boostLoad delivers, and null again after ClearBoostVfx.
    Ref<VfxHolder> _boostVfxHolder;

    BOOST_DESCRIBE_CLASS(StatueViewController, (EffectsControllerBase),
                         (TechLabViewPropHolder, StarueSize, EffectRoot, RotateRoot, BoostVfxPropHolder), (), ())
};

} // namespace orvanta
