#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

// What the build writes into the program: one shared asset, "BuildSettings/BuildSettings".
class BuildSettingsAsset : public DataAsset {
public:
    // The version of the battle rules that this build runs.
    int32_t aiVersion = 29;
    // The oldest rules whose replays it can play.
    int32_t minAiVersionSupport = 29;
    int32_t versionNumber = 0;
    std::string version = "0.0.0";
    std::string gitCommit, otaGameName;
    // They are used when the launch options force none.
    std::string serverUrl, moServerUrl;
    std::vector<std::string> baseCatalogueDnsWithAlternate;
    // They are used when the configuration names none.
    std::string privacyPolicyUrl, termsOfServiceUrl, translatorUrl;
    bool developBuild = false;
    // When it is empty, the asset system's own path counts.
    std::string catalogueRemoteLoadPath;
    bool localCatalogue = false;

    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(BuildSettingsAsset, (),
                         (aiVersion, minAiVersionSupport, versionNumber, version, gitCommit, otaGameName, serverUrl,
                          moServerUrl, baseCatalogueDnsWithAlternate, privacyPolicyUrl, termsOfServiceUrl,
                          translatorUrl, developBuild, catalogueRemoteLoadPath, localCatalogue),
                         (), ())
};

} // namespace orvanta
