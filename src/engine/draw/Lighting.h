// What makes surfaces bright: directional lights, the surroundings, and coloured points measured in scenes.
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Light final : public Component { // shines along its forward axis on everything in its mask
public:
    ~Light() override;
    Light();

    float Intensity() const { return _intensity; }
    void SetIntensity(float intensity) { _intensity = intensity; }
    Color Tint() const { return _tint; }
    void SetTint(const Color& color) { _tint = color; }
    bool CastsShadows() const { return _castsShadows; }
    void SetCastsShadows(bool soft) { _castsShadows = soft; }
    int32_t CullingMask() const { return _cullingMask; }
    void SetCullingMask(int32_t layers) { _cullingMask = layers; }

    void EngineSwitched(bool on) override;

private:
    float _intensity = 1;
    Color _tint{1, 1, 1, 1};
    bool _castsShadows = false;
    int32_t _cullingMask = -1;
};

struct LightProbe {
    Vector3 Position; // in the group's own space
    orvanta::Color Color;
};

class LightProbeGroup final : public Component {
public:
    ~LightProbeGroup() override;
    LightProbeGroup();

    std::vector<LightProbe> Probes;
};

enum class AmbientMode : int32_t { Skybox, Trilight, Flat, Custom };
enum class ReflectionMode : int32_t { Skybox, Custom };
BOOST_DESCRIBE_ENUM(AmbientMode, Skybox, Trilight, Flat, Custom)
BOOST_DESCRIBE_ENUM(ReflectionMode, Skybox, Custom)

struct RenderSettings { // plain fields: read, keep, write back
    Handle<Material> Skybox;
    AmbientMode Ambient = AmbientMode::Skybox;
    Color AmbientColor, SkyColor, EquatorColor, GroundColor;
    float AmbientIntensity = 1, ReflectionIntensity = 1;
    ReflectionMode Reflection = ReflectionMode::Skybox;
    Handle<Cubemap> ReflectionCubemap;

    static RenderSettings& Current();
    static void ClearLightProbes();
    static void CollectLightProbes(); // of all active groups in all loaded scenes
};

} // namespace orvanta
