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
    Callback<void(int32_t)> EndDragItem; // the page that a drag ends on
    Callback<void(Vector2)> ValueChanged;
    float scrollpercent = 0;       // the last horizontal position, 0..1
    bool DragDisableForce = false; // whatever UseDrag says
    bool bUseScrollEvent = true;
    float SpeedCritical = 20; // pixels in 1/30 s from which letting go is a swipe

    bool UseDrag() const { return _usegrag && !DragDisableForce; }
    void SetUseDrag(bool use);
    bool bDragging() const { return _dragging; }
    void SetDragging(bool dragging);
    bool bSendFinish() const { return _sendfinish; }
    void RemoveAllListeners() { PositionChanged = {}; }

    bool UseWhole = false; // settle on whole pages
    float Whole_PerOne = 0, AllWidth = 0;
    int32_t Whole_Count = 0;
    void SetWhole(const GridLayoutGroup& grid, int32_t count); // a page is one of its cells
    void SetPage(int32_t page, bool animate, Callback<void()> onFinish);
    void UpdateScrollEndPos();
    int32_t GetPage() const;
    void SetLocks(std::vector<bool> locks) { mLocks = std::move(locks); } // empty: none
    int32_t GetNextUnlock(int32_t current, bool left) const;
    void Goto(float value, bool animate); // the content's place, in its units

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
