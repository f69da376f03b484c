#pragma once
// A path through space: a chain of cubic Bezier segments, in the space of its transform.
#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

struct SplineNode {
    // Direction is a point, not an offset.
    Vector3 Position, Direction;
    Vector3 Up{0, 1, 0};
    // Counts degrees about the path.
    float Roll = 0;
    Vector2 Scale{1, 1};
};
BOOST_DESCRIBE_STRUCT(SplineNode, (), (Position, Direction, Up, Roll, Scale))

struct SplineSample {
    Vector3 Location;
    Quaternion Rotation;
};

class Spline : public Component {
public:
    ~Spline() override;

    // May be changed at any time.
    std::vector<SplineNode>& Nodes() { return _nodes; }
    const std::vector<SplineNode>& GetNodes() const { return _nodes; }
    void SetNodes(std::vector<SplineNode> nodes) { _nodes = std::move(nodes); }
    // Direction moves along.
    void SetNodePosition(int32_t index, const Vector3& position);
    // Takes 0 to the node count less 1.
    SplineSample Sample(float t) const;
    SplineSample SampleInWorld(float t) const;
    float Length() const;

private:
    BOOST_DESCRIBE_CLASS(Spline, (Component), (GetNodes, SetNodes), (), ())
    std::vector<SplineNode> _nodes;
};

} // namespace orvanta
