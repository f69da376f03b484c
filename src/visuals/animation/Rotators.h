#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Components that turn their object steadily, also while the game stands still.

class Rotator : public Component { // about its own up axis
public:
    ~Rotator() override;
    void OnFrame() override;

    float AngleSpeed = 0; // degrees a second

    BOOST_DESCRIBE_CLASS(Rotator, (Component), (AngleSpeed), (), ())
};

class RotatorXYZ : public Component {
public:
    enum class AXIS_ROTATION : int32_t { X = 0, Y, Z };
    BOOST_DESCRIBE_NESTED_ENUM(AXIS_ROTATION, X, Y, Z)

    ~RotatorXYZ() override;
    void OnStart() override { UpdateSpeed(); }
    void OnFrame() override;

    float RotationSpeedDegrees = 42;
    AXIS_ROTATION Axis = AXIS_ROTATION::X;
    bool UpdateSpeedEveryFrame = false; // else a new speed counts from UpdateSpeed on

    void UpdateSpeed();

private:
    Vector3 m_axis;
    float m_currentDegrees = 0, m_absSpeed = 0;

    BOOST_DESCRIBE_CLASS(RotatorXYZ, (Component), (RotationSpeedDegrees, Axis, UpdateSpeedEveryFrame), (), ())
};

} // namespace orvanta
