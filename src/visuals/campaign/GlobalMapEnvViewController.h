/*
 * Declares the controller that dresses the main scene for the camera's mode, and the fallback sky
 * that hides while a map brings its own. The two meet in SkyWithoutMap::MapSky, which the
 * controller sets with each new backdrop and the sky reads every frame. Requests may overlap, and
 * the last one wins.
 */
#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"
#include "engine/world/Fwd.h"
#include "visuals/camera/CameraMode.h"

namespace orvanta {

class CometMover;
class EnvironmentHolder;

enum class EnvShowState : int32_t { Disable = 0, Enable = 1 };

// Stands behind everything while no map has a sky of its own.
class SkyWithoutMap : public Component {
public:
    // Shared by every SkyWithoutMap; an empty handle lets them show.
    static inline Handle<SceneObject> MapSky;
    void OnFrame() override;
    BOOST_DESCRIBE_CLASS(SkyWithoutMap, (Component), (), (), ())
};

// Dresses the main scene for the camera's mode: backdrop, land or global map, radar and comets.
class GlobalMapEnvViewController : public Component {
public:
    GlobalMapEnvViewController();
    ~GlobalMapEnvViewController() override;

    Handle<EnvironmentHolder> EnvHolder;
    // Each of these may be left unset; the code tests them before use.
    Handle<SceneObject> LandBaseRootObj, GlobalMapRootObj, ScanRadarObj;
    Handle<Camera> SplashScreenCamera;
    Handle<NavData> GlobalMapNavMesh;
    // Used in turn, starting again after the last. An empty list turns comets off.
    std::vector<std::string> CometTemplateNameArray;
    // The first is half the length of a comet's flight, the second the largest sideways shift of
    // its middle.
    float CometsMoveFieldRadius = 0, RandomOffsetRadius = 0;
    Vector2 RandomSpeed, GenerateNewCometTimeInterval; // least and most
    Handle<Transform> CometRootTransform;
    int32_t MaxCometCount = 3; // One more may start while so many fly.

    void OnCreate() override;
    void OnRemoved() override;
    void OnFrame() override;

    // Each supersedes an update that is still loading.
    Task<> UpdateByCameraMode(CameraMode value, CancellationToken token);
    Task<> UpdateByDecorationName(std::string value, CancellationToken token);
    Task<> UpdateByEnvShowState(EnvShowState value, CancellationToken token);
    Task<> UpdateEnvView(EnvShowState inEnvShowState, CameraMode in_mode, std::string in_decorationName,
                         CancellationToken token);

    // Null until OnCreate has made the root.
    Transform* GlobalMapObjectsRootTransform() const;
    float GetSelectXZPlaneYPositionImpl() const;
    void SetVisibleRaduisImpl(bool in_visible, float in_radius);
    void DisableAllLadders() {}
    void OnCameraPositionChangeImpl(const Vector3& position) {}
    static void SetActiveWithCheck(SceneObject* object, bool active);

private:
    void SwitchScene(CameraMode mode);
    void ClearEnvObj();
    Task<> StartComet();

    Handle<SceneObject> _globalMapObjectsRoot, _envObj;
    // These three describe the backdrop last put up. The comparison that skips needless loading
    // depends on them, so they must change together.
    EnvShowState _currentEnvShowState = EnvShowState::Enable;
    CameraMode _currentCameraMode = CameraMode::Normal;
    std::string _currentDecorationName;
    // Holds the one load that may still finish; restarting it cancels the one before.
    RunSlot _loadingCancellation;
    // Zero means that no navigation data was added, and so none is to be removed.
    int32_t _globalmapNavMeshDataInstance = 0;
    std::vector<Ref<CometMover>> m_cometSet;
    // Seconds. Starting at zero, it lets the first comet set out on the first frame.
    float m_nextCometTimeRemaining = 0;
    size_t m_nextCommetIndex = 0;

    BOOST_DESCRIBE_CLASS(GlobalMapEnvViewController, (Component),
                         (EnvHolder, LandBaseRootObj, GlobalMapRootObj, ScanRadarObj, SplashScreenCamera,
                          GlobalMapNavMesh, CometTemplateNameArray, CometsMoveFieldRadius, RandomOffsetRadius,
                          RandomSpeed, GenerateNewCometTimeInterval, CometRootTransform, MaxCometCount),
                         (), ())
};

} // namespace orvanta
