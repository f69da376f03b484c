#pragma once
// What can fall freely: the pieces of a destroyed model. All colliders at and below its object belong to it.
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace orvanta {

class Rigidbody;
struct FreeBody;

class Rigidbody : public Component {
public:
    Rigidbody();
    ~Rigidbody() override;

    float Mass() const { return _mass; }
    void SetMass(float mass);
    float Damping() const { return _damping; }
    void SetDamping(float share);
    float SpinDamping() const { return _spinDamping; }
    void SetSpinDamping(float share);
    bool Gravity() const { return _gravity; }
    void SetGravity(bool gravity);
    bool Kinematic() const { return _kinematic; }
    // A true drops all velocity.
    void SetKinematic(bool kinematic);
    bool Collides() const { return _collides; }
    void SetCollides(bool collides);

    Vector3 Velocity() const { return _velocity; }
    void SetVelocity(const Vector3& velocity);
    // The mass does not matter.
    void AddVelocity(const Vector3& change, Space space = Space::World);
    // Counts radians per second, whatever the mass.
    void AddSpin(const Vector3& change, Space space = Space::World);
    // The mass counts here.
    void AddTorqueImpulse(const Vector3& torque);
    void AddBlast(float strength, const Vector3& center, float radius);

    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(Rigidbody, (Component),
                         (Mass, SetMass, Damping, SetDamping, SpinDamping, SetSpinDamping, Gravity, SetGravity,
                          Kinematic, SetKinematic, Collides, SetCollides),
                         (), ())
    friend class PhysicsWorld;
    // The body is taken out of the physics world, and put in again before the next step.
    void Changed();

    float _mass = 1, _damping = 0, _spinDamping = 0.05f;
    bool _gravity = true, _kinematic = false, _collides = true;
    // They are kept here, and the physics world reads them before a step and writes them after it.
    Vector3 _velocity, _spin;
    // Sums the impulses since the last step.
    Vector3 _torque;
    bool _touched = false;
    std::unique_ptr<FreeBody> _free;
};

// Holds the body beside it to another one, as the two stand.
class FixedJoint : public Component {
public:
    ~FixedJoint() override;
    Handle<Rigidbody> ConnectedBody() const { return _connected; }
    void SetConnectedBody(Handle<Rigidbody> body);
    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(FixedJoint, (Component), (ConnectedBody, SetConnectedBody), (), ())
    friend class PhysicsWorld;
    Handle<Rigidbody> _connected;
};

} // namespace orvanta
