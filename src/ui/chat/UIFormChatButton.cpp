/*
 * Moves the chat button up or down to yPositionUp and leaves its horizontal place unchanged.
 */
#include "ui/chat/UIFormChatButton.h"

#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFormChatButton> registered;

void UIFormChatButton::PlaceAccordingToOrvantaPassButton() {
    rectTransform().SetAnchoredPosition({rectTransform().AnchoredPosition().x, yPositionUp});
}

} // namespace orvanta
