/*
 * Declares a stage of a pass as a scroll item with up to two rewards nested in it. The stage
 * creates the reward view models from its item and passes unlocking on to them, while a reward's
 * click goes straight out through a static event. Animations are started by setting a property
 * with a state or data, to which the bound view reacts.
 */
#pragma once

#include "ui/micropass/MicroPassAnimationViews.h"
#include "ui/micropass/MicroPassModels.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/rewards/OfferRewardWidget.h"
#include "ui/scroll/FlexibleScrollView.h"
#include "ui/scroll/UIFlexibleScrollItem.h"

namespace orvanta {

// One reward, free or paid. Its status decides between a claim button, a received mark and a lock.
class MicroPassRewardViewModel : public ViewModel<Ref<MicroPassRewardItem>> {
public:
    // Shared by all rewards; the arguments name the clicked one and its button.
    inline static Event<MicroPassRewardViewModel&, ZO_Btn*> OnRewardClicked;
    explicit MicroPassRewardViewModel(const Ref<MicroPassRewardItem>& model) { SetModel(model); }
    ~MicroPassRewardViewModel() override;

    Property<Ref<IViewModel>> Reward;
    Property<std::string> ClaimText;
    Property<bool> ShowClaimButton, IsReceived, IsLocked;
    // Replaced with a new object on each status change, and carries whether the reward can be
    // claimed.
    Property<Ref<MicroPassPulseData>> ButtonAnimationData;
    Property<Ref<orvanta::AnimatorData>> AnimatorData;

    void UpdateStaticData() override;
    void Unlock(); // The window fills its stage.
    // Hands data to the shown reward's own animation, or completes it immediately if there is
    // none.
    void StartClaimAnimation(const Ref<AnimationData>& data);
    void OnRewardClick(ZO_Btn* sender) { OnRewardClicked(*this, sender); }

private:
    void ShowStatus(MicroPassRewardItemStatus status);
    BOOST_DESCRIBE_CLASS(MicroPassRewardViewModel, (),
                         (Reward, ClaimText, ShowClaimButton, IsReceived, IsLocked, ButtonAnimationData, AnimatorData,
                          OnRewardClick),
                         (), ())
};

class MicroPassRewardViewModelHolder : public ViewModelHolder<MicroPassRewardViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassRewardViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// Item must be set before the model reaches a stage view model, which dereferences it without a
// check.
struct MicroPassStageModel {
    Ref<MicroPassItem> Item;
    bool IsCurrent = false; // the one that fills now
};

class MicroPassStageViewModel : public ViewModel<MicroPassStageModel>, public INamedItem {
public:
    explicit MicroPassStageViewModel(MicroPassStageModel model) { SetModel(std::move(model)); }
    ~MicroPassStageViewModel() override;

    Property<std::string> Number;
    Property<Ref<IViewModel>> FreeReward, EpicReward; // The window shows none where there is none.
    // The Exist flags tell whether the reward beside them is null.
    Property<bool> FreeRewardExist, EpicRewardExist, IsProgressActive;
    Property<float> Progress;
    Property<bool> BlurProgress; // Nothing stands before the first stage: its bar begins softly.
    // Starts in StateFilled with each UpdateStaticData, so set another state after the model and
    // not before it.
    Property<Ref<AnimatorData>> ProgressAnimatorData;

    // Needs Number to be filled: reward id 7 gives reward_7.
    std::string Name() const override { return "reward_" + Number.Value(); }
    void UpdateStaticData() override;
    void UnlockRewards(bool isPremiumBought);
    // The name is a state of the bound animator and has to match it exactly.
    void SetAnimation(std::string name) { ProgressAnimatorData.SetValue(InState(std::move(name))); }

private:
    BOOST_DESCRIBE_CLASS(MicroPassStageViewModel, (),
                         (Number, FreeReward, EpicReward, FreeRewardExist, EpicRewardExist, IsProgressActive, Progress,
                          BlurProgress, ProgressAnimatorData),
                         (), ())
};

class MicroPassStageViewModelHolder : public ViewModelHolder<MicroPassStageViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassStageViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class MicroPassStageWidget : public FlexibleScrollWidget {
    BOOST_DESCRIBE_CLASS(MicroPassStageWidget, (FlexibleScrollWidget), (), (), ())
};

} // namespace orvanta
