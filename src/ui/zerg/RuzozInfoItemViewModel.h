/*
 * Declares what the view of a zerg's card binds to and what it calls. Data flows from the
 * InfoItemData through the refresh methods into the properties; presses flow back through the
 * handlers, which do no game work and only pass an event on to whoever subscribed. The description
 * at the end of the view model lists the properties and handlers by name, while the events and the
 * build button's handle stay out of it. A trailing holder type gives the view model something to
 * be registered under.
 */
#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/infolines/InfoLineViews.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/mvvm/views/ModelViews.h"
#include "ui/widgets/LevelIndicator.h"
#include "ui/widgets/UIButtonModel.h"
#include "ui/zerg/InfoItemData.h"

namespace orvanta {

// Forward declarations are enough, since the helper appears only as a return type and the buff
// data only as a pointer.
class InfoUpgradeSetupHelper;
struct ZergBuffData;

// The card of a zerg: in a window of its own, or beside its cell in the ziggurat.
class RuzozInfoItemViewModel : public ViewModel<Ref<InfoItemData>> {
public:
    // Needs no model: it only sets up the callback that receives the build button's Transform.
    RuzozInfoItemViewModel();
    ~RuzozInfoItemViewModel() override;

    // Each of these is raised with the card itself as sender, so a subscriber can tell which card
    // was pressed.
    UIAction<> OnUpgradeEvent, OnCancelUpgradingUnitEvent, OnInstantlyFinishUpgradeUnitEvent,
        OnInstantlyUpgradeUnitEvent, OnFinishNowUpgradeUnitEvent, OnBuildUnitEvent, OnDeleteUnitEvent, OnCloseEvent,
        OnConsumeInBattleInfoEvent;
    // Unlike the other events it carries the pressed button's rectangle and not the card.
    UIAction<RectTransform*> OnInfoEvent; // the button

    // Both are false while an evolution runs, as that is a third mode.
    Property<bool> IsInfoMode, IsUpgradeMode;
    Property<std::string> ItemName, ItemDescription, ItemType;
    Property<LevelIndicatorData> Level;
    // This and the alpha are written by SetupAndShowModel3D alone.
    Property<InfoCardModel> ModelSetupData;
    Property<AlphaInstantly> ModelAlpha;
    // The card's own methods never write it; it is public for the code that uses the card.
    InfoPopup ShowHideInfoPopup;

    // Rows
    ViewModelList<LineScaleDataViewModel> LineScaleItems;
    // The third list is the other two joined, values before abilities, with the same row objects
    // in both places.
    ScrollItemDataViewList<FieldInfoDataViewModel> FieldInfoScrollItems, ZergUniqueAbilitiesScrollItems,
        FieldInfoWithUniqueAbilitiesScrollItems;
    Property<std::string> UniqueAbilitiesLabel;
    // True exactly when the last refresh of the rows found at least one ability.
    Property<bool> HasUniqueFieldInfoItems;

    // An upgrade, and one that runs
    Property<Ref<UIButtonViewModel>> UpgradeButton;
    // Both are written only in the Upgrade mode.
    Property<std::string> BuildTimeStr, ExperienceStr;
    Property<bool> UpgradeTimeExpCountersIsVisible, UpgradeButtonsLayoutIsVisible, UnitUpgradingGroupIsActive;
    Property<std::string> UnitUpgradingTimeLabel, UnitUpgradingTimeText, UnitUpgradingCancelButtonText;
    // Set only when the model carries the data of a running evolution.
    Property<Ref<CostValueType>> UnitUpgradingFinishNowCost;
    // These do for an item of the inventory what else takes time.
    Property<bool> UpgradeUnitInstantlyForInventoryButtonVisible, FinishUpgradeUnitForInventoryButtonVisible;
    // They are written only when the matching flag above turns true, so a view has to look at the
    // flag first.
    Property<std::string> UpgradeUnitInstantlyForInventoryButtonText, UpgradeUnitInstantlyForInventoryMainIconId,
        UpgradeUnitInstantlyForInventoryActionIconId, FinishUpgradeUnitForInventoryButtonText,
        FinishUpgradeUnitForInventoryMainIconId, FinishUpgradeUnitForInventoryActionIconId;

    // In the ziggurat
    Property<std::string> ConsumesInBattleLabel, ConsumesInBattleCost, BuildUnitButtonText, DeleteButtonText,
        HousingInfoTitleText, HousingFromText, HousingSpaceAvailableCounter, HousingSpaceLimitCounter,
        ZergUnitExpProgressCounter;
    // Written only while the build button is shown.
    Property<Ref<CostValueType>> BuildUnitCost;
    // CanFeedZerg is refreshed only while HousingInfoIsVisible is true and means nothing
    // otherwise.
    Property<bool> BuildUnitButtonIsVisible, DeleteButtonIsVisible, HousingInfoIsVisible, CanFeedZerg,
        ZergUnitExpProgressIsVisible;
    // A share from 0 to 1, written only while experience is lacking.
    Property<float> ZergUnitExpProgress;
    Property<Callback<void(Transform*)>> TransformBuildButtonGetter;
    // Empty until the view has called the getter above.
    Handle<Transform> TransformBuildButton;

