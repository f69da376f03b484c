#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class GradientPreset;
class Text;
class TextEffect;
class ZoText;
struct Color;

// Switches the text beside it between its own look and that of the golden pass: a gradient, an outline, and a light
// that runs along the letters. ZoText adds it when it is first needed.
class UITmpGoldPassController : public Component {
public:
    ~UITmpGoldPassController() override;
    void OnCreate() override;
    void OnSeenByCamera(bool seen) override;
    bool Initialize();
    void SwitchOn(bool value, bool useColorGradient);

private:
    void SetupEffect(TextEffect& effect) const;
    void SetGradient(Text& mesh, bool on) const;
    void ControlEffectActivity();

    Handle<ZoText> _text;
    std::array<float, 4> _defaultColor{1, 1, 1, 1};
    bool _defaultOutline = false, _initialized = false, _switchedOn = false, _visible = true;
};

} // namespace orvanta
