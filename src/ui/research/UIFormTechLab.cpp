/*
 * Runs the statue laboratory form as four states: Start, StatueChosen, InProcess and Finished.
 * SetFormState is the centre: it swaps control groups, clears the changing texts and redraws the
 * selected statue, after which the owner writes times, prices and errors through the Update
 * methods. In Start, the four kind buttons choose a content type, the owner answers with a statue
 * list, and the list is shown once its icons have loaded. Clicking a statue stores it as the
 * selection that the later states and actions use.
 */
#include "ui/research/UIFormTechLab.h"

#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "config/texts/FormTechLabConstants.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/Layout.h"
#include "localisation/L10N.h"
#include "model/world/ShopCategory.h"
#include "platform/account/UserInfo.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/research/UICrystalsInfoPanel.h"
#include "ui/research/UIStatueWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/shop/ShopItemIconCollection.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using namespace objects;
using namespace GlobalConstants;
using Texts = FormTechLabConstants;

static const Registered<UIFormTechLab> registered;

void UIFormTechLab::OnEnable() {
    UIForm::OnEnable();
    LoadingText->SetText(DialogStrings::Loading);
    ResearchReasonText->SetText(Texts::ResearchReasonText);
    DeployLabel->SetText(Texts::DeployToGetBonusText);
    ReclaimLabel->SetText(Texts::ReclaimToReceiveText);
    BackButton->SetText(ShopStrings::BackText);
    DeployButton->SetText(FormSelectedObjectConstants::ButtonTextDeploy);
    ReclaimButton->SetText(FormSelectedObjectConstants::Reclaim);
    // Only a state that was never set is started here, so a form that is switched off and on keeps
    // its state and selection.
    if (!_formState) SetFormState(State::Start);
    LayTypeButtons();
}

void UIFormTechLab::OnDisable() {
    // The handler must not stay subscribed while the form is off. The list is tested first because
    // it may already be gone.
    if (StatueList) StatueList->ScrollPopulated.Remove(this, &UIFormTechLab::OnScrollPopulated);
    UIForm::OnDisable();
}

// ---- The four states

void UIFormTechLab::SetFormState(State state) {
    using enum State;
    // The state is stored first and the controls follow from it. Values written by the Update
    // methods belong after this call, since it clears the time, info, error and bottom texts.
    _formState = state;
    // Going back to Start drops the selection, so the title below falls back to the general one
    // and no model is loaded.
    if (state == Start) SelectedStatueItem = nullptr;
    // These are the two states with a price, so they share a control group and the create or
    // finish button.
    const bool hasPrice = state == StatueChosen || state == InProcess;
    // Everything is switched off first so that no group of the former state stays on.
    // StatueChosen, for example, then gets the common not-start group and the priced group.
    DisableAllLogicalGroups();
    EnableLogicalGroup(state == Start ? StartStateGroupId : NotStartStateGroupId);
    if (state != Start) EnableLogicalGroup(hasPrice ? StatueChosenOrInProcessStateGroupId : FinishedStateGroupId);
    SetShown(BackButton, state == StatueChosen);
    SetShown(ResearchReasonText, state == InProcess);
    SetShown(ActionInfoText, state == InProcess);
    SetShown(CrystalsPanel, state != Finished);
    SetShown(CreateFinishButton, hasPrice);
    // The bottom text starts hidden in every state; ShowBuffCap brings it back when there is a cap
    // to show.
    SetShown(FinishedBottomText, false);

    for (const auto& text : {TimeText, InfoText, ErrorText, FinishedBottomText}) text->SetText("");
    ActionInfoText->SetText(state == InProcess ? Texts::FinishSculptingText : std::string());
    TimeTitleText->SetText(state == StatueChosen ? Texts::TimeCounterTotalTimeTitleText
                           : state == InProcess  ? Texts::ResearchTimeEstimateLabelText
                                                 : std::string());
    TitleText->SetText(Texts::TitleText);
    if (SelectedStatueItem) {
        const IntKey code(SelectedStatueItem->ItemCode);
        TitleText->SetText(
            L10N::GetLocalizedL10NInfoClassIdOrCode("", code, GlobalConstants::ItemsNamesLocalizationPrefix));
        UpdateInfoText(L10N::GetLocalizedL10NInfoClassIdOrCode("", code, ""));
        // The load runs on without being awaited, so the texts appear at once and the model
        // follows.
        ShowModel(SelectedStatueItem->ItemCode).Forget();
        if (state == Finished) ShowBuffCap();
    }
    UpdateCrystallCounters();
}

// A code without a config item loads nothing. A missing "asset_version" counts as "1".
Task<> UIFormTechLab::ShowModel(int32_t code) {
    const Dictionary* item = ItemOf(code);
    if (!item) co_return;
    co_await FormUtility::SetModelToRenderer(
        Model, nullptr, /*in_isUnit=*/false, std::to_string(code), std::to_string(IntIn(item, "class_id")),
        TextIn(item, "asset_version", "1"), TextIn(item, "builder_suffix"), DestroyToken());
    // Model is tested again after the wait because it may be gone by then. Stopping the animation
    // makes the statue stand still.
    if (auto* animation = Model ? ComponentBelow<Animation>(Model->ObjectToRender()) : nullptr) animation->Stop();
}

