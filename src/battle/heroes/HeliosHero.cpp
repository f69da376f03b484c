/*
 * Runs the cast of Helios: he hides while he casts, units of a configured class are summoned, and
 * one more configured unit may follow when the cast ends. CastPerk begins this, and
 * SetStateAfterCasting either shows him at once or puts him in a waiting state whose end shows him
 * and lets him move. His buffed properties choose the units, their number and their times.
 */
#include "battle/heroes/HeliosHero.h"

#include "battle/ai/BattleStates.h"
#include "battle/perks/ReplicantPerk.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<HeliosHero> registeredHeliosHero;
static const Registered<HeliosDefender> registeredHeliosDefender;

HeliosHero::~HeliosHero() = default;

void HeliosHero::CastPerk() {
    SetHeliosHeroIgnoreDamage(AttackerHeroCastingStatePeriod() > 0);
    DeployHeliosUnitsOnCastPerk();
}

void HeliosHero::DeployHeliosUnitsOnCastPerk() {
    // The code is class plus level, so class 3000 at level 4 gives 3004. A summoned copy stops at
    // the check below, or copies would call further copies.
    const int32_t classId = GetBuffedProperty("unit_class_on_cast_perk"), code = classId + GetLevel();
    if (SummonedByHero || classId == 0 || !ConfigQueryHelper->GetConfigAllUnitsByCode(code)) return;
    const int32_t count = GetBuffedProperty("units_count_on_cast_perk");
    int64_t at = LastActionAt;
    for (int32_t i = 0; i < count; ++i) {
        // The interval is added before each summon: from 10000 with 200, three units come at
        // 10200, 10400 and 10600.
        at += GetBuffedProperty("units_deploy_interval");
        Unit* copy = Summon({.Code = code,
                             .At = at,
                             .Cell = count < 2 ? Position() : NeighbourCell(i),
                             .DefaultCell = Position(),
                             .Defender = IsDefender(),
                             .SetState = true,
                             .Hero = std::ranges::count(GlobalConstants::HeroesClassIds::IdsList, classId) > 0,
                             .SkinClass = SkinClass,
                             .SkinCode = SkinCode});
        if (!copy) return;
        copy->SummonedByHero = true;
    }
}

void HeliosHero::SetStateAfterCasting(int64_t time) {
    if (!BattleView()) return;
    const int32_t code = GetBuffedProperty("unit_code_after_cast_perk");
    if (code == 0) {
        HeliosKind::SetStateAfterCasting(time);
        return SetHeliosHeroIgnoreDamage(false);
    }
    const auto read = [item = ConfigQueryHelper->GetConfigAllUnitsByCode(code)](std::string_view key) {
        return DictionaryUtils::GetIntOrDefault(item, key, 0);
    };
    // With 500 to activate, 3 attacks of 1000 and a delay of 200, he waits 3700; missing keys
    // count as 0.
    const int32_t wait =
        read("activate_time") + read("AttackSpeed") * read("AttacksBeforeDie") + DelayAfterSummonedUnitAttack();
    SetState(New<WaitWithTicksState>(*this, wait,
                                     AIAction::Method(this, &HeliosHero::HeliosSetStateAfterPerkAttackCompleted)));
    Unit* unit = Summon({.Code = code, .At = time, .Cell = Position(), .Defender = IsDefender(), .SetState = true});
    if (unit) unit->SummonedByHero = true;
}

void HeliosHero::HeliosSetStateAfterPerkAttackCompleted(int64_t time) {
    SetHeliosHeroIgnoreDamage(false);
    SetState(New<MovingState>(*this));
}

void HeliosHero::OnStateChanged() {
    HeliosKind::OnStateChanged();
    if (HeliosReplicantPerk && ObjStateIs<MovingState>()) HeliosReplicantPerk->ResetDirection();
}

} // namespace orvanta
