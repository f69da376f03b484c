/*
 * Plays a shot of two tracers as a timed show. StartShot sets the clock to zero and places tracers
 * and sparks; OnFrame then moves the clock on and reads three curves, for muzzle flash, gun recoil
 * and tracer alpha, until ShotAnimationTime is reached. It also turns the body towards the target,
 * or back to rest without one. Leaving the attack state cuts the shot short and draws the pose of
 * time 0.
 */
#include "visuals/units/DragonflyViewController.h"

#include "battle/combat/BattleMapObject.h"
#include "battle/units/Unit.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/draw/Lines.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const Registered<DragonflyViewController> registered;

DragonflyViewController::~DragonflyViewController() = default;

void DragonflyViewController::OnCreate() {
    if (DamageParticleSystem && BulletTrailR) // The sparks lie over the tracers.
        DamageParticleSystem->GetComponent<Renderer>()->SetSortingOrder(BulletTrailR->SortingOrder() + 1);
}

void DragonflyViewController::StartAttackRepeatableEffectsImpl() {
    if (BattleMapObject* target = Target()) StartShot(/*targetIsUnit=*/AsUnit(target), target->DamagePosition());
}

// Takes a bare transform as if it were a unit, so both tracers meet at its position.
void DragonflyViewController::DoShotToTargetTransform(const Transform* target) {
    if (target) StartShot(/*targetIsUnit=*/true, target->Position());
}

void DragonflyViewController::StartShot(bool targetIsUnit, const Vector3& damagePoint) {
    m_shotTime = 0;
    m_shotComplited = false;
    BuildBulletTrail(targetIsUnit, damagePoint);
}

void DragonflyViewController::ResetShotAnimation() {
    m_shotTime = 0;
    m_shotComplited = true;
}

void DragonflyViewController::OnLeaveAttackStateImpl() {
    UnitViewControllerBase::OnLeaveAttackStateImpl();
    ResetShot();
}

void DragonflyViewController::ResetShot() {
    if (BodyTransform) BodyTransform->SetLocalRotation({});
    ShowShot(0);
    ResetShotAnimation();
}

// The tracers meet in a unit. At a building they run side by side, as they will once the body has turned.
void DragonflyViewController::BuildBulletTrail(bool targetIsUnit, const Vector3& damagePoint) {
    if (!BodyTransform || !BulletTrailR || !BulletTrailL) return;
    Vector3 right = damagePoint, left = damagePoint;
    if (!targetIsUnit) {
        // The way is shortened by GUN_BODY_DISTANCE: a point 10 away with a distance of 2 gives an
        // offset of 8, which is added to each trail's own position.
        const Vector3 way = damagePoint - BodyTransform->Position(), offset = way - Normalized(way) * GUN_BODY_DISTANCE;
        const Quaternion rest = BodyTransform->LocalRotation();
        // Turned for a moment only, to read where the trails will be once the body faces the
        // target. Without the way back below, the body would jump ahead of TurnBody.
        BodyTransform->SetRotation(LookRotation(offset));
        right = BulletTrailR->GetTransform().Position() + offset;
        left = BulletTrailL->GetTransform().Position() + offset;
        BodyTransform->SetLocalRotation(rest);
    }
    DrawTracer(BulletTrailR, right);
    DrawTracer(BulletTrailL, left);
}

void DragonflyViewController::DrawTracer(const Handle<LineRenderer>& line, const Vector3& end) {
    line->SetPoints(std::array{line->GetTransform().Position(), end});
    EmitParticleAtPosition(end);
}

void DragonflyViewController::EmitParticleAtPosition(const Vector3& position) {
    if (!DamageParticleSystem) return;
    DamageParticleSystem->Emit({.Position = position,
                                .Velocity = Vector3(),
                                .StartLifetime = 0.5f,
                                .StartSize = 1.5f,
                                .StartColor = Color32{255, 255, 255, 255}},
                               1);
}

void DragonflyViewController::OnFrame() {
    const float step = FrameTime(UnscaledDeltaTime);
    if (!m_shotComplited) {
        ShowShot(m_shotTime += step);
        // Ends the clock without drawing again, so the last pose is that of the curves at
        // ShotAnimationTime or just past it. The curves have to end there with flash, recoil and
        // trails at rest.
        if (m_shotTime >= ShotAnimationTime) ResetShotAnimation();
    }
    if (BodyTransform) TurnBody(step * TARGET_ROTATION_SPEED);
}

void DragonflyViewController::ShowShot(float time) {
    GunMuzzleEnable(time);
    GunRollbackOffset(time);
    TrailTransparency(time);
}

void DragonflyViewController::GunMuzzleEnable(float time) {
    const bool flashes = GunMuzzleEnableCurve.Evaluate(time) > 0;
    Switch(MuzzleR, flashes);
    Switch(MuzzleL, flashes);
}

void DragonflyViewController::GunRollbackOffset(float time) {
    SetLocalZ(GunTransform, GunRollbackOffsetCurve.Evaluate(time));
}

void DragonflyViewController::TrailTransparency(float time) {
    const float alpha = TrailTransparencyCurve.Evaluate(time);
    for (const Handle<LineRenderer>& line : {BulletTrailR, BulletTrailL}) {
        if (line) line->SetEnabled(alpha > 0);
        if (alpha > 0) SetOnRenderer(line, ShaderPropertyIDHolder::TintColor(), Color{1, 1, 1, alpha});
    }
}

void DragonflyViewController::TurnBody(float step) {
    const BattleMapObject* target = Target();
    // Rises to 1 with a target and falls to 0 without one, in 1 / TARGET_ROTATION_SPEED seconds;
    // at a speed of 2 that is half a second.
    m_lookAtTargetValue = Maths::Clamp01(m_lookAtTargetValue + (target ? step : -step));
    // With a target the value is the share of the remaining turn made in this frame: 0.1 closes a
    // tenth of it, 1 all of it. Without one it is the share of the present rotation that is kept,
    // so 0 means rest.
    if (target)
        BodyTransform->SetRotation(Lerp(BodyTransform->Rotation(),
                                        LookRotation(target->DamagePosition() - BodyTransform->Position()),
                                        m_lookAtTargetValue));
    else
        BodyTransform->SetLocalRotation(Lerp(Quaternion(), BodyTransform->LocalRotation(), m_lookAtTargetValue));
}

} // namespace orvanta
