/*
 * Fills two parts of the squad screen: a plate with the squad's progress and event, and the
 * buttons that ask for units and cards. Callers pass in progress, places, costs and seconds left,
 * and the code turns them into texts, visible groups and gray buttons. Nothing here counts time:
 * the timers show what they are given, so they must be called again for each new value and hidden
 * at the end. The plate also listens for its event countdown running out and passes that on as a
 * UI action.
 */
#include "ui/squad/SquadPlates.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "platform/account/UserInfo.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UIProgressTileMotionHelper.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadControlConstants;

static const Registered<UISquadEventPlate> registeredPlate;
static const Registered<UISquadRequestButtons> registeredButtons;

// ---- The squad's event and progress

UISquadEventPlate::~UISquadEventPlate() = default;

void UISquadEventPlate::OnEnable() {
    UIBase::OnEnable();
    // The event is shared by all texts, so the plate listens only while enabled. OnDisable must
    // remove the same pair, or a disabled plate would still be called.
    ZoText::TimeBecameInThePast.Add(this, &UISquadEventPlate::OnTimePassed);
}

void UISquadEventPlate::OnDisable() {
    ZoText::TimeBecameInThePast.Remove(this, &UISquadEventPlate::OnTimePassed);
    UIBase::OnDisable();
}

void UISquadEventPlate::OnTimePassed(ZoText& text) {
    // Any text may report here, so the address tells whether it is this plate's countdown.
    if (&text == EventTimeLeftCounter.Get()) InvokeUIAction(EventTimeLeftCounterTimeBecameInThePast);
}

void UISquadEventPlate::SetupSquadPlateVisualStyle(const std::optional<InvasionCampaignHelper::Progress>& progress) {
    SetShown(SquadProgressGroup, progress.has_value());
    if (!progress) return;
    // A level that asks for 0 stars is the last one. It gives a full bar and a fixed text, and
    // keeps the 0 out of the division. Otherwise 3 stars of 12 give 0.25 and "3/12".
    const bool isFull = progress->LevelStars == 0;
    if (ProgressBarHelper)
        ProgressBarHelper->SetValue(
            isFull ? 1 : static_cast<float>(progress->Stars) / static_cast<float>(progress->LevelStars));
    ShowText(ProgressCounter, isFull ? L10N::GetLocalizedL10NInfo("flr_max_level_text")
                                     : std::to_string(progress->Stars) + "/" + std::to_string(progress->LevelStars));
    ShowText(ProgressLevelLabel, L10N::Format(Texts::TrophyInfoLevel, {std::to_string(progress->Level)}));
    ShowText(EventProgressLabel, Texts::EventProgressLabel.Text());
}

static std::string PlaceText(int32_t place) {
    // Places start at 1; anything lower means there is none yet. The total goes through here too,
    // so an unknown total is also a dash.
    return place < 1 ? "-" : TextHelper::ToDigitNumber(place);
}

void UISquadEventPlate::SetupEventPlate(int32_t currentGroupPlace, int32_t totalPlacesCount, int32_t eventEndAt,
                                        int32_t eventOwnerSquadId) {
    const std::string& player = Holder::UserInfo->userName();
    // Stored before the early return, so it is up to date even when the group is hidden.
    _squadEventsIsActive = SquadTasksHelper::SquadEventIsActive(player, eventOwnerSquadId);
    // Visible and active are separate questions: an event can still be shown after it ended, with
    // the end text in place of the countdown and a gray tasks button.
    const bool isShown = SquadTasksHelper::SquadEventGuiIsVisible(player, eventOwnerSquadId);
    SetShown(SquadEventsGroup, isShown);
    if (!isShown) return;
    ShowText(EventCombatUseLabel, Texts::EventCombatUse.Text());
    ShowText(EventPlaceCounter,
             FormatOrAsIs(Texts::EventPlaceFormat.Text(), PlaceText(currentGroupPlace), PlaceText(totalPlacesCount)));
    ShowText(EventTimeLeftCounter, _squadEventsIsActive ? FormatOrAsIs(Texts::EventTimeLeftFormat.Text(), eventEndAt)
                                                        : Texts::EventTimeEnded.Text());
    if (EventTasksButton) EventTasksButton->SetText(Texts::EventTasksText.Text());
    if (EventRankButton) EventRankButton->SetText(Texts::EventRankText.Text());
    if (EventLogButton) EventLogButton->SetText(Texts::EventLogText.Text());
    // Gray also when the event runs but is not valid for this player. This changes only the look;
    // whether the button can be pressed is not set here.
    UIExtentions::SetGrayScale(EventTasksButton.Get(),
                               !_squadEventsIsActive || !SquadTasksHelper::SquadEventIsValid(player));
}

