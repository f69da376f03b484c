#include "ui/results/BattleResultAnimationViews.h"

#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sync/records/MatchMakingDebug.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "visuals/animation/OneTimeAnimation.h"

namespace orvanta {

static const Registered<BattleResultAnimationView> registered;
static const Registered<VictoryBattleResultAnimationView> victory;
static const Registered<DefeatBattleResultAnimationView> defeat;

// These are seconds.
constexpr float TitleTime = 0.4f, StarTime = 0.25f, CountingTime = 1, RewardInterval = 0.2f, SeparateScreenDelay = 0.5f;

void BattleResultAnimationView::OnCreate() {
    okButton->OnClick.Add(this, &BattleResultAnimationView::OnOkButtonClickHandler);
    x2Btn->OnClick.Add(this, &BattleResultAnimationView::OnX2ButtonPressed);
    reinforceLossBtn->OnClick.Add(this, &BattleResultAnimationView::OnReinforceLoosesPressed);
    ValueViewBase::OnCreate();
}

void BattleResultAnimationView::OnRemoved() {
    _run.Cancel();
    ValueViewBase::OnRemoved();
}

void BattleResultAnimationView::OnValueChanged(const Ref<Params>& params) {
    const CancellationToken token = _run.Restart({DestroyToken()});
    _params = HasViewModel() ? params : nullptr;
    if (!_params) return;
    _additionalRewardsScreenIsShowed = _restPointIsUsed = false;
    HideRestPointButtons();
    for (const auto& part : {lossesWidget, shareAndOkRoot, restoredLabel}) SetShown(part, false);
    for (const auto& part : {resultScreen, lostUnitsRoot}) SetShown(part, true);
    SetShown(separateScreen, false);
    SetShown(oneStar, params->IsOneStarBattle);
    SetShown(fiveStars, !params->IsOneStarBattle);
    (params->IsOneStarBattle ? oneStarAnimator : starsAnimator)->ReInit();
    PlayAnimation(params, token).Forget();
}

Wait BattleResultAnimationView::Pause(float seconds, const CancellationToken& token) {
    return Frame::Delay(seconds, TimeKind::Unscaled, token);
}

Task<> BattleResultAnimationView::PlayAnimation(Ref<Params> params, CancellationToken token) {
    co_await Pause(TitleTime, token);
    co_await PlayGains(params, token);
    co_await Pause(showLossesDelay, token);
    SetShown(lossesWidget, true);
    const bool offersReturn = params->HasLosses && params->ReturnLostUnits;
    if (params->HasLosses) co_await Pause(showLosesAnimationDuration, token);
    SetShown(reinforceLossBtn, offersReturn && !_restPointIsUsed);
    co_await Pause(offersReturn ? showOkDelayReturnUnits : showOkDelay, token);
    SetShown(shareAndOkRoot, true);
    co_await Pause(1, token);
    if (oneTimeAnimationsController) oneTimeAnimationsController->SetPlayed();
}

Task<> VictoryBattleResultAnimationView::PlayGains(Ref<Params> params, CancellationToken token) {
    const int32_t stars = params->IsOneStarBattle ? 1 : params->StarsCount;
    (params->IsOneStarBattle ? oneStarAnimator : starsAnimator)->UpdateObjects(stars);
    co_await Pause(StarTime * stars, token);
    params->UpdateMainRewardCountersAction();
    co_await Pause(CountingTime, token);
    if (params->ResourcesX2 && params->RewardsPreview.empty()) co_await Pause(X2NoPreviewDelay, token);
    SetShown(x2Btn, params->ResourcesX2);
    co_await Reveal(params->RewardsPreview, params->ResourcesX2 ? 0.1f : 0.05f, token);
}

Task<> BattleResultAnimationView::Reveal(std::vector<Ref<BattleResultRewardItem>> items, float startDelay,
                                         CancellationToken token) {
    for (const Ref<BattleResultRewardItem>& item : items) {
        co_await Pause(std::exchange(startDelay, RewardInterval), token);
        item->SetRootActive(true);
    }
}

void BattleResultAnimationView::HideRestPointButtons() {
    SetShown(x2Btn, false);
    SetShown(reinforceLossBtn, false);
}

void BattleResultAnimationView::OnOkButtonClickHandler() {
    const Ref<Params> params = _params;
    if (!params) return;
    const Ref<UIDeckResourcesModernViewModel>& rewards = params->SeparateScreenDeckViewModel;
    if (!rewards || std::exchange(_additionalRewardsScreenIsShowed, true)) return params->OnPressOkAction();
    SetShown(resultScreen, false);
    SetShown(separateScreen, true);
    separateScreen->Refresh(rewards);
    Reveal(rewards->Model.Items, SeparateScreenDelay, _run.Restart({DestroyToken()})).Forget();
}

void BattleResultAnimationView::OnReinforceLoosesPressed() {
    if (!_params) return;
    _restPointIsUsed = true;
    HideRestPointButtons();
    SetShown(lostUnitsRoot, false);
    SetShown(restoredLabel, true);
    _params->OnPressRestoreLossesAction();
}

void BattleResultAnimationView::OnX2ButtonPressed() {
    if (!_params) return;
    _restPointIsUsed = true;
    HideRestPointButtons();
    _params->OnPressX2Action();
}

} // namespace orvanta
