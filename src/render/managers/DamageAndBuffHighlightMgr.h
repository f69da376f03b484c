#pragma once

#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class DamageAndBuffHighlightController;

// Steps the damage flashes and buff glows of all objects. A controller takes itself out before it ends.
class DamageAndBuffHighlightMgr : public SubsystemMgrBase<DamageAndBuffHighlightMgr> {
public:
    void Registry(DamageAndBuffHighlightController* in_controller);
    void Unregistry(DamageAndBuffHighlightController* in_controller);
    void ClearAll() { m_DamageAndBuffHighlightControllerList.clear(); }
    void Update(float deltaTime);

protected:
    void OnMgrCreated() override;

private:
    std::vector<DamageAndBuffHighlightController*> m_DamageAndBuffHighlightControllerList;
};

} // namespace orvanta
