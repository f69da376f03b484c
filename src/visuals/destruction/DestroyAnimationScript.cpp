/*
 * Animates wrecks and dissolving objects by writing shader values to their renderers as time
 * passes. DestroyAnimationScript and DissolveLoopAnimation advance a clock of their own in
 * OnFrame, while DestroyAnimationScriptNew runs two tasks that wait from frame to frame. Each
 * turns its time into a share of the whole and looks that up in curves. The two wreck scripts
 * start over when enabled and clear the values of their burning renderers when disabled.
 */
#include "visuals/destruction/DestroyAnimationScript.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<DestroyAnimationPropHolder> registeredDestroyAnimationPropHolder;
static const Registered<DestroyAnimationScript> registeredDestroyAnimationScript;
static const Registered<DestroyAnimationScriptPropHolderNew> registeredDestroyAnimationScriptPropHolderNew;
static const Registered<DestroyAnimationScriptNew> registeredDestroyAnimationScriptNew;
static const Registered<DissolveLoopAnimation> registeredDissolveLoopAnimation;

DestroyAnimationPropHolder::~DestroyAnimationPropHolder() = default;
DestroyAnimationScript::~DestroyAnimationScript() = default;
DestroyAnimationScriptPropHolderNew::~DestroyAnimationScriptPropHolderNew() = default;
DestroyAnimationScriptNew::~DestroyAnimationScriptNew() = default;
DissolveLoopAnimation::~DissolveLoopAnimation() = default;

// Takes the colour from the shared material and replaces only its alpha, so the shadow keeps its
// tint. Without a renderer or a material nothing happens.
static void SetShadowOpacity(const Handle<Renderer>& shadow, float opacity) {
    if (!shadow || !shadow->SharedMaterial()) return;
    const int32_t tint = DestroyAnimationPropHolder::OpacityShaderPropID();
    SetOnRenderer(shadow, tint, WithAlpha(shadow->SharedMaterial()->GetColor(tint), opacity));
}

int32_t DestroyAnimationPropHolder::GrangeShaderPropID() {
    // The static local looks the name up once, on the first call.
    static const int32_t m_grangeID = Shader::PropertyId("_GrangeLevel");
    return m_grangeID;
}

int32_t DestroyAnimationPropHolder::AshShaderPropID() {
    static const int32_t m_ashID = Shader::PropertyId("_AshLevel");
    return m_ashID;
}

int32_t DestroyAnimationPropHolder::OpacityShaderPropID() {
    // Opacity has no property of its own here: it is the alpha of the tint colour.
    return ShaderPropertyIDHolder::TintColor();
}

void DestroyAnimationPropHolder::TryInit() {
    // A single key at 0 with the value 1 stands in for an empty curve; curves that have keys are
    // left alone.
    for (AnimationCurve* curve : {&m_grangeValueCurve, &m_ashValueCurve, &m_opacityValueCurve})
        if (curve->IsEmpty()) curve->AddKey(0, 1);
}

void DestroyAnimationScript::OnEnable() {
    if (PropHolder) PropHolder->TryInit();
    // A wreck that is enabled again plays from the beginning.
    m_currentAnimationTime = 0;
    if (!m_destroyShadowObj) return;
    // OnFrame switches this object off late in the animation, so a new run has to switch it on
    // again.
    m_destroyShadowObj->GetSceneObject().SetActive(true);
    m_destroyShadowObj->SetCastsShadows(ShadowCasting::ShadowsOnly);
}

void DestroyAnimationScript::OnFrame() {
    static const DestroyAnimationPropHolder defaults;
    const DestroyAnimationPropHolder& settings = PropHolder ? *PropHolder : defaults;
    // The share is not capped: it goes on past 1 for as long as the component runs.
    const float share = m_currentAnimationTime / settings.m_animationTimeLenght;
    const auto burn = [&](const Handle<Renderer>& part) {
        if (!IsUnit)
            SetOnRenderer(part, DestroyAnimationPropHolder::GrangeShaderPropID(),
                          settings.m_grangeValueCurve.Evaluate(share));
        SetOnRenderer(part, DestroyAnimationPropHolder::AshShaderPropID(), settings.m_ashValueCurve.Evaluate(share));
    };
    // The further renderers burn only while the main one exists.
    if (m_destroyMainObj) {
        burn(m_destroyMainObj);
        for (const Handle<Renderer>& part : m_destroyMainObjArr) burn(part);
    }
    SetShadowOpacity(m_shadowPlateObj, settings.m_opacityValueCurve.Evaluate(share));
    // The limit is held against the share: 0.5 with a length of 6 switches the shadow off after 3
    // seconds.
    if (m_destroyShadowObj && share >= settings.ShadowTurnOffTime)
        m_destroyShadowObj->GetSceneObject().SetActive(false);
    // Time moves on after the values are written, so the first frame shows the curves at 0.
    m_currentAnimationTime += FrameTime(UnscaledDeltaTime);
}

