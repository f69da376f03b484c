/*
 * Plays a combined scale, move and fade on an interface element. The first look is stored once,
 * and each start stops the running sequence, restores that look and builds a new sequence.
 */
#include "visuals/animation/AnimationScaleUp.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<AnimationScaleUp> registered;

// Call it only while the element is at rest, since later resets restore whatever is read here.
void AnimationScaleUp::CacheDefaultParams() {
    _initialScale = target->LocalScale();
    _initialPosition = target->AnchoredPosition();
    if (canvasGroup) _initialAlpha = canvasGroup->Alpha();
}

void AnimationScaleUp::StartAnimation(Callback<void()> onComplete) {
    ResetAnimation();
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    sequence->Append(Tweens::Scale(*target, scale, duration)->SetEase(ease));
    // The offset is subtracted: from y 20 with movePosY 100 the move ends at -80.
    sequence->Join(Tweens::AnchoredMoveY(*target, _initialPosition.y - movePosY, duration)->SetEase(ease));
    if (canvasGroup) sequence->Join(Tweens::Fade(*canvasGroup, 0.5f, duration)->SetEase(ease));
    _sequence = sequence->SetUnscaled()->SetOwner(GetSceneObject())->OnComplete(std::move(onComplete));
}

void AnimationScaleUp::ResetAnimation() {
    StopAnimation();
    target->SetLocalScale(_initialScale);
    target->SetAnchoredPosition(_initialPosition);
    if (canvasGroup) canvasGroup->SetAlpha(_initialAlpha);
}

void AnimationScaleUp::StopAnimation() {
    // The field is emptied before the kill, so a second stop finds nothing to do.
    if (const Ref<Tween> running = std::exchange(_sequence, nullptr)) running->Kill();
}

} // namespace orvanta
