/*
 * Answers "/tv" with battles between computer players for the level asked about. The first
 * question for a level plans raids and stores their ids in the kept state; later ones find the
 * same ids there. The answer then polls the archive until the raids are no longer mere plans or
 * the wait runs out, and turns the fought ones into entries with squads, heroes and walls. An
 * answer can thus hold fewer battles than were planned, in which case it names an earlier time for
 * the next question.
 */
#include "core/collections/DictionaryUtils.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/RaidArchive.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/tops/PackedAnswers.h"

namespace orvanta {
namespace {

using rules::Int;
using rules::Record;

// The first number is also the length at which a level's plan counts as complete.
constexpr int32_t battlesOfLevel = 3, secondsValid = 120;
constexpr double longestWait = 7; // real seconds; then it shows what there is

// The TV shows battles between players of the computer. They are planned when their level is first watched, and fought
// by the checker: whoever watches sees the same.
class PracticeTv : public PracticeFeature {
public:
    explicit PracticeTv(const Server& server) : _game(server.Game), _archive(server.Game), _life(server.Life) {
        server.Web.On("/tv", [this](WebQuestion question) { return Answer(std::move(question)); });
    }

private:
    Task<WebAnswer> Answer(WebQuestion question);
    List& Planned(int32_t level); // ids of raids
    void Plan(int32_t level);
    Ref<Dictionary> EntryOf(Raid& raid, int32_t level, int32_t aiVersion);
    void AddSide(Dictionary& entry, std::string side, const RaidSide& player);

