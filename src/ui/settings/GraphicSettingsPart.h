/*
 * Joins the widgets of the graphics panel to the quality service and to the listeners of its
 * events. The owner calls Init to fill the panel, and after a change of mode or texture quality
 * calls the matching Update method or SetQuality. The widgets and the handlers are also listed by
 * name in the description at the end of the class, so a renamed one must be changed there too.
 */
#pragma once

#include "engine/scene/assets/AssetCatalogue.h"
#include "render/quality/DeviceFeatures.h"
#include "render/quality/QualityManager.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Slider;
class Toggle;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

// It shows the quality of textures, shadows, frame rate, debris and surfaces. The sliders write into the quality
// service themselves; the tool hears of all else. Two forms show it.
class GraphicSettingsPart : public UIBase {
public:
    using Quality = EAssetDownloaderSettingsQuality;

    // Defined in the source file, as the widget types are only declared here.
    ~GraphicSettingsPart() override;
    void OnRemoved() override;

    // Raising a type event changes no mode: the button and the slider keep their look until
    // UpdateShadowsType or UpdateFPSType is called.
    UIAction<> ShadowsTypeChangeEvent, FPSTypeChangeEvent, BenchmarkEvent;
    UIAction<> HighQualityClickEvent, AutoQualityClickEvent, LowQualityClickEvent;
    UIAction<> PhysicsChangeEvent, MetallicChangeEvent; // with the new state

    void Init();
    void SetQuality(Quality quality);
    void UpdateShadowsType(ModeState type);
    void UpdateFPSType(ModeState type);
    // Lets the owner break a run of clicks: after nine of them and this call, the next counts as
    // the first.
    void ResetQualityButtonsClicksCount();

    Handle<ZO_Btn> ShadowsAutoButton, FPSAutoButton;
    Handle<ZOBtnStyle> AutoStyle, ManualStyle;
    Handle<ZoText> ShadowValueText, FPSValueText;
    Handle<Slider> ShadowSlider, FPSSlider;
    Handle<SceneObject> ShadowSliderObscure, FPSSLiderObscure; // They cover a slider that the player can't move.
    Handle<Toggle> LowTextureQualityToggle, AutoTextureQualityToggle, HighTextureQualityToggle, PhysicsToggle,
        MetallicToggle;

private:
    // The click that reaches this number raises BenchmarkEvent and sets the count back to 0, so
    // the next run needs ten more.
    static constexpr int32_t ClicksForBenchmark = 10;

    void OnShadowsTypeChange() { InvokeUIAction(ShadowsTypeChangeEvent); }
    void OnFPSTypeChange() { InvokeUIAction(FPSTypeChangeEvent); }
    void OnPhysics(bool isOn);
    void OnMetallic(bool isOn);
    void OnHighClick() { OnQualityClick("OnHighClick", Quality::HIGH, HighQualityClickEvent); }
    void OnAutoClick() { OnQualityClick("OnAutoClick", Quality::AUTO, AutoQualityClickEvent); }
    void OnLowClick() { OnQualityClick("OnLowClick", Quality::LOW, LowQualityClickEvent); }
    void OnQualityClick(std::string_view log, Quality quality, const UIAction<>& action);
    void OnShadowValueChanged(float value);
    void OnFPSValueChanged(float value);
    void ShowShadowLevel(int32_t level);
    // Serves both the shadows and the frame rate. It is const because it changes only the widgets
    // passed to it.
    void ShowMode(ModeState type, ZO_Btn& button, Slider& slider, SceneObject& obscure) const;

    // The first is the quality on show, which only SetQuality changes. The second is the one
    // clicked last, and can differ until the owner answers.
    Quality _currentQuality = Quality::AUTO, _clickedQuality = Quality::AUTO;
    int32_t _qualityClickCount = 0; // in a row, on the same one
    BOOST_DESCRIBE_CLASS(GraphicSettingsPart, (UIBase),
                         (ShadowsAutoButton, FPSAutoButton, AutoStyle, ManualStyle, ShadowValueText, FPSValueText,
                          ShadowSlider, FPSSlider, ShadowSliderObscure, FPSSLiderObscure, LowTextureQualityToggle,
                          AutoTextureQualityToggle, HighTextureQualityToggle, PhysicsToggle, MetallicToggle),
                         (),
                         (OnShadowsTypeChange, OnFPSTypeChange, OnPhysics, OnMetallic, OnHighClick, OnAutoClick,
                          OnLowClick, OnShadowValueChanged, OnFPSValueChanged))
};

} // namespace orvanta
