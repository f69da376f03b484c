/*
 * Fills the micro pass window from its model and plays the progress a player has gained.
 * UpdateStaticData sets the rows and the presale state before UpdateRating, which reads both, and
 * the state of the paid line before an animation can unlock rewards with it. If the model carries
 * animation data, PlayAnimation builds one tween sequence over the same rows, starting at the
 * current stage. Each stage in it takes the progress it needs and hands the rest on.
 */
#include "ui/micropass/UIFormMicroPass.h"

#include "config/texts/DialogStrings.h"
#include "core/collections/Extentions.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "ui/micropass/MicroPassPresale.h"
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
    // The default constructor leaves the model without a button; the properties then keep their
    // values.
    if (!Model.Button) return;
    if (Model.Button->MicroPass) Title.SetValue(Model.Button->MicroPass->Name.Text());
    Icon.SetValue(Model.Button->IconId);
    Background.SetValue(MicroPassStyleNamed(Model.Button->BackType));
    Timer.SetValue(Strings::Upper(Model.Button->FormButtonCooldownText.Text()));
    AvailableRewardsCount.SetValue(Model.Button->AvailableRewardsCount);
    ShowAvailableRewardsCount.SetValue(Model.Button->ShowAvailableRewardsCount);
    IsSelected.SetValue(Model.IsSelected);
}

// Replaces the timer text only until the next UpdateStaticData, which writes the button's own text
// again.
void MicroPassFormButtonViewModel::SetIsOverToTimerText() {
    Timer.SetValue(Strings::Upper(Texts::IsOver.Text()));
}

// ---- The window

UIFormMicroPass::~UIFormMicroPass() = default;
UIFormMicroPassViewModel::UIFormMicroPassViewModel() = default;
UIFormMicroPassViewModel::~UIFormMicroPassViewModel() = default;

// The first part that is set decides the kind of row: stage, then art, then ranking. Art whose Url
// starts with "http" becomes an art row, other art a comics row. A reward with none of them gives
// null, which RowsOf leaves out.
static Ref<IViewModel> RowOf(const MicroPassReward& row, const MicroPassData& pass, bool isCurrent) {
    if (row.PassItem) return New<MicroPassStageViewModel>(MicroPassStageModel{row.PassItem, isCurrent});
    if (row.ArtItem && row.ArtItem->Url.starts_with("http")) return New<MicroPassArtViewModel>(row.ArtItem);
    if (row.ArtItem) return New<MicroPassComicsViewModel>(row.ArtItem);
    return row.TopSquadsItem ? Ref<IViewModel>(New<MicroPassRatingViewModel>(*row.TopSquadsItem, pass.Code)) : nullptr;
}

// A stage counts when its free or its paid reward is Available, so one with the free reward taken
// and the paid one waiting is still listed. The indices count entries of Rewards; PlayAnimation
// uses them as row indices, which fits when RowsOf has made a row of each entry.
std::vector<int32_t> MicroPassData::RowsToTakeFrom() const {
    const auto waits = [](const Ref<MicroPassRewardItem>& item) {
        return item && item->status == MicroPassRewardItemStatus::Available;
    };
    std::vector<int32_t> rows;
    for (int32_t i = 0; i < int32_t(Rewards.size()); ++i)
        if (const Ref<MicroPassItem>& stage = Rewards[i].PassItem; stage && (waits(stage->Free) || waits(stage->Paid)))
            rows.push_back(i);
    return rows;
}

static ViewModels RowsOf(const MicroPassData& pass, bool onlyTopSquads) {
    const auto isRanking = [](const MicroPassReward& row) { return row.TopSquadsItem.has_value(); };
    const auto ranking = std::ranges::find_if(pass.Rewards, isRanking);
    // The ranking alone makes up the list here, and no stage is current. A pass without a ranking
    // gets its full list even if only the ranking was asked for.
    if (onlyTopSquads && ranking != pass.Rewards.end()) return {RowOf(*ranking, pass, /*isCurrent=*/false)};
    ViewModels rows;
    for (int32_t i = 0; i < int32_t(pass.Rewards.size()); ++i)
        if (const auto row = RowOf(pass.Rewards[i], pass, /*isCurrent=*/i == pass.CurrentItemIndex))
            rows.push_back(row);
    return rows;
}

