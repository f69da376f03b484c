/*
 * Declares the button layers of three map screens. Control goes outward through public UIAction
 * fields: a click handler does nothing but invoke its action, so what a click leads to is settled
 * by whoever fills that field. Data comes inward to the largest form through its setters, which
 * take costs, attack numbers, shield time, bonus progress and stars. That form also keeps private
 * state for stars that fly in one after another, and has two handlers for the ends of animations.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

// Forward declarations are enough for the handles below; code that reaches into these widgets has
// to include their own headers.
class CampaignStarsProgressSlider;
class CostValueType;
class Image;
class UIIconValueCostCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIFormCampaignAsteroidsButtons : public UIForm { // These are the buttons over the asteroid map.
public:
    enum class GetBonusState : int32_t { Empty = 0, GetBonusButton = 1, BonusProgress = 2, None = 3 };
    static constexpr int32_t NextAtRestPontsCount = 1;
    UIFormCampaignAsteroidsButtons();
    ~UIFormCampaignAsteroidsButtons() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    // Five of these six are raised by the inline handlers below. AllStarsAnimationsCompleted has
    // no such handler, so it does not answer a click directly.
    UIAction<> HomeClickedCallback, BattleLogClickedCallback, FightClickedCallback, GetBonusButtonClickedEvent;
    UIAction<> AllStarsAnimationsCompleted, RestPointsClickedEvent;
    int32_t CurrentStarsBonusProgress = 0, TotalStarsBonusProgress = 0;

    GetBonusState BonusVisualState() const { return _bonusVisualState; }
    void SetBonusVisualState(GetBonusState state);
    int32_t NewStars() const { return _newStars; } // They have yet to fly in.
    void SetNewStars(int32_t count);
    bool NeedToStartStarAnimation() const;
    void SetBonusProgressCounterValue(int32_t currentStarsCount, int32_t maxStarsCount);
    void SetScanCost(const Ref<CostValueType>& cost, bool gray, bool lowBattery);
    void SetupFightButton(const Ref<CostValueType>& cost, bool gray);
    void SetupUnderShieldAttack(int32_t cutTime);
    void SetNumberOfNewAttacks(int32_t number);
    // Hides the whole group and leaves the text of NewAttacksCounter as it was, so a new number
    // must be set before the group is shown again.
    void DisableBattleLogCounter() { SetShown(NewAttacksGroup, false); }
    void SetBattleLogButtonGray(bool gray);
    void RefreshRestPoints();
    void SetRestPointsProgressImageValue(float value);

    void HomeClicked() { InvokeUIAction(HomeClickedCallback); }
    void BattleLogClicked() { InvokeUIAction(BattleLogClickedCallback); }
    void FightClicked() { InvokeUIAction(FightClickedCallback); }
    void GetBonusButtonClicked() { InvokeUIAction(GetBonusButtonClickedEvent); }
    void RestPointsClickedHandler() { InvokeUIAction(RestPointsClickedEvent); }
    void BonusStarFlightAnimationCompleted();
    void TargetInAnimationCompleted();

    Handle<ZO_Btn> HomeButton, BattleLogButton, FightButton, GetBonusButton;
    Handle<SceneObject> NewAttacksGroup, LowBatteryIcon, ShieldCutGroup, RestPointsGroup, NextRestPointsGroup;
    Handle<ZoText> NewAttacksCounter, HintText, ShieldCutCounter, GetBonusLabel, NextBonusTime, RestPointsCount,
        NextRestPointsText;
    Handle<UIIconValueCostCounter> CostCounter;
    Handle<ZoFontStyle> FightButtonCostAvailableFontStyle, FightButtonCostUnavailableFontStyle;
    Handle<CampaignStarsProgressSlider> StarsSlider;
    Handle<Image> RestPointsProgress;
    float NewStarAnimationInitDelay = 0.5f, NewStarAnimationInteval = 1;

private:
    void OnTimeText(ZoText& text);

    // Starts as None (3) and not as the zero value Empty, so a first call that asks for Empty is
    // still a change of state.
    GetBonusState _bonusVisualState = GetBonusState::None;
    int32_t _newStars = 0;
    // Empty until there is a start to remember. A plain float would have to give up one value,
    // such as 0, to say the same.
    std::optional<float> _lastStarStart;
    bool _isRefreshing = false;
    // Only the members named here can be found by reflection. A handler or handle that is renamed
    // must be renamed in this list too, and whatever binds to it by name will see the new name.
    // The UIAction fields, the two progress totals and the private fields are left out.
    BOOST_DESCRIBE_CLASS(UIFormCampaignAsteroidsButtons, (UIForm),
                         (HomeButton, BattleLogButton, FightButton, GetBonusButton, NewAttacksGroup, LowBatteryIcon,
                          ShieldCutGroup, RestPointsGroup, NextRestPointsGroup, NewAttacksCounter, HintText,
                          ShieldCutCounter, GetBonusLabel, NextBonusTime, RestPointsCount, NextRestPointsText,
                          CostCounter, FightButtonCostAvailableFontStyle, FightButtonCostUnavailableFontStyle,
                          StarsSlider, RestPointsProgress, NewStarAnimationInitDelay, NewStarAnimationInteval,
                          HomeClicked, BattleLogClicked, FightClicked, GetBonusButtonClicked, RestPointsClickedHandler,
                          BonusStarFlightAnimationCompleted, TargetInAnimationCompleted),
                         (), ())
};

// Has no state of its own beyond the two actions.
class UIFormAsteroidsMapInVisit : public UIForm { // It leads from a visited player's map to his base, or home.
public:
    UIAction<> HomeClickEvent, ToAsteroidEvent;
    void HomeButtonClick() { InvokeUIAction(HomeClickEvent); }
    void ToAsteroidButtonClick() { InvokeUIAction(ToAsteroidEvent); }
    BOOST_DESCRIBE_CLASS(UIFormAsteroidsMapInVisit, (UIForm), (HomeButtonClick, ToAsteroidButtonClick), (), ())
};

class UIFormRuzozCampaignAsteroidsButtons : public UIForm { // It leads home from the zerg campaign's map.
public:
    UIAction<> HomeClickedCallback;
    void HomeClicked() { InvokeUIAction(HomeClickedCallback); }
    BOOST_DESCRIBE_CLASS(UIFormRuzozCampaignAsteroidsButtons, (UIForm), (HomeClicked), (), ())
};

} // namespace orvanta
