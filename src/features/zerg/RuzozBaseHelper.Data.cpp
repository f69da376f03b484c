// What the genetic lab and the evolution chamber offer, and what stands in the cells of the ziggurat.
#include "features/zerg/RuzozBaseHelper.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "features/zerg/ConstractionDroneGroupHelper.h"
#include "features/zerg/ZergCellData.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"
#include "ui/zerg/ItemToFeedZerg.h"
#include "views/map/MapView.h"

#include "engine/base/text/FormatOrAsIs.h"
namespace orvanta {

using GlobalConstants::ObjectsClassIds;
using GlobalConstants::ZergBuildingClassIds;
using GlobalConstants::ZergUnitsClassIds;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;

// A missing key reads as 0, and the callers below build on that: level 0 means no usable record,
// and "UpgradeTo" 0 means no next level.
static int32_t NumberOf(const Dictionary* config, std::string_view key) {
    return DictionaryUtils::GetIntOrDefault(config, key, 0);
}

static int32_t CodeOf(int32_t classId) { // of the player's level
    const int32_t code = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", IntKey(classId));
    // A code is the class id plus the level. With nothing stored, the code of level 1 is used, so
    // class 500 gives 501 and the lists below can still describe a zerg that the player has not
    // got yet.
    return code > 0 ? code : classId + 1;
}

static const Dictionary* ItemOf(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

static const Dictionary* UnitOf(int32_t code) {
    // Codes of 0 skip the lookup, which is how the missing next level of a maxed zerg becomes
    // null.
    return code > 0 ? Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code) : nullptr;
}

// ---- What the levels of the genetic lab bring

std::string RuzozBaseHelper::GetGeneticLabLevelItemIconId(GeneticLabLevelItems item) {
    using enum GeneticLabLevelItems;
    switch (item) {
    case Mutagens:
        return "icon_zerg_bio_material";
    case DoubleHelix:
        return "ui_icon_dna_buf";
    case NitrogenousBases:
        return "ui_icon_nitrogenous_bases";
    case RNA:
        return "ui_icon_rna";
    case Cytoplasm:
        return "ui_icon_cytoplasm";
    case Chromosomes:
        return "ui_icon_chromosomes";
    case Mitochondria:
        return "ui_icon_mitochondria";
    case None:
        break;
    }
    return {};
}

std::string RuzozBaseHelper::GetGeneticLabLevelItemName(GeneticLabLevelItems item) {
    // The name of the enum value is part of the text key, as in "genetic_lab_item_RNA", so
    // renaming a value also changes which text is looked up.
    return L10N::GetLocalizedL10NInfo("genetic_lab_item_" + NameOf(item));
}

std::string RuzozBaseHelper::GetGeneticLabLevelItemDescription(GeneticLabLevelItems item) {
    return L10N::GetLocalizedL10NInfo("genetic_lab_item_info_" + NameOf(item));
}

std::string RuzozBaseHelper::GetGeneticLabLevelRequiredText(int32_t level) {
    return FormatOrAsIs(Texts::GeneticLabLevelRequired, level);
}

std::vector<GeneticLabItem> RuzozBaseHelper::GetGeneticLabItems(int32_t geneticLabLevel) const {
    std::vector<GeneticLabItem> items;
    for (const Dictionary* lab : ConfigSearchHelper::BuildingLevels(ItemOf(ObjectsClassIds::GeneticLaboratory + 1))) {
        const int32_t level = NumberOf(lab, "level");
        // Each level of the lab names what it brings. A name that the enum lacks is logged and
        // left out, while None is left out silently.
        const auto item = EnumNamed<GeneticLabLevelItems>(DictionaryUtils::GetStringOrEmpty(lab, "UpgradeItemVisual"));
        if (!item)
            zoLog::Error(this, Format("GetGeneticLabItems -> !EnumUtils.TryParse -> UpgradeItemVisual, code: {0}",
                                      NumberOf(lab, "code")));
        else if (*item != GeneticLabLevelItems::None)
            items.push_back({*item, level, /*Available=*/geneticLabLevel >= level});
    }
    return items;
}

GeneticLabUpgradeItemsInfo RuzozBaseHelper::GetGeneticLabUpgradeItemsInfo(int32_t geneticLabLevel) const {
    GeneticLabUpgradeItemsInfo info;
    // Counts on the items coming in rising order of level, as it stops at the first one that is
    // not available. With items at levels 1 to 5 and the lab at 3, the results are those of levels
    // 3 and 4. If all are available, the second result stays empty.
    for (const GeneticLabItem& item : GetGeneticLabItems(geneticLabLevel)) {
        if (!item.Available) {
            info.FirstUnavailableItem = item;
            break;
        }
        info.LastAvailableItem = item;
    }
    return info;
}

std::vector<GeneticLabUnlockedItem> RuzozBaseHelper::GetUnlockedItemsForGeneticLabUpgrade(int32_t nextLevel) const {
    std::vector<GeneticLabUnlockedItem> unlocked;
    // Only an exact match counts: a level that needs less of the lab was allowed before, and one
    // that needs more stays closed after this upgrade.
    const auto addIfNew = [&](int32_t classId, const Dictionary* level) {
        if (level && NumberOf(level, "GeneticLabLevelRequired") == nextLevel)
            unlocked.push_back({classId, NumberOf(level, "level")});
    };
    for (const int32_t classId : ZergBuildingClassIds::IdsList) {
        const auto levels = ConfigSearchHelper::BuildingLevels(ItemOf(std::max(CodeOf(classId), classId + 1)));
        // Finds the first level that needs at least the next lab level, and addIfNew then drops it
        // if it needs more. For levels that need 1, 1, 2 and 4, a next lab level of 2 reports the
        // third one, and a next level of 3 reports nothing. When several levels need the same lab
        // level, only the first of them is reported.
        const auto reached = std::ranges::find_if(
            levels, [&](const Dictionary* level) { return NumberOf(level, "GeneticLabLevelRequired") >= nextLevel; });
        if (reached != levels.end()) addIfNew(classId, *reached);
    }
    // For zergs only the record of the player's own level is tested, or that of level 1 if no code
    // is stored.
    for (const int32_t classId : ZergUnitsClassIds::IdsList) addIfNew(classId, UnitOf(CodeOf(classId)));
    return unlocked;
}

// ---- Evolution

const Dictionary* RuzozBaseHelper::GetZergUnitConfigMaxAvailableForEvolutionChamber(int32_t unitClassId,
                                                                                    int32_t chamberLevel) {
    const Dictionary* highest = nullptr;
    for (const Dictionary* level : ConfigSearchHelper::UnitLevels(UnitOf(unitClassId + 1))) {
        // Stopping here needs requirements that do not fall from level to level. If the levels
        // need 1, 1, 2 and 3, a chamber of level 2 gives the third one. The result is null when
        // even the first level needs more.
        if (chamberLevel < NumberOf(level, "EvolutionChamberLevelRequired")) break;
        highest = level;
    }
    return highest;
}

std::vector<EvolutionWidgetData> RuzozBaseHelper::GetEvolutionChamberInfoItemsData(const InfoSetupData& setup) const {
    std::vector<EvolutionWidgetData> items;
    // Logs the reason and returns the list, which is still empty wherever this is called.
    const auto refuse = [&](std::string_view reason) {
        zoLog::Error(this, Format("GetEvolutionChamberInfoItemsData -> {0}", reason));
        return items;
    };
    const int32_t chamberLevel = NumberOf(setup.ConfigCurrentLevel.get(), "level"),
                  nextChamberCode = NumberOf(setup.ConfigCurrentLevel.get(), "UpgradeTo");
    if (chamberLevel == 0) return refuse("evolutionChamberLevel == 0");
    // Only the upgrade card compares with a next level, so a chamber at its last level is fine on
    // the info card.
    if (!setup.Info && nextChamberCode == 0) return refuse("!infoMode && evolutionChamberNextLevel == 0");

    const int32_t nextChamberLevel = NumberOf(ItemOf(nextChamberCode), "level");
    for (const int32_t classId : ZergUnitsClassIds::IdsList) {
        const auto bestAt = [&](int32_t level) {
            return NumberOf(GetZergUnitConfigMaxAvailableForEvolutionChamber(classId, level), "level");
        };
        const int32_t now = bestAt(chamberLevel), next = setup.Info ? 0 : bestAt(nextChamberLevel);
        // The info card leaves out zergs that this chamber cannot bring past level 1. The upgrade
        // card leaves out those whose highest level does not rise: 3 now and 5 next is shown, 3
        // and 3 is not.
        if (setup.Info ? now < 2 : now >= next) continue;
        EvolutionWidgetData item;
        item.State = EvolutionWidgetData::States::TextInsteadOfCost;
        item.TextInsteadOfCost = setup.Info ? FormatOrAsIs(Texts::EvolutionChamberUpToLevel, now)
                                            : FormatOrAsIs(Texts::EvolutionChamberFromUpToLevel, now, next);
        item.ClassId = classId;
        item.Level = NumberOf(UnitOf(CodeOf(classId)), "level");
        // The mark means that the player's zerg has already reached the highest level this chamber
        // allows.
        item.CheckedIsVisible = setup.Info && item.Level >= now;
        item.LevelIsVisible = false;
        items.push_back(std::move(item));
    }
    return items;
}

static int32_t UnitExp() {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "resources", "zerg_unit_exp");
}

