/*
 * Drives one particle system by hand from a list of points. OnFrame waits out the start delay,
 * watches the system's clock for a new loop, then fires due bursts and periodic emissions; Emit,
 * EmitParticles and the burst methods can also be called directly. All these routes end in the
 * three-argument EmitFromTransform, which emits a single particle. The emitting methods call
 * Initialize first, since the start settings and the point count must exist before they are read.
 */
#include "visuals/animation/EmitPartcleByTransforms.h"

#include "core/log/zoLog.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<EmitPartcleByTransforms> registered;

EmitPartcleByTransforms::~EmitPartcleByTransforms() = default;

static void RandomShuffle(std::vector<size_t>& order) {
    // Swapping keeps each index in the list exactly once, so a shuffled round still visits all
    // points.
    for (size_t& index : order) std::swap(index, order[Random::Range(0, int32_t(order.size()))]);
}

// Both ends count: Range leaves out its upper bound, so 2 to 4 asks for Range(2, 5).
static int32_t CountBetween(int32_t least, int32_t most) {
    return least == most ? least : Random::Range(least, most + 1);
}

static bool FollowsCurve(const MinMaxCurve& value) {
    return value.Mode == CurveMode::Curve || value.Mode == CurveMode::TwoCurves;
}

void EmitPartcleByTransforms::Initialize() {
    if (_start) return;
    // Copied once, before any burst overwrites the settings in the live system; points without
    // settings of their own fall back to this copy.
    _start = PS->Main();
    if (_start->StartDelay.Mode != CurveMode::Constant)
        zoLog::Error("Not supported ... => PS.main.startDelay.mode != ParticleSystemCurveMode.Constant");
    m_isWorldSpace = _start->Space == SimulationSpace::World;
    m_sizeIsCurveValue = FollowsCurve(_start->StartSize);
    m_lifetimeIsCurveValue = FollowsCurve(_start->StartLifetime);
    m_colorIsGradientValue =
        _start->StartColor.Mode == GradientMode::Gradient || _start->StartColor.Mode == GradientMode::TwoGradients;
    // Taken once: the rounds over the points keep this count even if the list changes later.
    transformsCount = EmitTransforms.size();
    for (std::vector<size_t>* order : {&m_randomTransformIndexArray, &m_randomTransformIndexArrayBursts}) {
        order->resize(transformsCount);
        std::iota(order->begin(), order->end(), 0);
        RandomShuffle(*order);
    }
    RandomizeEmitPeriodInSec();
    if (overridePsSettigns)
        for (const Handle<Transform>& point : EmitTransforms) AddUniqueTransformToStartSettigns(point.Get());
}

void EmitPartcleByTransforms::AddUniqueTransformToStartSettigns(const Transform* point) {
    // A point listed twice keeps its first entry, and one without a system gets none.
    if (const ParticleSystem* own = point ? point->GetComponent<ParticleSystem>() : nullptr)
        particleSystemStartSettings.try_emplace(point, ReadPsSettingsFromPS(*own));
}

EmitPartcleByTransforms::ParticleSystemStartSettings
EmitPartcleByTransforms::ReadPsSettingsFromPS(const ParticleSystem& particleSystem) {
    return {particleSystem.Main(), particleSystem.Shape()};
}

void EmitPartcleByTransforms::RandomizeEmitPeriodInSec() {
    if (randomEmitPeriod) EmitPeriodInSec = Random::Range(EmitPeriodMin, EmitPeriodMax);
}

void EmitPartcleByTransforms::Reset() {
    for (Burst& burst : bursts) burst.complete = false;
    // Zero keeps OnFrame's test for a clock that ran backwards from passing again at once.
    m_timePreviousValue = 0;
}

// ---- By itself

void EmitPartcleByTransforms::OnEnable() {
    Initialize();
    if (!_start->PlayOnAwake) return;
    m_delayTime = m_currentTime = 0;
    IsEmit = true;
    Reset();
}

void EmitPartcleByTransforms::OnFrame() {
    if (!IsEmit) return;
    const float dt = FrameTime(UseUnscaleTimeSource());
    if (m_delayTime < _start->StartDelay.ConstantMax) {
        m_delayTime += dt;
        return;
    }
    // A clock below its last value means the system looped, such as 4.9 followed by 0.1; one equal
    // to Duration has reached the end. Looping systems get their bursts again, others stop
    // emitting.
    if (PS->Time() < m_timePreviousValue || PS->Time() == _start->Duration) {
        IsEmit = _start->Looping;
        if (!IsEmit) return;
        Reset();
    }
    EmitDueBursts();
    EmitPeriodically();
    m_currentTime += dt;
}

