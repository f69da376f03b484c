#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class CostValueType;
enum class RarityType : int32_t;

// Describes received fragments of a card, or resources in their place.
struct FragmentData {
    int32_t CardClassId = 0, CardCode = 0;
    // The fragment's number counts within the card.
    int32_t FragmentCode = 0, FragmentNum = 0;
    // Counts what was received now.
    int32_t Count = 0;
    int32_t Level = 0, MaxLevel = 0;
    RarityType Rarity{};
    // Runs from 0 to 1, towards the card's next level.
    float Progress = 0;
    std::string IconId;
    // Counts what the next level needs, and is 0 at the last one.
    int32_t NeedFragments = 0;
    int32_t FragmentsTotalCount = 0;
    bool IsHeroSkinFragment = false;
    std::string DiscoveredTextValue, DiscoveredSoundId;
    // There is none for fragments.
    Ref<CostValueType> Compensation;

    bool LevelMaxed() const { return NeedFragments == 0; }
    bool CanUpgrade() const;
    std::string Name() const { return {}; }

    // Resources come first, by their kind.
    static void Sort(std::vector<FragmentData>& items);
};

} // namespace orvanta
