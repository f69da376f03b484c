/*
 * Runs the wars between squads: the clock of rounds, the choice of enemies, the war bases, the
 * battles of players and the settling. The constructor ties the steps to the agenda: BeginRound
 * plans the stages and the next round, EnterStage has Of declare wars, Plan notes the computer's
 * attacks and the end, and End counts the war. A player's battle passes through TargetOf and
 * Begin, then Finish or Forget. They share the wars in the game's State, and IsSettled divides
 * their lives: before it results may change, after it the outcome stands.
 */
#include "practice/wars/PracticeWars.h"

#include "battle/objects/ObjectStates.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/squadwar/SquadWarExperience.h"
#include "model/modifiers/BattleModifier.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

using namespace rules;

PracticeWars::PracticeWars(PracticeGame& game) : _game(game), _archive(game) {
    // Agreed carries the number of the round or war, or the squad that searches. Attacks and ends
    // also have a key, the fighter's name or the squad's id, since one number can belong to
    // several wars.
    PracticeAgenda& agenda = game.Agenda();
    agenda.On(roundName, [this](const PracticeAppointment& round) { BeginRound(round.Agreed.ToInt()); });
    agenda.On(stageName, [this](const PracticeAppointment& stage) { EnterStage(stage.Agreed.ToInt()); });
    agenda.On(attackName, std::bind_front(&PracticeWars::LetAttack, this));
    agenda.On(endName, std::bind_front(&PracticeWars::End, this));
    agenda.On(searchName, [this](const PracticeAppointment& search) { Match(search.Agreed.ToInt()); });
}

int32_t PracticeWars::Seconds() const {
    return static_cast<int32_t>(_game.NowMilliseconds() / 1000);
}

// ---- The clock

int32_t PracticeWars::SecondsBehindBegin() const {
    // How far into a war the situation begins: ten minutes after the fights for truce, an hour
    // into them for active, half an hour before them for preparing. 0 means that no war is under
    // way.
    const Value* phase = FindPath(&_game.Played().Recipe(), {"squad", "at_war"});
    const std::string begun = phase ? phase->ToText() : "";
    return begun == "truce"       ? preparation + fighting + 10 * minute
           : begun == "active"    ? preparation + hour
           : begun == "preparing" ? preparation - 30 * minute
                                  : 0;
}

PracticeWars::Round PracticeWars::Round::From(int32_t id, int32_t prepare) {
    return {id, prepare, prepare + preparation, prepare + preparation + fighting};
}

// The first war is prepared when a player first belongs to a squad. Some situations begin in the second one.
PracticeWars::Round PracticeWars::Present() {
    // Older wars know no rounds, so the empty round with its Id is what callers get.
    if (AreOlder()) return {};
    Dictionary& kept = *_game.State().Kept;
    const auto isInSquad = [this](const auto& known) { return _game.Squads().Of(known.second->Name) != nullptr; };
    if (!kept.Contains("first_war")) {
        if (!std::ranges::any_of(_game.State().Players, isInSquad)) return {};
        const int32_t behind = SecondsBehindBegin();
        // Shifting the first round back by a whole round and behind puts the present into round 2:
        // (behind + wholeRound) / wholeRound + 1, as long as behind is shorter than a round. This
        // is written once, and the later rounds are reckoned from it.
        kept.Set("first_war", behind == 0 ? Seconds() : Seconds() - behind - wholeRound);
        _game.Agenda().Add(RoundNumbered(1).Prepare, roundName, "", 1);
    }
    return RoundNumbered(NumberAt(Seconds()));
}

// Rounds count from 1: the second of first_war is in round 1, the one wholeRound later in round 2.
// RoundNumbered goes the other way, and the two must agree.
int32_t PracticeWars::NumberAt(int32_t second) const {
    return (second - Int(*_game.State().Kept, "first_war", 0)) / wholeRound + 1;
}

PracticeWars::Round PracticeWars::RoundNumbered(int32_t id) const {
    return Round::From(id, Int(*_game.State().Kept, "first_war", 0) + (id - 1) * wholeRound);
}

// ---- What happens by the agenda

