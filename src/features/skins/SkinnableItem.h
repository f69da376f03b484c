#pragma once

#include "features/skins/CardItem.h"

namespace orvanta {

enum class ConfigMapObjectType : int32_t { common = 0, hero = 1, ship = 2 };
BOOST_DESCRIBE_ENUM(ConfigMapObjectType, common, hero, ship)

struct NoSkinnItem { // an object or hero as it looks without a skin
    ConfigMapObjectType ObjectType{};
    int32_t Level = 0, ClassId = 0;
    std::string IconId;
    bool IsInteractable = false;
    BOOST_DESCRIBE_CLASS(NoSkinnItem, (), (ObjectType, Level, ClassId, IconId, IsInteractable), (), ())
};

struct SkinnableItem { // an entry of a list of skins: a skin, or none for wearing no skin
    std::optional<NoSkinnItem> Item;
    std::optional<CardItem> Skin;
    bool ShowLock = false, IsActive = false;

    bool NoSkinItem() const { return Item && !Skin; }
    int32_t ClassId() const { return NoSkinItem() ? Item->ClassId : Skin ? Skin->ClassId : 0; }
    BOOST_DESCRIBE_CLASS(SkinnableItem, (), (Item, Skin, ShowLock, IsActive), (), ())
};

struct InfoAndUpgradeModel { // the skins on an info card
    std::vector<SkinnableItem> Skins;
    BOOST_DESCRIBE_CLASS(InfoAndUpgradeModel, (), (Skins), (), ())
};

} // namespace orvanta
