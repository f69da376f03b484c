#pragma once

#include "battle/defences/BombBattleMapObject.h"
#include "config/Names.h"

namespace orvanta {

// This trap releases defenders instead of exploding. Its owner sets it against units in the air or on the ground.
class TrapWithUnitsBattleMapObject : public BombBattleMapObject {
public:
    ~TrapWithUnitsBattleMapObject() override;
    bool CanAttackAir() const { return ShownWorldValue(WorldSections::Map, ObjectId(), "attack_ground") == 0; }
    bool CanAttackAirTargets() const override { return CanAttackAir(); }
    bool CanAttackGroundTargets() const override { return !CanAttackAir(); }
    int32_t GetUnitsCode() const { return GetBuffedProperty(CanAttackAir() ? "air_units_code" : "ground_units_code"); }
    void DealDamage(int64_t time, MapObjectType favouriteTarget) override;

    Names GetPossibleSpawnConfigNames() const override;
    void AfterInstantiate() override;
    void OnSwitchAttackType() override { SetActualMode(); }
    void SetActualMode();
};

} // namespace orvanta
