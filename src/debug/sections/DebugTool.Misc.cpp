#include "debug/console/DebugTool.h"
#include "app/managers/AskForReviewSupport.h"
#include "app/managers/BatteryLevel.h"
#include "app/managers/MessagesManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "assets/resources/ResourcesManager.h"
#include "core/io/FileCache.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/Container.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/ui/input/EventSystem.h"
#include "features/campaign/GlobalMapViewMgr.h"
#include "features/settings/PrivacyPolicyHelper.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/pushes/PushManager.h"
#include "render/quality/FpsCounter.h"
#include "sync/commands/QuestActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/PopupParameters.h"
#include "tools/boxes/PackInfoTool.h"
#include "ui/forms/UISafeArea.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/leaderboards/UIFormTop.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

void DebugTool::AddMiscMenu() {
    constexpr std::string_view menu = DebugMenu::MiscMenu;
    AddButton(menu, "Restart App", {this, &DebugTool::Restart});
    AddMiscBatteryMenu();
    AddButton(menu, "Reload Inbox", {this, &DebugTool::ReloadInbox});
    AddCheckBox(menu, "SHOW LOGS ON SCREEN", SHOW_LOGS_ON_SCREEN(), [this] {
        SetShowLogsOnScreen(!SHOW_LOGS_ON_SCREEN());
        Holder::StoredPrefsManager->Save();
        Restart();
    });
    AddSwitch(menu, "VISUALIZE STORE SUBSCRIPTIONS", STORE_SUBSCRIPTIONS_ENABLED);
    AddButton(menu, "Show Active Store Subscription", {this, &DebugTool::ShowActiveStoreSubscription});
    AddCheckBox(menu, "SWITCH ON DEBUG SAFE AREA", UISafeArea::DebugSafeAreaIsOn, [this] {
        UISafeArea::SwitchDebugSafeArea(!UISafeArea::DebugSafeAreaIsOn);
        Restart();
    });
    AddSwitch(menu, "SWITCH ON DEBUG SAFE AREA LOGS", UISafeArea::DebugSafeAreaLogging);
    AddCheckBox(menu, "SWITCH ON DEPLOY SCROLL MASK", _switchedScrollDeployunitsItemData, [this] {
        _switchedScrollDeployunitsItemDataInit = true;
        _switchedScrollDeployunitsItemData = !_switchedScrollDeployunitsItemData;
        ControlDeployUnitsScrollMask();
    });
    AddSwitch(menu, "SHOW HARVESTER PATH GLOBAL MAP", GlobalMapViewMgr::PATH_ENABLED);
    AddSwitch(menu, "LOG STATISTICS", FpsCounter::ENABLE_LOG);
    AddSwitch(menu, "RTT ONCE", UIRenderer3D::onlyOneRTT);
    AddSwitch(menu, "DISABLE MASKS", UIBase::disableMasks);
    AddButton(menu, "Clear memory", [] { Holder::ResourcesManager->CleanupMemory(/*catalogClear=*/false); });
    AddButton(menu, "Pack Info Tool", {this, &DebugTool::OpenPackInfoTool});
    AddSwitch(menu, "Toggle Attack button in Top", UIFormTop::ShowAttackButton);
    AddButton(menu, "Show settings form", [] { Holder::App->OpenSettings(); });
    AddButton(menu, "Create 10 Local Pushes", {this, &DebugTool::Create10LocalPushes});
    AddButton(menu, "Schedule all pushes now", [this] { _services.Get<PushManager>().ProcessPushes(); });
    AddSwitch(menu, "Show/Hide GUI by 4 fingers", ShowHideGUIBy4Fingers);
    AddCheckBox(menu, "Hide GUI", false, [] { Holder::UICamera->ShowHideGUI(); });
    AddButton(menu, "Clear PlayerPrefs", [] {
        Holder::StoredPrefsManager->DeleteAll();
        Holder::StoredPrefsManager->Save();
    });
    AddSwitch(menu, "Disable Animators", disableAnimators);
    AddButton(menu, "Reset dont send mode", {this, &DebugTool::Restart});
    AddButton(menu, "Crash hard", [] { std::abort(); });
    AddButton(menu, "Add messages", {this, &DebugTool::AddMessages});
    AddButton(menu, "Clear file cache", [] { FileCache().ClearForce(); });
    AddButton(menu, "Remove Prefs Privacy Policy",
              [] { Holder::StoredPrefsManager->DeleteKey(PrivacyPolicyHelper::AcceptedPrefsKey); });
    AddSwitch(menu, "Store 2.0", NewShop);

    AddButton(DebugMenu::ReviewMenu, "Show review", [this] {
        CloseForm();
        Holder::AskForReviewSupport->ShowRateMeDialogIfNeed(/*force=*/true).Forget();
    });
    AddThresholdMenus();
}

