// How units come onto a map and into its tables.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/combat/UnitParams.h"
#include "battle/defences/WallMapObject.h"
#include "battle/perks/Perk.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/Guarded.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/motion/Animation.h"
#include "model/world/LibModel.h"
#include "views/base/VisitMapView.h"
#include "views/map/MapLists.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {
namespace {

// Creates units from the world's data, files them in tables by side and code, and takes them out
// again. A unit is first made and given its flags, then ProcessCreateUnit numbers it, links its
// events and picks its table by those flags. Squad units, defenders and the rest each have a
// sorted and a general table that must hold the same units, while heroes have plain lists. For a
// base, a routine brings out new units from a factory as long as the model counts more than stand
// there. The table below maps class ids to defender classes for GetDefenderType.
constexpr std::pair<int32_t, std::string_view> DefenderClasses[] = {
    {500, "C4Defender"},          {800, "HealerDefender"},        {1100, "DragonflyDefender"},
    {1150, "MaverickDefender"},   {1200, "BerserkDefender"},      {1300, "HerculesDefender"},
    {1400, "SeeresDefender"},     {1500, "MorosDefender"},        {1600, "BlastDefender"},
    {1700, "RavenDefender"},      {1800, "LurkerDefender"},       {1850, "LurkerDefender"},
    {1900, "ArcDefender"},        {2900, "BlackHoleDefencePerk"}, {2950, "CcCannonDefencePerk"},
    {3000, "TankDefender"},       {3300, "ZeusDefender"},         {3360, "ZeusAttackPerk"},
    {3400, "ZergBugDefender"},    {8094, "ZergBugDefender"},      {3460, "ZergBugPerk"},
    {3900, "BoilerDefender"},     {4000, "RhinocerosDefender"},   {4030, "RhinocerosDefender"},
    {4060, "RhinocerosDefender"}, {4100, "PoisonPerk"},           {4200, "EmpPerk"}};

constexpr int32_t MostUnits =
    1000; // No base has room for as many. A larger army is a mistake, and would stop the game.

// Calls `add` once for each unit of a section that counts them by code, plainly or under "count".
void ForEachUnitOf(const Dictionary* section, bool countsPlainly, auto add) {
    if (!section) return;
    // The room is shared by the whole section, not given to each code. With counts of 700 and 400,
    // the first adds 700 and the second is cut to the 300 left, with a warning.
    int32_t room = MostUnits;
    for (const auto& [name, entry] : *section) {
        const std::optional<int32_t> code = Strings::ParseInt(name);
        // Keys that are not numbers are no unit codes and are passed over.
        if (!code) continue;
        const int32_t count = countsPlainly ? entry.AsInt().value_or(0)
                                            : DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "count", 0);
        if (count > room) zoLog::Warn("MapView", Format("{0} units {1} have no room in a base", count, *code));
        // A count of zero or less adds nothing, as the loop then never starts.
        for (int32_t left = std::min(count, room); left > 0; --left, --room) add(*code);
    }
}

} // namespace

void MapView::CreateUnits(const World& world) {
    if (!world) return;
    AddArmy(*world);
    // Outside a battle or replay only the army is shown, without gifts and attacking heroes.
    if (!_appGlobalState->BattleOrReplay()) return;
    // The pirates of a defence come in waves alone. They never land what his squad has given the player, and the battle
    // would wait for it to fall.
    const Dictionary* online = _libModel->CampaignDefence ? nullptr : (*world)["online"].AsDictionary();
    if (online) AddUnitsFromSection(*online, /*squadArmy=*/true);
    // Heroes come even when a campaign defence has left out the gifts.
    AddHeroes(world, /*defender=*/false);
}

void MapView::AddArmy(const Dictionary& world) {
    if (const Dictionary* army = world["army"].AsDictionary()) AddUnitsFromSection(*army, /*squadArmy=*/false);
}

void MapView::AddUnitsFromSection(const Dictionary& section, bool squadArmy) {
    // The two sections differ in shape: gifts lie under their own key as plain numbers, the army
    // is the section itself with a "count" in each entry.
    ForEachUnitOf(squadArmy ? section["dntu"].AsDictionary() : &section, squadArmy, [&](int32_t code) {
        AddUnit({.UnitCode = code, .SetState = true, .SquadArmy = squadArmy, .DefendersSquad = true});
    });
}