void PracticeWars::BeginRound(int32_t id) {
    constexpr int32_t roundsKept = 3;
    if (id > 1) LearnAmongThemselves(id - 1);
    // In round 5 the wars of round 2 and before go. One with an open attack stays, because Finish
    // must still find it to pay what was looted late; one that is not settled stays for End.
    std::erase_if(_game.State().Wars, [&](const Ref<PracticeWar>& war) {
        const bool isTold = std::ranges::none_of(war->Attacks, &PracticeWarAttack::IsOpen);
        return war->Id <= id - roundsKept && (war->Enemy == 0 || (war->IsSettled && isTold));
    });
    const Round round = RoundNumbered(id);
    // The stage at timeToGrow is there because EnemyFor turns small squads away until then. The
    // last appointment calls BeginRound again, which keeps the rounds going.
    for (const int32_t at : {round.Prepare, round.Prepare + timeToGrow, round.Start, round.End})
        _game.Agenda().Add(at, stageName, "", id);
    _game.Agenda().Add(round.Prepare + wholeRound, roundName, "", id + 1);
}

// Whoever has found no enemy yet looks for one again.
void PracticeWars::EnterStage(int32_t round) {
    if (!AreOlder())
        for (const int32_t squad : SquadsOfPlayers()) Of(squad, round);
    if (OnStage) OnStage();
}

void PracticeWars::Plan(const PracticeWar& war) {
    PracticeAgenda& agenda = _game.Agenda();
    // Nothing is planned without an enemy; Of calls again when it has looked for one.
    if (war.Enemy == 0) return;
    for (const PracticeFighter& fighter : war.Fighters) {
        if (!_game.Squads().IsComputer(fighter.Name)) continue;
        const int32_t first = HourOfAttack(fighter.Name, war);
        // Attacks already made are left out, so planning again adds what remains. The second one
        // comes half the fighting after the first.
        for (int32_t number = war.AttacksBy(fighter.Name); number < 2; ++number)
            agenda.Add(first + number * fighting / 2, attackName, fighter.Name, war.Id);
    }
    // The newer wars wait for Counting after the fights. An end that has gone by is put at the
    // present, so that a war cut short or caught up on is still settled.
    const int32_t end = std::max(war.End + (war.IsOlder ? 0 : Counting), Seconds());
    agenda.Add(end, endName, std::to_string(war.Squad), war.Id);
    agenda.Add(Seconds(), stageName, "", war.Id); // Both squads hear of it.
}

SquadWarState PracticeWars::StateOf(int32_t squad) {
    const PracticeWar* war = Now(squad);
    // A search outranks the results of the last war, which the squad may still have.
    if (AreOlder() && Searches().Contains(std::to_string(squad))) return SquadWarState::searching;
    if (!war || war->Enemy == 0) return SquadWarState::none;
    return Seconds() < war->Start ? SquadWarState::preparing
           : Seconds() < war->End ? SquadWarState::active
                                  : SquadWarState::results;
}

// Grows as the war goes on: one for the preparation, one more at the start and at the end, and one
// for each pair that has met. During the fights with three such pairs it is 2 + 3 = 5.
int32_t PracticeWars::EventsOf(int32_t squad) {
    const PracticeWar* war = Now(squad);
    if (!war || war->Enemy == 0) return 0;
    std::set<std::pair<std::string_view, std::string_view>> battles;
    for (const PracticeWarAttack& attack : war->Attacks) battles.emplace(attack.Attacker, attack.Defender);
    const int32_t stages = 1 + (Seconds() >= war->Start) + (Seconds() >= war->End);
    return stages + static_cast<int32_t>(battles.size());
}

std::set<int32_t> PracticeWars::SquadsOfPlayers() {
    std::set<int32_t> squads;
    for (const auto& [uid, player] : _game.State().Players) squads.insert(_game.Squads().IdOf(player->Name));
    // 0 is what a player without a squad has.
    squads.erase(0);
    return squads;
}

void PracticeWars::Resume() {
    PracticeAgenda& agenda = _game.Agenda();
    if (AreOlder()) {
        // A copy is walked, because Match removes searches that have ended.
        const Ref<Dictionary> searches = Searches().Copy();
        for (const auto& [squad, since] : *searches)
            if (!agenda.Find(searchName, squad)) Match(Int(Value(squad)));
    } else if (_game.State().Kept->Contains("first_war") && !agenda.Find(roundName, "")) {
        // Without this appointment no further round would begin. Set to the present, BeginRound
        // takes the rounds up where the clock stands.
        agenda.Add(Seconds(), roundName, "", Present().Id);
    }
    for (const Ref<PracticeWar>& war : std::vector(_game.State().Wars)) {
        // The key names just the squad, so the war's number must match too, or the end of another
        // war would pass for this one.
        const auto isItsEnd = [&](const PracticeAppointment& one) {
            return one.Name == endName && one.Key == std::to_string(war->Squad) && one.Agreed.ToInt() == war->Id;
        };
        // Former games have noted half of what a victory pays. What has been paid stays noted.
        for (PracticeWarAttack& attack : war->Attacks)
            if (!war->IsSettled && _game.Squads().PlayerNamed(attack.Defender)) TakeLoot(attack);
        if (war->Enemy != 0 && !war->IsSettled && std::ranges::none_of(_game.State().Agenda, isItsEnd)) Plan(*war);
    }
}

