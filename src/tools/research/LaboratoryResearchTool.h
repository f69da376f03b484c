#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class LaboratoryResearchTool : public ToolBase { // It upgrades units in the laboratory.
public:
    static Ref<LaboratoryResearchTool> Create(MapView* view, MapObject& laboratory);
};

} // namespace orvanta
