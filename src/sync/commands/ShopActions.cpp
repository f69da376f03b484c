/*
 * Reports purchases to the statistics before their real run and turns the changes of a command
 * into a sorted list of what it brought. The buying commands share one pattern in Execute: count
 * unless the run is dry, then hand over to ActionBase::Execute. The counting takes its prices from
 * the configuration or from values a dry run has told, so these must be there before the real run.
 * On the other side GetFragmentsReceived chooses between real and dry changes, adds a compensation
 * if there is one, then builds an entry for each card change.
 */
#include "sync/commands/ShopActions.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/FragmentData.h"

namespace orvanta {

using SpendType = StatSender::SpendType;

// Purchases

std::string BuyResourceAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    // A dry run only asks for the price, so it must not be counted. The count is taken before the
    // real run and does not depend on the text that run returns.
    if (!dry) CountPurchase();
    return ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

void BuyResourceAction::CountPurchase() const {
    const int32_t code = Written("item_code");
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
    // An unknown item skips only the statistics; Execute still goes on to the purchase.
    if (!item) return;
    // A text that names no known resource is counted as minerals.
    const auto kind = EnumNamed<ResourceType>((*item)["Resource"].ToText()).value_or(ResourceType::minerals);
    StatSender& statistics = *Holder::StatSender;
    // One purchase makes two entries: 50 spice for 1000 minerals is reported as 50 spent here and
    // 1000 earned below.
    statistics.StatSpendVirtualCurrency("spice", SpiceNeeded(), StatSender::GetSpendTypeByRes(kind, true), code,
                                        Amount());
    statistics.StatEarnVirtualCurrency(NameOf(kind), Amount());
}

// The resource is kept beside its name in the parameters, so that Execute can count it without
// parsing the name back.
BuyResourceForSpiceAction::BuyResourceForSpiceAction(ResourceType resource, int32_t amount)
    : GlobalCommand({{"resource", NameOf(resource)}, {"amount", amount}})
    , Resource(resource) {}

std::string BuyResourceForSpiceAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    if (!dry) {
        StatSender& statistics = *Holder::StatSender;
        // There is no shop item behind this purchase, so the code is 0 and the flag is false,
        // where BuyResourceAction passes the item's code and true.
        statistics.StatSpendVirtualCurrency("spice", SpiceNeeded(), StatSender::GetSpendTypeByRes(Resource, false), 0,
                                            Amount());
        statistics.StatEarnVirtualCurrency(NameOf(Resource), Amount());
    }
    return ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

std::string BuyContainerAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    if (!dry) CountPurchase();
    return ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

void BuyContainerAction::CountPurchase() const {
    const int32_t code = Written("container_code");
    // The lookup takes the code through IntKey, while the statistics below get the plain number.
    const Dictionary* container = Holder::ConfigQueryHelpers->GetConfigContainerByCode(IntKey(code));
    if (!container) return;
    // A container without a cost is still counted, with 0 spent.
    const int32_t cost = DictionaryUtils::GetIntOrDefault(container, "Cost", 0);
    Holder::StatSender->StatSpendVirtualCurrency("spice", cost, SpendType::BuyPack, code, 1);
    Holder::StatSender->StatEarnVirtualCurrency("container", 1);
}

std::string BuyDailyOfferAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    if (!dry) CountPurchase();
    return ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

void BuyDailyOfferAction::CountPurchase() const {
    // The constructor sets only offer_num, so this key has to be in the parameters before the real
    // run.
    const std::string offerCode = (*Parameters)["offer_code"].ToText(); // the dry run's
    const Dictionary* offer = Holder::ConfigQueryHelpers->GetConfigDailyOfferByCode(offerCode);
    if (!offer) return;
    // An offer without a resource is reported under the word none.
    const std::string resource = offer->Contains("Resource") ? (*offer)["Resource"].ToText() : "none";
    // The statistics take a number while the offer code is text, so the number is looked up among
    // the world's daily offers.
    const int32_t item = Holder::LibModel->GetFromOurWorldNoDry("daily_offers", offerCode, "code");
    Holder::StatSender->StatSpendVirtualCurrency(resource, DictionaryUtils::GetIntOrDefault(offer, "Cost", 0),
                                                 SpendType::BuyDailyOffer, item, 1);
    Holder::StatSender->StatEarnVirtualCurrency("daily_offer", 1);
}

Ref<CostValueType> BuySkinAction::ResNeeded() const {
    // An absent or unknown resource name makes the whole price null, so callers must test the
    // result before reading it.
    const auto resource = EnumNamed<ResourceType>((*Parameters)["_BuildResource"].ToText());
    return resource ? New<CostValueType>(Written("_BuildCost"), *resource) : nullptr;
}

// What a container held

bool FragmentData::CanUpgrade() const {
    return SkinsHelper::CanUpgrade(CardClassId);
}

void FragmentData::Sort(std::vector<FragmentData>& items) {
    const auto rank = [](const FragmentData& item) {
        // Compensations are ranked by the number of their resource type, and fragments get the
        // highest rank, so they come last. The sort is stable: fragment A, minerals, fragment B
        // becomes minerals, A, B.
        return item.Compensation ? static_cast<int32_t>(item.Compensation->Type) : INT32_MAX;
    };
    std::ranges::stable_sort(items, {}, rank);
}

int32_t OpenContainerAction::GetEmbassyDarkMatterChange(const orvanta::Changes& changes) {
    int32_t sum = 0;
    for (const Ref<ChangeValue>& change : changes) {
        if (change->Class == "user" && change->Object == "embassy" && change->Name == "dark_matter")
            sum += change->Value - change->OldValue;
    }
    return sum;
}

std::optional<FragmentData> OpenContainerAction::GetCompensationItem(const orvanta::Changes& changes) {
    // Takes one change of a known resource in the user's resources; further ones are not reported.
    const Ref<ChangeValue> change = changes.FindChange([](const ChangeValue& each) {
        return each.Class == WorldSections::User && each.Object == "resources" && EnumNamed<ResourceType>(each.Name);
    });
    if (!change) return {};
    // The search accepted only names that parse, so this second parse has a value.
    const ResourceType kind = *EnumNamed<ResourceType>(change->Name);
    int32_t amount = change->Value - change->OldValue;
    // Dark matter can also arrive at the embassy: a rise from 20 to 25 in the resources and 3 more
    // there give 8.
    if (kind == ResourceType::dark_matter) amount += GetEmbassyDarkMatterChange(changes);
    // A resource that fell or stayed the same, for example because it paid for something, is no
    // compensation.
    if (amount < 1) return {};
    FragmentData item;
    item.Compensation = New<CostValueType>(amount, kind);
    return item;
}

static FragmentData FragmentOf(int32_t cardClass, int32_t number, int32_t count, bool isCommitted) {
    FragmentData data;
    data.CardClassId = cardClass;
    data.CardCode = SkinsHelper::GetSkinCode(cardClass, false, true);
    data.FragmentCode = SkinsHelper::GetFragmentsCode(cardClass, number);
    data.FragmentNum = number;
    data.Count = count;
    const Dictionary* card = Holder::ConfigQueryHelpers->GetConfigCardByCode(data.CardCode);
    data.Level = DictionaryUtils::GetIntOrDefault(card, "level", 1);
    data.NeedFragments = SkinsHelper::GetFragmentsToNextLevel(cardClass);
    // After a real run the helper's count already includes the new fragments; after a dry run they
    // are added here. With 7 owned and 3 gained, both ways show 10.
    data.FragmentsTotalCount = SkinsHelper::GetFragmentsCount(cardClass, number) + (isCommitted ? 0 : count);
    // The highest level shows a full bar and is tested first, so no division takes place then.
    // Otherwise 6 of 8 gives 0.75, and 10 of 8 is held at 1.
    data.Progress =
        data.LevelMaxed()
            ? 1
            : std::clamp(static_cast<float>(data.FragmentsTotalCount) / static_cast<float>(data.NeedFragments), 0.0f,
                         1.0f);
    data.IconId = std::to_string(data.FragmentCode);
    data.IsHeroSkinFragment = SkinsHelper::IsHeroSkin(cardClass);
    return data;
}

std::vector<FragmentData> OpenContainerAction::GetFragmentsReceived(const ActionBase& action) {
    // Until the command has real changes, the dry ones serve as a preview, and FragmentOf must
    // know which of the two it gets.
    const bool isCommitted = action.Changes().has_value();
    const orvanta::Changes& changes = isCommitted ? *action.Changes() : action.DryChanges;
    std::vector<FragmentData> items;
    if (auto compensation = GetCompensationItem(changes)) items.push_back(std::move(*compensation));
    for (const Ref<ChangeValue>& change : changes) {
        if (change->Class != "cards") continue;
        // The object holds the card class and the name holds the fragment number, both as text; a
        // change where either is not a number is left out.
        const auto cardClass = Strings::ParseInt(change->Object), number = Strings::ParseInt(change->Name);
        if (cardClass && number)
            items.push_back(FragmentOf(*cardClass, *number, change->Value - change->OldValue, isCommitted));
    }
    FragmentData::Sort(items);
    return items;
}

} // namespace orvanta
