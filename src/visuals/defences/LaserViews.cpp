/*
 * Shows the shots of three defences: pulsing beams timed by a clock of their own, guns that fire
 * in turn, and a single ray that fires after a charge. The base class's start, stop, target and
 * release calls drive them. The first class only changes its state in those calls and does the
 * drawing in OnFrame. The other two pass their beams to ray workers, which MakeRay builds on
 * instantiation and which are dropped on release. Their recoil and charging run under slots, and a
 * new attack first ends what the last one left running.
 */
#include "battle/ai/BattleStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/scene/TransformHelper.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/EffectPropHolders.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/RayVc.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

// Its own clock shows a pulse at three quarters of the interval. Each attack of the rules sets that clock back.
class LaserTowerViewController : public BuildingViewController {
public:
    // WAIT_FOR_FIRST_ATTACK runs the clock with the pulses hidden, ATTACK repeats the pulse every
    // interval, and PLAY_ATTACK_TO_END lets the last pulse finish before SLEEP.
    enum class LASER_TOWER_ATTACK_STATE_ENUM : int32_t { SLEEP = 0, WAIT_FOR_FIRST_ATTACK, ATTACK, PLAY_ATTACK_TO_END };
    using enum LASER_TOWER_ATTACK_STATE_ENUM;

    Handle<LaserShotEffectScriptableObjectPropHolder> PropHolder;
    Color MainColor;
    std::vector<Handle<Transform>> Shots;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        _effectState = SLEEP;
        // Off screen _pulses stays empty, so the loops over it do nothing.
        if (!IsBattleOnScreen()) return;
        for (const Handle<Transform>& shot : Shots)
            if (shot)
                MakeVfx(KeptVfx("LaserTowerShotEffectVfx", shot, *this), LifetimeToken(),
                        Owned(this, [this](Handle<SceneObject> made) { AddPulse(*made); }));
    }
    void OnReleaseImpl() override {
        // AfterInstantiateImpl only adds to the list, so handles from this use must not stay in it
        // for the next one.
        _pulses.clear();
        _effectState = SLEEP;
        BuildingViewController::OnReleaseImpl();
    }
    // This only leaves a request. OnFrame plays the sound at the pulse moment and clears the
    // request, so one attack is heard once.
    void StartAttackRepeatableEffectsImpl() override { _needPlaySound = true; }
    void StopAttackRepeatableEffectsImpl() override {
        _currentAttackTime = 0;
        // A shot whose pulse moment has not come yet stays silent.
        _needPlaySound = false;
    }
    void StartAttackContinuousffectsImpl() override { Begin(WAIT_FOR_FIRST_ATTACK); }
    void StopAttackContinuousffectsImpl() override { Begin(PLAY_ATTACK_TO_END); }
    void OnFrame() override {
        if (_effectState == SLEEP) return;
        const float interval = ShootInterval(), pulseAt = 0.75f * interval;
        // Subtracting the interval instead of setting zero keeps the overshoot, so the rhythm does
        // not drift: with 2 s, 2.03 becomes 0.03.
        if ((_currentAttackTime += Time::Delta()) > interval) _currentAttackTime -= interval;
        // The age is the time since the last pulse moment, which may lie in the previous interval.
        // With an interval of 2 s the moment is 1.5: a clock of 1.7 gives 0.2, and a clock of 0.3
        // gives 0.3 - 1.5 + 2 = 0.8.
        float age = _currentAttackTime - pulseAt + (_currentAttackTime < pulseAt ? interval : 0);
        if (_currentAttackTime >= pulseAt) {
            // The first pulse starts its curves at exactly 0, however far the frame has overshot
            // the moment.
            if (_effectState == WAIT_FOR_FIRST_ATTACK) age = 0;
            // After a stop, reaching this moment means the last pulse has lived a full interval,
            // so it is hidden and the view sleeps.
            _effectState = _effectState == PLAY_ATTACK_TO_END ? SLEEP : ATTACK;
            for (const Pulse& pulse : _pulses) pulse->GetSceneObject().SetActive(_effectState == ATTACK);
            if (std::exchange(_needPlaySound, false)) PlaySoundMasterAudio(PropHolder->ShotSoundName);
        }
        if (_effectState != ATTACK && _effectState != PLAY_ATTACK_TO_END) return;
        for (const Pulse& pulse : _pulses) SetAnimationValue(*pulse, age);
    }

