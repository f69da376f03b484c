/*
 * Ranks players and squads by fame or points and sends the rankings over the hub, over the web and
 * inside profiles. The rankings rest on Standings, which is worked out afresh at each call from
 * the crowd, the computer's players and the saved players, and holds present and old places
 * together. SumsOfSquads folds these standings into squads, while its caller chooses the points
 * and how to add them up. An appointment in the agenda ends the two-week competition; its handler
 * plans the next one and then pays the best squads. A hook on requests notes the highest fame,
 * which profiles show.
 */
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/Peer.h"
#include "features/squad/LoyaltyHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/ConfigSearchHelper.h"
#include "net/messages/TopMessages.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/tops/PackedAnswers.h"
#include "practice/tops/PracticeCrowd.h"
#include "sync/records/Ranking.h"

namespace orvanta {
namespace {

using namespace Halvex;
using rules::Int;
using rules::Record;

// The neighbours are counted on either side of the player, so up to 11 rows surround him, his own
// included.
constexpr size_t placesShown = 100, neighbours = 5;
constexpr int32_t secondsValid = 60;
constexpr std::string_view highestFameKey = "highest_fame";

// Player is borrowed from the game and not owned. The places count from 1 and stay 0 until
// Standings has sorted the list.
struct Standing {
    const PracticePlayer* Player;
    int32_t Fame, OldFame, Place = 0, OldPlace = 0;
};

// Leaderboards by fame, and the profiles of all who stand in them.
class PracticeTops : public PracticeFeature {
public:
    explicit PracticeTops(const Server& server) : _game(server.Game) {
        _game.Agenda().On(competition, [this](const PracticeAppointment&) { PayBestSquads(); });
        // One appointment is meant to stand at a time: it is planned here when the agenda has
        // none, and afterwards PayBestSquads plans the next.
        if (!_game.Agenda().Find(competition, "")) PlanCompetition();
        server.Hub.On("TopUsers", this, &PracticeTops::TopUsers);
        server.Hub.On("TopSquads", this, &PracticeTops::TopSquads);
        server.Hub.On("SquadChallengeStatus", this, &PracticeTops::SquadChallengeStatus);
        server.Hub.On("TopSquadsForMicropass", this, &PracticeTops::TopSquadsForMicropass);
        server.Web.On("/get_topg_v2", [this](WebQuestion question) {
            return Task<WebAnswer>::Done(PackedAnswers::Write(TopByWeb(question.Query)));
        });
        _game.OnRequest([](PracticeExchange& exchange) { NoteFame(exchange.Player); });
        _game.OnCommand("get_profile", [this](PracticeExchange& exchange, const Dictionary& command) {
            ShowProfile(exchange, command);
        });
    }

private:
    static constexpr const char* competition = "end of the squads' competition"; // in the agenda
    static constexpr int64_t twoWeeks = 14 * 86400;
    // Competitions begin at whole multiples of two weeks (1209600 seconds) since the Unix epoch,
    // so no start has to be stored. At second 3000000 the remainder is 580800 and the start is
    // 2419200.
    int64_t StartOfCompetition() const {
        const int64_t now = _game.NowMilliseconds() / 1000;
        return now - now % twoWeeks;
    }

