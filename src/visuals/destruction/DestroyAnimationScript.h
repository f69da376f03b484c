#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Renderer;

// Has curves that run over the share of the animation.
class DestroyAnimationPropHolder : public DataAsset {
public:
    ~DestroyAnimationPropHolder() override;

    float m_animationTimeLenght = 6;
    // It is a share too, and does not count seconds.
    float ShadowTurnOffTime = 5;
    AnimationCurve m_grangeValueCurve, m_ashValueCurve, m_opacityValueCurve;

    // It is the shader's property for the glow.
    static int32_t GrangeShaderPropID();
    static int32_t AshShaderPropID();
    static int32_t OpacityShaderPropID();
    // A missing curve is 1 throughout.
    void TryInit();

    BOOST_DESCRIBE_CLASS(DestroyAnimationPropHolder, (DataAsset),
                         (m_animationTimeLenght, ShadowTurnOffTime, m_grangeValueCurve, m_ashValueCurve,
                          m_opacityValueCurve),
                         (), ())
};

// Stands on a wreck, which glows, turns to ash and loses its shadow.
class DestroyAnimationScript : public Component {
public:
    ~DestroyAnimationScript() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    Handle<DestroyAnimationPropHolder> PropHolder;
    Handle<Renderer> m_destroyMainObj, m_destroyShadowObj, m_shadowPlateObj;
    // They follow the main one.
    std::vector<Handle<Renderer>> m_destroyMainObjArr;
    // Units do not glow.
    bool IsUnit = false, UnscaledDeltaTime = false;

private:
    float m_currentAnimationTime = 0;

    BOOST_DESCRIBE_CLASS(DestroyAnimationScript, (Component),
                         (PropHolder, m_destroyMainObj, m_destroyMainObjArr, m_destroyShadowObj, m_shadowPlateObj,
                          IsUnit, UnscaledDeltaTime),
                         (), ())
};

class DestroyAnimationScriptPropHolderNew : public DataAsset {
public:
    ~DestroyAnimationScriptPropHolderNew() override;

    // They count seconds.
    float IncinerationFadeoutTimelenght = 6, ShadowFadeoutTimelenght = 5;
    AnimationCurve IncinerationFadeoutValueCurve, ShadowFadeoutOpacityCurve;

    BOOST_DESCRIBE_CLASS(DestroyAnimationScriptPropHolderNew, (DataAsset),
                         (IncinerationFadeoutTimelenght, ShadowFadeoutTimelenght, IncinerationFadeoutValueCurve,
                          ShadowFadeoutOpacityCurve),
                         (), ())
};

// Stands on a wreck, which burns away while its shadow fades.
class DestroyAnimationScriptNew : public Component {
public:
    ~DestroyAnimationScriptNew() override;
    void OnEnable() override;
    void OnDisable() override;

    Handle<DestroyAnimationScriptPropHolderNew> Holder;
    std::vector<Handle<Renderer>> IncinerationRenderers;
    Handle<Renderer> ShadowRenderer;
    bool UnscaledDeltaTime = false;

    void StopTask() { _fadeoutCts.Cancel(); }
    void RestoreRenders();

private:
    Task<> StartFadeout(CancellationToken token);
    Task<> IncinerationFadeoutTask(CancellationToken token);
    Task<> ShadowFadeoutTask(CancellationToken token);

    RunSlot _fadeoutCts;

    BOOST_DESCRIBE_CLASS(DestroyAnimationScriptNew, (Component),
                         (Holder, IncinerationRenderers, ShadowRenderer, UnscaledDeltaTime), (), ())
};

// Lets its renderers dissolve along one curve, spread over its cycle.
class DissolveLoopAnimation : public Component {
public:
    ~DissolveLoopAnimation() override;
    void OnFrame() override;

    float DissolveValueMul = 1, SpeedMul = 1;
    AnimationCurve DissolveCurve;
    // They are the values at the curve's 0 and 1.
    Vector2 DissolveRange;
    std::vector<Handle<Renderer>> Renderers;

private:
    float _animationValue = 0;

    BOOST_DESCRIBE_CLASS(DissolveLoopAnimation, (Component),
                         (DissolveValueMul, SpeedMul, DissolveCurve, DissolveRange, Renderers), (), ())
};

} // namespace orvanta
