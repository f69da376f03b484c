/*
 * Turns descriptions of simple bodies into one mesh. Build reads a single record or a list of
 * them, has BuildBody make each body in unit size around the origin, and lets Combine scale, turn,
 * move and merge them. Each body is put together from surfaces: a function from (u, v) to a point
 * is sampled by the builder's AddSurface, which also derives the normals and triangles from it.
 * Such a function must therefore run u to the right and v up as seen from outside, or its surface
 * faces inwards. Finish hands the gathered streams over once all surfaces are in.
 */
#include "engine/draw/MeshShapes.h"

#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/draw/Mesh.h"

namespace orvanta {

enum class BodyKind : int32_t { Box, Sphere, Cylinder, Cone, Plane, Ring };
BOOST_DESCRIBE_ENUM(BodyKind, Box, Sphere, Cylinder, Cone, Plane, Ring)

// Stands around the origin. A ring lies flat; its tube is as high as Size.y, its hole as wide as Hole.
struct BodyRecord {
    BodyKind Shape = BodyKind::Box;
    Vector3 Size{1, 1, 1};
    float Hole = 0.5f, Top = 0; // Top: of a cone, how wide it still is there, as a share
    int32_t Sides = 24;
    Vector3 Position, Rotation; // degrees
    // Written with its namespace because the member takes the type's name within the struct.
    orvanta::Color Color{1, 1, 1, 1};
};
BOOST_DESCRIBE_STRUCT(BodyRecord, (), (Shape, Size, Hole, Top, Sides, Position, Rotation, Color))

namespace {

class BodyBuilder {
public:
    // A grid of quads over (u, v) in 0..1; `place` gives the point. Seen from outside, u runs to the right and v up.
    void AddSurface(int32_t columns, int32_t rows, auto place) {
        // Surfaces share one list of vertices, so the indices of this one start behind those
        // already there.
        const int32_t first = static_cast<int32_t>(_positions.size());
        for (int32_t row = 0; row <= rows; ++row)
            for (int32_t column = 0; column <= columns; ++column) {
                // Both ends of a row get a vertex. Where a surface closes on itself they lie at
                // the same point but have u = 0 and u = 1, so the picture does not run backwards
                // over the last quad.
                const float u = static_cast<float>(column) / columns, v = static_cast<float>(row) / rows;
                _positions.push_back(place(u, v));
                _normals.push_back(NormalAt(u, v, place));
                _uv.push_back({u, v});
            }
        for (int32_t row = 0; row < rows; ++row)
            for (int32_t column = 0; column < columns; ++column) {
                // With 2 columns, the quad at corner 0 has 3 above it and gives the triangles 0,
                // 3, 4 and 0, 4, 1, clockwise from outside.
                const int32_t corner = first + row * (columns + 1) + column, above = corner + columns + 1;
                for (int32_t index : {corner, above, above + 1, corner, above + 1, corner + 1})
                    _triangles.push_back(index);
            }
    }

    void Finish(Mesh& into, const Color& color) const {
        into.Clear();
        into.SetPositions(_positions);
        into.SetNormals(_normals);
        into.SetUv(0, _uv);
        into.SetColors(std::vector<Color>(_positions.size(), color));
        into.SetTriangles(_triangles);
    }

private:
    // Takes the slopes along u and v from two nearby points each, so `place` must also bear a u
    // slightly outside 0..1. Where the surface has no area the normal points up.
    static Vector3 NormalAt(float u, float v, auto place) {
        constexpr float Step = 1e-3f;
        const float v0 = std::clamp(v, Step * 2, 1 - Step * 2); // beside the poles, where rows shrink to a point
        const Vector3 right = place(u + Step, v0) - place(u - Step, v0), up = place(u, v0 + Step) - place(u, v0 - Step);
        const Vector3 normal = Cross(up, right);
        const float length = Length(normal);
        return length > 0 ? normal / length : Vector3{0, 1, 0};
    }

