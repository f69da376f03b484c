/*
 * Moves agents over the navigation mesh in small steps that they take together. StepAll places new
 * agents on the mesh, then in each step lets them walk and after that push apart, and at last
 * writes the results to the transforms. In between, _feet is the position that counts, and
 * _corners holds the points still ahead, the goal last. A lower _avoidancePriority goes first:
 * agents heed only others with an equal or lower number.
 */
#include "engine/world/NavAgent.h"

#include "engine/base/tasks/Time.h"
#include "engine/motion/ActiveList.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/NavWorld.h"

namespace orvanta {

static const Registered<NavAgent> registered;

namespace {

// Agents stand this much above their surface. The climb of a unit out of a factory gate subtracts just that.
constexpr float standHeight = 0.0666f;
constexpr float searchReach = 5;     // how far from the mesh an agent or its goal may be
constexpr float longestStep = 0.05f; // seconds: at high game speed one frame is many steps

ActiveList<NavAgent> agents;

Vector3 Flat(const Vector3& v) {
    return {v.x, 0, v.z};
}
Vector3 Aside(const Vector3& v) {
    return {v.z, 0, -v.x};
} // The result points to the right.

} // namespace

NavAgent::~NavAgent() = default;

void NavAgent::EngineSwitched(bool on) {
    if (on)
        agents.Add(*this);
    else
        agents.Remove(*this);
    _placed = false;
    ClearPath();
}

void NavAgent::SetAreaMask(int32_t mask) {
    if (_areaMask == mask) return;
    _areaMask = mask;
    // The place was found under the old mask, so it is looked for again on next use.
    _placed = false;
    ClearPath();
}

bool NavAgent::Place() {
    if (_placed) return true;
    if (!IsActiveAndEnabled()) return false;
    // Undoes the lift that Show adds: at height 2.0666 with no base offset the feet are at 2.
    Vector3 feet = GetTransform().Position() - Vector3{0, standHeight + _baseOffset, 0};
    std::optional<NavPlace> place = NavWorld::Get().Nearest(feet, _areaMask, searchReach);
    if (!place) return false;
    _feet = place->Point;
    _placed = true;
    return true;
}

bool NavAgent::GoTo(const Vector3& point) {
    if (!Place()) return false;
    NavWorld& world = NavWorld::Get();
    std::optional<NavPlace> from = world.Nearest(_feet, _areaMask, searchReach);
    std::optional<NavPlace> to = world.Nearest(point, _areaMask, searchReach);
    if (!from || !to) return false;
    std::vector<Vector3> corners;
    if (!world.FindPath(*from, *to, _areaMask, corners)) corners = {_feet, to->Point}; // it stands there already
    // The first corner is where the agent stands; back() below needs another one after it.
    corners.erase(corners.begin());
    _corners = std::move(corners);
    _goal = _corners.back();
    return true;
}

void NavAgent::ClearPath() {
    _corners.clear();
    _velocity = {};
}

float NavAgent::DistanceLeft() const {
    float distance = 0;
    Vector3 from = _feet;
    for (const Vector3& corner : _corners) {
        // Heights do not count: from (0, 0, 0) by (3, 2, 0) to (3, 2, 4) it is 3 + 4 = 7.
        distance += Length(Flat(corner - from));
        from = corner;
    }
    return distance;
}

void NavAgent::StepAll() {
    if (agents.IsEmpty()) return;
    float delta = Time::Delta();
    // 0.12 seconds become 3 steps of 0.04. The cap of 32 bounds the work, so beyond 1.6 seconds
    // the steps grow longer instead of more.
    int32_t steps = std::clamp(Maths::ToInt(std::ceil(delta / longestStep)), 1, 32);
    agents.ForEach([](NavAgent& agent) { agent.Place(); });
    for (int32_t i = 0; i < steps && delta > 0; ++i) {
        agents.ForEach([&](NavAgent& agent) { agent.Walk(delta / float(steps)); });
        agents.ForEach([&](NavAgent& agent) { agent.GiveWay(); });
    }
    agents.ForEach([](NavAgent& agent) { agent.Show(); });
}

// Passes on the right of whoever stands in the way and does not give way himself.
Vector3 NavAgent::AroundOthers(const Vector3& direction) const {
    Vector3 result = direction;
    agents.ForEach([&](const NavAgent& other) {
        if (&other == this || !other._placed || other._avoidancePriority > _avoidancePriority) return;
        if (std::abs(other._feet.y - _feet.y) > 1) return;
        bool isEqual = other._avoidancePriority == _avoidancePriority;
        Vector3 way = Flat(other._feet - _feet);
        float distance = Length(way), room = _radius + other._radius;
        float ahead = Dot(way, direction);
        if (ahead <= 0 || distance > room + 1) return;
        if (Length(way - direction * ahead) > room) return; // it lies beside the way
        // Grows from 0 at one unit short of touching to 1 at touching: with room 1 and distance
        // 1.5 it is 0.5, or 0.35 between equals, who may both turn aside.
        float share = std::clamp((room + 1 - distance) / 1, 0.0f, 1.0f) * (isEqual ? 0.7f : 1);
        Vector3 away = Normalized(way);
        // Takes out that share of the movement towards the other and adds as much to the right.
        // Dead ahead at share 1, (0, 0, 1) becomes (1, 0, 0).
        result = Normalized(result - away * (Dot(result, away) * share) + Aside(away) * share);
    });
    return result;
}

void NavAgent::Walk(float delta) {
    if (!_placed || _corners.empty()) return;
    float left = DistanceLeft();
    if (left <= std::max(_stoppingDistance, 0.02f)) return ClearPath();

    // The speed from which it can still stop in what is left, the root of 2 * acceleration *
    // distance: 8 and 1 give 4. The floor of 0.2 below keeps the last bit from taking for ever.
    float braking = std::sqrt(2 * std::max(_acceleration, 0.1f) * std::max(left - _stoppingDistance, 0.01f));
    float speed = std::min({Length(_velocity) + _acceleration * delta, _speed, std::max(braking, 0.2f)});
    Vector3 direction = Normalized(Flat(_corners.front() - _feet));
    Vector3 around = AroundOthers(direction);
    // What stands on the goal itself cannot be passed: wait beside it.
    if (!SameBits(around, direction) && left < 2 * _radius) speed = 0;

    std::optional<NavPlace> place = NavWorld::Get().Nearest(_feet, _areaMask, searchReach);
    if (!place) return;
    // Lets it go a hair past the stopping distance, so that the check at the top can end the path
    // next time: 2 left and 1 to keep allow 1.01, leaving 0.99.
    float way = std::min(speed * delta, std::max(0.0f, left - _stoppingDistance * 0.99f));
    Vector3 from = _feet;
    if (SameBits(around, direction)) {
        // It goes along the corners, however far one step leads.
        while (way > 0 && !_corners.empty()) {
            Vector3 next = Flat(_corners.front() - _feet);
            float distance = Length(next);
            if (distance > way) {
                _feet += next * (way / distance);
                break;
            }
            _feet = _corners.front();
            way -= distance;
            // The last corner stays, so that the next Walk can find the goal reached and call
            // ClearPath; with an empty list it would return before the velocity is reset.
            if (_corners.size() == 1) break;
            _corners.erase(_corners.begin());
        }
    } else {
        _feet = NavWorld::Get().Slide(*place, _feet + around * way, _areaMask);
        FindWayBack();
    }
    // Measured from the way covered, not from the wanted speed, so a slide along an edge counts at
    // its real pace.
    _velocity = (_feet - from) / delta;
    Turn(delta);
}

void NavAgent::Turn(float delta) {
    if (Length(Flat(_velocity)) < 0.05f) return;
    Transform& transform = GetTransform();
    float wanted = std::atan2(_velocity.x, _velocity.z) * Maths::ToDegrees;
    // Brings the turn into -180 to 180, the short way round: from 170 to -170 it is 20, not -340.
    float turn = Maths::Repeat(wanted - transform.Euler().y + 180, 360) - 180;
    float most = _angularSpeed * delta;
    transform.Rotate({0, 1, 0}, std::clamp(turn, -most, most), Space::World);
}

// After a step aside the next corner may lie behind an edge.
void NavAgent::FindWayBack() {
    NavWorld& world = NavWorld::Get();
    std::optional<NavPlace> from = world.Nearest(_feet, _areaMask, searchReach);
    std::optional<NavPlace> to = world.Nearest(_goal, _areaMask, searchReach);
    std::vector<Vector3> corners;
    if (!from || !to || !world.FindPath(*from, *to, _areaMask, corners)) return;
    corners.erase(corners.begin());
    _corners = std::move(corners);
}

// Nobody stands within the radius of another one: of two, the one with the higher number moves.
void NavAgent::GiveWay() {
    if (!_placed) return;
    Vector3 push;
    agents.ForEach([&](const NavAgent& other) {
        if (&other == this || !other._placed || other._avoidancePriority > _avoidancePriority) return;
        if (std::abs(other._feet.y - _feet.y) > 1) return;
        Vector3 away = Flat(_feet - other._feet);
        float distance = Length(away), overlap = _radius + other._radius - distance;
        if (overlap <= 0) return;
        // On the same spot there is no direction to be had and the division would fail, so x is
        // taken.
        Vector3 direction = distance > 1e-3f ? away / distance : Vector3{1, 0, 0};
        // Out of the other one's way, not along it.
        if (Length(other._velocity) > 0.1f) {
            Vector3 side = Aside(Normalized(other._velocity));
            direction = Normalized(direction + side * (Dot(direction, side) < 0 ? -1.0f : 1.0f));
        }
        // With an overlap of 0.2 an equal moves 0.1, a higher number the full 0.2.
        push += direction * (other._avoidancePriority == _avoidancePriority ? overlap / 2 : overlap);
    });
    if (Length(push) < 1e-4f) return;
    std::optional<NavPlace> place = NavWorld::Get().Nearest(_feet, _areaMask, searchReach);
    if (!place) return;
    _feet = NavWorld::Get().Slide(*place, _feet + push, _areaMask);
    if (HasPath()) FindWayBack();
}

void NavAgent::Show() {
    if (_placed) GetTransform().SetPosition(_feet + Vector3{0, standHeight + _baseOffset, 0});
}

} // namespace orvanta
