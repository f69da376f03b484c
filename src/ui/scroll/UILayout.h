#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace orvanta {

class Margin;

// The content of a scroll list: one row or column whose children keep their order in a list of its own. It moves only
// when it is told to, so a list can add a child at either end without touching the others. Children have their pivot
// and anchors in their top left corner.
class UILayout : public UiBehaviour {
public:
    enum class LayoutType : int32_t { horizontal = 0, vertical = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(LayoutType, horizontal, vertical)
    static constexpr int32_t padding_offset = -10000;

    ~UILayout() override;
    LayoutType type = LayoutType::horizontal;
    Padding padding;
    float spacing = 0;
    bool fitSize = false; // rows are as wide as the list
    std::vector<Handle<RectTransform>> rectChildren;
    float contentSize = 0, contentSizeWithoutPadding = 0;

    void Add(RectTransform& child);          // last
    void Insert(RectTransform& child);       // first
    void Remove(const RectTransform& child); // from the list of children, nothing else
    void Clear();
    void ArrangeChildren();
    void CalculateContentSize();
    void FitSize(RectTransform& child) const;
    void SetPaddingOutOfScroll(); // parks the children out of view at the next arrangement
    void ResetPadding();

    static float GetChildSizeAlongAxis(const RectTransform& child, Axis axis);
    static float GetChildSizeAlongAxisWithMargins(const RectTransform& child, Axis axis);
    static Margin& GetChildMargin(const RectTransform& child); // added when missing

protected:
    void OnRectChanged() override;

private:
    Axis Along() const { return type == LayoutType::vertical ? Axis::Vertical : Axis::Horizontal; }
    float PlaceOf(const RectTransform& child) const; // from the start of the content, growing towards its end
    void Place(RectTransform& child, float place) const;
    float Lead(const RectTransform& child) const;
    float Trail(const RectTransform& child) const;
    int32_t LeadingPadding() const { return type == LayoutType::vertical ? padding.Top : padding.Left; }

    bool _paddingOutOfScroll = false;
    int32_t cached_padding = 0, horizontal = 0, vertical = 0;
    BOOST_DESCRIBE_CLASS(UILayout, (UiBehaviour), (type, padding, spacing, fitSize), (), ())
};

} // namespace orvanta
