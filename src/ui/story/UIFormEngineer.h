#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormEngineer : public UIForm { // The adviser speaks here; its tool gives it a view model.
public:
    UIAction<> FormOpenedEvent;
    void FormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormEngineer, (UIForm), (), (), ())
};

} // namespace orvanta
