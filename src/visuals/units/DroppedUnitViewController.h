#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Transform.h"
#include "views/battle/IDeployEffectUserHelper.h"
#include "visuals/controllers/UnitViewControllerBase.h"

namespace orvanta {

class VfxInstantiatePropertiesHolder;

// This unit falls from the sky in place of the usual landing. No other clip may begin until it stands.
class DroppedUnitViewController : public UnitViewControllerBase {
public:
    static constexpr float DEPLOY_HEIGHT = 15, DEPLOY_DURATION = 0.45f, DEPLOY_SHAKE_DURATION = 1,
                           DEPLOY_SHAKE_STRENGTH = 0.07f;

    void OnReleaseImpl() override;
    IDeployEffectUserHelper::DeployVfxDesc DeployVfxDescImpl() const override { return {}; }

    AnimationCurve DeployCurveFall;
    Handle<VfxInstantiatePropertiesHolder> DeployFallVfxPropHolder, DeployLandingVfxPropHolder;

protected:
    Task<> Drop(int32_t fallingClip, int32_t landingClip, float secondsToStand); // It does nothing in a form.

    bool _isDeploy = false;

private:
    Transform* FallingPart() const;

    BOOST_DESCRIBE_CLASS(DroppedUnitViewController, (UnitViewControllerBase),
                         (DeployCurveFall, DeployFallVfxPropHolder, DeployLandingVfxPropHolder), (), ())
};

} // namespace orvanta
