/*
 * Works out what refilling, queued production and instant finishing amount to for the army, the
 * ship's energy and the incubator's larvae, and updates the units-limit form from that. The
 * figures are gathered from the view's objects on each call, and recharge and finishing prices
 * come from commands that are dry-run on them. Both button updaters follow one order: something to
 * refill keeps the reinforcement button, otherwise something in production turns it into a
 * finishing button, and with neither it is hidden. The `zergBase` flag chooses whose factories are
 * counted.
 */
#include "tools/chain/ToolBase.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/ColorsValues.h"
#include "features/army/ArmyRows.h"
#include "features/army/ReinforcementInputData.h"
#include "model/world/CostValueType.h"
#include "model/world/ReinforceData.h"
#include "model/world/ResourceType.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/records/DeployedUnits.h"
#include "tools/army/Factories.h"
#include "tools/army/ReinforcementTool.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "ui/hud/UIFormUnitsLimit.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using enum ColorsValues;

static bool IsWorking(const MapObject* obj) {
    return obj && obj->RealStateIs<WorkingProcessState>();
}

static ColorsValues IndicatorColor(bool isFull, bool fillsUp) {
    // Fullness is asked first, because FullOrFullRechargeInProgress also holds for a full source,
    // which would otherwise come out yellow.
    return isFull ? Green : fillsUp ? Yellow : Red;
}

// ---- What refilling costs

ReinforceData ToolBase::GetAllReinforceUnits(bool zergBase) {
    ReinforceData all;
    for (const auto& factory : FactoriesOf(View(), zergBase)) {
        if (!CanBeReinforced(*factory)) continue;
        const ReinforceData one = factory->GetReinforceCostAndTime();
        for (const auto& [resource, cost] : one.ReinforceCost) {
            Ref<CostValueType>& total = all.ReinforceCost[resource];
            // The sum goes into a value of its own, so the costs reported by the single factories
            // are not altered. Two factories that ask 300 and 200 of one resource give 500.
            if (!total) total = New<CostValueType>(0, resource);
            total->Value += cost->Value;
        }
        for (const auto& [unitClass, count] : one.ReinforceUnits) all.ReinforceUnits[unitClass] += count;
        // Times are added up, not reduced to the longest: 60 and 90 give 150.
        all.Time += one.Time;
    }
    return all;
}

template <class Source> static bool AddRechargeOf(const Ref<Source>& source, ReinforceData& data) {
    // Nothing is offered, and `data` stays untouched, when the source is missing, is full or
    // already refilling to full, or is itself still in the building process.
    if (!source || source->FullOrFullRechargeInProgress() || source->template RealStateIs<BuildingProcessState>())
        return false;
    const int32_t price = TriedOn<RechargeAllAction>(*source)->Cost();
    data.ReinforceCost.Set(ResourceType::uranium, New<CostValueType>(price, ResourceType::uranium));
    return true;
}

void ToolBase::AddRecharge(ReinforceData& data) {
    // The flag says that a recharge is on offer, whatever its price;
    // UpdateShipReinforceIndicatorAndButton decides by it.
    if (AddRechargeOf(View()->Ship, data)) data.Energy = true;
}

void ToolBase::AddLarvaRecharge(ReinforceData& data) {
    if (AddRechargeOf(View()->Incubator, data)) data.Larva = true;
}

ReinforceData ToolBase::GetEnergyData() {
    ReinforceData data;
    AddRecharge(data);
    return data;
}

ReinforceData ToolBase::GetLarvaData() {
    ReinforceData data;
    AddLarvaRecharge(data);
    return data;
}

// ---- What is being made

std::vector<Ref<DeployedUnits>> ToolBase::GetAllUnitsInQueues(bool zergBase) {
    // Summed by unit class over the factories, so that 10 queued in one and 5 of the same class in
    // another make a single row of 15.
    OrderedMap<int32_t, int32_t> counts;
    for (const auto& factory : FactoriesOf(View(), zergBase))
        for (const auto& [unitClass, count] : OrderAction::UnitsInQueue(factory->ObjectId()))
            counts[unitClass] += count;
    return RowsOfUnits(counts);
}

std::vector<Ref<DeployedUnits>> ToolBase::GetEnergyInQueue() {
    const ShipBuilderMapObject* ship = View()->Ship.get();
    // An empty list means that no recharge is running, which the form updaters read as nothing to
    // finish. A missing ship gives the same.
    if (!IsWorking(ship)) return {};
    return {RowOfEnergy(ship->Recharges(), ship->GetRechargeTime())};
}

std::vector<Ref<DeployedUnits>> ToolBase::GetLarvaInQueue(bool& isWorking) {
    const IncubatorMapObject* incubator = View()->Incubator.get();
    isWorking = IsWorking(incubator);
    // Unlike GetEnergyInQueue, this gives a row for an idle incubator, too, with the count from
    // EnergyToLimit() and a time of 0. Callers therefore have to look at `isWorking`, since the
    // list is empty only when there is no incubator.
    if (!incubator) return {};
    return {New<DeployedUnits>(
        DeployedUnits::DeployedUnitArgs{.UnitClass = -1,
                                        .UnitsCount = isWorking ? incubator->Recharges() : incubator->EnergyToLimit(),
                                        .ShowLostUnits = false,
                                        .Larva = true,
                                        .RechargeTime = isWorking ? incubator->GetRechargeTime() : 0})};
}

ColorsValues ToolBase::GetShipIndicatorColor() {
    const auto& ship = View()->Ship;
    // Without a ship nothing is left to fill, hence green.
    return ship ? IndicatorColor(ship->Full(), ship->FullOrFullRechargeInProgress()) : Green;
}

