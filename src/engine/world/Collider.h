/*
 * Gives each kind of collider its sizes and a way to build a Bullet shape from them. The base
 * class deals with taking part in the physics world and with triggers, while a subclass supplies
 * MakeShape, LocalBounds and, if it can lie off centre, Center. PhysicsWorld is a friend so that
 * it can reach the private proxy.
 */
#pragma once
// Shapes that rays and falling bodies hit. Their sizes are in the units of their transform.
#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

class btCollisionShape;

namespace orvanta {

class Mesh;
struct ColliderProxy;

class Collider : public Component {
public:
    // Constructor and destructor are defined in the source file, where ColliderProxy can be
    // complete; unique_ptr needs that to destroy it, and a constructor may have to do so as well.
    Collider();
    ~Collider() override;

    bool IsTrigger() const { return _isTrigger; }
    void SetIsTrigger(bool trigger);
    Event<Collider&> TriggerEntered; // on a trigger: the other collider
    // Worked out anew from the transform on each call, not cached.
    Bounds WorldBounds() const;

    void EngineSwitched(bool on) override;

    // For the physics world: the shape at this scale, or none when it has no extent; and where its middle lies.
    virtual std::shared_ptr<btCollisionShape> MakeShape(const Vector3& scale) const = 0;
    // Kept apart from the shape, as Bullet's box, sphere and capsule are centred on their own
    // origin. A mesh carries its offset in its points and leaves this at zero.
    virtual Vector3 Center() const { return {}; }
    virtual Bounds LocalBounds() const = 0;

protected:
    // To be called by a subclass after a change that makes MakeShape answer differently; the
    // setters here are what tells the world.
    void ShapeChanged();

private:
    BOOST_DESCRIBE_CLASS(Collider, (Component), (IsTrigger, SetIsTrigger), (), ())
    friend class PhysicsWorld;
    bool _isTrigger = false;
    std::unique_ptr<ColliderProxy> _proxy; // while it takes part
};

class BoxCollider : public Collider {
public:
    ~BoxCollider() override;
    Vector3 Center() const override { return _center; }
    void SetCenter(const Vector3& center);
    const Vector3& Size() const { return _size; }
    void SetSize(const Vector3& size);
    std::shared_ptr<btCollisionShape> MakeShape(const Vector3& scale) const override;
    Bounds LocalBounds() const override;

private:
    BOOST_DESCRIBE_CLASS(BoxCollider, (Collider), (Center, SetCenter, Size, SetSize), (), ())
    Vector3 _center, _size{1, 1, 1};
};

class SphereCollider : public Collider {
public:
    ~SphereCollider() override;
    Vector3 Center() const override { return _center; }
    void SetCenter(const Vector3& center);
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    std::shared_ptr<btCollisionShape> MakeShape(const Vector3& scale) const override;
    Bounds LocalBounds() const override;

private:
    BOOST_DESCRIBE_CLASS(SphereCollider, (Collider), (Center, SetCenter, Radius, SetRadius), (), ())
    Vector3 _center;
    float _radius = 0.5f;
};

class CapsuleCollider : public Collider {
public:
    ~CapsuleCollider() override;
    Vector3 Center() const override { return _center; }
    void SetCenter(const Vector3& center);
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    float Height() const { return _height; } // caps included
    void SetHeight(float height);
    int32_t Axis() const { return _axis; } // 0 x, 1 y, 2 z
    void SetAxis(int32_t axis);
    std::shared_ptr<btCollisionShape> MakeShape(const Vector3& scale) const override;
    Bounds LocalBounds() const override;

private:
    BOOST_DESCRIBE_CLASS(CapsuleCollider, (Collider),
                         (Center, SetCenter, Radius, SetRadius, Height, SetHeight, Axis, SetAxis), (), ())
    Vector3 _center;
    // These defaults make a ball: two caps of 0.5 use up the whole height of 1.
    float _radius = 0.5f, _height = 1;
    int32_t _axis = 1;
};

class MeshCollider : public Collider {
public:
    ~MeshCollider() override;
    Handle<Mesh> SharedMesh() const { return _mesh; }
    void SetSharedMesh(Handle<Mesh> mesh);
    std::shared_ptr<btCollisionShape> MakeShape(const Vector3& scale) const override;
    Bounds LocalBounds() const override;

private:
    BOOST_DESCRIBE_CLASS(MeshCollider, (Collider), (SharedMesh, SetSharedMesh), (), ())
    Handle<Mesh> _mesh;
};

} // namespace orvanta
