/*
 * Fires several rockets from one model that itself stays where it is. StartAttackTask starts one
 * Fly for each rocket, staggered in time, and UpdateParticlesTask copies their particles to the
 * systems once a frame. They share one token and one target, and the salvo is released after a
 * fixed time that lets the last rocket land.
 */
#pragma once

#include "engine/draw/particles/Particles.h"
#include "visuals/projectiles/ProjectileVCBase.h"
#include "visuals/projectiles/RocketProjectileFactory.h"
#include "visuals/projectiles/RocketPropHolder.h"

namespace orvanta {

// A salvo. Each rocket is one particle of systems that simulate in the world's space.
class RocketChargeBaseViewController : public ProjectileVCBase, public IRocketVC {
public:
    ~RocketChargeBaseViewController() override;
    Task<> StartAttackTask(Ref<VfxHolder> self, std::shared_ptr<TargetPositionProvider> target,
                           CancellationToken token) override;

    Handle<RocketChargePropHolder> RocketChargePropertiesHolder;
    Handle<Transform> LaunchPivot;
    Handle<ParticleSystem> ShotStretchedReferencePS, RocketReferencePS, JetReferencePS, DamageReferencePS;
    std::string SoundNameStart, SoundNameHit;

protected:
    void OnReleaseImpl() override;
    // Drawn once for each rocket, which then keeps its own point near the target for the whole
    // flight.
    virtual Vector3 GetTargetRandomOffset();
    virtual Vector3 GetOffsetSpawnPos(int32_t rocketIndex);
    // Called when the delay before a launch begins, for a subclass to use.
    virtual void RocketPreLaunchEvent(int32_t rocketIndex, float delayBeforeLaunch) {}
    virtual void RocketLaunchEvent(int32_t rocketIndex);

private:
    Task<> Fly(int32_t index, float spawnDelay, std::shared_ptr<TargetPositionProvider> target,
               CancellationToken token);
    Task<> UpdateParticlesTask(CancellationToken token);

    RunSlot _attackAnimation;
    // Stays set through a release, so a reused model keeps the samples it took at first.
    bool _isInit = false;
    Particle _rocketParticleRef, _jetParticleRef;
    std::vector<Particle> _rocketParticleList, _jetParticleList; // one of each for every rocket that was launched

    BOOST_DESCRIBE_CLASS(RocketChargeBaseViewController, (ProjectileVCBase),
                         (RocketChargePropertiesHolder, LaunchPivot, ShotStretchedReferencePS, RocketReferencePS,
                          JetReferencePS, DamageReferencePS, SoundNameStart, SoundNameHit),
                         (), ())
};

} // namespace orvanta
