/*
 * Moves the ion cannon between its folded, ground and anti-air poses, and runs its beam while it
 * attacks. SetChargeValue picks the transition between two modes; it is either applied at once by
 * sampling clips, or stored for OnFrame, which first brings the turret to rest when it is about to
 * fold. During an attack OnFrame drives recoil and shot sounds, while a separate task keeps the
 * beam on the target. The trap view at the end shows one of two particle groups, by the kind of
 * target the trap can attack.
 */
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

// Defined here because the header only forward-declares the types behind some of its handles; here
// they are complete.
IonCannonViewController::~IonCannonViewController() = default;

void IonCannonViewController::TryInit() {
    if (std::exchange(b_isInit, true)) return;
    m_rootAnimationCached = AnimationRootObject ? AnimationRootObject->GetComponent<Animation>() : nullptr;
    // Missing beams and those without particles are skipped, so an index into ParticleCachedArr
    // need not match ParticleObjArr.
    for (const Handle<SceneObject>& beam : ParticleObjArr)
        if (auto* particles = beam ? beam->GetComponent<ParticleSystem>() : nullptr)
            ParticleCachedArr.emplace_back(particles);
}

void IonCannonViewController::OnFrame() {
    using enum ANIMATION_STATE_ENUM;
    // Two separate tests rather than an else: when the preparation finishes, it moves the state on
    // and the stored clip starts in the same frame.
    if (m_currentState == PREPARE_TO_PLAY_ANIMATION) PrepareToPlayAnimation();
    if (m_currentState == ANIMATION_PLAY) PlayStoredAnimation();
    if (m_isAttackNow) UpdateAttack();
}

// ---- The mode

void IonCannonViewController::SetChargeValue(ATTACK_TYPE_ENUM in_attackType, bool in_smooth) {
    using enum ANIMATION_STATE_ENUM;
    TryInit();
    if (in_attackType == m_currentAttackType) return;
    // Chosen while m_currentAttackType still holds the old mode.
    const Transition transition = TransitionBetween(m_currentAttackType, in_attackType);
    if (!in_smooth) {
        // This also drops a smooth change still waiting: its callback stays stored, but OnFrame
        // runs it in ANIMATION_PLAY alone.
        m_currentState = FREE_MOVE;
        (this->*transition)(/*in_smooth=*/false);
    } else {
        AnimationCallback = transition;
        m_currentState = ANIMATION_PLAY;
        // The place of this call matters twice. It must follow the line above, whose state it
        // replaces; without both pivots it changes nothing and the fold plays unprepared. It must
        // also precede the change of m_currentAttackType, from which it reads the old mode.
        if (in_attackType == DISABLE) StartPreparation();
    }
    m_currentAttackType = in_attackType;
}

// The two modes must differ. The last choice takes it that neither of them is DISABLE.
IonCannonViewController::Transition IonCannonViewController::TransitionBetween(ATTACK_TYPE_ENUM from,
                                                                               ATTACK_TYPE_ENUM to) {
    if (from == DISABLE)
        return to == GROUND_ONLY ? &Ion::PlayAnimationFromDisable2GroundOnly
                                 : &Ion::PlayAnimationFromDisable2GroundAndAir;
    if (to == DISABLE)
        return from == GROUND_ONLY ? &Ion::PlayAnimationFromGroundOnly2Disable
                                   : &Ion::PlayAnimationFromGroundAndAir2Disable;
    return from == GROUND_ONLY ? &Ion::PlayAnimationFromGroundOnly2GroundAndAir
                               : &Ion::PlayAnimationFromGroundAndAir2GroundOnly;
}

void IonCannonViewController::StartPreparation() { // The turret comes to rest before it folds.
    if (!HRotate || !VRotate) return;
    m_currentState = ANIMATION_STATE_ENUM::PREPARE_TO_PLAY_ANIMATION;
    m_currentPrepareAnimationTime = 0;
    m_prepareStartHRotation = HRotate->LocalRotation();
    m_prepareStartVRotation = VRotate->LocalRotation();
    // Coming from the anti-air mode, the gun is led to -30 degrees about x; from the ground mode,
    // to 0.
    m_prepareTargetVRotation = AngleAxis(m_currentAttackType == GROUND_AND_AIR ? -30 : 0, {1, 0, 0});
}

