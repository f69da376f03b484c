#pragma once

#include "battle/heroes/HeroKind.h"

namespace orvanta {

// A defending hero waits at its place until an attacker comes near or hits it. It casts its perk by itself.
class HeroDefender : public HeroKind<UnitTargeted> {
public:
    static constexpr int32_t HP_PERCENT_TO_CAST_ABILITY = 50;

    HeroDefender();
    ~HeroDefender() override;
    void Deploy(int64_t time) override;
    void SetStateAfterDeployed() override;
    void CheckHeroDefenderInitialRotation();
    using UnitTargeted::SetTarget;
    void SetTarget(MapObject& target, int64_t time) override;
    void ActivateHero(int64_t time);

    void ReceiveDamage(const Hit& hit) override;
    void Attack(int64_t time) override;
    void MoveToNextPoint(int64_t time) override;
    void SetStateAfterCasting(int64_t time) override;
    void OnDestroyed(int64_t time) override;
    void Clear() override;

private:
    bool ShouldCastPerk() const;
    bool CastOwnPerk(int64_t time); // false: its code names no perk of a hero
    void CastDefenderHeroPerk(int64_t time);
    void CheckAndResetHeroPerk(int64_t time);
    void DisableHeroPerkEffect();
    void StartDisablePerkEffectJob();
    Routine DisablePerkEffectRoutine();

    Ref<HeroPerk> _heroPerk; // never deployed: it only changes the hero
    int64_t _disablePerkAt = 0;
    Ref<Job> _disableHeroPerkEffectJob;
};

} // namespace orvanta
