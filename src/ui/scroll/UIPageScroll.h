#pragma once

#include "ui/scroll/UIFakeScrollRect.h"

namespace orvanta {

class ZO_Btn;

// For a row that turns its pages by arrows: wheel and fingers press them.
class UIPageScroll : public UIFakeScrollRect {
public:
    UIPageScroll();
    ~UIPageScroll() override;
    Handle<ZO_Btn> Back, On; // Each shows while there is such a page.
    void OnBeginDrag(PointerData* data) override;
    void OnWheel(PointerData* data) override;
    void OnPointerExit(PointerData*) override {} // The list around it goes on with a drag that it was handed.

private:
    bool Turn(bool on);
    BOOST_DESCRIBE_CLASS(UIPageScroll, (UIFakeScrollRect), (Back, On), (), ())
};

} // namespace orvanta
