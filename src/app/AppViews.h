#pragma once

namespace orvanta {

class BuilderMapView;
class MapView;

class AppViews {
public:
    BuilderMapView* CityMapView() const; // none while no base is shown
    MapView* GetCurrentMapView() const;
};

} // namespace orvanta
