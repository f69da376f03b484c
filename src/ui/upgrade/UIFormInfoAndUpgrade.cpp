/*
 * Fills an info card or upgrade card for one building, unit, hero or perk, from a configuration
 * looked up by the object's data. Init is the centre: it stores the options, clears the last card
 * through Reset, finds Setup, then runs the steps for texts, times, value rows, model and side
 * blocks. Those steps read input fields which the caller must have set beforehand, and Construct
 * must have run, as its pointers are used unchecked. Clicks leave as events for the owner to act
 * on. OnRemoved cancels pending loads and takes back the subscriptions made in OnCreate.
 */
#include "ui/upgrade/UIFormInfoAndUpgrade.h"

#include "assets/resources/ResourcesManager.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/heroes/Hero.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormInventoryConstants.h"
#include "config/texts/FormLaboratoryResearchConstants.h"
#include "config/texts/FormTechLabConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/ClassName.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/army/StatueItemData.h"
#include "features/inventory/InventoryHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeSetup.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CrystalCost.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "ui/army/ShipInfoWidget.h"
#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/drones/UIDroneInfoWidget.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/infolines/UIFieldInfoWidget.h"
#include "ui/profile/BarrierPerksScrollViewModel.h"
#include "ui/research/UICrystalsInfoPanel.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/skins/SetModuleViewModel.h"
#include "ui/skins/SkinnableViewModels.h"
#include "ui/skins/UIHeroFragmentsDisplayWidget.h"
#include "ui/skins/UIHeroSkinItemWidget.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"
#include "ui/upgrade/UIRequiredItemWidget.h"
#include "ui/widgets/UIButtonModel.h"
#include "ui/widgets/UIFormInfoDescriptionWidget.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

using cards::Number;
using GlobalConstants::DialogStrings;
using Form = UIFormInfoAndUpgrade;
using Helper = InfoUpgradeSetupHelper;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;

// Built during static initialization and not referred to by name below; it is here for its
// construction alone.
static const Registered<Form> registered;

// Both are defaulted here and not in the header, where many of the types that the members refer to
// are just forward declared.
UIFormInfoAndUpgrade::UIFormInfoAndUpgrade() = default;
UIFormInfoAndUpgrade::~UIFormInfoAndUpgrade() = default;

void UIFormInfoAndUpgrade::Construct(InfoUpgradeSetupHelper::Factory& helperFactory,
                                     PlayerPrefsManager& playerPrefsManager, ResourcesManager& resourcesManager,
                                     InfoUpgradeSetup& infoUpgradeSetup) {
    // The form keeps plain pointers and owns none of these services, so they have to outlive it.
    _helperFactory = &helperFactory;
    _playerPrefsManager = &playerPrefsManager;
    _resourcesManager = &resourcesManager;
    _infoUpgradeSetup = &infoUpgradeSetup;
}

void UIFormInfoAndUpgrade::OnCreate() {
    UIForm::OnCreate();
    // The counterpart is in OnRemoved; the two calls must stay paired.
    SubscribeToWidgets(/*on=*/true);
}

void UIFormInfoAndUpgrade::OnEnable() {
    UIForm::OnEnable();
    // Without Setup there is no card to draw, so a form enabled before a successful Init skips the
    // model. With skin 12 on the fragments display the call passes false and 12; with skin 0, or
    // an object that has no skins, it passes true and no skin.
    if (Setup && Model->ObjectToRender()) {
        const int32_t skin = GetSkinnedObjectId() ? FragmentsDisplay->SkinClassId() : 0;
        // Forgotten before the model is set up again, just as Reset does before a new card.
        lastHeroSkinPrefabCodeForRenderer.clear();
        SetupRenderer(/*ignoreHeroSkinSetup=*/skin == 0, skin != 0 ? std::optional(skin) : std::nullopt, {}).Forget();
    }
    // These labels do not depend on the object, so they are written on enabling, with or without
    // Setup, and Reset has no need to restore them.
    LocalizeLocalizableSpritesTexts();
}

void UIFormInfoAndUpgrade::AfterFormOpened() {
    UIForm::AfterFormOpened();
    openAnimationCompleted = true;
}

