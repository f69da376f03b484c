/*
 * Gives the text beside it a golden look and takes it away again. Initialize stores the text's own
 * colour and outline flag, and SwitchOn then changes the gradient, the outline and the effect, on
 * the Arabic copy of the mesh too. The effect itself runs only while the look is on, the text is
 * seen and it does not read right to left.
 */
#include "ui/pass/UITmpGoldPassController.h"

#include "engine/scene/Fields.h"
#include "engine/ui/text/TextEffect.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UITmpGoldPassController> registered;

UITmpGoldPassController::~UITmpGoldPassController() = default;

void UITmpGoldPassController::OnCreate() {
    Initialize();
}

bool UITmpGoldPassController::Initialize() {
    // OnCreate and SwitchOn both come here, whichever is first. The flag keeps a later call from
    // storing golden values as the defaults.
    if (_initialized) return true;
    ZoText* text = GetComponent<ZoText>();
    if (!text) return false;
    _text = text;
    const Color color = text->GetColor();
    _defaultColor = {color.r, color.g, color.b, color.a};
    _defaultOutline = text->EnableOutline;
    if (TextEffect* effect = GetComponent<TextEffect>()) SetupEffect(*effect);
    return _initialized = true;
}

void UITmpGoldPassController::SetupEffect(TextEffect& effect) const {
    effect.SetEnabled(false);
    effect.AutoPlay = effect.Repeat = true;
    const ZoTextSettings* settings = ZoText::Settings();
    if (!settings) return;
    effect.Colors = settings->TmpGoldenPassEffectGradient;
    effect.Kind = settings->TmpGoldenPassEffectType;
    effect.Mix = settings->TmpGoldenPassEffectMix;
    effect.Amplitude = settings->TmpGoldenPassEffectAmplitude;
    effect.DurationInSeconds = settings->TmpGoldenPassEffectDurationInSeconds;
    effect.CharacterDurationRatio = settings->TmpGoldenPassEffectCharacterDurationRatio;
}

void UITmpGoldPassController::SetGradient(Text& mesh, bool on) const {
    const ZoTextSettings* settings = ZoText::Settings();
    mesh.SetVertexGradient(on);
    mesh.SetColorGradientPreset(on && settings ? settings->GetGradientPreset(mesh.RightToLeft()) : nullptr);
    mesh.SetOverrideColorTags(on);
    // The header only declares Color, so the default is kept as four floats and put together again
    // here.
    const auto& [r, g, b, a] = _defaultColor;
    mesh.SetColor(on ? Color{1, 1, 1, 1} : Color{r, g, b, a});
}

void UITmpGoldPassController::SwitchOn(bool value, bool useColorGradient) {
    // An unchanged value ends the call, so a new useColorGradient counts only when the look itself
    // switches. If Initialize finds no text, _switchedOn stays as it was and a later call can try
    // again.
    if (value == _switchedOn || !Initialize()) return;
    _switchedOn = value;
    Text& mesh = *_text;
    SetGradient(mesh, value && useColorGradient);
    if (Text* copy = _text->ArabicTextMesh()) SetGradient(*copy, value && useColorGradient);
    ControlEffectActivity();
    const bool outline = value || _defaultOutline;
    // exchange stores the new flag and returns the old one. A text outlined by default gets true
    // both ways, so its preset is left alone.
    if (std::exchange(_text->EnableOutline, outline) == outline || !_text->GetZoFontStyle()) return;
    _text->ControlPreset(false, outline && _text->GetZoFontStyle()->outlineEnabled(), false);
}

void UITmpGoldPassController::OnSeenByCamera(bool seen) {
    _visible = seen;
    ControlEffectActivity();
}

void UITmpGoldPassController::ControlEffectActivity() {
    if (TextEffect* effect = GetComponent<TextEffect>())
        effect->SetEnabled(_text && !_text->RightToLeft() && _switchedOn && _visible);
}

} // namespace orvanta
