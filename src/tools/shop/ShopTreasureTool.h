/*
 * Drives one page of a shop form that it reaches through a proxy instead of opening a form itself.
 * The creator fills ToolSetupData with the catalogue, the proxy and the wishes about where to
 * scroll first, and the tool keeps its own copy in _setup. SetupTool, Listen and Destroy are the
 * hooks it overrides from ToolBase; the rest of the private part is mostly handlers for clicks on
 * items, info buttons, VIP cards and season pass cells. Work that may have to wait is written as a
 * Task, and those tasks take handles and owned strings instead of references.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "model/world/ResourceType.h"
#include "tools/chain/ToolBase.h"
#include "ui/hud/UIResourcesInfoPanel.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

// Forward declarations are enough for types used here by reference, by pointer or as template
// arguments. UIPopupWidget needs its full header, because ShowInfoPopup names its nested type
// ArrowPosition.
class ApplyChangesSignal;
class MapView;
class RectTransform;
class ShopItemDetails;
class UIContainerItemWidget;
class UIEventArgs;
class UIFormMessageBox;
class UIFormProxy;
class UIFormShop;
class UIShopPassGiftWidget;
class VipSubscriptionItem;
class VipSubscriptionWidgetViewModel;

// Runs the shop's page of supplies: resources, packs of cards and the offers of the day. The form is its parent's.
class ShopTreasureTool : public ToolBase {
public:
    static constexpr std::string_view SPECIAL_DEDUVA_AT = "spec_redm", BONUS_DEDUVA_AT = "bonus_redm";

    struct ToolSetupData {
        ShopCatalogue ShopItems;
        Ref<UIFormProxy> Proxy;
        // The scroll and glow fields have defaults, so a creator with no wish about them can leave
        // them out: the button is then None and the glow stays off.
        ResourceType ScrollToResourceType{};
        ResourcesButtons ClickedResourceButton = ResourcesButtons::None;
        ShopItemPredicate ScrollToItemPredicate;
        bool GlowRubin = false;
    };

    static Ref<ShopTreasureTool> Create(MapView* view, const ToolSetupData& setupData);
    ShopTreasureTool(MapView* view, ToolSetupData setupData);
    ~ShopTreasureTool() override;

    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;

    // The callback is taken by value, so it can be moved away and kept after this call has
    // returned.
    void OpenPackInfoXTimes(int32_t packCode, Vector3 worldPosition, int32_t xTimes,
                            Callback<void()> completedCallback);
    void ShowContainerBoxesTutorial(int32_t code, Callback<void(RectTransform*)> completedCallback);
    bool ScrollToSpiceSection();
    bool HideInfoPopupIfShown();
    void SelectResourceButton(ResourcesButtons button);
    void OfferToken(); // for the season pass: the cheapest one that he may buy

protected:
    // Deliberately empty: the base version does not run for this tool, so the parent's form is not
    // taken down with it.
    void RemoveAllForms() override {}

private:
    // Private here, yet still reached by virtual call through ToolBase, where the access of the
    // base declaration counts.
    void Listen(bool listen) override;
    void SetupFormShop(UIFormShop& form);
    void ResourcesChangedHandlerInternal();
    void OnApplyChangesSignal(const ApplyChangesSignal& signal);
    void SendSeenSpecial();
    void SendSeenBonus();

    void ScrollToRecommendedObj();
    void SetupScrollTo(UIFormShop& form);
    void ResourceInfoPanelClickHandler(ResourcesButtons button);
    void ScrollToSection(UIFormShop& form, ResourcesButtons button);
    void OnSupplySectionBecameVisibleHandler(ResourcesButtons button);

    void ItemClickHandler(const UIEventArgs& args);
    void AfterBuyCallback(const Value&);
    void ContainerClickHandler(const UIEventArgs& args);
    void WidgetClickHandler(UIContainerItemWidget& widget);
    void OpenWhatWasBought(const ShopItemDetails& item, const Vector3& position);

    void ContainerInfoHandler(const UIEventArgs& args);
    void ShowContainerInfo(int32_t code, const Vector3& worldPosition);
    Task<> ShowUniversalBoxInfo(Handle<UIContainerItemWidget> widget);
    void ShowPassInventoryInfoPopup(const Handle<RectTransform>& anchor, std::string_view text);
    void ShowPassTokensInfoPopup(const Handle<RectTransform>& anchor, std::string_view text);
    // Anchor and text come by value because a coroutine copies only its value parameters into its
    // frame; a string_view or a reference could dangle after the first suspension. The two pass
    // popups above take such views, so their text has to become a std::string before it is handed
    // on here.
    Task<> ShowInfoPopup(Handle<RectTransform> anchor, std::string text, UIPopupWidget::ArrowPosition arrow,
                         float pivot);
    void Explain(std::string title, std::string text);
    void SpecialOffersClickHandler(const UIEventArgs& args);
    void RubinContainerInfoClickHandler(const UIEventArgs& args);
    void VipClickHandler(VipSubscriptionWidgetViewModel& card);
    void VipInfoHandler(VipSubscriptionWidgetViewModel& card);
    Task<> ShowVipOffer(Handle<UIFormMessageBox> form, Ref<VipSubscriptionItem> item);
    void VipSubscribeHandler();
    void InventoryDescriptionHandler(const UIEventArgs& args);
    void FragmentsInfoButtonEventHandler();
    void AsteroidSkinsOfferEventHandler();

    // The season pass
    void OnPassActivate();
    void OnBuyUnlimitedTokens(UIShopPassGiftWidget& cell);
    void OnBuyLimitedTokens(UIShopPassGiftWidget& cell);
    void BuyTokens(const ShopItemDetails& item);
    void OnGoldPassInfo(UIShopPassGiftWidget& cell);
    void OnDiamondPassInfo(UIShopPassGiftWidget& cell);
    void OnUnlimitedTokensInfo(UIShopPassGiftWidget& cell);
    void OnLimitedTokensInfo(UIShopPassGiftWidget& cell);

    // Holds a Ref to the proxy, which therefore stays referenced for as long as this copy does.
    ToolSetupData _setup;
    RunSlot _showInfoPopupCts;
    // Starts at 1, not 0, so a count read before anything has set it means a single time.
    int32_t _dailyOfferXCount = 1;
};

} // namespace orvanta