RuzozBaseHelper::ZergLevels RuzozBaseHelper::ReachedLevels() const {
    // A building without a stored code is read from the record of its first level, because of the
    // fallback in CodeOf.
    const auto levelOf = [](int32_t classId) { return NumberOf(ItemOf(CodeOf(classId)), "level"); };
    return {levelOf(ObjectsClassIds::GeneticLaboratory), levelOf(ObjectsClassIds::EvolutionChamber), UnitExp()};
}

std::vector<std::string> RuzozBaseHelper::WhyZergUnitIsLocked(const Dictionary* wantedLevel,
                                                              const ZergLevels& reached) {
    std::vector<std::string> reasons;
    // Adds a reason when the reached value is below the required one. A requirement that the
    // record does not have reads as 0, so it does not lock at a value of 0 or more.
    const auto require = [&](std::string_view key, int32_t value, std::string_view text, auto&& write) {
        const int32_t required = NumberOf(wantedLevel, key);
        if (value < required) reasons.push_back(FormatOrAsIs(text, write(required)));
    };
    constexpr auto plain = [](int32_t number) { return std::to_string(number); };
    constexpr auto grouped = [](int32_t number) { return TextHelper::ToDigitNumber(number, true); };
    // The order of these three matters: GetEvolutionItemsData shows only the last reason in its
    // short form, so missing experience is named before a missing chamber level, and that before
    // the lab.
    require("GeneticLabLevelRequired", reached.GeneticLab, Texts::GeneticLabLevelRequired, plain);
    require("EvolutionChamberLevelRequired", reached.EvolutionChamber, Texts::EvolutionChamberLevelRequired, plain);
    require("UnitExpRequired", reached.UnitExp, Texts::ZergUnitExpLevelRequired, grouped);
    return reasons;
}

