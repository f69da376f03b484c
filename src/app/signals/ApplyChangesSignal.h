#pragma once

#include "model/world/ChangeValue.h"

namespace orvanta {

// Tells what a response of the server has changed on the home base.
class ApplyChangesSignal {
public:
    orvanta::Changes Changes;
};

} // namespace orvanta
