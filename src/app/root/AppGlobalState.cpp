/*
 * Keeps the application's state and announces changes of speed and synchronisation through static
 * events. Questions about the mode, the server's version or a sale are answered from AppState and
 * LastResponse at each call, so there is no copy to keep up to date. IsPve also asks the battle
 * view.
 */
#include "app/root/AppGlobalState.h"

#include "app/root/AppViews.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "engine/base/tasks/Time.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

std::string AppStateExtensions::GetAppStateAsString(AppState appState) {
    return IsDefined(appState) ? NameOf(appState) : "unknown";
}

AppGlobalState::AppGlobalState() : CheckMode(PlatformHelper::IsReplayChecker) {}
AppGlobalState::~AppGlobalState() = default;

void AppGlobalState::SetIsSyncInProgress(bool value) {
    _isSyncInProgress = value;
    SyncIsInProgressChanged(value);
}

void AppGlobalState::SetSpeed(int32_t value) {
    // The new value is stored before the event, so listeners already read it from Speed(). Setting
    // 1 over 1 writes the time scale again but tells nobody.
    const int32_t old = std::exchange(_speed, value);
    Time::SetScale(static_cast<float>(value));
    if (old != value) SpeedChangedEvent(value);
}

bool AppGlobalState::BattleOrReplay() const {
    return AppState == AppState::Battle || AppState == AppState::Replay;
}

bool AppGlobalState::BuilderOrVisit() const {
    return AppState == AppState::Builder || AppState == AppState::Visit || AppState == AppState::BaseEditor;
}

int32_t AppGlobalState::ServerApiVersion() const {
    return LastResponse && LastResponse->system ? LastResponse->system->v : 0;
}

std::string AppGlobalState::GetSaleType() const {
    return LastResponse ? LastResponse->GetSaleType() : "";
}

bool AppStateHelpers::IsPve() const {
    const BattleMapView* battle = _appViews.BattleMapView();
    // Replays of missions count too. Mission code 0 stands for a battle without a mission.
    return _appGlobalState.BattleOrReplay() && battle && battle->MissionCode() != 0;
}

static const RegisteredService<AppStateHelpers> service;

} // namespace orvanta
