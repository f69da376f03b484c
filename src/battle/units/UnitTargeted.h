#pragma once

#include "battle/units/Unit.h"

namespace orvanta {

// Defenders and healers choose their own target and plan one step towards it at a time, instead of walking a stored
// path to a building.
class UnitTargeted : public Unit {
public:
    ~UnitTargeted() override;

    using Unit::SetTarget;
    virtual void SetTarget(MapObject& target, int64_t time); // The battle offers a target.
    void SearchForTarget() override;
    virtual void SetMinDistanceTargets();
    bool CheckUnit(const MapObject& obj) const override;
    bool HasTarget() const { return HasLiveTarget(); }
    virtual bool IsTargetOk() const { return HasLiveTarget(); }
    bool TargetIsOkAndReachable() { return IsTargetOk() && !CanMoveBattle(); }

    void Activate(int64_t time) override;
    void LeaveAttackState() override;
    void SetStateAfterDeployed() override;

    bool CanMoveBattle() override;
    Int2 NextPoint() const override; // Reading it plans the step.
    Int2 GetNextPoint() const override { return _nextPoint; }
    void ResetNextPoint() { _nextPoint = {}; }
    virtual std::vector<Int2> GetPath(std::optional<bool> forceWallsAreWalkable) const;
    void GetNewPath() override {}
    void MoveToNextPoint(int64_t time) override;

    void FillTargetsForUnitsSplash() override;
    virtual void FillAllTargetsForSplash();
    void FillTargetsListForSplash(const Groups* map);
    void FillTargetsListForSplashLIST(const Objects* list);
    void FillTargetsListForSplashForBuildings(const Buildings* map);
    void AddToTargetsByCoords(MapObject& target);

private:
    Int2 StepAside() const;

    OrderedMap<Int2, std::vector<MapObject*>> _targetsByCoords;
    mutable Int2 _nextPoint;
};

} // namespace orvanta
