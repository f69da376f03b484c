#pragma once

#include "battle/buildings/TimePeriod.h"
#include "engine/base/Maths.h"

namespace orvanta {

class HarvesterViewControllerBase;
class SpaceportStorageBuilderMapObject;
class Transform;

// Moves a storage's harvester over the base, phase by phase. It has to outlive its tasks. They end quietly when they
// are cancelled, and do nothing without the harvester.
class LocalMapHarvesterMovement {
public:
    static constexpr float SPEED = 5, ACCELERATION = 4, FLY_HEIGHT = 5.2f;

    LocalMapHarvesterMovement(HarvesterViewControllerBase& harvester, SpaceportStorageBuilderMapObject& spaceport);
    ~LocalMapHarvesterMovement();

    Task<> TakeOff(TimePeriod period, CancellationToken cancel);
    Task<> TakeOff(TimePeriod period, Vector3 direction, CancellationToken cancel);
    Task<> FlyToTarget(TimePeriod period, Vector3 asteroid, CancellationToken cancel);
    Task<> FlyToBase(TimePeriod period, Vector3 asteroid, CancellationToken cancel);
    Task<> FlyToBase(CancellationToken cancel);                   // homes in, and follows a storage that is dragged
    Task<bool> Land(TimePeriod period, CancellationToken cancel); // false: the storage is lifted
    static Vector3 GetTargetPosition(int64_t duration, const Vector3& start, const Vector3& asteroid);

private:
    Transform* Ship() const;
    Vector3 SpaceportUpPosition() const;
    Task<> Fly(TimePeriod period, Vector3 from, Vector3 to, bool slowsDown, CancellationToken cancel);

    Handle<HarvesterViewControllerBase> _harvester;
    Ref<SpaceportStorageBuilderMapObject> _spaceport;
    Vector3 _flightStartPosition; // where the last take-off ended
};

} // namespace orvanta
