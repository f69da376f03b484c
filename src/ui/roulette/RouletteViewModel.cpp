/*
 * Feeds the window of a roulette from its model and passes commands on to the view of the wheel.
 * UpdateStaticData fills the properties and gives the view its rewards together with a callback;
 * the first refresh stores the view in _rouletteView and raises OnRouletteInitializedEvent. Until
 * then ShowRoulette and StartSpin return false. The order of Model->Rewards is the order of the
 * slots, which links the key of a reward to a slot number.
 */
#include "ui/roulette/RouletteViewModel.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "features/roulette/RouletteV2Helper.h"
#include "ui/controls/UITrigger.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<RouletteViewModel> members;
static const BindableViewModel<UIRouletteSpinButtonViewModel> spinButton;
static const Registered<RouletteViewModelHolder> holder;
static const Registered<UIRouletteSpinButtonViewViewModelHolder> spinButtonHolder;
static const Registered<UIFormRoulette> form;

UIRouletteSpinButtonViewModel::~UIRouletteSpinButtonViewModel() = default;
RouletteViewModel::~RouletteViewModel() = default;
UIFormRoulette::~UIFormRoulette() = default;

UIRouletteSpinButtonViewModel::UIRouletteSpinButtonViewModel(const Ref<UIRouletteSpinButtonModel>& model)
    : UIButtonViewModel(Ref<UIButtonModel>(model)) {
    UpdateNotification();
}

void UIRouletteSpinButtonViewModel::UpdateNotification() {
    // Null when the model is of another kind; the mark is then off. It also goes off once the
    // roulette was spun, so this has to be called again after a spin.
    const auto button = As<UIRouletteSpinButtonModel>(Model);
    NotificationIsActive.SetValue(button && button->NotificationEnabled &&
                                  !StaticDependenciesHolder::RouletteV2Helper->IsRouletteWasSpin(button->Code));
}

void UIFormRoulette::AfterFormOpened() {
    UIForm::AfterFormOpened();
    FormOpenedEvent.ActionReference()(UIEventArgs(this));
}

// ---- The window

RouletteViewModel::RouletteViewModel(CancellationToken token) : _token(std::move(token)) {
    AllButtonsVisible.SetValue(true);
}

// An absent record becomes a null view model.
template <class Shown, class Record> static Ref<IViewModel> Made(const std::optional<Record>& record) {
    return record ? Ref<IViewModel>(New<Shown>(*record)) : nullptr;
}

void RouletteViewModel::UpdateStaticData() {
    Title.SetValue(Model->Name.Text());
    Description.SetValue(Model->Info.Text());
    Lifetime.SetValue(Model->EndsAt.Text());
    const auto rewards = New<RouletteView::Data>();
    rewards->Items = Model->Rewards;
    // Set before Rewards is published, so the view has the callback when it gets the data.
    rewards->OnRefreshed = {this, &RouletteViewModel::OnRouletteRefreshed};
    Rewards.SetValue(rewards);
    BonusRewardsGroup.SetValue(Made<RouletteBonusGroupViewModel>(Model->Bonus));
    TopRewardGroup.SetValue(Made<RouletteTopRewardViewModel>(Model->TopReward));
    HasBonus.SetValue(Model->Bonus.has_value());
    HasResetBtn.SetValue(Model->Reset.Button != nullptr);
    // SpinButton is set in any case, from an empty model if need be; AdsSpinButton is null when
    // there is none.
    const auto spin = Model->SpinButton ? Model->SpinButton : New<UIRouletteSpinButtonModel>();
    SpinButton.SetValue(Ref<IViewModel>(New<UIRouletteSpinButtonViewModel>(spin)));
    CanShowAds.SetValue(Model->AdsSpinButton != nullptr);
    AdsSpinButton.SetValue(Model->AdsSpinButton ? Ref<IViewModel>(New<UIButtonViewModel>(Model->AdsSpinButton))
                                                : nullptr);
    AdsSpinCount.SetValue(Model->AdsSpinCount.Text());
    ResetButtonText.SetValue(Model->Reset.Button ? Model->Reset.Button->Text.Text() : "");
    // Not awaited: it may pause after the timer has run out, and the texts below must not wait
    // with it.
    ShowFreeResetTime().Forget();
    ResetCountText.SetValue(Model->Resets.Text());
    RouletteIsOverText.SetValue(Model->RouletteIsOver.Text());
}

void RouletteViewModel::OnFreeResetTimeBecameInThePast(const orvanta::Value&) {
    FreeResetCooldownText.SetValue("");
    // Only remembered here; the next ShowFreeResetTime waits because of it.
    _delayInFreeResetTimerRefresh = true;
}

// When the time has come, the prizes are about to be reset: the old time must not show once more.
Task<> RouletteViewModel::ShowFreeResetTime() {
    // Reads and clears the flag in one go, so just one refresh is delayed.
    if (std::exchange(_delayInFreeResetTimerRefresh, false))
        co_await Frame::Delay(1.1f, TimeKind::Real, _token).Quietly();
    // The model is read after the wait, so one that was set in the meantime gives the text.
    if (!_token.IsCancelled()) FreeResetCooldownText.SetValue(Model->Reset.At.Text());
}

void RouletteViewModel::RefreshSpinButtonNotification() {
    if (const auto button = As<UIRouletteSpinButtonViewModel>(SpinButton.Value())) button->UpdateNotification();
}

// ---- The wheel

void RouletteViewModel::OnRouletteRefreshed(RouletteView* view) {
    // Later refreshes are ignored, so the event is raised once for this view model.
    if (_rouletteView) return;
    _rouletteView = view;
    OnRouletteInitializedEvent();
}

std::vector<bool> RouletteViewModel::SlotsInPlay() const {
    std::vector<bool> inPlay;
    for (const Ref<RouletteRewardModel>& reward : Model->Rewards) inPlay.push_back(!reward->Recieved);
    return inPlay;
}

bool RouletteViewModel::ShowRoulette() {
    if (_rouletteView) _rouletteView->ShowRoulette();
    return _rouletteView != nullptr;
}

void RouletteViewModel::ResetRoulette() {
    if (_rouletteView) _rouletteView->Reset(SlotsInPlay());
}

bool RouletteViewModel::StartSpin(std::string_view targetRewardKey, RouletteWidget::ClaimedCallback claimed) {
    // The position of the key is the slot: the third reward gives slot 2.
    const auto target = std::ranges::find(Model->Rewards, targetRewardKey,
                                          [](const auto& reward) { return std::string_view(reward->Key); });
    if (target == Model->Rewards.end())
        zoLog::Error("RouletteViewModel", "StartSpin -> not found spin target, key: " + std::string(targetRewardKey));
    // On false nothing was started, and claimed is not called.
    if (!_rouletteView || target == Model->Rewards.end()) return false;
    _rouletteView->StartSpin(int32_t(target - Model->Rewards.begin()), SlotsInPlay(), /*onEndSpin=*/{},
                             /*claimAutomatically=*/true, std::move(claimed));
    return true;
}

void RouletteViewModel::ShowClaimRewardAnimation(RouletteSlotWidget* claimingSlot, Callback<void()> completed) {
    // Without a view there is nothing to play, but the caller still gets its completion, at once.
    if (!_rouletteView) return completed();
    _rouletteView->ShowClaimRewardAnimation(claimingSlot, std::move(completed));
}

} // namespace orvanta
