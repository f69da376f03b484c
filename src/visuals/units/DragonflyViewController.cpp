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

namespace orvanta {

static const Registered<DragonflyViewController> registered;

DragonflyViewController::~DragonflyViewController() = default;

void DragonflyViewController::StartAttackRepeatableEffectsImpl() {
    m_shotTime = 0;
    if (BattleMapObject* target = Target()) BuildBulletTrail(/*targetIsUnit=*/AsUnit(target), target->DamagePosition());
}

void DragonflyViewController::DoShotToTargetTransform(const Transform* target) {
    if (!target) return;
    m_shotTime = 0;
    BuildBulletTrail(/*targetIsUnit=*/true, target->Position());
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
        const Vector3 way = damagePoint - BodyTransform->Position(), offset = way - Normalized(way) * GUN_BODY_DISTANCE;
        const Quaternion rest = BodyTransform->LocalRotation();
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
    if (!DamageParticleSystem) return;
    DamageParticleSystem->GetComponent<Renderer>()->SetSortingOrder(line->SortingOrder() + 1); // over the tracers
    DamageParticleSystem->Emit({.Position = end,
                                .Velocity = Vector3(),
                                .StartLifetime = 0.5f,
                                .StartSize = 1.5f,
                                .StartColor = Color32{255, 255, 255, 255}},
                               1);
}

void DragonflyViewController::OnFrame() {
    const float step = FrameTime(UnscaledDeltaTime);
    if (m_shotTime) {
        ShowShot(*m_shotTime += step);
        if (*m_shotTime >= ShotAnimationTime) ResetShotAnimation();
    }
    if (BodyTransform) TurnBody(step * TARGET_ROTATION_SPEED);
}

void DragonflyViewController::ShowShot(float time) {
    Switch(MuzzleR, GunMuzzleEnableCurve.Evaluate(time) > 0);
    Switch(MuzzleL, GunMuzzleEnableCurve.Evaluate(time) > 0);
    if (GunTransform)
        GunTransform->SetLocalPosition(
            {GunTransform->LocalPosition().x, GunTransform->LocalPosition().y, GunRollbackOffsetCurve.Evaluate(time)});
    const float alpha = TrailTransparencyCurve.Evaluate(time);
    for (const Handle<LineRenderer>& line : {BulletTrailR, BulletTrailL}) {
        if (line) line->SetEnabled(alpha > 0);
        if (alpha > 0) SetOnRenderer(line, ShaderPropertyIDHolder::TintColor(), Color{1, 1, 1, alpha});
    }
}

void DragonflyViewController::TurnBody(float step) {
    const BattleMapObject* target = Target();
    m_lookAtTargetValue = Maths::Clamp01(m_lookAtTargetValue + (target ? step : -step));
    if (target)
        BodyTransform->SetRotation(Lerp(BodyTransform->Rotation(),
                                        LookRotation(target->DamagePosition() - BodyTransform->Position()),
                                        m_lookAtTargetValue));
    else
        BodyTransform->SetLocalRotation(Lerp(Quaternion(), BodyTransform->LocalRotation(), m_lookAtTargetValue));
}

} // namespace orvanta
