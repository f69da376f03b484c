#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class RequestFragmentsTools {
public:
    static Ref<ToolBase> Create(MapView* view); // the window in which the player asks for a fragment of a card
};

} // namespace orvanta
