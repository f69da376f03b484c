#pragma once

#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class TrashViewController;
enum class CameraMode : int32_t;
enum class TRASH_TYPE_ENUM : int32_t;

// Emits the debris of all seasonal decorations from one set of particle systems for each season: when a decoration is
// due, a system visits it for one particle.
class TrashPsRenderMgr : public SubsystemMgrBase<TrashPsRenderMgr> {
public:
    TrashPsRenderMgr();
    ~TrashPsRenderMgr() override;
    void RegisterTrash(const TrashViewController* in_trashVC);
    void UnregisterTrash(const TrashViewController* in_trashVC);
    void OnGameCameraModeChangedHandler(CameraMode in_mode);
    void Update(float deltaTime);
    void ClearAll();
    void Dispose();

protected:
    void OnMgrCreated() override;

private:
    class PerTypeRenderHelper;
    std::map<TRASH_TYPE_ENUM, Ref<PerTypeRenderHelper>> _perTypeHelpersMap;
    bool _pauseUpdateByCameraMode = false;
};

} // namespace orvanta
