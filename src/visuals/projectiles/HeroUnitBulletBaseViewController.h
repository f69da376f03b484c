#pragma once

#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

// The view of a bullet that is a map object. What is seen of it starts at the muzzle, and slides onto the object's way.
class HeroUnitBulletBaseViewController : public EffectsControllerWithAnimator {
public:
    static constexpr float BulletOffsetSpeed = 1 / 0.3f;

    ~HeroUnitBulletBaseViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;

    Handle<Transform> LocalBulletTr;

    Task<> AttackTaskCts(CancellationToken in_token, Vector3 in_shotPosition, float in_bulletOffsetSpeed);
    void StopAttackTask();

private:
    RunSlot _attackTask;

    BOOST_DESCRIBE_CLASS(HeroUnitBulletBaseViewController, (EffectsControllerWithAnimator), (LocalBulletTr), (), ())
};

} // namespace orvanta
