#include "battle/units/Unit.h"

#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"

namespace orvanta {

namespace {

constexpr float Fine = 1000; // The crowd counts in so many parts of a cell.

Vector3 Coarse(Int2 fine) {
    return {static_cast<float>(fine.x) / Fine, 0, static_cast<float>(fine.y) / Fine};
}

} // namespace

int32_t Unit::ReadMass() const {
    GetMassCached = GetBuffedProperty("mass", UnitSize() * 3);
    if (GetMassCached != 0) return GetMassCached;
    if (Feature::TestServer())
        zoLog::Error(
            this,
            Format("Config error: properties mass and unit size not set for unit with code {0} in config", Code()));
    return GetMassCached = 1;
}

int32_t Unit::ReadRadius() const {
    return GetRaduisCached = GetBuffedProperty("radius", UnitSize() * 1000 / 7 + 100);
}

Int2 Unit::GetVisualPosition() const {
    const Vector3 point = (_logicPosition + _visualPositionOffset) * Fine;
    return {Maths::FloorToInt(point.x), Maths::FloorToInt(point.z)};
}

void Unit::applyForce(Int2 int2) {
    totalForce = totalForce + int2;
    _visualPositionOffset += Coarse(int2);
}

void Unit::applyForce(Vector3 vector3, bool external) {
    if (!external) {
        totalForce = totalForce + Int2(Maths::ToInt(vector3.x * Fine), Maths::ToInt(vector3.z * Fine));
        _visualPositionOffset += vector3;
    } else if (Dot(_visualPositionOffset, _visualPositionOffset) <= 4) { // Many hits must not throw it far away.
        externalForce += vector3;
        externalForce.y += 3.f / static_cast<float>(GetMass());
    }
}

void Unit::limitForce(bool outOfMap, float deltaTime, bool limitSpeed) {
    if (outOfMap) {
        _visualPositionOffset -= Coarse(std::exchange(totalForce, {0, 0}));
        MoveSpeedLimiter = 10;
        externalForce = {};
        return;
    }
    if (limitSpeed) LimitPush(deltaTime);
    // However many frames a second has, a hit throws it equally far.
    const float frames = deltaTime * 60, height = _visualPositionOffset.y;
    applyForce(externalForce * frames, /*external=*/false);
    _visualPositionOffset.y = height + (externalForce.y - height) * (1 - std::pow(0.5f, frames));
    externalForce *= 1 - static_cast<float>(GetMass() + 15) * deltaTime;
    totalForce = {0, 0};
}

// A unit that is pushed frame after frame gives way ever faster, up to a third of its speed.
void Unit::LimitPush(float deltaTime) {
    const auto pushed = static_cast<float>(totalForce.GetMagnitudeSqr());
    const float allowed = deltaTime / 0.05f * static_cast<float>(MoveSpeed()) / static_cast<float>(MoveSpeedLimiter);
    const bool tooFar = allowed * allowed < pushed;
    MoveSpeedLimiter = std::clamp(MoveSpeedLimiter + (tooFar ? -1 : 1), 3, 10);
    if (tooFar) _visualPositionOffset -= Coarse(totalForce) * (1 - allowed / std::sqrt(pushed));
}

float Unit::borderize(float f) {
    float beyond = std::abs(f) > 0.5f ? std::abs(f) - 0.5f : std::abs(f);
    if (beyond > 1) beyond -= std::floor(beyond);
    return f > 0 ? beyond : -beyond;
}

// It goes back along the axis on which it has less far to go.
void Unit::toCellBorder() {
    constexpr float tiny = std::numeric_limits<float>::denorm_min();
    const float x = borderize(_visualPositionOffset.x), z = borderize(_visualPositionOffset.z);
    const bool alongZ = std::abs(x) > std::abs(z) && std::abs(z) > tiny;
    if (!alongZ) _visualPositionOffset.x -= x;
    if (alongZ || std::abs(x) <= tiny) _visualPositionOffset.z -= z;
}

} // namespace orvanta
