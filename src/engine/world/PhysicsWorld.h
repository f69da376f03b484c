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

// Is one collider as rays see it, and an obstacle to falling bodies.
struct ColliderProxy {
    explicit ColliderProxy(Collider& owner) : Owner(owner) {}
    Collider& Owner;
    // Decides between hits at equal distance.
    int64_t Order = 0;
    btCollisionObject Object;
    // Is none when it has no extent now, or was never looked at.
    std::shared_ptr<btCollisionShape> Shape;
    Vector3 Scale;
    // Is the transform's revision when it was last looked at.
    uint32_t Revision = 0;
    bool Stale = true;
    bool InWorld = false;
    Rigidbody* Body = nullptr;
    uint32_t BodySerial = 0;
};

struct FreeBody {
    std::unique_ptr<btCollisionShape> Shape;
    std::vector<std::shared_ptr<btCollisionShape>> Pieces;
    struct Part {
        ColliderProxy* Proxy;
        // Is seen from the body's middle.
        btTransform Place;
    };
    std::vector<Part> Parts;
    std::unique_ptr<btRigidBody> Body;
    std::vector<std::unique_ptr<btTypedConstraint>> Joints;
    // Is the middle of the mass, in the transform's own axes.
    btVector3 Middle{0, 0, 0};
    // Is the transform's revision as it was last written.
    uint32_t Revision = 0;
};

class PhysicsWorld {
public:
    static PhysicsWorld& Get();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    // The body is taken out, and put in again before the next step if it is free.
    void BodyChanged(Rigidbody& body);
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
    // Parents stand before children.
    std::vector<Rigidbody*> _free;
    std::vector<FixedJoint*> _joints;
    int64_t _order = 0;
    // Counts the moves of all transforms when the colliders were last looked at.
    uint32_t _moves = 0;
    bool _stale = false;
    // Takes another number after any body changed.
    uint32_t _bodySerial = 1;

    struct Contact {
        Collider *Trigger, *Other;
        bool operator==(const Contact&) const = default;
    };
    std::vector<Contact> _touching, _touchingNow;
    std::vector<std::pair<Handle<Collider>, Handle<Collider>>> _entered;
};

} // namespace orvanta
