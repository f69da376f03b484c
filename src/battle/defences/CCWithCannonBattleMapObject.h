#pragma once

#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"

namespace orvanta {

// The cannon sleeps until the center is hit or half of the base has fallen. Then it shoots at several units at once.
class CCWithCannonBattleMapObject : public AttackerBattleMapObject, public ICCWithCannonMapObject {
public:
    ~CCWithCannonBattleMapObject() override;
    bool Activated() const { return _activated; }
    void ActivateTower(int64_t time);
    void Activate(int64_t time) override;
    void ReceiveDamage(const Hit& hit) override;
    void Attack(int64_t time) override;
    int32_t MultiTargetDamage() const { return Cached(_multiTargetDamage, "multitarget_dmg"); }
    int32_t GetDamage(MapObjectType favouriteTarget) override;
    bool ShouldStayInAttackStateIfStillHasTarget() const override { return true; }
    void OnDestroyed(int64_t time) override;
    void CreateBullet(int64_t time);

    int32_t CannonCode() const override { return CCWithCannonMapObjectHelper::CannonCode(*this); }
    int32_t CannonCodeOrDefault() const override { return CCWithCannonMapObjectHelper::CannonCodeOrDefault(*this); }
    int32_t CannonLvl(int32_t defaultLvl) const override;
    Names GetPrewarmLabels() const override;
    void OnStateChanged() override;
    void CheckCcCannonScaffolding();

    // The cannon does not turn.
    void StartRotatingToTarget() override {}
    void RotateTurretForTime(int64_t /*at*/) override {}
    void RotateTurretTo(Vector3 /*position*/) override {}
    Routine RotateTurretToTargetRoutine() override { return {}; }

private:
    mutable std::optional<int32_t> _multiTargetDamage;
    bool _activated = false, m_activatedVisualState = false;
    Objects _targetsToAttack; // of the attack in progress
};

} // namespace orvanta
