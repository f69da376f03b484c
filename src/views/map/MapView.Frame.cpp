// The steps of a frame: the clock, the queue, the models, and the crowd in which units push each other aside.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/AI.h"
#include "battle/ai/BattleStates.h"
#include "battle/defences/WallMapObject.h"
#include "battle/heroes/Drone.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/paths/UnitPath.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/rules/LibProcessor.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/quality/PerformanceMonitor.h"
#include "render/quality/QualityManager.h"
#include "sync/queue/SyncQueue.h"
#include "views/map/MapLists.h"

namespace orvanta {
namespace {

using Crowd = std::vector<Ref<Unit>>;

template <class T> void RenderListOfMapObjects(const std::vector<Ref<T>>& objects) {
    // The loop uses indices because a model's event may change the list.
    for (size_t i = 0; i < objects.size(); ++i) objects[i]->RenderModel();
}

void RenderUnits(const UnitTable& units) {
    for (const auto& [code, list] : units) RenderListOfMapObjects(list);
}

// Each pair sees where the pairs before it have pushed its units. All in thousandths of a cell.
void PushApart(const Crowd& crowd) {
    // A copy of what the pair loop needs, so that it need not ask the units for each pair. Entry i
    // belongs to unit i of the crowd, and only the position is refreshed.
    struct Body {
        Int2 position;
        int32_t radius, mass;
        bool flying;
    };
    // The list keeps its memory from frame to frame.
    static std::vector<Body> bodies;
    // The list is static and still holds the crowd of the last call. For the same reason two calls
    // must not run at once.
    bodies.clear();
    for (const Ref<Unit>& unit : crowd) {
        bodies.push_back({unit->GetVisualPosition(), unit->GetRadius(), unit->GetMass(), unit->IsFlying()});
    }
    for (size_t i = 0; i < bodies.size(); ++i) {
        // Starting after i takes each pair once, so four units make six pairs.
        for (size_t j = i + 1; j < bodies.size(); ++j) {
            Body &a = bodies[i], &b = bodies[j];
            const Int2 apart = a.position - b.position;
            const int32_t reach = a.radius + b.radius;
            // A cheap test by box comes before the squares. Flyers and units on the ground do not
            // push each other.
            if (a.flying != b.flying || std::abs(apart.x) > reach || std::abs(apart.y) > reach) continue;
            const int32_t distanceSqr = apart.GetMagnitudeSqr();
            // Two units on the same point have no direction to be pushed in and would cause a
            // division by zero. A mass of 0 takes a unit out of the pushing on both sides.
            if (distanceSqr >= reach * reach || distanceSqr < 1 || a.mass == 0 || b.mass == 0) continue;
            // The lighter unit gives way more. With a reach of 600, a distance of 400 along x and
            // masses 1 and 3, the push is (1.5 - 1) / 4 = 0.125; a gets 400 * 0.125 * 3 = 150 and
            // b gets -50, together the overlap of 200.
            const float push = (float(reach) / std::sqrt(float(distanceSqr)) - 1) / float(a.mass + b.mass);
            crowd[i]->applyForce(apart * (push * float(b.mass)));
            crowd[j]->applyForce(apart * (float(a.mass) * -push));
            a.position = crowd[i]->GetVisualPosition();
            b.position = crowd[j]->GetVisualPosition();
        }
    }
}

void KeepOnTheGround(Unit& unit, const UnitPath* ground, bool defender, float delta) {
    const auto isOff = [&] {
        const Int2 point = unit.GetVisualPosition();
        // Rounding down is needed left of zero: 2500 is in cell 2 and -1 in cell -1, where cutting
        // off the fraction would give cell 0.
        const Int2 cell(Maths::FloorToInt(point.x / 1000.0), Maths::FloorToInt(point.y / 1000.0));
        return !ground->PositionIsWalkable(cell, /*wallsAreWalkable=*/defender);
    };
    // The path is tested before isOff, which uses it unchecked. Without a path, or in the air, a
    // unit counts as being on the ground, yet its force is still limited.
    const bool wasOff = ground && !unit.IsFlying() && isOff();
    unit.limitForce(/*outOfMap=*/wasOff, delta, /*limitSpeed=*/true);
    // Only a unit that was off before the limit and is still off after it is put back, so one that
    // finds its own way is not moved to the border.
    if (wasOff && isOff()) unit.toCellBorder();
}

// A defender without a plan is moved by nobody else, so its model would not follow the pushes.
void MoveIdleDefender(Unit& unit, int64_t now) {
    const SceneObject* view = unit.GameObject();
    if (unit.NextAction || !unit.Function || !view || !unit.ObjStateIs<SearchingForTargetState>()) return;
    const Transform *model = unit.ObjectTransform(), *turning = unit.RotationTransform();
    // The visual offset is taken out before the calculation and added again afterwards. Leaving
    // out either step would shift the model by the offset.
    const Vector3 position =
        view->GetTransform().Position() + (model ? model->LocalPosition() : Vector3()) - unit.VisualPositionOffset();
    VectorQuaternionPair pose =
        unit.Function->Calculate(now + unit.GetMovePeriod(/*visual=*/true), unit.GetPositionWithOffset(), position,
                                 turning ? turning->Rotation() : Quaternion(), /*useRotateTo=*/false, {});
    pose.Vector += unit.VisualPositionOffset();
    unit.UpdateGameObjectPosition(pose);
}

void UpdatePhysicsInternal(const Crowd& actors, bool defenders, float delta, bool limitSpeed) {
    PushApart(actors);
    const UnitPath* ground = UnitPath::GetPath(UnitPath::TwoPointsCode);
    for (const Ref<Unit>& unit : actors) {
        // Draws the unit back towards its real position, in proportion to its offset. With an
        // offset of 300 and a delta of 1/60 that is -5, or -0.5 without the speed limit.
        unit->applyForce(unit->VisualPositionOffset() * (limitSpeed ? -delta : -delta / 10), /*external=*/false);
        KeepOnTheGround(*unit, ground, defenders, delta);
    }
    if (!defenders) return;
    const int64_t now = GameObjectState::Now();
    // A second loop, so the models are placed only after the whole crowd has been pushed and
    // limited.
    for (const Ref<Unit>& unit : actors) MoveIdleDefender(*unit, now);
}

} // namespace

void MapView::IncrementServerTime() {
    _syncQueue->IncrementServerTime();
}

bool MapView::DontRenderModels() const {
    return IsOneOf(Mode, BuilderMode::ruzoz_asteroids, BuilderMode::ruzoz_base, BuilderMode::ruzoz_ziggurat);
}

bool MapView::AIRun(int64_t limitTime) {
    return !DontRenderModels() && AI && AI->Run(limitTime);
}

void MapView::SendActions(bool notifyNow) {
    _libProcessor->ProcessRequests(/*applyChanges=*/notifyNow);
}

void MapView::RenderModels(bool battle) {
    // A battle draws its models even in the modes that otherwise draw none.
    if (!battle && DontRenderModels()) return;
    const int64_t now = _syncQueue->ServerTimeSec();
    if (now - _dronesChecked > INTERVAL_FOR_DRONES) {
        RemoveSurplusDrones();
        _dronesChecked = now;
    }
    RenderFreezables(battle, now);
    RenderListOfMapObjects(MilitaryBases);
    RenderListOfMapObjects(Walls);
    RenderListOfMapObjects(Bombs);
    RenderUnits(UnitsGeneral);
    RenderUnits(SquadUnitsGeneral);
    RenderListOfMapObjects(DefenderHeroes);
    RenderListOfMapObjects(AttackerHeroes);
    RenderUnits(DefendersSquadUnitsGeneral);
    for (const MapObjectList* list : {&Drones, &Bots, &Heroplaces, &_squads}) RenderListOfMapObjects(*list);
    if (PreviewObject) PreviewObject->RenderModel();
}

void MapView::RemoveSurplusDrones() {
    if (Drones.empty()) return;
    // Five drones with a limit of three leave a surplus of 2. Below the limit the number is
    // negative, and the loop then picks none.
    const int64_t surplus = std::ssize(Drones) - BuildersLimit();
    MapObjectList idle;
    for (const Ref<MapObject>& obj : Drones) {
        const Drone* drone = As<Drone>(obj.get());
        if (std::ssize(idle) < surplus && drone && !drone->Busy) idle.push_back(obj);
    }
    // The drones are gathered first, because removing them inside the loop above would change the
    // list it walks through. Busy ones stay, so some surplus may last until a later check.
    for (const Ref<MapObject>& drone : idle) RemoveFrom(*drone, Drones);
    ClearDrones(idle);
}

// A slow device animates a few buildings at a time, and others after a while.
void MapView::RenderFreezables(bool battle, int64_t now) {
    const int32_t allowed = _performanceMonitor->AnimationsAllowedForCurrentPerformance();
    const bool all = battle || allowed >= MapObjectsGeneral.Count();
    // Between two changes the buildings are only drawn, and each stays frozen or not as it was.
    if (!all && now - _lastTimeAnimationsChanged <= INTERVAL_FOR_OBJ) return RenderListOfMapObjects(Freezables);

    std::set<size_t> randomIds;
    if (!all) {
        // The draws may repeat and the set keeps each number once, so 4, 4 and 7 leave two
        // buildings moving where three are allowed.
        for (int32_t i = 0; i < allowed; ++i) randomIds.insert(Random::Range(0, int32_t(Freezables.size())));
        _lastTimeAnimationsChanged = now;
    }
    for (size_t i = 0; i < Freezables.size(); ++i) {
        MapObject& building = *Freezables[i];
        building.RenderModel();
        if (all || randomIds.contains(i))
            building.Unfreeze();
        else
            building.Freeze();
    }
}

void MapView::UpdatePhysics(bool limitSpeed) {
    if (DontRenderModels() || _appGlobalState->CheckMode || !StaticDependenciesHolder::QualityManager->PhysicsEnabled) {
        return;
    }
    // A frame without budget does no physics at all. Each granted request is closed by BudgetUsed
    // below, so a new early return in between would have to report it too.
    if (!FrameBudgetManager::AskForBudget(BudgetType::PX, {}, /*maxSkip=*/3)) return;
    // A long frame counts as 1/60 at most, so 0.05 becomes about 0.017 and the pull on the units
    // does not jump.
    const float delta = std::min(Time::SmoothDelta(), 1.f / 60);
    // The sides are separate crowds, so attackers and defenders do not push each other.
    UpdatePhysicsInternal(_allAttackerUnits, /*defenders=*/false, delta, limitSpeed);
    UpdatePhysicsInternal(_allDefenderUnits, /*defenders=*/true, delta, limitSpeed);
    FrameBudgetManager::BudgetUsed(BudgetType::PX, {});
}

} // namespace orvanta
