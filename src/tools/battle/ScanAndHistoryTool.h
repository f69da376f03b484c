#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ScanAndHistoryTool : public ToolBase {
public:
    static void ResetHistoryMode();
    static Ref<ScanAndHistoryTool> GetTool(MapView* view,
                                           const Value& data); // It restores what Save gave, or gives none.
    static Ref<ScanAndHistoryTool> Create(MapView* view, bool openAttackSheet);
};

} // namespace orvanta
