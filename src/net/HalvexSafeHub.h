#pragma once

namespace orvanta {

class HalvexSafeHub {}; // calls to the realtime server that never raise

} // namespace orvanta
