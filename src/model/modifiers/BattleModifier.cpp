/*
 * Carries the outcome of a battle into the player's state. An attack goes to BattleResult; a
 * defence is worked out here, from damage to the share destroyed, the stars and what the defenders
 * used up. The other methods share out loot, book fame and losses, and look up hitpoints. They
 * reach LibModel and LibModifiers through the service locator, so both must be registered first.
 * Loops that call LibModifiers stop at the first error and hand it back; null means that there is
 * nothing to report.
 */
#include "model/modifiers/BattleModifier.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Maths.h"
#include "model/modifiers/BattleResult.h"
#include "model/modifiers/LibModifiers.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"

namespace orvanta {

using namespace rules;

static LibModifiers& Modifiers() {
    return *StaticDependenciesHolder::LibModifiers;
}

// Callers must expect null, for an object whose code has no configuration item.
static const Dictionary* ItemOnMap(std::string_view id) {
    const int32_t code = StaticDependenciesHolder::LibModel->Get(WorldSections::Map, id, "code");
    return StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

Ref<Dictionary> BattleModifier::apply_battle_modifier(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    return BattleResult(params, cmd, item).Apply();
}

// One matching class is enough. The defence leaves such objects out of its total.
bool BattleModifier::CanNotBeDestroyed(const Value& classes) {
    constexpr std::string_view lasting[] = {
        "obstacle",  "military_base",   "broken_mil_base", "decor",        "special_event_object",
        "statue",    "research_center", "new_factory",     "ship",         "broken_ship",
        "units_lab", "aurora",          "asteroid",        "zerg_building"};
    return std::ranges::any_of(lasting, [&](std::string_view name) { return Lists(classes, name); });
}

// Gives a hero's configuration only for class_id 46400 with state 2 and dont_defend 0. On null,
// HitpointsOf takes the object's own configuration.
const Dictionary* BattleModifier::GetHeroplaceParams(std::string_view id, const Dictionary& configParams) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    if (model.Get(WorldSections::Map, id, "state") != 2 || model.Get(WorldSections::Map, id, "dont_defend") != 0 ||
        Int(configParams, "class_id", 0) != 46400) {
        return nullptr;
    }
    // The place on the map names its hero_id, and the hero's record under that number holds the
    // code.
    const int32_t hero =
        model.Get(WorldSections::Heroes, std::to_string(model.Get(WorldSections::Map, id, "hero_id")), "code");
    return StaticDependenciesHolder::ConfigQueryHelpers->GetConfigHeroByCode(hero);
}

// The hero in the place comes before the object itself. GetBufferedValue gets the same owner that
// the value was read from; without Hitpoints the answer is 0.
int32_t BattleModifier::HitpointsOf(std::string_view id, const Dictionary& config) {
    const Dictionary* hero = GetHeroplaceParams(id, config);
    const Dictionary& owner = hero != nullptr ? *hero : config;
    const Value* hitpoints = owner.Find("Hitpoints");
    return hitpoints != nullptr ? Int(Modifiers().GetBufferedValue(*hitpoints, "Hitpoints", owner)) : 0;
}

// Marks part of what each spaceport holds as loot and returns the sum. Shares are rounded down one
// by one: 15 percent of 1250 is 187.5, so 187, and two such ports give 374, not 375.
int32_t BattleModifier::set_spaceports_resources(const Ids& ids, int32_t loot_percent, ResourceType resource_type,
                                                 Entities* resources_data) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    int32_t sum = 0;
    for (const std::string& id : ids) {
        // As a double, the product with the percentage neither overflows an int32_t nor loses its
        // fraction before the rounding.
        const double held = model.Get(WorldSections::Map, id, "current_res");
        const int32_t count = Maths::FloorToInt(loot_percent * held / 100);
        model.Set(WorldSections::Map, id, "resource_count", count);
        model.Set(WorldSections::Map, id, "resource_type", static_cast<int32_t>(resource_type));
        // Must start from zero, since subtract_spaceports_resources charges the port with this
        // number.
        model.Set(WorldSections::Map, id, "resource_lost", 0);
        if (resources_data != nullptr) {
            auto& entity = (*resources_data)[Int(Value(id))];
            entity.resources_left = entity.resources_capacity = count;
        }
        sum += count;
    }
    return sum;
}

