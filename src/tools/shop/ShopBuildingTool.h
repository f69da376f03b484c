#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ShopBuildingTool : public ToolBase {}; // It shows the shop's page of one building.

} // namespace orvanta
