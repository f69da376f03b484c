/*
 * Builds the debug menu and drives its form. Setup resets the helper, registers the sections and
 * then lets one function after another add its rows; the helper holds them and knows which section
 * is open. The form's events go to the helper, and RefreshForm draws what the helper then returns.
 * The rest are tools for the rows: asking for text, running commands, restarting the app and
 * opening other tools on the home map.
 */
#include "debug/console/DebugTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/TestEnvironment.h"
#include "debug/console/UIFormDebugPanel.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "model/rules/LibProcessor.h"
#include "sync/commands/BasicAction.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/AddMessageInputToolHelper.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/text/InputProxy.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

// A map that is still set has no effect away from test servers.
bool MapSectionDebug::ReplaceMapSection() const {
    return MapSection && Feature::TestServer();
}

DebugTool::DebugTool(MapView* view, Container& services, DebugHelper& debugHelper)
    : ToolBase(view)
    , _services(services)
    , _debugHelper(debugHelper)
    , _fakeUids(TestEnvironment::Get().Players) {}

DebugTool::~DebugTool() = default;

Task<> DebugTool::SetupTool(CancellationToken cancellationToken) {
    // DebugInfo shows the form without awaiting this task, so a wait added ahead of Init would let
    // the form open before the rows exist.
    co_await ToolBase::SetupTool(std::move(cancellationToken));
    Init();
}

void DebugTool::Initialize() {
    _debugHelper.OnOpenSectionEvent.Add(this, &DebugTool::RefreshForm);
    _debugHelper.OnEmptySearchEvent.Add(this, &DebugTool::EmptySearchEventHandler);
}

// The helper is only borrowed and keeps its events when this tool goes, so each Add in Initialize
// needs its Remove here.
void DebugTool::UnsubscribeToEvents() {
    _debugHelper.OnOpenSectionEvent.Remove(this, &DebugTool::RefreshForm);
    _debugHelper.OnEmptySearchEvent.Remove(this, &DebugTool::EmptySearchEventHandler);
}

// Also runs when the menu is rebuilt, hence the reset first. Sections come before rows, because
// each row names the section it goes to.
void DebugTool::Init() {
    _debugHelper.Reset();
    CreateSections();
    CreateElements();
}

// Serves as the id of the root section too: version 1.2.3 would give "DEBUG (build 1.2.3)".
std::string DebugTool::RootMenu() {
    return "DEBUG (build " + StaticDependenciesHolder::BuildSettings->version + ")";
}

void DebugTool::CreateSections() {
    const std::string root = RootMenu();
    _debugHelper.CreateRootSection(root);
    for (const auto& [id, parent, title] : DebugMenu::Sections) {
        if (id == DebugMenu::SteamMenu && !PlatformHelper::IsSteam()) continue;
        // The table cannot name the root, whose id holds the build version and is known only at
        // run time; an empty parent stands for it.
        _debugHelper.AddSection(id, parent.empty() ? root : parent, title);
    }
    AddAbTestsSection();
    // Comes last, so that a game can hang its sections under those of the table.
    OnCreateSections();
}

