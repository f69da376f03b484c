/*
 * Gives access to the map views and prepares them: home, visit, land preview and battle each have
 * a task that takes a cancellation token and yields a handle to the view.
 */
#pragma once

#include "engine/base/Task.h"
namespace orvanta {

class BattleMapView;
class BuilderMapView;
class MapView;

class AppViews {
public:
    orvanta::BattleMapView* BattleMapView() const;
    void DisableViews();
    void ResetTimers();
    void DisablePreloaderAndBlur();
    Task<Handle<MapView>> InitHomeView(CancellationToken token);
    Task<Handle<MapView>> InitVisitView(CancellationToken token);
    Task<Handle<MapView>> InitLandPreview(CancellationToken token);
    Task<Handle<orvanta::BattleMapView>> InitBattleView(CancellationToken token);
    BuilderMapView* CityMapView() const; // none while no base is shown
    MapView* GetCurrentMapView() const;
};

} // namespace orvanta
