/*
 * Tells players which war round is on, shows them the war map, lets them visit and arrange war
 * bases, and pays loot by letter when a war has ended. The constructor hangs handlers on the game,
 * the hub and the wars, and these drive the rest. Answers to requests get their timetable from
 * RoundsFor, while stage changes are pushed to squads through the hub. Two maps remember what has
 * been told, so that the same news is not repeated. War bases are opened along the way, both when
 * a player is told of a war and when stages are announced.
 */
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/Extentions.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/SquadWarMessages.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/battles/RaidArchive.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/wars/PracticeWars.h"

namespace orvanta {
namespace {

using namespace Halvex;
using rules::Int;
using rules::Record;
using rules::TextIn;

// What players are told of squad wars, and their war bases. PracticeWars has the wars themselves.
class PracticeSquadWars : public PracticeFeature {
public:
    // The handlers capture this, so the feature must live for as long as the game, the hub or the
    // wars may call them.
    explicit PracticeSquadWars(const Server& server) : _game(server.Game), _hub(server.Hub), _archive(server.Game) {
        _game.OnRequest([this](PracticeExchange& exchange) { Tell(exchange); });
        _game.OnCommand("squad_get_info", [this](PracticeExchange& exchange, const Dictionary& command) {
            if (Int(command, "need_sw_world", 0) == 1) TellWithBase(exchange);
        });
        // A request that also asks for a world is not taken as a visit.
        _game.OnCommand("SquadWarVisit", [this](PracticeExchange& exchange, const Dictionary& command) {
            if (exchange.Request.NeedWorld == 0) Visit(exchange, command);
        });
        // Arrange gives the verdict as a text: empty accepts the edit, anything else is the error
        // code.
        _game.SetJudge("SquadWarBaseEdit", [this](PracticeExchange& exchange, const Dictionary& command) {
            return Arrange(exchange.Player, command);
        });
        _game.SetJudge("take_war_loot", [this](PracticeExchange& exchange, const Dictionary& command) {
            return PracticeLetters(_game, exchange.Player).Take(command);
        });
        _game.OnCommand("SquadWarBaseEdit",
                        [this](PracticeExchange& exchange, const Dictionary&) { TellWithBase(exchange); });
        _game.OnCommand("squad_start_war", std::bind_front(&PracticeSquadWars::StartWar, this));
        _game.OnCommand("squad_stop_war_ahead_of_schedule", std::bind_front(&PracticeSquadWars::StopWar, this));
        _hub.On("GetSquadWarInfoData", this, &PracticeSquadWars::Describe);
        // A player without an online record yields an empty Value.
        Wars().OnlineOf = [this](const std::string& player) {
            const auto known = _hub.Onlines().find(player);
            return known == _hub.Onlines().end() ? Value() : WriteField(known->second);
        };
        Wars().OnStage = [this] { AnnounceStages(); };
        // All players are gone through, not only the members of the two squads, since a fighter
        // may have changed squads since. PayLoot passes over those who did not fight.
        Wars().OnLoot = [this](const PracticeWar& war, std::span<const PracticeWarAttack> attacks) {
            for (const auto& [uid, player] : _game.State().Players) PayLoot(*player, war, attacks);
        };
        // Stars add up over war raids: with 4 in the merits, a raid that reports 3 makes 7. A
        // missing count is taken as 0, and raids outside a war leave the total alone.
        _game.OnBattle([](const PracticePlayer& player, const Raid& raid, Dictionary&) {
            constexpr std::string_view stars = "war_stars";
            if (raid.War != 0)
                player.Merits().Set(stars, Int(player.Merits(), stars, 0) + Int(*raid.Command, "stars", 0));
        });
        // Resume comes last, when the callbacks above are set, so that whatever it reports finds
        // its listener.
        Wars().Resume();
    }

private:
    PracticeWars& Wars() const { return _game.Wars(); }
    // The game counts milliseconds, while the times of wars and attacks compared with this are
    // whole seconds.
    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    int32_t SquadOf(const PracticePlayer& player) const { return _game.Squads().IdOf(player.Name); }

