#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"
#include "engine/ui/Image.h"

namespace orvanta {

class CockpitUIGlitchImagePropHolder : public DataAsset {
public:
    ~CockpitUIGlitchImagePropHolder() override;
    int32_t ReferenceResolitionInPixels = 512; // height of a picture whose noise has just that scale
    float Scale = 1;
    float FadeinTimelenght = 0.5f, FadeoutTimelenght = 0.25f; // seconds
    Vector2 GlitchBlinkTime;                                  // from, to: seconds between jumps of the noise
    Vector4 ColorChanelOffset;                                // how far the colours part
    Handle<Material> GlitchMaterialReference;                 // each image has a copy
    AnimationCurve GlitchColorOffsetAmplitudeCurve;           // share of a short glitch -> share of that way
    Vector2 ShortGlitchTimelenght, BetweenShortGlitchTimelenght;
};
BOOST_DESCRIBE_STRUCT(CockpitUIGlitchImagePropHolder, (DataAsset),
                      (ReferenceResolitionInPixels, Scale, FadeinTimelenght, FadeoutTimelenght, GlitchBlinkTime,
                       ColorChanelOffset, GlitchMaterialReference, GlitchColorOffsetAmplitudeCurve,
                       ShortGlitchTimelenght, BetweenShortGlitchTimelenght))

class CockpitUIGlitchImage : public Image { // comes and goes like a damaged display, and flickers now and then
public:
    enum class FADE_STATE_ENUM : int32_t { HIDEN = 0, SHOWN = 1, SHOWN_GLITCH = 2, FADEIN = 3, FADEOUT = 4 };

    ~CockpitUIGlitchImage() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnRemoved() override;

    Handle<CockpitUIGlitchImagePropHolder> PropHolder;
    bool UseIdleGlitch = true;

    void Show(bool instantly);
    void Hide(bool instantly);
    void ShowAndResetNextTimeGlitch();
    void MakeShortGlitch(float seconds);
    void SwitchState_ForDemo();
    FADE_STATE_ENUM CurrentState() const { return m_currentState; }
    float CurrentStateTime() const { return m_currentStateTimeValue; } // 0..1

private:
    void TryInit();
    void MakeRandomNoiseOffset();
    float GetRandomGlitchTime() const;
    void ApplayColorChanelOffset(float amplitude);
    void ApplayOpacity(float opacity);
    void StepFade(float seconds);

    bool m_isInit = false;
    bool m_needSetShownStateOnStartAutomatically = true; // until somebody shows or hides it
    FADE_STATE_ENUM m_currentState = FADE_STATE_ENUM::SHOWN;
    float m_currentStateTimeValue = 0, m_currentStateSpeed = 1;
    Handle<Material> m_glitchMaterial;
    Vector4 m_noiseUV, m_referenceColorChanelOffset;
    float m_blinkTimeValue = 0, m_blinkStayTimeSpeed = 1;
    BOOST_DESCRIBE_CLASS(CockpitUIGlitchImage, (Image), (PropHolder, UseIdleGlitch), (), ())
};

} // namespace orvanta
