/*
 * Keeps the on-screen log switch in the player preferences as 1 or 0. Reading it also requires a
 * test server, and storing it fires the change event.
 */
#include "debug/DebugTool.h"

#include "app/StaticDependenciesHolder.h"
#include "config/Feature.h"
#include "platform/PlayerPrefsManager.h"

namespace orvanta {

bool DebugTool::SHOW_LOGS_ON_SCREEN() {
    PlayerPrefsManager* prefs = StaticDependenciesHolder::StoredPrefsManager.Get();
    return prefs && prefs->GetInt(LogsOnScreenPrefsKey) != 0 && Feature::TestServer();
}

void DebugTool::SetShowLogsOnScreen(bool show) {
    StaticDependenciesHolder::StoredPrefsManager->SetInt(LogsOnScreenPrefsKey, show ? 1 : 0);
    OnLogOnScreenChangedEvent();
}

} // namespace orvanta
