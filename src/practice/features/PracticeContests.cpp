/*
 * Answers a web request by having battles fought for a made-up player, and returns their summaries
 * as a JSON list. Play makes the contestant, gets a raid for each battle from AttackOn or from the
 * rivals, and hands it to Fight, which puts it into the archive and waits for the checker. Battles
 * run one after another, and against scanned opponents each result changes the contestant before
 * the next opponent is chosen.
 */
#include "config/ConfigConstants.h"
#include "engine/base/Guid.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/outside/Peer.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Landing.h"
#include "practice/battles/RaidArchive.h"
#include "practice/battles/Rivals.h"
#include "practice/worlds/WorldMaker.h"

namespace orvanta {
namespace {

using namespace rules;

// The computer plays against itself, to show how hard its bases and its raids are. `scripts/rivals` asks for it.
class PracticeContests : public PracticeFeature {
public:
    explicit PracticeContests(const Server& server)
        : _game(server.Game)
        , _archive(server.Game)
        , _rivals(server.Game, _archive)
        , _life(server.Life) {
        server.Web.On("/practice/contest", [this](WebQuestion question) { return Play(std::move(question)); });
    }

private:
    Task<WebAnswer> Play(WebQuestion question);
    Ref<PracticePlayer> Contestant(const Dictionary& recipe) const;
    const PracticePlayer* Named(const std::string& name);
    Ref<Raid> AttackOn(const PracticePlayer& player, const PracticePlayer& opponent, bool isSound);
    // Keeps a reference across its waits, so the caller must hold the raid until this is done, as
    // Play does with its Ref.
    Task<> Fight(Raid& raid);

    PracticeGame& _game;
    // Members are built in the order of their declaration, and _rivals takes _archive, so the
    // archive has to stand before it.
    RaidArchive _archive;
    Rivals _rivals;
    CancellationToken _life;
};

Ref<PracticePlayer> PracticeContests::Contestant(const Dictionary& recipe) const {
    const auto player = New<PracticePlayer>();
    player->Name = "contestant";
    player->Uid = Guid::Create().ToText(); // Earlier contests are not his.
    const Situation situation(_game.Content().Folder(), player->Name, recipe);
    player->World = WorldMaker::Make(*_game.Content().Config(), situation, _game.NowMilliseconds() / 1000);
    return player;
}

const PracticePlayer* PracticeContests::Named(const std::string& name) {
    // The computer's players are searched first, so they win when a name is in both lists.
    for (const auto* players : {&_game.ComputerPlayers(), &_game.MissionBases()}) {
        const auto found = std::ranges::find(*players, name, [](const auto& one) { return one->Name; });
        if (found != players->end()) return found->get();
    }
    throw ArgumentError("contest", "nobody is called " + name);
}

Ref<Raid> PracticeContests::AttackOn(const PracticePlayer& player, const PracticePlayer& opponent, bool isSound) {
    const Ref<Raid> raid = _archive.Begin(player, opponent);
    const auto plan = isSound ? Landing::Plan::Storm : Landing::Plan::Scatter;
    raid->PlanAttack(ConfigConstants::battle_time, Landing::For(*raid, *_game.Content().Config(), plan));
    return raid;
}

// The checker fights it, and the rules tell how it has ended.
Task<> PracticeContests::Fight(Raid& raid) {
    _archive.Store(raid);
    // The raid is stored before its id is queued, so that it can be loaded once the id is seen.
    // The loop looks once a frame until the id has left the queue.
    _archive.Waiting().Add(raid.Id);
    while (std::ranges::count(_archive.Waiting(), raid.Id, &Value::ToInt) > 0) co_await Frame::Next(_life);
    // The outcome is in the archived raid, not yet in the one passed in. The archive forgets it
    // before the check, so a failed battle is dropped there too.
    const Ref<Raid> fought = _archive.Load(raid.Id);
    _archive.Forget(raid.Id);
    if (!fought || fought->IsPlan) throw Error("The checker could not fight a battle.");
    raid.Command = fought->Command;
    raid.Command->Set("at", raid.ScannedAt);
    raid.Command->Set("battle_trophies", raid.Trophies());
    // Copies of both worlds go in, so what the contestant keeps of the battle is left to Play.
    _game.Rules().CarryBattle(raid.Attacker.CopyOfWorld(), raid.Defender.CopyOfWorld(), raid.Command,
                              /*claimsChanges=*/false);
}

// {"player": recipe, "battles": 20, "is_sound": true} goes on from one opponent of the scan to the next. "opponents"
// names them instead, and with "is_raided" he is the one who is attacked.
Task<WebAnswer> PracticeContests::Play(WebQuestion question) {
    const Value asked = Json::Read({reinterpret_cast<const char*>(question.Body.data()), question.Body.size()});
    const Dictionary* wish = asked.AsDictionary();
    if (!wish || !(*wish)["player"].AsDictionary()) co_return WebAnswer{.Status = 400};
    const Ref<PracticePlayer> player = Contestant(*(*wish)["player"].AsDictionary());
    const List* named = (*wish)["opponents"].AsList();
    const bool isRaided = Bool(*wish, "is_raided", false), isSound = Bool(*wish, "is_sound", true);
    const auto results = New<List>();
    // Without "battles" each named opponent is met once, and without names nothing is fought. With
    // 5 battles and 3 names the indexes run 0, 1, 2, 0, 1.
    for (int32_t number = 0; number < Int(*wish, "battles", named ? named->Count() : 0); ++number) {
        const PracticePlayer* opponent =
            named ? Named((*named)[number % named->Count()].ToText()) : _rivals.OpponentFor(*player);
        const Ref<Raid> raid = isRaided ? _rivals.RaidOn(*player) : AttackOn(*player, *opponent, isSound);
        co_await Fight(*raid);
        const Ref<Dictionary> summary = raid->Summary();
        results->Add(summary);
        if (isRaided) _archive.Summaries().Insert(0, summary); // The next raid is another one's.
        // What follows is for scanned opponents alone. In raids and against named opponents the
        // steps below are left out, so the contestant gains no fame from one battle to the next.
        if (isRaided || named) continue;
        Rivals::Meet(*player, *opponent);
        Rivals::TakeResult(*player, Int(*summary, "stars", 0));
        Dictionary& user = *(*player->World)["user"].AsDictionary();
        user.Add("stats", New<Dictionary>());
        Dictionary& stats = *user["stats"].AsDictionary();
        // Fame may fall but stops at zero: 10 with a change of -25 gives 0.
        stats.Set("fame", std::max(Int(stats, "fame", 0) + Int(*summary, "fame_for_attacker", 0), 0));
    }
    const std::string text = Json::Write(results);
    co_return WebAnswer{200, {{"Content-Type", "application/json"}}, Bytes(text.begin(), text.end())};
}

const PracticeFeature::Registered<PracticeContests> feature;

} // namespace
} // namespace orvanta
