#pragma once

#include "battle/projectiles/BouncerBullet.h"

namespace orvanta {

// An arc jumps to the nearest enemy, unit or building, and loses strength with each jump.
class ArcBullet : public BouncerBullet {
public:
    ~ArcBullet() override;

    void SetFirstTargetPos(Int2 pos) { _firstPos = pos; }
    void SetupBullet(AttackerBattleMapObject* parent, int64_t time) override;
    void PerformAttack(int64_t time) override;
    void SearchForTarget() override;
    void BulletAttackActionPlanned(int64_t attackAt) override;
    void AfterInstantiate() override;

protected:
    int32_t DamageFrom(const AttackerBattleMapObject& parent) const override;
    virtual const Candidates& Excluded() const { return _rememberedTargets; }
    Int2 SearchCentre() const { return !_firstPos || GetProperty("Chain") ? Position() : *_firstPos; }
    MapObject* FindNextTarget(int32_t maxDistanceSqr, Int2 position) const;
    std::vector<MapObject*> FindClosestOfEachKind(int32_t maxDistanceSqr, Int2 position) const;
    void LogHit(int64_t time) const;

private:
    struct BulletAttackEffectOnInstantiate {
        int64_t At = 0;
        Handle<MapObject> Target;
    };

    MapObject* FindClosestUnitDictionary(const Groups* targets, Int2 from, int32_t maxDistanceSqr) const;
    MapObject* FindClosestUnit(const Objects* targets, Int2 from, int32_t maxDistanceSqr) const;
    MapObject* FindClosestBuilding(Int2 from, int32_t maxDistanceSqr) const;

    std::optional<Int2> _firstPos;
    bool _instantiated = false;
    BulletAttackEffectOnInstantiate _attackEffectOnInstantiate; // The first flight is planned before the model comes.
};

// A rocket chooses its own target, one that no other of its volley has taken, and flies once.
class ArcBulletSelfDirected : public ArcBullet {
public:
    int32_t AttackRangeTargetSelectable() const { return GetCells("AttackRangeTargetSelectable"); }
    void RememberTargetsIn(std::shared_ptr<Candidates> volley) { _rememberedBulletsTargets = std::move(volley); }
    MapObject* GetTarget(); // The answer counts as taken.
    MapObject* GetTargetWithOverrideCheck() const { return OverrideTarget ? OverrideTarget.Get() : Target(); }
    void Deploy(int64_t time) override;
    void SetupBullet(AttackerBattleMapObject* parent, int64_t time) override;
    void PerformAttack(int64_t time) override;
    void BulletNoMoves(int64_t time) override { End(time); }

    Handle<MapObject> OverrideTarget;
    bool FirstPointing = true;

private:
    const Candidates& Excluded() const override { return *_rememberedBulletsTargets; }
    MapObject* FindNextClosestTarget(int32_t maxDistanceSqr, Int2 position) const;

    std::shared_ptr<Candidates> _rememberedBulletsTargets = std::make_shared<Candidates>();
};

class ZeusBullet : public ArcBullet { // has favourite classes in place of a favourite kind
public:
    int32_t GetDamage(MapObjectType favouriteTarget) override;
    void PerformAttack(int64_t time) override { BouncerBullet::PerformAttack(time); }
};

class HeroSpecialBullet : public ArcBullet { // deals a share of its hero's damage
    int32_t DamageFrom(const AttackerBattleMapObject& parent) const override;
};

} // namespace orvanta
