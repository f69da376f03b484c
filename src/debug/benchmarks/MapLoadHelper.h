#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class AppGlobalState;
class BattleMapView;
class BuilderMapView;
enum class AppState : int32_t;

// Shows a world as if the server had just sent it: as the player's base, or as an opponent's.
class MapLoadHelper {
public:
    explicit MapLoadHelper(AppGlobalState& appGlobalState) : _appGlobalState(appGlobalState) {}
    ~MapLoadHelper() { Dispose(); }
    Task<> Load(Ref<Dictionary> world, AppState appState, CancellationToken token); // until the view is there
    void Dispose();

private:
    void OnBuilderInstantiated(BuilderMapView&) { _mapViewInstantiated = true; }
    void OnBattleInstantiated(BattleMapView&) { _mapViewInstantiated = true; }

    AppGlobalState& _appGlobalState;
    bool _mapViewInstantiated = false;
};

} // namespace orvanta
