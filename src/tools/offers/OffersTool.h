#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class OffersTool : public ToolBase {}; // It shows the running offers.

} // namespace orvanta
