/*
 * Turns a line of points into a strip with two vertices per point, spread sideways to the view so
 * that it faces the camera. The buffers are static and shared by all calls, so two builds must not
 * run at once.
 */
#include "engine/draw/particles/Ribbon.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Transform.h"

namespace orvanta {

std::vector<RibbonPoint>& Ribbon::Room() {
    static std::vector<RibbonPoint> room;
    return room;
}

void Ribbon::Build(Mesh& into, std::span<const RibbonPoint> points, const Camera& camera) {
    static std::vector<Vector3> positions;
    static std::vector<Vector2> uv;
    static std::vector<int32_t> triangles;
    positions.clear();
    uv.clear();
    triangles.clear();
    const Vector3 eye = camera.GetTransform().Position(), forward = camera.GetTransform().Forward();
    Vector3 side = camera.GetTransform().Up();
    for (size_t i = 0; i < points.size() && points.size() > 1; ++i) {
        // Inner points take the direction between both neighbours, end points that to their single
        // one.
        const Vector3 way = points[std::min(i + 1, points.size() - 1)].Place - points[i > 0 ? i - 1 : 0].Place;
        const Vector3 across = Cross(camera.IsOrthographic() ? forward : points[i].Place - eye, way);
        const float length = Length(across);
        // Otherwise it points at the eye or stands still, and goes on as before.
        if (length > 1e-12f) side = across / length;
        const Vector3 half = side * (points[i].Width / 2);
        positions.push_back(points[i].Place + half);
        positions.push_back(points[i].Place - half);
        uv.push_back({points[i].U, 1});
        uv.push_back({points[i].U, 0});
        const int32_t first = static_cast<int32_t>(i) * 2;
        // Each point after the first adds two triangles back to its predecessor: point 1 gives 0,
        // 2, 1 and 1, 2, 3.
        if (i > 0) triangles.insert(triangles.end(), {first - 2, first, first - 1, first - 1, first, first + 1});
    }
    into.SetPositions(positions);
    into.SetUv(0, uv);
    into.SetTriangles(triangles);
}

} // namespace orvanta
