#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// A building of a factory group: a preset may put it elsewhere, in another direction. All of these are also
// BuilderMapObjects.
class IFactoryGroupOverridenPositionUser {
public:
    virtual ~IFactoryGroupOverridenPositionUser();
    virtual void ApplyOverridenPosition(const Vector3& position, int32_t rotation) = 0;

    std::optional<Vector3> OverriddenPosition;
    std::optional<int32_t> OverriddenRotation; // degrees
};

class FactoryGroupOverridenPositionUserHelper {
public:
    static void ApplyOverridenPosition(IFactoryGroupOverridenPositionUser& obj, const Vector3& overriddenPosition,
                                       int32_t overriddenRotation);
};

} // namespace orvanta
