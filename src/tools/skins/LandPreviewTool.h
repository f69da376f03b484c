#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class LandPreviewTool : public ToolBase {}; // shows a land before it is bought

} // namespace orvanta
