/*
 * Governs the time of a replay: start, pause, waiting for data, speed and the second run of a test
 * battle. A pause stops the time scale and remembers the server time, and resuming restores both.
 * In a live replay CheckStreamingDefence pauses at the end of the known log, and either it or
 * ProcessNewReplayData resumes when more has come. New data is recognised by comparing the model's
 * length with _lastReplayLength, so that value must be saved whenever data is taken in.
 */
#include "views/battle/BattleMapView.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/SyncQueue.h"
#include "tools/replay/ReplayTool.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

namespace {

// The further a live replay lags behind its battle, the faster it plays.
int32_t SpeedForLag(int32_t lag) {
    // The order matters, since the first limit exceeded decides. A lag equal to a limit does not
    // exceed it: if the lowest limit were 10, a lag of 10 would play at 1 and 11 at 2.
    if (lag > ConfigConstants::max_speed_live_replay_diff) return 16;
    if (lag > ConfigConstants::eightx_speed_live_replay_diff) return 8;
    if (lag > ConfigConstants::fourx_speed_live_replay_diff) return 4;
    return lag > ConfigConstants::double_speed_live_replay_diff ? 2 : 1;
}

std::optional<OrderedMap<std::string, int32_t>> CountsIn(const Value& table) {
    // A missing table gives no value, while an empty one gives an empty map, so the two remain
    // distinguishable.
    if (!table.AsDictionary()) return std::nullopt;
    OrderedMap<std::string, int32_t> counts;
    for (const auto& [key, count] : *table.AsDictionary()) counts.Set(key, count.ToInt());
    return counts;
}

} // namespace

void BattleMapView::StartReplayManually() {
    if (_battleBegan || _battleEnded) return;
    if (!_libModel->TutorialCompleted()) MusicManager::instance()->StartBattleMusic();
    BeginBattle();
}

// These two serve the application's pause and the wait for data. The player's own pause goes before both.

void BattleMapView::PauseReplay() {
    // A second pause must not get through: it would save the scale 0 as the one to return to, and
    // time would stay stopped after resuming.
    if (!IsReplay() || _replayPaused || _replayPausedByUser) return;
    _timeScaleWas = Time::Scale();
    Time::SetScale(0);
    _replayPausedTime = _syncQueue->ServerTime();
    _replayPaused = true;
    MasterAudioHelper::PauseGlobalSFX();
    zoLog::Debug(this, "REPLAY PAUSED");
}

void BattleMapView::ResumeReplay() {
    if (!_replayPaused || !IsReplay() || _replayPausedByUser) return;
    // Undoes PauseReplay step by step. A replay paused at 40000 continues at 40000, even if 15
    // seconds have gone by meanwhile.
    Time::SetScale(_timeScaleWas);
    _replayPaused = false;
    // The pause was no time of the battle.
    _syncQueue->UpdateServerTime(_replayPausedTime);
    MasterAudioHelper::ResumeGlobalSFX();
    zoLog::Debug(this, "REPLAY RESUMED");
}

// A live replay waits whenever it has shown all that it has got.

bool BattleMapView::CheckStreamingDefence() {
    if (!_battleBegan || !IsReplay()) return false;
    if (!_waitingForNextDeployLog) {
        // Waiting begins only for a live replay with an incomplete log whose known end has been
        // reached.
        if (!_libModel->StreamingReplay || _libModel->FullLog || _endBattleTime > _syncQueue->ServerTime())
            return false;
        _waitingForNextDeployLog = true;
        StreamingReplayPaused();
        PauseReplay();
        // Real time is needed here, because the pause has just set the time scale to 0.
        _lastStreamingPauseAt = Time::Real();
        return true;
    }
    // A changed length or a finished log ends the wait.
    if (_libModel->ReplayLength != _lastReplayLength || _libModel->FullLog) {
        ResumeStreamingReplay();
        return false;
    }
    ++_logNotChangedTimes;
    auto* tool = RootToolAs<ReplayTool>();
    if (!tool || !_lastStreamingPauseAt) return true;
    // Adds the seconds waited to the length already known, which is in milliseconds: 90500 gives
    // 90, and after 30 seconds of waiting the sum is 120. Past the configured interval the viewer
    // is taken home.
    const float secondsOfBattle = Time::Real() - *_lastStreamingPauseAt + static_cast<float>(_lastReplayLength / 1000);
    if (secondsOfBattle > static_cast<float>(ConfigConstants::streaming_pause_wait_interval)) tool->ReturnHome();
    return true;
}

