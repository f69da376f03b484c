/*
 * Shows the generator's charge and its shot. The view keeps the flags for charge and attack and
 * passes the work to a helper, which is made anew at each instantiation and owns the loaded effect
 * and the tasks that move gun and shot. An attack starts aiming, the creeping charge and a looped
 * sound together. Leaving the attack stops them and eases the gun back. The charge may change
 * before the effect has loaded, so the flag is kept in the view and read again when the effect
 * arrives.
 */
#include "visuals/defences/GeneratorViewController.h"

#include "battle/combat/BattleMapObject.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

// A shot of the first mode: the gun follows its target, a charge creeps there along the attack's effect, and explodes.
class GeneratorViewController::AttackA : public RefCounted {
public:
    using StopAttackDelegat = Callback<void()>;
    static constexpr std::string_view TARGET_VFX_TRANSFORM_NAME = "Target"; // the far end of the shot

    AttackA(CancellationToken lifetime, Handle<Transform> shotTransform, Handle<Transform> gunTargetingTransform)
        : _lifetimeCts(lifetime)
        , _shotTransform(shotTransform)
        , _gunTargetingTransform(gunTargetingTransform) {}

    void CreateBattleVfx(const Component& user, Callback<void()> onCreated) {
        HoldVfx(KeptVfx("Generator_Battle_A_mode_fx", _shotTransform, user), _loadVfxTask.Restart({_lifetimeCts}),
                _attackObjHolder, Owned(this, [this, onCreated](Handle<SceneObject> effect) {
                    _attackVfxAnimatorVC = effect->GetComponent<AnimatorViewController_OV_Wex>();
                    _targetVfxTransform = effect->GetTransform().FindBelow(TARGET_VFX_TRANSFORM_NAME);
                    // Comes last, because the callback plays an animation through the animator
                    // found above.
                    onCreated();
                }));
    }
    void PlayAnimation(int32_t index, bool instantly = false) const {
        PlayState(_attackVfxAnimatorVC, index, instantly);
    }

    void AlwaysTargetingTask(Ref<BattleMapObject> target) {
        // The task holds its own gun handle and a counted reference to the target, so it does not
        // depend on this helper's fields.
        EachFrame(_alwaysTargetingTask.Restart({_lifetimeCts}), [gun = _gunTargetingTransform, target] {
            // The direction runs from the target to the gun, so the gun's forward axis points away
            // from the target.
            if (gun) gun->SetRotation(LookRotation(gun->Position() - target->DamagePosition()));
        });
    }
    Task<> AttackTask(Ref<BattleMapObject> target, StopAttackDelegat stop) {
        const CancellationToken token = _attackTask.Restart({_lifetimeCts});
        PlayAnimation(ATTACK_ANIMATION_INDEX, /*instantly=*/true);
        // Until the effect has loaded there is no far end to move, and the shot then ends without
        // an explosion.
        if (!_targetVfxTransform) co_return;
        co_await Ramp(ATTACK_TIME_MODE_A, token, Owned(this, [this, target, stop](float) {
                          // The view's stop callback calls StopTasks, which cancels the token of
                          // this very task, so the explosion is not shown for a target that died
                          // early.
                          if (target->IsDestroyed()) return stop();
                          // The distance is measured anew at each step, so the far end keeps up
                          // with a moving target. A target 3 aside and 4 ahead gives 5.
                          SetLocalZ(_targetVfxTransform, Length(target->DamagePosition() - _shotTransform->Position()));
                      }));
        MakeVfx({.Name = target->IsFlying() ? "Generator_TargetExplosion_air" : "Generator_TargetExplosion_ground",
                 .Offset = {{target->DamagePosition()}}},
                token);
    }
    void RotateDefaultTask() {
        if (!_gunTargetingTransform) return;
        // The starting rotation is captured once. Reading it again at each step would blend from
        // an already blended value and bend the motion.
        Ramp(TO_DEFAULT_ROTATE_TIME, _rotateDefaultTask.Restart({_lifetimeCts}),
             [gun = _gunTargetingTransform, from = _gunTargetingTransform->LocalRotation()](float share) {
                 gun->SetLocalRotation(Lerp(from, Quaternion(), share));
             })
            .Forget();
    }

    // Loading is left alone here, because the effect has to outlast a single attack.
    void StopTasks() {
        _rotateDefaultTask.Cancel();
        _alwaysTargetingTask.Cancel();
        _attackTask.Cancel();
    }
    void StopLoading() { _loadVfxTask.Cancel(); }
    void ClearBattleVfx() {
        // Must come before the clearing, or an effect still loading could fill the holder
        // afterwards.
        StopLoading();
        ClearVfx(_attackObjHolder);
    }

private:
    CancellationToken _lifetimeCts; // the view's
    Handle<Transform> _shotTransform, _gunTargetingTransform, _targetVfxTransform;
    Ref<VfxHolder> _attackObjHolder;
    Switcher _attackVfxAnimatorVC;
    RunSlot _rotateDefaultTask, _alwaysTargetingTask, _attackTask, _loadVfxTask;
};

