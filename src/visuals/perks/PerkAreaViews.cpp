// The views of perks that act on a circle. Each tells the size and the times of its area.
#include "battle/perks/FreezeBombPerk.h"
#include "battle/perks/HeroPerk.h"
#include "battle/perks/PerkPlans.h"
#include "battle/units/Unit.h"
#include "config/GlobalConstants.h"
#include "core/settings/PlatformHelper.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/perks/AoeWithTimeoutProgressCreatorVcBase.h"

namespace orvanta {

using Creator = AoeWithTimeoutProgressCreatorVcBase;

static float SecondsOf(int32_t milliseconds) {
    return float(milliseconds) * 0.001f;
}

// The perk counts its radius in units, CellSizeUnit of them to a cell, and the views want cells. A
// radius of two and a half times CellSizeUnit gives 2.5, and the cast ahead of the division keeps
// that fraction.
static float SplashOf(const Perk& perk) {
    return float(perk.BuffedSplashRadiusForRender()) / GlobalConstants::CellSizeUnit;
}

// The area comes when the perk begins to work.
static Creator::AoeParamsStruct WhenActive(const Perk* perk, std::optional<float> seconds = {}) {
    // A parent that is gone or of another class comes in here as null, because the callers pass on
    // the result of As unchecked. The empty params then stand for no area.
    if (!perk) return {};
    // Times leave here in seconds. A caller's own length wins over the perk's work time, as with
    // the freeze and the map sensing below.
    return {.createDelay = SecondsOf(perk->ActivationTime()),
            .activeTimelenght = seconds.value_or(perk->PerkWorkTimeInSec_ForRender()),
            .range = SplashOf(*perk)};
}

// The area comes at once, and its progress waits for the perk.
static Creator::AoeParamsStruct AtOnce(const Perk* perk) {
    Creator::AoeParamsStruct params = WhenActive(perk);
    // The delay moves from one field to the other in a single step. With an activation time of
    // 1500 ms, createDelay goes from 1.5 to 0 and progressStartDelay becomes 1.5, so the progress
    // still starts when the perk does.
    params.progressStartDelay = std::exchange(params.createDelay, 0);
    return params;
}

class PerkCCOpticModuleExplosionSlowdownVC : public Creator {
    AoeParamsStruct GetAoeParams() override { return WhenActive(As<Perk>(ParentObject())); }

    BOOST_DESCRIBE_CLASS(PerkCCOpticModuleExplosionSlowdownVC, (Creator), (), (), ())
};

class PerkAcceleratorVC : public Creator {
    AoeParamsStruct GetAoeParams() override { return WhenActive(As<Perk>(ParentObject())); }

    BOOST_DESCRIBE_CLASS(PerkAcceleratorVC, (Creator), (), (), ())
};

class PerkFreezeVC : public Creator {
    AoeParamsStruct GetAoeParams() override {
        // The cast is to the narrower class because FreezeTime belongs to it. Here the area lasts
        // as long as the freeze, not as long as the perk's work time.
        const auto* perk = As<FreezeBombPerk>(ParentObject());
        return perk ? WhenActive(perk, SecondsOf(perk->FreezeTime())) : AoeParamsStruct();
    }

    BOOST_DESCRIBE_CLASS(PerkFreezeVC, (Creator), (), (), ())
};

class PerkMapSensingVC : public Creator {
    // In seconds, and used in place of the perk's own work time, so a change to that time does not
    // alter how long this area is seen.
    static constexpr float PERK_TIMELENGHT = 2.5f;

    AoeParamsStruct GetAoeParams() override { return WhenActive(As<Perk>(ParentObject()), PERK_TIMELENGHT); }

    BOOST_DESCRIBE_CLASS(PerkMapSensingVC, (Creator), (), (), ())
};

class PerkSpiderModuleSlimeVC : public Creator {
    AoeParamsStruct GetAoeParams() override { return AtOnce(As<Perk>(ParentObject())); }

    BOOST_DESCRIBE_CLASS(PerkSpiderModuleSlimeVC, (Creator), (), (), ())
};

// ---- The rain of the anomaly and the isotope

class AnomalyAoeWithTimeoutProgressVcPropHolder : public DataAsset { // cells and seconds
public:
    float GridStepSize = 1, GridPointRandomOffset = 0, CircleEdgeOffset = 0, ProjectileStartHeightOffset = 0;
    Vector2 ProjectileStartSideOffset, ProjectileCreationRandomTimeOffsetRange;
    float ProjectileFlyTime = 1, PauseCrackPsAfterLogicStart = 0;

