/*
 * Keeps a row of recent values and shows it as a line, scaled to the element's own rectangle. The
 * renderer is expected on the same object; without it AddPoint stores nothing.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Image;
class UILineRenderer;
class ZoText;

class Graph : public UiBehaviour { // a line over the latest values
public:
    ~Graph() override;
    void OnCreate() override;
    int32_t maxPoints = 50;
    Handle<ZoText> minPointText, maxPointText, currentPointText;
    Handle<Image> maxMarker, minMarker;

    void AddPoint(float value);
    void UpdateLine();
    std::vector<Vector2> Normalize(std::span<const float> points); // also places the marks
    // Forgets the values only; the next AddPoint or UpdateLine redraws the line.
    void Clear() { _queue.clear(); }

private:
    Handle<UILineRenderer> _lineRenderer;
    std::vector<float> _queue;
    BOOST_DESCRIBE_CLASS(Graph, (UiBehaviour),
                         (maxPoints, minPointText, maxPointText, currentPointText, maxMarker, minMarker), (), ())
};

} // namespace orvanta
