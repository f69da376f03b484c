/*
 * Switches a picture between glitching and clear phases of random length by changing its own copy
 * of a material. OnCreate makes the copy and keeps its starting offset; OnFrame then flips the
 * phase when its time is up and, while glitching, draws a new look at each blink. Both go through
 * ApplyLook, which starts from the kept offset, so the changes do not add up. Without a reference
 * material nothing happens.
 */
#include "ui/graphics/UIGlitchImage.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIGlitchImage> registered;

static float Draw(Vector2 range) {
    return Random::Range(range.x, range.y);
}

// It gives true when the timer has reached its length, and begins anew.
static bool Advance(float& time, float length) {
    time += Time::UnscaledDelta();
    if (time < length) return false;
    // The overshoot is kept, but several lengths in one long frame count once: 1.3 with a length
    // of 0.5 leaves 0.3. A length of 0 fires in each frame and must not reach fmod.
    time = length > 0 ? std::fmod(time, length) : 0;
    return true;
}

UIGlitchImage::~UIGlitchImage() = default;

void UIGlitchImage::OnCreate() {
    if (!GlitchMaterialReference) return;
    // The copy keeps the changes away from other users of the reference; OnRemoved destroys it.
    m_glitchMaterial = GlitchMaterialReference->Copy();
    SetMaterial(m_glitchMaterial);
    m_startoOffsetChanelVector = m_glitchMaterial->GetVector(Shader::PropertyId("_OffsetChanel"));
    ApplyLook();
    m_stateTimeLenght = Draw(GlitchPeriodTimeLenght);
    m_blinkTimeLenght = Draw(GlitchBlinkTime);
}

void UIGlitchImage::OnRemoved() {
    if (m_glitchMaterial) DestroyObject(m_glitchMaterial.Get());
}

void UIGlitchImage::OnFrame() {
    if (!m_glitchMaterial) return;
    if (Advance(m_currentStateTime, m_stateTimeLenght)) {
        m_isGlitchNow = !m_isGlitchNow;
        m_stateTimeLenght = Draw(m_isGlitchNow ? GlitchPeriodTimeLenght : ClearPeriodTimeLenght);
        ApplyLook();
    }
    // The blink timer stands still in clear phases, as the second condition is then not evaluated.
    if (m_isGlitchNow && Advance(m_currentBlinkTime, m_blinkTimeLenght)) {
        m_blinkTimeLenght = Draw(GlitchBlinkTime);
        ApplyLook();
    }
}

void UIGlitchImage::ApplyLook() {
    static const int32_t offsetId = Shader::PropertyId("_OffsetChanel"), noiseId = Shader::PropertyId("_NoiseTex_ST");
    Vector4 offset = m_startoOffsetChanelVector;
    offset.w = m_isGlitchNow ? Draw(GlitchBlinkAmp) : 0;
    m_glitchMaterial->SetVector(offsetId, offset);
    if (m_isGlitchNow) m_glitchMaterial->SetVector(noiseId, {Random::Unit(), Random::Unit(), 0, 0});
}

} // namespace orvanta
