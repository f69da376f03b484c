#pragma once

#include "battle/perks/Perk.h"

namespace orvanta {

// A bullet is a shot that exists as an object of its own. It flies along timed cells: BulletAttack runs at each, and
// BulletNoMoves after the last. The shots that towers show at every attack are only views (BulletLife).
class Bullet : public Perk {
public:
    ~Bullet() override;
    virtual void SetupBullet(AttackerBattleMapObject* /*parent*/, int64_t /*time*/) {}
    virtual MapObject* FindTarget(Int2 /*position*/) { return nullptr; }
    virtual void BulletAttack(int64_t time); // The bullet takes the cell at which it arrived, and attacks.
    virtual void BulletAttackActionPlanned(int64_t attackAt);
    void SetBulletTarget(int64_t at, int64_t interval); // arrives once, at its own cell

    void Deploy(int64_t time) override;
    void FillTargetsForUnitsSplash() override;
    MapObject* GetUnitTargetLIST(const Objects& targets, Int2 searchPos, const Candidates* filter) const;

    bool CanBeTarget() const override { return false; }
    void CheckAndAndApplyBuffsAndDebuffs(int64_t /*time*/) override {}
    bool ShouldUpdatePosition() const override { return true; }
    bool NoHitpointsBubble() const override { return true; }
    void UpdatePositionOffset(bool /*deploy*/) override {}

protected:
    void Fly(std::vector<AtCoordPair> flight, Vector3 rotateTo = {});
    bool CanHit(const MapObject* candidate) const;
    MapObject* UnitAt(Side side, Int2 cell, const Candidates* filter) const;
    static bool Contains(const Candidates& list, const MapObject* object);
    Vector3 GetCurrentDamageEffectPosition() const;
    void ShowHitOnTarget();
};

} // namespace orvanta
