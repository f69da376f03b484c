#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ShopTreasureTool : public ToolBase {}; // It shows the shop's treasures.

} // namespace orvanta
