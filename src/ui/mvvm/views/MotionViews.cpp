#include "ui/mvvm/views/MotionViews.h"

#include "core/MathUtil.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<AppearanceAnimationView> appearanceAnimationView;
static const Registered<ZergUnitInfoPanelAppearanceAnimationView> zergUnitInfoPanelAppearanceAnimationView;
static const Registered<CanvasGroupAlphaAnimationView> canvasGroupAlphaAnimationView;
static const Registered<CanvasGroupAlphaWithScaleView> canvasGroupAlphaWithScaleView;
static const Registered<PulseView> pulseView;
static const Registered<FlipView> flipView;
static const Registered<FormSquadWarResultAnimateView> formSquadWarResultAnimateView;

static void MakeUsable(CanvasGroup& group, bool usable) {
    group.SetInteractable(usable);
    group.SetBlocksRaycasts(usable);
}

static bool AreClose(Vector2 a, Vector2 b) {
    return MathUtil::Approximately(a.x, b.x) && MathUtil::Approximately(a.y, b.y);
}

// ---- A part that slides in and out

void AppearanceAnimationView::OnCreate() {
    _canvasGroup = GetComponent<CanvasGroup>();
    _defaultPosition = animationRoot->AnchoredPosition();
    ValueViewBase::OnCreate();
}

void AppearanceAnimationView::OnRemoved() {
    ValueViewBase::OnRemoved();
    _sequence.Kill();
}

void AppearanceAnimationView::SetUsable(bool usable) {
    if (!dontChangeAlpha) MakeUsable(*_canvasGroup, usable);
}

void AppearanceAnimationView::Finish(bool show, const Ref<Mvvm2Param<bool, bool>>& value) {
    if (!dontChangeAlpha) _canvasGroup->SetAlpha(show ? 1 : 0);
    SetUsable(show);
    value->Callback();
}

void AppearanceAnimationView::OnValueChanged(const Ref<Mvvm2Param<bool, bool>>& value) {
    _sequence.Kill();
    if (!HasViewModel() || !value) return;
    const bool show = value->Value1;
    const Vector2 target = _defaultPosition + (show ? shownPositionOffset : hiddenPositionOffset);
    if (value->Value2) {
        animationRoot->SetAnchoredPosition(target);
        return Finish(show, value);
    }
    SetUsable(false);
    if (show) _canvasGroup->SetAlpha(1);
    if (AreClose(animationRoot->AnchoredPosition(), target)) return Finish(show, value);
    _sequence.Run(Tweens::AnchoredMove(*animationRoot, target, show ? showDuration : hideDuration), *this)
        ->SetEase(show ? showEasing : hideEasing)
        ->OnComplete([this, show, value] { Finish(show, value); });
}

void ZergUnitInfoPanelAppearanceAnimationView::OnCreate() {
    _canvasGroup = GetComponent<CanvasGroup>();
    ValueViewBase::OnCreate();
}

void ZergUnitInfoPanelAppearanceAnimationView::OnRemoved() {
    ValueViewBase::OnRemoved();
    _sequence.Kill();
}

void ZergUnitInfoPanelAppearanceAnimationView::Finish(bool show, const Ref<Mvvm2Param<bool, bool>>& value) {
    _canvasGroup->SetAlpha(show ? 1 : 0);
    MakeUsable(*_canvasGroup, show);
    value->Callback();
}

void ZergUnitInfoPanelAppearanceAnimationView::OnValueChanged(const Ref<Mvvm2Param<bool, bool>>& value) {
    _sequence.Kill();
    if (!HasViewModel() || !value) return;
    const bool show = value->Value1;
    const float end = show ? shownXPosition : hiddenXPosition;
    if (value->Value2) {
        animationRoot->SetAnchoredPosition({end, animationRoot->AnchoredPosition().y});
        return Finish(show, value);
    }
    MakeUsable(*_canvasGroup, false);
    if (show) _canvasGroup->SetAlpha(1);
    if (MathUtil::Approximately(animationRoot->AnchoredPosition().x, end)) return Finish(show, value);
    _sequence.Run(Tweens::AnchoredMoveX(*animationRoot, end, show ? showDuration : hideDuration), *this)
        ->SetEase(show ? showEasing : hideEasing)
        ->OnComplete([this, show, value] { Finish(show, value); });
}

// ---- Groups that fade

void CanvasGroupAlphaAnimationView::OnRemoved() {
    PartView::OnRemoved();
    _sequence.Kill();
}

void CanvasGroupAlphaAnimationView::Show(CanvasGroup& group, const Ref<Mvvm2Param<float, bool>>& value) {
    _sequence.Kill();
    const float target = std::clamp(value->Value1, 0.0f, 1.0f);
    MakeUsable(group, target > 0);
    if (value->Value2) group.SetAlpha(target);
    if (value->Value2 || MathUtil::Approximately(group.Alpha(), target)) return value->Callback();
    _sequence.Run(Tweens::Fade(group, target, fadeDuration), *this)->OnComplete([this, target, value] {
        MakeUsable(*GetPart(), target > 0);
        value->Callback();
    });
}

