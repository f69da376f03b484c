/*
 * Works out one battle and books it on both worlds. Apply notes what the attacker holds, puts the
 * defender's world into the model, sorts his objects, spreads his resources over them and turns
 * the damage into loot, stars and fame. In a real battle it then changes the defender, stores
 * those changes as text in the command, hands the model back and charges the attacker; a dry run
 * leaves both worlds as they were. What the model returns thus depends on whether it is asked
 * inside or outside the defender's turn. The arrays per resource share one index, the place in
 * Types.
 */
#include "model/modifiers/BattleResult.h"

#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Describe.h"
#include "engine/base/Maths.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/LibModifiers.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "sync/commands/BuildingActions.h"

namespace orvanta {

using namespace rules;

static bool IsError(const Ref<Dictionary>& result) {
    return BattleModifier::IsError(result);
}

static LibModifiers& Modifiers() {
    return *StaticDependenciesHolder::LibModifiers;
}

// floor(value * percent / 100)
static int32_t Share(int32_t value, int32_t percent) {
    // The product is taken as a double, since 30000000 * 100 would already overflow an int32_t.
    return Maths::FloorToInt(static_cast<double>(value) * percent / 100);
}

// A key with an empty text is still a value, so the mere presence of "mission" makes the battle a
// mission.
static std::optional<std::string> OptionalText(const Dictionary& from, std::string_view key) {
    const Value* found = from.Find(key);
    return found != nullptr ? std::optional(found->ToText()) : std::nullopt;
}

// Takes a number or a text that holds one, such as "100000"; other text is an error and not 0.
static int64_t Milliseconds(const Value& time) {
    if (const std::string* text = time.AsText()) {
        if (const auto number = Strings::ParseDouble(*text)) {
            return Maths::ToLong(*number);
        }
        throw ConversionError("\"" + *text + "\" is no time");
    }
    return time.ToLong();
}

BattleResult::BattleResult(Dictionary& params, Dictionary& cmd, const Dictionary* item)
    : _params(params)
    , _cmd(cmd)
    , _item(item)
    , _model(*StaticDependenciesHolder::LibModel)
    , _intermediate(Bool(cmd, "intermediate_run", false))
    , _squadWar(Bool(cmd, "squadwar", false))
    , _mission(OptionalText(cmd, "mission"))
    , _collectTime(Int(cmd, "fixed_collect", Int(cmd, "at", 0))) {}

// The result indexes the arrays per resource. A type outside Types has no place in them, and
// callers must skip it.
std::optional<size_t> BattleResult::IndexOf(ResourceType type) {
    const auto found = std::ranges::find(Types, type);
    return found != Types.end() ? std::optional<size_t>(found - Types.begin()) : std::nullopt;
}

// None when the config names no resource, or one that is not in Types.
std::optional<size_t> BattleResult::ResourceOf(const Dictionary& config) {
    const auto type = EnumNamed<ResourceType>(TextIn(config, "Resource", ""));
    return type ? IndexOf(*type) : std::nullopt;
}

// The steps build on each other: capacities come from ReadDefender, the stock from SplitStock is
// needed by ReadCollectors, and Distribute puts on the objects what CountDamage then takes from
// them. An error ends the run before StoreResults, so the command gets no stars or earnings.
Ref<Dictionary> BattleResult::Apply() {
    if (!_model.opponent || !_model.opponent->Contains("map")) {
        return Failure(GlobalConstants::ActionsErrorsCodes::OpponentWorldNotLoaded);
    }
    // Has to come before the turn, while "user" in the model still means the attacker.
    ReadAttacker();
    {
        // The block bounds the time in which the model shows the defender. An early return or an
        // exception leaves the block too, and so gives the attacker's world back.
        DefendersTurn turn;
        ReadDefender();
        const LootRules rules = RulesOfThisBattle();
        SplitStock(rules);
        ReadCollectors(rules);
        Distribute(rules);
        if (auto result = CountDamage(); IsError(result)) {
            return result;
        }
        CountStars();
        if (auto result = CountFame(); IsError(result)) {
            return result;
        }
        if (_model.DryMode) {
            turn.EndDry();
        } else {
            bool inBattle = false;
            if (auto result = ChangeDefender(inBattle); IsError(result)) {
                return result;
            }
            // The text has to be taken before the turn ends; afterwards the model's list is the
            // attacker's own.
            if (inBattle) {
                StoreOpponentChanges();
            }
            turn.End(inBattle);
            // The attacker is charged only now, when the model's writes go to his world again.
            if (auto result = inBattle ? ChangeAttacker() : nullptr; IsError(result)) {
                return result;
            }
        }
    }
    // Outside the block, because the limits that cap the earnings are the attacker's.
    StoreResults();
    return nullptr;
}

// What was already taken from this mission is read from the attacker's own record, which is out of
// reach during the defender's turn. At an asteroid nothing is deducted.
void BattleResult::ReadAttacker() {
    const bool atAsteroid = Int(_cmd, "asteroid_id", 0) != 0;
    for (size_t i = 0; i < Count; ++i) {
        _attackerHad[i] = _model.Get(WorldSections::User, "resources", NameOf(Types[i]));
        _missionTook[i] = _mission && !atAsteroid ? _model.Get(WorldSections::Pve, *_mission, NameOf(Types[i])) : 0;
    }
    _cmd.Set("pvp", _mission ? 0 : 1);
    _startedAt = Milliseconds(Required(_cmd, "battle_started_at"));
}

void BattleResult::ReadDefender() {
    const int32_t code = _model.Get(WorldSections::User, "upgrades", "40100");
    _centerConfig = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
    const Dictionary* objects = (*_model.world)["map"].AsDictionary();
    if (objects == nullptr) {
        throw InvalidOperationError("the opponent's map is no dictionary");
    }
    // Classify writes capacities into the map, so the loop runs over a copy.
    const auto snapshot = objects->Copy();
    for (const auto& [id, object] : *snapshot) {
        Classify(id);
    }
}

// Objects without a config or a list of classes, and those that cannot be destroyed, drop out here
// and add no hitpoints. Walls and bombs add none either, but still go on to ClassifyHolder.
void BattleResult::Classify(const std::string& id) {
    const int32_t code = _model.Get(WorldSections::Map, id, "code");
    const Dictionary* config = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
    if (config == nullptr) {
        return;
    }
    const Value& classes = (*config)["classes"];
    if (classes.AsList() == nullptr || BattleModifier::CanNotBeDestroyed(classes)) {
        return;
    }
    if (!Lists(classes, ObjectClasses::Wall) && !Lists(classes, ObjectClasses::Bomb)) {
        // Where a hero defends, his hitpoints stand for those of the place: 200 instead of 1 in
        // the tests.
        const int32_t hitpoints = BattleModifier::HitpointsOf(id, *config);
        _totalHitpoints += hitpoints;
        if (_intermediate) {
            _entities.Set(Int(Value(id)), {.hp_max = hitpoints, .hp_now = hitpoints});
        }
    }
    ClassifyHolder(id, *config, classes);
}

// What holds resources. An object under construction has the room of its former level.
void BattleResult::ClassifyHolder(const std::string& id, const Dictionary& config, const Value& classes) {
    const auto resource = ResourceOf(config);
    const auto noteType = [&] {
        if (_intermediate && resource) {
            _entities[Int(Value(id))].type = Types[*resource];
        }
    };
    const bool isCenter = Lists(classes, ObjectClasses::CommandCenter),
               isSpaceport = Lists(classes, ObjectClasses::SpaceportStorage);
    // A collector is noted only if it is none of the three holders. Its yield is found later by a
    // trial, so it needs no capacity.
    if (!isCenter && !isSpaceport && !Lists(classes, ObjectClasses::Storage)) {
        if (Lists(classes, ObjectClasses::Collector)) {
            _collectors.push_back({id, &config});
            noteType();
        }
        return;
    }
    const Dictionary* room = &config;
    // State 1 means under construction. Without the upgrade class, or without a config for the
    // former level, the capacity is 0.
    if (_model.Get(WorldSections::Map, id, "state") == 1) {
        room = Lists(classes, ObjectClasses::Upgrade)
                   ? StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(Int(config, "UpgradeFrom", 0))
                   : nullptr;
    }
    const int32_t capacity = room != nullptr ? Int(*room, "MaxStored", 0) : 0;
    // The center may hold several resources and so goes in no list by type. Should the map have
    // two, the later one counts.
    if (isCenter) {
        _center = id;
        _centerHitpoints = Int(Modifiers().GetBufferedValue(config["Hitpoints"], "Hitpoints", config));
        _model.Set(WorldSections::Map, id, "capacity", capacity);
        return;
    }
    // A holder without a known resource has no list to go into; its hitpoints have been counted
    // already.
    if (!resource) {
        return;
    }
    noteType();
    if (isSpaceport) {
        _spaceports[*resource].push_back(id);
    } else {
        _storages[*resource].push_back(id);
        _model.Set(WorldSections::Map, id, "capacity", capacity);
    }
}

// A mission opens the whole stock, collectors and spaceports included. A squad war opens the whole
// stock too, but nothing from collectors and spaceports. Otherwise the config of the defender's
// center decides.
BattleResult::LootRules BattleResult::RulesOfThisBattle() {
    if (_mission) {
        return {100, INT32_MAX, 100, INT32_MAX, 100, 100, 100};
    }
    if (_squadWar) {
        return {100, INT32_MAX, 0, INT32_MAX, 100, 0, 0};
    }
    _cmd.Set("opponent_cc_code", _model.Get(WorldSections::User, "upgrades", "40100"));
    // Only provisional: CountStars sets it back to 0 when the battle is lost.
    if (_centerConfig != nullptr && _centerConfig->Contains("CrystalDropChance")) {
        _cmd.Set("check_drop", 1);
    }
    const auto own = [this](std::string_view key) {
        return _centerConfig != nullptr ? _centerConfig->Find(key) : nullptr;
    };
    // The center's own value wins. The parameter is read only when that is missing, so a config
    // that has the key needs no parameter.
    const auto orParameter = [&](std::string_view key, std::string_view parameter) {
        const Value* found = own(key);
        return found != nullptr ? Int(*found) : Int(_params, parameter);
    };
    // As above, but with a fixed number in place of the parameter.
    const auto orDefault = [&](std::string_view key, int32_t missing) {
        const Value* found = own(key);
        return found != nullptr ? Int(*found) : missing;
    };
    return {.storagePercent = orParameter("loot_percent", "max_storages_percent"),
            .storageCap = orParameter("max_loot", "max_storages_absolute"),
            .collectorPercent = orParameter("collectors_percent", "max_collector_percent"),
            .goldCap = orDefault("max_loot_ore", 1600),
            .goldPercent = orDefault("ore_loot_percent", 6),
            .goldCollectorPercent = orDefault("ore_collectors_percent", 75),
            .spaceportPercent = orDefault("spaceport_loot_percent", 50)};
}

// What the defender has lies in the command center first; the rest is in the storages, and a share of it can be looted.
void BattleResult::SplitStock(const LootRules& rules) {
    const int32_t capacity = _model.Get(WorldSections::Map, _center, "capacity");
    // Missions move no extra share into the center; nor does a battle with the switch off or
    // without a center config.
    const bool centerKeeps = !_mission && ConfigConstants::resources_in_cc != 0 && _centerConfig != nullptr;
    const int32_t centerPercent = centerKeeps ? Int(*_centerConfig, "resource_percent", 0) : 0;
    for (size_t i = 0; i < Count; ++i) {
        const std::string name = NameOf(Types[i]);
        _stock[i] = _model.Get(WorldSections::User, "resources", name);
        if (_mission) {
            // What earlier runs took is gone, and the stock cannot fall below 0.
            _stock[i] = std::max(0, _stock[i] - _missionTook[i]);
        } else if (_squadWar) {
            // The config sets the stakes of a squad war; the defender's real stock plays no part.
            _stock[i] = _centerConfig != nullptr ? Int(*_centerConfig, "squad_war_" + name, 0) : 0;
        }
        // Gold ore does not fill the center first: the share is taken from the whole stock. With
        // the defaults, 50000 give 6 % = 3000, cut to 1600.
        if (Types[i] == ResourceType::gold_ore) {
            _storageLoot[i] = std::min(rules.goldCap, Share(_stock[i], rules.goldPercent));
        } else if (_stock[i] - capacity <= 0) {
            // The center has room for the whole stock, so the storages get nothing and there is no
            // share to move.
            _centerHolds[i] = _stock[i];
            continue;
        } else {
            // For a stock of 5500 and a capacity of 500, 20 % of the other 5000 is 1000, well
            // under a cap of 10000.
            _storageLoot[i] = std::min(rules.storageCap, Share(_stock[i] - capacity, rules.storagePercent));
            _centerHolds[i] = capacity;
        }
        // Moves part of the loot without changing its sum: 10 % of 1000 makes 900 in the storages
        // and 500 + 100 in the center. The division rounds down, so the odd unit stays in the
        // storages.
        const int32_t moved = centerPercent * _storageLoot[i] / 100;
        _storageLoot[i] -= moved;
        _centerHolds[i] += moved;
    }
}

// Finds what a collector holds by collecting from it on trial, as of _collectTime. The four values
// written at the end are notes on the map object that CountLoot and ChangeCollectors read later.
void BattleResult::ReadCollectors(const LootRules& rules) {
    for (const Collector& collector : _collectors) {
        const std::string& id = collector.id;
        const auto collect =
            New<CollectAction>(_model.Get(WorldSections::Map, id, "code"), _model.Get(WorldSections::Map, id, "state"),
                               Int(Value(id)), _collectTime);
        collect->AddParameter("at", _collectTime);
        int32_t output = 0, lootable = 0;
        ResourceType type = ResourceType::none;
        // An empty answer means that the trial worked. If it did not, output and loot stay 0 and
        // the type none, and the notes below are written all the same.
        if (collect->Execute(true, true, true, !_model.DryMode).empty()) {
            output = _model.DryMode ? _model.Get(WorldSections::Map, id, "out") : collect->OutValue();
            type = EnumNamed<ResourceType>(TextIn(*collector.config, "Resource", "")).value_or(ResourceType::none);
            if (const auto resource = IndexOf(type)) {
                const bool gold = type == ResourceType::gold_ore;
                // Only a share can be looted, such as 50 of 100, but the full output is noted as
                // well, since the collector keeps the rest.
                lootable = Share(output, gold ? rules.goldCollectorPercent : rules.collectorPercent);
                _collected[*resource] += lootable;
                // The trial has collected into the same dry copy.
                if (_model.DryMode) {
                    _model.Set(WorldSections::User, "resources", NameOf(type), _stock[*resource]);
                }
            }
        }
        if (_intermediate) {
            auto& entity = _entities[Int(Value(id))];
            entity.resources_left = entity.resources_capacity = lootable;
        }
        _model.Set(WorldSections::Map, id, "resource_type", static_cast<int32_t>(type));
        _model.Set(WorldSections::Map, id, "resource_count", lootable);
        _model.Set(WorldSections::Map, id, "resource_collected_count", output);
        _model.Set(WorldSections::Map, id, "resource_lost", 0);
    }
}

// Writes the split onto the objects, where CountDamage looks it up, and adds up what the whole
// base offers of a resource.
void BattleResult::Distribute(const LootRules& rules) {
    const int32_t centerCapacity = _model.Get(WorldSections::Map, _center, "capacity");
    auto* entities = _intermediate ? &_entities : nullptr;
    for (size_t i = 0; i < Count; ++i) {
        const std::string name = NameOf(Types[i]);
        const int32_t inPorts =
            BattleModifier::set_spaceports_resources(_spaceports[i], rules.spaceportPercent, Types[i], entities);
        if (!_center.empty()) {
            _model.Set(WorldSections::Map, _center, name, _centerHolds[i]);
        }
        const int32_t limit = _model.Get(WorldSections::User, "limits", name);
        // The user's limit includes the center's capacity, except for gold ore: 2500 - 500 leaves
        // 2000 for the storages.
        const int32_t room = Types[i] == ResourceType::gold_ore ? limit : limit - centerCapacity;
        const int32_t inStorages = BattleModifier::set_storages_resources(_storages[i], _storageLoot[i], room, Types[i],
                                                                          entities, _mission.has_value());
        // Uses the sum that the storages really took and not _storageLoot: in the mission test
        // 5000 meet a room of 2000, which gives 500 + 2000 = 2500.
        _available[i] = _collected[i] + _centerHolds[i] + inPorts + inStorages;
    }
}

// Loot goes with the damage and is rounded down: 200 of 400 hitpoints take 450 of 900. Where
// nothing is held, the division is not made at all.
static int32_t Loss(int32_t damage, int32_t held, int32_t hitpoints) {
    return held == 0 ? 0 : Maths::FloorToInt(Quotient(static_cast<double>(damage) * held, hitpoints));
}

// Goes through the reported damage once and gathers destroyed hitpoints, names for the statistics,
// used bombs and loot.
Ref<Dictionary> BattleResult::CountDamage() {
    const Dictionary* damageDone = Required(_cmd, "damage_done").AsDictionary();
    if (damageDone == nullptr) {
        throw ConversionError("damage_done must be a dictionary");
    }
    for (const auto& [id, done] : *damageDone) {
        const int32_t code = _model.Get(WorldSections::Map, id, "code"), damage = Int(done);
        const Dictionary* config = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
        if (config == nullptr) {
            // Unlike in Classify, an unknown object is an error here: damage to something that the
            // base lacks means that the command does not fit it.
            throw InvalidOperationError("there is no configuration item for map object " + id);
        }
        const Value& classes = (*config)["classes"];
        const bool isWall = Lists(classes, ObjectClasses::Wall), isBomb = Lists(classes, ObjectClasses::Bomb);
        const int32_t hitpoints = BattleModifier::HitpointsOf(id, *config);
        if (damage >= hitpoints) {
            // Walls and bombs are named as well, so they count in the attacker's statistics.
            _destroyedNames.push_back("destroyed_" + TextIn(*config, "class_id", ""));
            if (isBomb) {
                _bombs.push_back(id);
            } else if (!isWall) {
                // Walls are left out, as in _totalHitpoints; otherwise the percentage could pass
                // 100.
                _destroyedHitpoints += hitpoints;
            }
            if (isBomb || isWall) {
                continue;
            }
        }
        // The center holds several resources under their own names, while other objects hold one
        // in resource_count. Hence the two ways.
        if (id != _center) {
            CountLoot(id, damage, hitpoints, classes);
        } else if (auto result = CountCommandCenter(damage, _centerHitpoints); IsError(result)) {
            return result;
        }
    }
    return nullptr;
}

// More damage than it has hitpoints destroys it for the loot, but not for the stars.
Ref<Dictionary> BattleResult::CountCommandCenter(int32_t damage, int32_t hitpoints) {
    // Covers the whole list of types, as one blow to the center costs a part of each resource in
    // it.
    for (size_t i = 0; i < Count; ++i) {
        const int32_t lost = Loss(damage, _model.Get(WorldSections::Map, _center, NameOf(Types[i])), hitpoints);
        _looted[i] += lost;
        // The center's content is part of the user's stock, so the loss is also booked for
        // subtraction there.
        _takenFromStock[i] += lost;
    }
    if (damage != hitpoints) {
        return nullptr;
    }
    _centerDestroyed = true;
    if (_mission) {
        return nullptr;
    }
    const auto event = Record({{"event_id", StartSettings::Text("gpgs_cc_destroyed_event")}, {"value", 1}});
    return Modifiers().gpgs_increment_event(*event, _cmd, _item);
}

// Loot from a storage comes out of the user's stock. Collectors and spaceports hold theirs
// themselves, so the loss is noted on the object and must not be taken from the stock as well.
void BattleResult::CountLoot(const std::string& id, int32_t damage, int32_t hitpoints, const Value& classes) {
    const auto resource = IndexOf(static_cast<ResourceType>(_model.Get(WorldSections::Map, id, "resource_type")));
    if (!resource) {
        return;
    }
    const int32_t lost = Loss(damage, _model.Get(WorldSections::Map, id, "resource_count"), hitpoints);
    _looted[*resource] += lost;
    const auto& ports = _spaceports[*resource];
    if (Lists(classes, ObjectClasses::Collector) || std::ranges::find(ports, id) != ports.end()) {
        _model.Set(WorldSections::Map, id, "resource_lost", lost);
    } else {
        _takenFromStock[*resource] += lost;
    }
}

void BattleResult::CountStars() {
    // Rounds down, so 1000 of 1600 hitpoints are 62 %. A base without hitpoints counts as 0 % and
    // is not divided by.
    _damagePercent = static_cast<int32_t>(_totalHitpoints != 0 ? _destroyedHitpoints * 100 / _totalHitpoints : 0);
    _stars = IntermediateBattleResults::ComputeStars(_damagePercent, _centerDestroyed, Bool(_cmd, "one_star", false));
    // A lost battle or a mission drops nothing. A dry run without stars keeps the mark, as the
    // battle may still be going on.
    if (_mission || (_stars == 0 && !_model.DryMode)) {
        _cmd.Set("check_drop", 0);
    }
}

// The attacker's and the defender's change have opposite signs: with three stars worth 20 and 15
// it is +20 and -15, after a defeat -7 and +8. Both stay 0 in dry runs, squad wars and missions.
Ref<Dictionary> BattleResult::CountFame() {
    // Read before the early return, since ChangeDefender asks for it in missions and squad wars
    // too.
    _defenderEvent = _model.Get("special_event", "data", "state");
    if (_model.DryMode || _squadWar || _mission) {
        return nullptr;
    }
    // A replay can do without trophies and leaves the fame at 0; elsewhere their absence ends the
    // battle with an error.
    if (!_model.battle_trophies) {
        if (StaticDependenciesHolder::AppGlobalState->AppState == AppState::Replay) {
            return nullptr;
        }
        zoLog::Error("BattleModifier -> apply_battle_modifier", "Battle trophies are empty!");
        return Failure(GlobalConstants::ActionsErrorsCodes::NoBattleTrophies);
    }
    const auto trophies = [this](const std::string& key) { return _model.battle_trophies->Get(key, 0); };
    if (_stars == 0) {
        _attackerFame = -trophies("on_lose_attacker_lose");
        _defenderFame = trophies("on_lose_opponent_gain");
    } else {
        _attackerFame = trophies("win_" + std::to_string(_stars));
        _defenderFame = -trophies("win_opponent_lose_" + std::to_string(_stars));
    }
    return nullptr;
}

// Counts one up; `section` chooses between the user's own statistics and those of the event.
Ref<Dictionary> BattleResult::AddToStats(std::string_view section, std::string_view name) {
    const auto record = Record({{"class", section}, {"object", "stats"}, {"name", name}, {"value", 1}});
    return Modifiers().add(*record, _cmd, _item);
}

// Fame is booked in every run that gets here, resources only in a real battle that is neither a
// mission nor a squad war. `inBattle` is set after the fame, so it means nothing when an error is
// returned.
Ref<Dictionary> BattleResult::ChangeDefender(bool& inBattle) {
    if (auto result = BattleModifier::save_fame_stats(_cmd, _item, _defenderFame, "user", false); IsError(result)) {
        return result;
    }
    if (_defenderEvent == 2) {
        auto result = BattleModifier::save_fame_stats(_cmd, _item, _defenderFame, "special_event", false);
        if (IsError(result)) {
            return result;
        }
    }
    inBattle = StaticDependenciesHolder::AppGlobalState->AppState == AppState::Battle;
    return inBattle && !_mission && !_squadWar ? ChangeDefendersResources() : nullptr;
}

// Shots, bombs and hurt heroes are booked whatever the outcome, while the collectors change only
// after a defeat of the defender; otherwise he gets a won defence. The first error stops the rest.
Ref<Dictionary> BattleResult::ChangeDefendersResources() {
    const bool won = _stars > 0;
    for (size_t i = 0; i < Count; ++i) {
        auto result = BattleModifier::subtract_opponent_resources(_cmd, _item, won, Types[i], _takenFromStock[i]);
        if (IsError(result)) {
            return result;
        }
    }
    for (const Ids& ports : _spaceports) {
        if (auto result = BattleModifier::subtract_spaceports_resources(_cmd, _item, ports, won); IsError(result)) {
            return result;
        }
    }
    if (won) {
        ChangeCollectors();
    } else {
        if (auto result = AddToStats(WorldSections::User, "win_defends"); IsError(result)) {
            return result;
        }
        if (auto result = _defenderEvent == 2 ? AddToStats("special_event", "win_defends") : nullptr; IsError(result)) {
            return result;
        }
    }
    auto result = BattleModifier::ProcessTowersShots(_cmd["prismatics_shots"].AsDictionary(), _cmd, _item);
    if (!IsError(result)) {
        result = BattleModifier::ProcessBomds(_bombs, _cmd, _item);
    }
    return IsError(result) ? result
                           : BattleModifier::ExecuteRegenCmd(_cmd["defender_heroes_damage"].AsDictionary(), _cmd);
}

// A looted collector holds what is left: its clock is set back by the time that it needs for that much. One that is
// being upgraded yields nothing to anybody, and keeps what it holds.
void BattleResult::ChangeCollectors() {
    for (const auto& [id, config] : _collectors) {
        if (_model.Get(WorldSections::Map, id, "state") == 1) {
            continue;
        }
        // The full output less the loot, 100 - 50 = 50. A collector that was not hit keeps its
        // whole output.
        const int32_t left = _model.Get(WorldSections::Map, id, "resource_collected_count") -
                             _model.Get(WorldSections::Map, id, "resource_lost");
        const int32_t perHour =
            Int(Modifiers().GetBufferedValue((*config)["ResourcePerHour"], "ResourcePerHour", *config));
        // The yield per hour becomes one per second: at 3600 an hour, 50 units need 50 seconds.
        int32_t seconds = Maths::FloorToInt(Quotient(std::max(0, left), perHour / 3600.0));
        // A boosted collector gathers faster and needs less time for the same amount. A factor of
        // 0 counts as just emptied instead of being divided by.
        if (_model.Get(WorldSections::Map, id, "boost_till") > _collectTime) {
            const int32_t amp = ConfigConstants::collect_boost_amp;
            seconds = amp != 0 ? seconds / amp : 0;
        }
        // The start is in milliseconds, the clock in seconds: 100000 / 1000 - 50 = 50.
        _model.Set(WorldSections::Map, id, "collected_at", static_cast<int32_t>(_startedAt / 1000) - seconds);
    }
}

void BattleResult::StoreOpponentChanges() {
    // They stand by path, and a later one takes the place of the earlier.
    OrderedMap<std::string, std::string> changes;
    for (const std::string& entry : Strings::Split(_model.GetChangesForServer(), ',')) {
        if (!entry.empty()) {
            // The path before the equals sign is the key, so of two values for one path only the
            // later is left.
            changes.Set(entry.substr(0, entry.find('=')), entry);
        }
    }
    std::vector<std::string> entries;
    for (const auto& [path, entry] : changes) {
        entries.push_back(entry);
    }
    // Sorted by text, so the result does not depend on the order in which the changes were made.
    std::ranges::sort(entries);
    _cmd.Set("opponent_changes", Strings::Join(",", entries));
}

// Runs after the turn, so "user" and the event are the attacker's here. The deployment is paid
// last, and not at all if an earlier step fails.
Ref<Dictionary> BattleResult::ChangeAttacker() {
    const bool inEvent = _model.Get("special_event", "data", "state") == 2;
    if (_mission) {
        // Only stars beyond the best so far are new: 3 after a 2 gives 1, and a worse run gives 0
        // instead of a negative number.
        _cmd.Set("new_stars_pve", std::max(0, _stars - _model.Get(WorldSections::Pve, *_mission, "stars")));
    } else {
        // A name stands here once per destroyed object, so two towers count twice.
        for (const std::string& name : _destroyedNames) {
            if (auto result = AddToStats(WorldSections::User, name); IsError(result)) {
                return result;
            }
            if (auto result = inEvent ? AddToStats("special_event", name) : nullptr; IsError(result)) {
                return result;
            }
        }
    }
    auto result = BattleModifier::save_fame_stats(_cmd, _item, _attackerFame, "user", true);
    if (!IsError(result) && inEvent) {
        result = BattleModifier::save_fame_stats(_cmd, _item, _attackerFame, "special_event", false);
    }
    // With rest_point 3 the damage to the attacker's heroes is not booked.
    if (!IsError(result) && Int(_cmd, "rest_point", 0) != 3) {
        result = BattleModifier::ExecuteRegenCmd(_cmd["attacker_heroes_damage"].AsDictionary(), _cmd);
    }
    return IsError(result) ? result : DeploymentCost(_params, _cmd, _item, _mission, _startedAt).Spend();
}

void BattleResult::StoreResults() {
    for (size_t i = 0; i < Count; ++i) {
        const std::string name = NameOf(Types[i]);
        const int32_t limit = _model.Get(WorldSections::User, "limits", name);
        const int32_t room = std::max(0, limit - _attackerHad[i]); // Rewards may have filled him above his limit.
        // Looted 1050 with room for 500 earns 500; a battle without stars earns nothing, whatever
        // was damaged.
        const int32_t earned = _stars > 0 ? std::min(_looted[i], room) : 0;
        // An intermediate run reports the full amount, because its reader wants what the base
        // offers: 1500 and not 1500 - 1050.
        _cmd.Set(name + "_available", _available[i] - (_intermediate ? 0 : _looted[i]));
        _cmd.Set(name + "_earned", earned);
        _cmd.Set(name + "_after_splicing", _available[i]);
    }
    _cmd.Set("stars", _stars);
    _cmd.Set("damage_percent", _damagePercent);
    _cmd.Set("victory", _stars > 0 ? 1 : 0);
    if (_intermediate) {
        StoreIntermediateResults();
    }
}

// Adds what is needed to follow a battle that is still running: hitpoints, the resources by
// object, the center's content and the shield settings.
void BattleResult::StoreIntermediateResults() {
    _cmd.Set("total_hitpoints", static_cast<int32_t>(_totalHitpoints));
    _cmd.Set("resources_data", Value::Box(_entities));
    // 0 stands for a base without a center, as an empty id is no number.
    _cmd.Set("cc_id", _center.empty() ? 0 : Int(Value(_center)));
    for (size_t i = 0; i < Count; ++i) {
        _cmd.Set("cc_" + NameOf(Types[i]), _centerHolds[i]);
    }
    _cmd.Set("cc_hitpoints", _centerHitpoints);
    _cmd.Set("shield_time_p50", Int(_params, "shield_time_p50"));
    _cmd.Set("shield_time_cc", Int(_params, "shield_time_cc"));
    _cmd.Set("new_shield_times", Bool(_params, "new_shield_times", false));
    // These are set to 0 when they were not sent, while shield_69 below is passed on only if it
    // was, so a reader can tell its absence from 0.
    for (const std::string_view key : {"shield_29", "shield_49", "shield_89", "shield_90"}) {
        _cmd.Set(key, Int(_params, key, 0));
    }
    if (_params.Contains("shield_69")) {
        _cmd.Set("shield_69", Int(_params, "shield_69"));
    }
}

} // namespace orvanta
