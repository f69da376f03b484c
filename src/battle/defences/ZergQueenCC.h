#pragma once

#include "battle/combat/AttackerBattleMapObject.h"

namespace orvanta {

// Between her blows the queen breathes poison and bears units. She hits harder as she loses hit points.
class ZergQueenCC : public AttackerBattleMapObject {
public:
    ~ZergQueenCC() override;
    bool NeedClearAfterDeath() const override { return false; }
    void OnEnterAttackState() override;
    void Attack(int64_t time) override;
    void ReceiveDamage(const Hit& hit) override;
    void SpawnPoisonCloud(int64_t deployTime, int32_t poisonSpawnCode);
    void SpawnUnit(int64_t deployTime, int32_t unitSpawnCode);
    void ResetUnitSpawnAttackCountCooldown() { _unitSpawnAttackCountLeft = GetBuffedProperty("SpawnMod"); }
    void ResetPoisonSpawnAttackCountCooldown() { _poisonSpawnAttackCountLeft = GetBuffedProperty("AttackSpawnMod"); }
    class ZergQueenVC_Base* QueenVC() const;

private:
    bool TrySpawn(int64_t time);

    int32_t _unitSpawnAttackCountLeft = 0, _poisonSpawnAttackCountLeft = 0;
    std::optional<int32_t> _storedDamage; // Every blow after her first spawn goes back to it.
    bool _needResetSpecialAttackCooldownForFirstTime = true;
};

} // namespace orvanta
