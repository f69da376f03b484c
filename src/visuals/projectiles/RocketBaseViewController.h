/*
 * Flies one rocket model to a target and gives it back. StartAttackTask opens the lifetime and
 * starts Fly, which moves the whole model, shows the hit and waits for a set delay; the release
 * comes after that.
 */
#pragma once

#include "visuals/projectiles/ProjectileVCBase.h"
#include "visuals/projectiles/RocketProjectileFactory.h"
#include "visuals/projectiles/RocketPropHolder.h"

namespace orvanta {

class RocketBaseViewController : public ProjectileVCBase, public IRocketVC { // a single rocket
public:
    ~RocketBaseViewController() override;
    Task<> StartAttackTask(Ref<VfxHolder> self, std::shared_ptr<TargetPositionProvider> target,
                           CancellationToken token) override;

    Handle<RocketPropHolder> RocketPropertiesHolder;
    Handle<Transform> LaunchPivot; // It sets out towards this point.
    Handle<VfxInstantiatePropertiesHolder> DeployLaunchVfxPropHolder, DamageVfxPropHolder;

protected:
    void OnReleaseImpl() override { _attackAnimation.Cancel(); }

private:
    Task<> Fly(std::shared_ptr<TargetPositionProvider> target, CancellationToken token);

    // Joined to the caller's token and to the lifetime, so either of them ends the flight.
    RunSlot _attackAnimation;

    BOOST_DESCRIBE_CLASS(RocketBaseViewController, (ProjectileVCBase),
                         (RocketPropertiesHolder, LaunchPivot, DeployLaunchVfxPropHolder, DamageVfxPropHolder), (), ())
};

} // namespace orvanta
