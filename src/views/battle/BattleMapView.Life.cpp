/*
 * Brings a battle from loaded world data to a playable map and takes it down again. Init reads the
 * data, builds the land, the AI and the view helper, then registers buildings and armies in the
 * lists the battle works from, and fills the object pools last. The cancellation token is checked
 * between stages, so a view closed during loading stops early. Dispose reports the leave through
 * the view helper and then runs ClearScene, which undoes the subscriptions, lists, jobs and
 * objects and does its work only once per view.
 */
#include "views/battle/BattleMapView.h"

#include "app/managers/PauseManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/ai/AI.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/combat/BattleMemory.h"
#include "battle/combat/UnitParams.h"
#include "battle/defences/BombBattleMapObject.h"
#include "battle/defences/Devastator.h"
#include "battle/defences/SentryCannon.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/paths/UnitPath.h"
#include "battle/perks/Perk.h"
#include "battle/results/BattleLogBuilder.h"
#include "battle/results/IntermediateBattleResults.h"
#include "battle/units/UnitTargeted.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/base/tasks/Frame.h"
#include "features/deploy/CapsuleDeployHelper.h"
#include "features/deploy/PerksDeployHelper.h"
#include "features/deploy/ZergDeployHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "model/world/LibModel.h"
#include "model/world/WorldReader.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/PerformanceMonitor.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/Tools.h"
#include "tools/replay/StreamingTool.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "views/battle/BattleViewHelper.h"
#include "views/map/MapLists.h"
#include "views/replay/CheckReplayViewHelper.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"
#include "visuals/effects/CrystalDropEffectViewController.h"

