#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ReplayTool : public ToolBase { // It is the root tool of a replay.
public:
    void BlockGUI();
    void ReturnHome();
    void CheckTimeAndReturnHomeButton();
    static inline bool _resetSavedOffset = false;
};

} // namespace orvanta
