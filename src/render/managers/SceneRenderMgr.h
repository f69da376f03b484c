#pragma once

#include "engine/scene/Fwd.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class GlobalMapEnvViewController;
class SceneChessViewController;
class SceneLightsHolder;

// Knows the scene's level object and what hangs on it. Each answer is none when the level lacks that part.
class SceneRenderMgr : public SubsystemMgrBase<SceneRenderMgr> {
public:
    static constexpr std::string_view MAIN_SCENE_LEVEL_NAME = "LEVEL", MAIN_PREVIEW_GROUP_NAME = "Preview",
                                      FAKE_BATTLE_HUD_NAME = "FakeBattleHudObject(generated)";

    static SceneObject* GetRootLevelObj();
    GlobalMapEnvViewController* GetGlobalMapEnvViewController() const;
    SceneLightsHolder* GetSceneLightsHolder() const;
    Transform* GlobalMapObjectsRootTransform() const;
    static SceneChessViewController* GetChessViewController(); // the grid on the base's land
    void SetupMainDirectionalLightShadow(bool in_shadowEnable);
    void SetActiveRenderToPreviewGroup(bool in_isActive);
    void ToggleFakeBattleHUDHandler(bool in_active);

protected:
    void OnMgrCreated() override;

private:
    Handle<GlobalMapEnvViewController> m_globalMapEnvViewController;
    Handle<SceneObject> m_fakeBattleObject;
};

} // namespace orvanta
