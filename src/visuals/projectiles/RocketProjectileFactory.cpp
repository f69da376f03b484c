/*
 * Launches rockets and flies them. Create starts the loading of a model, Launch waits for it, and
 * OnVfxHolderCreated shows the rocket to the caller and starts its attack. RocketHolder computes
 * the path for both kinds: a single rocket moves its model, while a salvo writes each place into
 * lists of particles that one task copies to the systems. ReleaseAfter gives either kind back when
 * its work ends. The bullets of map objects, at the end, use none of this and only slide a visible
 * part onto its object.
 */
#include "visuals/projectiles/RocketProjectileFactory.h"

#include "battle/combat/BattleMapObject.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/projectiles/HeroUnitBulletBaseViewController.h"
#include "visuals/projectiles/RocketBaseViewController.h"
#include "visuals/projectiles/RocketChargeBaseViewController.h"

namespace orvanta {

class RocketHideRendererHolder : public Component { // What a rocket shows until it hits. Its trail fades after that.
public:
    std::vector<Handle<Renderer>> HideRenderAfterDamage;

    void SetVisibleRenders(bool visible) { EnableRenderers(HideRenderAfterDamage, visible); }

    BOOST_DESCRIBE_CLASS(RocketHideRendererHolder, (Component), (HideRenderAfterDamage), (), ())
};

static const AllRegistered<RocketBaseViewController, RocketChargeBaseViewController, RocketHideRendererHolder,
                           HeroUnitBulletBaseViewController>
    registered;

// ---- The factory

static void OnVfxHolderCreated(const Ref<VfxHolder>& holder, BattleMapObject* target,
                               const RocketProjectileFactory::Created& onCreated) {
    if (!holder || !holder->ObjWptr) return;
    IRocketVC* rocket = holder->ObjWptr->GetComponent<IRocketVC>();
    const std::optional<CancellationToken> map = VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken();
    if (!map) zoLog::Error("MapView is not loaded yet");
    // A model that lacks a rocket, a target or a map cannot fly, so it goes straight back.
    if (!rocket || !target || !map) return VfxInstantiateHelper::ClearLinkedVfx(*holder);
    // The caller gets the rocket before its attack starts, and can still set it up.
    onCreated(*rocket);
    const auto aim = std::make_shared<TargetPositionProvider>(std::make_unique<TargetSource_BattleMapObject>(*target),
                                                              std::make_unique<TargetingAlgorithm_WorldPoint>());
    rocket->StartAttackTask(holder, aim, *map).Forget();
}

// The rocket is not made when its target falls, or the map ends, while it loads.
static Task<> Launch(Callback<Task<Ref<VfxHolder>>(CancellationToken)> create, RocketProjectileFactory::Context context,
                     RocketProjectileFactory::Created onCreated) {
    const std::optional<CancellationToken> map = VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken();
    if (!context.TargetWptr || !map) co_return;
    RunSlot loading;
    const Ref<VfxHolder> holder = co_await create(loading.Restart({context.TargetMapObjectLifetimeToken, *map}));
    loading.Cancel();
    // The target is looked up again, as it may have gone during the wait; a null one sends the
    // model back.
    OnVfxHolderCreated(holder, context.TargetWptr.Get(), onCreated);
}

void RocketProjectileFactory::Create(const VfxInstantiatePropertiesHolderWithTr& rocket, const Context& context,
                                     Created onCreated) {
    const auto create = [&](CancellationToken token) { return rocket.CreateVfxWithHolderAsync(nullptr, token); };
    Launch(create, context, std::move(onCreated)).Forget();
}

void RocketProjectileFactory::Create(const VfxInstantiatePropertiesHolder& rocket, const Vector3& startPosition,
                                     const Context& context, Created onCreated) {
    const auto create = [&](CancellationToken token) { return rocket.CreateVfxWithHolderAsync(startPosition, token); };
    Launch(create, context, std::move(onCreated)).Forget();
}

// ---- The flight

namespace {

// One rocket. It leaves towards the pivot, bends to its target, and wobbles on its way.
struct RocketHolder {
    // Position begins a hair behind the start, so that a first step that has not left the start
    // still has a difference to look along. Each rocket draws its own seeds, so those of a salvo
    // wobble differently.
    RocketHolder(const Vector3& origin, const Vector3& spawnOffset, const Vector3& pivot, float noisePeriod)
        : StartDirection(Normalized(pivot - origin))
        , StartPosition(origin + spawnOffset)
        , LaunchPivotPosition(pivot)
        , Position(StartPosition - StartDirection * 0.001f)
        , Rotation3D(LookRotation(StartPosition - pivot))
        , Seeds{Random::Unit() * noisePeriod, Random::Unit() * noisePeriod} {}

