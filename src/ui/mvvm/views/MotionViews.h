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

template <class T, class Part, Heeds heeds = Heeds::ViewModel>
class AnimatedView : public PartView<T, Part, heeds> { // with one animation, which ends with the view
public:
    void OnRemoved() override {
        PartView<T, Part, heeds>::OnRemoved();
        _sequence.Kill();
    }

protected:
    RunningTween _sequence;
};

using ShowInstantly = Ref<Mvvm2Param<bool, bool>>; // Value1: show, Value2: instantly

class SlidingView : public AnimatedView<ShowInstantly, CanvasGroup> { // a part that slides in and out
public:
    ~SlidingView() override;
    void Stop() { _sequence.Kill(); }
    void SetInteractable(bool interactable);

protected:
    virtual Vector2 PlaceOf(bool shown) const = 0;
    void OnValueChanged(const ShowInstantly& value) override;
    Handle<RectTransform> animationRoot;
    bool dontChangeAlpha = false; // nor whether it can be used

private:
    void Show(CanvasGroup& group, const ShowInstantly& value) override;
    void Finish(const ShowInstantly& value);
    float showDuration = 0.2f, hideDuration = 0.2f;
    Ease showEasing = Ease::OutBack, hideEasing = Ease::InBack;
    BOOST_DESCRIBE_CLASS(SlidingView, (ValueView), (), (animationRoot),
                         (showDuration, hideDuration, showEasing, hideEasing))
};

class AppearanceAnimationView : public SlidingView { // between two places beside that of its template
public:
    void OnCreate() override;

private:
    Vector2 PlaceOf(bool shown) const override {
        return _defaultPosition + (shown ? shownPositionOffset : hiddenPositionOffset);
    }
    Vector2 hiddenPositionOffset, shownPositionOffset, _defaultPosition;
    BOOST_DESCRIBE_CLASS(AppearanceAnimationView, (SlidingView), (), (dontChangeAlpha),
                         (hiddenPositionOffset, shownPositionOffset))
};

class ZergUnitInfoPanelAppearanceAnimationView : public SlidingView { // between two places on its line
    Vector2 PlaceOf(bool shown) const override;
    float hiddenXPosition = 0, shownXPosition = 0;
    BOOST_DESCRIBE_CLASS(ZergUnitInfoPanelAppearanceAnimationView, (SlidingView), (), (),
                         (hiddenXPosition, shownXPosition))
};

using AlphaInstantly = Ref<Mvvm2Param<float, bool>>; // Value1: opacity, Value2: instantly

class CanvasGroupAlphaAnimationView : public AnimatedView<AlphaInstantly, CanvasGroup, Heeds::Always> {
protected:
    void OnValueChanged(const AlphaInstantly& value) override;

private:
    void Show(CanvasGroup& group, const AlphaInstantly& value) override;
    float fadeDuration = 0.4f;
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

class CanvasGroupAlphaWithScaleView : public AnimatedView<Ref<AlphaWithScaleData>, CanvasGroup, Heeds::Always> {
public:
    using Data = AlphaWithScaleData;

protected:
    void OnValueChanged(const Ref<Data>& value) override;

private:
    void Show(CanvasGroup& group, const Ref<Data>& value) override;
    BOOST_DESCRIBE_CLASS(CanvasGroupAlphaWithScaleView, (ValueView), (), (), ())
};

class PulseView : public PartView<bool, Transform, Heeds::Always> { // while true
public:
    void OnCreate() override;
    void OnRemoved() override;
    void StopAll(); // all that moves its element or fades its group
    Vector3 Scale;
    float Duration = 0.25f; // of one half
    bool ByScale = true, ByAlpha = false;
    float EndAlpha = 1;
    int32_t LoopCount = -1; // halves; -1 = without end
    bool RewindOnStop = true;
    Ease PulseEase = Ease::InOutSine;

private:
    void Show(Transform& element, const bool& value) override;
    Handle<CanvasGroup> _canvasGroup; // may be missing: then it neither fades nor rewinds
    float _initAlpha = 1;
    Vector3 _initScale;
    BOOST_DESCRIBE_CLASS(PulseView, (ValueView),
                         (Scale, Duration, ByScale, ByAlpha, EndAlpha, LoopCount, RewindOnStop, PulseEase), (), ())
};

class FlipView : public AnimatedView<bool, Transform, Heeds::Always> { // turns a card; true shows its back
    void Show(Transform& element, const bool& value) override;
    void SwitchGroups(bool back);
    Handle<RectTransform> FlipRoot;
    float flipDuration = 0; // of a quarter turn
    std::vector<Handle<CanvasGroup>> StartShowGroup, FlipedShowGroup;
    bool _isFlipped = false;
    BOOST_DESCRIBE_CLASS(FlipView, (ValueView), (), (), (FlipRoot, flipDuration, StartShowGroup, FlipedShowGroup))
};

enum class AnimationActions : int32_t { ImmediatelyHide = 0, Show = 1 };
BOOST_DESCRIBE_ENUM(AnimationActions, ImmediatelyHide, Show)

// How the result of a squad war comes in.
class FormSquadWarResultAnimateView : public AnimatedView<AnimationActions, Transform> {
public:
    struct ElementsSide {
        Handle<Transform> SquadInfoRoot, SquadDamageRoot;
        std::vector<Handle<Transform>> StarRoots;
        BOOST_DESCRIBE_CLASS(ElementsSide, (), (SquadInfoRoot, SquadDamageRoot, StarRoots), (), ())
    };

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
    BOOST_DESCRIBE_CLASS(FormSquadWarResultAnimateView, (ValueView), (), (),
                         (vsMark, WarLootRoot, LeftSide, RightSide, positionOffset, appearanceDuration, warLootDuration,
                          ease, markEase, vsMarkDelay, squadInfoDelay, squadDamageDelay, starsDelay, warLootDelay,
                          betweenMultipleDelay))
};

} // namespace orvanta
