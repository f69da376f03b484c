#include "tools/settings/GraphicSettingsTool.h"

#include "assets/resources/ResourcesQuality.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "render/quality/QualityManager.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/settings/UIFormGraphicSettings.h"

namespace orvanta {

Ref<GraphicSettingsTool> GraphicSettingsTool::Create(MapView* view) {
    return FactorySlot<GraphicSettingsTool>().Create(view);
}

GraphicSettingsTool::GraphicSettingsTool(MapView* view, QualityManager& qualityManager,
                                         ResourcesQuality& resourcesQuality)
    : ToolBase(view)
    , _qualityManager(qualityManager)
    , _resourcesQuality(resourcesQuality) {}

void GraphicSettingsTool::AddAllForms() {
    ShowFormModal<UIFormGraphicSettings>([this](UIFormGraphicSettings& form) { SetupFormGraphicSettings(form); });
}

UIFormGraphicSettings* GraphicSettingsTool::Form() const {
    return GetForm<UIFormGraphicSettings>();
}

GraphicSettingsPart* GraphicSettingsTool::Graphics() const {
    return Form() ? Form()->Graphics.Get() : nullptr;
}

void GraphicSettingsTool::SetupFormGraphicSettings(UIFormGraphicSettings& form) {
    Subscribe(form.CloseEvent, &GraphicSettingsTool::CloseEventHandler);
    GraphicSettingsPart& graphics = *form.Graphics;
    Subscribe(graphics.ShadowsTypeChangeEvent, &GraphicSettingsTool::ShadowsTypeChangeHandler);
    Subscribe(graphics.FPSTypeChangeEvent, &GraphicSettingsTool::FPSTypeChangeHandler);
    Subscribe(graphics.PhysicsChangeEvent, &GraphicSettingsTool::PhysicsChangeHadler);
    Subscribe(graphics.MetallicChangeEvent, &GraphicSettingsTool::MetallicChangeHandler);
    Subscribe(graphics.BenchmarkEvent, &GraphicSettingsTool::BenchmarkEventHandler);
    Subscribe(graphics.AutoQualityClickEvent, &GraphicSettingsTool::AutoQualityHandler);
    Subscribe(graphics.LowQualityClickEvent, &GraphicSettingsTool::LowQualityHandler);
    Subscribe(graphics.HighQualityClickEvent, &GraphicSettingsTool::HighQualityHandler);
    graphics.Init();
    graphics.SetQuality(_resourcesQuality.GetQuality());
}

void GraphicSettingsTool::ShadowsTypeChangeHandler() {
    const ModeState mode = _qualityManager.ToggleShadowsSettingsType();
    if (Graphics()) Graphics()->UpdateShadowsType(mode);
}

void GraphicSettingsTool::FPSTypeChangeHandler() {
    const ModeState mode = _qualityManager.ToggleFpsSettingType();
    if (Graphics()) Graphics()->UpdateFPSType(mode);
}

void GraphicSettingsTool::PhysicsChangeHadler(const UIEventArgs& args) {
    bool isOn = false;
    UIEventArgsWithObj::GetParamBool(args, isOn);
    zoLog::Warn(this, isOn ? "PhysicsChangeHadler: True" : "PhysicsChangeHadler: False");
    _qualityManager.SetPhysics(isOn);
}

void GraphicSettingsTool::MetallicChangeHandler(const UIEventArgs& args) {
    bool isOn = false;
    UIEventArgsWithObj::GetParamBool(args, isOn);
    zoLog::Warn(this, "MetallicChangeHandler");
    _qualityManager.SetMetallic(isOn);
}

void GraphicSettingsTool::BenchmarkEventHandler() {
    Destroy(false);
    StaticDependenciesHolder::BenchmarkManager->StartBenchmark(/*withExitGame=*/false);
}

// ---- The quality of textures. While the question is open, its button looks chosen; after it, the stored one does.

void GraphicSettingsTool::AutoQualityHandler() {
    zoLog::Debug(this, "AutoQualityHandler");
    AskForQuality(Quality::AUTO);
}

void GraphicSettingsTool::LowQualityHandler() {
    zoLog::Debug(this, "LowQualityHandler.");
    AskForQuality(Quality::LOW);
}

void GraphicSettingsTool::HighQualityHandler() {
    zoLog::Debug(this, "HighQualityHandler.");
    AskForQuality(Quality::HIGH);
}

void GraphicSettingsTool::AskForQuality(Quality quality) {
    using Handler = MessageBoxOptions::Handler;
    const auto setUp = [quality](UIFormMessageBox& form) { SetupFormMessageBoxYesNoToQualityChange(form, quality); };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = Handler(this, &GraphicSettingsTool::YesToQualityChangeClickHandler),
                       .No = Handler(this, &GraphicSettingsTool::NoToQualityChangeClickHandler)})
        .Forget();
}

void GraphicSettingsTool::SetupFormMessageBoxYesNoToQualityChange(UIFormMessageBox& form, Quality quality) {
    using Texts = GlobalConstants::DialogStrings;
    form.SetMessage(ButtonsSetup::YesNo, Texts::ChangeQualityTitle, Texts::ChangeQualityPrompt, Value(quality));
}

void GraphicSettingsTool::YesToQualityChangeClickHandler(const UIEventArgs& args) {
    if (Quality quality{}; UIEventArgsWithObj::GetParamEnum(args, quality)) SetNewQuality(quality);
}

void GraphicSettingsTool::SetNewQuality(Quality quality) {
    if (quality == _resourcesQuality.GetQuality())
        return zoLog::Warn(this, "Trying to set same quality. Doing nothing. " + std::string(NameOf(quality)));
    _resourcesQuality.SetQuality(quality);
    UpdateRadioButtons();
}

void GraphicSettingsTool::UpdateRadioButtons() {
    if (Graphics()) Graphics()->SetQuality(_resourcesQuality.GetQuality());
}

void GraphicSettingsTool::OnChildRemoved() {
    ToolBase::OnChildRemoved();
    UpdateRadioButtons();
}

} // namespace orvanta
