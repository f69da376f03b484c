/*
 * Keeps the player's stocks, premium currency and builders in view and turns clicks on them into
 * events for outside listeners. Clicks take two roads: the plus buttons invoke their event bare,
 * while the minerals and uranium icons go through RaiseHint with a dictionary for their popup. The
 * signal bus comes in through Construct and is kept as a bare pointer, so it has to outlive its
 * use here. The point where spice lands is searched for by a task and cached apart from the
 * widgets.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class CounterSpriteAnimation;
class Image;
class OffersButtonModel;
class OffersButtonWidget;
class SignalBus;
class UISmoothScale;
class UISmoothTextCounter;
class VerticalLayoutGroup;
class ZO_Btn;
class ZoText;

class UIFormResources : public UIForm { // It shows the player's goods, his premium currency and his builders.
public:
    // The flags stand in the same order as the parameters of
    // ControlGemsIconSalePulseAndCounterValue. All are plain bools, so a swapped pair would still
    // compile.
    struct BonusParams {
        bool SaleMode = false, BonusMode = false, HasRubin = false;
    };

    void Construct(SignalBus& signalBus) { _signalBus = &signalBus; }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;

    UIAction<> OnBuySpiceEvent, OnMoreDronesEvent, OnMineralsInfoEvent, OnUraniumInfoEvent, OnGoldOreInfoEvent,
        OnGemsInfoEvent, OnDronesInfoEvent;
    bool DronesSectionIsVisible = true;
    // Empty is not the same as 0: to lift the limit, reset the optional instead of assigning 0.
    std::optional<int32_t> DeduvaRefreshClampMaxValue; // The spice counter shows no more than this.

    void UpdateWidgets();
    void UpdateOffersButton(const Ref<OffersButtonModel>& model);
    // Being const, it cannot fill _deduvaReceivedPoint itself; ReInitializeDeduvaReceivedPoint
    // starts the search for it.
    Vector3 DeduvaReceivedPoint() const; // Spice and coins fly to this place in the world.
    BonusParams GetBonusParams() const;
    void ControlGemsIconSalePulseAndCounterValue(bool saleMode, bool bonusMode, bool hasRubin);
    void StopGemsIconPulse();
    static Ref<Dictionary> GetMineralsInfoPopupParams();
    static Ref<Dictionary> GetUraniumInfoPopupParams();

    void BuySpiceClicked() { InvokeUIAction(OnBuySpiceEvent); }
    void MoreDronesClicked() { InvokeUIAction(OnMoreDronesEvent); }
    void OnIconMineralsSpriteClicked() { RaiseHint(OnMineralsInfoEvent, GetMineralsInfoPopupParams()); }
    void OnIconUraniumSpriteClicked() { RaiseHint(OnUraniumInfoEvent, GetUraniumInfoPopupParams()); }
    void IconGoldOreClicked();
    void OnIconGemsSpriteClicked();
    void IconDronSpriteClicked();

    Handle<VerticalLayoutGroup> RootLayout;
    Handle<UISmoothTextCounter> MineralsCounter, UraniumCounter, GoldOreCounter, GemsCounter;
    Handle<UISmoothScale> MineralsScale, UraniumScale, GoldOreScale;
    Handle<ZoText> MineralsLabelMax, UraniumLabelMax, GoldOreLabelMax, CounterMineralsMax, CounterUraniumMax,
        CounterGoldOreMax, BuildersCounter, DeduvaBonusText, DeduvaPercentsText;
    Handle<SceneObject> DeduvasGroup, DronesGroup, GoldOreGroup, DeduvaIconSaleEffect;
    Handle<Image> DeduvasSaleSprite;
    Handle<CounterSpriteAnimation> GemsPulse;
    Handle<OffersButtonWidget> offersButton;
    Handle<ZO_Btn> DeduvasPlusButton, DronBayPlusButton;

private:
    void ShowSections();
    void ShowPremiumCurrency();
    void ShowBuilders();
    void RaiseHint(const UIAction<>& action, Ref<Dictionary> hint);
    // Nobody awaits the forgotten task, so the point may still be unknown when this returns.
    void ReInitializeDeduvaReceivedPoint() { FindDeduvaReceivedPoint().Forget(); }
    Task<> FindDeduvaReceivedPoint();

    SignalBus* _signalBus = nullptr;
    // Empty says that no amount has been noted yet, which 0 could not say, as 0 is a real amount.
    std::optional<int32_t> _firstGemsCountValue; // An offer draws the eye until the amount has changed.
    std::optional<Vector3> _deduvaReceivedPoint;

    // Reflection sees just what is listed here. A new widget handle or click handler must be added
    // by its exact name, while DronesSectionIsVisible and the private state stay out and are
    // reached from code alone.
    BOOST_DESCRIBE_CLASS(UIFormResources, (UIForm),
                         (RootLayout, MineralsCounter, UraniumCounter, GoldOreCounter, GemsCounter, MineralsScale,
                          UraniumScale, GoldOreScale, MineralsLabelMax, UraniumLabelMax, GoldOreLabelMax,
                          CounterMineralsMax, CounterUraniumMax, CounterGoldOreMax, BuildersCounter, DeduvaBonusText,
                          DeduvaPercentsText, DeduvasGroup, DronesGroup, GoldOreGroup, DeduvaIconSaleEffect,
                          DeduvasSaleSprite, GemsPulse, offersButton, DeduvasPlusButton, DronBayPlusButton,
                          BuySpiceClicked, MoreDronesClicked, OnIconMineralsSpriteClicked, OnIconUraniumSpriteClicked,
                          IconGoldOreClicked, OnIconGemsSpriteClicked, IconDronSpriteClicked),
                         (), ())
};

} // namespace orvanta
