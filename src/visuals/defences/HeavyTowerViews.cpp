/*
 * Turns the battle states of several heavy defences into turret motion, effects and sounds. The
 * siege guns work backwards from the moment of damage: a volley waits, loads its effect and then
 * fires barrel by barrel, and the derived module adds a ground marker before it hands over to that
 * same volley. The phase cannon has one slot for its turning, shared by idling and aiming. The air
 * disruptor keeps a single clock which an attack sets back to zero, and OnFrame derives both its
 * charge state and its looks from that clock.
 */
#include "app/root/AppGlobalState.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "core/scene/ParticleHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "visuals/animation/Lamps.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/defences/SiegeCannonVolley.h"

namespace orvanta {

using Building = BuildingViewController;

// It raises its barrels while it attacks. Each fires one shell, timed so that all land with the damage.
class SiegeCannonEffectController : public Building {
public:
    float _bulletVisualFlyDuration = 3, MaxVerticalAngle = 80, MinVerticalAngle = 50, VerticalRotationTime = 0.8f;
    float NextShotInterval = 0.3f, GunRollbackAmplitude = 1, LifeTimeAfterLandingFX = 0.1f;
    Handle<Transform> VRotateTransform;
    AnimationCurve GunRollbackOffsetCurve;
    // Index i means the same barrel here, in ShotEffectObjects and in the model's ShotPoints. A
    // muzzle without an entry in both lists still fires, but has no recoil or flash.
    std::vector<Handle<Transform>> GunTransforms; // as the shot points
    std::vector<Handle<SceneObject>> ShotEffectObjects;
    std::string VolleyFXName;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        Building::AfterInstantiateImpl(parentLogicObject);
        m_targetIsVertical = false;
        _raised = 0;
        Tilt();
    }

    void OnFrame() override {
        const float goal = m_targetIsVertical ? 1 : 0;
        if (_raised == goal) return;
        // The step is the share of the whole travel due in this frame: 0.02 seconds of a
        // VerticalRotationTime of 0.8 give 0.025, so 40 frames raise the barrels. The lower bound
        // of 0.001 prevents a division by zero.
        _raised = Maths::MoveTowards(_raised, goal, Time::Delta() / std::max(VerticalRotationTime, 0.001f));
        Tilt();
    }

    void StartAttackContinuousffectsImpl() override { m_targetIsVertical = true; }
    void StopAttackContinuousffectsImpl() override { m_targetIsVertical = false; }
    void OnLeaveAttackStateImpl() override { _volley.Cancel(); }

    void StartAttackRepeatableEffectsImpl() override {
        // Cancelled before the context is looked up, so the previous volley ends even when no new
        // one can begin.
        _volley.Cancel();
        AttackContextData context;
        if (!TryGetAttackContextData(context)) return;
        // The factor 0.001 turns milliseconds into seconds. An AttackSpeed of 5000 with a flight
        // of 3 seconds leaves a delay of 2.
        const float startVolleyDelay = float(AttackerLogicObj()->AttackSpeed()) * 0.001f - _bulletVisualFlyDuration;
        PlayAttackAnimation(startVolleyDelay, AttackerLogicObj()->SplashCoord(), _volley.Restart({LifetimeToken()}))
            .Forget();
    }

    void OnDestroyImpl() override {
        _volley.Cancel();
        Building::OnDestroyImpl();
    }

    Quaternion GetVerticalRotationGun() const override {
        return VRotateTransform ? VRotateTransform->Rotation() : Quaternion();
    }
    Vector3 GetVerticalPositionGun() const override {
        return VRotateTransform ? VRotateTransform->Position() : Vector3();
    }

protected:
    AttackerBattleMapObject* AttackerLogicObj() const { return As<AttackerBattleMapObject>(ParentObject()); }
    float SplashRadius() const { return AttackerLogicObj() ? float(AttackerLogicObj()->SplashRadius()) : 2; }

    virtual void PlaySingleShotSound() { PlaySoundMasterAudio("SiegeCannonShot"); }
    virtual void PlayAttackSound() {}

