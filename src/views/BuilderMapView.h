#pragma once

#include "views/MapView.h"

namespace orvanta {

class BuilderMapView : public MapView {
public:
    void Dispose();
    void KillAllTimers(); // of its objects
    void UpdateInboxCounter();
    void StartSquadWarEventsTracking();
};

} // namespace orvanta
