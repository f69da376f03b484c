/*
 * Fills and places the buttons of the main screen: their captions, counters, pulses and positions.
 * A caption is looked up anew whenever its button is enabled, after the base class has done its
 * part. Counts mostly come in through the Enable and Update methods, and the buttons for tasks,
 * earning and messages compare a new count with the last one to decide whether to pulse.
 * PulsingHudButton holds the shared steps to start, stop and press. The recommendation button also
 * fires a signal when it appears, disappears or moves.
 */
#include "ui/hud/HudButtons.h"

#include "app/signals/ScreenSignals.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/replay/TvHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormShopButton> shop;
static const Registered<UIFormSettingsButton> settings;
static const Registered<UIFormRanksButton> ranks;
static const Registered<UIFormTVButton> tv;
static const Registered<UIFormCancelButton> cancel;
static const Registered<UIFormIgaWorksButton> igaWorks;
static const Registered<UIFormTStoreButton> tStore;
static const Registered<UIFormGoToFullScreenButton> fullScreenToggle;
static const Registered<UIFormOrvantaPassButton> pass;
static const Registered<UIFormBatteryLevel> battery;
static const Registered<UIFormRuzozResources> zergResources;
static const Registered<PulsingHudButton> pulsing;
static const Registered<UIFormTasksButton> tasks;
static const Registered<UIFormEarnDeduvasButton> earn;
static const Registered<UIFormInboxButton> inbox;
static const Registered<UIFormRecommendAchButton> tutorials;

static std::string TextOf(std::string_view key) {
    return L10N::GetLocalizedL10NInfo(key);
}

void UIFormShopButton::OnEnable() {
    UIForm::OnEnable();
    ButtonText->SetText(TextOf("qvm_build"));
}

void UIFormShopButton::SetNumberOfAvailableShopBuildings(int32_t count) {
    // A count of 0 hides the whole group, so the "0" written below is not seen.
    SetShown(CounterNewItemsGroup, count > 0);
    CounterNewItems->SetText(std::to_string(count));
}

void UIFormSettingsButton::OnEnable() {
    UIForm::OnEnable();
    ButtonText->SetText(TextOf("qvm_settings"));
}

void UIFormRanksButton::OnEnable() {
    UIForm::OnEnable();
    ButtonText->SetText(TextOf("qvm_chart"));
}

void UIFormTVButton::OnEnable() {
    UIForm::OnEnable();
    buttonText->SetText(TextOf("ftv_title"));
}

void UIFormTVButton::UpdateReplaysCounter() {
    const int32_t count = Holder::TVHelper->NewAttacksCount();
    SetShown(counterGroup, count > 0);
    // Up to 20 the number itself is written; 21 already reads "!".
    newCounter->SetText(count > 20 ? "!" : std::to_string(count));
}

void UIFormCancelButton::OnEnable() {
    UIForm::OnEnable();
    Button->SetText(TextOf("ds_cancel"));
}

void UIFormCancelButton::ShowHide(bool show) {
    SetShown(Button, show);
}

void UIFormIgaWorksButton::OnEnable() {
    UIForm::OnEnable();
    freeText->SetText(TextOf("kls_free_text"));
}

void UIFormTStoreButton::OnEnable() {
    UIForm::OnEnable();
    TStoreButtonText->SetText(TextOf("fsc_tstore_button_text"));
}

void UIFormGoToFullScreenButton::OnStart() {
    UIForm::OnStart();
    // Index 0 makes the button the first of its parent's children.
    GetTransform().SetSiblingIndex(0);
}

void UIFormGoToFullScreenButton::UpdateForm(bool fullScreen) {
    SetShown(FullScreenOnImage, fullScreen);
    SetShown(FullScreenOffImage, !fullScreen);
    // The place is chosen only in this call, so completing the tutorial moves the button at the
    // next UpdateForm and not before.
    rectTransform().SetAnchoredPosition(Holder::LibModel->TutorialCompleted() ? TutorialCompletedPosition
                                                                              : TutorialIncompletedPosition);
}

Vector3 UIFormOrvantaPassButton::GetStarsReceivedEffectTargetPosition() const {
    // Without a target the effect is sent to the zero vector.
    return effectStarsReceivedTarget ? effectStarsReceivedTarget->Position() : Vector3{};
}

// ---- Buttons that pulse

void PulsingHudButton::OnDisable() {
    UIForm::OnDisable();
    // Disabling ends the pulse, so a button enabled again needs a new start to pulse.
    StopPulse();
}

void PulsingHudButton::StartPulse() {
    // Before the tutorial is completed a request to pulse is dropped, not put off until later.
    if (Holder::LibModel->TutorialCompleted()) Pulse->StartAnimation();
}

void PulsingHudButton::StopPulse() {
    // The check lets OnDisable and Press run on a button that has no Pulse set.
    if (Pulse) Pulse->StopAnimation();
}

void PulsingHudButton::Press(const UIAction<>& action) {
    // The pulse stops before the action runs, so one that the action itself starts is not cut off.
    StopPulse();
    InvokeUIAction(action);
}

void UIFormTasksButton::OnEnable() {
    UIForm::OnEnable();
    ButtonText->SetText(TextOf("qvm_goals"));
}

