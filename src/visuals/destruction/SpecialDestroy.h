#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Stands on a model that does not simply explode.
class SpecialDestroy : public Component {
public:
    ~SpecialDestroy() override;

    std::string SpecialDestroyCode;

    BOOST_DESCRIBE_CLASS(SpecialDestroy, (Component), (SpecialDestroyCode), (), ())
};

// Stands on that effect, takes the model, and lifts or sinks it.
class UniversalDestroyController : public Component {
public:
    ~UniversalDestroyController() override;
    void OnFrame() override;
    void OnDisable() override { UnLink(); }

    Handle<Transform> LinkTransform, LiftTransform;
    int32_t DestroyTimeInMS = 1000;
    // It is a share of the model's height, which the effect's clip drives.
    float LiftValue = -1;

    void Link(SceneObject* model);
    void UnLink();
    static float GetHeight(const Transform& root);

private:
    Handle<SceneObject> m_linkedObj;
    float m_linkedObjHeight = 4, m_lastUpdatedLiftValue = -1;

    BOOST_DESCRIBE_CLASS(UniversalDestroyController, (Component),
                         (LinkTransform, LiftTransform, DestroyTimeInMS, LiftValue), (), ())
};

} // namespace orvanta
