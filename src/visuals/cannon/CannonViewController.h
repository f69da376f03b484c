/*
 * Holds a cannon's parts, muzzle places and recoil strengths, together with the state of the shot
 * being played. TryInit copies the places into the shot effect when it creates it, so later
 * changes to them do not reach it. The amplitudes are read on each frame of a recoil and take
 * effect at once.
 */
#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

class AttackerBattleMapObject;
class BattleMapObject;
class CannonPropHolder;
class CannonShotController;

// Flashes as its shot lands, and recoils until the next one.
class CannonViewController : public BuildingViewController {
public:
    static constexpr float MaxShootDuration = 0.8f; // seconds

    ~CannonViewController() override;
    void OnEnable() override { TryInit(); }
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override;
    void OnInstantiateDamageEffectImpl() override;

    // Supplies the recoil curves only; the flashes use the PropHolder of the shot controller
    // itself.
    Handle<CannonPropHolder> PropHolder;
    Handle<CannonShotController> ShotEffectReference; // a template
    // Each part is optional for the recoil, but GunTransform also carries the shot effect.
    Handle<Transform> TurretTransform, GunTransform, ShellTransform;
    float TurretMoveAmp = 1, GunMoveAmp = 1, ShellMoveAmp = 1, ShotMuzzleCenterSize = 1, ShotMuzzleSideSize = 1;
    std::vector<Vector3> ShotGlowParticlePos, ShellParticlePos, MuzzleCenterPos; // in the barrel's space
    Vector3 SmokePosition, MuzzleSidePos;
    // Chooses the clock that advances the recoil from frame to frame.
    bool UnscaledDeltaTime = false;

    float ShootInterval() const; // seconds
    void SetCannonAnimation(float value);

private:
    void TryInit();
    Task<> PlayShot(CancellationToken token);
    void StopPlayShotTask();

    // Null until TryInit succeeds, so its users check it first.
    Handle<CannonShotController> m_shotEffect;
    Handle<BattleMapObject> m_target; // a unit, or none
    // One slot means one shot at a time: restarting it cancels the shot before.
    RunSlot _shot;

    BOOST_DESCRIBE_CLASS(CannonViewController, (BuildingViewController),
                         (PropHolder, ShotEffectReference, TurretTransform, GunTransform, ShellTransform, TurretMoveAmp,
                          GunMoveAmp, ShellMoveAmp, ShotMuzzleCenterSize, ShotMuzzleSideSize, ShotGlowParticlePos,
                          ShellParticlePos, MuzzleCenterPos, SmokePosition, MuzzleSidePos, UnscaledDeltaTime),
                         (), ())
};

} // namespace orvanta