void CanvasGroupAlphaWithScaleView::OnRemoved() {
    PartView::OnRemoved();
    _sequence.Kill();
}

void CanvasGroupAlphaWithScaleView::Show(CanvasGroup& group, const Ref<Data>& value) {
    _sequence.Kill();
    const float alpha = std::clamp(value->Alpha, 0.0f, 1.0f);
    MakeUsable(group, value->ForceInteractable.value_or(false));
    Ref<TweenSequence> sequence = TweenSequence::Create();
    if (value->AnimateAlpha && value->AlphaInstantly) {
        group.SetAlpha(alpha);
    } else if (value->AnimateAlpha) {
        if (value->NeedResetAlpha) group.SetAlpha(value->ResetAlpha);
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
    _sequence.Run(sequence, *this)->OnComplete([this, alpha, value] {
        MakeUsable(*GetPart(), value->ForceInteractable.value_or(alpha > 0));
        value->Callback();
    });
}

// ---- Pulses and flips

void PulseView::OnCreate() {
    if (const CanvasGroup* group = GetComponent<CanvasGroup>()) _initAlpha = group->Alpha();
    _initScale = GetTransform().LocalScale();
    PartView::OnCreate();
}

void PulseView::OnRemoved() {
    PartView::OnRemoved();
    StopAll();
}

void PulseView::StopAll() {
    _scale.Kill();
    _alpha.Kill();
    if (!RewindOnStop || !GetPart() || IsDestroyed()) return;
    GetTransform().SetLocalScale(_initScale);
    GetPart()->SetAlpha(_initAlpha);
}

void PulseView::Show(CanvasGroup& group, const bool& value) {
    StopAll();
    if (!value) return;
    if (ByScale)
        _scale.Run(Tweens::Scale(GetTransform(), Scale, Duration), *this)
            ->SetRepeats(LoopCount, true)
            ->SetEase(PulseEase);
    if (ByAlpha)
        _alpha.Run(Tweens::Fade(group, EndAlpha, Duration), *this)->SetRepeats(LoopCount, true)->SetEase(PulseEase);
}

void FlipView::Show(Transform&, const bool& value) {
    if (value == _isFlipped) return;
    _isFlipped = value;
    if (_sequence.IsPlaying()) _sequence.Get()->Complete(); // without the groups that it had not switched yet
    Ref<TweenSequence> sequence = TweenSequence::Create();
    sequence->Append(Tweens::LocalTurn(*FlipRoot, {0, 90, 0}, flipDuration));
    sequence->Call([this, value] { SwitchGroups(value); });
    sequence->Append(Tweens::LocalTurn(*FlipRoot, {0, 0, 0}, flipDuration));
    _sequence.Run(sequence, *this);
}

void FlipView::SwitchGroups(bool back) {
    const auto show = [](const std::vector<Handle<CanvasGroup>>& groups, bool visible) {
        for (const Handle<CanvasGroup>& group : groups) {
            if (!group) continue;
            group->SetAlpha(visible ? 1 : 0);
            MakeUsable(*group, visible);
        }
    };
    show(StartShowGroup, !back);
    show(FlipedShowGroup, back);
}

// ---- The result of a squad war

void FormSquadWarResultAnimateView::OnRemoved() {
    PartView::OnRemoved();
    _sequence.Kill();
}

std::vector<Transform*> FormSquadWarResultAnimateView::Elements(const ElementsSide& side) const {
    std::vector<Transform*> elements{side.SquadInfoRoot.Get(), side.SquadDamageRoot.Get()};
    for (const Handle<Transform>& star : side.StarRoots) elements.push_back(star.Get());
    std::erase(elements, nullptr);
    return elements;
}

Ref<Tween> FormSquadWarResultAnimateView::Enter(Transform& element, float delay) const {
    return Tweens::LocalMoveX(element, _defaultPositions.at(&element), appearanceDuration)
        ->SetEase(ease)
        ->SetDelay(delay);
}

Ref<Tween> FormSquadWarResultAnimateView::Punch(CanvasGroup& group, float duration, Ease ease, float delay) {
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
    if (_defaultPositions.empty())
        for (const auto* side : {&left, &right})
            for (const Transform* element : *side) _defaultPositions[element] = element->LocalPosition().x;
    _sequence.Kill();
    if (value == AnimationActions::ImmediatelyHide) {
        for (Transform* element : left) Shift(*element, -positionOffset);
        for (Transform* element : right) Shift(*element, positionOffset);
    }
    if (value != AnimationActions::Show) return;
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
