/*
 * Draws the latest values as a line that fills the height of its rectangle. AddPoint stores a
 * value, and UpdateLine has Normalize turn the row into positions for the renderer. Normalize also
 * sets the texts and marks of the extremes.
 */
#include "ui/controls/Graph.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/graphics/UILineRenderer.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<Graph> registered;

Graph::~Graph() = default;

void Graph::OnCreate() {
    _lineRenderer = GetComponent<UILineRenderer>();
}

void Graph::AddPoint(float value) {
    if (!_lineRenderer) _lineRenderer = GetComponent<UILineRenderer>();
    if (!_lineRenderer) return;
    // The oldest value makes room, so the line moves left once maxPoints is reached.
    if (int32_t(_queue.size()) >= maxPoints && !_queue.empty()) _queue.erase(_queue.begin());
    _queue.push_back(value);
    UpdateLine();
    if (currentPointText) currentPointText->SetText(Format("Current: {0:F1}", value));
}

void Graph::UpdateLine() {
    if (_lineRenderer) _lineRenderer->UpdatePoints(Normalize(_queue));
}

// The lowest value lands at 0 and the highest at full height. With 2, 4 and 8 in a height of 75,
// bottomShare is 0.25 and factor 100, which gives 0, 25 and 75. Equal values have range 0 and all
// lie at 0.
std::vector<Vector2> Graph::Normalize(std::span<const float> points) {
    std::vector<Vector2> places;
    if (points.empty()) return places;
    const auto lowest = std::ranges::min_element(points), highest = std::ranges::max_element(points);
    const float top = std::max(*highest, 0.0f);
    // Values that are all zero or less have no scale: a flat line.
    const float bottomShare = top > 0 ? *lowest / top : 0, range = 1 - bottomShare;
    const Rect area = Rectangle().LocalRect();
    const float factor = range == 0 ? area.height : area.height / range;
    for (size_t i = 0; i < points.size(); ++i)
        places.push_back(
            {area.width / float(maxPoints) * float(i), top > 0 ? (points[i] / top - bottomShare) * factor : 0});
    if (minPointText) minPointText->SetText(Format("Min: {0:F1}", *lowest));
    if (maxPointText) maxPointText->SetText(Format("Max: {0:F1}", *highest));
    if (minMarker) minMarker->Rectangle().SetAnchoredPosition(places[lowest - points.begin()]);
    if (maxMarker) maxMarker->Rectangle().SetAnchoredPosition(places[highest - points.begin()]);
    return places;
}

} // namespace orvanta
