/*
 * Declares the card form and the options for one showing of it. Services come in through
 * Construct, values for the object through public input fields, and the way to show it through
 * Init; player actions go out as UIAction events raised by the click handlers. The method bodies
 * are split by topic over several source files that share the state held here, above all Setup,
 * _shown and the inputs. The description list at the end exposes widgets, settings and handlers by
 * name, so it has to be kept in step with the declarations.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "features/upgrade/UnitUpgradingInfo.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

// With its underlying type named, the enum can be held by value below without its list of values
// being known here.
enum class InventoryAction : int32_t;
class BarrierPerkItemViewModel;
class BarrierPerksScrollViewModel;
class Image;
class InfoSkinsViewModel;
class PlayerPrefsManager;
class ResourcesManager;
class SetModuleViewModel;
class ShipInfoWidget;
class SkinnableItemViewModel;
class StatueItemData;
class UIAvailableTechnologyWidget;
class UnitDetails;
class UIButtonModel;
class UICrystalsInfoPanel;
class UIDroneInfoWidget;
class UIFieldInfoWidget;
class UIFormInfoDescriptionWidget;
class UIHeroFragmentsDisplayWidget;
class UIHeroSkinItemWidget;
class UIIconValueCostCounter;
class UILineScaleWidget;
class UIPopupWidget;
class UIRequiredItemWidget;
class UIScrollList;
class VerticalLayoutGroup;
class ZOBtnStyle;
class ZO_Btn;
class ZoFontStyle;
struct HeroDroneData;
struct HeroFragmentsData;

// The set is moved into _shown as a whole, so an option left out falls back to its default and
// does not carry over from the previous card.
struct InfoCardOptions { // UIFormInfoAndUpgrade::Init takes these.
    // With the default an untouched set of options gives an info card; a caller that wants an
    // upgrade has to clear it.
    bool Info = true;    // Otherwise the card shows an upgrade.
    int32_t HpDronBay = 0;
    bool OurWorld = true;
    // May be empty. The form holds the reference until the next Init or until it is removed.
    Ref<MapObject> SelectedObject;
    // Filled into a description that is placed under the borders; with the other places it has no
    // effect.
    std::string DescriptionParam;
    std::optional<UnitUpgradingInfo> UnitUpgrading; // With it the card shows a running research, and no values.
    int32_t CodeForProfileModel = 0;
    // With SetupRenderer off, Init draws no model and refreshes the list straight away.
    // IsWatchingProfile is handed to the setup of the toggle.
    bool SetupRenderer = true, IsWatchingProfile = false;
    // The id to ask with for a unit's instant upgrade when the selected object is missing or has
    // id 0.
    std::optional<int32_t> LaboratoryMapId;
};

// It shows the info card or the upgrade card of a building, unit, perk, hero or the ship. Its tool fills the inputs
// and calls Init, as often as it likes; each section names the file of its bodies.
class UIFormInfoAndUpgrade : public UIForm {
public:
    UIFormInfoAndUpgrade();
    ~UIFormInfoAndUpgrade() override;
    void Construct(InfoUpgradeSetupHelper::Factory& helperFactory, PlayerPrefsManager& playerPrefsManager,
                   ResourcesManager& resourcesManager, InfoUpgradeSetup& infoUpgradeSetup);
    void OnCreate() override;
    void OnEnable() override;
    void OnRemoved() override;

    // ---- Inputs

    Ref<Dictionary> CurrentObjectData, NextLevelItemConfig, MaxLevelItemConfig;
    // Null means that the button comes from UpgradeButtonModel, or that none appears if that is
    // null as well.
    Ref<CostValueType> Cost;
    Ref<UIButtonModel> UpgradeButtonModel; // It makes the button of an upgrade without a Cost.
    // Appears on upgrade cards; an empty text hides the line.
    std::string ReasonText;
    // Read when the description type asks for a statue block, and may be null.
    Ref<StatueItemData> Statue;
    InfoUpgradeSetupHelper::TechnologyItems AvailableTechnologyData;
    std::vector<std::string> AvailablePerksOrLabUnits;
    // The two spaceport numbers start at -1, so a real count of 0 differs from a value that nobody
    // has set.
    int32_t RequiredLevelUpItemsCount = 0, AuraDmgIncreaseBuff = 0, SpaceportCurrentUnits = -1,
            SpaceportUnitsLimit = -1;
    // IsUnit decides where the experience comes from, which inventory action is offered, and
    // whether a class id goes along with that query.
    bool NeedToShowRequiredItemsLayout = false, UnderDroneBayBuff = false, IsUnit = false, IsCommandCenter = false;
    // CcCannon makes level and next level come from the selected object's cannon and no longer
    // from the configs above, and it changes the text of the instant upgrade button.
    bool CcCannon = false, SquadCannonMode = false, NextCcWithCannonInUpgrade = false;
    bool ForceHideUnderFieldsInfoButton = false, GrayScaleUnderFieldsInfoButton = false,
         AllowToRememberCounterValues = false;
    std::string HeroSkinAvailabilityParamsStr; // The form keeps these two for its tool.
    int32_t SelectedSkinClassId = 0;
    // Sets the three configs in one go; it draws nothing, so call it before Init.
    void SetLevels(const InfoUpgradeSetupHelper::Levels& levels);

    // ---- What the player does

    UIAction<> OnCloseEvent, OnUpgradeEvent, BackButtonEvent, UnderFieldsInfoButtonEvent, OnReasonTextEvent;
    UIAction<> OnUnitUpgradeFinishNowEvent, OnUnitUpgradeCancelEvent, OnInventoryFinishInstantlyEvent;
    UIAction<> CancelButtonEvent, YesButtonEvent, FragmentsInfoButtonClickedEvent, FragmentsFameClickedEvent,
        ConnectedDroneClicked;
    // These tell a code, a class or an InventoryAction.
    UIAction<> OnScrollItemEvent, BarrierPerkItemWidgetClickedEvent, BarrierPerkInfoClickedEvent,
        HeroSkinItemWidgetClickedEvent, OnInventoryUpgradeInstantlyEvent;
    // These tell the HeroFragmentsData that is shown.
    UIAction<> HeroSkinInfoButtonClickedEvent, UpgradeHeroSkinClickedEvent, ApplyHeroSkinButtonClickedEvent;
    // These tell the widget.
    UIAction<> OnSubInfoItemClickedEvent, OnInfoButtonItemClickedEvent, OnShipInfoPerkItemClickedEvent;

    // The handlers just pass the click on. CloseDialog, for instance, closes nothing itself, and
    // UpgradeButtonClicked neither checks nor pays the cost, so that work falls to the listener.
    void CloseDialog() { InvokeUIAction(OnCloseEvent); }
    void UpgradeButtonClicked() { InvokeUIAction(OnUpgradeEvent); }
    void BackButtonClicked() { InvokeUIAction(BackButtonEvent); }
    void UnderFieldsInfoButtonClicked() { InvokeUIAction(UnderFieldsInfoButtonEvent); }
    void ReasonTextClicked() { InvokeUIAction(OnReasonTextEvent); }
    void CancelButtonClicked() { InvokeUIAction(CancelButtonEvent); }
    void YesButtonClicked() { InvokeUIAction(YesButtonEvent); }
    // The spelling matters: the handler is listed by this name in the description below, so a
    // rename has to be made there and wherever the name is used as text.
    void OnUnitUpgradeFnishNowButtonClicked() { InvokeUIAction(OnUnitUpgradeFinishNowEvent); }
    void OnUnitUpgradeCancelButtonClicked() { InvokeUIAction(OnUnitUpgradeCancelEvent); }
    void ConnectedDroneClick() { InvokeUIAction(ConnectedDroneClicked); }
    void InventoryUpgradeInstantlyClicked();
    void InventoryUnitFinishInstantlyClicked() { InvokeUIAction(OnInventoryFinishInstantlyEvent); }
    void FragmentsInfoButtonClicked() { InvokeUIAction(FragmentsInfoButtonClickedEvent); }
    void OnFragmentsFameClickedHandler() { InvokeUIAction(FragmentsFameClickedEvent); }
    // This one and the next two go through TellOfSkin, because their listeners expect the data of
    // the shown skin with the event.
    void UpgradeHeroSkinButtonClicked() { TellOfSkin(UpgradeHeroSkinClickedEvent); }
    void ApplyHeroSkinButtonClicked() { TellOfSkin(ApplyHeroSkinButtonClickedEvent); }
    void HeroSkinInfoButtonClicked() { TellOfSkin(HeroSkinInfoButtonClickedEvent); }
    void OnToggleItemValueChanged(bool value);
    // The argument is ignored and nothing is removed yet; the player first gets the Cancel and Yes
    // buttons.
    void RemoveAvailableTechnologyItem(const Value&) { SwitchOnOffCancelYesButtonsGroup(/*active=*/true); }
    void ItemInfoClicked(const Value& sender);
    void OnShipPerkItemClicked(const Value& sender);

    // ---- The card, its texts and buttons (UIFormInfoAndUpgrade.cpp)

    Ref<Info> Setup; // none before Init, and for a class without a card
    // The description before DescriptionParam is filled in. Reset empties it and SetupTexts writes
    // it.
    std::string CurrentObjectDescription;
    // Can be called repeatedly on one form. If no configuration fits, it logs an error and leaves
    // Setup null.
    void Init(InfoCardOptions options);
    // Clears what is shown, but assigns neither Setup nor _shown; Init takes care of those.
    void Reset();
    // Not owned by the caller and possibly null. Do not keep the pointer beyond the next Init or
    // the removal of the form, where the reference behind it is dropped.
    MapObject* SelectedObject() const { return _shown.SelectedObject.get(); }
    // While this is true the level is shown without its next value and the crystals panel stays
    // hidden.
    bool unitUpgradingMode() const { return _shown.UnitUpgrading.has_value(); }
    Info* GetInfoByClassName(std::string_view className) const;
    // Meant for a change of skin after Init: it rebuilds the title with the given skin name.
    // Without a Setup it does nothing.
    void RefreshTitleText(std::string_view heroSkinName);
    void SetupUnderbordersDescription(std::string_view description);
    // Call it after Init, which sets the button up afresh and picks the price's font by the cost
    // again.
    void SetUpgradeButtonGray(bool gray);
    // Has an effect on an info card that was opened with a research record; other cards ignore it.
    void UpdateUnitUpgradingInfo(const UnitUpgradingInfo& record);
    // An empty value hides the drone block.
    void SetConnectedDrone(const std::optional<HeroDroneData>& droneData);
    // Init does not call this, so the owner has to do so once CurrentObjectData is set, as the
    // number of slots is read from there.
    void SetupModule(Ref<SetModuleViewModel> viewModel);
    // Null until SetupModule has stored a model; the form keeps its share in the ownership.
    SetModuleViewModel* GetModuleViewModel() const { return _moduleViewModel.get(); }
    void SwitchOnOffCancelYesButtonsGroup(bool active);

    // ---- Its rows of values and bars (UIFormInfoAndUpgrade.Rows.cpp)

    void ReSetupFieldsAndScaleInfoWidgets();
    void RefreshScrollFieldsAndScaleInfoWidgetsForOpenedForm();
    void ClearRememberedCountersValues();
    void ControlUnderFieldsInfoButtonGrayScale();

    // ---- The model and the skins (UIFormInfoAndUpgrade.Skins.cpp)

    Task<> SetupRenderer(bool ignoreHeroSkinSetup, std::optional<int32_t> skinClassId, Callback<void()> cbSetModel);
    Hero* GetHeroObject() const;
    // When this is empty, OnEnable takes skin 0 without asking the fragments display.
    std::optional<int32_t> GetSkinnedObjectId() const;
    bool IsItNoSkinItem(int32_t itemClassId) const;
    void RefreshHeroSkinsScroll();
    void SetActiveSkin(int32_t classId);
    void SetupSkinsFragmentsDisplay(int32_t cardClassId, bool isOurProfile);
    static std::string GetFragmentsText(int32_t cardClassId, int32_t count, int32_t totalCount);
    void StartCardFragmentsAnimation(Callback<void()> completedCallback, int32_t classId);

    // ---- The list (UIFormInfoAndUpgrade.Scroll.cpp)

    Ref<orvanta::BarrierPerksScrollViewModel> BarrierPerksScrollViewModel;
    void RefreshScrollItems();
    void ResetItemsToRemoveAndOffCancelYesButtonsGroup();
    void SelectShipPerkItem(int32_t classId);
    void HideInfoPopupInstantly();

    // ---- Tools work with these parts.

    Handle<UIPopupWidget> InfoPopup;
    Handle<RectTransform> InfoPopupPosition, FragmentsFamePopupMarker;
    float DefaultPopupPivot = 0.2f;
    Handle<Toggle> ToggleItem;
    Handle<ShipInfoWidget> ShipInfo;
    Handle<UIHeroFragmentsDisplayWidget> FragmentsDisplay;
    Handle<ZoText> DescriptionUnderBordersTextSprite;

