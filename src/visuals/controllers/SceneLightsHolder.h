/*
 * Holds two lights and the shadow flag they share. A light assigned straight to a field keeps its
 * own shadow state until ValidateShadowForAllLights runs.
 */
#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

class SceneLightsHolder : public Component { // the lights whose shadows follow the player's settings
public:
    SceneLightsHolder();
    ~SceneLightsHolder() override;
    Handle<Light> LightLand, LightGlobalMap;

    void SetShadowForAllLights(bool enable);
    void ValidateShadowForAllLights();
    static void FindAndValidateMainLendLight(const SceneObject& landRoot);

private:
    // Validation turns shadows off until SetShadowForAllLights enables them.
    bool _shadowEnable = false;
    BOOST_DESCRIBE_CLASS(SceneLightsHolder, (Component), (LightLand, LightGlobalMap), (), ())
};

} // namespace orvanta