void EmitPartcleByTransforms::EmitDueBursts() {
    m_timePreviousValue = PS->Time();
    // The time is tested first, so a burst is marked complete only when it is due, and then stays
    // silent until Reset.
    for (Burst& burst : bursts)
        if (burst.time < m_timePreviousValue && !std::exchange(burst.complete, true))
            EmitBurst(burst.minCount, burst.maxCount, burst.overrideTransform.Get());
}

void EmitPartcleByTransforms::EmitPeriodically() {
    if (EmitPeriodInSec <= 0 || m_currentTime < EmitPeriodInSec) return;
    // With 0.6 seconds gathered and a period of 0.25, two periods are due and 0.1 stays for later.
    const int32_t points = int32_t(transformsCount), periods = Maths::FloorToInt(m_currentTime / EmitPeriodInSec);
    m_currentTime = std::fmod(m_currentTime, EmitPeriodInSec);
    // Must come after the division and the remainder, which belong to the old period.
    RandomizeEmitPeriodInSec();
    EmitParticles(EmitType == EmitTypeEnum::EmitInSameTime ? points : std::min(periods, points));
}

// ---- Which point

void EmitPartcleByTransforms::Emit() {
    Initialize();
    EmitParticles(EmitType == EmitTypeEnum::EmitInSameTime ? int32_t(transformsCount) : 1);
}

void EmitPartcleByTransforms::EmitParticles(int32_t count) {
    Initialize();
    const bool shuffled = EmitType == EmitTypeEnum::EmitSeparateRandom;
    for (int32_t i = 0; i < count && transformsCount > 0; ++i) {
        // Moves on before use, so three points go 1, 2, 0 at first. Index 0 opens a round, and the
        // reshuffle there lets each shuffled round visit every point once.
        m_lastEmitTransformIndex = (m_lastEmitTransformIndex + 1) % transformsCount;
        if (shuffled && m_lastEmitTransformIndex == 0) RandomShuffle(m_randomTransformIndexArray);
        EmitFromTransform(
            EmitTransforms
                .at(shuffled ? m_randomTransformIndexArray[m_lastEmitTransformIndex] : m_lastEmitTransformIndex)
                .Get());
    }
}

Transform* EmitPartcleByTransforms::NextBurstPoint(bool shuffled) {
    std::vector<size_t>& order = m_randomTransformIndexArrayBursts;
    if (transformsCount == 0) return nullptr;
    Transform* point = EmitTransforms.at(shuffled ? order[m_burstTransformIndex] : m_burstTransformIndex).Get();
    // Moves on after the read, with an index and an order apart from the periodic ones, so bursts
    // don't disturb those.
    m_burstTransformIndex = (m_burstTransformIndex + 1) % transformsCount;
    if (shuffled && m_burstTransformIndex == 0) RandomShuffle(order);
    return point;
}

void EmitPartcleByTransforms::EmitBurst(int32_t minCount, int32_t maxCount, Transform* overrideTransform) {
    using enum EmitBurstTypeEnum;
    Initialize();
    if (overrideTransform) return EmitBurstFromTransform(minCount, maxCount, overrideTransform);
    // The mode where all points burst ignores this count: each point draws its own.
    const int32_t count = CountBetween(minCount, maxCount);
    if (EmitBurstType == EmitBurstInSameTime) {
        for (const Handle<Transform>& point : EmitTransforms) EmitBurstFromTransform(minCount, maxCount, point.Get());
    } else if (EmitBurstType == EmitBurstRandom) {
        for (int32_t i = 0; i < count; ++i) EmitBurstFromTransform(1, 1, NextBurstPoint(/*shuffled=*/true));
    } else if (count > 0) {
        // The count is already drawn, so it goes in as both limits. A count of 0 doesn't use up a
        // point.
        EmitBurstFromTransform(count, count, NextBurstPoint(EmitBurstType == EmitBurstFromRandomTransform));
    }
}

