/*
 * Shows the stored graphics choices in the panel's widgets and passes the player's changes back.
 * Init and the Update methods read the quality service and set the widgets without notifying, so
 * that filling the panel doesn't pass for a click. The sliders' handlers write into the service at
 * once. The toggles and the texture buttons raise events instead, and the panel waits for
 * SetQuality or an Update call to show what came of them.
 */
#include "ui/settings/GraphicSettingsPart.h"

#include "config/texts/FormSettingsConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormSettingsConstants;

static const Registered<GraphicSettingsPart> registered;

static QualityManager& Qualities() {
    return *StaticDependenciesHolder::QualityManager;
}

GraphicSettingsPart::~GraphicSettingsPart() = default;

// The services and the widgets must be there before this call, as nothing here is checked for
// null.
void GraphicSettingsPart::Init() {
    UpdateShadowsType(Qualities().GetShadowsSettingsType());
    UpdateFPSType(Qualities().GetFpsSettingsType());
    PhysicsToggle->SetIsOnWithoutNotify(Qualities().IsPhysicsOn());
    const GraphicSettingsMgr& surfaces = *StaticDependenciesHolder::GraphicSettingsMgr;
    MetallicToggle->SetInteractable(surfaces.IsMetallicShaderAvalible());
    MetallicToggle->SetIsOnWithoutNotify(surfaces.IsMetallicShaderOn());
}

void GraphicSettingsPart::OnRemoved() {
    UIBase::OnRemoved();
    // In Auto the slider shows the service's own level, which must not overwrite the one that the
    // player chose by hand.
    if (ShadowSlider && Qualities().GetShadowsSettingsType() == ModeState::Manual)
        Qualities().SetShadowsValue(int32_t(ShadowSlider->Value()));
    // The shadows change only now, as that costs a moment.
    Qualities().SetupShadowsQuality();
}

// ---- Textures

void GraphicSettingsPart::SetQuality(Quality quality) {
    zoLog::Debug(this, "SetQuality => " + std::string(NameOf(quality)));
    // Whatever is neither LOW nor HIGH counts as AUTO, so exactly one of the three toggles is
    // switched on below.
    _currentQuality = quality == Quality::LOW || quality == Quality::HIGH ? quality : Quality::AUTO;
    LowTextureQualityToggle->SetIsOnWithoutNotify(_currentQuality == Quality::LOW);
    AutoTextureQualityToggle->SetIsOnWithoutNotify(_currentQuality == Quality::AUTO);
    HighTextureQualityToggle->SetIsOnWithoutNotify(_currentQuality == Quality::HIGH);
}

void GraphicSettingsPart::ResetQualityButtonsClicksCount() {
    _qualityClickCount = 0;
}

void GraphicSettingsPart::OnQualityClick(std::string_view log, Quality quality, const UIAction<>& action) {
    // A listener may let go of the panel, and its fields are still read after BenchmarkEvent; this
    // reference keeps it alive until the end.
    const Ref self(this);
    zoLog::Warn(this, log);
    // Another quality starts the count anew: LOW, LOW, HIGH leaves it at 1 after the increment
    // below.
    if (std::exchange(_clickedQuality, quality) != quality) _qualityClickCount = 0;
    if (++_qualityClickCount == ClicksForBenchmark) {
        InvokeUIAction(BenchmarkEvent);
        ResetQualityButtonsClicksCount();
    }
    // The tenth click can raise both events. _currentQuality doesn't change here, so until
    // SetQuality is called each further click raises the action again.
    if (_currentQuality != quality) InvokeUIAction(action);
}

// ---- Shadows and frame rate

void GraphicSettingsPart::ShowMode(ModeState type, ZO_Btn& button, Slider& slider, SceneObject& obscure) const {
    button.SetText(type == ModeState::Auto ? Texts::AutoButtonText : Texts::ManualButtonText);
    button.SetStyle(type == ModeState::Auto ? AutoStyle : ManualStyle);
    slider.SetInteractable(type == ModeState::Manual);
    obscure.SetActive(type == ModeState::Auto);
}

void GraphicSettingsPart::ShowShadowLevel(int32_t level) {
    const std::array<std::string_view, 4> names{Texts::ShadowsOffText, Texts::ShadowsSimpleText, Texts::ShadowsGoodText,
                                                Texts::ShadowsExcellentText};
    // The level is an index into the names, and the clamp keeps it inside: -1 reads as off, 7 as
    // excellent.
    ShadowValueText->SetText(names[std::clamp(level, 0, 3)]);
}

void GraphicSettingsPart::UpdateShadowsType(ModeState type) {
    const int32_t level = type == ModeState::Auto ? Qualities().AutoShadowsValue() : Qualities().GetShadowsValue();
    ShadowSlider->SetValueWithoutNotify(float(level));
    ShowShadowLevel(level);
    ShowMode(type, *ShadowsAutoButton, *ShadowSlider, *ShadowSliderObscure);
}

// The service must already hold the same mode as the argument, because OnFPSValueChanged asks the
// service and not the caller.
void GraphicSettingsPart::UpdateFPSType(ModeState type) {
    const int32_t rate = type == ModeState::Auto ? Qualities().AutoFpsValue() : Qualities().GetFpsValue();
    // A rate of -1 has no place on the slider, so it is shown at the slider's maximum.
    FPSSlider->SetValueWithoutNotify(rate == -1 ? FPSSlider->MaxValue() : float(rate));
    // The silent set above skips the handler, so it is called by hand to fill the label and apply
    // the rate. In Manual it also stores the slider's value, so a stored -1 becomes the maximum.
    OnFPSValueChanged(FPSSlider->Value());
    ShowMode(type, *FPSAutoButton, *FPSSlider, *FPSSLiderObscure);
}

void GraphicSettingsPart::OnShadowValueChanged(float value) {
    ShowShadowLevel(int32_t(value));
    // The cast drops the fraction, so 2.7 is stored as 2. In Auto only the label follows.
    if (Qualities().GetShadowsSettingsType() != ModeState::Auto) Qualities().SetShadowsValue(int32_t(value));
}

void GraphicSettingsPart::OnFPSValueChanged(float value) {
    if (Qualities().GetFpsSettingsType() == ModeState::Manual) {
        FPSValueText->SetText(std::to_string(int32_t(value)));
        Qualities().SetFpsValue(int32_t(value));
    } else {
        // The slider's value is ignored here; the label shows the automatic rate, or the Auto text
        // for -1.
        const int32_t rate = Qualities().AutoFpsValue();
        FPSValueText->SetText(rate == -1 ? std::string(Texts::AutoButtonText) : std::to_string(rate));
    }
    Qualities().SetTargetFrameRate();
}

void GraphicSettingsPart::OnPhysics(bool isOn) {
    // Nothing is stored here; the new state only travels in the arguments.
    InvokeUIAction(PhysicsChangeEvent, New<UIEventArgsWithObj>(this, Value(isOn)));
}

void GraphicSettingsPart::OnMetallic(bool isOn) {
    InvokeUIAction(MetallicChangeEvent, New<UIEventArgsWithObj>(this, Value(isOn)));
}

} // namespace orvanta