    static void NoteFame(PracticePlayer& player);
    std::vector<Standing> Standings();
    TopUser RowOf(const Standing& standing);
    TopUsersResponse TopUsers(PracticeSession& session);
    Ref<Dictionary> TopByWeb(std::string_view query);
    // Squad is borrowed. The present place has no field, since it follows from the position in the
    // list that SumsOfSquads returns, while the old one would be lost in the second sorting.
    struct Sum {
        const PracticeSquad* Squad;
        int32_t Points = 0, OldPoints = 0, OldPlace = 0;
    };
    using PointsOf = std::function<std::pair<int32_t, int32_t>(const Standing&)>; // now, and at the last ranking
    using Total = std::function<int32_t(std::vector<int32_t>)>;                   // of what the members have
    std::vector<Sum> SumsOfSquads(const PointsOf& pointsOf, const Total& total);
    // A squad's fame is whatever FameOf makes of its members' fames, not necessarily their plain
    // sum. The caller still chooses which fame counts: TopSquads takes the present one,
    // PayBestSquads adds what is still to come.
    std::vector<Sum> SquadsByFame(const PointsOf& famesOf) {
        return SumsOfSquads(famesOf,
                            [](std::vector<int32_t> fames) { return PracticeSquads::FameOf(std::move(fames)); });
    }
    TopSquadsResponse TopSquads(PracticeSession&);
    SquadChallengeStatusResponse SquadChallengeStatus(PracticeSession&);
    void PlanCompetition();
    void PayBestSquads();
    TopSquadsForMicropassResponse TopSquadsForMicropass(PracticeSession&, const TopSquadsForMicroPassRequest& request);
    void ShowProfile(PracticeExchange& exchange, const Dictionary& command);
    DateTime Expiry() const { return DateTime::FromUnixSeconds(_game.NowMilliseconds() / 1000 + secondsValid); }

