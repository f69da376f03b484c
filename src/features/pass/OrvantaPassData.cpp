/*
 * Works out how a season's logo is placed and answers questions about the levels of the pass: what
 * can be claimed, which level is current and which still lacks stars. CanClaim and the check of a
 * single reward share one rule.
 */
#include "features/pass/OrvantaPassData.h"

#include "engine/base/text/Format.h"
#include "features/pass/BattlePassLogoHelper.h"

namespace orvanta {

using Logos = BattlePassLogoHelper;

OrvantaPassLogoData::OrvantaPassLogoData(int32_t seasonId, bool isCurrentSeason)
    : OrvantaPassLogoData(Logos::GetSeasonLogoUrl(seasonId), seasonId, isCurrentSeason) {}

OrvantaPassLogoData::OrvantaPassLogoData(std::string url, int32_t seasonId, bool isCurrentSeason)
    : ImageUrl(std::move(url))
    , LogoScale(Logos::GetSeasonLogoScale(seasonId))
    , LogoOffsetX(Logos::GetSeasonLogoOffset(seasonId, isCurrentSeason)) {}

std::string PassItemData::Name() const {
    return Format("reward_{0}", RewardId);
}

bool PassItemData::CanClaim() const {
    // One claimable reward of the three is enough; a missing one is null and is skipped.
    return std::ranges::any_of(
        std::array{&Rewards.PassRewardBase, &Rewards.PassRewardGolden, &Rewards.PassRewardDiamond},
        [](const Ref<PassRewardData>* reward) {
            return *reward && (*reward)->status == States::Available &&
                   CheckClaimAvailableByRewardIdAndStars(reward->get()).Result;
        });
}

PassItemData::ClaimAvailabilityResult
PassItemData::CheckClaimAvailableByRewardIdAndStars(const PassRewardData* reward) {
    // The order counts: a received reward returns before its error is read, and an error outweighs
    // the Available state.
    if (!reward || reward->status == States::Received) return {};
    if (std::string error = reward->rewardError.Text(); !error.empty()) return {false, std::move(error)};
    return {reward->status == States::Available, {}};
}

Ref<PassItemData> OrvantaPassData::CurrentItem() const {
    // An index outside the list, such as -1, gives none.
    const bool isLevel = CurrentItemIndex >= 0 && CurrentItemIndex < int32_t(ItemsData.size());
    return isLevel ? ItemsData[CurrentItemIndex] : nullptr;
}

Ref<PassItemData> OrvantaPassData::GetFirstNotCompleteItem() const {
    // Levels holding 10 of 10 and 15 of 20 stars give the second; if all are complete, the last is
    // returned.
    for (const Ref<PassItemData>& level : ItemsData)
        if (level->HaveStars < level->NeedStars) return level;
    return ItemsData.empty() ? nullptr : ItemsData.back();
}

} // namespace orvanta