    // Fills the whole card except its 3D model, and does nothing without a model that has a setup.
    void UpdateStaticData() override;
    void SetupAndShowModel3D(bool showInstantly);
    // Requires a model, as it reads it without a check.
    void RefreshZergHousingInfo();
    // The flag goes on to the bars and the helper; context may be null, which is what a full
    // update passes.
    void RefreshParameters(bool setupZergBuffParamsInstantly, ZergBuffData* context);
    // Requires a model; call it again whenever UpgradingUnitInfo is replaced.
    void RefreshUnitUpgradingInfo();
    // Does nothing without a model, and can be called alone after a cell's content has changed.
    void RefreshBuildUnitButton();

    // The handlers are listed in the description below, so a rename has to be made in both places.
    void OnUpgradeButtonClickedHandler() { Raise(OnUpgradeEvent); }
    void OnCancelUpgradingUnitClickedHandler() { Raise(OnCancelUpgradingUnitEvent); }
    void OnInstantlyFinishUpgradeUnitClickedHandler() { Raise(OnInstantlyFinishUpgradeUnitEvent); }
    void OnInstantlyUpgradeUnitClickedHandler() { Raise(OnInstantlyUpgradeUnitEvent); }
    void OnFinishNowUpgradeUnitClickedHandler() { Raise(OnFinishNowUpgradeUnitEvent); }
    void OnBuildUnitClickedHandler() { Raise(OnBuildUnitEvent); }
    void OnDeleteUnitClickedHandler() { Raise(OnDeleteUnitEvent); }
    void OnCloseClickedHandler() { Raise(OnCloseEvent); }
    void OnConsumeInBattleInfoClickedHandler() { Raise(OnConsumeInBattleInfoEvent); }
    // The view hands over its button as a Value, which is turned into the target rectangle for a
    // popup.
    void OnInfoClickedHandler(const Value& button) { OnInfoEvent.ActionReference()(InfoPopup::TargetOf(button)); }

private:
    // The common path of the plain events: it wraps the card as the sender and invokes the
    // subscribers.
    void Raise(const UIAction<>& event) { event.ActionReference()(UIEventArgs(this)); }
    Ref<InfoUpgradeSetupHelper> MakeHelper() const;
    void ShowUpgrade();
    void ShowInventoryButtons();
    void ShowConsumption();
    void ShowExperience();

    // Reflection sees only the names listed here, so a new property or handler has to be added for
    // a view to find it.
    BOOST_DESCRIBE_CLASS(RuzozInfoItemViewModel, (),
                         (IsInfoMode, IsUpgradeMode, ItemName, ItemDescription, ItemType, Level, ModelSetupData,
                          ModelAlpha, ShowHideInfoPopup, LineScaleItems, FieldInfoScrollItems,
                          ZergUniqueAbilitiesScrollItems, FieldInfoWithUniqueAbilitiesScrollItems, UniqueAbilitiesLabel,
                          HasUniqueFieldInfoItems, UpgradeButton, BuildTimeStr, ExperienceStr,
                          UpgradeTimeExpCountersIsVisible, UpgradeButtonsLayoutIsVisible, UnitUpgradingGroupIsActive,
                          UnitUpgradingTimeLabel, UnitUpgradingTimeText, UnitUpgradingCancelButtonText,
                          UnitUpgradingFinishNowCost, UpgradeUnitInstantlyForInventoryButtonVisible,
                          FinishUpgradeUnitForInventoryButtonVisible, UpgradeUnitInstantlyForInventoryButtonText,
                          UpgradeUnitInstantlyForInventoryMainIconId, UpgradeUnitInstantlyForInventoryActionIconId,
                          FinishUpgradeUnitForInventoryButtonText, FinishUpgradeUnitForInventoryMainIconId,
                          FinishUpgradeUnitForInventoryActionIconId, ConsumesInBattleLabel, ConsumesInBattleCost,
                          BuildUnitButtonText, DeleteButtonText, HousingInfoTitleText, HousingFromText,
                          HousingSpaceAvailableCounter, HousingSpaceLimitCounter, ZergUnitExpProgressCounter,
                          BuildUnitCost, BuildUnitButtonIsVisible, DeleteButtonIsVisible, HousingInfoIsVisible,
                          CanFeedZerg, ZergUnitExpProgressIsVisible, ZergUnitExpProgress, TransformBuildButtonGetter,
                          OnUpgradeButtonClickedHandler, OnCancelUpgradingUnitClickedHandler,
                          OnInstantlyFinishUpgradeUnitClickedHandler, OnInstantlyUpgradeUnitClickedHandler,
                          OnFinishNowUpgradeUnitClickedHandler, OnBuildUnitClickedHandler, OnDeleteUnitClickedHandler,
                          OnCloseClickedHandler, OnConsumeInBattleInfoClickedHandler, OnInfoClickedHandler),
                         (), ())
};

// An empty type of its own, which lets the template's instance be registered; the description
// names the non-template base.
class RuzozInfoItemViewViewModelHolder : public ViewModelHolder<RuzozInfoItemViewModel> {
    BOOST_DESCRIBE_CLASS(RuzozInfoItemViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
