/*
 * Fills the bound properties of a zerg's card from its InfoItemData. UpdateStaticData goes through
 * the whole card in one pass, and the public Refresh methods redo single parts of it from the same
 * Model. The private Show methods and some of the public ones read the Model without a check, so
 * it has to be set before they are called. Several parts write their visibility flag first and
 * return when it is false, so the properties behind a hidden part keep their earlier values.
 */
#include "ui/zerg/RuzozInfoItemViewModel.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormLaboratoryResearchConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "features/inventory/InventoryHelper.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "scripting/lua/LuaHelper.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Texts = GlobalConstants::FormBuildingUpgradeConstants;
using ViewMode = InfoItemData::ViewMode;

// Both objects work by being constructed at program start; nothing below refers to them by name.
static const Registered<RuzozInfoItemViewViewModelHolder> holder;
static const BindableViewModel<RuzozInfoItemViewModel> members;

RuzozInfoItemViewModel::RuzozInfoItemViewModel() {
    // The property carries a callback, not a value: the view calls it with the button's Transform,
    // and the handle TransformBuildButton takes it. The data flows from view to view model here,
    // against the usual direction.
    TransformBuildButtonGetter.SetValue(Owned(this, [this](Transform* button) { TransformBuildButton = button; }));
}

RuzozInfoItemViewModel::~RuzozInfoItemViewModel() = default;

// Each call makes a new helper from the setup parameters as they are at that moment. Model must
// not be null.
Ref<InfoUpgradeSetupHelper> RuzozInfoItemViewModel::MakeHelper() const {
    return InfoUpgradeSetupHelper::Create(Model->InfoSetupData.GetSetupParameters());
}

void RuzozInfoItemViewModel::UpdateStaticData() {
    // This guard also covers ShowUpgrade, which dereferences Setup unchecked, and the other
    // private Show methods, which read Model unchecked. Without a model or setup the card keeps
    // what it showed.
    if (!Model || !Model->InfoSetupData.Setup) return;
    // In the UpgradingUnit mode both flags are false, so that mode is the one where neither holds.
    IsInfoMode.SetValue(Model->Mode == ViewMode::Info);
    IsUpgradeMode.SetValue(Model->Mode == ViewMode::Upgrade);
    ItemName.SetValue(Model->LocalizedName());
    ItemDescription.SetValue(Model->LocalizedDescription());
    ItemType.SetValue(Model->LocalizedType());
    Level.SetValue({Model->Level(), Model->Mode == ViewMode::Upgrade ? LevelIndicatorData::Modes::UpgradeMode
                                                                     : LevelIndicatorData::Modes::InfoMode});
    ShowUpgrade();
    RefreshZergHousingInfo();
    // The bars take their values at once here, and no buff data is given, since the card as a
    // whole is being filled.
    RefreshParameters(/*setupZergBuffParamsInstantly=*/true, nullptr);
    RefreshUnitUpgradingInfo();
    ShowInventoryButtons();
    ShowConsumption();
    RefreshBuildUnitButton();
    // The counterpart of the build button: with a cell above 0 the zerg's class is either in it,
    // which allows deletion, or not, which may allow building. The two buttons never show
    // together, and with cell 0 neither shows.
    DeleteButtonIsVisible.SetValue(Model->CellId > 0 && Model->PlacedInCell());
    DeleteButtonText.SetValue(Texts::DeleteZergUnitButtonText);
    ShowExperience();
}

void RuzozInfoItemViewModel::SetupAndShowModel3D(bool showInstantly) {
    // UpdateStaticData leaves these two properties alone, so the model appears only once this is
    // called. The setup comes before the alpha, so that what becomes visible is already the right
    // unit.
    ModelSetupData.SetValue(New<InfoCardModel::element_type>(Model->InfoSetupData));
    ModelAlpha.SetValue(New<AlphaInstantly::element_type>(1.0f, showInstantly));
}

// ---- Rows

