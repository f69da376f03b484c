/*
 * Builds the miscellaneous debug menu together with the battery, scroll, threshold, forms and
 * review rows, and holds the static helpers that do the longer work behind them. AddMiscMenu is
 * the entry and calls the other row builders; later a click flips a switch, calls a manager or
 * sends a command to the server through the sync queue. Some rows store their change and then
 * restart the app. The delayed messages and the test scene run as coroutines that go on after
 * their click has returned, so they must hold what they use themselves.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/AskForReviewSupport.h"
#include "app/managers/BatteryLevel.h"
#include "app/managers/BrowserManager.h"
#include "app/managers/MessagesManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "assets/resources/ResourcesManager.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/io/FileCache.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/TestEnvironment.h"
#include "engine/base/Container.h"
#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Scene.h"
#include "engine/scene/assets/Bundle.h"
#include "engine/ui/input/EventSystem.h"
#include "features/campaign/GlobalMapViewMgr.h"
#include "features/settings/PrivacyPolicyHelper.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/friends/FriendsManager.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/pushes/PushManager.h"
#include "platform/social/Social.h"
#include "render/quality/FpsCounter.h"
#include "sync/commands/InventoryActions.h"
#include "sync/commands/QuestActions.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "sync/records/PopupParameters.h"
#include "tools/boxes/PackInfoTool.h"
#include "ui/forms/UISafeArea.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/leaderboards/UIFormTop.h"
#include "ui/shop/UIFormShop.h"
#include "ui/text/ZoText.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

// ---- Popups

static void ShowPopup(const Ref<PopupParameters>& popup) {
    // The manager takes a list, so the single popup is wrapped in one. The caller does not wait
    // for the popup.
    Holder::PopupsManager->ShowPopups({popup}).Forget();
}

static Ref<PopupButton> Button(std::string text, std::string action = "") {
    auto button = New<PopupButton>();
    button->text = std::move(text);
    button->action = std::move(action);
    return button;
}

static void ShowActiveStoreSubscription() {
    auto popup = New<PopupParameters>();
    popup->title = "Active store subscription";
    // This text stays when the helper returns no subscription; otherwise the block below replaces
    // it.
    popup->description = "No active subscriptions";
    if (const Dictionary* subscription = Holder::StoreSubscriptionsHelper->GetActiveSubscriptionConfig())
        popup->description =
            Format("Активная подписка : {0}, Code: {1}\nЗавершится: #B#@{2}####\n",
                   DictionaryUtils::GetStringOrEmpty(subscription, "Name"),
                   DictionaryUtils::GetIntOrDefault(subscription, "code", 0),
                   Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "store_subscription", "at"));
    popup->buttons = {Button("Ok")};
    ShowPopup(popup);
}

static void OpenStoreForUpdate() {
    auto popup = New<PopupParameters>();
    popup->popup_type = "info";
    popup->title = "Update from store";
    popup->description = "Open store for update. Android only!";
    popup->buttons = {Button("Update", "url")};
    // Button fills only the text and the action, so the fields for opening the store are added to
    // the finished button before the popup is shown.
    popup->buttons.front()->meta_type = GlobalConstants::PopupActions::OpenStoreForUpdate;
    popup->buttons.front()->url = TestEnvironment::Get().StorePage;
    ShowPopup(popup);
}

static void ShowPopUpPromo() {
    auto popup = New<PopupParameters>();
    popup->popup_type = "promo";
    popup->title = "Акциz";
    popup->description = "УНИКАЛЬНОЕ <size=+20>ПРЕДЛОЖЕНИЕ</size>";
    popup->pic_url = TestEnvironment::Get().PromoPicture;
    // The promo part is a record of its own and must be created before its fields can be filled.
    popup->promo = New<PopUpPromoParameters>();
    popup->promo->text = "БОНУС";
    popup->promo->value = "+50%";
    popup->promo->product_type = 23;
    popup->buttons = {Button("Посмотреть", "openshopshowdeduvas")};
    ShowPopup(popup);
}

// ---- Friends, pushes, messages

// All of them are the player himself by their ids, so the list keeps only the first.
static void AddFakeFriend() {
    // Lasts for the whole run, so the names go on as Friend_0, Friend_1 and so forth over separate
    // clicks.
    static int32_t counter = 0;
    // Starts as a copy of the player's own data, id included; the lines below overwrite what
    // should look different.
    auto added = New<Friend>(Holder::Social->GetUser());
    added->Fame = counter;
    added->Name = Format("Friend_{0}", counter);
    added->PicURL = Format(TestEnvironment::Get().FriendPicture, counter);
    added->SquadBadge = Badge::GetDefaultBage();
    added->SquadId = Random::Range(0, 2);
    added->SquadName = "Noname";
    Holder::FriendsManager->AddFriend(added);
    // Counts up whether or not the list took the friend.
    ++counter;
}

static void Create10LocalPushes(PushManager& pushes) {
    // Clearing the schedule first keeps repeated clicks from piling up pushes. It drops all other
    // scheduled notifications too.
    pushes.CancelAllScheduledNotifications();
    // Taken once for the batch; the index added below keeps the ten ids apart.
    const std::string stamp = DateTime::UtcNow().ToText();
    for (int32_t index = 0; index < 10; ++index) {
        // The times count from server time in steps of 30 seconds: index 0 is due after 30 seconds
        // and index 9 after 300. The texts are numbered from 1 to 10.
        const Dictionary push{{"id", stamp + std::to_string(index)},
                              {"at", Holder::SyncQueue->ServerTimeSec() + 30 * index + 30},
                              {"text", Format("This is a local push number {0}", index + 1)}};
        pushes.RegisterPush(push);
    }
}

// The tool comes in as a Ref by value, so the coroutine itself keeps it alive over the waits.
static Task<> AddMessagesRouting(Ref<DebugTool> tool, int32_t count) {
    for (int32_t index = 0; index < count; ++index) {
        // Each delay begins when the previous one has ended, so ten messages take between 3 and 30
        // seconds in all.
        const float delay = Random::Range(0.3f, 3.0f);
        // A cancelled wait ends the routine quietly, before the tool is touched again: no further
        // message and no closing of the form.
        if (co_await Frame::Delay(delay, TimeKind::Game, tool->ToolCancellationToken()).Quietly()) co_return;
        tool->ShowMessage(Format("Message with delay {0}", delay));
    }
    tool->CloseForm();
}

// Ten messages appear at once, even indexes as normal and odd ones as critical, to show how a
// burst is handled. Ten more then follow one by one from the coroutine, which closes the form at
// the end.
static void AddMessages(DebugTool& tool) {
    constexpr int32_t count = 10;
    for (int32_t index = 0; index < count; ++index)
        tool.ShowMessage(Format("Test message {0}", index),
                         index % 2 == 0 ? MessageDetailsType::Normal : MessageDetailsType::Critical);
    AddMessagesRouting(&tool, count).Forget();
}

// Its battles begin when it is there.
static Task<> LoadServerBattleTest() {
    const std::string scene = "HijackTest";
    // The scene of an earlier run has to be gone before a new one is added; without the wait both
    // could be there under one name.
    if (Scene* earlier = Scenes::Find(scene)) co_await Scenes::Remove(earlier);
    co_await Scenes::Add(scene);
}

// ---- The rows

void DebugTool::AddMiscMenu() {
    AddSwitch(DebugMenu::MiscMenu, "Do Not Save Whats New In Prefs", DontSaveWhatsNewInPrefs);
    AddProfilingMenues();
    AddMiscBatteryMenu();
    AddEffects();
    AddSessionRows();
    AddInterfaceRows();
    AddDeviceRows();
    AddButton(DebugMenu::FormsMenu, "Show PopUp Promo", [] { ShowPopUpPromo(); });
    AddButton(DebugMenu::ReviewMenu, "Show review", [this] {
        // The form closes first, so that it does not stand in front of the review dialog.
        CloseForm();
        Holder::AskForReviewSupport->ShowRateMeDialogIfNeed(/*force=*/true).Forget();
    });
    AddScrollMenu();
    AddThresholdMenus();
}

