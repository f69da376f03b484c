#include "ui/hud/UIFormBottomLabel.h"

#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormBottomLabel> registered;

void UIFormBottomLabel::AddMessage(std::string_view text) {
    message->SetText(text);
    ShowHide(true);
}

void UIFormBottomLabel::ShowHide(bool show) {
    SetShown(message, show && !message->UnformattedText().empty());
}

} // namespace orvanta
