/*
 * Declares two parts of the squad screen: plates that report how the squad fares in its event and
 * how far its progress has come, and the buttons for asking the squad for help. Both are scene
 * components whose parts are handles, so the methods take plain values and pass them on to the
 * objects behind the handles. Neither class fetches data itself: a caller supplies places, times,
 * costs and seconds. The event plate also keeps one flag of its own, which a caller can read
 * through EventIsActive.
 */
#pragma once

#include "features/campaign/InvasionCampaignHelper.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class CostValueType;
class UIIconValueCostCounter;
class UIProgressTileMotionHelper;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// How the squad stands in its event, and how far its common reward has grown. Each plate is shown only while it
// applies.
class UISquadEventPlate : public UIBase {
public:
    ~UISquadEventPlate() override;
    void OnEnable() override;
    void OnDisable() override;

    // Carries no arguments, so a listener has to fetch the new state of the event by itself.
    UIAction<> EventTimeLeftCounterTimeBecameInThePast;
    // Reports the stored flag and asks no service, so it is false until the plate's own code has
    // set it.
    bool EventIsActive() const { return _squadEventsIsActive; }
    void SetupSquadPlateVisualStyle(const std::optional<InvasionCampaignHelper::Progress>& progress);
    void SetupEventPlate(int32_t currentGroupPlace, int32_t totalPlacesCount, int32_t eventEndAt,
                         int32_t eventOwnerSquadId); // -1: unknown
    // Const, though it may change what is on screen: the handles stay the same, and what changes
    // are the objects behind them.
    void SetupSquadEventTasksCounter(int32_t value) const;

    Handle<SceneObject> SquadProgressGroup, SquadEventsGroup, SquadEventTasksCounterGroup;
    Handle<ZoText> EventPlaceCounter, EventCombatUseLabel, EventTimeLeftCounter;
    Handle<ZoText> EventProgressLabel, ProgressLevelLabel, ProgressCounter;
    Handle<ZO_Btn> EventTasksButton, EventRankButton, EventLogButton;
    Handle<UIProgressTileMotionHelper> ProgressBarHelper;

private:
    // Receives the text whose time ran out, so the handler can tell this plate's counter from
    // another one.
    void OnTimePassed(ZoText& text);

    bool _squadEventsIsActive = false;
    // The lists are the bases, then the public, protected and private members. A new handle has to
    // be added here too, or code that walks the description will miss it.
    BOOST_DESCRIBE_CLASS(UISquadEventPlate, (UIBase),
                         (SquadProgressGroup, SquadEventsGroup, SquadEventTasksCounterGroup, EventPlaceCounter,
                          EventCombatUseLabel, EventTimeLeftCounter, EventProgressLabel, ProgressLevelLabel,
                          ProgressCounter, EventTasksButton, EventRankButton, EventLogButton, ProgressBarHelper),
                         (), ())
};

// The buttons that ask the squad: a large one for units, or two small ones for units and fragments of cards.
class UISquadRequestButtons : public UIBase {
public:
    ~UISquadRequestButtons() override;
    void OnEnable() override;

    void SetupRequestCostValue(const Ref<CostValueType>& value, bool showIcon, std::string_view buttonText,
                               bool buttonEnable) const;
    // True stands for the pair of small buttons, false for the large one.
    void SetRequestsButtonsTypeVisibility(bool smallButtons) const;
    void ControlCardsRequestSmallButtonGrayscale() const;
    // The units timer has a text on the large button and another on the small one, while the cards
    // timer has a text just on its small button.
    void ShowRequestReinforcementTimer(int32_t seconds) const;
    void HideRequestReinforcementTimer() const;
    void ShowRequestCardsReinforcementTimer(int32_t seconds) const;
    void HideRequestCardsReinforcementTimer() const;

    Handle<ZO_Btn> SquadInfoRequestButton, UnitsRequestSmallButton, CardsRequestSmallButton;
    Handle<UIIconValueCostCounter> ButtonIconValueCostCounter;
    Handle<SceneObject> RequestsSmallButtonsGroup;
    Handle<ZoText> DonateUnitsButtonText, DonateCardsButtonText, ReinforcementTimeCounterText,
        ReinforcementTimeCounterSmallButtonText, ReinforcementCardsTimeCounterSmallButtonText;
    Handle<ZoFontStyle> GreenButtonFontStyle, LightGrayButtonFontStyle, NotEnoughResourcesFontStyle;

    BOOST_DESCRIBE_CLASS(UISquadRequestButtons, (UIBase),
                         (SquadInfoRequestButton, UnitsRequestSmallButton, CardsRequestSmallButton,
                          ButtonIconValueCostCounter, RequestsSmallButtonsGroup, DonateUnitsButtonText,
                          DonateCardsButtonText, ReinforcementTimeCounterText, ReinforcementTimeCounterSmallButtonText,
                          ReinforcementCardsTimeCounterSmallButtonText, GreenButtonFontStyle, LightGrayButtonFontStyle,
                          NotEnoughResourcesFontStyle),
                         (), ())
};

} // namespace orvanta
