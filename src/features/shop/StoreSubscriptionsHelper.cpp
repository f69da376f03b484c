/*
 * Reads the player's store subscription from the model, finds subscription items in the config and
 * prepares them for the shop. Scripts supply the VIP details and decide whether a subscription may
 * be bought, and each question carries the server time. When the active subscription changes, a
 * signal handler shows a popup, whose button leads to the shop if the subscription has ended. The
 * static helpers at the top give the model values and the time used throughout.
 */
#include "features/shop/StoreSubscriptionsHelper.h"

#include "app/managers/PopupsManager.h"
#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Random.h"
#include "engine/base/SignalBus.h"
#include "engine/ui/layout/Layout.h"
#include "model/world/Label.h"
#include "model/world/LibModel.h"
#include "model/world/ShopCategory.h"
#include "scripting/lua/LuaError.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/PopupParameters.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/shop/ShopItemDetails.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Helper = StoreSubscriptionsHelper;
using Read = DictionaryUtils;

static const RegisteredService<Helper> service;

static int32_t Held(std::string_view key) {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "store_subscription", key);
}

static int32_t Now() {
    return Holder::SyncQueue->ServerTimeSec();
}

void StoreSubscriptionsHelper::Construct(SignalBus& signalBus) {
    signalBus.Subscribe<ActiveStoreSubscriptionChangedSignal>(this, &Helper::ActiveStoreSubscriptionChangedHandler);
}

// The raw stored code, with no look at the end time. It can still be set when
// GetActiveSubscriptionConfig already returns null, so use that method to learn whether a
// subscription is running.
int32_t StoreSubscriptionsHelper::GetSubscriptionCodeFromModel() const {
    return Held("active");
}

int32_t StoreSubscriptionsHelper::GetExtraBuildersAvailable() const {
    return Held("extra_builder_available");
}

int32_t StoreSubscriptionsHelper::GetExtraBuildersFree() const {
    return Held("extra_builder_free");
}

int32_t StoreSubscriptionsHelper::GetExtraBuildersUsed() const {
    return Held("extra_builder_used");
}

// This bonus and the loot bonus are kept in the "other" section, not with the subscription's own
// values, and are returned without checking that a subscription is active.
int32_t StoreSubscriptionsHelper::GetTimeBoostBonus() const {
    return Holder::LibModel->GetFromOurWorldNoDry("other", "time_boost", "value");
}

int32_t StoreSubscriptionsHelper::GetLootBonus() const {
    return Holder::LibModel->GetFromOurWorldNoDry("other", "loot_boost", "value");
}

const Dictionary* StoreSubscriptionsHelper::GetActiveSubscriptionConfig() const {
    // The end time is exclusive: with "at" equal to 1000 the subscription still runs at 999 and is
    // over at 1000.
    if (Held("active") == 0 || Now() >= Held("at")) return nullptr;
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(Held("active"));
    // The active code must also belong to an item marked as a store subscription; otherwise the
    // caller gets null, as if none were active.
    return Read::GetBoolOrDefault(item, "store_subscription", false) ? item : nullptr;
}

// An empty filter accepts every store subscription; otherwise the item must also have the named
// property set to true. The result follows the order of the config dictionary, which decides what
// counts as first for GetFirstStoreSubscribtionConfig. The pointers lead into the config itself,
// so they must not be kept beyond its life.
static std::vector<const Dictionary*> SubscriptionsWith(std::string_view propertyFilter) {
    std::vector<const Dictionary*> found;
    const Dictionary* items = Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {"items"});
    if (!items) return found;
    for (const auto& [code, value] : *items) {
        const Dictionary* item = value.AsDictionary();
        if (Read::GetBoolOrDefault(item, "store_subscription", false) &&
            (propertyFilter.empty() || Read::GetBoolOrDefault(item, propertyFilter, false)))
            found.push_back(item);
    }
    return found;
}

const Dictionary* StoreSubscriptionsHelper::GetFirstStoreSubscribtionConfig(std::string_view propertyFilter) const {
    const std::vector<const Dictionary*> found = SubscriptionsWith(propertyFilter);
    return found.empty() ? nullptr : found.front();
}

const Dictionary* StoreSubscriptionsHelper::GeRandomStoreSubscribtionConfig(std::string_view propertyFilter) const {
    const std::vector<const Dictionary*> found = SubscriptionsWith(propertyFilter);
    // The empty case is handled first because there would be no index to draw. With three entries
    // the call gets 0 and 3 while the valid indices are 0 to 2, so it relies on Range leaving out
    // its upper bound.
    return found.empty() ? nullptr : found[Random::Range(0, int32_t(found.size()))];
}