void UIFormInfoAndUpgrade::OnRemoved() {
    UIForm::OnRemoved();
    // Ends a template load still waiting in SetupInvariantContentWidget, which takes its token
    // from here.
    cts.Cancel();
    showInfoBubbleCts.Cancel();
    // Lets go of the map object, so that a removed form does not keep it alive; SelectedObject()
    // gives null from now on.
    _shown.SelectedObject = nullptr;
    SubscribeToWidgets(/*on=*/false);
}

// The events belong to the widget classes and not to single widgets, so a subscription left in
// place would outlive the form. One list serves both directions: an event added here is subscribed
// and taken back with the same handler.
void UIFormInfoAndUpgrade::SubscribeToWidgets(bool on) {
    const auto hear = [this, on](auto& event, auto handler) {
        if (on)
            event.Add(this, handler);
        else
            event.Remove(this, handler);
    };
    hear(SkinnableItemViewModel::OnSkinItemClicked, &Form::OnSkinClickedHandler);
    hear(UIHeroSkinItemWidget::OnItemClickedEvent, &Form::HeroSkinItemWidgetClickedEventHandler);
    hear(UILineScaleWidget::OnSubInfoItemClickedEvent, &Form::OnSubInfoItemClickedEventHandler);
    hear(UILineScaleWidget::OnInfoButtonClickedEvent, &Form::OnInfoButtonClickedEventHandler);
    hear(UIAvailableTechnologyWidget::OnInfoButtonEvent, &Form::OnBuildingInfoButtonEventHandler);
    hear(InfoSkinsViewModel::OnSkinsScrollPopulatedEvent, &Form::OnSkinsScrollPopulatedEventHandler);
    hear(BarrierPerkItemViewModel::OnBarrierPerkClicked, &Form::OnBarrierPerkClickedHandler);
    hear(BarrierPerkItemViewModel::OnInfoBarrierPerkClicked, &Form::OnInfoBarrierPerkClickedHandler);
}

// The value travels together with the form as sender, so one listener can tell several forms
// apart.
void UIFormInfoAndUpgrade::Tell(const UIAction<>& action, Value parameter) {
    InvokeUIAction(action, New<UIEventArgsWithObj>(this, std::move(parameter)));
}

// ---- The card

void UIFormInfoAndUpgrade::SetLevels(const InfoUpgradeSetupHelper::Levels& levels) {
    // The three are replaced together, so a config of the previous object cannot linger beside the
    // new ones.
    CurrentObjectData = levels.Current;
    NextLevelItemConfig = levels.Next;
    MaxLevelItemConfig = levels.Max;
}

int32_t UIFormInfoAndUpgrade::ClassId() const {
    return Number(CurrentObjectData, "class_id");
}

Info* UIFormInfoAndUpgrade::GetInfoByClassName(std::string_view className) const {
    return _infoUpgradeSetup->Find(className);
}

// Gathers options and input fields into one record, built anew on each call. Plain values in a
// record taken earlier do not follow later changes, so ask again after changing an input. Note
// that the world flag is turned round: OurWorld true becomes IsNotOurWorld false.
InfoSetupData UIFormInfoAndUpgrade::GetSetupData() const {
    return {.Info = _shown.Info,
            .IsUnit = IsUnit,
            .Setup = Setup,
            .IsNotOurWorld = !_shown.OurWorld,
            .ConfigCurrentLevel = CurrentObjectData,
            .ConfigNextLevel = NextLevelItemConfig,
            .ConfigMaxLevel = MaxLevelItemConfig,
            .SelectedObject = _shown.SelectedObject,
            .UnitIsInUpgradingState = unitUpgradingMode(),
            .CodeForProfileModel = _shown.CodeForProfileModel,
            .CancellationTokenSource = cts,
            .AllowToRememberCounterValues = AllowToRememberCounterValues,
            .CcCannon = CcCannon,
            .NextCcWithCannonInUpgrade = NextCcWithCannonInUpgrade,
            .UnderDroneBayBuff = UnderDroneBayBuff,
            .HpDronBay = _shown.HpDronBay,
            .AuraDmgIncreaseBuff = AuraDmgIncreaseBuff,
            .SpaceportCurrentUnits = SpaceportCurrentUnits,
            .SpaceportUnitsLimit = SpaceportUnitsLimit};
}

