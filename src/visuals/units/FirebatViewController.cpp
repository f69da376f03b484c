/*
 * Sizes a flame by the flat distance to the last known target position and manages two further
 * effects, a discharge and a special idle. The particle system is looked up when child effects are
 * set up, and OnDisable clears the flag so that the next setup looks again. State requests also
 * drive effects here: leaving the attack state makes a discharge.
 */
#include "visuals/units/FirebatViewController.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/scene/ParticleHelper.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

static const Registered<FirebatViewController> registered;

FirebatViewController::~FirebatViewController() = default;

void FirebatViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    // Forgets the state of an earlier use, so the first request cannot look like the end of an
    // attack.
    m_lastState = STANDART_ANIMATION_STATE_ENUM::NONE;
}

void FirebatViewController::OnDisable() {
    m_isInited = false;
    Switch(IdleEffectObj, false);
}

void FirebatViewController::OnChildEffectInitImpl() {
    if (!std::exchange(m_isInited, true) && ParticleFlameObjR)
        m_flameParticleR = ParticleFlameObjR->GetComponentBelow<ParticleSystem>(Search::WithInactive);
    if (m_flameParticleR) SetupFire();
}

void FirebatViewController::SetupFire() {
    if (!DischargeVfx.Name.empty()) DischargeVfx.CreateVFXAsync({}).Forget();
}

void FirebatViewController::OnTargetChangeImpl(AttackerBattleMapObject* attacker) {
    const MapObject* target = attacker ? attacker->Target() : nullptr;
    // The position is copied when the target changes, and without a target the old one stays in
    // use.
    if (target && target->GameObject()) m_targetPosition = target->GameObject()->GetTransform().Position();
}

int32_t FirebatViewController::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    constexpr auto attack = STANDART_ANIMATION_STATE_ENUM::ATTACK;
    const int32_t index = UnitViewControllerBase::GetAnimationIndexByState(state);
    // ATTACK followed by another state makes one discharge, while ATTACK followed by ATTACK makes
    // none.
    if (std::exchange(m_lastState, state) == attack && state != attack) SetupFire();
    // The effect begins anew when the special idle repeats.
    Switch(IdleEffectObj, false);
    Switch(IdleEffectObj, index == SPECIAL_IDLE_ANIMATION_INDEX);
    return index;
}

void FirebatViewController::UpdateFlameParticle(const Vector3& targetWorldPosition) {
    if (!m_flameParticleR) return;
    // Scaling y by zero drops the height: an offset of {3, 5, 4} gives a distance of 5, which is
    // above 1.5, so the start size becomes 5 * 0.333 = 1.665.
    const float distance = Length(Scaled(targetWorldPosition - m_flameParticleR->GetTransform().Position(), {1, 0, 1}));
    const bool burns = distance > MIN_DISTANCE_TO_TURN_ON_THUNDER;
    if (burns) m_flameParticleR->Main().StartSize = distance * THUNDER_SCALE;
    ParticleHelper::EnableEmission(m_flameParticleR.Get(), burns);
}

} // namespace orvanta
