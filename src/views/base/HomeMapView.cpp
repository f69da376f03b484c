/*
 * Brings the player's base to life, keeps its timers and drones going, and takes it down again.
 * Init resets the session and calls Initialize, which finishes overdue work before it creates the
 * buildings and units; only then does the view follow the changes of the world. PrepareFirstTool
 * restores the former tools or creates the main one, and then greets the player. The steps are
 * coroutines that share one token and stop at the next check once it is cancelled, so their order
 * matters. Dispose saves what must outlive the view and then releases the rest.
 */
#include "views/base/HomeMapView.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/EconomySignals.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/ai/AI.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/combat/UnitParams.h"
#include "battle/objects/ObjectStates.h"
#include "battle/units/Unit.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/TillTimer.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "features/army/AllStatues.h"
#include "features/common/Timers.h"
#include "features/donations/DonateData.h"
#include "features/drones/HeroDronesModel.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/offers/OffersHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/quests/TasksHelper.h"
#include "features/quests/UnlockersHelper.h"
#include "features/roulette/RouletteV2Helper.h"
#include "features/skins/LandSkinsHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/QuestActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/campaign/AsteroidsRuzozCampaignTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "tools/squadwar/SquadWarTool.h"
#include "views/base/ModulesHighlight.h"
#include "views/base/UpgradeBubbles.h"
#include "views/drones/HeroDronesManager.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

HomeMapView::HomeMapView() = default;
HomeMapView::~HomeMapView() = default;

// Loading

void HomeMapView::ProcessWorldBeforeInit() {
    // NoteExpiredLand has stored the id of the expired skin by now, so the player can still be
    // told of it after this action has set the skin to none.
    if (NoteExpiredLand()) New<SetAsteroidSkinAction>(std::nullopt)->ExecuteImmediate();
}

// The id is read from the world while it is still there; the caller changes the skin only
// afterwards.
bool HomeMapView::NoteExpiredLand() {
    const Dictionary* world = _libModel->world.get();
    if (!_landSkinsHelper->DemoExpired(world)) return false;
    DemoExpiredSkinId = _landSkinsHelper->GetDemoSkinId(world);
    return true;
}

Task<> HomeMapView::Init() {
    // The token is copied once and tested after each wait below, since the view may be left while
    // a step is running.
    const Token token = CancellationToken;
    if (token.IsCancelled())
        co_return _logger->Write(LogLevel::Warning, "Init -> _onDestroyCancellationToken.IsCancellationRequested");
    ResetSession();
    static std::string lastPlayer; // What still waits to be told concerns nobody else.
    const std::string& player = _userInfo->uniqueIdentifier();
    // The static name outlives the view. When player A returns to the base, his notifications are
    // kept; when B comes after A, the exchange yields A, the names differ and the list is cleared.
    if (std::exchange(lastPlayer, player) != player) MainBuilderTool::Notifications.clear();
    _app->GameResumedNoResync.Add(this, &BuilderMapView::GameResumedNoResyncHandler);
    _logger->Write(LogLevel::Information, "Initialize");
    co_await CreateObjectsCleanHelper(token);
    if (token.IsCancelled()) co_return;
    co_await Initialize(_libModel->world, _libModel->world, token);
    if (token.IsCancelled()) co_return;

    // Changes are followed only from here on, when there are objects to apply them to. Those made
    // by the overdue work inside Initialize are heard by NoteLevels instead.
    _libModel->ModelChangedCallback.Add(this, &HomeMapView::ApplyChanges);
    _upgradeBubbles->StartUpdateParticleTask(token).Forget();
    UpdateUpgradeBubbles();
    if (co_await Frame::Next(token).Quietly()) co_return;

    // The highlight is given the address of MapObjects and not a copy, so it must not outlive this
    // view. Dispose takes care of that.
    _modulesHighlight = _container->Make<ModulesHighlight>(&MapObjects);
    _modulesHighlight->Start();
    ShowModulesNotification();
    _loadingProfiler->RecordStateStart("Update asteroid bubbles");
    _logger->Write(LogLevel::Information, "UpdateAsteroids");
    co_await UpdateAsteroids(token);
    if (token.IsCancelled()) co_return;
    MoveShip();
    if (co_await Frame::Next(token).Quietly()) co_return;

    _builderTimer = _syncQueue->ServerTime();
    _logger->Write(LogLevel::Information, "OnViewInitialized");
    co_await OnViewInitialized(token);
    if (token.IsCancelled()) co_return;
    _logger->Write(LogLevel::Information, "SetupRuzozObjects");
    co_await SetupRuzozObjects();
    if (token.IsCancelled()) co_return;

    // The manager is initialised before ShowHeroDrones hands it the first drones.
    _heroDronesManager->Init();
    ShowHeroDrones(/*areNew=*/false);
    CheckRestPoints();
    ShowNewItemsAndRubin();
    DebugTool::DebugRubin = 0;
    // The timers were gathered during Initialize and are started last, when the base is complete.
    OwnTimers().Start();
}

