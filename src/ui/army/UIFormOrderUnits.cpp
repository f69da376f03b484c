/*
 * Draws the factory screen from values written into the form beforehand, and turns clicks and
 * swipes into events. UpdateWidgets redraws the training panel and the unit decks, while
 * UpdateQueueIcons fills the queue with widgets that InitOrderQueue has taken from a shared pool.
 * A unit class waits in _classesToAnimate until a queue item shows it, and then its animation
 * starts. A factory switch runs from SwitchFactory to SwipeEndHandler, and further swipes are
 * ignored in between.
 */
#include "ui/army/UIFormOrderUnits.h"

#include "app/managers/MessagesManager.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/FactoryStrings.h"
#include "config/texts/FormOrderUnitsConstants.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"
#include "features/army/AllUnits.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "ui/army/OrderUnitsAnimationsController.h"
#include "ui/army/UIDeckOrderUnitsWidget.h"
#include "ui/army/UIOrderUnitsItemWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIDeck.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormOrderUnitsConstants;

static const Registered<UIFormOrderUnits> registered;

// This has to run before OnEnable, which already asks the model about the tutorial. Only the
// addresses are kept, so both objects must outlive their use by the form.
void UIFormOrderUnits::Construct(ConfigQueryHelpers& config, LibModel& libModel) {
    _config = &config;
    _libModel = &libModel;
}

void UIFormOrderUnits::OnEnable() {
    UIForm::OnEnable();
    ShowScrollArrows();
    SetShown(SwitchFactoriesButtonsLayout, _libModel->TutorialCompleted());
    SpaceportText->SetText(Texts::ShowSpaceportText);
    SpaceportButtonText->SetText(Texts::ShowSpaceportButtonText);
    FactoryButton->SetText(Texts::FactoryButtonText);
    TechModuleButton->SetText(Texts::TechModuleButtonText);
}

void UIFormOrderUnits::OnDisable() {
    // The form can be disabled in the middle of a swipe. Ending the swipe here gives the canvas
    // groups their flag back and lets the next swipe start.
    if (!IsFormDestroyed()) SwipeEndHandler();
    UIForm::OnDisable();
}

void UIFormOrderUnits::OnRemoved() {
    // The list is emptied first, and then the widgets that still exist go back to the pool. _pool
    // needs no check, because InitOrderQueue sets it before it adds the first item.
    for (const auto& item : std::exchange(_queueItems, {}))
        if (item) _pool->EnqueueItem(*item);
    UIForm::OnRemoved();
}

void UIFormOrderUnits::SetCurrentSheet(SheetType sheet) {
    // Until the tutorial is completed, a request for the tech module falls back to the factory
    // sheet.
    const bool isRefused = sheet == SheetType::TechModule && !_libModel->TutorialCompleted();
    if (isRefused) sheet = SheetType::Factory;
    if (std::exchange(_currentSheet, sheet) == sheet) return;
    // One pair is active for Factory or TechModule, and neither is for None.
    _sheetButtons.Lay({{*FactoryButton, *FactoryContent, sheet == SheetType::Factory},
                       {*TechModuleButton, *TechModuleContent, sheet == SheetType::TechModule}},
                      SheetsActiveButtonsYOffset);
    // A refused request stays silent even if the sheet did change, for example from None to
    // Factory.
    if (!isRefused) InvokeUIAction(CurrentSheetChangedEvent);
}

void UIFormOrderUnits::ControlTechModuleGrayScale(bool gray) {
    UIExtentions::SetGrayScale(TechModuleButton.Get(), gray);
}

void UIFormOrderUnits::UpdateWidgets() {
    const bool reinforces = Reinforce.Count() > 0;
    // The mode has to be set before UpdateFinishNowButton, which chooses its text by it.
    // Reinforcement wins when both lists have units.
    trainingGroupMode = reinforces ? TrainingPanelMode::Reinforce : TrainingPanelMode::Production;
    TimerTitle->SetText(reinforces ? Texts::ReinforceTitleText : Texts::TotalProducingTime);
    UnitsLimitCounter->SetText(FormatOrAsIs(Texts::UnitsLimit, currentUnits, maxUnitsLimit));
    UpdateFinishNowButton();
    // The panel and the hint exclude each other: the hint appears only if nothing is produced and
    // nothing reinforced.
    const bool isIdle = !reinforces && UnitsInQueue.empty();
    SetShown(TrainingPanel, !isIdle);
    SetShown(QueueHint, isIdle);
    // With 39 units and a maxUnits of 40 the hint says that the queue is empty; with 40 it says
    // that there is no room.
    if (isIdle && QueueHint)
        QueueHint->SetText(currentUnits < maxUnits ? Texts::NothingInQueue : Texts::NoRoomForUnits);
    // The text is formatted again only when the number of seconds differs from the last one
    // written.
    if (std::exchange(_lastTotalTime, TotalTime) != TotalTime)
        Timer->SetText(FormUtility::FormatSeconds(TotalTime, /*returnThree=*/true, /*shortTimeNames=*/true));
    RefreshOrderItems();
}