// Needs a Setup, since the rarity is read from it unchecked.
Ref<Helper> UIFormInfoAndUpgrade::CreateHelper() {
    SetupParameters parameters = GetSetupData().GetSetupParameters();
    parameters.RarityValue = Setup->Rarity;
    // The callback captures the handle of the note and not the form, so it does not depend on the
    // form's own pointer.
    parameters.SquadHQIsFullCallback = [note = SquadHqIsFullText](bool isFull) { SetShown(note, isFull); };
    return _helperFactory->Create(std::move(parameters));
}

void UIFormInfoAndUpgrade::Init(InfoCardOptions options) {
    _shown = std::move(options);
    // Reset runs without a Setup, so nothing it calls can work from the last card's configuration.
    Setup = nullptr;
    Reset();
    // The two cannon flags take part in the lookup beside the config, so they must be set before
    // Init and not after it.
    Setup = _infoUpgradeSetup->FindByConfig(CurrentObjectData.get(), _shown.Info, CcCannon, SquadCannonMode);
    // A hero's class for the model comes from the hero's own config, found by its code. It has to
    // be in place before the renderer step further down.
    if (const Hero* hero = GetHeroObject(); hero && Setup)
        Setup->ClassForModel = Number(cards::Configs().GetConfigHeroByCode(hero->Code()), "class_id");
    // Runs ahead of the check below and copes with a null Setup, so an upgrade card gets its
    // button even when no configuration is found.
    SetupUpgradeButton();
    // Past this point the steps use Setup unchecked. A new step that needs it belongs below, and
    // one that can also be called from outside needs a test of its own, as in RefreshTitleText.
    if (!Setup) return zoLog::Error(this, "Setup info for current class name not found");

    ClearRememberedCountersValues();
    SetShown(ShipInfo, Setup->ShipMode);
    SetupTexts();
    const Ref<Helper> helper = CreateHelper();
    // An info card has no upgrade to time, and a configuration can opt out. Reset has hidden both
    // groups, so skipping the calls is enough.
    if (!_shown.Info && !Setup->DontShowUpgradeTime) {
        SetupExperienceForBuild();
        SetupBuildTime(*helper);
    }
    SetupFieldsAndScaleInfoWidgets(*helper);
    // With a model, the list refresh is handed over as the callback of the renderer setup; without
    // one it has to run here directly. The task is not awaited, so the steps below must not count
    // on a finished model.
    if (_shown.SetupRenderer)
        SetupRenderer(/*ignoreHeroSkinSetup=*/false, std::nullopt, {this, &Form::RefreshScrollItems}).Forget();
    else
        RefreshScrollItems();

    SetupReasonText();
    SetupCrystalsInfoGroup();
    SetupUnitUpgradingInfo();
    SetupToggleItem();
    ControlInvariantContentInfo();
    ControlInvariantContentUnderBordersInfo();
}

// The filling steps rely on this clean start. SetupStatue or SetupCrystalsInfoGroup, for example,
// return early without hiding their block, so a part missing from these lists would stay visible
// from the previous card. Add a new optional part here as well as in the step that shows it.
void UIFormInfoAndUpgrade::Reset() {
    const auto hide = [](const auto&... parts) { (SetShown(parts, false), ...); };
    DisableAllLogicalGroups();
    hide(InfoBorderDescriptionText, InfoBorderDescriptionCenterText, DescriptionWidget, UnderBordersGroup,
         UnderLineScalesText, ReasonTextSprite, SquadHqIsFullText, LoadingText);
    hide(InventoryUpgradeInstantlyButton, InventoryUnitFinishInstantlyButton, UpgradeButtonGroup, CancelYesButtonsGroup,
         UnderFieldsInfoButton, UnitUpgradingGroup);
    hide(Model, ModelGroupIcon, AvailableTechnologyScroll, LabUnitsAndPerksScroll, ExperienceGroup, BuildTimeGroup,
         StatueGroup, ToggleGroup, CrystalsInfoPanel, RequiredItemsLayout, InvariantContentHolder,
         InvariantContentUnderBordersHolder);
    // Hiding alone would keep the old words, which would come back when a later step shows the
    // part before writing to it.
    for (const auto& text : {TitleTextSprite, LevelTextSprite, InfoBorderDescriptionText,
                             InfoBorderDescriptionCenterText, DescriptionUnderBordersTextSprite, ReasonTextSprite,
                             StatueBonusCounter, UnitUpgradingTimeCounter, ToggleLabel})
        text->SetText("");
    for (const auto& price : {UpgradeButtonCost, YesButtonCost, StatueReclaimCost, UnitUpgradingFinishNowButtonCost})
        price->ResetAll();
    UnitUpgradingCancelButton->SetText(DialogStrings::Cancel);
    CurrentObjectDescription.clear();
    HeroSkinAvailabilityParamsStr.clear();
    lastHeroSkinPrefabCodeForRenderer.clear();
    ResetFieldsWidgets();
    ResetLineScaleWidget();
    FragmentsDisplay->SwitchOffActivity();
    DisableApplySkinButton();
    // This block is optional here, so the handle is tested before use.
    if (ShipInfo) ShipInfo->ResetAll();
}

