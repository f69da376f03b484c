/*
 * Animates the cannon modules of a command centre. A shared base ties a module to its logic object
 * and to a lifetime token, which the effects and idle animations started later depend on, so
 * AfterInstantiate has to run before them and Dispose ends them. The electro module is driven by
 * single calls: each attack makes its bolts, flashes and hits and keeps no record of them. The
 * optic ring keeps state: it maps logic states to animations and sound, and holds a list of rays
 * that are lit by repeated hits and advanced in each frame.
 */
#include "visuals/cannon/CCModuleBaseVC.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/buildings/CCWithCannonBuilderMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/defences/CCWithCannonBattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/DataAsset.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/records/Attack.h"
#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/cannon/Lightning.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

void CCModuleBaseVC::AfterInstantiate(MapObject* parentLogicObj, CancellationToken lifetimeToken) {
    _parentLogicObjWPtr = parentLogicObj;
    // The token joins three ends of life: the caller's token, the destruction of this component
    // and the cancel in Dispose.
    _lifetimeToken = _moduleLifetime.Restart({lifetimeToken, DestroyToken()});
}

void CCModuleBaseVC::Dispose() {
    _parentLogicObjWPtr = {};
    _moduleLifetime.Cancel();
}

Switcher CCModuleBaseVC::AnimatorVC() const {
    return GetComponent<AnimatorViewController_OV_Wex>();
}

void CCModuleBaseVC::ShowActivation(bool isActive, bool instantly) const {
    PlayState(AnimatorVC(), isActive ? CANNON_ANIM_STATE_INDEX_ACTIVATE : CANNON_ANIM_STATE_INDEX_DEACTIVATE,
              instantly);
}

void CCModuleBaseVC::StartSpecialIdleAnimationTask() {
    // The draw sits inside the callback, so each play picks its animation anew. The + 1 is there
    // to let the last idle index be drawn too.
    NowAndThen(PlaySpecialAnimationAfterTime, _idleAnimation.Restart({_lifetimeToken}), Owned(this, [this] {
                   return PlayAndMeasure(AnimatorVC(),
                                         Random::Range(CANNON_IDLE_ANIM_INDEX_0, CANNON_IDLE_ANIM_INDEX_1 + 1));
               }));
}

// ---- The electro cannon

class CCLightningViewController : public Component { // It keeps the end of a bolt on a target that moves.
public:
    Handle<Lightning> LightningPtr;

    void Setup(Handle<Transform> damagePointTr, const Vector3& damagePointWorldPos) {
        _targetTransform = damagePointTr;
        LightningPtr->Setup(damagePointWorldPos);
    }
    void OnFrame() override {
        // When the target's transform is gone, the bolt stays at the last position it was given.
        if (_targetTransform) LightningPtr->SetTargetPosition(_targetTransform->Position());
    }

private:
    Handle<Transform> _targetTransform;

    BOOST_DESCRIBE_CLASS(CCLightningViewController, (Component), (LightningPtr), (), ())
};

class CCElectroCannonModuleHolder : public DataAsset {
public:
    VfxInstantiateProperties LightningVfxDesc, ShotVfxDesc, DamageVfxDesc;
    std::string LightningShotSoundName = "CCCannon_shot";

    BOOST_DESCRIBE_CLASS(CCElectroCannonModuleHolder, (DataAsset),
                         (LightningVfxDesc, ShotVfxDesc, DamageVfxDesc, LightningShotSoundName), (), ())
};

struct LightningEmitter {
    Handle<Transform> PlaceTr;

    BOOST_DESCRIBE_CLASS(LightningEmitter, (), (PlaceTr), (), ())
};

