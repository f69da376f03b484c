#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class SpecialDestroy : public Component { // on a model that does not simply explode
public:
    ~SpecialDestroy() override;

    std::string SpecialDestroyCode; // of the effect that takes it away

    BOOST_DESCRIBE_CLASS(SpecialDestroy, (Component), (SpecialDestroyCode), (), ())
};

class UniversalDestroyController : public Component { // on that effect: takes the model, and lifts or sinks it
public:
    ~UniversalDestroyController() override;
    void OnFrame() override;
    void OnDisable() override { UnLink(); }

    Handle<Transform> LinkTransform, LiftTransform;
    int32_t DestroyTimeInMS = 1000;
    float LiftValue = -1; // a share of the model's height; the effect's clip drives it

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