ColorsValues ToolBase::GetIncubatorIndicatorColor() {
    const auto& incubator = View()->Incubator;
    return incubator ? IndicatorColor(IncubatorMapObject::Full(), incubator->FullOrFullRechargeInProgress()) : Green;
}

ColorsValues ToolBase::GetLarvaIndicatorColor() {
    return GetIncubatorIndicatorColor();
}

bool ToolBase::HasHeroWithRegenState() {
    return std::ranges::any_of(View()->Heroplaces, [](const Ref<MapObject>& obj) {
        const auto place = As<HeroplaceBuilderMapObject>(obj);
        return place && place->IsRegen();
    });
}

FactoriesData ToolBase::GetTotalFactoriesData(bool zergBase) {
    FactoriesData total;
    for (const auto& factory : FactoriesOf(View(), zergBase)) {
        total.TotalLimit += factory->GetLimit();
        total.BuiltUnits += factory->Total();
        total.ProductionUnits += factory->Line();
    }
    return total;
}

// ---- What finishing it now costs

static int32_t SpiceToFinishWork(const MapObject* obj) {
    // Costs nothing when no work is running or the object is null, and no command is made then.
    return IsWorking(obj) ? TriedOn<FinishNowAction>(*obj)->SpiceNeeded() : 0;
}

int32_t ToolBase::GetSpiceForFinishUnitsProduction(bool zergBase) {
    int32_t spice = 0;
    for (const auto& factory : FactoriesOf(View(), zergBase))
        if (IsWorking(factory.get())) spice += TriedOn<FinishProductionNow>(*factory)->SpiceNeeded();
    return spice;
}

int32_t ToolBase::GetSpiceForFinishHeroesProduction() {
    int32_t spice = 0;
    for (const Ref<MapObject>& place : View()->Heroplaces)
        if (place->RealStateIs<BrokenState>()) spice += TriedOn<FinishNowAction>(*place)->SpiceNeeded();
    return spice;
}

int32_t ToolBase::GetSpiceForFinishEnergyRecharging() {
    return SpiceToFinishWork(View()->Ship.get());
}

int32_t ToolBase::GetSpiceForFinishLarvaRecharging() {
    return SpiceToFinishWork(View()->Incubator.get());
}

// ---- The panel of the HUD

void ToolBase::UpdateUnitsReinforceIndicatorAndButton() {
    SetupUIForm<UIFormUnitsLimit>([this](UIFormUnitsLimit& form) {
        // Shown first, so that a button hidden by an earlier update comes back; the checks below
        // then relabel it or hide it again.
        form.ShowReinforcementButton();
        if (GetAllReinforceUnits(/*zergBase=*/false).ReinforceUnits.Count() == 0) {
            if (GetAllUnitsInQueues(/*zergBase=*/false).empty())
                form.HideReinforcementButton();
            else
                form.SetFinishProductionText();
        }
        const FactoriesData army = GetTotalFactoriesData(/*zergBase=*/false);
        // A full army is green only if no hero is regenerating. With one regenerating, FillsUp()
        // decides between yellow and red.
        form.SetupReinforceAllIndicator(IndicatorColor(army.IsFull() && !HasHeroWithRegenState(), army.FillsUp()));
    });
}

void ToolBase::UpdateShipReinforceIndicatorAndButton() {
    SetupUIForm<UIFormUnitsLimit>([this](UIFormUnitsLimit& form) {
        // A ship that waits to be activated has no energy to offer, so the update ends early and
        // leaves the maximum and the indicator as they are. The activation button is kept to the
        // builder's view in builder mode.
        if (const auto& ship = View()->Ship; ship && ship->ClassId() == InactiveShipClass && ship->CanBeActivated()) {
            form.HideEnergyReinforcementButton();
            if (dynamic_cast<BuilderMapView*>(View()) && View()->Mode == BuilderMode::builder)
                form.ShowActivateButton();
            return;
        }
        form.ShowEnergyReinforcementButton();
        if (!GetEnergyData().Energy) {
            if (GetEnergyInQueue().empty())
                form.HideEnergyReinforcementButton();
            else
                form.SetFinishEnergyProductionText();
        }
        form.MaxEnergy = GetMaxEnergy();
        form.SetupShipIndicator(GetShipIndicatorColor());
    });
}

void ToolBase::ControlUnitslLimitsForm() {
    SetupUIForm<UIFormUnitsLimit>([this](UIFormUnitsLimit& form) {
        // Each icon gets true only when nothing is left to refill and something is in production,
        // the case in which the button offers finishing. For energy an empty cost amounts to an
        // unset flag, because AddRechargeOf enters a price whenever it succeeds.
        form.ControlUnitsDeduvaIcon(GetAllReinforceUnits(/*zergBase=*/false).ReinforceUnits.Count() == 0 &&
                                    !GetAllUnitsInQueues(/*zergBase=*/false).empty());
        form.ControlEnergyDeduvaIcon(GetEnergyData().ReinforceCost.Count() == 0 && !GetEnergyInQueue().empty());
    });
}

void ToolBase::RefreshRuzozResources() {
    const auto* base = dynamic_cast<BuilderMapView*>(View());
    if (base && base->RuzozResourcesTool) base->RuzozResourcesTool->RefreshResources();
}

void ToolBase::ShowArmyManagementTool(ToolBase* parentTool, const ReinforcementInputData* inputData) {
    // The input data is copied, so the caller's pointer need not outlive this call. The help flag
    // is handed over once and then reset, and a parent that is being destroyed is passed over in
    // favour of this tool.
    const auto tool =
        ReinforcementTool::Create(View(), ShowReinforcementHelp, inputData ? std::optional(*inputData) : std::nullopt);
    (parentTool && !parentTool->IsDestroying() ? parentTool : this)->AddChildTool(tool).Forget();
    ShowReinforcementHelp = false;
}

} // namespace orvanta
