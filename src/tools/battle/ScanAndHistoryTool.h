#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ScanAndHistoryTool : public ToolBase {
public:
    static void ResetHistoryMode();
};

} // namespace orvanta
