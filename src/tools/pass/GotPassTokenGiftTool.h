#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class GotPassTokenGiftTool : public ToolBase { // It tells who has given the player a pass token.
public:
    static Ref<GotPassTokenGiftTool> Create(MapView* view, std::string userName);
};

} // namespace orvanta
