#pragma once

#include "core/collections/EnumUtils.h"
#include "model/world/Label.h"
#include "ui/skins/FragmentModel.h"

namespace orvanta {

enum class CardType : int32_t { none = 0, ship = 1, hero = 2, module = 3 };
BOOST_DESCRIBE_ENUM(CardType, none, ship, hero, module)

struct CardItem { // one card, as the scripts describe it
    int32_t ClassId = 0;
    int32_t Code = 0; // of one level of the class
    int32_t OwnerClassId = 0;
    std::string OwnerIconId;
    int32_t OwnerMapId = 0; // of the object or hero that wears it; above 0 when there is one
    int32_t Level = 0;
    RarityType Rarity = RarityType::Common;
    CardType Type = CardType::none;
    std::string IconId;
    Label Name, Description;
    int32_t NeedFragments = 0; // for the next level; 0 at the top
    bool Locked = false;
    Label LockedReason;
    std::vector<FragmentModel> Fragments;
    bool CanUpgrade = false;
    bool Activated = false, CanBeActivated = false; // the first level
    std::optional<Label> OnClickError;              // shown when it cannot act

    bool OwnerExists() const { return OwnerMapId > 0; }
    bool LevelMaxed() const { return NeedFragments == 0; }
    std::vector<FragmentModel> GetSegmentsData(int32_t highLightFragmentNumber) const; // that one alone; from 1 on
    BOOST_DESCRIBE_CLASS(CardItem, (),
                         (ClassId, Code, OwnerClassId, OwnerIconId, OwnerMapId, Level, Rarity, Type, IconId, Name,
                          Description, NeedFragments, Locked, LockedReason, Fragments, CanUpgrade, Activated,
                          CanBeActivated, OnClickError),
                         (), ())
};

} // namespace orvanta
