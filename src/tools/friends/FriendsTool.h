#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FriendsTool : public ToolBase { // It shows the player's friends.
public:
    static Ref<FriendsTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
