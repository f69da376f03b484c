#pragma once

namespace orvanta {

struct ApplicationBuildDataConfig {
    int32_t VersionNumber = 0;
    std::string VersionString, GitCommit, GameNameSmall;
    std::string ToString() const;
};

// These facts are decided once when the program starts.
struct RuntimeConfig {
    bool ProductionBuild = false, ForDevelop = false;
    // The game server is a staging server.
    bool IsItStage = false;
    std::optional<ApplicationBuildDataConfig> ApplicationBuildData;

    bool ProductionBuildOrForDevelop() const { return ProductionBuild || ForDevelop; }
    std::string ToString() const;
};

} // namespace orvanta