// ---- Who fights whom

PracticeWar* PracticeWars::Of(int32_t squad, int32_t round) {
    // Rounds still to come have no war, and asking for one must not declare it.
    if (squad == 0 || round < 1 || (!AreOlder() && round > Present().Id)) return nullptr;
    std::vector<Ref<PracticeWar>>& wars = _game.State().Wars;
    const auto found = std::ranges::find_if(
        wars, [&](const Ref<PracticeWar>& war) { return war->Id == round && war->Concerns(squad); });
    Ref<PracticeWar> war = found == wars.end() ? nullptr : *found;
    // A war that has its enemy is left as it is. One without looks again at each call until its
    // start.
    const bool mayMeet =
        !AreOlder() && _game.Squads().Find(squad) && (!war || (war->Enemy == 0 && Seconds() <= war->Start));
    if (mayMeet) {
        const Ref<PracticeWar> declared = Declare(squad, RoundNumbered(round));
        if (!war) war = wars.emplace_back(declared);
        // The war itself stays the same object and takes over the new enemy and fighters. Pointers
        // to its former fighters are void after this.
        war->Enemy = declared->Enemy; // The squad may have grown.
        war->Fighters = declared->Fighters;
        Plan(*war);
    }
    if (!war) return nullptr;
    TakeFought(*war);
    return war.get();
}

int32_t PracticeWars::CenterOf(const PracticePlayer& player) {
    return RaidSide{.World = player.World}.CenterLevel();
}

// Players come before the computer's, then the strongest. Who joins during the fights waits for the next war.
std::vector<const PracticePlayer*> PracticeWars::ReadyIn(const PracticeSquad& squad, int32_t start) const {
    std::vector<const PracticePlayer*> ready;
    for (const PracticeMember& member : squad.Members) {
        const PracticePlayer* player = _game.Squads().PlayerNamed(member.Name);
        // Since is compared with start strictly: who joins in the very second of the start is too
        // late.
        const bool isReady = member.InWars && member.Role != SquadMemberRole::apprentice && member.Since < start;
        if (player && isReady) ready.push_back(player);
    }
    // false sorts before true and the center is negated, which puts players first and higher
    // centers before lower. Equals keep the order of the squad's list.
    std::ranges::stable_sort(ready, {}, [this](const PracticePlayer* player) {
        return std::pair(_game.Squads().IsComputer(player->Name), -CenterOf(*player));
    });
    return ready;
}

std::vector<const PracticePlayer*> PracticeWars::FightersOf(const PracticeSquad& squad, int32_t start) const {
    std::vector<const PracticePlayer*> fighters = ReadyIn(squad, start);
    if (std::ssize(fighters) > ConfigConstants::squad_war_members_limit)
        fighters.resize(ConfigConstants::squad_war_members_limit);
    return fighters;
}

// Each fighter meets somebody who is about as strong, so that everybody has a base that he can take.
PracticeWars::Pairing PracticeWars::PairingOf(std::span<const PracticePlayer* const> ours,
                                              std::vector<const PracticePlayer*> theirs) const {
    constexpr int32_t missing = 12;
    Pairing match;
    for (const PracticePlayer* fighter : ours) {
        // A player counts as -1 away and so is chosen before any of the computer's, however far
        // apart the centers are. The max turns this back into a distance of 0.
        const auto away = [&](const PracticePlayer* other) {
            return _game.Squads().IsComputer(other->Name) ? std::abs(CenterOf(*fighter) - CenterOf(*other)) : -1;
        };
        const auto equal = std::ranges::min_element(theirs, {}, away);
        // Centers 8, 6 and 5 against 7 and 6 give 1 + 0 + 12 = 13. The third finds nobody, adds
        // missing and does not fight.
        match.Distance += equal == theirs.end() ? missing : std::max(away(*equal), 0);
        if (equal == theirs.end()) continue;
        match.Ours.push_back(fighter);
        match.Theirs.push_back(*equal);
        // An opponent is used up once he is paired. This is why theirs comes by value.
        theirs.erase(equal);
    }
    // Who was paired with whom is not kept. LetAttack compares the sides by place, so both are put
    // in order of strength, and both have the same length.
    for (auto* side : {&match.Ours, &match.Theirs})
        std::ranges::stable_sort(*side, std::greater(), [](const auto* player) { return CenterOf(*player); });
    return match;
}

