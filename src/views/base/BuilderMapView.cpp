/*
 * Drives the player's base from loading to teardown. In each frame OnFrame moves the server time
 * on, runs the logic and drawing of the objects, and then passes on the model's changes and the
 * queued commands. About once a second it also refreshes bubbles, collectors and boosts, though
 * only in the Builder state. Listen holds one list of signals for both joining and leaving, and
 * its handlers deal with squads, pauses and the connection. Dispose ends subscriptions and jobs
 * before it destroys the objects they work on.
 */
#include "views/base/BuilderMapView.h"

#include "app/managers/AskForReviewSupport.h"
#include "app/managers/PauseManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/AppSignals.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/DonationSignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "assets/prewarm/PrewarmMapViewLoader.h"
#include "battle/ai/AI.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/paths/UnitPath.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "features/common/TimerManager.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "features/zerg/RuzozZigguratHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/rules/SyncQueueChecker.h"
#include "model/world/LibModel.h"
#include "net/hub/IHalvexConnection.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/PerformanceMonitor.h"
#include "sync/queue/SyncQueue.h"
#include "tools/replay/ReplayTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squadwar/SquadWarV2Tool.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/forms/UIScreenshoter.h"
#include "views/base/LandSkin.h"
#include "views/map/MapLists.h"
#include "visuals/buildings/SceneChessViewController.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

// It exists for what its constructor does at program start, and nothing below reads it.
static const Registered<BuilderMapView> registered;

BuilderMapView::BuilderMapView() = default;

// Dispose may have stopped the jobs already. StopJobs leaves null in each handle, so a second call
// has no old job to stop.
BuilderMapView::~BuilderMapView() {
    StopJobs();
}

std::shared_ptr<IPrewarmLoader> BuilderMapView::GetPrewarmLoader() {
    // The loader is kept in the member as well as returned, so the view and its caller share it.
    return _prewarmLoader = Shared(_container->Make<PrewarmBuilderMapViewLoader>(GetLandSkinHelper()));
}

Ref<ILandSkinHelper> BuilderMapView::GetLandSkinHelper() {
    // The helper is made on the first request, and later calls get the same one.
    if (!_landSkinHelper) _landSkinHelper = New<BuilderLandSkinHelper>(*_libModel);
    return _landSkinHelper;
}

Task<> BuilderMapView::AfterViewInited() {
    if (_appGlobalState->AppState == AppState::Builder) TransferSpecialEventResourceFromOnlineWithCheck();
    ReplayTool::_resetSavedOffset = true;
    co_await MapView::AfterViewInited();
    // The view can be cancelled while the base class is still waiting. The camera, the grid and
    // the model are then left alone.
    if (CancellationToken.IsCancelled()) co_return;
    _gameCamera->HeightControl()->CheckOutback(/*enable=*/true);
    if (SceneChessViewController* grid = SceneRenderMgr::GetChessViewController()) grid->HideChess(/*smooth=*/false);
    _libModel->RequestSquadInfo = _libModel->SquadWarReplay = false;
    CheckStarBonus();
}

// ---- The frame

void BuilderMapView::OnFrame() {
    // Nothing of the frame runs before the view is ready or after Dispose has set Disposed, so the
    // steps below need no such tests of their own.
    if (!Initialized || _appGlobalState->Quitting || Disposed || _app->isFbFormShowing) return;
    FrameBudgetManager::NewFrame();
    EffectInstantiateQueue::instance().Execute(_gameCamera->MainCamera());
    OnlineStateManager::Instance().NotifyIfDirty();
    // The flag works once, as the exchange clears it while reading. Setting the last touch to now
    // has to come before the call below, which would otherwise count from an older touch.
    if (std::exchange(_askForReviewSupport->FirstTimeUpdateControlForRateMe, false)) {
        if (TouchControl* touches = TouchControl::instance()) touches->SetLastTouchTime(Time::Real());
    }
    // It comes some seconds after the last touch.
    _askForReviewSupport->ShowRateMeDialogIfNeed(/*force=*/false).Forget();
    // The clock moves before the map, the timer and the commands read it, so they work with the
    // time of this frame.
    IncrementServerTime();
    // This block runs in the first full frame only.
    if (!std::exchange(_realStartCalled, true)) {
        if (_libModel->TutorialCompleted()) SetMapBorderState(VISUAL_STATE::PULSE);
        _sceneLoadedTime = _syncQueue->ServerTime();
    }
    RunMap();
    // ServerTime counts in milliseconds here. The timer restarts from the present moment and not
    // from the previous mark, so a gap of 3500 leads to one call and not to three.
    if (_syncQueue->ServerTime() - _builderTimer >= 1000) {
        OnBuilderTimer();
        _builderTimer = _syncQueue->ServerTime();
    }
    ProcessRearmAll();
    ProcessReloadAll();
    if (PreviewObject) PreviewObject->Update(/*at=*/0, /*checkAt=*/false);

    // Observers hear of the changes made by the map, the timer and the two passes above before the
    // queue is handled.
    _libModel->NotifyAboutAllChanges();
    SendActions(/*notifyNow=*/false);
    // The check of the last sync is kept to the player's own base after the tutorial.
    if (_libModel->TutorialCompleted() && _appGlobalState->AppState == AppState::Builder) {
        StaticDependenciesHolder::SyncQueueChecker->CheckLastSync();
    }
    CheckNewObjects();
    UpdatePhysics(/*limitSpeed=*/false);
    if (auto* ziggurat = RootToolAs<ZikkuratRuzozTool>(); ziggurat && !ziggurat->IsDestroying())
        ziggurat->PerformTaps();
}

