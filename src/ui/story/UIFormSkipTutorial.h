#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormSkipTutorial : public UIForm {
public:
    UIAction<> SkipTutorialEvent;
    void SkipTutorialClicked() { InvokeUIAction(SkipTutorialEvent); }
    BOOST_DESCRIBE_CLASS(UIFormSkipTutorial, (UIForm), (SkipTutorialClicked), (), ())
};

} // namespace orvanta