// A small squad may still grow when the preparation has just begun.
PracticeWars::Pairing PracticeWars::EnemyFor(const PracticeSquad& squad, const Round& round) {
    constexpr size_t fewest = 2;
    const auto ours = FightersOf(squad, round.Start);
    Pairing best;
    const bool isSmall = std::ssize(ours) < ConfigConstants::squad_war_members_limit;
    // The empty pairing has Enemy 0, which leaves the war open for another look at a later stage.
    // Older wars do not wait, as their squads have asked for an enemy.
    if (isSmall && !AreOlder() && Seconds() < round.Prepare + timeToGrow) return best;
    for (const Ref<PracticeSquad>& other : _game.Squads().All()) {
        const auto isTaken = [&](const Ref<PracticeWar>& war) {
            // Two wars clash when their times overlap; one that ends in the second this one is
            // prepared does not.
            return war->Concerns(other->Id) && war->Prepare < round.End && round.Prepare < war->End;
        };
        if (other.get() == &squad || std::ranges::any_of(_game.State().Wars, isTaken)) continue;
        // The other squad offers whoever is ready, not just its first fighters, so that closer
        // equals can be found. Its number is bounded by ours anyway.
        Pairing match = PairingOf(ours, ReadyIn(*other, round.Start));
        match.Enemy = other->Id;
        const bool isBetter = best.Enemy == 0 || match.Distance < best.Distance;
        // It takes two pairs at least. On equal distance the squad found first stays.
        if (match.Ours.size() >= fewest && isBetter) best = std::move(match);
    }
    return best;
}

// Adds the hit points that can be destroyed for damage. Walls, bombs, what cannot be destroyed and
// codes without an item add nothing. The sum becomes the fighter's Health, of which DamageTo takes
// its share.
static int32_t HealthOf(const Dictionary& map) {
    int32_t health = 0;
    for (const auto& [id, object] : map) {
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(
            DictionaryUtils::GetIntOrDefault(object.AsDictionary(), "code", 0));
        if (!item) continue;
        const Value& classes = (*item)["classes"];
        if (!BattleModifier::CanNotBeDestroyed(classes) && !Lists(classes, ObjectClasses::Wall) &&
            !Lists(classes, ObjectClasses::Bomb))
            health += Int(*item, "Hitpoints", 0);
    }
    return health;
}

// Builds the war without keeping it: Of and BeginOlder decide whether it goes into the list. The
// squad must exist, as it is looked up without a test.
Ref<PracticeWar> PracticeWars::Declare(int32_t squad, const Round& round) {
    const auto war = New<PracticeWar>();
    war->IsOlder = AreOlder();
    war->Id = round.Id;
    war->Prepare = round.Prepare;
    war->Start = round.Start;
    war->End = round.End;
    war->Squad = squad;
    Pairing match = EnemyFor(*_game.Squads().Find(squad), round);
    war->Enemy = match.Enemy;
    // Without an enemy the squad's own fighters are still listed. The other side is empty then, so
    // no fighter gets squad 0.
    if (war->Enemy == 0) match.Ours = FightersOf(*_game.Squads().Find(squad), round.Start);
    for (const auto& [fighters, side] : {std::pair(&match.Ours, squad), std::pair(&match.Theirs, war->Enemy)}) {
        for (const PracticePlayer* player : *fighters)
            war->Fighters.push_back({player->Name, side, HealthOf(*(*player->World)["map"].AsDictionary())});
    }
    return war;
}

// ---- What squads learn

