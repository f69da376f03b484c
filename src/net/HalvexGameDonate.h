#pragma once

namespace orvanta {

class HalvexGameDonate {}; // donated units

} // namespace orvanta
