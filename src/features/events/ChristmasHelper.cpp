#include "features/events/ChristmasHelper.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/PassConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/events/SpecialEventsHelper.h"
#include "model/world/LibModel.h"

namespace orvanta {

using Item = SpecialEventItemData;
using Levels = std::vector<Ref<Item>>;
using namespace GlobalConstants;

Item::States Item::GetState() const {
    if (MaxClaimedRewardId >= Id) return States::Claimed;
    return MaxAvailableRewardId >= Id ? States::Normal : States::Locked;
}

std::string Item::ClaimError() const {
    if (MaxAvailableRewardId < Id) return DialogStrings::NextLevelChristmasTreeNeeded;
    if (MaxClaimedRewardId >= Id) return PassConstants::Claimed;
    return MaxClaimedRewardId + 1 < Id ? std::string(PassConstants::ClaimPreviousRewards) : "";
}

Levels ChristmasHelper::GetSantaTreeItemsData() {
    const auto number = [](const Dictionary* level, std::string_view key) {
        return DictionaryUtils::GetIntOrDefault(level, key, 0);
    };
    Levels levels;
    for (const Dictionary* level : SpecialEventsHelper::GetSpecialEventObjectConfigsItems()) {
        const auto item = New<Item>();
        item->Id = int32_t(levels.size()) + 1;
        item->Code = number(level, "code");
        item->BuildCost = number(level, "BuildCost");
        item->RewardType = static_cast<PassRewardType>(number(level, "RewardType"));
        item->RewardCount = number(level, "RewardValue");
        levels.push_back(item);
    }
    if (levels.empty()) return levels;
    const int32_t tree = SpecialEventsHelper::GetCurrentSpecialEventObjectId();
    RefreshProgress(levels, SpecialEventsHelper::GetCurrentSpecialEventObjectCode(),
                    StaticDependenciesHolder::LibModel->GetFromOurWorldNoDry("map", IntKey(tree), "reward"),
                    SpecialEventsHelper::GetSpecialEventResourcesCount());
    return levels;
}

void ChristmasHelper::RefreshProgress(const Levels& levels, int32_t treeCode, int32_t claimedCode, int32_t have) {
    const auto idOf = [&](int32_t code) {
        const auto found = std::ranges::find(levels, code, [](const Ref<Item>& level) { return level->Code; });
        return found != levels.end() ? (*found)->Id : 0;
    };
    const int32_t available = idOf(treeCode), claimed = idOf(claimedCode);
    int32_t cost = 0;
    bool isShort = false;
    for (const Ref<Item>& level : levels) {
        if (level->Code <= treeCode) {
            level->Progress = 1;
        } else {
            cost += level->BuildCost;
            level->Progress = isShort ? 0 : cost > 0 ? std::clamp(float(have) / float(cost), 0.f, 1.f) : 1;
        }
        isShort |= level->Progress < 1;
        level->ResourcesHave = have;
        level->MaxAvailableRewardId = available;
        level->MaxClaimedRewardId = claimed;
    }
}

int32_t ChristmasHelper::GetNewEventsCount() {
    const Levels levels = GetSantaTreeItemsData();
    return levels.empty() ? 0 : std::max(levels[0]->MaxAvailableRewardId - levels[0]->MaxClaimedRewardId, 0);
}

} // namespace orvanta
