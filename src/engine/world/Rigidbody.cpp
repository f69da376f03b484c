/*
 * Holds the settings and motion of falling bodies and of the joints between them, and tells
 * PhysicsWorld when one has to be rebuilt. A new setting such as mass goes through Changed, which
 * has an active body taken out and put in again. Velocity, spin and torque are merely stored and
 * flagged in _touched for the next step, with no rebuild.
 */
#include "engine/world/Rigidbody.h"

#include "engine/scene/Fields.h"
#include "engine/world/PhysicsWorld.h"

namespace orvanta {

static const Registered<Rigidbody> registered;
static const Registered<FixedJoint> registeredJoint;

Rigidbody::Rigidbody() = default;
Rigidbody::~Rigidbody() = default;

// Switching off has to reach the physics world too, so this does without the active check in
// Changed.
void Rigidbody::EngineSwitched(bool on) {
    if (!on) _velocity = _spin = _torque = {};
    PhysicsWorld::Get().BodyChanged(*this);
}

void Rigidbody::Changed() {
    if (IsActiveAndEnabled()) PhysicsWorld::Get().BodyChanged(*this);
}

void Rigidbody::SetMass(float mass) {
    if (_mass == mass) return;
    _mass = mass;
    Changed();
}

void Rigidbody::SetDamping(float share) {
    if (_damping == share) return;
    _damping = share;
    Changed();
}

void Rigidbody::SetSpinDamping(float share) {
    if (_spinDamping == share) return;
    _spinDamping = share;
    Changed();
}

void Rigidbody::SetGravity(bool gravity) {
    if (_gravity == gravity) return;
    _gravity = gravity;
    Changed();
}

// Motion is cleared before the comparison, so a repeated true drops it as well. The motion methods
// below then ignore calls until the body is dynamic again.
void Rigidbody::SetKinematic(bool kinematic) {
    if (kinematic) _velocity = _spin = _torque = {};
    if (_kinematic == kinematic) return;
    _kinematic = kinematic;
    Changed();
}

void Rigidbody::SetCollides(bool collides) {
    if (_collides == collides) return;
    _collides = collides;
    Changed();
}

void Rigidbody::SetVelocity(const Vector3& velocity) {
    if (_kinematic) return;
    _velocity = velocity;
    _touched = true;
}

void Rigidbody::AddVelocity(const Vector3& change, Space space) {
    SetVelocity(_velocity + (space == Space::Own ? GetTransform().Rotation() * change : change));
}

void Rigidbody::AddSpin(const Vector3& change, Space space) {
    if (_kinematic) return;
    _spin += space == Space::Own ? GetTransform().Rotation() * change : change;
    _touched = true;
}

void Rigidbody::AddTorqueImpulse(const Vector3& torque) {
    if (_kinematic) return;
    _torque += torque;
    _touched = true;
}

// The push fades in a straight line: strength 10 and radius 4 at distance 1 add a speed of 7.5. At
// or beyond the radius nothing happens, which also keeps a radius of 0 out of the division.
void Rigidbody::AddBlast(float strength, const Vector3& center, float radius) {
    // Pieces of a model often share one pivot: what counts is where their bodies are.
    Vector3 middle;
    float count = 0;
    for (Collider* collider : GetSceneObject().GetComponentsBelow<Collider>(Search::ActiveOnly)) {
        middle += collider->WorldBounds().center;
        ++count;
    }
    middle = count > 0 ? middle / count : GetTransform().Position();
    Vector3 away = middle - center;
    float distance = Length(away);
    if (distance >= radius) return;
    // A blast right at the middle gives no direction to normalize, so it pushes up.
    if (distance < 1e-5f) away = {0, 1, 0};
    AddVelocity(Normalized(away) * (strength * (1 - distance / radius)));
}

FixedJoint::~FixedJoint() = default;

// A joint that is off just stores the body; EngineSwitched reports it later.
void FixedJoint::SetConnectedBody(Handle<Rigidbody> body) {
    if (_connected == body) return;
    _connected = body;
    if (IsActiveAndEnabled()) PhysicsWorld::Get().JointChanged(*this, true);
}

void FixedJoint::EngineSwitched(bool on) {
    PhysicsWorld::Get().JointChanged(*this, on);
}

} // namespace orvanta
