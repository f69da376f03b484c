#pragma once

#include "battle/buildings/AnchoredBuilding.h"
#include "battle/buildings/ZergBaseBubbles.h"

namespace orvanta {

// The laboratory of the zerg base.
class EvolutionChamberBuilderMapObject : public ZergBaseBubbles<AnchoredBuilding> {
public:
    ~EvolutionChamberBuilderMapObject() override;
    // The base view clears this when the answer may have changed.
    bool CanResearchActual = false;
    bool CanResearch();

    MapObjectType GetObjectType() const override { return MapObjectType::EvolutionChamber; }
    void UpdateHintBubble() override;
    void SetupIconForProgress() override;
    bool IsLaboratory() const override { return true; }

private:
    bool _canResearch = false;
};

} // namespace orvanta
