/*
 * Settles which servers, replay and catalogue path this start uses, taking the more specific
 * setting first and falling back when it is empty. The getters return references to members or
 * statics, so a caller that needs the value after the options change has to copy it.
 */
#include "platform/links/LaunchOptions.h"

#include "core/settings/StartSettings.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

ServerOptions::~ServerOptions() = default;
NoPreset::~NoPreset() = default;
LaunchOptions::~LaunchOptions() = default;

bool ServerOptions::Satisfies(std::string_view serverName, std::string_view moServerName) const {
    return ServerUrl == serverName && MoServerUrl == moServerName;
}

// The forced address goes first, then the installation's, then the one that the build was made with.
const std::string& LaunchOptions::ServerUrl() const {
    // Read once, at the first call, and kept until the program ends; a later change of the start
    // setting has no effect here.
    static const std::string installed = StartSettings::Text("server_url");
    if (!ForcedServerUrl.empty()) return ForcedServerUrl;
    return installed.empty() ? BuildSettings->serverUrl : installed;
}

const std::string& LaunchOptions::MoServerUrl() const {
    static const std::string installed = StartSettings::Text("mo_server_url");
    if (!ForcedMoServerUrl.empty()) return ForcedMoServerUrl;
    return installed.empty() ? BuildSettings->moServerUrl : installed;
}

const std::string& LaunchOptions::ForcedReplayCheckerReplayIdent() const {
    // A static, because the method returns a reference that must outlive the call.
    static const std::string none;
    return ForcedReplayCheckerReplayIdents.empty() ? none : ForcedReplayCheckerReplayIdents[_replayIdentIndex];
}

void LaunchOptions::IncrementForcedReplayCheckerReplayIdentIndex() {
    // Adding to the index rather than subtracting from the size keeps an empty list from wrapping
    // around. With two idents the index goes from 0 to 1 and stays there.
    if (_replayIdentIndex + 1 < ForcedReplayCheckerReplayIdents.size()) ++_replayIdentIndex;
}

std::string LaunchOptions::CatalogueRemoteLoadPathStatic() {
    const BuildSettingsAsset* settings = Resources::Load<BuildSettingsAsset>("BuildSettings/BuildSettings");
    const bool isSet = settings && !settings->catalogueRemoteLoadPath.empty();
    return isSet ? settings->catalogueRemoteLoadPath : AssetCatalogue::RuntimePath();
}

static const Registered<LaunchOptions> registered;

} // namespace orvanta