    PracticeGame& _game;
    RaidArchive _archive;
    CancellationToken _life;
};

// Creates what is missing on the way and returns a reference into the kept state, so an id added
// to the list is kept too. It relies on Add leaving an existing entry as it is; otherwise each
// call would empty the plan.
List& PracticeTv::Planned(int32_t level) {
    Dictionary& kept = *_game.State().Kept;
    kept.Add("tv", New<Dictionary>());
    Dictionary& levels = *kept["tv"].AsDictionary();
    const std::string key = std::to_string(level);
    levels.Add(key, New<List>());
    return *levels[key].AsList();
}

void PracticeTv::Plan(int32_t level) {
    const auto levelOf = [](const PracticePlayer* one) { return RaidSide{.World = one->World}.CenterLevel(); };
    std::vector<const PracticePlayer*> defenders, attackers;
    for (const Ref<PracticePlayer>& player : _game.ComputerPlayers()) defenders.push_back(player.get());
    attackers = defenders;
    // Those whose center is nearest to the watched level come first. The sort is stable, so equal
    // distances keep the order of the computer players.
    std::ranges::stable_sort(defenders, {}, [&](const auto* one) { return std::abs(levelOf(one) - level); });
    std::ranges::stable_sort(attackers, std::greater(), levelOf);
    List& planned = Planned(level);
    // Starts at what is already there, so a partly filled list is only topped up.
    for (int32_t number = planned.Count(); number < battlesOfLevel; ++number) {
        const PracticePlayer* defender = defenders[number];
        // Nobody may attack himself, and a defender is out for the later battles too. With centers
        // A9, B7, C6, D5, E4, F3 and level 6, the battles are A against C, D against B and F
        // against D. A full plan takes three players out and then still needs a third attacker, so
        // it calls for at least six computer players.
        std::erase(attackers, defender);
        // The numbers differ so that not all end alike.
        const int32_t units = 10 + 25 * number;
        const Ref<Raid> raid = _archive.Begin(*attackers[number], *defender);
        // The three battles get 10, 35 and 60 units.
        _archive.PlanShow(*raid, units);
        planned.Add(raid->Id);
    }
}

Task<WebAnswer> PracticeTv::Answer(WebQuestion question) {
    const Value asked = PackedAnswers::Read(question);
    if (!asked.AsDictionary()) co_return WebAnswer{.Status = 400};
    const int32_t level = Int(*asked.AsDictionary(), "cc_level", 1),
                  version = Int(*asked.AsDictionary(), "ai_version", 0);
    // The plan is complete before this coroutine first suspends, so a question that arrives during
    // the wait below finds the list full and waits for the same battles.
    if (Planned(level).Count() < battlesOfLevel) Plan(level);
    const auto fought = New<List>();
    const auto look = [&] {
        // Each look builds the list anew; without clearing, a battle found in one round would be
        // added again in the next.
        fought->Clear();
        for (const Value& id : Planned(level)) {
            const Ref<Raid> raid = _archive.Load(id.ToInt());
            if (raid && !raid->IsPlan) fought->Add(EntryOf(*raid, level, version));
        }
        return fought->Count() == battlesOfLevel;
    };
    // The look comes before the clock, so battles already fought are answered without delay, and
    // when the time is up the list is fresh from a last look.
    for (const double start = Time::Real(); !look() && Time::Real() - start < longestWait;)
        co_await Frame::Delay(0.3f, TimeKind::Real, _life);
    const bool isWhole = fought->Count() == battlesOfLevel;
    const int32_t now = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
    // A whole list names a time 120 seconds ahead, a partial one only 5, so that the missing
    // battles are soon asked for.
    co_return PackedAnswers::Write(
        Record({{"result", fought}, {"next", now + (isWhole ? secondsValid : 5)}, {"cc_level", level}}));
}

void PracticeTv::AddSide(Dictionary& entry, std::string side, const RaidSide& player) {
    const PracticeSquad* squad = _game.Squads().Of(player.Name);
    entry.Set(side + "_fame", player.Fame());
    // Without a squad the squad fields are left out altogether; only the fame is set.
    if (!squad) return;
    entry.Set(side + "_squad_id", squad->Id);
    entry.Set(side + "_squad_name", squad->Name);
    entry.Set(side + "_squad_lvl", squad->Level);
    entry.Set(side + "_squad_badge", WriteField(squad->Badge));
}

Ref<Dictionary> PracticeTv::EntryOf(Raid& raid, int32_t level, int32_t aiVersion) {
    _archive.ConcludeShow(raid);
    const Ref<Dictionary> entry = raid.Summary();
    AddSide(*entry, "attacker", raid.Attacker);
    AddSide(*entry, "defender", raid.Defender);
    // This is the level that was asked for. The defender's own center may differ, since he was
    // only among the nearest to it.
    entry->Set("defender_cc_level", level);
    entry->Set("ai_version", aiVersion);
    // Derived from the id, so the numbers look varied but are the same for every viewer. Raid 50
    // gets 1850 % 900 = 50 views and 550 % 60 = 10 shares.
    entry->Set("view_count", raid.Id * 37 % 900);
    entry->Set("sharing_count", raid.Id * 11 % 60);
    const auto heroes = New<List>(), full = New<List>();
    for (const auto& [id, hero] : *(*raid.Attacker.World)["heroes"].AsDictionary()) {
        const int32_t code = Int(*hero.AsDictionary(), "code", 0);
        // Only heroes whose code occurs in attack_info are listed; without that section both lists
        // stay empty.
        const Dictionary* fought = (*entry)["attack_info"].AsDictionary();
        if (!fought || !fought->Contains(std::to_string(code))) continue;
        heroes->Add(code);
        full->Add(hero);
    }
    entry->Set("heroes", heroes);
    entry->Set("heroes_full", full);
    // They are counted by code.
    std::map<int32_t, int32_t> walls;
    int32_t all = 0;
    for (const auto& [id, object] : *(*raid.Defender.World)["map"].AsDictionary()) {
        const int32_t code = Int(*object.AsDictionary(), "code", 0);
        // The integer division keeps the codes from 20100 to 20199.
        if (code / 100 != 201) continue;
        ++walls[code];
        ++all;
    }
    // The most frequent code wins. The map is sorted by code, so of two equally frequent ones the
    // lower is taken.
    const auto main = std::ranges::max_element(walls, {}, [](const auto& kind) { return kind.second; });
    // For a base without walls the two main fields are missing, while the total is still written
    // as 0.
    if (main != walls.end()) {
        entry->Set("walls_main_lvl", main->first);
        entry->Set("walls_main_lvl_cnt", main->second);
    }
    entry->Set("walls_total_cnt", all);
    return entry;
}

const PracticeFeature::Registered<PracticeTv> feature;

} // namespace
} // namespace orvanta
