#pragma once

#include "engine/ui/ScrollRect.h"

namespace orvanta {

class UIScrollList;

class UIScrollRect : public ScrollRect {
public:
    ~UIScrollRect() override;
    // A drag in progress goes on from there.
    void UpdateContentAchoredPosition(Vector2 delta) { ShiftContent(delta); }
};
BOOST_DESCRIBE_STRUCT(UIScrollRect, (ScrollRect), ())

// For lists and decks: it can be locked against the player, and leaves the wheel to the list that hears of it.
class UIManagedScrollRect : public UIScrollRect, public IPointerExit {
public:
    ~UIManagedScrollRect() override;
    // It is the list beside it, if it serves one.
    Handle<UIScrollList> scroll;
    // Counts notches of the wheel.
    Event<Vector2> ScrollEvent;
    bool dragging() const { return _dragging; }
    void Lock() { _locked = true; }
    void Unlock() { _locked = false; }
    bool Locked() const { return _locked; }
    void OnScroll(Vector2 delta);

    void OnCreate() override;
    // It tells a position of (0, 0).
    void OnPotentialDrag(PointerData* data) override;
    void OnBeginDrag(PointerData* data) override;
    void OnDrag(PointerData* data) override;
    void OnEndDrag(PointerData* data) override;
    void OnWheel(PointerData* data) override;
    // It ends the drag.
    void OnPointerExit(PointerData* data) override;

protected:
    ScrollRect* Enclosing() const;

private:
    bool ShowsAll() const;
    bool _locked = false, _dragging = false;
};
BOOST_DESCRIBE_STRUCT(UIManagedScrollRect, (UIScrollRect), (Lock, Unlock))

} // namespace orvanta
