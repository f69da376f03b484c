// Where particles are born, and what they run into.
#include "engine/base/tasks/Time.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/particles/ParticleSimulation.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"

namespace orvanta {

// Evenly spread over the unit sphere: equal slices of height hold equal area, so z can be drawn
// evenly. A z of 0.6 gives a ring of radius 0.8. The lower bound of 0 keeps rounding from putting
// a negative number under the root.
static Vector3 OnSphere(ParticleRandom& random) {
    const float z = random.Between(-1, 1), turn = random.Between(0, 2 * Maths::Pi);
    const float radius = std::sqrt(std::max(1 - z * z, 0.0f));
    return {radius * std::cos(turn), radius * std::sin(turn), z};
}

// Chooses a place and a direction in the shape's own space and brings them into the simulation
// space at the end. Draws from the system's generator and not from the particle's seed, so equal
// seeds do not mean equal places.
ParticleSimulation::Birth ParticleSimulation::FindBirth() {
    const ParticleSystem::ShapeSettings& shape = Shape;
    if (shape.Type == ShapeType::MeshRenderer || shape.Type == ShapeType::SkinnedMeshRenderer)
        return FindBirthOnSurface();

    Birth birth{{}, {0, 0, 1}};
    const float turn = _random.Between(0, std::clamp(shape.Arc, 0.0f, 360.0f)) * Maths::ToRadians;
    const Vector3 around{std::cos(turn), std::sin(turn), 0};
    switch (shape.Type) {
    case ShapeType::Sphere:
    case ShapeType::Hemisphere:
        birth.Way = OnSphere(_random);
        // Folds the lower half onto the upper one, which keeps the spread even.
        if (shape.Type == ShapeType::Hemisphere) birth.Way.z = std::abs(birth.Way.z);
        // The cube root fills the volume evenly: half the radius holds an eighth of the volume,
        // and a draw of 0.125 gives just that half.
        birth.Place = birth.Way * (shape.Radius * std::cbrt(_random.Unit()));
        break;
    case ShapeType::Cone: {
        // The square root fills the disc evenly, since a quarter of the area lies within half the
        // radius.
        const float share = std::sqrt(_random.Unit()); // the outer ones lean outwards
        // Kept to 89 degrees because the tangent grows without bound towards 90. At 45 degrees a
        // particle halfway out leans by 0.5, and one on the rim by 1.
        const float lean = std::tan(std::clamp(shape.Angle, 0.0f, 89.0f) * Maths::ToRadians) * share;
        birth.Place = around * (shape.Radius * share);
        birth.Way = Normalized(around * lean + Vector3{0, 0, 1});
        break;
    }
    case ShapeType::Box:
        birth.Place = {_random.Between(-0.5f, 0.5f), _random.Between(-0.5f, 0.5f), _random.Between(-0.5f, 0.5f)};
        break;
    case ShapeType::Circle:
        birth.Place = around * (shape.Radius * std::sqrt(_random.Unit()));
        birth.Way = around;
        break;
    case ShapeType::Line:
        birth.Place = {_random.Between(-shape.Radius, shape.Radius), 0, 0};
        birth.Way = {0, 1, 0};
        break;
    default:
        break;
    }
    // The scale moves the place only; the direction keeps its length, so the start speed does not
    // depend on it.
    birth.Place = Scaled(birth.Place, shape.Scale);
    if (Main.Space == SimulationSpace::Local) return birth;
    // The direction is just rotated, for the same reason: the matrix would bring in the emitter's
    // scale.
    const Quaternion turned = _system.GetTransform().Rotation();
    return {TransformPoint(FromShape(), birth.Place), turned * birth.Way};
}

// On a triangle of the body as it stands now, flying off along its normal.
ParticleSimulation::Birth ParticleSimulation::FindBirthOnSurface() {
    const Renderer* source = Shape.Source.Get();
    const Mesh* mesh = nullptr;
    if (const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(source)) {
        if (!_surface) _surface = New<Mesh>();
        // The exchange stores the present frame and returns the former one, so the body is baked
        // once per frame however many particles are born in it.
        if (std::exchange(_surfaceFrame, orvanta::Time::FrameNumber()) != orvanta::Time::FrameNumber())
            skinned->BakeMesh(*_surface);
        mesh = _surface.get();
    } else if (const MeshFilter* filter = source ? source->GetComponent<MeshFilter>() : nullptr) {
        mesh = filter->GetMesh().Get();
    }
    Birth birth{{}, {0, 0, 1}};
    const auto triangles = mesh && mesh->IsReadable() ? mesh->Triangles() : std::span<const int32_t>();
    // Leads from world space into the simulation space.
    const Matrix4 toSimulation = Main.Space == SimulationSpace::World ? Matrix4() : Inverse(FromShape());
    // With no source, no mesh or an unreadable one, particles start at the emitter itself.
    if (triangles.empty()) return {TransformPoint(toSimulation, _system.GetTransform().Position()), birth.Way};

    // The remainder picks a triangle and the factor 3 finds its first index: of 12 indices, a draw
    // of 7 gives triangle 3, starting at 9. Large and small triangles are equally likely.
    const size_t first = _random.Next() % (triangles.size() / 3) * 3;
    const auto corners = mesh->Positions();
    const Vector3 a = corners[triangles[first]], b = corners[triangles[first + 1]], c = corners[triangles[first + 2]];
    float along = _random.Unit(), across = _random.Unit();
    // Two free shares cover a parallelogram; points in its far half are turned back into the
    // triangle, so 0.8 and 0.6 become 0.2 and 0.4.
    if (along + across > 1) along = 1 - along, across = 1 - across;
    const Matrix4 place = toSimulation * source->GetTransform().WorldMatrix();
    birth.Place = TransformPoint(place, a + (b - a) * along + (c - a) * across);
    // Normals need a matrix of their own, as uneven scale would tilt them off the surface.
    const Vector3 normal = TransformDirection(Matrices::ForNormals(place), Cross(b - a, c - a));
    const float length = Length(normal);
    // A triangle without area has no normal, and the direction then stays at z.
    if (length > 0) birth.Way = normal / length;
    return birth;
}

// Gives world-space centres, with the radius in w. The result is a view of a static list, good
// until the next call. The largest axis sets the radius: 0.5 under scale (1, 3, 2) gives 1.5.
std::span<const Vector4> ParticleSimulation::FindSpheres() const {
    static std::vector<Vector4> spheres;
    spheres.clear();
    for (const SphereCollider* sphere : SceneObject::FindComponents<SphereCollider>(Search::ActiveOnly)) {
        const Transform& place = sphere->GetTransform();
        const Vector3 middle = place.ToWorldPoint(sphere->Center()), scale = place.WorldScale();
        const float factor = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
        spheres.push_back({middle.x, middle.y, middle.z, sphere->Radius() * factor});
    }
    return spheres;
}

void ParticleSimulation::Collide(Particle& particle, std::span<const Vector4> spheres) const {
    const bool isLocal = Main.Space == SimulationSpace::Local;
    const Matrix4 toWorld = ToWorld();
    // Kept up to date by push, so each later plane or sphere tests the place as already corrected.
    Vector3 place = TransformPoint(toWorld, particle.Position);
    // The first argument leads out of the solid.
    auto push = [&](const Vector3& out, float depth) {
        place += out * depth;
        particle.Position = isLocal ? TransformPoint(Inverse(toWorld), place) : place;
        const Quaternion turn = isLocal ? _system.GetTransform().Rotation() : Quaternion();
        const Vector3 velocity = turn * particle.Velocity;
        const float inwards = Dot(velocity, out);
        // Acts only on motion into the solid. With bounce 0.5, a speed of 4 inwards becomes 2
        // outwards, while motion along the surface is unchanged.
        if (inwards < 0) particle.Velocity = Inverse(turn) * (velocity - out * (inwards * (1 + Collision.Bounce)));
        // Charged for each contact: with a lifetime of 5 and a loss of 0.2, every push costs 1
        // second. Age removes the particle once nothing is left.
        particle.RemainingLifetime -= particle.StartLifetime * Collision.LifetimeLoss;
    };
    for (const Handle<Transform>& plane : Collision.Planes) {
        if (!plane) continue;
        const Vector3 up = plane->Up();
        const float height = Dot(place - plane->Position(), up);
        if (height < 0) push(up, -height);
    }
    for (const Vector4& sphere : spheres) {
        const Vector3 way = place - Vector3{sphere.x, sphere.y, sphere.z};
        const float distance = Length(way);
        // At the exact centre there is no way out to choose and no length to divide by.
        if (distance < sphere.w && distance > 0) push(way / distance, sphere.w - distance);
    }
}

} // namespace orvanta
