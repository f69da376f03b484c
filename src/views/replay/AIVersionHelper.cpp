/*
 * Chooses the version number that decides which battle rules apply. A replay recorded at 31 keeps
 * the switches that ask for more than 31 off, even when the build is newer.
 */
#include "views/replay/AIVersionHelper.h"

#include "app/root/AppGlobalState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "model/world/LibModel.h"

namespace orvanta {

int32_t AIVersionHelper::GetAIVersion() {
    if (StaticDependenciesHolder::AppGlobalState->AppState == AppState::Replay) {
        if (const int32_t recorded = StaticDependenciesHolder::LibModel->ReplayAIVersion; recorded > 0) return recorded;
    }
    return StaticDependenciesHolder::BuildSettings->aiVersion;
}

bool AIVersionHelper::WallPathFix() {
    return StaticDependenciesHolder::BuildSettings->aiVersion >= GetAIVersion();
}

} // namespace orvanta
