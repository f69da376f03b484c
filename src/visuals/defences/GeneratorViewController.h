#pragma once

#include "battle/combat/BattleMapObject.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Transform.h"
#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class RefCounted;

// It shows whether the generator is loaded. A shot is a charge that creeps to its target and explodes there.
class GeneratorViewController : public BuildingViewController {
public:
    static constexpr float TO_DEFAULT_ROTATE_TIME = 1, ATTACK_TIME_MODE_A = 3.15f;
    static constexpr int32_t DEACTIVATED_ANIMATION_INDEX = 0, ACTIVATED_ANIMATION_INDEX = 1,
                             TO_ACTIVATED_ANIMATION_INDEX = 2, ATTACK_ANIMATION_INDEX = 3,
                             ACTIVE_TO_DEACTIVATED_ANIMATION_INDEX = 4, ATTACK_TO_DEACTIVATED_ANIMATION_INDEX = 5;
    static constexpr auto CHANGE_MODE_SOUND_NAME = "Generator_mode_change",
                          MODE_A_PUMP_SOUND_NAME = "Generator_mode_A_pump", TARGET_VFX_TRANSFORM_NAME = "Target";

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void StartAttackRepeatableEffectsImpl() override;
    void StopAttackRepeatableEffectsImpl() override { _isAttack = false; }
    void OnLeaveAttackStateImpl() override;

    Handle<Transform> RootTransform, ModeMeshTransform, GunTargetingTransform, ShotTransform;

    void OnChangeStateForCharge(bool charged, bool instant);

private:
    Task<> AttackTask(Ref<BattleMapObject> target, CancellationToken token);

    bool _isAttack = false, _stateIsCharged = false;
    Ref<VfxHolder> _attackObjHolder;
    RunSlot _loadVfx, _motion; // The second is a shot with its aiming, or the turn back.
    std::optional<LoopSoundHelper> _modeAPumpSound;

    BOOST_DESCRIBE_CLASS(GeneratorViewController, (BuildingViewController),
                         (RootTransform, ModeMeshTransform, GunTargetingTransform, ShotTransform), (), ())
};

} // namespace orvanta
