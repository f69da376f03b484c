#pragma once

#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class DisplayNumberDigits;
class UIRewardItemsFlyToPosition;

// One flight of items to their counter.
class UIRewardItemsParticlesPositions : public GuiVfxEffectBase {
public:
    ~UIRewardItemsParticlesPositions() override;
    Handle<UIRewardItemsFlyToPosition> Flight;
    Ref<GuiVfxEffectController::ParametersReceiveCurrencyEffect> Data;

protected:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override { Fly().Forget(); }
    void ResetEffect() override;
    void OnCompleted() override { TellArrival(); } // An effect that is stopped early still lets the counter rise.

private:
    Task<> Fly();
    void TellArrival() { std::exchange(_onStarsTargetReachedCallback, {})(); }

    Callback<void()> _onStarsTargetReachedCallback;
    BOOST_DESCRIBE_CLASS(UIRewardItemsParticlesPositions, (GuiVfxEffectBase), (Flight), (), ())
};

// Announces an amount: a panel counts up to it, and after a tap, or a moment later by itself, the items fly.
class UIReceiveCurrencyEffect : public UIRewardItemsParticlesPositions {
public:
    ~UIReceiveCurrencyEffect() override;
    Handle<DisplayNumberDigits> Number;
    Handle<SceneObject> trigger;           // for a tap anywhere
    int32_t autoTapDelay = 1;              // seconds
    float CounterAnimationDuration = 0.8f; // seconds
    bool IsTriggerTapped = false;

    void OnTriggerTapped();

protected:
    void Play() override;

private:
    Task<> RefreshNumber(CancellationToken token);
    void PlayFlyToTargetAnimations();
    BOOST_DESCRIBE_CLASS(UIReceiveCurrencyEffect, (UIRewardItemsParticlesPositions),
                         (Number, trigger, autoTapDelay, CounterAnimationDuration, OnTriggerTapped), (), ())
};

} // namespace orvanta
