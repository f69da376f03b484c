/*
 * Turns the keys and parameters of a popup into the texts to show, and answers whether it must
 * wait for the preloader. Titles, descriptions and button labels all pass through
 * GetLocalizedTextWithParametersSupport, so they treat empty keys and missing parameters alike.
 */
#include "sync/records/PopupParameters.h"

#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

PopupParameters::PopupParameters() = default;
// Defined here because the header only declares Errors, while the popup owns references to it.
PopupParameters::~PopupParameters() = default;

std::string PopupParameters::GetLocalizedTextWithParametersSupport(std::string_view localizationKey,
                                                                   const std::vector<std::string>& parameters) {
    if (localizationKey.empty()) return "";
    const std::string text = L10N::GetLocalizedOrInputValue(localizationKey);
    // Without parameters no formatting takes place, so braces in the text stay as they are. With
    // the parameter "7", "Level {0}" becomes "Level 7".
    if (parameters.empty()) return text;
    const std::vector<FormatArg> arguments(parameters.begin(), parameters.end());
    return FormatListOrAsIs(text, arguments);
}

std::string PopupParameters::GetTitle() const {
    return GetLocalizedTextWithParametersSupport(title, title_params);
}

std::string PopupParameters::GetDescription() const {
    return GetLocalizedTextWithParametersSupport(description, description_params);
}

std::string PopupParameters::GetNewSeasonTitle() const {
    return GetLocalizedTextWithParametersSupport(new_season_title, {});
}

// The default serves only a popup without buttons; a first button with an empty text gives "".
std::string PopupParameters::GetFirstButtonText(std::string_view defaultValue) const {
    return buttons.empty() ? std::string(defaultValue) : buttons.front()->GetButtonText();
}

std::string PopupButton::GetButtonText() const {
    return PopupParameters::GetLocalizedTextWithParametersSupport(text, text_params);
}

bool PopupParameters::WaitTillPreloaderFinished() const {
    return wait_preloader_closed || std::ranges::any_of(buttons, [](const Ref<PopupButton>& button) {
               // The action is lowered before the comparison, so the literal must stay in lower
               // case.
               return Strings::Lower(button->action) == "openshopshowdeduvas";
           });
}

// Shows the raw keys, neither translated nor filled with parameters.
std::string PopupParameters::ToString() const {
    return Format("[PopupParameters popup_type={0}, title={1}, description={2}]", popup_type, title, description);
}

} // namespace orvanta
