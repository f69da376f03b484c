/*
 * Moves, fades, scales and turns parts of a screen when a bound value changes. The sliding and
 * fading views kill the tween in _sequence, then either set the final state at once or run a new
 * tween whose completion handler sets it and calls the value's callback. PulseView keeps no tween
 * and finds the running ones by their target instead. The squad war view also remembers where its
 * elements stood at the first value, since they have to come back there.
 */
#include "ui/mvvm/views/MotionViews.h"

#include "core/values/MathUtil.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<SlidingView> slidingView;
static const Registered<AppearanceAnimationView> appearanceAnimationView;
static const Registered<ZergUnitInfoPanelAppearanceAnimationView> zergUnitInfoPanelAppearanceAnimationView;
static const Registered<CanvasGroupAlphaAnimationView> canvasGroupAlphaAnimationView;
static const Registered<CanvasGroupAlphaWithScaleView> canvasGroupAlphaWithScaleView;
static const Registered<PulseView> pulseView;
static const Registered<FlipView> flipView;
static const Registered<FormSquadWarResultAnimateView> formSquadWarResultAnimateView;

static bool AreClose(Vector2 a, Vector2 b) {
    return MathUtil::Approximately(a.x, b.x) && MathUtil::Approximately(a.y, b.y);
}

// ---- A part that slides in and out

SlidingView::~SlidingView() = default;

void SlidingView::SetInteractable(bool interactable) {
    if (!dontChangeAlpha) GetPart()->SetUsable(interactable);
}

// The common end of the three ways through Show: the instant one, the one where the part is
// already in place, and the completed slide. Alpha drops to 0 only here, so a part that hides
// stays visible while it slides out.
void SlidingView::Finish(const ShowInstantly& value) {
    if (!dontChangeAlpha) GetPart()->SetAlpha(value->Value1 ? 1 : 0);
    SetInteractable(value->Value1);
    value->Callback();
}

void SlidingView::OnValueChanged(const ShowInstantly& value) {
    // Stopped first, so the old slide can no longer complete and set alpha and usability for a
    // value that is out of date.
    Stop();
    AnimatedView::OnValueChanged(value);
}

void SlidingView::Show(CanvasGroup& group, const ShowInstantly& value) {
    const bool show = value->Value1;
    const Vector2 target = PlaceOf(show);
    if (value->Value2) {
        animationRoot->SetAnchoredPosition(target);
        return Finish(value);
    }
    // No input while the part moves; Finish gives it back if the part is shown.
    SetInteractable(false);
    if (show) group.SetAlpha(1);
    // With no distance to cover, the callback comes now instead of after a full duration.
    if (AreClose(animationRoot->AnchoredPosition(), target)) return Finish(value);
    _sequence.Run(Tweens::AnchoredMove(*animationRoot, target, show ? showDuration : hideDuration), *this)
        ->SetEase(show ? showEasing : hideEasing)
        ->OnComplete(Owned(this, [this, value] { Finish(value); }));
}

void AppearanceAnimationView::OnCreate() {
    // Recorded before the base class goes on, because PlaceOf adds its offsets to this place: from
    // (10, 0), a hidden offset of (0, -200) gives (10, -200).
    _defaultPosition = animationRoot->AnchoredPosition();
    SlidingView::OnCreate();
}

Vector2 ZergUnitInfoPanelAppearanceAnimationView::PlaceOf(bool shown) const {
    // The height is read at each call, so the part only slides sideways.
    return {shown ? shownXPosition : hiddenXPosition, animationRoot->AnchoredPosition().y};
}

// ---- Groups that fade

void CanvasGroupAlphaAnimationView::OnValueChanged(const AlphaInstantly& value) {
    _sequence.Kill();
    AnimatedView::OnValueChanged(value);
}

void CanvasGroupAlphaAnimationView::Show(CanvasGroup& group, const AlphaInstantly& value) {
    const float target = std::clamp(value->Value1, 0.0f, 1.0f);
    // Decided by the target and not by the present alpha: a group that fades to 0 loses input at
    // the start of the fade, and one that fades in has it from the start.
    group.SetUsable(target > 0);
    if (value->Value2) group.SetAlpha(target);
    if (value->Value2 || MathUtil::Approximately(group.Alpha(), target)) return value->Callback();
    _sequence.Run(Tweens::Fade(group, target, fadeDuration), *this)->OnComplete(Owned(this, [this, target, value] {
        GetPart()->SetUsable(target > 0);
        value->Callback();
    }));
}

