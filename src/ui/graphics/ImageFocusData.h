#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// Which point of a picture is kept in view, and how large it is shown.
struct ImageFocusData {
    Vector2 PivotPosition{0.5f, 0.5f}; // shares of its width and height
    float Scale = 1;
    bool operator==(const ImageFocusData&) const = default;
    BOOST_DESCRIBE_CLASS(ImageFocusData, (), (PivotPosition, Scale), (), ())
};

} // namespace orvanta
