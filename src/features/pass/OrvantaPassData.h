#pragma once

#include "core/collections/IScrollItemData.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

// The scripts describe a season of the pass in these records.

struct PassItemRewards { // one for each line; any may be missing
    Ref<PassRewardData> PassRewardBase, PassRewardGolden, PassRewardDiamond;
    BOOST_DESCRIBE_CLASS(PassItemRewards, (), (PassRewardBase, PassRewardGolden, PassRewardDiamond), (), ())
};

struct OrvantaPassProgressData {
    bool ShowCooldown = false;
    float ProgressValue = 0; // 0 to 1
    Label ProgressCounterText;
    std::string CooldownText, RewardIdText;
    BOOST_DESCRIBE_CLASS(OrvantaPassProgressData, (),
                         (ShowCooldown, ProgressValue, ProgressCounterText, CooldownText, RewardIdText), (), ())
};

struct OrvantaPassLogoData { // where a season's logo is, how large it is drawn and how far aside
    OrvantaPassLogoData() = default;
    OrvantaPassLogoData(int32_t seasonId, bool isCurrentSeason);
    OrvantaPassLogoData(std::string url, int32_t seasonId, bool isCurrentSeason);
    std::string ImageUrl;
    float LogoScale = 0, LogoOffsetX = 0;
    BOOST_DESCRIBE_CLASS(OrvantaPassLogoData, (), (ImageUrl, LogoScale, LogoOffsetX), (), ())
};

class PassItemData : public RefCounted, public IScrollItemData { // one level
public:
    using States = PassRewardState;
    struct ClaimAvailabilityResult {
        bool Result = false;
        std::string ErrorMessage;
    };

    int32_t RewardId = 0; // the level's number, from 1
    bool GoldenPassBought = false, CanBuyProgress = false;
    PassItemRewards Rewards;
    int32_t HaveStars = 0, NeedStars = 0;
    bool FirstNotMaxedProgressOrMaxAvailable = false; // the player stands here
    float LogosScale = 0;
    OrvantaPassProgressData ProgressData;
    OrvantaPassLogoData ThisSeasonLogo, NextSeasonLogo;

    std::string Name() const override; // "reward_3"
    bool CanClaim() const;
    static ClaimAvailabilityResult CheckClaimAvailableByRewardIdAndStars(const PassRewardData* reward);

    BOOST_DESCRIBE_CLASS(PassItemData, (),
                         (RewardId, GoldenPassBought, CanBuyProgress, Rewards, HaveStars, NeedStars,
                          FirstNotMaxedProgressOrMaxAvailable, LogosScale, ProgressData, ThisSeasonLogo,
                          NextSeasonLogo),
                         (), ())
};

class OrvantaPassData : public RefCounted, public IScrollItemData {
public:
    std::vector<Ref<PassItemData>> ItemsData;
    int32_t CurrentItemIndex = 0, SeasonId = 0, NextSeasonId = 0;
    Label SeasonName;
    int32_t SeasonTill = 0;           // server seconds
    Label SeasonLogo, NextSeasonLogo; // addresses
    std::vector<PassItemType> PurchasedPasses;

    std::string Name() const override { return {}; }
    bool Has(PassItemType line) const { return std::ranges::count(PurchasedPasses, line) > 0; }
    Ref<PassItemData> CurrentItem() const;             // none for a season without levels, like the next
    Ref<PassItemData> GetFirstNotCompleteItem() const; // the last one when all are complete

    BOOST_DESCRIBE_CLASS(OrvantaPassData, (),
                         (ItemsData, CurrentItemIndex, SeasonId, NextSeasonId, SeasonName, SeasonTill, SeasonLogo,
                          NextSeasonLogo, PurchasedPasses),
                         (), ())
};

} // namespace orvanta