void UIFormTechLab::ShowBuffCap() {
    // This needs a selected statue, which SetFormState checks before the call.
    const std::optional<int32_t> cap = DictionaryUtils::GetIntOrNull(ItemOf(SelectedStatueItem->BuffCode), "buff_cap");
    if (ConfigConstants::buffs_cap != 1 || !cap) return;
    // The second number is twice the cap, so a cap of 30 puts 30 and 60 in the text. The product
    // is taken in 64 bits so that a large cap can't overflow.
    FinishedBottomText->SetText(
        FormatOrAsIs(FormBuildingUpgradeConstants::MaxAllStatuesEffect, *cap, int64_t{2} * *cap));
    SetShown(FinishedBottomText, true);
}

void UIFormTechLab::BackButtonClicked() {
    // The callback runs before the state changes, so its listeners can still read the selected
    // statue.
    InvokeUIAction(BackClickedCallback);
    SetFormState(State::Start);
}

void UIFormTechLab::StatueItemClicked(const Value& sender) {
    const auto* widget = FormUtility::FindParentObject<UIStatueWidget>(sender.AsObject<Component>());
    // A click that does not belong to a statue widget leaves the state and selection as they are.
    if (!widget) return;
    SelectedStatueItem = As<StatueItemData>(widget->ScrollItemData);
    // The state changes before the event is raised, so what the listeners write, such as a time or
    // price, isn't cleared again.
    SetFormState(State::StatueChosen);
    InvokeUIAction(OnStatueItemClickedEvent, SelectedStatueItem.get());
}

void UIFormTechLab::CreateFinishButtonClicked() {
    // One button serves two states: it creates in StatueChosen and finishes in InProcess. In Start
    // and Finished a click does nothing.
    if (FormState() == State::StatueChosen)
        return InvokeUIAction(CreateStatueButtonClickedEvent, SelectedStatueItem.get());
    if (FormState() == State::InProcess) InvokeUIAction(FinishStatueButtonClickedEvent);
}

// ---- The four kinds, and their statues

std::array<UIFormTechLab::Kind, 4> UIFormTechLab::Kinds() const {
    using enum StatueType;
    using enum CrystalType;
    // The table ties each statue type to its button, crystal icon, name and reason text, so layout
    // and click handling read the same rows. It is built anew on each call from the current
    // handles, and a new kind also needs the array size raised.
    return {{{Entity, EntityButton.Get(), entity_fr, Texts::EnityButtonText, Texts::EnityStatuesReasonText},
             {Shadow, ShadowButton.Get(), shadow_fr, Texts::ShadowButtonText, Texts::ShadowStatuesReasonText},
             {Spirit, SpiritButton.Get(), spirit_fr, Texts::SpiritButtonText, Texts::SpiritStatuesReasonText},
             {Impulse, ImpulseButton.Get(), impulse_fr, Texts::ImpulseButtonText, Texts::ImpulseStatuesReasonText}}};
}

void UIFormTechLab::SetSelectedContentType(StatueType type) {
    _selectedContentType = type;
    LayTypeButtons();
    // The buttons are laid out before the event, so they already show the new choice while
    // listeners fetch its statues.
    InvokeUIAction(OnStartStateContentTypeChangedEvent);
}

void UIFormTechLab::LayTypeButtons() {
    for (const Kind& kind : Kinds()) {
        const bool isSelected = kind.Type == _selectedContentType;
        // The selected button can't be pressed, which keeps the player from choosing the same kind
        // twice.
        kind.Button->SetInteractable(!isSelected);
        // Inactive children are searched too, so a hidden label is still found. Each button needs
        // such a label below it, because the result is used without a test.
        auto* label = kind.Button->GetSceneObject().GetComponentBelow<UIIconValueCostCounter>(Search::WithInactive);
        label->SetupTextAndIcon(kind.Name, kind.Crystal, isSelected ? TypeSelectedStyle : TypeStyle,
                                /*iconFromRight=*/false, TextAnchor::MiddleCenter);
        if (isSelected) StatueReasonText->SetText(kind.Reason);
    }
}

void UIFormTechLab::ContentButtonClicked(const Value& sender) {
    // The sender is compared with the buttons themselves, so it must be the button and not a child
    // of it. A sender that matches none changes nothing.
    for (const Kind& kind : Kinds())
        if (kind.Button == sender.AsObject<ZO_Btn>()) return SetSelectedContentType(kind.Type);
}

void UIFormTechLab::UpdateStatueScroll(std::vector<Ref<StatueItemData>> data) {
    // A new token is taken before the empty test, so an empty list also goes through the restart
    // and not just one with statues.
    const CancellationToken token = _fill.Restart({DestroyToken()});
    SetShown(LoadingText, !data.empty());
    if (data.empty()) return StatueList->Clear();
    // Removing before adding keeps one subscription when a second list arrives before the first
    // has been populated.
    StatueList->ScrollPopulated.Remove(this, &UIFormTechLab::OnScrollPopulated);
    StatueList->ScrollPopulated.Add(this, &UIFormTechLab::OnScrollPopulated);
    FillList(std::move(data), token).Forget();
}

