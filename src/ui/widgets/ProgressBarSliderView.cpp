/*
 * Brings the sliders and text of a progress bar to the value of its view model, at once or through
 * a tween sequence. OnValueChanged kills the old sequence, has Animate create the new one and only
 * then calls FillSliders, whose tweens join it, so this order must stay. _currentProgress is the
 * value on show, and _targetProgress the last one asked for, from which the change effect is
 * worked out. That effect is an object of its own, which fades, drifts and then destroys itself.
 */
#include "ui/widgets/ProgressBarSliderView.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<ProgressBarSliderView> sliderView;
static const Registered<ProgressBarChangeEffectTextView> changeView;

ProgressBarSliderView::ProgressBarSliderView() = default;
ProgressBarSliderView::~ProgressBarSliderView() = default;

void ProgressBarSliderView::OnRemoved() {
    ValueViewBase::OnRemoved();
    KillSequence();
}

void ProgressBarSliderView::KillSequence() {
    // The member is emptied before Kill, so a callback that runs during it finds no sequence here.
    if (const Ref<TweenSequence> sequence = std::exchange(_sequence, nullptr)) sequence->Kill();
}

void ProgressBarSliderView::OnValueChanged(const Ref<ProgressBarChangeArgs>& args) {
    // The arguments hold the model weakly. If it is gone nothing changes, and a sequence that is
    // already running goes on.
    const Ref<ProgressBarViewModel> model = args && HasViewModel() ? args->Model.Lock() : nullptr;
    if (!model) return;
    const bool isInstantly = args->IsInstantly;
    KillSequence();
    if (isInstantly) {
        _currentProgress = model->Current();
        // Listeners get an update and then a completion, as they do from an animation.
        Tell(*model, /*isComplete=*/false);
        Tell(*model, /*isComplete=*/true);
    } else {
        Animate(model);
    }
    FillSliders(*model, isInstantly);
    ShowChange(model->Current());
}

void ProgressBarSliderView::Animate(const Ref<ProgressBarViewModel>& model) {
    _sequence = TweenSequence::Create();
    _sequence->SetUnscaled()->SetOwner(GetSceneObject());
    // The callbacks hold the model by Ref, which keeps it alive for as long as the sequence keeps
    // them.
    _sequence->OnStep(Owned(this, [this, model] { Tell(*model, /*isComplete=*/false); }));
    _sequence->OnComplete(Owned(this, [this, model] { Tell(*model, /*isComplete=*/true); }));
    const auto show = [this](float value) { _currentProgress = value; };
    _sequence->Wait(_startDelay)
        .Append(Tweens::Run(_currentProgress, model->Current(), _sliderFillDuration, Owned(this, show))
                    ->SetEase(_sliderFillEase));
}

void ProgressBarSliderView::Tell(const ProgressBarViewModel& model, bool isComplete) {
    if (isComplete)
        model.OnComplete.ActionReference()(UIEventArgs(this));
    else
        model.OnUpdate.ActionReference()(UIEventArgsWithObj(this, _currentProgress));
    // The text is made from the value on show, so it counts along with the animation.
    if (_progressText) _progressText->SetText(model.ProgressFormat(model, _currentProgress));
}

void ProgressBarSliderView::FillSliders(const ProgressBarViewModel& model, bool isInstantly) {
    const float range = model.Max() - model.Min();
    // With Min 20, Max 120 and a current value of 70 this is 0.5. An empty range gives 0 instead
    // of a division by zero.
    const float fraction = range == 0 ? 0 : Maths::Clamp01((model.Current() - model.Min()) / range);
    // The gap between the sliders shows the change. From 0.3 to 0.5 this one jumps ahead and the
    // main one grows after it; from 0.5 to 0.3 the main one jumps and the decreased one shrinks
    // after it.
    if (const auto& slider = _increasedProgressSlider) Fill(slider, fraction, /*animated=*/false);
    if (const auto& slider = _mainProgressSlider)
        Fill(slider, fraction, !isInstantly && fraction > slider->NormalizedValue());
    if (const auto& slider = _decreasedProgressSlider)
        Fill(slider, fraction, !isInstantly && fraction < slider->NormalizedValue());
}

// Pass animated only while _sequence exists; FillSliders sees to that by leaving it false for an
// instant change.
void ProgressBarSliderView::Fill(const Handle<Slider>& slider, float fraction, bool animated) {
    if (!animated) return slider->SetNormalizedValue(fraction);
    // The start is read once, so each step blends between fixed ends. The handle is tested at
    // every step, as the slider may be gone before the tween ends.
    const auto show = [slider, from = slider->NormalizedValue(), fraction](float share) {
        if (slider) slider->SetNormalizedValue(Maths::Lerp(from, fraction, share));
    };
    _sequence->Join(Tweens::Run(0, 1, _sliderFillDuration, show)->SetEase(_sliderFillEase));
}

void ProgressBarSliderView::ShowChange(float target) { // What is shown for the first time has not changed.
    // The new target is stored even if no effect is set up, so the next difference is right. Going
    // from 40 to 55 gives 15, and the first call gives 0 because the optional is still empty.
    const float delta = target - std::exchange(_targetProgress, target).value_or(target);
    if (!_changeEffectRoot || !_changeEffectPrefab || Maths::Nearly(delta, 0)) return;
    SceneObject& effect = *SceneObject::Instantiate(*_changeEffectPrefab, *_changeEffectRoot);
    if (ProgressEndRoot) effect.GetTransform().SetPosition(ProgressEndRoot->Position());
    if (auto* view = effect.GetComponent<ISliderChangeView>()) view->SetValue(delta);
}

ProgressBarChangeEffectTextView::~ProgressBarChangeEffectTextView() = default;

void ProgressBarChangeEffectTextView::SetValue(float value) {
    const int64_t whole = Maths::ToLong(std::round(value));
    // The minus sign comes from the number itself: 2.6 reads "+3", -2.6 reads "-3", and 0.3 reads
    // "0" with no sign.
    _valueText->SetText((whole > 0 ? "+" : "") + std::to_string(whole));
}

void ProgressBarChangeEffectTextView::OnStart() {
    // The colour is captured at the start, so only its alpha follows the curve.
    const auto fade = [this, color = _valueText->GetColor()](float share) {
        _valueText->SetColor({color.r, color.g, color.b, _alphaCurve.Evaluate(share)});
    };
    const auto move = [this, start = _root->LocalPosition()](float share) {
        _root->SetLocalPosition(Lerp(start, start + _movingDirection, share));
    };
    _sequence = TweenSequence::Create();
    // Fade and drift run side by side with durations of their own, and the object is destroyed
    // when the whole sequence is complete.
    _sequence->Append(Tweens::Run(0, 1, _alphaDuration, Owned(this, fade)))
        .Join(Tweens::Run(0, 1, _movingDuration, Owned(this, move))->SetEase(_movingEase));
    _sequence->SetUnscaled()->SetOwner(GetSceneObject())->OnComplete(Owned(this, [this] {
        DestroyObject(&GetSceneObject());
    }));
}

void ProgressBarChangeEffectTextView::OnDisable() {
    if (_sequence) _sequence->Kill();
    // An effect that is disabled midway is removed, not resumed. The test keeps it from being
    // destroyed again when the disabling is itself part of its destruction.
    if (!GetSceneObject().IsEnding()) DestroyObject(&GetSceneObject());
}

} // namespace orvanta