    // Lays a square grid over the circle, moves each point at random by up to
    // GridPointRandomOffset along both axes, and keeps what falls within reach. The points lie
    // around the origin with y at 0. The random shift makes each call give a different set, so the
    // caller keeps one result for the whole rain.
    std::vector<Vector3> ImpactPoints(float radius) const { // Every other row is shifted by half a step.
        std::vector<Vector3> points;
        const float reach = radius - CircleEdgeOffset, step = GridStepSize, far = GridPointRandomOffset;
        // A step of zero would divide by zero below, and an edge offset as wide as the radius
        // leaves no room. Both give an empty list, with which the rain ends at once.
        if (reach <= 0 || step <= 0) return points;
        const int32_t steps = Maths::FloorToInt(2 * reach / step);
        const float half = step * float(steps) / 2;
        // One column more than there are rows, as the shifted rows start half a step further out.
        // With a reach of 3 and a step of 1, steps is 6 and half is 3: shifted rows run from -3.5
        // to 3.5 and the others from -3 to 4, before the random part. The circle test drops what
        // is too far out.
        for (int32_t i = 0; i <= steps + 1; ++i) {
            for (int32_t j = 0; j <= steps; ++j) {
                const Vector3 point{step * float(i) - half - (j % 2 == 0 ? step / 2 : 0) + Random::Range(-far, far), 0,
                                    step * float(j) - half + Random::Range(-far, far)};
                // Tested after the random shift, so that no point can be pushed past the reach.
                // Comparing squares saves the root.
                if (Dot(point, point) <= reach * reach) points.push_back(point);
            }
        }
        return points;
    }

    BOOST_DESCRIBE_CLASS(AnomalyAoeWithTimeoutProgressVcPropHolder, (DataAsset),
                         (GridStepSize, GridPointRandomOffset, CircleEdgeOffset, ProjectileStartHeightOffset,
                          ProjectileStartSideOffset, ProjectileCreationRandomTimeOffsetRange, ProjectileFlyTime,
                          PauseCrackPsAfterLogicStart),
                         (), ())
};

// Runs two tasks side by side: one launches the projectiles and marks their impacts, the other
// holds the cracks still while the perk works. Each has its own slot, so that one can be stopped
// or started again without the other.
class AnomalyAoeWithTimeoutProgressVC : public AoeWithTimeoutProgressVc { // Each projectile is a particle.
public:
    Handle<AnomalyAoeWithTimeoutProgressVcPropHolder> Holder;
    std::vector<Handle<ParticleSystem>> ProjectilePartsPS;
    Handle<ParticleSystem> GroundCrackPS, GroundExplosionPS;

    // Both times are points on the clock of Time::Now, not lengths. The crack system is needed
    // here because the pause task uses it without a check of its own.
    void MakeShotAnimation(float radius, float perkLogicStartAtTime, float perkLogicStopAtTime) { // in game time
        if (!Holder || !GroundCrackPS) return;
        // An earlier run that was stopped during its pause can leave the speed at 0. It has to be
        // put back before the pause task starts, because that task remembers the speed it finds
        // and returns to it at the end.
        GroundCrackPS->Main().SimulationSpeed = 1;
        ProjectileAnimatinTask(Holder->ImpactPoints(radius), perkLogicStartAtTime).Forget();
        PauseAndResumeCrackPsSimulationTask(perkLogicStartAtTime, perkLogicStopAtTime).Forget();
    }

    void StopProjectileAnimationTask() { _projectileAnimationTaskCts.Cancel(); }
    void StopPauseAndResumeCrackPsSimulationTask() { _pauseAndResumeCrackPsSimulationTaskCts.Cancel(); }

private:
    enum class ProjectileAnimationState : int32_t { WAIT = 0, FLY = 1, COMPLITE = 2 };

