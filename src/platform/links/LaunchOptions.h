#pragma once

#include "core/settings/BuildSettingsAsset.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ServerOptions { // a pair of servers that belong together
public:
    virtual ~ServerOptions();
    std::string Name, ServerUrl, MoServerUrl;
    virtual int32_t Weight() const { return 1; } // of those that satisfy, the heaviest counts
    virtual bool Satisfies(std::string_view serverName, std::string_view moServerName) const;
    BOOST_DESCRIBE_CLASS(ServerOptions, (), (Name, ServerUrl, MoServerUrl), (), ())
};

class NoPreset : public ServerOptions { // any other pair
public:
    ~NoPreset() override;
    int32_t Weight() const override { return 0; }
    bool Satisfies(std::string_view, std::string_view) const override { return true; }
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
    static std::string CatalogueRemoteLoadPathStatic();        // for settings of the asset catalogue

private:
    size_t _replayIdentIndex = 0;
    BOOST_DESCRIBE_CLASS(LaunchOptions, (),
                         (BuildSettings, UnitsBenchmark, Benchmark, ForcedServerUrl, ForcedMoServerUrl, ForcedUserUid,
                          NewUserEveryLaunch, SkipStartTutorial, SkipCuscene, ShowComic,
                          ForcedReplayCheckerReplayIdents, DisableLuaStatsPrint, ServerPresets),
                         (), ())
};

} // namespace orvanta
