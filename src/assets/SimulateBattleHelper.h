#pragma once

namespace orvanta {

class SimulateBattleHelper {}; // builds the battles that record prewarm lists

} // namespace orvanta