    Ref<Dictionary> RoundsFor(const PracticePlayer& player) const;
    void Tell(PracticeExchange& exchange);
    void TellWithBase(PracticeExchange& exchange);
    void OpenBases(const PracticeWar& war);
    void PayLoot(PracticePlayer& player, const PracticeWar& war, std::span<const PracticeWarAttack> attacks) const;
    void TellOutcome(PracticePlayer& player, const Ref<List>& squads, bool isTie) const; // the better squad first
    void AnnounceStages();
    void StartWar(PracticeExchange& exchange, const Dictionary& command);
    void StopWar(PracticeExchange& exchange, const Dictionary& command);

    Halvex::SquadWarResponse Describe(PracticeSession& session, const SquadWarRequest& request);
    SquadWarSquad Describe(const PracticeWar& war, int32_t squad) const;
    SquadWarSquadMember Describe(const PracticeWar& war, const PracticeFighter& fighter, int32_t place) const;
    Halvex::SquadWarAttack Describe(const PracticeWarAttack& attack) const;

    void Visit(PracticeExchange& exchange, const Dictionary& command);
    std::string Arrange(PracticePlayer& player, const Dictionary& command);

    // Both are references, so the game and the hub have to outlive the feature.
    PracticeGame& _game;
    PracticeHub& _hub;
    RaidArchive _archive;
    // The text is the rounds as JSON, or the id of the war in a truce, or empty without a war. A
    // new player starts with the empty text, so one who has no war counts as told already.
    std::map<std::string, std::string> _told;             // by uid: the rounds that the player knows
    // A squad that is not yet listed starts at the enum's zero value, so a first state equal to
    // that is not announced.
    std::map<int32_t, orvanta::SquadWarState> _announced; // by squad
};

// ---- The rounds

static Ref<Dictionary> TimesOf(const PracticeWars::Round& round) {
    return Record({{"id", round.Id}, {"prepare", round.Prepare}, {"start", round.Start}, {"end", round.End}});
}

// In a truce there is no present war.
Ref<Dictionary> PracticeSquadWars::RoundsFor(const PracticePlayer& player) const {
    const PracticeWars::Round present = Wars().Present();
    const PracticeWar* war = Wars().Now(SquadOf(player));
    // Callers must expect null: there is none to show in a truce or for a player whose squad has
    // no war.
    if (present.Id == 0 || !war) return nullptr;
    const bool isOver = PracticeWars::AreResultsReady(*war, Now());
    const auto rounds = New<Dictionary>();
    // While round 7 is undecided, current is 7 and last is 6. Once its results are ready, current
    // is gone, last is 7, and next is the moment when the preparation of 8 begins, a bare time and
    // not a record. Round 1 has no last until it is over itself.
    if (!isOver) rounds->Set("current", TimesOf(present));
    if (isOver) rounds->Set("next", Wars().RoundNumbered(present.Id + 1).Prepare);
    if (isOver || present.Id > 1) rounds->Set("last", TimesOf(isOver ? present : Wars().RoundNumbered(present.Id - 1)));
    return rounds;
}

void PracticeSquadWars::Tell(PracticeExchange& exchange) {
    if (exchange.Player.IsGuest) return;
    const int32_t squad = SquadOf(exchange.Player);
    const PracticeWar* war = Wars().Now(squad);
    if (exchange.NeedsWorld) _announced[squad] = Wars().StateOf(squad); // His world comes with it.
    const Ref<Dictionary> rounds = RoundsFor(exchange.Player);
    // In a truce there are no rounds to compare, so the id of the war stands in for them. A change
    // from one war to another is then still noticed.
    const std::string known = rounds ? Json::Write(rounds) : war ? std::to_string(war->Id) : "";
    // The exchange stands first in the condition so that it runs in each case: the new text is
    // stored even when the player asks again and must be answered anyway.
    const bool isTold = std::exchange(_told[exchange.Player.Uid], known) == known && !exchange.AsksAgain;
    // A player who gets his world needs the rounds with it, even if he has heard them before.
    if (isTold && !exchange.NeedsWorld) return;
    if (rounds) exchange.Answer->Add("squad_war", rounds);
    // Bases that are already open for this war are skipped, so calling this repeatedly does no
    // harm to units given meanwhile.
    if (war) OpenBases(*war);
}

// Each war base has room for units that the squad gives. The computer's players find one of each kind there.
void PracticeSquadWars::OpenBases(const PracticeWar& war) {
    // A squad limit that is missing or smaller still leaves this much room.
    constexpr int32_t leastRoom = 10;
    const ConfigQueryHelpers& config = *StaticDependenciesHolder::ConfigQueryHelpers;
    for (const PracticeFighter& fighter : war.Fighters) {
        const auto known = _hub.Onlines().find(fighter.Name);
        const auto isOpen = [&](const OnlineRecordData& record) {
            // The code names the war that it is for.
            return record.DonateWarState && record.DonateWarState->CardCode == war.Id;
        };
        // Bases that are open already are passed over here, which spares the hub a change that
        // would change nothing.
        if (known != _hub.Onlines().end() && isOpen(known->second)) continue;
        const PracticePlayer* player = _game.Squads().PlayerNamed(fighter.Name);
        if (!player) continue; // He has deleted his account.
        const Dictionary& world = *player->World;
        const int32_t room = std::max(DictionaryUtils::Get(world, "user", "squad", "donate_limit"), leastRoom);
        _hub.ChangeOnline(fighter.Name, [&](OnlineRecordData& record) {
            // The test is made again on the very record that is about to be written, since
            // emplacing would wipe the units already given for this war.
            if (isOpen(record)) return;
            // Whatever was left from an earlier war is replaced, both the state and the units.
            OnlineRecordDataDonateBase& state = record.DonateWarState.emplace();
            state = {.SquadId = fighter.Squad, .Limit = room, .LimitLeft = room, .CardCode = war.Id};
            Counts& units = record.DonatedWarUnits.emplace();
            // Other players start with no units and the whole limit, to be filled by their squad.
            if (!_game.Squads().IsComputer(fighter.Name) || !world["army"].AsDictionary()) return;
            for (const auto& [code, entry] : *world["army"].AsDictionary()) {
                const Dictionary* unit = config.GetConfigUnitByCode(Strings::ParseInt(code).value_or(0));
                const int32_t space = DictionaryUtils::GetIntOrDefault(unit, "HousingSpace", 0);
                // Units may take about half of the room. With room 10, LimitLeft may not fall
                // below 5: three units of space 2 come to 10, 8 and 6 after two, and the third is
                // skipped, but a later unit of space 1 still fits. An odd room of 11 also stops at
                // 5, as 11 / 2 rounds down. Units without housing space are left out.
                if (space < 1 || space > state.LimitLeft - room / 2) continue;
                state.LimitLeft -= space;
                units[code] = 1;
            }
        });
    }
}

// Puts the rounds together with the player's own war base in the answer. Members who do not fight
// in the war have no such base, so for them the answer stays as it is.
void PracticeSquadWars::TellWithBase(PracticeExchange& exchange) {
    const Ref<Dictionary> rounds = RoundsFor(exchange.Player);
    const PracticeWar* war = Wars().Now(SquadOf(exchange.Player));
    if (!rounds || !war || !war->Find(exchange.Player.Name)) return;
    rounds->Set("our_world", Wars().WorldOf(exchange.Player));
    exchange.Answer->Set("squad_war", rounds);
}

// The players of both sides hear when their war enters its next stage.
void PracticeSquadWars::AnnounceStages() {
    for (const int32_t squad : Wars().SquadsOfPlayers()) {
        // The bases are opened before the stage is told, so that a player who reacts to the news
        // finds his base ready.
        if (const PracticeWar* war = Wars().Now(squad)) OpenBases(*war);
        const PracticeSquad* members = _game.Squads().Find(squad);
        const orvanta::SquadWarState state = Wars().StateOf(squad);
        // The order matters: for a squad that cannot be found the exchange does not run, so its
        // state is not marked as announced. For the others the new state is stored at once, and a
        // second call at the same stage stays silent.
        if (!members || std::exchange(_announced[squad], state) == state) continue;
        // The cast carries the number over, so both enums must give the same stage the same
        // number.
        _hub.TellSquad(*members, "OnSquadWarStateChanged",
                       SquadWarStateChangedResponse{static_cast<Halvex::SquadWarState>(state)});
    }
}

// The newer wars begin by the clock, and only need to know who fights.
void PracticeSquadWars::StartWar(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    const List* names = command["selected_uids"].AsList();
    // A command without a squad, without a list or from a role that may not start wars is dropped
    // without an error. Of has found the squad by this player's name, so Find is expected to know
    // him there.
    if (!squad || !names || !SquadMembersHelper::CanStartSquadWar(squad->Find(exchange.Player.Name)->Role)) return;
    // The list is the whole choice: members missing from it are taken out, even if they were in
    // before. If A and B were in and the list names B and C, then A is out and C is in. An empty
    // list takes everyone out.
    for (PracticeMember& member : squad->Members)
        member.InWars = std::ranges::count(*names, member.Name, &Value::ToText) > 0;
    if (!PracticeWars::AreOlder()) return;
    // Search may change the squad's state, so the stages are announced after it and not before.
    Wars().Search(squad->Id);
    AnnounceStages();
}

// Stopping is for the commander alone, and only where wars are of the older kind. Other calls end
// without an error.
void PracticeSquadWars::StopWar(PracticeExchange& exchange, const Dictionary&) {
    PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    const bool commands = squad && squad->Find(exchange.Player.Name)->Role == SquadMemberRole::commander;
    if (!commands || !PracticeWars::AreOlder()) return;
    Wars().Stop(squad->Id);
    AnnounceStages();
}

// ---- Loot. What a fighter's attacks have won is paid by the outcome, with a letter, though he may have left his
// squad. Who has won nothing reads the outcome alone: his base may have been attacked.

void PracticeSquadWars::PayLoot(PracticePlayer& player, const PracticeWar& war,
                                std::span<const PracticeWarAttack> attacks) const {
    const PracticeFighter* fighter = war.Find(player.Name);
    if (!fighter) return;
    const int32_t enemy = war.EnemyOf(fighter->Squad);
    // The sign is seen from the fighter's own squad: above zero it has won, below zero it has
    // lost.
    const auto result = war.ResultOf(fighter->Squad);
    const auto outcome = result > 0 ? ButtleResult::Victory : result < 0 ? ButtleResult::Defeated : ButtleResult::Draw;
    // The pointer to a member lets one sum serve all three goods. The share is taken once from the
    // sum over his attacks in this span, not from each attack.
    const auto share = [&](int32_t PracticeWarAttack::*good) {
        int32_t won = 0;
        for (const PracticeWarAttack& attack : attacks)
            if (attack.Attacker == player.Name) won += attack.*good;
        return SquadWarHelper::ShareOfLoot(won, outcome);
    };
    const int32_t minerals = share(&PracticeWarAttack::Minerals), uranium = share(&PracticeWarAttack::Uranium),
                  gold = share(&PracticeWarAttack::GoldOre);
    // A span that begins at the war's first attack is the main payment; one that begins further on
    // holds attacks that ended after it. If five attacks were paid first, the next span starts at
    // the sixth and is late. The addresses are compared, so the caller must pass a part of
    // war.Attacks itself: a copy would always look late, and those without loot would never hear
    // the outcome.
    const bool hasLoot = minerals + uranium + gold > 0, isLate = attacks.data() != war.Attacks.data();
    if (!hasLoot && isLate) return; // He knows how it has ended.
    const auto told = New<List>();
    // The better squad is named first, and in a tie the player's own.
    for (const int32_t squad : {result < 0 ? enemy : fighter->Squad, result < 0 ? fighter->Squad : enemy}) {
        const PracticeSquad* known = _game.Squads().Find(squad);
        told->Add(known ? known->Name : player.Name); // He may have been its last member.
    }
    // This has to come before the amounts are added, because the letter about the outcome takes
    // the two names alone.
    if (!hasLoot) return TellOutcome(player, told, result == 0);
    for (const int32_t amount : {minerals, uranium, gold}) told->Add(Extentions::ToDigitString(amount));
    // One text serves winners and losers alike, since the names are already in order of success.
    // The amounts in the command are the shares worked out above, the same as those shown in the
    // text.
    PracticeLetters(_game, player)
        .Add(Record({{"cmd", "take_war_loot"},
                     {"object_code", 40101},
                     {"object_id", 1},
                     {"minerals", minerals},
                     {"uranium", uranium},
                     {"gold_ore", gold}}),
             Record({{"title", "fswm_squads_war_title_text"},
                     {"text", result == 0 ? "practice_war_tie" : "practice_war_won"},
                     {"text_params", told},
                     {"show_button", true},
                     {"button_text", "fsqwr_you_can_collect_loot_text"}}));
}

// Whoever is away for long finds only the last one.
void PracticeSquadWars::TellOutcome(PracticePlayer& player, const Ref<List>& squads, bool isTie) const {
    constexpr const char *ended = "practice_war_ended", *tied = "practice_war_ended_tie";
    PracticeLetters letters(_game, player);
    // The loop goes through a copy, because Remove changes the list that All gives out.
    const std::vector<Value> known(letters.All().begin(), letters.All().end());
    for (const Value& letter : known) {
        const std::string text = (*(*letter.AsDictionary())["inbox_params"].AsDictionary())["text"].ToText();
        // Only letters about an outcome are replaced. Letters with loot have other texts and stay
        // until they are dealt with.
        if (text == ended || text == tied) letters.Remove(Int(*letter.AsDictionary(), "action_id"));
    }
    letters.Add(Record({{"cmd", "read_letter"}, {"object_code", 40101}, {"object_id", 1}}),
                Record({{"title", "fswm_squads_war_title_text"},
                        {"text", isTie ? tied : ended},
                        {"text_params", squads},
                        {"show_button", true},
                        {"button_text", "ds_ok"}}));
}

// ---- A war as its map shows it

Halvex::SquadWarResponse PracticeSquadWars::Describe(PracticeSession& session, const SquadWarRequest& request) {
    const int32_t squad = request.SquadId.AsPrimitive();
    const PracticeWar* war = Wars().Of(squad, request.SquadWarId.AsPrimitive());
    // A player sees only the wars of the squad he is in now. A request for another squad gets the
    // same answer as one for an unknown war.
    if (!war || squad != SquadOf(*session.Player)) return {.Status = SquadWarSquadStatus::NotAtWar};
    const bool isReady = PracticeWars::AreResultsReady(*war, Now());
    const int32_t enemy = war->EnemyOf(squad);
    Halvex::SquadWarResponse response{.Status = SquadWarSquadStatus::AtWar, .ResultsProcessed = isReady};
    response.OurSquad = Describe(*war, squad);
    // Enemy 0 means that no opponent has been found. Our side is still described, and the status
    // tells a squad that has fighters waiting from one that has none.
    if (enemy != 0)
        response.EnemySquad = Describe(*war, enemy);
    else
        response.Status = war->Fighters.empty() ? SquadWarSquadStatus::NotAtWar : SquadWarSquadStatus::NoEnemy;
    return response;
}

SquadWarSquad PracticeSquadWars::Describe(const PracticeWar& war, int32_t squad) const {
    SquadWarSquad described;
    described.Id = SquadId(squad);
    // A squad that no longer exists keeps its id here but has no name or badge. Its fighters and
    // its score are still complete, as they come from the war.
    if (const PracticeSquad* known = _game.Squads().Find(squad)) {
        described.Name = SquadName(known->Name);
        described.Badge = known->Badge;
        described.Level = SquadLevel(known->Level);
        described.Exp = SquadExp(known->Exp);
        described.Fame = Halvex::Fame(_game.Squads().FameOf(*known));
    }
    const auto fighters = war.Side(squad);
    std::vector<SquadWarSquadMember>& members = described.Members.emplace();
    int32_t health = 0;
    for (const PracticeFighter* fighter : fighters) {
        health += fighter->Health;
        // The place is the count before the new member is added, so the first fighter gets 0 and
        // the second 1, in the order that Side gives.
        members.push_back(Describe(war, *fighter, static_cast<int32_t>(members.size())));
    }
    const int32_t stars = war.StarsOf(squad), damage = war.DamageToSquad(squad);
    described.Health = Health(health);
    described.Damage = Damage(damage);
    described.ExpWar = SquadExp(stars);
    described.Stars = Stars(stars);
    described.ResultsProcessed = PracticeWars::AreResultsReady(war, Now());
    const auto result = war.ResultOf(squad);
    // The status is filled in before the results are ready as well. ResultsProcessed tells the
    // reader whether it is final.
    described.Status = result > 0   ? SquadWarResultStatus::WON
                       : result < 0 ? SquadWarResultStatus::LOST
                                    : SquadWarResultStatus::TIE;
    return described;
}

SquadWarSquadMember PracticeSquadWars::Describe(const PracticeWar& war, const PracticeFighter& fighter,
                                                int32_t place) const {
    SquadWarSquadMember member;
    member.Name = UserName(fighter.Name);
    member.SortId = place;
    member.AttacksCount = war.AttacksBy(fighter.Name);
    member.Health = Health(fighter.Health);
    member.Damage = Damage(war.DamageTo(fighter));
    // Without an attack on this fighter there is no best one, and the stars stay unset.
    if (const PracticeWarAttack* best = war.BestOn(fighter.Name)) member.Stars = Stars(best->Stars);
    // The account may have been deleted since the war began. Then the levels and the fame keep
    // their defaults, and the rest still comes from the war.
    if (const PracticePlayer* player = _game.Squads().PlayerNamed(fighter.Name)) {
        const RaidSide side{.World = player->World};
        member.CCLevel = CCLevel(side.CenterLevel());
        member.Level = UserLevel(side.Level());
        member.Fame = Fame(side.Fame());
        member.GoldenPass = player->HasGoldenPass(Now());
    }
    PracticeSquad* squad = _game.Squads().Find(fighter.Squad);
    const PracticeMember* known = squad ? squad->Find(fighter.Name) : nullptr;
    // The war keeps its fighters even when they leave the squad, so a fighter may be listed here
    // without being a member. He then has no role.
    member.InSquad = known != nullptr;
    if (known) member.Role = static_cast<SquadRole>(known->Role);
    // The list is created even if it stays empty, so a fighter who has not attacked has an empty
    // list and not a missing one.
    std::vector<Halvex::SquadWarAttack>& attacks = member.Attacks.emplace();
    for (const PracticeWarAttack& attack : war.Attacks)
        if (attack.Attacker == fighter.Name) attacks.push_back(Describe(attack));
    if (const auto online = _hub.Onlines().find(fighter.Name); online != _hub.Onlines().end()) {
        member.OnlineData = online->second;
        member.OnlineVersion = online->second.Version;
    }
    return member;
}

Halvex::SquadWarAttack PracticeSquadWars::Describe(const PracticeWarAttack& attack) const {
    Halvex::SquadWarAttack described;
    described.DefenderName = UserName(attack.Defender);
    described.StartAt = DateTime::FromUnixSeconds(attack.StartedAt);
    // An attack that is still going on shows only its target and its start. With an end at 1000
    // the result is hidden at 999 and shown from 1000 on.
    if (Now() < attack.EndedAt) return described;
    described.EndAt = described.ReplayCreatedAt = DateTime::FromUnixSeconds(attack.EndedAt);
    described.Stars = Stars(attack.Stars);
    described.DamagePercent = DamagePercent(attack.Percent);
    // Without a summary in the archive the attack is shown without a replay.
    if (const Dictionary* raid = _archive.SummaryWith("id", attack.Raid))
        described.ReplayIdent = InstantReplayIdent(TextIn(*raid, "ident"));
    // These are the goods as the attack won them. What is paid later may differ, because PayLoot
    // puts their sum through ShareOfLoot.
    described.Rewards = SquadWarAttackRewards{
        .War = std::vector<DroppedItem>{{.Type = PassRewardType::minerals, .Count = attack.Minerals},
                                        {.Type = PassRewardType::uranium, .Count = attack.Uranium},
                                        {.Type = PassRewardType::gold_ore, .Count = attack.GoldOre}}};
    return described;
}

// ---- War bases

void PracticeSquadWars::Visit(PracticeExchange& exchange, const Dictionary& command) {
    // Each step allows for the one before it to fail, so an unknown war, an opponent who is not in
    // it and a deleted account all end with no host.
    const PracticeWar* war = Wars().Of(SquadOf(exchange.Player), Int(command, "squadwar_id", 0));
    const PracticeFighter* fighter = war ? war->Find(TextIn(command, "opponent_uid", "")) : nullptr;
    const PracticePlayer* host = fighter ? _game.Squads().PlayerNamed(fighter->Name) : nullptr;
    exchange.NeedsWorld = !host; // The visitor of nobody comes home.
    if (!host) return;
    exchange.Answer->Set("visit_world", Wars().WorldOf(*host));
    exchange.Answer->Set("visit_squadbase", true);
    exchange.System->Set("squadwar_id", war->Id);
    exchange.System->Set("visit_username", host->Name);
    exchange.System->Set("visit_user_params", _game.Squads().ParamsOf(*host));
    // The level comes from the host's home world, while the world on show is his war base.
    exchange.System->Set("visit_userlevel", RaidSide{.World = host->World}.Level());
}

// The rules for the home base arrange the war base as well. What was ordered before the fights counts, whenever it is
// heard. When another war is being prepared by then, nothing is left to arrange.
std::string PracticeSquadWars::Arrange(PracticePlayer& player, const Dictionary& command) {
    const int32_t id = Int(command, "squadwar_id", 0);
    const PracticeWar* war = Wars().Now(SquadOf(player));
    // The time that counts is the one in the command, not the present. With war 7 on, an edit for
    // 7 ordered before its start is in time, and so is one for 6 ordered before the start of 6,
    // which is then accepted without effect. An edit for 8 is refused.
    const bool isInTime = war && id > 0 && id <= war->Id && Int(command, "at") < Wars().RoundNumbered(id).Start;
    if (isInTime && id < war->Id) return "";
    if (!isInTime || !war->Find(player.Name)) return GlobalConstants::ActionsErrorsCodes::BadAction;
    // The command is copied because its name is changed below, and the caller's own must stay as
    // it came.
    const Ref<Dictionary> world = Wars().WorldOf(player), home = command.Copy();
    home->Set("cmd", "apply_base_edit");
    const std::string error = _game.Rules().Carry(world, *home);
    // Only the map is handed to the war, and only when the rules have accepted the edit. After an
    // error nothing is stored.
    if (error.empty()) Wars().SetMapOf(player, Ref((*world)["map"].AsDictionary()));
    return error;
}

// Nothing here refers to this object again; it exists for what its construction does when the
// program sets up its static objects.
const PracticeFeature::Registered<PracticeSquadWars> feature;

} // namespace
} // namespace orvanta
