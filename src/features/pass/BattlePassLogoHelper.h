#pragma once

namespace orvanta {

// Where the logos of the seasons are, and how each is placed. They come again after some seasons.
class BattlePassLogoHelper {
public:
    static constexpr float DefaultThisSeasonOffset = -22.5f, DefaultNexSeasonOffset = 22.5f;

    static int32_t GetMappedSeasonForLogo(int32_t season);
    static std::string GetSeasonLogoUrl(int32_t season);
    static float GetSeasonLogoScale(int32_t season);
    static float GetSeasonLogoOffset(int32_t season, bool thisSeason);
};

} // namespace orvanta
