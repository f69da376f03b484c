#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

enum class MissionReward : int32_t;

// Is a reward that can be tapped.
class RuzozLootObjColliderScript : public Component, public ISelectableSceneObject {
public:
    ~RuzozLootObjColliderScript() override;
    bool OnHit() override;

    Event<MissionReward> OnTouch;
    // It is a MissionReward.
    int32_t rewardType = 0;

    BOOST_DESCRIBE_CLASS(RuzozLootObjColliderScript, (Component), (rewardType), (), ())
};

} // namespace orvanta