void UIFormOrderUnits::UpdateFinishNowButton() {
    FinishNowButton->SetInteractable(finishNowAvailable);
    // While the button is off, both the counter and _lastFinishNow stay as they were, so the
    // remembered pair still matches what is displayed.
    if (!finishNowAvailable) return;
    const bool reinforces = trainingGroupMode == TrainingPanelMode::Reinforce;
    const std::string text = reinforces
                                 ? GlobalConstants::FormReinforceConfirmationConstants::ReinforceButtonText
                                 : FormatOrAsIs(Texts::SpeedUpButtonText, TextHelper::ToDigitNumber(spiceNeeded));
    // The reinforce label shows no price, so it counts as affordable without a look at the
    // resources.
    const bool enough = reinforces || CostValueType::EnoughResources(ResourceType::spice, spiceNeeded);
    // Being able to pay is part of the comparison, because the same text may need another style.
    // If 50 spice are needed and the stock grows from 40 to 60, the text stays but the flag turns
    // true, and the counter is redrawn.
    if (const std::pair shown(text, enough); std::exchange(_lastFinishNow, shown) == shown) return;
    if (reinforces) return FinishNowCounter->SetupText(text, BigGreenStyle);
    FinishNowCounter->SetupTextAndIcon(text, ResourceType::spice, enough ? AvailableStyle : UnavailableStyle,
                                       /*iconFromRight=*/true, TextAnchor::MiddleCenter);
}

void UIFormOrderUnits::RefreshOrderItems() {
    const auto factoryUnits = New<UIDeckOrderUnitsWidget::Data>(), labUnits = New<UIDeckOrderUnitsWidget::Data>();
    // The limits are written into the very UnitDetails objects that AvailableUnits refers to. Each
    // unit goes to exactly one of the two decks, and a deck without units still gets its empty
    // data, which clears the older row.
    for (const Ref<UnitDetails>& unit : AvailableUnits) {
        unit->maxUnits = maxUnits;
        unit->currentUnits = currentUnits;
        unit->factoryId = FactoryId;
        (unit->LabUnit ? labUnits : factoryUnits)->Units.push_back(unit);
    }
    FactoryDeck->Refresh(factoryUnits, /*stopMoving=*/false, /*controlZeroAnchoredPosition=*/true);
    TechModuleDeck->Refresh(labUnits, /*stopMoving=*/false, /*controlZeroAnchoredPosition=*/true);
}

// ---- The queue

Task<> UIFormOrderUnits::InitOrderQueue(CancellationToken token) {
    if (!_queueItems.empty()) co_return;
    const auto pool =
        co_await SharedScrollItemsPool::GetPool<UIOrderUnitsQueueItemWidget>(MaxVisibleQueueItemsCount, token);
    // What was checked before the await may have changed during it. Without the second look at
    // _queueItems, two overlapping calls could add up to sixteen widgets instead of eight.
    if (!pool || token.IsCancelled() || IsFormDestroyed() || !_queueItems.empty()) co_return; // Two calls may overlap.
    _pool = pool;
    for (int32_t i = 0; i < MaxVisibleQueueItemsCount; ++i) {
        auto* item = dynamic_cast<UIOrderUnitsQueueItemWidget*>(pool->DequeueItem());
        // A null or an item of another type ends the filling early, so other methods go by
        // _queueItems.size() and not by the constant.
        if (!item) break;
        item->GetTransform().SetParent(QueueContainer.Get(), /*keepWorld=*/false);
        // The pool is shared, so an item may arrive with a scale left from another parent.
        item->GetTransform().SetLocalScale({1, 1, 1});
        _queueItems.emplace_back(item);
    }
}

void UIFormOrderUnits::UpdateQueueIcons() {
    size_t used = 0;
    int32_t before = 0;
    // The index runs on through both lists. With 3 of class 5 and 2 of class 7 in production and 1
    // of class 9 to reinforce, the items get the indexes 2, 3 and 5: the first points at the last
    // unit of its group, the others at the first unit of theirs.
    const auto show = [&](const auto& groups, bool reinforce) {
        for (const auto& [classId, count] : groups) {
            // Groups beyond the last widget are not drawn, and before InitOrderQueue has finished
            // no group is.
            if (used == _queueItems.size()) return;
            // A cancel takes the last unit of the first group, so that the one in production keeps its progress.
            const int32_t index = used == 0 && !reinforce ? count - 1 : before;
            ShowInQueue(*_queueItems[used++], classId, count, index, reinforce);
            before += count;
        }
    };
    show(UnitsInQueue, /*reinforce=*/false);
    show(Reinforce, /*reinforce=*/true);
    // Widgets left from a longer queue are hidden but kept, ready for the next update.
    for (; used < _queueItems.size(); ++used) SetShown(_queueItems[used], false);
}

