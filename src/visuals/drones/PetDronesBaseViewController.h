#pragma once

#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/machines/AttackTurner.h"

namespace orvanta {

class TolvanePhisxExplosionParts;
class TolvanePhisxHandTuneForceDesc;

// The view of a hero's drone. In a battle it hovers, turns to its target, and in the end bursts into pieces.
class PetDronesBaseViewController : public UnitViewControllerBase {
public:
    ~PetDronesBaseViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnStateChangedImpl(GameObjectState* state) override { _turner.OnStateChanged(*this); }
    void OnDestroyImpl() override;

    Handle<TolvanePhisxHandTuneForceDesc> ExplosionCustomForces;
    Handle<Transform> TargetingLocator; // the part that hovers and turns
    AnimationCurve AimingCurve, MoveRandomCurve;
    // The wreck, and the blast in it
    Handle<VfxInstantiatePropertiesHolder> DestroyVfxPropHolder, ExplosionVfxPropHolder;

    void SetSelfActive(bool active);

private:
    Task<> HoverTask(CancellationToken token);
    void StopHover();
    Task<> DestroyTask(CancellationToken token);

    AttackTurner _turner;
    RunSlot _moveTask, _destroyTask;
    Handle<TolvanePhisxExplosionParts> _phisXParts;
    Ref<VfxHolder> _destroyVfxHolder;

    BOOST_DESCRIBE_CLASS(PetDronesBaseViewController, (UnitViewControllerBase),
                         (ExplosionCustomForces, TargetingLocator, AimingCurve, MoveRandomCurve, DestroyVfxPropHolder,
                          ExplosionVfxPropHolder),
                         (), ())
};

} // namespace orvanta
