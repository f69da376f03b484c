#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

class CometMover : public RefCounted { // One without a template flies unseen.
public:
    Task<> Instantiate(std::string templateName, Vector3 start, Vector3 end, Vector3 direction, float speed,
                       Handle<Transform> parent, CancellationToken token);
    bool Update(float dt); // false when it has arrived

private:
    Handle<SceneObject> m_cometObj;
    std::string m_cometTemplateName;
    float m_currentPathValue = 0, m_localSpeed = 0; // shares of the path
    Vector3 m_startPos, m_endPos;
};

} // namespace orvanta
