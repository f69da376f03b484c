/*
 * Carries out what a unit sets off when it dies or fires: a follow-up object, a splash around the
 * wreck, a bullet or a set of spheres. New objects come from Summon, which may return null, and
 * bullets are then given their start data and handed to SetupBullet. Spheres are summoned with a
 * delayed deploy time, while a job shows them earlier. The summoner counts its spheres in
 * _deployedUnits, and CheckSeeresSphereDestroyed takes them off again.
 */
#include "battle/units/Unit.h"

#include "battle/ai/BattleStates.h"
#include "battle/paths/MapGeometry.h"
#include "battle/projectiles/ArcBullet.h"
#include "battle/projectiles/Bullet.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "core/values/MersenneTwister.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

int32_t Unit::SplashRadiusForDamageOnDeath() const {
    return CachedCells(_splashRadiusForDmgOnDeath, "SplashRadiusDmgOnDeath");
}

int32_t Unit::BuildingFreezeTimeOnDeath() const {
    return Cached(_buildingFreezeTimeOnDeath, "BuildingFreezeTimeOnDeath");
}

// Turns milliseconds into seconds: 2500 gives 2.5. A negative override counts as no freeze.
float Unit::GetBuildingFreezeTime() const {
    return static_cast<float>(std::max(GetBuildingFreezeTimeOnDeathWithOverrides(), 0)) / 1000;
}

// The splash is centred on the cell where the unit died, so splashCoord is set before the cells
// around it are collected. Targets are gathered from those cells before the damage is dealt, and
// the target and coordinate are reset last.
void Unit::DealDamageOnDestroyInternal(int64_t time, int32_t reductionCoeff) {
    splashCoord = Position();
    if (ShouldLog()) LogAct(time, UnitLogAction::A);
    FillSplashCoords(reductionCoeff, SplashRadiusForDamageOnDeath(), DamageOnDeath());
    ClearSplashData();
    FillTargetsForUnitsSplash();
    DamageEffectOnAttack();
    DealSplashDamage(time, GetFavouriteTarget());
    ResetTargetAndCoord();
}

// The default of -1, like a configured 0, means that nothing is summoned. Only a bullet needs the
// extra placing, deploying and setup; another kind of object is left as Summon made it.
void Unit::SpawnOnDestroyed(int64_t time) {
    const int32_t code = GetBuffedProperty("OnDestroyedItemCode", -1);
    Unit* left = code > 0 ? Summon({.Code = code, .At = time, .Cell = Position(), .Defender = IsDefender()}) : nullptr;
    if (auto* bullet = As<Bullet>(left)) {
        bullet->SetPosition(Position());
        bullet->Deploy(time);
        bullet->SetupBullet(this, time);
    }
    // The splash does not depend on whether anything was summoned, but it needs both a radius and
    // a damage.
    if (SplashRadiusForDamageOnDeath() != 0 && DamageOnDeath() != 0) DealDamageOnDestroyInternal(time, 1);
}

Bullet* Unit::SummonBullet(int32_t code, int64_t time, bool defender) {
    return As<Bullet>(
        Summon({.Code = code, .At = time, .Cell = Position(), .Defender = defender, .Point = GetDeployVec()}));
}

// The bullet is summoned for one time and set up for another, so a caller can keep the two apart.
// An arc bullet gets its first target before SetupBullet runs; for other bullets firstTarget is
// ignored.
void Unit::FireArcBullet(int32_t code, int64_t time, int64_t setupTime, Int2 firstTarget) {
    Bullet* bullet = SummonBullet(code, time, IsDefender());
    if (auto* arc = As<ArcBullet>(bullet)) arc->SetFirstTargetPos(firstTarget);
    if (bullet) bullet->SetupBullet(this, setupTime);
}

// The offset is the deploy point relative to the model, or to the cell when there is no model. A
// deploy point of (3, 1, 2) and a model at (2, 0, 2) give (1, 1, 0). The result is false only when
// no bullet was summoned, which lets the caller skip what follows a shot.
bool Unit::FireFromShotPoint(int32_t code, int64_t time, bool defender) {
    const Vector3 own = GameObject() ? GameObject()->GetTransform().Position() : Position().ToVector3_XZ();
    Bullet* bullet = SummonBullet(code, time, defender);
    if (!bullet) return false;
    bullet->SetPositionOffset(GetDeployVec() - own);
    bullet->SetupBullet(this, time);
    return true;
}

