#pragma once

#include "app/signals/ApplyChangesSignal.h"

namespace orvanta {

class ToolBase;

// What the windows share that offer the premium lines of the pass.
struct PassActivation {
    static bool WithTokens(ToolBase& tool);                // false: tells why
    static bool IsAmong(const ApplyChangesSignal& signal); // whether a premium line has become active
};

} // namespace orvanta
