#pragma once

#include "engine/base/Callback.h"
#include "ui/scroll/ZoScrollRectBase.h"

namespace orvanta {

class Job;
class Routine;
class UIScrollItem;

class IScalePositionCorrector { // an item of the carousel that lays itself out by its scale
public:
    virtual ~IScalePositionCorrector();
    virtual bool IsNeedCorrect() const = 0;
    virtual void CorrectPosition(float currentScale, float defaultScale) = 0;
    virtual void CorrectItemPosition() = 0;
    virtual void BeforeReturnToPool() = 0;
};

// A carousel: items of equal width, the largest in the middle, the others packed beside it. Only those near the middle
// have a widget; widgets are used again. When let go it settles on the nearest item with a small wobble.
class ZoSimpleHScroll : public ZoScrollRectBase {
public:
    static constexpr float DefaultCurrentItemLerpSpeed = 3, LerpSpeedDefaultDeltaTime = 0.01566f,
                           MinVelocityStartLerp = 800, ScrollToStartVelocity = 50, SnapToNearestItemEpsilon = 0.001f;

    class ScrollData : public RefCounted { // one entry
    public:
        explicit ScrollData(ZoSimpleHScroll& scroll) : _scroll(&scroll) {}
        ~ScrollData() override;
        Handle<UIScrollItem> Item; // none while it is far from the middle
        int32_t Index = 0;
        float Normalize = 0; // the scroll's position that brings it into the middle

        float Scale() const { return OverrideScale() > 0 ? OverrideScale() : ScaleX; }
        float OverrideScale() const { return _overrideScale; }
        void SetOverrideScale(float scale); // 0 or less: by its place
        void SetFront();                    // before its siblings in their order
        void Miss();                        // forgets its item

    private:
        friend class ZoSimpleHScroll;
        void UpdateScale(float position);

        Handle<ZoSimpleHScroll> _scroll;
        float NormalizeRange = 0, ScaleX = 0, _overrideScale = -1, _lastNormalizedPos = 0;
    };

    ZoSimpleHScroll();
    ~ZoSimpleHScroll() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnWheel(PointerData* data) override;
    void MakeDefaultParts() override;

    Event<> OnBeginDragEvent;
    Event<int32_t, ScrollData&> OnUpdateItemEvent; // it got a widget, which the listener fills
    Event<int32_t, UIScrollItem*> OnUpdateItemSizeEvent, OnScrollEndEvent;
    Event<int32_t, ScrollData&> OnSnappedToEvent;
    Callback<int32_t(const std::string&)> GetIndexByItemName;

    Handle<UIScrollItem> Prefab;
    Handle<Transform> ItemsContainer;
    float Speed = 3; // factor on the velocity when a drag ends
    float MaxScale = 1.5f, MinScale = 1;
    bool SnapToNearest = false;
    float ItemOverSpacing = 0;
    std::optional<float> EdgeRoom;        // The first item comes to rest this far from the edge, and not in the middle.
    bool ControlPositionsByScale = false; // scaled items stand edge to edge
    float StartPrefabPositionY = 0;
    bool SupportsItemsCustomPositions = false;

    void Init(int32_t dataCount);
    void DeInit();
    void ScrollTo(int32_t index, bool instantly, Callback<void()> completedCallback = {}, float duration = 0.5f);
    void ScrollTo(const std::string& itemName, bool smooth);
    void RefreshScrollItems();
    UIScrollItem* GetCurrentIndexScrollItem() const;
    int32_t CurrentIndex() const { return _currentIndex; }
    void SetCurrentIndex(int32_t index) { _currentIndex = index; }
    const std::vector<Ref<ScrollData>>& DataList() const { return _dataList; }
    bool IsDragging() const { return _isDragging; }

private:
    void DragBegins(PointerData* data);
    void DragGoesOn(PointerData* data);
    void DragEnds(PointerData* data);
    float Position() const { return NormalizedPosition().x; }
    void SetPosition(float position) { SetNormalizedPosition(Axis::Horizontal, position); }
    float PlaceOf(const ScrollData& entry) const; // the position at which it is shown
    bool IsEntry(int32_t index) const { return index >= 0 && index < int32_t(_dataList.size()); }

    UIScrollItem* TakeItem();
    void ReturnItem(ScrollData& entry);
    void GiveItem(ScrollData& entry);
    void UpdateSize();
    void UpdateItemsPositionByScale(bool force);
    void PutItem(const ScrollData& entry, float x) const;

    void StepSnap();
    void SnapTo(const ScrollData& entry);
    void Wobble(float target);
    void TellSnapped(int32_t index);
    void ShowAtPlace();
    void Unlock() { _updateLocked = false; }
    void DoMoveHorizontalNormalized(float end, float duration, Callback<void()> onUpdate,
                                    Callback<void()> onMoveComplete, Callback<void()> jobCompleted);
    Routine MoveRoutine(float end, float duration, Callback<void()> onUpdate, Callback<void()> onMoveComplete);
    bool IsMoving() const;
    void MoveEnded(bool wasKilled);
    void ReleaseMove();

    int32_t _showCount = 10, _currentIndex = -1, _snapToSign = 1;
    float _totalWidth = 0, _way = 0, _itemWidth = 0, _offsetX = 360, _lastScrollPos = -1, _lastSpeed = 0, _moveEnd = 0,
          _notches = 0;
    float _inertiaAmplitude = 5, _shakeDuration = 0.05f;
    std::vector<Ref<ScrollData>> _dataList;
    std::vector<Handle<UIScrollItem>> _inUseList, _widgets; // the second ones are idle
    // What SnapToNearest was before an animated scroll switched it off
    bool _snapToNearestBefore = false;
    bool _initialized = false, _isDragging = false, _updateLocked = false, _shouldControlPositionsByScale = true,
         _isSnappingTo = false;
    Callback<void()> _horizontalMoveJobCompleted;
    Ref<Job> _doHorizontalNormalizedMoveJob;
    BOOST_DESCRIBE_CLASS(ZoSimpleHScroll, (ZoScrollRectBase),
                         (Prefab, ItemsContainer, Speed, MaxScale, MinScale, SnapToNearest, ItemOverSpacing, EdgeRoom,
                          ControlPositionsByScale, StartPrefabPositionY, SupportsItemsCustomPositions),
                         (), (_showCount, _inertiaAmplitude, _shakeDuration))
};

} // namespace orvanta
