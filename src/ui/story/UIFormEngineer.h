#pragma once

#include "ui/forms/UIForm.h"
#include "ui/story/EngineerDataViewModel.h"

namespace orvanta {

class UIFormEngineer : public UIForm { // The adviser speaks here; its tool gives it a view model.
public:
    UIAction<> FormOpenedEvent;
    void FormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormEngineer, (UIForm), (), (), ())
};

class UIFormEngineerHolder : public ViewModelHolder<EngineerDataViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormEngineerHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
