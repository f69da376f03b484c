#pragma once

#include "engine/base/Event.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class FeedbackTool : public ToolBase { // asks what the player thinks of the game
public:
    Event<> DestroySelf; // it wants to be closed
    Event<> MaybeLater, NeverAskAgain, RateTheApp, Feedback;
};

} // namespace orvanta