    struct ProjectileAnimationData {
        Vector3 _startPoint, _targetPoint;
        // The second value keeps the full flight time for as long as the shot waits, and counts
        // down only once it flies. Step relies on this when it works out the velocity.
        float _waitFlyTimeRemaining, _compliteTimeRemaining; // seconds until its launch, and from there to its target
        ProjectileAnimationState _state = ProjectileAnimationState::WAIT;
    };

    // Plans all shots up front, then steps them once a frame until none is left. Starting anew
    // first ends the rain before it.
    Task<> ProjectileAnimatinTask(std::vector<Vector3> points, float perkLogicStartAtTime) {
        StopProjectileAnimationTask();
        if (!GroundExplosionPS) co_return;
        const CancellationToken token = _projectileAnimationTaskCts.Restart({WorkToken()});
        // The velocity is a distance divided by this time, so a fly time of zero has to be lifted
        // to a small positive one.
        const float seconds = std::max(Holder->ProjectileFlyTime, 0.001f);
        // Launches come one flight early, so that impacts fall around the start of the perk's
        // work. With a start at 10, the clock at 8 and a flight of 1.5 seconds, the wait is 0.5,
        // to which each shot adds its own random offset. A negative wait launches on the first
        // step.
        const float wait = perkLogicStartAtTime - Time::Now() - seconds;
        // The side offset is a pair on the ground plane, so its y goes to the world's z. All shots
        // share this offset and therefore fly in parallel.
        const Vector3 above{Holder->ProjectileStartSideOffset.x, Holder->ProjectileStartHeightOffset,
                            Holder->ProjectileStartSideOffset.y};
        std::vector<ProjectileAnimationData> rain;
        for (const Vector3& point : points)
            rain.push_back(
                {point + above, point,
                 wait + Vector2ExtensionMethods::GetRandomInRange(Holder->ProjectileCreationRandomTimeOffsetRange),
                 seconds});
        // Particles of an earlier rain would otherwise go on falling among the new ones.
        for (const Handle<ParticleSystem>& system : ProjectilePartsPS)
            if (system) system->Clear();
        for (; !rain.empty(); co_await Frame::Next(token)) {
            for (ProjectileAnimationData& shot : rain) Step(shot);
            // Finished shots are taken out only after the loop over them is done, since removing
            // them inside it would upset the iteration.
            std::erase_if(rain, [](const auto& shot) { return shot._state == ProjectileAnimationState::COMPLITE; });
        }
    }

    // Moves one shot by one frame: it waits, flies, then lands. The flight countdown starts on the
    // frame after the launch, so even a very short flight takes a further step to land.
    void Step(ProjectileAnimationData& shot) {
        using enum ProjectileAnimationState;
        if (shot._state == WAIT) {
            if ((shot._waitFlyTimeRemaining -= Time::Delta()) > 0) return;
            const float seconds = shot._compliteTimeRemaining;
            // The particle lives exactly as long as its velocity needs to cross the way: a path of
            // 12 cells in 1.5 seconds gives a speed of 8, and 8 times 1.5 is 12 again. Nothing
            // steers it later, so the timer and the particle agree only because both use the same
            // seconds.
            for (const Handle<ParticleSystem>& system : ProjectilePartsPS)
                if (system)
                    system->Emit({.Position = shot._startPoint,
                                  .Velocity = (shot._targetPoint - shot._startPoint) / seconds,
                                  .StartLifetime = seconds},
                                 1);
            shot._state = FLY;
        } else if ((shot._compliteTimeRemaining -= Time::Delta()) <= 0) {
            EmitAt(GroundCrackPS, shot._targetPoint);
            EmitAt(GroundExplosionPS, shot._targetPoint);
            shot._state = COMPLITE;
        }
    }

    // Lets the cracks play for PauseCrackPsAfterLogicStart seconds into the perk's work, freezes
    // them, and lets them run on when the work stops. Both waits are measured against the clock,
    // so lateness in the first does not add to the second.
    Task<> PauseAndResumeCrackPsSimulationTask(float start, float stop) {
        StopPauseAndResumeCrackPsSimulationTask();
        const CancellationToken token = _pauseAndResumeCrackPsSimulationTaskCts.Restart({WorkToken()});
        const float speed = GroundCrackPS->Main().SimulationSpeed;
        co_await WaitSeconds(start + Holder->PauseCrackPsAfterLogicStart - Time::Now(), token);
        GroundCrackPS->Main().SimulationSpeed = 0;
        co_await WaitSeconds(stop - Time::Now(), token);
        GroundCrackPS->Main().SimulationSpeed = speed;
    }

