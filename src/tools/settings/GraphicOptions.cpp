/*
 * Connects the controls of a graphics settings part to the quality manager and to the stored
 * texture quality. Setup subscribes the handlers through the owning tool and then fills the part.
 * Shadows, FPS, physics and metallic go straight to the manager, while a texture quality is first
 * put to the player in a message box. The quality in question travels with the box and comes back
 * in the arguments of its Yes event, so no member has to remember it.
 */
#include "tools/settings/GraphicOptions.h"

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
#include "ui/settings/GraphicSettingsPart.h"

namespace orvanta {

void GraphicOptions::Setup(GraphicSettingsPart& part) {
    _part = &part;
    // Both helpers subscribe through _tool, as this class is no tool itself. They differ only in
    // whether the handler gets the event's arguments.
    const auto onChange = [this](const UIAction<>& e, void (GraphicOptions::*handler)(const UIEventArgs&)) {
        _tool.Subscribe(e, UIAction<>::Handler(this, handler));
    };
    const auto onClick = [this](const UIAction<>& e, void (GraphicOptions::*handler)()) {
        _tool.Subscribe(e, UIAction<>::Handler::WithoutArguments(this, handler));
    };
    onClick(part.ShadowsTypeChangeEvent, &GraphicOptions::ShadowsTypeChangeHandler);
    onClick(part.FPSTypeChangeEvent, &GraphicOptions::FPSTypeChangeHandler);
    onChange(part.PhysicsChangeEvent, &GraphicOptions::PhysicsChangeHadler);
    onChange(part.MetallicChangeEvent, &GraphicOptions::MetallicChangeHandler);
    onClick(part.BenchmarkEvent, &GraphicOptions::BenchmarkEventHandler);
    onClick(part.AutoQualityClickEvent, &GraphicOptions::AutoQualityHandler);
    onClick(part.LowQualityClickEvent, &GraphicOptions::LowQualityHandler);
    onClick(part.HighQualityClickEvent, &GraphicOptions::HighQualityHandler);
    part.Init();
    part.SetQuality(_resourcesQuality.GetQuality());
}

void GraphicOptions::ShadowsTypeChangeHandler() {
    // The manager chooses the next mode and returns it, so the part shows the manager's state and
    // keeps no count of its own.
    const ModeState mode = _qualityManager.ToggleShadowsSettingsType();
    if (_part) _part->UpdateShadowsType(mode);
}

void GraphicOptions::FPSTypeChangeHandler() {
    const ModeState mode = _qualityManager.ToggleFpsSettingType();
    if (_part) _part->UpdateFPSType(mode);
}

void GraphicOptions::PhysicsChangeHadler(const UIEventArgs& args) {
    // False is what the manager gets if GetParamBool leaves the variable untouched.
    bool isOn = false;
    UIEventArgsWithObj::GetParamBool(args, isOn);
    zoLog::Warn(&_tool, isOn ? "PhysicsChangeHadler: True" : "PhysicsChangeHadler: False");
    _qualityManager.SetPhysics(isOn);
}

void GraphicOptions::MetallicChangeHandler(const UIEventArgs& args) {
    bool isOn = false;
    UIEventArgsWithObj::GetParamBool(args, isOn);
    zoLog::Warn(&_tool, "MetallicChangeHandler");
    _qualityManager.SetMetallic(isOn);
}

void GraphicOptions::BenchmarkEventHandler() {
    // The window is told to close before the benchmark starts. The tool owns this object, so
    // nothing after this call may use a member; the benchmark manager is therefore reached through
    // the static holder.
    _tool.Destroy(false);
    StaticDependenciesHolder::BenchmarkManager->StartBenchmark(/*withExitGame=*/false);
}

// ---- The quality of textures. While the question is open, its button looks chosen; after it, the stored one does.

void GraphicOptions::AutoQualityHandler() {
    zoLog::Debug(&_tool, "AutoQualityHandler");
    AskForQuality(Quality::AUTO);
}

void GraphicOptions::LowQualityHandler() {
    zoLog::Debug(&_tool, "LowQualityHandler.");
    AskForQuality(Quality::LOW);
}

void GraphicOptions::HighQualityHandler() {
    zoLog::Debug(&_tool, "HighQualityHandler.");
    AskForQuality(Quality::HIGH);
}

void GraphicOptions::AskForQuality(Quality quality) {
    using Handler = MessageBoxOptions::Handler;
    // Captures the quality alone and calls a static function, so filling in the box doesn't depend
    // on this object.
    const auto setUp = [quality](UIFormMessageBox& form) { SetupFormMessageBoxYesNoToQualityChange(form, quality); };
    _tool
        .AddMessageBoxTool({.Modal = true,
                            .SetUp = setUp,
                            .Yes = Handler(this, &GraphicOptions::YesToQualityChangeClickHandler),
                            .No = Handler(this, &GraphicOptions::NoToQualityChangeClickHandler)})
        .Forget();
}

void GraphicOptions::SetupFormMessageBoxYesNoToQualityChange(UIFormMessageBox& form, Quality quality) {
    using Texts = GlobalConstants::DialogStrings;
    // The last argument is the form's parameter, which the Yes handler reads back. After a tap on
    // the low button it is LOW, and Yes then calls SetNewQuality(LOW).
    form.SetMessage(ButtonsSetup::YesNo, Texts::ChangeQualityTitle, Texts::ChangeQualityPrompt, Value(quality));
}

void GraphicOptions::YesToQualityChangeClickHandler(const UIEventArgs& args) {
    // Without a quality in the arguments nothing changes.
    if (Quality quality{}; UIEventArgsWithObj::GetParamEnum(args, quality)) SetNewQuality(quality);
}

void GraphicOptions::SetNewQuality(Quality quality) {
    // If HIGH is stored and the player taps HIGH and then Yes, this leaves a line in the log and
    // SetQuality isn't called.
    if (quality == _resourcesQuality.GetQuality())
        return zoLog::Warn(&_tool, "Trying to set same quality. Doing nothing. " + std::string(NameOf(quality)));
    _resourcesQuality.SetQuality(quality);
    UpdateRadioButtons();
}

void GraphicOptions::UpdateRadioButtons() {
    // The answer may come after the window has gone, so the handle is checked first.
    if (_part) _part->SetQuality(_resourcesQuality.GetQuality());
}

} // namespace orvanta
