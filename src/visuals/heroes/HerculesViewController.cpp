/*
 * Moves the point where hits land between shield and chest, hides the shield once its explosion
 * delay has passed, and burns a fire on the hammer during blows. The two timed parts are
 * coroutines, each started from its own RunSlot with the destroy token, and OnDisable cancels
 * both. They share little state: the explosion sets _shieldExplosionBegan, which pins the damage
 * point off the shield until Reset clears it, and the hammer routine creates one pooled effect and
 * reuses it for later blows.
 */
#include "visuals/heroes/HerculesViewController.h"

#include "battle/ai/BattleStates.h"
#include "battle/objects/MapObject.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"
#include "visuals/controllers/EffectPropHolders.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using View = HerculesViewController;

static const Registered<View> registered;

HerculesViewController::~HerculesViewController() = default;

void HerculesViewController::OnDisable() {
    _switchAnimation.Cancel();
    _attackJob.Cancel();
    Switch(m_damageEffect, false);
    SetDamagePointToChest();
}

// OnDisable leaves the damage point on the chest, so the move back to the shield comes last. The
// flag has to be cleared before it, because SetDamagePointToShield does nothing while the flag is
// set.
void HerculesViewController::Reset() {
    OnDisable();
    _shieldExplosionBegan = false;
    Switch(ShieldObj, true);
    SetDamagePointToShield();
}

void HerculesViewController::SetDamagePointToParent(const Handle<Transform>& in_parent) {
    if (!DamagePointTransform || !in_parent) return;
    DamagePointTransform->SetParent(in_parent.Get(), /*keepWorld=*/false);
    DamagePointTransform->SetLocalPosition({});
    TurnToRest(DamagePointTransform);
}

void HerculesViewController::SetDamagePointToShield() {
    if (!_shieldExplosionBegan) SetDamagePointToParent(DamagePointShieldTargetTransform);
}

void HerculesViewController::ShowNormalState_UI() {
    Switch(ShieldObj, true);
    if (auto* surface = ShieldObj ? ShieldObj->GetComponent<IUnscaleTimeSourceUser>() : nullptr)
        surface->SetUseUnscaleTimeSource(true);
}

void HerculesViewController::ShowDamagedState_UI() {
    Switch(ShieldObj, false);
}

int32_t HerculesViewController::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    // Asking for the fear clip also moves the damage point, so this lookup is not free of side
    // effects.
    if (state == STANDART_ANIMATION_STATE_ENUM::FEAR) SetDamagePointToChest();
    // While the logic object is in SwitchingState, the requested state is ignored and the result
    // is 4.
    const bool switches = ParentLogicObj() && ParentLogicObj()->ObjStateIs<SwitchingState>();
    return switches ? SHIELD_UP_ANIMATION_INDEX : UnitViewControllerBase::GetAnimationIndexByState(state);
}

void HerculesViewController::StartPlaySwitchAnimation() {
    SetDamagePointToChest();
    ShieldBeforeExplosionRoutine(_switchAnimation.Restart({DestroyToken()})).Forget();
}

Task<> HerculesViewController::ShieldBeforeExplosionRoutine(CancellationToken token) {
    // Set ahead of the wait, so that enabling the view during the delay cannot put the damage
    // point back on a shield that is about to vanish.
    _shieldExplosionBegan = true;
    PlaySoundMasterAudio("galiaph_shield_explosion");
    MakeVfx(ShieldBeforeExplosionVfx, token);
    // Without a prop holder the delay is 0.
    co_await WaitSeconds(HerculesViewPropHolder ? HerculesViewPropHolder->ShieldDiactivatedTime : 0, token);
    Switch(ShieldObj, false);
    MakeVfx(ShieldExplosionVfx, token);
}

void HerculesViewController::StartAttackRepeatableEffectsImpl() {
    // A blow that comes while the fire still burns does not restart it. The holder is checked here
    // because HammerDamageRoutine and TryInitDamageEffect dereference it unchecked.
    if (HerculesViewPropHolder && !_attackJob.IsRunning())
        HammerDamageRoutine(_attackJob.Restart({DestroyToken()})).Forget();
}

// The effect stays on the hammer for as long as the model exists.
void HerculesViewController::TryInitDamageEffect() {
    // The exchange marks the attempt itself, so a missing hammer or an empty answer from the pool
    // is not tried again.
    if (std::exchange(m_damageEffectIsInited, true) || !HammerTransform) return;
    const HerculesPropHolder& look = *HerculesViewPropHolder;
    m_damageEffect =
        ObjectsPool::instance().request_obj_instance(look.DamageEffectPrefabCode, "1", {}, {}, ObjectPrefabType::Effect,
                                                     /*useMap=*/true, /*ignoreObjectsTakenStats=*/true);
    if (!m_damageEffect) return;
    Transform& effect = m_damageEffect->GetTransform();
    effect.SetParent(HammerTransform.Get(), /*keepWorld=*/false);
    effect.SetLocalPosition(look.DamageEffectOffset);
    effect.SetLocalEuler({90, 0, 0});
    m_damageFireTransform_part1 = effect.FindBelow(look.DamageFireName_part1);
    m_damageFireTransform_part2 = effect.FindBelow(look.DamageFireName_part2);
}

Task<> HerculesViewController::HammerDamageRoutine(CancellationToken token) {
    const HerculesPropHolder& look = *HerculesViewPropHolder;
    co_await WaitSeconds(look.DamageEffectStartDelay, token);
    TryInitDamageEffect();
    Switch(m_damageEffect, true);
    co_await Ramp(m_damageEffect ? look.DamageEffectLenght : 0, token, [&](float share) {
        // The curves are read in the unit of the effect's length, not as a share: with a length of
        // 2, a share of 0.25 reads them at 0.5.
        const float time = share * look.DamageEffectLenght;
        const auto show = [&](const Handle<Transform>& fire, const AnimationCurve& size) {
            if (!fire) return;
            fire->SetLocalScale(Uniform(size.Evaluate(time)));
            SetOnRenderer(fire->GetComponent<Renderer>(), ShaderPropertyIDHolder::TintColor(),
                          Color{1, 1, 1, look.DamageFireTransparency.Evaluate(time)});
        };
        show(m_damageFireTransform_part1, look.DamageFireScale_part1);
        show(m_damageFireTransform_part2, look.DamageFireScale_part2);
    });
    Switch(m_damageEffect, false);
    // The slot is given back only after the fire is hidden, since StartAttackRepeatableEffectsImpl
    // looks at IsRunning before it starts another run.
    _attackJob.End(token);
}

} // namespace orvanta
