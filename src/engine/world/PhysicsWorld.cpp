/*
 * Keeps the physics library's world in step with the scene and lets bodies fall in it. Colliders
 * are objects of their own for rays and as obstacles, while each falling Rigidbody gets one
 * compound body made from the colliders below it. Step syncs the colliders, sorts them into
 * groups, puts missing bodies in, hands over what code changed, simulates, writes the places back
 * and raises trigger events last. Changes to a collider, body or joint merely take the affected
 * bodies out; the next Step builds them anew, so bodies have to be in _free before that.
 */
#include "engine/world/PhysicsWorld.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

namespace {

// Falling bodies meet obstacles alone, neither each other nor the colliders of each other. Rays ask for no group.
enum Group : int { Obstacle = 1, Free = 2, RaysOnly = 4 };

// A btTransform has no scale. It goes into the shape instead, which Sync makes anew when the scale
// changes.
btTransform PlaceOf(const Collider& collider) {
    const Transform& transform = collider.GetTransform();
    return btTransform(ToBullet(transform.Rotation()), ToBullet(transform.ToWorldPoint(collider.Center())));
}

btTransform PlaceOf(const Transform& transform) {
    return btTransform(ToBullet(transform.Rotation()), ToBullet(transform.Position()));
}

// The number of parents: 0 for a root, 2 for a grandchild. Step sorts by it so that parents are
// written before their children.
int32_t DepthOf(const Transform* transform) {
    int32_t depth = 0;
    while ((transform = transform->Parent())) ++depth;
    return depth;
}

// The library does not move concave triangle meshes as dynamic bodies, so a falling mesh collides
// as the convex hull of its corners, with hollows filled. Rays still meet the exact mesh.
std::unique_ptr<btCollisionShape> HullOf(const btCollisionShape& concave) {
    auto hull = std::make_unique<btConvexHullShape>();
    struct Corners : btTriangleCallback {
        btConvexHullShape* hull;
        void processTriangle(btVector3* corners, int, int) override {
            // The bounds are left alone for each point and computed once at the end.
            for (int i = 0; i < 3; ++i) hull->addPoint(corners[i], false);
        }
    } corners;
    corners.hull = hull.get();
    btVector3 reach(BT_LARGE_FLOAT, BT_LARGE_FLOAT, BT_LARGE_FLOAT);
    static_cast<const btConcaveShape&>(concave).processAllTriangles(&corners, -reach, reach);
    hull->recalcLocalAabb();
    hull->optimizeConvexHull();
    return hull;
}

} // namespace

PhysicsWorld& PhysicsWorld::Get() {
    // Colliders may outlive every static object.
    static auto* world = new PhysicsWorld;
    return *world;
}

PhysicsWorld::PhysicsWorld() {
    _world.setGravity({0, -9.81f, 0});
    // Colliders are handed over when they moved.
    _world.setForceUpdateAllAabbs(false);
    // Pairs matter in steps only.
    _broadphase.m_deferedcollide = true;
}

// A second call for the same collider does nothing. The object enters the library's world at the
// next sync, once it has a shape. Order grows with each collider and settles ties between hits at
// equal distance.
void PhysicsWorld::Add(Collider& collider) {
    if (collider._proxy) return;
    collider._proxy = std::make_unique<ColliderProxy>(collider);
    collider._proxy->Order = ++_order;
    collider._proxy->Object.setUserPointer(collider._proxy.get());
    _colliders.push_back(collider._proxy.get());
    _stale = true;
}

void PhysicsWorld::Remove(Collider& collider) {
    ColliderProxy* proxy = collider._proxy.get();
    if (!proxy) return;
    // The falling body goes first: its parts point to this proxy and its compound may use the
    // shape. The proxy is freed last, when neither the library nor a list refers to it.
    TakeOutBodyWith(*proxy);
    TakeOut(*proxy);
    std::erase(_colliders, proxy);
    std::erase_if(_touching, [&](const Contact& c) { return c.Trigger == &collider || c.Other == &collider; });
    collider._proxy.reset();
}

