#pragma once

#include "battle/projectiles/Bullet.h"

namespace orvanta {

// A bomb stays on the cell where it was left and explodes there. This one hits the attacking army, whoever left it.
class PhaserCannonBomb : public Bullet {
public:
    ~PhaserCannonBomb() override;

    void SetupBullet(AttackerBattleMapObject* parent, int64_t time) override;
    void PerformAttack(int64_t time) override;
    void BulletNoMoves(int64_t time) override;

protected:
    virtual int32_t SplashDamageReductionCoeff() const { return 1; }
    int32_t GetSplashCoeff() const { return GetBuffedProperty("DamageReductionCoef", 1); }
    int32_t Fuse() const { return GetBuffedProperty("CooldownBeforeDeathDmg"); }
    void ExplodeAmongEnemies(int64_t time, int32_t radius);

private:
    void MakeExplosionImpl() const;

    Handle<Component> _parentVcWPtr; // The cannon's wreck explodes with the bomb.
};

class CCBomb : public PhaserCannonBomb { // The command center drops it. Its blast is a square.
public:
    void Deploy(int64_t time) override;
    bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const override {
        return SplashRadius() < std::max(std::abs(x), std::abs(y));
    }

    int32_t CooldownBeforeDeathDmg = 0;
};

class CCBombRoundSplash : public CCBomb {
public:
    bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const override { return IsOutsideWiderSplash(x, y, 1); }

private:
    int32_t SplashDamageReductionCoeff() const override { return GetSplashCoeff(); }
};

class ArcBomb : public PhaserCannonBomb { // explodes at the time that its creator gives
public:
    void SetupBullet(AttackerBattleMapObject* parent, int64_t time) override;
    void PerformAttack(int64_t time) override { ExplodeAmongEnemies(time, SplashRadius()); }
};

} // namespace orvanta