void DebugTool::AddSessionRows() {
    constexpr std::string_view menu = DebugMenu::MiscMenu;
    AddButton(menu, "Restart App", {this, &DebugTool::Restart});
    AddButton(menu, "Reload Inbox", [this] {
        ForceRun(New<ReloadInboxAction>());
        // Sends the queue now, so the reload does not wait for the next regular sending.
        Holder::SyncQueue->SendAllRequestsImmediately();
        CloseForm();
    });
    // The order matters: the flag is flipped, the listeners are told while the app still runs, and
    // only then does it restart.
    AddCheckBox(menu, "SHOW LOGS ON SCREEN", SHOW_LOGS_ON_SCREEN, [this] {
        SHOW_LOGS_ON_SCREEN.Flip();
        OnLogOnScreenChangedEvent();
        Restart();
    });
    AddCheckBox(menu, "MATCHMAKING DEBUG", MATCHMAKING_DEBUG, [this] {
        MATCHMAKING_DEBUG.Flip();
        Restart();
    });
    AddSwitch(menu, "VISUALIZE STORE SUBSCRIPTIONS", STORE_SUBSCRIPTIONS_ENABLED);
    AddSwitch(menu, "FULL PASS SEASON TIME", FULL_SEASON_TIME);
    AddButton(menu, "Show Active Store Subscription", [] { ShowActiveStoreSubscription(); });
    AddButton(menu, "Open store for update from popup", [] { OpenStoreForUpdate(); });
    AddButton(menu, "REFRESH DAILY OFFERS", [this] { RunAndRestart("refresh_daily_offers_test"); });
    AddCheckBox(menu, "SWITCH ON DEBUG SAFE AREA", UISafeArea::DebugSafeAreaIsOn, [this] {
        UISafeArea::SwitchDebugSafeArea(!UISafeArea::DebugSafeAreaIsOn);
        Restart();
    });
    AddSwitch(menu, "SWITCH ON DEBUG SAFE AREA LOGS", UISafeArea::DebugSafeAreaLogging);
    AddButton(menu, "Generate New Rarities: OP", [this] {
        // The stage goes through ForceRun like the inbox reload, but here the queue is left to
        // send it in its own time.
        ForceRun(New<GenerateNewRarityStage>());
        CloseForm();
    });
    AddButton(menu, "Add replay to deeplink", [this] {
        // The link is edited in place, so the processor must already hold one. The click only
        // fills in the replay and its action; it does not start the replay.
        DeepLinkData& link = *_services.Get<DeepLinkProcessor>().DeepLink;
        link.ReplayIdent = TestEnvironment::Get().ReplayIdent;
        link.Actions.insert(DeepLinkData::ActionType::PlayReplay);
    });
    AddButton(menu, "Pretend short url opened", [this] {
        _services.Get<DeepLinkProcessor>().__debug_UrlSchemeManagerData(TestEnvironment::Get().ShortLink);
    });
}

