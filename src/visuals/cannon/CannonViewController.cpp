/*
 * Plays a cannon's shot: effects at the muzzle, a trail to the targeted unit, and a recoil of
 * turret, gun and shell. The effect controller is created on enabling, and each damage effect
 * cancels the shot in progress and starts a new one. Release and destruction stop the shot before
 * the base class cleans up.
 */
#include "visuals/cannon/CannonViewController.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/units/Unit.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/cannon/CannonShotController.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<CannonViewController> registered;

CannonViewController::~CannonViewController() = default;

void CannonViewController::TryInit() {
    // Enabling can happen repeatedly, and the first check keeps it to one effect object. Without a
    // gun or a template there is none, and OnInstantiateDamageEffectImpl then plays no recoil
    // either.
    if (m_shotEffect || !GunTransform || !ShotEffectReference) return;
    m_shotEffect = SceneObject::Instantiate(*ShotEffectReference);
    m_shotEffect->Setup(*GunTransform, {ShotGlowParticlePos, ShellParticlePos, MuzzleCenterPos, SmokePosition,
                                        MuzzleSidePos, ShotMuzzleCenterSize, ShotMuzzleSideSize});
}

void CannonViewController::OnReleaseImpl() {
    StopPlayShotTask();
    BuildingViewController::OnReleaseImpl();
}

void CannonViewController::OnDestroyImpl() {
    StopPlayShotTask();
    BuildingViewController::OnDestroyImpl();
}

void CannonViewController::OnTargetChangeImpl(AttackerBattleMapObject* attacker) {
    // A target that is not a unit counts as none, so its shots flash without a trail.
    m_target = attacker ? AsUnit(attacker->Target()) : nullptr;
}

void CannonViewController::OnInstantiateDamageEffectImpl() {
    StopPlayShotTask();
    if (m_shotEffect) PlayShot(_shot.Restart({DestroyToken()})).Forget();
}

float CannonViewController::ShootInterval() const {
    // The property is in milliseconds: 1500 gives 1.5. Without a logic object the interval is 0.
    return ParentLogicObj() ? float(ParentLogicObj()->GetBuffedProperty("AttackSpeed")) / 1000 : 0;
}

Task<> CannonViewController::PlayShot(CancellationToken token) {
    m_shotEffect->StartShotCannonFX();
    if (m_target && m_target->DamagePoint()) m_shotEffect->StartShotCannonTrail(m_target->DamagePoint()->Position());
    // An interval of 0.5 gives 0.5 seconds of animation, and an interval of 2 is capped at 0.8. At
    // 0 the loop below is not entered, so there is no division by zero.
    const float duration = std::min(ShootInterval(), MaxShootDuration);
    if (ShootInterval() >= MaxShootDuration) co_await Frame::Delay(ShootInterval() - duration, TimeKind::Game, token);
    for (float elapsed = 0; elapsed < duration; co_await Frame::Next(token)) {
        SetCannonAnimation(elapsed / duration);
        m_shotEffect->SetCannonFXAnimation(elapsed / duration);
        elapsed += FrameTime(UnscaledDeltaTime);
    }
}

void CannonViewController::StopPlayShotTask() {
    _shot.Cancel();
    // Cancelling can catch a flash at full size, so the flashes go back to share 0.
    if (m_shotEffect) m_shotEffect->SetCannonFXAnimation(0);
}

// Turret and gun slide along z and the shell along y. The other coordinates are overwritten with
// 0, so each part should rest at its parent's origin. PropHolder is needed as soon as one of the
// parts is set.
void CannonViewController::SetCannonAnimation(float value) {
    if (TurretTransform)
        TurretTransform->SetLocalPosition({0, 0, TurretMoveAmp * PropHolder->TurretMoveCurve.Evaluate(value)});
    if (GunTransform) GunTransform->SetLocalPosition({0, 0, GunMoveAmp * PropHolder->GunMoveCurve.Evaluate(value)});
    if (ShellTransform)
        ShellTransform->SetLocalPosition({0, ShellMoveAmp * PropHolder->ShellMoveCurve.Evaluate(value), 0});
}

} // namespace orvanta
