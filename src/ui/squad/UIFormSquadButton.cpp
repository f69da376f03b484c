/*
 * Controls the button that opens the squad and the one for the squad war, with their message marks
 * and the war's countdown. While enabled, and if the war is of version 2, it follows the war's
 * state through a signal and the countdown through an event of the texts. Each change of state
 * runs RefreshSquadWarButton, which picks style, caption and time together. Construct has to come
 * before the form is enabled, since both enabling and disabling use what it stores.
 */
#include "ui/squad/UIFormSquadButton.h"

#include "app/signals/SquadSignals.h"
#include "config/ConfigConstants.h"
#include "engine/base/SignalBus.h"
#include "engine/motion/Animation.h"
#include "engine/ui/CanvasGroup.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "sync/records/SquadInfo.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSquadButton;

static const Registered<UIFormSquadButton> registered;

UIFormSquadButton::~UIFormSquadButton() = default;

// Keeps plain addresses, so both objects must outlive the form's use of them.
void UIFormSquadButton::Construct(SquadWarHelper& squadWarHelper, SignalBus& signalBus) {
    _squadWarHelper = &squadWarHelper;
    _signalBus = &signalBus;
}

void UIFormSquadButton::OnEnable() {
    UIForm::OnEnable();
    // Restores the remembered state at once, without playing the animation.
    SetupInstantlySquadButton(_squadButtonIsShown);
    // Any other version gets the plain button and no subscriptions. The state None returns before
    // the helper is needed.
    if (ConfigConstants::squad_war_version != 2) return RefreshSquadWarButton(SquadWarVisualStates::None);
    _signalBus->Subscribe<CurrentSquadWarVisualStateChangedSignal>(this, &Form::OnWarStateChanged);
    ZoText::TimeBecameInThePast.Add(this, &Form::OnTimePassed);
    // The signal tells of changes, so the state that holds at this moment has to be read once.
    RefreshSquadWarButton(_squadWarHelper->CurrentSquadWarVisualState());
}

void UIFormSquadButton::OnDisable() {
    // The form may have been enabled without subscribing, hence the variant that merely tries.
    _signalBus->TryUnsubscribe<CurrentSquadWarVisualStateChangedSignal>(this, &Form::OnWarStateChanged);
    ZoText::TimeBecameInThePast.Remove(this, &Form::OnTimePassed);
    UIForm::OnDisable();
}

void UIFormSquadButton::UpdateSquadMessagesCounter(int32_t counter) {
    SetShown(SquadMessagesCounterGroup, counter > 0);
    // The number decides whether the mark is shown, but is not written: the mark is the same for 1
    // and for 10.
    ShowText(SquadCounterMessages, L10N::GetLocalizedL10NInfo("ds_exclamation"));
}

void UIFormSquadButton::UpdateSquadWarMessagesCounter(int32_t counter, bool exclamation) {
    // Counts of 1 to 19 are written out, and 20 becomes an exclamation mark. With the flag set,
    // the mark shows even for a count of 0.
    constexpr int32_t mostShown = 19;
    SetShown(SquadWarMessagesCounterGroup, counter > 0 || exclamation);
    ShowText(SquadWarCounterMessages, exclamation || counter > mostShown ? L10N::GetLocalizedL10NInfo("ds_exclamation")
                                                                         : std::to_string(counter));
}

void UIFormSquadButton::SetSquadButtonColor(bool gray) {
    UIExtentions::SetGrayScale(SquadButton.Get(), gray);
}

void UIFormSquadButton::ShowSquadWarButton() {
    SetShown(SquadWarButton, true);
}

void UIFormSquadButton::HideSquadWarButton() {
    SetShown(SquadWarButton, false);
}

void UIFormSquadButton::ShowHideSquadButton(bool show) {
    // Stores the new state and compares the old one in a single step, so a repeated call does not
    // start the animation again.
    if (std::exchange(_squadButtonIsShown, show) == show) return;
    // Takes effect at once, without waiting for the animation to end.
    ShowHideSquadButtonCanvasGroup->SetUsable(show);
    ShowHideController->Play(show ? "Show" : "Hide");
}

// Leaves the remembered state alone and sets just the look and whether the button can be used.
void UIFormSquadButton::SetupInstantlySquadButton(bool show) {
    ShowHideSquadButtonCanvasGroup->SetAlpha(show ? 1 : 0);
    ShowHideSquadButtonCanvasGroup->SetUsable(show);
}

void UIFormSquadButton::OnTimePassed(ZoText& text) {
    // The event is shared by all texts, so others that run out are passed over.
    if (&text == squadWarButtonTimeCounterText.Get()) ShowTimeOfWar(false);
}

// The time and the button's title take the same place in turn: one is shown when the other is not.
void UIFormSquadButton::ShowTimeOfWar(bool show) {
    SetShown(timeGroup, show);
    SetShown(SquadWarButtonText, !show);
}

void UIFormSquadButton::OnWarStateChanged(const CurrentSquadWarVisualStateChangedSignal& signal) {
    RefreshSquadWarButton(signal.VisualState);
}

void UIFormSquadButton::RefreshSquadWarButton(SquadWarVisualStates state) {
    const bool isActive = state == SquadWarVisualStates::Active;
    // The countdown belongs to preparation and to the war itself; in other states the title shows.
    const bool isShown = isActive || state == SquadWarVisualStates::Preparing;
    ShowTimeOfWar(isShown);
    if (SquadWarButton) SquadWarButton->SetStyle(!isShown ? defaultStyle : isActive ? warStyle : preparingStyle);
    // Leaves before the helper is used, which may not be set for None.
    if (!isShown) return;
    ShowText(squadWarButtonTimeDescriptionText,
             L10N::GetLocalizedL10NInfo(isActive ? "qvm_squad_war_to_end" : "qvm_squad_war_preparation"));
    // Both states count down to the next event: the end of the war when active, the end of
    // preparation otherwise.
    const int32_t next = _squadWarHelper->GetCurrentSquadWarNextEventAt();
    // The time goes inside a marker for the text to handle. Without a positive time the counter is
    // hidden.
    ShowText(squadWarButtonTimeCounterText, "#@" + std::to_string(next) + "##", next > 0);
}

} // namespace orvanta