    RunSlot _projectileAnimationTaskCts, _pauseAndResumeCrackPsSimulationTaskCts;

    BOOST_DESCRIBE_CLASS(AnomalyAoeWithTimeoutProgressVC, (AoeWithTimeoutProgressVc),
                         (Holder, ProjectilePartsPS, GroundCrackPS, GroundExplosionPS), (), ())
};

class PerkIsotopeVC : public Creator {
public:
    VfxSettings AoeVfxDescHolder_WebGL;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        // The swap has to come ahead of the base call, so that the base already finds the settings
        // meant for WebGL.
        if (PlatformHelper::IsWebGl) AoeVfxDescHolder = AoeVfxDescHolder_WebGL;
        Creator::AfterInstantiateImpl(parentLogicObject);
    }

private:
    // The one point in which the anomaly differs: its radius comes from a property of the perk,
    // taken as it is and not divided by CellSizeUnit. The rest of the params and the rain are
    // shared.
    virtual float RadiusOf(const Perk& perk) const { return SplashOf(perk); }

    AoeParamsStruct GetAoeParams() override {
        const Perk* perk = As<Perk>(ParentObject());
        if (!perk) return {};
        AoeParamsStruct params = AtOnce(perk);
        params.waitBeforeDestroy = 10;
        params.range = RadiusOf(*perk);
        // Turns the delays into points in time now, while the params are being made. Should the
        // area appear later, the rain still keeps to the perk's schedule. With the clock at 20, a
        // delay of 2 and a work time of 5, start is 22 and stop is 27.
        const float start = Time::Now() + params.progressStartDelay, stop = start + params.activeTimelenght;
        // The callback holds copies of plain numbers and not the perk, so it does not matter to it
        // whether the perk still exists when the area is ready. An area of another class just gets
        // no rain.
        params.onCreateCompliteAction = [=, radius = params.range](AoeBaseVc& area) {
            if (auto* rain = dynamic_cast<AnomalyAoeWithTimeoutProgressVC*>(&area))
                rain->MakeShotAnimation(radius, start, stop);
        };
        return params;
    }

    BOOST_DESCRIBE_CLASS(PerkIsotopeVC, (Creator), (AoeVfxDescHolder_WebGL), (), ())
};

class PerkAnomalyVC : public PerkIsotopeVC {
    float RadiusOf(const Perk& perk) const override { return float(perk.GetBuffedProperty("sphere_radius")); }

    BOOST_DESCRIBE_CLASS(PerkAnomalyVC, (PerkIsotopeVC), (), (), ())
};

// ---- The army follows its hero

class FollowPerkVC : public Creator { // It stays with the hero, and marks those who follow him.
public:
    static constexpr const char *BUBBLES_CODE = "20090500", *BUBBLES_CODE_FLY = "20090501";

    VfxInstantiateProperties BuffUnitVfxDesc;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        Creator::AfterInstantiateImpl(parentLogicObject);
        // The params are worked out before the task starts and handed over by value, so its delay
        // and length stay as they were at this moment.
        if (Gathering()) MakeBuff(GetAoeParams(), LifetimeToken()).Forget();
    }

    void OnFrame() override {
        const auto* perk = As<HeroPerk>(ParentObject());
        // Without a hero, or once he has no scene object, the view stays where it was last.
        if (SceneObject* hero = perk && perk->PerkHero ? perk->PerkHero->GameObject() : nullptr)
            GetTransform().SetPosition(hero->GetTransform().Position());
    }