std::string RuzozBaseHelper::GetFullWhyIsLockedReason(const std::vector<std::string>& reasons) {
    // A single reason stands without a number. Two or more are numbered from 1 with a blank line
    // between them, and an empty list gives an empty text.
    if (reasons.size() == 1) return reasons.front() + "\n";
    std::string text;
    for (size_t i = 0; i < reasons.size(); ++i)
        text += Format("{0}<b>{1}.</b> {2}\n", i == 0 ? "" : "\n", i + 1, reasons[i]);
    return text;
}

std::vector<EvolutionWidgetData> RuzozBaseHelper::GetEvolutionItemsData(bool checkLockedAtThisUnitLevel,
                                                                        bool fullLockedReason) const {
    using enum EvolutionWidgetData::States;
    // Read once before the loop, so that all zergs are judged by the same levels.
    const ZergLevels reached = ReachedLevels();
    std::vector<EvolutionWidgetData> items;
    for (const int32_t classId : ZergUnitsClassIds::IdsList) {
        const Dictionary* unit = UnitOf(CodeOf(classId));
        const Dictionary* next = UnitOf(NumberOf(unit, "UpgradeTo"));
        const auto resource = EnumNamed<ResourceType>(DictionaryUtils::GetStringOrEmpty(unit, "UpgradeResource"));
        // A zerg without a level in its record, or with a resource that the enum does not know, is
        // left out of the list.
        if (NumberOf(unit, "level") == 0 || !resource) continue;
        // The caller chooses what is tested: the level that the zerg is at, or the one it would
        // evolve to.
        const auto reasons = WhyZergUnitIsLocked(checkLockedAtThisUnitLevel ? unit : next, reached);
        EvolutionWidgetData item;
        // Being maxed comes before being locked. A maxed zerg may still get a reason text below
        // when its present level is the one tested, so State decides and not the text.
        item.State = NumberOf(unit, "UpgradeTo") == 0 ? IsMaxed : reasons.empty() ? ShowCost : IsLocked;
        if (!reasons.empty())
            item.LockedReasonText = fullLockedReason ? GetFullWhyIsLockedReason(reasons) : reasons.back();
        // The price of going to the next level is kept in the record of the present level.
        item.Cost = New<CostValueType>(NumberOf(unit, "UpgradeCost"), *resource);
        item.ClassId = classId;
        item.Level = NumberOf(unit, "level");
        item.NextLevel = NumberOf(next, "level");
        item.SortId = NumberOf(unit, "sort_id");
        items.push_back(std::move(item));
    }
    // Zergs with equal sort ids keep their order from IdsList.
    std::ranges::stable_sort(items, {}, &EvolutionWidgetData::SortId);
    return items;
}

