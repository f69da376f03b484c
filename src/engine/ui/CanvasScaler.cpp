/*
 * Works out the scale of a canvas and has the canvas on the same object fill its view again when
 * the mode or the reference changes.
 */
#include "engine/ui/CanvasScaler.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"

namespace orvanta {

static const Registered<CanvasScaler> registered;

void CanvasScaler::SetMode(CanvasScaleMode value) {
    if (_mode == value) return;
    _mode = value;
    FillView();
}

void CanvasScaler::SetReferenceResolution(Vector2 units) {
    // The negated tests refuse NaN as well as zero, so ScaleFor can divide by both parts.
    if (!(units.x > 0) || !(units.y > 0) || (_reference.x == units.x && _reference.y == units.y)) return;
    _reference = units;
    FillView();
}

void CanvasScaler::SetDynamicPixelsPerUnit(float value) {
    _dynamicPixelsPerUnit = value;
}

void CanvasScaler::FillView() {
    if (!IsSwitchedOn()) return;
    if (Canvas* canvas = GetComponent<Canvas>()) canvas->FillView();
}

void CanvasScaler::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    FillView();
}

float CanvasScaler::ScaleFor(Vector2 pixels) const {
    if (_mode == CanvasScaleMode::ConstantPixelSize) return 1;
    // The smaller ratio lets the whole reference fit: 1920 x 960 pixels over 960 x 640 give min(2,
    // 1.5) = 1.5. The lower bound keeps the scale above zero for Canvas::FillView, which divides
    // by it.
    return std::max(0.001f, std::min(pixels.x / _reference.x, pixels.y / _reference.y));
}

} // namespace orvanta
