/*
 * Swaps the backdrop of the main scene when the camera mode or the decoration changes, and
 * switches the parts of the scene that belong to each mode. The three UpdateBy methods each change
 * one value and meet in UpdateEnvView, which loads the new backdrop, releases the old one, records
 * the values and calls SwitchScene. A newer request cancels one still loading, and a cancelled
 * load gives its object back. Apart from that, OnFrame flies comets across the map at random
 * intervals.
 */
#include "visuals/campaign/GlobalMapEnvViewController.h"

#include "core/log/LogManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/world/NavMesh.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/bubbles/ProgressBblMgr.h"
#include "visuals/campaign/CometMover.h"
#include "visuals/campaign/EnvironmentHolder.h"
#include "visuals/campaign/ScanRadarViewController.h"

namespace orvanta {

static const Registered<GlobalMapEnvViewController> registered;
static const Registered<SkyWithoutMap> registeredSky;

void SkyWithoutMap::OnFrame() {
    // Asks anew each frame, so whoever changes MapSky need not tell this object.
    if (Renderer* sky = GetComponent<Renderer>()) sky->SetEnabled(!MapSky);
}

// The pool wants the template's name, which is recovered from the object's own name without its
// clone suffix. The last argument asks for deletion, so a backdrop is not kept for reuse.
static void GiveBack(SceneObject& environment) {
    ObjectsPool::instance().disable_obj(&environment, ObjectsPool::RemoveCloneSuffix(&environment), "",
                                        ObjectPrefabType::Environment, /*forceDelete=*/true);
}

GlobalMapEnvViewController::GlobalMapEnvViewController() = default;
GlobalMapEnvViewController::~GlobalMapEnvViewController() = default;

void GlobalMapEnvViewController::OnCreate() {
    _globalMapObjectsRoot = &SceneObject::Create("GlobalMapObjectsRoot_(generated)");
    // Starts hidden; SwitchScene shows it in the modes that have a global map or a radar.
    _globalMapObjectsRoot->SetActive(false);
    if (GlobalMapNavMesh) _globalmapNavMeshDataInstance = NavMesh::Add(GlobalMapNavMesh);
}

void GlobalMapEnvViewController::OnRemoved() {
    ClearEnvObj();
    // A backdrop still loading sees the cancelled token when it arrives and is given back instead
    // of being put up.
    _loadingCancellation.Cancel();
    if (_globalmapNavMeshDataInstance != 0) NavMesh::Remove(std::exchange(_globalmapNavMeshDataInstance, 0));
}

Transform* GlobalMapEnvViewController::GlobalMapObjectsRootTransform() const {
    return _globalMapObjectsRoot ? &_globalMapObjectsRoot->GetTransform() : nullptr;
}

float GlobalMapEnvViewController::GetSelectXZPlaneYPositionImpl() const {
    // Just the Asteroids mode takes the radar's height. RuzozAsteroids shows the radar as well but
    // gets 0, like the other modes.
    return ScanRadarObj && _currentCameraMode == CameraMode::Asteroids ? ScanRadarObj->GetTransform().Position().y : 0;
}

void GlobalMapEnvViewController::SetVisibleRaduisImpl(bool in_visible, float in_radius) {
    if (!ScanRadarObj) return;
    ScanRadarObj->SetActive(in_visible);
    auto* radar = ScanRadarObj->GetComponent<ScanRadarViewController>();
    if (!radar) return;
    radar->SetRadius(in_radius);
    // Hiding passes a radius of 0 whatever the caller gave, so nothing is in range when the
    // wireframes are switched off.
    radar->SwitchWireframeObjectsForScan(in_visible, in_visible ? in_radius : 0);
}

void GlobalMapEnvViewController::SetActiveWithCheck(SceneObject* object, bool active) {
    if (object) object->SetActive(active);
}

// ---- The backdrop

Task<> GlobalMapEnvViewController::UpdateByCameraMode(CameraMode value, CancellationToken token) {
    // Restart cancels the earlier load even if the request turns out to change nothing. With mode
    // A on screen and B loading, asking for A again stops B and then returns at the comparison.
    // The other two values are those of the last backdrop put up, not of one still loading.
    return UpdateEnvView(_currentEnvShowState, value, _currentDecorationName,
                         _loadingCancellation.Restart({token, DestroyToken()}));
}

Task<> GlobalMapEnvViewController::UpdateByDecorationName(std::string value, CancellationToken token) {
    return UpdateEnvView(_currentEnvShowState, _currentCameraMode, std::move(value),
                         _loadingCancellation.Restart({token, DestroyToken()}));
}

Task<> GlobalMapEnvViewController::UpdateByEnvShowState(EnvShowState value, CancellationToken token) {
    return UpdateEnvView(value, _currentCameraMode, _currentDecorationName,
                         _loadingCancellation.Restart({token, DestroyToken()}));
}

// The decoration name is taken by value because a coroutine outlives the call: a reference could
// point at a dead string after the wait.
Task<> GlobalMapEnvViewController::UpdateEnvView(EnvShowState inEnvShowState, CameraMode in_mode,
                                                 std::string in_decorationName, CancellationToken token) {
    // Equal values are skipped only while a backdrop exists, so a request that ended without one
    // can be repeated.
    if (_envObj && inEnvShowState == _currentEnvShowState && in_mode == _currentCameraMode &&
        in_decorationName == _currentDecorationName)
        co_return;
    // Turns off the splash camera and leaves the backdrop and the recorded values as they are.
    if (inEnvShowState == EnvShowState::Disable) {
        if (SplashScreenCamera) SplashScreenCamera->GetSceneObject().SetActive(false);
        co_return;
    }
    try {
        const std::string name = EnvHolder->GetEnvName(in_mode, in_decorationName);
        Handle<SceneObject> made;
        if (!name.empty())
            made = co_await ObjectsPool::instance().request_obj_instance_async(name, "", {}, {},
                                                                               ObjectPrefabType::Environment);
        // The token also ends with this controller, so it is tested before any member is touched
        // after the wait. GiveBack is a free function and needs no member either.
        if (token.IsCancelled()) {
            if (made) GiveBack(*made);
            co_return;
        }
        // The old backdrop stays up until the new one has loaded, which avoids a gap. It has to go
        // before the next line, or ClearEnvObj would release the new one.
        ClearEnvObj();
        // With an empty name there is no new object, so both handles become empty and
        // SkyWithoutMap shows its own sky.
        _envObj = SkyWithoutMap::MapSky = made;
        if (auto* view = made ? made->GetComponent<EnvironmentVcBase>() : nullptr) view->OnAfterInstantiate();
        // Recorded after loading, so a failed or cancelled load leaves the former values standing.
        _currentEnvShowState = inEnvShowState;
        _currentCameraMode = in_mode;
        _currentDecorationName = std::move(in_decorationName);
        SwitchScene(in_mode);
    } catch (...) {
        // The error ends here in the log; callers that await the task do not learn of it.
        LogManager::GetLogger<GlobalMapEnvViewController>().Write(LogLevel::Error, ErrorText(std::current_exception()));
    }
}

// Sets each part on or off from the mode alone, so the order of earlier modes does not matter.
// Asteroids has the global map and the radar, SquadWar the map without the radar, and
// RuzozAsteroids the radar without the map. Normal has the land and the progress bubbles.
void GlobalMapEnvViewController::SwitchScene(CameraMode mode) {
    using enum CameraMode;
    const bool hasRadar = mode == Asteroids || mode == RuzozAsteroids;
    SetActiveWithCheck(_globalMapObjectsRoot.Get(), hasRadar || mode == SquadWar);
    SetActiveWithCheck(LandBaseRootObj.Get(), mode == Normal);
    SetActiveWithCheck(GlobalMapRootObj.Get(), mode == Asteroids || mode == SquadWar);
    SetVisibleRaduisImpl(hasRadar, hasRadar ? float(StaticDependenciesHolder::LibModel->GetAsteroidScanRadius()) : 0);
    if (SplashScreenCamera) SplashScreenCamera->GetSceneObject().SetActive(mode == SplashScreen || mode == Preloader);
    // The flag is tested first so that switching modes does not ask for the manager before it is
    // ready.
    if (ProgressBblMgr::Initialized) ProgressBblMgr::instance().SetVisibility(mode == Normal);
}

void GlobalMapEnvViewController::ClearEnvObj() {
    // Empties the field before calling out, so a second call finds nothing to release. OnRelease
    // still gets a whole object, because it runs before the pool takes it back.
    const Handle<SceneObject> environment = std::exchange(_envObj, {});
    if (!environment) return;
    if (auto* view = environment->GetComponent<EnvironmentVcBase>()) view->OnRelease();
    GiveBack(*environment);
}

// ---- Comets

void GlobalMapEnvViewController::OnFrame() {
    if (CometTemplateNameArray.empty()) return;
    const float dt = Time::Delta();
    // A comet whose Update returns false has finished and is dropped.
    std::erase_if(m_cometSet, [dt](const Ref<CometMover>& comet) { return !comet->Update(dt); });
    // The countdown goes on while the map is full, so a new comet may start as soon as a place is
    // free.
    if (m_nextCometTimeRemaining > 0) m_nextCometTimeRemaining -= dt;
    if (std::ssize(m_cometSet) <= MaxCometCount && m_nextCometTimeRemaining <= 0) StartComet().Forget();
}

Task<> GlobalMapEnvViewController::StartComet() {
    // Set before the first wait. A comet still loading is not in m_cometSet, so without this the
    // next frames would start more of them.
    m_nextCometTimeRemaining = Random::Range(GenerateNewCometTimeInterval.x, GenerateNewCometTimeInterval.y);
    const Vector2 point = Random::InsideUnitCircle();
    const Vector3 direction = Normalized(Vector3{point.x, 0, point.y});
    // Shifts the whole flight sideways along x. With direction (0, 0, 1), a draw of 20 and a field
    // radius of 100, the middle is (-20, 0, 0) and the comet flies from (-20, 0, -100) to (-20, 0,
    // 100).
    const Vector3 middle{-direction.z * Random::Range(0.0f, RandomOffsetRadius), 0, 0};
    const Vector3 half = direction * CometsMoveFieldRadius;
    // Copied, so the name stays valid during the wait even if the array changes. The remainder
    // below needs a non-empty array, which OnFrame has checked.
    const std::string name = CometTemplateNameArray[m_nextCommetIndex];
    m_nextCommetIndex = (m_nextCommetIndex + 1) % CometTemplateNameArray.size();
    const float speed = Random::Range(RandomSpeed.x, RandomSpeed.y);
    const auto comet = New<CometMover>();
    // Fetched before the wait, so that afterwards the coroutine can learn whether the controller
    // is gone without touching it.
    const CancellationToken life = DestroyToken();
    co_await comet->Instantiate(name, middle - half, middle + half, direction, speed, CometRootTransform, life);
    if (!life.IsCancelled()) m_cometSet.push_back(comet);
}

} // namespace orvanta