void MapView::CreateDefendersUnits(const World& world) {
    if (_appGlobalState->BattleOrReplay()) {
        // The gifts for a squad war are kept apart from the usual ones, so the key depends on whom
        // the player fights.
        const Value* gifts = FindPath(world.get(), {"online", _libModel->IsSquadWarOpponent ? "dntwu" : "dntu"});
        ForEachUnitOf(gifts ? gifts->AsDictionary() : nullptr, /*countsPlainly=*/true, [&](int32_t code) {
            AddUnit({.UnitCode = code, .SetState = true, .DefendersArmy = true, .DefendersSquad = true});
        });
    }
    // Unlike the gifts, the defending heroes are added outside a battle too.
    AddHeroes(world, /*defender=*/true);
}

// Gives null when no unit could be made, and then nothing has been filed or linked; callers have
// to check.
Ref<Unit> MapView::AddUnit(const UnitParams& params) {
    Ref<Unit> unit = CreateUnitLogic(params);
    if (unit) ProcessCreateUnit(*unit);
    return unit;
}

Ref<Unit> MapView::CreateUnitLogic(const UnitParams& params) {
    // Stays empty for attackers and for the perks of heroes, so the factory gets no special class
    // for them.
    std::string className;
    if (params.DefendersArmy && params.Hero) className = GetHeroDefenderType(params.UnitCode);
    if (params.DefendersArmy && !params.Hero && !params.HeroPerk) className = GetDefenderType(params.UnitCode);
    Ref<Unit> unit;
    Guarded(this, std::to_string(params.UnitCode),
            [&] { unit = _mapObjectFactory->CreateUnit(params.UnitCode, className); });
    if (!unit) return nullptr;

    unit->ZergCellId = params.ZergCellId;
    unit->SetIsDeployed(false);
    // The flags have to be set before ProcessCreateUnit, which chooses the unit's table by them.
    unit->SquadUnit = params.SquadArmy;
    unit->SummonedUnit = params.SummonedUnit;
    // A hero gets one of the two hero flags and its own object id, but never the flags of common
    // defenders, so it lands in a hero list and not in the tables.
    if (params.Hero) {
        unit->DefenderHero = params.DefendersArmy;
        unit->AttackerHero = !params.DefendersArmy;
        unit->SetObjectId(params.HeroId);
    } else if (params.DefendersArmy) {
        // Exactly one of the two is set. Both kinds are later filed in the same defender tables.
        // DefendersSquad counts only here, so it changes nothing for units that do not defend.
        unit->DefenderSquadUnit = params.DefendersSquad;
        unit->DefenderUnit = !params.DefendersSquad;
    }
    // A skin needs both its class and its code; one alone is ignored.
    if (params.SkinClass > 0 && params.SkinCode > 0) {
        unit->SetSkinCode(params.SkinClass, params.SkinCode, /*raiseSkinChanged=*/true);
    }
    return unit;
}

std::string MapView::GetDefenderType(int32_t unitCode) {
    const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigAllUnitsByCode(unitCode);
    // A name in the config wins over the table. Without one, class 1850 gives "LurkerDefender" by
    // the table, and a class found in neither place ends at the default below.
    if (std::string named = DictionaryUtils::GetStringOrEmpty(item, "defender_class_name"); !named.empty())
        return named;
    const int32_t classId = DictionaryUtils::GetIntOrDefault(item, "class_id", -1);
    for (const auto& [id, className] : DefenderClasses) {
        if (id == classId) return std::string(className);
    }
    // Bullets and units without a known class get an empty name, the same that attackers pass to
    // the factory. The rest become "UnitTargeted".
    const bool keepsItsClass = classId == -1 || std::ranges::count(GlobalConstants::BulletsClassIds::IdsList, classId);
    return keepsItsClass ? "" : "UnitTargeted";
}

