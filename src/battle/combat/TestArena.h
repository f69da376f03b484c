/*
 * Runs real battle objects in a test without a map. The constructor binds the services, creates
 * the AI singleton and opens the battle log; Tower, Attacker, Defender and Cast then build objects
 * from a line of JSON, and RunTo moves the clock and lets the AI work up to it. Towers go into
 * `buildings` and units into `units` or `defenders`, the collections the AI was given while they
 * were still empty. Make towers before attackers: Attacker offers its unit just to the towers that
 * exist at that moment.
 */
#pragma once

#include "app/signals/ScreenSignals.h"
#include "app/signals/SquadSignals.h"
#include "battle/ai/AI.h"
#include "battle/ai/BattleStates.h"
#include "battle/combat/BattleMemory.h"
#include "battle/objects/ObjectStates.h"
#include "battle/objects/TestMapObjects.h"
#include "battle/perks/Perk.h"
#include "battle/results/BattleLogBuilder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "features/skins/LandSkinsHelper.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/managers/walls/WallRenderMgr.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "views/base/UpgradeBubbles.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"

namespace orvanta {

// A battle without a map: the real queue and states move objects whose whole configuration is a line of the test. Units
// stand still, and nobody can summon. Times count from the battle's start.
class TestArena : public TestMapObjects {
protected:
    // Milliseconds. The widening comes before the multiplication, so the product is formed in 64
    // bits.
    static constexpr int64_t start = int64_t{firstSecond} * 1000;
    using Points = std::vector<int32_t>;

    TestArena() {
        PlatformHelper::IsReplayChecker = true; // Nothing is shown.
        game.signals.Declare<OnSquadUnitsChangedSignal>();
        game.state.AppState = AppState::Battle;
        // Tower() writes its entry into this empty map, so the map has to exist before the first
        // tower.
        game.model.opponent = Json::Read(R"({"map": {}})").AsDictionary();
        build->aiVersion = 34;
        StaticDependenciesHolder::BuildSettings = *build;
        Serve(factory, ownValues, plates, buffPlates, graphics, game.state, arrows, lands, game.queries, game.model);
        AI::GetInstance(units, buildings, squad, defenders, attackerHeroes, defenderHeroes);
        BattleLogBuilder::Instance().AddBattleEntry(start, BattleLogAction::S);
    }

    // Undoes the process-wide state that the constructor set, so that the next test does not
    // inherit it. The objects are cleared here because the services, being members, are still
    // alive while this body runs.
    ~TestArena() override {
        AI::Reset();
        for (const Ref<MapObject>& object : all) object->Clear();
        BattleMemory::Clear();
        BattleLogBuilder::Instance().Clear();
        StaticDependenciesHolder::BuildSettings.Clear();
        PlatformHelper::IsReplayChecker = false;
    }

    // `values` are the keys of an item, and `settings` those of the tower's entry in the world.
    AttackerBattleMapObject& Tower(std::string_view className, Int2 cell, const std::string& values,
                                   const std::string& settings = {}) {
        auto& tower = Create<AttackerBattleMapObject>(className, cell, values);
        // The key is the object ID, which Create has just assigned. Empty `settings` still give
        // the tower an entry, "{}".
        game.model.opponent->operator[]("map").AsDictionary()->Set(std::to_string(tower.ObjectId()),
                                                                   Json::Read("{" + settings + "}"));
        buildings[tower.ObjectId()] = &tower;
        AI::Instance()->SetTargets();
        tower.SetState(New<SearchingForTargetState>(tower));
        return tower;
    }

    // Lays `values` over a default item: `"Hitpoints": 50` changes the hit points and leaves the
    // other two defaults alone. The class made for `className` must derive from T, or the cast at
    // the end throws std::bad_cast.
    template <class T = Unit> T& Create(std::string_view className, Int2 cell, const std::string& values) {
        const Ref<MapObject> object = all.emplace_back(factory.CreateByClassName(className));
        const Ref<Dictionary> item =
            Json::Read(R"({"Hitpoints": 1000, "GroundTargets": true, "class_id": 100})").AsDictionary();
        // `given` holds the parsed dictionary for the whole loop; a temporary in the range
        // expression could die before the first pass.
        for (const Value given = Json::Read("{" + values + "}"); const auto& [key, value] : *given.AsDictionary())
            item->Set(key, value);
        object->SetProperties(item);
        // Objects with the same ClassId() get the same code, and so share one list within an army.
        object->SetCode(object->ClassId() + 1);
        // The object is already in `all`, so IDs begin at 1, and they stay unique because nothing
        // here removes from `all`.
        object->SetObjectId(static_cast<int32_t>(all.size()));
        object->SetState(ObjectStates::Normal);
        object->SetPosition(cell);
        object->ObjTimePair.Obj = object.get();
        object->LastActionAt = start + now;
        if (AsUnit(object.get())) AI::Instance()->SetTargetForOneUnit(object.get());
        return dynamic_cast<T&>(*object);
    }

