#pragma once

#include "engine/base/Value.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

class MapView;
class OrvantaPassPromoData;
class ITimer;
struct OrvantaPassBubbleData;

class OrvantaPassButtonViewModel;

class OrvantaPassHelper {
public:
    // How rewards look (features/rewards/RewardLooks.cpp). The value is an amount, a percentage or a code.
    using PercentIcons = std::array<std::pair<int32_t, std::string_view>, 4>; // Each icon serves up to its percentage.
    static constexpr PercentIcons MineralsPercentToIconId{
        {{10, "1111211"}, {50, "1111212"}, {75, "1111213"}, {100, "1111214"}}};
    static constexpr PercentIcons UraniumPercentToIconId{
        {{10, "1111311"}, {50, "1111312"}, {75, "1111313"}, {100, "1111314"}}};
    static constexpr PercentIcons GoldOrePercentToIconId{
        {{10, "1111411"}, {50, "1111412"}, {75, "1111413"}, {100, "1111414"}}};
    static std::string GetIconIdByFillPercentage(const PercentIcons& table, int32_t value);
    static RewardIcon GetIconId(PassRewardType rewardType, int32_t value, bool embassy = false);
    static RewardTexts GetCountOrName(PassRewardType rewardType, int32_t value);
    static RewardTexts GetCountAndNameByPassRewardType(PassRewardType rewardType, int32_t value, bool embassy = false);

    static bool GoldenPassBought();
    static inline Ref<Dictionary> TokenAcceptedDelayedActionData; // runs when the season begins
    static Dictionary* GetPassConfig(int32_t ccLevel, bool golden, int32_t seasonId);
    static int32_t GetSeasonId();
    static void LoadSeasonLogos();
    static void FillCurrentLevelProgress(OrvantaPassBubbleData& bubble); // its progress, counter and reward
    static bool ShouldShowGotPassTokenMessage();
    static std::vector<std::string> GetPassTokenGiftersNames();   // They have given tokens this season.
    static Ref<OrvantaPassButtonViewModel> PassButtonViewModel(); // All pass buttons share it.
    static Ref<ITimer> GetGoldPromoTimer();                       // Both give none when their promotion is over.
    static Ref<ITimer> GetDiamondPromoTimer();
    static bool TryStartPassSeason(MapView& view);
    static Ref<OrvantaPassPromoData> GetOrvantaPassPromoData();
};

} // namespace orvanta
