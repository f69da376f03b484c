#pragma once

#include "battle/projectiles/Bullet.h"

namespace orvanta {

// Hits one unit at each landing and hops on to another that stands near. It never hits one twice.
class BouncerBullet : public Bullet {
public:
    ~BouncerBullet() override;

    void SetupBullet(AttackerBattleMapObject* parent, int64_t time) override;
    void PerformAttack(int64_t time) override;
    void BulletNoMoves(int64_t time) override;
    void SearchForTarget() override;
    MapObject* FindTarget(Int2 position) override { return UnitAt(Side::Attackers, position, &_rememberedTargets); }

protected:
    virtual int32_t DamageFrom(const AttackerBattleMapObject& parent) const { return parent.Damage(); }
    virtual void SetBulletTarget(int64_t time, MapObject& target);
    void Launch(const AttackerBattleMapObject& parent, int64_t time);
    void Hop(int64_t time, MapObject& target);
    void RememberTarget(MapObject& target) { _rememberedTargets.emplace_back(&target); }

    Candidates _rememberedTargets;
};

} // namespace orvanta
