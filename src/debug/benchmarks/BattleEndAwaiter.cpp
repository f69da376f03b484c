/*
 * Loads one recorded battle and waits until BattleEnd fires, the view is gone or the token is
 * cancelled, then unsubscribes and resets itself for the next call.
 */
#include "debug/benchmarks/BattleEndAwaiter.h"

#include "app/root/App.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "sync/records/SyncData.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

Task<> BattleEndAwaiter::SimulateBattle(Ref<SyncData> syncData, CancellationToken token) {
    _battleMapView = co_await StaticDependenciesHolder::App->LoadViewForSimulateBattle(std::move(syncData), {});
    if (!_battleMapView) co_return;
    _battleMapView->BattleEnd.Add(this, &BattleEndAwaiter::OnBattleEnd);
    // Quietly lets a cancelled wait go on to Dispose, so the handler comes off the view then too.
    co_await Frame::Until([this] { return _battleEnded || !_battleMapView; }, token).Quietly();
    Dispose();
}

void BattleEndAwaiter::Dispose() {
    if (_battleMapView) _battleMapView->BattleEnd.Remove(this, &BattleEndAwaiter::OnBattleEnd);
    _battleMapView = {};
    _battleEnded = false;
}

} // namespace orvanta
