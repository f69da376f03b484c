/*
 * Declares an element whose sizes are set by hand and can override what other parts of the same
 * object ask for, or that keeps out of its parent's group.
 */
#pragma once

#include "engine/ui/UiBehaviour.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

class LayoutElement : public UiBehaviour, public ILayoutSize { // -1 = unset
public:
    // Groups skip such a child when collecting, and marking does not climb past it.
    bool IgnoreLayout() const { return _ignoreLayout; }
    void SetIgnoreLayout(bool value);
    float MinWidth() const { return _min[0]; }
    void SetMinWidth(float value) { Set(_min[0], value); }
    float MinHeight() const { return _min[1]; }
    void SetMinHeight(float value) { Set(_min[1], value); }
    float PreferredWidth() const { return _preferred[0]; }
    void SetPreferredWidth(float value) { Set(_preferred[0], value); }
    float PreferredHeight() const { return _preferred[1]; }
    void SetPreferredHeight(float value) { Set(_preferred[1], value); }
    float FlexibleWidth() const { return _flexible[0]; }
    void SetFlexibleWidth(float value) { Set(_flexible[0], value); }
    float FlexibleHeight() const { return _flexible[1]; }
    void SetFlexibleHeight(float value) { Set(_flexible[1], value); }

    // Returned as stored: a negative value makes the search pass on to other sources, while a 0
    // counts as an answer.
    float MinSize(Axis axis) const override { return _min[int32_t(axis)]; }
    float PreferredSize(Axis axis) const override { return _preferred[int32_t(axis)]; }
    float FlexibleSize(Axis axis) const override { return _flexible[int32_t(axis)]; }
    // Above the default of 0 that layout groups keep, so a size set here beats the one that a
    // group on the same object measured.
    int32_t LayoutPriority() const override { return 1; }

private:
    void Set(float& field, float value);

    bool _ignoreLayout = false;
    // Width first, then height, as Axis counts.
    float _min[2] = {-1, -1}, _preferred[2] = {-1, -1}, _flexible[2] = {-1, -1};
};
BOOST_DESCRIBE_STRUCT(LayoutElement, (UiBehaviour),
                      (IgnoreLayout, SetIgnoreLayout, MinWidth, SetMinWidth, MinHeight, SetMinHeight, PreferredWidth,
                       SetPreferredWidth, PreferredHeight, SetPreferredHeight, FlexibleWidth, SetFlexibleWidth,
                       FlexibleHeight, SetFlexibleHeight))

} // namespace orvanta
