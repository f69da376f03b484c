/*
 * Shows a message with its plate, or hides both together.
 */
#include "ui/hud/UIFormBottomLabel.h"

#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormBottomLabel> registered;

void UIFormBottomLabel::AddMessage(std::string_view text) {
    // The text goes in first, because ShowHide reads it to decide whether anything is shown.
    message->SetText(text);
    ShowHide(true);
}

void UIFormBottomLabel::ShowHide(bool show) {
    const bool isShown = show && !message->UnformattedText().empty();
    SetShown(message, isShown);
    SetShown(Plate, isShown);
}

} // namespace orvanta