void CanvasGroupAlphaWithScaleView::OnValueChanged(const Ref<Data>& value) {
    _sequence.Kill();
    AnimatedView::OnValueChanged(value);
}

void CanvasGroupAlphaWithScaleView::Show(CanvasGroup& group, const Ref<Data>& value) {
    const float alpha = std::clamp(value->Alpha, 0.0f, 1.0f);
    // While the animation runs, the group takes input only if ForceInteractable is true. Without a
    // forced value, the target alpha decides at the end.
    group.SetUsable(value->ForceInteractable.value_or(false));
    // This may stay empty if everything is set instantly. It is run all the same, so usability and
    // the callback are handled in one place, on completion.
    Ref<TweenSequence> sequence = TweenSequence::Create();
    if (value->AnimateAlpha && value->AlphaInstantly) {
        group.SetAlpha(alpha);
    } else if (value->AnimateAlpha) {
        if (value->NeedResetAlpha) group.SetAlpha(value->ResetAlpha);
        // After a reset the comparison is with ResetAlpha: from 0 to 1 there is a fade, from 1 to
        // 1 there is none.
        if (!MathUtil::Approximately(group.Alpha(), alpha))
            sequence->Append(Tweens::Fade(group, alpha, value->AlphaDuration));
    }
    Transform& element = GetTransform();
    const Vector3 scale{value->Scale, value->Scale, value->Scale};
    if (value->AnimateScale && value->ScaleInstantly) {
        element.SetLocalScale(scale);
    } else if (value->AnimateScale) {
        if (value->NeedResetScale) element.SetLocalScale({value->ResetScale, value->ResetScale, value->ResetScale});
        sequence->Join(Tweens::Scale(element, scale, value->ScaleDuration));
    }
    _sequence.Run(sequence, *this)->OnComplete(Owned(this, [this, alpha, value] {
        GetPart()->SetUsable(value->ForceInteractable.value_or(alpha > 0));
        value->Callback();
    }));
}

// ---- Pulses and flips

void PulseView::OnCreate() {
    _canvasGroup = GetComponent<CanvasGroup>();
    if (_canvasGroup) _initAlpha = _canvasGroup->Alpha();
    _initScale = GetTransform().LocalScale();
    PartView::OnCreate();
}

void PulseView::OnRemoved() {
    PartView::OnRemoved();
    StopAll();
}

void PulseView::StopAll() {
    Tweens::KillAll(GetTransform());
    if (!_canvasGroup) return;
    Tweens::KillAll(*_canvasGroup);
    if (!RewindOnStop) return;
    // Without this, a pulse stopped at scale 1.1 would become the start of the next one, which
    // would then swing between 1.1 and Scale.
    GetTransform().SetLocalScale(_initScale);
    _canvasGroup->SetAlpha(_initAlpha);
}

void PulseView::Show(Transform& element, const bool& value) {
    // Done for true as well, so a repeated true starts one new pulse instead of adding a second to
    // the first.
    StopAll();
    if (!value) return;
    const auto pulse = [this](const Ref<Tween>& half) {
        // Each repeat runs the tween the other way, so a LoopCount of 2 with the default Duration
        // goes out and back in 2 * 0.25 = 0.5 seconds.
        half->SetRepeats(LoopCount, true)->SetEase(PulseEase)->SetUnscaled()->SetOwner(GetSceneObject());
    };
    if (ByScale) pulse(Tweens::Scale(element, Scale, Duration));
    if (ByAlpha && _canvasGroup) pulse(Tweens::Fade(*_canvasGroup, EndAlpha, Duration));
}

