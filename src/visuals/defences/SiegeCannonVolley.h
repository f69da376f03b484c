#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class SiegeCannonVolley : public Component { // the shells of one attack
public:
    void Setup(const Vector3& splashCenterPos, float splashRadius, float flightTimeLength, bool isSingleShot);
    void MakeShot(const Vector3& startPosition);
};

class SiegeCannonGroundMarker : public Component { // It marks where the shells will land.
public:
    void Init(float radius, float lifetime, CancellationToken parentToken);
};

} // namespace orvanta
