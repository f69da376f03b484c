#pragma once
// The physics library behind Physics.h, Collider.h and Rigidbody.h: included by their sources alone.
#include "engine/world/Collider.h"
#include "engine/world/Physics.h"
#include "engine/world/Rigidbody.h"

#include <btBulletDynamicsCommon.h>

namespace orvanta {

inline btVector3 ToBullet(const Vector3& v) {
    return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(const Quaternion& q) {
    return {q.x, q.y, q.z, q.w};
}
inline Vector3 FromBullet(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}
inline Quaternion FromBullet(const btQuaternion& q) {
    return {q.x(), q.y(), q.z(), q.w()};
}

struct ColliderProxy { // one collider as rays see it; to falling bodies it is an obstacle
    explicit ColliderProxy(Collider& owner) : Owner(owner) {}
    Collider& Owner;
    int64_t Order = 0; // decides between hits at equal distance
    btCollisionObject Object;
    std::shared_ptr<btCollisionShape> Shape; // none: it has no extent now, or was never looked at
    Vector3 Scale;
    uint32_t Revision = 0; // of the transform, when it was last looked at
    bool Stale = true;     // the shape changed
    bool InWorld = false;
    Handle<Rigidbody> Body; // the one that it belongs to
    uint32_t BodySerial = 0;
};

struct FreeBody { // a rigid body while it falls
    std::unique_ptr<btCollisionShape> Shape;
    std::vector<std::shared_ptr<btCollisionShape>> Pieces;
    struct Part {
        ColliderProxy* Proxy;
        btTransform Place; // seen from the body's middle
    };
    std::vector<Part> Parts;
    std::unique_ptr<btRigidBody> Body;
    std::vector<std::unique_ptr<btTypedConstraint>> Joints;
    btVector3 Middle{0, 0, 0}; // of the mass, in the transform's own axes
    btTransform Before;        // the last step
    btTransform Shown;         // the transform as it was last written
    uint32_t Revision = 0;     // of that
};

class PhysicsWorld {
public:
    static PhysicsWorld& Get();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void BodyChanged(Rigidbody& body); // taken out, and put in again before the next step if it is free
    void JointChanged(FixedJoint& joint, bool active);
    void ShapeChanged(Collider& collider);
    void Step();

    // Hands each hit to `callback`, with rays cut to the extent of what is there. Gives the length cast, 0 for none.
    float Cast(const Ray& ray, float distance, btCollisionWorld::RayResultCallback& callback);

private:
    PhysicsWorld();
    void SyncColliders();
    void Sync(ColliderProxy& proxy);
    void TakeOut(ColliderProxy& proxy);
    void TakeOutBodyWith(const ColliderProxy& proxy);
    void FindBodies();
    void PutIn(Rigidbody& body);
    void TakeOut(Rigidbody& body);
    void Join(FixedJoint& joint);
    void ReadBody(Rigidbody& body);
    void WriteBack();
    void FindContacts();
    void RaiseContacts();

    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};

    std::vector<ColliderProxy*> _colliders;
    std::vector<Rigidbody*> _free; // parents before children
    std::vector<FixedJoint*> _joints;
    int64_t _order = 0;
    uint32_t _moves = 0;      // of all transforms, when the colliders were last looked at
    bool _stale = false;      // some collider is new or changed
    uint32_t _bodySerial = 1; // another number after any body changed

    struct Contact {
        Collider *Trigger, *Other;
        bool operator==(const Contact&) const = default;
    };
    std::vector<Contact> _touching, _touchingNow;
    std::vector<std::pair<Handle<Collider>, Handle<Collider>>> _entered;
};

} // namespace orvanta
