/*
 * Evaluates a chain of cubic Bezier segments. Sample picks the segment from the whole part of t
 * and turns its two nodes into four control points, from which come the place and the direction;
 * Length walks the same curves in short chords. Results are in the spline's own space except from
 * SampleInWorld.
 */
#include "engine/motion/Spline.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<Spline> registered;

namespace {

using Points = std::array<Vector3, 4>; // start, its handle, the end's handle, end

// A node stores only its outgoing handle; the incoming one is its mirror image, which keeps the
// path smooth there. A node at z = 3 with Direction at z = 4 is reached by way of z = 2.
Points PointsOf(const SplineNode& from, const SplineNode& to) {
    return {from.Position, from.Direction, to.Position * 2 - to.Direction, to.Position};
}

Vector3 PointAt(const Points& p, float u) {
    // The nodes are met exactly.
    if (u <= 0) return p[0];
    if (u >= 1) return p[3];
    float v = 1 - u;
    return p[0] * (v * v * v) + p[1] * (3 * v * v * u) + p[2] * (3 * v * u * u) + p[3] * (u * u * u);
}

// The curve's derivative without its factor of 3, as only the direction counts.
Vector3 DirectionAt(const Points& p, float u) {
    float v = 1 - u;
    Vector3 way = (p[1] - p[0]) * (v * v) + (p[2] - p[1]) * (2 * v * u) + (p[3] - p[2]) * (u * u);
    if (Length(way) > 1e-5f) return way;
    // A handle lies on its node: towards the next point that differs.
    for (int i : {1, 2, 3}) {
        // The first half looks from the start to later points, the second from earlier points to
        // the end.
        way = u < 0.5f ? p[i] - p[0] : p[3] - p[3 - i];
        if (Length(way) > 1e-5f) return way;
    }
    // All four points coincide.
    return {0, 0, 1};
}

} // namespace

Spline::~Spline() = default;

void Spline::SetNodePosition(int32_t index, const Vector3& position) {
    if (index < 0 || index >= int32_t(_nodes.size())) return;
    SplineNode& node = _nodes[index];
    node.Direction += position - node.Position;
    node.Position = position;
}

SplineSample Spline::Sample(float t) const {
    if (_nodes.empty()) return {};
    if (_nodes.size() == 1) return {_nodes[0].Position, {}};
    float last = float(_nodes.size() - 1);
    // A NaN becomes 0 here as well.
    t = t > 0 ? std::min(t, last) : 0;
    // The last node belongs to the segment before it: with three nodes, t = 2 gives segment 1 and
    // u = 1.
    size_t segment = std::min(size_t(t), _nodes.size() - 2);
    float u = t - float(segment);
    const SplineNode &from = _nodes[segment], &to = _nodes[segment + 1];

    Points points = PointsOf(from, to);
    Quaternion along = LookRotation(DirectionAt(points, u), from.Up + (to.Up - from.Up) * u);
    float roll = from.Roll + (to.Roll - from.Roll) * u;
    // Applied on the right, the roll turns about the path's own forward axis.
    return {PointAt(points, u), roll == 0 ? along : along * AngleAxis(roll, {0, 0, 1})};
}

SplineSample Spline::SampleInWorld(float t) const {
    const SplineSample own = Sample(t);
    return {GetTransform().ToWorldPoint(own.Location), GetTransform().Rotation() * own.Rotation};
}

float Spline::Length() const {
    constexpr int32_t chords = 64; // of each segment
    float length = 0;
    for (size_t i = 1; i < _nodes.size(); ++i) {
        Points points = PointsOf(_nodes[i - 1], _nodes[i]);
        Vector3 from = points[0];
        for (int32_t chord = 1; chord <= chords; ++chord) {
            Vector3 to = PointAt(points, float(chord) / chords);
            // Qualified, because the member of the same name hides the free function.
            length += orvanta::Length(to - from);
            from = to;
        }
    }
    return length;
}

} // namespace orvanta