    virtual Task<> PlayAttackAnimation(float startVolleyDelay, Int2 target, CancellationToken token) {
        // Fixed before the first await. At game time 100, a delay of 2 and a flight of 3 make the
        // shells due at 105, however long the waiting and loading really take.
        const double landsAt = Time::Exact(TimeKind::Game) + startVolleyDelay + _bulletVisualFlyDuration;
        co_await WaitSeconds(startVolleyDelay, token);
        // Without an ObjectPropertiesCommon the view's own transform is the one muzzle. A model
        // whose ShotPoints list is empty yields no muzzle, and the loop below fires nothing.
        const auto* model = GetComponent<ObjectPropertiesCommon>();
        const std::vector<Handle<Transform>> muzzles =
            model ? model->ShotPoints : std::vector<Handle<Transform>>{&GetTransform()};
        const Handle<SiegeCannonVolley> volley =
            co_await LoadVolleyEffect(_bulletVisualFlyDuration + LifeTimeAfterLandingFX, token);
        if (!volley) co_return;
        // If loading took 0.2 seconds of a planned flight of 3, the shells get the remaining 2.8.
        const auto flight = float(landsAt - Time::Exact(TimeKind::Game)); // The frames until here are not lost.
        volley->Setup({float(target.x), 0, float(target.y)}, SplashRadius(), flight,
                      /*isSingleShot=*/muzzles.size() < 2);
        PlayAttackSound();
        // The volley is tested again on each pass, because frames go by in the wait below and its
        // object may be gone by then.
        for (size_t i = 0; i < muzzles.size() && volley; ++i) {
            // Recoil is not awaited, so a long kick does not hold up the next barrel. Three
            // muzzles fire at about 0, 0.3 and 0.6 seconds with the default interval.
            if (i < GunTransforms.size() && i < ShotEffectObjects.size())
                Recoil(GunTransforms[i], ShotEffectObjects[i], token).Forget();
            volley->MakeShot(muzzles[i]->Position());
            PlaySingleShotSound();
            co_await WaitSeconds(NextShotInterval, token);
        }
    }

private:
    void Tilt() {
        if (VRotateTransform)
            VRotateTransform->SetLocalRotation(
                AngleAxis(Maths::Lerp(MinVerticalAngle, MaxVerticalAngle, _raised), {-1, 0, 0}));
    }

    Task<Handle<SiegeCannonVolley>> LoadVolleyEffect(float life, CancellationToken token) {
        if (VolleyFXName.empty()) co_return nullptr;
        // Shared with the callback, which may still run after this coroutine has been cancelled
        // and its locals are gone. The optional tells "nothing delivered yet" from "delivered, but
        // empty"; with a bare handle, an empty delivery would keep the loop below waiting.
        const auto delivered = std::make_shared<std::optional<Handle<SceneObject>>>();
        PooledEffect{.Code = VolleyFXName,
                     .Position = GetTransform().Position(),
                     .TargetId = InstanceId(),
                     .Seconds = life,
                     .MostOfOneTarget = 5,
                     .OnShown = [delivered](Handle<SceneObject> made) { *delivered = made; }}
            .Show();
        while (!*delivered) co_await Frame::Next(token);
        co_return **delivered ? (**delivered)->GetComponent<SiegeCannonVolley>() : nullptr;
    }

    Task<> Recoil(Handle<Transform> gun, Handle<SceneObject> flash, CancellationToken token) {
        const float length = LengthOf(GunRollbackOffsetCurve);
        // The ramp passes a share from 0 to 1, while the curve is read in its own time: for a
        // curve of length 0.5, a share of 0.4 reads it at 0.2.
        const auto kick = [gun, curve = GunRollbackOffsetCurve, length, far = GunRollbackAmplitude](float share) {
            SetLocalZ(gun, curve.Evaluate(share * length) * far);
        };
        Switch(flash, true);
        // The two steps after the ramp must also run when the volley is cut short. If a cancelled
        // ramp threw past them, the barrel would stay displaced and its flash lit.
        co_await Ramp(length, token, kick).Quietly();
        kick(0);
        Switch(flash, false);
    }

    bool m_targetIsVertical = false;
    float _raised = 0; // from 0 to 1
    RunSlot _volley;

    BOOST_DESCRIBE_CLASS(SiegeCannonEffectController, (Building),
                         (_bulletVisualFlyDuration, MaxVerticalAngle, MinVerticalAngle, VerticalRotationTime,
                          NextShotInterval, GunRollbackAmplitude, LifeTimeAfterLandingFX, VRotateTransform,
                          GunRollbackOffsetCurve, GunTransforms, ShotEffectObjects, VolleyFXName),
                         (), ())
};

class FireHailModuleViewController : public SiegeCannonEffectController { // It marks its target, and sounds once.
public:
    VfxSettings GroundMarkerVfx;

private:
    // The volley calls this once for each barrel. The empty body leaves the sound to
    // PlayAttackSound, which is called once per volley.
    void PlaySingleShotSound() override {}
    void PlayAttackSound() override { PlaySoundMasterAudio("siege_module_fire_hail_shot"); }

