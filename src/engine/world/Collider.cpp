/*
 * Turns colliders into Bullet shapes and keeps the physics world told of them. Switching a
 * component on or off adds or removes it there, and a setter stores its value first and then calls
 * ShapeChanged, so that the world can ask for a shape that fits. LocalBounds answers in the units
 * of the transform, and WorldBounds turns that into a box along the world axes. Mesh colliders
 * share one search tree per mesh.
 */
#include "engine/world/Collider.h"

#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"
#include "engine/world/PhysicsWorld.h"

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>

namespace orvanta {

static const Registered<Collider> registered;
static const Registered<BoxCollider> registeredBox;
static const Registered<SphereCollider> registeredSphere;
static const Registered<CapsuleCollider> registeredCapsule;
static const Registered<MeshCollider> registeredMesh;

namespace {

Vector3 Absolute(const Vector3& v) {
    return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}
float Largest(const Vector3& v) {
    return std::max({v.x, v.y, v.z});
}

// The triangles of a mesh with their search tree, shared by all colliders that use the mesh.
struct MeshTree {
    // Bullet keeps raw pointers into Points and Indices, and Shape points at Triangles, so none of
    // these may be resized or moved once the constructor is done.
    std::vector<Vector3> Points;
    std::vector<int32_t> Indices;
    btTriangleIndexVertexArray Triangles;
    std::unique_ptr<btBvhTriangleMeshShape> Shape;

    explicit MeshTree(const Mesh& mesh) {
        Points.assign(mesh.Positions().begin(), mesh.Positions().end());
        for (int32_t part = 0; part < mesh.SubMeshCount(); ++part) {
            auto indices = mesh.Triangles(part);
            Indices.insert(Indices.end(), indices.begin(), indices.end());
        }
        // With no full triangle Shape stays null, which MeshCollider::MakeShape passes on as no
        // shape.
        if (Points.empty() || Indices.size() < 3) return;
        btIndexedMesh part;
        part.m_numTriangles = int(Indices.size() / 3);
        part.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(Indices.data());
        part.m_triangleIndexStride = 3 * sizeof(int32_t);
        part.m_numVertices = int(Points.size());
        part.m_vertexBase = reinterpret_cast<const unsigned char*>(Points.data());
        part.m_vertexStride = sizeof(Vector3);
        Triangles.addIndexedMesh(part, PHY_INTEGER);
        Shape = std::make_unique<btBvhTriangleMeshShape>(&Triangles, true);
    }
    bool IsOf(const Mesh& mesh) const {
        auto points = mesh.Positions();
        return std::equal(points.begin(), points.end(), Points.begin(), Points.end(),
                          [](const Vector3& a, const Vector3& b) { return SameBits(a, b); });
    }
};

std::shared_ptr<MeshTree> TreeOf(const Mesh& mesh) {
    // Weak entries let a tree die with the last shape that uses it; the map only finds those still
    // alive.
    static std::unordered_map<int32_t, std::weak_ptr<MeshTree>> known;
    std::weak_ptr<MeshTree>& entry = known[mesh.InstanceId()];
    std::shared_ptr<MeshTree> tree = entry.lock();
    if (!tree || !tree->IsOf(mesh)) {
        std::erase_if(known, [](const auto& other) { return other.second.expired(); });
        tree = std::make_shared<MeshTree>(mesh);
        // Looked up again rather than through entry, as the clean-up above may have erased that
        // very element and left the reference dangling.
        known[mesh.InstanceId()] = tree;
    }
    return tree;
}

struct ScaledMesh : btScaledBvhTriangleMeshShape {
    // The Bullet base holds a bare pointer to the shape in the tree; this share keeps it alive as
    // long as the scaled shape.
    std::shared_ptr<MeshTree> tree;
    ScaledMesh(std::shared_ptr<MeshTree> source, const Vector3& scale)
        : btScaledBvhTriangleMeshShape(source->Shape.get(), ToBullet(scale))
        , tree(std::move(source)) {}
};

} // namespace

Collider::Collider() = default;
Collider::~Collider() {
    // The derived part is already gone here, so Remove must not call MakeShape or LocalBounds on
    // this collider.
    PhysicsWorld::Get().Remove(*this);
}

void Collider::EngineSwitched(bool on) {
    if (on)
        PhysicsWorld::Get().Add(*this);
    else
        PhysicsWorld::Get().Remove(*this);
}

void Collider::ShapeChanged() {
    PhysicsWorld::Get().ShapeChanged(*this);
}

void Collider::SetIsTrigger(bool trigger) {
    if (_isTrigger == trigger) return;
    _isTrigger = trigger;
    ShapeChanged();
}

Bounds Collider::WorldBounds() const {
    Bounds local = LocalBounds();
    const Transform& transform = GetTransform();
    // Each half axis is turned on its own and the absolute results are summed. Half sizes (2, 1,
    // 1) turned a quarter about y give (0, 0, 2) + (0, 1, 0) + (1, 0, 0) = (1, 1, 2).
    Vector3 x = Absolute(transform.ToWorldVector({local.extents.x, 0, 0}));
    Vector3 y = Absolute(transform.ToWorldVector({0, local.extents.y, 0}));
    Vector3 z = Absolute(transform.ToWorldVector({0, 0, local.extents.z}));
    return {transform.ToWorldPoint(local.center), x + y + z};
}

BoxCollider::~BoxCollider() = default;

void BoxCollider::SetCenter(const Vector3& center) {
    _center = center;
    ShapeChanged();
}

void BoxCollider::SetSize(const Vector3& size) {
    _size = size;
    ShapeChanged();
}

std::shared_ptr<btCollisionShape> BoxCollider::MakeShape(const Vector3& scale) const {
    // Negative sizes and scales are folded to positive: (2, 0, -4) at scale 1 becomes half sizes
    // (1, 0, 2) before the floor below.
    btVector3 half = ToBullet(Absolute(Scaled(_size, scale)) * 0.5f);
    // A flat one can still be tapped.
    half.setMax(btVector3(1e-4f, 1e-4f, 1e-4f));
    return std::make_shared<btBoxShape>(half);
}

Bounds BoxCollider::LocalBounds() const {
    return {_center, Absolute(_size) * 0.5f};
}

SphereCollider::~SphereCollider() = default;

void SphereCollider::SetCenter(const Vector3& center) {
    _center = center;
    ShapeChanged();
}

void SphereCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}

