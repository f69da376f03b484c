/*
 * Charges the attacker for what was deployed in a battle. Spend walks through the codes of the
 * deployed units, SpendCode sorts the records of a code into perks, zerg or ordinary units, and
 * the matching method takes the price through LibModifiers. The first error stops the walk and is
 * returned; what was subtracted before it is not undone here. The earliest deployment time is
 * shared between the codes, so their order matters.
 */
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Maths.h"
#include "model/modifiers/BattleResult.h"
#include "model/modifiers/LibModifiers.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"

namespace orvanta {

using namespace rules;

static bool IsError(const Ref<Dictionary>& result) {
    return BattleModifier::IsError(result);
}

static const Dictionary* ItemOf(int32_t code) {
    return StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

DeploymentCost::DeploymentCost(Dictionary& params, Dictionary& cmd, const Dictionary* item,
                               const std::optional<std::string>& mission, int64_t battleStartedAt)
    : _params(params)
    , _cmd(cmd)
    , _item(item)
    , _model(*StaticDependenciesHolder::LibModel)
    , _mission(mission)
    , _battleStartedAt(battleStartedAt)
    , _atRestPoint(Int(cmd, "rest_point", 0) == 3) {
    // The first map object whose config lists the class "ship" pays for the perks. If there is
    // none, _ship stays empty and SpendPerks fails.
    const Dictionary* objects = (*_model.world)["map"].AsDictionary();
    if (objects == nullptr) {
        return;
    }
    for (const auto& [id, object] : *objects) {
        const Dictionary* config = ItemOf(_model.Get(WorldSections::Map, id, "code"));
        if (config != nullptr && Lists((*config)["classes"], "ship")) {
            _ship = id;
            return;
        }
    }
}

Ref<Dictionary> DeploymentCost::Spend() {
    const Dictionary* deployed = _params["deployed_units"].AsDictionary();
    if (deployed == nullptr) {
        return nullptr;
    }
    std::vector<std::pair<std::string, const List*>> units;
    for (const auto& [code, records] : *deployed) {
        units.emplace_back(code, records.AsList());
    }
    // The codes are sorted as text, so "1000" comes before "200". This order decides which codes
    // already find a time in _firstDeployment.
    std::ranges::sort(units, {}, &std::pair<std::string, const List*>::first);
    for (const auto& [code, records] : units) {
        // Keys that are not numbers and entries that are not lists cost nothing and do not stop
        // the rest.
        const auto number = TryInt(Value(code));
        if (!number || records == nullptr) {
            continue;
        }
        if (auto result = SpendCode(*number, *records); IsError(result)) {
            return result;
        }
    }
    return nullptr;
}

Ref<Dictionary> DeploymentCost::SpendCode(int32_t code, const List& records) {
    const Dictionary* unit = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigUnitByCode(code);
    if (unit == nullptr) {
        return nullptr;
    }
    const Value& classes = (*unit)["classes"];
    // Perks are charged by the number of records alone; the fields of a record are not looked at.
    if (Lists(classes, ObjectClasses::Perks)) {
        return SpendPerks(*unit, records.Count());
    }
    const bool isZerg = Lists(classes, "ruzoz");
    int32_t own = 0, squad = 0;
    bool skipped = false;
    for (const Value& element : records) {
        const Dictionary* record = element.AsDictionary();
        if (record == nullptr) {
            throw ConversionError("a deployment must be a dictionary");
        }
        // One such record ends the reading of the whole code. Ordinary units of this code then
        // cost nothing, even those counted before it, but zerg cells that have already paid stay
        // charged.
        if (record->Contains("ignore") || Int(*record, "hero", 0) == 1) {
            skipped = true;
            break;
        }
        if (isZerg) {
            const int32_t cell = Int(*record, "zerg_cell_id", 0);
            if (auto result = cell >= 1 ? SpendZerg(*unit, cell) : nullptr; IsError(result)) {
                return result;
            }
        } else if (!_atRestPoint && (record->Contains("lx") || record->Contains("ly"))) {
            // Units of the squad are counted apart because they are only checked against the
            // mission, not subtracted. A record with neither "lx" nor "ly" counts for neither
            // side.
            ++(Int(*record, "squad", 0) == 1 ? squad : own);
        }
    }
    if (auto result = _mission && squad > 0 ? CheckMission(code, squad) : nullptr; IsError(result)) {
        return result;
    }
    return isZerg || skipped || own == 0 ? nullptr : SpendUnits(code, *unit, records, own);
}

// A cell pays more for each unit that comes out of it, until it is used up and starts anew.
Ref<Dictionary> DeploymentCost::SpendZerg(const Dictionary& unit, int32_t cell) {
    const std::string id = std::to_string(cell);
    const std::string resource = TextIn(unit, "Resource", "larva");
    _cmd.Set("zerg_used", 1);
    const int32_t unitClass = _model.Get(WorldSections::ZergCells, id, "unit_class");
    if (unitClass != Int(unit, "class_id", 0)) {
        return Failure("wrong units deployed");
    }
    const int32_t amount = _model.Get(WorldSections::ZergCells, id, resource),
                  deployed = _model.Get(WorldSections::ZergCells, id, "deployed");
    const int32_t most = Int(unit, "MaxDeployCost", 0);
    // With an amount of 10, an extra cost of 5 and two units already deployed, the next one costs
    // 10 + 5 * 2 = 20. If the maximum is 20 too, that is still paid in full, but the cell counts
    // as used up, since the cost is no longer below the maximum.
    const int32_t cost = amount + Int(unit, "DeployExtraCost", 0) * deployed;

    LibModifiers& modifiers = *StaticDependenciesHolder::LibModifiers;
    const auto pay =
        Record({{"section", "actions"}, {"class", "gen_lab"}, {"name", "_subtract_res_after_battle"}, {"state", -1}});
    const auto price = Record({{"_resource", resource}, {"_value", std::min(cost, most)}});
    const Dictionary* laboratory = ItemOf(_model.Get(WorldSections::User, "upgrades", "45000"));
    if (auto result = modifiers.execute_action(*pay, *price, laboratory); IsError(result)) {
        return result;
    }
    if (cost < most) {
        _model.Set(WorldSections::ZergCells, id, "deployed", deployed + 1);
        return nullptr;
    }
    // Read before remove_key, as unit_class and the amount were, because all three are written
    // back to the cell afterwards. The "deployed" counter is not written back.
    const int32_t reborn = _model.Get(WorldSections::ZergCells, id, "reborn");
    if (auto result = modifiers.remove_key(*Record({{"p1", "ruzoz_cells"}, {"p2", id}}), _cmd, _item);
        IsError(result)) {
        return result;
    }
    _model.Set(WorldSections::ZergCells, id, "unit_class", unitClass);
    _model.Set(WorldSections::ZergCells, id, "reborn", reborn + 1);
    _model.Set(WorldSections::ZergCells, id, resource, amount);
    return nullptr;
}

// A mission lends units of the squad: only these, and only so many.
Ref<Dictionary> DeploymentCost::CheckMission(int32_t code, int32_t squadUnits) {
    // On an asteroid in state 9 the limits of the mission do not apply.
    const int32_t asteroid = Int(_cmd, "asteroid_id", 0);
    if (asteroid >= 1 && _model.Get(WorldSections::Map, std::to_string(asteroid), "state") == 9) {
        return nullptr;
    }
    const Dictionary* mission = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCampaignMissionByCode(*_mission);
    const List* allowed = mission != nullptr ? (*mission)["mission_units"].AsList() : nullptr;
    // An unknown mission, or one without a list of units, sets no limit.
    if (allowed == nullptr) {
        return nullptr;
    }
    // The list is flat, a code followed by its number: 101, 5, 102, 3 lends five units of 101 and
    // three of 102. A last code without a number is not looked at, and a code that is not found is
    // an error.
    for (int32_t i = 0; i + 1 < allowed->Count(); i += 2) {
        if ((*allowed)[i].ToText() == std::to_string(code)) {
            return Int((*allowed)[i + 1]) >= squadUnits ? nullptr : Failure("incorrect number of units deployed");
        }
    }
    return Failure("wrong units deployed");
}

Ref<Dictionary> DeploymentCost::Subtract(std::string_view section, std::string_view object, std::string_view key,
                                         int32_t value) {
    const auto record = Record({{"class", section}, {"object", object}, {"name", key}, {"value", value}});
    return StaticDependenciesHolder::LibModifiers->subtract(*record, _cmd, _item);
}

Ref<Dictionary> DeploymentCost::SpendUnits(int32_t code, const Dictionary& unit, const List& records, int32_t count) {
    _cmd.Set("zerg_base", 0);
    const auto taken = Record({{"unit_class", Required(unit, "class_id")}, {"unit_count", count}});
    // Three places are reduced in turn: the factories, the army and the housing space in use,
    // where 4 units of space 5 free 20. Each step runs only if the one before it gave no error.
    auto result = StaticDependenciesHolder::LibModifiers->reinforce_factory_units(*taken, _cmd, _item);
    if (!IsError(result)) {
        result = Subtract(WorldSections::Army, std::to_string(code), "count", count);
    }
    if (!IsError(result)) {
        result = Subtract(WorldSections::User, "units", "count", Int(unit, "HousingSpace") * count);
    }
    if (IsError(result)) {
        return result;
    }
    for (const Value& record : records) {
        // SpendCode comes here only after it has gone through all the records and found each to be
        // a dictionary, so the pointer is not null. Records of the squad count for the time as
        // well.
        if (const Value* at = record.AsDictionary()->Find("at")) {
            const int64_t time = at->ToLong();
            // A negative value means that no time has been seen yet; otherwise the earliest one of
            // all codes so far is kept.
            _firstDeployment = _firstDeployment < 0 ? time : std::min(_firstDeployment, time);
        }
    }
    if (_firstDeployment >= 0) {
        // Both times are in milliseconds and the result is in whole seconds. The division has to
        // come before the cast, because a present-day time in milliseconds does not fit into 32
        // bits.
        _cmd.Set("unit_limits_new_at", static_cast<int32_t>((_battleStartedAt + _firstDeployment) / 1000));
    }
    return nullptr;
}

Ref<Dictionary> DeploymentCost::SpendPerks(const Dictionary& unit, int32_t count) {
    if (_ship.empty()) {
        return Failure(GlobalConstants::ActionsErrorsCodes::PerksUnavailable);
    }
    const std::string perk = TextIn(unit, "class_id", "");
    const auto allows = [&](int32_t code) {
        const Dictionary* config = ItemOf(code);
        const List* classes = config != nullptr ? (*config)["CanBuildClasses"].AsList() : nullptr;
        return classes != nullptr && std::any_of(classes->begin(), classes->end(),
                                                 [&](const Value& element) { return element.ToText() == perk; });
    };
    // Either the ship or the upgrade stored under "90300" is enough to permit the perk.
    if (!allows(_model.Get(WorldSections::Map, _ship, "code")) &&
        !allows(_model.Get(WorldSections::User, "upgrades", "90300"))) {
        return Failure(GlobalConstants::ActionsErrorsCodes::YouCanNotUseThisPerk);
    }
    // Each further use costs one penalty more than the last. With a base of 10, a penalty of 2 and
    // three uses this gives 2 * 3 * 2 / 2 + 30 = 36, which is 10 + 12 + 14.
    const int32_t energy =
        _atRestPoint ? 0
                     : Int(unit, "reuse_penalty", 0) * count * (count - 1) / 2 + Int(unit, "base_energy", 0) * count;
    // The same energy is taken from the ship and from the user's resources, so that both values go
    // down together.
    auto result = Subtract(WorldSections::Map, _ship, "energy", energy);
    if (!IsError(result)) {
        result = Subtract(WorldSections::User, "resources", "energy", energy);
    }
    // Perks add no time of their own: this uses what ordinary units with an earlier code have
    // left, and without such units the limit stays untouched.
    if (!IsError(result) && _firstDeployment >= 0) {
        _cmd.Set("unit_limits_new_at", static_cast<int32_t>((_battleStartedAt + _firstDeployment) / 1000));
    }
    return result;
}

} // namespace orvanta
