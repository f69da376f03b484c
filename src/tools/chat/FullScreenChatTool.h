#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FullScreenChatTool : public ToolBase {
public:
    void SetChatFormActivity(bool active);
};

} // namespace orvanta
