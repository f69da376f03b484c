/*
 * Fades an image in and out through a glitch material and lets it flicker briefly while it is
 * shown. Show and Hide choose the state, and OnFrame moves its time from 0 to 1 at a speed of one
 * over its length. At 1, StepFade ends a fade by calling Show or Hide again, this time instantly.
 * In the shown state the image wears its plain material, and the same time value counts down to
 * the next idle glitch. Lengths, curve and the material to copy come from PropHolder.
 */
#include "ui/graphics/CockpitUIGlitchImage.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<CockpitUIGlitchImage> registered;
static const Registered<CockpitUIGlitchImagePropHolder> registeredHolder;

using State = CockpitUIGlitchImage::FADE_STATE_ENUM;

namespace {

int32_t OffsetChanelId() {
    static const int32_t id = Shader::PropertyId("_OffsetChanel");
    return id;
}

int32_t NoiseUvId() {
    static const int32_t id = Shader::PropertyId("_NoiseTex_ST");
    return id;
}

// A range is kept as a vector: x is its lower end, y its upper one.
float Within(const Vector2& range) {
    return Random::Range(range.x, range.y);
}

} // namespace

CockpitUIGlitchImagePropHolder::~CockpitUIGlitchImagePropHolder() = default;
CockpitUIGlitchImage::~CockpitUIGlitchImage() = default;

void CockpitUIGlitchImage::OnEnable() {
    m_currentStateTimeValue = 0;
    // The wait starts afresh with a new length, so time spent disabled does not count.
    if (PropHolder && m_currentState == State::SHOWN && UseIdleGlitch) m_currentStateSpeed = GetRandomGlitchTime();
}

void CockpitUIGlitchImage::OnStart() {
    if (m_needSetShownStateOnStartAutomatically) Show(true);
}

void CockpitUIGlitchImage::OnRemoved() {
    // The image has to let go of the material before its copy is destroyed.
    SetMaterial({});
    DestroyObject(m_glitchMaterial);
}

void CockpitUIGlitchImage::TryInit() {
    // Show and Hide call this each time, so an image whose sprite or holder comes later is set up
    // then.
    if (m_isInit || !PropHolder || !PropHolder->GlitchMaterialReference || !GetSprite()) return;
    m_isInit = true;
    // A copy of its own, because opacity and noise are written into it for this image alone.
    m_glitchMaterial = PropHolder->GlitchMaterialReference->Copy();
    const Handle<Texture> picture = MainTexture();
    const float width = float(picture->Width()), height = float(picture->Height());
    // For a picture of 200 by 100, a reference of 50 and a scale of 1, y is 1 * 100 / 50 = 2 and x
    // becomes 2 * 200 / 100 = 4: cells of 50 by 50.
    m_noiseUV.y = PropHolder->Scale * height / float(PropHolder->ReferenceResolitionInPixels);
    // The cells of the noise are square.
    m_noiseUV.x = m_noiseUV.y * width / height;
    m_referenceColorChanelOffset = PropHolder->ColorChanelOffset / m_noiseUV.x;
}

void CockpitUIGlitchImage::Show(bool instantly) {
    TryInit();
    // An explicit call to Show or Hide before OnStart wins over the automatic showing.
    m_needSetShownStateOnStartAutomatically = false;
    if (m_currentState == State::SHOWN) return;
    if (m_currentState == State::FADEIN && !instantly) return;
    if (!instantly && PropHolder) {
        m_currentStateSpeed = 1 / PropHolder->FadeinTimelenght;
        // A fade-out that is interrupted is turned round where it stands: at 0.3 the image is 0.7
        // visible, so the fade-in starts from 0.7.
        m_currentStateTimeValue = m_currentState == State::HIDEN ? 0 : 1 - m_currentStateTimeValue;
        m_currentState = State::FADEIN;
        return;
    }
    // Also reached without a holder, since there are no lengths to fade by.
    m_currentState = State::SHOWN;
    m_currentStateTimeValue = 0;
    SetMaterial({});
    ApplayColorChanelOffset(0);
    // The plain material is on already. This readies the glitch material, because MakeShortGlitch
    // puts it on without setting the opacity.
    ApplayOpacity(1);
    if (UseIdleGlitch && PropHolder) m_currentStateSpeed = GetRandomGlitchTime();
}

void CockpitUIGlitchImage::Hide(bool instantly) {
    TryInit();
    m_needSetShownStateOnStartAutomatically = false;
    if (m_currentState == State::HIDEN || (m_currentState == State::FADEOUT && !instantly)) return;
    // Show took the glitch material off, and the fade can be seen only through it.
    if (m_currentState == State::SHOWN) {
        SetMaterial(m_glitchMaterial);
        MakeRandomNoiseOffset();
    }
    if (!instantly && PropHolder) {
        m_currentStateSpeed = 1 / PropHolder->FadeoutTimelenght;
        // The mirror of Show: a fade-in stopped at 0.7 goes on as a fade-out from 0.3.
        m_currentStateTimeValue = m_currentState == State::SHOWN ? 0 : 1 - m_currentStateTimeValue;
        m_currentState = State::FADEOUT;
        return;
    }
    m_currentState = State::HIDEN;
    m_currentStateTimeValue = 0;
    ApplayColorChanelOffset(1);
    ApplayOpacity(0);
}