void IonCannonViewController::PrepareToPlayAnimation() {
    m_currentPrepareAnimationTime += Time::Delta();
    // After 0.2 of 0.5 seconds the share is 0.4. It can pass 1 in the last frame, after which
    // TurnToRest sets the final pose.
    const float share = m_currentPrepareAnimationTime / PrepareAnimationTimeInSec;
    HRotate->SetLocalRotation(Lerp(m_prepareStartHRotation, Quaternion(), share));
    VRotate->SetLocalRotation(Lerp(m_prepareStartVRotation, m_prepareTargetVRotation, share));
    if (m_currentPrepareAnimationTime < PrepareAnimationTimeInSec) return;
    TurnToRest(HRotate);
    TurnToRest(VRotate);
    m_currentState = ANIMATION_STATE_ENUM::ANIMATION_PLAY;
}

void IonCannonViewController::PlayStoredAnimation() {
    // The state is freed and the callback emptied before the transition runs, so a stored change
    // plays once.
    m_currentState = ANIMATION_STATE_ENUM::FREE_MOVE;
    const Transition transition = std::exchange(AnimationCallback, nullptr);
    if (!transition) return;
    zoLog::Warn(this, "AnimationPlayed");
    (this->*transition)(/*in_smooth=*/true);
}

// The end of this clip is the anti-air pose and its start the ground pose. Playing forwards and
// sampling the end therefore lead to the same mode, as do playing backwards and sampling the
// start.
void IonCannonViewController::PlayAnimationFromGroundOnly2GroundAndAir(bool in_smooth) {
    if (!in_smooth) return ResetAnimationClipByName(AIR_GROUND_SWITCH_ANIMATION_NAME, /*in_rewindOnEnd=*/true);
    Play(AIR_GROUND_SWITCH_ANIMATION_NAME, /*forwards=*/true);
    PlaySwitchAttackTypeSound();
}

void IonCannonViewController::PlayAnimationFromGroundAndAir2GroundOnly(bool in_smooth) {
    if (!in_smooth) return ResetAnimationClipByName(AIR_GROUND_SWITCH_ANIMATION_NAME, /*in_rewindOnEnd=*/false);
    Play(AIR_GROUND_SWITCH_ANIMATION_NAME, /*forwards=*/false);
    PlaySwitchAttackTypeSound();
}

// Here the end of the clip is the folded pose and its start the active one.
void IonCannonViewController::PlayAnimationFromGroundOnly2Disable(bool in_smooth) {
    if (!in_smooth) return ResetAnimationClipByName(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*in_rewindOnEnd=*/true);
    Play(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*forwards=*/true);
    PlaySwitchEnableModeSound(/*in_toActive=*/false);
}

void IonCannonViewController::PlayAnimationFromDisable2GroundOnly(bool in_smooth) {
    if (!in_smooth) return ResetAnimationClipByName(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*in_rewindOnEnd=*/false);
    Play(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*forwards=*/false);
    PlaySwitchEnableModeSound(/*in_toActive=*/true);
}

void IonCannonViewController::PlayAnimationFromGroundAndAir2Disable(bool in_smooth) {
    if (!in_smooth) {
        // No clip links these two modes directly, so the way leads through the ground pose: lower
        // first, then fold. The order counts for sampling too, as the later sample wins wherever
        // both clips move the same part.
        ResetAnimationClipByName(AIR_GROUND_SWITCH_ANIMATION_NAME, /*in_rewindOnEnd=*/false);
        return ResetAnimationClipByName(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*in_rewindOnEnd=*/true);
    }
    Play(AIR_GROUND_SWITCH_ANIMATION_NAME, /*forwards=*/false);
    Queue(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*forwards=*/true);
    PlaySwitchEnableModeSound(/*in_toActive=*/false);
}