// Divides total_resources by capacity and returns what was given out. For 100 among three storages
// of 100 and a total_capacity of 300, each share is 33; with try_save_diff the last resource_count
// becomes 34 and the sum 100.
int32_t BattleModifier::set_storages_resources(const Ids& ids, int32_t total_resources, int32_t total_capacity,
                                               ResourceType resource_type, Entities* resources_data,
                                               bool try_save_diff) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    int32_t sum = 0;
    for (const std::string& id : ids) {
        const int32_t capacity = model.Get(WorldSections::Map, id, "capacity");
        int32_t share = 0;
        // Also keeps a total_capacity of zero out of the division; the shares are then 0.
        if (total_resources >= 1 && total_capacity >= 1) {
            const double part = static_cast<double>(total_resources) * capacity / total_capacity;
            // A storage gets no more than it can hold, even if total_resources exceeds
            // total_capacity.
            share = std::min(Maths::FloorToInt(part), capacity);
        }
        if (resources_data != nullptr) {
            auto& entity = (*resources_data)[Int(Value(id))];
            entity.resources_left = entity.resources_capacity = share;
        }
        // What rounding left over goes to the last one.
        if (try_save_diff && id == ids.back() && total_resources - (sum + share) >= 1) {
            share = std::min(capacity, total_resources - sum);
        }
        model.Set(WorldSections::Map, id, "resource_count", share);
        model.Set(WorldSections::Map, id, "resource_type", static_cast<int32_t>(resource_type));
        sum += share;
    }
    return sum;
}

// The sign of fame_diff chooses between adding and subtracting. Zero returns null, with neither a
// change nor an event.
Ref<Dictionary> BattleModifier::save_fame_stats(Dictionary& cmd, const Dictionary* item, int32_t fame_diff,
                                                std::string_view path_class, bool gpgs_increment_event) {
    if (fame_diff == 0) {
        return nullptr;
    }
    int32_t value = std::abs(fame_diff);
    if (fame_diff < 0) {
        // A loss is cut to the fame there is: with 30 left, a fame_diff of -50 takes 30.
        value = std::min(value, StaticDependenciesHolder::LibModel->Get(path_class, "stats", "fame"));
    }
    const auto fame = Record({{"class", path_class}, {"object", "stats"}, {"name", "fame"}, {"value", value}});
    auto result = fame_diff > 0 ? Modifiers().add(*fame, cmd, item) : Modifiers().subtract(*fame, cmd, item);
    if (IsError(result) || !gpgs_increment_event) {
        return result;
    }
    const auto event = Record({{"event_id", StartSettings::Text("gpgs_fame_event")}, {"value", fame_diff}});
    return Modifiers().gpgs_increment_event(*event, cmd, item);
}

// Without gained loot subtract still runs, with a value of 0, so the caller gets its result either
// way.
Ref<Dictionary> BattleModifier::subtract_opponent_resources(Dictionary& cmd, const Dictionary* item, bool loot_gained,
                                                            ResourceType resource_type, int32_t opponent_res_lost) {
    const auto loss = Record({{"class", "user"},
                              {"object", "resources"},
                              {"name", NameOf(resource_type)},
                              {"value", loot_gained ? opponent_res_lost : 0}});
    return Modifiers().subtract(*loss, cmd, item);
}

// Charges each port's current_res with the resource_lost noted on the map. After an error, the
// ports before it have already been charged.
Ref<Dictionary> BattleModifier::subtract_spaceports_resources(Dictionary& cmd, const Dictionary* item,
                                                              const Ids& spaceports_ids, bool loot_gained) {
    for (const std::string& id : spaceports_ids) {
        const int32_t lost =
            loot_gained ? StaticDependenciesHolder::LibModel->Get(WorldSections::Map, id, "resource_lost") : 0;
        const auto loss = Record({{"class", "map"}, {"object", id}, {"name", "current_res"}, {"value", lost}});
        if (auto result = Modifiers().subtract(*loss, cmd, item); IsError(result)) {
            return result;
        }
    }
    return nullptr;
}

