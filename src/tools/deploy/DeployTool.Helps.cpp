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
#include "ui/battle/UIFormResourcesInBattle.h"
#include "ui/deploy/UIFormDeployUnits.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/story/UIFormCursorMarker.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using namespace GlobalConstants;

bool DeployTool::ShouldShowFormCursorMarker() const {
    return _libModel.TutorialCompleted() && Holder::UserInfo->level <= ConfigConstants::campaign_help_max_level &&
           _battleMapView->NeedShowCursorHelp();
}

void DeployTool::CheckCursorMarkerHelp() {
    if (!_cursorMarkerHelpIsActive) return;
    if (_shownHelp == HelpType::None && !CheckFocusPerkHelp()) return ShowSquadUnitsWidgetIfVisibleAndTheOnly();
    if (_shownHelp == HelpType::SquadUnits ? _squadUnitsWasDeployed : !_battleMapView->HasDeployedAliveUnits())
        CloseFormCursorMarker();
}

bool DeployTool::CheckFocusPerkHelp() {
    const int32_t needed = ConfigConstants::focus_help_units;
    if (_focusPerkUsed || _perkFocusHelpWasShown || needed == -1 || _battleMapView->GetTotalDeployedUnits() < needed)
        return false;
    const auto* bar = GetForm<UIFormDeployUnits>();
    UIDeployUnitWidget* card = bar ? bar->GetPerkWidget(PerksClassIds::FocusPerk) : nullptr;
    if (!card) return false;
    ShowCursorMarker(HelpType::Focus, *card, DialogStrings::FocusPerkUsingPurpose);
    return _perkFocusHelpWasShown = true;
}

void DeployTool::ShowSquadUnitsWidgetIfVisibleAndTheOnly() {
    const bool isTheOnly = std::ranges::all_of(
        _units, [](const auto& item) { return (item->ClassId() == ObjectsClassIds::Squad) == (item->Count > 0); });
    UIDeployUnitWidget* card = isTheOnly && GetFormDeploy() ? GetFormDeploy()->GetSquadUnitsWidgetIfVisible() : nullptr;
    if (card && !std::exchange(_squadUnitsHelpWasShown, true))
        ShowCursorMarker(HelpType::SquadUnits, *card, DialogStrings::SquadUnitsHelp);
}

void DeployTool::ShowCursorMarker(HelpType type, UIDeployUnitWidget& target, std::string text) {
    CloseFormCursorMarker();
    _shownHelp = type;
    std::array<Vector3, 4> corners;
    target.rectTransform().GetWorldCorners(corners);
    const auto point = [centre = (corners[0] + corners[2]) * 0.5f, isFocus = type == HelpType::Focus,
                        text](UIFormCursorMarker& form) {
        UIFormCursorMarker::ArrowText = text;
        const Vector2 textPosition{isFocus ? 2.0f : -2.0f, 220};
        form.SetTargetWorldPosition(centre, isFocus ? CursorMarkerDirection::East : CursorMarkerDirection::West,
                                    /*directUI=*/true, textPosition, /*arrowRaycastTarget=*/false);
    };
    RegisterProxy<UIFormCursorMarker>(point)->Show("TopCanvas");
}

void DeployTool::CloseFormCursorMarker() {
    UIFormCursorMarker::ArrowText.clear();
    _shownHelp = HelpType::None;
    const Ref<UIFormProxy> marker = GetFormProxy<UIFormCursorMarker>();
    if (!marker) return;
    marker->CloseImmediately();
    RemoveFormProxy(marker.get());
}

bool DeployTool::IsShowNavigationHelp() const {
    const auto& asteroids = ConfigConstants::asteroids_with_help;
    return !_battleMapView->IsRecapturing() && std::ranges::count(asteroids, _battleMapView->GetAsteroidCode()) > 0;
}

void DeployTool::OnPreviewReady() {
    _recordButtons.ShowPlay();
    if (!_battleMapView->BattleEnded()) _battleMapView->UserReplayPause();
}

void DeployTool::SetupFormEmoticons(UIFormEmoticons& form) {
    form.ShowHidePopup(false);
    form.ShowHideEmoticons(false);
    form.SetupMuteManual(!_deploySettings.CanReceiveEmoticons());
    SubscribersChangedEventHandler();
}

void DeployTool::SubscribersChangedEventHandler() {
    const int32_t watchers = int32_t(StreamingTool::Subscribers().size());
    SetupUIForm<UIFormEmoticons>([watchers](UIFormEmoticons& form) { form.SetSubscribersCount(watchers); });
    SetupUIForm<UIFormResourcesInBattle>(
        [watchers](UIFormResourcesInBattle& form) { form.SetEnableToShowLootText(watchers == 0); });
}

void DeployTool::EmotionReceivedHandler(const Halvex::InstantReplayBattleMessageData& data) {
    SetupUIForm<UIFormEmoticons>([data](UIFormEmoticons& form) { form.ShowEmoticon(data); });
    StreamingTool::BroadcastEmoticon(data);
}

void DeployTool::PausedHandler(bool) {
    if (PlatformHelper::IsEditor() || Holder::AppGlobalState->AppState != AppState::Battle ||
        _battleMapView->BattleBegan())
        return;
    if (ConfigConstants::squad_war_version != 2 || !_battleMapView->IsSquadWarOpponent()) ReturnHome();
}

void DeployTool::ReturnHome() {
    if (IsDestroying()) return;
    const Ref self(this);
    _libModel.RequestSquadInfo = _libModel.IsSquadWarOpponent;
    New<ReturnFromBattleAction>(/*pve=*/!_battleMapView->PVP)->RealRun();
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::ReturningHome, /*showButton=*/false, /*isScan=*/false);
    Destroy(false);
}

void DeployTool::OnQueueResponseSignal(const QueueResponseSignal& signal) {
    const SyncQueue& queue = *Holder::SyncQueue;
    if (signal.Status != EQueueState::Error || _libModel.CampaignDefence || _battleMapView->BattleEnded()) return;
    if (queue.FailedAttempts() < CONNECTION_LOST_DIALOG_AFTER_ATTEMPTS_FAILED ||
        !Holder::BattleActionFactory->SaveBattleActionExist(queue))
        return;
    const bool isPlanned =
        queue.NextQueueLaunch() != INT32_MAX; // The queue counts real seconds, the text the server's.
    _retryAt = isPlanned ? queue.ServerTimeSec() + queue.NextQueueLaunch() - int32_t(Time::Real()) : 0;
    if (std::exchange(_connectionProblemsOpened, true)) return;
    _signalBus.Fire(
        ShowConnectionProblemFormSignal{GetReconnectInMessage(), DialogStrings::Connecting, DialogStrings::Restart});
}

void DeployTool::OnResponseReceived(EQueueState status) {
    if (status == EQueueState::Error || !std::exchange(_connectionProblemsOpened, false)) return;
    if (_battleMapView->PVP) Holder::PopupsManager->DestroyMainPopupTool();
}

std::string DeployTool::GetReconnectInMessage() const {
    const bool isDue = Holder::SyncQueue->ServerTimeSec() >= _retryAt;
    return Format(isDue ? "{0}\n{1}" : "{0}\n{1} #@{2}##", DialogStrings::ConnectingFail.Text(),
                  DialogStrings::Connecting.Text(), _retryAt);
}

void DeployTool::OpenMatchmakingDebug() {
    Holder::MessagesManager->CreateMessagesTool();
    Holder::MessagesManager->MessagesTool()->AddChildTool(FactorySlot<MatchmakingDebugTool>().Create(View())).Forget();
}

} // namespace orvanta