// ---- Texts

void UIFormInfoAndUpgrade::LocalizeLocalizableSpritesTexts() {
    BuildTimeLabel->SetText(Texts::UpgradeTimeLabelText);
    SquadHqIsFullText->SetText(Texts::SquadHqIsFullText);
    LoadingText->SetText(DialogStrings::Loading);
    StatueBonusLabel->SetText(Texts::StatueBonusLabel);
    StatueReclaimLabel->SetText(GlobalConstants::FormTechLabConstants::ReclaimToReceiveText);
    UnitUpgradingTimeLabel->SetText(GlobalConstants::FormLaboratoryResearchConstants::TimeRemainingLabelText);
    RequiredItemsLabel->SetText(Texts::RequaredItemsLabel);
}

void UIFormInfoAndUpgrade::RefreshTitleText(std::string_view heroSkinName) {
    if (Setup) SetupTitle(heroSkinName);
}

void UIFormInfoAndUpgrade::SetupTitle(std::string_view heroSkinName) {
    TitleTextSprite->SetText(Helper::GetLocalizedItemName(_shown.Info, Setup.get(), IsUnit, CurrentObjectData.get(),
                                                          NextLevelItemConfig.get(), SelectedObject(), heroSkinName));
}

// The level of a cannon is found through the id of the selected object. In the other cases, and
// for a cannon without an object, it is the one in the current config.
int32_t UIFormInfoAndUpgrade::GetLevel() const {
    return CcCannon && SelectedObject() ? CCWithCannonMapObjectHelper::GetCannonLevel(SelectedObject()->ObjectId())
                                        : Number(CurrentObjectData, "level");
}

// The picture on an upgrade's card is that of the next level.
std::string UIFormInfoAndUpgrade::GetLevelText() const {
    const int32_t cannon =
        CcCannon && SelectedObject() ? CCWithCannonMapObjectHelper::GetCannonCode(SelectedObject()->ObjectId()) : 0;
    // For a cannon the next level is reached from its own code through the UpgradeTo entry, and
    // NextLevelItemConfig plays no part. Code 0 is looked up when no object is selected.
    const Dictionary* nextLevel =
        CcCannon ? cards::ItemAt(cards::Configs().GetConfigItemByCode(cannon), "UpgradeTo") : NextLevelItemConfig.get();
    const int32_t level = GetLevel(), next = Number(nextLevel, "level");
    // On an upgrade card with level 4 and next level 5 the format gets 4 and 5. An info card, a
    // running research, or a next level that is not higher gives plain "4".
    const bool rises = !_shown.Info && !unitUpgradingMode() && next > level;
    return rises ? FormatOrAsIs(GlobalConstants::DialogStrings::OneToSecondFormat, level, next) : std::to_string(level);
}

void UIFormInfoAndUpgrade::SetupTexts() {
    SetupTitle("");
    // Level 0 or below hides the text, though it is still written.
    SetShown(LevelTextSprite, GetLevel() > 0);
    LevelTextSprite->SetText(FormatOrAsIs(Texts::CounterLevelText, GetLevelText()));
    // Stored before PlaceDescription runs, because that method reads the field and takes no
    // argument.
    CurrentObjectDescription = Helper::GetLocalizedItemDescription(_shown.Info, Setup.get(), CurrentObjectData.get(),
                                                                   NextLevelItemConfig.get(), SelectedObject());
    PlaceDescription();
    // The group of these two buttons is still hidden after Reset; the texts are made ready for
    // when SwitchOnOffCancelYesButtonsGroup shows it.
    SetupTextForCancelYesButtons();
    // The compact text comes in addition to the placed description, and just on info cards.
    if (!_shown.Info || Setup->CompactDescription.empty()) return;
    SetShown(DescriptionWidget, true);
    DescriptionWidget->SetText(Setup->CompactDescription);
}

