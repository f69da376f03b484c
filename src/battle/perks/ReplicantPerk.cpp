/*
 * Summons copies on the hero's own cell at each attack, as long as fewer than the maximum are
 * alive. Attack passes to TrySummonUnits, which first drops dead handles so that the count of
 * living copies is right, then fills the free places. Successive copies take directions 0, 1 and 2
 * in turn, and a change of the hero's target starts that cycle afresh.
 */
#include "battle/perks/ReplicantPerk.h"

#include "battle/heroes/HeliosReplica.h"
#include "battle/heroes/Hero.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<ReplicantPerk> registered;

ReplicantPerk::~ReplicantPerk() = default;

void ReplicantPerk::Deploy(int64_t time) {
    if (!ItsHero()) return;
    ItsHero()->HeliosReplicantPerk = this;
    CastAtHero(time);
}

void ReplicantPerk::Attack(int64_t time) {
    if (Hero* hero = ItsHero()) {
        if (hero->HeroPerkActive()) {
            hero->SetHeroPerkActive(false);
            hero->DisablePerkEffect(*this);
        }
        // The exchange stores the new target and hands back the old one, so the directions restart
        // only when the two differ.
        if (std::exchange(_lastSummonedTarget, hero->Target()) != hero->Target()) ResetDirection();
    }
    TrySummonUnits(time);
}

void ReplicantPerk::ActualizeSummonedUnits() {
    std::erase_if(_summonedUnits, [](const Handle<MapObject>& unit) { return !unit || unit->IsDestroyed(); });
}

void ReplicantPerk::TrySummonUnits(int64_t time) {
    ActualizeSummonedUnits();
    const int32_t code = GetBuffedProperty("SpecialsCode");
    if (!CanSummon() || code == 0) return;
    // With a maximum of 5, 3 alive and 4 at once, min(2, 4) gives 2. At the maximum the count is 0
    // and the loop does not run.
    const int32_t count =
        std::min(UnitsCountMax() - static_cast<int32_t>(_summonedUnits.size()), GetBuffedProperty("units_count_once"));
    for (int32_t i = 0; i < count; ++i, time += GetBuffedProperty("units_interval")) {
        Unit* copy = Summon(
            {.Code = code, .At = time, .Cell = PerkHero->Position(), .Defender = IsDefender(), .SetState = true});
        if (!copy) return;
        copy->Summoner = this;
        // CanUnitDeploy refuses once the perk is destroyed, which matters for copies whose time
        // lies ahead.
        copy->OnCheckDeploy = {this, &ReplicantPerk::CanUnitDeploy};
        _summonedUnits.emplace_back(copy);
        if (auto* replica = As<HeliosReplica>(copy))
            replica->Direction = static_cast<HeliosReplica::MoveDirection>(_summonDirection);
        _summonDirection = (_summonDirection + 1) % 3;
    }
}

void ReplicantPerk::DestroyPerk(int64_t time) {
    if (!ItsHero()) return;
    ItsHero()->SetHeroPerkActive(false);
    SelfDestroy(time);
}

} // namespace orvanta
