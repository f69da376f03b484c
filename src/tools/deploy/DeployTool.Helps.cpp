/*
 * Runs the helps and side panels of a battle: arrows that point at cards, navigation help,
 * emoticons, replay pause, the popup for a lost connection and the way home.
 * CheckCursorMarkerHelp, called on each battle tick, opens one arrow at a time and closes it when
 * its reason has passed; _setupFormCursorMarkerData carries the target from the request to the
 * form. The connection popup follows the statuses of the sync queue, and _connectionProblemsOpened
 * keeps a second one from opening. ReturnHome destroys the tool, so nothing should be done with it
 * afterwards.
 */
#include "tools/deploy/DeployTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "battle/results/BattleActionFactory.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/MatchmakingDebugTool.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/RaidActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessagesTool.h"
#include "tools/replay/StreamingTool.h"
#include "ui/battle/UIFormEmoticons.h"
#include "ui/battle/UIFormNavigationHelp.h"
#include "ui/deploy/UIFormDeployUnits.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/story/UIFormCursorMarker.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using namespace GlobalConstants;

bool DeployTool::ShouldShowFormCursorMarker() const {
    // The limit is inclusive: with a maximum of 10, a player of level 10 still gets the help and
    // one of level 11 doesn't.
    return _libModel.TutorialCompleted() && Holder::UserInfo->level <= ConfigConstants::campaign_help_max_level &&
           _battleMapView->NeedShowCursorHelp();
}

void DeployTool::CheckCursorMarkerHelp() {
    if (!_cursorMarkerHelpIsActive) return;
    if (!IsFormCursormMarkerActive()) {
        // The focus perk goes first, and the squad units get their turn only if it showed nothing,
        // since there is room for one arrow.
        if (!CheckFocusPerkHelp()) ShowSquadUnitsWidgetIfVisibleAndTheOnly(_units);
        return;
    }
    const bool isForSquadUnits = _setupFormCursorMarkerData.Type == HelpType::SquadUnits;
    // The squad arrow goes once the squad was deployed. The others go when no deployed unit is
    // alive any more.
    if (isForSquadUnits ? _squadUnitsWasDeployed : !_battleMapView->HasDeployedAliveUnits()) CloseFormCursorMarker();
}

bool DeployTool::CheckFocusPerkHelp() {
    const int32_t needed = ConfigConstants::focus_help_units;
    // A setting of -1 turns this help off. With 5, it waits through 4 deployed units and may
    // appear from the fifth on, once per battle tool.
    if (_focusPerkUsed || _perkFocusHelpWasShown || needed == -1 || _battleMapView->GetTotalDeployedUnits() < needed)
        return false;
    const auto* bar = GetForm<UIFormDeployUnits>();
    UIDeployUnitWidget* card = bar ? bar->GetPerkWidget(PerksClassIds::FocusPerk) : nullptr;
    // The flag stays unset when the card is missing, so a later tick tries again.
    if (!card) return false;
    ShowFormCursorMarker({.Type = HelpType::Focus,
                          .Target = &card->rectTransform(),
                          .Direction = CursorMarkerDirection::East,
                          .ArrowText = DialogStrings::FocusPerkUsingPurpose,
                          .TextPosition = FocusHelpTextPosition});
    // Marks the help as shown and answers true in one step, which keeps the caller from going on
    // to the squad help.
    return _perkFocusHelpWasShown = true;
}

void DeployTool::ShowSquadUnitsWidgetIfVisibleAndTheOnly(const DeployItems& units) {
    if (_squadUnitsHelpWasShown || !OnlySquadUnitsRemains(units) || !GetFormDeploy()) return;
    UIDeployUnitWidget* card = GetFormDeploy()->GetSquadUnitsWidgetIfVisible();
    if (!card) return;
    ShowFormCursorMarker({.Type = HelpType::SquadUnits,
                          .Target = &card->rectTransform(),
                          .Direction = CursorMarkerDirection::West,
                          .ArrowText = DialogStrings::SquadUnitsHelp,
                          .TextPosition = SquadUnitsHelpTextPosition});
    _squadUnitsHelpWasShown = true;
}