    PracticeGame& _game;
};

int32_t StatOf(const PracticePlayer& player, std::string_view key) {
    return DictionaryUtils::Get(*player.World, "user", "stats", key);
}

// Before the next raid may take some of it. His highest fame is no part of the rules.
void PracticeTops::NoteFame(PracticePlayer& player) {
    // Guests have nothing noted, and without a world there is no fame to read.
    if (player.IsGuest || !player.World) return;
    const int32_t fame = StatOf(player, "fame");
    // The note can rise but not fall, so that a fame lost since then still shows in the profile.
    if (fame > DictionaryUtils::GetIntOrDefault(player.Kept.get(), highestFameKey, 0))
        player.Kept->Set(highestFameKey, fame);
}

// The computer's players have risen or fallen a little since the last ranking.
std::vector<Standing> PracticeTops::Standings() {
    std::vector<Standing> all;
    const auto add = [&](const PracticePlayer& player, bool isComputer) {
        const int32_t fame = StatOf(player, "fame");
        // The low byte of the hash gives a drift from -128 to 127. It depends on the name alone,
        // so the computer's players keep the same drift from one call to the next.
        const auto drift = static_cast<int32_t>(Strings::Hash(player.Name) & 0xff) - 128;
        // With a fame of 2550 and a drift of 64, the old fame is 2550 + 25 * 64 / 20 = 2630; the
        // change stays within about 6.4 percent. Whole hundreds are taken first, so a fame below
        // 100 does not move. Real players have no older fame on record and get the present one
        // twice.
        all.push_back({&player, fame, isComputer ? fame + fame / 100 * drift / 20 : fame});
    };
    for (const Ref<PracticePlayer>& player : _game.Crowd().Players()) add(*player, /*isComputer=*/true);
    for (const Ref<PracticePlayer>& player : _game.ComputerPlayers()) add(*player, /*isComputer=*/true);
    for (const auto& [uid, player] : _game.State().Players) {
        // Players without a world or a name stay out, so those who search the list for the asker
        // have to allow for his absence.
        if (player->World && !player->IsNameless) add(*player, /*isComputer=*/false);
    }
    // The old order is sorted and numbered first, because the second sorting moves the rows. The
    // list is returned in the present order, and callers rely on index 0 being place 1.
    std::ranges::stable_sort(all, StandsBefore, [](const Standing& one) {
        return RankedBy{one.OldFame, one.Player->Name};
    });
    for (size_t place = 0; place < all.size(); ++place) all[place].OldPlace = static_cast<int32_t>(place) + 1;
    std::ranges::stable_sort(all, StandsBefore, [](const Standing& one) {
        return RankedBy{one.Fame, one.Player->Name};
    });
    for (size_t place = 0; place < all.size(); ++place) all[place].Place = static_cast<int32_t>(place) + 1;
    return all;
}

TopUser PracticeTops::RowOf(const Standing& standing) {
    TopUser row;
    row.TopPlace = TopPlace(standing.Place);
    row.OldTopPlace = TopPlace(standing.OldPlace);
    row.Name = UserName(standing.Player->Name);
    row.Fame = Fame(standing.Fame);
    row.OldFame = Fame(standing.OldFame);
    row.UserLevel = UserLevel(StatOf(*standing.Player, "level"));
    row.HasGoldenPass = standing.Player->HasGoldenPass(_game.NowMilliseconds() / 1000);
    // An id of 0 stands for no squad, and SquadId then stays unset, which TopUsers checks before
    // it looks the squad up.
    if (const int32_t squad = _game.Squads().IdOf(standing.Player->Name)) row.SquadId = SquadId(squad);
    return row;
}

TopUsersResponse PracticeTops::TopUsers(PracticeSession& session) {
    TopUsersResponse top;
    const std::vector<Standing> all = Standings();
    // When the player is not in the list, own equals all.size() and nobody counts as his
    // neighbour.
    const size_t own = std::ranges::find(all, session.Player.get(), &Standing::Player) - all.begin();
    for (size_t place = 0; place < all.size(); ++place) {
        // Neighbours matter only to somebody beyond the first hundred. With own at 102, indices 97
        // to 107 are near: 97 to 99 are already among the first, and 100 to 107 go to
        // EpsilonUsers, so no row is sent twice. The sums stand on the side that keeps the
        // unsigned numbers from falling below zero.
        const bool isNeighbour =
            own >= placesShown && own < all.size() && place + neighbours >= own && place <= own + neighbours;
        if (place >= placesShown && !isNeighbour) continue;
        const TopUser row = RowOf(all[place]);
        (place < placesShown ? top.TopUsers : top.EpsilonUsers)->push_back(row);
        // The squad is described once however many of its members are listed, as the map is keyed
        // by its id.
        const PracticeSquad* squad = row.SquadId ? _game.Squads().Find(row.SquadId->AsPrimitive()) : nullptr;
        if (squad)
            (*top.TopUsersSquads)[*row.SquadId] = {*row.SquadId,           squad->Badge,
                                                   SquadName(squad->Name), SquadLevel(squad->Level),
                                                   SquadExp(squad->Exp),   SquadLeagueLevel()};
    }
    top.CacheExpireAt = Expiry();
    return top;
}

// The older ranking: the first places, those around the player, and what fame each place takes.
Ref<Dictionary> PracticeTops::TopByWeb(std::string_view query) {
    const std::vector<Standing> all = Standings();
    // The whole query is compared with the escaped uid, so any further parameter makes it match
    // nobody.
    const auto asks = [query](const Standing& each) { return query == "uid=" + Uri::Escape(each.Player->Uid); };
    const auto own = std::ranges::find_if(all, asks) - all.begin();
    const auto first = New<List>(), around = New<List>(), points = New<List>();
    for (size_t place = 0; place < all.size(); ++place) {
        const Standing& each = all[place];
        const Ref<Dictionary> row = Record({{"n", each.Player->Name},
                                            {"p", each.Place},
                                            {"op", each.OldPlace},
                                            {"f", each.Fame},
                                            {"o", each.OldFame},
                                            {"lvl", StatOf(*each.Player, "level")},
                                            {"i", _game.Squads().IdOf(each.Player->Name)}});
        if (place < placesShown) first->Add(row);
        // Unlike in TopUsers, a row may stand in both lists: a player at place 3 finds himself
        // among the first and in his excerpt. If nobody matches, own is all.size() and the excerpt
        // holds the last five.
        if (place + neighbours >= size_t(own) && place <= size_t(own) + neighbours) around->Add(row);
        // Every tenth index gives the places 1, 11, 21 and so on, each with the fame that holds
        // it.
        if (place % 10 == 0) points->Add(Record({{"p", each.Place}, {"f", each.Fame}}));
    }
    return Record({{"top100", first},
                   {"top_excerpt", around},
                   {"top_points", points},
                   {"squads", New<Dictionary>()},
                   {"next", static_cast<int32_t>(_game.NowMilliseconds() / 1000) + secondsValid}});
}

std::vector<PracticeTops::Sum> PracticeTops::SumsOfSquads(const PointsOf& pointsOf, const Total& total) {
    // The map points into players, which therefore must not change or go away while the squads are
    // summed. Nothing that is returned refers to it.
    std::map<std::string, const Standing*, std::less<>> byName;
    const std::vector<Standing> players = Standings();
    for (const Standing& player : players) byName.emplace(player.Player->Name, &player);
    std::vector<Sum> sums;
    for (const Ref<PracticeSquad>& squad : _game.Squads().All()) {
        std::vector<int32_t> now, before;
        for (const PracticeMember& member : squad->Members) {
            const auto found = byName.find(member.Name);
            // Apprentices do not count for the squad, and a member who has no standing is left out
            // of both lists, so that now and before always cover the same people.
            if (member.Role == SquadMemberRole::apprentice || found == byName.end()) continue;
            const auto [points, oldPoints] = pointsOf(*found->second);
            now.push_back(points);
            before.push_back(oldPoints);
        }
        sums.push_back({squad.get(), total(std::move(now)), total(std::move(before))});
    }
    // As in Standings, the old places are fixed before the rows are put into the present order,
    // and the index in the result plus one is the present place.
    std::ranges::stable_sort(sums, StandsBefore, [](const Sum& one) {
        return RankedBy{one.OldPoints, one.Squad->Name};
    });
    for (size_t place = 0; place < sums.size(); ++place) sums[place].OldPlace = static_cast<int32_t>(place) + 1;
    std::ranges::stable_sort(sums, StandsBefore, [](const Sum& one) { return RankedBy{one.Points, one.Squad->Name}; });
    return sums;
}

static std::pair<int32_t, int32_t> FamesOf(const Standing& player) {
    return {player.Fame, player.OldFame};
}

TopSquadsResponse PracticeTops::TopSquads(PracticeSession&) {
    TopSquadsResponse top;
    for (const Sum& sum : SquadsByFame(FamesOf)) {
        TopSquad& row = top.TopSquads->emplace_back();
        // The row has already been added, so the size is its place, beginning with 1.
        row.Place = TopPlace(static_cast<int32_t>(top.TopSquads->size()));
        row.OldPlace = TopPlace(sum.OldPlace);
        row.SquadName = SquadName(sum.Squad->Name);
        row.SquadId = SquadId(sum.Squad->Id);
        row.TotalFame = Fame(sum.Points);
        row.MembersCount = sum.Squad->Count();
        row.SquadBadge = sum.Squad->Badge;
        row.SquadLevel = SquadLevel(sum.Squad->Level);
        row.SquadExp = SquadExp(sum.Squad->Exp);
    }
    top.CacheExpireAt = Expiry();
    return top;
}

// The squads compete for two weeks at a time.
SquadChallengeStatusResponse PracticeTops::SquadChallengeStatus(PracticeSession&) {
    return {.StartedAt = DateTime::FromUnixSeconds(StartOfCompetition()),
            .TotalTime = TimeSpan::FromSeconds(twoWeeks),
            .TournamentId = {},
            .PreviousTournamentId = {}};
}

void PracticeTops::PlanCompetition() {
    // The end of the running period, worked out from the clock at the moment of the call.
    _game.Agenda().Add(static_cast<int32_t>(StartOfCompetition() + twoWeeks), competition, "");
}

// Each member of the first squads wins what the ranking promises, or a part of it when he has joined since the start.
void PracticeTops::PayBestSquads() {
    // Called once the old period is over, this sets the end of the new one. It comes before the
    // paying, so the chain of competitions goes on whatever the prizes come to.
    PlanCompetition();
    // Battles that were cut off have to be told of before the ranking is made, since their outcome
    // may bear on the fame that is compared.
    _game.TellOfCutOffBattles();
    // Fame that is still on its way to a player counts for this competition, though TopSquads does
    // not show it yet. The old fame stays as it is and cannot affect who is paid, as the list is
    // ordered by the present sum.
    const auto fames = [this](const Standing& player) {
        return std::pair(player.Fame + _game.FameToCome(*player.Player), player.OldFame);
    };
    const Value* prizes = FindPath(_game.Content().Config().get(), {"top_challenges", "squads_biweekly", "prizes"});
    const std::vector<Sum> squads = SquadsByFame(fames);
    // The shorter of the two lists sets the limit: places without a prize pay nothing, and prizes
    // without a squad are left over.
    for (int32_t place = 0; place < std::min<int32_t>(prizes->AsList()->Count(), std::ssize(squads)); ++place) {
        for (const PracticeMember& member : squads[place].Squad->Members) {
            PracticePlayer* person = _game.State().Named(member.Name);
            // Just after the end, StartOfCompetition already gives the start of the new period,
            // which is the end of the one being paid. A member who joined 7 days before it gets
            // half, so 1000 becomes 1000 * 604800 / 1209600 = 500. Longer membership is cut to two
            // weeks, and joining after the end gives zero or less and no letter. The product is
            // made in 64 bits, as it may outgrow 32.
            const int64_t belonged = std::min(StartOfCompetition() - member.Since, twoWeeks),
                          prize = (*prizes->AsList())[place].ToInt() * belonged / twoWeeks;
            // A member whom the state does not know, or an apprentice, gets no letter, though his
            // squad is paid.
            if (person && member.Role != SquadMemberRole::apprentice && prize > 0)
                PracticeLetters(_game, *person)
                    .AddReward("spice " + std::to_string(prize), "ftc_squad_competition_title",
                               "practice_competition_prize");
        }
    }
}

// A micro pass is known by its resource. Players have as much as they won, the computer's by their fame.
TopSquadsForMicropassResponse PracticeTops::TopSquadsForMicropass(PracticeSession&,
                                                                  const TopSquadsForMicroPassRequest& request) {
    constexpr int32_t famePerPoint = 40, best = 3;
    const std::string resource = request.PassId.ToString();
    const auto points = [&](const Standing& standing) {
        const PracticePlayer& player = *standing.Player;
        const int32_t won = DictionaryUtils::Get(*player.World, "user", "resources", resource);
        // What was won is read from the resource named like the pass, with no older amount on
        // record, so it stands for both rankings. For the computer's members a fame of 3000 makes
        // 3000 / 40 = 75 points.
        if (!_game.Squads().IsComputer(player.Name)) return std::pair(won, won);
        return std::pair(standing.Fame / famePerPoint, standing.OldFame / famePerPoint);
    };
    // Here the points are simply added up, where the fame rankings use FameOf.
    const auto sumUp = [](const std::vector<int32_t>& all) { return std::accumulate(all.begin(), all.end(), 0); };
    TopSquadsForMicropassResponse top;
    for (const Sum& sum : SumsOfSquads(points, sumUp)) {
        // Taken before the row is added, hence the one on top of the size.
        const auto place = static_cast<int32_t>(top.TopSquads->size()) + 1;
        top.TopSquads->push_back({.RankPosition = TopPlace(place),
                                  .LastRankPosition = TopPlace(sum.OldPlace),
                                  .SquadId = SquadId(sum.Squad->Id),
                                  .SquadName = SquadName(sum.Squad->Name),
                                  .SquadBadge = sum.Squad->Badge,
                                  .SquadTotalPoints = MicropassPoints(sum.Points),
                                  .ResultPosition = place <= best ? "best" : "others",
                                  .IsTargetSquad = sum.Squad->Id == request.TargetSquadId.AsPrimitive()});
    }
    top.UpdatedAt = DateTime::FromUnixSeconds(_game.NowMilliseconds() / 1000);
    top.CacheExpireAt = Expiry();
    return top;
}

// ---- Profiles

// Hundredths of a level: the mean of what the player has learnt or built. All that the former command center allowed
// counts as much as the present one's level, and what this one adds fills the way to the next.
int32_t RatingOf(const Dictionary* levels, bool isAttack, int32_t center) {
    using Search = ConfigSearchHelper;
    const ConfigQueryHelpers& config = *StaticDependenciesHolder::ConfigQueryHelpers;
    // The last fitting entry wins, so the chain has to run from the lowest level to the highest.
    const auto lastOf = [](const Search::Levels& chain, std::string_view needs, int32_t has) { // 0: none is allowed
        int32_t last = 0;
        for (const Dictionary* level : chain)
            if (Int(*level, needs, 0) <= has) last = Int(*level, "level", 0);
        return last;
    };
    constexpr const char *research = "ResearchLevel", *building = "CommandCenterLevel";
    const Dictionary* laboratory = config.GetConfigItemByCode(GlobalConstants::ObjectsClassIds::Laboratory + 1);
    const auto allowedBy = [&](int32_t level, int32_t classId) { // the last level of that class
        if (!isAttack) return lastOf(Search::BuildingLevels(config.GetConfigItemByCode(classId + 1)), building, level);
        // A unit hangs on the command center by two steps: the center's level bounds the
        // laboratory, and the laboratory's level bounds what can be researched. Buildings depend
        // on the center directly.
        const int32_t taught = lastOf(Search::BuildingLevels(laboratory), building, level);
        return lastOf(Search::UnitLevels(config.GetConfigUnitByCode(classId + 1)), research, taught);
    };
    int32_t sum = 0, count = 0;
    for (const auto& [key, value] : levels ? *levels : Dictionary()) {
        const int32_t code = value.AsDictionary() ? Int(*value.AsDictionary(), "code", 0) : value.ToInt();
        const Dictionary* present = isAttack ? config.GetConfigUnitByCode(code) : config.GetConfigItemByCode(code);
        // Units count when they can be researched, and things on the map when their code lies from
        // 10000 to 29999. Codes unknown to the config are skipped in both cases.
        const bool counts = isAttack ? present && present->Contains(research) : code >= 10000 && code < 30000;
        if (!present || !counts) continue;
        const int32_t level = Int(*present, "level", 0), classId = Int(*present, "class_id", 0);
        const int32_t before = allowedBy(center - 1, classId), last = allowedBy(center, classId);
        // What this command center does not allow at all says nothing about how far the player has
        // come.
        if (last == 0) continue;
        // When the present center allows nothing beyond the former, whoever has reached that level
        // gets the full hundred, and a division by zero is avoided.
        const int32_t added = last > before ? 100 * (level - before) / (last - before) : 100;
        // With center 8, 6 levels allowed before and 8 now, level 3 gives 800 * 3 / 6 = 400, level
        // 6 gives 800, level 7 gives 850 and level 8 gives 900. A level beyond the allowed stops
        // at 900 too. If before is 0, a level of 0 or more takes the second branch, so nothing is
        // divided by it.
        sum += level < before ? 100 * center * level / before : 100 * center + std::min(added, 100);
        ++count;
    }
    return count == 0 ? 0 : sum / count;
}

// What anybody may see of a world: no resources, of the map the command center alone, and whether he has a port, which
// makes him a messenger.
void PracticeTops::ShowProfile(PracticeExchange& exchange, const Dictionary& command) {
    const std::string name = command["user_name"].ToText(), uid = command["user_uid"].ToText();
    // The name goes before the uid, and the answer is filed under the key that was used in the
    // question.
    const std::string& key = name.empty() ? uid : name;
    const PracticePlayer* player = _game.Squads().PlayerNamed(key);
    // The asker can see his own profile by his uid even when the squads do not find him by it.
    if (!player && uid == exchange.Player.Uid) player = &exchange.Player;
    const auto profiles = New<Dictionary>();
    exchange.Answer->Set("profiles", profiles);
    // Somebody unknown is answered with an empty value under his key, not with a missing entry.
    if (!player) return profiles->Set(key, Value());

    const auto profile = New<Dictionary>(), user = New<Dictionary>();
    const Dictionary& world = *player->World;
    for (const char* part : {"heroes", "quests", "cards"}) {
        if (world.Contains(part)) profile->Set(part, world[part]);
    }
    for (const char* part : {"stats", "upgrades", "buildings", "embassy"}) {
        const Value* known = FindPath(&world, {"user", part});
        // Parts that the world lacks are left out, but stats must be there, as they are
        // dereferenced below without a check.
        if (known) user->Set(part, *known);
    }
    const int32_t port = DictionaryUtils::Get(world, "galactic_port", "data", "built");
    profile->Set("galactic_port", Record({{"data", Record({{"built", port}})}}));
    // The figures below go into a copy, as they are made for the viewer and must not end up in the
    // player's own stats.
    const Ref<Dictionary> stats = (*user)["stats"].AsDictionary()->Copy();
    stats->Set("first_run_at", DictionaryUtils::Get(world, "user", "other", "made_at"));
    for (const auto& [name, merit] : player->Merits()) stats->Set(name, merit);
    const std::vector<Standing> all = Standings();
    const auto standing = std::ranges::find(all, player, &Standing::Player);
    // A player without a name or outside the ranking has no standing, and his profile then goes
    // without places and highest fame.
    if (standing != all.end()) {
        const int32_t elite = standing->Fame - ConfigConstants::elite_trophy_bound_value;
        if (elite > 0) {
            stats->Set("elite_fame", elite);
            stats->Set("elite_fame_place", standing->Place);
        }
        stats->Set("top_place", standing->Place);
        // The better of the two places, improved by two but never above the first: places 7 and 9
        // give 5, and place 2 gives 1.
        stats->Set("max_top_place", std::max(1, std::min(standing->Place, standing->OldPlace) - 2));
        // The noted fame matters when he has lost some since; the other two cover the case that
        // nothing was noted or that it lags behind.
        const int32_t noted = DictionaryUtils::GetIntOrDefault(player->Kept.get(), highestFameKey, 0);
        stats->Set("max_fame", std::max({standing->Fame, standing->OldFame, noted}));
    }
    user->Set("stats", stats);
    // The code 40108 leaves 8, the level of the command center, on which both ratings are built.
    const int32_t center = DictionaryUtils::Get(world, "user", "upgrades", "40100") % 100; // codes follow the class
    user->Set("mm_data",
              Record({{"attack_cc_level", RatingOf((*user)["upgrades"].AsDictionary(), /*isAttack=*/true, center)},
                      {"defence_cc_level", RatingOf(world["map"].AsDictionary(), /*isAttack=*/false, center)}}));
    profile->Set("user", user);
    if (const Value* center = FindPath(&world, {"map", "1"})) profile->Set("map", Record({{"1", *center}}));
    if (PracticeSquad* squad = _game.Squads().Of(player->Name)) {
        const Ref<Dictionary> brief = _game.Squads().BriefOf(*squad);
        brief->Set("role", static_cast<int32_t>(squad->Find(player->Name)->Role));
        profile->Set("squad", brief);
        const int32_t fame = StatOf(*player, "fame");
        // Starts at 1 and goes up for each mate who stands before him, by the same comparison as
        // the rankings. With fames of 900, 700 and 500 in the squad, the one with 700 is second.
        // Mates who cannot be found do not push him down.
        int32_t place = 1; // in his squad
        for (const std::string& name : _game.Squads().MatesOf(player->Name)) {
            const PracticePlayer* mate = _game.Squads().PlayerNamed(name);
            if (mate && StandsBefore({StatOf(*mate, "fame"), name}, {fame, player->Name})) ++place;
        }
        // The place in the squad, not the one in the world, decides how much of his fame goes to
        // the squad.
        const int32_t share = LoyaltyHelper::GetFameToSquadPercentsBySquadMemberPlace(place);
        profile->Set("squad_stats", Record({{"loyalty_enabled", true},
                                            {"loyalty", 100},
                                            {"fame_investment", LoyaltyHelper::GetFame(fame, 100, share)}}));
    }
    profile->Set("user_params", _game.Squads().ParamsOf(*player));
    // Filed last, when all parts are in it. The dictionary already hangs in the answer, so nothing
    // more has to be sent from here.
    profiles->Set(key, profile);
}

const PracticeFeature::Registered<PracticeTops> feature;

} // namespace
} // namespace orvanta
