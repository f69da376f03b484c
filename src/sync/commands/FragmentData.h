#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class CostValueType;
enum class RarityType : int32_t;

struct FragmentData { // fragments of a card that were received, or resources in their place
    int32_t CardClassId = 0, CardCode = 0;
    int32_t FragmentCode = 0, FragmentNum = 0; // the number within the card
    int32_t Count = 0;                         // received now
    int32_t Level = 0, MaxLevel = 0;           // of the card
    RarityType Rarity{};
    float Progress = 0; // 0 to 1, towards the card's next level
    std::string IconId;
    int32_t NeedFragments = 0; // for the next level; 0 at the last one
    int32_t FragmentsTotalCount = 0;
    bool IsHeroSkinFragment = false;
    std::string DiscoveredTextValue, DiscoveredSoundId;
    Ref<CostValueType> Compensation; // none for fragments

    bool LevelMaxed() const { return NeedFragments == 0; }
    bool CanUpgrade() const;
    std::string Name() const { return {}; }

    static void Sort(std::vector<FragmentData>& items); // resources first, by their kind
};

} // namespace orvanta
