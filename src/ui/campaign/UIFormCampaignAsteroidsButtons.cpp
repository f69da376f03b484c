/*
 * Fills the campaign map's form: the fight button with its cost, the battle log, the star bonus
 * and the rest points. New stars wait in a counter, and the late frame step releases them one at a
 * time to the slider. Each arrival raises the shown progress, and the last pulse of a full set
 * fires the form's action. Rest points are redrawn when their own countdown text reports a change.
 * Times are compared in server seconds, except for the pace of the stars, which follows real time.
 */
#include "ui/campaign/UIFormCampaignAsteroidsButtons.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleButtonsConstants.h"
#include "config/texts/GuiButtons.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/SyncQueue.h"
#include "ui/campaign/CampaignStarsProgressSlider.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Form = UIFormCampaignAsteroidsButtons;
using Texts = GlobalConstants::FormBattleButtonsConstants;

static const Registered<Form> registered;
static const Registered<UIFormAsteroidsMapInVisit> registeredVisit;
static const Registered<UIFormRuzozCampaignAsteroidsButtons> registeredZerg;

UIFormCampaignAsteroidsButtons::UIFormCampaignAsteroidsButtons() = default;
UIFormCampaignAsteroidsButtons::~UIFormCampaignAsteroidsButtons() = default;

void UIFormCampaignAsteroidsButtons::OnEnable() {
    UIForm::OnEnable();
    HomeButton->SetText(GlobalConstants::GuiButtons::AsteroidsHome.Text());
    BattleLogButton->SetText(GlobalConstants::GuiButtons::AsteroidsBattlelog.Text());
    FightButton->SetText(Texts::BattleText.Text());
    HintText->SetText(GlobalConstants::DialogStrings::FightOtherPlayers.Text());
    GetBonusLabel->SetText(Texts::GetBonusLabelText.Text());
    GetBonusButton->SetText(Texts::GetBonusButtonText.Text());
    CostCounter->ResourceIconsSetupMapping = GlobalConstants::UIResourcesIconsSmall;
    // These events belong to the ZoText class, not to one text, so OnTimeText() hears of other
    // texts too and has to pick out its own.
    ZoText::TimeBecameInThePast.Add(this, &Form::OnTimeText);
    ZoText::UpdatedBySpriteTimeManagerEvent.Add(this, &Form::OnTimeText);
}

void UIFormCampaignAsteroidsButtons::OnDisable() {
    // The events outlive the form; a handler left behind would still be called while the form is
    // off.
    ZoText::TimeBecameInThePast.Remove(this, &Form::OnTimeText);
    ZoText::UpdatedBySpriteTimeManagerEvent.Remove(this, &Form::OnTimeText);
    UIForm::OnDisable();
}

// ---- Battles

void UIFormCampaignAsteroidsButtons::SetScanCost(const Ref<CostValueType>& cost, bool gray, bool lowBattery) {
    // The cost is set up even when the low battery icon hides the counter, so cost must not be
    // null in either case.
    SetupFightButton(cost, gray);
    SetShown(CostCounter, !lowBattery);
    SetShown(LowBatteryIcon, lowBattery);
}

void UIFormCampaignAsteroidsButtons::SetupFightButton(const Ref<CostValueType>& cost, bool gray) {
    UIExtentions::SetGrayScale(FightButton.Get(), gray);
    CostCounter->SetupCost(cost,
                           cost->Enough() ? FightButtonCostAvailableFontStyle : FightButtonCostUnavailableFontStyle,
                           /*iconFromRight=*/true, TextAnchor::MiddleCenter);
    CostCounter->SetGrayScale(gray);
}

void UIFormCampaignAsteroidsButtons::SetupUnderShieldAttack(int32_t cutTime) {
    // With nothing to cut the group is hidden and its old text stays, unseen until the next
    // positive value replaces it.
    SetShown(ShieldCutGroup, cutTime > 0);
    if (cutTime > 0)
        ShieldCutCounter->SetText(
            "-" + FormUtility::FormatSecondsTwoMaxNoZeros(cutTime, /*fullName=*/true, /*includeSeconds=*/true));
}

void UIFormCampaignAsteroidsButtons::SetNumberOfNewAttacks(int32_t number) {
    SetShown(NewAttacksGroup, number > 0);
    NewAttacksCounter->SetText(std::to_string(number));
}

void UIFormCampaignAsteroidsButtons::SetBattleLogButtonGray(bool gray) {
    UIExtentions::SetGrayScale(BattleLogButton.Get(), gray);
}

// ---- The star bonus

void UIFormCampaignAsteroidsButtons::SetBonusVisualState(GetBonusState state) {
    // Stores the new state and compares the old one in a single step. A repeated state returns
    // here, so it does not refresh the time of the next bonus either.
    if (std::exchange(_bonusVisualState, state) == state) return;
    const bool isOpen = state == GetBonusState::BonusProgress || state == GetBonusState::GetBonusButton;
    SetShown(StarsSlider, state == GetBonusState::BonusProgress);
    SetShown(GetBonusButton, state == GetBonusState::GetBonusButton);
    SetShown(GetBonusLabel, isOpen);
    // An open bonus uses 0 as the next time, which is never ahead, so the waiting text is hidden.
    // Otherwise, at server time 1000, a next bonus at 4600 is shown and one at 900 is not.
    const int32_t next = isOpen ? 0 : BuilderMapView::NextStarBonusAt();
    const bool isAhead = Holder::SyncQueue->ServerTimeSec() < next;
    SetShown(NextBonusTime, isAhead);
    if (isAhead) NextBonusTime->SetText(FormatOrAsIs(Texts::NextBonusAvailableTimeText, next));
}

