#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormCommandCenter
    : public UIForm { // All that it shows is bound to the view model of a profile's command center.
    BOOST_DESCRIBE_CLASS(UIFormCommandCenter, (UIForm), (), (), ())
};

} // namespace orvanta
