#pragma once

namespace orvanta {

class UnitsInBattleConfigsHelper { // records of the units that fight
public:
    void ResetCache();
};

} // namespace orvanta
