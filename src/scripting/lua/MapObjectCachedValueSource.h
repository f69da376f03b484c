#pragma once

namespace orvanta {

class MapObjectCachedValueSource {}; // levels of units in battle, read once

} // namespace orvanta