void UIFormCampaignAsteroidsButtons::SetNewStars(int32_t count) {
    _newStars = count;
    // New stars need the slider, so they bring it up even if the bonus button was showing. A count
    // of 0 leaves the state as it is, and the slider stays for the last star in flight.
    if (count > 0) SetBonusVisualState(GetBonusState::BonusProgress);
}

void UIFormCampaignAsteroidsButtons::SetBonusProgressCounterValue(int32_t currentStarsCount, int32_t maxStarsCount) {
    StarsSlider->SetProgressCounterValue(currentStarsCount, maxStarsCount);
}

bool UIFormCampaignAsteroidsButtons::NeedToStartStarAnimation() const {
    // In the other states the stars stay in the counter and are not lost.
    return _newStars > 0 &&
           (_bonusVisualState == GetBonusState::BonusProgress || _bonusVisualState == GetBonusState::GetBonusButton);
}

void UIFormCampaignAsteroidsButtons::OnLateFrame() {
    if (!NeedToStartStarAnimation()) return;
    const float now = Time::Real();
    // The first time is set in the future, so the first star waits for the delay and the interval
    // together. With a delay of 1 and an interval of 0.5, seen first at 10, it starts after 11.5;
    // the next may follow 0.5 seconds after that start.
    if (!_lastStarStart) _lastStarStart = now + NewStarAnimationInitDelay;
    if (now <= *_lastStarStart + NewStarAnimationInteval) return;
    // The star leaves the counter before it starts, because a star that cannot fly reports its
    // arrival within the next call.
    SetNewStars(_newStars - 1);
    StarsSlider->StartFlightAnimation();
    _lastStarStart = now;
}

void UIFormCampaignAsteroidsButtons::BonusStarFlightAnimationCompleted() {
    // Keeps the progress between 0 and the total: 4 of 5 becomes 5, and one more star leaves it at
    // 5. The outer max wins if the total is below 0.
    CurrentStarsBonusProgress = std::max(std::min(CurrentStarsBonusProgress + 1, TotalStarsBonusProgress), 0);
    SetBonusProgressCounterValue(CurrentStarsBonusProgress, TotalStarsBonusProgress);
    MasterAudioHelper::Play2DSound("gui", "star");
}

void UIFormCampaignAsteroidsButtons::TargetInAnimationCompleted() {
    // Each pulse ends here, but only a full set fires the action: at 3 of 5 nothing happens.
    if (CurrentStarsBonusProgress == TotalStarsBonusProgress) InvokeUIAction(AllStarsAnimationsCompleted);
}

// ---- Rest points

void UIFormCampaignAsteroidsButtons::RefreshRestPoints() {
    SetShown(RestPointsGroup, Feature::RestPoints());
    if (!Feature::RestPoints()) return;
    const int32_t count = Holder::LibModel->GetRestPoints(), next = Holder::LibModel->GetNextRestPointsAt();
    const int32_t interval = ConfigConstants::rest_point_interval, most = ConfigConstants::max_rest_points;
    // The start of the current interval is not stored but counted back from its end: a next point
    // at 10000 with an interval of 3600 began at 6400.
    const int32_t now = Holder::SyncQueue->ServerTimeSec(), start = next - interval;
    // New levels bring some beyond that.
    RestPointsCount->SetText(count > most ? std::to_string(count) : Format("{0}/{1}", count, most));
    // There is no countdown at the limit or outside the current interval. Since start < now <
    // next, the interval is above 0 and the share below lies strictly between 0 and 1.
    const bool isCounting = count < most && start < now && now < next;
    SetShown(NextRestPointsGroup, isCounting);
    if (!isCounting) return;
    NextRestPointsText->SetText(FormatOrAsIs(Texts::NextRestPointsAtFormat, NextAtRestPontsCount, next));
    // With the interval from 6400 to 10000, the time 8200 gives 1800 / 3600, a bar half full.
    SetRestPointsProgressImageValue(static_cast<float>(now - start) / static_cast<float>(interval));
}

void UIFormCampaignAsteroidsButtons::SetRestPointsProgressImageValue(float value) {
    RestPointsProgress->SetFillAmount(value);
}

void UIFormCampaignAsteroidsButtons::OnTimeText(ZoText& text) {
    // Only the form's own countdown counts. RefreshRestPoints() sets that same text, which may
    // raise the event again, so the flag stops the call from nesting. The address is compared
    // first, so another text never sets the flag.
    if (&text != NextRestPointsText.Get() || std::exchange(_isRefreshing, true)) return;
    RefreshRestPoints();
    _isRefreshing = false;
}

} // namespace orvanta
