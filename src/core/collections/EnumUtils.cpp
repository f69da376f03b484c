/*
 * Maps a rarity to the ids of its border and level background sprites. Both functions are plain
 * switches without state, and the returned views refer to string literals, so they stay valid for
 * the whole run.
 */
#include "core/collections/EnumUtils.h"

namespace orvanta {

std::string_view EnumUtils::GetBorderSpriteId(RarityType rarity) {
    switch (rarity) {
    case RarityType::Rare:
        return "ui_item_border_rare_bronze";
    case RarityType::Epic:
        return "ui_item_border_epic_gold";
    case RarityType::Legendary:
        return "ui_item_border_legendary_platinum";
    case RarityType::Special:
        // This id breaks the "ui_item_border_" pattern of the others, so ids can't be built from
        // the rarity's name.
        return "ui_icon_border_deploy_special";
    // Common lands here, and so does a number cast to the enum that is no member, such as 9.
    default:
        return "ui_item_border_common_silver";
    }
}

std::string_view EnumUtils::GetLevelBackSpriteId(RarityType rarity) {
    switch (rarity) {
    case RarityType::Rare:
        return "ui_icon_progress_back_bronze";
    case RarityType::Epic:
        return "ui_icon_progress_back_gold";
    case RarityType::Legendary:
        return "ui_icon_progress_back_platinum";
    case RarityType::Special:
        return "ui_icon_progress_back_special";
    default:
        return "ui_icon_progress_back_silver";
    }
}

} // namespace orvanta