    // This is no coroutine itself: the marker is requested at once, ahead of the volley's delay,
    // and the base class's task is returned to the caller.
    Task<> PlayAttackAnimation(float startVolleyDelay, Int2 target, CancellationToken token) override {
        if (GroundMarkerVfx && AttackerLogicObj()) {
            VfxInstantiateProperties marker = GroundMarkerVfx->Desc;
            // One value sets both the life of the effect and the duration given to the mark, so
            // the two cannot drift apart.
            const float seconds = marker.OverrideLifetime = AttackerLogicObj()->AttackTimeLenghtSec_ForRender();
            marker.Offset = {target.ToVector3_XZ()};
            MakeVfx(marker, token, [seconds, token, radius = SplashRadius()](Handle<SceneObject> made) {
                if (auto* mark = made->GetComponent<SiegeCannonGroundMarker>()) mark->Init(radius, seconds, token);
            });
        }
        return SiegeCannonEffectController::PlayAttackAnimation(startVolleyDelay, target, token);
    }

    BOOST_DESCRIBE_CLASS(FireHailModuleViewController, (SiegeCannonEffectController), (GroundMarkerVfx), (), ())
};

// It swings onto a new target, and then follows it in short steps. At home it turns slowly.
class PhaseCannonRemakeViewController : public Building {
public:
    static constexpr float TARGETING_TIME = 0.63f, ALWAYS_TARGETING_TIME = 0.1f, IDLE_ROTATE_SPEED = 30;

    Handle<Transform> TargetingLocator, ShotPoint;
    AnimationCurve AimingCurve;
    VfxInstantiateProperties MuzzleFlash_VfxDesc;
    VfxSettings BeforeExplosionVfx, ExplosionVfx;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        Building::AfterInstantiateImpl(parentLogicObject);
        _turn.Cancel();
        _isFirstAttack = true;
    }

    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        // A new target gets the slow first swing again, since the next request for ATTACK restarts
        // TargetingTask. With no target the gun stops where it points.
        _isFirstAttack = true;
        if (!Target()) _turn.Cancel();
    }

    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        using enum STANDART_ANIMATION_STATE_ENUM;
        // The state is tested first, so only a request for ATTACK uses up the flag. Further
        // requests find it false and leave the running task alone.
        if (state == ATTACK && std::exchange(_isFirstAttack, false))
            TargetingTask(_turn.Restart({LifetimeToken()})).Forget();
        // The trigger flips with each IDLE request in builder or visit mode, and its old value
        // decides: the first request does nothing, the second starts a turn, the third does
        // nothing again. In other modes the flip is not reached.
        if (state == IDLE && StaticDependenciesHolder::AppGlobalState->BuilderOrVisit() &&
            std::exchange(_idleTriger, !_idleTriger))
            IdleTask(_turn.Restart({LifetimeToken()})).Forget();
        if (state == DEATH) StopAndLevel();
        return Building::GetAnimationIndexByState(state);
    }

    Quaternion GetVerticalRotationGun() const override {
        return TargetingLocator ? TargetingLocator->Rotation() : Quaternion();
    }

    void OnReleaseImpl() override {
        StopAndLevel();
        Building::OnReleaseImpl();
    }

    // The base class's OnDestroyImpl is not called here. TriggerDestruction does that, so the
    // building's own teardown waits for the event in the clip.
    void OnDestroyImpl() override { MakeVfxAt(BeforeExplosionVfx, GetTransform().Position(), {}, LifetimeToken()); }

    void TriggerDestruction() { // an event of its last clip
        Building::OnDestroyImpl();
        MakeVfxAt(ExplosionVfx, GetTransform().Position(), {}, LifetimeToken());
    }

    void MakeShot_fromAnimation() {
        if (ShotTarget(*this) && ShotPoint) MakeVfx(MuzzleFlash_VfxDesc, LifetimeToken());
        FireBullet(*this, "PhaseCannonBullet", ShotPoint, /*withDirection=*/true);
    }

