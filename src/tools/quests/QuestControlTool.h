#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class QuestControlTool : public ToolBase { // It shows the player's tasks and achievements.
public:
    enum class LayoutType : int32_t { None = 0, Common, Achievement, GrowthFund, SantaTree, GiftsToTheSquad };
    enum class OpenModes : int32_t { Normal = 0, Christmas = 1 };
    struct Data {
        OpenModes OpenMode{};
        LayoutType LayoutToOpen{};
    };
    static Ref<QuestControlTool> Create(MapView* view, Data data);
};

} // namespace orvanta
