/*
 * Plain records that carry the embassy's offers from the scripts to the view models. The members'
 * names are the keys of the Lua table, such as Items, CostGroup and CostAmount, so a member and
 * its entry in the description can be renamed only together with the scripts. A key that the
 * scripts leave out keeps its default here, or an empty optional.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "model/world/Label.h"

namespace orvanta {

// The scripts describe the embassy's offers in these records. Of a card's rewards, one is there.

struct EmbassyItemCostGroup {
    int32_t CostAmount = 0; // 0 is free.
    Label CostText;
    std::string BuyCostText; // The question before the purchase names the price so.
    BOOST_DESCRIBE_CLASS(EmbassyItemCostGroup, (), (CostAmount, CostText, BuyCostText), (), ())
};

// An offer counts as locked only if the text of LockedReason is not empty; the title merely goes
// with it.
struct LockedMessage {
    Label LockedTitle, LockedReason;
    BOOST_DESCRIBE_CLASS(LockedMessage, (), (LockedTitle, LockedReason), (), ())
};

struct EmbassyBoxWidgetModel {
    std::string Icon, BoxId;
    BOOST_DESCRIBE_CLASS(EmbassyBoxWidgetModel, (), (Icon, BoxId), (), ())
};

struct EmbassyRarityWidgetModel {
    std::string Icon, ActionIcon, Rarity;
    BOOST_DESCRIBE_CLASS(EmbassyRarityWidgetModel, (), (Icon, ActionIcon, Rarity), (), ())
};

struct EmbassyCrystalWidgetModel {
    std::string Icon;
    BOOST_DESCRIBE_CLASS(EmbassyCrystalWidgetModel, (), (Icon), (), ())
};

struct EmbassyResourceWidgetModel {
    std::string Icon;
    BOOST_DESCRIBE_CLASS(EmbassyResourceWidgetModel, (), (Icon), (), ())
};

// No field names the kind of reward: the optional that is filled picks both the icon and the view
// model.
struct EmbassyItemWidgetData {
    std::optional<EmbassyBoxWidgetModel> BoxReward;
    std::optional<EmbassyRarityWidgetModel> RarityReward;
    std::optional<EmbassyCrystalWidgetModel> CrystalReward;
    std::optional<EmbassyResourceWidgetModel> ResourceReward;
    BOOST_DESCRIBE_CLASS(EmbassyItemWidgetData, (), (BoxReward, RarityReward, CrystalReward, ResourceReward), (), ())
};

struct EmbassyItemWidgetModel {
    // The card writes the count only from 2 upwards.
    int32_t Code = 0, Count = 0; // A purchase names the code, and gives so many.
    EmbassyItemCostGroup CostGroup;
    // The type needs its namespace here because the member has the same name.
    std::optional<orvanta::LockedMessage> LockedMessage;
    EmbassyItemWidgetData Widget;
    Label ItemName, AvailableCountText, InfoText, RedeemedText; // The last one is empty while there is stock.
    // Both are false unless the scripts say otherwise, so an offer without these keys cannot be
    // used and shows no information button.
    bool IsInteractable = false, ShowInfoButton = false;
    BOOST_DESCRIBE_CLASS(EmbassyItemWidgetModel, (),
                         (Code, Count, CostGroup, LockedMessage, Widget, ItemName, AvailableCountText, InfoText,
                          RedeemedText, IsInteractable, ShowInfoButton),
                         (), ())
};

// Reference counted and scroll data at once, because the deck passes the whole model to a row and
// the row's view model keeps it.
class EmbassyDeckWidgetModel : public RefCounted, public IScrollItemData {
public:
    std::vector<EmbassyItemWidgetModel> Items;
    Label RefreshButtonText, NextItemsTitle, NextItemsCooldown;
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(EmbassyDeckWidgetModel, (), (Items, RefreshButtonText, NextItemsTitle, NextItemsCooldown), (),
                         ())
};

} // namespace orvanta
