/*
 * Shows the supplies on the shop's shared form: resources, packs, daily offers, subscriptions and
 * pass tokens. SetupTool reports seen offers, attaches the form, wires its events, draws the page
 * and scrolls to what was asked for. A click leads to a prompt with an action, and the callback
 * closes the shop, or rebuilds the catalogue and opens the goods. A rebuild can replace tiles
 * during a wait, so later steps hold Refs to items and Handles to widgets, and check that the tool
 * still lives. ShopTool takes the renewed catalogue back from here.
 */
#include "tools/shop/ShopTreasureTool.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/PassConstants.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugTool.h"
#include "engine/base/SignalBus.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "model/world/ShopCategory.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/pass/PassActivation.h"
#include "tools/pass/PassPremiumRewardLineInfoTool.h"
#include "tools/skins/FragmentsInfoTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/hud/UIResourcesInfoPanel.h"
#include "ui/pass/UIPopupPassItemInfoTextWidget.h"
#include "ui/scroll/UIDeck.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/UIContainerItemWidget.h"
#include "ui/shop/UIFormShop.h"
#include "ui/shop/UIRubinWidget.h"
#include "ui/shop/UIShopDeckItemWidget.h"
#include "ui/shop/UIShopPassGiftWidget.h"
#include "ui/shop/UISpecialOffersItemWidget.h"
#include "ui/shop/UIStoreSubscriptionInvContentWidget.h"
#include "ui/shop/UISupplyItemWidget.h"
#include "ui/shop/VipSubscriptionWidget.h"
#include "ui/widgets/ButtonsSetup.h"
#include "ui/widgets/UIPopupWidget.h"
#include "ui/widgets/UIUniversalPopupWidget.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using GlobalConstants::ShopStrings;
using Arrow = UIPopupWidget::ArrowPosition;

Ref<ShopTreasureTool> ShopTreasureTool::Create(MapView* view, const ToolSetupData& setupData) {
    return FactorySlot<ShopTreasureTool>().Create(view, setupData);
}

ShopTreasureTool::ShopTreasureTool(MapView* view, ToolSetupData setupData)
    : ToolBase(view)
    , _setup(std::move(setupData)) {
    // The catalogue is moved out of the set-up, so that ShopItems is the one copy which later
    // rebuilds have to renew.
    ShopItems = std::exchange(_setup.ShopItems, {});
}

ShopTreasureTool::~ShopTreasureTool() = default;

void ShopTreasureTool::Listen(bool listen) {
    // One list serves both directions: the flag passed here tells whether the lines below connect
    // or disconnect, so a handler added here is also taken off.
    const Wiring wire(this, listen);
    if (MapView* view = View()) wire(view->ResourcesChanged, &ShopTreasureTool::ResourcesChangedHandlerInternal);
    wire(UIResourcesInfoPanelExtended::OnButtonClicked, &ShopTreasureTool::ResourceInfoPanelClickHandler);
    wire(SupplyItemsVisibilityController::OnBecameVisibleEvent, &ShopTreasureTool::OnSupplySectionBecameVisibleHandler);
    // When a rubin offer runs out the page is rebuilt in the same way as after a change of
    // resources.
    wire(UIRubinWidget::RubinBecomeInThePastEvent, &ShopTreasureTool::ResourcesChangedHandlerInternal);
    wire(VipSubscriptionWidgetViewModel::OnClickEvent, &ShopTreasureTool::VipClickHandler);
    wire(VipSubscriptionWidgetViewModel::OnToKnowMoreEvent, &ShopTreasureTool::VipInfoHandler);
    wire.Signal<ApplyChangesSignal>(*Holder::Signals, &ShopTreasureTool::OnApplyChangesSignal);
    wire(UIShopPassGiftWidget::OnActivateEvent, &ShopTreasureTool::OnPassActivate);
    wire(UIShopPassGiftWidget::OnBuyUnlimitedEvent, &ShopTreasureTool::OnBuyUnlimitedTokens);
    wire(UIShopPassGiftWidget::OnBuyLimitedEvent, &ShopTreasureTool::OnBuyLimitedTokens);
    wire(UIShopPassGiftWidget::OnGoldInfoClicked, &ShopTreasureTool::OnGoldPassInfo);
    wire(UIShopPassGiftWidget::OnDiamondInfoClicked, &ShopTreasureTool::OnDiamondPassInfo);
    wire(UIShopPassGiftWidget::OnInfoEventActivatedStateUnlimited, &ShopTreasureTool::OnUnlimitedTokensInfo);
    wire(UIShopPassGiftWidget::OnInfoEventActivatedStateLimited, &ShopTreasureTool::OnLimitedTokensInfo);
}