void DebugTool::AddInterfaceRows() {
    constexpr std::string_view menu = DebugMenu::MiscMenu;
    AddCheckBox(menu, "SWITCH ON DEPLOY SCROLL MASK", _switchedScrollDeployunitsItemData, [this] {
        // Marks that a choice has been made. Until then ControlDeployUnitsScrollMask raises
        // nothing, so the flag has to be set before the call below.
        _switchedScrollDeployunitsItemDataInit = true;
        _switchedScrollDeployunitsItemData = !_switchedScrollDeployunitsItemData;
        ControlDeployUnitsScrollMask();
    });
    AddButton(menu, "Open Url WebView",
              [] { Holder::BrowserManager->OpenURL(TestEnvironment::Get().WebPage, /*webView=*/false); });
    AddSwitch(menu, "Add Tournament Push Before Start 5 min", AddTournamentPushBeforeStart5min);
    AddSwitch(menu, "SHOW HARVESTER PATH GLOBAL MAP", GlobalMapViewMgr::PATH_ENABLED);
    AddSwitch(menu, "LOG STATISTICS", FpsCounter::ENABLE_LOG);
    AddSwitch(menu, "SWITCH OFF TEXT SHADOWS", ZoText::SHADOWS_SWITCHED_ON);
    AddSwitch(menu, "SWITCH OFF TEXT OUTLINE", ZoText::OUTLINE_SWITCHED_ON);
    AddSwitch(menu, "RTT ONCE", UIRenderer3D::onlyOneRTT);
    AddSwitch(menu, "DISABLE MASKS", UIBase::disableMasks);
    AddSwitch(menu, "UI Mode for Hint Bubbles", UI_MODE);
    AddButton(menu, "Add fake friend", [] { AddFakeFriend(); });
    AddButton(menu, "Clear memory", [] { Holder::ResourcesManager->CleanupMemory(/*catalogClear=*/false); });
    AddButton(menu, "Pack Info Tool", [this] {
        // The setup is filled at the click and moved into the new tool, so no click shares it with
        // another.
        PackInfoTool::SetupData setup;
        setup.OpenMode = PackOpenModeType::Open;
        setup.PackCode = 1;
        setup.Test = true;
        AddChildTool(PackInfoTool::Create(Home(), std::move(setup))).Forget();
        CloseForm();
    });
    AddButton(menu, "Houston", [] {
        // Runs the error-producing action directly and then empties the queue, so that the outcome
        // shows without delay.
        New<ProducedErrorAction>()->RealRun();
        Holder::SyncQueue->SendAllRequestsImmediately();
    });
    AddButton(menu, "Test server battle", [this] {
        CloseForm();
        LoadServerBattleTest().Forget();
    });
    AddButton(menu, "Clear assetbundles cache", [this] {
        // Clearing can fail while bundles are in use, and the log tells the two outcomes apart.
        if (BundleCache::Clear())
            zoLog::Info(this, "Cache was cleaned successfully");
        else
            zoLog::Warn(this, "Cache was in use. Not cleaned");
    });
    AddSwitch(menu, "Toggle Attack button in Top", UIFormTop::ShowAttackButton);
}

