#pragma once

#include "engine/ui/input/PointerEvents.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "ui/scroll/SharedScrollItemsPool.h"
#include "ui/scroll/UILayout.h"
#include "ui/scroll/UIManagedScrollRect.h"

namespace orvanta {

class Job;

// A list of any length that has widgets for what is in view alone, and a few spare ones. Widgets that leave the view on
// one side show the next data on the other; the content is moved so that all others stay where they are, also under a
// finger. Rows come from the pool of their class and go back to it.
class UIScrollList : public UiBehaviour, public IControllableScroll, public IPointerClick {
public:
    struct LinearBounds {
        int32_t lower = 0, upper = 0;
    };
    class ScrollData { // the rows' data, and which of them have a widget
    public:
        LinearBounds bounds;
        int32_t Count() const { return int32_t(_items.size()); }
        const Ref<IScrollItemData>& operator[](int32_t index) const { return _items[index]; }
        const ScrollItems& Items() const { return _items; }
        int32_t IndexOf(const IScrollItemData* data) const; // its first place, or -1
        Ref<IScrollItemData> CurrentLower() const;
        Ref<IScrollItemData> CurrentUpper() const;
        bool PreviousLower() { return Step(bounds.lower, -1); } // false, and no change, at the end of the data
        bool NextLower() { return Step(bounds.lower, 1); }
        bool PreviousUpper() { return Step(bounds.upper, -1); }
        bool NextUpper() { return Step(bounds.upper, 1); }
        void SetToIndex(int32_t index);
        void Validate(ScrollItems data); // keeps the first row that has a widget, if it is still there

    private:
        bool Step(int32_t& bound, int32_t direction) const;
        ScrollItems _items;
        std::unordered_map<const IScrollItemData*, int32_t> _places;
    };

    static constexpr float ScrollLimitInterval = 1, ScrollMoveFinishedDeltaTime = 0.5f; // seconds

    UIScrollList();
    ~UIScrollList() override;
    void OnDisable() override;
    void OnRemoved() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void MakeDefaultParts() override;

    bool usePool = false; // off: every row has a widget
    Handle<UIManagedScrollRect> scrollRect;
    Handle<UILayout> ui_layout;
    Handle<UIScrollItem> scrollItemWidget; // the template
    int32_t elementOutOfScrollCount = 1;   // spare widgets on each side
    bool oneFramePupulating = true, skipOneFrameInRefresh = false;
    Handle<RectTransform> visibilityRect;
    Handle<SceneObject> spinner;
    bool centerContent = false;
    float ScrollLimitTopThreshold = 1.2f, ScrollLimitBottomThreshold = -0.2f; // normalised positions
    bool PutWidgetsToPoolOnDestroyOnly = false;
    float scrollWheelSpeed = 10, scrollWheelMinSpeed = 10, scrollWheelMaxSpeed = 20, scrollToSpeed = 10;

    Event<UIScrollList&> ScrollPopulated, ScrollInitialized, ScrollToCompleted, ScrollMoveFinished, ScrollMoved,
        MouseWheelHappend;
    Callback<void(bool)> ScrollLimit; // pulled beyond its start (true) or end

    void Refresh(ScrollItems data);
    void Clear();
    void ScrollTo(int32_t index, bool smooth);
    void ScrollTo(std::string_view itemName, bool smooth) override;
    void JumpTo(int32_t index);
    void StepUp();
    void StepDown();
    void StopScroll();
    void CancelScrollTo(); // where it stands, without a word
    void Lock() { scrollRect->Lock(); }
    void Unlock() { scrollRect->Unlock(); }
    bool Locked() const { return scrollRect && scrollRect->Locked(); }
    bool Dragging() const { return scrollRect && scrollRect->dragging(); }
    bool ContentSizeLessThenScrollSize() const;
    float scrollSize() const;
    const ScrollData* ItemsData() const { return _data.get(); }
    bool Initialized() const { return _initialized; }
    bool ScrollIsMoving() const { return _scrollIsMoving; }
    void ResetScrollIsMoving() { _scrollIsMoving = false; }
    void SetScrollIsMoving();
    void ResetPreviousOffset() { _previousOffset.reset(); }
    Padding LayoutPadding() const { return ui_layout->padding; }
    void SetLayoutPadding(const Padding& padding);