Task<> ShopTreasureTool::SetupTool(CancellationToken cancellationToken) {
    const Ref self(this);
    co_await ToolBase::SetupTool(cancellationToken);
    // The tool may have been destroyed while the base class was being set up.
    if (IsDestroying()) co_return;
    SendSeenSpecial();
    SendSeenBonus();
    AddFormProxy(_setup.Proxy);
    bool glow = _setup.GlowRubin;
    for (const Ref<ShopItemDetails>& item : ShopItems[ShopCategory::Supply]) {
        item->CostRefreshed = false;
        // The exchange runs just for rubin items, so the first of them takes the glow and later
        // ones find the flag already false.
        if (item->IsRubin && std::exchange(glow, false)) item->Glow = true;
    }
    SetupUIForm<UIFormShop>([self](UIFormShop& form) { self->SetupFormShop(form); });
}

// The button is released and a popup still loading is cancelled before the base class takes the
// tool apart, while the form can still be reached.
void ShopTreasureTool::Destroy(bool stopAllJobs) {
    SelectResourceButton(ResourcesButtons::None);
    _showInfoPopupCts.Cancel();
    ToolBase::Destroy(stopAllJobs);
}

void ShopTreasureTool::SetupFormShop(UIFormShop& form) {
    Subscribe(form.ItemClickEvent, &ShopTreasureTool::ItemClickHandler);
    Subscribe(form.SpecialOffersEvent, &ShopTreasureTool::SpecialOffersClickHandler);
    Subscribe(form.ContainerClickEvent, &ShopTreasureTool::ContainerClickHandler);
    Subscribe(form.ContainerInfoEvent, &ShopTreasureTool::ContainerInfoHandler);
    Subscribe(form.RubinContainerInfoEvent, &ShopTreasureTool::RubinContainerInfoClickHandler);
    Subscribe(form.InventoryDescriptionEvent, &ShopTreasureTool::InventoryDescriptionHandler);
    Subscribe(form.FragmentsInfoButtonClickEvent, &ShopTreasureTool::FragmentsInfoButtonEventHandler);
    Subscribe(form.AsteroidSkinsOfferClickEvent, &ShopTreasureTool::AsteroidSkinsOfferEventHandler);
    form.SetupShopDeckWidget(DebugTool::NewShop);
    form.Refresh(ShopCategory::Supply, ShopItems);
    // A clicked resource button outranks the other scroll wishes, because ScrollToSection may set
    // the wanted resource itself.
    if (_setup.ClickedResourceButton == ResourcesButtons::None) return ScrollToRecommendedObj();
    ResourceInfoPanelClickHandler(_setup.ClickedResourceButton);
}

// Rebuilds the whole catalogue before drawing, so prices, limits and offers are new as well as the
// amounts. Items and tiles from before the call may no longer belong to the page.
void ShopTreasureTool::ResourcesChangedHandlerInternal() {
    SetupUIForm<UIFormShop>([self = Ref(this)](UIFormShop& form) {
        self->ClearShopItems();
        self->InitShopForm();
        form.Refresh(ShopCategory::Supply, self->ShopItems);
        form.UpdateResources();
    });
}

// The port may stand above the shop meanwhile.
void ShopTreasureTool::OnApplyChangesSignal(const ApplyChangesSignal& signal) {
    if (PassActivation::IsAmong(signal)) ResourcesChangedHandlerInternal();
}

// ---- The statistics hear of each offer once in its period.

void ShopTreasureTool::SendSeenSpecial() {
    LibModel& model = *Holder::LibModel;
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    const int32_t till = model.SpecialDeduvaAvailableTill();
    // The end of the offer serves as the name of its period. If 1000 is stored and the offer still
    // ends at 1000, it has been reported; a new offer ending at 2000 is reported and 2000 is
    // stored.
    if (!model.SpecialDeduvaQuestIsStarted() || till == prefs.GetInt(SPECIAL_DEDUVA_AT, 0)) return;
    for (const Ref<ShopItemDetails>& item : ShopItems[ShopCategory::Supply]) {
        const std::string product = DictionaryUtils::GetStringOrEmpty(
            Holder::ConfigQueryHelpers->GetConfigItemByCode(item->ItemCode), "product_code");
        // Items without a product code and items outside the special offer are passed over.
        if (product.empty() || !model.IsSpecialDeduvaAvailableByCode(IntKey(item->ItemCode))) continue;
        Holder::StatSender->SendOfferEvent(Holder::SyncQueue->ServerTimeSec(), product, "seen",
                                           item->GetBonusPercent());
        // One report stands for the whole offer, so the first matching item ends the search.
        break;
    }
    // Stored even when no item matched, so the search is not repeated in this period.
    prefs.SetInt(SPECIAL_DEDUVA_AT, till);
}