private:
    using Pulse = Handle<LaserShotEffectTransformHolder>;

    // The part must exist and carry a Renderer, because both are dereferenced unchecked.
    static Material& MaterialOf(const Handle<SceneObject>& part) {
        return *part->GetComponent<Renderer>()->OwnMaterial();
    }
    // The property is in milliseconds, so 1500 gives 1.5 s. Without a logic object the interval is
    // 0.
    float ShootInterval() const {
        return ParentLogicObj() ? float(ParentLogicObj()->GetBuffedProperty("AttackSpeed")) / 1000 : 0;
    }
    void AddPulse(SceneObject& effect) {
        effect.SetActive(false);
        const Pulse pulse = effect.GetComponent<LaserShotEffectTransformHolder>();
        // The particle gets the queue number after the ray's, which fixes their order when both
        // are drawn.
        if (pulse) MaterialOf(_pulses.emplace_back(pulse)->DamageParticle).SetQueue(MaterialOf(pulse->Ray).Queue() + 1);
    }
    // With the clock at 0 the next pulse moment is three quarters of an interval away. On a stop
    // the running pulse therefore continues from an age of a quarter interval. Its ray goes out at
    // once while the glow and the blink play on, and the next start switches the ray on again.
    void Begin(LASER_TOWER_ATTACK_STATE_ENUM state) {
        _currentAttackTime = 0;
        _effectState = state;
        for (const Pulse& pulse : _pulses) {
            Switch(pulse->Ray, state == WAIT_FOR_FIRST_ATTACK);
            if (state == WAIT_FOR_FIRST_ATTACK) pulse->GetSceneObject().SetActive(false);
        }
    }
    // The curves are read at an age in seconds, not at a share of the interval, so a longer
    // interval reads further along them.
    void SetAnimationValue(const LaserShotEffectTransformHolder& pulse, float age) const {
        MaterialOf(pulse.ShotGlow)
            .SetColor(ShaderPropertyIDHolder::TintColor(),
                      WithAlpha(MainColor, PropHolder->GlowOpacityCurve.Evaluate(age)));
        for (const auto& part : {pulse.Ray, pulse.ShotBlink, pulse.DamageParticle})
            MaterialOf(part).SetMainColor(WithAlpha(MainColor, PropHolder->RayAndBlinkOpacityCurve.Evaluate(age)));
        Transform& ray = pulse.Ray->GetTransform();
        // The z scale serves as the length: a target 5 units away gives 4.9. Without a target the
        // ray keeps its last length.
        if (Target())
            ray.SetLocalScale(
                {ray.LocalScale().x, ray.LocalScale().y, Length(Target()->DamagePosition() - ray.Position()) - 0.1f});
        const Transform* viewer = ViewerOf(*this);
        if (!viewer) return;
        TransformHelper::RotateLaserGroupBillboard(ray, *viewer);
        TransformHelper::RotateBillboard(*pulse.GlowGroupTransform, *viewer);
    }

    std::vector<Pulse> _pulses;
    LASER_TOWER_ATTACK_STATE_ENUM _effectState = SLEEP;
    float _currentAttackTime = 0;
    bool _needPlaySound = false;

    BOOST_DESCRIBE_CLASS(LaserTowerViewController, (BuildingViewController), (PropHolder, MainColor, Shots), (), ())
};

using RayWorker = std::unique_ptr<RayVcWorkerWithBattleMapObjectTarget>;

