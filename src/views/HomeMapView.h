#pragma once

#include "views/BuilderMapView.h"

namespace orvanta {

class HomeMapView : public BuilderMapView {}; // the player's own base

} // namespace orvanta
