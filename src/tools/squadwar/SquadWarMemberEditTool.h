#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadWarMember;

class SquadWarMemberEditTool : public ToolBase { // It serves a member's base in a squad war.
public:
    enum class ActionType : int32_t { donate = 0, request = 1, results = 2, attack = 3 };
    struct ToolSetupData {
        Ref<SquadWarMember> MemberData;
        bool Enemy = false;
        ActionType Type{};
    };

    static Ref<SquadWarMemberEditTool> Create(MapView* view, ToolSetupData data);
    static Ref<SquadWarMemberEditTool> GetTool(MapView* view,
                                               const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
