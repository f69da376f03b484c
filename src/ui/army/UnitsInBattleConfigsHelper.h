#pragma once

namespace orvanta {

class UnitsInBattleConfigsHelper {}; // records of the units that fight

} // namespace orvanta
