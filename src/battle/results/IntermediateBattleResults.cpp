/*
 * Keeps count of loot, destruction and stars while a battle runs. The constructors fill the
 * building table and the totals, either from the command's parameters or from the opponent's
 * world. Hits then go through UpdateResourcesForBuildingForDamage, which moves the change of loot
 * from the available to the earned amounts and raises the damage when a building falls. An
 * ordinary attack renews stars and shield in that same call, while a scripted battle gets its
 * stars only from Update.
 */
#include "battle/results/IntermediateBattleResults.h"

#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/DictionaryConverter.h"
#include "model/world/LibModel.h"
#include "scripting/lua/LuaHelper.h"

namespace orvanta {

namespace {

using Loot = IntermediateBattleResultsBase::Loot;
using Entity = IntermediateBattleResultsBase::Entity;

// Must keep the order of LootIndex, since TakeHitPoints uses one index for both.
constexpr ResourceType kLootTypes[] = {ResourceType::minerals, ResourceType::uranium, ResourceType::gold_ore};

// The loot grows with the share of hit points lost, rounded down: 1000 in a building at 300 of 400
// hit points gives 250. Working in double keeps the product from overflowing, and the check avoids
// a division by zero.
int32_t GetResourceEarned(const Entity& entity, int32_t count) {
    if (entity.hp_max == 0) return 0;
    return static_cast<int32_t>(
        std::floor(static_cast<double>(count) * (entity.hp_max - entity.hp_now) / entity.hp_max));
}

// The reference points into the command, so it must not outlive the entry there.
const Value& Required(const Dictionary& cmd, std::string_view key) {
    if (const Value* value = cmd.Find(key)) return *value;
    throw std::runtime_error(Format("The battle command lacks '{0}'", key));
}

struct CalcStars { // The scripts report through it.
    int32_t Stars = 0;
    void SendResult(int32_t stars) { Stars = stars; }
    BOOST_DESCRIBE_CLASS(CalcStars, (), (Stars, SendResult), (), ())
};

} // namespace

IntermediateBattleResultsBase::IntermediateBattleResultsBase(Ref<Dictionary> cmd, const Loot& attackerHas)
    : intermediate_bt_run_parameters(std::move(cmd)) {
    // Read through the member, because cmd has already been moved from.
    one_star = DictionaryUtils::GetBoolOrDefault(intermediate_bt_run_parameters.get(), "one_star", false);
    attacker_minerals = attacker_minerals_on_start = attackerHas[MINERALS_INDEX];
    attacker_uranium = attacker_uranium_on_start = attackerHas[URANIUM_INDEX];
    attacker_gold_ore = attacker_gold_ore_on_start = attackerHas[GOLD_ORE_INDEX];
}

// With a limit of 1000, a start of 800 and 1300 now, 1000 are kept. With a start of 1200 it is
// 1200, as nobody loses what he already had above the limit.
Loot IntermediateBattleResultsBase::KeptIn(const Loot& limits) const {
    const auto kept = [](int32_t before, int32_t now, int32_t limit) { return std::min(now, std::max(before, limit)); };
    return {kept(attacker_minerals_on_start, attacker_minerals, limits[MINERALS_INDEX]),
            kept(attacker_uranium_on_start, attacker_uranium, limits[URANIUM_INDEX]),
            kept(attacker_gold_ore_on_start, attacker_gold_ore, limits[GOLD_ORE_INDEX])};
}

void IntermediateBattleResultsBase::Dispose() {
    for (Ref<Dictionary>* table : {&MapObjectsConfigOverrides, &intermediate_bt_run_parameters}) {
        // Setting the pointer to null first makes a second call harmless.
        if (*table) std::exchange(*table, nullptr)->Clear();
    }
    loot.Clear();
}

// It gives the whole loot of the building at its new hit points.
Loot IntermediateBattleResultsBase::TakeHitPoints(int32_t id, Entity& entity, int32_t hp_now) {
    entity.hp_now = hp_now;
    if (id == cc_id) is_cc_destroyed = hp_now == 0;
    Loot earned{};
    for (size_t i = 0; i < earned.size(); ++i) {
        // A normal building yields only the resource of its own type, the command center all three
        // from cc_resources.
        const int32_t own = entity.type == kLootTypes[i] ? entity.resources_capacity : 0;
        earned[i] = GetResourceEarned(entity, id == cc_id ? cc_resources[i] : own);
    }
    return earned;
}

// Works from the whole loot at the new hit points and subtracts what was counted before, so
// rounding does not add up over many hits. With 1000 minerals and 400 hit points, a fall to 300
// gives 250, and a further fall to 100 makes 750 in all, a change of 500.
Loot IntermediateBattleResultsBase::UpdateResourcesForBuildingForDamage(int32_t id, int32_t hp_now) {
    Entity* entity = loot.Find(id);
    // A destroyed building is skipped, so its hit points enter sum_damage only once.
    if (!entity || entity->hp_now == 0) return Loot{};

    Loot change = TakeHitPoints(id, *entity, std::max(hp_now, 0));
    // The first hit finds zeros here, so its whole loot is the change.
    const Loot before = std::exchange(_looted[id], change);
    std::ranges::transform(change, before, change.begin(), std::minus());
    UpdateResourcesEarnedAndAvailable(change);
    if (entity->hp_now == 0) {
        sum_damage += entity->hp_max;
        // Multiplied in 64 bits, as a hundredfold sum may not fit into 32. The result is rounded
        // down: 999 of 1000 is 99, so 100 needs everything destroyed.
        damage_percent = sum_damage < 1 || total_hitpoints == 0
                             ? 0
                             : static_cast<int32_t>(int64_t{sum_damage} * 100 / total_hitpoints);
    }
    return change;
}

// Stores the hit points in the building and renews is_cc_destroyed. After a call with 0, later
// hits on this building are therefore ignored.
Loot IntermediateBattleResultsBase::GetResourcesLootForBuilding(int32_t id, int32_t hp_now) {
    Entity* entity = loot.Find(id);
    return entity ? TakeHitPoints(id, *entity, hp_now) : Loot{};
}

void IntermediateBattleResultsBase::UpdateResourcesEarnedAndAvailable(const Loot& change) {
    minerals_available -= change[MINERALS_INDEX];
    uranium_available -= change[URANIUM_INDEX];
    gold_ore_available -= change[GOLD_ORE_INDEX];
    // The earned sum is raised inside the expression. Storage limits are not applied here but in
    // KeptIn.
    attacker_minerals = attacker_minerals_on_start + (minerals_earned += change[MINERALS_INDEX]);
    attacker_uranium = attacker_uranium_on_start + (uranium_earned += change[URANIUM_INDEX]);
    attacker_gold_ore = attacker_gold_ore_on_start + (gold_ore_earned += change[GOLD_ORE_INDEX]);
}

// ---- An ordinary attack

IntermediateBattleResults::IntermediateBattleResults(const Ref<Dictionary>& cmd, const Loot& attackerHas)
    : IntermediateBattleResultsBase(cmd, attackerHas) {
    const auto number = [&](std::string_view key) { return Required(*cmd, key).ToInt(); };
    // The table is copied, so hits do not alter the one in the command.
    if (const auto* entities = Required(*cmd, "resources_data").AsBoxed<Entities>()) loot = *entities;
    total_hitpoints = number("total_hitpoints");
    cc_id = number("cc_id");
    cc_resources = {number("cc_minerals"), number("cc_uranium"), number("cc_gold_ore")};
    minerals_available = number("minerals_available");
    uranium_available = number("uranium_available");
    gold_ore_available = number("gold_ore_available");

    new_shield_times = DictionaryUtils::GetBoolOrDefault(cmd.get(), "new_shield_times", false);
    for (const char* key : {"shield_time_p50", "shield_time_cc"}) shield_times[key] = number(key);
    // These times are optional, unlike the two above, whose absence throws.
    for (const char* key : {"shield_29", "shield_49", "shield_69", "shield_89", "shield_90"}) {
        if (cmd->Find(key)) shield_times[key] = number(key);
    }
}

// Half the damage and the command center give one star each, and higher damage adds up to three.
// So 75 percent with the command center is 2 + 1 = 3, and 100 percent without it is 1 + 3 = 4.
int32_t IntermediateBattleResults::ComputeStars(int32_t damage_percents, bool cc_is_destroyed, bool one_star) {
    // In this mode the command center does not count: 99 percent gives 0 even with it destroyed.
    if (one_star) {
        return damage_percents == 100 ? 1 : 0;
    }
    const int32_t forCommandCenter = cc_is_destroyed ? 1 : 0;
    if (damage_percents < 50) {
        return forCommandCenter;
    }
    const int32_t base = 1 + forCommandCenter;
    if (damage_percents == 100) {
        return base + 3;
    }
    return damage_percents < 68 ? base : damage_percents < 84 ? base + 1 : base + 2;
}

int32_t IntermediateBattleResults::ShieldSeconds(int32_t damage_percents, bool cc_is_destroyed) const {
    const auto seconds = [&](const char* key) { return DictionaryUtils::GetValueOrDefault(shield_times, key); };
    if (damage_percents < 50 && !cc_is_destroyed) return 0;
    if (!new_shield_times) return seconds(cc_is_destroyed ? "shield_time_cc" : "shield_time_p50");
    // Below 50 percent this point is reached only with the command center destroyed.
    if (damage_percents < 30) return seconds("shield_29");
    if (damage_percents < 50) return seconds("shield_49");
    // Without this entry, 60 percent falls through to shield_89.
    if (damage_percents < 70 && shield_times.contains("shield_69")) return seconds("shield_69");
    return seconds(damage_percents < 90 ? "shield_89" : "shield_90");
}

Loot IntermediateBattleResults::UpdateResourcesForBuildingForDamage(int32_t id, int32_t hp_now) {
    // Must come first, since stars and shield are computed from the damage and the command center
    // flag that it updates.
    const Loot change = IntermediateBattleResultsBase::UpdateResourcesForBuildingForDamage(id, hp_now);
    stars = ComputeStars(damage_percent, is_cc_destroyed, one_star);
    shield_seconds = ShieldSeconds(damage_percent, is_cc_destroyed);
    return change;
}

// ---- A scripted battle

ScriptedBattleResults::ScriptedBattleResults(const Scripts& scripts, const Ref<Dictionary>& cmd,
                                             const Loot& attackerHas, LuaHelper& luaHelper, LibModel& libModel)
    : IntermediateBattleResultsBase(cmd, attackerHas)
    , _countStars(scripts.CountStars)
    , _luaHelper(luaHelper) {
    LuaHelper::Params params;
    if (scripts.PrepareTakesCommand) params = {Value(), JsonUtils::ToObject(cmd)};
    // Runs before CountBuildings, which reads the opponent that the script prepares.
    const Ref<Dictionary> prepared = luaHelper.CallFunction(scripts.Prepare, params);
    MapObjectsConfigOverrides = DictionaryUtils::GetSection(prepared.get(), {"MapConfigsOverrides"});

    // A missing amount counts as 0 here, while an ordinary attack throws.
    minerals_available = DictionaryUtils::GetIntOrDefault(cmd.get(), "opponent_minerals_left", 0);
    uranium_available = DictionaryUtils::GetIntOrDefault(cmd.get(), "opponent_uranium_left", 0);
    gold_ore_available = DictionaryUtils::GetIntOrDefault(cmd.get(), "opponent_gold_ore_left", 0);
    if (!libModel.opponent) throw std::runtime_error("There is no opponent");
    CountBuildings(*libModel.opponent);
}

void ScriptedBattleResults::CountBuildings(Dictionary& opponent) {
    cc_id = DictionaryUtils::Get(opponent, "user", "battle_data", "cc_id");
    total_hitpoints = DictionaryUtils::Get(opponent, "user", "battle_data", "health");
    for (const auto& [key, record] : *Required(opponent, "map").AsDictionary()) {
        const auto value = [&](std::string_view name) { return DictionaryUtils::Get(opponent, "map", key, name); };
        const int32_t id = Value(key).ToInt();
        Entity& entity = loot[id];
        // Each building starts the battle with full hit points.
        entity.hp_max = entity.hp_now = value("health");
        // The command center keeps type none, and its three amounts go to cc_resources, where
        // TakeHitPoints looks for them.
        if (id == cc_id) {
            cc_resources = {value("minerals"), value("uranium"), value("gold_ore")};
        } else {
            entity.type = static_cast<ResourceType>(value("resource_type"));
            entity.resources_left = entity.resources_capacity = value("resource_count");
        }
    }
}

void ScriptedBattleResults::Update() {
    const auto battle = New<Dictionary>();
    battle->Set("total_hitpoints", total_hitpoints);
    battle->Set("total_damage", sum_damage);
    battle->Set("is_cc_destroyed", is_cc_destroyed);
    battle->Set("one_star", one_star);
    CalcStars answer;
    // The script does not return the stars but reports them through SendResult on the lent object,
    // which lives only until this method ends.
    _luaHelper.CallFunction(_countStars, {Value(battle), Value(battle), LendToScript(answer)});
    stars = answer.Stars;
}

} // namespace orvanta
