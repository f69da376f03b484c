#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Image;
class UILineRenderer;
class ZoText;

class Graph : public UiBehaviour {
public:
    ~Graph() override;
    void OnCreate() override;
    int32_t maxPoints = 50;
    Handle<ZoText> minPointText, maxPointText, currentPointText;
    Handle<Image> maxMarker, minMarker;

    void AddPoint(float value);
    void UpdateLine();
    // It also places the marks.
    std::vector<Vector2> Normalize(std::span<const float> points);
    void Clear() { _queue.clear(); }

private:
    Handle<UILineRenderer> _lineRenderer;
    std::vector<float> _queue;
    BOOST_DESCRIBE_CLASS(Graph, (UiBehaviour),
                         (maxPoints, minPointText, maxPointText, currentPointText, maxMarker, minMarker), (), ())
};

} // namespace orvanta
