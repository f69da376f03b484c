/*
 * Declares a layout group that stacks its children, and its horizontal and vertical forms. The
 * base does the arithmetic for a given axis, and each form maps the four measure and place
 * overrides onto it: one axis runs along the stack and sets the group's length, the other fits the
 * children across it.
 */
#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace orvanta {

class Margin;

// Stacks all its children, inactive ones too, with the margins that they carry, and is as long as all of them together.
class UIScrollLayoutGroup : public LayoutGroup {
public:
    ~UIScrollLayoutGroup() override;
    float Spacing() const { return _spacing; }
    void SetSpacing(float value) { Change(_spacing, value); }
    // Set by MeasureAlong and so only as fresh as the last measuring. A content of 190 with a
    // padding of 20 leaves 170.
    float contentSize = 0, contentSizeWithoutPadding = 0;
    // As of the last UpdateRectChildren; a child added since then is not in it.
    const std::vector<Handle<RectTransform>>& RectChildren() const { return _rectChildren; }
    void UpdateRectChildren();
    void Recalculate(); // inside the call
    float GetChildSizeAlongAxis(const RectTransform& child, Axis axis) const;
    // Adds a Margin to the child when it has none, so even a query can change the scene object.
    static Margin& GetChildMargin(const RectTransform& child);

protected:
    void MeasureAlong(Axis axis);
    void PlaceAlong(Axis axis);
    void PlaceAcross(Axis axis, bool expand);

private:
    float _spacing = 0;
    std::vector<Handle<RectTransform>> _rectChildren;
    BOOST_DESCRIBE_CLASS(UIScrollLayoutGroup, (LayoutGroup), (Spacing, SetSpacing), (), ())
};

class UIHorizontalScrollLayoutGroup : public UIScrollLayoutGroup {
public:
    ~UIHorizontalScrollLayoutGroup() override;
    bool childForceExpandHeight() const { return _childForceExpandHeight; }
    void SetchildForceExpandHeight(bool value) { Change(_childForceExpandHeight, value); }
    void MeasureHorizontal() override;
    // Empty because the row takes its height as given; PlaceAcross fits the children into it.
    void MeasureVertical() override {}
    void PlaceHorizontal() override { PlaceAlong(Axis::Horizontal); }
    void PlaceVertical() override { PlaceAcross(Axis::Vertical, _childForceExpandHeight); }

private:
    // When false, children keep the larger of their minimum and preferred height.
    bool _childForceExpandHeight = true;
    BOOST_DESCRIBE_CLASS(UIHorizontalScrollLayoutGroup, (UIScrollLayoutGroup),
                         (childForceExpandHeight, SetchildForceExpandHeight), (), ())
};

class UIVerticalScrollLayoutGroup : public UIScrollLayoutGroup {
public:
    ~UIVerticalScrollLayoutGroup() override;
    bool childForceExpandWidth() const { return _childForceExpandWidth; }
    void SetchildForceExpandWidth(bool value) { Change(_childForceExpandWidth, value); }
    // Measures no width, but must still collect the children, since MeasureVertical and both place
    // steps go through that list.
    void MeasureHorizontal() override { UpdateRectChildren(); }
    void MeasureVertical() override { MeasureAlong(Axis::Vertical); }
    void PlaceHorizontal() override { PlaceAcross(Axis::Horizontal, _childForceExpandWidth); }
    void PlaceVertical() override { PlaceAlong(Axis::Vertical); }

private:
    bool _childForceExpandWidth = true;
    BOOST_DESCRIBE_CLASS(UIVerticalScrollLayoutGroup, (UIScrollLayoutGroup),
                         (childForceExpandWidth, SetchildForceExpandWidth), (), ())
};

} // namespace orvanta
