#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class InboxTool : public ToolBase { // It shows the inbox.
public:
    static Ref<InboxTool> Create(MapView* view);
    static Ref<InboxTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
