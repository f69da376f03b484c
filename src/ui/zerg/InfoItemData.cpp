/*
 * Gathers what an information or upgrade view shows about one unit or building. The constructor
 * looks up the configs of its current, next and highest level once and stores them in
 * InfoSetupData; texts, level, prices and locks are then worked out from them at each call. Shown
 * picks the config that fits the mode, and NumberOf and CostOf read from that one. What depends on
 * a cell is asked from the world model anew each time, so it follows changes there.
 */
#include "ui/zerg/InfoItemData.h"

#include "app/root/AppViews.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/upgrade/InfoUpgradeSetup.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Helper = InfoUpgradeSetupHelper;
using Read = DictionaryUtils;

InfoItemData::InfoItemData(Options options)
    : Code(options.Code)
    , CellId(options.CellId)
    , Mode(options.Mode)
    , InfoParamsMode(options.InfoParamsMode)
    , DontShowHousingInfo(options.DontShowHousingInfo)
    , UpgradingUnitInfo(std::move(options.Upgrading)) {
    // A code without configs gives an empty set of levels, and construction goes on with that.
    const Helper::Levels levels =
        (options.IsUnit ? Helper::GetConfigsForUnit(Code) : Helper::GetConfigsForBuildings(Code))
            .value_or(Helper::Levels());
    ClassId = Read::GetIntOrDefault(levels.Current, "class_id", 0);
    // This has to be set before the search for the setup below, which takes it as an argument.
    InfoSetupData.Info = Mode == ViewMode::Info;
    InfoSetupData.IsUnit = options.IsUnit;
    InfoSetupData.ZergInfoItem = this;
    InfoSetupData.Setup = Holder::InfoUpgradeSetup->FindByConfig(levels.Current, InfoSetupData.Info,
                                                                 /*ccCannon=*/false, /*squadCannonMode=*/false);
    InfoSetupData.IsNotOurWorld = !options.IsOurWorld;
    InfoSetupData.ConfigCurrentLevel = levels.Current;
    InfoSetupData.ConfigNextLevel = levels.Next;
    InfoSetupData.ConfigMaxLevel = levels.Max;
    InfoSetupData.SelectedObject = std::move(options.SelectedObject);
    InfoSetupData.IgnoreHeroSkinSetup = true;
}

InfoItemData::~InfoItemData() = default;

// Information is about the present level, any other mode about the next one, which is missing at
// the top. The pointer is borrowed from InfoSetupData and must not be kept beyond it.
const Dictionary* InfoItemData::Shown() const {
    return (Mode == ViewMode::Info ? InfoSetupData.ConfigCurrentLevel : InfoSetupData.ConfigNextLevel).get();
}

// A missing key and a real zero both come back as 0, so a caller cannot tell them apart.
int32_t InfoItemData::NumberOf(std::string_view key) const {
    return Read::GetIntOrDefault(Shown(), key, 0);
}

// ---- Texts

std::string InfoItemData::LocalizedName() const {
    return Helper::GetLocalizedItemName(InfoSetupData.Info, InfoSetupData.Setup.get(), InfoSetupData.IsUnit,
                                        InfoSetupData.ConfigCurrentLevel.get(), InfoSetupData.ConfigNextLevel.get(),
                                        nullptr, "");
}

std::string InfoItemData::LocalizedDescription() const {
    return Helper::GetLocalizedItemDescription(InfoSetupData.Info, InfoSetupData.Setup.get(),
                                               InfoSetupData.ConfigCurrentLevel.get(),
                                               InfoSetupData.ConfigNextLevel.get(), nullptr);
}

std::string InfoItemData::LocalizedType() const {
    return L10N::GetLocalizedL10NInfo(Format("zerg_unit_type_{0}", ClassId));
}

int32_t InfoItemData::Level() const { // An upgrade shows the level that it leads to.
    // At the top there is no next config, so the highest one takes its place: an upgrade from 9
    // shows 10, and at 10 of 10 it still shows 10.
    const auto& next = InfoSetupData.ConfigNextLevel ? InfoSetupData.ConfigNextLevel : InfoSetupData.ConfigMaxLevel;
    return Read::GetIntOrDefault((Mode == ViewMode::Upgrade ? next : InfoSetupData.ConfigCurrentLevel).get(), "level",
                                 0);
}

