// A factory and its companions, which the world links by their ids, and the army that stands at each.
#include "views/map/MapView.h"

#include "app/signals/FactorySignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/combat/UnitParams.h"
#include "battle/units/Unit.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "features/deploy/ZergDeployHelper.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolBase.h"
#include "views/map/MapLists.h"
#include "visuals/army/AllFactoriesUnitsViewController.h"
#include "visuals/army/AllFactoriesWorkAndFillStateViewController.h"

namespace orvanta {
namespace {

// Finds the object with the smallest x among those that qualify, or null if none does. The
// position is compared first, so qualifies is asked only about an object that would take the lead,
// and it must not count on seeing each one. On equal x the earlier object stays: of x 5, 3 and 3
// the second is returned.
MapObject* Leftmost(const MapObjectList& objects, auto qualifies) {
    MapObject* best = nullptr;
    for (const Ref<MapObject>& obj : objects) {
        if ((!best || obj->Position().x < best->Position().x) && qualifies(*obj)) best = obj.get();
    }
    return best;
}

// Bad indexes end in a log entry and null, so callers have to check the result. With four entries,
// 0 to 3 are accepted, while -1 and 4 are reported. The complaint needs a {0} where the index
// goes.
template <class T> T* EntryAt(const std::vector<Ref<T>>& list, int32_t index, std::string_view complaint) {
    if (index >= 0 && index < std::ssize(list)) return list[index].get();
    zoLog::Error("MapView", Format(complaint, index));
    return nullptr;
}

} // namespace

// The link is read from the world's record and not from the pointers that SetupFactory stores, so
// the lookups below also work before the objects have been joined.
int32_t MapView::LinkOf(int32_t objId, std::string_view link) const {
    return _libModel->Get(WorldSections::Map, IntKey(objId), link);
}

// ---- Linking

void MapView::SetResearchCenterAndMilitaryBaseToFactories() {
    // A preview leaves the order, the indexes and the companions as they are.
    if (_libModel->PreviewMode) return;
    // This order decides the index of each factory at home. False sorts before true in the pair,
    // so cells at x 7, none and 2 become 2, 7, none. Being stable, the sort keeps factories with
    // equal keys in their former order.
    std::ranges::stable_sort(Factories, {}, [](const Ref<MapObject>& factory) {
        // Factories without a cell come last.
        return std::pair(!factory->Position().Inited, factory->Position().x);
    });
    // The index is the place in the sorted list. An entry that is no FactoryBuilderMapObject
    // arrives as null, is logged and still uses up its number: if entry 1 fails, its neighbours
    // keep 0 and 2.
    for (int32_t i = 0; i < std::ssize(Factories); ++i) {
        SetupFactory(As<FactoryBuilderMapObject>(Factories[i].get()), i, /*useOverridenPosition=*/true);
    }
    // Here the ids decide and not the cells, with the highest first: 40, 12 and 31 get the indexes
    // 1 for 31, 2 for 12 and 0 for 40.
    std::ranges::sort(ZergFactories, std::greater(), [](const auto& factory) { return factory->ObjectId(); });
    for (int32_t i = 0; i < std::ssize(ZergFactories); ++i) {
        SetupFactory(ZergFactories[i].get(), i, /*useOverridenPosition=*/false);
    }
}

// Joins one factory with its companions in a fixed order: first the index, then the links, then
// the state that depends on them, and at the end the views and the signals. A missing companion is
// logged and the remaining steps still run.
void MapView::SetupFactory(FactoryBuilderMapObject* factory, int32_t factoryIndex, bool useOverridenPosition) {
    if (!factory) return zoLog::Error(this, Format("SetupFactory -> factory == null, factoryIndex: {0}", factoryIndex));
    const int32_t id = factory->ObjectId();
    // An id of 0 is only reported. The setup goes on, and the lookups below then run with 0.
    if (id == 0) zoLog::Error(this, Format("SetupFactory -> factory.ObjectId == 0, factoryIndex: {0}", factoryIndex));
    // Hands the companion back unchanged, so a null still reaches the code below and has to be
    // checked there. In the complaint {0} is the index and {1} the id.
    const auto found = [&](auto* companion, std::string_view complaint) {
        if (!companion) zoLog::Error(this, Format(complaint, factoryIndex, id));
        return companion;
    };
    // The army signals skip a factory that has no index, so this must be set before one of them
    // can speak for the factory.
    factory->SetFactoryIndex(factoryIndex);
    const bool zergs = factory->IsZergBuilding();
    MapObject* research =
        found(FindResearchCenterForFactoryId(id, zergs),
              "SetupFactory -> FindResearchCenterForFactoryId => null, factoryIndex: {0}, ObjectId: {1}");
    // The research center is set even when it is null, which clears an earlier one. The yard and
    // the lab below are replaced only when a new one has been found.
    factory->SetResearchCenter(research);
    auto* yard = found(FindMilitaryBaseForFactoryId(id, zergs),
                       "SetupFactory -> FindMilitaryBaseForFactoryId => null, factoryIndex: {0}, ObjectId: {1}");
    // The link goes both ways, and the two sides are set together so that neither points to a
    // partner that does not know it.
    if (yard) {
        factory->MilitarBase = yard;
        yard->Factory = factory;
    }
    auto* lab = found(FindUnitsLabForFactoryId(id, zergs),
                      "SetupFactory -> FindUnitsLabForFactoryId => null, factoryIndex: {0}, ObjectId: {1}");
    if (lab) {
        factory->UnitsLab = lab;
        lab->Factory = factory;
    }

    // It is the state of the research center that is asked here, not that of the factory. The
    // companions are already linked at this point.
    if (research && research->ObjStateIs<BuildingProcessState>()) factory->StartBuildindFromWorkState();
    factory->CheckBoost(/*fade=*/false);
    // Only the factories at home ask for this. It goes by the index, so the list must have been
    // sorted before.
    if (useOverridenPosition) factory->ApplyOverridenPositionToFactoryGroupImpl(factoryIndex);
    // Either controller may be absent, in which case the factory is simply not added to it.
    if (_allFactoriesUnitsVc) _allFactoriesUnitsVc->TryAddFactory(*factory);
    if (_allFactoriesWorkAndFillStateVc) _allFactoriesWorkAndFillStateVc->TryAddFactory(*factory);
    factory->SendWorkStateSignal();
    factory->UpdateFillState();
    // The factory, the yard and the lab each send their own signal. This comes after the linking,
    // so whoever listens finds the pointers in place.
    factory->TrySendFactoryVisualPartIsExistSignal();
    if (yard) yard->TrySendFactoryVisualPartIsExistSignal();
    if (lab) lab->TrySendFactoryVisualPartIsExistSignal();
}

// ---- Lookups

MapObject* MapView::FindResearchCenterForFactoryId(int32_t factoryId, bool zergs) const {
    // The id comes from the factory's record, and the flag only chooses the list to search. With
    // the wrong flag, a center that stands in the other list is not looked for there.
    const int32_t id = LinkOf(factoryId, "research_id");
    return zergs ? WithId(ZergFactoryResearchCenters, id) : WithId(ResearchCenters, id);
}

MilitaryBaseBuilderMapObject* MapView::FindMilitaryBaseForFactoryId(int32_t factoryId, bool zergs) const {
    const int32_t id = LinkOf(factoryId, "spaceport_id");
    // The list at home holds plain map objects, hence the cast; an object of another type gives
    // null, just like an id that is not in the list.
    return zergs ? WithId(ZergMilitaryBases, id) : As<MilitaryBaseBuilderMapObject>(WithId(MilitaryBases, id));
}

UnitsLabBuilderMapObject* MapView::FindUnitsLabForFactoryId(int32_t factoryId, bool zergs) const {
    const int32_t id = LinkOf(factoryId, "units_lab_id");
    return zergs ? WithId(ZergUnitsLabs, id) : As<UnitsLabBuilderMapObject>(WithId(UnitsLabs, id));
}

// The list at home is searched first, so it would win if both held the same id.
MapObject* MapView::FindFactoryById(int32_t factoryId) const {
    MapObject* atHome = WithId(Factories, factoryId);
    return atHome ? atHome : WithId(ZergFactories, factoryId);
}

MapObject* MapView::FindFactoryForResearchCenterId(int32_t researchId) const {
    // This goes by the factory_id in the center's own record, not by the research_id of the
    // factory. The two records have to agree for the lookups to lead back to where they began.
    return FindFactoryById(LinkOf(researchId, "factory_id"));
}

MapObject* MapView::FindFactoryForSpaceportId(int32_t spaceportId) const {
    // The base's own record is not consulted: the factories are searched for the one that names
    // this base. The id should be a real one, since 0 would match the first factory whose link
    // reads 0.
    const auto fits = [&](const MapObject& one) { return LinkOf(one.ObjectId(), "spaceport_id") == spaceportId; };
    MapObject* atHome = FirstOf(Factories, fits);
    return atHome ? atHome : FirstOf(ZergFactories, fits);
}

MapObject* MapView::FindFactoryForUnitsLabId(int32_t unitsLabId, bool zergs) const {
    // The same search as for a spaceport, but in one list only, without falling back to the other.
    const auto fits = [&](const MapObject& one) { return LinkOf(one.ObjectId(), "units_lab_id") == unitsLabId; };
    return zergs ? FirstOf(ZergFactories, fits) : FirstOf(Factories, fits);
}

MapObject* MapView::FindResearchCenterWithMinX(bool freeOnly) const {
    // Without freeOnly each center qualifies; with it, only one whose factory_id reads 0.
    return Leftmost(ResearchCenters,
                    [&](MapObject& one) { return !freeOnly || LinkOf(one.ObjectId(), "factory_id") == 0; });
}

MapObject* MapView::FindMilitaryBaseWithMinX() const {
    // The opposite of a free center: only a base that already belongs to a factory counts.
    return Leftmost(MilitaryBases, [&](MapObject& one) { return LinkOf(one.ObjectId(), "factory_id") != 0; });
}

MapObject* MapView::FindFactoryWithMinXWithoutUnitsLab() const {
    return Leftmost(Factories, [&](MapObject& one) {
        const int32_t labId = LinkOf(one.ObjectId(), "units_lab_id");
        // A lab that is linked and no longer marked as not upgraded rules the factory out. So lab
        // 15 with a mark of 0 is refused, while lab 15 with a mark of 1, or no lab id at all, goes
        // on to the next test.
        if (labId >= 1 && LinkOf(labId, "not_upgraded") == 0) return false;
        const auto* factory = As<FactoryBuilderMapObject>(&one);
        // The pointer set by SetupFactory is needed as well as the record, and a lab that is being
        // built does not count.
        return factory && factory->UnitsLab && !factory->UnitsLab->ObjStateIs<BuildingProcessState>();
    });
}

MapObject* MapView::GetTutorialFactoryId() const {
    // Once the factories have been sorted, the front one is the leftmost that has a cell.
    return _libModel->TutorialCompleted() || Factories.empty() ? nullptr : Factories.front().get();
}

FactoryZergBaseBuilderMapObject* MapView::GetZergFactory(int32_t index) const {
    // After the setup this is the same index that SetupFactory gave, because it was taken from the
    // place in this list.
    return EntryAt(ZergFactories, index, "GetZergFactory -> index out of range: {0}");
}

MilitaryBaseZergBaseBuilderMapObject* MapView::GetZergMilitaryBase(int32_t index) const {
    // The setup sorts only the factories and not this list, so an equal index need not mean the
    // base of that factory. FindMilitaryBaseForFactoryId follows the link instead.
    return EntryAt(ZergMilitaryBases, index, "GetZergMilitaryBase -> index out of range: {0}");
}

FactoryResearchCenterZergBase* MapView::GetZergFactoryResearchCenter(int32_t index) const {
    return EntryAt(ZergFactoryResearchCenters, index, "GetZergFactoryResearchCenter -> index out of range: {0}");
}

UnitsLabZergBaseBuilderMapObject* MapView::GetZergUnitsLab(int32_t index) const {
    return EntryAt(ZergUnitsLabs, index, "GetZergUnitsLab -> index out of range: {0}");
}

MapView::ListOf<FactoryBuilderMapObject> MapView::FactoriesAt(FactoryLocationType locationType) const {
    // The caller gets a list of its own in the same order. Any location other than the zerg base
    // leads to the factories at home, where entries of another type are left out.
    if (locationType == FactoryLocationType::ZergBase) return {ZergFactories.begin(), ZergFactories.end()};
    ListOf<FactoryBuilderMapObject> factories;
    for (const Ref<MapObject>& obj : Factories) {
        if (auto factory = As<FactoryBuilderMapObject>(obj)) factories.push_back(std::move(factory));
    }
    return factories;
}

// ---- The army

void MapView::SendFullArmyOnMainBaseSignal() {
    SendArmyFromFactories(FactoryLocationType::MainBase);
}

void MapView::SendFullArmyOnZergBaseSignal() {
    SendArmyFromFactories(FactoryLocationType::ZergBase);
}

void MapView::SendEmptyArmyOnMainBaseSignal() {
    SendEmptyArmyFromFactories(FactoryLocationType::MainBase);
}

void MapView::SendEmptyArmyOnZergBaseSignal() {
    SendEmptyArmyFromFactories(FactoryLocationType::ZergBase);
}

void MapView::SendEmptyArmyOnMainAndZergBaseSiznal() {
    SendEmptyArmyOnMainBaseSignal();
    SendEmptyArmyOnZergBaseSignal();
}

void MapView::SendArmyFromFactories(FactoryLocationType locationType) {
    const std::string_view section =
        MapObject::GetFactoryUnitsSectionName(locationType == FactoryLocationType::ZergBase);
    for (const auto& factory : FactoriesAt(locationType)) {
        const IntKey id(factory->ObjectId());
        const Ref<Dictionary> units = _libModel->GetPartWorld(section, id);
        // A factory without a units record sends nothing, not even an empty army.
        // SendEmptyArmyFromFactories is the way to announce that.
        if (!units || !factory->FactoryIndex()) continue;
        Factory_SendFullArmySignal signal{{locationType, *factory->FactoryIndex()}};
        for (const auto& [name, count] : *units) {
            // The keys are class ids written as text, and one that is no number is left out: "12"
            // and "x" give a single entry, for class 12.
            if (const auto classId = Strings::ParseInt(name))
                signal.army.push_back({*classId, _libModel->Get(section, id, name)});
        }
        // This fires even if no key could be read, and the army is then empty.
        _signalBus->Fire(signal);
    }
}

void MapView::SendEmptyArmyFromFactories(FactoryLocationType locationType) {
    for (const auto& factory : FactoriesAt(locationType)) {
        // The signal carries the address but no army, and no world record is needed for it.
        if (factory->FactoryIndex())
            _signalBus->Fire(Factory_SendFullArmySignal{{locationType, *factory->FactoryIndex()}});
    }
}

void MapView::ZergBaseUnitsChanges(const ChangeValue& change) {
    // The change carries the factory's id as text, and text that cannot be read becomes 0. If no
    // factory is found, a null goes into the address below.
    MapObject* factory = FindFactoryById(Strings::ParseInt(change.Object).value_or(0));
    const FactoryAddress address = FactoryAddress::GetFactoryAddress(As<FactoryBuilderMapObject>(factory));
    // The count is a difference: going from 10 to 14 gives 4, and from 10 to 7 gives -3.
    const SingleClassUnitsCountStruct units{Strings::ParseInt(change.Name).value_or(0), change.Value - change.OldValue};
    // The removal signal keeps the sign, so its receiver gets -3 and not 3. A change of 0 also
    // goes that way.
    if (units.Count >= 1)
        _signalBus->Fire(Factory_AddUnitsSignal{address, units});
    else
        _signalBus->Fire(Factory_RemoveUnitsSignal{address, units});
}

std::vector<ZergData> MapView::GetRuzoz(bool skipIfNotEnoughLarva) const {
    std::vector<ZergData> zergs;
    const ZergDeployHelper deploy(*_libModel, *_configQueryHelpers);
    for (const std::string& name : _libModel->GetKeys(WorldSections::ZergCells)) {
        const std::optional<int32_t> cellId = Strings::ParseInt(name);
        if (!cellId) zoLog::Error(this, Format("The id of a zerg cell is no number: {0}", name));
        const int32_t classId = _libModel->Get(WorldSections::ZergCells, name, "unit_class");
        // The id is tested first because CanDeploy needs its value. A key that is no number was
        // logged above and is dropped here, as is a cell without a unit class.
        if (!cellId || classId == 0 || (skipIfNotEnoughLarva && !deploy.CanDeploy(*cellId))) continue;
        const Ref<CostValueType> cost = _libModel->GetCellZergUnitDeployCost(*cellId);
        // A cell whose cost is not known is listed at 0 larva instead of being left out.
        zergs.push_back({*cellId, classId, cost ? *cost : CostValueType(0, ResourceType::larva)});
    }
    return zergs;
}

void MapView::AssignToUnitsWithNoBase(MapObject& militaryBase) {
    for (const Ref<MapObject>& obj : ObjectsOf(UnitsGeneral)) {
        Unit* unit = AsUnit(obj.get());
        // Units that already have a base keep it, so calling this again does not move them.
        if (!unit || unit->UnitMilitaryBase()) continue;
        // The flag is raised before the base is set, so whatever runs inside the next two calls
        // already sees it.
        unit->UpdateMilitaryBaseWhenArrived = true;
        unit->SetUnitMilitaryBase(&militaryBase);
        unit->ReadyToRoam(GameObjectState::Now());
    }
}

void MapView::UpdateFactoriesLights() {
    for (const FactoryLocationType location : {FactoryLocationType::MainBase, FactoryLocationType::ZergBase}) {
        // FactoriesAt returns a separate list, so this loop does not depend on the view's own
        // lists staying unchanged.
        for (const auto& factory : FactoriesAt(location)) factory->UpdateFillState();
    }
}

void MapView::UpdateReinforceIndicatorAndButton() {
    const Ref<ToolBase> tool = ActiveTool();
    if (!tool) return;
    tool->UpdateUnitsReinforceIndicatorAndButton();
    tool->UpdateShipReinforceIndicatorAndButton();
    tool->ControlUnitslLimitsForm();
    tool->RefreshRuzozResources();
}

void MapView::UpdateMilitaryBaseUnitsCoords(MapObject* mapObject) {
    // Objects of other types are ignored, so the caller need not check what it passes.
    if (auto* yard = As<MilitaryBaseBuilderMapObject>(mapObject)) yard->UpdateAllUnitsCoords();
}

} // namespace orvanta
