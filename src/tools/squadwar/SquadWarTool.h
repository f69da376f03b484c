#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/Waypoint.h"
#include "tools/chain/ToolBase.h"
#include "visuals/campaign/GlobalMapFlyPath.h"

namespace orvanta {

class AsteroidViewController;
class BuilderMapView;
class CameraModeChangeHelper;
class SquadWarAsteroid;

// The root tool of a squad war's map, where each member of both squads has an asteroid. A tap on one shows what
// can be done there, and the attacks that it has seen. This is the first kind of war; SquadWarV2Tool derives from it.
class SquadWarTool : public ToolBase {
public:
    using Asteroids = std::vector<Ref<SquadWarAsteroid>>;
    using WarMembers = SquadInfo::WarMembers;

    SquadWarTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper);
    ~SquadWarTool() override;
    bool Ready() const override { return _squadInfoReceived; }
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    CameraMode GetToolCameraMode() const override;
    void BackHandler() override { ReturnHomeHandler(); }
    void OnBeforeChildRemoved(ToolBase& child) override;
    void SquadWarStateChangedHandler() override;

    static void ResetLastWaypoint() { LastWaypoint.reset(); }
    SquadWarAsteroid* FindAsteroidByMember(std::string_view name) const;
    void FindAsteroidAndShowOnMap(std::string_view name) const { ShowOnMap(FindAsteroidByMember(name)); }
    virtual void RestoreAsteroidSelection(const SquadWarAsteroid& asteroid); // selects the one of the same member

protected:
    void AddAllForms() override;
    void Listen(bool listen) override;
    BuilderMapView* Base() const;

    // ---- The squad whose war is shown

    virtual Ref<SquadInfo> ShownSquad() const;
    virtual void RequestSquadInfo();
    virtual void SquadInfoLoaded();
    virtual bool RefreshAfterSquadInfoReceived(); // false: the tool has ended
    virtual void SquadInfoChangedHandler();
    virtual void OnlineUpdatedHandler(const std::string& uid);
    template <class Source> void SubscribeToMap(const Source& source); // Both kinds of form tell the same.
    virtual void RefreshMainForm();
    virtual void SquadWarInfoHandler(const UIEventArgs& args);
    virtual void FAQHandler();
    virtual void ReturnHomeHandler();

    // ---- Asteroids

    static std::vector<std::string> AsteroidCodes(const WarMembers& members);
    void RefreshAsteroids(const Asteroids& asteroids, const WarMembers& members) const;
    virtual void OnRaycastHit(const Ray& ray, float distance);
    void AsteroidTouchHandler(SquadWarAsteroid& asteroid);
    void DeselectSelectedAsteroid();
    void ClearAsteroidSelection(); // with all that flies
    void ShowCentralAsteroid(const Asteroids& side) const;
    void ShowOurAsteroidsHandler() { ShowCentralAsteroid(_ourAsteroids); }
    void ShowEnemyAsteroidsHandler() { ShowCentralAsteroid(_enemyAsteroids); }

    // ---- Attacks, as paths from asteroid to asteroid (SquadWarTool.Paths.cpp)

    struct AsteroidAttack {
        Ref<orvanta::SquadWarAttack> Attack;
        SquadWarAsteroid *Attacker = nullptr, *Defender = nullptr; // none: the map lacks it
        bool Live = false;
    };
    using Attacks = std::vector<AsteroidAttack>;
    virtual bool ShowsAttacks() const { return true; }
    virtual bool ShowsLiveAttacks() const { return true; }
    Attacks GetAttacksForAsteroid(const SquadWarAsteroid& asteroid) const;
    void BeginShowPathJob();
    void CheckLivePathes();
    void ClearLivePathes();

    CameraModeChangeHelper& _cameraModeChangeHelper;
    bool _squadInfoReceived = false, _resetWaypoint = false;
    Asteroids _ourAsteroids, _enemyAsteroids;
    Ref<SquadWarAsteroid> _selectedAsteroid;

private:
    using Paths = std::vector<Handle<GlobalMapFlyPathAnimation>>;
    class PathPlan;

    Task<> CreateAsteroids(bool isEnemy);
    void DestroyAsteroids();
    void SquadWarBattle(const Halvex::SquadWarBattleResponse& response);
    void BeforeCameraModeChangedHandler(CameraMode oldMode, CameraMode newMode);
    static void ShowOnMap(const SquadWarAsteroid* asteroid);
    static void RestoreCameraPosition();
    static void SetSquadWarZoom();
    int32_t AddLiveAttacks(const WarMembers& members);
    Attacks GetLiveAttacksData() const;
    static GlobalMapFlyPath::FLY_PATH_TYPE GetAttackPathType(const AsteroidAttack& attack);
    Task<> ShowPathRoutine(Attacks attacks, Paths& list, CancellationToken token);
    Task<> NextLivePathRefeshRoutine(int32_t refreshTime, CancellationToken token);
    static void ReleasePathList(Paths& list);

    inline static std::optional<Waypoint> LastWaypoint; // where the camera was when a visit or battle began
    OrderedMap<std::string, std::string> _liveAttacks;  // the defender by attacker
    Paths _livePathList, _flyPathList;
    RunSlot _showPathJob, _showLivePathJob, _nextLivePathRefresh;
};

template <class Source> void SquadWarTool::SubscribeToMap(const Source& source) {
    Subscribe(source.ReturnHomeCallback, [this](const UIEventArgs&) { ReturnHomeHandler(); });
    for (const auto* action :
         {&source.WarInfoCallback, &source.ViewMySquadInfoClickedEvent, &source.ViewEnemySquadInfoClickedEvent})
        Subscribe(*action, [this](const UIEventArgs& args) { SquadWarInfoHandler(args); });
    Subscribe(source.InfoCallback, [this](const UIEventArgs&) { FAQHandler(); });
    Subscribe(source.EnemySquadMembersCallback, [this](const UIEventArgs&) { ShowEnemyAsteroidsHandler(); });
    Subscribe(source.OurSquadMembersCallback, [this](const UIEventArgs&) { ShowOurAsteroidsHandler(); });
}

} // namespace orvanta
