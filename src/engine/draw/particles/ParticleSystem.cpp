/*
 * Passes the component's calls on to a ParticleSimulation it owns, which holds the settings, the
 * living particles, the phase and the clock. The settings getters hand out references into it, so
 * a write needs no setter. EngineSwitched resets the simulation and enters the system in DrawWorld
 * or takes it out; Step then turns frame time into simulation time. Play, Pause, Stop and Clear
 * share one walk over the systems below, while Simulate makes its own because it carries
 * arguments.
 */
#include "engine/base/Random.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/particles/ParticleData.h"
#include "engine/draw/particles/ParticleSimulation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

// The simulation gets this reference while `_simulation` is still being made, so its constructor
// must not call the getters here, which go through that pointer.
ParticleSystem::ParticleSystem() : _simulation(std::make_unique<ParticleSimulation>(*this)) {}

ParticleSystem::~ParticleSystem() {
    // A system destroyed while switched on would otherwise stay in the list.
    DrawWorld::Get().Particles.Remove(*this);
}

ParticleSystem::MainSettings& ParticleSystem::Main() const {
    return _simulation->Main;
}
ParticleSystem::EmissionSettings& ParticleSystem::Emission() const {
    return _simulation->Emission;
}
ParticleSystem::ShapeSettings& ParticleSystem::Shape() const {
    return _simulation->Shape;
}
ParticleSystem::LifetimeSettings& ParticleSystem::OverLifetime() const {
    return _simulation->OverLifetime;
}
ParticleSystem::SheetSettings& ParticleSystem::TextureSheet() const {
    return _simulation->Sheet;
}
ParticleSystem::CollisionSettings& ParticleSystem::Collision() const {
    return _simulation->Collision;
}
std::span<const Handle<ParticleSystem>> ParticleSystem::SubEmitters() const {
    return _simulation->SubEmitters;
}
void ParticleSystem::SetSubEmitters(std::span<const Handle<ParticleSystem>> systems) {
    _simulation->SubEmitters.assign(systems.begin(), systems.end());
}

// Templates may leave its renderer out. It has to be found on them all the same, among those of the whole model.
void ParticleSystem::OnAfterDeserialize() {
    GetSceneObject().GetOrAddComponent<ParticleRenderer>();
}

// Each activation starts it anew; a deactivated one has no particles.
void ParticleSystem::EngineSwitched(bool on) {
    // Both run in either direction, so particles emitted while it was off are gone before it
    // starts.
    _simulation->Clear();
    _simulation->Stop();
    if (!on) return DrawWorld::Get().Particles.Remove(*this);
    GetSceneObject().GetOrAddComponent<ParticleRenderer>();
    DrawWorld::Get().Particles.Add(*this);
    if (Main().PlayOnAwake) _simulation->Play();
}

void ParticleSystem::Step() {
    // A stopped system still goes on to Advance, so its living particles can age and die.
    if (IsPaused()) return;
    const float frame = Main().UsesUnscaledTime ? orvanta::Time::UnscaledDelta() : orvanta::Time::Delta();
    // A negative speed counts as 0 and holds time still. A frame of 0.02 s at speed 2 advances
    // 0.04 s.
    _simulation->Advance(frame * std::max(Main().SimulationSpeed, 0.0f));
}

void ParticleSystem::ForEachSystem(bool withChildren, void (ParticleSimulation::*action)()) {
    if (!withChildren) return ((*_simulation).*action)();
    // The walk has to yield this system as well, since nothing else applies the action to it.
    for (ParticleSystem* system : GetSceneObject().GetComponentsBelow<ParticleSystem>(Search::WithInactive))
        ((*system->_simulation).*action)();
}

void ParticleSystem::Play(bool withChildren) {
    ForEachSystem(withChildren, &ParticleSimulation::Play);
}

void ParticleSystem::Pause(bool withChildren) {
    ForEachSystem(withChildren, &ParticleSimulation::Pause);
}

void ParticleSystem::Stop(bool withChildren, bool clear) {
    ForEachSystem(withChildren, &ParticleSimulation::Stop);
    if (clear) Clear(withChildren);
}

void ParticleSystem::Clear(bool withChildren) {
    ForEachSystem(withChildren, &ParticleSimulation::Clear);
}

bool ParticleSystem::IsPlaying() const {
    return _simulation->State == ParticleSimulation::Phase::Playing;
}

bool ParticleSystem::IsPaused() const {
    return _simulation->State == ParticleSimulation::Phase::Paused;
}

float ParticleSystem::Time() const {
    return std::max(_simulation->Time, 0.0f);
}