// The falling body whose shape holds this one. It need not be the one above it: a piece may have left its wreck.
void PhysicsWorld::TakeOutBodyWith(const ColliderProxy& proxy) {
    for (Rigidbody* body : _free) {
        const auto holds = [&](const FreeBody::Part& part) { return part.Proxy == &proxy; };
        // The body leaves the simulation but stays in _free, so this loop may go on, and the next
        // Step puts the body in again without the part.
        if (body->_free && std::ranges::any_of(body->_free->Parts, holds)) TakeOut(*body);
    }
}

void PhysicsWorld::TakeOut(ColliderProxy& proxy) {
    if (proxy.InWorld) _world.removeCollisionObject(&proxy.Object);
    proxy.InWorld = false;
}

// Both marks are needed: the world's one makes SyncColliders look at all, the proxy's one makes
// Sync build the shape anew though nothing moved.
void PhysicsWorld::ShapeChanged(Collider& collider) {
    if (collider._proxy) collider._proxy->Stale = _stale = true;
}

void PhysicsWorld::SyncColliders() {
    // The mark is taken back in any case, as the exchange comes first in the condition. A single
    // moved transform anywhere leads to a pass over all colliders, but Sync leaves at once for
    // those whose revision is the same.
    if (!std::exchange(_stale, false) && _moves == Transform::Moves()) return;
    for (ColliderProxy* proxy : _colliders) Sync(*proxy);
    // This comes after looking, as from now on any move counts.
    _moves = Transform::Moves();
}

void PhysicsWorld::Sync(ColliderProxy& proxy) {
    const Transform& transform = proxy.Owner.GetTransform();
    uint32_t revision = transform.Revision();
    if (revision == proxy.Revision && !proxy.Stale) return;
    proxy.Revision = revision;

    Vector3 scale = transform.WorldScale();
    // A plain move keeps the shape. A new shape forces out the object and the falling body that
    // holds the old one, as that body's middle and inertia were worked out from it.
    if (proxy.Stale || !SameBits(scale, proxy.Scale)) {
        TakeOutBodyWith(proxy);
        TakeOut(proxy);
        proxy.Scale = scale;
        proxy.Stale = false;
        // A collider that is flat to nothing on any axis gets no shape and stays out of the world,
        // so neither rays nor bodies meet it until its scale changes again.
        bool hidden = scale.x == 0 || scale.y == 0 || scale.z == 0;
        proxy.Shape = hidden ? nullptr : proxy.Owner.MakeShape(scale);
        proxy.Object.setCollisionShape(proxy.Shape.get());
    }
    if (!proxy.Shape) return;
    proxy.Object.setWorldTransform(PlaceOf(proxy.Owner));
    if (proxy.InWorld) {
        _world.updateSingleAabb(&proxy.Object);
        return;
    }
    // The flags are set only when the object goes in, so a switch between solid and trigger
    // reaches the library after ShapeChanged.
    int flags = btCollisionObject::CF_STATIC_OBJECT;
    if (proxy.Owner.IsTrigger()) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
    proxy.Object.setCollisionFlags(flags);
    // Goes in for rays alone at first. The serial of 0 makes FindBodies look at it in the next
    // step and decide whether it is an obstacle.
    proxy.BodySerial = 0;
    _world.addCollisionObject(&proxy.Object, RaysOnly, 0);
    proxy.InWorld = true;
}

// Returns the length that was really cast, which the hit fractions refer to, or 0 when there was
// no ray to cast.
float PhysicsWorld::Cast(const Ray& ray, float distance, btCollisionWorld::RayResultCallback& callback) {
    SyncColliders();
    Vector3 direction = ray.direction / std::max(Length(ray.direction), std::numeric_limits<float>::min());
    // Written as negations so that NaN ends here too, along with a direction of zero length.
    if (!(Length(direction) > 0.5f) || !(distance > 0)) return 0;

    // The library overflows on very long rays: beyond the furthest corner nothing can be hit.
    btVector3 low, high, from = ToBullet(ray.origin);
    _broadphase.getBroadphaseAabb(low, high);
    // On each axis the further of the two bounds. With bounds from -10 to 10 and a ray from (0,
    // 20, 0) that is (10, 30, 10), so an unlimited ray gets a length of about 33.2 + 1.
    btVector3 reach = (high - from).absolute();
    reach.setMax((low - from).absolute());
    float length = std::min(distance, reach.length() + 1);
    if (!std::isfinite(length)) return 0;
    _world.rayTest(from, from + ToBullet(direction) * length, callback);
    return length;
}

