#pragma once

#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class DisplayNumberDigits;
class RectTransform;
class Tween;
class UIPopupWidget;
class UIRewardItemsFlyToPosition;
class ZoText;

class FameEffectBase : public GuiVfxEffectBase { // It is a panel with counters and a button; fame flies out of it.
public:
    FameEffectBase();
    ~FameEffectBase() override;
    Handle<ZoText> title, buttonText;
    Handle<UIRewardItemsFlyToPosition> UIRewardItemsParticlesPositions;
    Handle<Transform> ParticlesOrigin;
    int32_t NumParticles = 100;
    float HideDelay = 0.5f; // seconds from the hide animation to the end

    void Hide(); // The panel's button calls it.

protected:
    virtual void OnHiding() {}
    void ResetEffect() override;
    void Count(DisplayNumberDigits& counter, int32_t to, float seconds, float delay = 0);
    void FlyTo(const Vector3& target);

private:
    std::map<const DisplayNumberDigits*, Ref<Tween>> _counts;
    BOOST_DESCRIBE_CLASS(FameEffectBase, (GuiVfxEffectBase),
                         (title, buttonText, UIRewardItemsParticlesPositions, ParticlesOrigin, NumParticles, HideDelay,
                          Hide),
                         (), ())
};

class FameShowEffect : public FameEffectBase { // It counts from the old fame to the new one.
public:
    Handle<DisplayNumberDigits> Counter;
    float CounterStartDelay = 0.3f, CounterDuration = 1; // seconds

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;
    void OnHiding() override { FlyTo(_effectParams->TargetPosition); }

    Ref<GuiVfxEffectController::ParametersShowFame> _effectParams;
    BOOST_DESCRIBE_CLASS(FameShowEffect, (FameEffectBase), (Counter, CounterStartDelay, CounterDuration), (), ())
};

// Shows the fame of the past season, and what the player keeps of it.
class FameResetEffect : public FameEffectBase {
public:
    Handle<DisplayNumberDigits> CounterPreviousSeason, CounterNewSeason;
    float CounterPreviousSeasonDuration = 1, CounterNewSeasonDuration = 1; // seconds
    Vector3 ParticlesTargetPos;
    Handle<ZoText> titleNewSeason;
    Handle<UIPopupWidget> popup;
    Handle<RectTransform> popupMarker;
    float popupPivot = 0.5f;
    int32_t popupWidth = 300;

    // The show clip calls these three.
    void DoCountOldSeason();
    void DoCountNewSeason();
    void PlayParticles() { FlyTo(ParticlesTargetPos); }
    void OnInfoClicked();

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;
    void ResetEffect() override;
    Task<> ShowInfo(std::string text, CancellationToken token);

    Ref<GuiVfxEffectController::ParametersFameReset> _effectParams;
    RunSlot _popupRun;
    BOOST_DESCRIBE_CLASS(FameResetEffect, (FameEffectBase),
                         (CounterPreviousSeason, CounterNewSeason, CounterPreviousSeasonDuration,
                          CounterNewSeasonDuration, ParticlesTargetPos, titleNewSeason, popup, popupMarker, popupPivot,
                          popupWidth, DoCountOldSeason, DoCountNewSeason, PlayParticles, OnInfoClicked),
                         (), ())
};

} // namespace orvanta