// Returns null when the settings or the muzzle are missing or the view is not in a battle, so
// callers test the pointer before each use.
static RayWorker MakeRay(const EffectsControllerBase& view, const VfxSettings& laser, const Handle<Transform>& muzzle) {
    if (!laser || !muzzle || !IsInBattle(view)) return nullptr;
    return std::make_unique<RayWorker::element_type>(
        VfxOn(laser->Desc, muzzle, view), As<AttackerBattleMapObject>(view.ParentObject()), view.LifetimeToken());
}

class MegawattModuleViewController : public BuildingViewController { // Its guns fire their rays in turn.
public:
    static constexpr float GUN_ANIMATION_TIME = 0.25f;

    VfxSettings LaserVfx;
    std::vector<Handle<Transform>> RecoilTr, ShotPoints;
    AnimationCurve RecoilAnimationCurve;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        // Null rays are stored too, which keeps the index of a ray equal to the index of its shot
        // point.
        for (const Handle<Transform>& muzzle : ShotPoints) _raysVcWorker.push_back(MakeRay(*this, LaserVfx, muzzle));
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        // Every ray learns the target, not just the firing one, since the next attack uses another
        // gun.
        for (const RayWorker& ray : _raysVcWorker)
            if (ray) ray->OnChangeTarget(Target());
    }
    void StopAttackRepeatableEffectsImpl() override {
        for (const RayWorker& ray : _raysVcWorker)
            if (ray) ray->StopWorkAndHide();
    }
    void StartAttackRepeatableEffectsImpl() override {
        if (RecoilTr.empty()) return;
        // Takes the current gun and moves the index on in one step: three guns fire as 0, 1, 2, 0.
        const size_t gun = std::exchange(_currentGunIndex, (_currentGunIndex + 1) % RecoilTr.size());
        // The turn is counted over RecoilTr, so a gun without a matching ray still recoils.
        if (gun < _raysVcWorker.size() && _raysVcWorker[gun]) _raysVcWorker[gun]->OnStartRepeatAttack();
        // The previous gun may still be recoiling when attacks follow within GUN_ANIMATION_TIME.
        StopGuns();
        Recoil({RecoilTr[gun]}, RecoilAnimationCurve, GUN_ANIMATION_TIME, _gunAnimation.Restart({LifetimeToken()}));
    }
    void OnDestroyImpl() override {
        StopAttackRepeatableEffectsImpl();
        StopGuns();
        BuildingViewController::OnDestroyImpl();
    }
    void OnReleaseImpl() override {
        _raysVcWorker.clear();
        StopGuns();
        BuildingViewController::OnReleaseImpl();
    }

private:
    // An empty curve and a duration of zero stand for no recoil, applied to all guns at once.
    void StopGuns() { Recoil(RecoilTr, {}, 0, _gunAnimation.Restart()); }

    std::vector<RayWorker> _raysVcWorker;
    size_t _currentGunIndex = 0;
    RunSlot _gunAnimation;

    BOOST_DESCRIBE_CLASS(MegawattModuleViewController, (BuildingViewController),
                         (LaserVfx, RecoilTr, ShotPoints, RecoilAnimationCurve), (), ())
};

class PetawattModuleViewController : public BuildingViewController { // Its petals tremble while it charges for a shot.
public:
    static constexpr std::string_view SOUND_ATTACK = "laser_tower_module_petawatt_attack";
    static constexpr float CHARGING_MULTIPLIER = 3; // degrees

    VfxSettings PowerVfx, LaserVfx;
    Handle<Transform> RecoilTr, ShotTr;
    AnimationCurve RecoilAnimationCurve;
    std::vector<Handle<Transform>> PetalsTr;

