/*
 * Holds the plain records into which answers of the leaderboard server are read: TopResponse for
 * players and TournamentTopsResponse for tournaments, with the smaller records nested in them.
 * DataNames pairs a field with its short name in the data, and BOOST_DESCRIBE_CLASS lists the
 * fields for reflection. TopHelper fills the two responses from a dictionary and compares their
 * `next` with the server time to decide whether to ask again.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/records/Badge.h"

// What the web server of the leaderboards answers.
namespace orvanta::tops {

struct SquadInfo {
    Ref<Badge> badge;
    std::string name;
    int32_t lvl = 0, exp = 0;
    static constexpr DataName DataNames[] = {{"badge", "b"}, {"name", "n"}, {"lvl", "l"}, {"exp", "e"}};
    // Reflection sees only the members listed here, so a new field has to be added to this list as
    // well as to the struct.
    BOOST_DESCRIBE_CLASS(SquadInfo, (), (badge, name, lvl, exp), (), ())
};
struct TopData {
    int32_t lvl = 0, place = 0, old_place = 0, fame = 0, old_fame = 0, squad_id = 0;
    std::string name, sn, pic; // his name in the game and in his network, the address of his picture
    bool HasGoldenPass = false;
    // Short names belong to one record and can't be carried over to another: squad_id is "i" here
    // but "id" in TournamentSquadInfo, and "o" is the old fame here while old scores elsewhere are
    // "os". The fields lvl, sn and pic have no short name in this table.
    static constexpr DataName DataNames[] = {{"place", "p"},         {"old_place", "op"}, {"fame", "f"},
                                             {"old_fame", "o"},      {"name", "n"},       {"squad_id", "i"},
                                             {"HasGoldenPass", "gp"}};
    BOOST_DESCRIBE_CLASS(TopData, (), (lvl, place, old_place, fame, old_fame, squad_id, name, sn, pic, HasGoldenPass),
                         (), ())
};
struct TopPoint {
    int32_t place = 0, fame = 0;
    static constexpr DataName DataNames[] = {{"place", "p"}, {"fame", "f"}};
    BOOST_DESCRIBE_CLASS(TopPoint, (), (place, fame), (), ())
};
struct TopResponse {
    // The keys are texts while TopData holds squad_id as a number, so a lookup for squad 12 needs
    // the key "12".
    OrderedMap<std::string, SquadInfo> squads; // by id
    std::vector<TopData> top100, top_excerpt;  // the excerpt is around the player
    // Pairs of fame and place that become the keys of TopHelper's curve.
    std::vector<TopPoint> top_points;
    // The starting value 0 lies in the past, so a record without this field counts as expired.
    int32_t next = 0; // server seconds: when it may be asked for again
    BOOST_DESCRIBE_CLASS(TopResponse, (), (squads, top100, top_excerpt, top_points, next), (), ())
};

struct TournamentSquadInfo {
    int32_t squad_id = 0, place = 0, old_place = 0, score = 0, old_score = 0, members_count = 0, lvl = 0;
    Ref<Badge> badge;
    std::string name;
    static constexpr DataName DataNames[] = {{"squad_id", "id"}, {"place", "p"},      {"old_place", "op"},
                                             {"score", "s"},     {"old_score", "os"}, {"members_count", "m"},
                                             {"lvl", "l"},       {"badge", "b"},      {"name", "n"}};
    BOOST_DESCRIBE_CLASS(TournamentSquadInfo, (),
                         (squad_id, place, old_place, score, old_score, members_count, lvl, badge, name), (), ())
};
struct TournamentPlayerInfo {
    int32_t lvl = 0, place = 0, old_place = 0, squad_id = 0, score = 0, old_score = 0;
    std::string name, sn, pic;
    bool HasGoldenPass = false;
    static constexpr DataName DataNames[] = {{"lvl", "l"},   {"place", "p"},     {"old_place", "op"},
                                             {"name", "n"},  {"squad_id", "i"},  {"HasGoldenPass", "gp"},
                                             {"score", "s"}, {"old_score", "os"}};
    BOOST_DESCRIBE_CLASS(TournamentPlayerInfo, (),
                         (lvl, place, old_place, squad_id, score, old_score, name, sn, pic, HasGoldenPass), (), ())
};
struct HallOfFameSquadsInfo { // who has won a tournament, as it was then
    int32_t tournament_id = 0, tournament_end_at = 0, squad_id = 0, squad_level = 0, score_num = 0;
    std::string tournament_season, squad_name;
    Ref<Badge> squad_badge;
    // Optional, so that an unknown fame can be told from a fame of 0.
    std::optional<int32_t> squad_fame;
    std::vector<TournamentPlayerInfo> members;
    static constexpr DataName DataNames[] = {{"tournament_id", "tid"},     {"tournament_season", "st"},
                                             {"tournament_end_at", "end"}, {"squad_id", "id"},
                                             {"squad_name", "n"},          {"squad_badge", "b"},
                                             {"squad_level", "l"},         {"score_num", "s"},
                                             {"squad_fame", "f"},          {"members", "m"}};
    BOOST_DESCRIBE_CLASS(HallOfFameSquadsInfo, (),
                         (tournament_id, tournament_end_at, squad_id, squad_level, score_num, tournament_season,
                          squad_name, squad_badge, squad_fame, members),
                         (), ())
};
struct TournamentTopsData {
    std::vector<TournamentSquadInfo> squads;
    std::vector<TournamentPlayerInfo> users;
    std::vector<HallOfFameSquadsInfo> best; // the last winner first
    // Only `next` decides in TopHelper how long the answer is kept.
    int32_t next = 0, updated_at = 0;       // server seconds
    BOOST_DESCRIBE_CLASS(TournamentTopsData, (), (squads, users, best, next, updated_at), (), ())
};
struct Error {
    std::string code, message_code; // The message is a key of the texts, or a text itself.
    BOOST_DESCRIBE_CLASS(Error, (), (code, message_code), (), ())
};
// Both parts are optional and neither excludes the other by type. TopHelper keeps an answer
// without data but doesn't treat it as valid, so look at `data` before using it.
struct TournamentTopsResponse {
    std::optional<Error> error;
    std::optional<TournamentTopsData> data;
    BOOST_DESCRIBE_CLASS(TournamentTopsResponse, (), (error, data), (), ())
};

} // namespace orvanta::tops
