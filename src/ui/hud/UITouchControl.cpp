/*
 * Raises onTouch in each frame in which a press lies inside the rectangle, so a held press repeats
 * it.
 */
#include "ui/hud/UITouchControl.h"

#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"

namespace orvanta {

static const Registered<UITouchControl> registered;

void UITouchControl::OnFrame() {
    if (AnyTouch()) onTouch();
}

bool UITouchControl::AnyTouch() const {
    if (Input::Touches().empty() && !Input::AnyKey()) return false;
    // With a mouse the pointer's place decides, whichever key is down. Elsewhere one touch inside
    // is enough, and a key without touches gives false.
    if (PlatformHelper::IsInputMouseControllable()) return IsTouchInsideRect(Input::MousePosition());
    return std::ranges::any_of(Input::Touches(),
                               [this](const Touch& touch) { return IsTouchInsideRect(touch.Position); });
}

bool UITouchControl::IsTouchInsideRect(Vector2 position) const {
    return Rectangle().Contains(position);
}

} // namespace orvanta
