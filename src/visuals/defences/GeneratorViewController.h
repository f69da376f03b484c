/*
 * Declares a building view that remembers charge and attack and leaves the moving parts of a shot
 * to a nested helper. The attack hooks come as a start, a stop that only clears a flag, and a
 * leave that ends the tasks and the sound. Charge news may come at any point between them.
 */
#pragma once

#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

// It shows whether the generator is loaded, and aims at its target.
class GeneratorViewController : public BuildingViewController {
public:
    enum class ATTACK_MODE : int32_t { unknown = 0, A, B }; // The rules know only the first mode.

    static constexpr float TO_DEFAULT_ROTATE_TIME = 1, ATTACK_TIME_MODE_A = 3.15f;
    static constexpr int32_t DEACTIVATED_ANIMATION_INDEX = 0, ACTIVATED_ANIMATION_INDEX = 1,
                             TO_ACTIVATED_ANIMATION_INDEX = 2, ATTACK_ANIMATION_INDEX = 3,
                             ACTIVE_TO_DEACTIVATED_ANIMATION_INDEX = 4, ATTACK_TO_DEACTIVATED_ANIMATION_INDEX = 5;
    static constexpr auto CHANGE_MODE_SOUND_NAME = "Generator_mode_change",
                          MODE_A_PUMP_SOUND_NAME = "Generator_mode_A_pump";

    GeneratorViewController();
    ~GeneratorViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void StartAttackRepeatableEffectsImpl() override;
    // The flag only chooses the draining animation. The tasks and the sound end in
    // OnLeaveAttackStateImpl.
    void StopAttackRepeatableEffectsImpl() override { _isAttack = false; }
    void OnLeaveAttackStateImpl() override;

    // The gun transform is the one turned to the target. The shot transform carries the effect and
    // is where the shot's length is measured from.
    Handle<Transform> RootTransform, ModeMeshTransform, GunTargetingTransform, ShotTransform;

    void OnChangeStateForCharge(bool in_setupStateIsCharged, bool in_instant);

private:
    class AttackA;

    void SetAttackMode(ATTACK_MODE mode);

    Ref<AttackA> _attackHelperA; // one for each life of the view
    // Starts as unknown, so the first SetAttackMode is taken as a change.
    ATTACK_MODE _attackMode = ATTACK_MODE::unknown;
    bool _isAttack = false, _stateIsCharged = false;
    // Has a value from the start of an attack until it is left or the view is destroyed or
    // released.
    std::optional<LoopSoundHelper> _modeAPumpSound;

    BOOST_DESCRIBE_CLASS(GeneratorViewController, (BuildingViewController),
                         (RootTransform, ModeMeshTransform, GunTargetingTransform, ShotTransform), (), ())
};

} // namespace orvanta