void ShopTreasureTool::SendSeenBonus() {
    LibModel& model = *Holder::LibModel;
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    const int32_t till = model.BonusDeduvaAvailableTill();
    // Works by the same rule as the special offer, with a stored end time of its own.
    if (!model.BonusDeduvaQuestIsStarted() || till == prefs.GetInt(BONUS_DEDUVA_AT, 0)) return;
    Holder::StatSender->SendOfferEvent(Holder::SyncQueue->ServerTimeSec(), "reactivation_offer", "seen",
                                       model.BonusDeduvaValue());
    prefs.SetInt(BONUS_DEDUVA_AT, till);
}

// ---- Scrolling

template <class Page = UIShopDeckItemWidget> static Page* PageOf(const UIFormShop* form) {
    return form && form->deck ? dynamic_cast<Page*>(form->deck->Widget()) : nullptr;
}

// Tells whether the marker exists, not whether the scrolling has ended. The form must have a deck,
// which callers make sure of through PageOf.
static bool ScrollToMarker(UIFormShop& form, const Handle<RectTransform>& marker) {
    if (marker) form.deck->ScrollTo(marker.Get(), {}, /*instantly=*/false);
    return bool(marker);
}

void ShopTreasureTool::ScrollToRecommendedObj() {
    // A reference, so that the choice made below is still there when SetupScrollTo reads it.
    ResourceType& wanted = _setup.ScrollToResourceType;
    // Stops just a direct wish for spice while a rubin offer is active. A sale sets spice one line
    // later and so still scrolls.
    if (wanted == ResourceType::spice && Holder::LibModel->GetActiveRubinCode() > 0) return;
    // Without a wanted resource, a running sale sends the player to the spice section.
    if (wanted == ResourceType::none && !Holder::AppGlobalState->GetSaleType().empty()) wanted = ResourceType::spice;
    if (wanted == ResourceType::none && !_setup.ScrollToItemPredicate) return;
    if (!Holder::LibModel->TutorialCompleted()) return;
    SetupUIForm<UIFormShop>([self = Ref(this)](UIFormShop& form) { self->SetupScrollTo(form); },
                            /*setupSkipFrame=*/true);
}

// Finds the target in this order: an item that fits the predicate, the spice section, a daily
// offer of dark matter, the first item of the wanted resource. Without a match the page stays
// where it is.
void ShopTreasureTool::SetupScrollTo(UIFormShop& form) {
    const ResourceType wanted = _setup.ScrollToResourceType;
    // Checked again, as the tool may have begun to close since the scroll was asked for.
    if (IsDestroying() || !form.deck) return;
    if (!_setup.ScrollToItemPredicate && wanted == ResourceType::spice) return void(ScrollToSpiceSection());
    // A copy, because the sort below must not change the order of the page's own catalogue.
    ShopItemList items = ShopItems[ShopCategory::Supply];
    const bool seeksDarkMatter = !_setup.ScrollToItemPredicate && wanted == ResourceType::dark_matter;
    // False sorts first, so an offer that is not an in-app one is found before one that is,
    // whatever their order on the page.
    if (seeksDarkMatter) std::ranges::stable_sort(items, {}, &ShopItemDetails::IsDailyOfferInapp);
    const auto found = std::ranges::find_if(items, [&](const Ref<ShopItemDetails>& item) {
        if (seeksDarkMatter) return item->DailyOfferInventory && item->DailyOfferInventory->IsDarkMatter();
        return _setup.ScrollToItemPredicate ? _setup.ScrollToItemPredicate(*item) : item->resourceType == wanted;
    });
    if (found != items.end()) form.deck->ScrollTo((*found)->ItemName, {}, /*instantly=*/false);
}

bool ShopTreasureTool::ScrollToSpiceSection() {
    UIFormShop* form = GetForm<UIFormShop>();
    // The result is false when the deck shows another kind of page or the page has no such marker.
    return PageOf(form) && ScrollToMarker(*form, PageOf(form)->ScrollToDeduvaSectionMarker);
}

void ShopTreasureTool::ResourceInfoPanelClickHandler(ResourcesButtons button) {
    SetupUIForm<UIFormShop>([self = Ref(this), button](UIFormShop& form) { self->ScrollToSection(form, button); },
                            /*setupSkipFrame=*/true);
}