void MapView::ProcessCreateUnit(Unit& unit) {
    // Raised before use, so each unit made here has a higher index than the one before.
    unit.UnitIndex = ++_totalUnits;
    WatchUnit(unit, /*watch=*/true);
    // Both tables get the unit under its code; whoever takes it out has to clear both, as
    // RemoveFromUnitTables does.
    const auto file = [&unit](SortedUnits& sorted, UnitTable& general) {
        sorted[unit.Code()].emplace_back(&unit);
        general[unit.Code()].emplace_back(&unit);
    };
    // The order matters: a unit with the squad flag is filed as such whatever other flags it
    // carries.
    if (unit.SquadUnit)
        file(SquadUnits, SquadUnitsGeneral);
    else if (unit.AttackerHero)
        AttackerHeroes.emplace_back(&unit);
    else if (unit.DefenderHero)
        DefenderHeroes.emplace_back(&unit);
    else if (unit.DefenderUnit || unit.DefenderSquadUnit)
        file(DefendersSquadUnits, DefendersSquadUnitsGeneral);
    else
        file(Units, UnitsGeneral);
    AddPathMap(unit);
}

// The mirror of the filing in ProcessCreateUnit, except that the caller says whether the unit
// defends. Heroes are not in these tables and must be taken from their own lists.
void MapView::RemoveFromUnitTables(Unit& unit, bool defender) {
    const auto remove = [&unit](SortedUnits& sorted, UnitTable& general) {
        // Looked up with find, as indexing would leave an empty list behind for a code that was
        // never there.
        if (const auto found = sorted.find(unit.Code()); found != sorted.end()) RemoveFrom(unit, found->second);
        if (MapObjectList* list = general.Find(unit.Code())) RemoveFrom(unit, *list);
    };
    if (unit.SquadUnit)
        remove(SquadUnits, SquadUnitsGeneral);
    else if (defender)
        remove(DefendersSquadUnits, DefendersSquadUnitsGeneral);
    else
        remove(Units, UnitsGeneral);
}

void MapView::WatchUnit(Unit& unit, bool watch) {
    // One list of links serves both directions, so an event added below is also removed when the
    // unit is let go.
    const auto link = [&](auto& event, auto method) {
        if (watch)
            event.Add(this, method);
        else
            event.Remove(this, method);
    };
    link(unit.Destroyed, &MapView::UnitDestroyedHandler);
    link(unit.UnitDeployedNotIgnore, &MapView::UnitDeployedNotIgnore);
    link(unit.Deployed, &MapView::UnitDeployed);
    link(unit.Moved, &MapView::UnitMovedHandler);
    link(unit.OnAttack, &MapView::UnitAttackHandler);
    link(unit.UnitUnhide, &MapView::UnitUnhideHandler);
    link(unit.UnitHide, &MapView::UnitHideHandler);
    link(unit.Attacked, &MapView::UnitAttackedHandler);
    link(unit.Retreated, &MapView::UnitRetreatedHandler);
    link(unit.LeavingCurrentPosition, &MapView::UnitWentAway);
    link(unit.MovingToPosition, &MapView::UnitGoingIn);
    // Only the removal goes on from here.
    if (watch) return;
    // A battle adds these two itself.
    link(unit.Attacked, &MapView::DefenderAttackedHandler);
    if (Perk* perk = As<Perk>(&unit)) link(perk->PerkDeployed, &MapView::PerkDeployedHandler);
}

void MapView::UnitDeployed(MapObject& obj) {
    Unit* unit = AsUnit(&obj);
    // Bullets are perks too.
    if (!unit || As<Perk>(unit)) return;
    (unit->IsDefender() ? _allDefenderUnits : _allAttackerUnits).emplace_back(unit);
}

void MapView::UnitDeployedNotIgnore(MapObject& unit) {
    UnitDeployedNotIgnoreCallback(unit.Code());
}

void MapView::UnitRetreatedHandler(MapObject& obj) {
    // Holds the unit through ClearUnit, since its flags and code are still needed afterwards.
    const Ref<Unit> unit = AsUnit(&obj);
    ClearUnit(obj);
    RemoveFrom(obj, AttackerHeroes);
    if (!unit) return;
    // The hero leaves the active list but is remembered, once at most, among those that fell or
    // withdrew.
    if (unit->AttackerHero) AddOnce(_destroyedAndRetreatedAttackerHeroes, obj);
    RemoveFromUnitTables(*unit, /*defender=*/false);
}

