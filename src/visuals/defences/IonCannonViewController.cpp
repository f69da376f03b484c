#include "visuals/defences/IonCannonViewController.h"

#include "battle/defences/TrapWithUnitsBattleMapObject.h"
#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/defences/TrapWithUnitsViewController.h"

namespace orvanta {

using Ion = IonCannonViewController;
using enum Ion::ATTACK_TYPE_ENUM;

static const AllRegistered<Ion, TrapWithUnitsViewController> registered;

static constexpr std::string_view Folding = "active_deactivate", Rising = "air_ground";

Ion::~IonCannonViewController() = default;

Animation* Ion::Player() const {
    return AnimationRootObject ? AnimationRootObject->GetComponent<Animation>() : nullptr;
}

void Ion::Pose(std::string_view clip, bool atEnd) const {
    if (const AnimationState* state = Player() ? Player()->State(clip) : nullptr)
        state->Clip()->Sample(*AnimationRootObject, atEnd ? state->Length() : 0);
}

void Ion::SetChargeValue(ATTACK_TYPE_ENUM attackType, bool smooth) {
    const ATTACK_TYPE_ENUM from = std::exchange(m_currentAttackType, attackType);
    if (from == attackType) return;
    _change.Cancel();
    if (smooth) return ChangeModeSmoothly(from, _change.Restart({DestroyToken()})).Forget();
    ChangeMode(from, attackType, /*smooth=*/false);
}

// The turret comes to rest before it folds.
Task<> Ion::ChangeModeSmoothly(ATTACK_TYPE_ENUM from, CancellationToken token) {
    if (m_currentAttackType == DISABLE && HRotate && VRotate) {
        const Quaternion yaw = HRotate->LocalRotation(), pitch = VRotate->LocalRotation();
        const Quaternion rest = AngleAxis(from == GROUND_AND_AIR ? -30 : 0, {1, 0, 0});
        co_await Ramp(PrepareAnimationTimeInSec, token, [&](float share) {
            HRotate->SetLocalRotation(Lerp(yaw, Quaternion(), share));
            VRotate->SetLocalRotation(Lerp(pitch, rest, share));
        });
        TurnToRest(VRotate);
    }
    ChangeMode(from, m_currentAttackType, /*smooth=*/true);
}

// Each clip leads away from the ground mode. So the old mode's is undone, and then the new mode's is played.
void Ion::ChangeMode(ATTACK_TYPE_ENUM from, ATTACK_TYPE_ENUM to, bool smooth) {
    if (smooth)
        PlaySoundMasterAudio(to == DISABLE     ? "15100.activation"
                             : from == DISABLE ? "14100.activation"
                                               : "Ion_cannon_mode_switch");
    if (Player()) Player()->Stop();
    for (const auto& [mode, forwards] : {std::pair(from, false), std::pair(to, true)}) {
        if (mode == GROUND_ONLY || !Player()) continue;
        const std::string_view clip = mode == DISABLE ? Folding : Rising;
        if (!smooth) {
            Pose(clip, /*atEnd=*/forwards);
        } else if (AnimationState* state = Player()->Queue(clip)) {
            state->SetSpeed(forwards ? 1 : -1);
            state->SetNormalizedTime(forwards ? 0 : 0.99f);
        }
    }
}

void Ion::OnFrame() {
    _aims = _aims && Target();
    if (_aims) AimBeam(Target()->DamagePointWorldPos());
    if (!m_isAttackNow) return;
    float& time = m_currentGunRollbackAnimationTime += Time::Delta();
    PumpBarrels(WrapAboveOne(time / SHOT_TIME + 0.5f));
    if (time < SHOT_TIME) return;
    time = std::fmod(time, SHOT_TIME);
    MasterAudioHelper::Play3DSound("blaster_shot", GetTransform());
    Switch(DamageEffect, true);
}

void Ion::AimBeam(const Vector3& target) {
    std::optional<float> flight; // The first part of the beam gives it to all.
    for (const Handle<SceneObject>& part : ParticleObjArr) {
        ParticleSystem* beam = part ? part->GetComponent<ParticleSystem>() : nullptr;
        if (!beam) continue;
        part->GetTransform().LookAt(target);
        const float speed = std::max(beam->Main().StartSpeed.ConstantMax, 0.001f);
        flight = flight.value_or(Length(target - part->GetTransform().Position()) / speed);
        beam->Main().StartLifetime = *flight;
    }
    if (DamageEffect)
        DamageEffect->GetTransform().SetPositionAndRotation(target, LookRotation(GetTransform().Position() - target));
}

void Ion::PumpBarrels(float phase) {
    for (const Handle<Transform>& barrel : StvolTransformArr)
        SetLocalZ(barrel, GunRollbackOffsetCurve.Evaluate(phase) * GunRollbackAmplitude);
}

void Ion::StartAttackContinuousffectsImpl() {
    m_isAttackNow = true;
    _aims = !LifetimeToken().IsCancelled();
    if (!_aims) return;
    Switch(DamageEffect, false);
    m_currentGunRollbackAnimationTime = 0;
    MasterAudioHelper::Play3DSound("blaster_shot", GetTransform());
}

void Ion::StopAttackContinuousffectsImpl() {
    m_isAttackNow = _aims = false;
    Switch(DamageEffect, false);
    if (Player()) Player()->Stop();
    Pose("attack", /*atEnd=*/true);
    PumpBarrels(0);
}

void Ion::OnReleaseImpl() {
    m_isAttackNow = _aims = false;
    BuildingViewController::OnReleaseImpl();
}

void Ion::OnDestroyImpl() {
    m_isAttackNow = _aims = false;
    BuildingViewController::OnDestroyImpl();
}

// ---- The trap with defenders

TrapWithUnitsViewController::~TrapWithUnitsViewController() = default;

void TrapWithUnitsViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    SetUnscaledDeltaTime(true);
    if (const auto* trap = As<TrapWithUnitsBattleMapObject>(logicMapObject))
        SetTrapMode(trap->CanAttackAir() ? TRAP_MODE_ENUM::AIR_DEFENCE : TRAP_MODE_ENUM::GROUND_DEFENCE);
}

void TrapWithUnitsViewController::SetTrapMode(TRAP_MODE_ENUM mode) {
    if (mode < TRAP_MODE_ENUM::TURN_OFF || mode > TRAP_MODE_ENUM::AIR_DEFENCE)
        throw ArgumentError("in_mode", "no mode of a trap");
    Switch(GroundGroup, mode == TRAP_MODE_ENUM::GROUND_DEFENCE);
    Switch(AirGroup, mode == TRAP_MODE_ENUM::AIR_DEFENCE);
}

void TrapWithUnitsViewController::SetUnscaledDeltaTime(bool unscaled) {
    for (const Handle<SceneObject>& group : {AirGroup, GroundGroup}) {
        if (!group) continue;
        for (ParticleSystem* system : group->GetComponentsBelow<ParticleSystem>(Search::WithInactive))
            system->Main().UsesUnscaledTime = unscaled;
    }
}

} // namespace orvanta
