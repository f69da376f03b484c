/*
 * Declares two resource strips and the container that shows one of them. Callers work through the
 * base class: what the plain strip cannot do is an empty virtual there, and the extended strip
 * overrides it, so no caller has to ask which one it holds. Selection is plain state that is set
 * by a click or from outside and turned into glow frame by frame.
 */
#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class CanvasGroup;
class UIButtonCounter;
class UISmoothTextCounter;
class ZoText;

// The values from 0 up are positions in GlowItems, so inserting or moving an entry means
// reordering that list in the templates too.
enum class ResourcesButtons : int32_t {
    None = -1,
    VipSubscription,
    Promotions,
    Deduvas,
    Minerals,
    Uranium,
    GoldOre,
    DarkMatter
};

struct ShopButtonsCounterActivityData { // A badge without a value stays as it is.
    std::optional<bool> PromotionsActive, DarkMatterActive;
};

class UIResourcesInfoPanel : public UIBase { // This strip tells the shopper what he has.
public:
    ~UIResourcesInfoPanel() override;

    Handle<SceneObject> GoldOreGroup, CoinsGroup;
    Handle<UISmoothTextCounter> SmoothMineralsCounter, SmoothUraniumCounter, SmoothGoldOreCounter, SmoothGemsCounter,
        SmoothCoinsCounter;
    // When this is set, CoinsGroup must be there, since Refresh uses it without a check.
    bool SupportsZoCoins = false;

    void Setup();
    virtual void SetActiveGroups();
    virtual void Refresh();
    virtual void SetupItemsActivity(bool vipIsActive, bool promotionsIsActive, bool goldOreIsActive) {}
    virtual void SetButtonCountersActivity(const ShopButtonsCounterActivityData& data) {}
    virtual void Select(ResourcesButtons button) {}

    BOOST_DESCRIBE_CLASS(UIResourcesInfoPanel, (UIBase),
                         (GoldOreGroup, CoinsGroup, SmoothMineralsCounter, SmoothUraniumCounter, SmoothGoldOreCounter,
                          SmoothGemsCounter, SmoothCoinsCounter, SupportsZoCoins),
                         (), ())
};

class UIResourcesInfoPanelExtended : public UIResourcesInfoPanel { // Its entries lead to the sections of the supplies.
public:
    ~UIResourcesInfoPanelExtended() override;

    // One event serves all panels and outlives each of them, so listeners must unsubscribe by
    // themselves.
    inline static Event<ResourcesButtons> OnButtonClicked;

    // A gap would shift all later glows by one place.
    std::vector<Handle<CanvasGroup>> GlowItems; // in the order of ResourcesButtons
    Handle<UISmoothTextCounter> SmoothDarkMatterCounter;
    Handle<ZoText> VipClubText, PromoText;
    // Both must stay above zero, as OnFrame divides the frame's time by them.
    float FadeInDuration = 0.15f, FadeOutDuration = 0.15f;
    Handle<UIButtonCounter> PromoCounter, DarkMatterCounter;

    void OnFrame() override;
    // The gold ore group is switched by SetupItemsActivity here, so Setup must not touch it
    // through GoldOreGroup.
    void SetActiveGroups() override {}
    void Refresh() override;
    void SetupItemsActivity(bool vipIsActive, bool promotionsIsActive, bool goldOreIsActive) override;
    void SetButtonCountersActivity(const ShopButtonsCounterActivityData& data) override;
    // Only the mark changes here; the glow follows in OnFrame. Selecting None lets all of them
    // fade.
    void Select(ResourcesButtons button) override { _selected = button; }

    void VipSubscribeClick() { Click(ResourcesButtons::VipSubscription); }
    void PromotionsClick() { Click(ResourcesButtons::Promotions); }
    void DeduvasClick() { Click(ResourcesButtons::Deduvas); }
    void MineralsClick() { Click(ResourcesButtons::Minerals); }
    void UraniumClick() { Click(ResourcesButtons::Uranium); }
    void GoldOreClick() { Click(ResourcesButtons::GoldOre); }
    void DarkMatterClick() { Click(ResourcesButtons::DarkMatter); }

private:
    void Click(ResourcesButtons button);

    ResourcesButtons _selected = ResourcesButtons::None;

    BOOST_DESCRIBE_CLASS(UIResourcesInfoPanelExtended, (UIResourcesInfoPanel),
                         (GlowItems, SmoothDarkMatterCounter, VipClubText, PromoText, FadeInDuration, FadeOutDuration,
                          PromoCounter, DarkMatterCounter, VipSubscribeClick, PromotionsClick, DeduvasClick,
                          MineralsClick, UraniumClick, GoldOreClick, DarkMatterClick),
                         (), ())
};

class UIResourcesWidgetContainer : public UIBase { // It puts one of the two panels into its own place.
public:
    ~UIResourcesWidgetContainer() override;

    // These are templates to copy. The extended one may be empty, the default one may not.
    Handle<UIResourcesInfoPanel> widgetDefault, widgetExtended;

    void OnEnable() override;
    // It creates the panel if need be, so it may be called before the container is first enabled.
    UIResourcesInfoPanel& Panel();

private:
    Handle<UIResourcesInfoPanel> _widget;

    BOOST_DESCRIBE_CLASS(UIResourcesWidgetContainer, (UIBase), (widgetDefault, widgetExtended), (), ())
};

} // namespace orvanta