void PhysicsWorld::BodyChanged(Rigidbody& body) {
    // This must come before the body leaves the list, because TakeOut finds the body's own joints
    // by going through _free.
    if (body._free) TakeOut(body);
    std::erase(_free, &body);
    if (body.IsActiveAndEnabled() && !body.Kinematic() && !body.IsEnding()) _free.push_back(&body);
    // Makes FindBodies ask anew for every collider which body it belongs to.
    ++_bodySerial;
}

void PhysicsWorld::JointChanged(FixedJoint& joint, bool active) {
    // Erased first in any case, so a joint is listed once however often it is reported as active.
    std::erase(_joints, &joint);
    if (active) _joints.push_back(&joint);
    // Its bodies go out, and in again with the joints that they have by then.
    for (Rigidbody* body : {joint.GetComponent<Rigidbody>(), joint.ConnectedBody().Get()}) {
        if (body && body->_free) TakeOut(*body);
    }
}

// Expects a body that is in the simulation. Constraints refer to their bodies, so those of this
// body and those that others hold to it go before the body itself. The Rigidbody keeps its place
// in _free and its velocity, with which PutIn starts it again.
void PhysicsWorld::TakeOut(Rigidbody& body) {
    // A joint knows both of its bodies.
    for (Rigidbody* other : _free) {
        if (!other->_free) continue;
        std::erase_if(other->_free->Joints, [&](const auto& joint) {
            bool held =
                &joint->getRigidBodyA() == body._free->Body.get() || &joint->getRigidBodyB() == body._free->Body.get();
            if (held) _world.removeConstraint(joint.get());
            return held;
        });
    }
    _world.removeRigidBody(body._free->Body.get());
    body._free.reset();
}

// Which colliders are obstacles, and which belong to something that falls or does not collide.
void PhysicsWorld::FindBodies() {
    for (ColliderProxy* proxy : _colliders) {
        if (proxy->BodySerial == _bodySerial) continue;
        proxy->BodySerial = _bodySerial;
        proxy->Body = proxy->Owner.GetSceneObject().GetComponentAbove<Rigidbody>();
        if (!proxy->InWorld) continue;
        const Rigidbody* body = proxy->Body.Get();
        // A kinematic body's colliders stand in the way if it collides, and those of an inactive
        // body as if there were none. Under a falling body they are for rays alone, as the
        // compound collides in their stead.
        bool still = !body || !body->IsActiveAndEnabled() || (body->Kinematic() && body->Collides());
        bool obstacle = still && !proxy->Owner.IsTrigger();
        btBroadphaseProxy* entry = proxy->Object.getBroadphaseHandle();
        int group = obstacle ? Obstacle : RaysOnly;
        if (entry->m_collisionFilterGroup == group) continue;
        // Pairs found before would stay.
        _world.removeCollisionObject(&proxy->Object);
        _world.addCollisionObject(&proxy->Object, group, obstacle ? Free : 0);
    }
}

