/*
 * Describes a box, the things in it and the previews that stand for groups of them. Box and item
 * both build on PassRewardDataItem and so carry a type, a code and a count like other rewards,
 * while each chooses its own icon. The described member lists give the names under which the
 * fields can be reached, inherited ones among them.
 */
#pragma once

#include "core/collections/EnumUtils.h"
#include "engine/base/text/Strings.h"
#include "model/world/Label.h"
#include "model/world/PassRewardData.h"
#include "model/world/PassRewardType.h"

namespace orvanta {

struct PreviewModel { // It stands for a whole group of things.
    std::string IconId, RarityBorderId, RarityBackColorHex, RarityBackColorFadeHex;
    Label NameText, DescriptionText, ItemsCountText, DropChanceText, DropChanceCountText;
    // The count text alone decides; a filled DropChanceText with an empty DropChanceCountText
    // still means no information.
    bool HasDropChanceInfo() const { return !DropChanceCountText.Text().empty(); }
    BOOST_DESCRIBE_CLASS(PreviewModel, (),
                         (IconId, RarityBorderId, RarityBackColorHex, RarityBackColorFadeHex, NameText, DescriptionText,
                          ItemsCountText, DropChanceText, DropChanceCountText),
                         (), ())
};

// This is one thing that came out of a box, or can.
class UniversalBoxItem : public PassRewardDataItem {
public:
    std::optional<int32_t> minRoll, maxRoll, maxCount, dropChance; // the chance: in hundredths of a percent
    int32_t minCount = 0;
    // Each is empty when the thing has no such group preview, so check before reading.
    std::optional<PreviewModel> Rarity, Fragment;

    std::string GetDescriptionText() const;
    std::string GetDescriptionText(PassRewardType type, int32_t code, RarityType rewardRarity) const override;
    RewardIcon GetIconId() const override;
    // Whole percents, with the rest cut off: 1250 gives 12, 99 gives 0. A missing chance gives 0
    // too, so the result cannot tell an unknown chance from a tiny one.
    int32_t GetDropChancePercentageValue() const { return dropChance.value_or(0) / 100; }

    BOOST_DESCRIBE_CLASS(UniversalBoxItem, (),
                         (minRoll, maxRoll, minCount, maxCount, dropChance, code, type, count, Rarity, Fragment), (),
                         ())
};

class UniversalBox : public PassRewardDataItem { // Its code is the box's id.
public:
    enum class PreviewMode : int32_t {
        Preview,
        Loot,
        PreviewWithOpenButton,
        PreviewWithOpenButtonTest,
        OpenBoxWithoutPreview,
        PreviewWithBuyButton
    };

    std::string nameKey, iconName;
    int32_t modelName = 0, sealName = 0; // numbers of its model's materials

    RewardIcon GetIconId() const override { return {iconName}; }

    // The base list is empty, so inherited fields such as count and code are named here directly.
    BOOST_DESCRIBE_CLASS(UniversalBox, (), (nameKey, modelName, sealName, iconName, count, id, type, code), (), ())
};

enum class UniversalBoxResult : int32_t { Closed, Buy, Error };

} // namespace orvanta
