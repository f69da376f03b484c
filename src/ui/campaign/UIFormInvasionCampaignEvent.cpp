/*
 * Shows the progress of an invasion, plays what changed since the window was last closed, then
 * offers prizes. Refresh must come first: it loads the totals and sets the marks to the old ones.
 * Opening the form then starts a chain in which RevealWins lights the old wins, ShowChange plays
 * one new win or loss, and RevealPrizes shows the prize buttons and opens the first prize that is
 * due. Claiming goes out through ClaimEvent and comes back through AnimateReward, after which the
 * next due prize is looked for. The old totals are static, so they outlive a window.
 */
#include "ui/campaign/UIFormInvasionCampaignEvent.h"

#include "config/texts/AsteroidBubbleConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "ui/campaign/InvasionPrizeAnimationController.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormInvasionCampaignEvent;
using Invasion = InvasionCampaignHelper;

static const Registered<Form> registered;

// Grows the list with copies of its first widget, under the same parent, and never shortens it;
// spare widgets are switched off. With 3 widgets, a count of 5 adds two copies, and a later count
// of 2 leaves three inactive. The list needs at least one widget to copy from.
template <class Widget> static void ShowSoMany(std::vector<Handle<Widget>>& widgets, int32_t count) {
    while (std::ssize(widgets) < count)
        widgets.emplace_back(SceneObject::Instantiate(*widgets.front(), *widgets.front()->GetTransform().Parent()));
    for (int32_t i = 0; i < std::ssize(widgets); ++i) widgets[i]->GetSceneObject().SetActive(i < count);
}

// ---- The window

UIFormInvasionCampaignEvent::UIFormInvasionCampaignEvent() = default;
UIFormInvasionCampaignEvent::~UIFormInvasionCampaignEvent() = default;

void UIFormInvasionCampaignEvent::OnDisable() {
    _animation.Cancel();
    // Without a Refresh the totals are still 0, and storing them would wipe out what the last
    // window showed.
    if (!_campaignId.empty()) { // It may come back as it is: the pack of a prize only covers it.
        _previousWins = _wins;
        _previousLosses = _losses;
    }
    UIForm::OnDisable();
}

void UIFormInvasionCampaignEvent::Refresh(int32_t asteroid_id, std::string campaign_id, bool attack_grayscaled) {
    _campaignId = std::move(campaign_id);
    _missionsCount = Invasion::GetMaxMissionsCount(asteroid_id);
    _wins = Invasion::GetCurrentProgress(asteroid_id);
    _losses = Invasion::GetLossesCount(_campaignId);
    _prizes = Invasion::GetCheckpointRewardsForCampaign(_campaignId);
    _isActive = Invasion::InvasionIsActive(asteroid_id);
    // Starts from the old total so that the difference can be played: 3 before and 4 now shows 3
    // at first. If the old total is higher, as after a change of campaign, the smaller current one
    // is used and nothing is played. On the first opening (-1) there is nothing to compare with.
    _shownLosses = _previousLosses == -1 ? _losses : std::min(_previousLosses, _losses);
    // Needs _missionsCount and _isActive to be set already, as the progress text is built from
    // both.
    ShowWins(_previousWins == -1 ? _wins : std::min(_previousWins, _wins));
    SetShown(AttackButton, _isActive);
    SetShown(BuyButton, !_isActive);
    UIExtentions::SetGrayScale(AttackButton.Get(), attack_grayscaled);
    // With no rows yet, a squad member sees the search hint until the list is passed in by a later
    // call.
    UpdateSquadPanel({});
    ShowSoMany(LossMarks, Invasion::GetMaxLossesCount(_campaignId));
    for (int32_t i = 0; i < std::ssize(LossMarks); ++i) SetShown(LossMarks[i]->LostMark, i < _shownLosses);
    ShowSoMany(MissionMarks, _missionsCount);
    for (const auto& mark : MissionMarks) {
        mark->animator->Reset(); // It keeps its star for as long as this is open.
        // Prizes stay hidden here; RevealPrizes brings them in after the wins and the change.
        mark->Refresh(/*HasPrize=*/false, /*isEarned=*/false, {});
    }
}

void UIFormInvasionCampaignEvent::ShowWins(int32_t wins) {
    using Words = GlobalConstants::AsteroidBubbleConstants;
    _shownWins = wins;
    WinsCounter->SetText(std::to_string(wins));
    ProgressText->SetText(FormatOrAsIs(
        _isActive ? Words::InvasionCampaignProgress : Words::InvasionCampaignProgressComplete, wins, _missionsCount));
}

