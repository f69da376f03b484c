/*
 * Remembers the kind of the queen's last attack and passes poison attacks to a private virtual
 * hook, which does nothing unless a subclass overrides it.
 */
#pragma once

#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

// The queen moves by the kind of her last attack.
class ZergQueenVC_Base : public EffectsControllerWithAnimator {
public:
    enum class AttackType : int32_t { Default = 0, PoisonSpawn = 1, UnitSpawn = 2 };

    void SetAttackType(AttackType attackType) { _lastAttackType = attackType; }
    void MakePoisonAttack(float radius, float lifetime) { MakePoisonAttackImpl(radius, lifetime); }

    // Stays Default until SetAttackType is called; MakePoisonAttack does not change it.
    AttackType _lastAttackType = AttackType::Default;

private:
    virtual void MakePoisonAttackImpl(float radius, float lifetime) {}

    BOOST_DESCRIBE_CLASS(ZergQueenVC_Base, (EffectsControllerWithAnimator), (), (), ())
};

} // namespace orvanta