void CockpitUIGlitchImage::ShowAndResetNextTimeGlitch() {
    Show(true);
    // Show returns early for an image already shown, so the new wait has to be drawn here.
    if (UseIdleGlitch && PropHolder) m_currentStateSpeed = GetRandomGlitchTime();
}

// Works only from the shown state, so it cannot break into a fade. The length must be above zero:
// 0.25 seconds give a speed of 4.
void CockpitUIGlitchImage::MakeShortGlitch(float seconds) {
    if (m_currentState != State::SHOWN) return;
    m_currentState = State::SHOWN_GLITCH;
    m_currentStateTimeValue = 0;
    m_currentStateSpeed = 1 / seconds;
    SetMaterial(m_glitchMaterial);
    MakeRandomNoiseOffset();
}

void CockpitUIGlitchImage::SwitchState_ForDemo() {
    if (m_currentState == State::HIDEN || m_currentState == State::FADEOUT)
        Show(false);
    else
        Hide(false);
}

// Moves the noise to a random place, leaving its tiling in x and y alone, and draws how long this
// pattern stays.
void CockpitUIGlitchImage::MakeRandomNoiseOffset() {
    m_noiseUV.z = Random::Unit();
    m_noiseUV.w = Random::Unit();
    if (m_glitchMaterial) m_glitchMaterial->SetVector(NoiseUvId(), m_noiseUV);
    m_blinkTimeValue = 0;
    if (PropHolder) m_blinkStayTimeSpeed = 1 / Within(PropHolder->GlitchBlinkTime);
}

// Returns a speed and not a time: a wait of 5 seconds gives 0.2 per second. Callers check
// PropHolder first.
float CockpitUIGlitchImage::GetRandomGlitchTime() const {
    return 1 / Within(PropHolder->BetweenShortGlitchTimelenght);
}

void CockpitUIGlitchImage::ApplayColorChanelOffset(float amplitude) {
    const Vector4 offset = m_referenceColorChanelOffset * amplitude;
    if (m_glitchMaterial) m_glitchMaterial->SetVector(OffsetChanelId(), {offset.x, offset.y, offset.z, 0});
}

void CockpitUIGlitchImage::ApplayOpacity(float opacity) {
    // Stretches 0 to 1 over -0.2 to 1, so 0.5 becomes 0.4 and a hidden image lies below zero.
    if (m_glitchMaterial) m_glitchMaterial->SetFloat(ShaderPropertyIDHolder::Opacity(), opacity * 1.2f - 0.2f);
}

void CockpitUIGlitchImage::OnFrame() {
    if (!PropHolder) return;
    // Unscaled, so the fades keep their pace when the game's time is slowed or stopped.
    const float seconds = Time::UnscaledDelta();
    if (m_currentState == State::HIDEN) return;
    if (m_currentState != State::SHOWN) return StepFade(seconds);
    if (!UseIdleGlitch) return;
    m_currentStateTimeValue += m_currentStateSpeed * seconds;
    // StepFade ends the glitch through Show(true), which draws the next wait, and so the cycle
    // goes on.
    if (m_currentStateTimeValue > 1) MakeShortGlitch(Within(PropHolder->ShortGlitchTimelenght));
}

void CockpitUIGlitchImage::StepFade(float seconds) {
    m_blinkTimeValue += m_blinkStayTimeSpeed * seconds;
    // The pattern jumps several times within one fade if its stay is shorter.
    if (m_blinkTimeValue >= 1) MakeRandomNoiseOffset();
    m_currentStateTimeValue += m_currentStateSpeed * seconds;
    const float time = m_currentStateTimeValue;
    if (time >= 1) {
        // A finished glitch ends like a fade-in: shown, with the plain material back.
        if (m_currentState == State::FADEOUT)
            Hide(true);
        else
            Show(true);
    } else if (m_currentState == State::SHOWN_GLITCH) {
        // A glitch only shifts the colours; the image stays fully opaque.
        ApplayColorChanelOffset(PropHolder->GlitchColorOffsetAmplitudeCurve.Evaluate(time));
    } else {
        const float seen = m_currentState == State::FADEIN ? time : 1 - time;
        // The colours drift apart as the image vanishes: at 0.25 visible the shift is 0.75 of its
        // full size.
        ApplayColorChanelOffset(1 - seen);
        ApplayOpacity(seen);
    }
}

} // namespace orvanta
