/*
 * Runs the queen's attacks as a cycle of blows and spawns. Each blow lowers two counters, one for
 * poison and one for units, and a spawn falls due when its counter reaches zero, with poison tried
 * first. A spawn refills its own counter and still goes through the base attack. Damage she takes
 * is turned into a higher damage value in ReceiveDamage.
 */
#include "battle/defences/ZergQueenCC.h"

#include "battle/units/Unit.h"
#include "engine/base/ClassInfo.h"
#include "visuals/zerg/ZergQueenVC_Base.h"

namespace orvanta {

static const Registered<ZergQueenCC> registered;

ZergQueenCC::~ZergQueenCC() = default;

ZergQueenVC_Base* ZergQueenCC::QueenVC() const {
    return ViewPart<ZergQueenVC_Base>();
}

void ZergQueenCC::OnEnterAttackState() {
    AttackerBattleMapObject::OnEnterAttackState();
    // The exchange lets the first entry alone fill the counters. Left at 0, they would make a
    // spawn due on her very first attack.
    if (!std::exchange(_needResetSpecialAttackCooldownForFirstTime, false)) return;
    ResetUnitSpawnAttackCountCooldown();
    ResetPoisonSpawnAttackCountCooldown();
}

// A spawn takes the place of a blow, so it runs as an attack without damage.
void ZergQueenCC::Attack(int64_t time) {
    if (TrySpawn(time)) {
        // When poison and a unit follow each other directly, the second finds the damage already
        // at 0, so the value is stored once and not overwritten.
        if (!_storedDamage) _storedDamage = Damage();
        SetDamage(0);
    } else {
        if (_storedDamage) SetDamage(*_storedDamage);
        _unitSpawnAttackCountLeft = std::max(_unitSpawnAttackCountLeft - 1, 0);
        _poisonSpawnAttackCountLeft = std::max(_poisonSpawnAttackCountLeft - 1, 0);
        if (ZergQueenVC_Base* view = QueenVC()) view->_lastAttackType = ZergQueenVC_Base::AttackType::Default;
    }
    AttackerBattleMapObject::Attack(time);
}

bool ZergQueenCC::TrySpawn(int64_t time) {
    // A code of 0 turns poison off. With AttackSpawnMod at 3, three blows take the counter to 0
    // and the next attack is the cloud.
    if (const int32_t poison = GetBuffedProperty("AttackSpawnCode"); poison != 0 && _poisonSpawnAttackCountLeft < 1) {
        SpawnPoisonCloud(time + GetBuffedProperty("AttackSpawnDelay", 1), poison);
        return true;
    }
    const int32_t unit = GetBuffedProperty("SpawnCode");
    // While the cap holds the unit back, its counter rests at 0, so the spawn stays due.
    if (unit == 0 || _unitSpawnAttackCountLeft >= 1 || _deployedUnits >= GetBuffedProperty("MaxSpawnedAlive"))
        return false;
    SpawnUnit(time + GetBuffedProperty("SpawnDelay", 1), unit);
    return true;
}

void ZergQueenCC::SpawnPoisonCloud(int64_t deployTime, int32_t poisonSpawnCode) {
    // Refilled before the summon, so one that yields nothing still costs a full wait.
    ResetPoisonSpawnAttackCountCooldown();
    Unit* cloud = SummonDefender(poisonSpawnCode, deployTime, Position());
    if (!cloud) return;
    cloud->Summoner = this;
    ZergQueenVC_Base* view = QueenVC();
    if (!view) return;
    // Lifetime in whole seconds: 10 attacks with a speed of 400 and a delay of 100 give 10 * 500 /
    // 1000 = 5.
    const int32_t seconds = cloud->AttacksBeforeDie() * (cloud->AttackSpeed() + cloud->AttackDelay()) / 1000;
    view->_lastAttackType = ZergQueenVC_Base::AttackType::PoisonSpawn;
    view->MakePoisonAttack(static_cast<float>(cloud->SplashRadius()), static_cast<float>(seconds));
}

void ZergQueenCC::SpawnUnit(int64_t deployTime, int32_t unitSpawnCode) {
    ResetUnitSpawnAttackCountCooldown();
    Unit* unit = SummonDefender(unitSpawnCode, deployTime, Position() + Int2(0, RowsToEdge(*this)));
    if (!unit) return;
    ++_deployedUnits;
    unit->Summoner = this;
    if (ZergQueenVC_Base* view = QueenVC()) view->_lastAttackType = ZergQueenVC_Base::AttackType::UnitSpawn;
}

void ZergQueenCC::ReceiveDamage(const Hit& hit) {
    AttackerBattleMapObject::ReceiveDamage(hit);
    const int32_t step = IsDestroyed() ? 0 : GetBuffedProperty("HPLossRage");
    if (step == 0 || HPMax() == 0) return;
    // Whole division makes the rage rise in steps. At 65 of 100 hit points, with HPLossRage 10 and
    // AttackIncreaseRage 5, it is 35 / 10 * 5 = 15, and a configured Damage of 200 becomes 230.
    // Starting from the configured value keeps the rises from compounding.
    const int32_t rage = (100 - HP() * 100 / HPMax()) / step * GetBuffedProperty("AttackIncreaseRage");
    if (rage != 0) SetDamage(GetBuffedProperty("Damage") * (rage + 100) / 100);
}

} // namespace orvanta
