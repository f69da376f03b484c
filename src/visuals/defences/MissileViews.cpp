/*
 * Launches rockets from two kinds of missile defence and moves the launcher to match. An attack
 * call first cancels any launch still pending, then collects the attack data and starts a short
 * wait: a plain delay for the turret, an aiming turn for the module. When the wait ends, the
 * rocket is created at the current slot, the recoil starts and the slot index moves on. The wait
 * is cancelled when the building leaves its attack state, while a recoil already begun may finish.
 */
#include "battle/ai/BattleStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/BattleMapObject.h"
#include "core/scene/TransformHelper.h"
#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/projectiles/RocketChargeBaseViewController.h"
#include "visuals/projectiles/RocketProjectileFactory.h"

namespace orvanta {

// Both launchers fire one rocket for each attack, from their slots in turn.

class MissileTurretRocketViewController : public RocketChargeBaseViewController {
    BOOST_DESCRIBE_CLASS(MissileTurretRocketViewController, (RocketChargeBaseViewController), (), (), ())
};

// Neither rocket class adds behaviour to the base; they are distinct types, both registered below.
class MissileModuleRocketViewController : public RocketChargeBaseViewController {
    BOOST_DESCRIBE_CLASS(MissileModuleRocketViewController, (RocketChargeBaseViewController), (), (), ())
};

// Ties the run to three lifetimes: the view, its own map object and the target. A rocket is thus
// not launched for a target that went away during the wait.
static CancellationToken RestartFor(RunSlot& slot, const EffectsControllerBase::AttackContextData& attack) {
    return slot.Restart(
        {attack.SelfVcLifetimeToken, attack.SelfMapObjectLifetimeToken, attack.TargetMapObjectLifetimeToken});
}

class MissileTurretViewController : public BuildingViewController {
public:
    static constexpr float WAIT_BEFORE_LAUNCH_TIME = 0.2f;

    Handle<Transform> RecoilLocatorL, RecoilLocatorR;
    AnimationCurve RecoilAnimationCurve;
    float RecoilAnimationTime = 0.5f;
    VfxSettings RocketVfxPropHolder;
    std::vector<Handle<Transform>> ShotTransformArr;
    Handle<SceneObject> FireEffectObjLeft, FireEffectObjRight;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        // A reused view starts again at the first slot, with its fire effects off and its recoil
        // parts at rest.
        _currentSlotIndex = 0;
        Switch(std::vector{FireEffectObjLeft, FireEffectObjRight}, false);
        Recoil({RecoilLocatorL, RecoilLocatorR}, {}, 0, {});
        // One entry is added for each slot, even a null one, so both arrays share the same index.
        // Outside a battle the list stays empty, which makes StartAttackRepeatableEffectsImpl
        // return early.
        for (size_t i = 0; IsInBattle(*this) && i < ShotTransformArr.size(); ++i)
            _spawnRocketTransformArr.emplace_back(MakeSpawnPoint(i));
    }
    void OnReleaseImpl() override {
        // The points are scene objects created by this view, so it destroys them. The exchange
        // leaves the list empty for the next instantiation.
        for (const Handle<Transform>& point : std::exchange(_spawnRocketTransformArr, {}))
            if (point) DestroyObject(Handle<SceneObject>(&point->GetSceneObject()));
        BuildingViewController::OnReleaseImpl();
    }
    void OnStateChangedImpl(GameObjectState* state) override {
        if (!As<AttackState>(state)) _waitToLaunch.Cancel();
    }
    void StartAttackRepeatableEffectsImpl() override {
        // The cancel comes before the checks, so an old launch is dropped even when the new attack
        // cannot start.
        _waitToLaunch.Cancel();
        AttackContextData attack;
        if (_spawnRocketTransformArr.empty() || !TryGetAttackContextData(attack)) return;
        After(WAIT_BEFORE_LAUNCH_TIME, RestartFor(_waitToLaunch, attack),
              Owned(this, [this, attack] { Launch(attack); }));
    }

private:
    // The point is a child of the slot and follows its movement.
    Transform* MakeSpawnPoint(size_t slot) const { // Rockets set out along their own up axis.
        if (!ShotTransformArr[slot]) return nullptr;
        Transform& point = SceneObject::Create(std::to_string(slot)).GetTransform();
        TransformHelper::LinkAndResetTransform(ShotTransformArr[slot].Get(), &point);
        // A quarter turn about x lays the up axis of the point along the forward axis of the slot.
        // It must follow the linking, which resets the local rotation.
        point.SetLocalEuler({90, 0, 0});
        return &point;
    }
    // The index moves on last, since the rocket and the fire effect must both use the slot of this
    // shot.
    void Launch(const AttackContextData& attack) {
        RocketProjectileFactory::Create({RocketVfxPropHolder, _spawnRocketTransformArr[_currentSlotIndex]}, attack);
        Recoil({RecoilLocatorL, RecoilLocatorR}, RecoilAnimationCurve, RecoilAnimationTime,
               _recoil.Restart({LifetimeToken()}));
        // Even slots flash on the left and odd ones on the right, so four slots give left, right,
        // left, right. The recoil moves both sides together.
        Restart(_currentSlotIndex % 2 == 0 ? FireEffectObjLeft : FireEffectObjRight);
        _currentSlotIndex = (_currentSlotIndex + 1) % ShotTransformArr.size();
    }