    std::vector<Vector3> _positions, _normals;
    std::vector<Vector2> _uv;
    std::vector<int32_t> _triangles;
};

Vector3 Around(float turn, float radius, float height) {
    // From the front, which looks along +z, a turn of 0 is at the left (-radius), 0.25 is nearest
    // and 0.5 is at the right.
    const float angle = turn * 2 * Maths::Pi; // to the right, seen from outside
    return {std::cos(angle) * -radius, height, std::sin(angle) * -radius};
}

void AddBox(BodyBuilder& builder) {
    // The front side at z = -0.5 is turned to the six directions. No side shares vertices with
    // another, which keeps the edges hard.
    for (const Vector3& turn : {Vector3{}, {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {-90, 0, 0}}) {
        const Quaternion side = FromEuler(turn);
        builder.AddSurface(1, 1, [side](float u, float v) { return side * Vector3{u - 0.5f, v - 0.5f, -0.5f}; });
    }
}

// Between two circles, closed by lids.
void AddTube(BodyBuilder& builder, float top, int32_t sides) {
    builder.AddSurface(sides, 1,
                       [top](float u, float v) { return Around(u, Maths::Lerp(0.5f, top / 2, v), v - 0.5f); });
    // The lower lid runs from the middle to the rim and the upper one from the rim to the middle;
    // that makes one face down and the other up. A cone with a point needs no upper lid.
    builder.AddSurface(sides, 1, [](float u, float v) { return Around(u, 0.5f * v, -0.5f); });
    if (top > 0) builder.AddSurface(sides, 1, [top](float u, float v) { return Around(u, top / 2 * (1 - v), 0.5f); });
}

void AddRing(BodyBuilder& builder, float hole, int32_t sides) {
    // A hole of 0.5 gives an inner radius of 0.25. The limit of 0.99 keeps some thickness between
    // the walls.
    const float inner = std::clamp(hole, 0.0f, 0.99f) / 2, outer = 0.5f;
    auto add = [&](float fromRadius, float fromHeight, float toRadius, float toHeight) {
        builder.AddSurface(sides, 1, [=](float u, float v) {
            return Around(u, Maths::Lerp(fromRadius, toRadius, v), Maths::Lerp(fromHeight, toHeight, v));
        });
    };
    // Outer wall, top, inner wall, bottom: going round the profile in one direction keeps each of
    // them facing outwards.
    add(outer, -0.5f, outer, 0.5f);
    add(outer, 0.5f, inner, 0.5f);
    add(inner, 0.5f, inner, -0.5f);
    add(inner, -0.5f, outer, -0.5f);
}

void BuildBody(const BodyRecord& body, Mesh& into) {
    BodyBuilder builder;
    const int32_t sides = std::clamp(body.Sides, 3, 256);
    switch (body.Shape) {
    case BodyKind::Box:
        AddBox(builder);
        break;
    case BodyKind::Sphere:
        // Half as many rows as sides, since they cover half a turn: 24 sides give 12 rows. With 3
        // sides it would be 1, which is flat, hence at least 2.
        builder.AddSurface(sides, std::max(sides / 2, 2), [](float u, float v) {
            const float rise = (v - 0.5f) * Maths::Pi;
            return Around(u, std::cos(rise) / 2, std::sin(rise) / 2);
        });
        break;
    case BodyKind::Cylinder:
        AddTube(builder, 1, sides);
        break;
    case BodyKind::Cone:
        AddTube(builder, std::clamp(body.Top, 0.0f, 1.0f), sides);
        break;
    case BodyKind::Plane:
        builder.AddSurface(1, 1, [](float u, float v) { return Vector3{u - 0.5f, 0, v - 0.5f}; });
        break;
    case BodyKind::Ring:
        AddRing(builder, body.Hole, sides);
        break;
    }
    builder.Finish(into, body.Color);
}

} // namespace

void MeshShapes::Build(const Dictionary& from, Mesh& into) {
    std::vector<BodyRecord> bodies(1);
    if (const Value* list = from.Find("Shapes"))
        ReadField(*list, bodies);
    else
        ReadFields(from, bodies[0]);
    // Holds the meshes until Combine has read them.
    std::vector<Ref<Mesh>> meshes;
    std::vector<MeshPart> parts;
    for (const BodyRecord& body : bodies) {
        meshes.push_back(New<Mesh>());
        BuildBody(body, *meshes.back());
        parts.push_back({meshes.back(), Placement(body.Position, FromEuler(body.Rotation), body.Size)});
    }
    into.Combine(parts);
}

} // namespace orvanta
