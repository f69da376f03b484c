#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class DeepIntegrationTool : public ToolBase { // what the maker's other game offers
public:
    bool MaintenanceMode = false;
};

} // namespace orvanta