protected:
    // Notes that the opening has finished, after the base class has done its part.
    void AfterFormOpened() override;

    // The template sets these, and those at the head of the private part.
    Handle<ZoText> TitleTextSprite, LevelTextSprite, ReasonTextSprite, InfoBorderDescriptionText,
        InfoBorderDescriptionCenterText, UnderLineScalesText, SquadHqIsFullText, ScrollLabelText, LoadingText,
        ToggleLabel;
    Handle<ZoText> StatueBonusLabel, StatueBonusCounter, StatueReclaimLabel, UnitUpgradingTimeLabel,
        UnitUpgradingTimeCounter, BuildTimeLabel, BuildTimeCounter, ExperienceTimeCounter, ExperienceCounter,
        RequiredItemsLabel;
    Handle<ZO_Btn> UpgradeButton, UnderFieldsInfoButton, CancelButton, UnitUpgradingCancelButton, ApplyHeroSkinButton,
        ApplyShipSkinButton, InventoryUpgradeInstantlyButton, InventoryUnitFinishInstantlyButton;
    Handle<Image> InventoryUpgradeInstantlyMainIcon, InventoryUpgradeInstantlyActionIcon,
        InventoryUnitFinishInstantlyMainIcon, InventoryUnitFinishInstantlyActionIcon, ModelGroupIcon;
    // ResetAll is called on these four for each new card, so a price must be set again after
    // Reset.
    Handle<UIIconValueCostCounter> UpgradeButtonCost, YesButtonCost, StatueReclaimCost,
        UnitUpgradingFinishNowButtonCost;

