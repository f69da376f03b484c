#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// Tells which point of a picture is kept in view, and how large it is shown.
struct ImageFocusData {
    // They are shares of the picture's width and height.
    Vector2 PivotPosition{0.5f, 0.5f};
    float Scale = 1;
    bool operator==(const ImageFocusData&) const = default;
    BOOST_DESCRIBE_CLASS(ImageFocusData, (), (PivotPosition, Scale), (), ())
};

} // namespace orvanta