// ---- Walls sink for those who walk through

WallMapObject* MapView::GateFor(MapObject& unit, const Int2& cell) const {
    // Flying units need no gate, and a cell that is unset or off the map is never looked up. The
    // cast then gives null for anything but a wall.
    if (!cell.Inited || !AsUnit(&unit) || unit.IsFlying() || !PositionIsInsideMap(cell)) return nullptr;
    return As<WallMapObject>(FindObjectForPosition(cell));
}

// The cell is the one being left; UnitGoingIn below gets the one being entered. Together they let
// a wall know when its walkers come and go.
void MapView::UnitWentAway(MapObject& unit, Int2 cell) {
    if (WallMapObject* gate = GateFor(unit, cell)) gate->UnitWentAway();
}

void MapView::UnitGoingIn(MapObject& unit, Int2 cell) {
    if (WallMapObject* gate = GateFor(unit, cell)) gate->ClearPathForUnit();
}

// ---- The army of a base

bool MapView::ArmyLacks(int32_t unitCode) const {
    const MapObjectList* standing = UnitsGeneral.Find(unitCode);
    // Compares the model's count with the units standing on the map: 5 against 4 lacks one, 5
    // against 5 none. No list for the code means that none stand.
    return _libModel->Get(WorldSections::Army, IntKey(unitCode), "count") > (standing ? std::ssize(*standing) : 0);
}

Routine MapView::AddUnitRoutine(float delay, float endDelay, int32_t unitCode, int32_t index, Ref<MapObject> factory) {
    const int32_t classId =
        DictionaryUtils::GetIntOrDefault(_configQueryHelpers->GetConfigAllUnitsByCode(unitCode), "class_id", 0);
    const int32_t code =
        _libModel->Get(WorldSections::User, "upgrades", IntKey(classId)); // it may have been upgraded meanwhile
    // Zero means that the player has no such class among the upgrades.
    if (code == 0 || !ArmyLacks(code)) co_return;
    // The first unit of a code waits for its assets; a code already in the table skips the wait.
    if (!UnitsGeneral.Contains(code)) {
        co_yield Step::After(_resourcesManager->CatalogPrewarmLabelsAsync(
            {std::to_string(code), Format(GlobalConstants::CommonFormat, classId)}, MapState::Both, CancellationToken));
    }
    co_yield Step::Seconds(delay, TimeKind::Game);
    // At least 1, so the remainder below never divides by zero.
    const int32_t lanes = std::max(std::min(ConfigConstants::factory_min_width, factory->Width()), 1);
    // Units leave side by side, two cells before the factory. With 3 lanes, the indices 0, 1 and 2
    // give x offsets of -1, 0 and 1, and index 3 starts again at -1.
    const Int2 gate = factory->Position() + Int2(index % lanes - lanes / 2, -2);
    co_yield Step();
    // Asked again because the army may have changed, or others may have filled the gap, during the
    // waits above.
    if (!ArmyLacks(code)) co_return;

    // Looked up only after the waits, so that no pointer to a base is kept across them.
    MapObject* yard = FindMilitaryBaseForFactoryId(factory->ObjectId(), factory->IsZergBuilding());
    const Ref<Unit> unit =
        AddUnit({.UnitCode = code, .FactoryPos = gate, .MilitaryBase = yard, .DefendersSquad = true});
    // The creation may have failed, and only plain units are sent to walk to their base.
    if (unit && unit->GetObjectType() == MapObjectType::Unit) {
        unit->UpdateMilitaryBaseWhenArrived = true;
        unit->ReadyToRoam(GameObjectState::Now());
        // Turned at once towards the first step, if there is one, so the unit does not start out
        // facing elsewhere.
        if (const Int2 next = unit->NextPoint(); next.Inited) unit->RotateModelInstant(next.ToVector3_XZ());
    }
    // Waited out even when no unit could be made.
    co_yield Step::Seconds(endDelay, TimeKind::Game);
}

void MapView::KillAddUnitsJob() {
    for (const auto& [factoryId, job] : _addUnitsJobs) JobHelper::kill_job(job);
    // The stopped jobs are dropped as well, so none can be taken for a running one.
    _addUnitsJobs.Clear();
}

