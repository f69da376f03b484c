#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SelectObjectTool : public ToolBase {
public:
    void ActionClickedHandler(std::string_view action);
    void HighlightAction(std::string_view action);
};

} // namespace orvanta
