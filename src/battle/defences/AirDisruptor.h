#pragma once

#include "battle/defences/SectorTurret.h"

namespace orvanta {

// The disruptor deals no damage: it blows the units in a cone around its aim away from itself.
class AirDisruptor : public SectorTurret<AttackerBattleMapObject> {
public:
    static constexpr std::string_view AirDisruptorSelectorPrefabCode = SelectorPrefabCode;

    ~AirDisruptor() override;
    int32_t AttackAngle() const { return GetBuffedProperty("attack_angle"); }
    int32_t DisruptDistance() const { return GetBuffedProperty("disrupt_distance"); }
    int32_t DisruptSpeed() const { return GetBuffedProperty("disrupt_speed"); }
    static int32_t GetLogicalDistance(Int2 from, Int2 to);
    static int64_t GetMovePeriod(Int2 from, Int2 to, int32_t speed);

    void CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) override;
    void RemoveTarget(MapObject& target) override;
    void Attack(int64_t time) override;
    void DoDamage(int64_t time);

private:
    void Push(MapObject& unit, int64_t time);
    std::vector<AtCoordPair> TimedCells(Int2 from, Int2 destination, int64_t time) const;
    void DamageEffect(Vector3 targetPos, int32_t targetId, Transform* ownerTransform, float timeToLive);

    Candidates _attackRangeTargets; // in range, inside the sector or not
};

} // namespace orvanta