void ParticleSystem::SetTime(float seconds) {
    // The inner max keeps the upper bound from falling below the lower one, for which std::clamp
    // is undefined. The particles stay as they are; just the clock moves.
    _simulation->Time = std::clamp(seconds, 0.0f, std::max(Main().Duration, 0.0f));
}

void ParticleSystem::Emit(int32_t count) {
    _simulation->Emit({}, count);
}

void ParticleSystem::Emit(const EmitParameters& parameters, int32_t count) {
    _simulation->Emit(parameters, count);
}

int32_t ParticleSystem::ParticleCount() const {
    return static_cast<int32_t>(_simulation->Particles.size());
}

int32_t ParticleSystem::GetParticles(std::span<Particle> into) const {
    const size_t count = std::min(into.size(), _simulation->Particles.size());
    std::copy_n(_simulation->Particles.begin(), count, into.begin());
    return static_cast<int32_t>(count);
}

void ParticleSystem::SetParticles(std::span<const Particle> particles) {
    // Neither MaxParticles nor the lifetimes are looked at here, so a particle with no life left
    // counts until a later advance.
    _simulation->Particles.assign(particles.begin(), particles.end());
}

void ParticleSystem::Simulate(float seconds, bool withChildren, bool restart) {
    if (!withChildren) return _simulation->Simulate(seconds, restart);
    for (ParticleSystem* system : GetSceneObject().GetComponentsBelow<ParticleSystem>(Search::WithInactive))
        system->_simulation->Simulate(seconds, restart);
}

void ParticleSystem::TriggerSubEmitter(int32_t index) {
    // It may be a sub-emitter of its own.
    const std::vector<Particle> living = _simulation->Particles;
    for (const Particle& particle : living) TriggerSubEmitter(index, particle);
}

void ParticleSystem::TriggerSubEmitter(int32_t index, const Particle& from) {
    // An index out of range or an empty handle emits nothing.
    if (index < 0 || index >= static_cast<int32_t>(_simulation->SubEmitters.size())) return;
    ParticleSystem* target = _simulation->SubEmitters[index].Get();
    if (!target) return;
    // The position goes through the world because the two systems may differ in space. For two
    // local ones, unturned and unscaled, at x 5 and x 2, a particle at 1 is at 6 in the world and
    // at 4 for the target.
    const Vector3 place = TransformPoint(_simulation->ToWorld(), from.Position);
    EmitParameters parameters;
    parameters.Position = TransformPoint(Inverse(target->_simulation->ToWorld()), place);
    // All bursts fire at once, whatever their Time, and the target's rate plays no part: without
    // bursts nothing is born. Each burst draws its own random number for its count.
    for (const Burst& burst : target->Emission().Bursts)
        target->Emit(parameters, Maths::RoundToInt(burst.Count.Evaluate(0, Random::Unit())));
}

// Boost.Describe knows just the members named in these lists, so a new setting has to be added
// here as well.
BOOST_DESCRIBE_STRUCT(ParticleSystem::MainSettings, (),
                      (Duration, SimulationSpeed, Looping, PlayOnAwake, UsesUnscaledTime, SeparateSizes, Space,
                       ScalesWithHierarchy, MaxParticles, StartDelay, StartLifetime, StartSpeed, StartSize, StartSizeY,
                       StartSizeZ, StartRotation, GravityFactor, StartColor))
BOOST_DESCRIBE_STRUCT(ParticleSystem::Burst, (), (Time, Count))
BOOST_DESCRIBE_STRUCT(ParticleSystem::EmissionSettings, (), (Enabled, RateOverTime, Bursts))
BOOST_DESCRIBE_STRUCT(ParticleSystem::ShapeSettings, (), (Type, Angle, Radius, Length, Arc, Scale, Source))
BOOST_DESCRIBE_STRUCT(ParticleSystem::LifetimeSettings, (),
                      (ColorEnabled, ColorOverLifetime, SizeEnabled, SizeOverLifetime, SpinEnabled, SpinOverLifetime))
BOOST_DESCRIBE_STRUCT(ParticleSystem::SheetSettings, (), (Enabled, SingleRow, RunsOverLifetime, TilesX, TilesY, Row))
BOOST_DESCRIBE_STRUCT(ParticleSystem::CollisionSettings, (), (Enabled, Planes, HitsSpheres, Bounce, LifetimeLoss))
BOOST_DESCRIBE_STRUCT(ParticleSystem, (Component),
                      (Main, SetMain, Emission, SetEmission, Shape, SetShape, OverLifetime, SetOverLifetime,
                       TextureSheet, SetTextureSheet, Collision, SetCollision, SubEmitters, SetSubEmitters))
static const Registered<ParticleSystem> registered;

} // namespace orvanta