// Builds the library's body from the colliders that FindBodies assigned to this one. The library
// turns a body about its origin, so that is laid into the middle of the parts and all places are
// kept relative to it. Needs synced colliders, whose world places are read here.
void PhysicsWorld::PutIn(Rigidbody& body) {
    const Transform& transform = body.GetTransform();
    btTransform place = PlaceOf(transform);
    btTransform inverse = place.inverse();
    auto made = std::make_unique<FreeBody>();

    float weight = 0;
    for (ColliderProxy* proxy : _colliders) {
        if (!proxy->InWorld || proxy->Body != &body) continue;
        btTransform part = inverse * proxy->Object.getWorldTransform();
        made->Parts.push_back({proxy, part});
        btVector3 low, high;
        proxy->Shape->getAabb(btTransform::getIdentity(), low, high);
        btVector3 size = high - low;
        // The middle is weighted by the volume of the boxes around the shapes: volume 1 at x = 0
        // and volume 3 at x = 4 give x = 3. The lower limit lets flat shapes count a little and
        // keeps the division below from being one by 0.
        float volume = std::max(1e-9f, size.x() * size.y() * size.z());
        made->Middle += part.getOrigin() * volume;
        weight += volume;
    }
    if (weight > 0) made->Middle /= weight;

    auto compound = std::make_unique<btCompoundShape>();
    for (FreeBody::Part& part : made->Parts) {
        part.Place.setOrigin(part.Place.getOrigin() - made->Middle);
        // Triggers remain in Parts, where FindContacts looks for them, but do not make the body
        // collide.
        if (part.Proxy->Owner.IsTrigger()) continue;
        std::shared_ptr<btCollisionShape> piece = part.Proxy->Shape;
        if (piece->isConcave()) piece = HullOf(*piece);
        compound->addChildShape(part.Place, piece.get());
        // The compound holds bare pointers to its children, so Pieces keeps the shapes and hulls
        // alive as long as the body.
        made->Pieces.push_back(std::move(piece));
    }
    if (made->Pieces.empty())
        made->Shape = std::make_unique<btEmptyShape>();
    else
        made->Shape = std::move(compound);

    btVector3 inertia(1, 1, 1);
    // The library takes a mass of 0 for a body that cannot move, hence the lower limit.
    float mass = std::max(1e-4f, body.Mass());
    // An empty shape cannot work out an inertia, so a body without solid colliders gets its mass
    // on every axis. It falls and turns but meets nothing.
    if (made->Pieces.empty())
        inertia *= mass;
    else
        made->Shape->calculateLocalInertia(mass, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, made->Shape.get(), inertia);
    info.m_startWorldTransform = btTransform(place.getRotation(), place * made->Middle);
    info.m_linearDamping = std::clamp(body.Damping(), 0.0f, 1.0f);
    info.m_angularDamping = std::clamp(body.SpinDamping(), 0.0f, 1.0f);
    made->Body = std::make_unique<btRigidBody>(info);
    // Has to be set before the body is added, as adding gives it the world's gravity.
    if (!body.Gravity()) made->Body->setFlags(made->Body->getFlags() | BT_DISABLE_WORLD_GRAVITY);
    _world.addRigidBody(made->Body.get(), Free, body.Collides() ? Obstacle : 0);
    made->Before = info.m_startWorldTransform;
    made->Shown = place;
    made->Revision = transform.Revision();
    body._free = std::move(made);
    // Makes ReadBody hand over velocity and spin, so a body that was taken out and built anew
    // flies on as before.
    body._touched = true;
}

// Called for every joint in each step, after all bodies are in; a joint that is already made
// between the two is left alone.
void PhysicsWorld::Join(FixedJoint& joint) {
    Rigidbody* held = joint.GetComponent<Rigidbody>();
    Rigidbody* other = joint.ConnectedBody().Get(); // without one the joint holds nothing
    if (!held || !other || held == other || !held->_free) return;

    btRigidBody& a = *held->_free->Body;
    btTransform place = a.getWorldTransform();
    std::unique_ptr<btTypedConstraint> made;
    if (other->_free) {
        btRigidBody& b = *other->_free->Body;
        for (const auto& existing : held->_free->Joints) {
            if (&existing->getRigidBodyB() == &b) return;
        }
        // Both frames are the same spot in the world at this moment, so the bodies are held as
        // they stand and not pulled together. With a at x = 0 and b at x = 2, unturned, the frame
        // in b is at x = -2.
        made = std::make_unique<btFixedConstraint>(a, b, btTransform::getIdentity(),
                                                   b.getWorldTransform().inverse() * place);
    } else {
        // The other body does not fall, so this one is held fixed in the world where it stands.
        if (!held->_free->Joints.empty()) return;
        made = std::make_unique<btFixedConstraint>(a, btTypedConstraint::getFixedBody(), btTransform::getIdentity(),
                                                   place);
    }
    _world.addConstraint(made.get(), true);
    held->_free->Joints.push_back(std::move(made));
}

