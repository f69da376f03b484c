#pragma once

namespace orvanta {

struct SquadFameItem { // what part of their fame the members of some places give to the squad
    int32_t rank = 0;
    int32_t place = 0; // the last one of these
    int32_t fame_pct = 0;
    int32_t from_place = 0;
};

class LoyaltyHelper {
public:
    using Items = std::vector<SquadFameItem>;

    static Items GetFameToSquadItems(); // by rank
    static std::optional<SquadFameItem> GetSquadFameItem(int32_t placeInSquad, const Items* items = nullptr);
    static int32_t GetFameToSquadPercentsBySquadMemberPlace(int32_t place);
    static int32_t GetFame(int32_t currentFame, int32_t loyaltyPercents, int32_t fameToSquadPercents);
};

} // namespace orvanta
