/*
 * Turns objects by unscaled time: Rotator adds to the present rotation, while RotatorXYZ keeps its
 * own angle and overwrites the local rotation with it.
 */
#include "visuals/animation/Rotators.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<Rotator> registeredRotator;
static const Registered<RotatorXYZ> registeredRotatorXYZ;

Rotator::~Rotator() = default;
RotatorXYZ::~RotatorXYZ() = default;

void Rotator::OnFrame() {
    GetTransform().Rotate({0, 1, 0}, AngleSpeed * Time::UnscaledDelta());
}

void RotatorXYZ::UpdateSpeed() {
    const Vector3 axis = Axis == AXIS_ROTATION::X   ? Vector3{-1, 0, 0}
                         : Axis == AXIS_ROTATION::Y ? Vector3{0, 1, 0}
                                                    : Vector3{0, 0, -1};
    // The sign moves into the axis, so the angle only grows: -42 becomes 42 about the opposite
    // axis.
    m_axis = RotationSpeedDegrees < 0 ? -axis : axis;
    m_absSpeed = std::abs(RotationSpeedDegrees);
}

void RotatorXYZ::OnFrame() {
    if (UpdateSpeedEveryFrame) UpdateSpeed();
    // Wraps at a full turn: 359 plus 3 gives 2.
    m_currentDegrees = Maths::Repeat(m_currentDegrees + Time::UnscaledDelta() * m_absSpeed, 360);
    GetTransform().SetLocalRotation(AngleAxis(m_currentDegrees, m_axis));
}

} // namespace orvanta
