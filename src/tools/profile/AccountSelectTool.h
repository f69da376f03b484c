#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AccountSelectTool : public ToolBase { // It lets the player choose between two accounts.
};

} // namespace orvanta
