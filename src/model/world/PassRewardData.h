#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "model/world/Label.h"
#include "model/world/PassItemType.h"
#include "model/world/PassRewardType.h"

namespace orvanta {

enum class RarityType : int32_t;

struct RewardIcon {
    std::string IconId, RarityActionIcon; // The second lies over the icon of an inventory item.
    float CrystalHeight = 0;
};

struct RewardTexts { // What a kind of reward does not show is empty.
    std::string Count, Name;
};

// One reward as screens show it. Its texts and icons come from the features (features/rewards/RewardLooks.cpp).
class PassRewardDataItem : public RefCounted {
public:
    ~PassRewardDataItem() override;

    PassRewardType type = PassRewardType::none;
    int32_t id = 0; // Read it through Id(): scripts give the code alone.
    std::string code;
    int32_t count = 0;
    std::string OverridenDiscription;

    int32_t Id() const;
    virtual std::string Name() const { return {}; }
    virtual RewardIcon GetIconId() const;
    std::string GetName() const;
    std::string GetCount() const; // "1 250"
    std::string GetDescriptionText(RarityType rarityType) const;
    virtual std::string GetDescriptionText(PassRewardType type, int32_t code, RarityType rewardRarity) const;
    static std::string GetNameStaticWrapper(PassRewardType type, int32_t code);

    // Each of these gives 0 or "" for a reward of another kind.
    int32_t ResourcePercent() const;
    int32_t CardChestCode() const { return IsCardsChest() ? Id() : 0; }
    std::string BoxId() const { return IsBox() ? code : ""; }
    int32_t CardCode() const { return type == PassRewardType::card_full ? Id() : 0; }
    int32_t RarityCode() const { return IsRarity() ? Id() : 0; }

    bool IsDarkMatter() const { return type == PassRewardType::dark_matter; }
    bool IsCardsChest() const { return type == PassRewardType::cards_chest; }
    bool IsRarity() const { return type == PassRewardType::rarity; }
    bool IsMinerals() const { return type == PassRewardType::minerals; }
    bool IsUranium() const { return type == PassRewardType::uranium; }
    bool IsGoldOre() const { return type == PassRewardType::gold_ore; }
    bool IsDeduva() const { return type == PassRewardType::spice; }
    bool IsBox() const { return type == PassRewardType::box; }
    bool IsCrystal() const;
};

enum class PassRewardState : int32_t {
    NotAvailable,
    Available,
    Received,
    LockedWithoutGoldenPass,
    BuyGoldPassInfo, // shown among what a premium line would give
    None
};
BOOST_DESCRIBE_ENUM(PassRewardState, NotAvailable, Available, Received, LockedWithoutGoldenPass, BuyGoldPassInfo, None)

class PassRewardData : public RefCounted, public IScrollItemData { // one reward of a level of the pass
public:
    PassItemType passType{};
    PassRewardType type = PassRewardType::none;
    int32_t count = 0; // of boxes, cards, packs and items their code, unless that stands in `code`
    PassRewardState status{};
    int32_t AdditionalRewardObjectClassId = 0;
    Label rewardError; // why it can't be taken now
    std::string code;

    std::string Name() const override { return {}; }
    int32_t Number() const;                         // the code as a number, else the count
    bool Equals(const PassRewardData& other) const; // the same thing, in whatever amount
    RewardIcon GetIconId() const;
    RewardTexts GetCountAndName() const;

    BOOST_DESCRIBE_CLASS(PassRewardData, (),
                         (passType, type, count, status, AdditionalRewardObjectClassId, rewardError, code), (), ())
};

} // namespace orvanta
