#pragma once

namespace orvanta {

class BattleStatsHelper {
public:
    void Initialize();
};

} // namespace orvanta
