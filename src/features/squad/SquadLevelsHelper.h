#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

class Dictionary;
class SquadInfo;

// A level of squads, and what it brings beyond the one before.
class SquadLevelPerkData : public RefCounted, public IScrollItemData {
public:
    std::string HeaderText; // above the first row
    int32_t Code = 0, Level = 0, NextExp = 0;
    bool Completed = false;

    std::string Name() const override { return {}; }
    std::string GetDescription() const;
    int32_t CurrentExp() const; // of the player's squad
};

class SquadLevelsHelper {
public:
    struct SquadExp {
        int32_t CurrentExp = 0, ExpForNextLevel = 0;
    };
    static std::vector<Ref<SquadLevelPerkData>> GetSquadLevelsData(const SquadInfo* squad); // from level 2 on
    static SquadExp GetSquadExpCountForNextLevel(const SquadInfo& squad);
    static const Dictionary* GetSquadLevelConfig(int32_t level);
    // Squads of a high level improve what they send.
    static int32_t GetArrivingUnit(int32_t code, const Dictionary* squadLevel);
};

} // namespace orvanta
