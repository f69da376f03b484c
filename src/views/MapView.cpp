#include "views/MapView.h"

namespace orvanta {

MapView::~MapView() = default;

} // namespace orvanta