// Takes the shots of each tower from its attacks_left; null stands for a battle without such
// shots.
Ref<Dictionary> BattleModifier::ProcessTowersShots(const Dictionary* prismatics_shots, Dictionary& cmd,
                                                   const Dictionary* item) {
    if (prismatics_shots == nullptr) {
        return nullptr;
    }
    for (const auto& [id, shots] : *prismatics_shots) {
        const auto spent = Record({{"class", "map"}, {"object", id}, {"name", "attacks_left"}, {"value", shots}});
        if (auto result = Modifiers().subtract(*spent, cmd, item); IsError(result)) {
            return result;
        }
    }
    return nullptr;
}

// A "bomb_new" only changes its state; another bomb leaves both the map and the count of
// buildings.
Ref<Dictionary> BattleModifier::ProcessBomds(const Ids& destroyed_bombs, Dictionary& cmd, const Dictionary* item) {
    for (const std::string& id : destroyed_bombs) {
        const Dictionary* bomb = ItemOnMap(id);
        if (bomb == nullptr) {
            throw InvalidOperationError("there is no configuration item for bomb " + id);
        }
        // It stays, used up.
        if (Lists((*bomb)["classes"], "bomb_new")) {
            const auto state = Record({{"class", "map"}, {"object", id}, {"name", "state"}, {"value", 4}});
            if (auto result = Modifiers().update(*state, cmd, item); IsError(result)) {
                return result;
            }
            continue;
        }
        // The count stands under the item's class_id, apart from the map, so both must change or
        // they would disagree.
        const auto count =
            Record({{"class", "user"}, {"object", "buildings"}, {"name", TextIn(*bomb, "class_id", "")}, {"value", 1}});
        if (auto result = Modifiers().subtract(*count, cmd, item); IsError(result)) {
            return result;
        }
        if (auto result = Modifiers().remove_object(*Record({{"id", id}}), cmd, item); IsError(result)) {
            return result;
        }
    }
    return nullptr;
}

// Runs the regen action for the place of each hero listed. The hero's key leads to heroplace_id,
// and the state found there both picks the action and goes along as a variable.
Ref<Dictionary> BattleModifier::ExecuteRegenCmd(const Dictionary* heroes, Dictionary& cmd) {
    if (heroes == nullptr) {
        return nullptr;
    }
    LibModel& model = *StaticDependenciesHolder::LibModel;
    for (const auto& [hero, lost] : *heroes) {
        const int32_t place = model.Get(WorldSections::Heroes, hero, "heroplace_id");
        const IntKey id(place);
        const int32_t state = model.Get(WorldSections::Map, id, "state");
        const auto variables = Record({{"hp_lost", lost},
                                       {"at", Int(cmd, "at", 0)},
                                       {"object_id", place},
                                       {"object_code", model.Get(WorldSections::Map, id, "code")},
                                       {"state", state}});
        const auto regen =
            Record({{"section", "actions"}, {"class", "heroplace"}, {"name", "regen"}, {"state", state}});
        if (auto result = Modifiers().execute_action(*regen, *variables, ItemOnMap(id)); IsError(result)) {
            return result;
        }
    }
    return nullptr;
}

// The difference of levels is held between the two limits and then names the key. With limits of
// -2 and 2, an attacker of 5 against 9 gives 4, cut to 2, and reads "cc_modifier_2"; against 1 it
// reads "cc_modifier_-2". The configuration needs a key for each whole number in between.
double BattleModifier::get_cc_modifier(const Dictionary& params, int32_t attacker_cc_level, int32_t opponent_cc_level) {
    const int32_t least = Int(params, "cc_modifier_min"), most = Int(params, "cc_modifier_max");
    const int32_t difference = std::min(std::max(opponent_cc_level - attacker_cc_level, least), most);
    return Required(params, "cc_modifier_" + std::to_string(difference)).ToDouble();
}

