#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/ui/input/PointerEvents.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class CanvasGroup;
class UIScrollList;

// The base of every list row, of the one widget of a deck, and of the small widgets in composite rows. Derived classes
// override Refresh to draw the data, and call the base; lists call RefreshBase alone.
class UIScrollItem : public UIBase, public IPointerClick, public IPointerDown {
public:
    UIScrollItem();
    ~UIScrollItem() override;
    inline static Event<UIScrollItem&> OnClick; // after a click was passed on

    std::string OnPointerClickHandlerName; // called on this object and those above; "" passes no clicks on
    bool useSharedPool = false;            // of a list's template: rows go back to the pool with the list
    bool ControlVisibility = false;        // of a list's template: rows hear when they come into view and leave it
    bool controlVelocity = false;          // of a list's template: rows hear how fast the list moves
    bool FixedSize = false;                // whatever the data
    Handle<CanvasGroup> locker;            // takes the touches while the list moves fast
    float velocityThreshold = 100;         // units a second

    int32_t index = -1; // in the list's data
    bool first = false, last = false, fromPool = false;
    Ref<IScrollItemData> ScrollItemData;

    using UIBase::RefreshBase;
    virtual void RefreshBase(const Ref<IScrollItemData>& data);
    virtual void BeforeRefresh() {}
    virtual void Refresh(const Ref<IScrollItemData>& data) { ScrollItemData = data; }
    virtual void AfterRefresh();
    virtual void OnWidgetBecomeVisible() {}
    virtual void OnWidgetBecomeInvisible() {}
    bool Visible() const { return _visible.value_or(false); }
    void SetVisible(bool visible);
    virtual bool allowSendClickedMessage() const { return _allowSendClickedMessage; }
    virtual void SetAllowSendClickedMessage(bool allow) { _allowSendClickedMessage = allow; }
    void VelocityChanged(float velocity);
    void RaiseOnClickEvent() { OnClick(*this); }
    void OnPointerClick(PointerData* data) override;
    void OnPointerDown(PointerData* data) override;

private:
    std::optional<bool> _visible;
    bool _allowSendClickedMessage = true;
    BOOST_DESCRIBE_CLASS(UIScrollItem, (UIBase),
                         (OnPointerClickHandlerName, useSharedPool, ControlVisibility, controlVelocity, FixedSize,
                          locker, velocityThreshold),
                         (), ())
};

} // namespace orvanta
