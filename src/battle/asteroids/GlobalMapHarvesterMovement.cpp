/*
 * Divides a harvester's round trip into six periods that follow one another and moves the ship
 * through them. On the path the position comes from the elapsed part of the period; before mining
 * and before the return the ship blends from where it is to a target pose. Both kinds of movement
 * are smoothed with one shared velocity, so the phases join without a jerk and have to be awaited
 * in turn, not side by side.
 */
#include "battle/asteroids/GlobalMapHarvesterMovement.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Transform.h"
#include "ui/motion/Easing.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/campaign/HarvesterViewControllerBase.h"

namespace orvanta {

GlobalMapHarvesterMovement::HervestTime::HervestTime(int64_t start, float pathLength, int64_t duration) {
    constexpr int64_t shortestMining = 100;
    const int64_t forWaysAndMining = duration - 2 * TIME_TO_PREPARE - UNLOADING_TIME;
    // Times are in milliseconds. A path of 10 takes 20000 one way; of a duration of 100000, 89000
    // remain after preparing and unloading, which leaves 49000 for mining.
    int64_t way = GetFlyTime(pathLength), mining = forWaysAndMining - 2 * way;
    if (mining < shortestMining) {
        mining = shortestMining;
        // The rest is split between the two ways: a duration of 31000 leaves 20000, so mining gets
        // 100 and a way 9950 instead of 20000. The lower bound keeps a way from becoming negative.
        way = std::max<int64_t>((forWaysAndMining - mining) / 2, 0);
    }
    WayToTarget = {start, way};
    // Each period starts at the end of the one before, so the order of these lines matters.
    PrepareToMining = {WayToTarget.End(), TIME_TO_PREPARE};
    Mining = {PrepareToMining.End(), mining};
    PrepareToFly = {Mining.End(), TIME_TO_PREPARE};
    WayToBase = {PrepareToFly.End(), way};
    Unloading = {WayToBase.End(), UNLOADING_TIME};
}

int64_t GlobalMapHarvesterMovement::HervestTime::GetFlyTime(float pathLength) {
    return static_cast<int64_t>(std::ceil(pathLength / HARVESTER_GM_PATH_FLY_SPEED * 1000));
}

GlobalMapHarvesterMovement::GlobalMapHarvesterMovement(const GlobalMapFlyPath& path,
                                                       HarvesterViewControllerBase& harvester,
                                                       AsteroidViewController& targetAsteroid)
    : _path(path)
    , _harvester(&harvester)
    , _targetAsteroid(&targetAsteroid) {}

std::pair<Vector3, Vector3> GlobalMapHarvesterMovement::GetPathFlyPosAndDirection(float value) const {
    const Vector3 point = _path.GetPositionByPathValue(value);
    // The ship's length as a part of the path: 0.4 on a path of 8 is 0.05. The path must have a
    // length above 0.
    const float step = HARVESTER_LENGHT / PathLenght();
    // Near the start there is nothing behind to measure from, so the direction is taken ahead;
    // elsewhere it is taken backwards, which also works at the very end.
    const Vector3 direction = Normalized(value < step ? _path.GetPositionByPathValue(value + step) - point
                                                      : point - _path.GetPositionByPathValue(value - step));
    return {point, {direction.x, 0, direction.z}};
}

void GlobalMapHarvesterMovement::SetHarvesterPosAndDirectionOnPath(float value, bool forward) {
    if (!_harvester) return;
    // The way back uses the same path from its far end: a quarter of the return is the point at
    // 0.75, with the nose turned round.
    const auto [point, direction] = GetPathFlyPosAndDirection(forward ? value : 1 - value);
    Transform& ship = _harvester->GetTransform();
    ship.SetPosition(SmoothDamp(ship.Position(), point, _velocity, 1, Time::Delta()));
    ship.SetRotation(LookRotation(forward ? direction : -direction));
}

Task<> GlobalMapHarvesterMovement::MoveAlongPath(TimePeriod period, bool forward, CancellationToken cancel) {
    const auto step = [&](float part) { SetHarvesterPosAndDirectionOnPath(part, forward); };
    // A period that ran out gets a last step at exactly 1; a cancelled one leaves the ship where
    // it is.
    if (co_await period.Play(step, cancel)) step(1);
}

Task<> GlobalMapHarvesterMovement::PrepareForMining(TimePeriod period, CancellationToken cancel) {
    // Without an asteroid the phase ends at once.
    if (!_targetAsteroid) return Task<>::Done();
    const Transform& asteroid = _targetAsteroid->GetTransform();
    return Approach(period, asteroid.Position() + _targetAsteroid->HarvesterPlace, asteroid.Rotation(), cancel);
}

Task<> GlobalMapHarvesterMovement::PrepareToFlyBack(TimePeriod period, float wayPart, CancellationToken cancel) {
    const auto [point, direction] = GetPathFlyPosAndDirection(wayPart);
    // The direction is reversed because the ship has to face the base before it leaves.
    return Approach(period, point, LookRotation(-direction), cancel);
}

Task<> GlobalMapHarvesterMovement::Approach(TimePeriod period, Vector3 position, Quaternion rotation,
                                            CancellationToken cancel) {
    if (!_harvester) co_return;
    Transform& ship = _harvester->GetTransform();
    // The starting pose is fixed once, so the blend runs between two constant ends while the ship
    // itself moves.
    const Vector3 fromPosition = ship.Position();
    const Quaternion fromRotation = ship.Rotation();
    const auto step = [&](float part) {
        if (!_harvester) return;
        const float eased = Easing::EaseOut(Maths::Clamp01(part), EasingType::Quadratic);
        ship.SetPosition(
            SmoothDamp(ship.Position(), Lerp(fromPosition, position, eased), _velocity, 0.2f, Time::Delta()));
        ship.SetRotation(Lerp(fromRotation, rotation, eased));
    };
    // The ship can disappear during the wait, so it is tested again before the reference is used.
    if (!co_await period.Play(step, cancel) || !_harvester) co_return;
    // Smoothing trails behind its goal, so the exact pose is set at the end.
    ship.SetPosition(position);
    ship.SetRotation(rotation);
}

} // namespace orvanta
