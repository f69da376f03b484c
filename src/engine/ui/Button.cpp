/*
 * Passes a pointer's click on to the button's listeners if the button can take it.
 */
#include "engine/ui/Button.h"

#include "engine/scene/Fields.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<Button> registered;

void Button::OnPointerClick(PointerData* data) {
    if ((data && data->Button != PointerButton::Left) || !IsActiveAndEnabled() || !IsInteractable()) return;
    // Holds a reference until the listeners are done, since one of them may destroy the button.
    const Ref<Button> self(this);
    OnClick();
}

} // namespace orvanta
