#pragma once

#include "engine/base/Event.h"
#include "features/zerg/MissionRewardData.h"
#include "features/zerg/RuzozHelper.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class RuzozCampaignObjectsController : public EffectsControllerBase { // what the zerg campaign shows beside the base
public:
    void SetBlackHoleState(BuilderBlackHoleStates state, Callback<void()> completed);
    void SetInsector(BuilderBlackHoleStates state, CancellationToken token);
    void SetBrokenInsectorWithShipyard(bool found, CancellationToken token);
    void SetMissionRewards(const std::vector<MissionReward>& rewards, CancellationToken token);
    inline static Event<RuzozCampaignObjectsController&> OnBlackHoleTouchedEvent, OnInsectorTouchedEvent;
    SceneObject* BlackHoleObject() const;
    SceneObject* InsectorObject() const;
    void MoveCameraToBlackHole(bool persistent);
    void MoveCameraToInsector(bool persistent);
    void PlayBrokenInsectorSelectSound();
};

} // namespace orvanta