// Each target of an attack gets a bolt from the emitter that is nearest to it.
class CCElectroCannonModuleVC : public CCModuleBaseVC,
                                public ICCModuleWithAttackOnTargetsVC,
                                public ICCModuleWithActivateStateVC,
                                public ICCModuleWithDropDownBombVC {
public:
    static constexpr int32_t FALL_BOMB_ANIM_STATE_INDEX_FROM_DISABLE = 0, FALL_BOMB_ANIM_STATE_INDEX_FROM_ENABLE = 1;

    Handle<CCElectroCannonModuleHolder> Holder;
    VfxSettings CannonModuleFallVfxDesc;
    std::vector<LightningEmitter> LightningEmitterArray;

    void SetActivationState(bool isActive, bool instantly) override { ShowActivation(isActive, instantly); }
    void MakeShotsToTargets(const std::vector<Ref<MapObject>>& targets) override {
        // NearestEmitter reads the first emitter without a check, so an empty emitter list has to
        // stop here.
        if (targets.empty() || LightningEmitterArray.empty()) return;
        MasterAudioHelper::Play2DSound(Holder->LightningShotSoundName);
        std::vector<Vector3> hits, flashes;
        for (const Ref<MapObject>& object : targets) {
            const auto* target = As<BattleMapObject>(object.get());
            if (!target) continue;
            // Both points are copies, so they stay valid while the lists grow. The end is declared
            // first because the start is computed from it.
            const Vector3 end = hits.emplace_back(target->DamagePointWorldPos()), start = NearestEmitter(end);
            // Starts are copied from emitter positions, so two targets served by one emitter
            // compare equal and share a single flash. Three targets at two emitters give three
            // hits and two flashes.
            if (std::ranges::count(flashes, start) == 0) flashes.push_back(start);
            MakeShotToTarget(start, target->DamagePoint(), end);
        }
        EmitAtAll(Holder->DamageVfxDesc, std::move(hits));
        EmitAtAll(Holder->ShotVfxDesc, std::move(flashes));
    }
    void MakeDropDownBomb(bool isActive) override { // The bomb outlives the module.
        // The empty token replaces _lifetimeToken here, so that Dispose does not cut the falling
        // bomb short.
        MakeVfx(CannonModuleFallVfxDesc, &GetTransform(), nullptr, {}, [isActive](Handle<SceneObject> bomb) {
            PlayState(bomb->GetComponent<AnimatorViewController_OV_Wex>(),
                      isActive ? FALL_BOMB_ANIM_STATE_INDEX_FROM_ENABLE : FALL_BOMB_ANIM_STATE_INDEX_FROM_DISABLE,
                      /*instantly=*/true);
        });
    }

private:
    Vector3 NearestEmitter(const Vector3& point) const {
        Vector3 nearest = LightningEmitterArray[0].PlaceTr->Position();
        // The comparison includes equality, so of two emitters at the same distance the later one
        // in the array is used.
        for (const auto& [place] : LightningEmitterArray)
            if (Length(place->Position() - point) <= Length(nearest - point)) nearest = place->Position();
        return nearest;
    }
    void MakeShotToTarget(const Vector3& start, Handle<Transform> follows, const Vector3& end) {
        // The values are captured by copy because the effect may be ready only after this method
        // has returned.
        MakeVfx(VfxOn(Holder->LightningVfxDesc, &GetTransform(), *this), _lifetimeToken, [=](Handle<SceneObject> made) {
            made->GetTransform().SetPosition(start);
            if (auto* bolt = made->GetComponent<CCLightningViewController>()) bolt->Setup(follows, end);
        });
    }
    // One effect object serves the whole list: its particle system emits once at each point,
    // instead of one object being made for each hit.
    void EmitAtAll(const VfxInstantiateProperties& effect, std::vector<Vector3> points) {
        MakeVfx(VfxOn(effect, &GetTransform(), *this), _lifetimeToken,
                [points = std::move(points)](Handle<SceneObject> made) {
                    for (const Vector3& point : points) EmitAt(made->GetComponent<ParticleSystem>(), point);
                });
    }

    BOOST_DESCRIBE_CLASS(CCElectroCannonModuleVC, (CCModuleBaseVC),
                         (Holder, CannonModuleFallVfxDesc, LightningEmitterArray), (), ())
};

// ---- The optic ring

class CCOpticRingCannonAttackRay : public Component {
public:
    std::vector<Handle<ParticleSystem>> AllPsArray, RayPsArray;
    std::vector<Handle<Transform>> HitMuzzleTrArray;