void UIFormMicroPassViewModel::UpdateStaticData() {
    const Ref<MicroPassButton> shown = Model.Shown;
    // Shown and its MicroPass must both be set before the model arrives, as neither is tested here
    // or in the helpers.
    const MicroPassData& pass = *shown->MicroPass;
    Title.SetValue(pass.Name.Text());
    Description.SetValue(pass.Description.Text());
    std::string targets;
    for (const Label& line : pass.DescriptionItems) targets += line.Text() + "\n";
    TargetsText.SetValue(targets);
    Lifetime.SetValue(pass.CooldownText.Text());
    Items.SetValue(RowsOf(pass, Model.OnlyTopSquads));
    PassIcon.SetValue(pass.ProgressIcon);
    ProgressText.SetValue(shown->ProgressText.Text());
    ProgressValue.SetValue(shown->Progress01);
    AllRewardsUnlocked.SetValue(pass.ProgressMaxed);
    UpdatePresale();
    UpdatePaidLine(pass);
    UpdateRating(pass);
    UpdateBackground(pass);

    // Codes are compared, not pointers, because Shown can be an earlier state of a pass and thus
    // another object than the one in Buttons.
    std::vector<Ref<MicroPassFormButtonViewModel>> buttons;
    for (const Ref<MicroPassButton>& other : Model.Buttons)
        buttons.push_back(New<MicroPassFormButtonViewModel>(
            MicroPassButtonModel{other, /*IsSelected=*/other->MicroPass->Code == pass.Code}));
    Buttons.SetRange(buttons);
    // A fill that was cut short, or that ended inside a stage, leaves the animator in
    // "FillComplete". It goes back to rest before a new animation sets its own states.
    ProgressAnimatorData.SetValue(InState("DefaultState"));
    if (Model.ProgressAnimationData) PlayAnimation(*Model.ProgressAnimationData);
}

void UIFormMicroPassViewModel::UpdatePaidLine(const MicroPassData& pass) {
    const MicroPassUnlockPaidLineData& paidLine = pass.UnlockPaidLineData;
    PremiumTitleText.SetValue(paidLine.Title.Text());
    BoughtText.SetValue(paidLine.BoughtText.Text());
    // An empty button model takes the place of a missing one, so that the view model and the cost
    // text have something to read.
    const Ref<UIButtonModel> button = paidLine.ActionButton ? paidLine.ActionButton : New<UIButtonModel>();
    BuyPremiumButton.SetValue(Ref<IViewModel>(New<UIButtonViewModel>(button)));
    BuyPremiumCostText.SetValue(button->Text.Text());
    PremiumLineBought.SetValue(pass.PaidLineBought);
    PremiumAnimationData.SetValue(New<MicroPassPulseData>(!pass.PaidLineBought));
    const HurryUpMessageData prompt = pass.HarryUpUnlockPaidLinePrompt.value_or(HurryUpMessageData{});
    HurryUpAttentionTitle.SetValue(prompt.Title.Text());
    HurryUpAttentionText.SetValue(prompt.Message.Text());
    // The prompt needs maxed progress and the flag for unlocking a level needs the opposite, so
    // the two are not shown together.
    ShowHarryUpAttention.SetValue(pass.HarryUpUnlockPaidLinePrompt && pass.ProgressMaxed);
    UnlockLevelDeduvaeCost.SetValue(pass.UnlockLevelDeduvaeCost ? pass.UnlockLevelDeduvaeCost->Text() : "");
    ShowUnlockLevelDeduvae.SetValue(pass.UnlockLevelDeduvaeCost && !pass.ProgressMaxed);
}

void UIFormMicroPassViewModel::UpdateRating(const MicroPassData& pass) {
    TopSquadsButtonText.SetValue(pass.TopSquadsButtonText.Text());
    TopSquadsCooldownText.SetValue(pass.TopCooldown ? pass.TopCooldown->EventFinishedText.Text() : "");
    EndedByTopCooldown.SetValue(pass.EventForPlayerEndedByTopCooldown);
    // The button needs a ranking to jump to and at least one more row. RatingIndex is tested for
    // presence, not for its number, so a ranking in row 0 counts too.
    ShowScrollToTopButton.SetValue(!ShowPresale.Value() && Items.Value().size() > 1 && RatingIndex());
}

