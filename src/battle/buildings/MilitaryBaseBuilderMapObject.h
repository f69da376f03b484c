#pragma once

#include "battle/buildings/FactoryGroupMember.h"
#include "battle/buildings/ZergBaseBubbles.h"

namespace orvanta {

class FactoryBuilderMapObject;
class RendererVisibilityObserver;

class MilitaryBaseBuilderMapObject : public FactoryGroupMember { // the yard on which a factory's units wait
public:
    ~MilitaryBaseBuilderMapObject() override;
    Handle<FactoryBuilderMapObject> Factory;
    std::vector<Ref<MapObject>> Units; // they add themselves when they arrive
    bool RepairActionChecked = false;  // the base view clears it when the code changes

    bool Full() const;
    bool CheckRepairActionAvailability();
    void VisibilityChangedHanler(bool visible) { ChangeEnabledUnits(visible); }
    void EnableUnits() { ChangeEnabledUnits(true); }
    void DisableUnits() { ChangeEnabledUnits(false); }
    void ChangeEnabledUnits(bool enabled);
    void UpdateAllUnitsCoords();
    std::vector<Int2> GetMilitaryBaseCoords(bool checkExcluded) const; // the cells on which units may stand

    MapObjectType GetObjectType() const override { return MapObjectType::MilitaryBase; }
    FactoryVisualPartType VisualPartType() const override { return FactoryVisualPartType::MilitaryBase; }
    std::optional<int32_t> FactoryIndex() const override;
    void BeforeGameObjectChanged() override;
    void GameObjectChanged() override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    void UpdateHintBubble() override { UpdateHintBubbleInternal(GetBubblePositionTransform()); }
    void UpdateHintBubbleInternal(Transform* objTransform);
    void Clear() override;
    Int2 UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const override;
    Int2 UpdateRallyPositionForDrone(Int2 rallyPosition) const override;

protected:
    Vector3 UnmarkedUpgradeBubblePosition() const override;

private:
    bool _repairAvailable = false;
    Handle<RendererVisibilityObserver> _observer; // the units are shown only while it sees the yard
};

class MilitaryBaseZergBaseBuilderMapObject : public ZergBaseBubbles<MilitaryBaseBuilderMapObject> {
public:
    ~MilitaryBaseZergBaseBuilderMapObject() override;
};

} // namespace orvanta
