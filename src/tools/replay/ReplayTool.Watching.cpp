/*
 * Handles what a viewer sees and sends while a battle is played back, and a few aids for testers.
 * The replay speed, a stalled stream and the attacker's leaving each decide whether the emoticon
 * popup can be used. The aids keep a mark in _lastSavedOffset, counted from the start of the
 * battle, and BattleBeginHandler jumps to it when a battle begins.
 */
#include "tools/replay/ReplayTool.h"

#include "app/managers/StreamingManager.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/SquadRoomSignals.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormPlayingReplayConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/battle/UIEmoticonWidget.h"
#include "ui/battle/UIFormEmoticons.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/replay/UIFormPlayingReplay.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/battle/BattleMapView.h"
#include "views/replay/ReplayViewHelper.h"

namespace orvanta {

using namespace GlobalConstants;

void ReplayTool::SetupFormEmoticons(UIFormEmoticons& form) {
    form.SetupMuteManual(!Holder::DeploySettingsHelper->CanReceiveEmoticons());
    Subscribe(form.EmoticonClickedEvent,
              [](Emotions emotion) { Holder::StreamingManager->SendInBattleMessage(int32_t(emotion)); });
    // Covers a form that is set up after the battle began. Before that the handler returns at
    // once, and BattleBeginHandler calls it later.
    SpeedChangedEventHandler(Holder::AppGlobalState->Speed());
}

void ReplayTool::SpeedChangedEventHandler(int32_t speed) {
    if (!_battleMapView->BattleBegan()) return;
    SetupUIForm<UIFormEmoticons>([speed](UIFormEmoticons& form) {
        form.ShowHidePopup(true);
        form.ControlPopupByReplaySpeed(speed);
    });
    if (_hasDeploys) ControlPerksInteractableByReplaySpeed(speed);
}

void ReplayTool::EmotionReceivedEventHandler(const Halvex::InstantReplayBattleMessageData& data) {
    SetupUIForm<UIFormEmoticons>([data](UIFormEmoticons& form) { form.ShowEmoticon(data); });
}

void ReplayTool::ShowStalled(bool stalled) {
    WithHud([stalled](UIFormPlayingReplay& form) { form.ShowOrHideSynchronizingText(stalled); });
    SetupUIForm<UIFormEmoticons>([stalled](UIFormEmoticons& form) {
        form.ShowHideEmoticons(!stalled);
        form.SetEmoticonsPopupInteractableAndLock(!stalled, stalled);
        // Unlocking alone would ignore the speed, so its rule is applied again once the stream
        // runs.
        if (!stalled) form.ControlPopupByReplaySpeed(Holder::AppGlobalState->Speed());
    });
}

void ReplayTool::OnUserLeaveHandler(const UserOfflineInSquadGroupSignal& signal) {
    // Acts only on a stream without FullLog, and only if the one who went offline is the attacker;
    // other squad members do not disturb the replay.
    if (!_libModel.StreamingReplay || _libModel.FullLog ||
        signal.Response.Name.ToString() != _libModel.ReplayAttackerUid)
        return;
    SetupUIForm<UIFormEmoticons>([](UIFormEmoticons& form) {
        form.SetEmoticonsPopupInteractableAndLock(/*interactable=*/false, /*locked=*/true);
    });
    const auto tell = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, DialogStrings::Information, DialogStrings::AttackerLeft);
        form.SetupYesButtonText(FormPlayingReplayConstants::ReturnHomeButtonText);
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = tell,
                       .Yes = Owned(this, [this](const UIEventArgs&) { ReturnHome(); }),
                       .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

// ---- Aids for testers

void ReplayTool::SaveTimeHandler() {
    if (!_battleMapView->BattleIsRunning()) return;
    // Kept as a distance from the start, not as a clock time, so it fits a replay that starts
    // later. At server time 540000 and start 500000 the mark is 40000.
    _lastSavedOffset = Holder::SyncQueue->ServerTime() - _battleMapView->BattleStartedTime();
    _resetSavedOffset = false;
    WithHud([left = _battleMapView->SecondsOnTimer()](UIFormPlayingReplay& form) {
        form.SetLoadBtnText(FormUtility::FormatSecondsTwoMaxNoZeros(left, /*fullName=*/false, /*includeSeconds=*/true));
    });
}

// Without a mark the replay goes to its last seconds.
void ReplayTool::LoadTimeHandler() {
    if (!_battleMapView->BattleIsRunning()) return;
    const int64_t mark = _battleMapView->BattleStartedTime() + _lastSavedOffset;
    // A mark still ahead is reached by moving the server time forward. Going back needs the replay
    // to start over, and BattleBeginHandler then skips to the mark.
    if (Holder::SyncQueue->ServerTime() <= mark) return Holder::SyncQueue->UpdateServerTime(mark);
    if (_lastSavedOffset == 0) {
        // With TimeForBattle at 180000 the offset becomes 165000. The flag makes
        // BattleBeginHandler drop it after one use, so it does not stand as a mark the player has
        // set.
        _lastSavedOffset = _battleMapView->TimeForBattle - 15000;
        _resetSavedOffset = true;
    }
    PlayAgainHandler();
}

void ReplayTool::RunInCheckerMode() {
    Holder::AppGlobalState->CheckMode = true;
    PlayAgainHandler();
}

std::string ReplayTool::CheckerText() const {
    const BattleMapView& view = *_battleMapView;
    std::string text = "saved data / #Gcurrent data## / diff\n";
    const auto compare = [&](std::string_view name, int32_t saved, int32_t current) {
        // The difference is saved minus current, so 2 stars on record and 3 now give -1.
        text += Format("{0} {1} / #G{2}## / {3}\n", name, saved, current, saved - current);
    };
    const bool won = view.Stars > 0;
    compare("stars", _libModel.ReplayEarnedStars, view.Stars);
    // A battle without stars counts as one without loot, whatever the view has gathered, so 0 is
    // compared.
    compare("minerals", _libModel.ReplayEarnedMinerals, won ? view.MineralsEarned : 0);
    compare("uranium", _libModel.ReplayEarnedUranium, won ? view.UraniumEarned : 0);
    compare("gold_ore", _libModel.ReplayEarnedGoldOre, won ? view.GoldOreEarned : 0);
    compare("crystal", int32_t(_libModel.ReplayEarnedCrystal), int32_t(won ? view.Crystal : CrystalType::none));
    const bool isSame = ReplayViewHelper::AreReplayBattleResultsEqualToReplayInfo(view);
    return text + Format("replay ok? = {0}\nDMG: {1}%", isSame ? "#Gtrue##" : "#Rfalse##", view.TotalDamage);
}

} // namespace orvanta
