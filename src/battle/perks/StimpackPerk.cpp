/*
 * Turns each splash into a timed buff on the units it catches. DealSplashDamage registers
 * ApplyPerk with every unit, and ApplyPerk passes the unit's damage and speed through
 * GetBuffedDamage and GetBuffedSpeed. A subclass changes the effect by overriding those two, as
 * the accelerator does to raise speed alone.
 */
#include "battle/perks/StimpackPerk.h"

#include "battle/heroes/Hero.h"
#include "engine/base/ClassInfo.h"
#include "visuals/perks/PerkStimpackViewController.h"

namespace orvanta {

static const Registered<StimpackPerk> registeredStimpackPerk;
static const Registered<AcceleratorPerk> registeredAcceleratorPerk;

StimpackPerk::~StimpackPerk() = default;

bool StimpackPerk::UnitCanNOTBeTarget(const Unit& unit) const {
    const Hero* hero = unit.IsHero() ? dynamic_cast<const Hero*>(&unit) : nullptr;
    return unit.IsPerk() || (hero && hero->HeroPerkActive()) || FriendlySplashPerk::UnitCanNOTBeTarget(unit);
}

void StimpackPerk::DealSplashDamage(int64_t time, MapObjectType favouriteTarget) {
    // With an attack speed of 1000 the buff ends at time + 1100, so it bridges the wait for the
    // next attack.
    const int64_t expiredAt = time + BuffTime();
    for (const SplashVictim& victim : SplashVictims()) {
        Unit* unit = AsUnit(victim.Object.get());
        if (!unit) continue;
        // DoDamage is given no unit and has to find it as the target, hence the change for each
        // victim and the reset after the loop.
        SetTarget(unit);
        DoDamage(time, favouriteTarget);
        ShowHitOn(*unit);
        unit->AddPerkData(*this, expiredAt, {this, &StimpackPerk::ApplyPerk});
    }
    SetTarget(nullptr);
}

void StimpackPerk::ApplyPerk(MapObject& target) {
    Unit* unit = AsUnit(&target);
    if (!unit) return;
    unit->SetDamage(GetBuffedDamage(unit->Damage()));
    unit->SetMoveSpeed(GetBuffedSpeed(unit->MoveSpeed()));
}

void StimpackPerk::AfterInstantiate() {
    FriendlySplashPerk::AfterInstantiate();
    auto* view = ViewPart<PerkStimpackViewController>();
    if (!view) return;
    const int32_t shown = BuffedSplashRadiusForRender(), radius = GetBuffedProperty("SplashRadius", shown);
    // Times are in milliseconds: 500 of activation and 10 attacks of 1000 give 10.5 seconds. A
    // shown radius of 6 over a property of 4 scales the view by 1.5, and a zero radius falls back
    // to 1 to avoid the division.
    view->StartPerk(static_cast<float>(ActivationTime() + AttackSpeed() * AttacksBeforeDie()) / 1000,
                    radius != 0 ? static_cast<float>(shown) / static_cast<float>(radius) : 1);
}

} // namespace orvanta