static int32_t ExperienceOf(const PracticeWar& war, int32_t squad) {
    const bool hasWon = war.ResultOf(squad) > 0;
    const int32_t stars = war.StarsOf(squad);
    if (!war.IsOlder) {
        const Dictionary* rewards = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigSquadWarV2();
        return stars + (hasWon ? DictionaryUtils::GetIntOrDefault(rewards, "SquadExp", 0) : 0);
    }
    // The stars that could be won at most are counted by the bases of the other side, so a small
    // war is measured by its own size.
    const auto bases = static_cast<int32_t>(war.Side(war.EnemyOf(squad)).size());
    return SquadWarExperience::Of(hasWon, stars, bases * SquadInfo::MAX_STARS_PER_BATTLE, war.BasesTakenBy(squad))
        .Total();
}

bool PracticeWars::AreResultsReady(const PracticeWar& war, int32_t now) {
    return now >= war.End + (war.IsOlder ? 0 : Counting) &&
           std::ranges::none_of(war.Attacks, &PracticeWarAttack::IsReckoned);
}

bool PracticeWars::IsLatest(const PracticeWar& war) const {
    // Rounds are compared by the agenda's present second, so a war that is caught up on after its
    // round has passed is not the latest.
    return war.IsOlder || war.Id == NumberAt(_game.Agenda().PresentSecond());
}

// The checker may still fight battles of the latest war. Of others it is known how they would have ended. A player who
// attacks right now has his time; one who has left in the middle of his attack keeps nobody waiting.
void PracticeWars::End(const PracticeAppointment& end) {
    const auto found = std::ranges::find_if(_game.State().Wars, [&](const Ref<PracticeWar>& one) {
        return one->Id == end.Agreed.ToInt() && std::to_string(one->Squad) == end.Key;
    });
    if (found == _game.State().Wars.end() || (*found)->IsSettled) return;
    PracticeWar* war = found->get();
    TakeFought(*war);
    // Putting the end off to EndedAt lets this test pass the next time, since EndedAt is no longer
    // later than At. The player therefore delays the war by one attack at most.
    for (const PracticeWarAttack& attack : war->Attacks)
        if (attack.IsOpen && attack.EndedAt > end.At)
            return _game.Agenda().Add(attack.EndedAt, endName, end.Key, end.Agreed);
    for (PracticeWarAttack& attack : war->Attacks) {
        if (!attack.IsReckoned) continue;
        // Asks again five seconds later, until TakeFought has cleared the mark.
        if (IsLatest(*war)) return _game.Agenda().Add(_game.Agenda().PresentSecond() + 5, endName, end.Key, end.Agreed);
        attack.IsReckoned = false;
        _archive.Forget(std::exchange(attack.Raid, 0));
    }
    // Must come before the experience is reckoned, since stars and damage from saved battles
    // decide the war too.
    for (PracticeWarAttack& attack : war->Attacks)
        if (attack.IsOpen) TakeSaved(attack);
    // From here on Finish, Forget and TakeFought leave the stars alone, and a second end for this
    // war returns at the top. Learning therefore happens once.
    war->IsSettled = true;
    for (const int32_t side : {war->Squad, war->Enemy})
        if (PracticeSquad* squad = _game.Squads().Find(side)) PracticeSquads::Learn(*squad, ExperienceOf(*war, side));
    if (OnLoot) OnLoot(*war, war->Attacks);
}

// Nobody would see the wars between other squads, so they are not fought.
void PracticeWars::LearnAmongThemselves(int32_t round) {
    constexpr int32_t most = 50;
    for (const Ref<PracticeSquad>& squad : _game.Squads().All()) {
        // A squad whose war found no enemy also counts as being at war, and learns nothing. The
        // others get 0 to 49, fixed by name and round.
        const bool isAtWar = std::ranges::any_of(_game.State().Wars, [&](const Ref<PracticeWar>& war) {
            return war->Id == round && war->Concerns(squad->Id);
        });
        if (!isAtWar) PracticeSquads::Learn(*squad, Chance(squad->Name, round, most));
    }
}

// Names tie fighters and attacks together, so both are changed in each war kept; otherwise BestOn
// and HasMet would lose the old attacks. fighter must not be a view of a name stored here, as that
// text changes on the way.
void PracticeWars::Rename(std::string_view fighter, const std::string& name) {
    const auto rename = [&](std::string& known) {
        if (known == fighter) known = name;
    };
    for (const Ref<PracticeWar>& war : _game.State().Wars) {
        for (PracticeFighter& each : war->Fighters) rename(each.Name);
        for (PracticeWarAttack& attack : war->Attacks) {
            rename(attack.Attacker);
            rename(attack.Defender);
        }
    }
}

// ---- War bases

