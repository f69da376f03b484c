/*
 * Fills the frame around a content, namely its title and its optional button. One call sets up
 * both, and an empty button text hides the button; enabling the form gives a button without a
 * label the Ok text.
 */
#include "ui/dialogs/UIFormInvariantContentGui.h"

#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormInvariantContentGui> registered;

UIFormInvariantContentGui::~UIFormInvariantContentGui() = default;

void UIFormInvariantContentGui::OnEnable() {
    UIFormInvariantContent::OnEnable();
    const Handle<ZoText>& label = OptionalButton->ZoTextProp();
    if (!label || label->GetText().empty()) OptionalButton->SetText(GlobalConstants::DialogStrings::Ok);
}

void UIFormInvariantContentGui::SetTitle(std::string_view text) {
    Title->SetText(text);
}

void UIFormInvariantContentGui::SetupFormCommonElements(std::string_view title, std::string_view optionalButtonText) {
    SetTitle(title);
    // Ok is written even though the button is hidden, so that it has a label if
    // ShowHideOptionalButton shows it later.
    OptionalButton->SetText(optionalButtonText.empty() ? GlobalConstants::DialogStrings::Ok.Text()
                                                       : optionalButtonText);
    ShowHideOptionalButton(!optionalButtonText.empty());
}

void UIFormInvariantContentGui::ShowHideOptionalButton(bool show) {
    SetShown(OptionalButton, show);
}

} // namespace orvanta
