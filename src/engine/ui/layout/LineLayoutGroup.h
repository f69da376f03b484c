/*
 * Declares the row and column groups: a base whose main axis is fixed by its constructor, and two
 * subclasses that differ only in that axis. The four overrides turn the calls for each direction
 * into Measure and Place with an axis, and Place then chooses between laying out in line and
 * across. The flags for width and height are held per axis, so the same code serves both
 * directions.
 */
#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace orvanta {

class LineLayoutGroup : public LayoutGroup { // the common base of the two below
public:
    explicit LineLayoutGroup(Axis axis) : _axis(axis) {}
    float Spacing() const { return _spacing; }
    void SetSpacing(float value) { Change(_spacing, value); }
    void SetExpandsChildren(Axis axis, bool value) { Change(_expands[int32_t(axis)], value); }
    void MeasureHorizontal() override;
    void MeasureVertical() override;
    void PlaceHorizontal() override;
    void PlaceVertical() override;

    // The fields behind the properties with an axis.
    bool ControlsChildWidth() const { return _controls[0]; }
    void SetControlsChildWidth(bool value) { Change(_controls[0], value); }
    bool ControlsChildHeight() const { return _controls[1]; }
    void SetControlsChildHeight(bool value) { Change(_controls[1], value); }
    bool ExpandsChildrenWidth() const { return _expands[0]; }
    void SetExpandsChildrenWidth(bool value) { Change(_expands[0], value); }
    bool ExpandsChildrenHeight() const { return _expands[1]; }
    void SetExpandsChildrenHeight(bool value) { Change(_expands[1], value); }

private:
    // What one child asks for, or the total over the children: Min and Preferred are lengths,
    // Flexible is a weight.
    struct Wish {
        float Min, Preferred, Flexible;
    };
    Wish WishOf(const RectTransform& child, Axis axis) const;
    void Measure(Axis axis);
    void Place(Axis axis);
    void PlaceInLine(Axis axis);
    void PlaceAcross(Axis axis);

    Axis _axis;
    float _spacing = 0;
    // Indexed by int32_t(axis), while the width and height setters use 0 and 1 directly, so
    // Axis::Horizontal has to stay 0 and Axis::Vertical 1.
    bool _controls[2] = {true, true}, _expands[2] = {false, false};
};
BOOST_DESCRIBE_STRUCT(LineLayoutGroup, (LayoutGroup),
                      (Spacing, SetSpacing, ControlsChildWidth, SetControlsChildWidth, ControlsChildHeight,
                       SetControlsChildHeight, ExpandsChildrenWidth, SetExpandsChildrenWidth, ExpandsChildrenHeight,
                       SetExpandsChildrenHeight))

class HorizontalLayoutGroup : public LineLayoutGroup {
public:
    HorizontalLayoutGroup() : LineLayoutGroup(Axis::Horizontal) {}
};
BOOST_DESCRIBE_STRUCT(HorizontalLayoutGroup, (LineLayoutGroup), ())

class VerticalLayoutGroup : public LineLayoutGroup {
public:
    VerticalLayoutGroup() : LineLayoutGroup(Axis::Vertical) {}
};
BOOST_DESCRIBE_STRUCT(VerticalLayoutGroup, (LineLayoutGroup), ())

} // namespace orvanta
