/*
 * Drives the scan, leave, record and army boost buttons of the deploy screen, from the form's
 * callbacks through to the battle view and the sync commands. SetButtons works out the whole set
 * anew from the state of the battle, so the battle's event handlers call it instead of switching
 * single buttons. Ending a running fight goes through a yes/no box that lives as the child tool:
 * EndButton opens it, UpdateFormMessageBox keeps its loot fresh and YesHandler acts on the answer.
 * _scanClicked and _isChanging are shared latches that make the back key wait while a search or a
 * change is under way.
 */
#include "tools/deploy/DeployTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/AppViews.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleButtonsConstants.h"
#include "config/texts/FormPlayingReplayConstants.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/inventory/InventoryHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/RaidActions.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/story/DialogsTool.h"
#include "ui/battle/UIFormBattleButtons.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/deploy/UIFormDeployUnits.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/HomeMapView.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/PveBattleView.h"

namespace orvanta {

using namespace GlobalConstants;

void DeployTool::SetupFormBattleButtons(UIFormBattleButtons& form) {
    Subscribe(form.OnScanCallback, &DeployTool::ScanHandler);
    Subscribe(form.OnEndBattleCallback, &DeployTool::EndButton);
    Subscribe(form.OnInventoryArmyEvent, &DeployTool::OnInventoryArmyEventHandler);
    form.SetScanButtonUpperMode(_twoRowsPerksInDeploy);
    // Without a cost the form keeps the ScanCost it already has.
    if (const Ref<CostValueType> cost = GetScanCost()) form.ScanCost = cost->Value;
    form.UpdateWidgets();
    SetupFormDeploy([this](UIFormDeployBase& deploy) { // Either form may come first.
        const auto* bar = As<UIFormDeployUnits>(&deploy);
        // More perks than fit in one row of the grid push the scan button up, even where
        // _twoRowsPerksInDeploy did not ask for it.
        if (bar && std::ssize(_perks) > bar->DefaultPerksGridLayoutConstraintCount)
            GetUIForm<UIFormBattleButtons>([](UIFormBattleButtons& buttons) { buttons.SetScanButtonUpperMode(true); });
        // This reads the units from the deploy form and switches the buttons off when there is
        // none, so it has to run once that form exists.
        SetupInventoryButtons();
    });
}

Task<> DeployTool::AddChildTool(Ref<ToolBase> child) {
    co_await ToolBase::AddChildTool(child);
    // The base call is awaited, and another child may have taken the place by the time it resumes.
    // The buttons go only if this dialog is still the current child.
    if (As<DialogsTool>(child) && ChildTool() == child) HideBattleButtons();
}

void DeployTool::OnChildRemoved() {
    ToolBase::OnChildRemoved();
    // Brings back what a dialog has hidden. A tool that is being destroyed must not set up its
    // forms again.
    if (!IsDestroying()) SetButtons();
}

// An ordered end counts as much as a reached one, so that no button is offered between the order
// and the end itself.
bool DeployTool::IsOver() const {
    return _battleMapView->BattleEnded() || _battleMapView->EndBattleImmediatelyCalled();
}

void DeployTool::SetButtons() {
    UpdateEndBattleButtonAndResourcesWidgets();
    UpdateScanButton();
    _recordButtons.SetupRecordButtons(/*canRecord=*/!IsOver());
    SetupInventoryButtons();
}

void DeployTool::HideBattleButtons() {
    SetupUIForm<UIFormBattleButtons>([](UIFormBattleButtons& form) { form.HideButtons(); });
    _recordButtons.SetupRecordButtons(/*canRecord=*/false);
}

void DeployTool::UpdateEndBattleButtonAndResourcesWidgets() {
    SetupUIForm<UIFormBattleButtons>([this](UIFormBattleButtons& form) {
        // At most one of the two buttons is on. Before the fight it is the way home, except in a
        // squad war; in the fight with 0 stars it is the retreat; from 1 star on it is the end
        // button, and while the GUI is blocked that one is off too, which leaves neither.
        const bool hasBegun = _battleMapView->BattleBegan(), hasStar = hasBegun && _battleMapView->Stars > 0;
        const bool mayEnd = !IsOver() && hasStar && !_guiBlocked;
        const bool mayLeave = !IsOver() && (hasBegun ? !hasStar : _libModel.BattleType != EBattleType::SquadWar);
        // The back key follows the buttons, so it can't lead out of a battle where the screen
        // offers no way out. ShowPopup raises the flag for an open popup, and the popup's closing
        // comes back here to work it out again.
        _supportOwnBackHandler = mayEnd || mayLeave;
        form.SetButtonState(form.EndBattleButton, mayEnd);
        form.SetButtonState(form.RetreatButton, mayLeave,
                            hasBegun ? FormBattleButtonsConstants::RetreatText
                                     : FormPlayingReplayConstants::ReturnHomeButtonText);
        form.RetreatButton->SetStyle(hasBegun ? form.RetreatStyle : form.HomeStyle);
    });
}

void DeployTool::UpdateScanButton() {
    SetupUIForm<UIFormBattleButtons>([this](UIFormBattleButtons& form) {
        const BattleMapView& view = *_battleMapView;
        // An opponent met through a squad war or a revenge was picked on purpose, so no search for
        // another is offered.
        const bool isChosen = view.IsSquadWarOpponent() || _libModel.SquadWarAttack || _libModel.RevengeDay != 0;
        form.SetButtonState(form.ScanButton, view.PVP && !As<PveBattleView>(_battleMapView) && !isChosen &&
                                                 !view.BattleBegan() && !IsOver());
    });
}

void DeployTool::SetupInventoryButtons() {
    auto* form = GetForm<UIFormBattleButtons>();
    if (!form) return;
    // The buttons depend on the units of the deploy form, so a missing form switches them off just
    // as a begun or ended battle does.
    if (_battleMapView->BattleBegan() || _battleMapView->BattleEnded() || !GetFormDeploy())
        return form->SwitchOffInventoryButtons();
    form->SetupInventoryButtons(GetFormDeploy()->UnitsInfo());
}

void DeployTool::ScanHandler() {
    // A second tap before the screen changes must not pay for a second search.
    if (_scanClicked || _battleMapView->BattleBegan()) return;
    const auto scan = New<ScanAction>(/*pvp=*/1, std::nullopt, /*check_shield=*/0, /*hijack_mode=*/false);
    // Who can't pay for another search fights with the army that he has here.
    if (scan->DryRun().empty()) HomeMapView::FinishWorkFromAfar(/*onlyStorages=*/false);
    if (!ExecuteAction(scan, /*showMessage=*/true)) return;
    // Set only after the command has gone through, so a refused search can be tried again.
    _scanClicked = true;
    const int32_t level = Holder::LibProcessor->cc_level(/*ourWorld=*/true), fame = Holder::LibProcessor->fame();
    Holder::StatSender->ScanNext(level, fame);
    Holder::StatSender->ScanStarted(level, fame);
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::Scanning, /*showButton=*/true, /*isScan=*/false);
}

