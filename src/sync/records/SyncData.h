/*
 * Holds an answer of the game server as one shared record, with smaller records for wars, tokens,
 * counters and live replays beside it. DeserializeFromString starts from JSON text and FromValue
 * from a parsed value; fields for which nothing usable came keep the defaults written here. Those
 * defaults are therefore part of the protocol: changing one changes what an absent key means. An
 * unset Ref or std::optional tells absence apart from an empty record or table, while a plain
 * number, bool or text cannot tell it from a sent default.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "sync/records/SquadWarState.h"

namespace orvanta {

// These names are enough to declare a Ref. Code that reaches into one of the records must include
// its own header too, as the test does with SystemResponse.h before it reads
// data->system->request_num.
class Attack;
class Badge;
class MatchMakingDebug;
class ServerResponseEvents;
class SquadBasicInfo;
class SquadEventTournamentData;
class SquadInfo;
class SquadTasksJournalItem;
class SquadTournament;
class SquadsTournamentTrophies;
class SquadsTournamentsData;
class SystemResponse;
class UserParams;

enum class SaleTypes : int32_t { generic_sale };
// The enumerators are repeated here because Boost.Describe knows just what it is given. A new sale
// type must be added in both places, or a lookup by name through the description will not find it.
BOOST_DESCRIBE_ENUM(SaleTypes, generic_sale)

// Tokens for other services of the maker. Never logged.
class ResponseTokenSection : public RefCounted {
public:
    std::string zoid;

    BOOST_DESCRIBE_CLASS(ResponseTokenSection, (), (zoid), (), ())
};

class Flags : public RefCounted {
public:
    // Kept as text and not as SaleTypes, so a sale type that the enum does not know still arrives
    // unchanged.
    std::string sale_type;

    BOOST_DESCRIBE_CLASS(Flags, (), (sale_type), (), ())
};

class Counters : public RefCounted {
public:
    int32_t squad_war_events_count = 0;

    BOOST_DESCRIBE_CLASS(Counters, (), (squad_war_events_count), (), ())
};

// When a war is prepared, begins and ends: server seconds.
class SquadWarInfo : public RefCounted {
public:
    // 0 doubles as "no war" in SquadWarResponse::Latest, so a real war needs another id.
    int32_t id = 0;
    int32_t prepare = 0;
    int32_t start = 0;
    int32_t end = 0;

    static bool Equals(const SquadWarInfo* p1, const SquadWarInfo* p2);

    BOOST_DESCRIBE_CLASS(SquadWarInfo, (), (id, prepare, start, end), (), ())
};

class SquadWarResponse : public RefCounted {
public:
    // Either may be unset: a squad can have a running war without a past one, a past one without a
    // running one, or neither.
    Ref<SquadWarInfo> current, last;
    int32_t next = 0; // server second at which a truce ends; 0: there is none
    Ref<Dictionary> our_world;

    // The current war wins whenever it is set. With current 4 and last 3 the result is 4; with
    // last 3 alone it is 3. A current record that came without an id gives 0, since last is not
    // consulted then.
    int32_t Latest() const { return current ? current->id : last ? last->id : 0; } // the id of that war; 0: none yet
    static bool Equals(const SquadWarResponse* p1, const SquadWarResponse* p2);    // by the very same world

    BOOST_DESCRIBE_CLASS(SquadWarResponse, (), (current, last, next, our_world), (), ())
};

// An answer of the game server. All of it is optional: what is absent, the server left as it was. The world model keeps
// many of these records as they are, so they are shared.
class SyncData : public RefCounted {
public:
    class InstantReplayData : public RefCounted { // a live battle to watch now
    public:
        std::string ident, opponent_uid;
        int64_t end_ts = 0;

        BOOST_DESCRIBE_CLASS(InstantReplayData, (), (ident, opponent_uid, end_ts), (), ())
    };

    Ref<Dictionary> online;
    // This field and the next differ by an underscore and a capital alone, yet they are two keys
    // with records of different types, and one answer can carry both. Matching of keys must keep
    // them apart.
    Ref<SquadTournament> squadTournament;
    Ref<SquadsTournamentsData> squad_tournament;
    bool check_replay_test = false;
    Ref<ResponseTokenSection> tokens;
    Ref<SystemResponse> system;
    Ref<SquadWarResponse> squad_war;
    // Unset when the key is absent, null or no table, as with a list sent in its place. Check it
    // before use: an empty table is a value of its own.
    std::optional<OrderedMap<std::string, std::string>> remote_config;
    bool visit_squadbase = false;
    // The one bool here that starts as true. An absent key, a null or an unreadable value such as
    // "perhaps" leaves it true, and it takes an explicit false to turn it off.
    bool full_replay = true;
    bool full_squad_info = false;
    bool replay_check_need_battle_action = false;
    // A plain number: 0 stands both for a sent 0 and for no id at all.
    int32_t battle_id = 0;
    std::string battle_uid;
    std::optional<std::vector<Ref<SquadInfo>>> squad_search_results;
    std::optional<std::vector<Ref<SquadInfo>>> squad_search_results_random;
    // Keyed by the squad id as text, for example "17". An entry that is no record is dropped by
    // itself and the other squads stay.
    std::optional<OrderedMap<std::string, Ref<SquadInfo>>> squads;
    Ref<SquadBasicInfo> squad;
    Ref<Dictionary> matchmaking_stats_bag;
    // Raw data, not a described record: nulls inside its lists are kept, and a whole number beyond
    // 32 bits is held as a 64-bit one. Readers must check the kind of what they take out.
    Ref<Dictionary> world;
    Ref<Dictionary> opponent;
    std::optional<OrderedMap<std::string, int32_t>> battle_trophies;
    Ref<SquadsTournamentTrophies> tournament_trophies;
    Ref<ServerResponseEvents> events;
    Ref<SquadEventTournamentData> event_squads;
    std::optional<OrderedMap<std::string, Ref<SquadTasksJournalItem>>> event_journal;
    int32_t rubin_code = 0;
    std::string rubin_hash;
    bool account_deleted = false;
    int32_t server_battle_id = 0;
    bool opponent_is_bot = false;
    std::optional<OrderedMap<std::string, int32_t>> resources;
    bool scan_failure = false;
    bool replay_failure = false;
    bool squad_create_failure = false;
    int32_t shield = 0;
    Ref<Dictionary> visit_world;
    Ref<Dictionary> deployed_units;
    int32_t deploy_log_size = 0;
    std::string battle_log;
    // Waypoint::FromData reads one such value. The nine numbers are three of position, four of
    // rotation, then percent and angle.
    Ref<Dictionary> camera_waypoints; // by milliseconds: {"t": [nine numbers]}
    std::optional<OrderedMap<std::string, int32_t>> damage_done;
    // A null or an entry that is no record is left out, so positions here may differ from those in
    // the JSON. An attack with one bad field stays, with that field at its default.
    std::optional<std::vector<Ref<Attack>>> attacks;
    std::optional<std::vector<Ref<Attack>>> attacks_by_us;
    std::string uid_token; // never logged
    std::string replay_ident;
    int32_t replay_ai_version = 0;
    int32_t replay_fixed_collect = 0;
    std::string replay_attacker_uid;
    std::string replay_defender_uid;
    std::string replay_attacker_name;
    Ref<UserParams> replay_attacker_user_params;
    std::string replay_defender_name;
    Ref<UserParams> replay_defender_user_params;
    int32_t replay_attacker_fame = 0;
    int32_t replay_defender_fame = 0;
    int32_t replay_attacker_fame_before_battle = 0;
    int32_t replay_defender_fame_before_battle = 0;
    int32_t replay_attacker_level = 0;
    int32_t replay_defender_level = 0;
    int32_t replay_attacker_cc_level = 0;
    int32_t replay_minerals = 0;
    int32_t replay_uranium = 0;
    int32_t replay_gold_ore = 0;
    int32_t replay_attacker_minerals = 0;
    int32_t replay_attacker_uranium = 0;
    int32_t replay_attacker_gold_ore = 0;
    std::string replay_crystal;
    std::optional<OrderedMap<std::string, int32_t>> replay_attack_info;
    std::optional<OrderedMap<std::string, int32_t>> replay_attack_info_destroyed;
    Ref<Dictionary> replay_attacker_stats;
    int32_t replay_day = 0;
    int32_t replay_id = 0;
    int32_t replay_stars = 0;
    int32_t replay_damage_percent = 0;
    Ref<Dictionary> perf_settings;
    std::string login_password; // never logged or shown
    bool require_save_battle = false;
    // Limited to 32 bits: 3000000000 is above 2147483647, does not fit and leaves 0.
    int32_t online_time = 0;
    std::optional<std::vector<Ref<Dictionary>>> actions_to_execute;
    std::string replay_attacker_squad_name;
    std::string replay_defender_squad_name;
    Ref<Badge> replay_attacker_squad_badge;
    Ref<Badge> replay_defender_squad_badge;
    int32_t replay_attacker_squad_lvl = 0;
    int32_t replay_defender_squad_lvl = 0;
    int32_t replay_attacker_squad_exp = 0;
    int32_t replay_defender_squad_exp = 0;
    bool force_reload_delayed_actions = false;
    Ref<Counters> counters;
    Ref<InstantReplayData> instant_replay;
    int32_t asteroid_id = 0;
    int32_t mission_code = 0;
    bool short_response = false;
    Ref<Dictionary> profiles;
    Ref<Flags> flags;
    Ref<MatchMakingDebug> debug;

    // Keep both without a body in this header. Several record types above are merely declared
    // here, and releasing a Ref to such a type needs its full definition.
    SyncData();
    ~SyncData() override;

    // What does not fit is logged and counts as absent. Without a record, or with an odd request number, the answer is
    // none: that raises JsonError or ConversionError, whose texts quote nothing.
    static Ref<SyncData> DeserializeFromString(std::string_view json);
    // For a caller that already holds the parsed value, so that the text need not be read twice.
    static Ref<SyncData> FromValue(const Value& json);
    Value ToValue() const;

    static bool WarStateIsActiveOrResults(SquadWarState state);
    static bool WarStateIsActiveOrPreparing(SquadWarState state);
    static bool WarStateIsActiveOrPreparingOrResults(SquadWarState state);
    std::string GetSaleType() const; // of this answer, else of the world; "" for none
    static std::string GetSaleTypeFromModel();

    // The arguments are the class, its bases, then its public, protected and private members. A
    // new field must be entered here as well as declared above; one that is declared alone stays
    // invisible to code that walks the description.
    BOOST_DESCRIBE_CLASS(SyncData, (),
                         (online, squadTournament, squad_tournament, check_replay_test, tokens, system, squad_war,
                          remote_config, visit_squadbase, full_replay, full_squad_info, replay_check_need_battle_action,
                          battle_id, battle_uid, squad_search_results, squad_search_results_random, squads, squad,
                          matchmaking_stats_bag, world, opponent, battle_trophies, tournament_trophies, events,
                          event_squads, event_journal, rubin_code, rubin_hash, account_deleted, server_battle_id,
                          opponent_is_bot, resources, scan_failure, replay_failure, squad_create_failure, shield,
                          visit_world, deployed_units, deploy_log_size, battle_log, camera_waypoints, damage_done,
                          attacks, attacks_by_us, uid_token, replay_ident, replay_ai_version, replay_fixed_collect,
                          replay_attacker_uid, replay_defender_uid, replay_attacker_name, replay_attacker_user_params,
                          replay_defender_name, replay_defender_user_params, replay_attacker_fame, replay_defender_fame,
                          replay_attacker_fame_before_battle, replay_defender_fame_before_battle, replay_attacker_level,
                          replay_defender_level, replay_attacker_cc_level, replay_minerals, replay_uranium,
                          replay_gold_ore, replay_attacker_minerals, replay_attacker_uranium, replay_attacker_gold_ore,
                          replay_crystal, replay_attack_info, replay_attack_info_destroyed, replay_attacker_stats,
                          replay_day, replay_id, replay_stars, replay_damage_percent, perf_settings, login_password,
                          require_save_battle, online_time, actions_to_execute, replay_attacker_squad_name,
                          replay_defender_squad_name, replay_attacker_squad_badge, replay_defender_squad_badge,
                          replay_attacker_squad_lvl, replay_defender_squad_lvl, replay_attacker_squad_exp,
                          replay_defender_squad_exp, force_reload_delayed_actions, counters, instant_replay,
                          asteroid_id, mission_code, short_response, profiles, flags, debug),
                         (), ())
};

} // namespace orvanta
