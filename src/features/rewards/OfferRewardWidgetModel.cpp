/*
 * Reads a reward's info, count or icon from its kinds in a fixed order, crystals first.
 */
#include "features/rewards/OfferRewardWidgetModel.h"

namespace orvanta {

// The fold stops at the first text that isn't empty. A kind that is set but reads "" is passed
// over, so an empty crystal info gives way to that of the resource.
static std::string FirstText(const auto& read, const auto&... kinds) {
    std::string text;
    (void)((kinds && !(text = read(*kinds)).empty()) || ...);
    return text;
}

std::string OfferRewardWidgetModel::GetRewardInfo() const {
    return FirstText([](const auto& kind) { return kind.Info.Text(); }, CrystalReward, ResourceReward, RarityReward,
                     CardReward, PseudoReward, UnlockerReward);
}

std::string OfferRewardWidgetModel::GetCountText() const {
    return FirstText([](const auto& kind) { return kind.Count.Text(); }, CrystalReward, ResourceReward, RarityReward,
                     CardReward, PseudoReward, BoxReward);
}

std::string OfferRewardWidgetModel::GetIcon() const {
    return FirstText([](const auto& kind) { return kind.Icon; }, CrystalReward, ResourceReward, RarityReward,
                     CardReward, PseudoReward, BoxReward);
}

std::optional<int32_t> OfferRewardWidgetModel::GetCount() const {
    // Here being set decides, not the value: a crystal count of 0 is returned as 0. An unlocker
    // has no count and gives none.
    if (CrystalReward) return CrystalReward->CountValue;
    if (ResourceReward) return ResourceReward->CountValue;
    if (RarityReward) return RarityReward->CountValue;
    if (CardReward) return CardReward->CountValue;
    if (PseudoReward) return PseudoReward->CountValue;
    if (BoxReward) return BoxReward->CountValue;
    return {};
}

} // namespace orvanta
