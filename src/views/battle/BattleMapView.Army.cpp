/*
 * Readies the units of a battle before it begins: it counts them into UnitsAtStart, widens ranges,
 * sets healers apart, fills config caches and gathers the labels of what to load.
 * CacheUnitsConfigs joins the units that already exist with ones made through CreateUnitLogic for
 * buildings, zerg cells, perks and whatever these may spawn. SetArmyBoost goes through much of
 * this a second time, and since the counting steps only add, it has to empty their tables first.
 * The last methods write a chosen skin into a given world.
 */
#include "views/battle/BattleMapView.h"

#include "battle/ai/AI.h"
#include "battle/ai/BattleStates.h"
#include "battle/combat/UnitParams.h"
#include "battle/heroes/HeroDefender.h"
#include "battle/perks/Perk.h"
#include "battle/units/Healer.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "features/inventory/InventoryHelper.h"
#include "model/world/LibModel.h"
#include "sync/commands/InventoryActions.h"
#include "ui/army/UnitsInBattleConfigsHelper.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapLists.h"

namespace orvanta {

namespace {

// The second list must not be the first one, because insert cannot take a range from the container
// it is growing.
void Append(MapObjectList& list, const MapObjectList& more) {
    list.insert(list.end(), more.begin(), more.end());
}

// CreateUnitLogic may give null, and this keeps such results out, so that loops over the lists
// need no test.
void AddIfMade(MapObjectList& list, const Ref<Unit>& unit) {
    if (unit) list.push_back(unit);
}

// Gives the table under the key, and puts a new one there if the key is missing or holds something
// other than a table. The parent owns the table, so the reference is good only while the parent
// keeps it.
Dictionary& TableAt(Dictionary& parent, std::string_view key) {
    if (!parent[key].AsDictionary()) parent.Set(key, New<Dictionary>());
    return *parent[key].AsDictionary();
}

} // namespace

// Counting and preparing the army

void BattleMapView::SetupUnitsByCode(int32_t unitCode) {
    const MapObjectList units = UnitsGeneral.Get(unitCode, {});
    UnitsAtStart[unitCode] += static_cast<int32_t>(units.size());
    for (const Ref<MapObject>& unit : units) {
        unit->CacheForBattle();
        AddUnitAndSetup(unit.get());
    }
}

void BattleMapView::AddUnitAndSetup(MapObject* obj) {
    Unit* unit = AsUnit(obj);
    if (!unit) return;
    CheckHealerAndIncreaseRange(*unit, unit->IsDefender() ? _defenderHealers : _healers);
    // Perks are listened to only in a replay. In other battles the pointer stays null.
    if (auto* perk = IsReplay() ? As<Perk>(unit) : nullptr)
        perk->PerkDeployed.Add(this, &BattleMapView::PerkDeployedHandler);
}

// A healer goes on the list and gets no wider range here, while other units get the range and no
// place on the list. The list only grows, so it must be empty before an army is gone through
// again.
void BattleMapView::CheckHealerAndIncreaseRange(MapObject& obj, ListOf<UnitTargeted>& healers) {
    if (auto* healer = As<Healer>(&obj))
        healers.emplace_back(healer);
    else if (Unit* unit = AsUnit(&obj))
        unit->IncreaseUnitVersusUnitRange();
}

// Heroes are not in UnitsGeneral, so SetupUnitsByCode does not count them and they are added here,
// one for each hero.
void BattleMapView::AddHeroesToUnitsAtStart() {
    for (const Ref<MapObject>& hero : AttackerHeroes) UnitsAtStart.Add(hero->Code(), 1);
}

void BattleMapView::AddBuildingToBuildingsByClassList(MapObject& building) {
    // This is a reference to the slot in the table, so the list made below is stored there and the
    // next building of the class finds it.
    std::shared_ptr<MapObjectList>& ofClass = _buildingsByClass[building.ClassId()];
    if (!ofClass) ofClass = std::make_shared<MapObjectList>();
    ofClass->emplace_back(&building);
}

void BattleMapView::SetHeroesRange() {
    SetHeroesRangeForList(AttackerHeroes);
    SetHeroesRangeForList(DefenderHeroes);
}

void BattleMapView::SetHeroesRangeForList(const MapObjectList& heroes) {
    for (const Ref<MapObject>& hero : heroes) {
        if (Unit* unit = AsUnit(hero.get())) unit->IncreaseUnitVersusUnitRange();
    }
}

// Each defender with a place of its own waits at that place's entrance. The state takes
// _battleStartedTime, so the time must be set before this is called. Heroes without a place keep
// the state they have.
void BattleMapView::InitDefenderHeroesState() {
    for (const Ref<MapObject>& obj : DefenderHeroes) {
        const auto hero = As<HeroDefender>(obj);
        if (!hero || !hero->Heroplace) continue;
        hero->SetState(New<DeployWaitingState>(*hero, _battleStartedTime, hero->Heroplace->GetEntrancePoint()));
    }
}

void BattleMapView::InitHeroSkinsInfo() {
    // Cleared first, so that heroes of an earlier call do not stay. The skins are kept by class,
    // not by code.
    HeroesSkins.Clear();
    for (const Ref<MapObject>& hero : AttackerHeroes) HeroesSkins.Set(hero->ClassId(), hero->SkinClass);
}

// The rules say what the boost does to the world. The army is then made anew from that.
void BattleMapView::SetArmyBoost() {
    // Once the battle has begun the units may no longer be replaced, so the call does nothing.
    if (_battleBegan) return;
    const Ref<ActionBase> boost = InventoryActionBuilder::CreateAction(
        InventoryHelper::GetInventoryItem(InventoryAction::boost_army).code, ActionBase::GlobalCode,
        ActionBase::AnyState, ActionBase::GlobalObjectId, /*params=*/nullptr);
    // If the action fails, the method ends before anything is cleared, and the army stays as it
    // was.
    if (boost && !boost->ExecuteAction()) return;
    SendActions(/*notifyNow=*/true);

    _healers.clear();
    UnitsAtStart.Clear();
    ClearUnits(Units);
    ClearUnits(UnitsGeneral);
    // The order from here on matters. AddArmy fills the tables from the changed world,
    // CacheUnitsConfigs goes through those tables, and only then are the units set up and counted.
    AddArmy(*_libModel->our_world);
    CacheUnitsConfigs();
    _unitsInBattleConfigsHelper->ResetCache();
    for (const auto& [code, units] : UnitsGeneral) SetupUnitsByCode(code);
    // Squad units have a table of their own, which the loop above does not reach, so they are
    // counted here. Their healers must also return to the list that was emptied.
    for (const auto& [code, units] : SquadUnitsGeneral) {
        UnitsAtStart[code] += static_cast<int32_t>(units.size());
        for (const Ref<MapObject>& unit : units) CheckHealerAndIncreaseRange(*unit, _healers);
    }
    AddHeroesToUnitsAtStart();
    // Targets are set last, when the new units are in place. There may be no AI at all.
    if (orvanta::AI* ai = orvanta::AI::Instance()) ai->SetTargets();
}

// The catalogue has one of every unit that may appear in this battle. Their values are read before the fight begins,
// and their models are loaded. Those that are made for it never stand on the map.

MapObjectList BattleMapView::CacheUnitsConfigs() {
    MapObjectList catalogue = GetAllCreatedUnits();
    Append(catalogue, CreatePossibleBuildingsUnits());
    const MapObjectList zergs = CreatePossibleRuzoz();
    Append(catalogue, CreatePossiblePerks());
    Append(catalogue, zergs);
    CacheConfigsOf(catalogue);
    // These are made from the catalogue as it stands, so they come after it and need a caching
    // step of their own. They are appended only afterwards, which keeps them from being searched
    // again.
    const MapObjectList spawned = CreateUnitsSpawnedByRecursive(catalogue);
    CacheConfigsOf(spawned);
    Append(catalogue, spawned);
    return catalogue;
}

void BattleMapView::CacheConfigsOf(const MapObjectList& objects) {
    for (const Ref<MapObject>& obj : objects) obj->CacheConfigs(ViewHelper->TimeForCollect, /*reset=*/true);
}

void BattleMapView::CacheBuildingsConfigs() {
    for (const auto& [id, obj] : MapObjectsGeneral) obj->CacheConfigs(ViewHelper->TimeForCollect, /*reset=*/false);
}

void BattleMapView::CacheHeroesConfigs() {
    CacheConfigsOf(AttackerHeroes);
    CacheConfigsOf(CreateUnitsSpawnedByRecursive(AttackerHeroes));
}

// Takes a ready catalogue, or builds one when given null. Each label is kept once, in the order of
// first meeting: units with the labels a, b and b, c give a, b, c.
std::vector<std::string> BattleMapView::CacheUnitsConfigsFillPrewarmData(const MapObjectList* cachedConfigUnits) {
    std::vector<std::string> labels;
    for (const Ref<MapObject>& unit : cachedConfigUnits ? *cachedConfigUnits : CacheUnitsConfigs()) {
        for (std::string& label : unit->GetPrewarmLabels()) {
            if (std::ranges::count(labels, label) == 0) labels.push_back(std::move(label));
        }
    }
    return labels;
}

MapObjectList BattleMapView::GetAllCreatedUnits() const {
    MapObjectList units = GetMapObjects(UnitsGeneral);
    Append(units, GetMapObjects(SquadUnitsGeneral));
    Append(units, GetMapObjects(DefendersSquadUnitsGeneral));
    Append(units, DefenderHeroes);
    Append(units, AttackerHeroes);
    return units;
}

// Takes the first unit of each code, so 30 units of one code give one entry. Empty lists are
// skipped because front() needs an element.
MapObjectList BattleMapView::GetMapObjects(const UnitTable& items) {
    MapObjectList firsts;
    for (const auto& [code, units] : items) {
        if (!units.empty()) firsts.push_back(units.front());
    }
    return firsts;
}

MapObjectList BattleMapView::CreatePossibleBuildingsUnits() {
    MapObjectList units;
    for (const auto& [id, building] : MapObjectsGeneral) Append(units, GetChildrenUnits(*building));
    return units;
}

MapObjectList BattleMapView::CreatePossibleRuzoz() {
    MapObjectList zergs;
    // Cells that lack larva now are included as well, since the catalogue is about what may appear
    // later.
    for (const ZergData& cell : GetRuzoz(/*skipIfNotEnoughLarva=*/false)) {
        const int32_t code = _libModel->Get(WorldSections::User, "upgrades", IntKey(cell.ClassId));
        AddIfMade(zergs, CreateUnitLogic({.UnitCode = code, .ZergCellId = cell.CellId}));
    }
    return zergs;
}

// The campaign's perks are given by code and can be made directly. The available ones are given by
// class id, and "upgrades" tells the code; a 0 there is logged and the perk is left out.
MapObjectList BattleMapView::CreatePossiblePerks() {
    MapObjectList perks;
    for (const auto& [code, uses] : DefenceCampaignPerks) AddIfMade(perks, CreateUnitLogic({.UnitCode = code}));
    for (const std::string& classId : AvailablePerks) {
        if (const int32_t code = _libModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", classId))
            AddIfMade(perks, CreateUnitLogic({.UnitCode = code}));
        else
            zoLog::Error(this, Format("Perk with classId {0} missing in world.user.upgrades", classId));
    }
    return perks;
}

MapObjectList BattleMapView::CreateUnitsSpawnedByRecursive(const MapObjectList& units) {
    MapObjectList spawned;
    // One chain serves all units. GetUnitsSpawnedBy removes what it adds, so it is empty again
    // before the next unit.
    std::vector<int32_t> chain;
    for (const Ref<MapObject>& unit : units) Append(spawned, GetUnitsSpawnedBy(*unit, chain));
    return spawned;
}

// `chain` has the codes of those through whom the search came here: a unit may spawn its own kind.
MapObjectList BattleMapView::GetUnitsSpawnedBy(const MapObject& mapObject, std::vector<int32_t>& chain) {
    if (std::ranges::count(chain, mapObject.Code()) > 0) return {};
    chain.push_back(mapObject.Code());
    const MapObjectList children = GetChildrenUnits(mapObject);
    MapObjectList spawned = children;
    for (const Ref<MapObject>& child : children) Append(spawned, GetUnitsSpawnedBy(*child, chain));
    chain.pop_back();
    return spawned;
}

MapObjectList BattleMapView::GetChildrenUnits(const MapObject& mapObject) {
    MapObjectList children;
    for (const UnitParams& params : mapObject.GetChildrenParams()) AddIfMade(children, CreateUnitLogic(params));
    return children;
}

// Testers can give a skin to a hero or a building of a world that is about to be loaded. The code 0 takes it off.

void BattleMapView::SetDebugSkin(int32_t skinCode, int32_t heroClassId, const World& world) {
    SetSkinOfEntry("heroes", heroClassId, skinCode, world);
}

void BattleMapView::SetObjDebugSkin(int32_t skinCode, int32_t objClassId, const World& world) {
    SetSkinOfEntry("map", objClassId, skinCode, world);
}

void BattleMapView::SetSkinOfEntry(std::string_view section, int32_t classId, int32_t skinCode, const World& world) {
    const Dictionary* entries = (*world)[section].AsDictionary();
    if (skinCode < 0 || !entries) return;
    const bool isHero = section == "heroes";
    // The first entry whose config has the wanted class is the wearer. Entries without a config
    // are skipped, and further ones of the same class keep their skin.
    const auto wearer = std::ranges::find_if(*entries, [&](const auto& entry) {
        const int32_t code = _libModel->Get(section, entry.first, "code");
        const Dictionary* config =
            isHero ? _configQueryHelpers->GetConfigHeroByCode(code) : _configQueryHelpers->GetConfigItemByCode(code);
        return config && DictionaryUtils::GetIntOrDefault(config, "class_id", 0) == classId;
    });
    if (wearer == entries->end()) return;

    const Dictionary* card = _configQueryHelpers->GetConfigCardByCode(skinCode);
    const int32_t skinClass = DictionaryUtils::GetIntOrDefault(card, "class_id", 0);
    // The card must name the wearer's class, under hero_class_id for a hero and obj_class_id for a
    // building. Code 0 is let through without this, as it takes a skin off.
    const bool fits = DictionaryUtils::GetIntOrDefault(card, isHero ? "hero_class_id" : "obj_class_id", 0) == classId;
    if (skinCode != 0 && (!fits || skinClass == 0)) return;
    _libModel->ExecuteOnWorld(world, [&] { _libModel->Set(section, wearer->first, "skin", skinClass); });
    // The entry holds only the class of the skin, so its code has to be written to the cards of
    // the same world. Without a class there is no card to write.
    if (skinClass != 0) SetDebugSkinInWorld(skinClass, skinCode, *world);
}

void BattleMapView::SetDebugSkinInWorld(int32_t skinClass, int32_t skinCode, Dictionary& world) {
    // For class 7 and code 702 this writes 702 as the "code" of entry 7 in "cards", and makes
    // either table if the world lacks it.
    TableAt(TableAt(world, "cards"), IntKey(skinClass)).Set("code", skinCode);
}

} // namespace orvanta