void UIFormTasksButton::EnableAchievementsCounter(int32_t counter) {
    // This must come before the new count is stored, as it compares with the last one. Going from
    // 2 to 3 asks for a pulse, and so does 3 to 2; a second 3 or a fall to 0 does not.
    SetPulsing(counter >= 1 && counter != achievementsCounter);
    achievementsCounter = counter;
    SetShown(AchievementsCounterGroup, true);
    CounterAchievements->SetText(std::to_string(counter));
}

void UIFormTasksButton::DisableAchievementsCounter() {
    // Forgetting the count lets the same number pulse again once the counter is enabled anew.
    achievementsCounter = 0;
    StopPulse();
    SetShown(AchievementsCounterGroup, false);
}

void UIFormEarnDeduvasButton::OnEnable() {
    UIForm::OnEnable();
    ButtonText->SetText(TextOf("qvm_earn"));
}

void UIFormEarnDeduvasButton::EnableAchievementsCounter(int32_t counter) {
    const bool video = Holder::LibModel->VideoAdsQuestIsAvailable();
    // While a video is available, even an unchanged count asks for a pulse, but a count of 0 still
    // does not.
    SetPulsing(counter >= 1 && (counter != achievementsCounter || video));
    achievementsCounter = counter;
    CounterAchievements->SetText(std::to_string(counter));
    ControlCounterOrRubyIconActivity(video);
}

// One of the two is shown at a time: the ruby takes the counter's place while a video is
// available. The number is still updated in the hidden group.
void UIFormEarnDeduvasButton::ControlCounterOrRubyIconActivity(bool video) {
    SetShown(AchievementsCounterGroup, !video);
    SetShown(IconRuby, video);
}

void UIFormEarnDeduvasButton::DisableAchievementsCounter() {
    achievementsCounter = 0;
    StopPulse();
    SetShown(AchievementsCounterGroup, false);
    SetShown(IconRuby, false);
}

void UIFormInboxButton::OnEnable() {
    UIForm::OnEnable();
    ButtonText->SetText(TextOf("qvm_inbox_new"));
    // A space, hyphen, full stop, comma, apostrophe or line break in the qvm_inbox text counts as
    // more than one word and picks the other height.
    const bool isOneWord = TextOf("qvm_inbox").find_first_of(" -.,'\n") == std::string::npos;
    ButtonText->Rectangle().SetSize(Axis::Vertical, float(isOneWord ? OneWordTextHeight : MoreOneWordTextHeight));
}

void UIFormInboxButton::UpdateMessagesCounter(int32_t counter) {
    // The comparison needs the last count, so it comes before the store below, where a negative
    // count is kept as 0.
    SetPulsing(counter >= 1 && counter != messagesCounter);
    messagesCounter = std::max(counter, 0);
    SetShown(MessagesCounterGroup, counter >= 1);
    // At the limit itself the number is still written; one more turns it into the ds_exclamation
    // text.
    CounterMessages->SetText(counter > GlobalConstants::InboxButtonCounterMaxDisplayValueRestriction
                                 ? TextOf("ds_exclamation")
                                 : std::to_string(counter));
}

void UIFormInboxButton::PlaceAccordingToOrvantaPassButton() {
    // Only the height changes; x is read back and kept.
    rectTransform().SetAnchoredPosition({rectTransform().AnchoredPosition().x, yPositionUp});
}

void UIFormRecommendAchButton::OnEnable() {
    UIForm::OnEnable();
    // Here the pulse starts at each activation, with no counter to compare.
    StartPulse();
    ButtonText->SetText(TextOf("qvm_incoming"));
    _signalBus->Fire(FormRecommendAchButtonStateChangedSignal{.Shown = true});
}

void UIFormRecommendAchButton::OnDisable() {
    // The parent's version is called rather than that of UIForm, because it also stops the pulse
    // that OnEnable started.
    PulsingHudButton::OnDisable();
    _signalBus->Fire(FormRecommendAchButtonStateChangedSignal{.Shown = false});
}

void UIFormRecommendAchButton::UpdatePosition(const Vector2& offset) {
    const Vector2 before = rectTransform().AnchoredPosition();
    // The position found at the first call is kept as the base, so offsets replace each other
    // instead of adding up: from (10, 50) an offset of (0, 20) gives (10, 70), however often it is
    // passed.
    if (!_defaultPosition) _defaultPosition = before;
    const Vector2 after = *_defaultPosition + offset;
    rectTransform().SetAnchoredPosition(after);
    const auto differ = [](float a, float b) { return std::abs(a - b) > 0.001f; };
    // A change in x is told only while the button is active, a change in y at any time.
    // Differences of up to 0.001 count as no move, so a repeated offset fires nothing.
    if ((differ(before.x, after.x) && IsActiveAndEnabled()) || differ(before.y, after.y))
        _signalBus->Fire(FormRecommendAchButtonStateChangedSignal{.Shown = true});
}

Vector2 UIFormRecommendAchButton::GetHorizontalOffsetPlusFormWidth() const {
    // A margin of 10 is added to the width, so a SizeDelta of 120 gives an offset of 130 in x and
    // none in y.
    return {rectTransform().SizeDelta().x + 10, 0};
}

} // namespace orvanta