void BattleMapView::ResumeStreamingReplay() {
    _logNotChangedTimes = 0;
    _waitingForNextDeployLog = false;
    ResumeReplay();
    StreamingReplayUnpaused();
}

void BattleMapView::ProcessNewReplayData() {
    // The length and the end time are renewed before the replay resumes. Otherwise the next
    // CheckStreamingDefence would still see the old end and pause again.
    SaveReplayLength();
    UpdateEndBattleTime();
    ViewHelper->ProcessDeployLog(*this);
    if (auto* tool = RootToolAs<ReplayTool>()) tool->CheckTimeAndReturnHomeButton();
    if (_replayPaused || _waitingForNextDeployLog) ResumeStreamingReplay();
    zoLog::Info(this, "REPLAY LENGTH CHANGED");
}

void BattleMapView::SaveReplayLength() {
    _lastReplayLength = _libModel->ReplayLength;
}

void BattleMapView::UpdateEndBattleTime() {
    _endBattleTime = _battleStartedTime + _libModel->ReplayLength;
}

void BattleMapView::UpdateStreamingReplaySpeed() {
    if (!_battleBegan || !IsReplay() || !_libModel->StreamingReplay) return;
    // With the full log there is nothing to catch up with, so the lag counts as 0 and the speed is
    // 1.
    _appGlobalState->SetSpeed(SpeedForLag(_libModel->FullLog ? 0 : _libModel->ReplayLength - StreamedLength()));
}

// A test battle checks itself: it is played again as soon as it is over.

void BattleMapView::SaveDataForReplayCheck() {
    // Keeps the outcome in members of its own, so that RunReplayCheck can hand it over later.
    _actionForReplayCheck = GetBattleAction(std::nullopt, /*forDryMode=*/false);
    _replayLengthForCheck = GetBattleLength();
    _starsForCheck = Stars;
    // Without a star the loot is recorded as 0, and the crystal as none, whatever the counters
    // show.
    _mineralsForCheck = Stars > 0 ? MineralsEarned : 0;
    _uraniumForCheck = Stars > 0 ? UraniumEarned : 0;
    _goldOreForCheck = Stars > 0 ? GoldOreEarned : 0;
    _crystalForCheck = static_cast<int32_t>(Stars > 0 ? Crystal : CrystalType::none);
}

void BattleMapView::RunReplayCheck() {
    // Needs the action that SaveDataForReplayCheck has stored; without it there is nothing to play
    // again.
    if (!_actionForReplayCheck || !_battleBegan) return;
    const Dictionary& battle = *_actionForReplayCheck->Parameters;
    CheckedBattle check{.ReplayLength = _replayLengthForCheck,
                        .AttackInfoDestroyed = CountsIn(battle["attack_info_destroyed"]),
                        .AttackInfo = CountsIn(battle["attack_info"]),
                        .FixedCollect = DictionaryUtils::GetIntOrDefault(&battle, "fixed_collect", 0),
                        .Crystal = std::to_string(_crystalForCheck),
                        .Stars = _starsForCheck,
                        .AttackerMinerals = _mineralsForCheck,
                        .AttackerUranium = _uraniumForCheck,
                        .AttackerGoldOre = _goldOreForCheck,
                        .BattleLog = battle["battle_log"].ToText(),
                        .DeployLog = battle["deployed_units"].AsDictionary()};
    _app->RunCurrentBattleInCheckerMode(std::move(check)).Forget();
}

} // namespace orvanta