// Leads a button of the resource panel to its section. The subscription and promotions have
// markers of their own; the other buttons are turned into a resource and take the usual way.
void ShopTreasureTool::ScrollToSection(UIFormShop& form, ResourcesButtons button) {
    // The section markers are read from this kind of page, so with another deck widget the click
    // does nothing.
    const auto* page = PageOf<UIShopDeckItemWidgetNew>(&form);
    if (!page || IsDestroying() || button == ResourcesButtons::None) return;
    if (button == ResourcesButtons::VipSubscription)
        return void(ScrollToMarker(form, page->ScrollToVipClubSectionMarker));
    // Promotions go to the first group that has something in it: rubin, then special offers, then
    // in-app daily offers. With all three empty nothing moves.
    if (button == ResourcesButtons::Promotions) {
        if (!form.DeckData->rubin.empty()) return void(ScrollToMarker(form, page->ScrollToRubinSectionMarker));
        if (!form.DeckData->specialOffers.empty())
            return void(ScrollToMarker(form, page->ScrollToSpecialOfferSectionMarker));
        if (std::ranges::any_of(form.DeckData->containers, &ShopItemDetails::IsDailyOfferInapp))
            ScrollToMarker(form, page->ScrollToDailyOfferMarker);
        return;
    }
    using enum ResourceType;
    static constexpr ResourceType sections[] = {spice, minerals, uranium, gold_ore, dark_matter};
    // The button's distance from Deduvas is the index: Deduvas itself gives 0 and spice, the value
    // after it gives 1 and minerals. The five buttons must keep consecutive values in the order of
    // this array.
    _setup.ScrollToResourceType = sections[int32_t(button) - int32_t(ResourcesButtons::Deduvas)];
    ScrollToRecommendedObj();
}

void ShopTreasureTool::SelectResourceButton(ResourcesButtons button) {
    SetupUIForm<UIFormShop>([button](UIFormShop& form) { form.SelectResourceButton(button); });
}

// Once a section has been seen, the counter on its button is switched off.
void ShopTreasureTool::OnSupplySectionBecameVisibleHandler(ResourcesButtons button) {
    SetupUIForm<UIFormShop>([button](UIFormShop& form) { form.SetButtonCounterActivity(button, false); });
}

// Scrolls to the container's tile and then gives the callback the marker for the tutorial's arrow.
// The callback is not run when the page or the tile is not found.
void ShopTreasureTool::ShowContainerBoxesTutorial(int32_t code, Callback<void(RectTransform*)> completedCallback) {
    UIFormShop* form = GetForm<UIFormShop>();
    if (!PageOf(form)) return;
    for (auto* tile : PageOf(form)->GetSceneObject().GetComponentsBelow<UIContainerItemWidget>(Search::ActiveOnly)) {
        // Tiles without data are skipped before their code is read.
        if (!tile->Data() || tile->Data()->ItemCode != code) continue;
        // The marker is captured by a handle, so the lambda does not need the tile itself when the
        // scroll ends.
        const auto arrived = [marker = tile->ArrowTutorMarker, completedCallback](RectTransform* target) {
            if (target && completedCallback) completedCallback(marker.Get());
        };
        return form->deck->ScrollTo(&tile->rectTransform(), arrived, /*instantly=*/false);
    }
    zoLog::Error(this, Format("ShowContainerBoxesTutorial -> item not found, code: {0}", code));
}

// ---- Buying

void ShopTreasureTool::ItemClickHandler(const UIEventArgs& args) {
    ShopItemDetails* item = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    zoLog::Debug(this, Format("Try to get item config by code: {0}", item->ItemCode));
    const Dictionary* record = Holder::ConfigQueryHelpers->GetConfigItemByCode(item->ItemCode);
    if (!record) return zoLog::Error(this, "itemConfig is null!");
    // A record without the key reads as "currency", and a name that is no known resource gives an
    // empty value which becomes currency below. Both end in the message, not in a purchase.
    const auto paidWith =
        EnumNamed<ResourceType>(DictionaryUtils::GetStringOrDefault(record, "BuyForResource", "currency"));
    if (paidWith.value_or(ResourceType::currency) == ResourceType::currency)
        return ShowMessage(L10N::GetLocalizedL10NInfo("shop_nothing_is_sold"));
    ExecuteBuyResourceWithPrompt(New<BuyResourceAction>(item->ItemCode),
                                 {.Done = {this, &ShopTreasureTool::AfterBuyCallback}});
}

