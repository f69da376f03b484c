#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "visuals/animation/AnimationControllerValueBase.h"

namespace orvanta {

class UniversalDamageViewControllerBase : public Component { // moves a model when it is hit, less and less
public:
    ~UniversalDamageViewControllerBase() override;
    void OnFrame() override;
    void OnDisable() override { Clear(); }

    // The direction leads from its middle to the hit.
    void SetDamage(const Vector3& damageDirection, float damagePower, float normalizedHpLeft);
    void TryInit();
    void Clear();

protected:
    virtual void TryInitImpl() = 0; // makes the amplitude's animation
    virtual void SetDamageImpl(const Vector3& damageDirection, float damagePower, float normalizedHpLeft) = 0;
    virtual void UpdateImpl() = 0;
    virtual void OnDamageAnimationCompliteImpl() = 0;
    virtual void OnDisableImpl() = 0;

    std::optional<AnimationControllerEasingIn> m_damageAmplitudeAnimation; // while it is set up

private:
    void OnDamageAnimationComplite();

    bool m_damageAnimationComplite = true;

    BOOST_DESCRIBE_CLASS(UniversalDamageViewControllerBase, (Component), (), (), ())
};

} // namespace orvanta
