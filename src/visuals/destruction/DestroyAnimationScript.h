/*
 * Three components change the look of renderers over time, and two data assets hold the lengths
 * and curves for the wreck scripts. DestroyAnimationScript steps in OnFrame and reads
 * DestroyAnimationPropHolder; DestroyAnimationScriptNew runs cancellable tasks and reads
 * DestroyAnimationScriptPropHolderNew. DissolveLoopAnimation carries its own settings and repeats
 * without end. The values go to single renderers, so the assets can serve several wrecks while
 * each component keeps its own progress.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Renderer;

class DestroyAnimationPropHolder : public DataAsset { // its curves run over the share of the animation
public:
    ~DestroyAnimationPropHolder() override;

    // In seconds. Elapsed time is divided by it, so it must be above 0.
    float m_animationTimeLenght = 6;
    float ShadowTurnOffTime = 5; // a share too, not seconds
    // Read at elapsed time over length, so a key at 0.5 is reached halfway through whatever the
    // length.
    AnimationCurve m_grangeValueCurve, m_ashValueCurve, m_opacityValueCurve;

    static int32_t GrangeShaderPropID(); // the glow
    static int32_t AshShaderPropID();
    static int32_t OpacityShaderPropID();
    // Changes the asset itself, and doing it twice adds nothing, since a filled curve is skipped.
    void TryInit(); // a missing curve is 1 throughout

    BOOST_DESCRIBE_CLASS(DestroyAnimationPropHolder, (DataAsset),
                         (m_animationTimeLenght, ShadowTurnOffTime, m_grangeValueCurve, m_ashValueCurve,
                          m_opacityValueCurve),
                         (), ())
};

class DestroyAnimationScript : public Component { // on a wreck: it glows, turns to ash and loses its shadow
public:
    ~DestroyAnimationScript() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    Handle<DestroyAnimationPropHolder> PropHolder;
    // The first takes glow and ash, the second only casts a shadow until it is switched off, and
    // the third fades by its tint's alpha.
    Handle<Renderer> m_destroyMainObj, m_destroyShadowObj, m_shadowPlateObj;
    std::vector<Handle<Renderer>> m_destroyMainObjArr; // these follow the main one
    bool IsUnit = false, UnscaledDeltaTime = false;    // units do not glow

private:
    // Seconds since the component was last enabled, scaled or unscaled as UnscaledDeltaTime says.
    float m_currentAnimationTime = 0;

    BOOST_DESCRIBE_CLASS(DestroyAnimationScript, (Component),
                         (PropHolder, m_destroyMainObj, m_destroyMainObjArr, m_destroyShadowObj, m_shadowPlateObj,
                          IsUnit, UnscaledDeltaTime),
                         (), ())
};

class DestroyAnimationScriptPropHolderNew : public DataAsset {
public:
    ~DestroyAnimationScriptPropHolderNew() override;

    // Both are divisors and must be above 0; each is read once, when its fade starts.
    float IncinerationFadeoutTimelenght = 6, ShadowFadeoutTimelenght = 5; // seconds
    // Read from 0 to 1 over the length of their own fade, not in seconds.
    AnimationCurve IncinerationFadeoutValueCurve, ShadowFadeoutOpacityCurve;

    BOOST_DESCRIBE_CLASS(DestroyAnimationScriptPropHolderNew, (DataAsset),
                         (IncinerationFadeoutTimelenght, ShadowFadeoutTimelenght, IncinerationFadeoutValueCurve,
                          ShadowFadeoutOpacityCurve),
                         (), ())
};

class DestroyAnimationScriptNew : public Component { // on a wreck: it burns away while its shadow fades
public:
    ~DestroyAnimationScriptNew() override;
    void OnEnable() override;
    void OnDisable() override;

    // Without it, enabling the component starts no fade.
    Handle<DestroyAnimationScriptPropHolderNew> Holder;
    std::vector<Handle<Renderer>> IncinerationRenderers;
    Handle<Renderer> ShadowRenderer;
    bool UnscaledDeltaTime = false;

    // Ends the fades but leaves the values reached so far on the renderers; RestoreRenders clears
    // those.
    void StopTask() { _fadeoutCts.Cancel(); }
    void RestoreRenders();

private:
    Task<> StartFadeout(CancellationToken token);
    Task<> IncinerationFadeoutTask(CancellationToken token);
    Task<> ShadowFadeoutTask(CancellationToken token);

    // Holds the current run of both fades, so that one Cancel reaches them together.
    RunSlot _fadeoutCts;

    BOOST_DESCRIBE_CLASS(DestroyAnimationScriptNew, (Component),
                         (Holder, IncinerationRenderers, ShadowRenderer, UnscaledDeltaTime), (), ())
};

class DissolveLoopAnimation : public Component { // its renderers dissolve along one curve, spread over its cycle
public:
    ~DissolveLoopAnimation() override;
    void OnFrame() override;

    // The first scales the value written to the shader; the second scales the pace, where 1 runs
    // through the curve's length in that many seconds.
    float DissolveValueMul = 1, SpeedMul = 1;
    // Needs at least two keys, or the component does nothing.
    AnimationCurve DissolveCurve;
    Vector2 DissolveRange; // at the curve's 0 and 1
    std::vector<Handle<Renderer>> Renderers;

private:
    // The place in the cycle that the first renderer has reached, as a share of the curve's
    // length.
    float _animationValue = 0;

    BOOST_DESCRIBE_CLASS(DissolveLoopAnimation, (Component),
                         (DissolveValueMul, SpeedMul, DissolveCurve, DissolveRange, Renderers), (), ())
};

} // namespace orvanta
