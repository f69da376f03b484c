#include "views/map/MapView.h"

namespace orvanta {

MapView::~MapView() = default;

} // namespace orvanta
