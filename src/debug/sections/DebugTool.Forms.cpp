#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/SignalBus.h"
#include "features/profile/DiplomacyRanks.h"
#include "features/story/ComicsHelper.h"
#include "sync/records/InboxMessage.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/inbox/InboxToolOld.h"
#include "tools/inventory/InventoryV2Tool.h"
#include "tools/pass/PassSeasonStartedTool.h"
#include "tools/port/GotNewDipStatusTool.h"
#include "tools/port/OrvantaPortTool.h"
#include "tools/research/SelectModuleMVVMTool.h"
#include "tools/roulette/RouletteTool.h"
#include "tools/skins/FragmentsInfoTool.h"
#include "tools/squadevents/TournamentFAQTool.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

void DebugTool::AddFormsMenu() {
    const auto add = [this](std::string_view label, Ref<ToolBase> (*make)(MapView*)) {
        AddButton(DebugMenu::FormsMenu, std::string(label), [this, make] { OpenAtHome(make); });
    };
    add("Open tournament FAQ",
        [](MapView* view) -> Ref<ToolBase> { return TournamentFAQTool::Create(view, TournamentFAQTool::Tabs::Rules); });
    add("FormInboxOld", [](MapView* view) -> Ref<ToolBase> { return InboxToolOld::GetTool(view, {}); });
    add("NewInventory", [](MapView* view) -> Ref<ToolBase> { return InventoryV2Tool::Create(view); });
    AddButton(DebugMenu::FormsMenu, "FormTasks Christmas Mode", [this] {
        CloseForm();
        const MapView* home = Holder::AppViews->CityMapView();
        const Ref<ToolBase> root = home ? home->ActiveTool() : nullptr;
        if (MainBuilderTool* tool = dynamic_cast<MainBuilderTool*>(root.get()))
            tool->OpenQuestTool(QuestControlTool::LayoutType::SantaTree, QuestControlTool::OpenModes::Christmas);
    });
    add("FormOrvantaPort", [](MapView* view) -> Ref<ToolBase> { return OrvantaPortTool::Create(view, {}); });
    AddButton(DebugMenu::FormsMenu, "Connection failed", [this] {
        ShowConnectionProblemFormSignal signal;
        signal.Message = "Test message";
        signal.Title = "Connecting";
        Holder::Signals->Fire(signal);
        CloseForm();
    });
    add("UIFormOrvantaPassStarted",
        [](MapView* view) -> Ref<ToolBase> { return PassSeasonStartedTool::Create(view, {}); });
    AddButton(DebugMenu::MiscMenu, "Fake inbox message", [] {
        auto message = New<InboxMessage>();
        message->title = "Error";
        message->text = "bla bla bla";
        message->notification_only = true;
        Holder::MessagesManager->AddInboxMessageNotification(
            {message, InboxMessagePositionType::Top, InboxMessageStyle::Dark});
    });
    add("Roulette Form", [](MapView* view) -> Ref<ToolBase> { return RouletteTool::Create(view, 0); });
    add("Select Module Menu", [](MapView* view) -> Ref<ToolBase> {
        SelectModuleMVVMTool::ToolInputData input;
        input.AttachTargetClassId = 10100;
        return SelectModuleMVVMTool::Create(view, std::move(input));
    });
}

void DebugTool::AddChangeAsteroidForm() {
    AddButton(DebugMenu::MiscMenu, "Change Asteroid Form", [this] {
        if (BuilderMapView* home = Holder::AppViews->CityMapView()) home->EnterChangeAsteroidMode().Forget();
        CloseForm();
    });
}

} // namespace orvanta
