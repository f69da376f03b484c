#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class InvasionCampaignTool : public ToolBase { // It shows the invasion.
public:
    static Ref<InvasionCampaignTool> GetTool(MapView* view,
                                             const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
