#pragma once
// A unit that finds its own way and keeps clear of the others.
#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class NavAgent : public Component {
public:
    ~NavAgent() override;

    int32_t AgentTypeId() const { return _agentTypeId; }
    void SetAgentTypeId(int32_t id) { _agentTypeId = id; }
    int32_t AreaMask() const { return _areaMask; }
    void SetAreaMask(int32_t mask);
    float Speed() const { return _speed; }
    void SetSpeed(float unitsPerSecond) { _speed = unitsPerSecond; }
    float AngularSpeed() const { return _angularSpeed; }
    void SetAngularSpeed(float degreesPerSecond) { _angularSpeed = degreesPerSecond; }
    float Acceleration() const { return _acceleration; }
    void SetAcceleration(float acceleration) { _acceleration = acceleration; }
    float Radius() const { return _radius; }
    void SetRadius(float radius) { _radius = radius; }
    float Height() const { return _height; }
    void SetHeight(float height) { _height = height; }
    float StoppingDistance() const { return _stoppingDistance; }
    void SetStoppingDistance(float distance) { _stoppingDistance = distance; }
    float BaseOffset() const { return _baseOffset; }
    void SetBaseOffset(float height) { _baseOffset = height; }
    int32_t AvoidancePriority() const { return _avoidancePriority; } // the lower number goes on, the other gives way
    void SetAvoidancePriority(int32_t priority) { _avoidancePriority = priority; }

    bool GoTo(const Vector3& point);
    void ClearPath();
    bool HasPath() const { return !_corners.empty(); }
    float DistanceLeft() const; // along the path
    Vector3 Velocity() const { return _velocity; }

    void EngineSwitched(bool on) override;
    static void StepAll(); // MotionSteps

private:
    BOOST_DESCRIBE_CLASS(NavAgent, (Component),
                         (AgentTypeId, SetAgentTypeId, AreaMask, SetAreaMask, Speed, SetSpeed, AngularSpeed,
                          SetAngularSpeed, Acceleration, SetAcceleration, Radius, SetRadius, Height, SetHeight,
                          StoppingDistance, SetStoppingDistance, BaseOffset, SetBaseOffset, AvoidancePriority,
                          SetAvoidancePriority),
                         (), ())
    bool Place(); // on the nearest surface, unless it stands on one
    void Walk(float delta);
    void GiveWay();
    void Turn(float delta); // along its way; without a path the rotation belongs to the code
    void Show();
    Vector3 AroundOthers(const Vector3& direction) const;
    void FindWayBack();

    int32_t _agentTypeId = 0, _areaMask = -1, _avoidancePriority = 50;
    float _speed = 3.5f, _angularSpeed = 120, _acceleration = 8, _radius = 0.5f, _height = 2;
    float _stoppingDistance = 0, _baseOffset = 0;

    bool _placed = false; // it stands on a surface
    Vector3 _feet;        // where, on that surface
    Vector3 _goal;
    std::vector<Vector3> _corners; // still ahead
    Vector3 _velocity;
};

} // namespace orvanta