void UIFormOrderUnits::ShowInQueue(UIOrderUnitsQueueItemWidget& item, int32_t classId, int32_t count, int32_t index,
                                   bool reinforce) {
    // The detail object is created once per widget and then reused, so Reset has to clear what the
    // previous group left in it.
    const Ref<OrderQueueItemDetail> data = item.ItemData() ? item.ItemData() : New<OrderQueueItemDetail>();
    data->Reset();
    data->classId = classId;
    data->count = count;
    data->index = index;
    data->at = at;
    data->reinforce = reinforce;
    // The boost applies to production only, so a reinforcement group keeps its unboosted time.
    data->boosted = Boosted && !reinforce;
    data->boostAmp = BoostAmp;
    // Only the front widget can show progress, and only for production, since the first group of
    // UnitsInQueue is the one being built.
    data->showProgress = !reinforce && &item == _queueItems.front().Get();
    item.TimeToBuild = GetTimeToBuild(*data);
    item.RefreshBase(data);
    item.GetSceneObject().SetActive(true);
    // The clicked widget is not known here, so an animation that was waiting starts from the
    // item's own icon.
    StartPendingAnimation(item, item.icon.Get());
}

int32_t UIFormOrderUnits::GetTimeToBuild(const OrderQueueItemDetail& data) const {
    const Dictionary* unit = _config->GetConfigUnitByCode(AllUnits::CurrentCode(data.classId));
    // A unit without a "BuildTime" entry counts as 0 seconds before the time boost is applied.
    const int32_t seconds = MapObject::GetProcessTimeWithTimeBoost(
        DictionaryUtils::GetIntOrDefault(unit, "BuildTime", 0), /*isOpponent=*/false);
    // The division drops the remainder: 100 seconds with a boostAmp of 3 give 33. The test for a
    // positive value keeps a zero from being divided by.
    return data.boosted && data.boostAmp > 0 ? seconds / data.boostAmp : seconds;
}

void UIFormOrderUnits::AddUnitClassToAnimate(const UIOrderUnitsItemWidget& itemWidget, bool startNow) {
    // A class that is already waiting is not added twice, so quick repeated clicks give one
    // animation. Without startNow it waits until ShowInQueue next draws that class.
    if (!_classesToAnimate.insert(itemWidget.ClassId).second || !startNow) return;
    // If no visible item shows the class yet, it stays in the set and UpdateQueueIcons picks it up
    // later.
    for (const auto& item : _queueItems) {
        const bool showsIt =
            item->GetSceneObject().ActiveSelf() && item->ItemData() && item->ItemData()->classId == itemWidget.ClassId;
        if (showsIt) return StartPendingAnimation(*item, itemWidget.Icon.Get());
    }
}

void UIFormOrderUnits::StartPendingAnimation(UIOrderUnitsQueueItemWidget& item, Image* from) {
    const OrderQueueItemDetail& data = *item.ItemData();
    // The erase reports whether the class was waiting, so one request starts one animation and
    // later redraws start none.
    if (_classesToAnimate.erase(data.classId) > 0)
        AnimationsController->StartAnimation(from, item.icon.Get(), data.classId, data.count);
}

// Call this after UnitsInQueue has been changed, as it decides by what is left there: a missing
// group or a count of 0 stops the animation of that class.
void UIFormOrderUnits::CheckRemovingAnimationIfRunning(int32_t classId) {
    const auto group = std::ranges::find(UnitsInQueue, classId, &std::pair<int32_t, int32_t>::first);
    if (group == UnitsInQueue.end() || group->second == 0) AnimationsController->KillAnimatingObject(classId);
}

void UIFormOrderUnits::RemoveClickHandler(const Value& data) {
    // The listener receives the detail of the clicked item, including the index worked out in
    // UpdateQueueIcons. A value of another kind raises no event.
    if (data.AsObject<OrderQueueItemDetail>()) InvokeUIAction(RemoveEvent, New<UIEventArgsWithObj>(this, data));
}

// ---- From one factory to another

