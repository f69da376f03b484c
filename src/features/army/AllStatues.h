#pragma once

namespace orvanta {

class AllStatues {
public:
    static bool UseObeliskBuffs(); // not in the battles of a squad war
};

} // namespace orvanta
