/*
 * Turns the phases of a flight over the base into positions and rotations of the ship. Take-off
 * and the two timed ways play an interpolation over a TimePeriod, while the untimed FlyToBase and
 * Land go frame by frame and watch whether the storage is lifted. TakeOff stores the point from
 * which FlyToTarget departs, so it has to come first.
 */
#include "battle/asteroids/LocalMapHarvesterMovement.h"

#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Transform.h"
#include "ui/motion/Easing.h"
#include "visuals/campaign/HarvesterViewControllerBase.h"

namespace orvanta {

static float Gently(float part) {
    return Easing::EaseInOut(Maths::Clamp01(part), EasingType::Quadratic);
}

LocalMapHarvesterMovement::LocalMapHarvesterMovement(HarvesterViewControllerBase& harvester,
                                                     SpaceportStorageBuilderMapObject& spaceport)
    : _harvester(&harvester)
    , _spaceport(&spaceport) {}

LocalMapHarvesterMovement::~LocalMapHarvesterMovement() = default;

// Null once the harvester is gone. Callers ask again after a wait instead of keeping the pointer.
Transform* LocalMapHarvesterMovement::Ship() const {
    return _harvester ? &_harvester->GetTransform() : nullptr;
}

// Worked out anew at each call, so it moves along with a storage that is dragged.
Vector3 LocalMapHarvesterMovement::SpaceportUpPosition() const {
    return _spaceport->HarvesterLandedPosition() + Vector3{0, FLY_HEIGHT, 0};
}

// Without a direction the ship rises with the heading it has.
Task<> LocalMapHarvesterMovement::TakeOff(TimePeriod period, CancellationToken cancel) {
    return Ship() ? TakeOff(period, Ship()->Forward(), cancel) : Task<>::Done();
}

Task<> LocalMapHarvesterMovement::TakeOff(TimePeriod period, Vector3 direction, CancellationToken cancel) {
    if (!Ship()) co_return;
    const Vector3 start = Ship()->Position();
    const Quaternion from = Ship()->Rotation(), to = LookRotation(direction);
    // The ship rises straight up: x and z stay, and only the height is taken from the storage's
    // hovering point.
    _flightStartPosition = {start.x, SpaceportUpPosition().y, start.z};
    const auto step = [&](float part) {
        if (!Ship()) return;
        Ship()->SetPosition(Lerp(start, _flightStartPosition, Gently(part)));
        Ship()->SetRotation(Lerp(from, to, Gently(part)));
    };
    if (co_await period.Play(step, cancel) && Ship()) Ship()->SetRotation(to);
}

Task<bool> LocalMapHarvesterMovement::Land(TimePeriod period, CancellationToken cancel) {
    if (!Ship()) co_return false;
    // The landing place is read once. That holds because the loop gives up as soon as the storage
    // is lifted.
    const Vector3 start = Ship()->Position(), target = _spaceport->HarvesterLandedPosition();
    while (Ship() && period.IsActive()) {
        if (_spaceport->LiftedUp()) co_return false;
        Ship()->SetPosition(Lerp(start, target, Gently(period.Part())));
        if (co_await Frame::Next(cancel).Quietly()) co_return false;
    }
    // A period that is over on entry leads straight here without moving the ship. A harvester that
    // vanishes on the way gives true as well, which ends the caller's retries.
    co_return true;
}

// The asteroid gives only the direction; the distance comes from the time. A way of 25500 ms ends
// 25.5 * 5 = 127.5 units out, however far the asteroid really is.
Vector3 LocalMapHarvesterMovement::GetTargetPosition(int64_t duration, const Vector3& start, const Vector3& asteroid) {
    const Vector3 heading = Normalized(Vector3{asteroid.x - start.x, 0, asteroid.z - start.z});
    return Vector3{start.x, FLY_HEIGHT, start.z} + heading * (static_cast<float>(duration) / 1000 * SPEED);
}

Task<> LocalMapHarvesterMovement::FlyToTarget(TimePeriod period, Vector3 asteroid, CancellationToken cancel) {
    // The full duration is used, not what is left of it, so a job that begins late still flies the
    // same line.
    const Vector3 far = GetTargetPosition(period.Duration, _flightStartPosition, asteroid);
    return Fly(period, _flightStartPosition, far, /*slowsDown=*/false, cancel);
}

Task<> LocalMapHarvesterMovement::FlyToBase(TimePeriod period, Vector3 asteroid, CancellationToken cancel) {
    // The far point is found as on the way out, so with equal durations both ways meet there if
    // the ship took off above the storage and that has not moved since.
    const Vector3 far = GetTargetPosition(period.Duration, SpaceportUpPosition(), asteroid);
    return Fly(period, far, SpaceportUpPosition(), /*slowsDown=*/true, cancel);
}

Task<> LocalMapHarvesterMovement::Fly(TimePeriod period, Vector3 from, Vector3 to, bool slowsDown,
                                      CancellationToken cancel) {
    if (!Ship()) co_return;
    Ship()->SetRotation(LookRotation(Normalized(to - from)));
    const auto step = [&](float part) {
        // The way out runs at an even speed, which is SPEED because the distance was derived from
        // it. The way back eases out and settles above the storage.
        const float done = slowsDown ? Easing::EaseOut(Maths::Clamp01(part), EasingType::Quadratic) : part;
        if (Ship()) Ship()->SetPosition(Lerp(from, to, done));
    };
    co_await period.Play(step, cancel);
}

// It flies a curve until it faces the target, and brakes over the last ten cells.
static void Steer(Transform& ship, const Vector3& target, float distance, float speed) {
    // At distance 5 the factor is 0.06 + 0.94 * 0.5 = 0.53. It does not fall below 0.06, so the
    // ship still creeps on at the very end instead of stalling.
    const float step = speed * Maths::Lerp(0.06f, 1, distance / 10) * Time::Delta();
    const Vector3 way = Normalized(target - ship.Position()), level{way.x, 0, way.z};
    // Close to the target, or almost straight above or below it, the level direction is too short
    // to give a steady heading, so the ship keeps the one it has.
    const bool turns = distance > 0.5f && Length(level) > 0.1f;
    if (turns) ship.SetRotation(Slerp(ship.Rotation(), LookRotation(level), Time::Delta() * 1.3f));
    // A dot product of 0.99 allows about 8 degrees off course. Within that the ship heads straight
    // for the target and cannot overshoot it; otherwise it follows its own nose, which makes the
    // curve.
    const bool isOnCourse = !turns || Dot(Normalized(level), ship.Forward()) > 0.99f;
    ship.SetPosition(isOnCourse ? MoveTowards(ship.Position(), target, step) : ship.Position() + ship.Forward() * step);
}

Task<> LocalMapHarvesterMovement::FlyToBase(CancellationToken cancel) {
    float speed = 0;
    while (!co_await Frame::Next(cancel).Quietly() && Ship()) {
        // From a standstill the full speed of 5 is reached after 5 / 4 = 1.25 s.
        speed = std::min(speed + Time::Delta() * ACCELERATION, SPEED);
        const float distance = Length(SpaceportUpPosition() - Ship()->Position());
        // Being there is not enough while the storage is lifted: the loop goes on and follows it
        // until it is put down.
        if (distance <= 0.1f && !_spaceport->LiftedUp()) break;
        Steer(*Ship(), SpaceportUpPosition(), distance, speed);
    }
}

} // namespace orvanta
