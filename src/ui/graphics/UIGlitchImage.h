#pragma once

#include "engine/ui/Image.h"

namespace orvanta {

class UIGlitchImage : public Image { // This picture flickers for a while, is clear for a while, and so on.
public:
    ~UIGlitchImage() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;

    // Each holds the least and the greatest value of a random range; times are seconds.
    Vector2 ClearPeriodTimeLenght, GlitchPeriodTimeLenght, GlitchBlinkTime, GlitchBlinkAmp;
    Handle<Material> GlitchMaterialReference;

private:
    void ApplyLook();

    Handle<Material> m_glitchMaterial;
    Vector4 m_startoOffsetChanelVector;
    bool m_isGlitchNow = false;
    float m_currentStateTime = 0, m_stateTimeLenght = 0, m_currentBlinkTime = 0, m_blinkTimeLenght = 0;
    BOOST_DESCRIBE_CLASS(UIGlitchImage, (Image),
                         (ClearPeriodTimeLenght, GlitchPeriodTimeLenght, GlitchBlinkTime, GlitchBlinkAmp,
                          GlitchMaterialReference),
                         (), ())
};

} // namespace orvanta
