#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

struct HeroDronesModel;

// Upgrades the drones of heroes.
class DronesLaboratoryBuilderMapObject : public BuilderMapObject {
public:
    ~DronesLaboratoryBuilderMapObject() override;
    // Asks the scripts, and gives none when they fail.
    std::shared_ptr<HeroDronesModel> GetHeroDronesData() const;
    bool CanDroneUpgrade();
    bool CanShowUpgradeBubble();
    void TryReturnBubbleToPool() { ReturnHintBubbleToPool(); }
    void ClearDronesData() { _heroDronesData.reset(); }
    static bool HasEnoughResources(int32_t droneCode);

    void OnStateChanged() override;
    void UpdateHintBubble() override;
    void SetupIconForProgress() override;
    Names GetAvailableActions() override;

private:
    std::shared_ptr<HeroDronesModel> _heroDronesData;
};

} // namespace orvanta
