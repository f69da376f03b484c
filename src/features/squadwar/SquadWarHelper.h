#pragma once

#include "engine/base/Value.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

class BattleMapView;
class CrystalsDropChance;
class CurrentSquadWarChangedSignal;
class MapView;
class PassRewardDataItem;
class SignalBus;
class SquadInfoChangedSignal;
class SquadWarAsteroid;
class SquadWarInfo;
class ToolBase;

enum class AsteroidsVisualModes : int32_t { None, Both, Our }; // whose war bases a map shows

// How the squad war runs for the player: its stage as screens show it, what he may do there, and what it yields. Only
// the second kind of war has stages of its own; the first one's stand in the squad's records.
class SquadWarHelper {
public:
    explicit SquadWarHelper(SignalBus& signalBus);

    static bool IsSquadWarV2();
    static bool IsSquadWarBattle(); // played or watched
    Ref<ToolBase> CreateSquadWarTool(MapView* view, std::optional<int32_t> squadWarId);
    // These two restore a saved tool. They give none when its war is over.
    static Ref<ToolBase> GetSquadWarTool(MapView* view, const Value& data);
    static Ref<ToolBase> GetSquadWarV2Tool(MapView* view, const Value& data);

    // ---- Stages

    std::optional<SquadWarVisualStates> OverridenVisualState; // while a screen shows another war
    SquadWarVisualStates CurrentSquadWarVisualState() const;
    SquadWarVisualStates CurrentSquadWarVisualStateNoOverride() const { return _visualState; }
    void SetCurrentSquadWarVisualState(SquadWarVisualStates state);
    Task<SquadWarVisualStates> GetSquadWarVisualState(CancellationToken token, std::optional<int32_t> squadWarId);
    Task<> RefreshCurrentSquadWarVisualState(CancellationToken token);
    void StartSquadWarEventsTracking(); // wakes when the next stage begins
    void StopSquadWarEventsTracking() { _tracking.Cancel(); }
    int32_t GetCurrentSquadWarNextEventAt() const; // server second at which the next stage begins; 0: none
    int32_t GetEndAtOfCurrentSquadWar() const;     // 0: it is over

    SquadWarVisualStates GetVisualStateForNotCurrentSquadWar(const Halvex::SquadWarResponse& squadWarResponse,
                                                             SquadWarVisualStates defaultVisualState) const;
    SquadWarVisualStates SetVisualStateForCurrentSquadWar(const SquadWarInfo* current,
                                                          const Halvex::SquadWarResponse& squadWarResponse,
                                                          SquadWarVisualStates defaultVisualState) const;
    SquadWarVisualStates GetCurrentSquadWarInfoVisualState(const SquadWarInfo& current,
                                                           const Halvex::SquadWarResponse& squadWarResponse) const;
    static bool ParticipatingInWar(SquadWarVisualStates visualState);
    static AsteroidsVisualModes GetAsteroidsMode(SquadWarVisualStates visualState);
    static bool WarEventsIsVisible(std::optional<SquadWarVisualStates> visualState);
    bool WarEventsIsVisible() const { return WarEventsIsVisible(CurrentSquadWarVisualState()); }
    bool PlayerLootIsVisible() const { return ParticipatingInWar(CurrentSquadWarVisualState()); }

    // ---- The map

    static std::string_view GetAsteroidSquadWarBubbleCode();
    std::vector<std::string> GetAsteroidAvailableActions(const SquadWarAsteroid& asteroid) const;
    static bool CanAttack(const SquadWarMember* own, const SquadWarMember& member);

    // ---- What a war yields

    static bool HasSquadWarDamageDoneInfo(const BattleMapView* view);
    static std::vector<Ref<PassRewardDataItem>> GetLoot(const SquadInfo* squadInfo, ButtleResult battleResult);
    static int32_t ShareOfLoot(int32_t total, ButtleResult battleResult); // as shown, and as paid
    static float GetLootCoeff(ButtleResult battleResult);
    // Both in percent
    static int32_t GetSquadWarChestChanceLoot(MapView* view);
    static int32_t SquadWarChestChanceLoot(int32_t ourCcLevel, int32_t opponentCcLevel);
    static Ref<CrystalsDropChance> GetSquadWarVisitCrystalsDropChance();
    static void ShowLootOfVisitedBase(ToolBase& visitTool); // The tool gets the form that tells what can be won.
    // The player's last war. None while its results are not known.
    Task<Ref<SquadInfo>> GetSquadWarResultsData(CancellationToken token);

private:
    void OnCurrentSquadWarChangedSignalHandler(const CurrentSquadWarChangedSignal& signal);
    void OnSquadInfoChangedSignalHandler(const SquadInfoChangedSignal& signal);
    Task<> SquadEventCheckTask(int32_t at, CancellationToken token);

    SignalBus& _signalBus;
    SquadWarVisualStates _visualState = SquadWarVisualStates::None;
    RunSlot _tracking;
};

} // namespace orvanta
