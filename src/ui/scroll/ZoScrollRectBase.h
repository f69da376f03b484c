#pragma once

#include "engine/ui/ScrollRect.h"

namespace orvanta {

class GridLayoutGroup;

// A scroll rectangle that tells of drags and clicks, can settle on whole pages, and can glide to a place.
class ZoScrollRectBase : public ScrollRect, public IPointerClick {
public:
    ~ZoScrollRectBase() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnBeginDrag(PointerData* data) override;
    void OnDrag(PointerData* data) override;
    void OnEndDrag(PointerData* data) override;
    void OnPointerClick(PointerData* data) override;
    virtual void OnValueChanged(Vector2 position);

    Callback<void(PointerData*)> BeginDrag, Drag, EndDrag;
    Callback<void()> OnClick;
    Callback<void(int32_t)> EndDragItem;
    Callback<void(Vector2)> ValueChanged;
    // It is the last horizontal position, from 0 to 1.
    float scrollpercent = 0;
    // It holds whatever UseDrag says.
    bool DragDisableForce = false;
    bool bUseScrollEvent = true;
    // From so many pixels a frame on, letting go is a swipe.
    float SpeedCritical = 20;

    bool UseDrag() const { return _usegrag && !DragDisableForce; }
    void SetUseDrag(bool use);
    bool bDragging() const { return _dragging; }
    void SetDragging(bool dragging);
    bool bSendFinish() const { return _sendfinish; }
    void RemoveAllListeners() { PositionChanged = {}; }

    bool UseWhole = false;
    float Whole_PerOne = 0, AllWidth = 0;
    int32_t Whole_Count = 0;
    // A page is one of the grid's cells.
    void SetWhole(const GridLayoutGroup& grid, int32_t count);
    void SetPage(int32_t page, bool animate, Callback<void()> onFinish);
    void UpdateScrollEndPos();
    int32_t GetPage() const;
    // An empty list stands for no locks.
    void SetLocks(std::vector<bool> locks) { mLocks = std::move(locks); }
    int32_t GetNextUnlock(int32_t current, bool left) const;
    // The value is the content's place, in its units.
    void Goto(float value, bool animate);

protected:
    void OnBeginDragWhole();
    void OnDragWhole(const PointerData* data);

private:
    void OnEndDragWhole();
    void StepPage();
    void StepGoto();
    bool IsVertical() const { return Scrolls(Axis::Vertical) && !Scrolls(Axis::Horizontal); }
    float ContentPlace() const;
    void SetContentPlace(float value);

    bool _usegrag = true, _dragging = false, _sendfinish = false, bUpdateEnd = false;
    float speed = 0, scrollendpos = 0;
    int32_t currentPage = 0;
    Callback<void()> mPageAniFinish;
    std::vector<bool> mLocks;
    bool bGotoStart = false;
    float mGotoValue = 0, mGotoTemp = 0;
    BOOST_DESCRIBE_CLASS(ZoScrollRectBase, (ScrollRect), (DragDisableForce, bUseScrollEvent, SpeedCritical, UseWhole),
                         (), ())
};

} // namespace orvanta
