/*
 * Looks up the level object once, at creation, and keeps a handle to its environment controller.
 * The getters then go through that handle and return null when it is empty, so callers must check.
 * The preview group is searched by name at each call instead, and the fake battle object is made
 * and destroyed on demand.
 */
#include "render/managers/SceneRenderMgr.h"

#include "core/log/zoLog.h"
#include "debug/battles/FakeSceneReplayStarter.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Transform.h"
#include "visuals/buildings/SceneChessViewController.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/controllers/SceneLightsHolder.h"

namespace orvanta {

void SceneRenderMgr::OnMgrCreated() {
    const SceneObject* level = GetRootLevelObj();
    // The throw leaves Initialized false, so a later instance() call runs this lookup again on the
    // same object.
    if (!level) throw InvalidOperationError("LEVEL object not found on scene");
    m_globalMapEnvViewController = level->GetComponent<GlobalMapEnvViewController>();
}

SceneObject* SceneRenderMgr::GetRootLevelObj() {
    return SceneObject::Find(MAIN_SCENE_LEVEL_NAME);
}

GlobalMapEnvViewController* SceneRenderMgr::GetGlobalMapEnvViewController() const {
    return m_globalMapEnvViewController.Get();
}

SceneLightsHolder* SceneRenderMgr::GetSceneLightsHolder() const {
    return m_globalMapEnvViewController ? m_globalMapEnvViewController->GetComponent<SceneLightsHolder>() : nullptr;
}

Transform* SceneRenderMgr::GlobalMapObjectsRootTransform() const {
    return m_globalMapEnvViewController ? m_globalMapEnvViewController->GlobalMapObjectsRootTransform() : nullptr;
}

SceneChessViewController* SceneRenderMgr::GetChessViewController() {
    // Testing Initialized first keeps this query from creating the manager, which would throw in a
    // scene without a level.
    const GlobalMapEnvViewController* level = Initialized ? instance().GetGlobalMapEnvViewController() : nullptr;
    if (!level || !level->LandBaseRootObj) return nullptr;
    return level->LandBaseRootObj->GetComponentBelow<SceneChessViewController>(Search::ActiveOnly);
}

void SceneRenderMgr::SetupMainDirectionalLightShadow(bool in_shadowEnable) {
    if (SceneLightsHolder* lights = GetSceneLightsHolder()) lights->SetShadowForAllLights(in_shadowEnable);
}

void SceneRenderMgr::SetActiveRenderToPreviewGroup(bool in_isActive) {
    const SceneObject* group = SceneObject::Find(MAIN_PREVIEW_GROUP_NAME);
    if (!group || group->GetTransform().ChildCount() == 0)
        return zoLog::Warn(this, Format("!!! Cant FindObject {0} for preview setup", MAIN_PREVIEW_GROUP_NAME));
    // The group object itself stays as it is; its first child is what gets switched.
    group->GetTransform().Child(0).GetSceneObject().SetActive(in_isActive);
}

void SceneRenderMgr::ToggleFakeBattleHUDHandler(bool in_active) {
    // The exchange empties the handle before the object is destroyed, so the next activation makes
    // a new one.
    if (!in_active) return DestroyObject(std::exchange(m_fakeBattleObject, {}));
    if (m_fakeBattleObject) return;
    m_fakeBattleObject = &SceneObject::Create(FAKE_BATTLE_HUD_NAME);
    m_fakeBattleObject->AddComponent<FakeSceneReplayStarter>();
}

} // namespace orvanta
