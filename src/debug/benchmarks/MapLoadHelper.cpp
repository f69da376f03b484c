/*
 * Puts a given world into the last server response, has the application receive that response
 * again, and waits until the matching view reports itself. The view events set one flag, which
 * ends the wait in Load; Dispose clears it and takes the handlers off, both before and after a
 * load.
 */
#include "debug/benchmarks/MapLoadHelper.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "assets/resources/ResourceDownloadHandle.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "sync/records/SyncData.h"

namespace orvanta {

Task<> MapLoadHelper::Load(Ref<Dictionary> world, AppState appState, CancellationToken token) {
    ResourceDownloadHandle::Clear();
    App::ResetObjectsPool = true;
    Dispose();
    SyncData& response = *_appGlobalState.LastResponse;
    if (appState == AppState::Builder) {
        response.world = std::move(world);
        Holder::AppViews->OnBuilderInstantiated.Add(this, &MapLoadHelper::OnBuilderInstantiated);
    } else {
        response.opponent = std::move(world);
        Holder::AppViews->OnBattleInstantiated.Add(this, &MapLoadHelper::OnBattleInstantiated);
    }
    // The handlers are already on, so a view that appears during this call is noticed.
    Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/false, /*lastOpponent=*/false);
    // Quietly lets a cancelled wait go on to Dispose, so the handlers come off then too.
    co_await Frame::Until([this] { return _mapViewInstantiated; }, token).Quietly();
    Dispose();
}

void MapLoadHelper::Dispose() {
    _mapViewInstantiated = false;
    AppViews* views = Holder::AppViews.Get();
    if (!views) return;
    views->OnBuilderInstantiated.Remove(this, &MapLoadHelper::OnBuilderInstantiated);
    views->OnBattleInstantiated.Remove(this, &MapLoadHelper::OnBattleInstantiated);
}

} // namespace orvanta
