#pragma once

namespace orvanta {

class BattleResultHelper {}; // what a battle has brought

} // namespace orvanta
