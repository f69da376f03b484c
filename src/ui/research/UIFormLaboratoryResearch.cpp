/*
 * Builds one order item for each unit and perk, then shows on it the current level, the price, and
 * why the next level is locked. ToggleOrders is the entry point: it stores the running upgrade,
 * creates the items on the first call, gathers what the player's buildings can make, and refreshes
 * each item against that. LockOf picks the reason text, and ShowCost picks between the running
 * upgrade's price and the one in the config. Sheet switching and clicks are separate paths that
 * end in UI actions.
 */
#include "ui/research/UIFormLaboratoryResearch.h"

#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/FactoryStrings.h"
#include "config/texts/FormLaboratoryResearchConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/Layout.h"
#include "features/army/AllUnits.h"
#include "features/army/UnitDetails.h"
#include "features/quests/UnlockersHelper.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"
#include "ui/research/UILaboratoryOrderItem.h"
#include "ui/text/ZoFontStyle.h"

namespace orvanta {

using namespace objects;
using GlobalConstants::FactoryStrings;

static const Registered<UIFormLaboratoryResearch> registered;

static constexpr int32_t FactoryClass = 50100, UnitsLabClass = 50200, ShipClass = 90100, AuroraClass = 90300,
                         LaboratoryClass = 70100;
static constexpr std::string_view AnomalyPerk = "3800";

// It goes from building class to the code of that class and then to its config item, and returns
// the item's "CanBuildClasses" list, or an empty list when there is none.
static std::vector<std::string> MadeBy(int32_t buildingClass) {
    return DictionaryUtils::GetListOrEmpty(ItemOf(CodeOfClass(buildingClass)), "CanBuildClasses");
}

// The first list is taken by value and extended, so the caller's own list stays unchanged and a
// temporary can be moved in.
static std::vector<std::string> Joined(std::vector<std::string> first, const std::vector<std::string>& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Code 0 stands for "no such item" and gives null without a lookup. That is how a unit without an
// "UpgradeTo" code ends up with no next level.
static Dictionary* ConfigOf(int32_t code) {
    return code != 0 ? Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code) : nullptr;
}

static bool IsPerk(const UnitDetails& unit) {
    return unit.HasClass(ObjectClasses::Perks) || unit.HasClass(ObjectClasses::SpecialPerks);
}

bool UIFormLaboratoryResearch::HasUnlockedArmyItems() {
    const auto made =
        Joined(Joined(MadeBy(FactoryClass), MadeBy(UnitsLabClass)), Joined(MadeBy(ShipClass), MadeBy(AuroraClass)));
    // This method is static, so it finds the laboratory's level through its class, while LockOf
    // reads CurrentLaboratoryConfig.
    const int32_t level = IntIn(ItemOf(CodeOfClass(LaboratoryClass)), "level");
    for (const auto& [name, unit] : AllUnits::GetAllUnits()) {
        // Two steps lead to the next level: class to current code to config, then that config's
        // "UpgradeTo" to the next config.
        const Dictionary* next = ConfigOf(IntIn(ConfigOf(AllUnits::CurrentCode(unit->ClassId)), "UpgradeTo"));
        // One match is enough. With a laboratory of level 3, a unit that can be made and whose
        // next level has ResearchLevel 3 gives true, while ResearchLevel 4 moves on to the next
        // unit.
        if (next && Holds(made, name) && level >= IntIn(next, "ResearchLevel")) return true;
    }
    return false;
}

void UIFormLaboratoryResearch::OnEnable() {
    UIForm::OnEnable();
    UnitsButton->SetText(GlobalConstants::FormLaboratoryResearchConstants::UnitsButtonText);
    PerksButton->SetText(GlobalConstants::FormLaboratoryResearchConstants::PerksButtonText);
}

void UIFormLaboratoryResearch::SetCurrentSheet(SheetType sheet) {
    // The exchange stores the new sheet and returns the old one in one step. Choosing the open
    // sheet again does nothing and raises no event. Since the field starts as None, the first
    // choice of Units or Perks passes.
    if (std::exchange(_currentSheet, sheet) == sheet) return;
    _sheetButtons.Lay({{*UnitsButton, *UnitsSheet, sheet == SheetType::Units},
                       {*PerksButton, *PerksSheet, sheet == SheetType::Perks}},
                      SheetsActiveButtonsYOffset);
    InvokeUIAction(CurrentSheetChangedEvent);
}

void UIFormLaboratoryResearch::ToggleOrders(std::optional<UpgradingUnitData> upgradingUnitData) {
    // The running upgrade must be stored before the items are refreshed, because RefreshItem and
    // ShowCost read it from the member.
    UpgradingUnit = std::move(upgradingUnitData);
    // Items are created once and reused, so later calls only refresh them.
    if (_items.empty()) CreateItems();
    std::vector<std::string> shipPerks = MadeBy(ShipClass);
    // This perk is taken out of the ship's list, so the ship alone does not make it count as
    // offered. LockOf then treats it as not yet unlocked unless the aurora list names it.
    std::erase(shipPerks, AnomalyPerk);
    // The offer is gathered once and shared by the whole loop, which saves four building lookups
    // per item.
    const Offer offer{Joined(MadeBy(FactoryClass), MadeBy(UnitsLabClass)), Joined(shipPerks, MadeBy(AuroraClass))};
    for (const auto& item : _items) RefreshItem(*item, offer);
}

void UIFormLaboratoryResearch::CreateItems() {
    for (const auto& [name, unit] : AllUnits::GetAllUnits()) {
        // The parent decides the sheet: perks and special perks go under PerksItems, the rest
        // under UnitsItems.
        const auto& item = _items.emplace_back(
            SceneObject::Instantiate(*OrderItem, (IsPerk(*unit) ? PerksItems : UnitsItems)->GetTransform()));
        item->Class = unit->ClassId;
        item->SetupIcon(unit->ClassId);
    }
}

void UIFormLaboratoryResearch::RefreshItem(UILaboratoryOrderItem& item, const Offer& offer) {
    using enum UILaboratoryOrderItem::UpdatingStates;
    // With no upgrade running, an item is None. Otherwise the item whose class is being upgraded
    // is Updating and the others are NotUpdating.
    item.UpdatingState = !UpgradingUnit ? None : UpgradingUnit->ClassId == item.Class ? Updating : NotUpdating;
    item.SetupContentByUpdatingState();
    item.SetCurrentState(UILaboratoryOrderItem::State::Normal);
    // The code is read again on each refresh, since the class stays the same while its code moves
    // on with each level.
    item.Code = AllUnits::CurrentCode(item.Class);
    const Dictionary* config = ConfigOf(item.Code);
    item.SetStars(IntIn(config, "level"));
    // The price is set before the null check below, so an item without a config still gets a cost
    // built from its missing values.
    ShowCost(item, config);
    const Ref<UnitDetails>* unit = AllUnits::GetAllUnits().Find(IntKey(item.Class));
    // Without a config or unit details, the lock, the button style and the visibility stay as they
    // are.
    if (!config || !unit) return;

    // Having no next level wins over locks: the item is shown as finished, and LockOf, which needs
    // a next config, is not called.
    if (const Dictionary* next = ConfigOf(IntIn(config, "UpgradeTo")); !next) {
        item.SetMaxLevelStatus();
    } else if (const std::optional<std::string> reason = LockOf(**unit, *next, offer)) {
        item.SetLockedReason(*reason);
        item.SetLockedStatus(true);
    }
    UnlockersHelper::SetupButtonStyleWithUnlockersCheck(IntIn(config, "UnlockerCode"), *item.Button);
    item.GetSceneObject().SetActive(Holder::UnlockersHelper->CanShowUnit(item.Code, item.Class));
}

// The tests run from the broadest obstacle to the narrowest, and the first that applies gives the
// text. An empty result means the next level can be researched.
std::optional<std::string> UIFormLaboratoryResearch::LockOf(const UnitDetails& unit, const Dictionary& next,
                                                            const Offer& offer) const {
    const auto needs = [](std::string_view format, int32_t level) {
        return L10N::Format(format, {std::to_string(level)});
    };
    const bool isPerk = IsPerk(unit);
    const std::vector<std::string>& made = isPerk ? offer.Perks : offer.Units;
    // An empty list means that no building makes anything of this sort, so the advice is to build
    // one before any level is mentioned.
    if (made.empty()) return isPerk ? FactoryStrings::BuildScienceFacility : FactoryStrings::BuildFactory;
    if (Holds(made, unit.Name())) {
        const int32_t researchLevel = IntIn(&next, "ResearchLevel");
        // A unit that can be made is held back only by the laboratory. At laboratory level 4,
        // ResearchLevel 4 is open and ResearchLevel 5 gives a text that names 5.
        if (IntIn(CurrentLaboratoryConfig.get(), "level") >= researchLevel) return {};
        return needs(FactoryStrings::LaboratoryRequired, researchLevel);
    }
    // From here on the unit can't be made yet. LabUnit decides which building's level counts, and
    // 0 means there is no level to name, so the general unlock text is used.
    const int32_t makerLevel = unit.LabUnit ? unit.RequiredUnitLabLevel : unit.RequiredFactoryLevel;
    if (!isPerk && makerLevel != 0)
        return needs(unit.LabUnit ? FactoryStrings::UnitsLaboratoryRequired : FactoryStrings::FactoryRequired,
                     makerLevel);
    if (!isPerk) return FactoryStrings::UnlockUnitToUpgrade;
    // Aurora perks are tested first because their level is in another field. For other perks,
    // RequiredFactoryLevel is shown as the ship's level.
    if (unit.AuroraPerk) return needs(FactoryStrings::AuroraRequiredLevel, unit.RequiredAuroraLevel);
    if (unit.RequiredFactoryLevel != 0)
        return needs(FactoryStrings::ShipLevelRequiredFormat, unit.RequiredFactoryLevel);
    return FactoryStrings::UnlockPerkToUpgrade;
}

void UIFormLaboratoryResearch::ShowCost(UILaboratoryOrderItem& item, const Dictionary* config) {
    // A running upgrade without a cost does not count here, so its item falls back to the config
    // price.
    const bool runs = UpgradingUnit && UpgradingUnit->ClassId == item.Class && UpgradingUnit->UnitUpgradingInfo.Cost;
    // The running price comes from the upgrade itself. A config without "UpgradeResource" is
    // priced in uranium.
    const Ref<CostValueType> cost =
        runs ? UpgradingUnit->UnitUpgradingInfo.Cost
             : New<CostValueType>(IntIn(config, "UpgradeCost"),
                                  ResourceIn(config, "UpgradeResource", ResourceType::uranium));
    item.CostCounter->ResourceIconsSetupMapping = GlobalConstants::UIResourcesIconsSmall;
    // The icon changes sides with the kind of price: on the right for a normal upgrade, not on the
    // right for the running one.
    item.CostCounter->SetupCost(cost, cost->Enough() ? CostAvailableStyle : CostUnavailableStyle,
                                /*iconFromRight=*/!runs, TextAnchor::MiddleCenter);
}

UILaboratoryOrderItem* UIFormLaboratoryResearch::GetUpgradingItem() const {
    if (!UpgradingUnit) return nullptr;
    // The search goes by class, the same key RefreshItem uses to mark the Updating item. It finds
    // nothing before ToggleOrders has created the items.
    const auto item = std::ranges::find(_items, UpgradingUnit->ClassId, [](const auto& one) { return one->Class; });
    return item != _items.end() ? item->Get() : nullptr;
}

void UIFormLaboratoryResearch::LaboratoryOrderItemClicked(const Value& sender) {
    // The sender may be a control inside the item, so the owning item is looked up from it. A
    // click outside an order item raises no event.
    if (auto* item = FormUtility::FindParentObject<UILaboratoryOrderItem>(sender.AsObject<Component>()))
        InvokeUIAction(OnItemClickedEvent, item);
}

} // namespace orvanta
