#pragma once

namespace orvanta {

class MapObjectFactory {}; // makes the objects of a map

} // namespace orvanta