void RuzozInfoItemViewModel::RefreshParameters(bool setupZergBuffParamsInstantly, ZergBuffData* context) {
    // Checked again, because this method is public and can be called without UpdateStaticData.
    if (!Model || !Model->InfoSetupData.Setup) return;
    const Info& setup = *Model->InfoSetupData.Setup;
    const Info::Fields fields = setup.GetFieldInfoParams(Model->InfoParamsMode);
    const Info::Lines lines = setup.GetLineScalesInfoParams(Model->InfoParamsMode);
    const Ref<InfoUpgradeSetupHelper> helper = MakeHelper();
    // The lists hold references, so the helper works on the very items from which the row view
    // models below are made. It has to run before they are built.
    helper->SetValuesToFieldInfoDataItems(fields);
    helper->SetValuesToLineScaleInfoDataItems(lines, setupZergBuffParamsInstantly, context);
    helper->SetValuesForRuzozUniqueAbilitiesDataList(setup.RuzozUniqueAbilitiesDataList);

    std::vector<Ref<LineScaleDataViewModel>> bars;
    for (const Ref<LineScaleInfoData>& line : lines) {
        // Set on the shared item before its view model is made from it.
        line->SetScalesInstantly = setupZergBuffParamsInstantly;
        bars.push_back(New<LineScaleDataViewModel>(line));
    }
    LineScaleItems.SetRange(std::move(bars));

    std::vector<Ref<FieldInfoDataViewModel>> values, abilities;
    // A copy, so that rows can be taken out while the setup's own list stays whole for the next
    // refresh.
    Info::Fields shown = fields;
    for (const Ref<ZergUniqueAbility>& ability : setup.GetZergUniqueAbilityInfoParams(Model->InfoParamsMode)) {
        const auto& replaced = ability->FieldInfoDataReplacement;
        // An ability takes the place of the first shown field whose type is in its replacement
        // list. At most one field goes for each ability: if it names the types of two shown
        // fields, the second stays. With no match nothing is erased and the ability is simply
        // added.
        const auto field = std::ranges::find_if(shown, [&](const Ref<FieldInfoData>& one) {
            return std::ranges::find(replaced, one->type) != replaced.end();
        });
        if (field != shown.end()) shown.erase(field);
        abilities.push_back(New<FieldInfoDataViewModel>(ability));
    }
    for (const Ref<FieldInfoData>& field : shown) values.push_back(New<FieldInfoDataViewModel>(field));
    // The list is copied here and not moved, since the values are extended with the abilities
    // below.
    FieldInfoScrollItems.SetRange(values);
    ZergUniqueAbilitiesScrollItems.SetRange(abilities);
    HasUniqueFieldInfoItems.SetValue(!abilities.empty());
    UniqueAbilitiesLabel.SetValue(Texts::UniqueAbilitiesScrollLabel);
    // The joined list has the plain values first and reuses the same row objects. Five fields and
    // two abilities that each replace one give three values, two abilities and five joined rows.
    values.insert(values.end(), abilities.begin(), abilities.end());
    FieldInfoWithUniqueAbilitiesScrollItems.SetRange(std::move(values));
}

// ---- Upgrades

void RuzozInfoItemViewModel::ShowUpgrade() {
    const Info& setup = *Model->InfoSetupData.Setup;
    // The buttons need the Upgrade mode, while the counters below also show in the UpgradingUnit
    // mode. The setup can hide either of them on its own.
    UpgradeButtonsLayoutIsVisible.SetValue(Model->Mode == ViewMode::Upgrade && !setup.DontShowUpgradeButton);
    UpgradeTimeExpCountersIsVisible.SetValue(Model->Mode != ViewMode::Info && !setup.DontShowUpgradeTime);
    if (Model->Mode != ViewMode::Upgrade) return;
    const Ref<InfoUpgradeSetupHelper> helper = MakeHelper();
    BuildTimeStr.SetValue(Format("<sprite name=time> {0}", helper->GetBuildTimeStr(Model->InfoSetupData)));
    // Experience is looked up by the unit's code, whereas the button below is asked for by its
    // class id.
    const int32_t experience = InfoUpgradeSetupHelper::GetExperienceForUnitPerk(Model->Code);
    ExperienceStr.SetValue(
        Format("{0} <sprite name=blue_star>", InfoUpgradeSetupHelper::GetExperienceStrForUnitPerk(experience)));
    const Dictionary question{{"unit_class_id", Model->ClassId}};
    // The button's model comes from a Lua function, so its content is decided in script and only
    // wrapped here.
    const auto button =
        Holder::LuaHelper->CallFunction<UIButtonModel>("zo.getUnitUpgradeButton", LuaHelper::Twice(question.Copy()));
    UpgradeButton.SetValue(New<UIButtonViewModel>(button));
}

void RuzozInfoItemViewModel::RefreshUnitUpgradingInfo() {
    UnitUpgradingGroupIsActive.SetValue(Model->Mode == ViewMode::UpgradingUnit);
    // The group's flag follows the mode alone; the texts also need the data of the running
    // evolution. TimeUpgradeIn is copied at the call, so the shown time moves on only when this
    // runs again with newer data.
    if (Model->Mode != ViewMode::UpgradingUnit || !Model->UpgradingUnitInfo) return;
    UnitUpgradingTimeLabel.SetValue(GlobalConstants::FormLaboratoryResearchConstants::TimeRemainingLabelText);
    UnitUpgradingTimeText.SetValue(Model->UpgradingUnitInfo->TimeUpgradeIn);
    UnitUpgradingFinishNowCost.SetValue(Model->UpgradingUnitInfo->Cost);
    UnitUpgradingCancelButtonText.SetValue(GlobalConstants::DialogStrings::Cancel);
}