// Works in two ways: it adds to the details it is given, changing that same object, or builds new
// ones when it gets null. Callers must allow for a null result, which occurs when there are no
// details and the config has no code.
Ref<ShopItemDetails>
StoreSubscriptionsHelper::RefreshShopItemDetailsForStoreSubscriptionByConfig(const Dictionary* config,
                                                                             Ref<ShopItemDetails> details) {
    const int32_t code = Read::GetIntOrDefault(config, "code", 0);
    if (code == 0) return details;
    if (!details) {
        // The general cost is 0 here; the price from the config goes into StoreSubscrCost below,
        // for new and existing details alike.
        details = New<ShopItemDetails>(code, Read::GetIntOrDefault(config, "class_id", -1), /*cost=*/0,
                                       ResourceType::currency, ShopCategory::Supply);
        details->ItemName = Read::GetStringOrEmpty(config, "Name");
        details->IconPath = Read::GetStringOrEmpty(config, "icon_path");
    }
    details->StoreSubscrEverydayDeduva = Read::GetIntOrDefault(config, "everyday_deduva", 0);
    details->StoreSubscrTotalAmount = Read::GetIntOrDefault(config, "total_amount", 0);
    details->StoreSubscrCost = Read::GetIntOrDefault(config, "Cost", 0);
    details->StoreSubscrBonusesLocalizationCodes = Read::GetListOrEmpty(config, "DescriptionList");
    details->StoreSubscrBonusesParams = Read::GetListOrEmpty(config, "DescriptionListParams");
    // Asks a script on each refresh, so the VIP part reflects the server time of this call.
    // OpenSupplies later selects shop items by whether this field is set.
    details->VipSubscription = GetVipSubscriptionItem(code);
    return details;
}

Ref<VipSubscriptionItem> StoreSubscriptionsHelper::GetVipSubscriptionItem(int32_t code) {
    const Ref<Dictionary> question = Dictionary{{"code", code}, {"at", Now()}}.Copy();
    return Holder::LuaHelper->CallFunction<VipSubscriptionItem>("zo.getSubscriptionItem", LuaHelper::Twice(question));
}

// A script that fails must not read as a yes: what follows is paid for.
std::optional<Label> StoreSubscriptionsHelper::GetBuySubscriptionError(int32_t code) {
    const Ref<Dictionary> question = Dictionary{{"code", code}, {"notStrict", true}, {"at", Now()}}.Copy();
    std::optional<LuaError> failure;
    const auto refusal =
        Holder::LuaHelper->CallFunction<Label>("zo.canUpgradeSubscription", failure, LuaHelper::Twice(question));
    // Three outcomes: a failed script gives the fixed label, a script that returns a label has its
    // refusal passed on, and an empty result means that nothing stands in the way of buying.
    return failure ? Label{.Key = "vip_not_available"} : refusal;
}

// Does nothing unless the city view exists and its active tool is the main builder tool, so a late
// tap on the popup button does no harm elsewhere.
static void OpenSupplies() {
    const BuilderMapView* city = Holder::AppViews->CityMapView();
    if (const auto home = city ? As<MainBuilderTool>(city->ActiveTool()) : nullptr)
        home->OpenShopCategory(ShopCategory::Supply, /*scrollToRecomendedObjClassId=*/-1, ResourceType::none,
                               [](const ShopItemDetails& item) { return item.VipSubscription != nullptr; });
}

void StoreSubscriptionsHelper::ActiveStoreSubscriptionChangedHandler(
    const ActiveStoreSubscriptionChangedSignal& signal) {
    using Texts = GlobalConstants::ShopStrings;
    // The end is tested before the previous code: going from 2 to 0 reads as leaving, from 0 to 2
    // as entering, and from 2 to 3 as an upgrade.
    const bool hasEnded = signal.ToSubscriptionCode < 1;
    const auto popup = New<PopupParameters>();
    popup->title = Texts::VipClubNotificationTitle.Text();
    popup->description = hasEnded                           ? Texts::VipClubLeavedNotification.Text()
                         : signal.FromSubscriptionCode != 0 ? Texts::VipClubStatusUpgradedNotification.Text()
                                                            : Texts::VipClubEnteredNotification.Text();
    popup->description_alignment = TextAnchor::MiddleCenter;
    popup->wait_preloader_closed = true;
    const auto button = popup->buttons.emplace_back(New<PopupButton>());
    button->text = hasEnded ? Texts::VipSubscriptionUpgradeOk.Text() : GlobalConstants::DialogStrings::Ok.Text();
    // Only the popup for an ended subscription gets a callback; the others have a plain confirming
    // button.
    if (hasEnded) button->clickCallback = &OpenSupplies;
    // The handler does not wait for the popup, so code after the signal may run while it is still
    // open.
    Holder::PopupsManager->ShowPopups({popup}).Forget();
}

} // namespace orvanta