    size_t _currentSlotIndex = 0;
    std::vector<Handle<Transform>> _spawnRocketTransformArr; // only in a battle
    RunSlot _waitToLaunch, _recoil;

    BOOST_DESCRIBE_CLASS(MissileTurretViewController, (BuildingViewController),
                         (RecoilLocatorL, RecoilLocatorR, RecoilAnimationCurve, RecoilAnimationTime,
                          RocketVfxPropHolder, ShotTransformArr, FireEffectObjLeft, FireEffectObjRight),
                         (), ())
};

// It tilts up for a far target. Spent missiles are missing from their slots until the last one has gone.
class MissileModuleViewController : public BuildingViewController {
public:
    // A slot is shrunk to a thousandth instead of zero, because a transform with zero scale cannot
    // be inverted.
    static constexpr float TARGETING_TIME = 0.2f, MissileTurnOffScale = 0.001f;

    Handle<Transform> VerticalTransform, RecoilTr;
    float MinVerticalAngle = 0, MaxVerticalAngle = 40, RefDistance = 10, RecoilAnimationTime = 0.5f;
    AnimationCurve RecoilAnimationCurve;
    VfxSettings RocketVfxPropHolderGround, RocketVfxPropHolderFly;
    std::vector<Handle<Transform>> ShotTransformArr;

    void OnReleaseImpl() override {
        // The aiming must end before the reset, or its next step would turn the launcher away from
        // rest again.
        Stop();
        ResetMissile();
        TurnToRest(VerticalTransform);
        BuildingViewController::OnReleaseImpl();
    }
    void OnDestroyImpl() override {
        Stop();
        BuildingViewController::OnDestroyImpl();
    }
    void OnStateChangedImpl(GameObjectState* state) override {
        if (!As<AttackState>(state)) _attack.Cancel();
    }
    void StartAttackRepeatableEffectsImpl() override {
        // The index stays as it is, so an attack cancelled while aiming leaves its missile in the
        // slot for the next one.
        _attack.Cancel();
        AttackContextData attack;
        if (VerticalTransform && !ShotTransformArr.empty() && TryGetAttackContextData(attack))
            AttackTask(attack, RestartFor(_attack, attack)).Forget();
    }
    // Gives the world rotation, which includes the turn of the parents, unlike the local one that
    // AttackTask sets.
    Quaternion GetVerticalRotationGun() const override {
        return VerticalTransform ? VerticalTransform->Rotation() : Quaternion();
    }
    Vector3 GetVerticalPositionGun() const override {
        return VerticalTransform ? VerticalTransform->Position() : Vector3();
    }

private:
    // Aims for TARGETING_TIME and then fires. Whether the target flies and how far away it is are
    // read once at the start, so the aim does not follow a target that moves during the turn.
    Task<> AttackTask(AttackContextData attack, CancellationToken token) {
        const bool flies = attack.TargetWptr->IsFlying();
        const float farness = Length(attack.TargetWptr->DamagePosition() - VerticalTransform->Position()) / RefDistance;
        const Quaternion from = VerticalTransform->LocalRotation(),
                         to = FromEuler({-Maths::Lerp(MinVerticalAngle, MaxVerticalAngle, farness), 0, 0});
        // The turn starts from the present tilt, not from rest, so shots in a row do not jerk. The
        // lambda may refer to locals because the coroutine keeps them alive while it waits.
        co_await Ramp(TARGETING_TIME, token,
                      [&](float share) { VerticalTransform->SetLocalRotation(Lerp(from, to, share)); });
        const Handle<Transform> slot = ShotTransformArr[_currentSlotIndex];
        RocketProjectileFactory::Create({flies ? RocketVfxPropHolderFly : RocketVfxPropHolderGround, slot}, attack);
        Recoil({RecoilTr}, RecoilAnimationCurve, RecoilAnimationTime, _recoil.Restart({LifetimeToken()}));
        // The slot is shrunk after the rocket has been created from it.
        SetScale(slot, Uniform(MissileTurnOffScale));
        // With three slots, the first two shots leave one and then two gaps. The third refills all
        // of them in the same step, so a launcher with no missiles is never shown.
        if (++_currentSlotIndex == ShotTransformArr.size()) ResetMissile();
    }
    void Stop() {
        _attack.Cancel();
        Recoil({RecoilTr}, {}, 0, _recoil.Restart());
    }
    // Index and scales are reset together, because slots below the index are the shrunken ones.
    void ResetMissile() {
        _currentSlotIndex = 0;
        for (const Handle<Transform>& slot : ShotTransformArr) SetScale(slot, Uniform(1));
    }

    size_t _currentSlotIndex = 0;
    RunSlot _attack, _recoil;

    BOOST_DESCRIBE_CLASS(MissileModuleViewController, (BuildingViewController),
                         (VerticalTransform, RecoilTr, MinVerticalAngle, MaxVerticalAngle, RefDistance,
                          RecoilAnimationTime, RecoilAnimationCurve, RocketVfxPropHolderGround, RocketVfxPropHolderFly,
                          ShotTransformArr),
                         (), ())
};

static const AllRegistered<MissileTurretRocketViewController, MissileModuleRocketViewController,
                           MissileTurretViewController, MissileModuleViewController>
    registered;

} // namespace orvanta
