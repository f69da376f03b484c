#pragma once

#include "engine/base/OrderedMap.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class LibModel;
class LuaHelper;

// The running estimate of a battle's stars, destruction and loot. The server computes the final figures.
class IntermediateBattleResultsBase : public RefCounted {
public:
    struct Entity { // one counted building
        ResourceType type = ResourceType::none;
        int32_t resources_left = 0, resources_capacity = 0;
        int32_t hp_max = 0, hp_now = 0;
        BOOST_DESCRIBE_CLASS(Entity, (), (type, resources_left, resources_capacity, hp_max, hp_now), (), ())
    };
    using Entities = OrderedMap<int32_t, Entity>; // by map object id
    using Loot = std::array<int32_t, 3>;
    enum LootIndex { MINERALS_INDEX, URANIUM_INDEX, GOLD_ORE_INDEX };

    int32_t attacker_minerals_on_start = 0, attacker_uranium_on_start = 0, attacker_gold_ore_on_start = 0;
    int32_t attacker_minerals = 0, attacker_uranium = 0, attacker_gold_ore = 0;
    int32_t minerals_available = 0, uranium_available = 0, gold_ore_available = 0;
    int32_t minerals_earned = 0, uranium_earned = 0, gold_ore_earned = 0;
    int32_t stars = 0, shield_seconds = 0;
    int32_t damage_percent = 0; // Only destroyed buildings count, each with all its hit points.
    Ref<Dictionary> MapObjectsConfigOverrides;

    // What the attacker has by now, when his stores hold so much. Rewards may have filled them above that before.
    Loot KeptIn(const Loot& limits) const;

    void Dispose(); // empties the command's parameters too
    virtual void Update() {}
    // The first counts the building's new hit points and gives the change of the loot. The second gives its whole loot
    // at those hit points and changes no total. Both give zeros for a building that does not count.
    virtual Loot UpdateResourcesForBuildingForDamage(int32_t id, int32_t hp_now);
    Loot GetResourcesLootForBuilding(int32_t id, int32_t hp_now);

protected:
    IntermediateBattleResultsBase(Ref<Dictionary> cmd, const Loot& attackerHas);

    Ref<Dictionary> intermediate_bt_run_parameters;
    Entities loot;
    int32_t sum_damage = 0, total_hitpoints = 0, cc_id = 0;
    Loot cc_resources{}; // what the command center holds in full
    bool is_cc_destroyed = false, one_star = false;

private:
    Loot TakeHitPoints(int32_t id, Entity& entity, int32_t hp_now);
    void UpdateResourcesEarnedAndAvailable(const Loot& change);

    std::map<int32_t, Loot> _looted; // so far, by map object id
};

// An ordinary attack: everything comes from the parameters that the dry run of the command has filled.
class IntermediateBattleResults : public IntermediateBattleResultsBase {
public:
    IntermediateBattleResults(const Ref<Dictionary>& cmd, const Loot& attackerHas); // throws when one is missing

    static int32_t ComputeStars(int32_t damage_percents, bool cc_is_destroyed, bool one_star); // 0 to 5
    int32_t ShieldSeconds(int32_t damage_percents, bool cc_is_destroyed) const;
    Loot UpdateResourcesForBuildingForDamage(int32_t id, int32_t hp_now) override;

private:
    std::map<std::string, int32_t> shield_times;
    bool new_shield_times = false;
};

// A battle whose opponent the scripts prepare, and whose stars they count.
class ScriptedBattleResults : public IntermediateBattleResultsBase {
protected:
    struct Scripts {
        std::string_view Prepare, CountStars;
        bool PrepareTakesCommand;
    };
    ScriptedBattleResults(const Scripts& scripts, const Ref<Dictionary>& cmd, const Loot& attackerHas,
                          LuaHelper& luaHelper, LibModel& libModel);

public:
    void Update() override;

private:
    void CountBuildings(Dictionary& opponent);

    std::string_view _countStars;
    LuaHelper& _luaHelper;
};

class PVEIntermediateBattleResults : public ScriptedBattleResults {
public:
    PVEIntermediateBattleResults(const Ref<Dictionary>& cmd, const Loot& attackerHas, LuaHelper& luaHelper,
                                 LibModel& libModel)
        : ScriptedBattleResults({"zo.pveBattlePreparingOpponentWorld", "zo.pveBattleCalcStars", true}, cmd, attackerHas,
                                luaHelper, libModel) {}
};

class PVPIntermediateBattleResults : public ScriptedBattleResults { // also against bots
public:
    PVPIntermediateBattleResults(const Ref<Dictionary>& cmd, const Loot& attackerHas, LuaHelper& luaHelper,
                                 LibModel& libModel)
        : ScriptedBattleResults({"zo.pvpBattlePreparingOpponentWorld", "zo.pvpBattleCalcStars", true}, cmd, attackerHas,
                                luaHelper, libModel) {}
};

class SquadWarIntermediateBattleResults : public ScriptedBattleResults {
public:
    SquadWarIntermediateBattleResults(const Ref<Dictionary>& cmd, const Loot& attackerHas, LuaHelper& luaHelper,
                                      LibModel& libModel)
        : ScriptedBattleResults({"zo.squadWarFillMapObjectsHealth", "zo.squadWarCalcStars", false}, cmd, attackerHas,
                                luaHelper, libModel) {}
};

} // namespace orvanta