void DebugTool::CreateElements() {
    using Add = void (DebugTool::*)();
    using Tool = DebugTool;
    // A function that is neither listed here nor called by one that is adds no rows.
    for (const Add add : {&Tool::AddOrvantaPassMenu,
                          &Tool::AddMicroPassMenu,
                          &Tool::AddComicsMenu,
                          &Tool::AddWebViewMenu,
                          &Tool::AddUnlockShopItemsMenu,
                          &Tool::AddFormsMenu,
                          &Tool::AddLandskinsMenu,
                          &Tool::AddAdsMenu,
                          &Tool::AddBenchmarkMenu,
                          &Tool::AddPrewarmMenu,
                          &Tool::AddMiscMenu,
                          &Tool::AddPreviewMenu,
                          &Tool::AddSocialMenu,
                          &Tool::AddBattleMenu,
                          &Tool::AddRateMenu,
                          &Tool::AddCampaignpreviewMenu,
                          &Tool::AddRuzozCampaignPreviewMenu,
                          &Tool::AddSquadWarsMenu,
                          &Tool::AddSquadWarsV2Menu,
                          &Tool::AddChangeAsteroidForm,
                          &Tool::AddCameraMenu,
                          &Tool::AddGraphicsMenu,
                          &Tool::AddPercsMenu,
                          &Tool::AddSquadMenu,
                          &Tool::AddRubinMenu,
                          &Tool::AddHeroesSkinsMenu,
                          &Tool::AddPhisicsMenu,
                          &Tool::AddAddressablesMenu,
                          &Tool::AddFirebaseMenu,
                          &Tool::AddPlatformsMenu,
                          &Tool::AddReplayMenu,
                          &Tool::AddStorageMenu,
                          &Tool::AddTestGameFreezeMenu,
                          &Tool::AddSteamMenu,
                          &Tool::ComposeRuzozSection,
                          &Tool::AddTavikMenu,
                          &Tool::AddEmbassyMenu,
                          &Tool::AddSpecialEventsMenu,
                          &Tool::AddTtsMenu,
                          &Tool::AddSelectModuleMenu,
                          &Tool::AddModuleInfoForm,
                          &Tool::AddLuaMenu})
        (this->*add)();
    OnCreateElements();
}

// ---- Rows. They stay in the helper when the menu goes, and a form that fades out can still be tapped.

Ref<DebugItem> DebugTool::AddButton(std::string_view section, std::string label, Click onClick) {
    // The handler takes its own copy of onClick, since the row outlives this call. A plain button
    // has no use for the row and its argument, so both are dropped.
    const auto click = Owned(this, [onClick](const Ref<DebugItem>&, const Value&) { onClick(); });
    auto item = New<DebugItem>(std::move(label), click);
    _debugHelper.AddElement(item, section);
    return item;
}

void DebugTool::AddInput(std::string_view section, std::string label, Callback<void(const std::string&)> onClick) {
    const auto click = Owned(this, [onClick](const Ref<DebugItem>&, const Value& text) { onClick(text.ToText()); });
    // The argument starts as empty text, because in such a row it holds what was typed.
    _debugHelper.AddElement(New<DebugItem>(std::move(label), click, "", DebugItemType::buttonWithInput), section);
}

Ref<DebugItem> DebugTool::AddCheckBox(std::string_view section, std::string label, bool value, Click onClick) {
    const auto click = Owned(this, [onClick](const Ref<DebugItem>&, const Value&) { onClick(); });
    // The row gets a copy of the value. A switch that is changed elsewhere does not move its check
    // box until the row is updated or the menu rebuilt.
    auto item = New<DebugItem>(std::move(label), click, Value(), DebugItemType::checkbox, value);
    _debugHelper.AddElement(item, section);
    return item;
}

void DebugTool::AddSwitch(std::string_view section, std::string label, bool& value) {
    // The switch is captured by reference and must outlive the row, as static members do; a local
    // variable would dangle by the time of the click. The same holds for the overload below.
    AddCheckBox(section, std::move(label), value, [&value] { value = !value; });
}

void DebugTool::AddSwitch(std::string_view section, std::string label, const StoredSwitch& value) {
    AddCheckBox(section, std::move(label), value, [&value] { value.Flip(); });
}

// ---- What rows do

void DebugTool::AskForText(std::string title, std::string prompt, Callback<void(const std::string&)> answer) {
    // This only hides the menu; the tool lives on and is the parent of the input dialog.
    CloseForm();
    const auto setUp = [title, prompt](UIFormMessageInputYesNo& form) {
        UIFormMessageInputYesNo::Setup setup;
        setup.TitleText = title;
        setup.PromptText = prompt;
        setup.ApplyButtonText = GlobalConstants::DialogStrings::Ok;
        setup.CancelButtonText = GlobalConstants::DialogStrings::Cancel;
        // An empty answer is delivered as well, so each handler has to cope with "".
        setup.GenerateApplyCallbackEvenIfMessageIsEmpty = true;
        form.SetupForm(std::move(setup));
    };
    const auto apply = Owned(this, [answer](const std::string& text) { answer(text); });
    _services.Get<AddMessageInputToolHelper>().AddMessageInputTool(*this, {.SetUp = setUp, .Apply = apply});
}

