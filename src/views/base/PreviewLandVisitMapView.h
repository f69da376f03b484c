#pragma once

#include "views/base/VisitMapView.h"

namespace orvanta {

class PreviewLandVisitMapView : public VisitMapView {}; // our base on another land

} // namespace orvanta
