/*
 * Turns wheel notches and sideways drags into clicks on the two arrows. A notch that finds no
 * usable arrow goes on to the enclosing scroll.
 */
#include "ui/scroll/UIPageScroll.h"

#include "engine/scene/Fields.h"
#include "engine/ui/input/PointerData.h"
#include "ui/controls/ZO_Btn.h"

namespace orvanta {

static const Registered<UIPageScroll> registered;

UIPageScroll::UIPageScroll() {
    // With this off, the base class keeps sideways drags and hands over only the mostly vertical
    // ones.
    SetScrollsVertically(false);
}

UIPageScroll::~UIPageScroll() = default;

bool UIPageScroll::Turn(bool on) {
    ZO_Btn* arrow = (on ? On : Back).Get();
    if (!arrow || !arrow->IsActiveAndEnabled()) return false;
    arrow->OnPointerClick(nullptr);
    return true;
}

void UIPageScroll::OnBeginDrag(PointerData* data) {
    UIFakeScrollRect::OnBeginDrag(data);
    const Vector2 way = data->Position - data->PressPosition;
    // A finger moving left, such as by -40, turns on.
    if (std::abs(way.x) > std::abs(way.y)) Turn(/*on=*/way.x < 0);
}

void UIPageScroll::OnWheel(PointerData* data) {
    if (Turn(/*on=*/data->WheelDelta.y < 0)) return;
    if (ScrollRect* enclosing = Enclosing()) enclosing->OnWheel(data);
}

} // namespace orvanta
