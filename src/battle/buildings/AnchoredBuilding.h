#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

// A building whose model marks the places of its bubbles, since they are far from the middle of its cells.
class AnchoredBuilding : public BuilderMapObject {
public:
    ~AnchoredBuilding() override;
    bool HasBubblePositionItems() const override { return true; }
    void UpdateNameLevelBubble() override { UpdateNameLevelBubbleInternal(GetBubblePositionTransform()); }
    void UpdateProgressBubble() override { UpdateProgressBubbleInternal(GetBubblePositionTransform()); }
    Vector3 GetUpgradeBubblePosition() const override;

protected:
    virtual Vector3 UnmarkedUpgradeBubblePosition() const { return BuilderMapObject::GetUpgradeBubblePosition(); }
};

} // namespace orvanta
