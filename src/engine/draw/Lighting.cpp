/*
 * Enters lights into DrawWorld while they are switched on, holds the one set of surroundings
 * settings, and gathers the probes of active groups for DrawWorld::ProbeColorAt. The gathered
 * probes are copies in world space, so a group that moves or changes affects them only after the
 * next CollectLightProbes.
 */
#include "engine/draw/Lighting.h"

#include "engine/draw/DrawWorld.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

Light::Light() = default;

Light::~Light() {
    // The list holds bare pointers, so a light must not outlive its entry. Removing one that has
    // already left does nothing.
    DrawWorld::Get().Lights.Remove(*this);
}

void Light::EngineSwitched(bool on) {
    if (on)
        DrawWorld::Get().Lights.Add(*this);
    else
        DrawWorld::Get().Lights.Remove(*this);
}

LightProbeGroup::LightProbeGroup() = default;
LightProbeGroup::~LightProbeGroup() = default;

RenderSettings& RenderSettings::Current() {
    static RenderSettings& settings = *new RenderSettings{.AmbientColor = {0.5f, 0.5f, 0.5f, 1},
                                                          .SkyColor = {0.5f, 0.5f, 0.5f, 1},
                                                          .EquatorColor = {0.4f, 0.4f, 0.4f, 1},
                                                          .GroundColor = {0.3f, 0.3f, 0.3f, 1}};
    return settings;
}

void RenderSettings::ClearLightProbes() {
    DrawWorld::Get().Probes.clear();
}

void RenderSettings::CollectLightProbes() {
    std::vector<LightProbe>& probes = DrawWorld::Get().Probes;
    // Starts from nothing, or a second collection would double each probe.
    probes.clear();
    for (const LightProbeGroup* group : SceneObject::FindComponents<LightProbeGroup>(Search::ActiveOnly))
        for (const LightProbe& probe : group->Probes)
            probes.push_back({group->GetTransform().ToWorldPoint(probe.Position), probe.Color});
}

BOOST_DESCRIBE_STRUCT(Light, (Component),
                      (Intensity, SetIntensity, Tint, SetTint, CastsShadows, SetCastsShadows, CullingMask,
                       SetCullingMask))
BOOST_DESCRIBE_STRUCT(LightProbe, (), (Position, Color))
BOOST_DESCRIBE_STRUCT(LightProbeGroup, (Component), (Probes))
static const Registered<Light> light;
static const Registered<LightProbeGroup> lightProbeGroup;

} // namespace orvanta
