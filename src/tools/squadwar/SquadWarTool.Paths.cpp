/*
 * Draws the flight paths of attacks between asteroids on the war map, in two separate sets: the
 * recorded attacks of the selected asteroid, and the battles going on now. Each set has its own
 * list of visuals and its own job. Starting a set first cancels its job and destroys its visuals;
 * ShowPathRoutine then registers the asteroids as obstacles, waits a frame and lets PathPlan build
 * the paths. A further job redraws the live set when the first of its battles ends.
 */
#include "tools/squadwar/SquadWarTool.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "features/campaign/GlobalMapViewMgr.h"
#include "features/squad/OnlineStateManager.h"
#include "sync/queue/SyncQueue.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/squadwar/SquadWarAsteroid.h"

namespace orvanta {

using Type = GlobalMapFlyPath::FLY_PATH_TYPE;

// ---- Which attacks

SquadWarTool::Attacks SquadWarTool::GetAttacksForAsteroid(const SquadWarAsteroid& asteroid) const {
    Attacks attacks;
    const Ref<SquadInfo> squad = ShownSquad();
    if (!squad || !ShowsAttacks()) return attacks;
    for (const Ref<orvanta::SquadWarAttack>& attack : squad->GetAttacks()) {
        if (attack->attacker_uid != asteroid.Uid() && attack->defender_uid != asteroid.Uid()) continue;
        // Either asteroid may come back as null; PathPlan::Add leaves out such an attack.
        attacks.push_back(
            {attack, FindAsteroidByMember(attack->attacker_uid), FindAsteroidByMember(attack->defender_uid)});
    }
    return attacks;
}

// It gives the server second at which the first of these battles ends.
int32_t SquadWarTool::AddLiveAttacks(const WarMembers& members) {
    const OnlineStateManager& onlines = OnlineStateManager::Instance();
    // Stays at this value when no battle is found; CheckLivePathes then leaves before using it.
    // Battles ending at 1000 and 940 give 940.
    int32_t firstEnd = INT32_MAX;
    for (const Ref<SquadWarMember>& member : members) {
        const bool defends = onlines.IsLiveReplaySquadwarAvailableForDefender(member->name, member->uid);
        const auto battle = onlines.GetInstantReplaySubscribeData(member->name, member->uid, defends ? "sdw" : "sw");
        if (!battle) continue;
        _liveAttacks.Set(battle->Attacker, battle->Defender);
        firstEnd = std::min(firstEnd, battle->EndTS);
    }
    return firstEnd;
}

SquadWarTool::Attacks SquadWarTool::GetLiveAttacksData() const {
    Attacks attacks;
    for (const auto& [attacker, defender] : _liveAttacks) {
        // Only the two uids are filled in. The Live flag makes GetAttackPathType choose a type
        // before it reads the stars.
        const auto attack = New<orvanta::SquadWarAttack>();
        attack->attacker_uid = attacker;
        attack->defender_uid = defender;
        attacks.push_back({attack, FindAsteroidByMember(attacker), FindAsteroidByMember(defender), /*Live=*/true});
    }
    return attacks;
}

Type SquadWarTool::GetAttackPathType(const AsteroidAttack& attack) {
    if (!attack.Attack || !attack.Attacker || !attack.Defender) return Type::FAILED_ATTACK;
    const bool isEnemy = attack.Attacker->IsEnemy();
    if (attack.Live) return isEnemy ? Type::ENEMY_LIVE_ATTACK : Type::ALLY_LIVE_ATTACK;
    // An attack that brought no new star counts as failed, whichever side flew it.
    if (attack.Attack->GetAttackNewStars() < 1) return Type::FAILED_ATTACK;
    return isEnemy ? Type::ENEMY_SUCCESS_ATTACK : Type::ALLY_SUCCESS_ATTACK;
}

// ---- When they show

void SquadWarTool::BeginShowPathJob() {
    // Cancel before release, or a waiting routine could add paths to the list after it was
    // emptied. With no asteroid selected this only clears.
    _showPathJob.Cancel();
    ReleasePathList(_flyPathList);
    Attacks attacks = _selectedAsteroid ? GetAttacksForAsteroid(*_selectedAsteroid) : Attacks();
    if (!attacks.empty()) ShowPathRoutine(std::move(attacks), _flyPathList, _showPathJob.Restart()).Forget();
}

void SquadWarTool::CheckLivePathes() {
    ClearLivePathes();
    const Ref<SquadInfo> squad = ShownSquad();
    if (!squad || !ShowsLiveAttacks() || squad->squad_war.empty() || squad->squad_war_enemy.empty()) return;
    // Only our members are asked, but they can be attacker or defender, so the enemy's battles
    // against us are found as well.
    const int32_t refreshTime = AddLiveAttacks(squad->squad_war);
    if (_liveAttacks.Count() == 0) return;
    ShowPathRoutine(GetLiveAttacksData(), _livePathList, _showLivePathJob.Restart()).Forget();
    NextLivePathRefeshRoutine(refreshTime, _nextLivePathRefresh.Restart()).Forget();
}

void SquadWarTool::ClearLivePathes() {
    _showLivePathJob.Cancel();
    _nextLivePathRefresh.Cancel();
    _liveAttacks.Clear();
    ReleasePathList(_livePathList);
}

Task<> SquadWarTool::NextLivePathRefeshRoutine(int32_t refreshTime, CancellationToken token) {
    const auto isOver = [refreshTime] { return StaticDependenciesHolder::SyncQueue->ServerTimeSec() >= refreshTime; };
    // The extra frame matters when a battle is still listed after its end: the wait can then be
    // over at once, and CheckLivePathes would start the next round without a pause.
    if (co_await Frame::Until(isOver, token).Quietly() || co_await Frame::Next(token).Quietly()) co_return;
    // This cancels and may restart the job it runs in, so nothing should be awaited after it.
    CheckLivePathes();
}

void SquadWarTool::ReleasePathList(Paths& list) {
    for (const Handle<GlobalMapFlyPathAnimation>& path : std::exchange(list, {}))
        if (path) DestroyObject(&path->GetSceneObject());
}

// ---- How they are drawn

class SquadWarTool::PathPlan { // Each way between two asteroids shows once, and those that are flown both ways lie side
                               // by
                               // side.
public:
    struct UniquePathHelper {
        Handle<AsteroidViewController> from, to;
        Type pathType{};
        bool hasOppositeDirection = false;
    };

