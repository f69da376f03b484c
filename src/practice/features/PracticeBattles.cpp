/*
 * Takes a player from the scan for an opponent through saves and the final battle to the report,
 * and serves visits, replays and live watching beside it. A scan settles the raid that is still
 * open, picks an opponent, begins a raid in the archive and notes its id with the player; later
 * commands are checked against that raid. Conclude carries the result into the world and, outside
 * missions, publishes a report and orders a check. There is one note for the open raid, so Settle
 * has to run before another is opened. Rivals, raiders and checker work on the same archive.
 */
#include "config/ConfigConstants.h"
#include "core/io/ProtocolCipher.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/text/Json.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/InstantReplayMessages.h"
#include "net/messages/SquadWarMessages.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/MatchReport.h"
#include "practice/battles/RaidChecker.h"
#include "practice/battles/Raiders.h"
#include "practice/battles/Rivals.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/tops/PracticeCrowd.h"
#include "practice/wars/PracticeWars.h"

namespace orvanta {
namespace {

using namespace rules;

// Scans, battles, visits and replays. `src/practice/battles/README.md` tells how a battle is judged.
class PracticeBattles : public PracticeFeature {
public:
    explicit PracticeBattles(const Server& server);

private:
    using Answerer = void (PracticeBattles::*)(PracticeExchange&, const Dictionary&);
    void OnWish(std::string name, Answerer answer);
    // A missing note reads as 0, which stands for none.
    static int32_t Kept(const PracticePlayer& player, std::string_view key) { return Int(*player.Kept, key, 0); }
    // Callers have to test the result for null, since the player may have no raid open.
    Ref<Raid> OpenRaid(const PracticePlayer& player) const { return _archive.Load(Kept(player, openKey)); }

    const PracticePlayer* Find(std::string_view uidOrName);
    std::string MissionValue(int32_t mission, std::string_view key) const; // An unknown mission or key gives "".
    std::string NameOfDefender(const Raid& raid) const;
    const PracticePlayer* OpponentFor(const PracticePlayer& player, const Dictionary& scan, bool isRepeated);
    void Scan(PracticeExchange& exchange, const Dictionary& command);
    void ScanInWar(PracticeExchange& exchange, const Dictionary& command);
    Ref<Raid> BeginRaid(const PracticePlayer& player, const PracticePlayer& opponent);
    void ReturnPrice(const PracticePlayer& player, const Dictionary& scan);
    static void TellNobodyFound(PracticeExchange& exchange);
    void Visit(PracticeExchange& exchange, const Dictionary& command);

    std::string KeepSave(PracticeExchange& exchange, const Dictionary& command);
    std::string JudgeBattle(PracticeExchange& exchange, const Dictionary& command);
    std::string JudgeDefence(PracticeExchange& exchange, const Dictionary& command);
    // Needs a raid with a command. claimsChanges is passed on to the rules: it is true only when
    // the player's own battle command ends the raid and its exchange isn't astray. Settle gives
    // false, because there the last save stands in for the missing end.
    std::string Conclude(PracticePlayer& player, Raid& raid, bool claimsChanges);
    static const Dictionary* ToldOf(const PracticePlayer& player, const Raid& raid);
    void Report(const PracticePlayer& player, const Raid& raid);
    void TellOfCutOff();
    void LoseGifts(const PracticePlayer& player, const Dictionary& fallen);
    void Settle(PracticePlayer& player);
    void Open(PracticeExchange& exchange, const Raid& raid);
    void ShowLive(const Raid& raid, int32_t until);
    void ShowLiveInWar(const Raid& raid, int32_t until);

    void ComeHome(PracticeExchange& exchange);

    void ListReplays(PracticeExchange& exchange, const Dictionary& command);
    void Replay(PracticeExchange& exchange, const Dictionary& command);
    void ReplayOfLink(PracticeExchange& exchange, const Dictionary& command);
    void AnswerReplay(PracticeExchange& exchange, const Dictionary* summary);
    void StartLiveReplay(PracticeSession& session, const Halvex::InstantReplayStartRequest& request);

    // The server alone carries this command, by handing it straight to the rules in ReturnPrice. A
    // judge refuses it when it comes from a client.
    static constexpr const char* refundCommand = "return_scan_price";
    // The first three are keys of the player's notes: the id of the open raid, the news of a
    // battle that ended without him, and what was noted when others were told of a battle early.
    static constexpr std::string_view openKey = "open_raid", cutShortKey = "cut_short", toldKey = "told_raid",
                                      fameKey = "fame_for_attacker"; // of a summary
    // Counted between the scan and the battle's start, both for how long a live battle is shown
    // and for when a silent one counts as cut off.
    static constexpr int32_t secondsBeforeBattle = 30;

