#pragma once

#include "views/MapView.h"

namespace orvanta {

class BuilderMapView : public MapView {
public:
    void UpdateInboxCounter();
};

} // namespace orvanta
