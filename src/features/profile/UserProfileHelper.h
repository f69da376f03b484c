#pragma once

#include "features/profile/DiplomacyRanks.h"

namespace orvanta {

class UserProfileHelper { // profiles of players
public:
    // The rank at the embassy (UserProfileHelper.Diplomacy.cpp)
    static DiplomacyRanks GetDiplomacyRank(); // in the world in use
    static DiplomacyRanks GetDiplomacyRank(int32_t points);
    static std::string GetDiplomacyRankName(DiplomacyRanks rank);
    static std::string GetDiplomacyRanksIconId(DiplomacyRanks rank);
};

} // namespace orvanta
