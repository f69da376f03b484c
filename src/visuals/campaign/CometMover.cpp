/*
 * Flies a pooled comet in a straight line and hands it back on arrival. Until Instantiate has
 * finished the speed is zero, so Update makes no progress.
 */
#include "visuals/campaign/CometMover.h"

#include "engine/scene/Transform.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

Task<> CometMover::Instantiate(std::string templateName, Vector3 start, Vector3 end, Vector3 direction, float speed,
                               Handle<Transform> parent, CancellationToken token) {
    m_cometTemplateName = std::move(templateName);
    m_cometObj = co_await ObjectsPool::instance().request_obj_instance_async(m_cometTemplateName, "1", {}, {},
                                                                             ObjectPrefabType::Asteroid, token);
    if (token.IsCancelled()) co_return;
    if (m_cometObj) {
        Transform& place = m_cometObj->GetTransform();
        place.SetParent(parent.Get(), /*keepWorld=*/true);
        // Turns the model's -x axis to the flight direction. Start and end are local to the
        // parent.
        place.SetLocalRotation(FromTo({-1, 0, 0}, direction));
        place.SetLocalPosition(start);
    }
    m_startPos = start;
    m_endPos = end;
    m_localSpeed = speed;
}

bool CometMover::Update(float dt) {
    m_currentPathValue += m_localSpeed * dt;
    // At speed 0.25 and steps of one second, the fourth step stands exactly at the end and the
    // fifth gives the comet back.
    if (m_currentPathValue > 1) {
        if (SceneObject* comet = std::exchange(m_cometObj, {}).Get())
            ObjectsPool::instance().disable_obj(comet, m_cometTemplateName, "1", ObjectPrefabType::Asteroid);
        return false;
    }
    if (m_cometObj) m_cometObj->GetTransform().SetLocalPosition(Lerp(m_startPos, m_endPos, m_currentPathValue));
    return true;
}

} // namespace orvanta