void UIFormInfoAndUpgrade::SetupTextForCancelYesButtons() {
    CancelButton->SetText(Info::GetCustomLabelText(Setup->CancelButtonText));
    YesButtonCost->SetupText(Info::GetCustomLabelText(Setup->YesButtonText), {});
}

// The column of values gives each text its place. One inside the borders has at least the height that the card asks
// for.
void UIFormInfoAndUpgrade::PlaceDescription() {
    using enum Info::Description;
    // Set on each card, even when the description goes elsewhere, since the widget is reused and
    // would otherwise keep the height of the last card.
    if (auto* element = InfoBorderDescriptionText->GetComponent<LayoutElement>())
        element->SetMinHeight(float(Setup->InfoBorderDescriptionTextHeight));
    const auto show = [this](const Handle<ZoText>& text) {
        SetShown(text, true);
        text->SetText(CurrentObjectDescription);
    };
    switch (Setup->DescriptionType) {
    case None:
        return;
    case InsideBorderBottom:
    case InsideBorderCenter:
        return show(InfoBorderDescriptionText);
    case InsideBorderBottomCenter:
        return show(InfoBorderDescriptionCenterText);
    case UnderLineScales:
        return show(UnderLineScalesText);
    // Within this method the plain name ShipInfo means the enumerator brought in by "using enum",
    // which hides the widget field. That is why the field is reached through "this".
    case Info::Description::ShipInfo:
        return this->ShipInfo->RefreshDescription(CurrentObjectDescription);
    // A statue shows its own block first and then falls through, so the text under the borders
    // appears as well.
    case StatueBuffWithUnderBorders:
        SetupStatue();
        [[fallthrough]];
    case UnderBorders:
        // This is the one place where DescriptionParam is put into the text; the other places show
        // the description as it is.
        return SetupUnderbordersDescription(FormatOrAsIs(CurrentObjectDescription, _shown.DescriptionParam));
    }
}

void UIFormInfoAndUpgrade::SetupUnderbordersDescription(std::string_view description) {
    SetShown(UnderBordersGroup, true);
    DescriptionUnderBordersTextSprite->SetText(description);
}

void UIFormInfoAndUpgrade::SetupStatue() {
    // Without statue data the block stays hidden, while the caller still goes on to the
    // description.
    if (!Statue) return;
    SetShown(StatueGroup, true);
    StatueBonusCounter->SetText(Statue->BuffText);
    StatueReclaimCost->SetupCost(Statue->ReclaimCrystal, {}, /*iconFromRight=*/true, TextAnchor::MiddleCenter);
    ControlBuffsCapText();
}

void UIFormInfoAndUpgrade::ControlBuffsCapText() {
    const auto cap = DictionaryUtils::GetIntOrNull(cards::Configs().GetConfigItemByCode(Statue->BuffCode), "buff_cap");
    // The line needs both the global switch at 1 and a cap in the config of the statue's buff. A
    // cap of 30 gives the format 30 and 60; widening to 64 bits before doubling keeps a large cap
    // from overflowing.
    if (ConfigConstants::buffs_cap != 1 || !cap) return;
    SetShown(InfoBorderDescriptionText, true);
    InfoBorderDescriptionText->SetText(FormatOrAsIs(Texts::MaxAllStatuesEffect, *cap, int64_t(*cap) * 2));
}

void UIFormInfoAndUpgrade::SetupExperienceForBuild() {
    MapObject* object = SelectedObject();
    // A hero's card counts as object even with IsUnit set, because its experience is taken from
    // the hero's place on the map.
    const bool isOfObject = !IsUnit || (object && object->IsHeroplace());
    // A unit or perk goes by its config code, a building or hero by its object, and without an
    // object the result is 0.
    const int32_t experience = !isOfObject ? Helper::GetExperienceForUnitPerk(Number(CurrentObjectData, "code"))
                               : object    ? Helper::GetExperienceForBuilding(object)
                                           : 0;
    // One point or more shows the experience group, exactly 0 shows the time group, and a negative
    // number shows neither.
    SetShown(ExperienceGroup, experience >= 1);
    SetShown(BuildTimeGroup, experience == 0);
    ExperienceCounter->SetText(Helper::GetExperienceStrForUnitPerk(experience));
}