// Both sides must agree for each item: a squad needs a count above 0, and everything else a count
// that is not. One squad beside a used-up unit passes; a single other unit left, or a used-up
// squad, fails. An empty list passes too, and then the missing card stops the caller.
bool DeployTool::OnlySquadUnitsRemains(const DeployItems& units) {
    return std::ranges::all_of(
        units, [](const auto& item) { return (item->ClassId() == ObjectsClassIds::Squad) == (item->Count > 0); });
}

void DeployTool::ShowFormCursorMarker(ShowArrowHelpData help) {
    CloseFormCursorMarker();
    // Stored before the form is added, because SetupFormCursorMarker takes its target and text
    // from here.
    _setupFormCursorMarkerData = std::move(help);
    AddForm("UIFormCursorMarker");
}

void DeployTool::SetupFormCursorMarker(UIFormCursorMarker& form) {
    const ShowArrowHelpData& help = _setupFormCursorMarkerData;
    // The text is static and thus shared by all markers, so it is emptied first; a marker without
    // a target then shows none from before.
    UIFormCursorMarker::ArrowText.clear();
    if (!help.Target) return;
    std::array<Vector3, 4> corners;
    help.Target->GetWorldCorners(corners);
    UIFormCursorMarker::ArrowText = help.ArrowText;
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle of the card: (0, 0)
    // and (100, 60) give (50, 30).
    form.SetTargetWorldPosition((corners[0] + corners[2]) * 0.5f, help.Direction, /*directUI=*/true, help.TextPosition,
                                /*arrowRaycastTarget=*/false);
}

bool DeployTool::IsFormCursormMarkerActive() const {
    return GetFormProxy<UIFormCursorMarker>();
}

void DeployTool::CloseFormCursorMarker() {
    UIFormCursorMarker::ArrowText.clear();
    const Ref<UIFormProxy> marker = GetFormProxy<UIFormCursorMarker>();
    if (!marker) return;
    marker->CloseImmediately();
    // IsFormCursormMarkerActive goes by the proxy, so it has to be removed as well before another
    // arrow can be considered.
    RemoveFormProxy(marker.get());
}

void DeployTool::HideFormCursorMarkerIfFocusPerkHelpWasShown() {
    if (_perkFocusHelpWasShown) CloseFormCursorMarker();
}

bool DeployTool::IsShowNavigationHelp() const {
    const auto& asteroids = ConfigConstants::asteroids_with_help;
    // A recaptured asteroid gets no help, even when its code is in the list.
    return !_battleMapView->IsRecapturing() && std::ranges::count(asteroids, _battleMapView->GetAsteroidCode()) > 0;
}

void DeployTool::SetupFormNavigation(UIFormNavigationHelp& form) {
    using Layout = UIFormNavigationHelp::NavigationPresentationState;
    form.UpdateFormState(GetNavigationHelpState() ? Layout::Mobile : Layout::Standalone);
}

bool DeployTool::GetNavigationHelpState() {
    return PlatformHelper::IsMobilePlatform();
}

// The tutorial's first battle has it from the beginning of the fight, every other from the start.
void DeployTool::ShowNavigationHelp() {
    if (!_libModel.TutorialCompleted()) ShowUIForm<UIFormNavigationHelp>("MainCanvas");
}

void DeployTool::OnPreviewReady() {
    _recordButtons.ShowPlayButton();
    // Halts the replay at its preview; PlayHandler sends it on through the same call.
    PauseClickedHandler();
}

void DeployTool::PlayHandler() {
    _recordButtons.SetupRecordButtons(/*canRecord=*/true);
    PauseClickedHandler();
}

void DeployTool::PauseClickedHandler() {
    if (!_battleMapView->BattleEnded()) _battleMapView->UserReplayPause();
}

void DeployTool::SetupFormEmoticons(UIFormEmoticons& form) {
    form.ShowHidePopup(false);
    form.ShowHideEmoticons(false);
    form.SetupMuteManual(!_deploySettings.CanReceiveEmoticons());
    // Brings the count up to date at once, as viewers may have come before the form did.
    SubscribersChangedEventHandler();
}

void DeployTool::SubscribersChangedEventHandler() {
    const int32_t watchers = int32_t(StreamingTool::Subscribers().size());
    SetupUIForm<UIFormEmoticons>([watchers](UIFormEmoticons& form) { form.SetSubscribersCount(watchers); });
    // The text about loot shows only while nobody watches.
    ShowHideLootReasonText(watchers == 0);
}

