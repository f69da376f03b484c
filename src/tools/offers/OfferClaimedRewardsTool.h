#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class OfferClaimedRewardsTool : public ToolBase { // It shows what an offer has brought.
public:
    static Ref<OfferClaimedRewardsTool> Create(MapView* view, std::string packId);
};

} // namespace orvanta