void UIFormInfoAndUpgrade::SetupBuildTime(const Helper& helper) {
    const std::string time = helper.GetBuildTimeStr(GetSetupData());
    // Both counters get the same time, since the choice between their groups is made in
    // SetupExperienceForBuild.
    ExperienceTimeCounter->SetText(time);
    BuildTimeCounter->SetText(time);
}

// ---- Buttons

void UIFormInfoAndUpgrade::SetupUpgradeButton() {
    // A missing Setup does not stop the button; Init calls this before it has checked for one.
    if (_shown.Info || (Setup && Setup->DontShowUpgradeButton)) return;
    SetShown(UpgradeButtonGroup, true);
    SetShown(UpgradeButton, Cost != nullptr);
    // A Cost wins over a button model, so the two variants are never shown together. With neither,
    // both stay hidden.
    SetShown(UpgradeButtonHolder, !Cost && UpgradeButtonModel);
    if (Cost) {
        // Just these three resource types can turn the price to the unavailable style. A cost of
        // another type keeps the available style even when Enough() is false.
        const bool isStored =
            cards::Holds(std::array{ResourceType::minerals, ResourceType::uranium, ResourceType::gold_ore}, Cost->Type);
        const auto& style =
            !isStored || Cost->Enough() ? UpgradeButtonCostAvailableFontStyle : UpgradeButtonCostUnavailableFontStyle;
        UpgradeButtonCost->SetupCost(Cost, style, /*iconFromRight=*/true, TextAnchor::MiddleCenter);
    } else if (UpgradeButtonModel) {
        UpgradeButtonHolder->SetViewModel(New<UIButtonViewModel>(UpgradeButtonModel));
    }
    SetupInventoryUpgradeInstantlyButton();
}

void UIFormInfoAndUpgrade::SetUpgradeButtonGray(bool gray) {
    UIExtentions::SetGrayScale(UpgradeButton.Get(), gray);
    UpgradeButtonCost->SetGrayScale(gray);
    // Leaving gray runs the whole button setup again, which picks the font by the cost and offers
    // the inventory item anew. Going gray undoes both by hand below.
    if (!gray) return SetupUpgradeButton();
    UpgradeButtonCost->SetFontStyle(UpgradeButtonCostGrayFontStyle);
    SetShown(InventoryUpgradeInstantlyButton, false);
}

void UIFormInfoAndUpgrade::SetupReasonText() {
    // An info card hides the reason even if the caller has filled ReasonText.
    SetShown(ReasonTextSprite, !_shown.Info && !ReasonText.empty());
    ReasonTextSprite->SetText(_shown.Info ? "" : ReasonText);
}

// A result of true promises that data holds a value, so the caller may read it afterwards without
// a test. The button is switched off as well as on, so a repeated call withdraws an offer that no
// longer holds.
static bool OfferItem(ZO_Btn& button, Image* mainIcon, Image* actionIcon,
                      const std::optional<InventoryHelper::ActionButtonData>& data) {
    const bool isOffered = data && data->ActionButtonIsVisible && !data->ActionButtonIsDisabled;
    button.GetSceneObject().SetActive(isOffered);
    if (!isOffered) return false;
    FormUtility::SetImageFromAtlas(mainIcon, data->InventoryIconId);
    FormUtility::SetImageFromAtlas(actionIcon, data->InventoryActionIconId);
    return true;
}