Task<> HomeMapView::CreateObjectsCleanHelper(Token token) {
    ObjectsCleanHelper = _container->Make<BuilderObjectsCleanHelper>();
    return ObjectsCleanHelper->InitializeAdditiveScene(std::move(token));
}

// Both worlds are the same one when Init calls this.
Task<> HomeMapView::Initialize(World mapObjectsWorld, World unitsWorld, Token cancellationToken) {
    // There may be no such timer, and AddTimer ignores null.
    AddTimer(_landSkinsHelper->GetDemoTimer(mapObjectsWorld.get()));
    AddPassPromoTimers();
    AddOffersTimer();
    co_await SetupLand(mapObjectsWorld, cancellationToken);
    if (cancellationToken.IsCancelled()) co_return;

    AI = orvanta::AI::GetInstance(Units, MapObjects, SquadUnits, DefendersSquadUnits, AttackerHeroes, DefenderHeroes);
    // NoteLevels listens just while the overdue work is done. It is removed again below, before
    // ApplyChanges takes over in Init.
    _libModel->ModelChangedCallback.Add(this, &HomeMapView::NoteLevels);
    ExecuteActionsForBuildingsAndAsteroids(mapObjectsWorld);
    _ruzozHelper->InitialZergBaseActions();
    SpecialEventsHelper::InitializeActions();
    _libModel->ModelChangedCallback.Remove(this, &HomeMapView::NoteLevels);
    _squadEventHelper->StartSquadEventJobs();
    StartSquadWarEventsTracking();
    if (co_await Frame::Next(cancellationToken).Quietly()) co_return;

    // The overdue work comes before this step, so the buildings and units are created from a world
    // that is already up to date.
    co_await InitBuildingsAndUnits(mapObjectsWorld, unitsWorld, MapState::Builder, cancellationToken);
    if (cancellationToken.IsCancelled()) co_return;
    zoLog::Info(this, "InitializeBase completed");
    // A copy is used because the loop waits a frame after each storage, and the list may change in
    // between.
    for (const Ref<MapObject>& object : MapObjectList(SpaceportStorages)) {
        const auto storage = As<SpaceportStorageBuilderMapObject>(object);
        if (!storage) continue;
        storage->ResetAsteroids();
        // The flag is set before the collecting and the harvest check that follow it.
        storage->ReadyToHarvest = true;
        storage->CollectAsteroidsImmediate();
        storage->CheckHarvest(/*forceHarvest=*/false, /*checkFirstRun=*/true);
        if (co_await Frame::Next(cancellationToken).Quietly()) co_return;
    }
    // Targets are set last, when the units and the buildings exist.
    if (orvanta::AI* ai = orvanta::AI::Instance()) ai->SetTargets();
}

// The first tool

Task<PrepareFirstToolResult> HomeMapView::PrepareFirstTool(Token cancellationToken) {
    using enum PrepareFirstToolResult;
    SubscribeToEvents();
    ResetDonateData();
    SyncAllProcessesAndGenerateObstacles();
    _libProcessor->CheckQuests(/*changes=*/nullptr, _syncQueue->ServerTimeSec(), /*sendRequestAndCommit=*/true);
    // What the steps above have queued is sent now and not left for a later occasion.
    SendActions(/*notifyNow=*/true);
    TouchControl::UnlockTouchControlAndGUI();
    _loadingProfiler->RecordStateStart("Create deep integration objects");
    co_await CreateDeepIntegrationObject();
    if (cancellationToken.IsCancelled()) co_return Cancelled;

    _tasksHelper->InitTasks(/*force=*/true);
    _gameCamera->LockRestoreCamerasDefaultLimits = true;
    // The news wait until the window from which he went into battle is open again.
    std::ranges::move(std::exchange(newObjects, {}), std::back_inserter(UntoldNews));
    // With newObjects emptied above, the restored tools find no news to tell. Anything added to it
    // during the wait stays there, and the older news are appended after it.
    const bool restored = co_await ToolsRoot->RestoreHierarchy(this);
    // The lock is lifted before the token is tested, so a cancelled restore does not leave the
    // camera locked.
    _gameCamera->LockRestoreCamerasDefaultLimits = false;
    if (cancellationToken.IsCancelled()) co_return Cancelled;
    // After a cancellation this line is not reached, and the news stay in the static list for the
    // next view. If the list holds b and a, and c arrived during the restore, the player gets c,
    // b, a.
    std::ranges::move(std::exchange(UntoldNews, {}), std::back_inserter(newObjects));

    // Nothing was restored as root, so the usual tool of the base is created.
    if (!ToolsRoot->RootTool) {
        _logger->Write(LogLevel::Information, "Creating MainBuilderTool");
        const auto tool = _container->Get<Factory<MainBuilderTool, MapView*>>().Create(this);
        co_await ToolsRoot->ChangeRootTool(tool, cancellationToken);
        if (cancellationToken.IsCancelled()) co_return Cancelled;
        SquadWarTool::ResetLastWaypoint();
    }
    GreetPlayer(restored, cancellationToken);
    co_return restored ? RestoredByHierarchy : Success;
}

