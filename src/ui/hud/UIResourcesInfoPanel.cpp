/*
 * Fills the resource strips of the shop with what the user owns and picks which strip is used. The
 * container creates its panel on first need and calls Setup at each enabling; Setup settles the
 * groups and then refreshes the counters through virtual methods, so the extended panel joins in.
 * A click there raises a static event and marks the entry, and OnFrame moves the glows towards
 * that mark.
 */
#include "ui/hud/UIResourcesInfoPanel.h"

#include "config/Feature.h"
#include "config/texts/ShopStrings.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"
#include "ui/forms/UIBase.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonCounter.h"

namespace orvanta {

static const Registered<UIResourcesInfoPanel> registeredPanel;
static const Registered<UIResourcesInfoPanelExtended> registeredExtended;
static const Registered<UIResourcesWidgetContainer> registeredContainer;

UIResourcesInfoPanel::~UIResourcesInfoPanel() = default;
UIResourcesInfoPanelExtended::~UIResourcesInfoPanelExtended() = default;
UIResourcesWidgetContainer::~UIResourcesWidgetContainer() = default;

static void RefreshValue(const Handle<UISmoothTextCounter>& counter, ResourceType resource) {
    // A panel may lack a counter; it is then skipped.
    if (counter) counter->SetCounterValue(CostValueType::GetUserResourceCount(resource));
}

void UIResourcesInfoPanel::Setup() {
    SetActiveGroups();
    Refresh();
}

void UIResourcesInfoPanel::SetActiveGroups() {
    GoldOreGroup->SetActive(Feature::GoldOreGUI());
}

void UIResourcesInfoPanel::Refresh() {
    RefreshValue(SmoothMineralsCounter, ResourceType::minerals);
    RefreshValue(SmoothUraniumCounter, ResourceType::uranium);
    RefreshValue(SmoothGoldOreCounter, ResourceType::gold_ore);
    // The gems counter is fed with spice.
    RefreshValue(SmoothGemsCounter, ResourceType::spice);
    // Panels without coins leave here, before CoinsGroup is touched, so they need not have that
    // group.
    if (!SupportsZoCoins) return;
    // With 0 coins the whole group is hidden.
    CoinsGroup->SetActive(CostValueType::GetUserResourceCount(ResourceType::zo_coins) > 0);
    RefreshValue(SmoothCoinsCounter, ResourceType::zo_coins);
}

void UIResourcesInfoPanelExtended::Refresh() {
    UIResourcesInfoPanel::Refresh();
    RefreshValue(SmoothDarkMatterCounter, ResourceType::dark_matter);
    if (VipClubText) VipClubText->SetText(GlobalConstants::ShopStrings::ResourcesPanelClubText.Text());
    if (PromoText) PromoText->SetText(GlobalConstants::ShopStrings::ResourcesPromoText.Text());
}

void UIResourcesInfoPanelExtended::SetupItemsActivity(bool vipIsActive, bool promotionsIsActive, bool goldOreIsActive) {
    for (const auto& [group, active] :
         {std::pair("promo", promotionsIsActive), {"vip", vipIsActive}, {"gold_ore", goldOreIsActive}}) {
        if (active)
            EnableLogicalGroup(group);
        else
            DisableLogicalGroup(group);
    }
}

void UIResourcesInfoPanelExtended::SetButtonCountersActivity(const ShopButtonsCounterActivityData& data) {
    // An empty optional means no change, so {true, empty} shows the promotions badge and leaves
    // the dark matter one alone.
    if (data.PromotionsActive && PromoCounter) PromoCounter->GetSceneObject().SetActive(*data.PromotionsActive);
    if (data.DarkMatterActive && DarkMatterCounter)
        DarkMatterCounter->GetSceneObject().SetActive(*data.DarkMatterActive);
}

void UIResourcesInfoPanelExtended::Click(ResourcesButtons button) {
    // The event goes out before the mark is set, so a listener that selects another entry during
    // the call is overruled by this click.
    OnButtonClicked(button);
    Select(button);
}

void UIResourcesInfoPanelExtended::OnFrame() {
    // The position in the list is compared with the enum's value: index 3 is Minerals. None is -1
    // and matches no index, so then all glows fade.
    for (int32_t index = 0; const Handle<CanvasGroup>& glow : GlowItems) {
        const float step =
            Time::UnscaledDelta() / (ResourcesButtons(index++) == _selected ? FadeOutDuration : -FadeInDuration);
        // At a duration of 0.15 s, a frame of 0.03 s moves the alpha by 0.2, so a full change
        // takes about five frames; the clamp stops it at either end.
        glow->SetAlpha(std::clamp(glow->Alpha() + step, 0.0f, 1.0f));
    }
}

void UIResourcesWidgetContainer::OnEnable() {
    UIBase::OnEnable();
    Panel().Setup();
}

UIResourcesInfoPanel& UIResourcesWidgetContainer::Panel() {
    // The choice is made once, when the panel is created. A later change of NewShop does not
    // replace it, and without an extended template the default one serves.
    if (!_widget) {
        _widget = SceneObject::Instantiate(*(DebugTool::NewShop && widgetExtended ? widgetExtended : widgetDefault),
                                           GetTransform());
    }
    return *_widget;
}

} // namespace orvanta
