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
    // Counts real seconds.
    static constexpr float BATTLE_SAVE_PERIOD = 20;

    ~BattleViewHelperBase() override;

    int32_t At = 0;
    // It is the server's second at which the rules read both worlds.
    int32_t TimeForCollect = 0;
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
    // The time counts seconds.
    virtual void FlyAway(float time) {}
    virtual void FinishBattle(BattleMapView& view) {}
    virtual void SendBattleAction(BattleMapView& view, bool dry) {}
    virtual void Clear() {}
    virtual void SetCameraToDefaultOrTargetPosition();

    // The attacker's ship, boost and laboratory
    // Gives an empty text without a ship.
    virtual std::string GetAttackerShipObjectId() const;
    virtual int32_t GetAttackerShipSkinCode(int32_t code, BattleMapView& view) { return code; }
    virtual int32_t GetAttackerShipSkin2Code(int32_t code, BattleMapView& view) { return code; }
    // Gives -1 without a ship.
    int32_t GetAttackerShipCode() const;
    int32_t GetAttackerShipCardSkin(int32_t skin) const;
    static bool HasInventoryArmyBoost(bool& active);
    static int32_t GetLaboratoryLevel();
    static int32_t GetMaxUnitCodeByLabLvl(int32_t unitClass, int32_t labLvl);

protected:
    // What every battle command tells; each kind of command adds its own to this.
    BattleActionBase::Params CommonParams(const BattleMapView& view, const std::optional<RevengeT>& revenge) const;
    // The shots stand by the id of a tower with limited shots.
    static BattleActionBase::Counts ShotsFired(const BattleMapView& view);
    static void ZoomInOnCommandCenter(BattleMapView& view);
    // Gives the error, or an empty text.
    static std::string Run(ActionBase& action, bool dry);

    bool _battleSent = false;
    // Here the camera stood when the view was ready.
    std::optional<Waypoint> _initialWaypoint;
};

} // namespace orvanta
