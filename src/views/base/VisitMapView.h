#pragma once

#include "views/base/BuilderMapView.h"

namespace orvanta {

class VisitMapView : public BuilderMapView {}; // another player's base

} // namespace orvanta