    PracticeGame& _game;
    PracticeHub& _hub;
    // The archive stays above the three that receive it, and the rivals above the raiders, because
    // members are built in the order of their declaration.
    RaidArchive _archive;
    RaidChecker _checker;
    Rivals _rivals;
    Raiders _raiders;
};

// Answers of the practice routes are bare JSON, neither packed nor enciphered.
Task<WebAnswer> JsonAnswer(const Value& value) {
    const std::string text = Json::Write(value);
    return Task<WebAnswer>::Done(
        WebAnswer{200, {{"Content-Type", "application/json"}}, Bytes(text.begin(), text.end())});
}

PracticeBattles::PracticeBattles(const Server& server)
    : _game(server.Game)
    , _hub(server.Hub)
    , _archive(server.Game)
    , _checker(server, _archive)
    , _rivals(server.Game, _archive)
    , _raiders(server.Game, _archive, _rivals, server.Life) {
    OnWish("scan", &PracticeBattles::Scan);
    for (const char* name : {"SquadWarStartBattle", "squadwar_attack"}) OnWish(name, &PracticeBattles::ScanInWar);
    OnWish("visit", &PracticeBattles::Visit);
    OnWish("replay", &PracticeBattles::Replay);
    OnWish("process_url", &PracticeBattles::ReplayOfLink);
    // Registered without OnWish, so the list is added even when the same request asks for the
    // player's own world.
    _game.OnCommand("load_replays", std::bind_front(&PracticeBattles::ListReplays, this));
    // What his squad has given him is an army, too, and no world has it.
    const auto judgeWithGifts = [this](PracticeExchange& exchange, const Dictionary& command) {
        const Ref<Dictionary> world = exchange.Player.World;
        if (const auto record = _hub.Onlines().find(exchange.Player.Name); record != _hub.Onlines().end())
            world->Set("online", WriteField(record->second));
        const std::string error = _game.Rules().Carry(world, command);
        // Taken out on failure as well as on success, or the gifts would stay in the player's
        // world and be counted there again.
        world->Remove("online");
        return error;
    };
    for (const char* name : {"scan", "SquadWarStartBattle", "squadwar_attack"}) _game.SetJudge(name, judgeWithGifts);
    for (const char* name : {"save_battle", "SquadWarSaveBattle"})
        _game.SetJudge(name, std::bind_front(&PracticeBattles::KeepSave, this));
    for (const char* name : {"battle", "SquadWarBattle"})
        _game.SetJudge(name, std::bind_front(&PracticeBattles::JudgeBattle, this));
    _game.SetJudge(refundCommand,
                   [](PracticeExchange&, const Dictionary&) { return "wrong_battle"; }); // not his to say
    _game.SetJudge("PVEDefenceBattle", std::bind_front(&PracticeBattles::JudgeDefence, this));
    _game.SetJudge("inc_replay_sharing_count", [this](PracticeExchange& exchange, const Dictionary& command) {
        Dictionary counted = command;
        counted.Set("changes", "ignore"); // The client has counted in the world of the replay that it plays.
        return _game.Rules().Carry(exchange.Player.World, counted);
    });
    _hub.OnArrival = std::bind_front(&Raiders::CallOff, &_raiders);
    _hub.OnDeparture = std::bind_front(&Raiders::Expect, &_raiders);
    _game.TellOfCutOffBattles = std::bind_front(&PracticeBattles::TellOfCutOff, this);
    _game.FameToCome = [](const PracticePlayer& player) {
        // Notes count only while their raid is still open. If others were told of raid 12 with a
        // fame of 9, this gives 9 until raid 12 is concluded; then the fame is in the world and
        // the answer is 0, so it isn't counted twice.
        const Dictionary* notes = (*player.Kept)[toldKey].AsDictionary();
        return notes && Int(*notes, "id") == Kept(player, openKey) ? Int(*notes, fameKey, 0) : 0;
    };
    _game.OnReturn(std::bind_front(&Raiders::Await, &_raiders));
    _game.OnWorld(std::bind_front(&PracticeBattles::ComeHome, this));
    _hub.On("InstantReplayStart", this, &PracticeBattles::StartLiveReplay);
    server.Web.On("/practice/raids", [this](WebQuestion) {
        return JsonAnswer(Record({{"summaries", Ref(&_archive.Summaries())},
                                  {"waiting", _archive.Waiting().Count()},
                                  {"checker_speed", _checker.LastSpeed()}}));
    });
    server.Web.On("/practice/absence", [this](WebQuestion question) {
        const std::string seconds(question.Body.begin(), question.Body.end());
        // The body is a bare number of seconds, such as 3600. Text that can't be read as a number
        // counts as 0.
        _raiders.PassAbsence(Strings::ParseInt(seconds).value_or(0));
        return JsonAnswer(New<Dictionary>());
    });
    server.Web.On("/practice/attack", [this](WebQuestion question) {
        const Value wish = Json::Read(std::string(question.Body.begin(), question.Body.end()));
        for (const auto& [uid, player] : _game.State().Players) {
            // The same wish is used against each player of the state. If the body is no
            // dictionary, nobody is attacked, and the answer is still an empty dictionary.
            if (wish.AsDictionary()) _raiders.Attack(*player, *wish.AsDictionary());
        }
        return JsonAnswer(New<Dictionary>());
    });
}

// Whoever asks for his world wants to be at home, whatever an earlier session has left in his queue.
void PracticeBattles::OnWish(std::string name, Answerer answer) {
    _game.OnCommand(std::move(name), [this, answer](PracticeExchange& exchange, const Dictionary& command) {
        // Only the answer is held back here. The judge set for the same command name doesn't look
        // at NeedWorld.
        if (exchange.Request.NeedWorld == 0) (this->*answer)(exchange, command);
    });
}

// Finding somebody

const PracticePlayer* PracticeBattles::Find(std::string_view uidOrName) {
    // The match is exact, letter case included, and the first one wins: computer players and
    // mission bases, then the players of the state, then the crowd. The pointer is borrowed, and
    // callers have to expect null.
    const auto isMeant = [&](const Ref<PracticePlayer>& player) {
        return player->Uid == uidOrName || player->Name == uidOrName;
    };
    for (const auto* players : {&_game.ComputerPlayers(), &_game.MissionBases()}) {
        if (const auto found = std::ranges::find_if(*players, isMeant); found != players->end()) return found->get();
    }
    for (const auto& [uid, player] : _game.State().Players) {
        if (isMeant(player)) return player.get();
    }
    return _game.Crowd().Find(uidOrName);
}

std::string PracticeBattles::MissionValue(int32_t mission, std::string_view key) const {
    // Callers also ask for mission 0, which means no mission, and count on the config having no
    // such entry, so that they get no text.
    const Value* value = FindPath(_game.Content().Config().get(), {"campaign_missions", std::to_string(mission), key});
    return value ? value->ToText() : "";
}

// Missions name a text.
std::string PracticeBattles::NameOfDefender(const Raid& raid) const {
    if (raid.Mission == 0) return raid.Defender.Name;
    const std::string named = MissionValue(raid.Mission, "defender");
    return named.empty() ? "space_defender" : named;
}

const PracticePlayer* PracticeBattles::OpponentFor(const PracticePlayer& player, const Dictionary& scan,
                                                   bool isRepeated) {
    // The cases are tried in a fixed order: mission, revenge, a wanted player, the last one met, a
    // fresh rival. A mission or revenge that leads to nobody ends the search with null and doesn't
    // fall through to the later cases.
    if (Int(scan, "mission", 0) != 0) {
        return Find(MissionValue(Int(scan, "mission", 0), "opponent"));
    }
    if (scan.Contains("revenge")) {
        const Dictionary* attack = _archive.SummaryWith("id", scan["revenge"]);
        // Only the one who was attacked may avenge, and only while the summary still allows it.
        // Conclude clears the mark after a revenge has been fought.
        const bool mayAvenge =
            attack && Bool(*attack, "can_revenge", false) && TextIn(*attack, "defender_uid") == player.Uid;
        return mayAvenge ? Find(TextIn(*attack, "attacker_uid")) : nullptr;
    }
    // The uid goes before the name when the command has both.
    const std::string wanted = TextIn(scan, "force_uid", TextIn(scan, "force_name", ""));
    if (!wanted.empty()) return Find(wanted);
    // Whose answer was lost on the way meets the same one.
    const PracticePlayer* last = isRepeated ? Find(Rivals::LastMet(player)) : nullptr;
    return last ? last : _rivals.OpponentFor(player, scan["last_opponents_ids"].AsList());
}

void PracticeBattles::Scan(PracticeExchange& exchange, const Dictionary& command) {
    PracticePlayer& player = exchange.Player;
    // Open overwrites the note of the open raid, so an earlier battle has to be counted or dropped
    // first.
    Settle(player);
    const bool defends = MissionValue(Int(command, "mission", 0), "mission_type") == "defence";
    const PracticePlayer* opponent = defends ? &player : OpponentFor(player, command, exchange.IsRepeated);
    // Meeting oneself counts as finding nobody, except in a defence, where the player's own base
    // is meant to be the target.
    if (!opponent || (opponent == &player && !defends)) {
        ReturnPrice(player, command);
        return TellNobodyFound(exchange);
    }
    const Ref<Raid> raid = BeginRaid(player, *opponent);
    // These fields have to be set before Open, which stores the raid and looks at its mission to
    // decide what is shown and told.
    raid->Mission = Int(command, "mission", 0);
    raid->Asteroid = Int(command, "asteroid_id", 0);
    if (const int32_t avenged = Int(command, "revenge", 0); avenged != 0) raid->Avenge(avenged);
    Open(exchange, *raid);
    if (raid->Mission != 0) {
        exchange.System->Set("visit_username", NameOfDefender(*raid));
    } else {
        // Remembered so that a repeated request, whose first answer was lost, finds the same
        // opponent through LastMet.
        Rivals::Meet(player, *opponent);
        exchange.Answer->Set("online", WriteField(_hub.Onlines().at(player.Name)));
        MatchReport::Tell(*exchange.Answer, command, raid->Attacker, raid->Defender);
    }
    if (defends) { // His own base stands in the opponent's place, and the waves are the army of the other side.
        // Set after Open, so that this world and these battle types stand whatever AnswerScan has
        // put in their place.
        exchange.Answer->Set("world", raid->WorldOfWaves(MissionValue(raid->Mission, "waves")));
        exchange.System->Set("battle_type", "PVE");
        exchange.System->Set("defence_battle_type", "Default");
    }
}

void PracticeBattles::Open(PracticeExchange& exchange, const Raid& raid) {
    // Stored before its id is noted, so the note doesn't point to a raid that the archive lacks.
    _archive.Store(raid);
    exchange.Player.Kept->Set(openKey, raid.Id);
    raid.AnswerScan(*exchange.Answer, *exchange.System);
    const PracticePlayer* opponent = raid.Mission == 0 ? _game.Squads().PlayerNamed(raid.Defender.Name) : nullptr;
    if (opponent) exchange.System->Set("visit_user_params", _game.Squads().ParamsOf(*opponent));
    exchange.NeedsWorld = true;
    // battle_time is in milliseconds, the rest in seconds. Were it 180000, the battle would be
    // shown until 30 + 180 = 210 seconds after the scan.
    ShowLive(raid, raid.ScannedAt + secondsBeforeBattle + ConfigConstants::battle_time / 1000);
    if (raid.Mission == 0) exchange.Answer->Set("require_save_battle", true); // He is told when his saves don't arrive.
}

// The squad's gifts fight with him, and no world has them.
Ref<Raid> PracticeBattles::BeginRaid(const PracticePlayer& player, const PracticePlayer& opponent) {
    // Unlike the judge of the scan, which removes the record after use, this leaves it in the
    // raid's world. It is set before the callers store the raid, so later saves and watchers find
    // the gifts there.
    const Ref<Raid> raid = _archive.Begin(player, opponent);
    if (const auto record = _hub.Onlines().find(player.Name); record != _hub.Onlines().end())
        raid->Attacker.World->Set("online", WriteField(record->second));
    return raid;
}

void PracticeBattles::ReturnPrice(const PracticePlayer& player, const Dictionary& scan) {
    // The copy keeps the fields of the scan, so the rules can tell which price to give back. The
    // changes that the client claimed belong to the scan and not to the refund, so they are set to
    // be ignored.
    const Ref<Dictionary> refund = scan.Copy();
    refund->Set("cmd", refundCommand);
    refund->Set("changes", "ignore");
    _game.Rules().Carry(player.World, *refund);
}

void PracticeBattles::TellNobodyFound(PracticeExchange& exchange) {
    const PracticePlayer& player = exchange.Player;
    exchange.Answer->Set("scan_failure", true);
    // Shield and resources are read from the world as it stands now, which is why Scan returns the
    // price before it calls this.
    exchange.Answer->Set("shield", RaidSide{.World = player.World}.Number("other", "shield"));
    exchange.Answer->Set("resources", *FindPath(player.World.get(), {"user", "resources"}));
}

// In the older wars the command says nothing of which one it is.
void PracticeBattles::ScanInWar(PracticeExchange& exchange, const Dictionary& command) {
    PracticePlayer& player = exchange.Player;
    // Settling may still finish an earlier battle of the war, so it comes before the war is asked
    // for a target.
    Settle(player);
    const PracticeWar* present = _game.Wars().Now(_game.Squads().IdOf(player.Name));
    // Without an id in the command, the present war of the player's squad is taken, or 0 if it has
    // none.
    const int32_t war = Int(command, "squadwar_id", present ? present->Id : 0);
    const std::string name = TextIn(command, "opponent_uid", TextIn(command, "squadwar_opponent", ""));
    const PracticePlayer* opponent = _game.Wars().TargetOf(player, war, name, Int(command, "at"));
    if (!opponent) return TellNobodyFound(exchange);
    const Ref<Raid> raid = BeginRaid(player, *opponent);
    // The war gets the raid before Open does, because Open stores it and picks the kind of live
    // display by its War.
    _game.Wars().Begin(*raid);
    Open(exchange, *raid);
}

void PracticeBattles::Visit(PracticeExchange& exchange, const Dictionary& command) {
    // The uid is tried first, and the name only if the uid leads to nobody.
    const PracticePlayer* host = Find(TextIn(command, "visit_uid", ""));
    if (!host) host = Find(TextIn(command, "visit_name", ""));
    exchange.NeedsWorld = !host; // The visitor of nobody comes home.
    if (!host) return;
    const bool isWarBase = Bool(command, "visit_squadbase", false);
    exchange.Answer->Set("visit_world", isWarBase ? _game.Wars().WorldOf(*host) : host->World);
    exchange.Answer->Set("visit_squadbase", isWarBase);
    exchange.System->Set("visit_username", host->Name);
    exchange.System->Set("visit_user_params", _game.Squads().ParamsOf(*host));
    // The level is that of the home world, even when the base of the war is shown.
    exchange.System->Set("visit_userlevel", RaidSide{.World = host->World}.Level());
}

// The player's battles

std::string PracticeBattles::KeepSave(PracticeExchange& exchange, const Dictionary& command) {
    const Ref<Raid> raid = OpenRaid(exchange.Player);
    if (!raid || !raid->Allows(command)) return "wrong_battle";
    // Done once for a raid, with the first command that arrives. JudgeBattle makes the same test
    // for a battle that ends without a save before it.
    if (!raid->Command) raid->MeetAttacker(exchange.Player);
    // Each save replaces the one before, so a battle that breaks off is later counted by its last
    // save. It is copied because Conclude writes into it.
    raid->Command = command.Copy();
    _archive.Store(*raid);
    return "";
}

std::string PracticeBattles::JudgeBattle(PracticeExchange& exchange, const Dictionary& command) {
    const Ref<Raid> raid = OpenRaid(exchange.Player);
    if (!raid || !raid->Allows(command)) return "wrong_battle";
    if (!raid->Command) raid->MeetAttacker(exchange.Player);
    raid->Command = command.Copy();
    return Conclude(exchange.Player, *raid, /*claimsChanges=*/!exchange.IsAstray);
}

// The player has defended a mission's base. His command tells the damage, but not who has won.
std::string PracticeBattles::JudgeDefence(PracticeExchange& exchange, const Dictionary& command) {
    PracticePlayer& player = exchange.Player;
    const Ref<Raid> raid = OpenRaid(player);
    // Both mission and asteroid have to fit the open raid, so a late command for another base
    // isn't counted for this one.
    const bool isMeant = raid && raid->Mission != 0 && Int(command, "mission", 0) == raid->Mission &&
                         Int(command, "asteroid_id", 0) == raid->Asteroid;
    if (!isMeant) return "wrong_battle";
    const Ref<Dictionary> judged = command.Copy();
    // The base has held if the player didn't end the battle himself and the waves earned 0 stars.
    // One star, or an early end, gives victory 0.
    const bool hasHeld = !Bool(command, "end_battle_called", false) &&
                         _game.Rules().StarsOfWaves(raid->Defender.CopyOfWorld(), judged) == 0;
    judged->Set("victory", hasHeld ? 1 : 0);
    // Closed before the rules are asked, so the defence is over even if they refuse it. Conclude
    // does it the other way round and leaves a refused raid open.
    player.Kept->Remove(openKey);
    _archive.Forget(raid->Id);
    const std::string error = _game.Rules().Carry(player.World, *judged);
    const Dictionary* fallen = command["lost_defenders"].AsDictionary();
    if (error.empty() && fallen) LoseGifts(player, *fallen);
    return error;
}

// The raid ceases to be open in the same saved state that has its loot, so it counts once whenever the server dies.
std::string PracticeBattles::Conclude(PracticePlayer& player, Raid& raid, bool claimsChanges) {
    // Trophies and time are written over whatever the command says, so the rules reckon with the
    // server's values and not with the client's.
    raid.Command->Set("battle_trophies", raid.Trophies());
    raid.Command->Set("opponent_world_created_at",
                      raid.ScannedAt); // What ends by the clock counts the battle from then.
    // The rules work on a copy of the defender's world, so the raid keeps the world that was
    // scanned.
    const std::string error =
        _game.Rules().CarryBattle(player.World, raid.Defender.CopyOfWorld(), raid.Command, claimsChanges);
    // Up to here only the command has been touched. After an error the raid is still open, and no
    // gifts, war or report have changed.
    if (!error.empty()) return error;
    player.Kept->Remove(openKey);
    // Some missions bring allies of their own.
    if (MissionValue(raid.Mission, "mission_units").empty()) LoseGifts(player, *raid.FallenGifts());
    if (raid.War != 0) _game.Wars().Finish(raid);
    // An end time of 0 marks the battle as over.
    ShowLive(raid, 0);
    // Cleared at the end and not at the scan, so a revenge that was dropped without a result may
    // be tried again.
    if (Dictionary* avenged = _archive.SummaryWith("id", raid.AvengedId)) avenged->Set("can_revenge", false);
    if (raid.Mission != 0) {
        _archive.Forget(raid.Id);
    } else {
        // Battles of a war don't count for the choice of later rivals. Missions leave no report at
        // all and are forgotten above.
        if (raid.War == 0) Rivals::TakeResult(player, Int(*raid.Command, "stars", 0));
        Report(player, raid);
        _checker.Order(raid);
    }
    return "";
}

// What the others have noted for the report when they were told of this battle before its end; none: they were not.
const Dictionary* PracticeBattles::ToldOf(const PracticePlayer& player, const Raid& raid) {
    // Old notes are not removed when their raid ends, so the id has to show whether they belong to
    // this one.
    const Dictionary* notes = (*player.Kept)[toldKey].AsDictionary();
    return notes && Int(*notes, "id") == raid.Id ? notes : nullptr;
}

void PracticeBattles::Report(const PracticePlayer& player, const Raid& raid) {
    Dictionary& report = _archive.Publish(raid);
    const Dictionary* notes = ToldOf(player, raid);
    // The others are told once. If they heard of the battle early, their notes are only merged
    // into the published report.
    if (!notes) return _game.TellOfBattle(player, raid, report);
    for (const auto& [key, value] : *notes) report.Add(key, value); // Its fame is that of the whole battle.
}

void PracticeBattles::TellOfCutOff() {
    constexpr int32_t patience = 60;
    // If battle_time were 180000, a raid would count as cut off 30 + 180 + 60 = 270 seconds after
    // its scan.
    const int32_t longest = secondsBeforeBattle + ConfigConstants::battle_time / 1000 + patience;
    for (const auto& [uid, player] : _game.State().Players) {
        const Ref<Raid> raid = OpenRaid(*player);
        const bool isOver = raid && raid->ScannedAt + longest <= _game.NowMilliseconds() / 1000;
        // Left out are missions, raids without a single save, since there is nothing to reckon,
        // and those already told, so repeated calls don't tell them twice.
        if (!isOver || raid->Mission != 0 || !raid->Command || ToldOf(*player, *raid)) continue;
        // Reckoned first, because the fame is read from the summary right after. The raid stays
        // open: the attacker's own world gets its result only in Conclude.
        _archive.Reckon(*raid);
        const auto notes = Record({{"id", raid->Id}, {fameKey, (*raid->Summary())[fameKey]}});
        _game.TellOfBattle(*player, *raid, *notes);
        player->Kept->Set(toldKey, notes);
    }
}

// What his squad has given him stands in no world, so the rules spend his own units alone.
void PracticeBattles::LoseGifts(const PracticePlayer& player, const Dictionary& fallen) {
    if (fallen.Count() == 0) return;
    _hub.ChangeOnline(player.Name, [&](Halvex::OnlineRecordData& record) {
        if (!record.DonatedUnits) return;
        for (const auto& [code, count] : fallen) {
            // Gifts of a kind that he doesn't hold are skipped, and the count stops at 0: with 3
            // held and 5 fallen, 0 are left.
            if (int32_t* held = record.DonatedUnits->Find(code)) *held = std::max(*held - count.ToInt(), 0);
        }
    });
}

// A battle whose end never came counts as far as it was saved. With his next world the player hears how it ended.
void PracticeBattles::Settle(PracticePlayer& player) {
    const Ref<Raid> raid = OpenRaid(player);
    if (!raid) return;
    // Set before Conclude, so that the report and the news are made from a raid already marked as
    // cut short.
    raid->IsCutShort = true;
    if (raid->Command && Conclude(player, *raid, /*claimsChanges=*/false).empty()) {
        // Taken after Conclude, which has completed the command with trophies and time. Outside
        // missions the raid is by then published, and the news is a separate note for the
        // attacker.
        const Ref<Dictionary> news = raid->Summary();
        news->Set("attacks_by_us", true);
        news->Set("defender_name", NameOfDefender(*raid));
        news->Set("replay_available", raid->Mission == 0 && raid->War == 0);
        return player.Kept->Set(cutShortKey, news);
    }
    // Reached when nothing was saved or the rules refused the save. Conclude has not cleaned up in
    // either case, so the note, the war, the live display and the archive are cleared here.
    player.Kept->Remove(openKey);
    if (raid->War != 0) _game.Wars().Forget(*raid);
    ShowLive(*raid, 0);
    _archive.Forget(raid->Id);
}

// The squad sees in the online records who fights whom, and may watch. Of missions, those of an invasion are shown.
void PracticeBattles::ShowLive(const Raid& raid, int32_t until) {
    // Raid 41 is shown as "raid41". The same ident is used at the start and at the end, with until
    // as a Unix time in seconds, or 0 when the battle is over.
    const std::string ident = "raid" + std::to_string(raid.Id);
    if (raid.Mission != 0) {
        if (MissionValue(raid.Mission, "campaign_type") != "asteroid_invasion") return;
        return _hub.ChangeOnline(raid.Attacker.Name, [&](Halvex::OnlineRecordData& record) {
            record.LiveBattleSectionInvasionCampaign = {{}, ident, until};
        });
    }
    if (raid.War != 0) return ShowLiveInWar(raid, until);
    _hub.ChangeOnline(raid.Attacker.Name, [&](Halvex::OnlineRecordData& record) {
        record.LiveBattleSectionAttacker = {raid.Defender.Name, ident, until};
    });
    _hub.ChangeOnline(raid.Defender.Name, [&](Halvex::OnlineRecordData& record) {
        record.LiveBattleSectionDefender = {raid.Attacker.Name, ident, until};
    });
}

// Both squads hear of it.
void PracticeBattles::ShowLiveInWar(const Raid& raid, int32_t until) {
    const std::string ident = "raid" + std::to_string(raid.Id);
    _hub.ChangeOnline(raid.Attacker.Name, [&](Halvex::OnlineRecordData& record) {
        record.LiveBattleSectionAttackerSquadWar = {raid.Defender.Name, ident, until};
    });
    _hub.ChangeOnline(raid.Defender.Name, [&](Halvex::OnlineRecordData& record) {
        record.LiveBattleSectionDefenderSquadWar = {raid.Attacker.Name, ident, until};
    });
    const PracticeSquad *attackers = _game.Squads().Of(raid.Attacker.Name),
                        *defenders = _game.Squads().Of(raid.Defender.Name);
    // If either side has no squad, the online records above are still changed, but no message goes
    // out.
    if (!attackers || !defenders) return;
    // One number drives three fields. While until is a time, the defender is locked up to it and
    // the battle may be watched; with 0 it is over, and the lock falls on the start of 1970, long
    // past.
    const Halvex::SquadWarBattleResponse news{.AttackerName = Halvex::UserName(raid.Attacker.Name),
                                              .AttackerSquadName = Halvex::SquadName(attackers->Name),
                                              .DefenderName = Halvex::UserName(raid.Defender.Name),
                                              .DefenderSquadName = Halvex::SquadName(defenders->Name),
                                              .CanShowLiveReplay = until != 0,
                                              .DefenderLockedTill = DateTime::FromUnixSeconds(until),
                                              .BattleOver = until == 0};
    for (const PracticeSquad* squad : {attackers, defenders}) _hub.TellSquad(*squad, "OnSquadWarBattle", news);
}

void PracticeBattles::ComeHome(PracticeExchange& exchange) {
    PracticePlayer& player = exchange.Player;
    // A scan sends a world, too, and its answer has an opponent. Without this test the raid just
    // opened would be settled at once.
    if (player.IsGuest || exchange.Answer->Contains("opponent")) return;
    Settle(player);
    _raiders.Settle(player);
    // Whoever has closed the report has seen it. Whatever else he was told comes again with his next session.
    const Value* closed = FindPath(player.World.get(), {"client_values", "attacks", "seen_at"});
    // With seen_at 500, an attack of 500 is seen and one of 501 is new. If no report was ever
    // closed, nothing is seen.
    const auto isSeen = [&](const Dictionary& attack) {
        return closed && Int(attack, "created_at") <= closed->ToInt();
    };
    const Ref<List> attacks = _archive.SummariesWith("defender_uid", player.Uid);
    for (const Value& attack : *attacks) {
        if (!isSeen(*attack.AsDictionary())) continue;
        // The marks go into the archive's summaries and so last beyond this answer. The deep copy
        // is made afterwards, so it has them and can be changed freely.
        for (const char* mark : {"seen", "shown"}) attack.AsDictionary()->Set(mark, true);
    }
    const Ref<List> news = Value(attacks).DeepCopy().AsList();
    const Dictionary* cutShort = (*player.Kept)[cutShortKey].AsDictionary();
    const bool hasLearnt = RaidSide{.World = player.World}.Number("tutor", "completed") == 1;
    // The news of a cut-off battle leads the list and comes again with later worlds until its
    // report is closed. Once seen, or if the tutorial isn't completed, it is dropped for good.
    if (cutShort && hasLearnt && !isSeen(*cutShort))
        news->Insert(0, cutShort->Copy());
    else
        player.Kept->Remove(cutShortKey);
    exchange.Answer->Set("attacks", news);
}

// Replays

void PracticeBattles::ListReplays(PracticeExchange& exchange, const Dictionary& command) {
    const bool byUs = Bool(command, "replays_by_us", false);
    // Copied before the flag is set, because it depends on who asks: the same battle is "by us"
    // for the attacker and not for the defender.
    const Value attacks =
        Value(_archive.SummariesWith(byUs ? "attacker_uid" : "defender_uid", exchange.Player.Uid)).DeepCopy();
    for (const Value& attack : *attacks.AsList()) attack.AsDictionary()->Set("attacks_by_us", byUs);
    // Attacks by others go under the key that ComeHome uses, while his own get one of their own.
    exchange.Answer->Set(byUs ? "attacks_by_us" : "attacks", attacks);
}

void PracticeBattles::Replay(PracticeExchange& exchange, const Dictionary& command) {
    AnswerReplay(exchange, _archive.SummaryWith("id", command["replay_id"]));
}

// Links of other kinds are for other features.
void PracticeBattles::ReplayOfLink(PracticeExchange& exchange, const Dictionary& command) try {
    // The query is turned back into plain base64, decoded, deciphered and parsed. If a step fails,
    // the link isn't one of these, and the answer stays untouched, without even a replay_failure.
    const auto bytes =
        CryptoUtils::ConvertFromBase64Safely(CryptoUtils::ConvertBase64FromUrlFriendly(TextIn(command, "query", "")));
    const auto text = bytes ? _game.Rules().Cipher().Decrypt(*bytes) : std::nullopt;
    const Value query = text ? Json::Read(*text) : Value();
    if (!query.AsDictionary()) return;
    for (const char* key : {"replay_ident", "battle_replay_ident"}) {
        if (const Value* ident = query.AsDictionary()->Find(key))
            AnswerReplay(exchange, _archive.SummaryWith("ident", *ident));
    }
} catch (const Error&) {
}

void PracticeBattles::AnswerReplay(PracticeExchange& exchange, const Dictionary* summary) {
    // A summary can outlast its raid, so both are tested, and a replay that lacks either is
    // reported as a failure.
    const Ref<Raid> raid = summary ? _archive.Load(Int(*summary, "id")) : nullptr;
    if (!raid) return exchange.Answer->Set("replay_failure", true);
    raid->AnswerReplay(*exchange.Answer, *exchange.System);
    exchange.NeedsWorld = true;
}

// The attacker tells a watcher how far he has come, and the server adds the two worlds of his scan.
void PracticeBattles::StartLiveReplay(PracticeSession& session, const Halvex::InstantReplayStartRequest& request) {
    // The answer goes to the one who wants to watch and not to the attacker who sent this, so
    // without a watcher there is nothing to do.
    PracticeSession* watcher = _hub.Named(request.ToUser);
    if (!watcher) return;
    Halvex::InstantReplayStartResponse start;
    if (const Ref<Raid> raid = OpenRaid(*session.Player)) {
        start.BattleData = request.BattleData;
        start.WorldJson = Json::Write(raid->Attacker.World);
        start.OpponentWorldJson = Json::Write(raid->Defender.World);
    } else {
        // The watcher is told of the error, too, so that he isn't left waiting when the battle has
        // ended in the meantime.
        start.Error = {Halvex::ErrorCode::WorldNotFound};
    }
    PracticeHub::Tell(*watcher, "OnInstantReplayStart", start);
}

// Nothing refers to this object by name; it is here for what its construction does when the
// program starts.
const PracticeFeature::Registered<PracticeBattles> feature;

} // namespace
} // namespace orvanta
