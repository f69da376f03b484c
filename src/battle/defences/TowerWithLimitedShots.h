#pragma once

#include "battle/combat/AttackerBattleMapObject.h"

namespace orvanta {

// The player loads this tower at home. It spends one shot on each attack and stands still when none is left.
class TowerWithLimitedShots : public AttackerBattleMapObject {
public:
    ~TowerWithLimitedShots() override;
    virtual std::string_view GetAttacksLeftFieldName() const { return "attacks_left"; }
    virtual std::string_view GetMaxAttacksFieldName() const { return "max_attacks"; }
    int32_t AttacksLeft() const { return Setting(GetAttacksLeftFieldName()); } // A battle does not lower it.
    int32_t MaxAttacks() const { return Cached(_maxAttacks, GetMaxAttacksFieldName()); }
    int32_t AttacksLeftInBattle() const { return AttacksLeft() - AttacksCounter; }
    bool AmmunitionForAttacksIsAvailable() const { return AttacksCounter < AttacksLeft(); }
    bool Full() const { return AttacksLeft() == MaxAttacks(); }
    void ResetCachedProperties() override;

    void Attack(int64_t time) override;
    void CheckAttacks();
    virtual void AfterAttackCheck() {}

    virtual float GetFillLevel() const;
    void UpdateFillLevel(bool smooth) { UpdateFillLevelImpl(GetFillLevel(), smooth); }
    virtual void UpdateFillLevelBySelectTool() {}
    virtual void UpdateFillLevelImpl(float /*level*/, bool /*smooth*/) {}
    void UpdateHintBubble() override;

protected:
    int32_t Setting(std::string_view key) const; // what its owner has stored with the tower

private:
    mutable int32_t _maxAttacks = -1;
};

} // namespace orvanta