    void OnCreate() override {
        // Tremble works from these stored rotations. Adding to the current rotation instead would
        // let the petals wander off.
        for (const Handle<Transform>& petal : PetalsTr) _petalsAtRest.push_back(petal->LocalRotation());
    }
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        BuildingViewController::AfterInstantiateImpl(parentLogicObject);
        _rayVcWorker = MakeRay(*this, LaserVfx, ShotTr);
    }
    void StartAttackRepeatableEffectsImpl() override {
        StopWaitAndShootTask();
        if (RecoilTr && PowerVfx && ShotTr && !PetalsTr.empty())
            WaitAndShootTask(_waitAndShoot.Restart({LifetimeToken()})).Forget();
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        if (_rayVcWorker) _rayVcWorker->OnChangeTarget(Target());
        // A change from one target to another keeps the charge running; only the loss of the
        // target ends it.
        if (!Target()) StopWaitAndShootTask();
    }
    void OnStateChangedImpl(GameObjectState* state) override {
        if (!As<AttackState>(state)) StopWaitAndShootTask();
    }
    void OnDestroyImpl() override {
        StopWaitAndShootTask();
        BuildingViewController::OnDestroyImpl();
    }
    void OnReleaseImpl() override {
        // The stop has to come first, while the worker still exists to be hidden.
        StopWaitAndShootTask();
        _rayVcWorker.reset();
        BuildingViewController::OnReleaseImpl();
    }

private:
    // Charges, fires, then holds the ray. AttackSpeed is used as the charging time and AttackDelay
    // as the burning time: 3000 and 500 give 3 s of trembling and 0.5 s of ray.
    Task<> WaitAndShootTask(CancellationToken token) {
        const auto* tower = As<AttackerBattleMapObject>(ParentObject());
        const float charging = tower ? float(tower->AttackSpeed()) / 1000 : 0,
                    burning = tower ? float(tower->AttackDelay()) / 1000 : 0;
        // The effect has a slot of its own, so EndCharge can end it while the attack goes on. It
        // is still tied to the token of the attack.
        HoldVfx(VfxOn(PowerVfx->Desc, ShotTr, *this), _power.Restart({token}), _powerVfxHolder);
        PlaySoundMasterAudio(SOUND_ATTACK);
        co_await Ramp(charging, token, Owned(this, [this](float share) { Tremble(share * CHARGING_MULTIPLIER); }));
        EndCharge();
        if (_rayVcWorker) _rayVcWorker->OnStartRepeatAttack();
        Recoil({RecoilTr}, RecoilAnimationCurve, burning, token);
        co_await Frame::Delay(burning, TimeKind::Game, token);
        if (_rayVcWorker) _rayVcWorker->StopWorkAndHide();
    }
    // Each petal gets its own random angle about its x axis. Halfway through the charge the factor
    // is 1.5 degrees, and 0 restores the rest rotation.
    void Tremble(float degrees) const {
        for (size_t i = 0; i < _petalsAtRest.size(); ++i)
            PetalsTr[i]->SetLocalRotation(_petalsAtRest[i] * AngleAxis(Random::Unit() * degrees, {1, 0, 0}));
    }
    void EndCharge() {
        _power.Cancel();
        ClearVfx(_powerVfxHolder);
        Tremble(0);
    }
    // Does the whole cleanup itself, so the view is at rest even when the task is cut off before
    // its last line.
    void StopWaitAndShootTask() {
        Recoil({RecoilTr}, {}, 0, _waitAndShoot.Restart());
        if (_rayVcWorker) _rayVcWorker->StopWorkAndHide();
        EndCharge();
    }

    RayWorker _rayVcWorker;
    std::vector<Quaternion> _petalsAtRest;
    Ref<VfxHolder> _powerVfxHolder;
    RunSlot _waitAndShoot, _power;

    BOOST_DESCRIBE_CLASS(PetawattModuleViewController, (BuildingViewController),
                         (PowerVfx, LaserVfx, RecoilTr, ShotTr, RecoilAnimationCurve, PetalsTr), (), ())
};

static const AllRegistered<LaserTowerViewController, MegawattModuleViewController, PetawattModuleViewController>
    registered;

} // namespace orvanta
