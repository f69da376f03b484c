#pragma once

#include "battle/buildings/AnchoredBuilding.h"
#include "battle/buildings/ZergBaseBubbles.h"

namespace orvanta {

class EvolutionChamberBuilderMapObject : public ZergBaseBubbles<AnchoredBuilding> { // the laboratory of the zerg base
public:
    ~EvolutionChamberBuilderMapObject() override;
    bool CanResearchActual = false; // the base view clears it when the answer may have changed
    bool CanResearch();

    MapObjectType GetObjectType() const override { return MapObjectType::EvolutionChamber; }
    void UpdateHintBubble() override;
    void SetupIconForProgress() override;
    bool IsLaboratory() const override { return true; }

private:
    bool _canResearch = false;
};

} // namespace orvanta