void UIFormInfoAndUpgrade::SetupInventoryUpgradeInstantlyButton() {
    using Inventory = GlobalConstants::FormInventoryConstants;
    const MapObject* object = SelectedObject();
    // The hero's place is tested first, since a hero's card may have IsUnit set too. The choice is
    // kept in a field because the click handler sends it later.
    inventoryAction = object && object->IsHeroplace() ? InventoryAction::instant_hero_upgrade
                      : IsUnit                        ? InventoryAction::unit_upgrade
                                                      : InventoryAction::instant_upgrade;
    // For a unit whose object is missing or has id 0, a LaboratoryMapId of 37 gives 37; a building
    // in the same position gives 0.
    const int32_t objectId = object && object->ObjectId() != 0 ? object->ObjectId()
                             : IsUnit                          ? _shown.LaboratoryMapId.value_or(0)
                                                               : 0;
    const auto unitClass = IsUnit ? DictionaryUtils::GetIntOrNull(CurrentObjectData.get(), "class_id") : std::nullopt;
    const auto data = InventoryHelper::GetInventoryActionButtonData(objectId, inventoryAction, CcCannon, unitClass);
    if (OfferItem(*InventoryUpgradeInstantlyButton, InventoryUpgradeInstantlyMainIcon.Get(),
                  InventoryUpgradeInstantlyActionIcon.Get(), data))
        InventoryUpgradeInstantlyButton->SetText(CcCannon ? Inventory::InstantlyCcCannonUpgradeButton
                                                          : Inventory::InstantlyUpgradeButton);
}

void UIFormInfoAndUpgrade::InventoryUpgradeInstantlyClicked() {
    Tell(OnInventoryUpgradeInstantlyEvent, inventoryAction);
}

void UIFormInfoAndUpgrade::SetupUnitUpgradingInfo() {
    UnitUpgradingTimeCounter->SetEmptyTimeFormatStrings();
    // The stored record itself is passed, so the assignment in the called method copies it onto
    // itself here.
    if (_shown.UnitUpgrading) UpdateUnitUpgradingInfo(*_shown.UnitUpgrading);
}

void UIFormInfoAndUpgrade::UpdateUnitUpgradingInfo(const UnitUpgradingInfo& record) {
    // Updates a research that Init was given, but cannot start one: without a stored record the
    // call does nothing, so unitUpgradingMode() does not change between calls of Init.
    if (!_shown.Info || !_shown.UnitUpgrading) return;
    _shown.UnitUpgrading = record;
    SetShown(UnitUpgradingGroup, true);
    // An empty time leaves the text shown so far.
    if (!record.TimeUpgradeIn.empty()) UnitUpgradingTimeCounter->SetText(record.TimeUpgradeIn);
    const auto& style = record.Cost && record.Cost->Enough() ? UpgradeButtonCostAvailableFontStyle
                                                             : UpgradeButtonCostUnavailableFontStyle;
    UnitUpgradingFinishNowButtonCost->SetupCost(record.Cost, style, /*iconFromRight=*/true, TextAnchor::MiddleCenter);
    SetupInventoryUnitFinishUpgradeInstantlyButton();
}

void UIFormInfoAndUpgrade::SetupInventoryUnitFinishUpgradeInstantlyButton() {
    // Without a selected object the query is made with id 0.
    const auto data = InventoryHelper::GetInventoryActionButtonData(SelectedObject() ? SelectedObject()->ObjectId() : 0,
                                                                    InventoryAction::finish_unit_upgrade);
    if (OfferItem(*InventoryUnitFinishInstantlyButton, InventoryUnitFinishInstantlyMainIcon.Get(),
                  InventoryUnitFinishInstantlyActionIcon.Get(), data))
        InventoryUnitFinishInstantlyButton->SetText(data->MainActionButtonText.Text());
}

// ---- Side blocks

void UIFormInfoAndUpgrade::SetupCrystalsInfoGroup() {
    // The cast yields null both for no selection and for another kind of object. In either case
    // the panel stays as Reset left it, hidden.
    const auto* lab = dynamic_cast<TechLabBuilderMapObject*>(SelectedObject());
    if (!CrystalsInfoPanel || !Setup->ShowCrystalsInfoPanel || !cards::IsAtHome() || unitUpgradingMode() || !lab)
        return;
    const UserInfo& user = *StaticDependenciesHolder::UserInfo;
    CrystalsInfoPanel->SetupCounters(user.entity_fr, user.entity_sh, user.entity_cr, user.shadow_fr, user.shadow_sh,
                                     user.shadow_cr, user.spirit_fr, user.spirit_sh, user.spirit_cr, user.impulse_fr,
                                     user.impulse_sh, user.impulse_cr, user.statue_booster, lab->GetStatuesCount(),
                                     lab->GetMaxStatues());
    SetShown(CrystalsInfoPanel, true);
}

