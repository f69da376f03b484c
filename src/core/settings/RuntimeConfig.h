#pragma once

namespace orvanta {

struct ApplicationBuildDataConfig {
    int32_t VersionNumber = 0;
    std::string VersionString, GitCommit, GameNameSmall;
    std::string ToString() const;
};

struct RuntimeConfig { // decided once when the program starts
    bool ProductionBuild = false, ForDevelop = false;
    bool IsItStage = false; // the game server is a staging server
    std::optional<ApplicationBuildDataConfig> ApplicationBuildData;

    bool ProductionBuildOrForDevelop() const { return ProductionBuild || ForDevelop; }
    std::string ToString() const;
};

} // namespace orvanta