// Undoes the count made in DeployMorosSphere, where the sphere got its Summoner. A summoner that
// is gone or of another kind is skipped.
void Unit::CheckSeeresSphereDestroyed(const Unit& unit) {
    if (auto* summoner = As<AttackerBattleMapObject>(unit.Summoner.Get())) summoner->DecrementDeployedUnits();
}

// Offsets are worked out once per radius and shared by all units; map nodes do not move, so a
// returned reference stays valid when other radii are added. Both loops stop short of the radius
// itself: radius 1 gives only (0, 0), and radius 4 gives 45 points, the 7 by 7 square without its
// corners, as 9 + 9 > 16. A radius of 0 or less gives an empty list.
const std::vector<Int2>& Unit::GetSpherePoints(int32_t radius) {
    static std::map<int32_t, std::vector<Int2>> spherePoints;
    const auto [entry, isNew] = spherePoints.try_emplace(radius);
    for (int32_t x = 1 - radius; isNew && x < radius; ++x) {
        for (int32_t y = 1 - radius; y < radius; ++y) {
            if (x * x + y * y <= radius * radius) entry->second.emplace_back(x, y);
        }
    }
    return entry->second;
}

void Unit::DeployMorosSphere(int64_t time, int32_t spheresCount) {
    const BattleMapView* view = IsBattleOrReplay() ? BattleView() : nullptr;
    const std::vector<Int2>& points = GetSpherePoints(GetBuffedProperty("sphere_radius"));
    if (!view || points.empty()) return;
    const auto count = static_cast<int32_t>(points.size());
    // The seed is the time since the battle began, so a cast at the same moment draws the same
    // cells again.
    MersenneTwister random(static_cast<uint32_t>(SinceBattleStart(time)));
    for (int32_t i = 0; i < spheresCount; ++i) {
        // The clamp keeps the index inside the list whatever the generator returns for its upper
        // bound.
        Int2 cell = Position() + points[std::clamp(random.Next(0, count), 0, count - 1)];
        if (!view->IsPositionWalkable(cell)) MapGeometry::SetPositionWithinDeployableBorders(cell);
        Unit* sphere = Summon({.Code = GetBuffedProperty("SpecialsCode", -1),
                               .At = time + GetBuffedProperty("first_sphere_delay"),
                               .Cell = cell,
                               .Defender = IsDefender(),
                               .SetState = true});
        // A sphere that could not be summoned is not counted, so _deployedUnits matches the
        // spheres that hold this unit as Summoner.
        if (!sphere) continue;
        sphere->MorosSphereInstantiateSpecial(Position(), time + 1000);
        sphere->Summoner = this;
        ++_deployedUnits;
    }
}

// A sphere is seen before it is deployed: it rolls from the wreck to its cell.
void Unit::MorosSphereInstantiateSpecial(Int2 position, int64_t instantiateTime) {
    // A job still waiting from an earlier call is stopped first, so that one sphere does not get
    // two views.
    JobHelper::kill_job(_beforeInstantiateSpecialJob);
    _beforeInstantiateSpecialJob = Job::make(MorosSphereInstantiateSpecialRoutine(position, instantiateTime));
}

// Yields until the server clock reaches the given time. If the sphere was deployed in the
// meantime, nothing is created here; otherwise the flag is cleared first, since the view is made
// now and not at deployment.
Routine Unit::MorosSphereInstantiateSpecialRoutine(Int2 position, int64_t instantiateTime) {
    while (StaticDependenciesHolder::SyncQueue->ServerTime() < instantiateTime) co_yield {};
    if (_isDeployed) co_return;
    _instantiateOnDeploy = false;
    CreateView(position, /*instantiateInPosition=*/true);
}

// A sphere rolls while it still waits for deployment, so its position has to be updated in that
// state too.
bool Unit::ShouldUpdatePosition() const {
    return (ClassId() == GlobalConstants::UnitCLassIds::MorosSpecial && ObjStateIs<DeployWaitingState>()) ||
           AttackerBattleMapObject::ShouldUpdatePosition();
}

} // namespace orvanta