void UIFormInvasionCampaignEvent::UpdateSquadPanel(std::vector<Ref<IScrollItemData>> membersWithInvasion) {
    // Exactly one of the three parts below is visible. Rows that arrive for a player without a
    // squad are ignored.
    const bool isInSquad = StaticDependenciesHolder::LibModel->IsInSquad(),
               hasRows = isInSquad && !membersWithInvasion.empty();
    SetShown(NoSquadHelp, !isInSquad);
    SetShown(SearchSquadHint, isInSquad && !hasRows);
    SetShown(SquadList, hasRows);
    if (hasRows) SquadList->Refresh(std::move(membersWithInvasion));
}

void UIFormInvasionCampaignEvent::AfterFormOpened() {
    UIForm::AfterFormOpened();
    RevealWins(_animation.Restart()).Forget();
}

static Task<> Pause(float seconds, const CancellationToken& token) {
    // Unscaled time keeps the animations going at their own pace even if the game's time is slowed
    // or stopped.
    return Frame::Delay(seconds, TimeKind::Unscaled, token);
}

Task<> UIFormInvasionCampaignEvent::RevealWins(CancellationToken token) {
    // The limit keeps the index within the marks when there are more wins than missions. With 3
    // wins and a delay of 0.2 s the stars take 0.6 s, and the longer pause follows only if there
    // is a change to play.
    for (int32_t i = 0; i < std::min(_shownWins, _missionsCount); ++i) {
        MissionMarks[i]->Animate();
        co_await Pause(DelayBetweenMissionAnimations, token);
    }
    if (_shownWins != _wins || _shownLosses != _losses) co_await Pause(DelayForChangesAnimation, token);
    ShowChange();
}

template <class Widget> static Widget& MarkOf(const std::vector<Handle<Widget>>& marks, int32_t number) {
    // Turns a number counted from 1 into an index and holds it within the list: of 5 marks, 0
    // gives the first and 7 the last. The inner max comes before the conversion to size_t, where a
    // negative number would become huge and pick the last mark. The list must not be empty.
    return *marks[std::clamp<size_t>(std::max(number, 1), 1, marks.size()) - 1];
}

// Of a victory and a loss only the victory is played; the next opening shows both.
void UIFormInvasionCampaignEvent::ShowChange() {
    if (_shownWins != _wins) return MarkOf(MissionMarks, _wins).Pulse({this, &Form::OnWinShown});
    // Without a change the chain goes straight on to the prizes; otherwise it waits for the
    // callback of the animation.
    if (_shownLosses == _losses) return OnChangeShown();
    UIInvasionLoseWidget& mark = MarkOf(LossMarks, _losses);
    SetShown(mark.LostMark, true);
    mark.Show({this, &Form::OnChangeShown});
}

void UIFormInvasionCampaignEvent::OnWinShown() {
    ShowWins(_wins);
    OnChangeShown();
}

Task<> UIFormInvasionCampaignEvent::RevealPrizes(CancellationToken token) {
    co_await Pause(DelayBetweenMissionAnimations, token);
    for (int32_t i = 0; i < _missionsCount; ++i) {
        // Missions are counted from 1 in _prizes and from 0 in the marks. The search is repeated
        // for each mission because AnimateReward may replace _prizes during a pause, so nothing
        // found here may be used after the co_await.
        const auto found = _prizes.find(i + 1);
        const bool hasPrize = found != _prizes.end() && found->second.state != CHECKPOINT_CLAIMED_STATE;
        if (!hasPrize) continue;
        const Invasion::InvasionMissionData& prize = found->second;
        MissionMarks[i]->Refresh(hasPrize, /*isEarned=*/prize.state == CHECKPOINT_ENABLE_STATE, prize.reward);
        MissionMarks[i]->ShowButton();
        co_await Pause(DelayBetweenMissionAnimations, token);
    }
    co_await Pause(DelayForChangesAnimation, token);
    CheckRewards();
}

// ---- Prizes

void UIFormInvasionCampaignEvent::CheckRewards() {
    // Stops at the first due prize, since there is one popup for all of them. OnPaidPrizeHidden
    // calls this again for the next.
    for (const auto& [number, prize] : _prizes)
        if (prize.state == CHECKPOINT_ENABLE_STATE) return ShowPrize(number);
}

void UIFormInvasionCampaignEvent::OnPrize(Component* sender) {
    const Handle<UIInvasionMissionWidget> mark(FormUtility::FindParentObject<UIInvasionMissionWidget>(sender));
    // The third mark gives 3. A mark that is not in the list gives one more than their count,
    // which ShowPrize would refuse even if a prize had that number.
    const auto number = static_cast<int32_t>(std::ranges::find(MissionMarks, mark) - MissionMarks.begin()) + 1;
    if (_prizes.contains(number)) ShowPrize(number);
}

