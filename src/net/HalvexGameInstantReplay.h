#pragma once

namespace orvanta {

class HalvexGameInstantReplay {}; // live replays

} // namespace orvanta
