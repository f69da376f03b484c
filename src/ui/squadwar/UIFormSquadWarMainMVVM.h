#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/squadwar/FormSquadWarMainMVVMViewModel.h"

namespace orvanta {

class RectTransform;

class UIFormSquadWarMainMVVMHolder : public ViewModelHolder<FormSquadWarMainMVVMViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSquadWarMainMVVMHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSquadWarMainMVVM : public UIForm { // over the map of a squad war
public:
    UIAction<Handle<RectTransform>> OnMedalsIconClicked;
    Handle<RectTransform> medalIcon, medalsLight;

    void PlayExpAnimation(int32_t medalsCount); // Medals fly to the counter of the squad's experience.
    void OnMedalsClicked(Component* icon);

    BOOST_DESCRIBE_CLASS(UIFormSquadWarMainMVVM, (UIForm), (medalIcon, medalsLight, OnMedalsClicked), (), ())
};

} // namespace orvanta