void UIFormOrderUnits::SetFactoryIndex(int32_t index) {
    const auto count = int32_t(SwitchFactoriesButtons.size());
    // The index is stored before its range is checked, so -1 is remembered too, but the buttons
    // then keep their styles.
    if (std::exchange(_factoryIndex, index) == index || index < 0 || index >= count) return;
    for (int32_t i = 0; i < count; ++i) {
        SwitchFactoriesButtons[i]->SetStyle(i == index ? ShownFactoryStyle : OtherFactoryStyle);
        // The labels count from one: the button at index 0 shows 1.
        SwitchFactoriesButtons[i]->SetText(IntKey(i + 1));
    }
}

void UIFormOrderUnits::ShowScrollArrows() {
    SetShown(ScrollArrows, _libModel->TutorialCompleted() && _factoriesCount > 1);
}

// Being a plain function, it has one fixed address, by which CheckFactoryButtonsActivity can
// remove it from a button again.
static void TellWhatIsMissing() {
    StaticDependenciesHolder::MessagesManager->ShowMessage(GlobalConstants::FactoryStrings::BuildFactory,
                                                           MessageDetailsType::Normal);
}

void UIFormOrderUnits::CheckFactoryButtonsActivity(int32_t count, bool deactivateButtons) {
    // The number is saved first because the loop below counts the parameter down.
    _factoriesCount = count;
    ShowScrollArrows();
    for (const Handle<ZO_Btn>& button : SwitchFactoriesButtons) {
        // True for the first `count` buttons: with 2 factories and 4 buttons it gives true, true,
        // false, false.
        const bool isBuilt = count-- > 0;
        button->SetInteractable(isBuilt);
        // A button without a factory is either hidden, when deactivateButtons is set, or left
        // visible in gray.
        UIExtentions::SetGrayScale(button.Get(), !isBuilt && !deactivateButtons);
        // Removing before adding keeps repeated calls from stacking up handlers, so one click
        // shows one message.
        button->Clicked.Remove(&TellWhatIsMissing);
        if (!isBuilt) button->Clicked.Add(&TellWhatIsMissing);
        SetShown(button, isBuilt || !deactivateButtons);
    }
}

void UIFormOrderUnits::SwitchFactoryButtonClicked(const Value& sender) {
    const auto button = std::ranges::find(SwitchFactoriesButtons, sender.AsObject<ZO_Btn>(), &Handle<ZO_Btn>::Get);
    if (button == SwitchFactoriesButtons.end()) return;
    // The step is signed: from index 1, the button at index 3 gives 2 and the one at index 0 gives
    // -1. The button of the current factory gives 0 and does nothing.
    const int32_t step = int32_t(button - SwitchFactoriesButtons.begin()) - _factoryIndex;
    if (step != 0) SwitchFactory(/*next=*/step > 0, step);
}

void UIFormOrderUnits::SwipeHandler(float sign) {
    // A swipe is ignored while another is under way, before the tutorial is completed, or with
    // fewer than two factories. A sign of 1 or more means the next factory, and a smaller one the
    // previous.
    if (!_swiping && _libModel->TutorialCompleted() && _factoriesCount > 1) SwitchFactory(/*next=*/sign >= 1);
}

void UIFormOrderUnits::SwitchFactory(bool next, std::optional<int32_t> step) {
    // The arrows and swipes give no step, so their event carries null instead of arguments.
    InvokeUIAction(next ? NextFactoryEvent : PreviousFactoryEvent,
                   step ? New<UIEventArgsWithObj>(this, Value(*step)) : nullptr);
    // A group that ignores its parents would not follow the root while it is animated, so the flag
    // is cleared and the group remembered. Groups already cleared fail the test, so a second
    // switch before the end does not list them twice.
    for (CanvasGroup* group : RootCanvasGroup->GetSceneObject().GetComponentsBelow<CanvasGroup>(Search::WithInactive)) {
        if (group == RootCanvasGroup.Get() || !group->IgnoreParentGroups()) continue;
        group->SetIgnoreParentGroups(false);
        _groupsFollowingSwipe.emplace_back(group);
    }
    _swiping = true;
    if (!SwipeAnimator) return;
    // The direction is set before the trigger, so that it is already there when the animation
    // starts.
    SwipeAnimator->SetInt("swipe_direction", next ? 1 : 0);
    SwipeAnimator->SetTrigger("swipe");
}

void UIFormOrderUnits::SwipeEndHandler() {
    // Only the groups changed by SwitchFactory get the flag back, and those destroyed meanwhile
    // are skipped. Without a swipe the list is empty, so OnDisable can call this at any time.
    for (const auto& group : std::exchange(_groupsFollowingSwipe, {}))
        if (group) group->SetIgnoreParentGroups(true);
    _swiping = false;
}

} // namespace orvanta