// Removing the topmost parent's child closes the shop, so after buying a plain resource the page
// is not drawn again.
void ShopTreasureTool::AfterBuyCallback(const Value&) {
    GetFirstParentOrYourSelf()->RemoveChildTool(false);
}

void ShopTreasureTool::ContainerClickHandler(const UIEventArgs& args) {
    UIContainerItemWidget* widget = nullptr;
    // While a prompt or another child is open, further clicks on containers are ignored.
    if (ChildTool() || !UIEventArgsWithObj::GetParamT(args, widget)) return;
    WidgetClickHandler(*widget);
}

void ShopTreasureTool::WidgetClickHandler(UIContainerItemWidget& widget) {
    // Held by a Ref, because a rebuild may give the tile other data before the purchase is done.
    const Ref<ShopItemDetails> item = widget.Data();
    if (!item) return;
    if (item->IsDailyOfferInapp()) return ShowMessage(L10N::GetLocalizedL10NInfo("shop_nothing_is_sold"));
    // Kept in a member for OpenWhatWasBought, which runs after the purchase. A count of 0 becomes
    // 1 and a count of 3 stays 3.
    _dailyOfferXCount = item->DailyOfferInventory ? std::max(item->DailyOfferInventory->count, 1) : 1;
    // The page is built anew after a purchase, and may then use the tile for something else.
    const auto bought = [this, item, tile = Handle<UIContainerItemWidget>(&widget), icon = widget.GetIconSpriteId(),
                         position = widget.PicturePosition()](const Value&) {
        // The handle is empty if the tile has been destroyed, and then the animation is left out.
        if (tile && item->DailyOfferInventory && item->DailyOfferInventory->IsDarkMatter())
            tile->PlayBuyAnimation({}, icon, nullptr, /*returnOnlyStartToPlayAnimationCallback=*/false);
        OpenWhatWasBought(*item, position);
    };
    const ShopInventoryBase* goods = item->DailyOfferInventory.get();
    // A daily offer is bought by its own key and named after its goods; another container is
    // bought by its item code and named after its pack.
    if (item->IsDailyOffer())
        AddBuyForSpiceTool()->ExecutePurchaseWithPromptInternal(
            New<BuyDailyOfferAction>(item->DailyOfferKey),
            item->GetDailyOfferItemName(/*showNextTomorrowIfCountZero=*/false), {.Done = Owned(this, bought)},
            goods ? goods->Icon : "");
    else
        AddBuyForSpiceTool()->ExecutePurchaseWithPromptInternal(
            New<BuyContainerAction>(item->ItemCode), SkinsHelper::GetPackName(item->ItemCode),
            {.Done = Owned(this, bought)}, SkinsHelper::GetPackIconId(item->ItemCode));
}

// Decides what follows a purchase: a pack is opened at once, while a daily offer first redraws the
// page and then opens its containers or boxes. Goods of other kinds need no further step.
void ShopTreasureTool::OpenWhatWasBought(const ShopItemDetails& item, const Vector3& position) {
    if (IsDestroying()) return;
    View()->SendActions(/*notifyNow=*/true); // What is opened next must be in the world by then.
    if (!item.IsDailyOffer()) return OpenPackInfo(item.ItemCode, position, {});
    // The item outlives this rebuild, because the purchase callback still holds a Ref to it.
    ResourcesChangedHandlerInternal();
    // Containers are opened one after another by this tool, while boxes are handed over in one
    // call together with their number.
    const ShopInventoryBase* goods = item.DailyOfferInventory.get();
    if (goods && goods->container_code > 0)
        OpenPackInfoXTimes(goods->container_code, position, _dailyOfferXCount, {});
    else if (goods && goods->IsBox())
        Holder::UniversalBoxHelper
            ->OpenUniversalBox(*this, goods->boxId, _dailyOfferXCount, {}, /*waitOpenObjectEffectCompleted=*/false)
            .Forget();
}

// Opens the packs in turn, each one started by the completion of the one before. With xTimes 2 it
// opens a pack, calls itself with 1 and opens the second, then calls itself with 0, which runs the
// completed callback.
void ShopTreasureTool::OpenPackInfoXTimes(int32_t packCode, Vector3 worldPosition, int32_t xTimes,
                                          Callback<void()> completedCallback) {
    if (xTimes <= 0) {
        if (completedCallback) completedCallback();
        return;
    }
    OpenPackInfo(packCode, worldPosition, [=, self = Ref(this)] {
        // If the tool closes between two packs the chain ends there, and the completed callback is
        // not run.
        if (!self->IsDestroying()) self->OpenPackInfoXTimes(packCode, worldPosition, xTimes - 1, completedCallback);
    });
}

