#pragma once

#include "battle/projectiles/Bullet.h"

namespace orvanta {

// Flies through its target's cell and on beyond it, and hits what stands on the cells of that line.
class BlastBullet : public Bullet {
public:
    ~BlastBullet() override;

    int32_t BulletStateFlyTime() const { return _bulletStateFlyTime.value_or(AttackSpeed()); }
    void SetupBullet(AttackerBattleMapObject* parent, int64_t time) override;
    MapObject* FindTarget(Int2 coord) override;
    void Attack(int64_t time) override;
    void PerformAttack(int64_t time) override;
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override;
    void BulletNoMoves(int64_t time) override;

protected:
    virtual int32_t NextTargetDistance() const { return GetBuffedProperty("NextTargetDistance"); } // cells
    virtual int32_t GetBetweenTwoCellsFlyInterval(int32_t cells) const { return AttackSpeed() / cells; }
    virtual std::vector<Int2> GetPath(Int2 from, Int2 to) const;
    virtual int32_t ReductionCoefficient() const { return DAMAGE_REDUCTION_COEFF; }
    virtual void SetBulletDamage(AttackerBattleMapObject& parent) { SetDamage(parent.Damage()); }
    virtual void SetDamageToBattleMapObject(int64_t time, BattleMapObject& battleMapObj, int32_t dmg);

private:
    Int2 EndOfLine(const MapObject& target) const;

    std::optional<int32_t> _bulletStateFlyTime;
    Handle<MapObject> _savedTarget; // The shooter's own target can only be the first victim.
};

// Its hero adds to its damage, and its first hit is multiplied.
class HeliosBullet : public BlastBullet {
public:
    int32_t FirstTargetMultiplier() const { return GetBuffedProperty("FirstTargetMultiplier", 1); }
    int32_t BaseDamage() const { return GetBuffedProperty("BaseDamage"); }
    int32_t HeliosBulletDamage();
    void PerformAttack(int64_t time) override;

protected:
    int32_t ReductionCoefficient() const override { return 1; }
    void SetBulletDamage(AttackerBattleMapObject& parent) override { Summoner = &parent; }
    void SetupHeliosBulletDamage();

private:
    std::optional<int32_t> _heliosBulletDamage;
    bool _isFirstAttack = true;
};

// Crosses the whole map and splashes at every cell.
class HunterBullet : public HeliosBullet {
public:
    bool ExtendBulletVisualLifeAfterDestroy() const;
    int32_t AttacksBeforeDie() const override { return std::numeric_limits<int32_t>::max(); }
    void Attack(int64_t time) override;
    void PerformAttack(int64_t time) override;

private:
    int32_t NextTargetDistance() const override;
    int32_t GetBetweenTwoCellsFlyInterval(int32_t /*cells*/) const override { return AttackSpeed(); }
    std::vector<Int2> GetPath(Int2 from, Int2 to) const override;
    void SetDamageToBattleMapObject(int64_t time, BattleMapObject& battleMapObj, int32_t dmg) override;

    Candidates _damagedTargets; // Each shows its hit once.
};

} // namespace orvanta
