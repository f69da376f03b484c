/*
 * Plays a list of recorded battles in turn and collects frame rate, memory and pool figures for
 * each. StartReplay loads the battle at _battleIndex, OnBattleInstantiated hooks up its view,
 * OnBattleBegin clears the counters and OnLateFrame adds to them. OnBattleEnd stores a row and
 * goes on to StartNextBattle, which raises the index and calls StartReplay again. After the last
 * battle a row for the whole run follows. CallBenchmarkCompletedEvent hands the rows to the
 * listeners, while a component that is disabled before that hands them none.
 */
#include "debug/benchmarks/Benchmark.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "assets/prewarm/StoredBattle.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Json.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/FpsCounter.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "sync/records/Waypoint.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<Benchmark> registered;

// The speed is const, so flipping the switch during a run has no effect on it.
Benchmark::Benchmark() : _battleSpeed(DebugTool::FOUR_X_BENCHMARK ? 4 : 1) {}

Benchmark::~Benchmark() = default;

// ---- Its life

void Benchmark::OnEnable() {
    ObjectsPool::instance().RequestObjectEvent.Add(this, &Benchmark::OnObjectRequested);
}

void Benchmark::OnDisable() {
    ObjectsPool::instance().RequestObjectEvent.Remove(this, &Benchmark::OnObjectRequested);
    // Listeners learn here of a run that was broken off. After a normal end BenchmarkManager has
    // already unsubscribed, so it gets no second call.
    AllCompletedEvent(std::nullopt);
}

void Benchmark::OnStart() {
    RUNNING_IN_BENCHMARK_MODE = true;
    Holder::AppViews->OnBattleInstantiated.Add(this, &Benchmark::OnBattleInstantiated);
}

void Benchmark::OnRemoved() {
    ReleaseBattleView();
    Holder::AppViews->OnBattleInstantiated.Remove(this, &Benchmark::OnBattleInstantiated);
    // The event and the flag are static and outlive this component. Handlers left in place would
    // go on to change the battles of the next run.
    BeforeSimulateBattle.Clear();
    RUNNING_IN_BENCHMARK_MODE = false;
}

// ---- One battle after another

std::vector<Ref<SyncData>> Benchmark::LoadReplaysData(std::string_view path) {
    const TextAsset* text = Resources::Load<TextAsset>(path);
    if (!text) throw InvalidOperationError("Can't load replays at path " + std::string(path));
    std::optional<std::vector<Ref<SyncData>>> replays = ReadReplays(text->Text());
    if (!replays) throw InvalidOperationError("Can't parse file with path " + std::string(path));
    return *std::move(replays);
}

std::optional<std::vector<Ref<SyncData>>> Benchmark::ReadReplays(std::string_view text) {
    Value tree;
    // This points into tree, which has to live until the loop is done. An empty list gives an
    // empty vector rather than none, and StartReplay then finishes at once.
    const List* answers =
        Json::TryRead(text, tree) && tree.AsDictionary() ? (*tree.AsDictionary())["Replays"].AsList() : nullptr;
    if (!answers) return std::nullopt;
    std::vector<Ref<SyncData>> replays;
    for (const Value& answer : *answers) replays.push_back(SyncData::FromValue(answer));
    return replays;
}

void Benchmark::StartReplays() {
    _replays = LoadReplaysData("Tests/benchmark");
    _statsDataList.clear();
    _allCompleted = false;
    StartReplay(_run.Restart({DestroyToken()})).Forget();
}

Task<> Benchmark::StartReplay(CancellationToken token) {
    // With _allCompleted set, CallBenchmarkCompletedEvent adds no further rows, since the last
    // battle's end has already added the one for the whole run.
    if (_battleIndex >= int32_t(_replays.size())) {
        _allCompleted = true;
        Holder::App->SendNeedWorldRequest(false, false).Forget(); // On its way out it ends the run.
        co_return;
    }
    StoredBattle::SetQuiet(true);
    _wasPausedOrSpeedChanged = false;
    const Ref<SyncData> response = _replays[size_t(_battleIndex)];
    response->system->replay_length = ReplayLength;
    response->system->session_id = "new_session";
    response->perf_settings = PERF_SETTINGS;
    response->camera_waypoints = New<Dictionary>();
    const std::string& name = response->system->name;
    // A replay without a name is called by its place, counted from 1, so index 0 gives replay_1.
    // The name is taken before the event below, so a handler that changes the response doesn't
    // rename the row.
    _replayName = name.empty() ? "replay_" + std::to_string(_battleIndex + 1) : name;
    // Handlers come after the settings above, so their changes to the response win.
    BeforeSimulateBattle(*response);

    const Handle<BattleMapView> view = co_await Holder::App->LoadViewForSimulateBattle(response, token);
    if (!view || token.IsCancelled()) co_return;
    GameCamera& camera = *Holder::GameCamera;
    camera.DragControl()->CameraToDefaultPosition();
    // CallBenchmarkCompletedEvent turns dragging on again.
    camera.DragControl()->CameraDragEnabled = false;
    camera.HeightControl()->SetPercent(1);
    camera.LockCamera();
}

Task<> Benchmark::StartNextBattle(CancellationToken token) {
    if (co_await Frame::Next(token).Quietly()) co_return;
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/false,
                                             /*isScan=*/false);
    // Unsubscribes before the index is raised, so a late event of the old battle can't be booked
    // under the next one.
    ReleaseBattleView();
    if (co_await Frame::Next(token).Quietly()) co_return;
    Holder::PopupsManager->DestroyMainPopupTool();
    ++_battleIndex;
    StartReplay(token).Forget();
}