    // The first attack in a direction decides its look. A to B, A to B again and B to A give two
    // paths, both marked as having an opposite.
    void Add(const AsteroidAttack& attack) {
        AsteroidViewController *from = attack.Attacker ? attack.Attacker->ViewController() : nullptr,
                               *to = attack.Defender ? attack.Defender->ViewController() : nullptr;
        if (!from || !to) return;
        if (Find(from, to)) return zoLog::Debug("SquadWarTool", "Path with this direction already exist");
        UniquePathHelper* opposite = Find(to, from);
        // The flag is set before push_back, which may move the elements and leave the pointer
        // dangling.
        if (opposite) opposite->hasOppositeDirection = true;
        _paths.push_back({from, to, GetAttackPathType(attack), opposite != nullptr});
    }

    // The links pile up with each call, so a plan is shown once. The slots are set on the
    // asteroids' shared views before the paths are built, and taken off again at the end.
    void Show(int32_t layer, Paths& shown) {
        using Mode = GlobalMapFlyPath::FLY_PATH_SLOTS_MODE;
        GlobalMapViewMgr& map = GlobalMapViewMgr::instance();
        SortSlots();
        for (const UniquePathHelper& path : _paths) {
            const auto way = map.BuildPathAroundObstacle(Mode::CLOCKWISE_SORTED, *path.from, *path.to);
            if (auto* visual = way ? map.CreatePathVisual(*way, path.pathType, layer) : nullptr)
                shown.push_back(visual);
        }
        for (const auto& [asteroid, links] : _links) asteroid->SortedAsteroidPathSlots = nullptr;
    }

private:
    UniquePathHelper* Find(const AsteroidViewController* from, const AsteroidViewController* to) {
        const auto found = std::ranges::find_if(
            _paths, [&](const UniquePathHelper& path) { return path.from == from && path.to == to; });
        return found == _paths.end() ? nullptr : &*found;
    }

    void SortSlots() {
        // Each path is entered at both of its ends: A to B gives A a link to B, and B a link to A.
        const auto link = [this](const UniquePathHelper& path, AsteroidViewController* end,
                                 AsteroidViewController* other) {
            _links[end].push_back({other, other->GetTransform().Position(), path.hasOppositeDirection});
        };
        for (const UniquePathHelper& path : _paths) {
            link(path, path.from.Get(), path.to.Get());
            link(path, path.to.Get(), path.from.Get());
        }
        for (const auto& [asteroid, links] : _links) {
            const auto offsets = GlobalMapViewMgr::GetAsteroidSlotOffsets(asteroid->GetSceneObject());
            asteroid->SortedAsteroidPathSlots = New<SortedAsteroidPathSlots>(
                asteroid->GetTransform().Position(), links, offsets.Slot, offsets.PathFinder, offsets.Width);
        }
    }

    std::vector<UniquePathHelper> _paths;
    std::map<AsteroidViewController*, std::vector<SortedAsteroidPathSlots::LinkHelper>> _links;
};

// The path finder sees the obstacles from the next frame on.
Task<> SquadWarTool::ShowPathRoutine(Attacks attacks, Paths& list, CancellationToken token) {
    // The attacks are held by value in the coroutine's frame across the wait, while the list is a
    // reference to one of the tool's own and must still be there afterwards.
    GlobalMapViewMgr& map = GlobalMapViewMgr::instance();
    std::vector<Handle<SceneObject>> obstacles;
    for (const Asteroids* side : {&_ourAsteroids, &_enemyAsteroids})
        for (const Ref<SquadWarAsteroid>& asteroid : *side)
            if (asteroid->AsteroidObj()) obstacles.push_back(asteroid->AsteroidObj());
    map.AddObstacles(obstacles);
    if (!co_await Frame::Next(token).Quietly()) {
        PathPlan plan;
        for (const AsteroidAttack& attack : attacks) plan.Add(attack);
        plan.Show(Layers::Index(GlobalConstants::AsteroidsSquadWarMapLayer), list);
    }
    // Runs after a cancelled wait too, or the obstacles would stay in the shared map.
    map.ClearObstacles();
}

} // namespace orvanta
