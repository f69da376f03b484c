#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FriendsTool : public ToolBase { // It shows the player's friends.
public:
    enum class TabMode : int32_t { friends = 0, squads = 1, settings = 2 };
    static Ref<FriendsTool> Create(MapView* view, TabMode tab);
    static Ref<FriendsTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
