#pragma once

#include "views/base/BuilderMapView.h"

namespace orvanta {

class HomeMapView : public BuilderMapView {}; // the player's own base

} // namespace orvanta
