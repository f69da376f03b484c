#pragma once

#include "model/world/ChangeValue.h"

namespace orvanta {

class ApplyChangesSignal { // what a response of the server has changed on the home base
public:
    orvanta::Changes Changes;
};

} // namespace orvanta
