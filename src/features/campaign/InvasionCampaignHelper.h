#pragma once

namespace orvanta {

class InvasionCampaignHelper {
public:
    struct Progress {
        bool Maxed = false;
        int32_t Level = 0, Stars = 0, LevelStars = 0;
    };
    static std::optional<Progress> GetSquadRewardProgress();
    static int32_t GetActiveCampaignIds(); // It gives -1 while no invasion runs.
    static constexpr std::array<int32_t, 2> INVASION_ASTEROIDS = {500201, 500202};
};

} // namespace orvanta