// Before the fight this leaves at once. Later it asks first, and the wording depends on whether
// the battle is already won.
void DeployTool::EndButton() {
    if (!_battleMapView->BattleBegan()) {
        Holder::StatSender->ScanReturnHome(Holder::LibProcessor->cc_level(/*ourWorld=*/true),
                                           Holder::LibProcessor->fame());
        return ReturnHome();
    }
    if (_battleMapView->Victory())
        SetupMessageBoxWithResourcesCounters(DialogStrings::EndBattleTitle, DialogStrings::EndBattleQuestion);
    else
        SetupMessageBoxWithResourcesCounters(FormBattleButtonsConstants::RetreatText,
                                             DialogStrings::RetreatBattleQuestion);
}

// The back key does what the button does, where that could be tapped now. But a key is easily hit, and the search for
// this opponent was paid for. Whom he takes revenge on costs nothing, and can be found again.
void DeployTool::BackHandler() {
    // Hiding the popup stands first because it uses up the key press: the first press closes the
    // popup, and only the next one can leave.
    if (HideChooseHeroSkinPopupIfShown() || _scanClicked || _isChanging) return;
    const bool isPaid = _battleMapView->PVP && _libModel.RevengeId == 0;
    // Once the fight has begun EndButton asks by itself, so a question is added here only for a
    // paid opponent before the fight.
    if (_battleMapView->BattleBegan() || !isPaid) return EndButton();
    AskBeforeLoss(*this, FormPlayingReplayConstants::ReturnHomeButtonText,
                  L10N::GetLocalizedL10NInfo("leave_opponent_question"), Owned(this, [this] { EndButton(); }));
}