// Runs when the tools stand, because the messages at the end need a top tool to show them.
void HomeMapView::GreetPlayer(bool restored, Token cancellationToken) {
    if (_gameCamera->GameCameraMode() == CameraMode::Normal) { // A restored map keeps its own camera.
        _gameCamera->RestoreCamerasDefaultLimits();
        FocusCommandCenter(/*smooth=*/!restored).Forget();
    }
    _logger->Write(LogLevel::Information, "ActiveTool created");
    UpdateDailyActivity();
    if (CheckGPConnection) ShowGPConnect();
    CheckFBConnection();
    CheckHasName();
    _libProcessor->LevelUp(_syncQueue->ServerTimeSec());
    const Ref<ToolBase> top = ToolsRoot->TopTool();
    // Without a top tool the lost asteroids stay in their list and are not dropped untold.
    if (!top) return;
    // The exchange empties the list as it is read, so each loss is told once.
    for (const int32_t code : std::exchange(_lostAsteroids, {})) top->ShowMessage(Asteroid::TextOfCapture(code));
    top->ShowDialogsFromModifiers(cancellationToken).Forget();
}

Ref<ToolBase> HomeMapView::CreateAsteroidsTool() {
    return _container->Get<Factory<AsteroidsCampaignTool, MapView*>>().Create(this);
}

Ref<ToolBase> HomeMapView::CreateRuzozAsteroidsTool() {
    return _container->Get<Factory<AsteroidsRuzozCampaignTool, MapView*>>().Create(this);
}

// Timers

Timers& HomeMapView::OwnTimers() {
    if (!_timers) _timers = _container->Make<Timers>();
    return *_timers;
}

void HomeMapView::AddTimer(const Ref<ITimer>& timer) {
    if (timer) OwnTimers().AddTimer(timer);
}

// New timers of a kind replace the old ones: all of that kind are removed first, and an empty list
// therefore just removes them.
void HomeMapView::RegisterTimers(std::type_index kind, const ListOf<ITimer>& timers) {
    OwnTimers().RemoveTimers({&kind, 1});
    for (const Ref<ITimer>& timer : timers) AddTimer(timer);
}

void HomeMapView::AddPassPromoTimers() {
    AddTimer(OrvantaPassHelper::GetGoldPromoTimer());
    AddTimer(OrvantaPassHelper::GetDiamondPromoTimer());
}

void HomeMapView::AddOffersTimer() {
    // The old lifetime timer is taken away first, so calling this again does not leave two of them
    // running.
    RegisterTimers(typeid(TillTimer<OfferLifetimeElapsedSignal>), {});
    AddTimer(_offersHelper->GetOfferLifetimeTimer());
    AddTimer(_offersHelper->GetNextOfferCheckTimer());
}

void HomeMapView::CheckRestPoints() {
    const auto lacksPoints = [&] { return _libModel->GetRestPoints() <= ConfigConstants::max_rest_points; };
    if (!lacksPoints()) return;
    ExecuteCheckRestPoints();
    // The points are counted again, because the check just made may have added some.
    if (lacksPoints()) CheckRestPointsRoutine(DestroyToken()).Forget();
}

void HomeMapView::ExecuteCheckRestPoints() {
    New<CheckRestPointsAction>()->ExecuteAction();
    // The action is sent at once, and the listeners are told last, when the points have been
    // brought up to date.
    SendActions(/*notifyNow=*/true);
    RestPointsChanged();
}

Task<> HomeMapView::CheckRestPointsRoutine(Token cancellationToken) {
    const auto seconds = [&] { return _syncQueue->secondsFrom(_libModel->GetNextRestPointsAt()); };
    do { // Each point is followed by the next, until the player has them all.
        // With 90 seconds to go it waits 90 seconds of real time; a negative value skips the wait
        // and the check is made at once.
        if (seconds() >= 0) co_await Frame::Delay(static_cast<float>(seconds()), TimeKind::Real, cancellationToken);
        ExecuteCheckRestPoints();
    } while (seconds() > 0 && _libModel->GetRestPoints() < ConfigConstants::max_rest_points);
}

