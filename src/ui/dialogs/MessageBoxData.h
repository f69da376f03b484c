#pragma once

#include "model/world/Label.h"

namespace orvanta {

class UIButtonModel;

struct MessageBoxData { // what a message box says, as scripts give it
    Label Title, Description;
    Ref<UIButtonModel> YesButton;
};

} // namespace orvanta
