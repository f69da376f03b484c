#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class LifetimeHolder : public Component { // on an effect: how long it is shown
public:
    ~LifetimeHolder() override;

    float Lifetime = 0; // seconds

    static float GetLifetime(const SceneObject& effect, float overrideLifetime);

    BOOST_DESCRIBE_CLASS(LifetimeHolder, (Component), (Lifetime), (), ())
};

} // namespace orvanta
