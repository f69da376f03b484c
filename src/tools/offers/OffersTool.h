#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class OffersTool : public ToolBase { // It shows the running offers.
public:
    static Ref<OffersTool> Create(MapView* view);
};

} // namespace orvanta
