/*
 * Declares two views whose animations are driven by bound values: one repeats while a bool is
 * true, the other plays once for each accepted data object. Their pictures are described fields,
 * and a missing one is skipped or keeps the animation from starting.
 */
#pragma once
// Attention and entrance animations of single features.

#include "engine/ui/Image.h"
#include "ui/motion/UIShiny.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/views/MotionViews.h"

namespace orvanta {

class VipSubscriptionWidgetAnimationView : public AnimatedView<bool, Transform> { // again and again, while true
public:
    void Stop() { _sequence.Kill(); }
    void SetItemsToInitialState();

private:
    void Show(Transform& element, const bool& value) override;
    Handle<UIShiny> back, vipIcon;
    Handle<RectTransform> profitCounter;
    // Zero leaves the lights and pauses of a round without pulses.
    int32_t profitScalePulsesCount = 3;
    BOOST_DESCRIBE_CLASS(VipSubscriptionWidgetAnimationView, (ValueView), (), (),
                         (back, vipIcon, profitCounter, profitScalePulsesCount))
};

struct ZergPlaceIconData : RefCounted {
    Handle<Image> FlyFromIcon;
    Callback<void()> CompletedCallback; // never for a flight that was stopped
};

class ZergPlaceIconAnimationView : public ValueViewBase<Ref<ZergPlaceIconData>> { // an icon flies to its place
public:
    using Data = ZergPlaceIconData;
    // Seconds for the move and the scaling alike, which run side by side.
    static constexpr float Duration = 0.3f;
    void OnCreate() override;
    void OnDisable() override;

protected:
    void OnValueChanged(const Ref<Data>& value) override;

private:
    void Stop();
    void DestroyAnimatingItem();
    void Fly(Image& copy, Vector2 start, Vector2 end, const Ref<Data>& value);
    void Shine();
    Handle<Image> target;
    Handle<UIShiny> shinyEffect;
    // Seconds from the start of the light until the effect is disabled.
    float shinyEffectKillInterval = 0.5f;
    // The flying copy; empty while nothing flies.
    Handle<Image> _animatingItem;
    RunningTween _sequence, _shinySequence;
    BOOST_DESCRIBE_CLASS(ZergPlaceIconAnimationView, (ValueView), (), (),
                         (target, shinyEffect, shinyEffectKillInterval))
};

} // namespace orvanta
