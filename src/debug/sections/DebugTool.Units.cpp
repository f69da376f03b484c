/*
 * Offers the units of the config as debug buttons that write straight into the worlds held by
 * Holder::LibModel, and adds switches for visual aids and pathfinding. AddUnitLists ties each menu
 * to a handler; AddUnits and AddUnitOfList turn class ids into sections with one button for each
 * level found. A pressed button calls its handler with the unit's code. The handlers change
 * dictionaries in place, and during a battle the last response is then taken in again so that the
 * battle starts from the changed worlds.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/DebugMenu.h"
#include "debug/sections/BattleVisualDebugHelper.h"
#include "debug/sections/WorldEditing.h"
#include "engine/base/text/Format.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"

namespace orvanta {

// UnitsMultiplier is added at each pick, not multiplied: a squad with 5 of a unit has 15
// afterwards.
static constexpr int32_t NumberOfUnitsToDeploy = 100, UnitsMultiplier = 10;

static bool IsInBattle() {
    return Holder::AppGlobalState->AppState == AppState::Battle;
}

// ---- What a pick does

void DebugTool::AddUnitsToDeployHandler(int32_t unit) {
    CloseForm();
    Dictionary& world = *Holder::LibModel->our_world;
    Dictionary& army = WorldEditing::Branch(world, "army");
    Dictionary& upgrades = WorldEditing::Branch(WorldEditing::Branch(world, "user"), "upgrades");
    const Dictionary* config = Holder::ConfigQueryHelpers->GetConfigUnitByCode(unit);
    const IntKey classId(DictionaryUtils::GetIntOrDefault(config, "class_id", 0));
    // The upgrades map a class to the code of its current level, so the old code must be read
    // here, before it is overwritten below. Say class 3000 stands at 3002 and 3005 is picked: the
    // army loses 3002, gets 100 of 3005, and the class now points to 3005. Without a recorded
    // upgrade the picked code itself is removed and then set again.
    army.Remove(IntKey(DictionaryUtils::GetIntOrDefault(&upgrades, classId, unit))); // An army has one level of each.
    // The entry is replaced, so a second pick of the same unit leaves 100, not 200.
    army.Set(IntKey(unit), New<Dictionary>(Dictionary{{"count", NumberOfUnitsToDeploy}}));
    upgrades.Set(classId, unit);
    if (IsInBattle()) return WorldEditing::ReloadBattle();
    ShowMessage(Format("{0} units of this type were added for next battle", NumberOfUnitsToDeploy));
}

// Returns true only if the world was changed. Otherwise a message has told why, and the callers
// must not reload the battle.
bool DebugTool::AddFakeUnitsToSquad(const Ref<Dictionary>& world, int32_t unit) {
    constexpr std::string_view squadBuilding = "45200";
    // A null world, or one without user or buildings, ends in the same message.
    const Dictionary* user = world ? (*world)["user"].AsDictionary() : nullptr;
    const Dictionary* buildings = user ? (*user)["buildings"].AsDictionary() : nullptr;
    if (!buildings) {
        ShowMessage("Buildings is null", MessageDetailsType::Critical);
        return false;
    }
    if (DictionaryUtils::GetIntOrDefault(buildings, squadBuilding, 0) == 0) {
        ShowMessage("There's no squad here");
        return false;
    }
    // Both levels are created when missing, so the first pick of a unit counts from 0 to 10 and
    // the second to 20.
    Dictionary& units = WorldEditing::Branch(WorldEditing::Branch(*world, "squad_army"), IntKey(unit));
    units.Set("count", DictionaryUtils::GetIntOrDefault(&units, "count", 0) + UnitsMultiplier);
    return true;
}

// A refusal leaves the form open. Outside a battle the units simply stay in our world, with no
// reload.
void DebugTool::AddUnitsToOurSquadHandler(int32_t unit) {
    if (!AddFakeUnitsToSquad(Holder::LibModel->our_world, unit)) return;
    if (IsInBattle()) WorldEditing::ReloadBattle();
    CloseForm();
}

void DebugTool::AddUnitsToOpponentSquadHandler(int32_t unit) {
    // The opponent's world is changed only during a battle; unlike a refusal by
    // AddFakeUnitsToSquad, this one closes the form.
    if (!IsInBattle()) {
        ShowMessage("Battle only", MessageDetailsType::Critical);
        return CloseForm();
    }
    if (!AddFakeUnitsToSquad(Holder::LibModel->opponent, unit)) return;
    WorldEditing::ReloadBattle();
    CloseForm();
}

// ---- The lists

void DebugTool::AddUnitLists() {
    AddUnits(DebugMenu::AddUnitsToDeployMenu, &DebugTool::AddUnitsToDeployHandler);
    AddUnits(DebugMenu::AddUnitsToOpponentSquadMenu, &DebugTool::AddUnitsToOpponentSquadHandler);
    AddUnits(DebugMenu::AddUnitsToOurSquadMenu, &DebugTool::AddUnitsToOurSquadHandler);
}

// Every menu offers the same two groups of classes; only pick differs, a pointer to the member
// function that the buttons call on this tool.
void DebugTool::AddUnits(std::string_view section, PickUnit pick) {
    using Zerg = GlobalConstants::ZergUnitsClassIds;
    using Drone = GlobalConstants::HeroDronesClassIds;
    static constexpr int32_t others[] = {8090,           8093,          GlobalConstants::UnitCLassIds::BugCampaign,
                                         8095,           Zerg::Arataan, Zerg::Soobek,
                                         Zerg::Amaat,    Zerg::Vimmana, Zerg::ZergFly,
                                         Drone::Alpha,   Drone::Betta,  Drone::Gamma,
                                         Drone::Delta,   Drone::Sigma,  Drone::Omega,
                                         Drone::Epsilon, Drone::Micron};
    AddUnitOfList(GlobalConstants::UnitCLassIds::IdsList, section, pick);
    AddUnitOfList(others, section, pick);
}

// A unit without a name is looked up by its class: code 3001 with class_id 3000 asks for
// "unit_3000". If class_id is missing too, the code takes its place.
static std::string NameOfUnit(const Dictionary* unit, int32_t code) {
    const std::string name = DictionaryUtils::GetStringOrEmpty(unit, "Name");
    return name.empty() ? L10N::GetLocalizedOrInputValue(
                              Format("unit_{0}", DictionaryUtils::GetIntOrDefault(unit, "class_id", code)))
                        : name;
}

// The levels of a class are sought in the 21 codes after its id, for 8090 from 8091 to 8111. A
// class whose first code is unknown gets no section.
void DebugTool::AddUnitOfList(std::span<const int32_t> classIds, std::string_view section, PickUnit pick) {
    constexpr int32_t levels = 21;
    const ConfigQueryHelpers& config = *Holder::ConfigQueryHelpers;
    for (const int32_t classId : classIds) {
        const auto classOf = [&](const Dictionary* unit) {
            return DictionaryUtils::GetIntOrDefault(unit, "class_id", classId);
        };
        const Dictionary* first = config.GetConfigUnitByCode(classId + 1);
        if (!first) continue;
        // The menu is part of the section's key, so the same class can have a section of its own
        // in each of the three menus.
        const std::string own = Format("{0}/{1}", section, classOf(first));
        _debugHelper.AddSection(own, section, NameOfUnit(first, classId + 1));
        for (int32_t code = classId + 1; code <= classId + levels; ++code) {
            const Dictionary* unit = config.GetConfigUnitByCode(code);
            // Ranges of neighbouring classes overlap: that of 8090 also covers 8094, the first
            // code sought for 8093. Units of another class are therefore left out, and a gap in
            // the codes does not end the search. A unit without class_id counts as one of this
            // class.
            if (!unit || classOf(unit) != classOf(first)) continue;
            AddButton(own, Format("{0} (lvl {1})", code, DictionaryUtils::GetIntOrDefault(unit, "level", 0)),
                      [this, pick, code] { (this->*pick)(code); });
        }
    }
}

// ---- Paths, targets, and how they are found

static void AddPathForUnit(int32_t classId) { // or take it away
    using Helper = BattleVisualDebugHelper;
    if (Helper::PathEnabledForUnit(classId))
        Helper::RemoveUnit(classId);
    else
        Helper::AddUnitToShowPath(classId);
}

void DebugTool::AddVisualDebug() {
    using Helper = BattleVisualDebugHelper;
    constexpr std::string_view menu = DebugMenu::VisualDebugMenu;
    std::vector<int32_t> classes(GlobalConstants::UnitCLassIds::IdsList.begin(),
                                 GlobalConstants::UnitCLassIds::IdsList.end());
    classes.insert(classes.end(), GlobalConstants::HeroesClassIds::IdsList.begin(),
                   GlobalConstants::HeroesClassIds::IdsList.end());
    for (const int32_t classId : classes) {
        const Dictionary* unit = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(classId + 1);
        if (!unit) break;
        // The box starts from the helper's present state, and a click asks the helper again before
        // it adds or removes the path.
        AddCheckBox(menu, NameOfUnit(unit, classId + 1), Helper::PathEnabledForUnit(classId),
                    [classId] { AddPathForUnit(classId); });
    }
    AddSwitch(menu, "Show Turret Target", Helper::ShowTurretTarget);
    AddSwitch(menu, "Show HP and DMG", Helper::DamageAndHP);
}

void DebugTool::AddPathfinderMenu() {
    // The button refers to the global value itself, so value must outlive the menu. Steps add up:
    // two presses of plus and one of minus leave it 50 above its start.
    const auto add = [this](std::string label, int32_t& value, int32_t change, std::string_view message) {
        AddButton(DebugMenu::PathfinderMenu, std::move(label), [this, &value, change, message] {
            value += change;
            ShowMessage(Format(message, value), MessageDetailsType::Critical);
        });
    };
    add("Add 50 to max weight", GlobalConstants::MaxWeightOccupied, 50, "Max weight: {0}");
    add("Subtract 50 from max weight", GlobalConstants::MaxWeightOccupied, -50, "Max weight: {0}");
    add("Add 50 to Wave Depth", GlobalConstants::DEFAULT_WAVE_DEPTH, 50, "Wave depth: {0}");
    add("Subtract 50 from Wave Depth", GlobalConstants::DEFAULT_WAVE_DEPTH, -50, "Wave depth: {0}");
}

} // namespace orvanta
