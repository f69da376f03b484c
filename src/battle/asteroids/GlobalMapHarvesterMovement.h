#pragma once

#include "battle/buildings/TimePeriod.h"
#include "visuals/campaign/GlobalMapFlyPath.h"

namespace orvanta {

class AsteroidViewController;
class HarvesterViewControllerBase;

// Moves a harvester on the asteroid map, phase by phase. It has to outlive its tasks, which a cancellation ends
// quietly.
class GlobalMapHarvesterMovement {
public:
    static constexpr int32_t UNLOADING_TIME = 3000;
    static constexpr float HARVESTER_LENGHT = 0.4f; // the direction of the path is measured over it

    // The phases of a run, without gaps. Mining takes what the ways leave; a run too short for them shortens the ways.
    struct HervestTime {
        static constexpr int64_t TIME_TO_PREPARE = 4000;
        static constexpr float HARVESTER_GM_PATH_FLY_SPEED = 0.5f; // a second

        HervestTime(int64_t start, float pathLength, int64_t duration);
        static int64_t GetFlyTime(float pathLength);

        TimePeriod WayToTarget, PrepareToMining, Mining, PrepareToFly, WayToBase, Unloading;
    };

    GlobalMapHarvesterMovement(const GlobalMapFlyPath& path, HarvesterViewControllerBase& harvester,
                               AsteroidViewController& targetAsteroid);
    float PathLenght() const { return _path.PathLenght(); }

    Task<> MoveAlongPath(TimePeriod period, bool forward, CancellationToken cancel);
    Task<> PrepareForMining(TimePeriod period, CancellationToken cancel);
    Task<> PrepareToFlyBack(TimePeriod period, float wayPart, CancellationToken cancel);

private:
    std::pair<Vector3, Vector3> GetPathFlyPosAndDirection(float value) const; // the direction is level
    void SetHarvesterPosAndDirectionOnPath(float value, bool forward);
    Task<> Approach(TimePeriod period, Vector3 position, Quaternion rotation, CancellationToken cancel);

    const GlobalMapFlyPath& _path;
    Handle<HarvesterViewControllerBase> _harvester;
    Handle<AsteroidViewController> _targetAsteroid;
    Vector3 _velocity; // of the smoothing; it carries over from phase to phase
};

} // namespace orvanta
