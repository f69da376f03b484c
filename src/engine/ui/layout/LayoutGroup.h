/*
 * Declares the base of the groups that place their children. A derived group measures by reporting
 * its sizes through SetLayoutInput, which the layout then reads back by axis, and places by
 * setting each child along one axis. Setters that go through Change cost no rebuild when the value
 * is equal.
 */
#pragma once

#include "engine/ui/UiBehaviour.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

struct Padding {
    int32_t Left = 0, Right = 0, Top = 0, Bottom = 0;
    int32_t Horizontal() const { return Left + Right; }
    int32_t Vertical() const { return Top + Bottom; }
    // Change needs it to see whether the padding differs.
    bool operator==(const Padding&) const = default;
};
BOOST_DESCRIBE_STRUCT(Padding, (), (Left, Right, Top, Bottom))

class LayoutGroup : public UiBehaviour, public ILayoutSize, public ILayoutPlacer {
public:
    ~LayoutGroup() override;
    Padding GetPadding() const { return _padding; }
    void SetPadding(const Padding& value);
    TextAnchor ChildAlignment() const { return _alignment; }
    void SetChildAlignment(TextAnchor value);

    // An override has to call the base first, or Children stays as it was at the last pass.
    void MeasureHorizontal() override; // the base finds the children
    float MinSize(Axis axis) const override { return _sizes[int32_t(axis)].Min; }
    float PreferredSize(Axis axis) const override { return _sizes[int32_t(axis)].Preferred; }
    float FlexibleSize(Axis axis) const override { return _sizes[int32_t(axis)].Flexible; }
    void EngineSwitched(bool on) override;

protected:
    // The active ones that do not ignore the layout, in order.
    const std::vector<Handle<RectTransform>>& Children() const { return _children; }
    void SetLayoutInput(Axis axis, float minSize, float preferredSize, float flexibleSize);
    void SetChildAlongAxis(RectTransform& child, Axis axis, float inset, float size);
    void MarkForRebuild();

    float PaddingAlong(Axis axis) const;
    float AlignmentOf(Axis axis) const;                // 0 left or top, 1 right or bottom
    float InsetOf(Axis axis, float contentSize) const; // of the first child, by padding and alignment
    float SizeOf(Axis axis) const;                     // of the own rectangle
    // Stores in any case, but the mark is only set while the group is switched on.
    template <class T> void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkForRebuild();
    }

private:
    struct Sizes {
        float Min = 0, Preferred = 0, Flexible = 0;
    };
    Padding _padding;
    TextAnchor _alignment = TextAnchor::UpperLeft;
    // Handles, because a child may be destroyed between two passes; Get has to be checked.
    std::vector<Handle<RectTransform>> _children;
    // By axis; 0 until the first measuring.
    Sizes _sizes[2];
};
BOOST_DESCRIBE_STRUCT(LayoutGroup, (UiBehaviour), (GetPadding, SetPadding, ChildAlignment, SetChildAlignment))

} // namespace orvanta
