#include "practice/battles/Rivals.h"

#include "config/ConfigConstants.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Landing.h"
#include "practice/battles/RaidArchive.h"

namespace orvanta {

using namespace rules;

static constexpr std::string_view formKey = "form", metKey = "met", raidsKey = "raids_suffered";
static constexpr int32_t bestForm = 4, opponentsRemembered = 3;
// A few scouts come to a beginner first. They take little, and leave him somebody to avenge.
static constexpr int32_t scouts = 4, scoutingTime = 30000, raidTime = 70000; // milliseconds

std::vector<const PracticePlayer*> Rivals::Ladder() const {
    const std::vector<std::string> squad = _game.ComputerMembers();
    std::vector<const PracticePlayer*> ladder;
    for (const Ref<PracticePlayer>& one : _game.ComputerPlayers()) {
        if (std::ranges::count(squad, one->Name) == 0) ladder.push_back(one.get());
    }
    std::ranges::stable_sort(ladder, {}, [](const auto* one) {
        const RaidSide side{.World = one->World};
        return std::pair(side.CenterLevel(), side.Fame());
    });
    return ladder;
}

// A new Command Centre alone wins no battle. So the player counts with the highest center up to his own of which
// somebody has an army that his can nearly match.
static int32_t CenterOfArmy(std::span<const Rivals::Rung> ladder, const Rivals::Standing& player) {
    const auto isMatched = [&](const Rivals::Rung& one) {
        return one.Center <= player.Center && one.Might > 0 && player.Might * 4 >= one.Might * 3;
    };
    int32_t center = player.Might > 0 ? 1 : player.Center;
    for (const Rivals::Rung& one : ladder) {
        if (isMatched(one)) center = std::max(center, one.Center);
    }
    return center;
}

// He begins with bases of the center that his army is worth, or where his fame has led him among them. Each good battle
// leads on to the next stronger one, each bad one back, as far as a center below. Only who is at his best meets those
// above him.
std::optional<size_t> Rivals::Choose(std::span<const Rung> ladder, const Standing& player) {
    const auto countOf = [&](auto is) { return std::ranges::count_if(ladder, is); };
    const int32_t center = CenterOfArmy(ladder, player), highest = center + (player.Form >= bestForm ? 1 : 0);
    const int64_t first = countOf([&](const Rung& one) { return one.Center < center - 1; }),
                  last = countOf([&](const Rung& one) { return one.Center <= highest; }) - 1,
                  own = countOf([&](const Rung& one) { return one.Center < center; }),
                  famous = countOf([&](const Rung& one) { return one.Fame < player.Fame; });
    const int64_t goal = std::clamp(std::max(own, famous) + player.Form, std::min(first, last), last);
    std::optional<size_t> best;
    int64_t least = 0;
    for (int64_t place = first; place <= last; ++place) {
        // Somebody whom he has just met is better than nobody.
        const int64_t away = std::abs(place - goal) + (ladder[place].IsShunned ? std::ssize(ladder) : 0);
        if (best && away >= least) continue;
        best = place;
        least = away;
    }
    return best;
}

const PracticePlayer* Rivals::Find(const Standing& standing, const List& shunned) const {
    const std::vector<const PracticePlayer*> ladder = Ladder();
    const Dictionary& config = *_game.Content().Config();
    std::vector<Rung> rungs;
    for (const PracticePlayer* one : ladder) {
        const RaidSide other{.World = one->World};
        const bool isShunned = std::ranges::count(shunned, one->Uid, &Value::ToText) > 0;
        rungs.push_back({other.Fame(), other.CenterLevel(), isShunned, other.Might(config)});
    }
    const auto place = Choose(rungs, standing);
    return place ? ladder[*place] : nullptr;
}

const PracticePlayer* Rivals::OpponentFor(const PracticePlayer& player, const List* shunned) const {
    const RaidSide side{.World = player.World};
    List all;
    const List* met = (*player.Kept)[metKey].AsList();
    for (const List* some : {shunned, met}) {
        if (some) std::ranges::for_each(*some, [&](const Value& uid) { all.Add(uid); });
    }
    const int64_t might = side.Might(*_game.Content().Config());
    return Find({side.Fame(), side.CenterLevel(), Int(*player.Kept, formKey, 0), might}, all);
}

void Rivals::Meet(PracticePlayer& player, const PracticePlayer& opponent) {
    player.Kept->Add(metKey, New<List>());
    List& met = *(*player.Kept)[metKey].AsList();
    if (LastMet(player) == opponent.Uid) return;
    met.Add(opponent.Uid);
    if (met.Count() > opponentsRemembered) met.RemoveAt(0);
}

std::string Rivals::LastMet(const PracticePlayer& player) {
    const List* met = (*player.Kept)[metKey].AsList();
    return met && met->Count() > 0 ? (*met)[met->Count() - 1].ToText() : "";
}

void Rivals::TakeResult(PracticePlayer& player, int32_t stars) {
    const int32_t form = Int(*player.Kept, formKey, 0);
    if (stars >= 4) player.Kept->Set(formKey, std::min(form + 1, bestForm));
    if (stars <= 1) player.Kept->Set(formKey, std::clamp(form - 1, -bestForm, 0)); // A defeat ends any series.
}

static bool ScoutsComeFirstTo(const PracticePlayer& player) { // A beginner meets them.
    constexpr int32_t firstSeriousCenter = 3;
    return RaidSide{.World = player.World}.CenterLevel() < firstSeriousCenter && Int(*player.Kept, raidsKey, 0) == 0;
}

// Nobody needs to fear a short break each time, nor to count on a quiet night.
int32_t Rivals::SecondsBeforeRaidOn(const PracticePlayer& player) {
    constexpr int32_t minute = 60, beforeScouts = 5 * minute;
    constexpr std::array byTurns{60 * minute, 20 * minute, 240 * minute, 120 * minute};
    return ScoutsComeFirstTo(player) ? beforeScouts : byTurns[Int(*player.Kept, raidsKey, 0) % byTurns.size()];
}

// Whose own base is about as strong as the player's, so that a new Command Centre alone brings nobody stronger. Who
// builds no defences at all has no peace either.
const PracticePlayer* Rivals::RaiderOf(const PracticePlayer& player) const {
    const Ref<List> raids = _archive.SummariesWith("defender_uid", player.Uid);
    const auto hasJustCome = [&](const PracticePlayer& one) {
        constexpr int32_t remembered = 2;
        return std::any_of(raids->begin(), raids->begin() + std::min(raids->Count(), remembered),
                           [&](const Value& raid) { return (*raid.AsDictionary())["attacker_uid"] == one.Uid; });
    };
    const Dictionary& config = *_game.Content().Config();
    const RaidSide target{.World = player.World};
    const int64_t strength = target.Strength(config);
    const PracticePlayer* best = nullptr;
    int64_t least = 0;
    for (const PracticePlayer* one : Ladder()) {
        const RaidSide side{.World = one->World};
        const int32_t behind = target.CenterLevel() - side.CenterLevel();
        if (!side.HasArmy() || behind < 0 || behind > 1 || hasJustCome(*one)) continue;
        const int64_t away = std::abs(side.Strength(config) - strength);
        if (best && away >= least) continue;
        best = one;
        least = away;
    }
    return best;
}

// Since raiders last won a star from him
int32_t Rivals::RaidsHeldOff(const PracticePlayer& player) const {
    const Ref<List> raids = _archive.SummariesWith("defender_uid", player.Uid);
    const auto isLost = [](const Value& raid) { return Int(*raid.AsDictionary(), "stars", 0) == 0; };
    return int32_t(std::find_if_not(raids->begin(), raids->end(), isLost) - raids->begin());
}

// By turns they bring all that the player himself could send, and half of it, and more after each raid that he has held
// off. They come to where the base is weakest, and are gone before everything has fallen.
Ref<Raid> Rivals::RaidOn(PracticePlayer& player, const Dictionary& wish) const {
    const PracticePlayer* attacker = RaiderOf(player);
    if (!attacker) return nullptr;
    const RaidSide side{.World = player.World};
    const bool isScouted = ScoutsComeFirstTo(player);
    const int32_t number = Int(*player.Kept, raidsKey, 0);
    player.Kept->Set(raidsKey, number + 1);
    const Ref<Raid> raid = _archive.Begin(*attacker, player);
    if (isScouted) {
        raid->LeaveHeroes(0);
        raid->Dismiss(scouts);
    } else {
        static constexpr std::array percents{75, 100, 50, 90};
        constexpr int32_t percentMoreForEachLost = 20, mostLost = 5;
        const int32_t percent =
            percents[number % percents.size()] + percentMoreForEachLost * std::min(RaidsHeldOff(player), mostLost);
        const Dictionary* heroes = (*player.World)["heroes"].AsDictionary();
        const int32_t room = side.Number("limits", "units") * percent / 100,
                      brought = raid->Attacker.Number("units", "count");
        raid->LeaveHeroes(heroes ? heroes->Count() * percent / 100 : 0);
        if (brought > room)
            raid->Dismiss(raid->Units() * room / brought);
        else if (percent > 100)
            raid->Recruit(raid->Units() * room / std::max(brought, 1));
    }
    raid->Recruit(Int(wish, "units", isScouted ? scouts : 0));
    // The two cannons of the first center reach everywhere, so they must fall first, and that takes its time.
    const bool isStormed = side.CenterLevel() == 1;
    const auto plan = isStormed ? Landing::Plan::Storm : Landing::Plan::BackDoor;
    Landing landing =
        wish.Contains("side") ? Landing::Any(Int(wish, "side")) : Landing::For(*raid, *_game.Content().Config(), plan);
    landing.Interval = Int(wish, "interval", landing.Interval);
    const int32_t time = isScouted ? scoutingTime : isStormed ? ConfigConstants::battle_time : raidTime;
    raid->PlanAttack(Int(wish, "time", time), landing);
    return raid;
}

} // namespace orvanta
