// Where the camera looks, and what a slow device does without: shadows and bots.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/ScreenSignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/units/Unit.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "model/rules/LibProcessor.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "render/quality/PerformanceMonitor.h"
#include "render/quality/QualityManager.h"
#include "views/map/MapLists.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {
namespace {

constexpr float CameraSpeed = 1.5f;

void Follow(SceneObject* target) {
    if (!target) return;
    // Not persistent, unlike MoveCameraToObj, where the caller decides.
    StaticDependenciesHolder::TargetWatcher->SetTarget(&target->GetTransform(), /*shouldStart=*/true,
                                                       /*persistent=*/false, CameraSpeed);
}

void FreeControls(GameCamera& camera) {
    camera.HeightControl()->RestoreScaleFactor();
    camera.DragControl()->DoubleClickEnabled = true;
}

void NotifyCameraModeChanged(const GameCameraSwitchCameraSignal& signal, const MapObjectList& items) {
    for (const Ref<MapObject>& obj : items) obj->OnGameCameraSwitchCamera(signal);
}

} // namespace

Vector3 MapView::CommandCenterPoint() const {
    // Without a command center the configured starting point of the camera stands in, so the focus
    // methods work on such a map too.
    return CommandCenter ? CommandCenter->Position().ToVector3_XZ()
                         : ConfigConstants::ConvertStringToVector(ConfigConstants::flyby_drag_control_start_pos);
}

int32_t MapView::GetFlyByPercent() const {
    // 0 says that there is no percent of its own; FocusCommandCenterAsync then takes the
    // configured one.
    return CommandCenter ? CommandCenter->GetBuffedProperty("fly_by_percent") : 0;
}

Task<> MapView::FocusCommandCenter(bool smooth) {
    FreeControls(*_gameCamera);
    // The smooth way returns the running zoom to wait for. The instant one is over when this
    // method returns.
    if (smooth) return _flyBy->CameraZoomIn(CommandCenterPoint(), GetFlyByPercent());
    _flyBy->CameraZoomInInstantly(CommandCenterPoint(), GetFlyByPercent());
    return {};
}

// So a battle begins. Its cards cover the lower edge of the screen: the camera stands a little farther off than at
// home, and looks before the center, so that the base stands above them.
Task<> MapView::FocusCommandCenterAsync(Token cancellationToken) {
    constexpr int32_t fartherOff = 8;
    constexpr float beforeCenter = 0.08f; // It is a share of the way to the camera.
    // Double taps stay off: each tap lands somebody.
    _gameCamera->HeightControl()->RestoreScaleFactor();
    // A center with 40 gives 48. With 0 the general end height is used in its place, also with 8
    // added.
    const int32_t usual = GetFlyByPercent(),
                  percent = (usual != 0 ? usual : ConfigConstants::height_end_percent) + fartherOff;
    Task<> zoom = _flyBy->CameraZoomInAsync(CommandCenterPoint(), percent, std::move(cancellationToken));
    // The two points are the ends of the camera's line for 0 and 100 percent, so 48 lies 48
    // hundredths along it. Turned into the world and with its height removed, this is the way over
    // the ground from the center to the camera.
    const std::vector<Vector3>& line = _gameCamera->HeightControl()->lowPerfomancePositions;
    Vector3 way = _gameCamera->GetTransform().ToWorldVector(Lerp(line[0], line[1], float(percent) / 100));
    way.y = 0;
    // If that way is 50 long, the camera looks at a point 4 before the center.
    _gameCamera->DragControl()->SetPosition(CommandCenterPoint() + way * beforeCenter);
    return zoom;
}

void MapView::MoveCameraToBuilding() {
    if (TargetObj)
        Follow(TargetObj.Get());
    else
        ResetHighlightClassAndAction();
}

void MapView::MoveCameraToMilitaryBase() {
    const MapObject* yard = FirstOf(MilitaryBases, [](const MapObject& obj) {
        return obj.ClassId() == GlobalConstants::ObjectsClassIds::MilitaryBase;
    });
    if (yard) Follow(yard->GameObject());
}

void MapView::MoveCameraToZergMilitaryBase() {
    // The front may only be read from a list that has entries. Follow takes care of a missing
    // scene object.
    if (!ZergMilitaryBases.empty()) Follow(ZergMilitaryBases.front()->ObjectTransformOverridenForBubbles());
}

void MapView::MoveCameraToObj(MapObject* obj, bool persistent) {
    if (!obj) return;
    StaticDependenciesHolder::TargetWatcher->SetTarget(obj->GetTutorialPosition(), /*shouldStart=*/true, persistent,
                                                       CameraSpeed);
}