namespace orvanta {

namespace {

constexpr std::string_view SquadBuildingClass = "45200";

// Used for squads and for bombs active from the start. SetupTurret does the two steps separately,
// because some turrets keep their state and only need the reset.
void StartSearching(MapObject& obj) {
    obj.SetState(New<SearchingForTargetState>(obj));
    obj.ResetActionAndLastTime();
}

// Hands back the pool's task without waiting for it, so that callers can gather several fills and
// await them together with WhenAll.
Task<> FillPool(std::string code, std::string assetVersion, ObjectPrefabType type, int32_t count) {
    return ObjectsPool::instance().check_and_fill(std::move(code), std::move(assetVersion), type, count,
                                                  /*use_code_without_path=*/false);
}

} // namespace

// Loading. It gives up a frame after each heavy step, so that the loading screen goes on moving.

Task<> BattleMapView::Init() {
    const Token token = CancellationToken;
    const World defenderWorld = _libModel->opponent, attackerWorld = _libModel->world;
    // Has to come before CreateAIAndHelper, whose choice of view helper depends on whether this is
    // a replay, and that can still change in here.
    ReadBattleData(defenderWorld);
    co_await SetupLand(defenderWorld, token);
    if (token.IsCancelled()) co_return;
    CreateAIAndHelper(defenderWorld, attackerWorld);
    co_await CreateObjectsCleanHelper(token);
    if (token.IsCancelled()) co_return;
    co_await InitBuildingsAndUnits(defenderWorld, attackerWorld, MapState::Battle, token);
    if (token.IsCancelled()) co_return;

    PrepareResults(defenderWorld, attackerWorld);
    const MapObjectList allUnits = CacheUnitsConfigs();
    // The labels are used twice: to catalogue assets below and to fill the pools in FinishLoading.
    // That is why they and the unit list are carried through the whole load.
    const std::vector<std::string> unitLabels = CacheUnitsConfigsFillPrewarmData(&allUnits);
    // Waiting for the next frame yields true when the load was cancelled, and the load then ends
    // here.
    if (co_await Frame::Next(token).Quietly()) co_return;
    SubscribeToEvents();
    co_await UpdateCollectorsPrefabs(token);
    if (co_await Frame::Next(token).Quietly()) co_return;
    UpdateStoragesPrefabs();
    co_await SetupDefence();
    if (co_await Frame::Next(token).Quietly()) co_return;
    co_await _resourcesManager->CatalogPrewarmLabelsAsync(unitLabels, MapState::Battle, token);
    co_await _resourcesManager->PrewarmAssets(CrystalDropEffectViewController::AssetsOf(Crystal), token, nullptr,
                                              nullptr);
    if (co_await Frame::Next(token).Quietly()) co_return;
    co_await SetupArmies();
    // SetupArmies returns early on cancellation without saying so, hence the check before the last
    // stage.
    if (!token.IsCancelled()) co_await FinishLoading(unitLabels, allUnits);
}

void BattleMapView::ReadBattleData(const World& defenderWorld) {
    _resourcesManager->CleanupMemoryIfNeed();
    StopWatcher();
    SaveResponseData();
    RefreshOnline();
    // The check may turn the battle into a replay.
    CheckDefenceCampaign();
    AddMissionUnits();
    _closedCells = WorldReader::GetMapClosedCoords(*defenderWorld, MapOffset);
    _deployCells = WorldReader::GetMapDeployCoords(*defenderWorld, 0);
    ZergDeployHelper = std::make_unique<orvanta::ZergDeployHelper>(*_libModel, *_configQueryHelpers);
    GlobalConstants::ResetTargetFrameTime();
    _totalBuildingsCount = 0;
    if (CameraDragControl* drag = _gameCamera->DragControl()) drag->DoubleClickEnabled = false;
    // Removed again in ClearScene; the two must stay paired.
    PauseManager::Paused.Add(this, &BattleMapView::PausedHandler);
    // IsReplay may be asked only after CheckDefenceCampaign above, which can change the answer.
    if (IsReplay()) _app->SetWaypointsFromLastResponseWithOpponent();
    BattleLogBuilder::Instance().Clear();
    BattleInfoDirty = true;
    // Drops values cached before this battle. PrepareResults fills the cache again when the
    // results carry overrides.
    _valueSource->ClearCache();
}

void BattleMapView::CreateAIAndHelper(const World& defenderWorld, const World& attackerWorld) {
    UnitsWorld = attackerWorld;
    SquadDeployed = false;
    // The AI is a shared instance. Resetting it first makes GetInstance build one over this view's
    // lists, not keep one left from before.
    orvanta::AI::Reset();
    AI = orvanta::AI::GetInstance(Units, MapObjects, SquadUnits, DefendersSquadUnits, AttackerHeroes, DefenderHeroes);
    ViewHelper = CreateViewHelper();
    ViewHelper->InitForBattleBeforeViewInitBase(*this, defenderWorld, attackerWorld);
    // The perks are read from the ship, so it must exist first. With perks disabled no ship is
    // made here, and GetPerks has to cope with a null pointer.
    if (!DisablePerks()) AttackerShip = InstantiateShip();
    AvailablePerks = GetPerks(AttackerShip.get());
}

Ref<BattleViewHelperBase> BattleMapView::CreateViewHelper() {
    // Asked before CheckMode, so a live battle neither obeys that flag nor clears it.
    if (!IsReplay()) return _container->Make<BattleViewHelper>();
    if (!_appGlobalState->CheckMode) return _container->Make<ReplayViewHelper>(_libModel->CampaignDefence);
    // A player asks for one check at a time.
    if (!PlatformHelper::IsReplayChecker) _appGlobalState->CheckMode = false;
    return _container->Make<CheckReplayViewHelper>();
}

Task<> BattleMapView::CreateObjectsCleanHelper(Token token) {
    // Stored before its scene has finished loading, so that DisposeObjectsHelper can still reach
    // it if the load is cancelled halfway.
    ObjectsCleanHelper = _container->Make<NotBuilderObjectsCleanHelper>();
    return ObjectsCleanHelper->InitializeAdditiveScene(std::move(token));
}

void BattleMapView::PrepareResults(const World& defenderWorld, const World& attackerWorld) {
    _availableDeployRuzoz = GetRuzoz(/*skipIfNotEnoughLarva=*/true);
    ViewHelper->InitForBattleAfterViewInitBase(*this, defenderWorld, attackerWorld);
    // Forced, and placed before the overrides are read from the results below. Without overrides
    // the load only logs a warning and goes on, with no buildings cache set up here.
    UpdateBattleResults(/*forceUpdate=*/true);
    if (IntermediateBattleResults && IntermediateBattleResults->MapObjectsConfigOverrides)
        _valueSource->InitBuildingsCache(_libModel->opponent.get(),
                                         IntermediateBattleResults->MapObjectsConfigOverrides.get());
    else
        zoLog::Warn(this, "IntermediateBattleResults missing MapObjectsConfigOverrides");
}

void BattleMapView::SetAttackerSquadCode(const World& unitsWorld) {
    _libModel->ExecuteOnWorld(unitsWorld, [&] {
        // Unless the count is exactly 1, the squad code and interval keep their earlier values.
        // The return leaves only the lambda, so the PvE interval below still applies.
        if (_libModel->Get(WorldSections::User, "buildings", SquadBuildingClass) != 1) return;
        AttackerSquadCode = _libModel->Get(WorldSections::User, "upgrades", SquadBuildingClass);
        if (const Dictionary* item = _configQueryHelpers->GetConfigItemByCode(AttackerSquadCode))
            SquadDeployInterval = DictionaryUtils::GetIntOrDefault(item, "AttackSpeed", 0);
    });
    // Comes last because it replaces the AttackSpeed read from the config.
    if (_appStateHelpers->IsPve()) SquadDeployInterval = ConfigConstants::campaign_squad_units_deploy_interval;
}

// Registers all the objects before it returns; only the pool fills are left to await.
Task<> BattleMapView::SetupDefence() {
    std::set<int32_t> classes;
    std::vector<Task<>> fills;
    for (const Ref<MapObject>& obj : ObjectsOf(MapObjectsGeneral)) {
        if (obj->IgnoredInBattle()) continue;
        AddBuildingToBuildingsByClassList(*obj);
        // One destroy effect is pooled per class, not per building: three buildings of class 12
        // and one of class 15 give two fills.
        if (classes.insert(obj->ClassId()).second)
            fills.push_back(FillPool(std::to_string(obj->ClassId()), "1", ObjectPrefabType::DestroyEffect, 1));
        SetupDefenceObject(*obj);
    }
    return WhenAll(std::move(fills));
}

void BattleMapView::SetupDefenceObject(MapObject& obj) {
    // Comes before the checks by type, so a squad starts searching even if its type leaves the
    // method early.
    if (std::ranges::count(_squads, &obj, &Ref<MapObject>::get) > 0) StartSearching(obj);
    const MapObjectType type = obj.GetObjectType();
    // Walls and bombs return before the end, so they neither raise _totalBuildingsCount nor report
    // attacks. With 10 houses, 50 walls and 4 bombs the total grows by 10.
    if (type == MapObjectType::Wall) return;
    if (type == MapObjectType::Bomb) {
        auto* bomb = As<BombBattleMapObject>(&obj);
        if (!bomb || !bomb->RealStateIsNormal()) return;
        _bombs.emplace_back(bomb);
        // Other bombs are listed too but keep the state they were loaded with.
        if (bomb->ActiveOnStart) StartSearching(obj);
        return;
    }
    auto* turret = type == MapObjectType::Military ? As<AttackerBattleMapObject>(&obj) : nullptr;
    // A military building in any other state joins no turret list, yet it still counts as a
    // building below.
    if (turret && (turret->ObjStateIs<TurretIdleState>() || turret->RealStateIsNormal())) SetupTurret(*turret);
    // ForgetDefence takes this handler off again by walking MapObjectsGeneral.
    obj.Attacked.Add(this, &BattleMapView::OnBuildingAttackedHandler);
    ++_totalBuildingsCount;
}

void BattleMapView::SetupTurret(AttackerBattleMapObject& turret) {
    if (auto* sentry = As<SentryCannon>(&turret)) {
        sentry->ObjectTriggered.Add(this, &BattleMapView::OnBuildingTriggered);
        _sentryCannons.emplace_back(sentry);
    } else if (auto* devastator = As<Devastator>(&turret)) {
        _devastators.emplace_back(devastator);
    } else {
        // Sentry cannons and devastators don't get this state; they go into lists of their own and
        // keep the one they have.
        turret.SetState(New<SearchingForTargetState>(turret));
    }
    turret.ResetActionAndLastTime();
    // Has to follow the state set above, which would otherwise replace the freeze. A tower with no
    // shots left is frozen and taken out of _devastators, where it may just have been put.
    if (auto* tower = As<TowerWithLimitedShots>(&turret); tower && tower->AttacksLeft() > 0) {
        TowersWithLimitedShots.emplace_back(tower);
    } else if (tower) {
        tower->SetState(New<FreezeState>(*tower));
        RemoveFrom(turret, _devastators);
    }
    // A turret that can hit both kinds of target is in both lists, so their sizes don't add up to
    // the number of turrets.
    if (turret.CanAttackGroundTargets()) _groundTurrets.emplace_back(&turret);
    if (turret.CanAttackAirTargets()) _airTurrets.emplace_back(&turret);
}

// Counts the attacker's whole force in three groups. Starting from zero, 20 units, 5 squad units
// and 2 heroes make a total of 27. The total is added to and never reset here, so this is meant to
// run once per view.
Task<> BattleMapView::SetupArmies() {
    const Token token = CancellationToken;
    for (const auto& [code, units] : UnitsGeneral) {
        SetupUnitsByCode(code);
        _totalAvailableUnitsAtStart += static_cast<int32_t>(units.size());
        if (co_await Frame::Next(token).Quietly()) co_return;
    }
    for (const auto& [code, units] : SquadUnitsGeneral) {
        UnitsAtStart[code] += static_cast<int32_t>(units.size());
        _totalAvailableUnitsAtStart += static_cast<int32_t>(units.size());
        for (const Ref<MapObject>& unit : units) {
            unit->CacheForBattle();
            CheckHealerAndIncreaseRange(*unit, _healers);
        }
        if (co_await Frame::Next(token).Quietly()) co_return;
    }
    AddHeroesToUnitsAtStart();
    _totalAvailableUnitsAtStart += static_cast<int32_t>(AttackerHeroes.size());
    // Taken only after all three groups are in; earlier, the count of living units would start too
    // low.
    _aliveUnits = _totalAvailableUnitsAtStart;
    // The defender's squad is only searched for healers and does not enter the totals, which are
    // the attacker's.
    for (const Ref<MapObject>& unit : ObjectsOf(DefendersSquadUnitsGeneral))
        CheckHealerAndIncreaseRange(*unit, _defenderHealers);
    if (co_await Frame::Next(token).Quietly()) co_return;

    InitDefenderHeroesState();
    SetHeroesRange();
    for (const Ref<MapObject>& hero : DefenderHeroes) {
        // A hero on the list that is not a unit gets no bubble.
        if (Unit* unit = AsUnit(hero.get())) unit->SetupHPBubble();
    }
}

// The lists are taken by value because the coroutine suspends, and a reference could outlive the
// caller's object.
Task<> BattleMapView::FinishLoading(std::vector<std::string> unitLabels, MapObjectList allUnits) {
    const Token token = CancellationToken;
    ViewHelper->BeforeBattleStartMusic(*this);
    ProcessCampaignType();
    if (orvanta::AI* ai = orvanta::AI::Instance()) ai->SetTargets();
    // Loops over a copy, since _squads could change while the loop waits for a view and that would
    // break the iteration.
    for (const Ref<MapObject>& squad : MapObjectList(_squads)) {
        if (!squad->GameObject()) co_await SetupMapObjectView(squad);
        if (token.IsCancelled()) co_return;
    }
    const Task<> bubblesAndMarks =
        WhenAll({FillPool(GlobalConstants::HitpointsBubbleCode, "1", ObjectPrefabType::Bubble,
                          GlobalConstants::HitpointsBubblesPool),
                 FillPool(GlobalConstants::TargetPrefabCode, "", ObjectPrefabType::Effect, 2)});
    co_await bubblesAndMarks;
    if (token.IsCancelled()) co_return;
    OnCurrentDeployedUnitsChanged();
    if (co_await Frame::Next(token).Quietly()) co_return;

    co_await PreparePoolForBattle(std::move(unitLabels), token);
    if (!token.IsCancelled()) co_await PrewarmUnitsDestroyEffects(std::move(allUnits), token);
    if (!token.IsCancelled()) co_await OnViewInitialized(token);
    // Input is unlocked as the very last step, so the player can't act on a half-loaded battle. A
    // cancelled load, or tutor version 1, leaves it locked here.
    if (!token.IsCancelled() && ConfigConstants::tutor_version != 1) TouchControl::UnlockTouchControlAndGUI();
}

Task<> BattleMapView::AfterViewInited() {
    if (ViewHelper) ViewHelper->AfterViewInited(*this);
    co_await MapView::AfterViewInited();
    // Waits for the base class to finish its own work first.
    RunCapsuleDeploy();
}

Task<PrepareFirstToolResult> BattleMapView::PrepareFirstTool(Token token) {
    // The tool is in place before the map is shown. Cancellation is checked after both steps, and
    // a cancelled view is not marked ready.
    co_await ToolsRoot->ChangeRootTool(ViewHelper->GetTool(*this), token);
    co_await ShowMap(token);
    if (token.IsCancelled()) co_return PrepareFirstToolResult::Cancelled;
    MarkReady();
    co_return PrepareFirstToolResult::Success;
}

Task<> BattleMapView::ShowMap(Token token) {
    co_await _cameraModeChangeHelper->SwitchGameCameraMode(CameraMode::Normal, token);
    if (token.IsCancelled()) co_return;
    // The preloader stays up until the camera has changed mode. A load cancelled before then does
    // not remove it here.
    _appViews->DisablePreloaderAndBlur();
    if (!PlatformHelper::IsReplayChecker) co_await FocusCommandCenterAsync(token);
}

// Leaving

void BattleMapView::Dispose() {
    // Set first, so that code run during the steps below can already see that the view is going
    // away.
    Disposed = true;
    // The server has to hear of the battle before the view forgets it.
    if (ViewHelper && !_appGlobalState->Quitting) ViewHelper->Leave();
    HeroesSkins.Clear();
    BattleLogBuilder::Instance().Clear();
    StreamingTool::ClearSubscribersAndAllData();
    _libModel->CAMPAIGN_SQUAD_DEPLOY_ICON.clear();
    Perk::ClearCooldowns();
    UnsubscribeToEvents();
    ClearScene(/*disposeObjectsHelper=*/true);
    _flyBy->Clear();
    // The member is emptied before the results are disposed of, so a second Dispose finds nothing
    // to dispose of again.
    if (const auto results = std::exchange(IntermediateBattleResults, nullptr)) results->Dispose();
    BattleMemory::Clear();
}

void BattleMapView::ClearScene(bool disposeObjectsHelper) {
    // Only the first call does the work, and a later one returns whatever flag it passes. So the
    // first caller decides whether the objects helper goes too.
    if (std::exchange(_sceneCleared, true)) return;
    CapsuleDeployHelper::Clear();
    StopShipAndJoltsEffectsImmediate();
    JobHelper::kill_job(_stopShipAndJoltsEffectsJob);
    DestroyAttackerShip();
    JobHelper::kill_job(_shipMovingJob);
    _squadEventHelper->DestroyHallOfFameArtifactObject();
    ReturnRubinToPool();
    JobHelper::kill_job(_rubinJob);
    ReturnCrystalToPool();
    JobHelper::kill_job(_crystalJob);
    TestCrystal.reset();
    PerksDeployHelper::reset();
    // The helper is still called twice further down, so its Clear must leave it usable.
    if (ViewHelper) ViewHelper->Clear();
    LostUnits.Clear();
    PauseManager::Paused.Remove(this, &BattleMapView::PausedHandler);
    // Otherwise the base would be silent.
    if (_replayPaused || _replayPausedByUser) MasterAudioHelper::ResumeGlobalSFX();
    _performanceMonitor->SaveLastPerformanceStatus();
    if (ViewHelper) ViewHelper->StopCameraJobs();
    UnsubscribeFromRules();
    // Goes before DestroyPrefabsAndObjects, because the handlers have to come off while the
    // objects are still there.
    ForgetDefence();

    DestroyTool();
    DestroyPrefabsAndObjects();
    SetStopAllCoroutines();
    UnitPath::Reset();
    if (ViewHelper) ViewHelper->SetCameraToDefaultOrTargetPosition();
    ClearDamageStats();
    if (App::ResetObjectsPool) ObjectsPool::instance().reset(/*clearTaken=*/false);
    ReleaseBadgesRTT();
    if (disposeObjectsHelper) DisposeObjectsHelper();
    // The AI was built over this view's lists, so it must not outlive them into the next battle.
    orvanta::AI::Reset();
}

void BattleMapView::ForgetDefence() {
    _buildingsByClass.Clear();
    _devastators.clear();
    _airTurrets.clear();
    _groundTurrets.clear();
    _sentryCannons.clear();
    TowersWithLimitedShots.clear();
    _bombs.clear();
    _healers.clear();
    _defenderHealers.clear();
    // Walks every object, including walls and bombs that were never hooked, so Remove must accept
    // a handler that isn't there. The same goes for turrets other than sentry cannons below.
    for (const auto& [id, obj] : MapObjectsGeneral) {
        obj->Attacked.Remove(this, &BattleMapView::OnBuildingAttackedHandler);
        if (const auto turret = As<AttackerBattleMapObject>(obj))
            turret->ObjectTriggered.Remove(this, &BattleMapView::OnBuildingTriggered);
    }
}

void BattleMapView::DisposeObjectsHelper() {
    // Emptying the member first makes a second call harmless.
    if (const auto helper = std::exchange(ObjectsCleanHelper, nullptr)) helper->Dispose();
}

void BattleMapView::ReleaseBadgesRTT() {
    BadgeWidgetHelper::ClearRTTTextures();
}

} // namespace orvanta