// Constructor and destructor stand here because the header only declares AttackA, which the view
// holds by reference count.
GeneratorViewController::GeneratorViewController() = default;
GeneratorViewController::~GeneratorViewController() = default;

void GeneratorViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    _isAttack = _stateIsCharged = false;
    _attackMode = ATTACK_MODE::unknown;
    TurnToRest(GunTargetingTransform);
    if (_attackHelperA) _attackHelperA->ClearBattleVfx(); // An upgraded building may keep its model.
    _attackHelperA = New<AttackA>(LifetimeToken(), ShotTransform, GunTargetingTransform);
    _attackHelperA->CreateBattleVfx(*this, Owned(this, [this] {
        if (_stateIsCharged) _attackHelperA->PlayAnimation(ACTIVATED_ANIMATION_INDEX); // The news came first.
    }));
    // The mode was set to unknown above, so this counts as a change and does its full work, sound
    // included. It needs the helper to exist.
    SetAttackMode(ATTACK_MODE::A);
}

void GeneratorViewController::SetAttackMode(ATTACK_MODE mode) {
    if (std::exchange(_attackMode, mode) == mode) return;
    PlaySoundMasterAudio(CHANGE_MODE_SOUND_NAME, /*asGUI=*/false);
    Switch(ModeMeshTransform, mode == ATTACK_MODE::B);
    if (mode != ATTACK_MODE::A) return;
    if (RootTransform) RootTransform->SetLocalEuler({0, 180, 0});
    if (_stateIsCharged) _attackHelperA->PlayAnimation(ACTIVATED_ANIMATION_INDEX);
}

void GeneratorViewController::OnChangeStateForCharge(bool in_setupStateIsCharged, bool in_instant) {
    // Stored even when there is no helper or effect yet, since the load callback reads it.
    _stateIsCharged = in_setupStateIsCharged;
    // Losing the charge during an attack plays animation 5, otherwise 4.
    const int32_t draining = _isAttack ? ATTACK_TO_DEACTIVATED_ANIMATION_INDEX : ACTIVE_TO_DEACTIVATED_ANIMATION_INDEX;
    if (_attackHelperA)
        _attackHelperA->PlayAnimation(in_setupStateIsCharged ? TO_ACTIVATED_ANIMATION_INDEX : draining, in_instant);
}

void GeneratorViewController::StartAttackRepeatableEffectsImpl() {
    _isAttack = true;
    // Ends a return to rest that may still be running; it would fight the aiming over the same gun
    // rotation.
    _attackHelperA->StopTasks();
    if (const Ref<BattleMapObject> target(Target()); target) {
        _attackHelperA->AlwaysTargetingTask(target);
        _attackHelperA->AttackTask(target, Owned(this, [this] { OnLeaveAttackStateImpl(); })).Forget();
    }
    _modeAPumpSound.emplace("", MODE_A_PUMP_SOUND_NAME, "", GetTransform(), /*isForUI=*/false).PlayLoopSound();
}

// Also reached from AttackTask when the target dies early. Without a charge the animation is left
// alone, so a draining one can play out.
void GeneratorViewController::OnLeaveAttackStateImpl() {
    _modeAPumpSound.reset();
    _attackHelperA->StopTasks();
    if (_stateIsCharged) _attackHelperA->PlayAnimation(ACTIVATED_ANIMATION_INDEX);
    _attackHelperA->RotateDefaultTask();
}

// The effect stays and shows its deactivated state; OnReleaseImpl is what clears it.
void GeneratorViewController::OnDestroyImpl() {
    _attackHelperA->StopLoading();
    _attackHelperA->StopTasks();
    _attackHelperA->PlayAnimation(DEACTIVATED_ANIMATION_INDEX);
    _modeAPumpSound.reset();
    BuildingViewController::OnDestroyImpl();
}

void GeneratorViewController::OnReleaseImpl() {
    if (_attackHelperA) {
        _attackHelperA->StopTasks();
        _attackHelperA->ClearBattleVfx();
    }
    // The tasks were stopped above, so none of them can turn the gun away from rest again.
    TurnToRest(GunTargetingTransform);
    _modeAPumpSound.reset();
    BuildingViewController::OnReleaseImpl();
}

static const Registered<GeneratorViewController> registered;

} // namespace orvanta
