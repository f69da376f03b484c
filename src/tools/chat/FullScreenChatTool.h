#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FullScreenChatTool : public ToolBase {
public:
    void SetChatFormActivity(bool active);
    static Ref<FullScreenChatTool> GetToolFromObject(MapView* view,
                                                     const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