// ---- Information

static Vector3 OnScreen(const Vector3& position) {
    return Holder::UICamera->CameraComponent->WorldToScreen(position);
}

// Picks the explanation by what the tile sells. An ordinary container shows its own contents; a
// daily offer shows a hint for dark matter, the contents of its container, or its box with a buy
// button.
void ShopTreasureTool::ContainerInfoHandler(const UIEventArgs& args) {
    UIContainerItemWidget* widget = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, widget) || !widget->Data()) return;
    if (!widget->Data()->IsDailyOffer()) return ShowContainerInfo(widget->Data()->ItemCode, widget->PicturePosition());
    const Ref<ShopInventoryBase> goods = widget->Data()->DailyOfferInventory;
    if (!goods) return;
    if (goods->IsDarkMatter())
        ShowPassInventoryInfoPopup(widget->PopupPosition, GlobalConstants::PassConstants::PassDarkMatterHint.Text());
    else if (goods->IsContainer())
        ShowContainerInfo(goods->container_code, widget->PicturePosition());
    else if (goods->IsBox())
        ShowUniversalBoxInfo(widget).Forget();
}

void ShopTreasureTool::ShowContainerInfo(int32_t code, const Vector3& worldPosition) {
    // The tool gets a point on the screen, so the tile's place in the world is converted first.
    AddChildTool(PackInfoTool::CreateToShowFragments(
                     View(), code, OnScreen(worldPosition),
                     std::string(GlobalConstants::CardsFragmentsConstants::PackGoalDescription.Text())))
        .Forget();
}

Task<> ShopTreasureTool::ShowUniversalBoxInfo(Handle<UIContainerItemWidget> widget) {
    // The offer is remembered by a Ref, since the tile may show another one by the time the player
    // answers.
    const Ref<ShopItemDetails> item = widget->Data();
    const UniversalBoxResult result = co_await Holder::UniversalBoxHelper->OpenUniversalBoxWithBuyButton(
        *this, item->DailyOfferInventory->boxId, Label{.Value = item->Price()}, ToolCancellationToken());
    if (result != UniversalBoxResult::Buy || IsDestroying() || !widget) co_return;
    // Buys just if the tile still carries the same offer. After a rebuild the click would
    // otherwise pay for whatever has taken its place.
    if (widget->Data()->DailyOfferKey == item->DailyOfferKey) WidgetClickHandler(*widget);
}

void ShopTreasureTool::ShowPassInventoryInfoPopup(const Handle<RectTransform>& anchor, std::string_view text) {
    const Vector3 at = OnScreen(anchor->Position());
    // On a screen 1000 wide and 1000 high, an anchor at (300, 650) gets the bottom arrow and the
    // pivot 0.2, and one at (700, 651) gets the top arrow and 0.8.
    ShowInfoPopup(anchor, std::string(text), at.y <= 0.65f * Screen::Height() ? Arrow::bottom : Arrow::top,
                  at.x < Screen::Width() / 2.0f ? 0.2f : 0.8f)
        .Forget();
}

void ShopTreasureTool::ShowPassTokensInfoPopup(const Handle<RectTransform>& anchor, std::string_view text) {
    const Vector3 at = OnScreen(anchor->Position());
    // The arrow is on the side by the half of the screen, and the pivot follows the height within
    // limits. On a screen 1000 high, y of 100 gives 0.35, 500 gives 0.5 and 900 gives 0.7.
    ShowInfoPopup(anchor, std::string(text), at.x <= Screen::Width() / 2.0f ? Arrow::left : Arrow::right,
                  std::clamp(at.y / Screen::Height(), 0.35f, 0.7f))
        .Forget();
}

Task<> ShopTreasureTool::ShowInfoPopup(Handle<RectTransform> anchor, std::string text, Arrow arrow, float pivot) {
    // The token is tied to the tool's own, and Destroy cancels its source, so a popup does not
    // appear after the page has closed.
    const CancellationToken token = _showInfoPopupCts.Restart({ToolCancellationToken()});
    const UIFormShop* form = GetForm<UIFormShop>();
    // The call that hides stands last because it acts: a click while a popup is shown just closes
    // it, and the next click opens one.
    if (!form || !form->InfoPopup || HideInfoPopupIfShown()) co_return;
    const Handle<UIPopupWidget> popup = form->InfoPopup;
    // The popup stays inactive while its content is fetched, and Show is called once the text is
    // in place.
    popup->GetSceneObject().SetActive(false);
    popup->HideOnTouchesEvent = false;
    const auto content = co_await popup->GetInvariantContentObject<UIPopupPassItemInfoTextWidget>(token);
    // The anchor may have gone with a rebuilt page during the wait, and there is then nothing to
    // point at.
    if (token.IsCancelled() || !content || !anchor) co_return;
    content->Refresh(text);
    popup->Show(arrow, *anchor, pivot, [](UIUniversalPopupWidget* hidden) {
        // The content is destroyed on hiding, so that it does not stay behind in the form's popup.
        hidden->RemoveContent<UIPopupPassItemInfoTextWidget>(/*destroy=*/true, nullptr);
    });
}

