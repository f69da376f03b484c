#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormSkipTutorial : public UIForm { // a button over the tutorial
public:
    UIAction<> SkipTutorialEvent;
    void SkipTutorialClicked() { InvokeUIAction(SkipTutorialEvent); }
    BOOST_DESCRIBE_CLASS(UIFormSkipTutorial, (UIForm), (SkipTutorialClicked), (), ())
};

} // namespace orvanta
