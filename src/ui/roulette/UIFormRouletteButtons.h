#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormRouletteButtons : public UIForm { // Its view model supplies a button for each roulette.
    BOOST_DESCRIBE_CLASS(UIFormRouletteButtons, (UIForm), (), (), ())
};

} // namespace orvanta