    Unit& Attacker(Int2 cell, const std::string& values = {}, std::string_view className = "Unit") {
        Unit& unit = Enlist(Create(className, cell, values), units);
        for (const auto& [id, tower] : buildings) {
            As<AttackerBattleMapObject>(tower.get())->CheckDistanceAndSetTargetForTurret(unit, start + now);
        }
        return unit;
    }

    // Unlike Attacker, this offers the unit to no tower.
    Unit& Defender(Int2 cell, const std::string& values = {}, std::string_view className = "UnitTargeted") {
        Unit& unit = Enlist(Create(className, cell, values), defenders);
        unit.DefenderUnit = true;
        return unit;
    }

    // The perk is deployed at the current `now`: after RunTo(500) that is start + 500. It joins no
    // army.
    Perk& Cast(std::string_view className, Int2 cell, const std::string& values) {
        Perk& perk = Create<Perk>(className, cell, values);
        perk.Deploy(start + now);
        return perk;
    }

    // `time` counts from the start of the battle. The queue's clock and `now` move first, then Run
    // is repeated until it reports true, so one call may take several passes.
    void RunTo(int64_t time) {
        game.sync.Queue.UpdateServerTimeTESTONLY(start + (now = time));
        while (!AI::Instance()->Run(start + time)) {
        }
    }

    // Gives the missing hit points in the order of the arguments: 850 left of 1000 yields 150.
    static Points Lost(std::initializer_list<const MapObject*> objects) {
        Points points;
        for (const MapObject* object : objects) points.push_back(object->HPMax() - object->HP());
        return points;
    }

    int64_t now = 0;

private:
    // Takes an object's configuration straight from its own properties, whatever `raw` says. The
    // first using-declaration keeps the base's other LoadConfig overloads visible, which the
    // override would hide.
    struct OwnValues : MapObjectCachedValueSource {
        using MapObjectCachedValueSource::LoadConfig;
        using MapObjectCachedValueSource::MapObjectCachedValueSource;
        MapObjectCache LoadConfig(const MapObject& object, bool /*raw*/) override {
            return MapObjectCache(object.Properties());
        }
    };

    template <class... Services> void Serve(Services&... services) {
        (game.container.Bind<Services>().Instance(services), ...);
    }

    // Puts the unit into its army and arranges its removal: when it is destroyed, the handler
    // drops it from the army's list and from the targets of each tower, so neither keeps a fallen
    // unit.
    Unit& Enlist(Unit& unit, SortedUnits& army) {
        unit.UnitIndex = static_cast<int32_t>(all.size());
        unit.SetIsDeployed(true);
        unit.SetState(New<WaitingState>(unit));
        army[unit.Code()].emplace_back(&unit);
        unit.Destroyed.Add([this, &army](MapObject& fallen, int64_t /*time*/) {
            std::erase(army[fallen.Code()], &fallen);
            for (const auto& [id, tower] : buildings) As<AttackerBattleMapObject>(tower.get())->RemoveTarget(fallen);
        });
        return unit;
    }

    // Declares the signal while the members are being initialised, because `plates` receives the
    // bus before the constructor's body runs.
    static SignalBus& WithCameraSignal(SignalBus& signals) {
        signals.Declare<GameCameraSwitchCameraSignal>();
        return signals;
    }

    // Members are constructed in this order, so each one stands below those that its initialiser
    // uses. The Lazy members let a service refer to one that is constructed later, as `plates`
    // does with `buffPlates`.
    const Ref<BuildSettingsAsset> build = New<BuildSettingsAsset>();
    OwnValues own{game.queries, functions};
    // Serve binds by static type, so this reference registers `own` under the base class.
    MapObjectCachedValueSource& ownValues = own;
    LoggerOf<MapObjectFactory> factoryLog{game.loggers};
    MapObjectFactory factory{game.container, game.queries, game.state, game.signals, factoryLog};
    Lazy<App> app{game.container};
    Lazy<BackPlateRenderMgr> latePlates{game.container};
    Lazy<BackPlateBuffRenderMgr> lateBuffPlates{game.container};
    Lazy<BackPlateDescHolder> plateLooks{game.container};
    BackPlateRenderMgr plates{lateBuffPlates, WithCameraSignal(game.signals)};
    BackPlateBuffRenderMgr buffPlates{game.queries};
    WallRenderMgr walls{game.signals};
    GraphicSettingsMgr graphics{plates, walls};
    UpgradeBubbles arrows;
    LoggerOf<LandSkinsHelper> landsLog{game.loggers};
    LandSkinsHelper lands{app,          latePlates, plateLooks,   scripts->lua, game.sync.Queue,
                          game.queries, game.model, game.signals, landsLog};
    SortedUnits units, squad, defenders;
    ObjectsById buildings;
    MapObjectList attackerHeroes, defenderHeroes, all;
};

} // namespace orvanta
