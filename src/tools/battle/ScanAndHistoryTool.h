#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

class ScanAndHistoryTool : public ToolBase {
public:
    static void ResetHistoryMode();
};

} // namespace orvanta
