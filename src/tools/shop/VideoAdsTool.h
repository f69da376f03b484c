#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class VideoAdsTool : public ToolBase {}; // It offers a video for a reward.

} // namespace orvanta