    // Computes the place from Share each time instead of adding up steps, so a moved target counts
    // at once. The rocket ends exactly on its target only if the speed and mix curves reach 1 at
    // the end and the wobble's weight falls to 0.
    template <class Settings> void Step(const Settings& settings, float seconds, TargetPositionProvider& aim) {
        // With seconds at 2, a frame of 0.02 adds 0.01. A time of 0 or less ends the flight in one
        // step.
        const float t = Share = seconds > 0 ? Maths::Clamp01(Share + Time::SmoothDelta() / seconds) : 1;
        const auto at = [t](const AnimationCurve& curve) { return Maths::Clamp01(curve.Evaluate(t)); };
        const auto noise = [&](float seed) {
            // Spreads 0 to 1 over -1 to 1, so the wobble goes to both sides: 0.75 becomes 0.5.
            return Maths::Clamp01(Maths::Noise(seed, t * settings.PeriodPerlinNoiseY)) * 2 - 1;
        };
        aim.TryUpdateTargetPos();
        const Vector3 target = aim.GetTargetWorldSpacePos(StartPosition) + TargetRandomOffset;
        const Vector3 back = Normalized(StartPosition - target), side = Normalized(Cross(back, {0, 1, 0}));
        const float weight = at(settings.WeightPerlinNoiseAnimationCurve);
        // Both directions are at right angles to the line from start to target, so the wobble
        // shifts the aim only sideways. The weight is squared: 0.5 leaves a quarter of the
        // amplitude.
        const Vector3 wobble = (side * noise(Seeds.x) + Normalized(Cross(back, side)) * noise(Seeds.y)) *
                               (settings.AmplitudePerlinNoise * weight * weight);
        // At a mix of 0 the goal is the pivot, at 1 the target with its wobble. Sliding from one
        // to the other bends the path.
        const Vector3 goal =
            Lerp(LaunchPivotPosition, target + wobble, at(settings.MixFactorBetweenLaunchPivotAndTargetAnimationCurve));
        const Vector3 next = Lerp(StartPosition, goal, at(settings.SpeedAnimationCurve));
        // A step of no length has no direction, so the rocket keeps its last turn.
        if (!IsZero(next - Position)) Rotation3D = LookRotation(next - Position);
        Position = next;
    }

