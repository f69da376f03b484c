#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Material;

// Gives an animated colour to the material of its object.
class ShaderUpdaterHelper : public Component {
public:
    ~ShaderUpdaterHelper() override;
    std::string ColorPropertyName;
    // The animation drives this value.
    Color CurrentAnimationColorValue;
    bool UpdateShader = false;

    void OnEnable() override { Initialize(); }
    void OnFrame() override;
    void Initialize();
    static void SetColorValue(int32_t propertyId, const Color& color, Material& material);

private:
    Handle<Material> _material;
    int32_t _shaderColorPropertyId = -1;
    bool _initialized = false;
    BOOST_DESCRIBE_CLASS(ShaderUpdaterHelper, (Component),
                         (ColorPropertyName, CurrentAnimationColorValue, UpdateShader), (), ())
};

} // namespace orvanta
