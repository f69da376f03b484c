/*
 * Keeps a shared catalogue with one record for each listed class of units and perks: its current
 * level, its cost and the building levels it requires. GetAllUnits fills the catalogue on demand
 * through BuildCatalogue, which picks the classes and passes their entries to AddUnit. UpdateUnit
 * renews one record, while UpdateAllUnits drops them all together with the cached factories; both
 * then raise OnUnitUpgradedEvent. Levels come from the player's own world or, during a visit, from
 * the visited one.
 */
#include "features/army/AllUnits.h"

#include "app/root/AppGlobalState.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"

namespace orvanta {

using namespace objects;

// AddUnit asks this again, because special perks and UpdateUnit reach it without the check in
// BuildCatalogue.
static bool IsListed(int32_t classId) {
    return classId != 1 && classId != 15;
}

static bool HasAnyClass(const Dictionary* entry, std::initializer_list<std::string_view> words) {
    const auto classes = DictionaryUtils::GetListOrEmpty(entry, "classes");
    return std::ranges::find_first_of(classes, words) != classes.end();
}

// The pointers are bare and belong to the config, so they must not outlive it. A missing section
// gives an empty list.
static std::vector<Dictionary*> EntriesOf(std::string_view section) {
    std::vector<Dictionary*> entries;
    if (const Dictionary* all = DictionaryUtils::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {section}))
        for (const auto& [code, entry] : *all)
            if (entry.AsDictionary()) entries.push_back(entry.AsDictionary());
    return entries;
}

static std::vector<std::string> CodesOf(std::string_view word) {
    const auto* codes = Holder::ConfigLoader->ClassToCode.Find(word);
    return codes ? *codes : std::vector<std::string>();
}

const AllUnits::Catalogue& AllUnits::GetAllUnits() {
    if (_unitsList.Count() == 0) BuildCatalogue();
    return _unitsList;
}

void AllUnits::BuildCatalogue() {
    std::set<int32_t> taken;
    std::map<int32_t, int32_t> codeAt;
    for (const Dictionary* entry : EntriesOf("units")) {
        const int32_t classId = IntIn(entry, "class_id");
        // The first suitable entry of a class stands for all its levels. A class is marked as
        // taken only after these checks, so an unsuitable entry does not shut out a later one.
        if (taken.contains(classId) || !IsListed(classId) ||
            !HasAnyClass(entry, {ObjectClasses::Units, ObjectClasses::Perks, ObjectClasses::SpecialPerks}))
            continue;
        taken.insert(classId);
        const int32_t position = IntIn(entry, "factory_pos"), code = IntIn(entry, "code");
        // The first code keeps the position. If codes 10 and 20 both have factory_pos 3, then 10
        // stays, and 20 is logged and not added from this map.
        if (const auto [holder, isFree] = codeAt.emplace(position, code); !isFree)
            zoLog::Error("AllUnits",
                         Format("Unit with code {0} has factory_pos: {1}, that already is using by unit with code {2}",
                                code, position, holder->second));
    }
    const ConfigQueryHelpers& config = *Holder::ConfigQueryHelpers;
    const Items labs = GetUnitsLabs(), auroras = GetAuroraLabs();
    for (const std::string& text : CodesOf(ObjectClasses::SpecialPerks)) {
        const std::optional<int32_t> code = Strings::ParseInt(text);
        const Dictionary* perk = code ? config.GetConfigHeroPerkByCode(*code) : nullptr;
        // The insertion succeeds once per class, so further levels of a perk, and classes already
        // found among the units, are passed over.
        if (perk && taken.insert(IntIn(perk, "class_id")).second) AddUnit(perk, labs, auroras);
    }
    // The map is sorted by its key, which puts the units in ascending order of factory_pos.
    for (const auto& [position, code] : codeAt) AddUnit(config.GetConfigUnitByCode(code), labs, auroras);
}

// A code of 0 means that the player has no level of the class yet. The first level is then taken
// to be classId + 1, so class 100 gives 101.
int32_t AllUnits::CurrentCode(int32_t classId) {
    const int32_t code = CodeOfClass(classId);
    return code != 0 ? code : classId + 1;
}

