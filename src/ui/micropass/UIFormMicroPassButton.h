#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormMicroPassButton : public UIForm { // Its view model supplies a button for each micro pass.
    BOOST_DESCRIBE_CLASS(UIFormMicroPassButton, (UIForm), (), (), ())
};

} // namespace orvanta