// What was worn out or at work at home when the base was copied is ready: nobody could repair it here, and no work
// ends.
static void PutToRest(Dictionary& map) {
    StaticDependenciesHolder::LibModel->MangleSquadWarMap(&map);
    for (const auto& [id, value] : map) {
        if (!value.AsDictionary()) continue;
        Dictionary& object = *value.AsDictionary();
        const Dictionary* item =
            StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(Int(object, "code", 0));
        const int32_t state = Int(object, "state", 0);
        if (state == ObjectStates::Working || state == ObjectStates::Broken) {
            object.Set("state", ObjectStates::Normal);
            object.Set("at", 0);
        }
        if (object.Contains("upgrade_class")) object.Set("upgrade_class", 0); // A drone would stay in its laboratory.
        if (const int32_t shots = DictionaryUtils::GetIntOrDefault(item, "max_attacks", 0))
            object.Set("attacks_left", shots);
    }
}

// A war base begins as the home does when somebody first asks for it, and takes no part in what is built there later.
Ref<Dictionary> PracticeWars::WorldOf(const PracticePlayer& player) {
    // A deep copy: what is done to the war base and in battle does not reach the home.
    const Ref<Dictionary> world = Value(player.World).DeepCopy().AsDictionary();
    PracticePlayer* known = _game.State().Named(player.Name);
    if (!known) return world; // The computer's players defend their homes.
    if (AreOlder()) {
        if (const Value* map = world->Find("map_sw")) world->Set("map", Value(*map));
    } else if (const Dictionary* base = (*known->Kept)["war_base"].AsDictionary();
               base && Int(*base, "round", 0) == Present().Id) {
        world->Set("map", (*base)["map"].DeepCopy());
    } else {
        SetMapOf(*known, Ref((*world)["map"].AsDictionary()));
    }
    // The kept base is not touched by this, since SetMapOf and the reading above both copy the
    // map. It is put to rest each time it is handed out.
    PutToRest(*(*world)["map"].AsDictionary());
    return world;
}

// The number of the round is stored with the map, and that is how WorldOf tells an outdated base.
void PracticeWars::SetMapOf(PracticePlayer& player, const Ref<Dictionary>& map) {
    player.Kept->Set("war_base", Record({{"round", Present().Id}, {"map", Value(map).DeepCopy()}}));
}

// ---- A player's battle

const PracticePlayer* PracticeWars::TargetOf(const PracticePlayer& attacker, int32_t round, std::string_view defender,
                                             int32_t at) {
    const PracticeWar* war = Now(_game.Squads().IdOf(attacker.Name));
    // The second of the start is in, the second of the end is out.
    if (!war || war->IsSettled || war->Id != round || at < war->Start || at >= war->End) return nullptr;
    const PracticeFighter *from = war->Find(attacker.Name), *to = war->Find(defender);
    // One battle at a time on a base: while an attack lasts, nobody else may begin. Null tells the
    // caller that the attack is not allowed.
    const bool isBusy = std::ranges::any_of(war->Attacks, [&](const PracticeWarAttack& attack) {
        return attack.Defender == defender && attack.StartedAt <= Seconds() && Seconds() < attack.EndedAt;
    });
    const bool isFree = from && to && from->Squad != to->Squad && !isBusy && !war->HasMet(from->Name, to->Name) &&
                        war->AttacksBy(from->Name) < ConfigConstants::squad_war_max_attacks_count;
    return isFree ? _game.Squads().PlayerNamed(defender) : nullptr;
}

// Before the battle the attacker sees what there is to loot, and where. The rules that count it in the end tell that
// when nothing is destroyed yet.
void PracticeWars::ShowLoot(const Raid& raid) const {
    Ref<Dictionary> nothing = Record({{"squadwar", true},
                                      {"squadwar_id", raid.War},
                                      {"at", raid.ScannedAt},
                                      {"battle_started_at", int64_t{raid.ScannedAt} * 1000},
                                      {"damage_done", New<Dictionary>()},
                                      {"deployed_units", New<Dictionary>()}});
    // The attacker goes in as a copy, while the defender's world is handed over itself.
    _game.Rules().CarryBattle(raid.Attacker.CopyOfWorld(), raid.Defender.World, nothing, /*claimsChanges=*/false);
}

