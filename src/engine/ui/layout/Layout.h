#pragma once

#include "engine/ui/Fwd.h"

namespace orvanta {

enum class TextAnchor : int32_t { // the nine anchors that views and layout groups speak of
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

class ILayoutSize { // what an element asks for; a negative size says nothing
public:
    virtual ~ILayoutSize();
    virtual void MeasureHorizontal() {} // the horizontal and the vertical input pass
    virtual void MeasureVertical() {}
    virtual float MinSize(Axis axis) const { return -1; }
    virtual float PreferredSize(Axis axis) const { return -1; }
    virtual float FlexibleSize(Axis axis) const { return -1; }
    virtual int32_t LayoutPriority() const { return 0; }
};

class ILayoutPlacer { // sets the rectangles of its children, or its own
public:
    virtual ~ILayoutPlacer();
    virtual void PlaceHorizontal() = 0;
    virtual void PlaceVertical() = 0;
};

namespace Layout {

void RebuildNow(RectTransform& rectangle); // sizes and positions are final when it returns
void MarkForRebuild(RectTransform& rectangle);
float MinSize(const RectTransform& rectangle, Axis axis);
float PreferredSize(const RectTransform& rectangle, Axis axis);
float FlexibleSize(const RectTransform& rectangle, Axis axis);

void FinishAll(); // for this folder: all that is marked, and what its reports lead to

} // namespace Layout

} // namespace orvanta
