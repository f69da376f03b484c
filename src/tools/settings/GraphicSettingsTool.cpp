#include "tools/settings/GraphicSettingsTool.h"

#include "assets/resources/ResourcesManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "render/quality/QualityManager.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/settings/OptionalContent.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/settings/UIFormGraphicSettings.h"

namespace orvanta {

using WithContentTool = GraphicSettingsWithContentTool;
using WithContentForm = UIFormGraphicSettingsWithContent;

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

void GraphicSettingsTool::AskForQuality(Quality quality) {
    using Texts = GlobalConstants::DialogStrings;
    zoLog::Debug(this, Format("Asking for quality {0}", NameOf(quality)));
    const auto ask = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, Texts::ChangeQualityTitle, Texts::ChangeQualityPrompt);
    };
    const auto yes = [this, quality](const UIEventArgs&) { SetNewQuality(quality); };
    AddMessageBoxTool({.Modal = true, .SetUp = ask, .Yes = yes}).Forget();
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

// ---- With the optional content

WithContentTool::GraphicSettingsWithContentTool(MapView* view, QualityManager& qualityManager,
                                                ResourcesQuality& resourcesQuality, ResourcesManager& resourcesManager)
    : GraphicSettingsTool(view, qualityManager, resourcesQuality)
    , _content(New<OptionalContent>(resourcesManager)) {}

WithContentTool::~GraphicSettingsWithContentTool() = default;

void WithContentTool::AddAllForms() {
    ShowFormModal<WithContentForm>([this](WithContentForm& form) {
        Subscribe(form.Downloads->DownloadAssetsEvent, &WithContentTool::DownloadAssetsEventHandler);
        Subscribe(form.Downloads->RemoveAssetsEvent, &WithContentTool::RemoveAssetsEventHandler);
        Subscribe(form.AfterFormOpenedEvent, &WithContentTool::AfterFormOpenedEventHandler);
        form.SetupFormContentVisibility(false);
        SetupFormGraphicSettings(form);
    });
}

UIFormGraphicSettings* WithContentTool::Form() const {
    return GetForm<WithContentForm>();
}

Task<> WithContentTool::SetupFormContentSettingsAsync() {
    const Ref self(this);
    const Handle<WithContentForm> form = GetForm<WithContentForm>();
    const bool hasContent = co_await _content->ShowSizes(form->Downloads, ToolCancellationToken());
    if (form) form->SetupFormContentVisibility(hasContent);
}

void WithContentTool::DownloadAssetsEventHandler() {
    _content->Download(GetForm<WithContentForm>()->Downloads, ToolCancellationToken()).Forget();
}

void WithContentTool::RemoveAssetsEventHandler() {
    _content->Remove();
}

// ---- The optional content alone

ContentSettingsTool::ContentSettingsTool(MapView* view, ResourcesManager& resourcesManager)
    : ToolBase(view)
    , _content(New<OptionalContent>(resourcesManager)) {}

ContentSettingsTool::~ContentSettingsTool() = default;

void ContentSettingsTool::AddAllForms() {
    ShowFormModal<UIFormContentSettings>([this](UIFormContentSettings& form) { SetupFormContentSettings(form); });
}

void ContentSettingsTool::SetupFormContentSettings(UIFormContentSettings& form) {
    Subscribe(form.CloseEvent, &ContentSettingsTool::CloseEventHandler);
    Subscribe(form.Downloads->DownloadAssetsEvent, &ContentSettingsTool::DownloadAssetsEventHandler);
    Subscribe(form.Downloads->RemoveAssetsEvent, &ContentSettingsTool::RemoveAssetsEventHandler);
    _content->ShowSizes(form.Downloads, ToolCancellationToken()).Forget();
}

void ContentSettingsTool::DownloadAssetsEventHandler() {
    _content->Download(GetForm<UIFormContentSettings>()->Downloads, ToolCancellationToken()).Forget();
}

void ContentSettingsTool::RemoveAssetsEventHandler() {
    _content->Remove();
}

} // namespace orvanta