    std::vector<UIScrollItem*> GetAllScrollWidgets() const; // in the order of the list
    std::vector<UIScrollItem*> GetVisibleWidgets() const;
    std::vector<UIScrollItem*> GetFullyVisibleWidgets() const;
    ScrollItems GetVisibleItems() const;
    std::vector<int32_t> GetVisibleItemsIndices() const;
    UIScrollItem* GetWidgetAccordingData(const IScrollItemData* item) const;
    UIScrollItem* GetFirstVisibleWidget(const std::vector<UIScrollItem*>& list) const;
    int32_t GetFirstVisibleWidgetIndex(const std::vector<UIScrollItem*>& list) const;
    int32_t GetDataIndex(const UIScrollItem* item) const;
    UIScrollItem* GetCentralWidget() const;
    int32_t GetIndexOfCentralWidget() const;
    bool ChildRectInvisible(const RectTransform& child) const;
    bool ChildRectVisible(const RectTransform& child) const;
    bool ChildRectFullVisible(const RectTransform& child) const;
    bool ChildRectFullVisibleInScrollRect(const RectTransform& child) const;
    void CheckContentPosition();
    void RemoveInvisibleWidgets(); // its form closes
    void UpdateContentPosition(float delta);
    bool WidgetClickNotAvailable() const { return _targetIndex != -1; }
    void OnPointerClick(PointerData* data) override;
    void OnValueChanged(Vector2 position);
    void RaiseScrollLimitEvent(Vector2 position);

private:
    struct Span {
        float Low = 0, High = 0;
    };
    bool IsBehindView(const RectTransform& child) const;
    Span SpanOf(const RectTransform& rectangle) const; // in the world, along the axis
    float Along(Vector2 vector) const { return _axis == Axis::Vertical ? vector.y : vector.x; }
    Vector2 OnAxis(float value) const { return _axis == Axis::Vertical ? Vector2{0, value} : Vector2{value, 0}; }
    void Initialize();
    Routine Populate(ScrollItems data);
    void Empty();
    Routine Fill(bool jump);
    Routine JumpToRoutine(int32_t index);
    void ControlWidgetsOverLimits();
    UIScrollItem* AddItem(bool lower);
    void ShowData(UIScrollItem& widget, const Ref<IScrollItemData>& data);
    UIScrollItem* TakeFreeWidget();
    float LengthOf(const UIScrollItem& widget) const;
    void RemoveWidget(UIScrollItem& widget);
    void RemoveFreeWidgets();
    void ReturnWidgets();
    void ReleasePool();
    void FindEdges(); // _lower and _upper
    void ChangeContent(float delta);
    void KeepSpares();
    bool TopReached() const;
    bool BottomReached() const;
    void AlignByTop();
    void AlignByBottom();
    void CenterContent();
    void Wheel(Vector2 delta);
    void Step(int32_t step);
    void StepToTarget();
    void RestAt(int32_t index);
    bool Overshot(int32_t offset);
    void StepMovement();
    bool ReachedEndOfData();
    bool ReachedTarget() const;
    void EndScrollTo();
    void UpdateVisibility();
    int32_t FirstVisibleIndex() const;
    static UIScrollItem* WidgetOf(const Handle<RectTransform>& child);

    std::unique_ptr<ScrollData> _data;
    Ref<SharedScrollItemsPool::ScrollItemsPool> _pool;
    std::vector<UIScrollItem*> _lower, _upper; // out of view at the start and at the end, the outermost first
    std::deque<Handle<UIScrollItem>> _freeWidgets;
    Handle<RectTransform> content;
    Padding _padding;
    Axis _axis = Axis::Horizontal;
    Ref<Job> populateJob, jumpToJob, ScrollToJob;
    int32_t _targetIndex = -1;
    std::optional<int32_t> _previousOffset;
    Vector2 _targetPosition;
    float _lastScrollMoveTime = 0, _lastScrollLimitEventAt = 0;
    bool _scrollInited = false, _populated = false, _initialized = false, _scrolling = false, _scrollIsMoving = false,
         _formClosing = false;
    BOOST_DESCRIBE_CLASS(UIScrollList, (UiBehaviour),
                         (usePool, scrollRect, ui_layout, scrollItemWidget, elementOutOfScrollCount, oneFramePupulating,
                          skipOneFrameInRefresh, visibilityRect, spinner, centerContent, ScrollLimitTopThreshold,
                          ScrollLimitBottomThreshold, PutWidgetsToPoolOnDestroyOnly, scrollWheelSpeed,
                          scrollWheelMinSpeed, scrollWheelMaxSpeed, scrollToSpeed, StepUp, StepDown),
                         (), ())
};

} // namespace orvanta