void DeployTool::SetupMessageBoxWithResourcesCounters(std::string title, std::string message) {
    const auto setupMessageBoxForm = [this, title, message](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, title, message);
        UpdateMessageBoxResourcesCounters(form);
    };
    AddMessageBoxTool(
        {.SetUp = Owned(this, setupMessageBoxForm), .Yes = Owned(this, [this](const UIEventArgs&) { YesHandler(); })})
        .Forget();
}

void DeployTool::UpdateMessageBoxResourcesCounters(UIFormMessageBox& form) const {
    const BattleMapView& view = *_battleMapView;
    const bool isWon = view.Victory();
    // Buffs are percentages of the earned amount: 1000 earned with a LootBuff of 10 and an ownBuff
    // of 5 gives a bonus of 100 + 50 = 150. The amount is 64 bits wide so that the products don't
    // overflow before the division. Without a victory the amount becomes 0, and the bonus with it.
    const auto loot = [&](ResourceType type, int64_t earned, int32_t ownBuff) -> Ref<Cost> {
        if (!isWon) earned = 0;
        return New<CostValueType>(int32_t(earned), type,
                                  int32_t(earned * view.LootBuff / 100 + earned * ownBuff / 100));
    };
    std::vector counters{loot(ResourceType::uranium, view.UraniumEarned, view.BuffUranium2),
                         loot(ResourceType::minerals, view.MineralsEarned, view.BuffMinerals2)};
    if (Feature::GoldOreGUI()) counters.push_back(loot(ResourceType::gold_ore, view.GoldOreEarned, view.BuffGoldOre2));
    form.SetupSmoothCounters(DialogStrings::YouWillEarn, /*grayScale=*/!isWon, counters);
}

void DeployTool::UpdateFormMessageBox() {
    const auto box = As<MessageBoxTool>(ChildTool());
    // The box can be the child before its form is there; SetUp then fills the counters when the
    // form comes.
    if (box && box->GetForm()) UpdateMessageBoxResourcesCounters(*box->GetForm());
}

void DeployTool::CloseMessageBox() {
    if (As<MessageBoxTool>(ChildTool())) RemoveChildTool(false);
}

void DeployTool::YesHandler() {
    // PlayHandler goes through the same call that pauses, so it may run only while the replay is
    // really paused.
    if (_battleMapView->ReplayPausedByUser()) PlayHandler();
    _battleMapView->EndBattleImmediately();
    HideBattleButtons();
}

void DeployTool::OnInventoryArmyEventHandler() {
    const auto boost = [this](const Ref<ActionBase>&) { SetArmyBoostAsync().Forget(); };
    InventoryHelper::CreateInventoryActionWithPromptDialog(
        *this, InventoryHelper::GetInventoryItem(InventoryAction::boost_army), /*obj=*/nullptr, Owned(this, boost));
}

// Runs when the prompt of the inventory item has been answered. The boost is set before the cards
// and buttons are refreshed, since both have to show the boosted army.
Task<> DeployTool::SetArmyBoostAsync() {
    if (_isChanging) co_return;
    // Stands before the pause, so that it is already in place if the wait inside PauseTime is cut
    // short.
    const ResumesTime clock{*this};
    co_await PauseTime(ToolCancellationToken());
    _battleMapView->SetArmyBoost();
    RefreshFormDeployUnits();
    SetupInventoryButtons();
}

} // namespace orvanta
