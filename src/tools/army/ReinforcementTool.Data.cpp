/*
 * Composes the data that the reinforcement form displays. ComposeFormData starts a new
 * _armyManagementData, and the other Compose methods each store a section in it under a type.
 * Units, energy and larva go through AddSection, which prices a section either for reinforcing or,
 * when production can be finished, in spice. ComposeEnergyData, ComposeLarvaData and
 * ComposeSquadData may add nothing, so a reader of the data must expect absent sections. Static
 * helpers build the looks of heroes and ships.
 */
#include "tools/army/ReinforcementTool.h"

#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/ColorsValues.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "features/army/ArmyRows.h"
#include "features/skins/SkinsHelper.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadInfo.h"
#include "tools/army/Factories.h"
#include "tools/chain/ToolForms.h"

namespace orvanta {

using enum ArmyManagementData::DataType;
using GlobalConstants::HeroesClassIds;

static constexpr int32_t FirstHeroplaceClass = 46100; // The shop offers it to a player without heroes.

// Marks the cards of units the player already has, in the factories and in the squad, as
// removable.
static void MakeRemovable(const std::vector<Ref<AvailableTechnologyItem>>& units) {
    for (const auto& unit : units) unit->RemoveMode = true;
}

// The own look comes first, and then a copy of it for each card.
static std::vector<Ref<SkinItem>> LooksOf(Ref<SkinItem> own, const std::vector<int32_t>& cards, int32_t worn,
                                          const std::function<SkinsHelper::SkinState(int32_t)>& stateOf) {
    // A worn value of 0 stands for the own look. With cards 7 and 9 and worn 9, the result is the
    // own look, 7 and 9, and only the last is active.
    own->ActiveSkin = worn == 0;
    own->NoSkinItem = true;
    std::vector looks{own};
    for (const int32_t card : cards) {
        // The copy takes over whatever the caller set on the own look, so that must be complete
        // before LooksOf is called. The reference lasts only until the next emplace_back.
        const Ref<SkinItem>& skin = looks.emplace_back(own->Clone());
        skin->ClassId = card;
        skin->ActiveSkin = worn == card;
        skin->NoSkinItem = own->HeroSkin;
        // A skin that is not available gets level 0 and its real level is not asked for.
        skin->Level = stateOf(card) != SkinsHelper::SkinState::NotAvailable ? SkinsHelper::GetSkinLevel(card) : 0;
    }
    return looks;
}

// The ship's looks are looked up by object id, while the choice of cards depends on its class.
static std::vector<Ref<SkinItem>> LooksOfShip(const MapObject& ship) {
    const auto own = New<SkinItem>();
    own->ClassId = ship.ClassId();
    own->HeroSkin = false;
    own->Ship = true;
    const int32_t id = ship.ObjectId();
    return LooksOf(own, SkinsHelper::CardsClassIdsForObjectOfClass(ship.ClassId()),
                   SkinsHelper::GetSkinForObj(IntKey(id), /*checkVisit=*/true),
                   [id](int32_t card) { return SkinsHelper::GetSkinStateForObj(id, card); });
}

// A drone stays in its laboratory while it is being improved.
static std::optional<int32_t> DroneOf(const Hero& hero, const MapObject* laboratory) {
    LibModel& model = *Holder::LibModel;
    // A value of 0 means that no drone is connected.
    const int32_t drone = model.GetOurOrVisitValue(WorldSections::Heroes, IntKey(hero.ObjectId()), "connected_drone");
    if (drone == 0 || (laboratory && laboratory->WorldValue("upgrade_class") == drone)) return {};
    return drone;
}

// Builds the row of one hero: its place, its drone and its looks. The row has no Heroplace if the
// hero's place is not of the expected type.
static Ref<ArmyManagementHeroData> RowOf(Hero& hero, const MapObject* dronesLaboratory) {
    const auto own = New<SkinItem>();
    own->HeroOrShip = &hero;
    own->ClassId = hero.ClassId();
    own->ConnectedDroneClassId = DroneOf(hero, dronesLaboratory);
    const int32_t id = hero.ObjectId();
    const auto row = New<ArmyManagementHeroData>();
    row->ClassID = hero.ClassId();
    row->Heroplace = dynamic_cast<HeroplaceBuilderMapObject*>(hero.Heroplace.Get());
    row->SkinData = LooksOf(own, SkinsHelper::CardsClassIdsForHero(hero.ClassId()),
                            SkinsHelper::GetSkin(IntKey(id), /*isHero=*/true),
                            [id](int32_t card) { return SkinsHelper::GetSkinState(id, card); });
    return row;
}

// Stands in when there are no defending heroes. Its look is marked as fake and names the class to
// highlight in the shop.
static Ref<ArmyManagementHeroData> PlaceholderRow() {
    const auto look = New<SkinItem>();
    look->ClassId = HeroesClassIds::Helios;
    look->ShopHighlightClassId = FirstHeroplaceClass;
    look->FakeItem = look->NoSkinItem = true;
    const auto row = New<ArmyManagementHeroData>();
    row->ClassID = look->ClassId;
    row->SkinData = {look};
    return row;
}

void ReinforcementTool::ComposeFormData() {
    // Must come first, because the calls below write into this object. Starting anew also drops
    // sections that no longer apply.
    _armyManagementData = New<ArmyManagementData>();
    ComposeUnitsData(/*zergBase=*/false);
    ComposeEnergyData();
    ComposeHeroesData();
    ComposeSquadData();
    ComposeRuzozData();
    ComposeLarvaData();
    ComposeUnitsData(/*zergBase=*/true);
}

// Stores and returns a section with its price filled in; the callers add units and limits
// afterwards. A spice price, even 0, marks it as finishing production, and without one the costs
// of reinforcing are used.
Ref<ArmyOrEnergyData> ReinforcementTool::AddSection(DataType type, ReinforceData reinforcement,
                                                    std::optional<int32_t> spiceToFinish) {
    const auto section = New<ArmyOrEnergyData>();
    section->DataType = type;
    // The larva section keeps its default mode, whatever the tool was opened with.
    if (_inputData && type != larva) section->VisualMode = _inputData->Mode;
    section->FinishNow = spiceToFinish.has_value();
    if (spiceToFinish)
        section->Costs.Set(ResourceType::spice, New<CostValueType>(*spiceToFinish, ResourceType::spice));
    else
        section->Costs = reinforcement.ReinforceCost;
    // Moved only after the costs have been copied out of it above.
    section->ReinforceData = std::move(reinforcement);
    _armyManagementData->Data[type] = section;
    return section;
}

// Shows lost units before queued ones. With 2 lost and 3 queued, the 2 are listed at the price of
// reinforcing; only when none are lost do the 3 appear with a price for finishing them.
void ReinforcementTool::ComposeUnitsData(bool zergBase) {
    const DataType type = zergBase ? zergsarmy : army;
    const ReinforceData lost = GetAllReinforceUnits(zergBase);
    const auto queued = GetAllUnitsInQueues(zergBase);
    const bool finishes = lost.ReinforceUnits.Count() == 0 && !queued.empty();
    // AddSection receives a copy, as lost is read again on the next line.
    const auto section = AddSection(type, lost, finishes ? SpiceToFinish(type) : std::nullopt);
    section->Units = SortedByClass(finishes ? queued : RowsOfUnits(lost.ReinforceUnits));

    const FactoriesData room = GetTotalFactoriesData(zergBase);
    section->CurrentValue = GetUnitsBuilt(zergBase);
    section->MaxValue = room.TotalLimit;
    // Fullness is tested first, so yellow means that the army is not full yet but FillsUp holds,
    // and red that neither does.
    section->IndicatorColor = room.IsFull()    ? ColorsValues::Green
                              : room.FillsUp() ? ColorsValues::Yellow
                                               : ColorsValues::Red;
    FactoryList factories = FactoriesOf(View(), zergBase);
    SortFromLeftToRight(factories);
    for (const auto& factory : factories) section->Factories.emplace_back(factory.get());
    InfoUpgradeSetupHelper::GetFactoriesUnits(*View(), section->ReadyUnits, zergBase);
    MakeRemovable(section->ReadyUnits);
    // The help appears only if the tool asks for it and no unit is ready, so ReadyUnits must be
    // filled before this line.
    section->ShowReinforcementHelp = _showReinforcementHelp && section->ReadyUnits.empty();
}

void ReinforcementTool::ComposeEnergyData() {
    // Without a ship there is no energy section.
    ShipBuilderMapObject* ship = View()->Ship.get();
    if (!ship) return;
    const auto queued = GetEnergyInQueue();
    // Finishing is offered only when a full recharge is under way; a queue alone is not enough.
    const bool finishes = !queued.empty() && ship->FullOrFullRechargeInProgress();
    const auto section = AddSection(energy, GetEnergyData(), finishes ? SpiceToFinish(energy) : std::nullopt);
    // Otherwise a single row shows the energy still lacking to the limit.
    section->Units = finishes ? queued : std::vector{RowOfEnergy(ship->EnergyToLimit())};
    section->MaxValue = GetMaxEnergy();
    section->CurrentValue = Holder::UserInfo->energy;
    section->IndicatorColor = GetShipIndicatorColor();
    section->ShipActivated = ship->ClassId() != InactiveShipClass;
    // An inactive ship gets no looks.
    if (section->ShipActivated) section->Skins = LooksOfShip(*ship);
    section->ShipCanBeActivated = ship->CanBeActivated();
}

void ReinforcementTool::ComposeHeroesData() {
    const auto section = New<ArmyManagementHeroes>();
    const MapObjectList& defenders = View()->DefenderHeroes;
    // With no defenders the loop below finds nobody, so the placeholder remains the only row.
    if (defenders.empty()) section->HeroesData = {PlaceholderRow()};
    // Rows follow the order of IdsList, not that of the defenders, and each listed class gives one
    // row at most, from the first defender of that class.
    for (const int32_t heroClass : HeroesClassIds::IdsList) {
        const auto first =
            std::ranges::find(defenders, heroClass, [](const Ref<MapObject>& obj) { return obj->ClassId(); });
        if (const auto hero = first != defenders.end() ? As<Hero>(*first) : nullptr)
            section->HeroesData.push_back(RowOf(*hero, View()->DronesLaboratory.get()));
    }
    _armyManagementData->Data[heroes] = section;
}

void ReinforcementTool::ComposeSquadData() {
    const Ref<SquadInfo> ours = Holder::LibModel->OurSquadInfo();
    // A player without a squad gets no squad section.
    if (!ours || ours->id <= 0) return;
    const auto section = New<SquadManagementData>();
    // The section is added even if no squad building is found; Squad is then null.
    section->Squad = dynamic_cast<SquadBuilderMapObject*>(View()->FindSquad());
    InfoUpgradeSetupHelper::GetAvailableSquadUnits(section->Units, /*visiting=*/false);
    MakeRemovable(section->Units);
    _armyManagementData->Data[squad] = section;
}

void ReinforcementTool::ComposeRuzozData() {
    const auto section = New<ArmyManagementRuzoz>();
    section->ZergData = Holder::RuzozBaseHelper->GetRuzozPlacesScrollData();
    _armyManagementData->Data[ruzoz] = section;
}

void ReinforcementTool::ComposeLarvaData() {
    if (!View()->Ship) return;
    bool isWorking = false;
    const auto queued = GetLarvaInQueue(isWorking);
    // The incubator is asked only if GetLarvaInQueue reported work in progress.
    const bool finishes = isWorking && View()->Incubator->FullOrFullRechargeInProgress();
    const auto section = AddSection(larva, GetLarvaData(), finishes ? SpiceToFinish(larva) : std::nullopt);
    // Unlike the energy section, this one lists the queue in either case and adds no row for the
    // missing amount.
    section->Units = queued;
    section->MaxValue = GetMaxLarva();
    section->CurrentValue = IncubatorMapObject::UserLarva();
    section->IndicatorColor = GetLarvaIndicatorColor();
    section->ShipActivated = true;
}

} // namespace orvanta
