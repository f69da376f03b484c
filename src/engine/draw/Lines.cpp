/*
 * Turns a row of points into a ribbon mesh for each camera that collects it. Both renderers
 * measure the distance along their points, derive the width from it, let Ribbon::Build fill their
 * own mesh and pass that to CollectMesh. A line gets its points from its setters; a trail records
 * them itself in Step, which also drops the old ones.
 */
#include "engine/draw/Lines.h"

#include "engine/base/Error.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/PlainLook.h"
#include "engine/draw/particles/Ribbon.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static Ref<Mesh> NewRibbon() {
    Ref<Mesh> mesh = New<Mesh>();
    // Collect fills this mesh anew on each call.
    mesh->MarkDynamic();
    return mesh;
}

LineRenderer::LineRenderer() : _ribbon(NewRibbon()) {}
LineRenderer::~LineRenderer() = default;

// A negative count empties the line. A smaller one drops points from the end, and the others keep
// their values.
void LineRenderer::SetPointCount(int32_t count) {
    _points.resize(std::max(count, 0));
}

static void CheckPoint(int32_t index, size_t count) {
    if (index < 0 || index >= static_cast<int32_t>(count))
        throw ArgumentError("index", Format("The line has {0} points and none {1}", count, index));
}

Vector3 LineRenderer::Point(int32_t index) const {
    CheckPoint(index, _points.size());
    return _points[index];
}

void LineRenderer::SetPoint(int32_t index, const Vector3& point) {
    CheckPoint(index, _points.size());
    _points[index] = point;
}

void LineRenderer::SetPoints(std::span<const Vector3> points) {
    _points.assign(points.begin(), points.end());
}

Material* LineRenderer::MissingMaterial() const {
    return PlainLook::Transparent();
}

Bounds LineRenderer::WorldBounds() const {
    if (_points.empty()) return Renderer::WorldBounds();
    BoxBuilder box;
    for (const Vector3& point : _points) box.Add(point);
    Bounds bounds = box.Result();
    if (!_usesWorldSpace) bounds = Matrices::Box(GetTransform().WorldMatrix(), bounds);
    // Widths are in world units and not scaled by the object, so the margin is added after the
    // transform. Widths of 1 and 3 widen the box by 1.5 on each side.
    const float half = std::max(_startWidth, _endWidth) / 2;
    bounds.extents += {half, half, half};
    return bounds;
}

void LineRenderer::Collect(const Camera& camera, DrawList& into) {
    if (_points.size() < 2) return;
    std::vector<RibbonPoint>& points = Ribbon::Room();
    points.clear();
    const Matrix4& own = GetTransform().WorldMatrix();
    float length = 0;
    for (const Vector3& point : _points) {
        // Brought into world space before measuring, so that the object's scale counts in the
        // length.
        const Vector3 place = _usesWorldSpace ? point : TransformPoint(own, point);
        if (!points.empty()) length += Length(place - points.back().Place);
        // U holds the plain distance for now, as the whole length is known only after the last
        // point.
        points.push_back({place, 0, length});
    }
    for (RibbonPoint& point : points) {
        // Points at distances 0, 1 and 4 get a U of 0, 0.25 and 1; widths from 1 to 3 then give 1,
        // 1.5 and 3. If all points coincide the length is 0, and U stays 0 instead of dividing by
        // it.
        point.U = length > 0 ? point.U / length : 0;
        point.Width = Maths::Lerp(_startWidth, _endWidth, point.U);
    }
    Ribbon::Build(*_ribbon, points, camera);
    CollectMesh(camera, *_ribbon, {}, into);
}

TrailRenderer::TrailRenderer() : _ribbon(NewRibbon()) {}

TrailRenderer::~TrailRenderer() {
    DrawWorld::Get().Trails.Remove(*this);
}

void TrailRenderer::EngineSwitched(bool on) {
    Renderer::EngineSwitched(on);
    // Without this, a trail switched on again elsewhere would draw a band from the place where it
    // was switched off.
    Clear();
    if (on)
        DrawWorld::Get().Trails.Add(*this);
    else
        DrawWorld::Get().Trails.Remove(*this);
}

void TrailRenderer::Clear() {
    _spots.clear();
}

Material* TrailRenderer::MissingMaterial() const {
    return PlainLook::Transparent();
}

void TrailRenderer::Step() {
    const float now = Time::Now();
    // With a time of 5, a spot born at 10 is still there at 15 and goes right after.
    std::erase_if(_spots, [&](const Spot& spot) { return now - spot.Born > _time; });
    const Vector3 place = GetTransform().Position();
    // An object at rest adds nothing, so its spots run out until one is left, which is too few for
    // Collect to draw. If that one expires too, the list is empty and the present place starts it
    // again.
    if (_spots.empty() || !SameBits(_spots.back().Place, place)) _spots.push_back({place, now});
}

Bounds TrailRenderer::WorldBounds() const {
    BoxBuilder box;
    // The present place goes in first, so the box has a point even without spots.
    box.Add(GetTransform().Position());
    for (const Spot& spot : _spots) box.Add(spot.Place);
    Bounds bounds = box.Result();
    const float half = std::max(_startWidth, _endWidth) / 2;
    bounds.extents += {half, half, half};
    return bounds;
}

// The newest end is the start: u is 0 there.
void TrailRenderer::Collect(const Camera& camera, DrawList& into) {
    if (_spots.size() < 2) return;
    std::vector<RibbonPoint>& points = Ribbon::Room();
    points.clear();
    float length = 0;
    for (size_t i = _spots.size(); i-- > 0;) {
        if (!points.empty()) length += Length(_spots[i].Place - points.back().Place);
        points.push_back({_spots[i].Place, 0, length});
    }
    for (RibbonPoint& point : points) {
        const float share = length > 0 ? point.U / length : 0;
        point.Width = Maths::Lerp(_startWidth, _endWidth, share);
        // Tile keeps the distance in world units: a trail 4 long runs from 0 to 4 where Stretch
        // runs from 0 to 1.
        if (_textureMode == TextureMode::Stretch) point.U = share;
    }
    Ribbon::Build(*_ribbon, points, camera);
    CollectMesh(camera, *_ribbon, {}, into);
}

BOOST_DESCRIBE_STRUCT(LineRenderer, (Renderer),
                      (StartWidth, SetStartWidth, EndWidth, SetEndWidth, UsesWorldSpace, SetUsesWorldSpace, Points,
                       SetPoints))
BOOST_DESCRIBE_STRUCT(TrailRenderer, (Renderer),
                      (Time, SetTime, GetTextureMode, SetTextureMode, StartWidth, SetStartWidth, EndWidth, SetEndWidth))
static const Registered<LineRenderer> line;
static const Registered<TrailRenderer> trail;

} // namespace orvanta