// The data is taken by value so that the coroutine owns it across its waits. The list stays hidden
// until the icons are in place.
Task<> UIFormTechLab::FillList(std::vector<Ref<StatueItemData>> data, CancellationToken token) {
    SetShown(StatueList, false);
    for (const Ref<StatueItemData>& statue : data) {
        // An entry with a code below 1 gets no icon but stays in the data and so still reaches the
        // list.
        if (statue->ItemCode < 1) continue;
        // Icons load one after another, each wait finishing before the next begins, so the list
        // appears only after the last one.
        statue->ItemObject = co_await Holder::ShopItemIconCollection->LoadAsync(std::to_string(statue->ItemCode),
                                                                                ShopCategory::Army, "1", token);
        // A cancelled fill stops without showing the list, so old data can't overwrite what a
        // newer call displays.
        if (token.IsCancelled()) co_return;
    }
    SetShown(StatueList, true);
    // The range is copied into a new list because the scroll list takes its own item type, not
    // StatueItemData.
    StatueList->Refresh({data.begin(), data.end()});
}

void UIFormTechLab::OnScrollPopulated(UIScrollList& list) {
    // The handler removes itself, so it runs once per fill. LoadingText is hidden here, not in
    // FillList, so it stays until the widgets exist.
    list.ScrollPopulated.Remove(this, &UIFormTechLab::OnScrollPopulated);
    SetShown(LoadingText, false);
    // A list that fits into its view is locked against scrolling, and a longer one is unlocked
    // again in case the last was short.
    if (list.ContentSizeLessThenScrollSize())
        list.Lock();
    else
        list.Unlock();
}

// ---- What the tool writes

void UIFormTechLab::UpdateStatuePlacedCounters(int32_t count, int32_t max) {
    CrystalsPanel->UpdateStatuePlacedCounters(count, max);
}

void UIFormTechLab::UpdateCrystallCounters() {
    // The counts come from the shared user, so this must be called again after the player's
    // crystals change.
    CrystalsPanel->UpdateCrystallCounters(*Holder::UserInfo);
}

void UIFormTechLab::UpdateStatueBuildingTimeCounter(int32_t seconds) {
    TimeText->SetText(FormUtility::FormatSecondsWithoutZeros(seconds, /*returnThree=*/true, /*shortTimeNames=*/false));
}

void UIFormTechLab::UpdateFinishNowButton(const Ref<CostValueType>& cost) {
    // The grey look is cleared because the same button may still have it from
    // UpdateCreateFinishButton. The price style alone tells whether the player can pay, and the
    // cost must not be null.
    UIExtentions::SetGrayScale(CreateFinishButton.Get(), false);
    CreateFinishCounter->SetupCost(cost, cost->Enough() ? CostStyle : CostUnavailableStyle, /*iconFromRight=*/true,
                                   TextAnchor::MiddleCenter);
}

void UIFormTechLab::UpdateCreateFinishButton(const Ref<CrystalCost>& cost, bool grayScales) {
    // Here the caller decides about the grey look, and the price and button follow that one flag
    // so they can't disagree.
    CreateFinishCounter->SetupCost(cost, grayScales ? CostGreyStyle : CostStyle, /*iconFromRight=*/true,
                                   TextAnchor::MiddleCenter);
    UIExtentions::SetGrayScale(CreateFinishButton.Get(), grayScales);
}

void UIFormTechLab::UpdateDeployToGetBonusCounter(std::string_view description) {
    DeployBonusText->SetText(description);
}

void UIFormTechLab::UpdateReclaimToReceiveBonusCounter(const Ref<CrystalCost>& value) {
    ReclaimCounter->SetupCost(value, {}, /*iconFromRight=*/true, TextAnchor::MiddleLeft);
}

void UIFormTechLab::SetEnableToDeployButton(bool enabled) {
    // Only the look changes: the button isn't made uninteractable, unlike the reclaim button
    // below.
    UIExtentions::SetGrayScale(DeployButton.Get(), !enabled);
    DeployLabel->SetZoFontStyle(enabled ? LabelStyle : LabelDisabledStyle);
    DeployButton->ForceRefresh();
}

void UIFormTechLab::SetEnableToReclaimButton(bool enabled) {
    // Reclaim is really switched off, so it needs no grey scale call here; the label style follows
    // the same flag.
    ReclaimButton->SetInteractable(enabled);
    ReclaimLabel->SetZoFontStyle(enabled ? LabelStyle : LabelDisabledStyle);
    ReclaimButton->ForceRefresh();
}

void UIFormTechLab::UpdateErrorTextCounter(std::string_view text) {
    // The text stays until it is replaced or the next SetFormState clears it.
    ErrorText->SetText(text);
}

void UIFormTechLab::UpdateInfoText(std::string_view value) {
    // SetFormState uses this too, for the statue's description, so a text written here lasts until
    // the state changes.
    InfoText->SetText(value);
}

} // namespace orvanta