void DeployTool::EmotionReceivedHandler(const Halvex::InstantReplayBattleMessageData& data) {
    // The callback holds a copy of the message, as the reference need not outlive this call.
    SetupUIForm<UIFormEmoticons>([data](UIFormEmoticons& form) { form.ShowEmoticon(data); });
    StreamingTool::BroadcastEmoticon(data);
}

// Before the fight, a pause of the app leads home. A squad war attack of version 2 is kept, and
// the editor is left out.
void DeployTool::PausedHandler(bool) {
    if (PlatformHelper::IsEditor() || Holder::AppGlobalState->AppState != AppState::Battle ||
        _battleMapView->BattleBegan())
        return;
    if (ConfigConstants::squad_war_version != 2 || !_battleMapView->IsSquadWarOpponent()) ReturnHome();
}

void DeployTool::ReturnHome() {
    // More than one path leads here, and the command must not run again for a tool that is already
    // going away.
    if (IsDestroying()) return;
    _libModel.RequestSquadInfo = _libModel.IsSquadWarOpponent;
    New<ReturnFromBattleAction>(/*pve=*/!_battleMapView->PVP)->RealRun();
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::ReturningHome, /*showButton=*/false, /*isScan=*/false);
    Destroy(false);
}

void DeployTool::OnQueueResponseSignal(const QueueResponseSignal& signal) {
    OnResponseFailed(signal.Status);
}

void DeployTool::OnResponseFailed(EQueueState status) {
    const SyncQueue& queue = *Holder::SyncQueue;
    if (status != EQueueState::Error || _libModel.CampaignDefence || _battleMapView->BattleEnded()) return;
    // One failure is no reason for a popup: there must be enough failed attempts, and a battle
    // action must be waiting in the queue.
    if (queue.FailedAttempts() < CONNECTION_LOST_DIALOG_AFTER_ATTEMPTS_FAILED ||
        !Holder::BattleActionFactory->SaveBattleActionExist(queue))
        return;
    const bool isPlanned =
        queue.NextQueueLaunch() != INT32_MAX; // The queue counts real seconds, the text the server's.
    // The wait is moved from the one clock to the other: a launch planned for real second 530,
    // asked at 500 with the server at 1000, gives 1030. With no launch planned, 0 makes
    // GetReconnectInMessage treat the retry as due.
    _retryAt = isPlanned ? queue.ServerTimeSec() + queue.NextQueueLaunch() - int32_t(Time::Real()) : 0;
    // The new time is stored before this return, so an open popup shows it at the next tick.
    if (std::exchange(_connectionProblemsOpened, true)) return;
    _signalBus.Fire(
        ShowConnectionProblemFormSignal{GetReconnectInMessage(), DialogStrings::Connecting, DialogStrings::Restart});
}

void DeployTool::OnResponseReceived(EQueueState status) {
    // The order matters: an Error must leave the flag as it is, and only a better status may lower
    // it.
    if (status == EQueueState::Error || !std::exchange(_connectionProblemsOpened, false)) return;
    if (_battleMapView->PVP) Holder::PopupsManager->DestroyMainPopupTool();
}

void DeployTool::CheckConnectionLostPopup() {
    if (_connectionProblemsOpened) Holder::PopupsManager->UpdatePopupMsg(GetReconnectInMessage());
}

std::string DeployTool::GetReconnectInMessage() const {
    const bool isDue = Holder::SyncQueue->ServerTimeSec() >= _retryAt;
    // Until the retry is due, the text carries its server time in a tag; afterwards the shorter
    // pattern leaves the third argument out.
    return Format(isDue ? "{0}\n{1}" : "{0}\n{1} #@{2}##", DialogStrings::ConnectingFail.Text(),
                  DialogStrings::Connecting.Text(), _retryAt);
}

void DeployTool::SetupFormMatchmakingDebug(UIFormMatchmakingDebugInDeploy& form) {
    Subscribe(form.OpenEvent, &DeployTool::OpenMatchmakingDebug);
}

void DeployTool::OpenMatchmakingDebug() {
    // The next line adds its child to this tool, so it has to be created first.
    Holder::MessagesManager->CreateMessagesTool();
    Holder::MessagesManager->MessagesTool()->AddChildTool(FactorySlot<MatchmakingDebugTool>().Create(View())).Forget();
}

} // namespace orvanta