void RuzozInfoItemViewModel::ShowInventoryButtons() {
    const MapObject* chamber = Model->InfoSetupData.SelectedObject.get();
    const auto show = [&](InventoryAction action, std::optional<int32_t> unitClass, Property<bool>& isVisible,
                          Property<std::string>& text, Property<std::string>& icon, Property<std::string>& actionIcon) {
        // Without a chamber the object id sent is 0.
        const auto button = InventoryHelper::GetInventoryActionButtonData(chamber ? chamber->ObjectId() : 0, action,
                                                                          /*ccCannon=*/{}, unitClass);
        // A disabled button is hidden, not greyed out. The texts and icons are written only for a
        // shown button, so they can be stale while the flag is false.
        const bool isShown = button && button->ActionButtonIsVisible && !button->ActionButtonIsDisabled;
        isVisible.SetValue(isShown);
        if (!isShown) return;
        text.SetValue(button->MainActionButtonText.Text());
        icon.SetValue(button->InventoryIconId);
        actionIcon.SetValue(button->InventoryActionIconId);
    };
    // Finishing is asked for by the chamber alone, with no unit class; the instant upgrade below
    // names the class.
    show(InventoryAction::finish_unit_upgrade, {}, FinishUpgradeUnitForInventoryButtonVisible,
         FinishUpgradeUnitForInventoryButtonText, FinishUpgradeUnitForInventoryMainIconId,
         FinishUpgradeUnitForInventoryActionIconId);
    show(InventoryAction::unit_upgrade, Model->ClassId, UpgradeUnitInstantlyForInventoryButtonVisible,
         UpgradeUnitInstantlyForInventoryButtonText, UpgradeUnitInstantlyForInventoryMainIconId,
         UpgradeUnitInstantlyForInventoryActionIconId);
}

// ---- The ziggurat

void RuzozInfoItemViewModel::RefreshZergHousingInfo() {
    // Housing matters only while feeding, and the model can still suppress it.
    const bool isVisible = !Model->DontShowHousingInfo && Model->InfoParamsMode == InfoParamsModes::Feeding;
    HousingInfoIsVisible.SetValue(isVisible);
    if (!isVisible) return;
    const int32_t available = Model->CurrentAvailableHousing();
    HousingInfoTitleText.SetValue(Texts::ZergHousingInfoTitle);
    HousingFromText.SetValue(Texts::ZergHousingInfoFromLabel);
    HousingSpaceAvailableCounter.SetValue(std::to_string(available));
    // Feeding needs at least one free place: with 0 available the counter reads 0 and this turns
    // false.
    CanFeedZerg.SetValue(available > 0);
    HousingSpaceLimitCounter.SetValue(std::to_string(Model->SacrificeHousingSpaceLimit()));
}

void RuzozInfoItemViewModel::ShowConsumption() {
    ConsumesInBattleLabel.SetValue(Texts::ConsumesInBattleLabel);
    const Ref<CostValueType> cost = Model->ConsumesInBattleCost(), limit = Model->ConsumesInBattleCostLimit();
    // Without a cost or a limit the text is emptied, so that no number of an earlier zerg stays
    // behind.
    if (!cost || !limit) return ConsumesInBattleCost.SetValue("");
    const std::string amount = TextHelper::ToDigitNumber(cost->Value);
    ConsumesInBattleCost.SetValue(Format("{0}<color=#7EF8FB>/{1}</color>",
                                         cost->Value >= limit->Value ? Format("#R{0}##", amount) : amount,
                                         TextHelper::ToDigitNumber(limit->Value)));
}

void RuzozInfoItemViewModel::RefreshBuildUnitButton() {
    if (!Model) return;
    // Building needs a cell, a zerg that is not in it yet, and one that is unlocked. The cost is
    // set only when the three hold.
    const bool isVisible = Model->CellId > 0 && !Model->PlacedInCell() && !Model->ZergUnitIsLocked();
    BuildUnitButtonIsVisible.SetValue(isVisible);
    if (!isVisible) return;
    BuildUnitButtonText.SetValue(Texts::BuildUnitButtonText);
    BuildUnitCost.SetValue(Model->BuildCost());
}

void RuzozInfoItemViewModel::ShowExperience() {
    const int32_t required = Model->ZergRequiredUnitExp(), reached = Holder::UserInfo->zerg_unit_exp();
    ZergUnitExpProgressIsVisible.SetValue(required > 0 && reached < required);
    // Shown only while experience is still lacking. The check also keeps the division below from a
    // zero or negative divisor.
    if (required <= 0 || reached >= required) return;
    // Both numbers become floats first, as an integer division would give 0 for each unfinished
    // amount: 300 of 1200 gives 0.25.
    ZergUnitExpProgress.SetValue(Maths::Clamp01(float(reached) / float(required)));
    ZergUnitExpProgressCounter.SetValue(Format("{0}/{1}",
                                               TextHelper::ToDigitNumber(reached, /*smallSpaceSeparator=*/true),
                                               TextHelper::ToDigitNumber(required, /*smallSpaceSeparator=*/true)));
}

} // namespace orvanta