// What code did to the body since the last step.
void PhysicsWorld::ReadBody(Rigidbody& body) {
    FreeBody& free = *body._free;
    const Transform& transform = body.GetTransform();
    if (transform.Revision() != free.Revision) {
        // The transform shows a place between two steps, so code's move is taken as a difference
        // and applied to both. Shown at 2.5 and simulated at 3, a body that code puts at 12.5 goes
        // on from 13. Setting it to the shown place would cost it the way between.
        btTransform change = PlaceOf(transform) * free.Shown.inverse();
        free.Before = change * free.Before;
        free.Body->setWorldTransform(change * free.Body->getWorldTransform());
        free.Body->setInterpolationWorldTransform(free.Body->getWorldTransform());
        free.Revision = transform.Revision();
        free.Body->activate(true);
    }
    if (!body._touched) return;
    body._touched = false;
    free.Body->setLinearVelocity(ToBullet(body._velocity));
    free.Body->setAngularVelocity(ToBullet(body._spin));
    // After the spin, which would overwrite it, and once only: the torque is cleared so that the
    // next change does not apply it again.
    free.Body->applyTorqueImpulse(ToBullet(body._torque));
    body._torque = {};
    free.Body->activate(true);
}

// The order matters: syncing may take bodies out, FindBodies tells PutIn which colliders belong to
// a body, and joints need both bodies in. With nothing falling there is no work, and no trigger is
// looked at either.
void PhysicsWorld::Step() {
    if (_free.empty()) return;
    SyncColliders();
    FindBodies();
    std::stable_sort(_free.begin(), _free.end(), [](const Rigidbody* a, const Rigidbody* b) {
        return DepthOf(&a->GetTransform()) < DepthOf(&b->GetTransform());
    });
    for (Rigidbody* body : _free) {
        if (!body->_free) PutIn(*body);
        ReadBody(*body);
    }
    for (FixedJoint* joint : _joints) Join(*joint);
    for (int32_t i = 0; i < Time::FixedSteps(); ++i) {
        // Kept anew before each step, so after the loop it is the place one step back, from which
        // WriteBack blends. In a frame without a due step both places stay and only the blend
        // moves on.
        for (Rigidbody* body : _free) body->_free->Before = body->_free->Body->getWorldTransform();
        // No substeps: the library advances by exactly this time and does no blending of its own.
        _world.stepSimulation(Time::FixedDelta(), 0);
        FindContacts();
    }
    WriteBack();
    // Handlers come last, as they may destroy or change bodies and colliders that the loops above
    // go through.
    RaiseContacts();
}

// A fast machine draws more frames than there are steps: each shows how far the bodies have come by then.
void PhysicsWorld::WriteBack() {
    const double steps = Time::Exact(TimeKind::Game) / Time::FixedDelta();
    // The part of a step that has passed since the last one: with steps of 0.02, a time of 0.05 is
    // 2.5 steps and gives 0.5. The small addition takes 2.9999999 for 3, so the share is 0 there
    // and not almost 1, which would show the body a step too far on.
    const auto share = static_cast<btScalar>(std::max(0.0, steps - std::floor(steps + 1e-6)));
    for (Rigidbody* body : _free) {
        FreeBody& free = *body->_free;
        if (!free.Body->isActive()) continue; // it has come to rest
        body->_velocity = FromBullet(free.Body->getLinearVelocity());
        body->_spin = FromBullet(free.Body->getAngularVelocity());
        const btTransform& now = free.Body->getWorldTransform();
        btTransform place(free.Before.getRotation().slerp(now.getRotation(), share),
                          free.Before.getOrigin().lerp(now.getOrigin(), share));
        Quaternion rotation = FromBullet(place.getRotation());
        // Goes back from the middle of the parts to the transform's own origin, the reverse of
        // what PutIn did for the start.
        body->GetTransform().SetPositionAndRotation(FromBullet(place * -free.Middle), rotation);
    }
    // Only now: a parent's move counts as one of its children.
    for (Rigidbody* body : _free) {
        // ReadBody compares with these in the next step. Taken in the loop above, they would make
        // a child moved along by its parent look as if code had moved it.
        body->_free->Shown = PlaceOf(body->GetTransform());
        body->_free->Revision = body->GetTransform().Revision();
    }
}