// The drones that the laboratory has unlocked. The manager lets them fly.

void HomeMapView::ShowHeroDrones(bool areNew) {
    const bool isBuilt = DronesLaboratory && DronesLaboratory->State() >= ObjectStates::Normal;
    const auto drones = isBuilt ? DronesLaboratory->GetHeroDronesData() : nullptr;
    // No data means that the laboratory is missing, is not yet in a normal state or has nothing to
    // offer.
    if (!drones) return;
    for (const HeroDroneWidgetModel& drone : drones->DroneWidgetModels) {
        if (drone.State == HeroDroneWidgetState::Locked || _heroDrones.contains(drone.ClassId)) continue;
        const Ref<Unit> unit = CreateUnitLogic({.UnitCode = drone.Code});
        // A unit that could not be created is not recorded, so a later call tries it again.
        if (!unit) continue;
        // The drone is recorded before its flight is started, since that task is not awaited and
        // another call must already find the entry.
        _heroDrones.emplace(drone.ClassId, unit);
        (areNew ? _heroDronesManager->DeployDrone(unit) : _heroDronesManager->AddDrone(unit)).Forget();
    }
}

// The manager lets go of the drones first, and then each is cleared and loses its scene object.
// The map is emptied on the way, so a second call finds no drones.
void HomeMapView::ReleaseHeroDrones() {
    _heroDronesManager->Release();
    for (const auto& [classId, drone] : std::exchange(_heroDrones, {})) {
        drone->Clear();
        drone->ReleaseGameObject(/*immediate=*/true);
    }
}

// What others ask for

void HomeMapView::UpdateDailyActivityCustomMapView() {
    BuilderMapView::UpdateDailyActivityCustomMapView();
    _rouletteHelper->CheckRoulettes();
    _microPassHelper->UpdateMicroPasses(/*reset=*/true);
    _unlockersHelper->ResetUnlockersAction();
}

// While a season runs, a beacon beside the base calls the player to the pass.
void HomeMapView::UpdateOrvantaPassBubble() {
    using enum ORVANTA_PASS_BUBBLE_TYPE;
    // Seasons count from 1, and anything lower means that none is running and the beacon is
    // removed.
    if (OrvantaPassHelper::GetSeasonId() < 1) return ClearOrvantaPassBubble();
    SetOrvantaPassBubble(OrvantaPassHelper::GoldenPassBought() ? GOLDEN : SILVER);
}

void HomeMapView::UpdatesOnTutorialComplete() {
    ToolBase::SetAllowedForms(std::nullopt);
    App::FireTutorialCompleted();
    UpdateBrokenMilitaryBasesBubbles();
    const Ref<ToolBase> tool = ActiveTool();
    // An effect that is opening an object is left to finish; any other child tool is closed.
    if (tool && !tool->FindToolInHierarchy<OpenObjectEffectTool>()) tool->RemoveChildTool(/*stopAllJobs=*/false);
    UpdateShopCounters(CancellationToken).Forget();
    // This does nothing until the model counts the tutorial as completed, so it must have done so
    // before this method is called.
    UpdateUpgradeBubbles();
    ShowGPConnect();
    StaticDependenciesHolder::TargetWatcher->ResetTarget();
    BeginAsteroidCampaigns();
    UpdateAsteroids(CancellationToken).Forget();
    SaveAsteroidsData();
}

void HomeMapView::ShowModulesNotification() {
    // The highlight exists only between its creation in Init and Dispose; outside that time the
    // call has no effect.
    if (_modulesHighlight) _modulesHighlight->ShowModulesNotification().Forget();
}

void HomeMapView::ResetDonateData() {
    DonateData::ResetDonateQueue();
}

// The news are copied to the static list at the start, while the view still holds them. Items with
// a SeenClassId other than 0 are kept; the rest are found afresh on the next visit.
void HomeMapView::Dispose() {
    SaveRubinTill();
    // Each return tells of unlocked buildings anew.
    std::ranges::copy_if(newObjects, std::back_inserter(UntoldNews),
                         [](const OpenObjectSetupData& item) { return item.SeenClassId == 0; });
    // The drones go before the base class is disposed of, while the view they belong to is still
    // whole.
    ReleaseHeroDrones();
    BuilderMapView::Dispose();
    ResetDonateData();
    _libModel->ModelChangedCallback.Remove(this, &HomeMapView::ApplyChanges);
    _upgradeBubbles->Disable();
    // The member is null before the highlight is disposed of, so ShowModulesNotification can no
    // longer reach it.
    if (const auto highlight = std::exchange(_modulesHighlight, nullptr)) highlight->Dispose();
    if (_timers) _timers->Dispose();
}

static const Registered<HomeMapView> registered;

} // namespace orvanta
