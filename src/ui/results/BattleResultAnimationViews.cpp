/*
 * Plays the result of a battle as a chain of coroutines. A new record restarts the run slot,
 * resets the widgets and starts the view's PlayAnimation, which waits for flags set by the
 * animators' clips and then shows the losses and the buttons. Victory puts stars, main rewards and
 * extra rewards before the losses, while defeat goes to them right after its start clip. Restoring
 * losses and doubling resources share one use of a rest point, so pressing either withdraws both.
 * The token from the slot goes into each wait, which lets a newer record or a removal end the old
 * run.
 */
#include "ui/results/BattleResultAnimationViews.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/army/UIReinforceItemWidget.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "visuals/animation/OneTimeAnimation.h"

namespace orvanta {

static const Registered<BattleResultAnimationView> registered;
static const Registered<VictoryBattleResultAnimationView> victory;
static const Registered<DefeatBattleResultAnimationView> defeat;

void BattleResultAnimationView::OnCreate() {
    // The handlers are on and the buttons hidden before the base class's OnCreate runs, so
    // whatever it starts finds the screen ready.
    SubscribeToEvents();
    ShowRestPointButtons(false);
    SetShown(shareAndOkRoot, false);
    ValueViewBase::OnCreate();
}

void BattleResultAnimationView::OnRemoved() {
    // The run is cancelled first, so that it does not go on to touch widgets during removal.
    _cts.Cancel();
    ValueViewBase::OnRemoved();
    UnsubscribeFromEvents();
}

void BattleResultAnimationView::SubscribeToEvents() {
    okButton->OnClick.Add(this, &BattleResultAnimationView::OnOkButtonClickHandler);
    reinforceLossBtn->OnClick.Add(this, &BattleResultAnimationView::OnReinforceLoosesPressed);
    for (const Handle<ZO_Btn>& button : {shareAndroidBtn, shareIosdBtn, shareDesctopdBtn})
        button->OnClick.Add(this, &BattleResultAnimationView::OnShareButtonPressed);
}

void BattleResultAnimationView::UnsubscribeFromEvents() {
    // On removal a button may already be gone, so each handle is tested, unlike in
    // SubscribeToEvents.
    if (okButton) okButton->OnClick.Remove(this, &BattleResultAnimationView::OnOkButtonClickHandler);
    if (reinforceLossBtn) reinforceLossBtn->OnClick.Remove(this, &BattleResultAnimationView::OnReinforceLoosesPressed);
    for (const Handle<ZO_Btn>& button : {shareAndroidBtn, shareIosdBtn, shareDesctopdBtn})
        if (button) button->OnClick.Remove(this, &BattleResultAnimationView::OnShareButtonPressed);
}

void BattleResultAnimationView::OnValueChanged(const Ref<Params>& params) {
    // The slot is restarted before the test for null, so a cleared value renews it too, although
    // no new show follows.
    const CancellationToken token = _cts.Restart({DestroyToken()});
    _animatoinParams = HasViewModel() ? params : nullptr;
    if (!_animatoinParams) return;
    // The use of a rest point counts for one record; a new one may offer it again.
    _restPointIsUsed = false;
    ShowRestPointButtons(false);
    SetShown(lossesWidget, false);
    SetShown(shareAndOkRoot, false);
    lossesScreenAnimator->Reset();
    // Nobody awaits the show. It ends by itself or through the token.
    PlayAnimation(params, token).Forget();
}

Wait BattleResultAnimationView::Pause(float seconds, const CancellationToken& token) {
    // Unscaled time keeps the show at its own pace when game time is slowed or stopped.
    return Frame::Delay(seconds, TimeKind::Unscaled, token);
}

// Puts the screen back into "Init" before the trigger is set, so a second show starts from there
// and not from where the last one ended.
void BattleResultAnimationView::Begin(Animator& screen, std::string_view trigger) {
    screen.Reset();
    screen.Evaluate(0);
    screen.Play("Init");
    screen.SetTrigger(trigger);
}

Task<> BattleResultAnimationView::ShowLosses(Ref<Params> params, CancellationToken token) {
    co_await Pause(showLossesDelay, token);
    SetShown(lossesWidget, true);
    // Without lost units the widget still appears, but its animation and the reinforce button are
    // left out.
    if (!params->HasLostUnits) co_return;
    lossesScreenAnimator->SetTrigger("ShowLosses");
    co_await Pause(showLosesAnimationDuration, token);
    // The button comes after the animation's time has passed because its place is measured from
    // where the units then stand.
    SetupReinforceButton();
}

Task<> BattleResultAnimationView::ShowButtons(float delay, CancellationToken token) {
    co_await Pause(delay, token);
    SetShown(shareAndOkRoot, true);
    co_await Pause(1, token);
    // This comes a second after the buttons appear, so a show that is cancelled before then does
    // not count as played.
    if (oneTimeAnimationsController) oneTimeAnimationsController->SetPlayed();
}

// It stands to the left of the losses, as far as there is room.
void BattleResultAnimationView::SetupReinforceButton() {
    // The player may have pressed the double button while the losses were still coming in; the
    // rest point is then spent and this offer must not appear.
    if (!_animatoinParams->ReturnLostUnits || _restPointIsUsed) return;
    RectTransform& button = *reinforceLossBtnTransform;
    std::optional<float> first;
    for (const auto* unit : lostUnitsRoot->GetComponentsBelow<UIReinforceItemWidgetModern>(Search::ActiveOnly)) {
        // Unit positions are turned into the space of the button's parent, the same space its x is
        // set in, and the smallest x is kept.
        const float place = button.Parent()->ToLocalPoint(unit->GetTransform().Position()).x;
        first = std::min(first.value_or(place), place);
    }
    const float halfWidth = button.LocalRect().width / 2;
    // The larger value wins, so reinforceLossBtnPosMaxX is the furthest left the button can go.
    // With a width of 200, no offset and the limit at -386, a first unit at -200 gives -300, while
    // one at -350 would give -450 and is held at -386. With no active unit the limit itself is
    // used.
    const float x = first ? std::max(*first - halfWidth - reinforceLossBtnOffset, reinforceLossBtnPosMaxX)
                          : reinforceLossBtnPosMaxX;
    button.SetAnchoredPosition({x, button.AnchoredPosition().y});
    SetShown(reinforceLossBtn, true);
}

void BattleResultAnimationView::ReinforceLostUnitsAnimation() {
    lossesScreenAnimator->SetTrigger("Restore");
    for (Animator* unit : lostUnitsRoot->GetComponentsBelow<Animator>(Search::ActiveOnly)) unit->SetTrigger("DO");
}

void BattleResultAnimationView::ShowRestPointButtons(bool show) {
    SetShown(reinforceLossBtn, show);
}

void BattleResultAnimationView::OnReinforceLoosesPressed() {
    if (!_animatoinParams) return;
    // The flag is set and the buttons are hidden before the callback, so the offer is already
    // closed when the owner acts on it.
    _restPointIsUsed = true;
    ShowRestPointButtons(false);
    ReinforceLostUnitsAnimation();
    _animatoinParams->OnPressRestoreLossesAction();
}

void BattleResultAnimationView::OnShareButtonPressed() {
    if (_animatoinParams) _animatoinParams->OnPressShareAction();
}

void BattleResultAnimationView::OnOkButtonClickHandler() {
    // The local Ref keeps the record alive through the callback, even if that call replaces or
    // clears the field.
    if (const Ref<Params> params = _animatoinParams) params->OnPressOkAction();
}

// ---- Victory

VictoryBattleResultAnimationView::VictoryBattleResultAnimationView() {
    // A victory waits longer than the base values of 0.1, 0.3 and 0.3 seconds.
    showLossesDelay = 0.57f;
    showOkDelay = 0.67f;
    showOkDelayReturnUnits = 0.87f;
}

void VictoryBattleResultAnimationView::OnCreate() {
    x2Btn->OnClick.Add(this, &VictoryBattleResultAnimationView::OnX2ButtonPressed);
    BattleResultAnimationView::OnCreate();
}

void VictoryBattleResultAnimationView::OnRemoved() {
    // The sequence is not tied to the run slot's token, so it has to be stopped separately.
    StopSeparateScreenRewardItemsSequence();
    if (x2Btn) x2Btn->OnClick.Remove(this, &VictoryBattleResultAnimationView::OnX2ButtonPressed);
    BattleResultAnimationView::OnRemoved();
}

void VictoryBattleResultAnimationView::PlayStarSound() {
    if (Playing() && Playing()->StarsCount < 1) return; // A won defence shows none.
    MasterAudioHelper::Play2DSound("gui", "star");
}

// A battle for a single star has its own trigger, whatever the count. Otherwise 3 stars take
// byStars[2], "Start3Stars", and a count outside 1 to 4 takes "Start5Stars". The views point to
// literals, so they stay valid after the return.
static std::string_view StartOf(const VictoryBattleResultAnimationView::Params& params) {
    constexpr std::string_view byStars[] = {"Start1Stars", "Start2Stars", "Start3Stars", "Start4Stars"};
    if (params.IsOneStarBattle) return "StartSingleStar";
    return params.StarsCount >= 1 && params.StarsCount <= 4 ? byStars[params.StarsCount - 1] : "Start5Stars";
}

Task<> VictoryBattleResultAnimationView::PlayAnimation(Ref<BattleResultAnimationParams>, CancellationToken token) {
    // The parameter has the base type, so the full record is taken from Playing(). It is the same
    // object, as OnValueChanged sets the field before it calls this.
    const Ref<Params> params = Playing();
    _additionalRewardsScreenIsShowed = false;
    // The flags must be cleared before the clips start; left over from an earlier show, they would
    // let the waits below pass at once.
    _onStartAnimationCompleted = _onStartWingsAnimationCompleted = _onMoveLeftAnimationCompleted = false;
    Begin(*victoryScreenAnimator, StartOf(*params));
    co_await Frame::Until([this] { return _onStartWingsAnimationCompleted; }, token);
    params->UpdateMainRewardCountersAction();
    co_await Pause(mainRewardCountAnimationDuration, token);
    // The start clip may well end during the pause before this. Its flag stays set, so the wait
    // then passes without delay.
    co_await Frame::Until([this] { return _onStartAnimationCompleted; }, token);
    co_await ShowRewards(params, token);
    co_await ShowLosses(params, token);
    // The longer delay applies only when a reinforce button can have appeared: there must be
    // losses and an offer to return them.
    co_await ShowButtons(params->HasLostUnits && params->ReturnLostUnits ? showOkDelayReturnUnits : showOkDelay, token);
}

Task<> VictoryBattleResultAnimationView::ShowRewards(Ref<Params> params, CancellationToken token) {
    const size_t count = params->RewardsPreview.size();
    const bool hasPreview = params->RewardsDisplayModes == RewardsDisplayModes::Preview && count > 0;
    if (hasPreview) {
        constexpr std::string_view room[] = {"SR1-2", "SR3-4", "SR5-6", "SR7-8"};
        // The trigger goes by pairs: 1 or 2 rewards give index 0, 3 or 4 give 1, and 8 give (8 -
        // 1) / 2 = 3. Nine would give 4 and is held at 3. The test for count > 0 above keeps count
        // - 1 from wrapping round.
        victoryScreenAnimator->SetTrigger(room[std::min<size_t>((count - 1) / 2, 3)]);
        co_await Frame::Until([this] { return _onMoveLeftAnimationCompleted; }, token);
    } else if (params->ResourcesX2) {
        co_await Pause(X2NoPreviewDelay, token);
    }
    // The button waits until the screen has moved aside or the short pause is over, and it comes
    // before the preview items.
    SetShown(x2Btn, params->ResourcesX2);
    if (hasPreview) co_await PlayPreviewRewards(params, token);
}

Task<> VictoryBattleResultAnimationView::PlayPreviewRewards(Ref<Params> params, CancellationToken token) {
    float delay = params->ResourcesX2 ? previewItemsDelayWithResourcesX2 : previewItemsDelay;
    for (const Ref<BattleResultRewardItem>& item : params->RewardsPreview) {
        // The exchange uses the first delay once and showPreviewRewardsItemDelay from then on.
        // With the default values and no doubling, three items appear 0.05, 0.25 and 0.45 seconds
        // after the start.
        co_await Pause(std::exchange(delay, showPreviewRewardsItemDelay), token);
        item->SetRootActive(true);
    }
}

void VictoryBattleResultAnimationView::ShowSeparateScreenRewardItems(
    const std::vector<Ref<BattleResultRewardItem>>& items, float interval, float startDelay) {
    // The first wait is startDelay and the later ones are interval: with 0.5 and 0.2 the items
    // appear at 0.5, 0.7 and 0.9 seconds. Each step holds its own Ref, so the item lives until its
    // turn.
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    for (const Ref<BattleResultRewardItem>& item : items)
        sequence->Wait(std::exchange(startDelay, interval)).Call([item] { item->SetRootActive(true); });
    _sequenceSeparateScreenRewards.Run(sequence, *this);
}

// The base class's calls land here too, so one press on either button hides both.
void VictoryBattleResultAnimationView::ShowRestPointButtons(bool show) {
    BattleResultAnimationView::ShowRestPointButtons(show);
    SetShown(x2Btn, show);
}

// The rewards that did not fit get a screen of their own before the player leaves.
void VictoryBattleResultAnimationView::OnOkButtonClickHandler() {
    const Ref<Params> params = Playing();
    if (!params) return;
    // The exchange is reached only in SeparateScreen mode. The first press finds false, sets the
    // flag and goes on to the extra screen; the second finds true and leaves. In the other modes
    // the first press leaves.
    if (params->RewardsDisplayModes != RewardsDisplayModes::SeparateScreen ||
        std::exchange(_additionalRewardsScreenIsShowed, true))
        return params->OnPressOkAction();
    victoryScreenAnimator->Play("ShowSpecialResourcesScreen");
    // This mode needs SeparateScreenDeckViewModel to be set, as both the screen and the items come
    // from it.
    separateScreen->Refresh(params->SeparateScreenDeckViewModel);
    ShowSeparateScreenRewardItems(params->SeparateScreenDeckViewModel->Model.Items, showSeparateScreenRewardsItemDelay,
                                  showSeparateScreenRewardsStartDelay);
}

void VictoryBattleResultAnimationView::OnX2ButtonPressed() {
    if (!Playing()) return;
    // ShowLosses may still be waiting at this point; the flag tells SetupReinforceButton not to
    // offer the rest point again.
    _restPointIsUsed = true;
    ShowRestPointButtons(false);
    Playing()->OnPressX2Action();
}

// ---- Defeat

Task<> DefeatBattleResultAnimationView::PlayDefeatAnimation(Ref<Params> params, CancellationToken token) {
    // It is cleared before the clip starts, or the wait would end on the flag of an earlier show.
    _startAnimationCompleted = false;
    Begin(*defeatScreenAnimator, params->IsOneStarBattle ? "StartSingleStar" : "Start");
    co_await Frame::Until([this] { return _startAnimationCompleted; }, token);
    co_await ShowLosses(params, token);
    // The defeat view keeps the base class's delays, which both start at 0.3 seconds.
    co_await ShowButtons(params->ReturnLostUnits ? showOkDelayReturnUnits : showOkDelay, token);
}

} // namespace orvanta