void UISquadEventPlate::SetupSquadEventTasksCounter(int32_t value) const {
    // Zero or less hides the group.
    SetShown(SquadEventTasksCounterGroup, value > 0);
}

// ---- Requests

UISquadRequestButtons::~UISquadRequestButtons() = default;

void UISquadRequestButtons::OnEnable() {
    UIBase::OnEnable();
    if (DonateUnitsButtonText) DonateUnitsButtonText->SetText(Texts::DonateUnitsButtonText); // A timer may hide it.
    if (DonateCardsButtonText) DonateCardsButtonText->SetText(Texts::DonateCardsButtonText);
}

void UISquadRequestButtons::SetupRequestCostValue(const Ref<CostValueType>& value, bool showIcon,
                                                  std::string_view buttonText, bool buttonEnable) const {
    // Without a cost nothing changes, not even whether the buttons can be pressed.
    if (!value) return;
    // The large and the small button stand for the same request, so both get the same state,
    // whichever is visible.
    for (const Handle<ZO_Btn>& button : {SquadInfoRequestButton, UnitsRequestSmallButton}) {
        if (!button) continue;
        button->SetInteractable(buttonEnable);
        UIExtentions::SetGrayScale(button.Get(), !buttonEnable);
    }
    // The caller's text replaces the usual label only while the button is off. SetText is used
    // because ShowText could bring back a label that the timer has hidden.
    if (DonateUnitsButtonText)
        DonateUnitsButtonText->SetText(buttonEnable ? Texts::DonateUnitsButtonText.Text() : buttonText);
    if (!ButtonIconValueCostCounter) return;
    if (showIcon) {
        // With the icon, the style follows whether the player can pay, not whether the button is
        // enabled.
        ButtonIconValueCostCounter->SetupCost(value,
                                              value->Enough() ? GreenButtonFontStyle : NotEnoughResourcesFontStyle,
                                              /*iconFromRight=*/false, TextAnchor::MiddleCenter);
    } else {
        // An empty text falls back to the general request label, and here the style does follow
        // the button's state.
        ButtonIconValueCostCounter->SetupText(buttonText.empty() ? Texts::FscqRequestButton.Text() : buttonText,
                                              buttonEnable ? GreenButtonFontStyle : LightGrayButtonFontStyle);
    }
}

// One set of buttons replaces the other, so the two are never shown together.
void UISquadRequestButtons::SetRequestsButtonsTypeVisibility(bool smallButtons) const {
    SetShown(SquadInfoRequestButton, !smallButtons);
    SetShown(RequestsSmallButtonsGroup, smallButtons);
}

void UISquadRequestButtons::ControlCardsRequestSmallButtonGrayscale() const {
    // Asked without an error message, since this only updates the look. It holds for the moment of
    // the call and must be repeated when availability changes.
    UIExtentions::SetGrayScale(CardsRequestSmallButton.Get(),
                               !FragmentsDonateHelper::CheckSquadRequestAvailability(/*showError=*/false));
}

static std::string TimeText(int32_t seconds) {
    return FormUtility::FormatSecondsTwoMaxNoZeros(seconds, /*fullName=*/false, /*includeSeconds=*/true);
}

void UISquadRequestButtons::ShowRequestReinforcementTimer(int32_t seconds) const {
    // Both texts are filled, so the time is right in either button layout. The timer takes the
    // place of the unit label until the matching hide call brings it back.
    ShowText(ReinforcementTimeCounterText, TimeText(seconds));
    ShowText(ReinforcementTimeCounterSmallButtonText, TimeText(seconds));
    SetShown(DonateUnitsButtonText, false);
}

void UISquadRequestButtons::HideRequestReinforcementTimer() const {
    SetShown(ReinforcementTimeCounterText, false);
    SetShown(ReinforcementTimeCounterSmallButtonText, false);
    SetShown(DonateUnitsButtonText, true);
}

void UISquadRequestButtons::ShowRequestCardsReinforcementTimer(int32_t seconds) const {
    // Cards have only the small button, so there is one text to fill. This timer and the one for
    // units do not touch each other's labels.
    ShowText(ReinforcementCardsTimeCounterSmallButtonText, TimeText(seconds));
    SetShown(DonateCardsButtonText, false);
}

void UISquadRequestButtons::HideRequestCardsReinforcementTimer() const {
    SetShown(ReinforcementCardsTimeCounterSmallButtonText, false);
    SetShown(DonateCardsButtonText, true);
}

} // namespace orvanta
