/*
 * Holds the request record that travels through the sync queue, together with the smaller records
 * it may carry: the player's identity at a store and the details of a replay check. Each type has
 * two descriptions: the describe list gives the members and their order, and DataNames gives the
 * names used in JSON. A member added to one must be added to the other, and in SystemRequest the
 * wire count has to follow as well.
 */
#pragma once

#include "core/settings/PlatformHelper.h"
#include "net/messages/AnalyticsUserPlatform.h"
#include "net/messages/Message.h"

namespace orvanta {

// Who the player is to the store that this build came from.
struct SystemRequestSyncModelSteam {
    std::optional<std::string> SessionTicket;
    std::optional<std::string> UserSteamId;
    // The JSON names are written out because they differ from the member names. The left string
    // has to match the member exactly, and the compiler does not check it.
    static constexpr DataName DataNames[] = {{"SessionTicket", "session_ticket"}, {"UserSteamId", "user_steam_id"}};
};
BOOST_DESCRIBE_STRUCT(SystemRequestSyncModelSteam, (), (SessionTicket, UserSteamId))

struct SystemRequestSyncModelMailRu {
    std::optional<std::string> Uid;
    std::optional<std::string> Hash;
    std::optional<std::string> Ip;
    bool Editor = false;
    static constexpr DataName DataNames[] = {{"Uid", "uid"}, {"Hash", "hash"}, {"Ip", "ip"}, {"Editor", "editor"}};
};
BOOST_DESCRIBE_STRUCT(SystemRequestSyncModelMailRu, (), (Uid, Hash, Ip, Editor))

struct SystemRequestReplayCheckDataOptions {
    int32_t ReplayID = 0;
    int32_t Stars = 0;
    int32_t Minerals = 0;
    int32_t Uranium = 0;
    int32_t GoldOre = 0;
    int32_t Crystal = 0;
    // Absent and empty are different here, while the plain counts above cannot show whether they
    // were ever set.
    std::optional<OrderedMap<std::string, int32_t>> AttackInfoDestroyed;
    int32_t ReplayDay = 0;
    bool IsChecked = false;
    // Two identifiers of different types: this number and the text in BattleUid. Neither is
    // derived from the other here.
    int32_t BattleID = 0;
    std::optional<std::string> BattleUid;
    // Nothing here creates the dictionary, so test the reference before use.
    Ref<Dictionary> Battle;
    std::optional<std::string> BattleActionError;
    // Spelled out instead of derived: splitting at each capital would turn ReplayID into
    // replay_i_d, not replay_id.
    static constexpr DataName DataNames[] = {{"ReplayID", "replay_id"},
                                             {"Stars", "stars"},
                                             {"Minerals", "minerals"},
                                             {"Uranium", "uranium"},
                                             {"GoldOre", "gold_ore"},
                                             {"Crystal", "crystal"},
                                             {"AttackInfoDestroyed", "attack_info_destroyed"},
                                             {"ReplayDay", "replay_day"},
                                             {"IsChecked", "is_checked"},
                                             {"BattleID", "battle_id"},
                                             {"BattleUid", "battle_uid"},
                                             {"Battle", "battle"},
                                             {"BattleActionError", "battle_action_error"}};
};
BOOST_DESCRIBE_STRUCT(SystemRequestReplayCheckDataOptions, (),
                      (ReplayID, Stars, Minerals, Uranium, GoldOre, Crystal, AttackInfoDestroyed, ReplayDay, IsChecked,
                       BattleID, BattleUid, Battle, BattleActionError))

// One numbered request of the sync queue: what the player did since the last one, and who he is. The same record is
// kept as JSON while it is unsent, under the names below. Its tokens reach no log: see LogSecrets.
class SystemRequest : public RefCounted {
public:
    std::optional<std::string> TargetServer;
    bool ImmediateRequest = false;
    // Starts present, unlike the other optional strings of this class, which start absent.
    std::optional<std::string> ReplayCheckerForcedIdent = "";
    bool ReplayCheckModeSavedBattles = false;
    int32_t NeedWorld = 0;
    std::optional<std::string> UserId;
    std::optional<std::string> Name;
    std::optional<std::string> GameVersion;
    int32_t AiVersion = 0;
    int32_t MinAiVersion = 0;
    double BuildTimestamp = 0;
    std::optional<std::string> DeviceId;
    std::optional<std::string> Locale;
    int32_t RequestNum = 0;
    // The class itself advances neither this counter nor RequestNum; whoever numbers the request
    // sets both.
    int32_t LifetimeRequestNum = 0;
    bool FullSquadInfo = false;
    std::optional<std::string> SessionId;
    std::optional<std::string> SessionToken;
    std::optional<std::string> UidToken;
    std::optional<std::string> AppsflyerId;
    bool SavedCommands = false;
    bool LastCommand = false;
    std::optional<std::string> LastOpponentUid;
    bool LastOpponentIsBot = false;
    bool Pve = false;
    Platforms Platform{};
    int32_t Build = 0;
    // Values go as text, so numbers and flags must be turned into strings before they are stored.
    std::optional<OrderedMap<std::string, std::string>> SystemInfo;
    std::optional<std::string> AndroidAdvID;
    int32_t OnlineVersion = 0;
    // Steam, Mailru and ReplayCheckData start absent. Nothing here forbids filling more than one,
    // so the caller has to choose.
    std::optional<SystemRequestSyncModelSteam> Steam;
    std::optional<SystemRequestSyncModelMailRu> Mailru;
    std::optional<SystemRequestReplayCheckDataOptions> ReplayCheckData;
    bool DemoMode = false;
    bool ReplayCheckMode = false;
    bool BetaMode = false;
    // Starts as a present empty list, so a command's text can be appended at once. Filling it does
    // not fill Actions: the code that adds a command has to keep both lists in step.
    std::optional<std::vector<std::string>> StringifiedActions = std::vector<std::string>(); // how commands travel
    std::vector<Ref<Dictionary>> Actions; // the same commands as records; never on the wire
    // Declared after Actions but described before it; the describe list, not this position,
    // decides the wire order.
    AnalyticsUserPlatform AnalyticsPlatform{};

