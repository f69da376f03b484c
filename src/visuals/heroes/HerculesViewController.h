/*
 * Declares a unit view that owns no hit logic but hangs one damage point under either a shield or
 * a chest transform. Scene handles and effect settings are public and listed for reflection, while
 * the flags, run slots and pooled effect stay private. The shield and the hammer have separate
 * slots, so one timed effect can be cancelled without the other.
 */
#pragma once

#include "visuals/controllers/UnitViewControllerBase.h"

namespace orvanta {

class HerculesPropHolder;
class Renderer;

// It shows the shield and how it breaks, and the blows of the hammer. Hits land on the shield while that is held up.
class HerculesViewController : public UnitViewControllerBase {
public:
    static constexpr int32_t SHIELD_UP_ANIMATION_INDEX = 4;

    ~HerculesViewController() override;
    // Once an explosion has begun this changes nothing, and the point stays on the chest until
    // Reset.
    void OnEnable() override { SetDamagePointToShield(); }
    void OnDisable() override;
    void StartAttackRepeatableEffectsImpl() override;
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override;

    Handle<HerculesPropHolder> HerculesViewPropHolder;
    VfxInstantiateProperties ShieldBeforeExplosionVfx, ShieldExplosionVfx;
    Handle<SceneObject> ShieldObj;
    Handle<Transform> DamagePointTransform, DamagePointChestTargetTransform, DamagePointShieldTargetTransform,
        HammerTransform;

    void Reset();
    void StartPlaySwitchAnimation();
    void SetDamagePointToChest() { SetDamagePointToParent(DamagePointChestTargetTransform); }
    void SetDamagePointToShield();
    void ShowNormalState_UI();
    void ShowDamagedState_UI();

private:
    void SetDamagePointToParent(const Handle<Transform>& in_parent);
    Task<> ShieldBeforeExplosionRoutine(CancellationToken token);
    Task<> HammerDamageRoutine(CancellationToken token);
    // Needs HerculesViewPropHolder to be set, and does its work on the first call only.
    void TryInitDamageEffect();

    bool _shieldExplosionBegan = false, m_damageEffectIsInited = false;
    RunSlot _switchAnimation, _attackJob;
    // Empty until the first blow has passed its start delay. The two fire transforms below are
    // looked up inside it and may stay empty.
    Handle<SceneObject> m_damageEffect;
    Handle<Transform> m_damageFireTransform_part1, m_damageFireTransform_part2;

    BOOST_DESCRIBE_CLASS(HerculesViewController, (UnitViewControllerBase),
                         (HerculesViewPropHolder, ShieldBeforeExplosionVfx, ShieldExplosionVfx, ShieldObj,
                          DamagePointTransform, DamagePointChestTargetTransform, DamagePointShieldTargetTransform,
                          HammerTransform),
                         (), ())
};

} // namespace orvanta
