#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class Value;

// One pose of the map's camera. A battle records them, so that its replay shows what the attacker saw.
struct Waypoint {
    static constexpr float MAX_COORD = 100, Tolerance = 0.0001f;

    Waypoint() = default;
    Waypoint(const Vector3& position, float percent, const Quaternion& rotation, float angle)
        : targets{position.x, position.y, position.z, rotation.x, rotation.y, rotation.z, rotation.w, percent, angle} {}

    std::array<float, 9> targets{};

    Vector3 Position() const { return {targets[0], targets[1], targets[2]}; }
    Quaternion Rotation() const { return {targets[3], targets[4], targets[5], targets[6]}; }
    float Percent() const { return targets[7]; } // of the camera's height control
    float Angle() const { return targets[8]; }   // at which it looks down

    bool IsValid() const;
    bool Equals(const Waypoint& other) const;
    std::string ToString() const;

    // A waypoint travels as {"t": [nine numbers]}. Reading anything else gives none.
    Value ToData() const;
    static std::optional<Waypoint> FromData(const Value& data);
};

} // namespace orvanta
