#include "debug/console/DebugTool.h"

#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "platform/prefs/PlayerPrefsManager.h"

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
