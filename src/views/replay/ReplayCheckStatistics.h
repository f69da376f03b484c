#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Value.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class AnalyticsEvents;
class BattleMapView;
class ConfigQueryHelpers;
class LibModel;
class MapObjectValueSource;

// What a checked battle tells those who balance the game: what each kind of object dealt, took and cost.
class ReplayCheckStatistics : public RefCounted {
public:
    struct ReplayObjStat { // the names of its fields are the keys of the record that is sent
        int32_t replay_id = 0, code = 0;
        bool attacker = false;
        int32_t deployed_count = 0, total_count = 0, lost_count = 0, housing_space = 0, production_cost = 0;
        ResourceType production_resource = ResourceType::none;
        int32_t resources_lost_minerals = 0, resources_lost_uranium = 0, resources_lost_gold_ore = 0;
        std::string attacker_uid, defender_uid;
        int32_t attacker_fame = 0, defender_fame = 0, attacker_level = 0, defender_level = 0;
        int32_t attacker_cc_level = 0, defender_cc_level = 0, damage_got = 0, damage_made = 0, stars = 0;
        BOOST_DESCRIBE_CLASS(ReplayObjStat, (),
                             (replay_id, code, attacker, deployed_count, total_count, lost_count, housing_space,
                              production_cost, production_resource, resources_lost_minerals, resources_lost_uranium,
                              resources_lost_gold_ore, attacker_uid, defender_uid, attacker_fame, defender_fame,
                              attacker_level, defender_level, attacker_cc_level, defender_cc_level, damage_got,
                              damage_made, stars),
                             (), ())
    };

    ReplayCheckStatistics(const BattleMapView* view, LibModel& libModel, ConfigQueryHelpers& configQueryHelpers,
                          AnalyticsEvents& analyticsEvents, MapObjectValueSource& valueSource);

    std::vector<Ref<Dictionary>> CollectObjectsStat(); // one record for each code and side
    void ProcessAllUnitsCommonStats();                 // it sends one event for each unit code

private:
    struct UnitStat {
        int32_t DamageDone = 0, DamageReceived = 0;
        bool Attacker = false;
    };

    ReplayObjStat& StatOf(int32_t code, bool attacker, std::string_view resource = {});
    void AddShotsOfTowers();
    void AddDamagedObject(const std::string& id, int32_t damage);
    void AddDamageByCodes();
    void AddCommonValues(ReplayObjStat& stat) const;
    int32_t LevelOfItem(int32_t code) const;

    const BattleMapView& _view;
    LibModel& _libModel;
    ConfigQueryHelpers& _configQueryHelpers;
    AnalyticsEvents& _analyticsEvents;
    MapObjectValueSource& _valueSource;
    std::map<std::string, ReplayObjStat> _objects; // by code and side
};

} // namespace orvanta
