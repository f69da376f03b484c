#pragma once

namespace orvanta {

class RouletteV2Helper {}; // the roulette

} // namespace orvanta