void DebugTool::Restart() {
    CloseForm();
    StaticDependenciesHolder::Signals->Fire(RestartAppSignal(false));
}

void DebugTool::RestartAndReinitPlatformItems() {
    Restart();
    // Rows copied their values when they were built, so only new rows show what has changed.
    Init();
}

BuilderMapView* DebugTool::Home() {
    return StaticDependenciesHolder::AppViews->CityMapView();
}

void DebugTool::OpenAtHome(const std::function<Ref<ToolBase>(MapView*)>& make) {
    HomeMapView* home = dynamic_cast<HomeMapView*>(Home());
    const Ref<ToolBase> root = home ? home->ActiveTool() : nullptr;
    // Leaves the menu open when there is no home map or it has no active tool. Past this point the
    // menu closes even if make returns null, and then nothing opens.
    if (!root) return;
    CloseForm();
    if (const Ref<ToolBase> tool = make(home)) root->AddChildTool(tool).Forget();
}

// Without parameters the command gets a new empty dictionary rather than null.
Ref<ActionBase> DebugTool::TestCommand(std::string_view name, Ref<Dictionary> parameters) {
    return New<BasicAction>(ActionBase::GlobalCode, ActionBase::GlobalObjectId, ActionBase::AnyState,
                            parameters ? parameters : New<Dictionary>(), name);
}

bool DebugTool::Run(const Ref<ActionBase>& command) {
    // On refusal the tester sees the command's result and no requests are processed.
    if (!command->ExecuteAction()) {
        ShowMessage(command->Result, MessageDetailsType::Critical);
        return false;
    }
    StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    return true;
}

// Skips the check that Run makes first, so a command that the local rules would refuse still goes
// out.
void DebugTool::ForceRun(const Ref<ActionBase>& command) {
    command->RealRun();
    StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

void DebugTool::RunAndRestart(std::string_view testCommand) {
    if (!TestCommand(testCommand)->ExecuteAction()) return;
    // Must come before the restart, so that the command is processed before the app starts anew.
    StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    Restart();
}

// ---- The menu's form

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
    // The form may have been hidden while the helper moved on, so each showing draws the rows
    // again.
    RefreshForm();
}

void DebugTool::RefreshForm() {
    SetupUIForm<UIFormDebugPanel>([this](UIFormDebugPanel& form) {
        ControlDeployUnitsScrollMask();
        form.RefreshScroll(_debugHelper.GetItems());
        // At the root there is nothing to go back to.
        if (_debugHelper.ActiveSectionIsRoot())
            form.HideButtons();
        else
            form.ShowButtons();
    });
}

void DebugTool::CloseForm() {
    // Rows that need the screen also come through here, so asking for text, restarting or opening
    // a tool at home ends a running prewarm too.
    _ctsPrewarm.Cancel();
    HideUIForm<UIFormDebugPanel>();
}

void DebugTool::SearchChangeEventHandler(const UIEventArgs& args) {
    std::string text;
    // An event that carries no string leaves the search as it was.
    if (!UIEventArgsWithObj::GetParamString(args, text)) return;
    _debugHelper.SetSearch(text);
    RefreshForm();
}

void DebugTool::BackButtonHandler() {
    // No refresh is needed here: RefreshForm listens to the helper's section event.
    _debugHelper.ReturnBack();
}

void DebugTool::RootButtonHandler() {
    _debugHelper.ReturnRoot();
}

void DebugTool::EmptySearchEventHandler() {
    GetUIForm<UIFormDebugPanel>([](UIFormDebugPanel& form) {
        // An empty field is not set again, which prevents a loop through SearchChangeEventHandler
        // should setting the text raise the search event.
        if (!form.input->Message().empty()) form.input->SetMessage("");
    });
}

} // namespace orvanta
