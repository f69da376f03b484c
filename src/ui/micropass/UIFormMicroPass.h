/*
 * Declares the micro pass window: its form with two timings, the model it shows and the view model
 * between them. A UIFormMicroPassModel comes in as a whole and goes out as bound properties.
 * Clicks leave through the events, or scroll the rows and stop the animation right here.
 * Properties and handlers are named again in BOOST_DESCRIBE_CLASS, so a new one has to be added
 * there to be described too.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/micropass/MicroPassFormButtonViewModel.h"
#include "ui/micropass/MicroPassPages.h"
#include "ui/micropass/MicroPassRating.h"
#include "ui/micropass/MicroPassStage.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/PopupViews.h"

namespace orvanta {

class UIFormMicroPass : public UIForm {
public:
    ~UIFormMicroPass() override;
    float ProgressDuration = 0.8f, RewardDelay = 0.4f; // seconds of a stage that fills, and of the pause behind it

private:
    BOOST_DESCRIBE_CLASS(UIFormMicroPass, (UIForm), (ProgressDuration, RewardDelay), (), ())
};

struct MicroPassProgressAnimationData { // what the player has gained since he saw the pass
    // Points, not a share of a stage: what one stage does not need goes on to the next.
    int32_t Progress = 0;
    // True scrolls smoothly as a part of the animation, false jumps to the row before it starts.
    bool ScrollToFirstRewardToClaim = false;
    // Runs when the sequence has ended, after IsAnimationBusy has become false.
    Callback<void()> CompleteCallback;
};

struct UIFormMicroPassModel {
    // The window compares the code of each with the shown pass, so each needs its MicroPass.
    std::vector<Ref<MicroPassButton>> Buttons;
    Ref<MicroPassButton> Shown; // While its progress is animated, it is an earlier one.
    // Left empty, the window shows the state of Shown without filling any stage.
    std::optional<MicroPassProgressAnimationData> ProgressAnimationData;
    // The list is then cut down to the ranking, provided that the pass has one.
    bool OnlyTopSquads = false; // The player had taken all rewards before he came.
};

class UIFormMicroPassViewModel : public ViewModel<UIFormMicroPassModel> { // the window of the micro passes
public:
    UIFormMicroPassViewModel();
    ~UIFormMicroPassViewModel() override;
    // The view model neither closes the window nor buys anything; it passes these clicks on to
    // whoever listens.
    Event<> OnCloseEvent, OnBuyPremiumClicked, OnUnlockLevelClicked;
    // Seconds. Both start at 0 and nothing in this class sets them, so the owner has to do it
    // before a model with animation data arrives, since UpdateStaticData starts the animation at
    // once.
    float ProgressAnimationDuration = 0, ProgressRewardDelay = 0;
    // Used for a pass whose colour does not have exactly four components.
    static constexpr Color DefaultBackgroundColor{0.419f, 0.419f, 0.419f, 1};

    Property<std::string> Title, Description, TargetsText, Lifetime, PassIcon, ProgressText, PremiumTitleText,
        BoughtText, HurryUpAttentionTitle, HurryUpAttentionText, BuyPremiumCostText, UnlockLevelDeduvaeCost,
        TopSquadsButtonText, TopSquadsCooldownText;
    Property<float> ProgressValue;
    // IsAnimationBusy is true from the start of PlayAnimation's sequence until its end handler
    // runs.
    Property<bool> PremiumLineBought, ShowUnlockLevelDeduvae, ShowHarryUpAttention, AllRewardsUnlocked, IsAnimationBusy,
        ShowScrollToTopButton, ShowBackgroundImage, ShowPresale, ShowPass, EndedByTopCooldown;
    Property<Ref<MicroPassPulseData>> PremiumAnimationData;
    Property<Ref<PopupTextData>> ShowHideInfoPopup;
    Property<PictureByUrl> BackgroundImageUrl;
    Property<Color> ArtBackgroundColor;
    Property<Ref<IViewModel>> PresaleViewModel, BuyPremiumButton;
    Property<Ref<AnimatorData>> ProgressAnimatorData;
    // Each update replaces the whole list, so a row index holds only until the next one.
    Property<ViewModels> Items; // stages, pictures and the ranking of squads
    // The type is written with its namespace because the property has the same name and hides it
    // inside the class.
    Property<Ref<orvanta::ScrollingData>> ScrollingData;
    ScrollItemDataViewList<MicroPassFormButtonViewModel> Buttons;

    void UpdateStaticData() override;
    void ScrollTo(std::optional<int32_t> targetIdx, bool instantly, std::vector<int32_t> staysFor = {});
    void SetIsOverToButtonTimerText(int32_t microPassCode);
    std::vector<Ref<MicroPassComicsViewModel>> GetComicsViewModels() const;
    void StopAnimation();

    void OnCloseClick() { OnCloseEvent(); }
    void OnBuyPremiumClick() { OnBuyPremiumClicked(); }
    void OnUnlockLevelClick() { OnUnlockLevelClicked(); }
    void OnScrollToTopClick() { ScrollTo(RatingIndex(), /*instantly=*/false); }
    void OnSkipAnimationClick() { StopAnimation(); }
    void OnMicroPassTimeBecameInThePast(const orvanta::Value&);
    // Only the text goes; the title and ShowHarryUpAttention stay as they are until the next
    // update.
    void OnMicroPassHurryUpTimeInThePast(const orvanta::Value&) { HurryUpAttentionText.SetValue(""); }

private:
    void UpdatePaidLine(const MicroPassData& pass);
    void UpdateRating(const MicroPassData& pass);
    void UpdateBackground(const MicroPassData& pass);
    void UpdatePresale();
    // A picture that could not be loaded reports false, and the plain colour remains.
    void OnBackgroundLoaded(bool isLoaded) { ShowBackgroundImage.SetValue(isLoaded); }
    std::optional<int32_t> RatingIndex() const;
    void PlayAnimation(const MicroPassProgressAnimationData& data);
    void AddFill(TweenSequence& sequence, int32_t progress);
    int32_t AddFillOf(MicroPassStageViewModel& stage, TweenSequence& sequence, int32_t progress);

    // The last sequence started, kept so that a skip or a new animation can kill it. It stays here
    // after ending by itself; StopAnimation is what empties it.
    Ref<Tween> _animation;
    BOOST_DESCRIBE_CLASS(UIFormMicroPassViewModel, (),
                         (Title, Description, TargetsText, Lifetime, PassIcon, ProgressText, PremiumTitleText,
                          BoughtText, HurryUpAttentionTitle, HurryUpAttentionText, BuyPremiumCostText,
                          UnlockLevelDeduvaeCost, ProgressValue, PremiumLineBought, ShowUnlockLevelDeduvae,
                          ShowHarryUpAttention, AllRewardsUnlocked, IsAnimationBusy, PremiumAnimationData,
                          ShowHideInfoPopup, TopSquadsButtonText, TopSquadsCooldownText, ShowScrollToTopButton,
                          ShowBackgroundImage, ShowPresale, ShowPass, EndedByTopCooldown, BuyPremiumButton,
                          ProgressAnimatorData, BackgroundImageUrl, ArtBackgroundColor, PresaleViewModel, Items,
                          ScrollingData, Buttons, OnScrollToTopClick, OnCloseClick, OnBuyPremiumClick,
                          OnUnlockLevelClick, OnSkipAnimationClick, OnMicroPassTimeBecameInThePast,
                          OnMicroPassHurryUpTimeInThePast),
                         (), ())
};

class UIFormMicroPassViewModelHolder : public ViewModelHolder<UIFormMicroPassViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormMicroPassViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
