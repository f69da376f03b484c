#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

// What the build writes into the program: one shared asset, "BuildSettings/BuildSettings".
class BuildSettingsAsset : public DataAsset {
public:
    int32_t aiVersion = 29;           // battle rules that this build runs
    int32_t minAiVersionSupport = 29; // the oldest ones whose replays it can play
    int32_t versionNumber = 0;
    std::string version = "0.0.0";
    std::string gitCommit, otaGameName;
    std::string serverUrl, moServerUrl; // used when the launch options force none
    std::vector<std::string> baseCatalogueDnsWithAlternate;
    std::string privacyPolicyUrl, termsOfServiceUrl, faqUrl, translatorUrl; // used when the configuration names none
    bool developBuild = false;
    std::string catalogueRemoteLoadPath; // empty: the asset system's own
    bool localCatalogue = false;

    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(BuildSettingsAsset, (),
                         (aiVersion, minAiVersionSupport, versionNumber, version, gitCommit, otaGameName, serverUrl,
                          moServerUrl, baseCatalogueDnsWithAlternate, privacyPolicyUrl, termsOfServiceUrl, faqUrl,
                          translatorUrl, developBuild, catalogueRemoteLoadPath, localCatalogue),
                         (), ())
};

} // namespace orvanta
