#pragma once

#include "engine/base/tasks/Task.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class Perk;

class VuzovaveAnimationController : public EffectsControllerBase { // of the player's ship
public:
    Task<> SetupShipBlurScreen(bool longTrail, int32_t layer, int32_t shipLevelIndex, bool blurScreen,
                               CancellationToken cancellation); // its flight, trails and light
    void SetBuilderEffectActive(bool active);
    void ReturnToPool(bool takenFromPool); // what it flies through
    Task<> SetupShipBuilder(int32_t shipLevelIndex, CancellationToken cancellation);
    void ResetAllStates();
    void SetVuzovaveToWaitState();
    void AddPerkAnimation(Perk& perk);
    void SetActiveToEngineMoveParts(bool active);
};

} // namespace orvanta