private:
    const IPerkWithGatheredUnits* Gathering() const { return dynamic_cast<IPerkWithGatheredUnits*>(ParentObject()); }

    AoeParamsStruct GetAoeParams() override {
        if (!Gathering()) return {};
        // Dereferenced without a check: a parent that gathers units has to be a Perk as well.
        const Perk& perk = *As<Perk>(ParentObject());
        return {.createDelay = SecondsOf(perk.ActivationTime()),
                .activeTimelenght = SecondsOf(perk.GetBuffedProperty("AttackSpeed")),
                .range = float(perk.GetBuffedProperty("TargetDistance")),
                .linkToParent = true};
    }

    Task<> MakeBuff(AoeParamsStruct params, CancellationToken token) {
        co_await Frame::Next(token);
        co_await WaitSeconds(params.createDelay, token);
        // The parent is asked for again because it may have changed during the waits. The units
        // are read only now too, so the marks go to those gathered when the delay is over.
        if (!Gathering()) co_return;
        for (const Ref<Unit>& unit : Gathering()->GatheredUnits()) {
            MakeBblIcon(*unit, params.activeTimelenght);
            // The position is copied, so the effect appears where the unit stood at this moment,
            // even if it has walked on by the time the effect is ready. The bubbles, in contrast,
            // follow their unit.
            if (const Transform* feet = unit->BasicTransform())
                MakeVfx(BuffUnitVfxDesc, token, [at = feet->Position()](Handle<SceneObject> buff) {
                    buff->GetTransform().SetPositionAndRotation(at, {});
                });
        }
    }

    static void MakeBblIcon(const Unit& unit, float seconds) {
        Transform* point = unit.DamagePoint();
        if (!point) return;
        // Effects from the pool are used again, so the particle lifetime is set each time one is
        // shown, to last as long as this perk does.
        const auto last = [seconds](Handle<SceneObject> icon) {
            if (auto* system = icon ? icon->GetComponent<ParticleSystem>() : nullptr)
                system->Main().StartLifetime = seconds;
        };
        PooledEffect{.Code = unit.IsFlying() ? BUBBLES_CODE_FLY : BUBBLES_CODE,
                     .Position = point->Position(),
                     .TargetId = unit.GetAISortId(),
                     .Follows = point,
                     .Seconds = seconds,
                     .OnShown = last}
            .Show();
    }

    BOOST_DESCRIBE_CLASS(FollowPerkVC, (Creator), (BuffUnitVfxDesc), (), ())
};

class FollowPerkAoeVc : public AoeBaseVc { // Its animator shows the time that is left.
public:
    enum class StartTimerMode : int32_t { Zero = 0, CurrentTime = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(StartTimerMode, Zero, CurrentTime)
    static constexpr float DELAY_BEFORE_TIMER_SHOWS = 0.76f;

    Handle<orvanta::Animator> Animator;
    StartTimerMode StartTimerFrom{};

private:
    void InitImpl(const Timing& timing, CancellationToken token) override {
        // This check covers the whole timer, as Order and RunTimer use the animator without one.
        if (Animator) RunTimer(timing, token).Forget();
    }

    void Order(std::string_view parameter, int32_t value, std::string_view trigger) {
        // The number goes in before the trigger, so that it is in place when the trigger is acted
        // on.
        Animator->SetInt(parameter, value);
        Animator->SetTrigger(trigger);
    }

    Task<> RunTimer(Timing timing, CancellationToken token) {
        Order("Action_Timer", -10, "DO_TIMER");
        Order("Action", 0, "DO");
        co_await WaitSeconds(timing.progressStartDelay, token);
        // In the Zero mode the timer waits until 0.76 seconds have passed since the start, and
        // then runs in what is left. With a start delay of 0.5 and an ability of 5 seconds, hidden
        // is 0.26 and duration 4.74. In the other mode it starts right after the delay. Both end
        // at the same moment.
        const float hidden = StartTimerFrom == StartTimerMode::Zero
                                 ? std::max(DELAY_BEFORE_TIMER_SHOWS - timing.progressStartDelay, 0.0f)
                                 : 0;
        co_await WaitSeconds(hidden, token);
        // The lower bound keeps the division below valid when the ability is no longer than the
        // hidden part. A speed of 1 / duration stretches a clip of one second over the whole
        // duration.
        const float duration = std::max(timing.abilityTimelenght - hidden, 1e-6f);
        Animator->SetFloat("TimerSpeed", 1 / duration);
        Order("Action_Timer", 0, "DO_TIMER");
        co_await WaitSeconds(duration, token);
        Order("Action", 10, "DO");
    }

