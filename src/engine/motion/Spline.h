#pragma once
// A path through space: a chain of cubic Bezier segments, in the space of its transform.
#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

struct SplineNode {
    Vector3 Position, Direction; // Direction is a point, not an offset
    Vector3 Up{0, 1, 0};
    float Roll = 0; // degrees about the path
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

    std::vector<SplineNode>& Nodes() { return _nodes; } // may be changed at any time
    const std::vector<SplineNode>& GetNodes() const { return _nodes; }
    void SetNodes(std::vector<SplineNode> nodes) { _nodes = std::move(nodes); }
    void SetNodePosition(int32_t index, const Vector3& position); // Direction moves along
    SplineSample Sample(float t) const;                           // 0 .. node count - 1
    SplineSample SampleInWorld(float t) const;
    float Length() const;

private:
    BOOST_DESCRIBE_CLASS(Spline, (Component), (GetNodes, SetNodes), (), ())
    std::vector<SplineNode> _nodes;
};

} // namespace orvanta