void UIFormMicroPassViewModel::UpdateBackground(const MicroPassData& pass) {
    const std::vector<int32_t>& rgba = pass.ArtBackgroundColor;
    // Components are divided by 255, so {255, 51, 0, 255} becomes {1, 0.2, 0, 1}. This is called
    // only for a list of exactly four; another length takes the default colour and nothing is
    // indexed.
    const auto share = [&rgba](size_t i) { return float(rgba[i]) / 255; };
    ArtBackgroundColor.SetValue(rgba.size() == 4 ? Color{share(0), share(1), share(2), share(3)}
                                                 : DefaultBackgroundColor);
    // The image stays hidden until OnBackgroundLoaded reports success, so the picture of the
    // previous pass does not show behind this one. Without a url it stays hidden.
    ShowBackgroundImage.SetValue(false);
    if (!pass.ArtBackground.empty())
        BackgroundImageUrl.SetValue(New<MvvmParam<std::string, bool>>(
            pass.ArtBackground, Callback<void(bool)>(this, &Form::OnBackgroundLoaded)));
}

// Exactly one of ShowPresale and ShowPass is true afterwards. Without a presale the old
// PresaleViewModel stays set, but its flag is off.
void UIFormMicroPassViewModel::UpdatePresale() {
    const Ref<MicroPassPresaleData> presale = Model.Shown->Presale;
    ShowPresale.SetValue(presale != nullptr);
    ShowPass.SetValue(!presale);
    if (presale) PresaleViewModel.SetValue(Ref<IViewModel>(New<MicroPassPresaleViewModel>(presale)));
}

// Searches the rows on show, not the rewards of the model, so the index fits ScrollTo even when
// RowsOf has left some out.
std::optional<int32_t> UIFormMicroPassViewModel::RatingIndex() const {
    const ViewModels& rows = Items.Value();
    const auto isRating = [](const Ref<IViewModel>& row) { return bool(As<MicroPassRatingViewModel>(row)); };
    const auto found = std::ranges::find_if(rows, isRating);
    return found == rows.end() ? std::nullopt : std::optional(int32_t(found - rows.begin()));
}

// The pages come in the order of the rows and are the view models of the list itself, so a change
// to one reaches the row on show.
std::vector<Ref<MicroPassComicsViewModel>> UIFormMicroPassViewModel::GetComicsViewModels() const {
    std::vector<Ref<MicroPassComicsViewModel>> pages;
    for (const Ref<IViewModel>& row : Items.Value())
        if (const auto page = As<MicroPassComicsViewModel>(row)) pages.push_back(page);
    return pages;
}

// A missing index is ignored, so the result of RatingIndex can be passed in unchecked.
void UIFormMicroPassViewModel::ScrollTo(std::optional<int32_t> targetIdx, bool instantly,
                                        std::vector<int32_t> staysFor) {
    if (!targetIdx) return;
    const auto wish = New<orvanta::ScrollingData>();
    wish->TargetIdx = *targetIdx;
    wish->Instantly = instantly;
    wish->StaysFor = std::move(staysFor);
    ScrollingData.SetValue(wish);
}

void UIFormMicroPassViewModel::SetIsOverToButtonTimerText(int32_t microPassCode) {
    for (const Ref<MicroPassFormButtonViewModel>& other : Buttons)
        if (other->Code() == microPassCode) other->SetIsOverToTimerText();
}

void UIFormMicroPassViewModel::OnMicroPassTimeBecameInThePast(const orvanta::Value&) {
    Lifetime.SetValue(Texts::EventIsOver);
}

// ---- Progress fills one stage after another, and unlocks their rewards.

void UIFormMicroPassViewModel::StopAnimation() {
    // The field is emptied before Kill, so whatever the kill calls back into finds no running
    // animation here.
    if (const Ref<Tween> running = std::exchange(_animation, nullptr)) running->Kill();
}

