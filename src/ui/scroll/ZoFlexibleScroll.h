#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "ui/forms/FocusItemProcessors.h"
#include "ui/scroll/ZoScrollRectBase.h"

namespace orvanta {

class Tween;
class UIFlexibleScrollItem;

// A list along one axis whose entries have lengths of their own, also changing ones. Only entries near the viewport own
// a container; whoever owns the list fills it. The point under the viewport's middle stays there when lengths change.
//
// Places along the axis are counted from the content's left or bottom edge, as the engine counts its positions. The
// content's pivot lies on its left or top edge, those of the containers in their middle.
class ZoFlexibleScroll : public ZoScrollRectBase, public IControllableScroll {
public:
    enum class ScrollAxis : int32_t { Horizontal = 0, Vertical = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(ScrollAxis, Horizontal, Vertical)
    static constexpr float ItemDefaultWidth = 150, ItemDefaultHeight = 150; // of entries without a container
    static constexpr float AdditionalHideDistance = 50;

    ZoFlexibleScroll();
    ~ZoFlexibleScroll() override;
    static inline Event<ZoFlexibleScroll*, Vector2> OnScrollEvent; // of every such list
    Event<int32_t, UIFlexibleScrollItem*> OnCreateItemEvent;       // fill it: it now stands for that entry
    Event<int32_t, UIFlexibleScrollItem*> OnRefreshItemEvent;
    Callback<int32_t(std::string_view)> GetIndexByItemName; // -1: no such item

    void Init(int32_t dataCount); // the same count refreshes what is shown, another one starts at position 0
    // Brings an entry's middle to the viewport's. Ignored, with its callback, during a drag and for no such entry.
    void ScrollTo(int32_t index, bool instantly, Callback<void()> completedCallback = {});
    void ScrollTo(std::string_view itemName, bool smooth) override;
    bool IsInSight(int32_t index) const; // as a whole
    orvanta::Axis Axis() const { return orvanta::Axis(scrollAxis); }
    bool IsDragging() const { return !!_dragData; }

    void OnCreate() override;
    void OnRemoved() override;
    void OnWheel(PointerData* data) override;

protected:
    void OnValueChanged(Vector2 position) override;

private:
    struct FlexibleScrollData {
        Handle<UIFlexibleScrollItem> Item;
        float Normalize = 0; // its middle, as a share of the total length
    };
    struct Extent {
        float Low, High;
        float Middle() const { return (Low + High) / 2; }
        bool Contains(float place) const { return Low < place && place < High; }
    };
    struct AnchorData { // what has to stay under the viewport's middle
        int32_t AnchorIndex = -1;
        float AnchorCenterDistance = 0, AnchorRatio = 0;
    };

    void PrepareContent();
    float ViewportLength() const;
    float ContentLength() const;
    float Position() const; // the engine's, 0 to 1
    float Center() const;   // of the viewport
    float LengthOf(int32_t index) const;
    Extent ExtentOf(int32_t index) const;
    float ContentOffset() const;
    void SetContentOffset(float offset);
    float OffsetFor(float normalize);
    void SetContentPositionByNormalize(float normalize);

    void CalculatePositions(std::optional<int32_t> changedItemIndex);
    AnchorData FindAnchor() const;
    void PlaceEntries();
    void FollowRequests();
    void UpdateSize(bool checkOverNormalize);
    void CheckFocus(int32_t index);
    UIFlexibleScrollItem* DequeueItem();
    void EnqueueItem(int32_t index);
    void ContainerChanged(int32_t index) { CalculatePositions(index); }

    void OnDragStarted(PointerData* data);
    void OnDragged(PointerData* data);
    void OnDragEnded(PointerData* data);
    void ForgetFocus();

    Handle<UIFlexibleScrollItem> itemTemplate;
    Handle<Transform> itemsContainer;
    ScrollAxis scrollAxis = ScrollAxis::Horizontal;
    float scrollingSpeed = 1.7f;
    float itemOverSpacing = 10;
    float scrollToSpeed = 0.1f, scrollToMinDuration = 0.1f, scrollToMaxDuration = 0.4f;
    float mouseScrollSpeed = 0;
    Padding padding;
    std::vector<Handle<AbstractFocusItemProcessor>> focusItemProcessors;

    std::optional<std::vector<FlexibleScrollData>> _dataList; // none before the first Init
    // Entries that have a container
    std::set<int32_t> _activeItems;
    std::deque<Handle<UIFlexibleScrollItem>> _pool;
    std::vector<Handle<UIFlexibleScrollItem>> _allWidgets;
    float _totalSize = 0, _lastScrollPos = -1, _direction = 0;
    std::optional<int32_t> _current, _scrollIndex;
    std::optional<int32_t> _unplaced; // bound since the last placing
    Ref<Tween> _scrollToTween;
    float _tweenTarget = 0;
    Ref<PointerData> _dragData;
    bool _isPrepared = false;
    BOOST_DESCRIBE_CLASS(ZoFlexibleScroll, (ZoScrollRectBase), (), (),
                         (itemTemplate, itemsContainer, scrollAxis, scrollingSpeed, itemOverSpacing, scrollToSpeed,
                          scrollToMinDuration, scrollToMaxDuration, mouseScrollSpeed, padding, focusItemProcessors))
};

} // namespace orvanta