// The player's own base was attacked: no loot and no fame, only what the defence used up.
Ref<Dictionary> BattleModifier::apply_defence_campaign_battle(Dictionary&, Dictionary& cmd, const Dictionary* item) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const Dictionary* objects = model.world ? (*model.world)["map"].AsDictionary() : nullptr;
    const Dictionary* damageDone = Required(cmd, "damage_done").AsDictionary();
    if (objects == nullptr || damageDone == nullptr) {
        throw InvalidOperationError("a base and its damage were expected");
    }
    // Unlike HitpointsOf, this puts no hero in the object's place. Both loops below use it, so an
    // object weighs the same in either sum.
    const auto hitpointsOf = [](const Dictionary& config) {
        const Value* own = config.Find("Hitpoints");
        return own != nullptr ? Int(Modifiers().GetBufferedValue(*own, "Hitpoints", config)) : 0;
    };
    // The multiplication by 100 below would overflow an int32_t from 21474837 hitpoints on.
    int64_t total = 0, destroyed = 0;
    for (const auto& [id, object] : *objects) {
        const Dictionary* config = ItemOnMap(id);
        if (config == nullptr || (*config)["classes"].AsList() == nullptr) {
            continue;
        }
        // Walls, bombs and lasting objects add nothing to the total.
        const Value& classes = (*config)["classes"];
        if (!CanNotBeDestroyed(classes) && !Lists(classes, ObjectClasses::Wall) &&
            !Lists(classes, ObjectClasses::Bomb)) {
            total += hitpointsOf(*config);
        }
    }
    Ids bombs;
    bool commandCenterDestroyed = false;
    for (const auto& [id, damage] : *damageDone) {
        const Dictionary* config = ItemOnMap(id);
        if (config == nullptr) {
            throw InvalidOperationError("there is no configuration item for map object " + id);
        }
        const int32_t hitpoints = hitpointsOf(*config);
        // Only damage that reaches the full hitpoints destroys an object. One without Hitpoints
        // has 0, so a damage of 0 is enough for it, and a bomb of that kind still reaches the
        // list.
        if (Int(damage) < hitpoints) {
            continue;
        }
        const Value& classes = (*config)["classes"];
        commandCenterDestroyed |= Lists(classes, ObjectClasses::CommandCenter);
        if (Lists(classes, ObjectClasses::Bomb)) {
            bombs.push_back(id);
        } else if (!Lists(classes, ObjectClasses::Wall)) {
            destroyed += hitpoints;
        }
    }
    // Rounded down: 2500 of 4000 hitpoints are 62 percent. A total of zero gives 0 instead of a
    // division by zero.
    const auto percent = static_cast<int32_t>(total != 0 ? destroyed * 100 / total : 0);
    cmd.Set("stars",
            IntermediateBattleResults::ComputeStars(percent, commandCenterDestroyed, Bool(cmd, "one_star", false)));

    // Towers, then bombs, then heroes: an error in one step keeps the later ones from running. The
    // stars are already in the command by then.
    if (auto result = ProcessTowersShots(cmd["prismatics_shots"].AsDictionary(), cmd, item); IsError(result)) {
        return result;
    }
    if (auto result = ProcessBomds(bombs, cmd, item); IsError(result)) {
        return result;
    }
    return ExecuteRegenCmd(cmd["defender_heroes_damage"].AsDictionary(), cmd);
}

// The entry point for an attack, as a member of LibModifiers; BattleResult does the work.
Ref<Dictionary> LibModifiers::apply_battle_results(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    return BattleModifier::apply_battle_modifier(params, cmd, item);
}

// The counterpart for a defence, which takes what it needs from cmd and the model.
Ref<Dictionary> LibModifiers::defence_campaign_battle(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    return BattleModifier::apply_defence_campaign_battle(params, cmd, item);
}

} // namespace orvanta
