/*
 * A lab that serves as the tech lab part of a factory's visuals and widens what the factory can
 * build. It relies on its Factory handle for its index and caches its upgrade check until told to
 * forget it. The zerg base variant differs only in its bubble layers.
 */
#pragma once

#include "battle/buildings/FactoryGroupMember.h"
#include "battle/buildings/ZergBaseBubbles.h"

namespace orvanta {

class FactoryBuilderMapObject;

class UnitsLabBuilderMapObject : public FactoryGroupMember { // lets its factory build further classes
public:
    static constexpr Vector3 UNITS_LAB_BS_LOCAL_SCALE{1.2f, 2, 1};
    ~UnitsLabBuilderMapObject() override;
    // May be empty; FactoryIndex then gives no index.
    Handle<FactoryBuilderMapObject> Factory;

    std::optional<Names> GetAvailableUnits() const;
    bool CanBeUpgraded(); // false only when the command center is too low
    void ResetCanBeUpgraded() { _canBeUpgraded.reset(); }
    bool IsUpgraded() const { return NewLevelIsApplied(); }

    FactoryVisualPartType VisualPartType() const override { return FactoryVisualPartType::UnitTechLab; }
    std::optional<int32_t> FactoryIndex() const override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    Vector3 GetBSLocalScale() const override { return UNITS_LAB_BS_LOCAL_SCALE; }
    // The same scale for callers that have no lab object at hand.
    static Vector3 GetBSLocalScaleStatic() { return UNITS_LAB_BS_LOCAL_SCALE; }
    Int2 UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const override;
    Int2 UpdateRallyPositionForDrone(Int2 rallyPosition) const override;
    bool ShouldSkipDeployingBuildsite() const override { return true; }
    std::string GetCodeForRendererInfo() const override { return CodeOfAppliedLevel(); }
    bool CanHaveSelection() const override { return false; }

protected:
    Vector3 UnmarkedUpgradeBubblePosition() const override;

private:
    // Empty means not checked yet, which is why a plain bool would not do: a stored false is a
    // real answer.
    std::optional<bool> _canBeUpgraded;
};

// ZergBaseBubbles derives from the lab and overrides just the four bubble layers, so a change to
// the plain lab reaches this one too.
class UnitsLabZergBaseBuilderMapObject : public ZergBaseBubbles<UnitsLabBuilderMapObject> {
public:
    ~UnitsLabZergBaseBuilderMapObject() override;
};

} // namespace orvanta
