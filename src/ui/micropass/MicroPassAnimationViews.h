#pragma once

#include "ui/motion/UIShiny.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/rewards/AnimationData.h"

namespace orvanta {

struct MicroPassPulseData : RefCounted {
    explicit MicroPassPulseData(bool isShow) : IsShow(isShow) {}
    bool IsShow;
};

Ref<AnimatorData> InState(std::string name);

// It draws attention to what can be had: a text swells, and its icon shines. The claim button does so all the time, the
// title of the paid line after each pause.
class AnimationMicroPassClaimButtonView : public ValueViewBase<Ref<MicroPassPulseData>> {
public:
    ~AnimationMicroPassClaimButtonView() override;
    void OnRemoved() override;
    Handle<RectTransform> text;
    Handle<UIShiny> iconShiny;
    float duration = 0.5f, scale = 0.2f, delay = 0; // the delay: seconds between two beats

protected:
    void OnValueChanged(const Ref<MicroPassPulseData>& value) override;

private:
    void Stop();
    void Shine(bool shines);
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(AnimationMicroPassClaimButtonView, (ValueView), (text, iconShiny, duration, scale, delay), (),
                         ())
};

class AnimationMicroPassPremiumView : public AnimationMicroPassClaimButtonView {
public:
    AnimationMicroPassPremiumView() { delay = 3; }
    ~AnimationMicroPassPremiumView() override;
    BOOST_DESCRIBE_CLASS(AnimationMicroPassPremiumView, (AnimationMicroPassClaimButtonView), (), (), ())
};

// A claimed reward flies off in two copies of its picture: one grows, then the other one rises.
class AnimationScaleUpView : public ValueViewBase<Ref<AnimationData>> {
public:
    ~AnimationScaleUpView() override;
    void OnRemoved() override;
    Handle<RectTransform> target;
    float duration = 0.5f, scale = 3, movePosY = 100;

protected:
    void OnValueChanged(const Ref<AnimationData>& value) override;

private:
    RectTransform* MakeCopy();
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(AnimationScaleUpView, (ValueView), (target, duration, scale, movePosY), (), ())
};

} // namespace orvanta
