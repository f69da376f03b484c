#pragma once

#include "engine/base/OrderedMap.h"
#include "model/world/Label.h"
#include "sync/records/Badge.h"
#include "sync/records/PopupParameters.h"
#include "sync/records/UserParams.h"

namespace orvanta {

enum class EBattleType : int32_t { Default, SquadWar, PVP, PVE, Bot };
BOOST_DESCRIBE_ENUM(EBattleType, Default, SquadWar, PVP, PVE, Bot)

enum class EDefenceBattleType : int32_t { Default };
BOOST_DESCRIBE_ENUM(EDefenceBattleType, Default)

// What the server found wrong with a request, or with one command of it.
class Errors : public RefCounted {
public:
    std::string code; // "changes_does_not_match": the client is out of step
    bool non_critical = false;
    bool notify_only = false; // the game goes on when all errors say so
    bool ignore = false;      // no error screen when all errors say so
    std::string message_code;
    std::optional<Label> message;
    bool show_message = false;
    int32_t action_num = 0; // of the command

    BOOST_DESCRIBE_CLASS(Errors, (),
                         (code, non_critical, notify_only, ignore, message_code, message, show_message, action_num), (),
                         ())
};

// One download: a part of the configuration, a language, a script. Its checksum is its version.
class ConfigData : public RefCounted {
public:
    std::string config_url, full_url, md5;

    std::string URL() const; // the full one, else behind the game server's address

    BOOST_DESCRIBE_CLASS(ConfigData, (), (config_url, full_url, md5), (), ())
};

// All downloads that the client must have.
class Configs : public RefCounted {
public:
    Ref<ConfigData> main;
    OrderedMap<std::string, Ref<ConfigData>> locales;                     // by locale code
    std::optional<OrderedMap<std::string, Ref<ConfigData>>> config_parts; // by name; an empty table: nothing is needed
    Ref<ConfigData> lua_code;
    Ref<ConfigData> client_lua;
    Ref<ConfigData> global_config_lua;

    BOOST_DESCRIBE_CLASS(Configs, (), (main, locales, config_parts, lua_code, client_lua, global_config_lua), (), ())
};

// The server's verdict on a request, and the facts of the session.
class SystemResponse : public RefCounted {
public:
    int32_t v = 0;
    std::string ip;
    std::string user_id;
    std::string name;
    std::string visit_username;
    int32_t visit_userlevel = 0;
    Ref<Badge> visit_squad_badge;
    std::string visit_squad_name;
    int32_t visit_squad_lvl = 0;
    int64_t download_time = 0; // server time in milliseconds
    int32_t request_num = 0;
    std::vector<Ref<Errors>> errors;
    Ref<Configs> configs;
    std::string opponent_uid;
    int32_t opponent_world_id = 0;
    int32_t opponent_world_created_at = 0;
    Ref<UserParams> user_params;
    Ref<UserParams> visit_user_params;
    std::optional<int32_t> squadwar_id;
    bool squadwar_opponent = false;
    bool has_replay = false; // the opponent's world is there to be watched, not attacked
    int32_t replay_length = 0;
    int32_t revenge_id = 0;
    int32_t revenge_day = 0;
    bool demo_battle = false;
    std::string session_id;
    int32_t squad_id = 0;
    std::vector<Ref<PopupParameters>> popups;
    bool global_chat_banned = false;
    std::string social_name;
    std::string profile_pic_url;
    std::string name_suggestion;
    std::string sig_uid;
    std::string zoid_url;
    std::optional<EBattleType> battle_type;
    std::optional<EDefenceBattleType> defence_battle_type;
    std::optional<int32_t> scan_started_at;
    std::optional<int32_t> last_top_place;
    std::optional<int32_t> opponent_last_top_place;

    BOOST_DESCRIBE_CLASS(SystemResponse, (),
                         (v, ip, user_id, name, visit_username, visit_userlevel, visit_squad_badge, visit_squad_name,
                          visit_squad_lvl, download_time, request_num, errors, configs, opponent_uid, opponent_world_id,
                          opponent_world_created_at, user_params, visit_user_params, squadwar_id, squadwar_opponent,
                          has_replay, replay_length, revenge_id, revenge_day, demo_battle, session_id, squad_id, popups,
                          global_chat_banned, social_name, profile_pic_url, name_suggestion, sig_uid, zoid_url,
                          battle_type, defence_battle_type, scan_started_at, last_top_place, opponent_last_top_place),
                         (), ())
};

} // namespace orvanta
