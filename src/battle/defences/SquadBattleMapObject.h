#pragma once

#include "battle/combat/AttackerBattleMapObject.h"

namespace orvanta {

class UnitTargeted;

// Each attack of the squad's building sends out one of the donated defenders. One that is a cannon, and has no
// defenders when the battle begins, shoots instead.
class SquadBattleMapObject : public AttackerBattleMapObject {
public:
    SquadBattleMapObject();
    ~SquadBattleMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Squad; }
    bool IsSquadCannon() const override;
    bool RunningAsCannon() const { return IsSquadCannon() && !HasDefendersOnStart(); }

    void SetDefenders(const Groups& defenders) override;
    virtual Ref<UnitTargeted> GetDefender(); // takes the one that fits the target out of the list
    virtual bool HasDefenders() const { return !_defenders.empty(); }
    virtual bool HasDefendersOnStart() const { return _hasDefendersOnStart; }
    virtual void UpdateDeployPosition();
    void Attack(int64_t time) override;
    void CheckDistanceAndSetTargetForHealer(MapObject& obj, int64_t time);

    int32_t AttackSpeed() const override;
    void InitializeAttackSpeed() const;
    int32_t AttackRangeSquadUnits() const { return CachedCells(_attackRangeSquadUnits, "AttackRangeSquadUnits"); }
    int32_t GetAttackRangePow2() const override;
    int32_t GetMinAttackRangePow2() const override;
    void AfterInstantiate() override;

protected:
    Int2 _deployPosition;

private:
    std::vector<Ref<UnitTargeted>> _defenders;
    bool _hasDefendersOnStart = false;
    mutable int32_t _attackRangeSquadUnits = -1;
    mutable std::optional<bool> _isCannon;
};

class PirateCommandCenter : public SquadBattleMapObject {
public:
    MapObjectType GetObjectType() const override { return MapObjectType::CommandCenter; }
    void SetDefenders(const Groups& defenders) override;
    void UpdateDeployPosition() override;
};

} // namespace orvanta
