#pragma once

#include "views/MapView.h"

namespace orvanta {

class BuilderMapView : public MapView {};

} // namespace orvanta