private:
    // Clears the x angle and keeps y and z, so the gun drops to level without changing its
    // heading.
    void StopAndLevel() {
        _turn.Cancel();
        if (TargetingLocator) TargetingLocator->SetEuler({0, TargetingLocator->Euler().y, TargetingLocator->Euler().z});
    }

    Task<> IdleTask(CancellationToken token) {
        const float speed = Random::Range(-1.0f, 1.0f) > 0 ? IDLE_ROTATE_SPEED : -IDLE_ROTATE_SPEED;
        for (; TargetingLocator; co_await Frame::Next(token))
            TargetingLocator->Rotate({0, 1, 0}, speed * Time::Delta());
    }

    Task<> TargetingTask(CancellationToken token) {
        // When there is no target, continue still runs the loop's last expression and so waits a
        // frame; the loop cannot spin in place.
        for (bool isFirst = true; TargetingLocator; isFirst = false, co_await Frame::Next(token)) {
            if (!Target()) continue;
            // Start and aim hold for one whole leg. A moving target is picked up when the next leg
            // begins, which is why the later legs last just 0.1 seconds.
            const Quaternion start = TargetingLocator->Rotation(),
                             aim = LookRotation(Target()->DamagePosition() - TargetingLocator->Position());
            co_await Ramp(isFirst ? TARGETING_TIME : ALWAYS_TARGETING_TIME, token, [&](float share) {
                // The curve shapes the first swing alone. At a share of 1 it is bypassed, so a
                // curve that ends at 0.97, say, still leaves the gun exactly on its aim.
                TargetingLocator->SetRotation(
                    Lerp(start, aim, isFirst && share < 1 ? AimingCurve.Evaluate(share) : share));
            });
        }
    }

    // Idling and aiming share this slot, so starting one replaces the other and they do not both
    // turn the locator.
    RunSlot _turn;
    bool _idleTriger = false, _isFirstAttack = true;

    BOOST_DESCRIBE_CLASS(PhaseCannonRemakeViewController, (Building),
                         (TargetingLocator, ShotPoint, AimingCurve, MuzzleFlash_VfxDesc, BeforeExplosionVfx,
                          ExplosionVfx, TriggerDestruction, MakeShot_fromAnimation),
                         (), ())
};

class AirDisruptorPropHolder : public DataAsset { // Each pair runs from no charge to the full one.
public:
    Vector2 GlassWaveSpeed, GlassWaveIntervalSpeed, LightParticlesSpeed, BlueOrbSize, RedRingSize;
    // Both are charges from 0 to 1. With a fade value of 0.5, a charge of 0.25 shows the particles
    // at half opacity. The fade value is a divisor and must stay above zero.
    float LightParticlesFadeValue = 1, RedRingTurnOnValue = 1;

    BOOST_DESCRIBE_CLASS(AirDisruptorPropHolder, (DataAsset),
                         (GlassWaveSpeed, GlassWaveIntervalSpeed, LightParticlesSpeed, BlueOrbSize, RedRingSize,
                          LightParticlesFadeValue, RedRingTurnOnValue),
                         (), ())
};

class AirDisruptorViewController : public Building { // Each attack releases the last charge, rests, and charges anew.
public:
    enum class CHARGE_STATE : int32_t { IDLE = 0, CHARGING = 1, RELEASING = 2 };
    using enum CHARGE_STATE;
    // Counted in seconds from an attack: release until 0.5, rest until 1, then charging until 5.
    // At 3 seconds the charge is (3 - 1) / 4 = 0.5.
    static constexpr float SHOT_TIMELENGHT = 1, CHARGE_TIMELENGHT = 4, RELEASE_TIMELENGHT = 0.5f,
                           m_idleStateEndTime = 1;

    Handle<AirDisruptorPropHolder> PropHolder;
    Handle<LightBlinker> GlassWaveBlinker;
    Handle<Renderer> LightParticlesRender;
    Handle<ParticleSystem> BlueOrbParticle, RedRingParticle;
    Handle<Transform> ShotTransform;

    void OnEnable() override { ClearCharging(); }
    void OnDisable() override { ClearCharging(); }
    void StartAttackRepeatableEffectsImpl() override { m_currentChargeTime = 0; }

    void OnEnterAttackStateImpl() override {
        m_isFXAnimationNow = true;
        // No charge has been built up yet, so the first attack starts with the rest and shows no
        // release.
        m_stopAfterReleasing = m_needShowRelease = false;
    }

    void OnLeaveAttackStateImpl() override {
        m_stopAfterReleasing = true;
        // At rest there is nothing left to show, so everything is cleared at once. A release under
        // way runs on, and Enter ends the frame work when it reaches IDLE.
        if (m_currentChargeState == IDLE) ClearCharging();
        if (m_currentChargeState != CHARGING) return;
        m_currentChargeTime = std::min(1.0f, 1 - (m_currentChargeTime - m_idleStateEndTime) * RELEASE_TIMELENGHT);
        StopChargingSound();
    }

    void OnInstantiateDamageEffectImpl() override {
        PlaySoundMasterAudio("10900.pulse");
        if (!ShotTransform) return;
        PooledEffect{.Code = "Disruptor_shot",
                     .Position = ShotTransform->Position(),
                     .Rotation = ShotTransform->Rotation(),
                     .TargetId = InstanceId(),
                     .Seconds = SHOT_TIMELENGHT}
            .Show();
    }