// The base stands still while a picture of it covers the screen.
void BuilderMapView::RunMap() {
    const bool stands = UIScreenshoter::ScreenshotCounter != 0 && !DoNotStopTimeTESTONLY;
    // The exchange returns the state of the frame before, so the time scale is touched only when
    // the state changes and not in every frame.
    if (std::exchange(_timeWasStopped, stands) != stands) Time::SetScale(stands ? 0 : 1);
    if (stands) return;
    // The largest possible value leaves the run of the AI without a practical limit.
    AIRun(std::numeric_limits<int64_t>::max());
    RenderModels(/*battle=*/false);
}

void BuilderMapView::OnBuilderTimer() {
    if (_appGlobalState->AppState != AppState::Builder) return;
    // The counter grows before it is compared, so with a frequency of 5 the sixth call does the
    // work and starts again from 0. The boosts below count in the same way.
    if (++_collectorsUpdateCounter > COLLECTORS_UPDATE_FREQUENCY) {
        UpdateCollectorsPrefabs(CancellationToken).Forget();
        _collectorsUpdateCounter = 0;
    }
    if (++_boostUpdateCounter > BOOST_UPDATE_FREQUENCY) {
        UpdateBoostableBuildings();
        _boostUpdateCounter = 0;
    }
    UpdateProgressBubbles();
    BuilderTimer();
}

void BuilderMapView::UpdateProgressBubbles() {
    // While a picture is being taken the bubbles stay as they are.
    if (UIScreenshoter::ScreenshotCounter > 0) return;
    const auto update = [](const auto& objects) {
        for (const auto& obj : objects) UpdateBubblesForObject(obj.get());
    };
    if (Mode != BuilderMode::ruzoz_base) return update(ObjectsOf(MapObjectsGeneral));
    // In ruzoz_base mode only the groups listed here are refreshed, so a new kind of building with
    // bubbles has to be added to them.
    update(MapObjectList{GeneticLabZergBuilding, EvolutionChamber, Incubator});
    update(ZergFactories);
    update(ZergFactoryResearchCenters);
    update(ZergMilitaryBases);
    update(ZergUnitsLabs);
}

void BuilderMapView::UpdateBubblesForObject(MapObject* obj) {
    // The three single buildings of ruzoz_base are passed in without a test and may be absent,
    // which this line catches.
    if (!obj) return;
    obj->UpdateProgressBubble();
    obj->UpdateHintBubble();
    obj->UpdateNameLevelBubble();
}

void BuilderMapView::TouchHandler() {
    // A touch breaks off the camera flight only after the tutorial, and until then the flight runs
    // to its end.
    if (_libModel->TutorialCompleted()) _flyBy->KillMove();
}

void BuilderMapView::CheckTimeOut() {
    using GlobalConstants::DialogStrings;
    // The test for an instance has to come first, as the next condition uses it without looking. A
    // touch exactly InactiveTimeout ago does not yet raise the question.
    if (!TouchControl::isInstantinated() ||
        Time::Real() - TouchControl::instance()->LastTouchTime() <= GlobalConstants::InactiveTimeout)
        return;
    _signalBus->Fire(ShowRestartAppFormSignal{.Message = DialogStrings::AreYouHereQuestion,
                                              .Title = DialogStrings::AreYouHereTitle,
                                              .Button = DialogStrings::YesIAmAnswer});
}