void MapView::StopWatcher() {
    StaticDependenciesHolder::TargetWatcher->Stop();
}

void MapView::OnGameCameraSwitchCameraSignalHandler(const GameCameraSwitchCameraSignal& signal) {
    try {
        for (const UnitTable* units : {&DefendersSquadUnitsGeneral, &UnitsGeneral, &SquadUnitsGeneral}) {
            // Copies of the tables are walked, so an object may leave its table while it is being
            // told.
            NotifyCameraModeChanged(signal, ObjectsOf(*units));
        }
        NotifyCameraModeChanged(signal, AttackerHeroes);
        NotifyCameraModeChanged(signal, ObjectsOf(MapObjectsGeneral));
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
}

void MapView::PerformanceStatusChangedHandler() {
    if (StaticDependenciesHolder::QualityManager->IsAutoShadows()) CheckShadows();
    if (_appGlobalState->AppState != AppState::Builder) return;
    const auto wanted = static_cast<size_t>(GetBotsCount());
    // It counts its own calls and not the length of the list: with 3 bots and 5 wanted it makes
    // two, even if they join the list later.
    for (size_t count = Bots.size(); count < wanted; ++count) CreateAndInstantiateDrone(nullptr, /*bot=*/true);
    if (Bots.size() <= wanted) return;
    // Copied before the list is shortened, since the copy keeps the surplus bots alive. With 5
    // bots and 3 wanted these are the last two.
    const MapObjectList surplus(Bots.begin() + static_cast<ptrdiff_t>(wanted), Bots.end());
    Bots.resize(wanted);
    // Frozen first, so that they stop what they were doing before they are cleared away.
    for (const Ref<MapObject>& bot : surplus) bot->SetState(New<FreezeState>(*bot));
    ClearDrones(surplus);
}

void MapView::CheckShadows() {
    zoLog::Info(this, "CheckShadows called");
    if (_benchmarkManager->IsBenchmarkNow() && PlatformHelper::IsMobilePlatform()) {
        zoLog::Error(this, "Shadow: disable while benchmark");
        _graphicSettingsMgr->DisableShadows();
    }
    // Stays empty outside battles. In a battle the higher center decides: own 4 and viewed 7 give
    // 7.
    std::optional<int32_t> level;
    if (_appGlobalState->BattleOrReplay()) {
        level = std::max(_libProcessor->cc_level(/*ourWorld=*/true), _libProcessor->current_view_cc_level());
    }
    if (Feature::ShadowsEnabled(level)) return StaticDependenciesHolder::QualityManager->SetupShadowsQuality();
    // The first value can be written as false, because this point is reached only when the feature
    // has refused.
    zoLog::Info(this, Format("CheckShadows -> DisableShadows -> featureShadowEnable: {0}, needCheckCCLvlOnBattle: {1}, "
                             "PerformanceMonitor.CurrentStatus: {2}",
                             false, level, _performanceMonitor->CurrentStatus()));
    _graphicSettingsMgr->DisableShadows();
}

void MapView::CheckShadowToAllViewObjects() {
    // The braces hold copies of the three lists, so the loop does not depend on the originals
    // staying unchanged.
    for (const MapObjectList& units : {ObjectsOf(UnitsGeneral), Bots, AttackerHeroes}) {
        for (const Ref<MapObject>& obj : units) {
            if (Unit* unit = AsUnit(obj.get())) unit->CheckShadows();
        }
    }
    for (const Ref<MapObject>& obj : SpaceportStorages) {
        if (auto* port = As<SpaceportStorageBuilderMapObject>(obj.get())) port->CheckShadows();
    }
}

void MapView::UpdateMilitaryBasesVisibility() {
    for (const Ref<MapObject>& obj : MilitaryBases) {
        if (auto* yard = As<MilitaryBaseBuilderMapObject>(obj.get())) yard->VisibilityChangedHanler(/*visible=*/false);
    }
}

void MapView::SetBackplateQualityAndResetBackplateMgr_Debug(int32_t inQualityEnum) {
    // The order matters: the old plates go, then the quality changes, and the plates recreated
    // below are made with the new one. Deleted objects and those that cannot have a plate are
    // passed over.
    _backPlateRenderMgr->ClearAll();
    _backPlateRenderMgr->SetMaterialQuality(static_cast<BackPlateRenderMgr::MaterialQualityEnum>(inQualityEnum));
    for (const auto& [id, obj] : MapObjectsGeneral) {
        if (!obj->Deleted() && obj->CanContainBacklayer()) obj->RecreateBacklayer();
    }
}

} // namespace orvanta
