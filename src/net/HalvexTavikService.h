#pragma once

namespace orvanta {

class HalvexTavikService {}; // the key-value store over the realtime connection

} // namespace orvanta
