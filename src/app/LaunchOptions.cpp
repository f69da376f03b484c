/*
 * Chooses between forced values and those of the build, and steps through the forced replays.
 */
#include "app/LaunchOptions.h"

#include "engine/scene/Fields.h"

namespace orvanta {

LaunchOptions::~LaunchOptions() = default;

const std::string& LaunchOptions::ServerUrl() const {
    // BuildSettings is needed only when no address is forced.
    return ForcedServerUrl.empty() ? BuildSettings->serverUrl : ForcedServerUrl;
}

const std::string& LaunchOptions::MoServerUrl() const {
    return ForcedMoServerUrl.empty() ? BuildSettings->moServerUrl : ForcedMoServerUrl;
}

const std::string& LaunchOptions::ForcedReplayCheckerReplayIdent() const {
    // Static, so that the returned reference stays valid.
    static const std::string none;
    return ForcedReplayCheckerReplayIdents.empty() ? none : ForcedReplayCheckerReplayIdents[_replayIdentIndex];
}

void LaunchOptions::IncrementForcedReplayCheckerReplayIdentIndex() {
    // Adding one instead of subtracting from size() keeps an empty list from wrapping around.
    if (_replayIdentIndex + 1 < ForcedReplayCheckerReplayIdents.size()) ++_replayIdentIndex;
}

static const Registered<LaunchOptions> registered;

} // namespace orvanta
