#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/settings/FormSettingsViewModel.h"

namespace orvanta {

class UIFormsSettingsViewModelHolder : public ViewModelHolder<FormSettingsViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormsSettingsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSettings : public UIForm {       // It has a tab each for settings, favourite squads and options.
    void MenuItemClicked(Component* button); // of a squad's menu
    BOOST_DESCRIBE_CLASS(UIFormSettings, (UIForm), (), (), (MenuItemClicked))
};

} // namespace orvanta
