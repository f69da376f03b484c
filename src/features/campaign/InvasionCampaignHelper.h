#pragma once

#include <map>

namespace orvanta {

class InvasionCampaignHelper { // answers what the invasion's screens ask, and changes nothing
public:
    static constexpr std::array<int32_t, 2> INVASION_ASTEROIDS = {500201, 500202};
    static constexpr std::string_view CAMPAIGN_KEY = "c"; // the section of an online state that holds a player's stars
    struct Progress {
        bool Maxed = false;
        int32_t Level = 0, Stars = 0, LevelStars = 0;
        bool operator==(const Progress&) const = default;
    };
    struct CampaignTopEntry {
        std::string Name;
        int32_t Stars = 0;
    };
    struct InvasionReward {
        int32_t deduva = 0, minerals = 0, uranium = 0, gold_ore = 0, container = 0;
        bool HasReward() const { return std::max({deduva, minerals, uranium, gold_ore, container}) > 0; }
    };
    struct InvasionMissionData {
        InvasionReward reward;
        int32_t state = 0, code = 0;
    };
    using Checkpoints = std::map<int32_t, InvasionMissionData>; // by the number of the mission, from 1

    static int32_t GetActiveCampaignIds(); // -1 while no invasion runs
    static int32_t GetCampaignStarsFromOnline(std::string_view campaignId, std::string_view name);
    static std::vector<CampaignTopEntry> GetCampaignTop();
    static int32_t GetTotalSquadInvasionStars(); // -1 without a squad or an invasion
    static std::optional<Progress> GetSquadRewardProgress();
    static Checkpoints GetCheckpointRewardsForCampaign(std::string_view campaignId);
    static int32_t GetCurrentProgress(int32_t asteroidId);
    static int32_t GetMaxMissionsCount(int32_t asteroidId);
    static int32_t GetLossesCount(std::string_view campaignId);
    static int32_t GetMaxLossesCount(std::string_view campaignId);
    static bool InvasionIsActive(int32_t asteroidId);
};

} // namespace orvanta
