#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// They turn their object steadily, also while the game stands still.

// Turns its object about its own up axis.
class Rotator : public Component {
public:
    ~Rotator() override;
    void OnFrame() override;

    // Counts degrees a second.
    float AngleSpeed = 0;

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
    // Otherwise a new speed counts from UpdateSpeed on.
    bool UpdateSpeedEveryFrame = false;

    void UpdateSpeed();

private:
    Vector3 m_axis;
    float m_currentDegrees = 0, m_absSpeed = 0;

    BOOST_DESCRIBE_CLASS(RotatorXYZ, (Component), (RotationSpeedDegrees, Axis, UpdateSpeedEveryFrame), (), ())
};

} // namespace orvanta