void IonCannonViewController::PlayAnimationFromDisable2GroundAndAir(bool in_smooth) {
    if (!in_smooth) {
        ResetAnimationClipByName(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*in_rewindOnEnd=*/false);
        return ResetAnimationClipByName(AIR_GROUND_SWITCH_ANIMATION_NAME, /*in_rewindOnEnd=*/true);
    }
    Play(ACTIVE_DEACTIVATE_ANIMATION_NAME, /*forwards=*/false);
    Queue(AIR_GROUND_SWITCH_ANIMATION_NAME, /*forwards=*/true);
    PlaySwitchEnableModeSound(/*in_toActive=*/true);
}

void IonCannonViewController::Play(std::string_view clip, bool forwards) {
    // Stopping first lets the new clip begin at once. A second clip goes through Queue alone, so
    // that it waits for the first.
    if (m_rootAnimationCached) m_rootAnimationCached->Stop();
    Queue(clip, forwards);
}

void IonCannonViewController::Queue(std::string_view clip, bool forwards) {
    AnimationState* state = m_rootAnimationCached ? m_rootAnimationCached->Queue(clip) : nullptr;
    if (!state) return;
    state->SetSpeed(forwards ? 1 : -1);
    // Backwards playback begins just short of the end: a clip of 2 seconds starts at 1.98.
    state->SetNormalizedTime(forwards ? 0 : 0.99f);
}

// Puts the model into the first or last pose of a clip without playing it. An unknown clip leaves
// the pose alone, though the running animation has been stopped.
void IonCannonViewController::ResetAnimationClipByName(std::string_view clip, bool in_rewindOnEnd) const {
    if (!m_rootAnimationCached) return;
    m_rootAnimationCached->Stop();
    if (const AnimationState* state = m_rootAnimationCached->State(clip))
        state->Clip()->Sample(*AnimationRootObject, in_rewindOnEnd ? state->Length() : 0);
}

void IonCannonViewController::PlaySwitchEnableModeSound(bool in_toActive) const {
    PlaySoundMasterAudio(in_toActive ? FromDisableToActive_SOUND : FronActiveToDisable_SOUND);
}

// ---- The attack

void IonCannonViewController::StartAttackContinuousffectsImpl() {
    TryInit();
    m_isAttackNow = m_needActivateDamageEffect = true;
    StopTargetingTask();
    if (LifetimeToken().IsCancelled()) return;
    TargetingTask(_targetingTaskCts.Restart({LifetimeToken(), DestroyToken()})).Forget();
    // The effect at the target stays dark until UpdateAttack has completed the first shot
    // interval.
    Switch(DamageEffect, false);
    m_currentGunRollbackAnimationTime = 0;
    PlayShootSound();
}

void IonCannonViewController::StopAttackContinuousffectsImpl() {
    StopAttack();
    ResetAnimationClipByName(ATTACK_ANIMATION_NAME, /*in_rewindOnEnd=*/true);
    // Comes after the sampling, so the barrels end at the curve's start even if the clip moves
    // them.
    GunRollbackOffset(0);
}

void IonCannonViewController::StopAttack() {
    m_isAttackNow = false;
    StopTargetingTask();
    Switch(DamageEffect, false);
}

void IonCannonViewController::OnReleaseImpl() {
    StopAttack();
    BuildingViewController::OnReleaseImpl();
}

void IonCannonViewController::OnDestroyImpl() {
    StopAttack();
    BuildingViewController::OnDestroyImpl();
}