// Storages are matched by the name of the resource in their config. A result of 0 means that no
// storage holds it.
int32_t BuilderMapView::GetSpaceportIdForResource(ResourceType res) const {
    const MapObject* port =
        FirstOf(SpaceportStorages, [res](const MapObject& obj) { return obj.ItemText("Resource") == NameOf(res); });
    return port ? port->ObjectId() : 0;
}

// ---- What it listens to

void BuilderMapView::SubscribeToEvents() {
    Listen(/*listen=*/true);
}

void BuilderMapView::UnsubscribeToEvents() {
    Listen(/*listen=*/false);
}

// Joins or leaves everything according to the flag. A signal added to this one list is thereby
// also given up in Dispose. Bus signals go through hear, and events that belong to an object go
// through link.
void BuilderMapView::Listen(bool listen) {
    SignalBus& bus = *_signalBus;
    const auto hear = [&](auto method) {
        if (listen)
            bus.Subscribe(this, method);
        else
            bus.TryUnsubscribe(this, method);
    };
    const auto link = [&](auto& event, auto method) {
        if (listen)
            event.Add(this, method);
        else
            event.Remove(this, method);
    };
    hear(&BuilderMapView::HalvexConnectionStateChangedHandler);
    // SquadChangedHandler takes no signal, so the type cannot be deduced from the method and is
    // written out here.
    if (listen)
        bus.Subscribe<OnSquadChangedSignal>(this, &BuilderMapView::SquadChangedHandler);
    else
        bus.TryUnsubscribe<OnSquadChangedSignal>(this, &BuilderMapView::SquadChangedHandler);
    hear(&BuilderMapView::DonateUnitHandler);
    hear(&BuilderMapView::UnitDonated);
    hear(&BuilderMapView::InfoUnitDonatedHandler);
    hear(&MapView::OnlineUpdated);
    hear(&BuilderMapView::OnSquadKicked);
    hear(&BuilderMapView::OnSquadWarBattleEvent);
    hear(&MapView::SquadWarStateChanged);
    // These events belong to objects that do not depend on this view, so the link has to be
    // removed before the view goes, or they would call into a destroyed object.
    link(OnlineStateManager::Instance().OnlineChanged, &MapView::OnOnlineChangedForUid);
    link(PauseManager::Paused, &BuilderMapView::PausedHandler);
    link(_libProcessor->QuestFinishedCallback, &BuilderMapView::QuestFinishedHandler);
    link(_libProcessor->QuestStartedCallback, &BuilderMapView::QuestStarteddHandler);
    hear(&BuilderMapView::NewMessageHandler);
}

void BuilderMapView::UnsubscribeToModelChangedAndResyncEvents() {
    _app->GameResumedNoResync.Remove(this, &BuilderMapView::GameResumedNoResyncHandler);
    UnsubscribeFromRules();
}

void BuilderMapView::HalvexConnectionStateChangedHandler(const HalvexConnectionStateChangedSignal& signal) {
    // Only the loss of the connection matters here, and other states change nothing.
    if (signal.ConnectionState == ConnectionState::Disconnected) OnlineStateManager::Instance().SetResetPatches();
}

void BuilderMapView::PausedHandler(bool pause) {
    if (PlatformHelper::IsEditor()) return;
    // Coming back from a pause, a squad member has his squad loaded again, except while the squad
    // war tool is the root. PauseCallback follows in either direction.
    if (!pause && _libModel->IsInSquad() && !RootToolAs<SquadWarV2Tool>()) {
        SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/true, std::nullopt);
    }
    PauseCallback(pause);
}

void BuilderMapView::GameResumedNoResyncHandler() {
    if (_appGlobalState->AppState != AppState::Builder) return;
    // The clock is brought up to date first, since each object is compared with it below.
    IncrementServerTime();
    // The braces copy both lists, so an object that finishes and changes the map does not disturb
    // the loop.
    for (const MapObjectList& objects : {ObjectsOf(MapObjectsGeneral), Asteroids}) {
        for (const Ref<MapObject>& obj : objects) ExecuteOnFinishOrResetAt(*obj);
    }
    SendActions(/*notifyNow=*/true);
}

