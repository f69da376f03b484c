#include "practice/wars/PracticeWars.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"

namespace orvanta {

// How the computer's players attack in a war.

static constexpr int32_t lengthOfAttack = 180;

static int32_t Chance(std::string_view seed, int32_t round, int32_t most) {
    return static_cast<int32_t>((Strings::Hash(seed) + uint32_t(round) * 7919U) >> 8 & 0xffff) % most;
}

void PracticeWars::LetComputersAttack(PracticeWar& war, bool isWatched) {
    war.Now = INT32_MAX; // They know where their mates are already.
    for (PracticeWarAttack& attack : war.Attacks) {
        const bool isWaiting = std::ranges::count(_archive.Waiting(), attack.Raid, &Value::ToInt) > 0;
        if (attack.IsReckoned && !isWaiting) TakeFought(war, attack);
    }
    struct Plan {
        int32_t At;
        const PracticeFighter* Fighter;
    };
    std::vector<Plan> plans;
    for (const PracticeFighter& fighter : war.Fighters) {
        if (war.Enemy == 0 || !_game.Squads().IsComputer(fighter.Name)) continue;
        const int32_t first = war.Start + 10 * minute + Chance(fighter.Name, war.Id, fighting / 3);
        for (int32_t number = war.AttacksBy(fighter.Name); number < 2; ++number)
            plans.push_back({first + number * fighting / 2, &fighter});
    }
    std::ranges::stable_sort(plans, {}, &Plan::At);
    for (const auto& [at, fighter] : plans) {
        if (at > std::min(Seconds(), war.End)) break;
        const auto enemies = war.Side(war.EnemyOf(fighter->Squad));
        const auto mates = war.Side(fighter->Squad);
        // Both sides stand in the order of their strength.
        const auto isLeftToPlayer = [&](const PracticeFighter* enemy) {
            return !_game.Squads().IsComputer(mates[std::ranges::find(enemies, enemy) - enemies.begin()]->Name);
        };
        // He goes to his equal first, then where most is left to be won, and never twice to one base.
        const auto need = [&](const PracticeFighter* enemy) {
            constexpr int32_t percentOfCenterBelow = 10, percentOfCenterAbove = 25;
            if (war.HasMet(fighter->Name, enemy->Name)) return INT32_MAX;
            if (isLeftToPlayer(enemy)) return INT32_MAX - 1;
            const PracticeWarAttack* best = war.BestOn(enemy->Name);
            const int32_t lead = Lead(*fighter, *enemy);
            return (best ? best->Percent : 0) + (lead > 0 ? lead * percentOfCenterBelow : -lead * percentOfCenterAbove);
        };
        PracticeWarAttack attack = Reckon(*fighter, **std::ranges::min_element(enemies, {}, need), at);
        if (isWatched && !war.IsSettled && IsLatest(war)) PlanBattle(war, attack);
        war.Attacks.push_back(attack);
    }
    war.Now = Seconds();
}

int32_t PracticeWars::Lead(const PracticeFighter& attacker, const PracticeFighter& defender) const {
    const PracticePlayer *from = _game.Squads().PlayerNamed(attacker.Name),
                         *to = _game.Squads().PlayerNamed(defender.Name);
    return from && to ? CenterOf(*from) - CenterOf(*to) : 0;
}

PracticeWarAttack PracticeWars::Reckon(const PracticeFighter& attacker, const PracticeFighter& defender,
                                       int32_t at) const {
    constexpr int32_t percents[] = {31, 54, 72, 86, 95, 100};
    PracticeWarAttack attack{attacker.Name, defender.Name, at, at + lengthOfAttack};
    // A player's mates are better than his enemies, so that his own attacks decide.
    const bool isMate = std::ranges::any_of(_game.State().Players, [&](const auto& known) {
        return _game.Squads().IdOf(known.second->Name) == attacker.Squad;
    });
    const int32_t lead = Lead(attacker, defender);
    attack.Stars = std::clamp(
        (isMate ? 2 + lead / 2 : std::min(lead, 0) / 2) + Chance(attacker.Name + defender.Name, at, 3), 0, 5);
    attack.Percent = percents[attack.Stars];
    TakeLoot(attack);
    return attack;
}

// The checker fights it, so that it can be watched.
void PracticeWars::PlanBattle(const PracticeWar& war, PracticeWarAttack& attack) {
    const PracticePlayer *from = _game.Squads().PlayerNamed(attack.Attacker),
                         *to = _game.Squads().PlayerNamed(attack.Defender);
    if (!from || !to) return;
    const int32_t units = 4 + 8 * attack.Stars;
    const Ref<Raid> raid = _archive.Begin(*from, *to);
    raid->ScannedAt = attack.StartedAt;
    Prepare(*raid, war);
    _archive.PlanShow(*raid, units);
    attack.Raid = raid->Id;
    attack.IsReckoned = true;
}

// What came of the battle takes the place of what was reckoned.
void PracticeWars::TakeFought(const PracticeWar& war, PracticeWarAttack& attack) {
    attack.IsReckoned = false;
    const Ref<Raid> raid = _archive.Load(attack.Raid);
    if (!raid || raid->IsPlan || war.IsSettled) return _archive.Forget(std::exchange(attack.Raid, 0));
    _archive.ConcludeShow(*raid);
    attack.Stars = rules::Int(*raid->Command, "stars", 0);
    attack.Percent = rules::Int(*raid->Command, "damage_percent", 0);
    TakeLoot(attack);
}

// As much as the defender's command center promises for all of his base.
void PracticeWars::TakeLoot(PracticeWarAttack& attack) const {
    const PracticePlayer* defender = _game.Squads().PlayerNamed(attack.Defender);
    const Dictionary* center = defender ? StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(
                                              RaidSide{.World = defender->World}.Number("upgrades", "40100"))
                                        : nullptr;
    const auto loot = [&](const char* key) {
        return DictionaryUtils::GetIntOrDefault(center, key, 0) * attack.Percent / 100;
    };
    attack.Minerals = loot("squad_war_minerals");
    attack.Uranium = loot("squad_war_uranium");
    attack.GoldOre = loot("squad_war_gold_ore");
}

} // namespace orvanta