// The rules count from what the defender's world tells of the war so far.
void PracticeWars::Prepare(Raid& raid, const PracticeWar& war) {
    // The defender must be a fighter of this war; TargetOf and LetAttack have seen to it.
    const PracticeFighter& defender = *war.Find(raid.Defender.Name);
    const PracticeWarAttack* best = war.BestOn(defender.Name);
    // Two measures go into the world: health and damage are those of the whole squad, base_health
    // and base_damage those of this one base.
    int32_t health = 0;
    for (const PracticeFighter* fighter : war.Side(defender.Squad)) health += fighter->Health;
    raid.War = war.Id;
    raid.Defender.World = WorldOf(*_game.Squads().PlayerNamed(defender.Name));
    Dictionary& world = *raid.Defender.World;
    for (const char* section : {"buffs", "buffs_boosts"}) world.Remove(section); // Statues do nothing in a war.
    world["user"].AsDictionary()->Set("squad_war", Record({{"health", health},
                                                           {"damage", war.DamageToSquad(defender.Squad)},
                                                           {"base_health", defender.Health},
                                                           {"base_damage", war.DamageTo(defender)},
                                                           {"stars", best ? best->Stars : 0}}));
    // Comes after squad_war is set, because the rules count from it.
    ShowLoot(raid);
    if (const Value online = OnlineOf ? OnlineOf(defender.Name) : Value(); !online.IsNone())
        world.Set("online", online); // with the units that his squad has given
}

void PracticeWars::Begin(Raid& raid) {
    // Relies on TargetOf having agreed just before, as the war is not tested again.
    PracticeWar& war = *Now(_game.Squads().IdOf(raid.Attacker.Name));
    Prepare(raid, war);
    // A minute more than a battle lasts: with a battle_time of 180000 it is 180 seconds and a
    // minute. Until then the base is busy and the attack does not count; Finish brings the end
    // forward.
    const int32_t latest = Seconds() + minute + ConfigConstants::battle_time / 1000;
    war.Attacks.push_back({raid.Attacker.Name, raid.Defender.Name, Seconds(), latest});
    // Finish and Forget find the attack by this number.
    war.Attacks.back().Raid = raid.Id;
    war.Attacks.back().IsOpen = true;
}

// How far he had come when he last saved. His army and what he has looted there come home when he does.
void PracticeWars::TakeSaved(PracticeWarAttack& attack) const {
    const Ref<Raid> raid = _archive.Load(attack.Raid);
    // Without a saved battle the attack keeps the 0 stars it began with.
    if (!raid || !raid->Command) return;
    _archive.Reckon(*raid);
    TakeResult(attack, *raid->Command);
}

void PracticeWars::Finish(const Raid& raid) {
    PracticeWar* war = WarWith(raid.Attacker.Name, raid.War);
    if (!war) return;
    const auto attack = std::ranges::find(war->Attacks, raid.Id, &PracticeWarAttack::Raid);
    if (attack == war->Attacks.end()) return;
    // Cleared even if the war is settled, since BeginRound keeps a war as long as an attack is
    // open.
    attack->IsOpen = false;
    if (war->IsSettled) return TakeLate(*war, *attack, *raid.Command);
    // An early end frees the base at once and lets the stars count from now.
    attack->EndedAt = std::min(attack->EndedAt, Seconds());
    TakeResult(*attack, *raid.Command);
}

// The outcome stands, but what he has looted since his last save is still his.
void PracticeWars::TakeLate(const PracticeWar& war, PracticeWarAttack& attack, const Dictionary& battle) const {
    PracticeWarAttack late = attack;
    TakeResult(late, battle);
    for (const auto loot : {&PracticeWarAttack::Minerals, &PracticeWarAttack::Uranium, &PracticeWarAttack::GoldOre}) {
        // With 300 noted and 500 in the end, the note becomes 500 and 200 are left to pay. If the
        // end shows less than the note, the note stays and nothing is paid.
        const int32_t paid = std::exchange(attack.*loot, std::max(attack.*loot, late.*loot));
        late.*loot = attack.*loot - paid;
    }
    if (OnLoot) OnLoot(war, {&late, 1});
}

void PracticeWars::Forget(const Raid& raid) {
    PracticeWar* war = WarWith(raid.Attacker.Name, raid.War);
    if (!war) return;
    const auto attack = std::ranges::find(war->Attacks, raid.Id, &PracticeWarAttack::Raid);
    if (attack == war->Attacks.end()) return;
    if (war->IsSettled)
        attack->IsOpen = false; // It has been counted.
    else
        war->Attacks.erase(attack);
}

} // namespace orvanta
