#pragma once

#include "battle/perks/HeroPerk.h"

namespace orvanta {

// Keeps summoning copies at its hero, up to a number alive at once, until the hero falls.
class ReplicantPerk : public HeroPerk {
public:
    ~ReplicantPerk() override;

    int32_t UnitsCountMax() const { return GetBuffedProperty("units_count_max"); }
    void Deploy(int64_t time) override;
    void Attack(int64_t time) override; // neither counted nor logged
    void ResetDirection() { _summonDirection = 0; }
    void DestroyPerk(int64_t time);

private:
    void TrySummonUnits(int64_t time);
    void ActualizeSummonedUnits();
    bool CanSummon() const { return PerkHero && !PerkHero->IsDestroyed() && !IsDestroyed(); }
    bool CanUnitDeploy(Unit& /*unit*/, int64_t /*time*/) { return !IsDestroyed(); }

    Candidates _summonedUnits;
    int32_t _summonDirection = 0;
    Handle<MapObject> _lastSummonedTarget;
};

} // namespace orvanta
