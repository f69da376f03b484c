#pragma once

#include "engine/ui/ScrollRect.h"

namespace orvanta {

class UIScrollList;

class UIScrollRect : public ScrollRect {
public:
    ~UIScrollRect() override;
    void UpdateContentAchoredPosition(Vector2 delta) { ShiftContent(delta); } // a drag in progress goes on from there
};
BOOST_DESCRIBE_STRUCT(UIScrollRect, (ScrollRect), ())

// For lists and decks: it can be locked against the player, and leaves the wheel to the list that hears of it.
class UIManagedScrollRect : public UIScrollRect, public IPointerExit {
public:
    ~UIManagedScrollRect() override;
    Handle<UIScrollList> scroll; // beside it, if it serves a list
    Event<Vector2> ScrollEvent;  // notches of the wheel
    bool dragging() const { return _dragging; }
    void Lock() { _locked = true; }
    void Unlock() { _locked = false; }
    bool Locked() const { return _locked; }
    void OnScroll(Vector2 delta);

    void OnCreate() override;
    void OnPotentialDrag(PointerData* data) override; // tells a position of (0, 0)
    void OnBeginDrag(PointerData* data) override;
    void OnDrag(PointerData* data) override;
    void OnEndDrag(PointerData* data) override;
    void OnWheel(PointerData* data) override;
    void OnPointerExit(PointerData* data) override; // ends the drag

protected:
    ScrollRect* Enclosing() const; // the one that this one lies in

private:
    static constexpr double LongestSpin = 0.3; // seconds between two notches

    bool ShowsAll() const;
    bool IsAtEnd(bool backwards) const;

    bool _locked = false, _dragging = false;
    double _turnedAt = 0;
};
BOOST_DESCRIBE_STRUCT(UIManagedScrollRect, (UIScrollRect), (Lock, Unlock))

} // namespace orvanta
