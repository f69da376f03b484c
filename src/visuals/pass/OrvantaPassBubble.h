/*
 * Declares the pass bubble's data, its view model, the component that holds the model, and a
 * separate pop-up animator. Data flows from the plain struct into the properties through
 * UpdateStaticData, and a click flows back out through a static event.
 */
#pragma once

#include "engine/motion/Tween.h"
#include "model/world/Label.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

struct OrvantaPassBubbleData {
    std::string Title;
    float ProgressValue = 0; // towards the next reward, 0 to 1
    Label ProgressCounterText;
    std::string RewardIdText;
    bool IsGoldenPass = false;
};

class OrvantaPassBubbleViewModel : public ViewModel<OrvantaPassBubbleData> {
public:
    using ViewModel::ViewModel;

    // Being static, it outlives each bubble, so a subscriber with a shorter life has to
    // unsubscribe itself.
    static inline const UIAction<> OnOrvantaPassBubbleClickedEvent;
    Property<std::string> Title, ProgressCounterText, RewardIdText;
    Property<bool> IsGoldenPass;
    Property<float> ProgressValue;

    void UpdateStaticData() override;
    void OnClick();

private:
    BOOST_DESCRIBE_CLASS(OrvantaPassBubbleViewModel, (),
                         (Title, IsGoldenPass, ProgressValue, ProgressCounterText, RewardIdText, OnClick), (), ())
};

// Advertises the season's pass on the base.
class OrvantaPassBubble : public ViewModelHolder<OrvantaPassBubbleViewModel> {
    BOOST_DESCRIBE_CLASS(OrvantaPassBubble, (ViewModelHolderBase), (), (), ())
};

class OrvantaPassBubbleScaleAnimator : public Component { // the bubble pops up, stays for a while and shrinks away
public:
    ~OrvantaPassBubbleScaleAnimator() override;
    void OnStart() override;

    // BubbleShowTime is used twice, for growing and for shrinking, so a change to it counts double
    // in the total.
    float BubbleShowTime = 0.25f, BubbleShowIdleTime = 10; // seconds

    void ShowBubbleSequence();

private:
    // Kept so that another ShowBubbleSequence can stop the one before.
    Ref<TweenSequence> _sequence;

    BOOST_DESCRIBE_CLASS(OrvantaPassBubbleScaleAnimator, (Component), (BubbleShowTime, BubbleShowIdleTime), (), ())
};

} // namespace orvanta
