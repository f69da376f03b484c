/*
 * Declares the research center in its main base and Zerg base forms. As the object is not
 * instantiated, its overrides send position and bubble questions to the factory, while the Zerg
 * form adds only the bubble layer of ZergBaseBubbles on top.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"
#include "battle/buildings/ZergBaseBubbles.h"

namespace orvanta {

class FactoryBuilderMapObject;

// Stands for the level of a factory: its construction is the factory's upgrade. It has no model of its own.
class FactoryResearchCenter : public BuilderMapObject {
public:
    ~FactoryResearchCenter() override;
    // FactoryOnMap does not read this handle; it searches the base view by id.
    Handle<FactoryBuilderMapObject> Factory;

    MapObjectType GetObjectType() const override { return MapObjectType::FactoryResearch; }
    bool CanContainBacklayer() const override { return false; }
    // Keeps a model from being made, which is why drone cells are taken from the factory's model.
    bool ShouldInstantiate() const override { return false; }
    bool HasBubblePositionItems() const override { return true; }
    Vector3 BubbleOffset() const override { return {}; }
    bool CanBeAddedToConumeResourceObj() const override { return false; }
    void UpdateProgressBubble() override { UpdateProgressBubbleInternal(GetProgressBubblePositionTransform()); }
    MapObject& GetMapObjectToAttachUpgradeBubble() override;
    bool NeedShowUpgradeArrow() const override;
    Int2 UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const override;
    Int2 UpdateRallyPositionForDrone(Int2 rallyPosition) const override;

private:
    // Null without a base view or a matching factory, so callers must check it.
    MapObject* FactoryOnMap() const;
};

class FactoryResearchCenterZergBase : public ZergBaseBubbles<FactoryResearchCenter> {
public:
    ~FactoryResearchCenterZergBase() override;
};

} // namespace orvanta
