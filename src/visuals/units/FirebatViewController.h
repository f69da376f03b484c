/*
 * Declares a unit view that ties a flame to the distance of its target. The target hook stores a
 * position and the frame hook passes it to the flame update, so the two meet only in
 * m_targetPosition.
 */
#pragma once

#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AttackerBattleMapObject;
class ParticleSystem;

class FirebatViewController : public UnitViewControllerBase { // its flame reaches as far as its target
public:
    // The idle effect object is on only while the base class answers with this index.
    static constexpr int32_t SPECIAL_IDLE_ANIMATION_INDEX = 4;
    // At 1.5 or nearer the flame stops emitting; beyond that its size is a third of the distance,
    // so 3 units give about 1.
    static constexpr float MIN_DISTANCE_TO_TURN_ON_THUNDER = 1.5f, THUNDER_SCALE = 0.333f;

    ~FirebatViewController() override;
    void OnFrame() override { UpdateFlameParticle(m_targetPosition); }
    void OnDisable() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void StartAttackContinuousffectsImpl() override { SetupFire(); }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override;
    void OnChildEffectInitImpl() override;
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override;

    Handle<SceneObject> ParticleFlameObjR, IdleEffectObj;
    VfxInstantiateProperties DischargeVfx;

    void SetupFire();
    void UpdateFlameParticle(const Vector3& targetWorldPosition);

private:
    Handle<ParticleSystem> m_flameParticleR;
    bool m_isInited = false;
    Vector3 m_targetPosition;
    // Holds the state of the last request, so that the next one can tell whether an attack has
    // ended.
    STANDART_ANIMATION_STATE_ENUM m_lastState{};

    BOOST_DESCRIBE_CLASS(FirebatViewController, (UnitViewControllerBase),
                         (ParticleFlameObjR, IdleEffectObj, DischargeVfx), (), ())
};

} // namespace orvanta
