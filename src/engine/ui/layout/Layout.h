#pragma once

#include "engine/ui/Fwd.h"

namespace orvanta {

// Names the nine anchors that views and layout groups speak of.
enum class TextAnchor : int32_t {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
BOOST_DESCRIBE_ENUM(TextAnchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
                    LowerCenter, LowerRight)

// Tells what an element asks for, and a negative size says nothing.
class ILayoutSize {
public:
    virtual ~ILayoutSize();
    // These are the horizontal and the vertical input pass.
    virtual void MeasureHorizontal() {}
    virtual void MeasureVertical() {}
    virtual float MinSize(Axis axis) const { return -1; }
    virtual float PreferredSize(Axis axis) const { return -1; }
    virtual float FlexibleSize(Axis axis) const { return -1; }
    virtual int32_t LayoutPriority() const { return 0; }
};

// Sets the rectangles of its children, or its own.
class ILayoutPlacer {
public:
    virtual ~ILayoutPlacer();
    virtual void PlaceHorizontal() = 0;
    virtual void PlaceVertical() = 0;
};

namespace Layout {

// Sizes and positions are final when it returns.
void RebuildNow(RectTransform& rectangle);
void MarkForRebuild(RectTransform& rectangle);
float MinSize(const RectTransform& rectangle, Axis axis);
float PreferredSize(const RectTransform& rectangle, Axis axis);
float FlexibleSize(const RectTransform& rectangle, Axis axis);

// Only this folder calls it. It finishes all that is marked, and what its reports lead to.
void FinishAll();

} // namespace Layout

} // namespace orvanta
