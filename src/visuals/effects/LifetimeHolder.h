#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Stands on an effect, and tells how long it is shown.
class LifetimeHolder : public Component {
public:
    ~LifetimeHolder() override;

    // Counts seconds.
    float Lifetime = 0;

    static float GetLifetime(const SceneObject& effect, float overrideLifetime);

    BOOST_DESCRIBE_CLASS(LifetimeHolder, (Component), (Lifetime), (), ())
};

} // namespace orvanta
