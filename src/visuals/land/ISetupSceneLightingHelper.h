/*
 * Offers scene lighting changes as static calls that share one remembered scene type, so there is
 * no object to create or keep.
 */
#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

enum class LightningSceneType : int32_t { Default = 0, ZergBase = 1, Ziggurat = 2 };

// Switches sky box, reflection and light probes between the main scene, the zerg base and the ziggurat.
class ISetupSceneLightingHelper {
public:
    static constexpr std::string_view ObjectWithLightingHolderName = "SceneLightingHolder",
                                      EntrySceneLightingName = "EntrySceneLighting",
                                      EntrySceneLightingPath = "Scenes/Game/EntrySceneLighting",
                                      LightProbesAdditiveSceneTag = "LightProbesAdditiveScene";

    // The type decides whether anything happens, not the scene: a different scene with the type
    // already in force is skipped.
    static void ApplySceneLighting(LightningSceneType sceneType, const Scene& scene);
    static Task<> ApplyEntrySceneLighting(CancellationToken cancellationToken);
    static Task<> UnloadEntrySceneLightingScene();
    static void ClearLightProbe();
    static void DeactivatePreviousLightProbGroup();

private:
    // One copy serves the whole program, and ApplySceneLighting is the only method that writes it.
    inline static LightningSceneType s_currentLightningSceneType = LightningSceneType::Default;
};

} // namespace orvanta
