/*
 * Defines the plain records that make up a crash report's contexts, each with a Boost.Describe
 * list through which generic code can walk its members by name. The records don't refer to one
 * another, so each can be filled on its own.
 */
#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

// What a crash report tells of the moment, a record for each context. Whoever reads the reports sees the members'
// names.
struct CrashReportContexts {
    // Renaming a member here also changes the name that readers of the reports see.
    struct CrashReportContextsReplay {
        std::string replay_id, replay_defender_uid, replay_attacker_uid;
        // The second group lists the public members. One left out still compiles but stays
        // invisible to code that walks the description; the other groups are empty, as there are
        // no bases and no hidden members.
        BOOST_DESCRIBE_CLASS(CrashReportContextsReplay, (), (replay_id, replay_defender_uid, replay_attacker_uid), (),
                             ())
    };
    struct CrashReportContextsBattle {
        std::string battle_id, opponent_uid;
        BOOST_DESCRIBE_CLASS(CrashReportContextsBattle, (), (battle_id, opponent_uid), (), ())
    };
    struct CrashReportContextsVisit {
        std::string visit_username;
        BOOST_DESCRIBE_CLASS(CrashReportContextsVisit, (), (visit_username), (), ())
    };
    struct CrashReportContextsUser {
        std::string name, uid, device_uid;
        BOOST_DESCRIBE_CLASS(CrashReportContextsUser, (), (name, uid, device_uid), (), ())
    };
    struct CrashReportContextsApp {
        std::string client_platform, analytics_platform;
        BOOST_DESCRIBE_CLASS(CrashReportContextsApp, (), (client_platform, analytics_platform), (), ())
    };
    struct CrashReportContextsAppState {
        std::string state, camera_mode;
        BOOST_DESCRIBE_CLASS(CrashReportContextsAppState, (), (state, camera_mode), (), ())
    };
    struct CrashReportContextsCamera {
        std::string destroyed; // the path of its object
        // Flags need a starting value, since a plain bool would otherwise be indeterminate;
        // strings start out empty by themselves.
        bool has_target_texture = false, has_active_texture = false;
        BOOST_DESCRIBE_CLASS(CrashReportContextsCamera, (), (destroyed, has_target_texture, has_active_texture), (), ())
    };
    struct CrashReportContextsSocial { // "" for each network without an account
        std::string fb_id, gamecenter_id, gps_id, swa_id, steam_id;
        BOOST_DESCRIBE_CLASS(CrashReportContextsSocial, (), (fb_id, gamecenter_id, gps_id, swa_id, steam_id), (), ())
    };
    struct CrashReportContextsContext {
        std::string area; // battle, builder or n/a
        BOOST_DESCRIBE_CLASS(CrashReportContextsContext, (), (area), (), ())
    };
    // Even a single value gets a record of its own, so it is described in the same way as the
    // larger ones.
    struct CrashReportContextsGitCommit {
        std::string git_commit;
        BOOST_DESCRIBE_CLASS(CrashReportContextsGitCommit, (), (git_commit), (), ())
    };
    struct CrashReportContextsServerUrl {
        std::string server_url;
        BOOST_DESCRIBE_CLASS(CrashReportContextsServerUrl, (), (server_url), (), ())
    };
    struct CrashReportContextsAppIsForeground {
        // False until someone sets it, so an unfilled record reads as being in the background.
        bool is_foreground = false;
        BOOST_DESCRIBE_CLASS(CrashReportContextsAppIsForeground, (), (is_foreground), (), ())
    };
};

} // namespace orvanta
