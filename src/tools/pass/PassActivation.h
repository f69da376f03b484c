#pragma once

#include "app/signals/ApplyChangesSignal.h"

namespace orvanta {

class ToolBase;

// What the windows share that offer the premium lines of the pass.
struct PassActivation {
    static bool WithTokens(ToolBase& tool);                // It tells why when it gives false.
    static bool IsAmong(const ApplyChangesSignal& signal); // A premium line has become active.
};

} // namespace orvanta