// ---- The ziggurat

int32_t RuzozBaseHelper::GetZergClassIdInTheCell(int32_t cellId) const {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::ZergCells, IntKey(cellId), "unit_class");
}

static ZergItemData ZergIn(int32_t cellId, int32_t classId) {
    const int32_t code = CodeOf(classId);
    // Both costs are asked for by the cell alone; the class decides only the code and the level.
    return {.Code = code,
            .ClassId = classId,
            .Level = NumberOf(UnitOf(code), "level"),
            .BuildCost = Holder::LibModel->GetCellZergUnitBuildCost(IntKey(cellId)),
            .DeployCost = Holder::LibModel->GetCellZergUnitDeployCost(cellId)};
}

static int32_t ClassThatOpensWith(int32_t unitExp) {
    const auto found = std::ranges::find_if(ZergUnitsClassIds::IdsList, [&](int32_t classId) {
        // The match is exact: a cell that opens at 1200 finds the first zerg whose record requires
        // 1200, not one that requires 1000. A result of 0 means none, and the caller then leaves
        // the cell without a zerg.
        return NumberOf(UnitOf(CodeOf(classId)), "UnitExpRequired") == unitExp;
    });
    return found == std::end(ZergUnitsClassIds::IdsList) ? 0 : *found;
}

std::vector<Ref<ZergCellData>> RuzozBaseHelper::GetRuzozPlacesScrollData() const {
    using enum ZergCellData::States;
    const int32_t exp = UnitExp();
    // True until the first locked cell has been met, so that only this one shows progress.
    bool isNextToOpen = true;
    std::vector<Ref<ZergCellData>> cells;
    for (const std::string& entry : ConfigConstants::ruzoz_cells_unit_exp) {
        const auto cell = New<ZergCellData>();
        // Cell ids follow the order of the config list and start at 1, so moving an entry there
        // changes which cell its threshold belongs to.
        cell->CellId = int32_t(cells.size()) + 1;
        // An entry that is not a number counts as 0.
        const int32_t required = cell->RequiredUnitExpToUnlockCell = Strings::ParseInt(entry).value_or(0);
        // Checked before the experience, so a cell with a zerg in it is Busy even if its threshold
        // is not reached. For free cells with thresholds 0, 500, 1200 and 3000 and an experience
        // of 600, the states are Empty, Empty, LockedWithProgress and Locked.
        if (const int32_t zerg = GetZergClassIdInTheCell(cell->CellId); zerg > 0) {
            cell->State = Busy;
            cell->ZergItem = ZergIn(cell->CellId, zerg);
        } else if (exp >= required) {
            cell->State = Empty;
        } else if (std::exchange(isNextToOpen, false)) {
            cell->State = LockedWithProgress;
            // The experience is below the threshold here, so from 0 upwards it cannot divide by
            // zero and the result stays under 1: 600 of 1200 gives 0.5.
            cell->UnlockProgress = float(exp) / float(required);
            if (const int32_t unlocked = ClassThatOpensWith(required)) cell->ZergItem = ZergIn(cell->CellId, unlocked);
        } else {
            cell->State = Locked;
        }
        cells.push_back(cell);
    }
    return cells;
}

std::vector<Ref<ItemToFeedZerg>> RuzozBaseHelper::GetItemsToFeedRuzoz(MapView* view) const {
    std::vector<Ref<ItemToFeedZerg>> items;
    if (!view || view->ZergMilitaryBases.empty()) {
        zoLog::Error(this,
                     Format("GetItemsToFeedRuzoz -> {0}", view ? "view.ZergMilitaryBases.Count == 0" : "view == null"));
        return items;
    }
    // Only the first military base is asked, and its properties are the config from which the list
    // of units is made.
    const Dictionary* yard = view->ZergMilitaryBases.front()->Properties();
    for (const Ref<AvailableTechnologyItem>& unit : InfoUpgradeSetupHelper::GetTechnologyItems(*view, yard)) {
        const auto item = New<ItemToFeedZerg>();
        // The cast makes this an assignment of the base part only: the item takes over the unit's
        // fields and keeps its own, of which State is set next.
        static_cast<AvailableTechnologyItem&>(*item) = *unit;
        // Units that the player has none of stay in the list, but as Locked.
        item->State = unit->ItemsCount() != 0 ? ItemToFeedZerg::States::Deselected : ItemToFeedZerg::States::Locked;
        items.push_back(item);
    }
    return items;
}

} // namespace orvanta
