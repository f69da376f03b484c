/*
 * Keeps one shadow setting and applies it to the two lights held. A land light found later gets
 * the setting at once, so it may be chosen before or after the land appears.
 */
#include "visuals/controllers/SceneLightsHolder.h"

#include "engine/draw/Lighting.h"
#include "engine/scene/Fields.h"
#include "render/managers/SceneRenderMgr.h"

namespace orvanta {

static const Registered<SceneLightsHolder> registered;

SceneLightsHolder::SceneLightsHolder() = default;
SceneLightsHolder::~SceneLightsHolder() = default;

void SceneLightsHolder::SetShadowForAllLights(bool enable) {
    _shadowEnable = enable;
    ValidateShadowForAllLights();
}

void SceneLightsHolder::ValidateShadowForAllLights() {
    for (const Handle<Light>& light : {LightLand, LightGlobalMap})
        if (light) light->SetCastsShadows(_shadowEnable);
}

// Without a holder, a child of that name or a light on it, LightLand stays as it was.
void SceneLightsHolder::FindAndValidateMainLendLight(const SceneObject& landRoot) {
    SceneLightsHolder* holder = SceneRenderMgr::instance().GetSceneLightsHolder();
    const Transform* node = holder ? landRoot.GetTransform().FindChild("MainLandLight") : nullptr;
    Light* light = node ? node->GetComponent<Light>() : nullptr;
    if (!light) return;
    holder->LightLand = light;
    holder->ValidateShadowForAllLights();
}

} // namespace orvanta