void Benchmark::OnBattleInstantiated(BattleMapView& view) {
    ReleaseBattleView();
    _battleMapView = &view;
    Holder::AppGlobalState->SetSpeed(_battleSpeed);
    static const Waypoint start({1.4f, 0, -1.6f}, 1, {-0.1f, 0, -0.1f, 1}, -17.91f);
    Track::SetCameraToTheTargetPosition(*Holder::GameCamera, start);
    view.BattleBegin.Add(this, &Benchmark::OnBattleBegin);
    view.BattleEnd.Add(this, &Benchmark::OnBattleEnd);
}

void Benchmark::ReleaseBattleView() {
    if (!_battleMapView) return;
    _battleMapView->BattleBegin.Remove(this, &Benchmark::OnBattleBegin);
    _battleMapView->BattleEnd.Remove(this, &Benchmark::OnBattleEnd);
    _battleMapView = nullptr;
}

void Benchmark::CallBenchmarkCompletedEvent() {
    // A listener may destroy this component's object, as BenchmarkManager does, so this reference
    // keeps it alive until the method returns.
    const Ref self(this);
    // A run ended early still gets a row for the battle in progress and one for the whole run.
    if (!_allCompleted) {
        _run.Cancel();
        CompleteStatDataAndSend(/*forceComplete=*/true);
    }
    ReleaseBattleView();
    AllCompletedEvent(_statsDataList);
    Holder::GameCamera->DragControl()->CameraDragEnabled = true;
}

// ---- What it measures

int64_t Benchmark::Mem() {
    const MemoryManagement::Stat* memory = FpsCounter::MemoryStat();
    return memory ? memory->GetMemoryMb() : 0;
}

void Benchmark::OnBattleBegin() {
    // The sums of the run are cleared with the first battle alone, so frames before it don't count
    // and later battles add up.
    if (_battleIndex == 0) {
        _statsDataList.clear();
        _allReplaysFpsSum = _allReplaysMemSum = 0;
    }
    // OnObjectRequested writes into this row at any time, so wiping it also drops the pool
    // requests counted while the battle was loading.
    _replayStatsData = {};
    _replayStatsData.mem_on_start = float(Mem());
    _framesCountByRate.Clear();
    _replayPoints = 0;
    _replayFpsSum = _replayMemSum = 0;
}

void Benchmark::OnLateFrame() {
    const float fps = FpsCounter::FPS();
    const auto memory = float(Mem());
    _replayFpsSum += fps;
    _allReplaysFpsSum += fps;
    _replayMemSum += memory;
    _allReplaysMemSum += memory;
    ++_replayPoints;
    // Mem gives 0 when the figure is unknown, and that would otherwise become the lowest value.
    if (memory >= 1) _replayStatsData.ControlMinMaxStatsValues(memory);
    _framesCountByRate.Add(fps);
    // Turns around the vertical axis through the origin. At 5 degrees a second, a frame of 0.02
    // seconds moves the camera by 0.1 degrees.
    if (_battleMapView) Holder::GameCamera->GetTransform().RotateAround({}, {0, 1, 0}, -OrbitSpeed * Time::Delta());
}

void Benchmark::OnObjectRequested(const std::string&, const std::string&, ObjectPrefabType, ObjectSource source) {
    _replayStatsData.Pool.AddRequest(source);
}

void Benchmark::OnBattleEnd() {
    CompleteStatDataAndSend(/*forceComplete=*/false);
    StartNextBattle(DestroyToken()).Forget();
}

void Benchmark::CompleteStatDataAndSend(bool forceComplete) {
    StatsData& data = _replayStatsData;
    data.replay_name = _replayName;
    data.mem_on_end = float(Mem());
    data.may_be_incorrect = _wasPausedOrSpeedChanged;
    // Without a single frame the averages keep their starting values, which avoids a division by
    // zero. Two frames at 60 and 30 fps give an average of 45.
    if (_replayPoints > 0) {
        data.frames = _replayPoints;
        data.mem_avg = _replayMemSum / float(data.frames);
        data.fps_avg = _replayFpsSum / float(data.frames);
        data.onePercentLow = _framesCountByRate.CalcOnePercentLow(data.frames);
        data.onePercentHigh = _framesCountByRate.CalcOnePercentHigh(data.frames);
    }
    _statsDataList.push_back(data);
    // With three replays the row of the run follows index 2. It is built from the rows already
    // stored, so the battle's own row has to be pushed first.
    if (forceComplete || _battleIndex >= int32_t(_replays.size()) - 1) _statsDataList.push_back(CreateAverageStat());
}

// The sums of the run hold the frames between its battles too, which the battles' own counts leave out.
StatsData Benchmark::CreateAverageStat() const {
    StatsData all;
    all.replay_name = "final_results";
    int32_t frames = 0;
    for (const StatsData& battle : _statsDataList) {
        frames += battle.frames;
        // Each battle weighs the same here, however long it was: lows of 20 and 40 give 30. The
        // averages below divide by the number of frames instead.
        all.onePercentLow += battle.onePercentLow / float(_statsDataList.size());
        all.onePercentHigh += battle.onePercentHigh / float(_statsDataList.size());
        all.mem_min = std::min(all.mem_min, battle.mem_min);
        all.mem_max = std::max(all.mem_max, battle.mem_max);
        all.may_be_incorrect |= battle.may_be_incorrect;
    }
    if (frames > 0) {
        all.fps_avg = _allReplaysFpsSum / float(frames);
        all.mem_avg = _allReplaysMemSum / float(frames);
    }
    // Both calls need at least one row, which CompleteStatDataAndSend has just added. The row of
    // the run isn't in the list yet, so these are the first and the last battle.
    all.mem_on_start = _statsDataList.front().mem_on_start;
    all.mem_on_end = _statsDataList.back().mem_on_end;
    return all;
}

} // namespace orvanta
