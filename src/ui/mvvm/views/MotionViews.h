#pragma once
// Views that show, hide and point out parts of a screen with short animations, in unscaled time. A new value stops the
// running one where it stands; unless a view says otherwise, the callback of the stopped value is never called.

#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

class RunningTween { // at most one; ends with its view
public:
    ~RunningTween() { Kill(); }
    void Kill() {
        if (Ref<Tween> running = std::exchange(_tween, nullptr)) running->Kill();
    }
    Ref<Tween> Run(Ref<Tween> tween, Component& view) {
        Kill();
        _tween = tween;
        return tween->SetUnscaled()->SetOwner(view.GetSceneObject());
    }
    bool IsPlaying() const { return _tween && _tween->IsPlaying(); }
    const Ref<Tween>& Get() const { return _tween; }

private:
    Ref<Tween> _tween;
};

// Value1: show, Value2: instantly
class AppearanceAnimationView : public ValueViewBase<Ref<Mvvm2Param<bool, bool>>> {
public:
    void OnCreate() override;
    void OnRemoved() override;

protected:
    void OnValueChanged(const Ref<Mvvm2Param<bool, bool>>& value) override;

private:
    void Finish(bool show, const Ref<Mvvm2Param<bool, bool>>& value);
    void SetUsable(bool usable);
    Handle<RectTransform> animationRoot;
    Vector2 hiddenPositionOffset, shownPositionOffset;
    float showDuration = 0.2f, hideDuration = 0.2f;
    Ease showEasing = Ease::OutBack, hideEasing = Ease::InBack;
    bool dontChangeAlpha = false;
    Handle<CanvasGroup> _canvasGroup;
    Vector2 _defaultPosition;
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(AppearanceAnimationView, (ValueView), (), (),
                         (animationRoot, hiddenPositionOffset, shownPositionOffset, showDuration, hideDuration,
                          showEasing, hideEasing, dontChangeAlpha))
};

// Value1: show, Value2: instantly. Slides between two places, hidden once it has left.
class ZergUnitInfoPanelAppearanceAnimationView : public ValueViewBase<Ref<Mvvm2Param<bool, bool>>> {
public:
    void OnCreate() override;
    void OnRemoved() override;

protected:
    void OnValueChanged(const Ref<Mvvm2Param<bool, bool>>& value) override;

private:
    void Finish(bool show, const Ref<Mvvm2Param<bool, bool>>& value);
    Handle<RectTransform> animationRoot;
    float hiddenXPosition = 0, shownXPosition = 0, showDuration = 0.2f, hideDuration = 0.2f;
    Ease showEasing = Ease::OutBack, hideEasing = Ease::InBack;
    Handle<CanvasGroup> _canvasGroup;
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(ZergUnitInfoPanelAppearanceAnimationView, (ValueView), (), (),
                         (animationRoot, hiddenXPosition, shownXPosition, showDuration, hideDuration, showEasing,
                          hideEasing))
};

// Value1: opacity, Value2: instantly
class CanvasGroupAlphaAnimationView : public PartView<Ref<Mvvm2Param<float, bool>>, CanvasGroup, Heeds::Always> {
public:
    void OnRemoved() override;

private:
    void Show(CanvasGroup& group, const Ref<Mvvm2Param<float, bool>>& value) override;
    float fadeDuration = 0.4f;
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(CanvasGroupAlphaAnimationView, (ValueView), (), (), (fadeDuration))
};

struct AlphaWithScaleData : RefCounted {
    bool AnimateAlpha = false, AlphaInstantly = false, NeedResetAlpha = false;
    float Alpha = 0, AlphaDuration = 0, ResetAlpha = 0;
    bool AnimateScale = false, ScaleInstantly = false, NeedResetScale = false;
    float Scale = 0, ScaleDuration = 0, ResetScale = 0;
    std::optional<bool> ForceInteractable; // none: while it can be seen
    orvanta::Callback<void()> Callback;
};

class CanvasGroupAlphaWithScaleView : public PartView<Ref<AlphaWithScaleData>, CanvasGroup, Heeds::Always> {
public:
    using Data = AlphaWithScaleData;
    void OnRemoved() override;

private:
    void Show(CanvasGroup& group, const Ref<Data>& value) override;
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(CanvasGroupAlphaWithScaleView, (ValueView), (), (), ())
};

class PulseView : public PartView<bool, CanvasGroup, Heeds::Always> { // while true
public:
    void OnCreate() override;
    void OnRemoved() override;
    void StopAll();
    Vector3 Scale;
    float Duration = 0.25f; // of one half
    bool ByScale = true, ByAlpha = false;
    float EndAlpha = 1;
    int32_t LoopCount = -1; // halves; -1 = without end
    bool RewindOnStop = true;
    Ease PulseEase = Ease::InOutSine;

private:
    void Show(CanvasGroup& group, const bool& value) override;
    float _initAlpha = 1;
    Vector3 _initScale;
    RunningTween _scale, _alpha;
    BOOST_DESCRIBE_CLASS(PulseView, (ValueView),
                         (Scale, Duration, ByScale, ByAlpha, EndAlpha, LoopCount, RewindOnStop, PulseEase), (), ())
};

class FlipView : public PartView<bool, Transform, Heeds::Always> { // turns a card; true shows its back
    void Show(Transform& element, const bool& value) override;
    void SwitchGroups(bool back);
    Handle<RectTransform> FlipRoot;
    float flipDuration = 0; // of a quarter turn
    std::vector<Handle<CanvasGroup>> StartShowGroup, FlipedShowGroup;
    bool _isFlipped = false;
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(FlipView, (ValueView), (), (), (FlipRoot, flipDuration, StartShowGroup, FlipedShowGroup))
};

enum class AnimationActions : int32_t { ImmediatelyHide = 0, Show = 1 };
BOOST_DESCRIBE_ENUM(AnimationActions, ImmediatelyHide, Show)

class FormSquadWarResultAnimateView : public PartView<AnimationActions, Transform> { // how the war's result comes in
public:
    struct ElementsSide {
        Handle<Transform> SquadInfoRoot, SquadDamageRoot;
        std::vector<Handle<Transform>> StarRoots;
        BOOST_DESCRIBE_CLASS(ElementsSide, (), (SquadInfoRoot, SquadDamageRoot, StarRoots), (), ())
    };
    void OnRemoved() override;

private:
    void Show(Transform& element, const AnimationActions& value) override;
    std::vector<Transform*> Elements(const ElementsSide& side) const;
    Ref<Tween> Enter(Transform& element, float delay) const;
    static Ref<Tween> Punch(CanvasGroup& group, float duration, Ease ease, float delay);
    Handle<CanvasGroup> vsMark, WarLootRoot;
    ElementsSide LeftSide, RightSide;
    float positionOffset = 0, appearanceDuration = 0, warLootDuration = 0;
    Ease ease = Ease::Unset, markEase = Ease::Unset;
    float vsMarkDelay = 0, squadInfoDelay = 0, squadDamageDelay = 0, starsDelay = 0, warLootDelay = 0;
    float betweenMultipleDelay = 0;
    std::unordered_map<const Transform*, float> _defaultPositions; // along x, recorded with the first value
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(FormSquadWarResultAnimateView, (ValueView), (), (),
                         (vsMark, WarLootRoot, LeftSide, RightSide, positionOffset, appearanceDuration, warLootDuration,
                          ease, markEase, vsMarkDelay, squadInfoDelay, squadDamageDelay, starsDelay, warLootDelay,
                          betweenMultipleDelay))
};

} // namespace orvanta