void IonCannonViewController::UpdateAttack() {
    float& time = m_currentGunRollbackAnimationTime += Time::Delta();
    // The curve is entered half a cycle late, so a shot falls on its middle. At 0.05 seconds the
    // phase is 0.2 + 0.5 = 0.7; at 0.2 it is 1.3 and has to be wrapped.
    GunRollbackOffset(WrapAboveOne(time / SHOT_TIME + 0.5f));
    if (time < SHOT_TIME) return;
    // Keeping the remainder holds the rhythm at uneven frame rates: 0.27 becomes 0.02. A long
    // frame of 0.6 seconds leaves 0.1 and sounds one shot, not two.
    time = std::fmod(time, SHOT_TIME);
    PlayShootSound();
    if (std::exchange(m_needActivateDamageEffect, false)) Switch(DamageEffect, true);
}

void IonCannonViewController::GunRollbackOffset(float in_animationTime) {
    for (const Handle<Transform>& barrel : StvolTransformArr)
        SetLocalZ(barrel, GunRollbackOffsetCurve.Evaluate(in_animationTime) * GunRollbackAmplitude);
}

void IonCannonViewController::PlayShootSound() const {
    MasterAudioHelper::Play3DSound("blaster_shot", GetTransform());
}

Task<> IonCannonViewController::TargetingTask(CancellationToken token) {
    // The task ends for good once the target is gone; the next StartAttackContinuousffectsImpl
    // starts a new one.
    for (; Target(); co_await Frame::Next(token)) {
        const Vector3 target = Target()->DamagePointWorldPos();
        for (const Handle<SceneObject>& beam : ParticleObjArr)
            if (beam) beam->GetTransform().LookAt(target);
        SetupBulletParticle(target);
        if (DamageEffect)
            DamageEffect->GetTransform().SetPositionAndRotation(target,
                                                                LookRotation(GetTransform().Position() - target));
    }
}

void IonCannonViewController::SetupBulletParticle(const Vector3& in_position) { // The beam ends at its target.
    if (ParticleCachedArr.empty() || !ParticleCachedArr[0]) return;
    // Life is distance over speed: 12 units at a speed of 40 give 0.3 seconds. The lower bound
    // guards the division, and the first beam's measure serves for the others.
    const float speed = std::max(ParticleCachedArr[0]->Main().StartSpeed.ConstantMax, 0.001f);
    const float seconds = Length(in_position - ParticleCachedArr[0]->GetTransform().Position()) / speed;
    for (const Handle<ParticleSystem>& beam : ParticleCachedArr)
        if (beam) beam->Main().StartLifetime = seconds;
}

// ---- The trap with defenders

TrapWithUnitsViewController::~TrapWithUnitsViewController() = default;

void TrapWithUnitsViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    // Interface effects keep moving on unscaled time even when the game's time scale is zero.
    SetUnscaledDeltaTime(true);
    if (const auto* trap = As<TrapWithUnitsBattleMapObject>(logicMapObject))
        SetTrapMode(trap->CanAttackAir() ? TRAP_MODE_ENUM::AIR_DEFENCE : TRAP_MODE_ENUM::GROUND_DEFENCE);
}

void TrapWithUnitsViewController::SetTrapMode(TRAP_MODE_ENUM mode) {
    // TURN_OFF passes this check and matches neither group below, so it switches both off.
    if (mode < TRAP_MODE_ENUM::TURN_OFF || mode > TRAP_MODE_ENUM::AIR_DEFENCE)
        throw ArgumentError("in_mode", "no mode of a trap");
    Switch(GroundGroup, mode == TRAP_MODE_ENUM::GROUND_DEFENCE);
    Switch(AirGroup, mode == TRAP_MODE_ENUM::AIR_DEFENCE);
}

void TrapWithUnitsViewController::SetUnscaledDeltaTime(bool unscaled) {
    for (const Handle<SceneObject>& group : {AirGroup, GroundGroup}) {
        if (!group) continue;
        // The search includes inactive objects, because one of the groups is normally switched off
        // when this runs.
        for (ParticleSystem* system : group->GetComponentsBelow<ParticleSystem>(Search::WithInactive))
            system->Main().UsesUnscaledTime = unscaled;
    }
}

} // namespace orvanta