private:
    // Reset hides the groups up to RequiredItemsLayout. ModulesGroup is not in its lists, as
    // SetupModule switches it.
    Handle<SceneObject> UnderBordersGroup, UpgradeButtonGroup, CancelYesButtonsGroup, UnitUpgradingGroup, StatueGroup,
        ToggleGroup, ExperienceGroup, BuildTimeGroup, RequiredItemsLayout, ModulesGroup, LevelUpEffect;
    // UpgradeButtonHolder stands in for UpgradeButton when there is no Cost; SetupUpgradeButton
    // shows at most one of them.
    Handle<ViewModelHolderBase> UpgradeButtonHolder, SkinsHolder, BarrierPerksHolder, ModuleItem;
    Handle<VerticalLayoutGroup> FieldsLayout, LineScalesLayout;
    std::vector<Handle<UIFieldInfoWidget>> FieldsWidgetsPool;
    std::vector<Handle<UILineScaleWidget>> LineScaleWidgetsPool;
    Handle<UIScrollList> AvailableTechnologyScroll, LabUnitsAndPerksScroll;
    Handle<UIRenderer3D> Model;
    Handle<UICrystalsInfoPanel> CrystalsInfoPanel;
    Handle<UIDroneInfoWidget> DroneInfo;
    Handle<UIFormInfoDescriptionWidget> DescriptionWidget;
    Handle<UIRequiredItemWidget> RequiredItem;
    // Parents for content widgets that are created at run time from a class name in Setup. An
    // instance stays below its holder and is found again for a later card.
    Handle<RectTransform> InvariantContentHolder, InvariantContentUnderBordersHolder;
    Handle<ZOBtnStyle> HeroSkinApplyButonStyle, HeroSkinResetButtonStyle;
    // One style each for a price that can be paid, one that cannot, and a button that is grayed
    // out.
    Handle<ZoFontStyle> UpgradeButtonCostAvailableFontStyle, UpgradeButtonCostUnavailableFontStyle,
        UpgradeButtonCostGrayFontStyle;
    int32_t SpacingBetweenLineScaleWidgets = 4, SpacingBetweenLineScaleWidgets4Lines = 0,
            SpacingBetweenLineScaleWidgetsWithRequiredItems = 0;
    int32_t DefaultSpacingBetweenFieldInfoWidgets = 14, SpacingBetweenFieldsInfoWidgets6Fields = 10,
            SpacingBetweenFieldsInfoWidgets7Fields = 10;
    std::string ScrollsUnlockActiveGroupId, AvailableTechnologyGroupID;
    // When false, SetupModule returns at once and ModulesGroup is left as it is.
    bool supportModules = true;

    void Tell(const UIAction<>& action, Value parameter);
    void TellOfSkin(const UIAction<>& action);
    int32_t ClassId() const;
    InfoSetupData GetSetupData() const;
    // Requires a Setup; Init calls it after its null check and shares the one helper between build
    // time and value rows.
    Ref<InfoUpgradeSetupHelper> CreateHelper();
    void SubscribeToWidgets(bool on);
    void LocalizeLocalizableSpritesTexts();
    void SetupTexts();
    void SetupTitle(std::string_view heroSkinName);
    // The number behind the level text, which is hidden when this is not above 0.
    int32_t GetLevel() const;
    std::string GetLevelText() const;
    void PlaceDescription();
    void SetupTextForCancelYesButtons();
    void SetupStatue();
    void ControlBuffsCapText();
    void SetupExperienceForBuild();
    void SetupBuildTime(const InfoUpgradeSetupHelper& helper);
    void SetupUpgradeButton();
    void SetupReasonText();
    void SetupInventoryUpgradeInstantlyButton();
    void SetupUnitUpgradingInfo();
    void SetupInventoryUnitFinishUpgradeInstantlyButton();
    void SetupCrystalsInfoGroup();
    void SetupToggleItem();
    void ControlInvariantContentInfo();
    void ControlInvariantContentUnderBordersInfo();
    // Takes copies because it goes on after the caller has returned.
    Task<> SetupInvariantContentWidget(std::string type, Handle<RectTransform> holder);
    void SetupFieldsAndScaleInfoWidgets(InfoUpgradeSetupHelper& helper);
    void ResetFieldsWidgets();
    void ResetLineScaleWidget();
    UIFieldInfoWidget* GetFromPoolNotBusyFieldInfoWidget() const;
    UILineScaleWidget* GetFromPoolNotBusyLineScaleWidget() const;
    void RefreshFieldInfoWidgets(const Info::Fields& rows);
    static int32_t GetVisibleFieldsCount(const Info::Fields& rows);
    int32_t SetupSpacingBetweenFieldInfo(const Info::Fields& rows); // the count of the visible ones
    void CheckLineScaleWidgetsWidthType(const Info::Lines& bars, int32_t fieldsCount);
    void RefreshLineScaleWidgets(const Info::Lines& bars);
    void SetupUnderFieldsInfoButton();
    bool ControlRequiredItems();
    void OnInfoButtonClickedEventHandler(UILineScaleWidget& sender);
    void OnSubInfoItemClickedEventHandler(UILineScaleWidget& sender);

    // This coroutine and the next take their arguments by value, so a load in progress has its own
    // copies while the card moves on to another object.
    Task<> LoadModel(std::string code, InfoSetupData data);
    Task<bool> SetHeroSkinModelToRenderer(InfoSetupData data);
    Task<> ShowSkinModel(int32_t skinClassId);
    void SetupIcon(int32_t unitClass);
    void PlaySoundHero();
    Task<> FillSkinsScroll();
    void OnSkinsScrollPopulatedEventHandler(InfoSkinsViewModel& sender);
    void OnSkinClickedHandler(SkinnableItemViewModel& viewModel);
    void HeroSkinItemWidgetClickedEventHandler(UIHeroSkinItemWidget& sender);
    void SetupApplyHeroSkinButton(const HeroFragmentsData& data);
    void SetTextToApplyButton(std::string_view text);
    void DisableApplySkinButton();
    void PlayHeroSkinLevelUpCounterEffect(const Vector3& worldPosition);

    using Units = std::vector<Ref<UnitDetails>>;
    void UpdateScroll();
    // The filter is a plain function pointer, so it accepts a function or a lambda without
    // captures; anything it needs has to be in the UnitDetails.
    Units ListUnits(std::string_view type, const std::vector<std::string>& available,
                    bool (*belongs)(const UnitDetails&), bool allItemsInUpgradeMode = false) const;
    Units CreatePerksUnitDetailsScrollData(bool allItemsInUpgradeMode) const;
    Units CreateAuroraScrollData() const;
    Units CreateLabUnitsScrollData() const;
    Units CreateDronesLaboratoryScrollData() const;
    void UpdateLabUnitsPerksScroll(const Units& units);
    void ControlRemoveModeForAvailableTechnologyData();
    void UpdateAvailableTechnologyScroll();
    void UpdateBarrierPerksScroll();
    void ShowLoadingScrollMessage();
    void HideLoadingScrollMessage();
    void FillScroll(UIScrollList& scroll, ScrollItems items);
    void ScrollPopulated(UIScrollList& scroll);
    void UnlockIfLong(UIScrollList& scroll);
    void OnBuildingInfoButtonEventHandler(UIAvailableTechnologyWidget& item);
    void OnBarrierPerkClickedHandler(BarrierPerkItemViewModel& viewModel);
    void OnInfoBarrierPerkClickedHandler(BarrierPerkItemViewModel& viewModel);
    void ShowInfoBubble(UIAvailableTechnologyWidget& item);
    Task<> ShowInfoBubbleAsync(Handle<UIAvailableTechnologyWidget> item, CancellationToken token);

    // These four are set by Construct and not owned. They are null before that, and Init uses them
    // without a test.
    InfoUpgradeSetupHelper::Factory* _helperFactory = nullptr;
    PlayerPrefsManager* _playerPrefsManager = nullptr;
    ResourcesManager* _resourcesManager = nullptr;
    InfoUpgradeSetup* _infoUpgradeSetup = nullptr;
    // What the current card was opened with. After Init the form still replaces the research
    // record in it on updates, and empties SelectedObject on removal.
    InfoCardOptions _shown;
    Ref<InfoSkinsViewModel> _skinsViewModel;
    Ref<SetModuleViewModel> _moduleViewModel;
    // Cleared by OnEnable and Reset before a model is set up again.
    std::string lastHeroSkinPrefabCodeForRenderer;
    int32_t _modelRequest = 0; // Only the latest load may say which skin is shown.
    // Chosen when the instant upgrade button is set up and sent when it is clicked, so both speak
    // of the same action.
    InventoryAction inventoryAction{};
    // Two separate sources, so one kind of work can be cancelled without the other; removal of the
    // form cancels both.
    CancellationSource cts = CancellationSource::Create(), showInfoBubbleCts;
    bool openAnimationCompleted = false, firstSkinsScrollRefresh = true;

    // After the class and its base come the public, protected and private members, in this order.
    // An entry must stand in the list that matches its access, so moving a declaration to another
    // section means moving its entry too. The macro sits inside the class because it needs access
    // to the private members. Inputs, events and run-time state are left out; a new widget or
    // click handler that is to be reached by name has to be added.
    BOOST_DESCRIBE_CLASS(
        UIFormInfoAndUpgrade, (UIForm),
        (InfoPopup, InfoPopupPosition, FragmentsFamePopupMarker, DefaultPopupPivot, ToggleItem, ShipInfo,
         FragmentsDisplay, DescriptionUnderBordersTextSprite, CloseDialog, UpgradeButtonClicked, BackButtonClicked,
         UnderFieldsInfoButtonClicked, ReasonTextClicked, CancelButtonClicked, YesButtonClicked,
         OnUnitUpgradeFnishNowButtonClicked, OnUnitUpgradeCancelButtonClicked, ConnectedDroneClick,
         InventoryUpgradeInstantlyClicked, InventoryUnitFinishInstantlyClicked, FragmentsInfoButtonClicked,
         OnFragmentsFameClickedHandler, UpgradeHeroSkinButtonClicked, ApplyHeroSkinButtonClicked,
         HeroSkinInfoButtonClicked, OnToggleItemValueChanged, RemoveAvailableTechnologyItem, ItemInfoClicked,
         OnShipPerkItemClicked),
        (TitleTextSprite, LevelTextSprite, ReasonTextSprite, InfoBorderDescriptionText, InfoBorderDescriptionCenterText,
         UnderLineScalesText, SquadHqIsFullText, ScrollLabelText, LoadingText, ToggleLabel, StatueBonusLabel,
         StatueBonusCounter, StatueReclaimLabel, UnitUpgradingTimeLabel, UnitUpgradingTimeCounter, BuildTimeLabel,
         BuildTimeCounter, ExperienceTimeCounter, ExperienceCounter, RequiredItemsLabel, UpgradeButton,
         UnderFieldsInfoButton, CancelButton, UnitUpgradingCancelButton, ApplyHeroSkinButton, ApplyShipSkinButton,
         InventoryUpgradeInstantlyButton, InventoryUnitFinishInstantlyButton, InventoryUpgradeInstantlyMainIcon,
         InventoryUpgradeInstantlyActionIcon, InventoryUnitFinishInstantlyMainIcon,
         InventoryUnitFinishInstantlyActionIcon, ModelGroupIcon, UpgradeButtonCost, YesButtonCost, StatueReclaimCost,
         UnitUpgradingFinishNowButtonCost),
        (UnderBordersGroup, UpgradeButtonGroup, CancelYesButtonsGroup, UnitUpgradingGroup, StatueGroup, ToggleGroup,
         ExperienceGroup, BuildTimeGroup, RequiredItemsLayout, ModulesGroup, LevelUpEffect, UpgradeButtonHolder,
         SkinsHolder, BarrierPerksHolder, ModuleItem, FieldsLayout, LineScalesLayout, FieldsWidgetsPool,
         LineScaleWidgetsPool, AvailableTechnologyScroll, LabUnitsAndPerksScroll, Model, CrystalsInfoPanel, DroneInfo,
         DescriptionWidget, RequiredItem, InvariantContentHolder, InvariantContentUnderBordersHolder,
         HeroSkinApplyButonStyle, HeroSkinResetButtonStyle, UpgradeButtonCostAvailableFontStyle,
         UpgradeButtonCostUnavailableFontStyle, UpgradeButtonCostGrayFontStyle, SpacingBetweenLineScaleWidgets,
         SpacingBetweenLineScaleWidgets4Lines, SpacingBetweenLineScaleWidgetsWithRequiredItems,
         DefaultSpacingBetweenFieldInfoWidgets, SpacingBetweenFieldsInfoWidgets6Fields,
         SpacingBetweenFieldsInfoWidgets7Fields, ScrollsUnlockActiveGroupId, AvailableTechnologyGroupID,
         supportModules))
};

} // namespace orvanta
