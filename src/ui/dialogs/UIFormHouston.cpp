/*
 * Steps through a queue of errors, one for each press of the refresh button, and asks to be closed
 * when none is left. InitErrors fills the queue and calls the button's handler itself to show the
 * first. InitDefaultError empties it, so that the next press closes the form. Both ways write
 * their texts through ShowTexts.
 */
#include "ui/dialogs/UIFormHouston.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormProblemReportRefreshConstants.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "sync/records/SystemResponse.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormHouston> registered;

using GlobalConstants::DialogStrings;
using Texts = GlobalConstants::FormProblemReportRefreshConstants;

UIFormHouston::UIFormHouston() = default;
UIFormHouston::~UIFormHouston() = default;

void UIFormHouston::InitErrors(std::vector<Ref<Errors>> errors) {
    _errors.assign(errors.begin(), errors.end());
    ButtonRefreshClicked();
}

void UIFormHouston::InitDefaultError() {
    _errors.clear();
    ShowTexts(Texts::Message, DialogStrings::Ok, true);
}

void UIFormHouston::ButtonRefreshClicked() {
    // This comes before the check for an empty queue, so a list of nothing but ignored errors
    // closes the form at once, even from InitErrors.
    std::erase_if(_errors, [](const Ref<Errors>& error) { return error->ignore; });
    if (_errors.empty()) return InvokeUIAction(CloseEvent);
    const Ref<Errors> error = _errors.front();
    _errors.pop_front();
    const std::string message = L10N::GetLocalizedL10NInfo(error->message_code);
    // The shown error has left the queue by now: of two errors the first gets Next and the second
    // Ok. A code without a localized text falls back to the general message.
    ShowTexts(message.empty() ? std::string(Texts::Message) : message,
              _errors.empty() ? DialogStrings::Ok : DialogStrings::Next, false);
}

void UIFormHouston::ShowTexts(std::string_view message, std::string_view refresh, bool canReport) {
    SetMessageTitle(Texts::Title);
    SetMessageText(message);
    SetRefreshButtonText(refresh);
    SetReportButtonText(Texts::ReportButtonText);
    if (ReportButton) ReportButton->GetSceneObject().SetActive(canReport);
}

void UIFormHouston::SetMessageTitle(std::string_view text) {
    if (TitleTextSprite) TitleTextSprite->SetText(text);
}

void UIFormHouston::SetMessageText(std::string_view text) {
    if (MessageTextSprite) MessageTextSprite->SetText(text);
}

void UIFormHouston::SetRefreshButtonText(std::string_view text) {
    if (RefreshButton) RefreshButton->SetText(text);
}

void UIFormHouston::SetReportButtonText(std::string_view text) {
    if (ReportButton) ReportButton->SetText(text);
}

} // namespace orvanta