void DebugTool::AddDeviceRows() {
    constexpr std::string_view menu = DebugMenu::MiscMenu;
    // Both are looked up once, while the menu is built, and the handlers keep references to them.
    // They have to outlive the rows.
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    PushManager& pushes = _services.Get<PushManager>();
    AddButton(menu, "Show settings form", [] { Holder::App->OpenSettings(); });
    AddButton(menu, "Create 10 Local Pushes", [&pushes] { Create10LocalPushes(pushes); });
    AddButton(menu, "Schedule all pushes now", [&pushes] { pushes.ProcessPushes(); });
    AddSwitch(menu, "Show/Hide GUI by 4 fingers", ShowHideGUIBy4Fingers);
    // The box starts unticked each time the menu is built, whatever the state of the GUI.
    AddCheckBox(menu, "Hide GUI", false, [] { Holder::UICamera->ShowHideGUI(); });
    AddButton(menu, "Clear PlayerPrefs", [&prefs] {
        prefs.DeleteAll();
        // Saving after the deletion writes the emptied store out at once instead of leaving it to
        // a later save.
        prefs.Save();
    });
    AddSwitch(menu, "Disable Animators", disableAnimators);
    AddButton(menu, "Reset dont send mode", {this, &DebugTool::Restart});
    // Ends the process on the spot: no destructors or exit handlers run, and unsaved data is lost.
    AddButton(menu, "Crash hard", [] { std::abort(); });
    AddButton(menu, "Add messages", [this] { AddMessages(*this); });
    AddButton(menu, "Clear file cache", [] { FileCache().ClearForce(); });
    AddButton(menu, "Remove Prefs Privacy Policy",
              [&prefs] { prefs.DeleteKey(PrivacyPolicyHelper::AcceptedPrefsKey); });
    AddButton(menu, "ListLocalFiles", [this] { zoLog::Info(this, "ListLocalFiles:\n" + ListFolder("/", 0)); });
    AddSwitch(menu, "Store 2.0", NewShop);
    AddButton(menu, "NEXT DAY", [this] { RunAndRestart("__reset_day"); });
}

