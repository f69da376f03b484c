#pragma once

#include "core/settings/BuildSettingsAsset.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ServerOptions {
public:
    virtual ~ServerOptions();
    std::string Name, ServerUrl, MoServerUrl;
    // Of those that satisfy, the heaviest counts.
    virtual int32_t Weight() const { return 1; }
    virtual bool Satisfies(std::string_view serverName, std::string_view moServerName) const;
    BOOST_DESCRIBE_CLASS(ServerOptions, (), (Name, ServerUrl, MoServerUrl), (), ())
};

class NoPreset : public ServerOptions {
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
    // Counts only when a developer's editor runs the game.
    bool NewUserEveryLaunch = false;
    bool SkipStartTutorial = false, SkipCuscene = false, ShowComic = false;
    std::vector<std::string> ForcedReplayCheckerReplayIdents;
    bool DisableLuaStatsPrint = false;
    std::vector<ServerOptions> ServerPresets;

    // Gives the forced one, else the build's.
    const std::string& ServerUrl() const;
    const std::string& MoServerUrl() const;
    // Gives "" when there is none.
    const std::string& ForcedReplayCheckerReplayIdent() const;
    // The index stays on the last.
    void IncrementForcedReplayCheckerReplayIdentIndex();
    // Serves settings of the asset catalogue.
    static std::string CatalogueRemoteLoadPathStatic();

private:
    size_t _replayIdentIndex = 0;
    BOOST_DESCRIBE_CLASS(LaunchOptions, (),
                         (BuildSettings, UnitsBenchmark, Benchmark, ForcedServerUrl, ForcedMoServerUrl, ForcedUserUid,
                          NewUserEveryLaunch, SkipStartTutorial, SkipCuscene, ShowComic,
                          ForcedReplayCheckerReplayIdents, DisableLuaStatsPrint, ServerPresets),
                         (), ())
};

} // namespace orvanta