void EmitPartcleByTransforms::EmitBurstFromTransform(int32_t minCount, int32_t maxCount, Transform* point) {
    Initialize();
    if (!point) return;
    // The live system must hold the point's settings before the loop, because the shape isn't
    // passed along with each particle.
    OverrideWithSettingsFromTransform(*point);
    for (int32_t left = CountBetween(minCount, maxCount); left > 0; --left) EmitFromTransform(point);
}

// ---- One particle

const ParticleSystem::MainSettings& EmitPartcleByTransforms::StartValuesOf(const Transform& point) const {
    const auto found = particleSystemStartSettings.find(&point);
    return found == particleSystemStartSettings.end() ? *_start : found->second.Main;
}

void EmitPartcleByTransforms::OverrideWithSettingsFromTransform(const Transform& point) {
    const auto found = particleSystemStartSettings.find(&point);
    if (found == particleSystemStartSettings.end()) return;
    using Main = ParticleSystem::MainSettings;
    for (const auto value :
         {&Main::StartLifetime, &Main::StartSpeed, &Main::StartSize, &Main::StartSizeY, &Main::StartSizeZ})
        PS->Main().*value = found->second.Main.*value;
    PS->Main().StartColor = found->second.Main.StartColor;
    PS->SetShape(found->second.Shape);
}

void EmitPartcleByTransforms::EmitFromTransform(Transform* point) {
    Initialize();
    if (point)
        EmitFromTransform(point, StartValuesOf(*point).StartSpeed.Evaluate(RelativeTime(), Random::Unit()),
                          m_isWorldSpace);
}

void EmitPartcleByTransforms::EmitFromTransform(Transform* point, float startSpeed, bool isWorldSpace) {
    Initialize();
    if (!point || (emitOnlyFromActiveTransforms && !point->GetSceneObject().ActiveInHierarchy())) return;
    const Transform& system = PS->GetTransform();
    const ParticleSystem::MainSettings& start = StartValuesOf(*point);
    const float at = RelativeTime(), scale = useTransformScale ? point->WorldScale().z : 1;
    EmitParameters particle;
    if (!applyShapeToTransformRotation) {
        particle.Position = isWorldSpace ? point->Position() : system.ToLocalPoint(point->Position());
        if (startSpeed != 0)
            particle.Velocity =
                (isWorldSpace ? point->Forward() : system.ToLocalDirection(point->Forward())) * startSpeed * scale;
    }
    // Size is passed only if it must be scaled or follows a curve; otherwise the field stays
    // unset.
    if (useTransformScale || m_sizeIsCurveValue)
        particle.StartSize = start.StartSize.Evaluate(at, Random::Unit()) * scale;
    if (m_lifetimeIsCurveValue) particle.StartLifetime = start.StartLifetime.Evaluate(at, Random::Unit());
    if (m_colorIsGradientValue) particle.StartColor = ToColor32(start.StartColor.Evaluate(at, Random::Unit()));

    const int32_t before = PS->ParticleCount();
    PS->Emit(particle, NUM_PARTICLES_TO_EMIT);
    // If nothing was added, the last particle is an older one or doesn't exist, so it must not be
    // moved.
    if (applyShapeToTransformRotation && PS->ParticleCount() > before)
        ApplyShapeToTransformRotation(*point, isWorldSpace);
}

void EmitPartcleByTransforms::ApplyShapeToTransformRotation(const Transform& point, bool isWorldSpace) {
    const Transform& system = PS->GetTransform();
    const std::span<Particle> particles = _buffer.Read(*PS);
    Particle& newest = particles.back();
    const float scale = useTransformScale ? point.WorldScale().z : 1;
    if (isWorldSpace) {
        const Quaternion turn = LookRotation(point.Forward());
        // Goes through the system's local space to drop its own position and turn: local (0, 0, 1)
        // at scale 2, for a point at (5, 0, 0) facing +z, ends at (5, 0, 2).
        newest.Position = turn * system.ToLocalPoint(newest.Position) * scale + point.Position();
        newest.Velocity = turn * system.ToLocalVector(newest.Velocity) * scale;
    } else {
        // A turn in world space, expressed in local terms: out to the world, turned, and back. If
        // both face the same way it changes nothing.
        const Quaternion turn =
            Inverse(system.Rotation()) * FromTo(system.Forward(), point.Forward()) * system.Rotation();
        newest.Position = turn * newest.Position * scale + system.ToLocalPoint(point.Position());
        newest.Velocity = turn * newest.Velocity * scale;
    }
    PS->SetParticles(particles);
}

} // namespace orvanta
