/*
 * Declares the genetic lab as an anchored building with the bubble layer of ZergBaseBubbles.
 */
#pragma once

#include "battle/buildings/AnchoredBuilding.h"
#include "battle/buildings/ZergBaseBubbles.h"

namespace orvanta {

class GeneticLabBuilderMapObject : public ZergBaseBubbles<AnchoredBuilding> {
public:
    ~GeneticLabBuilderMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::GeneticLab; }
    // Gives an empty code for the finished building and the building process alike.
    std::string FindPrefabCode(bool /*buildingProcessPrefab*/) const override { return {}; }
    Names GetAvailableActions() override;
    bool IgnoreResChangedSound() const override { return true; }
};

} // namespace orvanta
