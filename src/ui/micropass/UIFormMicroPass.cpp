#include "ui/micropass/UIFormMicroPass.h"

#include "config/texts/DialogStrings.h"
#include "core/collections/Extentions.h"
#include "engine/base/text/Format.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "ui/micropass/MicroPassesButtonsViewModel.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Form = UIFormMicroPassViewModel;
using Texts = GlobalConstants::DialogStrings;

static const BindableViewModel<Form> members;
static const BindableViewModel<MicroPassFormButtonViewModel> button;
static const Registered<UIFormMicroPass> form;
static const Registered<UIFormMicroPassViewModelHolder> holder;
static const Registered<MicroPassButtonViewModelHolder> buttonHolder;
static const Registered<UIMicroPassButtonWidget> buttonWidget;

// ---- The buttons that switch between the passes

MicroPassFormButtonViewModel::MicroPassFormButtonViewModel() = default;
MicroPassFormButtonViewModel::~MicroPassFormButtonViewModel() = default;

void MicroPassFormButtonViewModel::UpdateStaticData() {
    if (!Model.Button) return;
    Icon.SetValue(Model.Button->IconId);
    Background.SetValue(MicroPassStyleNamed(Model.Button->BackType));
    Timer.SetValue(Model.Button->FormButtonCooldownText.Text());
    AvailableRewardsCount.SetValue(Model.Button->AvailableRewardsCount);
    ShowAvailableRewardsCount.SetValue(Model.Button->ShowAvailableRewardsCount);
    IsSelected.SetValue(Model.IsSelected);
}

void MicroPassFormButtonViewModel::SetIsOverToTimerText() {
    Timer.SetValue(Texts::IsOver);
}

// ---- The window

UIFormMicroPass::~UIFormMicroPass() = default;
Form::UIFormMicroPassViewModel() = default;
Form::~UIFormMicroPassViewModel() = default;

void Form::UpdateStaticData() {
    const Ref<MicroPassButtonData> shown = Model.Shown;
    const MicroPassData& pass = *shown->MicroPass;
    Title.SetValue(pass.Name.Text());
    Description.SetValue(pass.Description.Text());
    std::string targets;
    for (const Label& line : pass.DescriptionItems) targets += line.Text() + "\n";
    TargetsText.SetValue(targets);
    Lifetime.SetValue(pass.CooldownText.Text());
    PassIcon.SetValue(pass.ProgressIcon);

    std::vector<Ref<MicroPassStageViewModel>> stages;
    for (int32_t i = 0; i < int32_t(pass.Rewards.size()); ++i)
        if (pass.Rewards[i].PassItem && !Model.OnlyTopSquads)
            stages.push_back(New<MicroPassStageViewModel>(
                MicroPassStageModel{pass.Rewards[i].PassItem, /*IsCurrent=*/i == pass.CurrentItemIndex}));
    Items.SetRange(stages);
    UpdateRating();
    ProgressText.SetValue(shown->ProgressText.Text());
    ProgressValue.SetValue(shown->Progress01);

    const MicroPassUnlockPaidLineData& paidLine = pass.UnlockPaidLineData;
    PremiumTitleText.SetValue(paidLine.Title.Text());
    BoughtText.SetValue(paidLine.BoughtText.Text());
    BuyPremiumCostText.SetValue(paidLine.ActionButton ? paidLine.ActionButton->Text.Text() : "");
    PremiumLineBought.SetValue(pass.PaidLineBought);
    PremiumAnimationData.SetValue(New<MicroPassPulseData>(!pass.PaidLineBought));
    const HurryUpMessageData prompt = pass.HarryUpUnlockPaidLinePrompt.value_or(HurryUpMessageData{});
    HurryUpAttentionTitle.SetValue(prompt.Title.Text());
    HurryUpAttentionText.SetValue(prompt.Message.Text());
    ShowHarryUpAttention.SetValue(pass.HarryUpUnlockPaidLinePrompt && pass.ProgressMaxed);
    UnlockLevelDeduvaeCost.SetValue(pass.UnlockLevelDeduvaeCost ? pass.UnlockLevelDeduvaeCost->Text() : "");
    ShowUnlockLevelDeduvae.SetValue(pass.UnlockLevelDeduvaeCost && !pass.ProgressMaxed);
    AllRewardsUnlocked.SetValue(pass.ProgressMaxed);

    std::vector<Ref<MicroPassFormButtonViewModel>> buttons;
    for (const Ref<MicroPassButtonData>& other : Model.Buttons)
        buttons.push_back(New<MicroPassFormButtonViewModel>(
            MicroPassButtonModel{other, /*IsSelected=*/other->MicroPass->Code == pass.Code}));
    Buttons.SetRange(buttons);
    if (Model.ProgressAnimationData) PlayAnimation(*Model.ProgressAnimationData);
}

