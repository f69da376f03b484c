#pragma once

#include "core/BuildSettingsAsset.h"
#include "engine/scene/Component.h"

namespace orvanta {

struct ServerOptions { // a pair of servers that belong together
    std::string Name, ServerUrl, MoServerUrl;
    BOOST_DESCRIBE_CLASS(ServerOptions, (), (Name, ServerUrl, MoServerUrl), (), ())
};

// How this start differs from a player's: set on the template "BuildSettings/LaunchOptions".
class LaunchOptions : public Component {
public:
    ~LaunchOptions() override;

    Handle<BuildSettingsAsset> BuildSettings;
    bool UnitsBenchmark = false, Benchmark = false;
    std::string ForcedServerUrl, ForcedMoServerUrl, ForcedUserUid;
    bool NewUserEveryLaunch = false; // only when run by a developer's editor
    bool SkipStartTutorial = false, SkipCuscene = false, ShowComic = false;
    std::vector<std::string> ForcedReplayCheckerReplayIdents;
    bool DisableLuaStatsPrint = false;
    std::vector<ServerOptions> ServerPresets;

    const std::string& ServerUrl() const;                      // the forced one, else the build's
    const std::string& MoServerUrl() const;                    // of the realtime server
    const std::string& ForcedReplayCheckerReplayIdent() const; // "" when there is none
    void IncrementForcedReplayCheckerReplayIdentIndex();       // stays on the last

private:
    size_t _replayIdentIndex = 0;
    BOOST_DESCRIBE_CLASS(LaunchOptions, (),
                         (BuildSettings, UnitsBenchmark, Benchmark, ForcedServerUrl, ForcedMoServerUrl, ForcedUserUid,
                          NewUserEveryLaunch, SkipStartTutorial, SkipCuscene, ShowComic,
                          ForcedReplayCheckerReplayIdents, DisableLuaStatsPrint, ServerPresets),
                         (), ())
};

} // namespace orvanta