// The result tells the caller that a popup was open and has been closed by this call.
bool ShopTreasureTool::HideInfoPopupIfShown() {
    const UIFormShop* form = GetForm<UIFormShop>();
    if (!form || !form->InfoPopup || !form->InfoPopup->IsShown()) return false;
    form->InfoPopup->Hide();
    return true;
}

void ShopTreasureTool::Explain(std::string title, std::string text) {
    // The texts are captured by value, because they are needed when the message box is set up.
    const auto describe = [=](UIFormMessageBox& form) { form.SetMessage(ButtonsSetup::Yes, title, text); };
    AddMessageBoxTool(MessageBoxOptions{.Modal = true, .SetUp = describe}).Forget();
}

void ShopTreasureTool::InventoryDescriptionHandler(const UIEventArgs& args) {
    int32_t code = 0;
    if (UIEventArgsWithObj::GetParamInt(args, code))
        Explain(InventoryHelper::GetInventoryName(code), InventoryHelper::GetInventoryDescription(code));
}

void ShopTreasureTool::SpecialOffersClickHandler(const UIEventArgs& args) {
    UISpecialOffersItemWidget* offer = nullptr;
    if (UIEventArgsWithObj::GetParamT(args, offer)) Explain(offer->ItemTitle, offer->ItemDescription);
}

void ShopTreasureTool::RubinContainerInfoClickHandler(const UIEventArgs& args) {
    UIRubinItemWidget* good = nullptr;
    // A good without a container has nothing to show, so the click is dropped.
    if (UIEventArgsWithObj::GetParamT(args, good) && good->ContainerCode > 0)
        ShowContainerInfo(good->ContainerCode, good->Icon->GetTransform().Position());
}

void ShopTreasureTool::VipClickHandler(VipSubscriptionWidgetViewModel& card) {
    // A reason why the subscription cannot be bought comes first; without one the general message
    // is shown. No purchase starts either way.
    const auto refusal = Holder::StoreSubscriptionsHelper->GetBuySubscriptionError(card.Model->Code);
    ShowMessage(refusal ? refusal->Text() : L10N::GetLocalizedL10NInfo("shop_nothing_is_sold"));
}

// The club's builder is seen at work.
void ShopTreasureTool::VipInfoHandler(VipSubscriptionWidgetViewModel& card) {
    // The lambda holds the model and not the card, which may be gone when the message box is set
    // up.
    const auto show = [self = Ref(this), item = card.Model](UIFormMessageBox& form) {
        const SubscriptionInfo& info = item->Texts.Info;
        form.SetMessage(ButtonsSetup::YesClose, info.Title ? info.Title->Text() : "", "", {}, {},
                        UIFormMessageBox::WindowMode::OnlyInvariantContent);
        form.SetupYesButtonText(info.Button ? info.Button->Text() : GlobalConstants::DialogStrings::Ok.Text());
        self->ShowVipOffer(&form, item).Forget();
    };
    AddMessageBoxTool(MessageBoxOptions{.Modal = true, .SetUp = show}).Forget();
}

// Fills the message box with the subscription's content once its widget has arrived. The form is
// held by a handle, and the item by a Ref that lasts over the wait.
Task<> ShopTreasureTool::ShowVipOffer(Handle<UIFormMessageBox> form, Ref<VipSubscriptionItem> item) {
    constexpr int32_t underConstruction = GlobalConstants::ObjectsClassIds::Factory + 1;
    const auto content = co_await form->GetStoreSubscriptionsContentWidget(ToolCancellationToken());
    // The widget may be missing or the tool closed by now, and the content is not touched then.
    if (!content || IsDestroying()) co_return;
    const ShopItemList& supplies = ShopItems[ShopCategory::Supply];
    // The catalogue is searched after the wait, so the item comes from the latest rebuild.
    const auto offer = std::ranges::find(supplies, item->Code, &ShopItemDetails::ItemCode);
    StoreSubscriptionInvContentData data{.UpText = item->Texts.Info.Text ? item->Texts.Info.Text->Text() : "",
                                         .BottomText = L10N::GetLocalizedL10NInfo("vip_builder_at_work"),
                                         .ObjectToRenderCode = underConstruction,
                                         .NeedBuildsite = true,
                                         .ObjectToRenderShopCategory = ShopCategory::Army};
    // If the catalogue has no item with this code, the texts and the building are still shown
    // without it.
    if (offer != supplies.end()) data.StoreSubscriptionData = *offer;
    content->Refresh(data);
    Subscribe(content->BuyStoreSubscriptionEvent, &ShopTreasureTool::VipSubscribeHandler);
}