    // Keep this order: members are initialised as they are declared, and Position is computed from
    // StartDirection and StartPosition.
    Vector3 StartDirection, StartPosition, LaunchPivotPosition, Position, TargetRandomOffset;
    Quaternion Rotation3D;
    Vector2 Seeds;
    float Share = 0;
};

// A projectile that was released meanwhile may already fly for somebody else.
Task<> ReleaseAfter(ProjectileVCBase& projectile, Task<> work, CancellationToken token) {
    // Copied before the wait, because the next InitializeProjectile replaces the projectile's own
    // token.
    const CancellationToken life = projectile.LifetimeToken();
    co_await work.Quietly();
    // If the caller's token ended the work but the lifetime goes on, the projectile still has to
    // be given back, as MANUAL.
    if (!life.IsCancelled())
        projectile.Release(token.IsCancelled() ? CleanupReason::MANUAL : CleanupReason::SCENARIO_SUCCESSFULLY_COMPLETE);
}

} // namespace

RocketBaseViewController::~RocketBaseViewController() = default;

Task<> RocketBaseViewController::StartAttackTask(Ref<VfxHolder> self, std::shared_ptr<TargetPositionProvider> target,
                                                 CancellationToken parent) {
    InitializeProjectile(std::move(self));
    if (!RocketPropertiesHolder || !LaunchPivot) return {};
    // InitializeProjectile has to come before this, since it renews the LifetimeToken that is
    // joined here.
    const CancellationToken token = _attackAnimation.Restart({parent, LifetimeToken()});
    return ReleaseAfter(*this, Fly(std::move(target), token), token);
}

Task<> RocketBaseViewController::Fly(std::shared_ptr<TargetPositionProvider> target, CancellationToken token) {
    const RocketPropHolder& settings = *RocketPropertiesHolder;
    RocketHolder rocket(GetTransform().Position(), settings.RocketOffsetSpawn, LaunchPivot->Position(),
                        settings.PeriodPerlinNoiseX);
    auto* body = GetComponent<RocketHideRendererHolder>();
    // The hit of the last flight hid these.
    if (body) body->SetVisibleRenders(true);
    MakeVfxAt(DeployLaunchVfxPropHolder, rocket.Position, rocket.Rotation3D, token);
    for (; rocket.Share < 1; co_await Frame::Next(token)) {
        rocket.Step(settings, settings.RocketFlyTime, *target);
        GetTransform().SetPositionAndRotation(rocket.Position, rocket.Rotation3D);
    }
    if (body) body->SetVisibleRenders(false);
    // The hit may still be loading when this rocket has gone.
    MakeVfxAt(DamageVfxPropHolder, rocket.Position, rocket.Rotation3D,
              VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken().value_or(token));
    co_await WaitSeconds(settings.RocketReleaseDelay, token);
}

// ---- The salvo

static Particle SampleOf(const Handle<ParticleSystem>& system) {
    // Learns how a particle looks from the system itself: one is emitted, read and cleared away.
    // Without a system the sample is a default particle.
    Particle sample;
    if (!system) return sample;
    system->Emit(1);
    system->GetParticles({&sample, 1});
    system->Clear();
    sample.RemainingLifetime += 0.001f;
    return sample;
}

RocketChargeBaseViewController::~RocketChargeBaseViewController() = default;

Task<> RocketChargeBaseViewController::StartAttackTask(Ref<VfxHolder> self,
                                                       std::shared_ptr<TargetPositionProvider> target,
                                                       CancellationToken parent) {
    InitializeProjectile(std::move(self));
    if (!RocketChargePropertiesHolder || !LaunchPivot) return {};
    RocketChargePropHolder& settings = *RocketChargePropertiesHolder;
    if (!std::exchange(_isInit, true)) {
        // At least 1, because the stagger below divides by it.
        settings.RocketNumber = std::max(settings.RocketNumber, 1);
        _rocketParticleRef = SampleOf(RocketReferencePS);
        _jetParticleRef = SampleOf(JetReferencePS);
    }
    const CancellationToken token = _attackAnimation.Restart({parent, LifetimeToken()});
    // A SpawnTime of 2 with 4 rockets starts them after 0, 0.5, 1 and 1.5.
    for (int32_t i = 0; i < settings.RocketNumber; ++i)
        Fly(i, settings.SpawnTime / float(settings.RocketNumber) * float(i), target, token).Forget();
    UpdateParticlesTask(token).Forget();
    // With that SpawnTime, a delay of 0.5, a flight of 3 and a DamageLifeTime of 1 this is 6.5.
    // The last rocket lands at about 1.5 + 0.5 + 3 = 5, which leaves 1.5 for its hit.
    const float seconds =
        settings.SpawnTime + settings.DelaySpawnRocket + settings.SingleRocketFlyLifeTime + settings.DamageLifeTime;
    return ReleaseAfter(*this, WaitSeconds(seconds, token), token);
}

Task<> RocketChargeBaseViewController::Fly(int32_t index, float spawnDelay,
                                           std::shared_ptr<TargetPositionProvider> target, CancellationToken token) {
    const RocketChargePropHolder& settings = *RocketChargePropertiesHolder;
    co_await WaitSeconds(spawnDelay, token);
    RocketPreLaunchEvent(index, settings.DelaySpawnRocket);
    co_await WaitSeconds(settings.DelaySpawnRocket, token);
    RocketLaunchEvent(index);

    // Read after the waits, so the rocket leaves from where the model and the pivot are now.
    RocketHolder rocket(GetTransform().Position(), GetOffsetSpawnPos(index), LaunchPivot->Position(),
                        settings.PeriodPerlinNoiseX);
    rocket.TargetRandomOffset = GetTargetRandomOffset();
    if (ShotStretchedReferencePS)
        ShotStretchedReferencePS->Emit(
            {.Position = rocket.StartPosition + rocket.StartDirection * settings.OffsetShotStretchedForwardWhenStart,
             .Velocity = Vector3()},
            1);
    // A flight keeps an index and no reference, since the push_back of a later rocket may move the
    // storage. Both lists grow together, so one slot serves both.
    const size_t slot = _rocketParticleList.size();
    _rocketParticleList.push_back(_rocketParticleRef);
    _jetParticleList.push_back(_jetParticleRef);
    for (; rocket.Share < 1; co_await Frame::Next(token)) {
        rocket.Step(settings, settings.SingleRocketFlyLifeTime, *target);
        _rocketParticleList[slot].Position = _jetParticleList[slot].Position = rocket.Position;
        _rocketParticleList[slot].Rotation3D = ToEuler(rocket.Rotation3D);
    }
    if (!DamageReferencePS) co_return;
    EmitAt(DamageReferencePS, rocket.Position);
    PlaySoundAt(SoundNameHit, rocket.Position);
}

Task<> RocketChargeBaseViewController::UpdateParticlesTask(CancellationToken token) {
    // Has no end of its own: it runs until the token is cancelled, as a release does.
    for (;; co_await Frame::Next(token, FramePhase::AfterUpdate)) {
        if (ShotStretchedReferencePS && RocketReferencePS) RocketReferencePS->SetParticles(_rocketParticleList);
        if (ShotStretchedReferencePS && JetReferencePS) JetReferencePS->SetParticles(_jetParticleList);
        // Time is counted in the lists, because SetParticles hands them to the systems anew on
        // each frame.
        for (Particle& jet : _jetParticleList) jet.RemainingLifetime -= Time::SmoothDelta();
        for (Particle& rocket : _rocketParticleList) {
            if ((rocket.RemainingLifetime -= Time::SmoothDelta()) > 0) continue;
            rocket.RemainingLifetime = 0.01f; // A spent one keeps its place in the system, too small to be seen.
            rocket.SetStartSize(0.0001f);
        }
    }
}

Vector3 RocketChargeBaseViewController::GetTargetRandomOffset() {
    return RocketChargePropertiesHolder
               ? Random::InsideUnitSphere() * RocketChargePropertiesHolder->RadiusOfRandomOffsetFromDamagePoint
               : Vector3();
}

Vector3 RocketChargeBaseViewController::GetOffsetSpawnPos(int32_t rocketIndex) {
    // The offset is the same for each rocket, towards the pivot; an override can use rocketIndex
    // to spread them.
    if (!RocketChargePropertiesHolder || !LaunchPivot) return {};
    return Normalized(LaunchPivot->Position() - GetTransform().Position()) *
           RocketChargePropertiesHolder->OffsetRocketForwardWhenStart;
}

void RocketChargeBaseViewController::RocketLaunchEvent(int32_t rocketIndex) {
    PlaySoundAt(SoundNameStart, GetTransform().Position());
}

void RocketChargeBaseViewController::OnReleaseImpl() {
    // Has to come before the lists are emptied: a flight still running would write to a slot that
    // is gone.
    _attackAnimation.Cancel();
    _rocketParticleList.clear();
    _jetParticleList.clear();
    for (const Handle<ParticleSystem>& system :
         {ShotStretchedReferencePS, RocketReferencePS, JetReferencePS, DamageReferencePS}) {
        if (!system) continue;
        system->Clear();
        Restart(&system->GetSceneObject());
    }
    if (DamageReferencePS) DamageReferencePS->GetTransform().SetRotation({});
}

// ---- Bullets that are map objects

HeroUnitBulletBaseViewController::~HeroUnitBulletBaseViewController() = default;

// A reused bullet may still be sliding from its last attack, so that is stopped and the visible
// part centred before it restarts.
void HeroUnitBulletBaseViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
    StopAttackTask();
    if (LocalBulletTr) Restart(&LocalBulletTr->GetSceneObject());
}

