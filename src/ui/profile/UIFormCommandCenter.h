#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

// All that it shows is bound to the view model of a profile's command center.
class UIFormCommandCenter : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormCommandCenter, (UIForm), (), (), ())
};

} // namespace orvanta
