/*
 * Works out how a war stands from Fighters and Attacks, anew at each call, with nothing stored in
 * between. Stars, damage and bases taken go through BestOn, which passes over attacks that end
 * after Now, so Now has to be set before asking; its default of INT32_MAX lets all of them count.
 * AttacksBy and HasMet do not look at Now: an attack under way counts there already.
 */
#include "practice/wars/PracticeWar.h"

namespace orvanta {

const PracticeFighter* PracticeWar::Find(std::string_view player) const {
    const auto found = std::ranges::find(Fighters, player, &PracticeFighter::Name);
    return found == Fighters.end() ? nullptr : &*found;
}

std::vector<const PracticeFighter*> PracticeWar::Side(int32_t squad) const {
    std::vector<const PracticeFighter*> side;
    for (const PracticeFighter& fighter : Fighters)
        if (fighter.Squad == squad) side.push_back(&fighter);
    return side;
}

const PracticeWarAttack* PracticeWar::BestOn(std::string_view defender) const {
    const PracticeWarAttack* best = nullptr;
    for (const PracticeWarAttack& attack : Attacks) {
        if (attack.Defender != defender || attack.EndedAt > Now) continue;
        // Stars come first and percent breaks a tie: 3 stars with 75 percent beat 2 with 90. Of
        // two equal attacks the earlier in the list stays.
        if (!best || std::pair(attack.Stars, attack.Percent) > std::pair(best->Stars, best->Percent)) best = &attack;
    }
    return best;
}

int32_t PracticeWar::AttacksBy(std::string_view player) const {
    return static_cast<int32_t>(std::ranges::count(Attacks, player, &PracticeWarAttack::Attacker));
}

bool PracticeWar::HasMet(std::string_view attacker, std::string_view defender) const {
    return std::ranges::any_of(Attacks, [&](const PracticeWarAttack& attack) {
        return attack.Attacker == attacker && attack.Defender == defender;
    });
}

// Rounds up: 1 percent of 250 hit points is (250 + 99) / 100 = 3.
int32_t PracticeWar::DamageTo(const PracticeFighter& defender) const {
    const PracticeWarAttack* best = BestOn(defender.Name);
    // The war's map rounds the share down again.
    return best ? static_cast<int32_t>((int64_t{defender.Health} * best->Percent + 99) / 100) : 0;
}

int32_t PracticeWar::DamageToSquad(int32_t squad) const {
    int32_t damage = 0;
    for (const PracticeFighter* fighter : Side(squad)) damage += DamageTo(*fighter);
    return damage;
}

std::strong_ordering PracticeWar::ResultOf(int32_t squad) const {
    const int32_t enemy = EnemyOf(squad);
    if (IsOlder) return StarsOf(squad) <=> StarsOf(enemy);
    // The damage is crossed: a squad is ranked by what its enemy has suffered.
    return std::pair(StarsOf(squad), DamageToSquad(enemy)) <=> std::pair(StarsOf(enemy), DamageToSquad(squad));
}

int32_t PracticeWar::StarsOf(int32_t squad) const {
    int32_t stars = 0;
    for (const PracticeFighter& fighter : Fighters) {
        const PracticeWarAttack* best = fighter.Squad == squad ? nullptr : BestOn(fighter.Name);
        if (best) stars += best->Stars;
    }
    return stars;
}

int32_t PracticeWar::BasesTakenBy(int32_t squad) const {
    return static_cast<int32_t>(std::ranges::count_if(Side(EnemyOf(squad)), [this](const PracticeFighter* fighter) {
        const PracticeWarAttack* best = BestOn(fighter->Name);
        return best && best->Stars > 0;
    }));
}

} // namespace orvanta