std::shared_ptr<btCollisionShape> SphereCollider::MakeShape(const Vector3& scale) const {
    // A ball cannot be stretched, so the largest scale counts: radius 0.5 at (1, -3, 2) gives 1.5.
    float radius = std::abs(_radius) * Largest(Absolute(scale));
    return radius > 0 ? std::make_shared<btSphereShape>(radius) : nullptr;
}

Bounds SphereCollider::LocalBounds() const {
    return {_center, Vector3{_radius, _radius, _radius}};
}

CapsuleCollider::~CapsuleCollider() = default;

void CapsuleCollider::SetCenter(const Vector3& center) {
    _center = center;
    ShapeChanged();
}

void CapsuleCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}

void CapsuleCollider::SetHeight(float height) {
    _height = height;
    ShapeChanged();
}

void CapsuleCollider::SetAxis(int32_t axis) {
    _axis = std::clamp(axis, 0, 2);
    ShapeChanged();
}

std::shared_ptr<btCollisionShape> CapsuleCollider::MakeShape(const Vector3& scale) const {
    Vector3 size = Absolute(scale);
    float along = _axis == 0 ? size.x : _axis == 1 ? size.y : size.z;
    float across = _axis == 0   ? std::max(size.y, size.z)
                   : _axis == 1 ? std::max(size.x, size.z)
                                : std::max(size.x, size.y);
    float radius = std::abs(_radius) * across;
    // Bullet wants the length between the centres of the caps, not the full height. Radius 0.5 and
    // height 3 along y at scale (2, 1, 1) give radius 1 and 3 - 2 = 1 between them; a height below
    // two radii leaves 0, a ball.
    float middle = std::max(0.0f, std::abs(_height) * along - 2 * radius);
    if (radius <= 0) return nullptr;
    if (_axis == 0) return std::make_shared<btCapsuleShapeX>(radius, middle);
    if (_axis == 1) return std::make_shared<btCapsuleShape>(radius, middle);
    return std::make_shared<btCapsuleShapeZ>(radius, middle);
}

Bounds CapsuleCollider::LocalBounds() const {
    // The caps reach out by the radius even when the height is smaller than two radii.
    float half = std::max(_height * 0.5f, _radius);
    return {_center, Vector3{_axis == 0 ? half : _radius, _axis == 1 ? half : _radius, _axis == 2 ? half : _radius}};
}

MeshCollider::~MeshCollider() = default;

void MeshCollider::SetSharedMesh(Handle<Mesh> mesh) {
    // The mesh is taken anew even when it is the same one, as its points may have changed.
    _mesh = mesh;
    ShapeChanged();
}

std::shared_ptr<btCollisionShape> MeshCollider::MakeShape(const Vector3& scale) const {
    if (!_mesh) return nullptr;
    std::shared_ptr<MeshTree> tree = TreeOf(*_mesh.Get());
    return tree->Shape ? std::make_shared<ScaledMesh>(tree, scale) : nullptr;
}

Bounds MeshCollider::LocalBounds() const {
    return _mesh ? _mesh->LocalBounds() : Bounds{};
}

} // namespace orvanta