    // Only the emission is switched, so particles already in the air live out their time. That is
    // what the Fadeout state waits for.
    void Burn(bool burns) {
        for (const Handle<ParticleSystem>& system : AllPsArray) SetEmission(system, burns);
    }
    // Stretches the ray along its local z axis: the hit parts move to its far end and the ray
    // particles get the distance as their length.
    void UpdateDistance(float distance) {
        for (const Handle<Transform>& end : HitMuzzleTrArray) SetPlace(end, {0, 0, distance});
        for (const Handle<ParticleSystem>& system : RayPsArray) {
            // The separate sizes have to be on for the Y size to count apart from the other axes.
            system->Main().SeparateSizes = true;
            system->Main().StartSizeY = distance;
        }
    }

    BOOST_DESCRIBE_CLASS(CCOpticRingCannonAttackRay, (Component), (AllPsArray, RayPsArray, HitMuzzleTrArray), (), ())
};

struct AttackRayHelper { // A ray burns as long as its target is hit again and again. Times are seconds.
    // The order matters, since Update moves on by adding 1 to the number. A ray that is hit once
    // waits up to 0.3 seconds, burns for 0.2, fades for 1 and is then removed.
    enum class RayState : int32_t { StartDelay = 0, WaitBeforeFadeout, Fadeout, Complite };
    static constexpr float StartDelayTimelenght = 0.3f, FadeoutDelayTimelenght = 0.2f, FadeoutTimelenght = 1,
                           TargetRadiusOffset = 0.5f;

    Ref<BattleMapObject> Victim;
    RayState State = RayState::StartDelay;
    // The random delay keeps the rays of one attack from lighting up at the same moment.
    float Timeleft = Random::Range(0.0f, StartDelayTimelenght);
    Ref<VfxHolder> Effect;
    RunSlot Load;

    // Puts the current state on the effect. It is called on state changes and again when the
    // effect has loaded, because the state may have moved on before there was a ray to show it.
    void Show() const {
        auto* ray = PartOf<CCOpticRingCannonAttackRay>(Effect);
        if (!ray) return;
        ray->GetSceneObject().SetActive(State != RayState::StartDelay);
        ray->Burn(State == RayState::WaitBeforeFadeout);
    }
    void RefreshUsage() {
        // A hit during the start delay changes nothing, or the second hit would cut the random
        // delay short. In the later states a hit lights the ray again, even from the middle of a
        // fade.
        if (State == RayState::StartDelay) return;
        State = RayState::WaitBeforeFadeout;
        Timeleft = FadeoutDelayTimelenght;
        Show();
    }
    void Update(const Transform& ring, float radius) {
        if ((Timeleft -= Time::Delta()) < 0) {
            State = RayState(int32_t(State) + 1);
            // Adding to the negative rest carries the overshoot over: with 0.01 seconds left and a
            // frame of 0.03, the next state starts with 0.2 - 0.02 = 0.18. A frame moves a ray on
            // by at most one state.
            Timeleft += State == RayState::WaitBeforeFadeout ? FadeoutDelayTimelenght : FadeoutTimelenght;
            Show();
        }
        auto* ray = PartOf<CCOpticRingCannonAttackRay>(Effect);
        if (!ray) return;
        const Vector3 end = Victim->DamagePosition();
        // The target is taken into the ring's local space, flattened to the ring's plane and
        // pulled onto its circle. A target at local (6, 5, 8) with radius 1 gives the direction
        // (0.6, 0, 0.8), and the ray starts there.
        const Vector3 start = ring.ToWorldPoint(Normalized(AtHeight(ring.ToLocalPoint(end), 0)) * radius);
        ray->GetTransform().SetPositionAndRotation(start, LookRotation(end - start));
        // The ray ends 0.5 short of the damage position, so a distance of 4 gives a ray of 3.5.
        ray->UpdateDistance(Length(end - start) - TargetRadiusOffset);
    }
    // The load is cancelled first, since its callback refers to this very object, which the owner
    // erases afterwards.
    void Dispose() {
        Load.Cancel();
        ClearVfx(Effect);
    }
};

