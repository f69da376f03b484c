#pragma once

#include "battle/heroes/Hero.h"
#include "battle/heroes/HeroDefender.h"

namespace orvanta {

// Helios hurts only by his bullet, whose bonus grows with the command center.
template <class Base> class HeliosKind : public Base {
public:
    void SetDamage(int32_t dmg) override {
        Base::SetDamage(dmg);
        this->HeliosSetDamage(dmg);
    }

    void ResetDamage() override {
        Base::ResetDamage();
        this->HeliosResetDamage();
    }

    void DealDamage(int64_t time, MapObjectType /*favouriteTarget*/) override {
        this->HeliosDealDamage(time, /*defender=*/std::is_same_v<Base, HeroDefender>);
    }

    void OnDestroyed(int64_t time) override {
        this->HeliosOnDestroyed(time);
        Base::OnDestroyed(time);
    }
};

// His cast calls copies of himself, and then perhaps one more unit, whose attacks he waits for.
class HeliosHero : public HeliosKind<GlowingHero> {
public:
    ~HeliosHero() override;

    int32_t PerkCastDurationMs() const override { return AttackerHeroCastingStatePeriod(); }
    void CastPerk() override;
    void SetStateAfterCasting(int64_t time) override;
    void OnStateChanged() override;

private:
    void SetHeliosHeroIgnoreDamage(bool ignoreDamage) { SetIsHidden(ignoreDamage); }
    void DeployHeliosUnitsOnCastPerk();
    void HeliosSetStateAfterPerkAttackCompleted(int64_t time);
};

class HeliosDefender : public HeliosKind<HeroDefender> {};

} // namespace orvanta
