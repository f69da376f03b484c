#pragma once

#include "tools/ToolBase.h"

namespace orvanta {

class LandPreviewTool : public ToolBase {}; // shows a land before it is bought

} // namespace orvanta
