#pragma once

#include "sync/commands/BattleActions.h"

namespace orvanta {

class BattleMapView;
class ToolBase;
namespace Halvex {
struct InstantReplaySubscribeFromUserRequest;
}

// Does for the battle view whatever differs between a fought battle, a replay and the check of a replay. It lives as
// long as its view. Most of these moments mean nothing to most helpers.
class BattleViewHelperBase : public RefCounted {
public:
    using World = Ref<Dictionary>;
    static constexpr float BATTLE_SAVE_PERIOD = 20; // real seconds

    ~BattleViewHelperBase() override;

    int32_t At = 0;             // of the battle command that was built last
    int32_t TimeForCollect = 0; // the server's second at which the rules read both worlds
    bool BattleSent() const { return _battleSent; }

    // While the view loads, in this order
    virtual void InitForBattleBeforeViewInitBase(BattleMapView& view, const World& mapObjectsWorld,
                                                 const World& unitsWorld) {}
    virtual void InitForBattleAfterViewInitBase(BattleMapView& view, const World& mapObjectsWorld,
                                                const World& unitsWorld) {}
    virtual void BeforeBattleStartMusic(BattleMapView& view) {}
    virtual void AfterViewInited(BattleMapView& view);
    virtual Ref<ToolBase> GetTool(BattleMapView& view);

    // When the battle begins, in this order
    virtual void SaveDataBeforeBattle(BattleMapView& view) {}
    virtual void BeginBattleInitUnits(BattleMapView& view) {}
    virtual void StartCameraJobs(BattleMapView& view, bool anyTouchHappened) {}
    virtual void BeginBattleSaveJob(BattleMapView& view) {}
    virtual void AfterBattleBegan(BattleMapView& view) {}

    // While it runs
    virtual void PushCurrentWaypoint() {}
    virtual void AddWaypoints() {}
    virtual void StopCameraJobsOnTouch(BattleMapView& view);
    virtual void SaveBattleImmediately(BattleMapView& view) {}
    virtual void ProcessDeployLog(BattleMapView& view) {}
    virtual void NewReplaySubscriber(const Halvex::InstantReplaySubscribeFromUserRequest& request,
                                     BattleMapView& view) {}
    // There is no command for a squad war that has ended meanwhile.
    virtual Ref<BattleActionBase> GetBattleAction(BattleMapView& view, const std::optional<RevengeT>& revenge,
                                                  bool forDryMode);

    // At its end
    virtual void Retreat(BattleMapView& view) {}
    virtual void StopCameraJobs() {}
    virtual void FlyAway(float time) {} // seconds
    virtual void FinishBattle(BattleMapView& view) {}
    virtual void SendBattleAction(BattleMapView& view, bool dry) {}
    virtual void Leave() {} // The map or the program ends, whatever stage the battle has reached.
    virtual void Clear() {}
    virtual void SetCameraToDefaultOrTargetPosition();

    // The attacker's ship, boost and laboratory
    virtual std::string GetAttackerShipObjectId() const; // empty without a ship
    virtual int32_t GetAttackerShipSkinCode(int32_t code, BattleMapView& view) { return code; }
    virtual int32_t GetAttackerShipSkin2Code(int32_t code, BattleMapView& view) { return code; }
    int32_t GetAttackerShipCode() const; // -1 without a ship
    int32_t GetAttackerShipCardSkin(int32_t skin) const;
    static bool HasInventoryArmyBoost(bool& active);
    static int32_t GetLaboratoryLevel();
    static int32_t GetMaxUnitCodeByLabLvl(int32_t unitClass, int32_t labLvl);

protected:
    // What every battle command tells; each kind of command adds its own to this.
    BattleActionBase::Params CommonParams(const BattleMapView& view, const std::optional<RevengeT>& revenge) const;
    static BattleActionBase::Counts ShotsFired(const BattleMapView& view); // by the id of a tower with limited shots
    static void ZoomInOnCommandCenter(BattleMapView& view);
    static std::string Run(ActionBase& action, bool dry); // it gives the error, or an empty text

    bool _battleSent = false;
    std::optional<Waypoint> _initialWaypoint; // where the camera stood when the view was ready
};

} // namespace orvanta
