#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"

namespace orvanta {

class CostValueType;
class PassRewardData;
class Texture;

// One level of the holiday tree: what it costs to decorate the tree so far, and the gift for that.
class SpecialEventItemData : public RefCounted, public IScrollItemData {
public:
    enum class States : int32_t { None = 0, Normal, Claimed, Locked };

    SpecialEventItemData();
    ~SpecialEventItemData() override;
    std::string Name() const override { return "reward_" + std::to_string(Id); }

    int32_t Id = 0; // from 1 on; gifts are claimed in this order
    int32_t Code = 0, Level = 0, UpgradeFrom = 0, UpgradeTo = 0, RewardFirstCode = 0;
    Ref<CostValueType> BuildCost;
    Ref<PassRewardData> Reward;
    std::string IconId, LeftLogoId, RightLogoId, RendererCode; // RendererCode: a decoration that is shown in 3D
    float IconScale = 0, LogosScale = 1;
    int32_t ResourcesHave = 0;
    float Progress = 0;              // 0 to 1
    bool Selected = false;           // the tree's own level
    bool NextOrMaxAvailable = false; // the level after it, or the last one
    bool IsMaxedInWorld = false;
    States OverrideState = States::None;
    int32_t MaxAvailableRewardId = 0, MaxClaimedRewardId = 0;

    bool IsMaxed() const { return UpgradeTo == 0; }
    States GetState() const;
    std::string ClaimError() const; // "" when its gift is the next one to claim
    bool CanClaim() const { return ClaimError().empty(); }
};

// A gift to the whole squad, for so many players whose trees have reached a level.
class GiftToSquadData : public RefCounted, public IScrollItemData {
public:
    enum class States : int32_t { None = 0, Unclaimed, Claimed };
    std::string Name() const override { return {}; }
    int32_t Level = 0, SantaTreeLevel = 0, SantaTreeXCount = 0;
    int32_t YouHaveXCount = 0; // 0 while the server does not tell it
    States State = States::Unclaimed;
    std::vector<Ref<PassRewardData>> RewardItems;
};

class ChristmasHelper { // the holiday tree, as its screens show it
public:
    using Levels = std::vector<Ref<SpecialEventItemData>>;

    static Levels GetSantaTreeItemsData();
    static void RefreshSpecialEventItemDataItemsByLastActualInfo(const Levels& levels);
    // `have` goes to the levels above the tree's own one, each after the one before is covered.
    static void RefreshProgress(const Levels& levels, int32_t treeCode, int32_t claimedCode, int32_t have);
    static int32_t GetNewEventsCount() { return 0; } // The event has no news of its own yet.

    static std::vector<Ref<GiftToSquadData>> GetGiftToSquadDataItems();
    static std::vector<Ref<GiftToSquadData>> GiftsOf(const Dictionary& tiers); // as the configuration writes them

    // Pictures beside the tree, from the server
    static void DownloadLogo(const std::string& logoId, Callback<void(const std::string&, Handle<Texture>)> callback);
    static float GetLogoScale(std::string_view iconId);
    static float GetLogoOffset(std::string_view iconId, bool leftLogo);
};

} // namespace orvanta
