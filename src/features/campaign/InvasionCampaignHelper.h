#pragma once

namespace orvanta {

class InvasionCampaignHelper {
public:
    struct Progress {
        bool Maxed = false;
        int32_t Level = 0, Stars = 0, LevelStars = 0;
    };
    static std::optional<Progress> GetSquadRewardProgress();
};

} // namespace orvanta
