#pragma once

#include "engine/base/Value.h"
#include "net/Fwd.h"

namespace orvanta {

class MapView;
class ToolBase;
enum class SquadWarVisualStates : int32_t;

class SquadWarHelper {
public:
    static bool HasSquadWarDamageDoneInfo(const class BattleMapView* view);
    static int32_t GetSquadWarChestChanceLoot(MapView* view); // It gives whole percent.
    static void ShowLootOfVisitedBase(ToolBase& visitTool);   // The tool gets the form that tells what can be won.
    static bool IsSquadWarV2();
    static bool IsSquadWarBattle(); // played or watched
    SquadWarVisualStates CurrentSquadWarVisualState() const;
    SquadWarVisualStates CurrentSquadWarVisualStateNoOverride() const; // whatever the debug console says
    SquadWarVisualStates GetVisualStateForNotCurrentSquadWar(const Halvex::SquadWarResponse& squadWarResponse,
                                                             SquadWarVisualStates defaultVisualState) const;
    int32_t GetCurrentSquadWarNextEventAt() const; // server second at which the next phase begins; 0: none
    // These two restore a saved tool. They give none when its war is over.
    static Ref<ToolBase> GetSquadWarTool(MapView* view, const Value& data);
    static Ref<ToolBase> GetSquadWarV2Tool(MapView* view, const Value& data);
    Ref<ToolBase> CreateSquadWarTool(MapView* view, std::optional<int32_t> squadWarId);
    void StartSquadWarEventsTracking();
    void StopSquadWarEventsTracking();
};

} // namespace orvanta
