#pragma once

namespace orvanta {

// Tells what part of their fame the members of some places give to the squad.
struct SquadFameItem {
    int32_t rank = 0;
    // Is the last one of these places.
    int32_t place = 0;
    int32_t fame_pct = 0;
    int32_t from_place = 0;
};

class LoyaltyHelper {
public:
    using Items = std::vector<SquadFameItem>;

    // They stand by rank.
    static Items GetFameToSquadItems();
    static std::optional<SquadFameItem> GetSquadFameItem(int32_t placeInSquad, const Items* items = nullptr);
    static int32_t GetFameToSquadPercentsBySquadMemberPlace(int32_t place);
    static int32_t GetFame(int32_t currentFame, int32_t loyaltyPercents, int32_t fameToSquadPercents);
};

} // namespace orvanta