// The colliders of falling bodies against all around them, where one of the two is a trigger that somebody listens to.
void PhysicsWorld::FindContacts() {
    struct Touch : btCollisionWorld::ContactResultCallback {
        bool touches = false;
        btScalar addSingleResult(btManifoldPoint&, const btCollisionObjectWrapper*, int, int,
                                 const btCollisionObjectWrapper*, int, int) override {
            touches = true;
            return 0;
        }
    };
    struct Nearby : btBroadphaseAabbCallback {
        std::vector<ColliderProxy*> found;
        bool process(const btBroadphaseProxy* entry) override {
            auto* object = static_cast<btCollisionObject*>(entry->m_clientObject);
            if (auto* proxy = static_cast<ColliderProxy*>(object->getUserPointer())) found.push_back(proxy);
            return true;
        }
    };
    _touchingNow.clear();
    Nearby nearby;
    for (Rigidbody* body : _free) {
        if (!body->Collides()) continue;
        for (const FreeBody::Part& part : body->_free->Parts) {
            btCollisionObject& object = part.Proxy->Object;
            // The transforms are not written until all steps are done, so the collider's own
            // object is brought to where the body is after this step.
            object.setWorldTransform(body->_free->Body->getWorldTransform() * part.Place);
            _world.updateSingleAabb(&object);
            btVector3 low, high;
            object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
            nearby.found.clear();
            _broadphase.aabbTest(low, high, nearby);
            for (ColliderProxy* other : nearby.found) {
                // Passes over colliders of falling bodies, those of this very body included.
                if (other->Body && other->Body->_free) continue;
                Collider &mine = part.Proxy->Owner, &theirs = other->Owner;
                if (mine.IsTrigger() == theirs.IsTrigger()) continue;
                Contact contact = mine.IsTrigger() ? Contact{&mine, &theirs} : Contact{&theirs, &mine};
                // Spares the exact test when nobody listens. Such a touch is not remembered
                // either, so a handler added during it still gets it as a new contact.
                if (!contact.Trigger->TriggerEntered.HasHandlers()) continue;
                Touch touch;
                // A body at rest does not quite touch its ground.
                touch.m_closestDistanceThreshold = 0.02f;
                _world.contactPairTest(&object, &other->Object, touch);
                if (touch.touches) _touchingNow.push_back(contact);
            }
        }
    }
    for (const Contact& contact : _touchingNow) {
        // Only touches that the step before did not have count as entered; one that ends and
        // starts again is reported again. Several steps in a frame gather their entries in
        // _entered.
        if (std::find(_touching.begin(), _touching.end(), contact) == _touching.end()) {
            _entered.push_back({contact.Trigger, contact.Other});
        }
    }
    std::swap(_touching, _touchingNow);
}

void PhysicsWorld::RaiseContacts() {
    // The list is taken away first, so that handlers cannot change it while it is gone through.
    auto entered = std::exchange(_entered, {});
    for (const auto& [trigger, other] : entered) {
        // Asked for each contact anew, as the handler of an earlier one may have destroyed or
        // disabled either collider.
        if (!trigger || !other || !trigger->IsActiveAndEnabled() || !other->IsActiveAndEnabled()) continue;
        // Keeps the trigger alive while its own handlers run, even if one of them destroys it.
        Ref<Collider> kept = trigger.Lock();
        try {
            // An exception is logged with the trigger it came from, and the remaining contacts are
            // still raised.
            kept->TriggerEntered(*other.Get());
        } catch (...) {
            Log::Write(std::current_exception(), kept.get());
        }
    }
}

} // namespace orvanta
