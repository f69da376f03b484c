/*
 * Keeps the tech lab screen's state, the selected statue type and the selected item, and hands
 * button presses out as UI actions for others to act on. Closing, deploying and reclaiming do no
 * more here than raise their action. Whoever drives the form sets SelectedStatueItem before
 * calling SetFormState, since the change of state reads it. The Update and SetEnable methods take
 * the single values to show, such as times, costs and whether a button can be used.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/army/StatueItemData.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "model/world/CrystalType.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class UICrystalsInfoPanel;
class UIIconValueCostCounter;
class UIRenderer3D;
class UIScrollList;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIFormTechLab : public UIForm { // Here a statue is chosen, sculpted, and then placed or given back.
public:
    enum class State : int32_t { Start = 0, StatueChosen = 1, InProcess = 2, Finished = 3 };

    UIAction<> OnCloseEvent, BackClickedCallback, OnStartStateContentTypeChangedEvent, FinishStatueButtonClickedEvent,
        DeployStatueButtonClickedEvent, ReclaimStatueButtonClickedEvent;
    // These two carry a raw pointer, so a listener that keeps the item beyond the call needs a Ref
    // of its own.
    UIAction<StatueItemData*> OnStatueItemClickedEvent, CreateStatueButtonClickedEvent;
    Ref<StatueItemData> SelectedStatueItem; // The next change of state shows it.

    Handle<ZoText> TitleText, TimeTitleText, TimeText, ActionInfoText, InfoText, ResearchReasonText, ErrorText,
        FinishedBottomText, StatueReasonText, LoadingText, DeployLabel, ReclaimLabel, DeployBonusText;
    Handle<ZO_Btn> BackButton, EntityButton, ShadowButton, SpiritButton, ImpulseButton, CreateFinishButton,
        DeployButton, ReclaimButton;
    Handle<UIIconValueCostCounter> CreateFinishCounter, ReclaimCounter;
    Handle<UICrystalsInfoPanel> CrystalsPanel;
    Handle<UIScrollList> StatueList;
    Handle<UIRenderer3D> Model;
    Handle<ZoFontStyle> CostStyle, CostUnavailableStyle, CostGreyStyle, LabelStyle, LabelDisabledStyle, TypeStyle,
        TypeSelectedStyle;
    std::string StartStateGroupId, NotStartStateGroupId, StatueChosenOrInProcessStateGroupId, FinishedStateGroupId;

    void OnEnable() override;
    void OnDisable() override;
    // A form that has not been given a state reads as Start here, so a caller cannot tell the two
    // apart; only the optional itself can.
    State FormState() const { return _formState.value_or(State::Start); }
    void SetFormState(State state);
    StatueType SelectedContentType() const { return _selectedContentType; }
    void SetSelectedContentType(StatueType type);

    void UpdateStatueScroll(std::vector<Ref<StatueItemData>> data);
    void UpdateStatuePlacedCounters(int32_t count, int32_t max);
    void UpdateStatueBuildingTimeCounter(int32_t seconds);
    void UpdateFinishNowButton(const Ref<CostValueType>& cost);
    void UpdateCreateFinishButton(const Ref<CrystalCost>& cost, bool grayScales);
    void UpdateDeployToGetBonusCounter(std::string_view description);
    void UpdateReclaimToReceiveBonusCounter(const Ref<CrystalCost>& value);
    void SetEnableToDeployButton(bool enabled);
    void SetEnableToReclaimButton(bool enabled);
    void UpdateErrorTextCounter(std::string_view text);
    void UpdateInfoText(std::string_view value);
    void UpdateCrystallCounters();

    void CloseButtonClicked() { InvokeUIAction(OnCloseEvent); }
    void BackButtonClicked();
    // The sender comes as a general Value, so the handler has to work out from it which button was
    // pressed.
    void ContentButtonClicked(const Value& sender);
    void StatueItemClicked(const Value& sender);
    void CreateFinishButtonClicked();
    void DeployStatueButtonClicked() { InvokeUIAction(DeployStatueButtonClickedEvent); }
    void ReclaimStatueButtonClicked() { InvokeUIAction(ReclaimStatueButtonClickedEvent); }

private:
    // One row for each statue type, tying its button to its crystal and texts. Button does not own
    // the control, so a row must not outlive the form's widgets.
    struct Kind {
        StatueType Type;
        ZO_Btn* Button;
        CrystalType Crystal;
        std::string Name, Reason;
    };

    // The rows are returned by value, so their strings belong to the caller. The size is part of
    // the type: a fifth statue type needs a new size here as well as a new row.
    std::array<Kind, 4> Kinds() const;
    void LayTypeButtons();
    void ShowBuffCap();
    Task<> ShowModel(int32_t code);
    // The list is taken by value because a coroutine that kept a reference could outlive the
    // caller's vector at its first suspension.
    Task<> FillList(std::vector<Ref<StatueItemData>> data, CancellationToken token);
    void OnScrollPopulated(UIScrollList& list);

    // Empty means that no state has been set yet, which is not the same as being in Start.
    std::optional<State> _formState;
    StatueType _selectedContentType = StatueType::Entity;
    RunSlot _fill;
    // Only the members named here can be found by name through the description. The actions,
    // SelectedStatueItem and the private fields are left out, so they are reached from code alone.
    // A renamed member has to be renamed here too, or the build fails.
    BOOST_DESCRIBE_CLASS(UIFormTechLab, (UIForm),
                         (TitleText, TimeTitleText, TimeText, ActionInfoText, InfoText, ResearchReasonText, ErrorText,
                          FinishedBottomText, StatueReasonText, LoadingText, DeployLabel, ReclaimLabel, DeployBonusText,
                          BackButton, EntityButton, ShadowButton, SpiritButton, ImpulseButton, CreateFinishButton,
                          DeployButton, ReclaimButton, CreateFinishCounter, ReclaimCounter, CrystalsPanel, StatueList,
                          Model, CostStyle, CostUnavailableStyle, CostGreyStyle, LabelStyle, LabelDisabledStyle,
                          TypeStyle, TypeSelectedStyle, StartStateGroupId, NotStartStateGroupId,
                          StatueChosenOrInProcessStateGroupId, FinishedStateGroupId, CloseButtonClicked,
                          BackButtonClicked, ContentButtonClicked, StatueItemClicked, CreateFinishButtonClicked,
                          DeployStatueButtonClicked, ReclaimStatueButtonClicked),
                         (), ())
};

} // namespace orvanta
