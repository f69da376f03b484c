#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Material;

class ShaderUpdaterHelper : public Component { // gives an animated colour to the material of its object
public:
    ~ShaderUpdaterHelper() override;
    std::string ColorPropertyName;
    Color CurrentAnimationColorValue; // what the animation drives
    bool UpdateShader = false;

    void OnEnable() override { Initialize(); }
    void OnFrame() override;
    void Initialize(); // tried again at each enabling until there is a material
    static void SetColorValue(int32_t propertyId, const Color& color, Material& material);

private:
    Handle<Material> _material;
    int32_t _shaderColorPropertyId = -1;
    bool _initialized = false;
    BOOST_DESCRIBE_CLASS(ShaderUpdaterHelper, (Component),
                         (ColorPropertyName, CurrentAnimationColorValue, UpdateShader), (), ())
};

} // namespace orvanta