    // Counted from zero. TargetServer to FullSquadInfo fill places 0 to 15, so the gap at 16
    // stands just before SessionId and pushes it to 17.
    static constexpr uint32_t WireGaps[] = {16};
    // The describe list has 39 entries with Actions last, so taking the first 38 leaves it out. A
    // new wire member goes directly before Actions, which keeps the earlier places, and raises
    // this number to 39.
    static constexpr size_t WireMembers = 38; // all but Actions
    // Entries carry the member's name, so their order is free: StringifiedActions is 17th here and
    // 37th in the describe list. Its JSON name differs from that of Actions only in the case of
    // one letter, so names must be compared case-sensitively.
    static constexpr DataName DataNames[] = {{"TargetServer", "target_server"},
                                             {"ImmediateRequest", "immediate_request"},
                                             {"ReplayCheckerForcedIdent", "replay_checker_forced_ident"},
                                             {"ReplayCheckModeSavedBattles", "replay_check_mode_saved_battles"},
                                             {"NeedWorld", "need_world"},
                                             {"UserId", "user_id"},
                                             {"Name", "name"},
                                             {"GameVersion", "game_version"},
                                             {"AiVersion", "ai_version"},
                                             {"MinAiVersion", "min_ai_version"},
                                             {"BuildTimestamp", "build_timestamp"},
                                             {"DeviceId", "device_id"},
                                             {"Locale", "locale"},
                                             {"RequestNum", "request_num"},
                                             {"LifetimeRequestNum", "lifetime_request_num"},
                                             {"FullSquadInfo", "full_squad_info"},
                                             {"StringifiedActions", "actions"},
                                             {"Actions", "Actions"},
                                             {"SessionId", "session_id"},
                                             {"SessionToken", "session_token"},
                                             {"UidToken", "uid_token"},
                                             {"AppsflyerId", "appsflyer_id"},
                                             {"SavedCommands", "saved_commands"},
                                             {"LastCommand", "last_command"},
                                             {"LastOpponentUid", "last_opponent_uid"},
                                             {"LastOpponentIsBot", "last_opponent_is_bot"},
                                             {"Pve", "pve"},
                                             {"Platform", "platform"},
                                             {"Build", "build"},
                                             {"SystemInfo", "system_info"},
                                             {"AndroidAdvID", "android_adv_id"},
                                             {"OnlineVersion", "online_version"},
                                             {"Steam", "steam"},
                                             {"Mailru", "mailru"},
                                             {"ReplayCheckData", "replay_check_data"},
                                             {"DemoMode", "demo_mode"},
                                             {"ReplayCheckMode", "replay_check_mode"},
                                             {"BetaMode", "beta_mode"},
                                             {"AnalyticsPlatform", "analytics_platform"}};
    // Actions must stay last, or the wire count would cut off another member. The empty first list
    // leaves the RefCounted base undescribed, so code that walks the members does not meet its
    // state.
    BOOST_DESCRIBE_CLASS(SystemRequest, (),
                         (TargetServer, ImmediateRequest, ReplayCheckerForcedIdent, ReplayCheckModeSavedBattles,
                          NeedWorld, UserId, Name, GameVersion, AiVersion, MinAiVersion, BuildTimestamp, DeviceId,
                          Locale, RequestNum, LifetimeRequestNum, FullSquadInfo, SessionId, SessionToken, UidToken,
                          AppsflyerId, SavedCommands, LastCommand, LastOpponentUid, LastOpponentIsBot, Pve, Platform,
                          Build, SystemInfo, AndroidAdvID, OnlineVersion, Steam, Mailru, ReplayCheckData, DemoMode,
                          ReplayCheckMode, BetaMode, StringifiedActions, AnalyticsPlatform, Actions),
                         (), ())
};

} // namespace orvanta
