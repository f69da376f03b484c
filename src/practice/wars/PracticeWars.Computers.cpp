/*
 * Lets the computer's fighters attack and works out what an attack brings. LetAttack runs when an
 * appointment made by Plan falls due: it picks a target, Reckon gives stars and percent at once,
 * and PlanBattle may hand the same attack to the checker. While IsReckoned is set the numbers are
 * provisional; TakeFought later replaces them by the fought result or lets them stand. Chance
 * comes from names and numbers, so the same war takes the same course when it is reckoned again.
 */
#include "practice/wars/PracticeWars.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"

namespace orvanta {

// How the computer's players attack in a war.

static constexpr int32_t lengthOfAttack = 180;

// Gives a number from 0 to below most, the same for the same seed and round. most must not be 0,
// and as 16 bits are drawn the result stays below 65536 however large most is.
int32_t PracticeWars::Chance(std::string_view seed, int32_t round, int32_t most) {
    return static_cast<int32_t>((Strings::Hash(seed) + uint32_t(round) * 7919U) >> 8 & 0xffff) % most;
}

// Falls between ten minutes after the start and a third of the fighting later. It is the same at
// each call, which lets Plan be called again for one war.
int32_t PracticeWars::HourOfAttack(const std::string& fighter, const PracticeWar& war) {
    return war.Start + 10 * minute + Chance(fighter, war.Id, fighting / 3);
}

// Wars of several squads can share the Id of their round, so the fighter has to be in it as well.
PracticeWar* PracticeWars::WarWith(std::string_view fighter, int32_t id) const {
    for (const Ref<PracticeWar>& war : _game.State().Wars)
        if (war->Id == id && war->Find(fighter)) return war.get();
    return nullptr;
}

// He goes to his equal first, then where most is left to be won, and never twice to one base.
void PracticeWars::LetAttack(const PracticeAppointment& planned) {
    PracticeWar* war = WarWith(planned.Key, planned.Agreed.ToInt());
    if (!war || planned.At > war->End) return; // It was ended ahead of time.
    TakeFought(*war);
    const PracticeFighter& fighter = *war->Find(planned.Key);
    const auto enemies = war->Side(war->EnemyOf(fighter.Squad)), mates = war->Side(fighter.Squad);
    // Both sides stand in the order of their strength.
    const auto isLeftToPlayer = [&](const PracticeFighter* enemy) {
        // The enemy at a place belongs to the mate at the same place. This needs two sides of
        // equal length, as PairingOf makes them.
        return !_game.Squads().IsComputer(mates[std::ranges::find(enemies, enemy) - enemies.begin()]->Name);
    };
    const auto need = [&](const PracticeFighter* enemy) {
        constexpr int32_t percentOfCenterBelow = 10, percentOfCenterAbove = 25;
        if (war->HasMet(fighter.Name, enemy->Name)) return INT32_MAX;
        if (isLeftToPlayer(enemy)) return INT32_MAX - 1;
        const PracticeWarAttack* best = war->BestOn(enemy->Name);
        const int32_t lead = Lead(fighter, *enemy);
        // The lowest need wins. An untouched equal has 0, an untouched base two levels below 20,
        // one level above 25, and an equal already taken to 72 percent has 72. On a tie the
        // stronger enemy is taken, as he stands first.
        return (best ? best->Percent : 0) + (lead > 0 ? lead * percentOfCenterBelow : -lead * percentOfCenterAbove);
    };
    war->Now = INT32_MAX; // They know where their mates are already.
    // Dated by the appointment and not by the clock, so an attack that is caught up on later still
    // lies at its planned time.
    PracticeWarAttack attack = Reckon(*war, fighter, **std::ranges::min_element(enemies, {}, need), planned.At);
    if (!war->IsSettled && IsLatest(*war)) PlanBattle(*war, attack);
    war->Attacks.push_back(attack);
    war->Now = Seconds();
}

int32_t PracticeWars::Lead(const PracticeFighter& attacker, const PracticeFighter& defender) const {
    const PracticePlayer *from = _game.Squads().PlayerNamed(attacker.Name),
                         *to = _game.Squads().PlayerNamed(defender.Name);
    return from && to ? CenterOf(*from) - CenterOf(*to) : 0;
}

PracticeWarAttack PracticeWars::Reckon(const PracticeWar& war, const PracticeFighter& attacker,
                                       const PracticeFighter& defender, int32_t at) const {
    constexpr int32_t percents[] = {31, 54, 72, 86, 95, 100};
    PracticeWarAttack attack{attacker.Name, defender.Name, at, at + lengthOfAttack};
    // A player's mates are better than his enemies, so that his own attacks decide.
    const bool isMate = std::ranges::any_of(_game.State().Players, [&](const auto& known) {
        return _game.Squads().IdOf(known.second->Name) == attacker.Squad;
    });
    const int32_t lead = Lead(attacker, defender);
    // With equal centers a mate gets 2 to 4 stars and an enemy 0 to 2. Three levels behind, the
    // halves round towards zero to -1: a mate gets 1 to 3, an enemy 0 or 1. The clamp also keeps
    // the index within percents.
    attack.Stars = std::clamp(
        (isMate ? 2 + lead / 2 : std::min(lead, 0) / 2) + Chance(attacker.Name + defender.Name, war.Id, 3), 0, 5);
    attack.Percent = percents[attack.Stars];
    TakeLoot(attack);
    return attack;
}

// The checker fights it, so that it can be watched.
void PracticeWars::PlanBattle(const PracticeWar& war, PracticeWarAttack& attack) {
    const PracticePlayer *from = _game.Squads().PlayerNamed(attack.Attacker),
                         *to = _game.Squads().PlayerNamed(attack.Defender);
    // The attack then keeps its reckoned result and has no replay.
    if (!from || !to) return;
    const int32_t units = 4 + 8 * attack.Stars;
    const Ref<Raid> raid = _archive.Begin(*from, *to);
    // Must come before Prepare, whose ShowLoot dates the battle by it.
    raid->ScannedAt = attack.StartedAt;
    Prepare(*raid, war);
    _archive.PlanShow(*raid, units);
    attack.Raid = raid->Id;
    attack.IsReckoned = true;
}

// What came of the battles that the checker has fought takes the place of what was reckoned.
void PracticeWars::TakeFought(PracticeWar& war) {
    // Of and LatestOf hand out wars through here, so their callers find Now at the present.
    war.Now = Seconds();
    for (PracticeWarAttack& attack : war.Attacks) {
        if (!attack.IsReckoned || std::ranges::count(_archive.Waiting(), attack.Raid, &Value::ToInt) > 0) continue;
        attack.IsReckoned = false;
        const Ref<Raid> raid = _archive.Load(attack.Raid);
        // No battle came of it, or the war is already counted: the reckoned numbers stand and the
        // replay is dropped.
        if (!raid || raid->IsPlan || war.IsSettled) {
            _archive.Forget(std::exchange(attack.Raid, 0));
            continue;
        }
        _archive.ConcludeShow(*raid);
        TakeResult(attack, *raid->Command);
    }
}

void PracticeWars::TakeResult(PracticeWarAttack& attack, const Dictionary& battle) const {
    attack.Stars = rules::Int(battle, "stars", 0);
    attack.Percent = rules::Int(battle, "damage_percent", 0);
    TakeLoot(attack);
}

// What a won war pays: twice as much as the base yields at once.
void PracticeWars::TakeLoot(PracticeWarAttack& attack) const {
    const PracticePlayer* defender = _game.Squads().PlayerNamed(attack.Defender);
    const Dictionary* center = defender ? StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(
                                              RaidSide{.World = defender->World}.Number("upgrades", "40100"))
                                        : nullptr;
    const auto loot = [&](const char* key) {
        // Percent must be set before. A center worth 1500 pays 2 * 1500 * 54 / 100 = 1620 at 54
        // percent; dividing last keeps the fraction until the end.
        return 2 * DictionaryUtils::GetIntOrDefault(center, key, 0) * attack.Percent / 100;
    };
    attack.Minerals = loot("squad_war_minerals");
    attack.Uranium = loot("squad_war_uranium");
    attack.GoldOre = loot("squad_war_gold_ore");
}

} // namespace orvanta