void Form::UpdateRating() {
    const MicroPassData& pass = *Model.Shown->MicroPass;
    const auto row = std::ranges::find_if(pass.Rewards, [](const auto& reward) { return bool(reward.TopSquadsItem); });
    const bool exists = row != pass.Rewards.end();
    TopSquads.SetValue(exists ? Ref<IViewModel>(New<MicroPassRatingViewModel>(*row->TopSquadsItem, pass.Code))
                              : nullptr);
    TopSquadsButtonText.SetValue(pass.TopSquadsButtonText.Text());
    ShowScrollToTopButton.SetValue(exists && Items.Count() > 0);
    ShowRating(exists && (ShowTopSquads.Value() || Model.OnlyTopSquads));
}

void Form::ShowRating(bool show) {
    ShowTopSquads.SetValue(show);
    ShowStages.SetValue(!show);
    const auto rating = As<MicroPassRatingViewModel>(TopSquads.Value());
    if (show && rating) rating->Update();
}

void Form::ScrollTo(std::optional<int32_t> targetIdx, bool instantly) {
    if (targetIdx && *targetIdx < Items.Count()) Items.FocusItem(*targetIdx, /*smooth=*/!instantly);
}

void Form::SetIsOverToButtonTimerText(int32_t microPassCode) {
    for (const Ref<MicroPassFormButtonViewModel>& other : Buttons)
        if (other->Code() == microPassCode) other->SetIsOverToTimerText();
}

void Form::OnMicroPassTimeBecameInThePast(const orvanta::Value&) {
    Lifetime.SetValue(Texts::EventIsOver);
}

// ---- Progress fills one stage after another, and unlocks their rewards.

void Form::StopAnimation() {
    if (const Ref<Tween> running = std::exchange(_animation, nullptr)) running->Kill();
}

void Form::PlayAnimation(const MicroPassProgressAnimationData& data) {
    StopAnimation();
    const int32_t first = Model.Shown->MicroPass->CurrentItemIndex;
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    if (data.ScrollToFirstRewardToClaim)
        sequence->Wait(0.5f).Call([this, first] { ScrollTo(first, /*instantly=*/false); });
    else
        ScrollTo(first, /*instantly=*/true);
    sequence->Wait(0.5f);
    AddFill(*sequence, data.Progress);
    IsAnimationBusy.SetValue(true);
    _animation = sequence;
    sequence->SetUnscaled()->OnEnd([self = Ref(this), completed = data.CompleteCallback] {
        self->IsAnimationBusy.SetValue(false);
        completed();
    });
}

void Form::AddFill(TweenSequence& sequence, int32_t progress) {
    for (int32_t i = Model.Shown->MicroPass->CurrentItemIndex; progress > 0 && i < Items.Count(); ++i) {
        const Ref<MicroPassStageViewModel> stage = Items[i];
        const int32_t have = stage->Model.Item->ProgressData.HaveProgress;
        const int32_t need = std::max(stage->Model.Item->ProgressData.NeedProgress, 1);
        progress += have;
        const auto show = [this, stage, need](float count) {
            ProgressText.SetValue(Format("{0}/{1}", int32_t(count), need));
            ProgressValue.SetValue(count / float(need));
            stage->Progress.SetValue(count / float(need));
        };
        sequence.Call([this, stage] {
            AllRewardsUnlocked.SetValue(false);
            stage->IsProgressActive.SetValue(true);
        });
        const auto reached = float(std::min(progress, need));
        sequence.Append(Tweens::Run(float(have), reached, ProgressAnimationDuration, show));
        if (progress < need) return;
        sequence.Call([this, stage] {
            stage->UnlockRewards(PremiumLineBought.Value());
            stage->IsProgressActive.SetValue(false);
        });
        sequence.Wait(ProgressRewardDelay);
        progress -= need;
    }
}

} // namespace orvanta
