/*
 * Builds the records that the cards of the deploy bar show, and keeps them in line with the
 * selection and the battle. GetRefreshedDeployUnitsInfoData is the centre: it takes the configured
 * part from DescribeUnit, adds counts, costs and selection state, and ends with the live data of a
 * hero. The selection has to be set before records are built, since their state is derived from
 * it. Sorting and index lookup then work on the shared list of records.
 */
#include "ui/deploy/UIFormDeployBase.h"

#include "battle/perks/Perk.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ListSort.h"
#include "features/deploy/HeroControlData.h"
#include "features/deploy/PerksDeployHelper.h"
#include "features/deploy/ZergDeployHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "tools/deploy/DeployTool.h"
#include "ui/army/UnitsInBattleConfigsHelper.h"
#include "ui/forms/UIHelper.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"

namespace orvanta {

using namespace GlobalConstants;
using HeroState = DeployUnitsInfo::HeroState;

static bool IsZerg(const Ref<DeployItemData>& item) {
    return item->UnitType() == UnitsTypes::ZergUnits;
}

void UIFormDeployBase::SetUnits(const DeployItems& units) {
    _units = units;
    // Only zergs are put to the custom filter. Items of other kinds stay, whatever the filter
    // would say of them.
    std::erase_if(_units, [this](const auto& item) { return IsZerg(item) && !AllowedZergByCustomFilter(*item); });
}

bool UIFormDeployBase::HasNormalUnitItems() const {
    // An item that is not a zerg counts as normal here. For an empty list all_of is true, so the
    // answer is false, as it is in HasZergUnitItems.
    return !std::ranges::all_of(_units, IsZerg);
}

bool UIFormDeployBase::HasZergUnitItems() const {
    return std::ranges::any_of(_units, IsZerg);
}

void UIFormDeployBase::SetSelectedData(Ref<DeployItemData> item) {
    // The new item is stored before the handler runs, so the handler already sees it in
    // _selectedData. Selecting the same item again does not call the handler.
    if (std::exchange(_selectedData, item) != item) OnSelectedItemDataChangedHandler(item);
}

DeployWidgetState UIFormDeployBase::GetDataItemState(int32_t classId, int32_t cellId, UnitsTypes) const {
    // Both class and cell must match, because units of one class can lie in different cells. With
    // class 7 selected in cell 2, class 7 in cell 3 is Normal. Without a selection the result is
    // Normal too.
    const bool isSelected = _selectedData && _selectedData->ClassId() == classId && _selectedData->CellId == cellId;
    return isSelected ? DeployWidgetState::Selected : DeployWidgetState::Normal;
}

void UIFormDeployBase::SetChooseHeroSkinIsAvailable(bool value) {
    // The flag is stored even while there are no records, and records built later take it from
    // there.
    if (std::exchange(_chooseHeroSkinIsAvailable, value) == value || _unitsInfo.empty()) return;
    for (const Ref<DeployUnitsInfo>& record : _unitsInfo)
        if (record->Hero) record->ChooseHeroSkinAvailable = value;
    UpdateWidgets(ScrollUpdateMode::Units);
}

void UIFormDeployBase::AddUnitRecord(const DeployItemData& item, const DeployItemData* selected) {
    _unitsInfo.push_back(GetRefreshedDeployUnitsInfoData(item.ClassId(), item.Count, item.CellId));
    // SelectedDeployUnitsInfo points to the very record in the list, so what DeployUnit changes
    // through it shows in the list as well.
    if (selected && selected->ClassId() == item.ClassId() && selected->CellId == item.CellId)
        SelectedDeployUnitsInfo = _unitsInfo.back();
}

// This is what the configuration says of a slot.
Ref<DeployUnitsInfo> UIFormDeployBase::DescribeUnit(int32_t classId, int32_t code, int32_t cellId) const {
    const Dictionary* config = _queries->GetConfigAllUnitsByCode(code);
    // A missing configuration or key reads as 0, so the code below needs no null checks of its own
    // for numbers.
    const auto number = [&](std::string_view key) { return config ? rules::Int(*config, key, 0) : 0; };
    const int32_t level = number("level");
    const auto record = New<DeployUnitsInfo>(classId, 0, level);
    record->Code = code;
    record->Hero = UIHelper::GetSortedHeroesIndex(classId) >= 0;
    record->UnitType = DeployUnitsInfo::GetUnitType(config);
    // The place stays unset if the key is missing, because 0 would read as a real place when
    // sorting.
    if (config && config->Contains("factory_pos")) record->FactoryPos = number("factory_pos");
    // No further upgrade means the top level. A missing configuration gives 0 as well and so
    // counts as maxed.
    record->LevelMaxed = number("UpgradeTo") == 0;
    if (record->Hero) {
        // The level in battle is compared with the configured one. At level 20, an overridden
        // level of 25 marks a boost, and one of 20 marks the level as maxed.
        const int32_t inBattle =
            Holder::UnitsInBattleConfigsHelper->GetUnitOverriddenLevel(number("class_id"), code, /*hero=*/true, cellId);
        record->HasInventoryBoost = inBattle > level;
        record->LevelMaxed |= inBattle == level;
    } else if (!record->LevelMaxed) {
        // A unit that could still be upgraded also counts as maxed if its code is already the
        // highest that the laboratory's level permits.
        record->LevelMaxed =
            BattleViewHelperBase::GetMaxUnitCodeByLabLvl(classId, BattleViewHelperBase::GetLaboratoryLevel()) == code;
    }
    return record;
}

Ref<DeployUnitsInfo> UIFormDeployBase::GetRefreshedDeployUnitsInfoData(int32_t classId, int32_t unitsCount,
                                                                       int32_t cellId) {
    const int32_t code = _libModel->Get(WorldSections::User, "upgrades", std::to_string(classId));
    Ref<DeployUnitsInfo> record;
    // The squad does not go through DescribeUnit, so its type, level and icon are filled in here.
    if (classId == ObjectsClassIds::Squad) {
        record = New<DeployUnitsInfo>(classId, 0, /*level=*/0);
        record->Code = code;
        record->UnitType = UnitsTypes::Units;
        record->DeployIcon = _libModel->CAMPAIGN_SQUAD_DEPLOY_ICON;
    } else {
        // A stored code of 0 is replaced by the class id plus one, so class 500 is looked up as
        // code 501.
        record = DescribeUnit(classId, code != 0 ? code : classId + 1, cellId);
    }
    const bool isPerk = BattleMapView::IsListedPerk(record->Code);
    // For a perk the passed count is ignored and the helper is asked instead.
    record->Count = isPerk ? PerksDeployHelper::get_available_for_deploy(classId) : unitsCount;
    if (isPerk) record->Energy = PerksDeployHelper::get_energy_for_deploy_perk(classId);
    if (record->IsZerg() && ZergDeployHelper) {
        record->Larva = ZergDeployHelper->ResourceRequired(cellId);
        record->HaveLarva = ZergDeployHelper->ResourceHave();
    }
    record->CellId = cellId;
    // The state is a snapshot of the selection at this moment. A later change of selection does
    // not reach the record by itself.
    record->State = GetDataItemState(classId, cellId, record->UnitType);
    record->DontShowCountAndEnergy = DontShowCountAndEnergy;
    record->SwitchableFormMode = IsSwitchable();
    record->ChooseHeroSkinAvailable = record->Hero && _chooseHeroSkinIsAvailable && HeroHasAvailableSkins(classId);
    // A hero's boost was settled from his levels in DescribeUnit, so he is left out here.
    if (!record->Hero) BattleViewHelperBase::HasInventoryArmyBoost(record->HasInventoryBoost);
    RefreshHeroByActualData(*record, /*heroSkinClassIdChanged=*/true);
    return record;
}

bool UIFormDeployBase::HeroHasAvailableSkins(int32_t heroClassId) {
    return std::ranges::any_of(SkinsHelper::CardsClassIdsForHero(heroClassId), SkinsHelper::SkinFirstLevelActivated);
}

void UIFormDeployBase::RefreshHeroByActualData(DeployUnitsInfo& item, bool heroSkinClassIdChanged) {
    const std::optional<HeroControlData> hero =
        item.Hero ? DeployTool::RequestHeroActualData(item.ClassId) : std::nullopt;
    // Without live data the record keeps what it had. That goes for units that are not heroes,
    // too.
    if (!hero) return;
    item.UseControlCount = hero->UseControlCount;
    item.UseLeftCount = hero->UseLeftCount;
    item.HeroPerkClassId = hero->HeroPerkClassId;
    item.HeroPerkUsed = hero->HeroPerkUsed;
    item.IsDeployed = hero->IsDeployed;
    item.HeroLeftHpPart = hero->HeroHPLeft;
    if (hero->IsDeployed)
        item.HeroCurrentState = hero->HeroPerkUsed ? HeroState::PerkDeployed : HeroState::HeroDeployed;
    // Death is tested after deployment, so a hero who was deployed and has died ends as Died. One
    // who is neither deployed nor dead keeps his earlier state.
    if (hero->IsDead) item.HeroCurrentState = HeroState::Died;
    item.ConnectedDrone = DeployTool::GetConnectedDroneData(hero->ObjectId);
    if (heroSkinClassIdChanged) item.HeroSkinClassId = DeployTool::GetActiveSkinClassId(item.ClassId);
}

// The order is not transitive where some records lack a place in the factory, which ListSort bears.
void UIFormDeployBase::SortUnitsHeroesFirst() {
    ListSort(_unitsInfo, [](const Ref<DeployUnitsInfo>& a, const Ref<DeployUnitsInfo>& b) {
        // A negative result puts the first record in front. Heroes lead, zergs follow by cell, and
        // the rest go by factory place where both have one, otherwise by their index among the
        // heroes.
        if (a->Hero != b->Hero) return a->Hero ? -1 : 1;
        if (a->IsZerg() != b->IsZerg()) return a->IsZerg() ? -1 : 1;
        if (a->IsZerg()) return a->CellId - b->CellId;
        if (a->FactoryPos && b->FactoryPos) return *a->FactoryPos - *b->FactoryPos;
        return UIHelper::GetSortedHeroesIndex(a->ClassId) - UIHelper::GetSortedHeroesIndex(b->ClassId);
    });
}

void UIFormDeployBase::ControlPerkCooldownValues(DeployUnitsInfo& record) const {
    const int64_t at = Perk::PerkAvailableAt(record.Code);
    // The period is measured only when the end time changes, so it keeps the full length while
    // time runs on. With server time 100 and an end at 130 it becomes 30, and a call at 110 leaves
    // it at 30. An end that has passed gives 0.
    if (std::exchange(record.perkCooldownAt, at) != at)
        record.perkCooldownPeriod = std::max<int64_t>(0, at - _syncQueue->ServerTime());
}

int32_t UIFormDeployBase::GetUnitWidgetIndex(int32_t classId) const {
    const auto found = std::ranges::find(_unitsInfo, RecordOnScroll(classId));
    // A class without a record gives 0, the same index as the first card.
    return found == _unitsInfo.end() ? 0 : int32_t(found - _unitsInfo.begin());
}

} // namespace orvanta
