/*
 * Runs the older kind of war, in which a squad asks for an enemy and is matched when a search
 * period ends. Search notes the squad in Searches and on the agenda, the appointment leads to
 * Match, and BeginOlder declares the war, copies the war bases, keeps the war and plans it.
 * LatestOf finds a squad's newest war and brings its fought battles up to date. RecordOf and
 * AddOlderWar turn that war into what clients read.
 */
#include "practice/wars/PracticeWars.h"

#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "practice/PracticeAgenda.h"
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

static int32_t SearchPeriod() {
    constexpr int32_t usual = 600;
    return ConfigConstants::squadwar_search_period > 0 ? ConfigConstants::squadwar_search_period : usual;
}

// Periods are counted from second 0 of the clock, so squads that wait are matched at the same
// moments. With a period of 600, second 1500 gives 1200.
int32_t PracticeWars::LastMatching() const {
    return Seconds() - Seconds() % SearchPeriod();
}

// Maps a squad's id to the second its search began. The entry is what makes StateOf say searching;
// the appointment on the agenda merely brings the next try.
Dictionary& PracticeWars::Searches() const {
    Dictionary& kept = *_game.State().Kept;
    kept.Add("war_searches", New<Dictionary>());
    return *kept["war_searches"].AsDictionary();
}

void PracticeWars::Search(int32_t squad) {
    const SquadWarState state = StateOf(squad);
    // A squad that is already searching or in a running war is left alone; one that looks at its
    // last results may search again.
    if (state != SquadWarState::none && state != SquadWarState::results) return;
    Searches().Set(std::to_string(squad), Seconds());
    // Asked for at second 1500 with a period of 600, the first try comes at 1800.
    _game.Agenda().Add(LastMatching() + SearchPeriod(), searchName, std::to_string(squad), squad);
}

void PracticeWars::Stop(int32_t squad) {
    // A search is called off in both places, or the appointment would still start a war.
    if (Searches().Remove(std::to_string(squad))) return _game.Agenda().Remove(searchName, std::to_string(squad));
    PracticeWar* war = LatestOf(squad);
    if (!war) return;
    // Otherwise the war ends now. Start is pulled along so that it does not lie behind End, and
    // Plan notes the new end. Attacks planned for later are dropped by LetAttack, which compares
    // them with End.
    war->End = std::min(war->End, Seconds());
    war->Start = std::min(war->Start, war->End);
    Plan(*war);
}

// The first war may have begun with the situation.
PracticeWar* PracticeWars::LatestOf(int32_t squad) {
    if (squad == 0 || !_game.Squads().Find(squad)) return nullptr;
    const int32_t behind = SecondsBehindBegin();
    // The mark first_war is added just once, so the situation's war does not begin again at the
    // next call. In older wars it is no more than this mark; Present keeps a second under the same
    // key.
    if (behind != 0 && _game.State().Kept->Add("first_war", 1)) BeginOlder(squad, Seconds() - behind);
    const std::vector<Ref<PracticeWar>>& wars = _game.State().Wars;
    // New wars are put at the back, so the search from behind meets the latest first.
    const auto found = std::ranges::find_if(wars.rbegin(), wars.rend(),
                                            [&](const Ref<PracticeWar>& war) { return war->Concerns(squad); });
    if (found == wars.rend()) return nullptr;
    TakeFought(**found);
    return found->get();
}

// Without an enemy it goes on waiting. While the game rests, nobody new comes.
void PracticeWars::Match(int32_t squad) {
    // The search ends when the squad is gone or has got its war. BeginOlder needs a squad that
    // exists, hence the order of the two tests.
    if (!_game.Squads().Find(squad) || BeginOlder(squad, LastMatching())) {
        Searches().Remove(std::to_string(squad));
        return;
    }
    // The later of both seconds is taken, so the next try lies ahead of either. From 1850 with a
    // period of 600 it is 2400.
    const int32_t next = std::max(Seconds(), _game.Agenda().PresentSecond());
    _game.Agenda().Add(next - next % SearchPeriod() + SearchPeriod(), searchName, std::to_string(squad), squad);
}

bool PracticeWars::BeginOlder(int32_t squad, int32_t begin) {
    constexpr size_t mostKept = 20;
    std::vector<Ref<PracticeWar>>& wars = _game.State().Wars;
    // Ids run on from the last war kept, beginning with 1.
    const Ref<PracticeWar> war = Declare(squad, Round::From(wars.empty() ? 1 : wars.back()->Id + 1, begin));
    // So far nothing has been stored, and Match can simply try again.
    if (war->Enemy == 0) return false;
    for (const PracticeFighter& fighter : war->Fighters) OpenWarBase(fighter);
    // The oldest war makes room, so no more than 20 are kept.
    if (wars.size() >= mostKept) wars.erase(wars.begin());
    wars.push_back(war);
    Plan(*war);
    return true;
}

// A fighter's client does the same when it hears of the war.
void PracticeWars::OpenWarBase(const PracticeFighter& fighter) const {
    PracticePlayer* player = _game.State().Named(fighter.Name);
    if (!player) return;
    // A deep copy, so that what is built at home later does not change the war base. WorldOf reads
    // it back from map_sw.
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
    // The record is written before the attacks are walked, so what is found there has to be set in
    // it directly.
    const Ref<Dictionary> record = WriteFields(member);
    for (const PracticeWarAttack& attack : war.Attacks) {
        const bool isOver = Seconds() >= attack.EndedAt;
        if (attack.Defender == fighter.Name && !isOver) {
            record->Set("attacker_uid", attack.Attacker);
            record->Set("attack_locked_till", attack.EndedAt);
        }
        if (attack.Attacker != fighter.Name) continue;
        // An attack under way raises the count but tells no result yet. The count also numbers the
        // fields: the second attack fills opponent_2_stars and its like once it is over.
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
        // INT32_MAX as the start lets in members who have just joined. The health stays 0, as
        // RecordOf does not tell it.
        for (const PracticePlayer* player : FightersOf(squad, INT32_MAX))
            next->Fighters.push_back({player->Name, squad.Id});
        war = next.get();
    }
    if (!war) return;
    const auto ours = New<List>(), theirs = New<List>();
    int32_t place = 0;
    for (const PracticeFighter& fighter : war->Fighters) {
        const Ref<Dictionary> record = RecordOf(*war, fighter);
        // The places run on across both sides. Declare lists the declaring squad first, so with
        // five on a side it has 0 to 4 and its enemy 5 to 9.
        record->Set("sort_id", place++);
        (fighter.Squad == squad.Id ? ours : theirs)->Add(record);
    }
    details.Set("squad_war_id", war->Id);
    // Counts down to the start while the war is prepared, and to the end from then on.
    details.Set("squad_war_cooldown", Seconds() < war->Start ? war->Start : war->End);
    details.Set("squad_war", ours);
    details.Set("squad_war_enemy", theirs);
    if (const PracticeSquad* enemy = _game.Squads().Find(war->EnemyOf(squad.Id)))
        details.Set("enemy_squad", _game.Squads().DetailsOf(*enemy));
}

} // namespace orvanta
