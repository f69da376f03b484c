/*
 * Runs the clock of a particle system and moves, ages and creates its particles. Advance first
 * shortens very long steps, then ages the living particles and lastly gives birth for the time
 * passed, so newborns stay as they are until the next step. Time is the position within the cycle
 * and is negative during the start delay; _owed carries fractions of particles between steps.
 * Simulate drives Advance in small steps, and Emit can also be called directly with values that
 * replace the drawn ones.
 */
#include "engine/draw/particles/ParticleSimulation.h"

#include "engine/base/Random.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Transform.h"

namespace orvanta {

// The shared generator is asked once for a seed; later draws come from the system's own.
ParticleSimulation::ParticleSimulation(ParticleSystem& system)
    : _system(system)
    , _random(static_cast<uint32_t>(Random::Range(0, INT32_MAX))) {}

void ParticleSimulation::Play() {
    // Only a stopped system starts over; a paused one goes on with its clock, its owed fractions
    // and its delay as they were.
    if (State == Phase::Stopped) {
        Time = 0;
        _owed = 0;
        _awaitsDelay = true;
    }
    State = Phase::Playing;
}

void ParticleSimulation::Pause() {
    if (State == Phase::Playing) State = Phase::Paused;
}

void ParticleSimulation::Stop() {
    // Particles stay in the list and go on ageing, since Advance calls Age before it looks at the
    // phase.
    State = Phase::Stopped;
}

void ParticleSimulation::Restart() {
    Clear();
    // Play resets the clock and calls for the delay only from this phase.
    State = Phase::Stopped;
    Play();
}

// Read at the first step only: whoever shows the object may still write it in the same frame.
void ParticleSimulation::UseDelay() {
    // Clears the flag as it reads it, so the delay is drawn once per start.
    if (!std::exchange(_awaitsDelay, false)) return;
    const float delay = Main.StartDelay.Evaluate(0, _random.Unit());
    if (delay > 0) Time = -delay;
}

void ParticleSimulation::Advance(float seconds) {
    if (State == Phase::Playing) SkipCycles(seconds);
    Age(seconds);
    if (State != Phase::Playing) return;
    UseDelay();
    const float duration = std::max(Main.Duration, 0.01f);
    float left = seconds;
    // Cuts the step at the end of each cycle. With duration 5, time 4.9 and a step of 0.3, births
    // cover 4.9 to 5 and then 0 to 0.2. Without looping the clock stays at the duration.
    while (left > 0) {
        const float from = Time;
        Time = std::min(from + left, duration);
        left -= Time - from;
        // The part of the step that belongs to the delay brings no births: from -0.1 to 0.2, only
        // 0 to 0.2 counts.
        if (Time > 0) GiveBirth(std::max(from, 0.0f), Time);
        if (Time < duration) break;
        if (!Main.Looping) break;
        Time = 0;
    }
    // A system that does not loop counts as playing until its last particle is gone.
    if (!Main.Looping && Time >= duration && Particles.empty()) State = Phase::Stopped;
}

void ParticleSimulation::Age(float seconds) {
    const bool collides = Collision.Enabled && !Particles.empty();
    // Gathered once for the whole step, as the search through the scene is the same for each
    // particle.
    const std::span<const Vector4> spheres = collides && Collision.HitsSpheres ? FindSpheres() : std::span<Vector4>();
    Vector3 down{0, -9.81f, 0};
    if (Main.Space == SimulationSpace::Local && !Particles.empty())
        down = Inverse(_system.GetTransform().Rotation()) * down;
    const float share = Maths::Clamp01(Time / std::max(Main.Duration, 0.01f));
    for (Particle& particle : Particles) {
        particle.RemainingLifetime -= seconds;
        // Velocity changes before position, so the new speed already counts in this step.
        particle.Velocity += down * (Main.GravityFactor.Evaluate(share) * seconds);
        particle.Position += particle.Velocity * seconds;
        particle.Rotation3D += particle.AngularVelocity3D * seconds;
        if (OverLifetime.SpinEnabled && particle.StartLifetime > 0) {
            const float lived = Maths::Clamp01(1 - particle.RemainingLifetime / particle.StartLifetime);
            // A generator started from the seed gives the same share at every step, so the
            // particle stays on one line between the two curves.
            particle.Rotation3D.z +=
                OverLifetime.SpinOverLifetime.Evaluate(lived, ParticleRandom(particle.RandomSeed).Unit()) * seconds;
        }
        if (collides) Collide(particle, spheres);
    }
    // Comes after the collisions, which can use up lifetime too. The order of birth is kept.
    std::erase_if(Particles, [](const Particle& particle) { return particle.RemainingLifetime <= 0; });
}

void ParticleSimulation::GiveBirth(float from, float to) {
    if (!Emission.Enabled) return;
    const float duration = std::max(Main.Duration, 0.01f);
    // Fractions are saved up: at 10 per second and steps of 0.25, 2.5 are owed, 2 are born and 0.5
    // remains, so the next step gives 3.
    _owed += std::max(Emission.RateOverTime.Evaluate(from / duration, _random.Unit()), 0.0f) * (to - from);
    int32_t count = Maths::FloorToInt(std::min(_owed, 1e6f));
    _owed -= static_cast<float>(count);
    // The start counts and the end does not, so a burst on the border between two steps fires
    // once.
    for (const ParticleSystem::Burst& burst : Emission.Bursts)
        if (burst.Time >= from && burst.Time < to)
            count += std::max(Maths::RoundToInt(burst.Count.Evaluate(from / duration, _random.Unit())), 0);
    if (count > 0) Emit({}, count);
}

// An upper bound over any time and random share. The two constants may stand in either order, so 3
// and 2 give 3.
static float Highest(const MinMaxCurve& curve) {
    if (curve.Mode == CurveMode::Constant || curve.Mode == CurveMode::TwoConstants)
        return std::max(curve.ConstantMax, curve.Mode == CurveMode::TwoConstants ? curve.ConstantMin : 0) *
               curve.Multiplier;
    float highest = 0;
    for (const AnimationCurve* one : {&curve.CurveMin, &curve.CurveMax})
        for (const CurveKey& key : one->Keys()) highest = std::max(highest, key.Value);
    return highest * curve.Multiplier;
}

float ParticleSimulation::LongestLife() const {
    // The cap keeps an endless lifetime from making the needed span endless as well.
    return std::clamp(Highest(Main.StartLifetime), 0.0f, 1e5f);
}

// Who is alive at the end was born within the longest life before it: whatever lies earlier only moves the clock.
void ParticleSimulation::SkipCycles(float& seconds) {
    // With duration 5 and longest life 2, the last 7 seconds are needed: of 100, 93 are skipped,
    // and a looping clock that started at 0 stands at 3. Particles already there age by the 93 in
    // a single step.
    const float duration = std::max(Main.Duration, 0.01f);
    const float needed = duration + LongestLife();
    if (seconds <= needed) return;
    // The delay must be set before the jump, so that the skipped time uses it up first.
    UseDelay();
    const float skipped = seconds - needed;
    Age(skipped);
    seconds = needed;
    const double time = static_cast<double>(Time) + skipped;
    Time = static_cast<float>(Main.Looping && time > 0 ? std::fmod(time, duration) : std::min<double>(time, duration));
}

void ParticleSimulation::Simulate(float seconds, bool restart) {
    // Advance gives birth only while playing, so the phase is switched for the run and put back
    // afterwards.
    const Phase former = State;
    if (restart) Restart();
    State = Phase::Playing;
    SkipCycles(seconds);
    // Thirty steps per second, at least one and at most 300: 7 seconds take 210 steps, and beyond
    // 10 seconds the steps grow longer.
    const int32_t steps = std::clamp(Maths::ToInt(std::ceil(seconds * 30)), 1, 300);
    for (int32_t i = 0; i < steps; ++i) Advance(seconds / static_cast<float>(steps));
    // It goes on, or has come to its natural end.
    if (former == Phase::Playing) return;
    State = restart ? Phase::Paused : former;
}

void ParticleSimulation::Emit(const EmitParameters& given, int32_t count) {
    // Births beyond the limit are dropped and not kept for later.
    const int32_t room = std::max(Main.MaxParticles - static_cast<int32_t>(Particles.size()), 0);
    const float time = Maths::Clamp01(Time / std::max(Main.Duration, 0.01f));
    for (int32_t i = 0; i < std::min(count, room); ++i) {
        Particle particle;
        particle.RandomSeed = given.RandomSeed.value_or(_random.Next());
        ParticleRandom own(particle.RandomSeed);
        const Birth birth = given.Position && given.Velocity ? Birth() : FindBirth();
        particle.Position = given.Position.value_or(birth.Place);
        // The fallback is worked out even when a value is given, so the draw still takes place.
        // Thus a given speed or lifetime does not shift the numbers for size, rotation and colour
        // under the same seed.
        particle.Velocity = given.Velocity.value_or(birth.Way * Main.StartSpeed.Evaluate(time, own.Unit()));
        particle.StartLifetime = given.StartLifetime.value_or(Main.StartLifetime.Evaluate(time, own.Unit()));
        particle.RemainingLifetime = particle.StartLifetime;

        // One share serves all three axes, so a particle that is large in one is large in the
        // others.
        const float sizeShare = own.Unit(), size = Main.StartSize.Evaluate(time, sizeShare);
        particle.StartSize3D = {size, size, size};
        if (Main.SeparateSizes)
            particle.StartSize3D = {size, Main.StartSizeY.Evaluate(time, sizeShare),
                                    Main.StartSizeZ.Evaluate(time, sizeShare)};
        if (given.StartSize) particle.SetStartSize(*given.StartSize);
        // Comes after the single size and therefore wins if both are given; rotation and spin
        // below follow the same order.
        if (given.StartSize3D) particle.StartSize3D = *given.StartSize3D;

        particle.SetRotation(given.Rotation.value_or(Main.StartRotation.Evaluate(time, own.Unit())));
        if (given.Rotation3D) particle.Rotation3D = *given.Rotation3D;
        if (given.AngularVelocity) particle.SetAngularVelocity(*given.AngularVelocity);
        if (given.AngularVelocity3D) particle.AngularVelocity3D = *given.AngularVelocity3D;
        if (given.AxisOfRotation) particle.AxisOfRotation = *given.AxisOfRotation;
        particle.StartColor = given.StartColor.value_or(ToColor32(Main.StartColor.Evaluate(time, own.Unit())));
        Particles.push_back(particle);
    }
}

Matrix4 ParticleSimulation::ToWorld() const {
    return Main.Space == SimulationSpace::World ? Matrix4() : FromShape();
}

// The emitter's place in the world. Its scale is that of its own node alone, unless it scales with all above.
Matrix4 ParticleSimulation::FromShape() const {
    const Transform& own = _system.GetTransform();
    return Placement(own.Position(), own.Rotation(), Main.ScalesWithHierarchy ? own.WorldScale() : own.LocalScale());
}

// Sizes take one factor from the largest axis, so scale (1, 2, -3) gives 3. It applies in world
// space too, where ToWorld changes nothing.
float ParticleSimulation::WorldScale() const {
    const Transform& own = _system.GetTransform();
    const Vector3 scale = Main.ScalesWithHierarchy ? own.WorldScale() : own.LocalScale();
    return std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

} // namespace orvanta