void ShopTreasureTool::VipSubscribeHandler() {
    ShowMessage(L10N::GetLocalizedL10NInfo("shop_nothing_is_sold"));
}

void ShopTreasureTool::FragmentsInfoButtonEventHandler() {
    AddChildTool(FragmentsInfoTool::Create(View(), {})).Forget();
}

void ShopTreasureTool::AsteroidSkinsOfferEventHandler() {
    if (BuilderMapView* city = Holder::AppViews->CityMapView()) city->EnterChangeAsteroidMode().Forget();
}

// ---- The season pass

void ShopTreasureTool::OnPassActivate() {
    const auto closed = [self = Ref(this)](bool activated) {
        // Closing the information without activating the pass leaves the player in the shop.
        if (activated) self->GetFirstParentOrYourSelf()->RemoveChildTool(false); // It closes the shop.
    };
    AddChildTool(PassPremiumRewardLineInfoTool::Create(View(), closed)).Forget();
}

void ShopTreasureTool::OnBuyUnlimitedTokens(UIShopPassGiftWidget& cell) {
    BuyTokens(*cell.Data()->UnlimitedItem);
}

void ShopTreasureTool::OnBuyLimitedTokens(UIShopPassGiftWidget& cell) {
    BuyTokens(*cell.Data()->LimitedItem);
}

// Checks the limit before asking the player, then buys. Unlike a plain resource, tokens leave the
// shop open and redraw its page, so more can be bought.
void ShopTreasureTool::BuyTokens(const ShopItemDetails& item) {
    if (!OrvantaPassHelper::CanBuyTokensByLimit(item))
        return ShowMessage(ShopStrings::PassTokensBuyLimitReached.Text());
    const auto bought = [self = Ref(this)](const Value&) {
        // The requests are processed and applied first, so that the rebuilt catalogue already
        // counts this purchase.
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
        self->ResourcesChangedHandlerInternal();
    };
    ExecuteBuyResourceWithPrompt(New<BuyResourceAction>(item.ItemCode), {.Done = bought});
}

// Offers the cheapest token that can still be bought, and does nothing when none is left.
void ShopTreasureTool::OfferToken() {
    const ShopItemDetails* cheapest = nullptr;
    for (const Ref<ShopItemDetails>& item : ShopItems[ShopCategory::Supply])
        if (OrvantaPassHelper::CanBuyTokensByLimit(*item) &&
            (!cheapest || item->ItemCost->Value < cheapest->ItemCost->Value))
            cheapest = item.get();
    if (cheapest) BuyTokens(*cheapest);
}

// The four handlers from here on differ in the text and in the widget the popup points at. A
// second click closes the popup, as ShowInfoPopup arranges.
void ShopTreasureTool::OnGoldPassInfo(UIShopPassGiftWidget& cell) {
    ShowPassTokensInfoPopup(cell.goldInfoButton, ShopStrings::PassTokensInfoNotActiveGoldenPass.Text());
}

void ShopTreasureTool::OnDiamondPassInfo(UIShopPassGiftWidget& cell) {
    ShowPassTokensInfoPopup(cell.diamondInfoButton, GlobalConstants::PassConstants::PassShopDiamondDescription.Text());
}

// After activation the popup points at a separate marker, not at the info button of a pass.
void ShopTreasureTool::OnUnlimitedTokensInfo(UIShopPassGiftWidget& cell) {
    ShowPassTokensInfoPopup(cell.infoPassTokensActivatedStateUnlimitedMarker,
                            ShopStrings::PassTokensInfoActiveGoldenPassUnlimited.Text());
}

void ShopTreasureTool::OnLimitedTokensInfo(UIShopPassGiftWidget& cell) {
    ShowPassTokensInfoPopup(cell.infoPassTokensActivatedStateLimitedMarker,
                            ShopStrings::PassTokensInfoActiveGoldenPassLimited.Text());
}

} // namespace orvanta
