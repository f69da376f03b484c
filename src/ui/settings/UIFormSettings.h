#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/settings/FormSettingsViewModel.h"

namespace orvanta {

class UIFormsSettingsViewModelHolder : public ViewModelHolder<FormSettingsViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormsSettingsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// A tab each for settings, favourite squads and options.
class UIFormSettings : public UIForm {
    void MenuItemClicked(Component* button); // of a squad's menu
    BOOST_DESCRIBE_CLASS(UIFormSettings, (UIForm), (), (), (MenuItemClicked))
};

} // namespace orvanta