void HeroUnitBulletBaseViewController::OnReleaseImpl() {
    StopAttackTask();
    EffectsControllerWithAnimator::OnReleaseImpl();
}

void HeroUnitBulletBaseViewController::StopAttackTask() {
    _attackTask.Cancel();
    if (LocalBulletTr) LocalBulletTr->SetLocalPosition({});
}

// Turns the shot's place into an offset from the moving object and shrinks it to nothing, so the
// visible part joins the object's way without a jump. in_bulletOffsetSpeed is the share made up in
// a second and must be above 0; BulletOffsetSpeed takes 0.3 seconds.
Task<> HeroUnitBulletBaseViewController::AttackTaskCts(CancellationToken in_token, Vector3 in_shotPosition,
                                                       float in_bulletOffsetSpeed) {
    const CancellationToken token = _attackTask.Restart({in_token, DestroyToken()});
    if (!LocalBulletTr) co_return;
    LocalBulletTr->SetPosition(in_shotPosition);
    const Vector3 start = LocalBulletTr->LocalPosition();
    for (float share = 0; share < 1; co_await Frame::Next(token)) {
        LocalBulletTr->SetLocalPosition(Lerp(start, {}, share));
        share += Time::SmoothDelta() * in_bulletOffsetSpeed;
    }
    // The loop stops before it places a share of 1, so the last bit of the offset is removed here.
    LocalBulletTr->SetLocalPosition({});
}

} // namespace orvanta