void UIFormInfoAndUpgrade::SetupToggleItem() {
    SetShown(ToggleGroup, Setup->ToggleIsOn);
    if (!Setup->ToggleIsOn) return;
    SetShown(ToggleItem, true);
    // The action is stored in Setup and is handed Setup as an argument. Its class id is worked out
    // just as in OnToggleItemValueChanged, so showing and changing the toggle concern the same
    // class.
    Setup->SetupToggleAction(*Setup, Info::GetClassIdForToggleItem(CurrentObjectData.get()), ToggleItem.Get(),
                             ToggleLabel.Get(), _shown.IsWatchingProfile);
}

void UIFormInfoAndUpgrade::OnToggleItemValueChanged(bool value) {
    // The toggle may report a change while no card is set up; that is ignored.
    if (Setup) Setup->OnToggleAction(*Setup, Info::GetClassIdForToggleItem(CurrentObjectData.get()), value);
}

void UIFormInfoAndUpgrade::SetConnectedDrone(const std::optional<HeroDroneData>& droneData) {
    SetShown(DroneInfo, droneData.has_value());
    if (droneData) DroneInfo->Init(*droneData);
}

void UIFormInfoAndUpgrade::SetupModule(Ref<SetModuleViewModel> viewModel) {
    // With modules switched off, the view model passed in is dropped and the stored one stays as
    // it was.
    if (!supportModules) return;
    _moduleViewModel = std::move(viewModel);
    // The model is tested first and the player's level last, so the level is not asked for when
    // there is nothing to show. With 2 slots, level 5 and a minimum of 6 the group stays hidden.
    const bool hasSlot =
        _moduleViewModel && Number(CurrentObjectData, "slots") > 0 &&
        StaticDependenciesHolder::LibProcessor->cc_level(/*ourWorld=*/true) >= ConfigConstants::modules_CC_min_level;
    SetShown(ModulesGroup, hasSlot);
    if (hasSlot) ModuleItem->SetViewModel(_moduleViewModel);
}

void UIFormInfoAndUpgrade::ControlInvariantContentInfo() {
    if (Setup->InvariantContentInfo())
        SetupInvariantContentWidget(Setup->InvariantContentInfoType, InvariantContentHolder).Forget();
}

void UIFormInfoAndUpgrade::ControlInvariantContentUnderBordersInfo() {
    if (Setup->InvariantContentUnderBordersInfo())
        SetupInvariantContentWidget(Setup->InvariantContentUnderBordersInfoType, InvariantContentUnderBordersHolder)
            .Forget();
}

// Both parameters are taken by value: the coroutine can outlast its caller, and references would
// then dangle.
Task<> UIFormInfoAndUpgrade::SetupInvariantContentWidget(std::string type, Handle<RectTransform> holder) {
    if (!holder) co_return zoLog::Error(this, "GetInvariantContentWidget -> holder is null");
    // The exact run-time class is compared, so a widget of a derived class is no match.
    const auto isOfType = [&](const UIBase* widget) { return ClassName(typeid(*widget)) == type; };
    // A widget from an earlier card is used again. Inactive ones are included because the holder
    // may be hidden, and missing them would create a second copy.
    std::vector<UIBase*> widgets = holder->GetSceneObject().GetComponentsBelow<UIBase>(Search::WithInactive);
    if (std::ranges::none_of(widgets, isOfType)) {
        const Handle<SceneObject> source = co_await _resourcesManager->FindTemplateForFormItemAsync(type, cts.Token());
        // The form can go away during the wait, so this test must come before anything of the form
        // or the holder is touched.
        if (IsFormDestroyed()) co_return;
        if (!source) co_return zoLog::Error(this, "GetInvariantContentWidget -> Prefab not found: " + type);
        widgets = SceneObject::Instantiate(*source, *holder)->GetComponentsBelow<UIBase>(Search::WithInactive);
    }
    // Searched again because the list may now come from the new instance, and a template can lack
    // the wanted class.
    const auto widget = std::ranges::find_if(widgets, isOfType);
    if (widget == widgets.end())
        co_return zoLog::Error(this, "GetInvariantContentWidget -> Error widget instantiate: " + type);
    // The holder appears once the widget is known to be there. The setup data is collected after
    // the load, so the widget gets the state of this moment and not of the call.
    SetShown(holder, true);
    (*widget)->RefreshBase(std::array{Value::Box(GetSetupData())});
}

} // namespace orvanta
