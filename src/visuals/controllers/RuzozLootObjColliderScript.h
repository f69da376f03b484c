/*
 * A scene component that answers a hit by raising an event with its reward.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

enum class MissionReward : int32_t;

class RuzozLootObjColliderScript : public Component, public ISelectableSceneObject { // a reward that can be tapped
public:
    ~RuzozLootObjColliderScript() override;
    bool OnHit() override;

    Event<MissionReward> OnTouch;
    // Described as a plain integer; OnHit casts it to the enum for the event.
    int32_t rewardType = 0; // a MissionReward

    BOOST_DESCRIBE_CLASS(RuzozLootObjColliderScript, (Component), (rewardType), (), ())
};

} // namespace orvanta