// Read from the current level in both modes, unlike the numbers that go through Shown.
int32_t InfoItemData::SpecialCode() const {
    return Read::GetIntOrDefault(InfoSetupData.ConfigCurrentLevel.get(), "SpecialsCode", 0);
}

// ---- Prices

Ref<CostValueType> InfoItemData::CostOf(std::string_view key) const {
    // The amount comes from the key, but its currency from the "Resource" entry of the same
    // config. If that names no known resource, the error is logged and the result is null, so
    // callers have to test it.
    const auto resource = EnumNamed<ResourceType>(Read::GetStringOrEmpty(Shown(), "Resource"));
    if (resource) return New<CostValueType>(NumberOf(key), *resource);
    zoLog::Error(this, "BuildCost -> can not parse config.GetValueOrDefault('Resource', string.Empty)");
    return nullptr;
}

Ref<CostValueType> InfoItemData::BuildCost() const {
    return CostOf("Cost");
}

Ref<CostValueType> InfoItemData::ConsumesInBattleCostLimit() const {
    return CostOf("MaxDeployCost");
}

Ref<CostValueType> InfoItemData::ConsumesInBattleCost() const {
    // Outside a cell there is no deploy cost to ask for, so the price to build is given.
    if (!PlacedInCell()) return BuildCost();
    const Ref<CostValueType> cost = Holder::LibModel->GetCellZergUnitDeployCost(CellId),
                             limit = ConsumesInBattleCostLimit();
    // With a limit of 100, a cost of 120 becomes 100 and one of -5 becomes 0. The inner max keeps
    // the upper bound from falling below 0, since std::clamp needs its bounds in order. If either
    // price is missing, the cost stays as it came.
    if (cost && limit) cost->Value = std::clamp(cost->Value, 0, std::max(limit->Value, 0));
    return cost;
}

// ---- Its cell

bool InfoItemData::IsClassInCell(int32_t classId, int32_t cellId) {
    // A unit without a class id reads as 0, so the first test keeps it from matching a cell that
    // also answers 0.
    return classId > 0 && Holder::RuzozBaseHelper->GetZergClassIdInTheCell(cellId) == classId;
}

bool InfoItemData::IsPlacedInCell(int32_t unitCode, int32_t cellId) {
    // Cells are compared by class, so the code is first turned into its class id, and any unit of
    // that class counts as placed.
    const Dictionary* unit = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(unitCode);
    return IsClassInCell(Read::GetIntOrDefault(unit, "class_id", 0), cellId);
}

int32_t InfoItemData::SacrificeHousingSpaceLimit() const {
    return NumberOf("SacrificeHousingSpaceLimit");
}

int32_t InfoItemData::CurrentAvailableHousing() const {
    const int32_t limit = SacrificeHousingSpaceLimit(),
                  used = PlacedInCell() ? Holder::LibModel->GetFromOurWorldNoDry(WorldSections::ZergCells,
                                                                                 IntKey(CellId), "housing")
                                        : 0;
    // With a limit of 50 and 30 used, 20 are left; with 60 used the result is 0, not -10. Outside
    // a cell nothing counts as used, so the whole limit is free. A negative limit gives 0.
    return std::clamp(limit - used, 0, std::max(limit, 0));
}

// ---- Experience and locks

int32_t InfoItemData::ZergRequiredUnitExp() const {
    return NumberOf("UnitExpRequired");
}

// False can also mean that the question could not be answered: without the home view or either of
// the two buildings, the error is logged and the unit counts as not locked.
bool InfoItemData::ZergUnitIsLocked() const {
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    if (!home) {
        zoLog::Error(this, "ZergUnitIsLockedReason -> view is null");
        return false;
    }
    if (!home->GeneticLabZergBuilding || !home->EvolutionChamber) {
        zoLog::Error(this, "ZergUnitIsLockedReason -> geneticLabLevel == 0 || evolutionChamberLevel == 0");
        return false;
    }
    // While a building is upgraded, it has its next level already.
    const RuzozBaseHelper::ZergLevels reached = Holder::RuzozBaseHelper->ReachedLevels();
    // An empty reason means that nothing locks the unit. The current level's config is judged,
    // whatever the mode.
    return !RuzozBaseHelper::WhyZergUnitIsLocked(InfoSetupData.ConfigCurrentLevel.get(), reached).empty();
}

} // namespace orvanta