void UIFormInvasionCampaignEvent::ShowPrize(int32_t number) {
    if (number > std::ssize(MissionMarks)) return;
    // Stores the number for OnClaim, OnPopupTrigger and OnPaidPrizeHidden, which have no other way
    // to know which prize is open. The key must exist, as at() throws otherwise; both callers make
    // sure of it.
    const Invasion::InvasionMissionData& prize = _prizes.at(_openPrize = number);
    const UIInvasionMissionWidget& mark = *MissionMarks[number - 1];
    RewardWidget->Refresh(prize.reward);
    SetShown(PrizeCounterText, prize.reward.deduva > 0 && prize.state == CHECKPOINT_DISABLE_STATE);
    PrizeCounterText->SetText(
        L10N::Format(GlobalConstants::DialogStrings::PrizeDeduvaCounter.Text(), {std::to_string(prize.reward.deduva)}));
    // A prize not yet earned has a grey button, a due one a normal button, and a claimed one the
    // label in its place.
    SetShown(ClaimButton, prize.state != CHECKPOINT_CLAIMED_STATE);
    SetShown(AlreadyClaimed, prize.state == CHECKPOINT_CLAIMED_STATE);
    UIExtentions::SetGrayScale(ClaimButton.Get(), prize.state == CHECKPOINT_DISABLE_STATE);
    PrizePanel->SetPosition(mark.popupPosition->Position());
    SetShown(mark.PrizeButton, false);
    PrizePopup->Show();
}

void UIFormInvasionCampaignEvent::OnPopupTrigger() {
    // The handle is copied into the callback, so the right button returns even if _openPrize has
    // changed by the time the popup is hidden.
    PrizePopup->Hide([mark = MarkOf(MissionMarks, _openPrize).PrizeButton] { SetShown(mark, true); });
}

void UIFormInvasionCampaignEvent::OnClaim() {
    const auto prize = _prizes.find(_openPrize);
    // Checked again because the button is also shown, in grey, for a prize that is not yet due.
    if (prize != _prizes.end() && prize->second.state == CHECKPOINT_ENABLE_STATE)
        InvokeUIAction(ClaimEvent, New<UIEventArgsWithObj>(prize->second.code));
}

void UIFormInvasionCampaignEvent::AnimateReward() {
    // Call this once the model has recorded the claim. The prizes are read anew so that the paid
    // one no longer counts as due; with the old state CheckRewards would offer it again.
    _prizes = Invasion::GetCheckpointRewardsForCampaign(_campaignId);
    SetShown(ClaimButton, false);
    RewardWidget->AnimateReward({this, &Form::OnRewardPaid});
}

void UIFormInvasionCampaignEvent::OnRewardPaid() {
    PrizePopup->Hide({this, &Form::OnPaidPrizeHidden});
}

void UIFormInvasionCampaignEvent::OnPaidPrizeHidden() {
    const auto prize = _prizes.find(_openPrize);
    const int32_t pack = prize == _prizes.end() ? 0 : prize->second.reward.container;
    // A prize without a pack leads on to the next due one. With a pack the chain ends here, and
    // the receiver of RewardAnimated takes over.
    if (pack < 1) return CheckRewards();
    InvokeUIAction(RewardAnimated, New<UIEventArgsWithObj>(pack));
}

void UIFormInvasionCampaignEvent::OnInfo() {
    // Makes one row for each prize before the loop, which relies on that when it indexes the rows
    // without a check.
    ShowSoMany(HelpRows, static_cast<int32_t>(_prizes.size()));
    size_t row = 0;
    for (const auto& [number, prize] : _prizes) HelpRows[row++]->Refresh(number, prize);
    InfoPopup->Show();
}

void UIFormInvasionCampaignEvent::OnInfoPopupTrigger() {
    InfoPopup->Hide({});
}

bool UIFormInvasionCampaignEvent::HidePopup() {
    // Both flags are read before either popup is told to hide, so the result tells whether one was
    // open at the time of the call.
    const bool hasPrize = PrizePopup->GetSceneObject().ActiveSelf(), hasInfo = InfoPopup->GetSceneObject().ActiveSelf();
    if (hasPrize) OnPopupTrigger();
    if (hasInfo) OnInfoPopupTrigger();
    return hasPrize || hasInfo;
}

} // namespace orvanta
