/*
 * Declares a form for the loading state and the model behind it. Plain values arrive in
 * LoadingStateModel, and UpdateStaticData() carries them into properties of the same names.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

struct LoadingStateModel {
    std::string Title, Status;
    bool AnimateTitle = false;
};

class LoadingStateViewModel : public ViewModel<LoadingStateModel> {
public:
    Property<std::string> Title, Status;
    Property<bool> AnimateTitle;
    void UpdateStaticData() override;
    // A new property must be listed here as well as copied in UpdateStaticData(), or it stays
    // unknown to reflection.
    BOOST_DESCRIBE_CLASS(LoadingStateViewModel, (), (Title, Status, AnimateTitle), (), ())
};

class LoadingStateModelHolder : public ViewModelHolder<LoadingStateViewModel> {
    BOOST_DESCRIBE_CLASS(LoadingStateModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormLoadingState : public UIForm { // It covers a download with a title and a status line.
    BOOST_DESCRIBE_CLASS(UIFormLoadingState, (UIForm), (), (), ())
};

} // namespace orvanta
