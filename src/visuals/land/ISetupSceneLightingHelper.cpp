/*
 * Copies the sky box and reflection of a scene's holder component into the global render settings,
 * then collects the light probes again. The scene type applied last is kept in a static field, and
 * a call with the same type ends early. The entry lighting comes from a scene that is loaded just
 * for this and removed again afterwards.
 */
#include "visuals/land/ISetupSceneLightingHelper.h"

#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"

namespace orvanta {

class SceneLightingHolder : public Component {
public:
    Handle<Material> SkyboxMaterial;
    Handle<Cubemap> ReflectionCubemap;

    // An empty field leaves the current setting as it is. The reflection mode turns to Custom only
    // together with a cubemap, so a holder without one keeps the earlier mode.
    void Apply() const {
        RenderSettings& settings = RenderSettings::Current();
        if (SkyboxMaterial) settings.Skybox = SkyboxMaterial;
        if (!ReflectionCubemap) return;
        settings.ReflectionCubemap = ReflectionCubemap;
        settings.Reflection = ReflectionMode::Custom;
    }
    BOOST_DESCRIBE_CLASS(SceneLightingHolder, (Component), (SkyboxMaterial, ReflectionCubemap), (), ())
};
static const Registered<SceneLightingHolder> registered;

void ISetupSceneLightingHelper::ApplySceneLighting(LightningSceneType sceneType, const Scene& scene) {
    // The exchange stores the new type and hands back the old one. Going from ZergBase to Ziggurat
    // continues, while a second call with Ziggurat returns here.
    if (std::exchange(s_currentLightningSceneType, sceneType) == sceneType) return;
    const std::vector<SceneObject*> roots = scene.Roots();
    const auto root = std::ranges::find(roots, ObjectWithLightingHolderName, &SceneObject::Name);
    // A scene without the holder object, or without the component on it, keeps the sky box and
    // reflection, but its probes are still collected below.
    if (const auto* holder = root == roots.end() ? nullptr : (*root)->GetComponent<SceneLightingHolder>())
        holder->Apply();

    zoLog::Info("ApplySceneLighting", "Start calculation for Scene " + scene.Name() + ".");
    const auto start = std::chrono::steady_clock::now();
    RenderSettings::CollectLightProbes();
    // Dividing two durations gives a whole number, so 2.9 ms is logged as 2.
    const int64_t spent = (std::chrono::steady_clock::now() - start) / std::chrono::milliseconds(1);
    zoLog::Info("ApplySceneLighting",
                Format("LightProbes: finish calculation for Scene {0}. Time lenght in MS: {1} ", scene.Name(), spent));
}

Task<> ISetupSceneLightingHelper::ApplyEntrySceneLighting(CancellationToken cancellationToken) {
    // Probes are collected on a change only, so those of the current set-up must stay.
    if (s_currentLightningSceneType != LightningSceneType::Default) ClearLightProbe();
    co_await Scenes::Add(std::string(EntrySceneLightingPath), cancellationToken).Quietly();
    const Scene* scene = Scenes::Find(EntrySceneLightingName);
    // The token is tested again because a cancel can arrive while the scene is loading.
    if (scene && !cancellationToken.IsCancelled()) ApplySceneLighting(LightningSceneType::Default, *scene);
    // This stands outside the condition, so a scene that was loaded is also removed after a
    // cancel.
    co_await UnloadEntrySceneLightingScene();
}

Task<> ISetupSceneLightingHelper::UnloadEntrySceneLightingScene() {
    DeactivatePreviousLightProbGroup();
    try {
        // The scene is looked up again by name, and when it is not there nothing is removed, so
        // calling this without a loaded scene is fine. An Error from the removal is logged and not
        // passed on to the caller.
        if (Scene* scene = Scenes::Find(EntrySceneLightingName)) co_await Scenes::Remove(scene);
    } catch (const Error& error) {
        zoLog::Warn("ISetupSceneLightingHelper", error.Message());
    }
}

void ISetupSceneLightingHelper::ClearLightProbe() {
    RenderSettings::ClearLightProbes();
}

void ISetupSceneLightingHelper::DeactivatePreviousLightProbGroup() {
    // Any config value other than 1 leaves the tagged groups active.
    if (ConfigConstants::deactivate_previous_light_prob != 1) return;
    for (SceneObject* group : SceneObject::FindAllWithTag(LightProbesAdditiveSceneTag)) group->SetActive(false);
}

} // namespace orvanta