void UIFormMicroPassViewModel::PlayAnimation(const MicroPassProgressAnimationData& data) {
    StopAnimation();
    // The window scrolls to the row behind the one that fills. The filling row itself joins the
    // rows with waiting rewards in StaysFor.
    const int32_t filling = Model.Shown->MicroPass->CurrentItemIndex, next = filling + 1;
    std::vector<int32_t> staysFor = Model.Shown->MicroPass->RowsToTakeFrom();
    staysFor.push_back(filling);
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    // The smooth scroll is a step of the sequence, so two waits of half a second come before the
    // fill. The jump happens right now, before the sequence plays, and leaves one wait.
    if (data.ScrollToFirstRewardToClaim)
        sequence->Wait(0.5f).Call(Owned(this, [=, this] { ScrollTo(next, /*instantly=*/false, staysFor); }));
    else
        ScrollTo(next, /*instantly=*/true);
    sequence->Wait(0.5f);
    AddFill(*sequence, data.Progress);
    IsAnimationBusy.SetValue(true);
    _animation = sequence;
    // The handler holds its own reference to the view model and a copy of the callback, because
    // data lies inside the model, which may be replaced before the sequence ends. Busy is cleared
    // first, so the callback already finds the window idle.
    sequence->SetUnscaled()->OnEnd([self = Ref(this), completed = data.CompleteCallback] {
        self->IsAnimationBusy.SetValue(false);
        completed();
    });
}

// Spends the progress row by row. With 7 gained, a stage at 3 of 5 takes 2 and gives back 5, and a
// next stage at 0 of 10 ends at 5. A page is unlocked only if progress is left when the loop comes
// to it, and at that moment of the sequence.
void UIFormMicroPassViewModel::AddFill(TweenSequence& sequence, int32_t progress) {
    const ViewModels& rows = Items.Value();
    for (size_t i = size_t(Model.Shown->MicroPass->CurrentItemIndex); progress > 0 && i < rows.size(); ++i) {
        if (const auto stage = As<MicroPassStageViewModel>(rows[i]))
            progress = AddFillOf(*stage, sequence, progress);
        else if (const auto page = As<MicroPassPageViewModel>(rows[i]))
            sequence.Call([page] {
                page->SetLocked(false);
                page->PlayBlinkAnimation();
            });
    }
}

// It gives what is left for the next stages.
int32_t UIFormMicroPassViewModel::AddFillOf(MicroPassStageViewModel& filled, TweenSequence& sequence,
                                            int32_t progress) {
    const Ref stage(&filled);
    const int32_t have = stage->Model.Item->ProgressData.HaveProgress;
    // It divides below, so a stage that needs 0 counts as needing 1.
    const int32_t need = std::max(stage->Model.Item->ProgressData.NeedProgress, 1);
    // The count is a float to move the bar smoothly, while the text drops the fraction: 3.7 of 5
    // reads "3/5" and fills 0.74.
    const auto show = [this, stage, need](float count) {
        ProgressText.SetValue(Format("{0}/{1}", int32_t(count), need));
        ProgressValue.SetValue(count / float(need));
        stage->Progress.SetValue(count / float(need));
    };
    // This runs when the sequence gets here, not while it is built. Otherwise all stages would
    // change their state at once.
    sequence.Call(Owned(this, [this, stage] {
        AllRewardsUnlocked.SetValue(false);
        ProgressAnimatorData.SetValue(InState("FillComplete"));
        stage->SetAnimation("FillComplete");
        stage->IsProgressActive.SetValue(true);
    }));
    const int32_t reached = std::min(have + progress, need);
    // The duration is the same for each stage, however far its bar has to move.
    sequence.Append(Tweens::Run(float(have), float(reached), ProgressAnimationDuration, Owned(this, show)));
    // A stage that is not full has used up all progress. It keeps its active look, and the steps
    // below that unlock rewards are not added.
    if (reached < need) return 0;
    // AllRewardsUnlocked stays true through the pause that follows, until the first step of
    // another stage clears it.
    sequence.Call(Owned(this, [this, stage] {
        AllRewardsUnlocked.SetValue(true);
        ProgressAnimatorData.SetValue(InState("DefaultState"));
        stage->SetAnimation("StateFilled");
        stage->UnlockRewards(PremiumLineBought.Value());
        stage->IsProgressActive.SetValue(false);
    }));
    sequence.Wait(ProgressRewardDelay);
    return have + progress - need;
}

} // namespace orvanta
