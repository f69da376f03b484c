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
    void SetKinematic(bool kinematic); // true drops all velocity
    bool Collides() const { return _collides; }
    void SetCollides(bool collides);

    Vector3 Velocity() const { return _velocity; }
    void SetVelocity(const Vector3& velocity);
    void AddVelocity(const Vector3& change, Space space = Space::World); // whatever the mass
    void AddSpin(const Vector3& change, Space space = Space::World);     // radians per second, whatever the mass
    void AddTorqueImpulse(const Vector3& torque);                        // the mass counts
    void AddBlast(float strength, const Vector3& center, float radius);  // velocity away from the centre

    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(Rigidbody, (Component),
                         (Mass, SetMass, Damping, SetDamping, SpinDamping, SetSpinDamping, Gravity, SetGravity,
                          Kinematic, SetKinematic, Collides, SetCollides),
                         (), ())
    friend class PhysicsWorld;
    void Changed(); // taken out of the physics world and put in again before the next step

    float _mass = 1, _damping = 0, _spinDamping = 0.05f;
    bool _gravity = true, _kinematic = false, _collides = true;
    Vector3 _velocity, _spin;        // kept here; the physics world reads them before a step and writes them after it
    Vector3 _torque;                 // impulses since the last step
    bool _touched = false;           // by code, since the last step
    std::unique_ptr<FreeBody> _free; // while it is dynamic
};

class FixedJoint : public Component { // holds the body beside it to another one, as the two stand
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
