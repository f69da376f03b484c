/*
 * Fills the view models of a stage and of its rewards. A stage wraps its free and its paid reward,
 * each of which may be absent, and a reward derives its button, its marks and its pulse from one
 * status in ShowStatus. Unlocking goes from the stage down to the rewards and changes what is
 * shown, not the model.
 */
#include "ui/micropass/MicroPassStage.h"

#include "config/texts/PassConstants.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Status = MicroPassRewardItemStatus;

static const BindableViewModel<MicroPassRewardViewModel> reward;
static const BindableViewModel<MicroPassStageViewModel> stage;
static const Registered<MicroPassRewardViewModelHolder> rewardHolder;
static const Registered<MicroPassStageViewModelHolder> stageHolder;
static const Registered<MicroPassStageWidget> widget;

MicroPassRewardViewModel::~MicroPassRewardViewModel() = default;
MicroPassStageViewModel::~MicroPassStageViewModel() = default;

void MicroPassRewardViewModel::UpdateStaticData() {
    Reward.SetValue(Ref<IViewModel>(New<OfferRewardWidgetViewModel>(Model->reward)));
    ClaimText.SetValue(Strings::Upper(GlobalConstants::PassConstants::Claim.Text()));
    ShowStatus(Model->status);
}

void MicroPassRewardViewModel::ShowStatus(Status status) {
    // A reward with an error gets no button although it is available, and is marked neither
    // received nor locked.
    const bool canBeClaimed = status == Status::Available && !Model->rewardError;
    ShowClaimButton.SetValue(canBeClaimed);
    IsReceived.SetValue(status == Status::Received);
    IsLocked.SetValue(status == Status::NotAvailable || status == Status::LockedWithoutPaidPass);
    ButtonAnimationData.SetValue(New<MicroPassPulseData>(canBeClaimed));
}

void MicroPassRewardViewModel::Unlock() {
    // Model->status is left alone, so a later UpdateStaticData shows the model's status again. A
    // rewardError still holds the button back.
    ShowStatus(Status::Available);
    AnimatorData.SetValue(InState("Blink"));
}

void MicroPassRewardViewModel::StartClaimAnimation(const Ref<AnimationData>& data) {
    // The button goes first, so it cannot be pressed again while the reward flies.
    ShowClaimButton.SetValue(false);
    const auto shown = As<OfferRewardWidgetViewModel>(Reward.Value());
    const Ref<IAnimationViewModel> kind = shown ? shown->GetActiveRewardViewModel() : nullptr;
    // Without a reward view model to animate, completion is reported at once; otherwise whoever
    // waits for data would wait on.
    if (kind)
        kind->StartAnimation(data);
    else
        data->OnComplete();
}

// A missing reward gives a null view model, which matches the Exist flags set beside it.
static Ref<IViewModel> Shown(const Ref<MicroPassRewardItem>& item) {
    return item ? Ref<IViewModel>(New<MicroPassRewardViewModel>(item)) : nullptr;
}

void MicroPassStageViewModel::UpdateStaticData() {
    const MicroPassItem& item = *Model.Item;
    Number.SetValue(std::to_string(item.RewardId));
    FreeReward.SetValue(Shown(item.Free));
    EpicReward.SetValue(Shown(item.Paid));
    FreeRewardExist.SetValue(item.Free != nullptr);
    EpicRewardExist.SetValue(item.Paid != nullptr);
    IsProgressActive.SetValue(Model.IsCurrent);
    Progress.SetValue(item.ProgressData.Progress01);
    BlurProgress.SetValue(item.RewardId == 1);
    SetAnimation("StateFilled");
}

void MicroPassStageViewModel::UnlockRewards(bool isPremiumBought) {
    // The cast gives null for an absent reward. The free one is unlocked whatever was bought, the
    // paid one only with premium.
    if (const auto free = As<MicroPassRewardViewModel>(FreeReward.Value())) free->Unlock();
    const auto paid = As<MicroPassRewardViewModel>(EpicReward.Value());
    if (paid && isPremiumBought) paid->Unlock();
}

} // namespace orvanta
