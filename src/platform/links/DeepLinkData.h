#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

struct DataUrlParamsFlags { // debug switches
    bool DebugInfoPanel = false, MemInLogs = false, AllLogsToConsole = false;
    bool Benchmark = false, UnitsBenchmark = false;

    std::string ToString() const;
    static constexpr DataName DataNames[] = {{"DebugInfoPanel", "dip"},
                                             {"MemInLogs", "mem_in_logs"},
                                             {"AllLogsToConsole", "all_logs_to_console"},
                                             {"Benchmark", "benchmark"},
                                             {"UnitsBenchmark", "unitsBenchmark"}};
    BOOST_DESCRIBE_CLASS(DataUrlParamsFlags, (),
                         (DebugInfoPanel, MemInLogs, AllLogsToConsole, Benchmark, UnitsBenchmark), (), ())
};

// What a link's "data" asks for: to play as somebody else or on another server, to debug.
struct DataUrlParams {
    using DataUrlParamsFlags = orvanta::DataUrlParamsFlags;

    std::string AdminUid, Server, MoServer;
    std::string ReplayIdent; // for the server, which gets the whole link
    std::optional<DataUrlParamsFlags> Flags;

    std::string ToString() const;
    static constexpr DataName DataNames[] = {{"AdminUid", "admin_uid"},
                                             {"Server", "server"},
                                             {"MoServer", "mo_server"},
                                             {"ReplayIdent", "replay_ident"},
                                             {"Flags", "flags"}};
    BOOST_DESCRIBE_CLASS(DataUrlParams, (), (AdminUid, Server, MoServer, ReplayIdent, Flags), (), ())
};

struct ExternalUidParams { // a player of a partner game
    std::string Uid, Game, Info;
    static constexpr DataName DataNames[] = {{"Uid", "uid"}, {"Game", "game"}, {"Info", "info"}};
    BOOST_DESCRIBE_CLASS(ExternalUidParams, (), (Uid, Game, Info), (), ())
};

// What links ask for, and which of it still waits to be done. A later link replaces the values that it carries.
class DeepLinkData : public RefCounted {
public:
    enum class ActionType : int32_t {
        ProcessUrl = 0,
        PlayReplay = 1,
        SetAfName = 2,
        SetAfSquad = 3,
        SetAdminUid = 4,
        SetAdminServerUrl = 5,
        SetAdminMoServerUrl = 6,
        ExternalUid = 7,
        Flags = 8,
        OnlyInternalUseSetUid = 9 // never from a link
    };
    struct Squad {
        std::string afSquadId, afSquadInvite;
    };

    OrderedMap<std::string, std::string> QueryParams;
    std::string QueryString, Link;
    std::string ReplayIdent;
    std::string AfName; // of the player who has invited this one
    Squad AfSquad;
    std::string AdminUid, OnlyInternalUseSetUid;
    std::string ServerUrl, MoServerUrl;
    orvanta::ExternalUidParams ExternalUidParams;
    DataUrlParamsFlags Flags;
    std::set<ActionType> Actions;
};

} // namespace orvanta