void FlipView::Show(Transform&, const bool& value) {
    // The view starts unflipped, so a first false does nothing.
    if (value == _isFlipped) return;
    _isFlipped = value;
    // The groups that it had not switched yet are left out.
    if (_sequence.IsPlaying()) _sequence.Get()->Complete();
    Ref<TweenSequence> sequence = TweenSequence::Create();
    // At 90 degrees the card is seen edge on, so the groups can change places unseen. It then
    // turns back to 0 and not on to 180, which would show the back mirrored.
    sequence->Append(Tweens::LocalTurn(*FlipRoot, {0, 90, 0}, flipDuration));
    sequence->Call(Owned(this, [this, value] { SwitchGroups(value); }));
    sequence->Append(Tweens::LocalTurn(*FlipRoot, {0, 0, 0}, flipDuration));
    _sequence.Run(sequence, *this);
}

void FlipView::SwitchGroups(bool back) {
    const auto show = [](const std::vector<Handle<CanvasGroup>>& groups, bool visible) {
        for (const Handle<CanvasGroup>& group : groups) {
            if (!group) continue;
            group->SetAlpha(visible ? 1 : 0);
            group->SetUsable(visible);
        }
    };
    show(StartShowGroup, !back);
    show(FlipedShowGroup, back);
}

// ---- The result of a squad war

std::vector<Transform*> FormSquadWarResultAnimateView::Elements(const ElementsSide& side) const {
    std::vector<Transform*> elements{side.SquadInfoRoot.Get(), side.SquadDamageRoot.Get()};
    for (const Handle<Transform>& star : side.StarRoots) elements.push_back(star.Get());
    // Unset handles are dropped, so the caller may dereference each element.
    std::erase(elements, nullptr);
    return elements;
}

Ref<Tween> FormSquadWarResultAnimateView::Enter(Transform& element, float delay) const {
    // The target is the recorded x and not a distance: an element at 100 that was shifted by -500
    // to -400 comes back to 100. The lookup throws for an element that was not recorded.
    return Tweens::LocalMoveX(element, _defaultPositions.at(&element), appearanceDuration)
        ->SetEase(ease)
        ->SetDelay(delay);
}

Ref<Tween> FormSquadWarResultAnimateView::Punch(CanvasGroup& group, float duration, Ease ease, float delay) {
    // Set at once and not after the delay, so the group is invisible while it waits and then grows
    // from 0.7 to full size.
    group.SetAlpha(0);
    group.GetTransform().SetLocalScale({0.7f, 0.7f, 0.7f});
    Ref<TweenSequence> punch = TweenSequence::Create();
    punch->Join(Tweens::Fade(group, 1, duration));
    punch->Join(Tweens::Scale(group.GetTransform(), 1, duration)->SetEase(ease));
    return punch->SetDelay(delay);
}

static void Shift(Transform& element, float way) {
    element.SetLocalPosition(element.LocalPosition() + Vector3{way, 0, 0});
}

void FormSquadWarResultAnimateView::Show(Transform&, const AnimationActions& value) {
    const std::vector<Transform*> left = Elements(LeftSide), right = Elements(RightSide);
    // This must come before the shifts below, or a shifted place would be taken for the one to
    // return to.
    if (_defaultPositions.empty())
        for (const auto* side : {&left, &right})
            for (const Transform* element : *side) _defaultPositions[element] = element->LocalPosition().x;
    _sequence.Kill();
    if (value == AnimationActions::ImmediatelyHide) {
        for (Transform* element : left) Shift(*element, -positionOffset);
        for (Transform* element : right) Shift(*element, positionOffset);
    }
    if (value != AnimationActions::Show) return;
    // Everything is inserted at time 0, so the delay given to each tween decides when it starts.
    Ref<TweenSequence> sequence = TweenSequence::Create();
    if (vsMark) sequence->Insert(0, Punch(*vsMark, appearanceDuration, markEase, vsMarkDelay));
    for (const ElementsSide* side : {&LeftSide, &RightSide}) {
        if (side->SquadInfoRoot) sequence->Insert(0, Enter(*side->SquadInfoRoot, squadInfoDelay));
        if (side->SquadDamageRoot) sequence->Insert(0, Enter(*side->SquadDamageRoot, squadDamageDelay));
        for (const Handle<Transform>& star : side->StarRoots)
            if (star) sequence->Insert(0, Enter(*star, starsDelay + betweenMultipleDelay));
    }
    if (WarLootRoot) sequence->Insert(0, Punch(*WarLootRoot, warLootDuration, markEase, warLootDelay));
    _sequence.Run(sequence, *this);
}

} // namespace orvanta
