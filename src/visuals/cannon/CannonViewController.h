#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

class AttackerBattleMapObject;
class BattleMapObject;
class CannonPropHolder;
class CannonShotController;

// It flashes as its shot lands, and recoils until the next one.
class CannonViewController : public BuildingViewController {
public:
    // Counts seconds.
    static constexpr float MaxShootDuration = 0.8f;

    ~CannonViewController() override;
    void OnEnable() override { TryInit(); }
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override;
    void OnInstantiateDamageEffectImpl() override;

    Handle<CannonPropHolder> PropHolder;
    Handle<CannonShotController> ShotEffectReference;
    Handle<Transform> TurretTransform, GunTransform, ShellTransform;
    float TurretMoveAmp = 1, GunMoveAmp = 1, ShellMoveAmp = 1, ShotMuzzleCenterSize = 1, ShotMuzzleSideSize = 1;
    // They lie in the barrel's space.
    std::vector<Vector3> ShotGlowParticlePos, ShellParticlePos, MuzzleCenterPos;
    Vector3 SmokePosition, MuzzleSidePos;
    bool UnscaledDeltaTime = false;

    // Counts seconds.
    float ShootInterval() const;
    void SetCannonAnimation(float value);

private:
    void TryInit();
    Task<> PlayShot(CancellationToken token);
    void StopPlayShotTask();

    Handle<CannonShotController> m_shotEffect;
    // The target is a unit, or none.
    Handle<BattleMapObject> m_target;
    RunSlot _shot;

    BOOST_DESCRIBE_CLASS(CannonViewController, (BuildingViewController),
                         (PropHolder, ShotEffectReference, TurretTransform, GunTransform, ShellTransform, TurretMoveAmp,
                          GunMoveAmp, ShellMoveAmp, ShotMuzzleCenterSize, ShotMuzzleSideSize, ShotGlowParticlePos,
                          ShellParticlePos, MuzzleCenterPos, SmokePosition, MuzzleSidePos, UnscaledDeltaTime),
                         (), ())
};

} // namespace orvanta
