/*
 * Plays two animations that start when a bound value changes: an endless pulse of a text with a
 * shining icon, and a single flight of two fading copies of a reward. Each view keeps one running
 * sequence, which it kills before it starts another and when it is removed. The pulse goes on
 * until a new value stops it, while the flight ends by telling its value that it is complete.
 */
#include "ui/micropass/MicroPassAnimationViews.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"

namespace orvanta {

using Pulse = AnimationMicroPassClaimButtonView;

static const Registered<Pulse> pulse;
static const Registered<AnimationMicroPassPremiumView> premium;
static const Registered<AnimationScaleUpView> scaleUp;

AnimationMicroPassClaimButtonView::~AnimationMicroPassClaimButtonView() = default;
AnimationMicroPassPremiumView::~AnimationMicroPassPremiumView() = default;
AnimationScaleUpView::~AnimationScaleUpView() = default;

// ---- Attention

Ref<AnimatorData> InState(std::string name) {
    const auto state = New<AnimatorData>();
    state->AnimationName = std::move(name);
    return state;
}

void AnimationMicroPassClaimButtonView::OnRemoved() {
    Stop();
    ValueViewBase::OnRemoved();
}

// A beat cut off halfway leaves the text at some size in between, so its scale is set back to 1 as
// well.
void AnimationMicroPassClaimButtonView::Stop() {
    _sequence.Kill();
    Shine(false);
    if (text) text->SetLocalScale({1, 1, 1});
}

void AnimationMicroPassClaimButtonView::Shine(bool shines) {
    if (iconShiny) {
        if (shines)
            iconShiny->Play();
        else
            iconShiny->Stop();
    }
}

void AnimationMicroPassClaimButtonView::OnValueChanged(const Ref<MicroPassPulseData>& value) {
    if (!HasViewModel()) return;
    // This comes before the checks below, so that a null value or one with IsShow off also ends a
    // pulse that is running.
    Stop();
    if (!value || !value->IsShow || !text) return;
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    // The wait is part of the repeated sequence, so it comes before every beat and not just the
    // first. With a delay of 3 and a duration of 0.5 the text swells once in 3.5 seconds.
    sequence->Wait(delay).Call(Owned(this, [this] { Shine(true); }));
    sequence->Append(Tweens::Punch(*text, {scale, scale, scale}, duration, /*vibrato=*/0, /*elasticity=*/1));
    _sequence.Run(sequence, *this)->SetEase(Ease::Linear)->SetRepeats(-1);
}

// ---- A claimed reward

void AnimationScaleUpView::OnRemoved() {
    _sequence.Kill();
    ValueViewBase::OnRemoved();
}

// Lays a copy of the target over the target itself, ready to be moved, scaled and faded on its
// own.
RectTransform* AnimationScaleUpView::MakeCopy() {
    RectTransform* copy = SceneObject::Instantiate(*target, *target);
    const Rect place = target->LocalRect();
    // With both anchors on one point the size delta is the size itself, so a target of 80 by 60
    // gives a copy of 80 by 60. Stretched anchors would add the parent's size to it.
    for (const auto set : {&RectTransform::SetAnchorMin, &RectTransform::SetAnchorMax, &RectTransform::SetPivot})
        (copy->*set)({0.5f, 0.5f});
    copy->SetSizeDelta({place.width, place.height});
    copy->SetAnchoredPosition({});
    // A layout group would otherwise place the copy among its other children and work against the
    // tween.
    copy->GetSceneObject().GetOrAddComponent<LayoutElement>().SetIgnoreLayout(true);
    // The fade needs this group, which dims the copy together with its children.
    copy->GetSceneObject().GetOrAddComponent<CanvasGroup>();
    return copy;
}

void AnimationScaleUpView::OnValueChanged(const Ref<AnimationData>& value) {
    if (!HasViewModel()) return;
    _sequence.Kill();
    if (!value) return;
    // There is nothing to animate, but whoever waits for the end must still hear of it.
    if (!target) return value->OnComplete();
    RectTransform *risen = MakeCopy(), *grown = MakeCopy();
    const auto fade = [this](RectTransform& copy) {
        return Tweens::Fade(*copy.GetSceneObject().GetComponent<CanvasGroup>(), 0, duration);
    };
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    // Append starts a new step and Join runs beside it. With a duration of 0.5 one copy grows and
    // fades from 0 to 0.5 seconds, the other rises and fades from 0.5 to 1.
    sequence->Append(Tweens::Scale(*grown, scale, duration)).Join(fade(*grown));
    sequence->Append(Tweens::AnchoredMoveY(*risen, movePosY, duration)).Join(fade(*risen));
    // The callback holds handles and tests them, since a copy may be gone before the sequence
    // ends.
    const Handle<SceneObject> first(&risen->GetSceneObject()), second(&grown->GetSceneObject());
    _sequence.Run(sequence, *this)->SetEase(Ease::Linear)->OnEnd([value, first, second] {
        for (const Handle<SceneObject>& copy : {first, second})
            if (copy) DestroyObject(copy);
        value->OnComplete();
    });
}

} // namespace orvanta
