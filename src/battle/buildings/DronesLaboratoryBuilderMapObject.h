/*
 * Declares the laboratory that upgrades the drones of heroes and holds the model its hint relies
 * on.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

struct HeroDronesModel;

class DronesLaboratoryBuilderMapObject : public BuilderMapObject { // upgrades the drones of heroes
public:
    ~DronesLaboratoryBuilderMapObject() override;
    std::shared_ptr<HeroDronesModel> GetHeroDronesData() const; // asks the scripts; none when they fail
    bool CanDroneUpgrade();
    bool CanShowUpgradeBubble();
    void TryReturnBubbleToPool() { ReturnHintBubbleToPool(); }
    // The next CanDroneUpgrade asks the scripts again.
    void ClearDronesData() { _heroDronesData.reset(); }
    static bool HasEnoughResources(int32_t droneCode);

    void OnStateChanged() override;
    void UpdateHintBubble() override;
    void SetupIconForProgress() override;
    Names GetAvailableActions() override;

private:
    // A shared_ptr can be reset inline above although HeroDronesModel is just declared here.
    std::shared_ptr<HeroDronesModel> _heroDronesData;
};

} // namespace orvanta
