#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AsteroidsRuzozCampaignTool : public ToolBase {}; // It is the root tool of the zerg campaign's map.

} // namespace orvanta