// Brings one object in line with the clock after a resume. An At of 0 or less means that nothing
// is running. With an At of 500, the timer starts again at 499, while at 500 or later the work is
// finished at once. The sending is left to the caller, after all the objects.
void BuilderMapView::ExecuteOnFinishOrResetAt(MapObject& obj) {
    if (obj.At() <= 0) return;
    if (_syncQueue->ServerTimeSec() < obj.At())
        obj.StartTimer();
    else
        obj.ExecuteOnFinish(/*process=*/false);
}

// ---- Its end

void BuilderMapView::KillAllTimers() {
    for (const auto& [id, obj] : MapObjectsGeneral) obj->KillTimer();
}

void BuilderMapView::KillAllTimersAndFinishBuildingAnimation(bool forSquadWar) {
    for (const auto& [id, obj] : MapObjectsGeneral) {
        obj->KillTimer();
        obj->SetBuildsiteForEditorMode(forSquadWar);
    }
}

void BuilderMapView::ClearAllObjectsBubbles() {
    for (const auto& [id, obj] : MapObjectsGeneral) {
        obj->ReturnAllBubbles();
        // Only walls have their position synced and their height set at once. Other objects just
        // give back their bubbles.
        if (!obj->IsWall()) continue;
        obj->SyncModelPositionWithPosition();
        obj->MoveGameObjectToYImmediate();
    }
}

void BuilderMapView::KillSpaceportJobs() {
    for (const Ref<MapObject>& obj : SpaceportStorages) {
        if (auto* port = As<SpaceportStorageBuilderMapObject>(obj.get())) port->ReleaseHarvestersAndKillAllJobs();
    }
}

// Each handle is set to null before its job is killed, so the method can be called repeatedly, and
// code that runs during the kill finds the handle already empty.
void BuilderMapView::StopJobs() {
    for (Ref<Job>* job : {&_shipMovingJob, &_daysUpdateJob, &_startAsteroidCampaignJob, &_starBonusJob}) {
        JobHelper::kill_job(std::exchange(*job, nullptr));
    }
}

// Takes the view apart in stages: background work and subscriptions first, then the tool, then the
// objects, and last the scenery and pools.
void BuilderMapView::Dispose() {
    _cts.Cancel();
    _ruzozBaseHelper->UnloadRuzozBaseAsync().Forget();
    _ruzozZigguratHelper->UnloadZergZigguratAsync().Forget();
    SpecialEventsHelper::StopSpecialEventJobs();
    SquadEventHelper::StopSquadEventJobs();
    _squadWarHelper->StopSquadWarEventsTracking();
    // From here on OnFrame returns at its first line, so no frame works on a view that is partly
    // gone.
    Disposed = true;
    newObjects.clear();
    TimerManager::Instance().Clear();
    SquadDataLoaderHelper::Instance().Release();
    ResetHighlightClassAndAction();
    UnsubscribeToEvents();
    DestroyZergResourcesTool();

    Destroying = true;
    StopJobs();
    _asteroidToFocus = nullptr;
    _flyBy->Stop();
    // The time scale is global. Were the view to go while a picture held the time still, it would
    // stay at 0 for whatever comes next.
    if (std::exchange(_timeWasStopped, false)) Time::SetScale(1);
    _performanceMonitor->SaveLastPerformanceStatus();
    UnsubscribeToModelChangedAndResyncEvents();
    SelectObjectTool::KillLastDeselectJob();
    // The tool goes before the objects, because it may still hold a selection among them.
    DestroyTool();
    // A selection that has just ended began another.
    SelectObjectTool::KillLastDeselectJob();
    DestroyPrefabsAndObjects();
    UnitPath::Reset();

    _libModel->RemoveSubsriptionFromInbox();
    _libModel->RemoveBonusDeduvaFromInbox();
    _libModel->RemoveSpecialDeduvaFromInbox();
    RemoveScenery();
    if (App::ResetObjectsPool) ObjectsPool::instance().reset(/*clearTaken=*/false);
    SetStartPointMarker(/*shown=*/false);
    // The member is null before the helper's Dispose runs, so nothing called from there can reach
    // the helper through the view.
    if (ObjectsCleanHelper) std::exchange(ObjectsCleanHelper, nullptr)->Dispose();
    orvanta::AI::Reset();
}

void BuilderMapView::RemoveScenery() {
    DestroyDeepIntegrationObject();
    DestroyGalacticPortObject();
    _squadEventHelper->DestroyHallOfFameArtifactObject();
    DestroyRuzozCampaignObjectsController();
    ClearOrvantaPassBubble();
}

} // namespace orvanta
