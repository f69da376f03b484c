#include "practice/wars/PracticeWars.h"

#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"
#include "sync/records/SquadWarMember.h"

namespace orvanta {

// The older wars. Every period the server looks for enemies for the squads that wait.

bool PracticeWars::AreOlder() {
    return ConfigConstants::squad_war_version != 2;
}

int32_t PracticeWars::LastMatching() const {
    constexpr int32_t usual = 600;
    const int32_t period =
        ConfigConstants::squadwar_search_period > 0 ? ConfigConstants::squadwar_search_period : usual;
    return Seconds() - Seconds() % period;
}

Dictionary& PracticeWars::Searches() const {
    Dictionary& kept = *_game.State().Kept;
    kept.Add("war_searches", New<Dictionary>());
    return *kept["war_searches"].AsDictionary();
}

void PracticeWars::Search(int32_t squad) {
    const SquadWarState state = StateOf(squad);
    if (state == SquadWarState::none || state == SquadWarState::results)
        Searches().Set(std::to_string(squad), Seconds());
}

void PracticeWars::Stop(int32_t squad) {
    if (Searches().Remove(std::to_string(squad))) return;
    PracticeWar* war = LatestOf(squad);
    if (!war) return;
    war->End = std::min(war->End, Seconds());
    war->Start = std::min(war->Start, war->End);
}

std::set<int32_t> PracticeWars::Concerned() {
    std::set<int32_t> squads;
    for (const Ref<PracticeWar>& war : _game.State().Wars) squads.insert({war->Squad, war->Enemy});
    for (const auto& [squad, since] : Searches()) squads.insert(rules::Int(Value(squad)));
    squads.erase(0);
    return squads;
}

PracticeWar* PracticeWars::LatestOf(int32_t squad) {
    if (squad == 0 || !_game.Squads().Find(squad)) return nullptr;
    Match(squad);
    const std::vector<Ref<PracticeWar>>& wars = _game.State().Wars;
    const auto found = std::ranges::find_if(wars.rbegin(), wars.rend(),
                                            [&](const Ref<PracticeWar>& war) { return war->Concerns(squad); });
    if (found == wars.rend()) return nullptr;
    LetComputersAttack(**found);
    return found->get();
}

// The first war may have begun with the situation.
void PracticeWars::Match(int32_t squad) {
    constexpr size_t mostKept = 20;
    Dictionary& searches = Searches();
    std::vector<Ref<PracticeWar>>& wars = _game.State().Wars;
    int32_t begin = LastMatching();
    if (const int32_t behind = SecondsBehindBegin(); behind != 0 && _game.State().Kept->Add("first_war", 1)) {
        begin = Seconds() - behind;
    } else {
        const Value* since = searches.Find(std::to_string(squad));
        if (!since || since->ToInt() >= begin) return;
    }
    const Ref<PracticeWar> war = Declare(squad, Round::From(wars.empty() ? 1 : wars.back()->Id + 1, begin));
    if (war->Enemy == 0) return; // It goes on waiting.
    searches.Remove(std::to_string(squad));
    for (const PracticeFighter& fighter : war->Fighters) OpenWarBase(fighter);
    if (wars.size() >= mostKept) wars.erase(wars.begin());
    wars.push_back(war);
}

// A fighter's client does the same when it hears of the war.
void PracticeWars::OpenWarBase(const PracticeFighter& fighter) const {
    PracticePlayer* player = _game.State().Named(fighter.Name);
    if (!player) return;
    const Value map = (*player->World)["map"].DeepCopy();
    StaticDependenciesHolder::LibModel->MangleSquadWarMap(map.AsDictionary());
    if (Dictionary* center = (*map.AsDictionary())["1"].AsDictionary()) center->Set("squad_id", fighter.Squad);
    player->World->Set("map_sw", map);
}

// ---- What clients are told

Ref<Dictionary> PracticeWars::RecordOf(const PracticeWar& war, const PracticeFighter& fighter) const {
    SquadWarMember member;
    member.name = fighter.Name;
    member.squad_id = fighter.Squad;
    member.enemy_squad_id = war.EnemyOf(fighter.Squad);
    if (const PracticeWarAttack* best = war.BestOn(fighter.Name)) member.defence_status = best->Stars;
    if (const PracticePlayer* player = _game.Squads().PlayerNamed(fighter.Name)) {
        const RaidSide side{.World = player->World};
        member.uid = player->Uid;
        member.fame = side.Fame();
        member.level = side.Level();
        member.cc_level = side.CenterLevel();
    }
    PracticeSquad* squad = _game.Squads().Find(fighter.Squad);
    if (const PracticeMember* known = squad ? squad->Find(fighter.Name) : nullptr) {
        member.in_squad = true;
        member.type = static_cast<int32_t>(known->Role);
    }
    const Ref<Dictionary> record = WriteFields(member);
    for (const PracticeWarAttack& attack : war.Attacks) {
        const bool isOver = Seconds() >= attack.EndedAt;
        if (attack.Defender == fighter.Name && !isOver) {
            record->Set("attacker_uid", attack.Attacker);
            record->Set("attack_locked_till", attack.EndedAt);
        }
        if (attack.Attacker != fighter.Name) continue;
        record->Set("attacks_count", ++member.attacks_count);
        if (!isOver) continue;
        const Dictionary* raid = _archive.SummaryWith("id", attack.Raid);
        for (const auto& [key, value] : {std::pair("uid", Value(attack.Defender)),
                                         {"ident", Value(raid ? rules::TextIn(*raid, "ident") : "")},
                                         {"replay_created_at", Value(attack.EndedAt)},
                                         {"stars", Value(attack.Stars)},
                                         {"dmg_percent", Value(attack.Percent)},
                                         {"minerals", Value(attack.Minerals)},
                                         {"uranium", Value(attack.Uranium)},
                                         {"gold_ore", Value(attack.GoldOre)}})
            record->Set(Format("opponent_{0}_{1}", member.attacks_count, key), value);
    }
    return record;
}

void PracticeWars::AddOlderWar(const PracticeSquad& squad, Dictionary& details) {
    const PracticeWar* war = LatestOf(squad.Id);
    Ref<PracticeWar> next; // While the squad waits for an enemy, its own fighters are known.
    if (StateOf(squad.Id) == SquadWarState::searching) {
        next = New<PracticeWar>();
        for (const PracticePlayer* player : FightersOf(squad, INT32_MAX))
            next->Fighters.push_back({player->Name, squad.Id});
        war = next.get();
    }
    if (!war) return;
    const auto ours = New<List>(), theirs = New<List>();
    int32_t place = 0;
    for (const PracticeFighter& fighter : war->Fighters) {
        const Ref<Dictionary> record = RecordOf(*war, fighter);
        record->Set("sort_id", place++);
        (fighter.Squad == squad.Id ? ours : theirs)->Add(record);
    }
    details.Set("squad_war_id", war->Id);
    details.Set("squad_war_cooldown", Seconds() < war->Start ? war->Start : war->End);
    details.Set("squad_war", ours);
    details.Set("squad_war_enemy", theirs);
    if (const PracticeSquad* enemy = _game.Squads().Find(war->EnemyOf(squad.Id)))
        details.Set("enemy_squad", _game.Squads().DetailsOf(*enemy));
}

} // namespace orvanta
