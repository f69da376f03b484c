/*
 * Declares a form that shows units and a price and reports the player's answer as events. The
 * owner calls SetupForm with a mode, texts, costs and units, and listens to the three click
 * events; the form itself neither pays nor orders. Its handles must be filled before SetupForm,
 * which uses most of them unchecked.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "model/world/CostValueType.h"
#include "sync/records/DeployedUnits.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class SceneObject;
class UIIconValueCostCounter;
class UIScrollList;
class UISmoothTextCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIFormReinforceConfirmation : public UIForm { // It lists what a reinforcement orders, and asks for its price.
public:
    // The mode decides where the price goes. ScrollOneCostButton puts a single cost on the
    // reinforce button and the button's text in ReinforceWord; the other two put the text on the
    // button and the costs in Counters, and only ScrollCostCounterTwoTextButtons adds
    // ChangeButton.
    enum class Mode : int32_t {
        ScrollCostCounterOneTextButton = 0,
        ScrollCostCounterTwoTextButtons = 1,
        ScrollOneCostButton = 2
    };
    using Costs = OrderedMap<ResourceType, Ref<CostValueType>>;

    UIAction<> OnChangeClickedEvent, OnReinforceClickedEvent, OnCloseClickedEvent;

    Handle<ZO_Btn> ReinforceButton, ChangeButton;
    Handle<ZoText> TitleText, LoadingText, ReinforceWord;
    Handle<UIIconValueCostCounter> ReinforceButtonCounter;
    Handle<SceneObject> CountersGroup, ScrollButtonsGroup;
    // Its size limits how many costs can be shown at once.
    std::vector<Handle<UISmoothTextCounter>> Counters;
    Handle<UIScrollList> UnitsList;
    Handle<CanvasGroup> CountersLayout;
    Handle<ZoFontStyle> CostAvailableStyle, WhiteButtonTextStyle, CostUnavailableStyle;
    std::string OverlaysGroupId;

    void OnEnable() override;
    void OnDisable() override;
    void SetupForm(Mode formMode, std::string_view title, std::string_view reinforceButtonText,
                   const Costs& reinforceCost, std::vector<Ref<DeployedUnits>> scrollData, bool changeButtonIsGray);

    void ReinforceButtonClicked() { InvokeUIAction(OnReinforceClickedEvent); }
    void ChangeButtonClicked() { InvokeUIAction(OnChangeClickedEvent); }
    void CloseClicked() { InvokeUIAction(OnCloseClickedEvent); }

protected:
    void AfterFormOpened() override;

private:
    const Handle<ZoFontStyle>& StyleFor(bool canPay) const {
        return canPay ? CostAvailableStyle : CostUnavailableStyle;
    }
    void ResetButtons();
    bool ShowCounters(const std::vector<Ref<CostValueType>>& costs); // true when he can pay all that show
    void ShowChangeButton(bool isGray);
    void ShowUnits(std::vector<Ref<DeployedUnits>> units);
    void OnScrollPopulated(UIScrollList& list);

    // True from a refresh with units until the list reports that it is populated; an empty list
    // sets it to false at once.
    bool _refreshing = false;
    // Boost.Describe sees just the members named here, so a new handle or click method must be
    // added to be found by name.
    BOOST_DESCRIBE_CLASS(UIFormReinforceConfirmation, (UIForm),
                         (ReinforceButton, ChangeButton, TitleText, LoadingText, ReinforceWord, ReinforceButtonCounter,
                          CountersGroup, ScrollButtonsGroup, Counters, UnitsList, CountersLayout, CostAvailableStyle,
                          WhiteButtonTextStyle, CostUnavailableStyle, OverlaysGroupId, ReinforceButtonClicked,
                          ChangeButtonClicked, CloseClicked),
                         (), ())
};

} // namespace orvanta
