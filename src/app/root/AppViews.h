#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class BattleMapView;
class BuilderMapView;
class MapView;
class ToolBase;

// Owns the map on screen: one base or one battle. Making a view removes the one before, frees its memory, prewarms the
// new one's assets and sets it up; a cancelled load leaves none.
class AppViews : public Component {
public:
    AppViews();
    ~AppViews() override;
    void Construct(Container& container);

    Event<orvanta::BattleMapView&> OnBattleInstantiated;
    Event<BuilderMapView&> OnBuilderInstantiated;

    BuilderMapView* CityMapView() const;           // our home, a visited one or a land's preview; none otherwise
    orvanta::BattleMapView* BattleMapView() const; // both are there before they are set up
    MapView* GetCurrentMapView() const;            // the one that fits the application's state

    Task<Handle<MapView>> InitHomeView(CancellationToken token);
    Task<Handle<orvanta::BattleMapView>> InitBattleView(CancellationToken token);
    Task<Handle<MapView>> InitVisitView(CancellationToken token);
    Task<Handle<MapView>> InitLandPreview(CancellationToken token);
    Task<> InstantiateView(Handle<MapView> mapView, CancellationToken token); // what the four have in common

    void DisableViews();
    void DisableBattle();
    void DisableBuilder();
    void ResetTimers();
    void DisablePreloaderAndBlur();
    void Dispose();

private:
    struct Services;
    Task<Handle<MapView>> Init(Ref<MapView> view, std::string failure, CancellationToken token);
    Task<> Prewarm(Handle<MapView> mapView, CancellationToken token);
    void Register(MapView& mapView);
    void Remove(const Handle<MapView>& view);

    std::unique_ptr<Services> _s;
    Handle<BuilderMapView> _cityMapView;
    Handle<orvanta::BattleMapView> _battleMapView;
    BOOST_DESCRIBE_CLASS(AppViews, (), (), (), ())
};

} // namespace orvanta
