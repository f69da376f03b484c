/*
 * Describes how one reward looks, with a record for each kind and a model that holds them as
 * optionals. The scripts' answers fill the described fields by name, so a field's name is part of
 * the agreement with the scripts and its macro must list it. The getters then hide from callers
 * which kind was filled.
 */
#pragma once

#include "model/world/Label.h"

namespace orvanta {

// Scripts describe rewards with these records. A label that they leave out reads as "".

struct BoxRewardWidgetModel {
    std::string Icon;
    // There is no Info here, which is why GetRewardInfo doesn't look at boxes.
    Label Count, Name;
    std::string BoxId;
    int32_t CountValue = 0;
    BOOST_DESCRIBE_CLASS(BoxRewardWidgetModel, (), (Icon, Count, Name, BoxId, CountValue), (), ())
};

// Crystals share this record through the alias below, so a new field appears in both; just the
// model's member tells the two apart.
struct ResourceRewardWidgetModel {
    std::string Icon;
    Label Count, Info;
    // The number behind the Count label. Nothing here derives one from the other, so the scripts
    // must keep them in step.
    int32_t CountValue = 0;
    BOOST_DESCRIBE_CLASS(ResourceRewardWidgetModel, (), (Icon, Count, Info, CountValue), (), ())
};

using CrystalRewardWidgetModel = ResourceRewardWidgetModel;

struct RarityRewardWidgetModel { // an inventory item
    std::string Icon, ActionIcon;
    Label Count, Name, Info;
    int32_t CountValue = 0;
    BOOST_DESCRIBE_CLASS(RarityRewardWidgetModel, (), (Icon, ActionIcon, Count, Name, Info, CountValue), (), ())
};

struct PseudoRewardWidgetModel {
    std::string Icon;
    Label Count, Name, Info;
    int32_t CountValue = 0;
    BOOST_DESCRIBE_CLASS(PseudoRewardWidgetModel, (), (Icon, Count, Name, Info, CountValue), (), ())
};

struct CardRewardWidgetModel {
    std::string Icon, Rarity;
    Label Count, Info;
    int32_t CountValue = 0;
    BOOST_DESCRIBE_CLASS(CardRewardWidgetModel, (), (Icon, Rarity, Count, Info, CountValue), (), ())
};

struct UnlockerRewardWidgetModel {
    // Without a count, this kind is left out of GetCountText and GetCount; GetIcon doesn't read it
    // either.
    Label Name, Info, CooldownText;
    std::string Icon, BackIcon;
    BOOST_DESCRIBE_CLASS(UnlockerRewardWidgetModel, (), (Name, Info, CooldownText, Icon, BackIcon), (), ())
};

class OfferRewardWidgetModel : public RefCounted { // one reward, of one of seven kinds
public:
    // Nothing enforces a single kind. If several are set, the getters' order decides, not the
    // order of these members.
    std::optional<BoxRewardWidgetModel> BoxReward;
    std::optional<RarityRewardWidgetModel> RarityReward;
    std::optional<CrystalRewardWidgetModel> CrystalReward;
    std::optional<ResourceRewardWidgetModel> ResourceReward;
    std::optional<PseudoRewardWidgetModel> PseudoReward;
    std::optional<CardRewardWidgetModel> CardReward;
    std::optional<UnlockerRewardWidgetModel> UnlockerReward;

    // Each answers from the first kind that has the value, else with "" or none.
    std::string GetRewardInfo() const;
    std::string GetCountText() const;
    std::string GetIcon() const;
    // None means that no kind with a count is set, which differs from a count of 0.
    std::optional<int32_t> GetCount() const;

    BOOST_DESCRIBE_CLASS(OfferRewardWidgetModel, (),
                         (BoxReward, RarityReward, CrystalReward, ResourceReward, PseudoReward, CardReward,
                          UnlockerReward),
                         (), ())
};

} // namespace orvanta