    void OnFrame() override {
        if (!m_isFXAnimationNow || !PropHolder) return;
        const float time = m_currentChargeTime += Time::Delta();
        // The release is tested first because its half second lies inside the resting span; in the
        // other order it would never be chosen.
        const CHARGE_STATE state = time < RELEASE_TIMELENGHT && m_needShowRelease ? RELEASING
                                   : time < m_idleStateEndTime                    ? IDLE
                                                                                  : CHARGING;
        // Entered before the value is set, since SetChargeValue reads the current state.
        if (state != m_currentChargeState) Enter(state);
        SetChargeValue(state == IDLE       ? 0
                       : state == CHARGING ? (time - m_idleStateEndTime) / CHARGE_TIMELENGHT
                                           : 1 - time / RELEASE_TIMELENGHT);
    }

private:
    void ClearCharging() {
        m_currentChargeTime = 0;
        m_isFXAnimationNow = m_stopAfterReleasing = m_needShowRelease = false;
        Enter(IDLE);
        StopChargingSound();
    }

    // The exchange empties the member in the same step, so a later call cannot reach a sound
    // already stopped.
    void StopChargingSound() { MasterAudioHelper::StopSoundByPtr(std::exchange(m_chargingSound, {})); }

    void Enter(CHARGE_STATE state) {
        m_currentChargeState = state;
        // The ring goes out on entry to any state. SetChargeValue lights it again once a charge
        // passes its threshold, so it does not show during a release.
        ParticleHelper::EnableEmission(RedRingParticle.Get(), false);
        ParticleHelper::EnableEmission(BlueOrbParticle.Get(), state != IDLE);
        if (LightParticlesRender) LightParticlesRender->SetEnabled(state != IDLE);
        if (state == IDLE && m_stopAfterReleasing) m_isFXAnimationNow = false;
        if (state == RELEASING) PlaySoundMasterAudio("10900.releasing");
        if (state != CHARGING) return;
        // From the first charge on, an attack has something to release. The flag stays set until
        // the attack state is entered anew or the charging is cleared.
        m_needShowRelease = true;
        StopChargingSound();
        m_chargingSound = MasterAudioHelper::Play3DSoundAndGetSoundPtr("10900.charging", GetTransform());
    }

    void SetChargeValue(float value) {
        // PropHolder is used unchecked; OnFrame, the one caller, has tested it.
        const AirDisruptorPropHolder& look = *PropHolder;
        const auto charged = [value](Vector2 range) { return Maths::Lerp(range.x, range.y, value); };
        const bool charges = m_currentChargeState == CHARGING;
        if (GlassWaveBlinker)
            GlassWaveBlinker->SetSpeedMultiplayer(charged(look.GlassWaveSpeed), charged(look.GlassWaveIntervalSpeed));
        // The scroll is summed frame by frame because its speed changes with the charge. Speed
        // multiplied by total time would make the texture jump.
        _scroll = WrapAboveOne(_scroll + charged(look.LightParticlesSpeed) * Time::Delta());
        SetOnRenderer(LightParticlesRender, ShaderPropertyIDHolder::MainTextureUV(), Vector4{1, 1, 0, -_scroll});
        SetOnRenderer(LightParticlesRender, ShaderPropertyIDHolder::TintColor(),
                      Color{1, 1, 1, std::min(charges ? value / look.LightParticlesFadeValue : value, 1.0f)});
        if (BlueOrbParticle) BlueOrbParticle->Main().StartSize = charged(look.BlueOrbSize);
        if (!charges || value < look.RedRingTurnOnValue || !RedRingParticle) return;
        RedRingParticle->Main().StartSize = charged(look.RedRingSize);
        ParticleHelper::EnableEmission(RedRingParticle.Get(), true);
    }

    bool m_isFXAnimationNow = false, m_stopAfterReleasing = false, m_needShowRelease = false;
    float m_currentChargeTime = 0, _scroll = 0;
    CHARGE_STATE m_currentChargeState = IDLE;
    MasterAudioHelper::Source m_chargingSound;

    BOOST_DESCRIBE_CLASS(AirDisruptorViewController, (Building),
                         (PropHolder, GlassWaveBlinker, LightParticlesRender, BlueOrbParticle, RedRingParticle,
                          ShotTransform),
                         (), ())
};

// A class added to this file as a component or asset belongs in this list too.
static const AllRegistered<SiegeCannonEffectController, FireHailModuleViewController, PhaseCannonRemakeViewController,
                           AirDisruptorPropHolder, AirDisruptorViewController>
    registered;

} // namespace orvanta
