/*
 * Drives three light effects by setting shader properties on renderers: a band that sweeps and
 * pauses, a tint that pulses, and a tint chosen by the camera's angle. The first two advance their
 * own clocks in OnFrame, while the third has no clock and reads the current directions in
 * OnLateFrame. LightBlinker stays idle until OnCreate has found a renderer with a material;
 * MeshLightBlinkAnimation reads its start colour and blend mode anew at each OnEnable.
 */
#include "visuals/animation/Lamps.h"

#include "core/log/zoLog.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/Random.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/animation/Billboards.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<LightBlinker> registeredLightBlinker;
static const Registered<MeshLightBlinkAnimation> registeredMeshLightBlinkAnimation;
static const Registered<ColorByViewAngle> registeredColorByViewAngle;

LightBlinker::~LightBlinker() = default;
MeshLightBlinkAnimation::~MeshLightBlinkAnimation() = default;
ColorByViewAngle::~ColorByViewAngle() = default;

void LightBlinker::OnCreate() {
    Renderer* renderer = GetComponent<Renderer>();
    if (!renderer || !renderer->SharedMaterial())
        return zoLog::Error("!!! Render or material is empty on object: " + Name());
    m_renderer = renderer;
    RecalculateParams();
    ShowBand(0);
}

void LightBlinker::RecalculateParams() {
    m_isWaitState = false;
    m_currentValue = 0;
    for (const auto& [seconds, name] :
         {std::pair(&BlinkInterval, "BlinkInterval"), {&BlinkTimelenght, "BlinkTimelenght"}}) {
        if (*seconds > 0) continue;
        zoLog::Error(Format("{0} is 0, set 1.0f on object: {1}", name, Name()));
        *seconds = 1;
    }
    SetSpeedMultiplayer(1, 1);
}

void LightBlinker::SetSpeedMultiplayer(float blinkSpeedMul, float waitSpeedMul) {
    // These are shares per second: a sweep of 2 seconds at multiplier 1 gains 0.5 a second.
    m_moveSpeed = blinkSpeedMul / BlinkTimelenght;
    m_waitSpeed = waitSpeedMul / BlinkInterval;
}

void LightBlinker::OnFrame() {
    // The clock stands still while the renderer is out of sight, so the phase goes on from where
    // it stopped.
    if (!m_renderer || !m_renderer->IsVisible()) return;
    m_currentValue += Time::Delta() * (m_isWaitState ? m_waitSpeed : m_moveSpeed);
    if (m_currentValue >= 1) {
        m_isWaitState = !m_isWaitState;
        // Keeps the overshoot, so 1.03 starts the next phase at 0.03.
        m_currentValue = std::fmod(m_currentValue, 1.0f);
        ShowBand(0);
    }
    if (!m_isWaitState) ShowBand(m_currentValue);
}

void LightBlinker::ShowBand(float share) {
    // With BlinkScale 2 the third number runs from 1 to -2 forward, and from 3 to 0 backward.
    const Vector4 band = MoveForward ? Vector4{BlinkScale, 1, Maths::Lerp(1, -BlinkScale, share), 0}
                                     : Vector4{-BlinkScale, 1, Maths::Lerp(BlinkScale + 1, 0, share), 0};
    SetOnRenderer(m_renderer, ShaderPropertyIDHolder::GradientTextureUV(), band);
}

void MeshLightBlinkAnimation::OnEnable() {
    constexpr float sourceAlpha = 5, oneMinusSourceAlpha = 10;
    m_renderer = GetComponent<Renderer>();
    const Material& look = *m_renderer->SharedMaterial();
    m_startColor = look.GetColor(ShaderPropertyIDHolder::TintColor());
    m_isAlhaBlend = look.GetFloat(ShaderPropertyIDHolder::SrcBlendID()) == sourceAlpha &&
                    look.GetFloat(ShaderPropertyIDHolder::DstBlendID()) == oneMinusSourceAlpha;
    m_currentTime = Random::Range(0.0f, Cycle());
}

void MeshLightBlinkAnimation::OnDisable() {
    ClearOnRenderer(m_renderer);
}

float MeshLightBlinkAnimation::LevelAt(float time) const {
    // With an AttackTime of 0, time 0 skips this division. With attack 1, sustain 2 and release 4,
    // time 5 gives falling 2 and level 0.5.
    if (time < AttackTime) return time / AttackTime;
    const float falling = time - AttackTime - SustainTime;
    return falling < 0 ? 1 : falling < ReleaseTime ? 1 - falling / ReleaseTime : 0;
}

void MeshLightBlinkAnimation::OnFrame() {
    if ((m_currentTime += Time::SmoothDelta()) > Cycle()) m_currentTime = 0;
    const float level = LevelAt(m_currentTime);
    // Without alpha blending the level scales the colour, and the alpha keeps its start value.
    SetOnRenderer(m_renderer, ShaderPropertyIDHolder::TintColor(),
                  m_isAlhaBlend ? Faded(m_startColor, level) : WithAlpha(m_startColor * level, m_startColor.a));
}

void ColorByViewAngle::OnLateFrame() {
    const Transform* viewer = ViewerOf(/*inForms=*/false);
    if (!viewer) return;
    if (m_idTintColor < 0) m_idTintColor = Shader::PropertyId(MaterialColorID);
    // Maps the dot product from -1..1 to 0..1: opposite directions read the gradient at 0, right
    // angles at 0.5, equal ones at 1.
    const Color color = Gradient.Evaluate(Dot(viewer->Forward(), Tr->Forward()) * 0.5f + 0.5f);
    for (const Handle<Renderer>& renderer : Renderers) {
        if (DisableIfAlphaZero) renderer->SetEnabled(color.a > 0);
        if (!DisableIfAlphaZero || color.a > 0) SetOnRenderer(renderer, m_idTintColor, color);
    }
}

} // namespace orvanta