// Makes a new record each time, so whoever holds a reference to an earlier one goes on seeing the
// old values.
void AllUnits::AddUnit(const Dictionary* entry, const Items& labs, const Items& auroras) {
    const int32_t classId = IntIn(entry, "class_id");
    if (!entry || !IsListed(classId)) return;
    const auto unit = New<UnitDetails>(classId, /*available=*/true);
    const std::string name = unit->Name();
    unit->RequiredFactoryLevel = GetMinRequiredLevel(GetFactories(), name);
    unit->RequiredUnitLabLevel = GetMinRequiredLevel(labs, name);
    unit->RequiredAuroraLevel = GetMinRequiredLevel(auroras, name);
    unit->Classes = DictionaryUtils::GetListOrEmpty(entry, "classes");
    unit->LabUnit = unit->HasClass(ObjectClasses::LabUnit);
    unit->AuroraPerk = unit->HasClass(ObjectClasses::AuroraPerk);

    LibModel& model = *Holder::LibModel;
    const bool isVisit = Holder::AppGlobalState->AppState == AppState::Visit;
    // CurrentCode must run inside this call, so that it finds the level in the chosen world.
    model.ExecuteOnWorld(isVisit ? model.visit_world : model.world, [&] { unit->Code = CurrentCode(classId); });
    // The entry may describe another level than the player's, so cost, level and unlocker are read
    // from the config of the current code.
    const Dictionary* level = Holder::ConfigQueryHelpers->GetConfigUnitByCode(unit->Code);
    unit->UnitCost = New<CostValueType>(IntIn(level, "Cost"), ResourceIn(level, "Resource", ResourceType::uranium));
    unit->Level = IntIn(level, "level");
    unit->UnlockerCode = IntIn(level, "UnlockerCode");
    _unitsList.Set(name, unit);
}

std::vector<Ref<UnitDetails>> AllUnits::GetAllUnitsByType(std::string_view productionType) {
    std::vector<Ref<UnitDetails>> units;
    for (const auto& [name, unit] : GetAllUnits())
        if (unit->HasClass(productionType)) units.push_back(unit);
    return units;
}

// An unknown code changes nothing and raises no event.
void AllUnits::UpdateUnit(int32_t unitCode) {
    const Dictionary* entry = Holder::ConfigQueryHelpers->GetConfigUnitByCode(unitCode);
    if (!entry) return;
    GetAllUnits(); // A single record in the empty list would pass for the whole catalogue.
    // The code serves only to find the class; AddUnit reads the level from the world, which must
    // therefore be up to date before this call.
    AddUnit(entry, GetUnitsLabs(), GetAuroraLabs());
    OnUnitUpgradedEvent();
}

// Both caches are emptied before the event, so a listener that asks for the units gets a freshly
// built list.
void AllUnits::UpdateAllUnits() {
    _factoriesConfigs.clear();
    _unitsList.Clear();
    OnUnitUpgradedEvent();
}

// Kept until UpdateAllUnits, unlike the labs, which are collected anew at each request.
const AllUnits::Items& AllUnits::GetFactories() {
    if (!_factoriesConfigs.empty()) return _factoriesConfigs;
    for (Dictionary* item : EntriesOf("items"))
        if (HasAnyClass(item, {ObjectClasses::Factory, ObjectClasses::NewFactory, ObjectClasses::DronesLab,
                               ObjectClasses::Ship}))
            _factoriesConfigs.emplace_back(item);
    return _factoriesConfigs;
}

AllUnits::Items AllUnits::GetItemsByClass(std::string_view itemClass) {
    Items items;
    for (const std::string& code : CodesOf(itemClass))
        if (Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code)) items.emplace_back(item);
    return items;
}

// Gives the lowest level among the buildings that list the class. If those have levels 4, 2 and 6,
// the result goes from 4 to 2 and stays there.
int32_t AllUnits::GetMinRequiredLevel(const Items& buildings, std::string_view unitClass) {
    std::optional<int32_t> lowest;
    const auto isTheClass = [&](const Value& made) { return made.AsText() && *made.AsText() == unitClass; };
    for (const Ref<Dictionary>& building : buildings) {
        const List* made = (*building)["CanBuildClasses"].AsList();
        // A building without a list of classes, or without this class in it, has no say in the
        // level.
        if (!made || std::ranges::none_of(*made, isTheClass)) continue;
        const int32_t level = IntIn(building.get(), "level");
        lowest = std::min(level, lowest.value_or(level));
    }
    return lowest.value_or(0);
}

} // namespace orvanta
