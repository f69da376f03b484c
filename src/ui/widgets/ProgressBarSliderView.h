#pragma once

#include "engine/motion/Tween.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/widgets/ProgressBarViewModel.h"

namespace orvanta {

class RectTransform;
class Slider;
class ZoText;

class ISliderChangeView { // It shows by how much a bar has changed.
public:
    virtual ~ISliderChangeView() = default;
    virtual void SetValue(float value) = 0;
};

// Shows a progress on up to three sliders. On a gain the increased one jumps ahead and the main one follows; on a loss
// the main one drops and the decreased one follows.
class ProgressBarSliderView : public ValueViewBase<Ref<ProgressBarChangeArgs>> {
public:
    ProgressBarSliderView();
    ~ProgressBarSliderView() override;
    void OnRemoved() override;
    Handle<Transform> ProgressEndRoot; // The text of a change appears here.

private:
    void OnValueChanged(const Ref<ProgressBarChangeArgs>& args) override;
    void Animate(const Ref<ProgressBarViewModel>& model);
    void FillSliders(const ProgressBarViewModel& model, bool isInstantly);
    void Fill(const Handle<Slider>& slider, float fraction, bool animated);
    void ShowChange(float target);
    void Tell(const ProgressBarViewModel& model, bool isComplete);
    void KillSequence();

    Handle<Slider> _mainProgressSlider, _increasedProgressSlider, _decreasedProgressSlider;
    float _startDelay = 0, _sliderFillDuration = 0.5f; // seconds
    Ease _sliderFillEase = Ease::Unset;
    Handle<ZoText> _progressText;
    Handle<RectTransform> _changeEffectRoot;
    Handle<SceneObject> _changeEffectPrefab;
    float _currentProgress = 0;           // is shown now
    std::optional<float> _targetProgress; // came last
    Ref<TweenSequence> _sequence;
    BOOST_DESCRIBE_CLASS(ProgressBarSliderView, (ValueView), (ProgressEndRoot), (),
                         (_mainProgressSlider, _increasedProgressSlider, _decreasedProgressSlider, _startDelay,
                          _sliderFillDuration, _sliderFillEase, _progressText, _changeEffectRoot, _changeEffectPrefab))
};

class ProgressBarChangeEffectTextView : public Component, public ISliderChangeView { // "+25" floats off and ends.
public:
    ~ProgressBarChangeEffectTextView() override;
    void OnStart() override;
    void OnDisable() override;
    void SetValue(float value) override;

private:
    Handle<RectTransform> _root;
    Handle<ZoText> _valueText;
    float _alphaDuration = 1, _movingDuration = 1; // seconds
    AnimationCurve _alphaCurve;
    Vector3 _movingDirection;
    Ease _movingEase = Ease::Unset;
    Ref<TweenSequence> _sequence;
    BOOST_DESCRIBE_CLASS(ProgressBarChangeEffectTextView, (Component), (), (),
                         (_root, _valueText, _alphaDuration, _movingDuration, _alphaCurve, _movingDirection,
                          _movingEase))
};

} // namespace orvanta
