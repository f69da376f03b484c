/*
 * Decides how many screen pixels one canvas unit covers: always one, or as many as let a reference
 * resolution fit the screen. Canvases in the world take a separate, freely set value instead.
 * Canvas::ScaleFactor asks only the scaler on the root canvas, and only while it is enabled.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

enum class CanvasScaleMode : int32_t { ConstantPixelSize = 0, ScaleWithScreenSize = 1 };
BOOST_DESCRIBE_ENUM(CanvasScaleMode, ConstantPixelSize, ScaleWithScreenSize)

class CanvasScaler : public UiBehaviour {
public:
    CanvasScaleMode Mode() const { return _mode; }
    void SetMode(CanvasScaleMode value);
    Vector2 ReferenceResolution() const { return _reference; }
    void SetReferenceResolution(Vector2 units);
    float DynamicPixelsPerUnit() const { return _dynamicPixelsPerUnit; } // world canvases
    void SetDynamicPixelsPerUnit(float value);

    float ScaleFor(Vector2 pixels) const; // screen pixels in one canvas unit
    void EngineSwitched(bool on) override;

private:
    // Does nothing while switched off or without a Canvas on the same object.
    void FillView();
    CanvasScaleMode _mode = CanvasScaleMode::ConstantPixelSize;
    // Both parts stay above zero, since ScaleFor divides by them.
    Vector2 _reference{960, 640};
    float _dynamicPixelsPerUnit = 1;
};
BOOST_DESCRIBE_STRUCT(CanvasScaler, (UiBehaviour),
                      (Mode, SetMode, ReferenceResolution, SetReferenceResolution, DynamicPixelsPerUnit,
                       SetDynamicPixelsPerUnit))

} // namespace orvanta
