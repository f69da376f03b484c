#include "debug/console/DebugTool.h"

#include "app/signals/SyncSignals.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/UIFormDebugPanel.h"
#include "engine/base/SignalBus.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "tools/chain/ToolForms.h"
#include "ui/text/InputProxy.h"

namespace orvanta {

bool DebugTool::SHOW_LOGS_ON_SCREEN() {
    PlayerPrefsManager* prefs = StaticDependenciesHolder::StoredPrefsManager.Get();
    return prefs && prefs->GetInt(LogsOnScreenPrefsKey) != 0 && Feature::TestServer();
}

void DebugTool::SetShowLogsOnScreen(bool show) {
    StaticDependenciesHolder::StoredPrefsManager->SetInt(LogsOnScreenPrefsKey, show ? 1 : 0);
    OnLogOnScreenChangedEvent();
}

DebugTool::DebugTool(MapView* view, Container& services, DebugHelper& debugHelper)
    : ToolBase(view)
    , _services(services)
    , _debugHelper(debugHelper) {}

DebugTool::~DebugTool() = default;

Task<> DebugTool::SetupTool(CancellationToken cancellationToken) {
    const Ref<DebugTool> self(this);
    co_await ToolBase::SetupTool(std::move(cancellationToken));
    Init();
}

void DebugTool::Initialize() {
    _debugHelper.OnOpenSectionEvent.Add(this, &DebugTool::RefreshForm);
    _debugHelper.OnEmptySearchEvent.Add(this, &DebugTool::EmptySearchEventHandler);
}

void DebugTool::UnsubscribeToEvents() {
    _debugHelper.OnOpenSectionEvent.Remove(this, &DebugTool::RefreshForm);
    _debugHelper.OnEmptySearchEvent.Remove(this, &DebugTool::EmptySearchEventHandler);
}

void DebugTool::Init() {
    _debugHelper.Reset();
    CreateSections();
    CreateElements();
}

std::string DebugTool::RootMenu() {
    return "DEBUG (build " + StaticDependenciesHolder::BuildSettings->version + ")";
}

void DebugTool::CreateSections() {
    const std::string root = RootMenu();
    _debugHelper.CreateRootSection(root);
    for (const auto& [id, parent] : DebugMenu::Sections) _debugHelper.AddSection(id, parent.empty() ? root : parent);
    OnCreateSections();
}

void DebugTool::CreateElements() {
    AddFormsMenu();
    AddAdsMenu();
    AddMiscMenu();
    AddRateMenu();
    AddChangeAsteroidForm();
    AddLuaMenu();
    OnCreateElements();
}

void DebugTool::AddButton(std::string_view section, std::string label, Callback<void()> onClick) {
    _debugHelper.AddElement(
        New<DebugItem>(std::move(label), [onClick](const Ref<DebugItem>&, const Value&) { onClick(); }), section);
}

void DebugTool::AddCheckBox(std::string_view section, std::string label, bool value, Callback<void()> onClick) {
    _debugHelper.AddElement(New<DebugItem>(
                                std::move(label), [onClick](const Ref<DebugItem>&, const Value&) { onClick(); },
                                Value(), DebugItemType::checkbox, value),
                            section);
}

void DebugTool::AddSwitch(std::string_view section, std::string label, bool& value) {
    AddCheckBox(section, std::move(label), value, [&value] { value = !value; });
}

void DebugTool::AddAllForms() {
    RegisterProxy<UIFormDebugPanel>([this](UIFormDebugPanel& form) { SetupFormDebugPanel(form); });
}

void DebugTool::SetupFormDebugPanel(UIFormDebugPanel& form) {
    Subscribe(form.CloseEvent, &DebugTool::CloseForm);
    Subscribe(form.BackEvent, &DebugTool::BackButtonHandler);
    Subscribe(form.RootEvent, &DebugTool::RootButtonHandler);
    Subscribe(form.OnSearchChangeEvent, &DebugTool::SearchChangeEventHandler);
}

void DebugTool::ShowForm() {
    ShowUIForm<UIFormDebugPanel>("TopCanvas");
    RefreshForm();
}

void DebugTool::RefreshForm() {
    SetupUIForm<UIFormDebugPanel>([this](UIFormDebugPanel& form) {
        ControlDeployUnitsScrollMask();
        form.RefreshScroll(_debugHelper.GetItems());
        _debugHelper.ActiveSectionIsRoot() ? form.HideButtons() : form.ShowButtons();
    });
}

void DebugTool::CloseForm() {
    HideUIForm<UIFormDebugPanel>();
}

void DebugTool::SearchChangeEventHandler(const UIEventArgs& args) {
    std::string text;
    if (!UIEventArgsWithObj::GetParamString(args, text)) return;
    _debugHelper.SetSearch(text);
    RefreshForm();
}

void DebugTool::BackButtonHandler() {
    _debugHelper.ReturnBack();
}

void DebugTool::RootButtonHandler() {
    _debugHelper.ReturnRoot();
}

void DebugTool::EmptySearchEventHandler() {
    GetUIForm<UIFormDebugPanel>([](UIFormDebugPanel& form) {
        if (!form.input->Message().empty()) form.input->SetMessage("");
    });
}

void DebugTool::Restart() {
    CloseForm();
    StaticDependenciesHolder::Signals->Fire(RestartAppSignal(false));
}

void DebugTool::RestartAndReinitPlatformItems() {
    Restart();
    Init();
}

} // namespace orvanta