// ---- Below MISC

void DebugTool::AddMiscBatteryMenu() {
    constexpr std::string_view menu = DebugMenu::MiscBatteryMenu;
    BatteryLevel& battery = *Holder::BatteryLevel;
    // The inner handler copies the charge, as the parameter is gone by the time of the click. The
    // battery is held by reference because the manager lives on.
    const auto add = [&](std::string label, float charge) {
        AddButton(menu, std::move(label), [&battery, charge] {
            // Checking is switched on without asking whether the device supports it, so the
            // emulated charge can be tried anywhere.
            battery.SetEnableCheckBattery(true);
            BatteryEmulate = charge;
        });
    };
    add("Battery 15%", 0.15f);
    add("Battery 10%", 0.1f);
    AddButton(menu, "Test Lua Action", [] { New<TestLuaAction>()->ExecuteAction(); });
    AddButton(menu, "Battery emulate disable", [&battery] {
        // A real charge lies between 0 and 1, so a negative number marks that nothing is emulated.
        // Checking then returns to what the device supports.
        BatteryEmulate = -1;
        battery.EnableCheckBatteryIfSupport();
    });
}

void DebugTool::AddScrollMenu() {
    constexpr std::string_view menu = DebugMenu::ScrollMenu;
    AddSwitch(menu, "SWITCH PULL OFF FORM SHOP SCROLL", UIFormShop::usePool);
    AddButton(menu, "Add 1000 pooled items to language scroll", [this] {
        // debugScroll has three states: false for pooled items, true for non-pooled ones, and
        // empty when the debug mode is off.
        debugScroll = false;
        CloseForm();
    });
    AddButton(menu, "Add next 50 non-pooled items to language scroll", [this] {
        debugScroll = true;
        // The count adds up over clicks, so two of them ask for 100 more. Leaving the debug mode
        // does not set it back.
        scrollItemsCount += 50;
        CloseForm();
    });
    AddButton(menu, "Exit from debug mode", [this] {
        debugScroll.reset();
        CloseForm();
    });
}

static void SetDragThreshold(int32_t pixels) {
    EventSystem* events = EventSystem::Current();
    // With no current event system there is nothing to set, and the click passes without a log
    // line.
    if (!events) return;
    events->SetDragThreshold(pixels);
    zoLog::Debug("DebugTool", Format("Drag Threshold = {0}", pixels));
}

void DebugTool::AddThresholdMenus() {
    // These values go to the UI event system and decide how far a pointer moves before a drag
    // begins there. The second loop sets the camera's own limit, which is independent of it.
    for (const int32_t pixels : {5, 10, 20, 40, 60, 80, 100}) {
        AddButton(DebugMenu::UiThresholdMenu, Format("Threshold {0}", pixels), [pixels] { SetDragThreshold(pixels); });
    }
    for (const int32_t pixels : {3, 5, 11, 16, 20, 25, 30}) {
        AddButton(DebugMenu::DragThresholdMenu, Format("Threshold {0}", pixels),
                  [pixels] { Holder::GameCamera->DragControl()->UpdateMinDragPoint(pixels); });
    }
}

void DebugTool::ControlDeployUnitsScrollMask() {
    // Before the first click on the deploy scroll row no event is raised, so the listeners keep
    // their own setting.
    if (_switchedScrollDeployunitsItemDataInit) SCROLL_MASK_SWITCHED(_switchedScrollDeployunitsItemData);
}

} // namespace orvanta
