/*
 * Holds plain data for a barrier's perks, described field by field so that it can be reached by
 * name.
 */
#pragma once

#include "model/world/Label.h"

namespace orvanta {

struct BarrierPerkItemModel { // The scripts describe each perk of a barrier so.
    int32_t Code = 0, Level = 0;
    std::optional<int32_t> UpgradeLevel;
    std::string Icon;
    bool IsSelected = false, CanSelect = false, IsNew = false;
    // A text here is what makes the perk locked for the view model; there is no separate flag.
    Label LockedText;
    BOOST_DESCRIBE_CLASS(BarrierPerkItemModel, (),
                         (Code, Level, UpgradeLevel, Icon, IsSelected, CanSelect, IsNew, LockedText), (), ())
};

struct BarrierPerksScrollModel {
    std::vector<BarrierPerkItemModel> Perks;
    BOOST_DESCRIBE_CLASS(BarrierPerksScrollModel, (), (Perks), (), ())
};

} // namespace orvanta