void DebugTool::AddMiscBatteryMenu() {
    for (const int32_t percent : {15, 10}) {
        AddButton(DebugMenu::MiscBatteryMenu, "Battery " + std::to_string(percent) + "%", [percent] {
            Holder::BatteryLevel->SetEnableCheckBattery(true);
            BatteryEmulate = static_cast<float>(percent) / 100;
        });
    }
    AddButton(DebugMenu::MiscBatteryMenu, "Battery emulate disable", [] {
        BatteryEmulate = -1;
        Holder::BatteryLevel->EnableCheckBatteryIfSupport();
    });
}

void DebugTool::AddThresholdMenus() {
    for (const int32_t pixels : {5, 10, 20, 40, 60, 80, 100}) {
        AddButton(DebugMenu::UiThresholdMenu, "Threshold " + std::to_string(pixels), [pixels] {
            if (EventSystem* events = EventSystem::Current()) events->SetDragThreshold(pixels);
        });
    }
    for (const int32_t pixels : {3, 5, 11, 16, 20, 25, 30}) {
        AddButton(DebugMenu::DragThresholdMenu, "Threshold " + std::to_string(pixels),
                  [pixels] { Holder::GameCamera->DragControl()->UpdateMinDragPoint(pixels); });
    }
}

void DebugTool::ReloadInbox() {
    New<ReloadInboxAction>()->RealRun();
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    Holder::SyncQueue->SendAllRequestsImmediately();
    CloseForm();
}

void DebugTool::ShowActiveStoreSubscription() {
    auto popup = New<PopupParameters>();
    popup->title = "Active store subscription";
    popup->description = "No active subscriptions";
    if (const Dictionary* subscription = Holder::StoreSubscriptionsHelper->GetActiveSubscriptionConfig()) {
        const Value* name = subscription->Find("Name");
        const Value* code = subscription->Find("code");
        const int32_t end = Holder::LibModel->GetFromOurWorldNoDry("user", "store_subscription", "at");
        popup->description = "Active subscription: " + (name ? name->ToText() : "") +
                             ", code: " + (code ? code->ToText() : "0") + "\nEnds: #B#@" + std::to_string(end) +
                             "####\n";
    }
    auto button = New<PopupButton>();
    button->text = "Ok";
    popup->buttons = {button};
    Holder::PopupsManager->ShowPopups({popup}).Forget();
}

void DebugTool::ControlDeployUnitsScrollMask() {
    if (_switchedScrollDeployunitsItemDataInit) SCROLL_MASK_SWITCHED(_switchedScrollDeployunitsItemData);
}

void DebugTool::OpenPackInfoTool() {
    PackInfoTool::SetupData setup;
    setup.OpenMode = PackOpenModeType::Open;
    setup.PackCode = 1;
    setup.Test = true;
    AddChildTool(PackInfoTool::Create(Holder::AppViews->CityMapView(), std::move(setup))).Forget();
    CloseForm();
}

void DebugTool::Create10LocalPushes() {
    PushManager& pushes = _services.Get<PushManager>();
    pushes.CancelAllScheduledNotifications();
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    for (int32_t index = 0; index < 10; ++index) {
        const auto push = New<Dictionary>();
        push->Set("id", std::to_string(now) + "_" + std::to_string(index));
        push->Set("at", now + 30 * index + 30);
        push->Set("text", "This is a local push number " + std::to_string(index + 1));
        pushes.RegisterPush(*push);
    }
}

void DebugTool::AddMessages() {
    for (int32_t index = 0; index < 10; ++index)
        ShowMessage("Test message " + std::to_string(index),
                    index % 2 == 0 ? MessageDetailsType::Normal : MessageDetailsType::Critical);
    AddMessagesRouting(this, 10).Forget();
}

Task<> DebugTool::AddMessagesRouting(Ref<DebugTool> self, int32_t count) {
    for (int32_t index = 0; index < count; ++index) {
        const float delay = Random::Range(0.3f, 3.0f);
        if (co_await Frame::Delay(delay, TimeKind::Game, self->ToolCancellationToken()).Quietly()) co_return;
        self->ShowMessage(Format("Message with delay {0}", delay));
    }
    self->CloseForm();
}

} // namespace orvanta