// Rays leave its ring at the points that are nearest to their targets.
class CCOpticRingCannonModuleVC : public CCModuleBaseVC,
                                  public ICCModuleWithAttackOnTargetsVC,
                                  public ICCModuleWithDropDownBombVC,
                                  public ICCModuleWithOnChangeStateReactionVC {
public:
    // The first five numbers are also the animation indices of the ring's five effect animators,
    // so they must stay in step with those. NONE marks a module that shows nothing yet or has been
    // disposed of.
    enum class OpticRingCannonState : int32_t { BuildingProgress = 0, Idle, Activated, Attack, Freeze, NONE = 255 };
    using enum OpticRingCannonState;
    static constexpr int32_t CannonBuildingState_AnimationIndex = 0, CannonAttackState_AnimationIndex = 4;
    static constexpr auto RAYS_START_SOUND_NAME = "CCOpticRingCannonModule_rays_start",
                          RAYS_LOOP_SOUND_NAME = "CCOpticRingCannonModule_rays_loop",
                          RAYS_END_SOUND_NAME = "CCOpticRingCannonModule_rays_end";

    VfxSettings AttackRayVfxDescHolder, DropBombVfxDescHolder, DropBombMarkerVfxDescHolder;
    Handle<Transform> AttackRayRingTr, DropBombMarkerVfxTr;
    float AttackRayRingRadius = 1;
    Switcher RingAnimatorVC, VfxRingAnimatorVC, VfxCrystallGlowAnimatorVC, VfxRayAnimatorVC, VfxPetalSparksAnimatorVC;

    void AfterInstantiate(MapObject* parent, CancellationToken lifetimeToken) override {
        // The base goes first: the state set next reads the parent and may start an idle task with
        // the lifetime token.
        CCModuleBaseVC::AfterInstantiate(parent, lifetimeToken);
        SetOpticRingCannonState(parent && parent->ObjStateIs<BuildingProcessState>() ? BuildingProgress : Idle,
                                /*instantly=*/true);
    }
    void Dispose() override {
        CCModuleBaseVC::Dispose();
        // With NONE in place, enabling the object after Dispose does not play an old state again.
        _currentVisualState = NONE;
        for (AttackRayHelper& ray : _rays) ray.Dispose();
        _rays.clear();
        _raySound.reset();
    }
    void OnEnable() override {
        if (_currentVisualState != NONE) SetOpticRingCannonState(_currentVisualState, /*instantly=*/true);
    }
    void OnFrame() override {
        for (AttackRayHelper& ray : _rays) {
            ray.Update(*AttackRayRingTr, AttackRayRingRadius);
            // A finished ray is disposed of here and erased after the loop, so the list is not
            // changed while it is walked.
            if (ray.State == AttackRayHelper::RayState::Complite) ray.Dispose();
        }
        _rays.remove_if([](const AttackRayHelper& ray) { return ray.State == AttackRayHelper::RayState::Complite; });
    }
    // Derives the shown state from the logic state, with Activated or Idle as the fallback. The
    // names do not match one to one: DeactivatedState shows Freeze, while FreezeState shows
    // BuildingProgress, the same as WorkingProcessState.
    void OnStateChangedImpl(GameObjectState* state) override {
        const auto* center = As<CCWithCannonBattleMapObject>(_parentLogicObjWPtr.Get());
        OpticRingCannonState shown = center && center->Activated() ? Activated : Idle;
        if (As<DeactivatedState>(state))
            shown = Freeze;
        else if (As<AttackState>(state))
            shown = Attack;
        else if (As<WorkingProcessState>(state) || As<FreezeState>(state))
            shown = BuildingProgress;
        // An unchanged state is skipped, so its animations are not started over.
        if (shown != _currentVisualState) SetOpticRingCannonState(shown, /*instantly=*/false);
    }
    void MakeShotsToTargets(const std::vector<Ref<MapObject>>& targets) override {
        for (const Ref<MapObject>& object : targets)
            if (auto* target = As<BattleMapObject>(object.get())) BurnAt(*target);
    }
    void MakeDropDownBomb(bool isActive) override {
        MakeVfx(DropBombVfxDescHolder, AttackRayRingTr, nullptr, _lifetimeToken);
        MakeVfx(DropBombMarkerVfxDescHolder, DropBombMarkerVfxTr, nullptr, _lifetimeToken);
    }

private:
    // A target has at most one ray. Attacks that come in repeatedly extend the ray found here, and
    // a target without one gets a new entry.
    void BurnAt(BattleMapObject& target) {
        for (AttackRayHelper& ray : _rays)
            if (ray.Victim.get() == &target) return ray.RefreshUsage();
        AttackRayHelper& ray = _rays.emplace_back();
        ray.Victim = Ref(&target);
        // The callback keeps a reference to the list entry. This holds because a std::list does
        // not move its entries when others are added or removed, and because Dispose cancels the
        // load before the entry goes.
        HoldVfx(AttackRayVfxDescHolder->Desc, ray.Load.Restart({_lifetimeToken}), ray.Effect,
                [&ray](Handle<SceneObject>) { ray.Show(); });
    }
    // Applies a state to the five effect animators, the module's own animator, the idle task and
    // the sound. The module's own animator has a numbering of its own: Attack sends 3 to the five
    // parts and 4 to the module.
    void SetOpticRingCannonState(OpticRingCannonState state, bool instantly) {
        _currentVisualState = state;
        for (const Switcher& part :
             {RingAnimatorVC, VfxRingAnimatorVC, VfxCrystallGlowAnimatorVC, VfxRayAnimatorVC, VfxPetalSparksAnimatorVC})
            PlayState(part, int32_t(state), instantly);
        if (state == BuildingProgress) PlayState(AnimatorVC(), CannonBuildingState_AnimationIndex, instantly);
        if (state == Idle || state == Activated) ShowActivation(state == Activated, instantly);
        if (state == Attack) PlayState(AnimatorVC(), CannonAttackState_AnimationIndex, instantly);
        // Freeze starts no new animation on the module's own animator; it stops the current pose
        // by setting the speed to 0. Other states have to set it back to 1.
        if (AnimatorVC()) AnimatorVC()->SetSpeed(state == Freeze ? 0 : 1);
        // Idle animations are kept to the builder's object. In other cases the task is stopped, or
        // it would play over the state just set.
        const bool restsAtHome = state == Idle && As<CCWithCannonBuilderMapObject>(_parentLogicObjWPtr.Get());
        if (restsAtHome)
            StartSpecialIdleAnimationTask();
        else
            StopSpecialIdleAnimationTask();
        SetRaySound(state == Attack);
    }
    // The optional doubles as the record of whether the sound is on, so repeated calls with the
    // same value do not restart it. Turning it off stops the loop before the helper is destroyed.
    void SetRaySound(bool isHeard) {
        if (isHeard == _raySound.has_value()) return;
        if (!isHeard) {
            _raySound->StopLoopSound();
            return _raySound.reset();
        }
        _raySound.emplace(RAYS_START_SOUND_NAME, RAYS_LOOP_SOUND_NAME, RAYS_END_SOUND_NAME, GetTransform(),
                          /*isForUI=*/false);
        _raySound->PlayStartSound();
        _raySound->PlayLoopSound();
    }

    OpticRingCannonState _currentVisualState = NONE;
    // It has to be a container with stable addresses, because effect callbacks refer to its
    // entries.
    std::list<AttackRayHelper> _rays;
    std::optional<LoopSoundHelper> _raySound;

    BOOST_DESCRIBE_CLASS(CCOpticRingCannonModuleVC, (CCModuleBaseVC),
                         (AttackRayVfxDescHolder, DropBombVfxDescHolder, DropBombMarkerVfxDescHolder, AttackRayRingTr,
                          DropBombMarkerVfxTr, AttackRayRingRadius, RingAnimatorVC, VfxRingAnimatorVC,
                          VfxCrystallGlowAnimatorVC, VfxRayAnimatorVC, VfxPetalSparksAnimatorVC),
                         (), ())
};

static const AllRegistered<CCModuleBaseVC, CCLightningViewController, CCElectroCannonModuleHolder,
                           CCElectroCannonModuleVC, CCOpticRingCannonAttackRay, CCOpticRingCannonModuleVC>
    registered;

} // namespace orvanta
