/*
 * Keeps a list of controllers that don't belong to it and passes the frame time to them once per
 * frame, from the moment the manager is created.
 */
#include "render/managers/DamageAndBuffHighlightMgr.h"

#include "render/managers/EveryFrame.h"
#include "visuals/selection/DamageAndBuffHighlightController.h"

namespace orvanta {

void DamageAndBuffHighlightMgr::OnMgrCreated() {
    EveryFrame({this, &DamageAndBuffHighlightMgr::Update}).Forget();
}

void DamageAndBuffHighlightMgr::Registry(DamageAndBuffHighlightController* in_controller) {
    m_DamageAndBuffHighlightControllerList.push_back(in_controller);
}

void DamageAndBuffHighlightMgr::Unregistry(DamageAndBuffHighlightController* in_controller) {
    auto& controllers = m_DamageAndBuffHighlightControllerList;
    // Registry doesn't check for repeats, so one call here takes out one entry; a controller that
    // isn't listed is ignored.
    const auto first = std::ranges::find(controllers, in_controller);
    if (first != controllers.end()) controllers.erase(first);
}

void DamageAndBuffHighlightMgr::Update(float deltaTime) {
    // Controllers come and go during the pass.
    for (size_t i = 0; i < m_DamageAndBuffHighlightControllerList.size(); ++i)
        m_DamageAndBuffHighlightControllerList[i]->Update(deltaTime);
}

} // namespace orvanta
