/*
 * Turns the build settings, the application build data and the runtime configuration into one line
 * of text each, by fixed patterns with numbered places.
 */
#include "core/settings/BuildSettingsAsset.h"

#include "core/settings/RuntimeConfig.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"

namespace orvanta {

// Nothing here reads this object; it matters through its construction during static
// initialization.
static const Registered<BuildSettingsAsset> registered;

// Leaves out the list of catalogue addresses and the policy, terms, FAQ and translator addresses.
// Places count from 0, so a new value goes last, as {12}.
std::string BuildSettingsAsset::ToString() const {
    return Format(
        "{0} (BuildSettingsAsset), aiVersion: {1}, minAiVersionSupport: {2}, versionNumber: {3}, version: {4}, "
        "gitCommit: {5}, otaGameName: {6}, serverUrl: {7}, moServerUrl: {8}, developBuild: {9}, "
        "catalogueRemoteLoadPath: {10}, localCatalogue: {11}",
        Name(), aiVersion, minAiVersionSupport, versionNumber, version, gitCommit, otaGameName, serverUrl, moServerUrl,
        developBuild, catalogueRemoteLoadPath, localCatalogue);
}

std::string ApplicationBuildDataConfig::ToString() const {
    return Format("VersionNumber: {0}, VersionString: {1}, GitCommit: {2}, GameNameSmall: {3}", VersionNumber,
                  VersionString, GitCommit, GameNameSmall);
}

// ApplicationBuildData may be null, and its place then stays blank.
std::string RuntimeConfig::ToString() const {
    return Format("ProductionBuild: {0}, ForDevelop: {1}, ProductionBuildOrForDevelop: {2}, IsItStage: {3}, "
                  "ApplicationBuildData: {4}",
                  ProductionBuild, ForDevelop, ProductionBuildOrForDevelop(), IsItStage,
                  ApplicationBuildData ? ApplicationBuildData->ToString() : "");
}

} // namespace orvanta
