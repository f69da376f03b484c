#pragma once

#include "views/MapView.h"

namespace orvanta {

class BuilderMapView : public MapView {
public:
    void UpdateInboxCounter();
    void StartSquadWarEventsTracking();
};

} // namespace orvanta