    BOOST_DESCRIBE_CLASS(FollowPerkAoeVc, (AoeBaseVc), (Animator, StartTimerFrom), (), ())
};

// ---- The quake

class TectonicDestabilizePerkVC : public Creator {
    AoeParamsStruct GetAoeParams() override {
        const Perk* perk = As<Perk>(ParentObject());
        if (!perk) return {};
        const float charge = SecondsOf(perk->ActivationTime()),
                    interval = SecondsOf(perk->GetBuffedProperty("AttackSpeed"));
        // The area exists from the start of the charge, so its length holds the charge as well as
        // the pulses. A charge of 1000 ms and 6 attacks 500 ms apart give 1 + 6 * 0.5 = 4 seconds.
        return {.activeTimelenght = charge + interval * float(perk->AttacksBeforeDie()),
                .range = SplashOf(*perk),
                .chargeDelay = charge,
                .attackSpeed = interval,
                .attacksBeforeDie = perk->AttacksBeforeDie(),
                .isDefender = perk->IsDefender()};
    }

    BOOST_DESCRIBE_CLASS(TectonicDestabilizePerkVC, (Creator), (), (), ())
};

class TectonicDestabilizePerkAoeVc : public AoeBaseVc { // It charges, and sends a ring out with each pulse.
public:
    static constexpr float Charge_FlashGlow_DurationAfterEnd = 0.15f, Charge_Energy_DurationAfterEnd = 0.25f;

    Handle<SceneObject> Root;
    Handle<ParticleSystem> PS_Ring, PS_FlashFirst, PS_ConstantGlow_FlashGlow, PS_ConstantGlow_Energy;

private:
    void InitImpl(const Timing& timing, CancellationToken token) override {
        // Delays and durations are written before Pulse restarts the root, so that the new play
        // begins with them.
        for (const Handle<ParticleSystem>& system : {PS_FlashFirst, PS_ConstantGlow_FlashGlow, PS_ConstantGlow_Energy})
            if (system) system->Main().StartDelay = timing.chargeDelay;
        // Covers the pulses alone, since the start delay already accounts for the charge. With 6
        // attacks 0.5 seconds apart it is 3, and the two glows last 3.15 and 3.25.
        const float pulsing = float(timing.attacksBeforeDie) * timing.attackSpeed;
        if (PS_ConstantGlow_FlashGlow)
            PS_ConstantGlow_FlashGlow->Main().Duration = pulsing + Charge_FlashGlow_DurationAfterEnd;
        if (PS_ConstantGlow_Energy) PS_ConstantGlow_Energy->Main().Duration = pulsing + Charge_Energy_DurationAfterEnd;
        Pulse(timing, token).Forget();
    }

    Task<> Pulse(Timing timing, CancellationToken token) {
        Restart(Root);
        PlaySoundAt(timing.isDefender ? "hero_Pulsecore_ability_charge" : "hero_Pulsecore_ability_charge_voise",
                    GetTransform().Position());
        co_await WaitSeconds(timing.chargeDelay, token);
        // The first ring goes out as soon as the charge ends, and a wait follows each one. A
        // charge of 1 second and 6 attacks at 0.5 put the rings at 1, 1.5 and so on up to 3.5.
        for (int32_t i = 0; i < timing.attacksBeforeDie; ++i) {
            if (PS_Ring) PS_Ring->Emit(1);
            PlaySoundAt("hero_Pulsecore_ability_pulse", GetTransform().Position());
            co_await WaitSeconds(timing.attackSpeed, token);
        }
    }

    BOOST_DESCRIBE_CLASS(TectonicDestabilizePerkAoeVc, (AoeBaseVc),
                         (Root, PS_Ring, PS_FlashFirst, PS_ConstantGlow_FlashGlow, PS_ConstantGlow_Energy), (), ())
};

// These classes have no header, so they are made known to the engine from here. A new view has to
// be added to this list too.
static const AllRegistered<PerkCCOpticModuleExplosionSlowdownVC, PerkAcceleratorVC, PerkFreezeVC, PerkMapSensingVC,
                           PerkSpiderModuleSlimeVC, AnomalyAoeWithTimeoutProgressVcPropHolder,
                           AnomalyAoeWithTimeoutProgressVC, PerkIsotopeVC, PerkAnomalyVC, FollowPerkVC, FollowPerkAoeVc,
                           TectonicDestabilizePerkVC, TectonicDestabilizePerkAoeVc>
    registered;

} // namespace orvanta