void DestroyAnimationScript::OnDisable() {
    ClearOnRenderer(m_destroyMainObj);
    for (const Handle<Renderer>& part : m_destroyMainObjArr) ClearOnRenderer(part);
}

void DestroyAnimationScriptNew::OnEnable() {
    if (Holder) StartFadeout(_fadeoutCts.Restart({DestroyToken()})).Forget();
}

void DestroyAnimationScriptNew::OnDisable() {
    // The tasks stop first, since one still running would write its values again after the
    // renderers are cleared.
    StopTask();
    RestoreRenders();
}

Task<> DestroyAnimationScriptNew::StartFadeout(CancellationToken token) {
    // Both fades run side by side, each with its own length, under one token that stops them
    // together.
    return WhenAll({IncinerationFadeoutTask(token), ShadowFadeoutTask(token)});
}

Task<> DestroyAnimationScriptNew::IncinerationFadeoutTask(CancellationToken token) {
    // The speed is the share gained in a second: a length of 6 gives 1/6, so a frame of 0.1
    // seconds adds 1/60.
    const float speed = 1 / Holder->IncinerationFadeoutTimelenght;
    // The holder is checked again after each wait, because it may be gone by then.
    for (float share = 0; Holder && share < 1; co_await Frame::Next(token)) {
        // The cap makes the last step land exactly on 1, so the curve's end value is written
        // whatever the frame rate.
        share = std::min(share + speed * FrameTime(UnscaledDeltaTime), 1.0f);
        for (const Handle<Renderer>& part : IncinerationRenderers)
            SetOnRenderer(part, ShaderPropertyIDHolder::IncinerationLevel(),
                          Holder->IncinerationFadeoutValueCurve.Evaluate(share));
    }
}

Task<> DestroyAnimationScriptNew::ShadowFadeoutTask(CancellationToken token) {
    const float speed = 1 / Holder->ShadowFadeoutTimelenght;
    for (float share = 0; Holder && share < 1; co_await Frame::Next(token)) {
        share = std::min(share + speed * FrameTime(UnscaledDeltaTime), 1.0f);
        // Follows the same steps as the incineration, but its end comes by the shadow's own
        // length.
        SetShadowOpacity(ShadowRenderer, Holder->ShadowFadeoutOpacityCurve.Evaluate(share));
    }
}

void DestroyAnimationScriptNew::RestoreRenders() {
    for (const Handle<Renderer>& part : IncinerationRenderers) ClearOnRenderer(part);
    ClearOnRenderer(ShadowRenderer);
}

void DissolveLoopAnimation::OnFrame() {
    static const int32_t dissolve = Shader::PropertyId("_Dissolve");
    // With fewer than two keys the curve has no length to divide by or to run along.
    if (DissolveCurve.Keys().size() < 2) return;
    // Exactly 1 is kept, so the curve's end can be reached; 1.25 becomes 0.25.
    const auto wrapped = [](float phase) { return phase > 1 ? std::fmod(phase, 1.0f) : phase; };
    _animationValue = wrapped(_animationValue + SpeedMul * Time::Delta() / DissolveCurve.Length());
    for (size_t i = 0; i < Renderers.size(); ++i) {
        // The index spreads the renderers evenly over the cycle: four of them stand 0, 0.25, 0.5
        // and 0.75 ahead.
        const float phase = wrapped(float(i) / float(Renderers.size()) + _animationValue);
        // The phase is stretched to the curve's length, the curve's value picks a place in the
        // range, and the multiplier scales the result.
        SetOnRenderer(Renderers[i], dissolve,
                      DissolveValueMul * Maths::Lerp(DissolveRange.x, DissolveRange.y,
                                                     DissolveCurve.Evaluate(DissolveCurve.Length() * phase)));
    }
}

} // namespace orvanta
