/*
 * Passes clicks on a menu's buttons to the view model of the settings form.
 */
#include "ui/settings/UIFormSettings.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIFormSettings> form;
static const Registered<UIFormsSettingsViewModelHolder> holder;

void UIFormSettings::MenuItemClicked(Component* button) {
    auto* settings = dynamic_cast<FormSettingsViewModel*>(std::to_address(ViewModelHolder()->ViewModel()));
    // If either cast gives null, the click is dropped.
    if (auto* entry = dynamic_cast<ZO_Btn*>(button); settings && entry) settings->OnUIMenuButtonsClick(entry);
}

} // namespace orvanta