void MapView::RemoveUnit(int32_t unitCode, int32_t factoryId) {
    const MapObjectList* standing = UnitsGeneral.Find(unitCode);
    if (unitCode <= 0 || !standing || standing->empty()) return;
    // Without a factory the first unit of the code goes. The reference keeps it alive while the
    // lists below let go of it.
    Ref<MapObject> unit = standing->front();
    if (factoryId > 0) {
        const MapObject* yard = FindMilitaryBaseForFactoryId(factoryId, /*zergs=*/false);
        // With a factory only a unit of its own military base will do; if none is found, nothing
        // is removed.
        unit = FirstOf(Units[unitCode], [yard](MapObject& one) { return AsUnit(&one)->UnitMilitaryBase() == yard; });
    }
    if (!unit) return;
    RemoveFrom(*unit, _allAttackerUnits);
    ClearUnits({unit});
    // Both tables have to lose it, or ArmyLacks would go on counting a unit that is gone.
    RemoveFrom(*unit, UnitsGeneral[unitCode], Units[unitCode]);
    UpdateReinforceIndicatorAndButton();
}

// On a visit it is the player's own, as all that he orders from there is for his base.
MapObject* MapView::FindSquad() const {
    if (const auto* visit = dynamic_cast<const VisitMapView*>(this)) return visit->OwnSquad();
    return FirstOf(_squads,
                   [](const MapObject& obj) { return obj.ClassId() == GlobalConstants::ObjectsClassIds::Squad; });
}

bool MapView::HasSquadMapObject() const {
    // The level alone is not enough: the building must also stand on this map.
    return SquadBuilderMapObject::AtLeastSquadLevelOneBuilt() && FindSquad();
}

// ---- For development

void MapView::ShowAllUnits(bool show) {
    if (!show) {
        // Only the views are destroyed here; clearing the table then lets go of the units
        // themselves.
        for (const Ref<MapObject>& unit : ObjectsOf(TestUnits)) DestroyObject(unit->GameObject());
        return TestUnits.Clear();
    }
    const Value* items = FindPath(_configQueryHelpers->GetConfigs(), {"units"});
    if (!items || !items->AsDictionary()) return;
    ListOf<Unit> units;
    for (const auto& [name, item] : *items->AsDictionary()) {
        const std::optional<int32_t> code = Strings::ParseInt(name);
        const Ref<Unit> unit = code ? _mapObjectFactory->CreateUnit(*code) : nullptr;
        if (!unit) continue;
        TestUnits[*code].emplace_back(unit);
        unit->SetState(New<WaitingState>(*unit));
        units.push_back(unit);
    }
    // Walkers come first and flyers after them. The partition is stable because the rows below
    // rely on the levels of a class staying next to each other.
    std::ranges::stable_partition(units, [](const Ref<Unit>& unit) { return !unit->IsFlying(); });

    constexpr Int2 testPosition(-30, -30);
    // The levels of one class stand in one row.
    Int2 place(0, 0);
    for (int32_t previous = 0; const Ref<Unit>& unit : units) {
        // A code one above the last stands 2 further along x. The codes 101, 102, 103 and 201 give
        // (0, 0), (2, 0), (4, 0) and (0, 2).
        if (unit->Code() - previous == 1)
            place.x += 2;
        else if (previous >= 1)
            place = Int2(0, place.y + (unit->IsFlying() ? 4 : 2));
        previous = unit->Code();
        // The view has to exist before TestAnimation, which logs an error without it.
        unit->InstantiateUnit(testPosition + place, /*instantiateInPosition=*/true);
        TestAnimation(*unit);
    }
    StaticDependenciesHolder::TargetWatcher->SetTarget(testPosition.ToVector3_XZ(), /*shouldStart=*/true,
                                                       /*persistent=*/false, /*speed=*/0.75f);
}

void MapView::TestAnimation(Unit& unit) {
    if (!unit.GameObject()) return zoLog::Error("MapView", Format("null obj for unit {0}", unit.Code()));
    for (Animation* animation : {unit.AnimationItem(), unit.BasicAnimationItem()}) {
        // A unit may lack either of the two animations.
        if (animation) animation->Play();
    }
}

} // namespace orvanta
