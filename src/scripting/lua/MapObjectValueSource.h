#pragma once

namespace orvanta {

class MapObjectValueSource {}; // values of map objects for scripts

} // namespace orvanta
