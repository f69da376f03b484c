// The tools that speak for the shell: popups, messages, the blur screen, the message box.
#include "app/managers/BlurScreenManager.h"
#include "app/managers/CustomSupportManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "features/inbox/InboxHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/IHalvexConnection.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/ObjectsPool.h"
#include "sync/records/InboxMessage.h"
#include "sync/records/PopupParameters.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/dialogs/BlurScreenTool.h"
#include "tools/dialogs/MainPopupTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/dialogs/MessageInputYesNoTool.h"
#include "tools/dialogs/MessagesTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/UIFormBlurScreen.h"
#include "ui/dialogs/UIFormHouston.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/dialogs/UIFormMessages.h"
#include "ui/dialogs/UIFormPopup.h"
#include "ui/dialogs/UIFormPopupWarning.h"
#include "ui/forms/UIFormManager.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/inbox/UINewItemNotification.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/settings/UIFormCustomSupport.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"
#include "visuals/bubbles/BubbleRotator.h"

namespace orvanta {

namespace {

// An effect with nothing to see that runs until somebody stops it, so the test itself decides when
// the flight of fame is over.
class PopupTestEffect final : public Component, public IGuiVfxEffect {
public:
    void ShowEffect(Ref<RefCounted> parameters, Callback<void(IGuiVfxEffect&)> completed) override {
        // Other parameters than those of fame give null here, and the gain is then 0. Fame that
        // goes from 10 to 25 gives 15.
        const auto fame = As<GuiVfxEffectController::ParametersShowFame>(parameters);
        Gained = fame ? fame->NewFame - fame->OldFame : 0;
        _completed = completed;
    }
    void StopEffect() override { _completed(*this); }
    bool IsRunning() const override { return bool(_completed); }
    Transform* EffectTransform() const override { return &GetTransform(); }
    // It is static because the test never holds the effect that gets shown; it registers a source
    // object and reads the result here. The value stays until the next ShowEffect.
    inline static int32_t Gained = 0;

private:
    Callback<void(IGuiVfxEffect&)> _completed;
    BOOST_DESCRIBE_CLASS(PopupTestEffect, (Component), (), (), ())
};
const Registered<PopupTestEffect> registered;

// Puts the services of the test into the global Holder slots for as long as the fixture lives, and
// counts the restarts that popups ask for.
class PopupToolsTest : public UiFormsTest {
protected:
    PopupToolsTest() {
        // These slots are global and would outlast the services behind them, so what is set here
        // is cleared in the destructor. A slot added to one belongs in the other as well. Tests
        // that need further slots, such as InboxHelper, set and clear them on their own.
        factorySlotContainer = services;
        Holder::AppGlobalState = Service<AppGlobalState>();
        Holder::ConfigLoader = Service<ConfigLoader>();
        Holder::LibModel = Service<LibModel>();
        Holder::LibProcessor = Service<LibProcessor>();
        Holder::ResourcesManager = Service<ResourcesManager>();
        launch.ForcedServerUrl = "https://players.example";
        Holder::LaunchOptions = launch;
        Service<AppGlobalState>().AppState = AppState::Builder;
        // A button or a warning whose action is a restart is recognised by this count; the tests
        // expect exact numbers of it.
        Service<SignalBus>().Subscribe<RestartAppSignal>([this](const RestartAppSignal&) { ++restarts; });
    }
    ~PopupToolsTest() override {
        Holder::AppGlobalState.Clear();
        Holder::ConfigLoader.Clear();
        Holder::LibModel.Clear();
        Holder::LibProcessor.Clear();
        Holder::ResourcesManager.Clear();
        Holder::LaunchOptions.Clear();
        factorySlotContainer = nullptr;
    }
    void TearDown() override {
        // This runs after tests that opened no popup too, so DestroyMainPopupTool has to bear
        // being called with nothing open. It comes before the base class takes down its own part.
        Service<PopupsManager>().DestroyMainPopupTool();
        UiFormsTest::TearDown();
    }
    // Builds the record from JSON text through its described fields. The text has to be a JSON
    // object, as the dictionary is dereferenced at once.
    static Ref<PopupParameters> Popup(std::string_view json) {
        auto popup = New<PopupParameters>();
        ReadFields(*Json::Read(json).AsDictionary(), *popup);
        return popup;
    }
    // Waits for an active form of the type, gives it two more frames to settle, and then looks
    // again, as it may have gone meanwhile. With several of them the last one found is returned.
    // When none comes the handle is empty, since the outcome of the wait is not passed on; the
    // caller has to check it.
    template <class T> Handle<T> Shown() {
        const auto find = [] {
            const auto forms = SceneObject::FindComponents<T>(Search::ActiveOnly);
            return forms.empty() ? nullptr : &*forms.back();
        };
        FramesUntil([&] { return find() != nullptr; });
        Frames(2);
        return find();
    }
    LaunchOptions launch;
    int32_t restarts = 0;
};

TEST_F(PopupToolsTest, APopupSaysWhatTheServerSentAndDoesWhatItsButtonSays) {
    PopupsManager& popups = Service<PopupsManager>();
    popups
        .ShowPopups({Popup(R"({"popup_type": "news", "localized": true, "title": "War", "description": "Now",
                                 "buttons": [{"text": "Go", "action": "Restart"}]})")})
        .Forget();
    const Handle<UIFormPopup> form = Shown<UIFormPopup>();
    ASSERT_TRUE(form);
    EXPECT_EQ(form->TitleTextSprite->GetText(), "War");
    EXPECT_EQ(form->MessageTextSprite->GetText(), "Now");
    // The action of the button makes this a restart popup, before anybody has clicked it.
    EXPECT_TRUE(popups.RestartAppPopupIsActive());
    popups.UpdatePopupMsg("Later");
    Frames(1);
    EXPECT_EQ(form->MessageTextSprite->GetText(), "Later");
    form->BottomButtonClicked();
    EXPECT_EQ(restarts, 1);
    // The manager counts the popup as gone at once, with no frame in between, while the form
    // itself may take some frames to leave.
    EXPECT_FALSE(popups.AnyPopupIsActive());
    EXPECT_TRUE(FramesUntil([&] { return !form; }));
}

TEST_F(PopupToolsTest, TheEndOfOnePopupEndsAllThatLieOnIt) {
    const std::string_view text = R"({"localized": true, "title": "A", "buttons": [{"text": "OK"}]})";
    Service<PopupsManager>().ShowPopups({Popup(text), Popup(text)}).Forget();
    FramesUntil([] { return SceneObject::FindComponents<UIFormPopup>(Search::ActiveOnly).size() == 2; });
    Shown<UIFormPopup>()->BottomButtonClicked();
    // The search includes inactive forms, so hiding them would not do: both have to be destroyed
    // by the one click. The button names no action, hence no restart.
    EXPECT_TRUE(FramesUntil([] { return SceneObject::FindComponents<UIFormPopup>(Search::WithInactive).size() == 0; }));
    EXPECT_EQ(restarts, 0);
}

// The player would have no way out of it.
TEST_F(PopupToolsTest, NoPopupLiesUnderTheScreenThatWaitsForTheServer) {
    Service<PopupsManager>().ShowPopups({Popup(R"({"localized": true, "buttons": [{"text": "Reload"}]})")}).Forget();
    const Handle<UIFormPopup> popup = Shown<UIFormPopup>();
    Service<AppGlobalState>().SetIsSyncInProgress(false);
    Service<BlurScreenManager>().SetBlurScreen("Loading", /*showButton=*/false, false);
    const Handle<UIFormBlurScreen> waiting = Shown<UIFormBlurScreen>();
    ASSERT_TRUE(popup && waiting);
    // Sibling indices can be compared only below the same parent, so the next check means nothing
    // without this one. The lower index lies beneath, which leaves the button of the popup within
    // reach.
    EXPECT_EQ(waiting->GetTransform().Parent(), popup->GetTransform().Parent());
    EXPECT_LT(waiting->GetTransform().SiblingIndex(), popup->GetTransform().SiblingIndex());
    // TearDown ends the popups but not the blur screen, so the test does that itself.
    Service<BlurScreenManager>().Destroy();
    Service<PopupsManager>().DestroyMainPopupTool();
}

// Each round shows two errors together. The first is always mere news and the second varies, so
// the report button has to depend on both of them and not just on the first.
TEST_F(PopupToolsTest, AnErrorThatIsMoreThanNewsAsksForAReport) {
    const auto show = [this](bool isNews) {
        auto first = New<Errors>(), second = New<Errors>();
        first->notify_only = true;
        second->notify_only = isNews;
        Service<PopupsManager>().ShowHouston({first, second});
        return Shown<UIFormHouston>();
    };
    Handle<UIFormHouston> form = show(false);
    EXPECT_TRUE(form->ReportButton->GetSceneObject().ActiveSelf());
    form->ButtonRefreshClicked();
    // The old form has to be gone before the next round, or Shown could return it in place of the
    // new one.
    FramesUntil([&] { return !form; });
    form = show(true);
    EXPECT_FALSE(form->ReportButton->GetSceneObject().ActiveSelf());
    // This is the click on the second error.
    form->ButtonRefreshClicked();
    // Two errors that are both news take one click each: after the first click a popup is still
    // there, after the second none is.
    EXPECT_TRUE(Service<PopupsManager>().AnyPopupIsActive());
    form->ButtonRefreshClicked();
    EXPECT_FALSE(Service<PopupsManager>().AnyPopupIsActive());
}

TEST_F(PopupToolsTest, AWarningEndsWithItsTime) {
    Service<PopupsManager>()
        .ShowPopups({Popup(R"({"popup_type": "warning", "localized": true, "title": "Maintenance",
                               "warning_param": {"total_time": 60, "current_time": 45, "action": "restart"}})")})
        .Forget();
    const Handle<UIFormPopupWarning> form = Shown<UIFormPopupWarning>();
    ASSERT_TRUE(form);
    int32_t ends = 0;
    form->OnFinished.Subscribe([&](const UIEventArgs&) { ++ends; });
    // 45 of 60 seconds are over, which fills 0.75 of the bar. The tolerance of 0.02 equals 1.2
    // seconds and covers the frames spent waiting for the form.
    EXPECT_NEAR(form->ProgressBarHelper->FillAmount(), 0.75f, 0.02f);
    // 15 seconds are left. 13 frames of 1.01 seconds make 13.13, still too early; 4 more make
    // 17.17, which is past the end.
    Frames(13, 1.01f);
    EXPECT_EQ(ends, 0);
    Frames(4, 1.01f);
    EXPECT_EQ(ends, 1);
    // The action of the warning runs when the time is up, without a click, and only once.
    EXPECT_EQ(restarts, 1);
}

TEST_F(PopupToolsTest, FameFliesOnceThePlayerIsFreeForIt) {
    PopupsManager& popups = Service<PopupsManager>();
    // The queue is static and may still hold notifications of an earlier test, which would spoil
    // the counts below.
    MainBuilderTool::Notifications.clear();
    popups.ShowPopups({Popup(R"({"popup_type": "effect_fame"})")}).Forget();
    EXPECT_FALSE(popups.AnyPopupIsActive()) << "it has nothing to show";

    SceneObject& source = SceneObject::Create("Fame");
    source.AddComponent<PopupTestEffect>();
    ObjectsPool& pool = ObjectsPool::instance();
    // The path here has to equal the effectPath in the JSON below, as that is what leads the
    // controller to this object.
    pool.add_to_prefabs_by_code(ObjectPrefabType::Unknown, "Effects/Fame", &source);
    auto& controller = Service<GuiVfxEffectController>();
    ReadFields(*Json::Read(R"({"effects": [{"effectType": 8, "effectPath": "Effects/Fame"}]})").AsDictionary(),
               controller);
    popups.ShowPopups({Popup(R"({"popup_type": "effect_fame", "fame": {"old": 10, "new": 25}})")}).Forget();
    // Fame is not shown at once but put into the queue of the builder tool. The test then takes
    // the part of the base and calls Show.
    ASSERT_EQ(MainBuilderTool::Notifications.size(), 1u);
    const Task<> shown = MainBuilderTool::Notifications.front()->Show(nullptr, {});
    EXPECT_TRUE(FramesUntil([&] { return PopupTestEffect::Gained == 15; }));
    EXPECT_TRUE(popups.AnyPopupIsActive() && controller.IsPlaying());
    // Stopping calls the completed callback of the effect, which is what lets the task of Show
    // come to its end.
    controller.StopAll();
    Frames(2);
    EXPECT_FALSE(shown.IsPending() || popups.AnyPopupIsActive() || controller.IsPlaying());
    MainBuilderTool::Notifications.clear();
    Service<UICamera>().BubbleRotator = nullptr; // a reset of the pool would clear it
    // The pool is one instance for the whole process, so the object registered by this test must
    // not stay in it.
    pool.reset(true);
}

// Follows lines of the feed through their whole life: a repeated text, the place of a second line,
// and the order in which they leave.
TEST_F(PopupToolsTest, MessagesStackAndGoOneAfterTheOther) {
    const auto tool = services->Make<MessagesTool>(static_cast<MapView*>(nullptr));
    tool->SetupTool({}).Forget();
    for (const char* text : {"one", "two", "one"}) tool->AddMessage(text, MessageDetailsType::Normal, {});
    const Handle<UIFormMessages> form = Shown<UIFormMessages>();
    ASSERT_TRUE(form);
    const auto lines = [&] {
        std::vector<std::pair<std::string, float>> found;
        for (ZoText* line : form->GetSceneObject().GetComponentsBelow<ZoText>(Search::ActiveOnly))
            found.emplace_back(line->GetText(), line->Rectangle().AnchoredPosition().y);
        return found;
    };
    // Three messages give two lines, because the second "one" gets no line of its own while the
    // first is still there.
    ASSERT_EQ(lines().size(), 2u);
    // The later line stands lower, by more than 10 units, so the two do not cover each other.
    EXPECT_LT(lines()[1].second, lines()[0].second - 10);
    // The line is read, and the first one leaves.
    Frames(28, 0.11f);
    // The 28 frames before make 3.08 seconds and these 0.4 more, enough for the first line to go
    // but not for the second.
    Frames(10, 0.04f);
    ASSERT_EQ(lines().size(), 1u);
    EXPECT_EQ(lines()[0].first, "two");
    // Another 1.6 seconds remove the second line. That is less than the first one took, so its
    // time does not start anew when the first has left.
    Frames(40, 0.04f);
    EXPECT_TRUE(lines().empty());
    tool->Destroy(false);
}

TEST_F(PopupToolsTest, NewsOfTheInboxAreAnnouncedOnce) {
    MainBuilderTool::Notifications.clear();
    Holder::InboxHelper = Service<InboxHelper>();
    const auto tool = services->Make<MessagesTool>(static_cast<MapView*>(nullptr));
    tool->SetupTool({}).Forget();
    const Handle<UIFormMessages> form = Shown<UIFormMessages>();
    auto message = New<InboxMessage>();
    message->title = "From the squad";
    message->text = "Come to the gate";
    message->type = InboxMessageType::MessageFromSquad;
    message->squad_badge = Badge::GetDefaultBage();
    // The second round repeats a message that is already planned, and the third comes after the
    // plan was reset. Neither may leave a second notification in the queue.
    for (int32_t i = 0; i < 3; ++i) {
        tool->AddInboxMessageNotification({message});
        if (i == 1) tool->ResetPlannedToShowInboxNotifications(); // The player leaves the base, and comes back.
    }
    // The notification waits until the base can show it.
    ASSERT_EQ(MainBuilderTool::Notifications.size(), 1u);
    const Task<> shown = MainBuilderTool::Notifications.front()->Show(tool, {});
    ASSERT_TRUE(FramesUntil([&] { return SceneObject::FindComponent<UINewItemNotification>(Search::ActiveOnly); }));
    const auto* banner = SceneObject::FindComponent<UINewItemNotification>(Search::ActiveOnly);
    const ZoText* title = banner->GetSceneObject().GetComponentBelow<ZoText>(Search::ActiveOnly);
    EXPECT_EQ(title->GetText(), "From the squad");
    // The next run does the same.
    Service<InboxHelper>().InitializeInboxNotifications(true);
    // InboxHelper has just been initialised again, so the mark must have outlived that, or the
    // player would get the same news in each run.
    EXPECT_TRUE(Service<InboxHelper>().InboxMessageAlreadyShown(*message));
    // 5 seconds keep the banner on the screen, and the 3 that follow end it. Its time thus lies
    // between 5 and 8 seconds.
    Frames(50, 0.1f);
    EXPECT_TRUE(shown.IsPending());
    Frames(30, 0.1f);
    EXPECT_FALSE(shown.IsPending());
    // Inactive objects are searched as well: the banner has to be destroyed, not merely hidden.
    EXPECT_FALSE(SceneObject::FindComponent<UINewItemNotification>(Search::WithInactive));
    tool->ResetPlannedToShowInboxNotifications();
    tool->AddInboxMessageNotification({message});
    // The test never takes the shown notification out of the queue, so the count is the old one
    // plus the new one.
    EXPECT_EQ(MainBuilderTool::Notifications.size(), 2u); // It has happened again.
    MainBuilderTool::Notifications.clear();
    tool->Destroy(false);
    Holder::InboxHelper.Clear();
}

// Here the messages go into the model with their event raised, and the tool has to hear of them by
// itself; the test never calls AddInboxMessageNotification.
TEST_F(PopupToolsTest, NoNoticeTellsOfAGiftThatWasTakenBeforeItsTurn) {
    MainBuilderTool::Notifications.clear();
    Holder::InboxHelper = Service<InboxHelper>();
    Holder::StoredPrefsManager = Service<PlayerPrefsManager>();
    LibModel& model = Service<LibModel>();
    model.world = model.our_world = Json::Read(R"({"user": {"tutor": {"completed": 1}}})").AsDictionary();
    const auto tool = services->Make<MessagesTool>(static_cast<MapView*>(nullptr));
    tool->SetupTool({}).Forget();
    Shown<UIFormMessages>();
    for (const int32_t id : {1, 2}) { // They say and bring the same.
        const auto reward = rules::Record({{"type", "minerals"}, {"count", 9}});
        const auto shown = rules::Record({{"text", "A gift"}, {"reward", reward}});
        model.AddInboxMessage(rules::Record({{"action_id", id}, {"apply_at", 5}, {"inbox_params", shown}}),
                              /*insert=*/false, /*raiseEvent=*/true);
    }
    // The two messages differ only in their id. Since they say and bring the same, one notice
    // speaks for both.
    ASSERT_EQ(MainBuilderTool::Notifications.size(), 1u);
    // This is a plain reference to what the queue holds, so it must not be used after the queue is
    // cleared at the end.
    INotification& notice = *MainBuilderTool::Notifications.front();
    // One of the two gifts is taken. The notice still has the other to tell of, and CanShow has to
    // stay true.
    model.RemoveInboxMessage(model.InboxActions().front());
    ASSERT_TRUE(notice.CanShow());
    CancellationSource end;
    notice.Show(tool, end.Token()).Forget();
    ASSERT_TRUE(FramesUntil([&] { return SceneObject::FindComponent<UINewItemNotification>(Search::ActiveOnly); }));
    std::string told;
    for (const ZoText* text : SceneObject::FindComponent<UINewItemNotification>(Search::ActiveOnly)
                                  ->GetSceneObject()
                                  .GetComponentsBelow<ZoText>(Search::ActiveOnly))
        told += text->GetText();
    // Each gift brings 9. Had the taken one been counted too, the text would end with 18. The
    // texts are joined in the order they are found, so the amount has to be the last of them.
    EXPECT_TRUE(told.ends_with("9")) << told;
    // Cancelling the token ends the banner early; the test need not wait for its time to run out.
    end.Cancel();
    Frames(2);
    model.RemoveInboxMessage(model.InboxActions().front());
    // With the second gift gone too, nothing is left to announce.
    EXPECT_FALSE(notice.CanShow());
    MainBuilderTool::Notifications.clear();
    tool->Destroy(false);
    model.world = model.our_world = nullptr;
    Holder::StoredPrefsManager.Clear();
    Holder::InboxHelper.Clear();
}

// Both kinds of notices are on the screen, a line in the feed and an inbox banner, when a modal
// window opens: the feed moves away and the banner ends.
TEST_F(PopupToolsTest, NoticesMakeRoomForAWindow) {
    Holder::InboxHelper = Service<InboxHelper>();
    Holder::UIFormManager = Service<UIFormManager>();
    const auto tool = services->Make<MessagesTool>(static_cast<MapView*>(nullptr));
    tool->SetupTool({}).Forget();
    tool->AddMessage("A gift has come", MessageDetailsType::Normal, {});
    const Handle<UIFormMessages> form = Shown<UIFormMessages>();
    auto message = New<InboxMessage>();
    message->title = "From the squad";
    const Task<> banner = form->ShowNotification({message}, {});
    ASSERT_TRUE(FramesUntil([] { return SceneObject::FindComponent<UINewItemNotification>(Search::ActiveOnly); }));
    const auto height = [&] {
        return form->Feed->GetSceneObject().GetComponentBelow<ZoText>(Search::ActiveOnly)->GetTransform().Position().y;
    };
    // The height is measured with the banner already there, so the rise seen later comes from the
    // window and not from the banner.
    const float before = height();
    const auto window = New<UIFormProxy>(ClassInfo::Of<UIFormHouston>(), CancellationToken(), Service<UICanvases>(),
                                         Service<StatSender>(), Service<UIFormsFactory>());
    window->ShowModal();
    ASSERT_TRUE(Shown<UIFormHouston>());
    EXPECT_GT(height(), before);
    Frames(10, 0.1f);
    // One second has passed. With no window in the way the banner stays for more than 5, so it was
    // the window that cut it short.
    EXPECT_FALSE(banner.IsPending());
    // More lines stand beside the first.
    for (const char* text : {"one", "two"}) tool->AddMessage(text, MessageDetailsType::Normal, {});
    Frames(10, 0.1f);
    const auto lines = [&] {
        std::vector<std::pair<std::string, Vector2>> found;
        for (ZoText* line : form->Feed->GetSceneObject().GetComponentsBelow<ZoText>(Search::ActiveOnly))
            found.emplace_back(line->GetText(), line->Rectangle().AnchoredPosition());
        return found;
    };
    // At least two and not exactly three, because the first line may have left by now.
    ASSERT_GE(lines().size(), 2u);
    EXPECT_EQ(lines().back().first, "two");
    // While the window is open the lines form a row: x grows by more than 10 and y stays the same,
    // instead of the column they form otherwise.
    EXPECT_GT(lines().back().second.x, lines().front().second.x + 10);
    EXPECT_EQ(lines().back().second.y, lines().front().second.y);
    // An error does not wait until there is room for it.
    const std::string longest(200, 'w');
    tool->AddMessage(longest, MessageDetailsType::Critical, {});
    Frames(1);
    // A single frame is enough: the critical line replaces all the others instead of joining the
    // row, where 200 letters without a break would hardly fit.
    ASSERT_EQ(lines().size(), 1u);
    EXPECT_EQ(lines().front().first, longest);
    window->CloseImmediately();
    tool->Destroy(false);
    Holder::InboxHelper.Clear();
    Holder::UIFormManager.Clear();
}

TEST_F(PopupToolsTest, AShortLossOfTheConnectionIsNotShown) {
    // The setting is static and shared with other tests, so the old value is kept and put back at
    // the end.
    const auto was = std::exchange(ConfigConstants::show_disconnect_icon, 1);
    Service<LibModel>().our_world = Json::Read(R"({"user": {"tutor": {"completed": 1}}})").AsDictionary();
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(true);
    Frames(3, 4);
    const auto tool = services->Make<MessagesTool>(static_cast<MapView*>(nullptr));
    tool->SetupTool({}).Forget();
    const Handle<UIFormMessages> form = Shown<UIFormMessages>();
    const auto turn = [&](ConnectionState state) {
        Service<SignalBus>().Fire(HalvexConnectionStateChangedSignal{state});
    };
    const auto isShown = [&] { return form->ConnectionLostGrop->ActiveSelf(); };
    turn(ConnectionState::Disconnected);
    // The connection is away for 2 seconds and then returns. The 4 seconds that follow prove that
    // the return calls off the planned icon and does not just precede it.
    Frames(2, 1);
    turn(ConnectionState::Connected);
    Frames(2, 2);
    EXPECT_FALSE(isShown());
    turn(ConnectionState::Disconnected);
    // This loss lasts 4 seconds and is shown, so the delay of the icon lies between 2 and 4
    // seconds.
    Frames(2, 2);
    EXPECT_TRUE(isShown());
    turn(ConnectionState::Connected);
    // No frame runs in between: the icon goes with the signal itself, not after a delay.
    EXPECT_FALSE(isShown());
    tool->Destroy(false);
    ConfigConstants::show_disconnect_icon = was;
}

TEST_F(PopupToolsTest, AMessageBoxTellsWhatWasChosen) {
    using Option = MessageBoxTool::ChosenOption;
    // Click is the button to press, and null means that nobody answers and the box ends together
    // with its opener. With DestroyOnYes false a yes leaves the box open.
    struct Case {
        void (UIFormMessageBox::*Click)();
        bool DestroyOnYes;
        Option Chosen;
    };
    for (const Case& one :
         {Case{&UIFormMessageBox::YesClickHandler, true, Option::Yes},
          Case{&UIFormMessageBox::YesClickHandler, false, Option::Yes},
          Case{&UIFormMessageBox::NoClickHandler, true, Option::No},
          Case{&UIFormMessageBox::CloseClickHandler, true, Option::Close}, Case{nullptr, true, Option::None}}) {
        std::string heard;
        Option chosen{};
        // One handler serves all three answers. It writes down the name that comes with the event,
        // so a wrong or a repeated answer shows in the text.
        const auto note = [&](const UIEventArgs& args) {
            heard += static_cast<const UIEventArgsWithObj&>(args).param.ToText();
        };
        MessageBoxOptions options;
        options.CanvasName = "MainCanvas";
        options.SetUp = [](UIFormMessageBox& form) {
            form.SetMessage(ButtonsSetup::YesNoClose, "Title", "Message", "yes", "no",
                            UIFormMessageBox::WindowMode::Normal, ResourceType::none, "close");
        };
        options.Yes = options.No = options.Close = note;
        options.DestroyOnYes = one.DestroyOnYes;
        // The box reports its choice once more when it is destroyed, so even a box without an
        // answer tells its owner that there was none.
        options.Destroyed = [&](const UIEventArgs& args) { UIEventArgsWithObj::GetParamEnum(args, chosen); };
        const auto opener = services->Make<MessagesTool>(static_cast<MapView*>(nullptr));
        const Task<Ref<MessageBoxTool>> opened = opener->AddMessageBoxTool(options);
        ASSERT_TRUE(FramesUntil([&] { return !opened.IsPending(); }));
        const Ref<MessageBoxTool> tool = opened.Result();
        if (one.Click) (tool->GetForm()->*one.Click)();
        Frames(1);
        if (one.Click && one.DestroyOnYes) (tool->GetForm()->*one.Click)(); // a double tap, which would pay twice
        Frames(60);
        // Only a click that is meant to close the box does so. In the other cases it is still open
        // here, and the Destroy of the opener has to take it along.
        EXPECT_EQ(tool->IsDestroying(), one.Click && one.DestroyOnYes);
        opener->Destroy(false);
        EXPECT_EQ(chosen, one.Chosen);
        // The texts must match exactly: a second click that got through would give "yesyes".
        EXPECT_EQ(heard, one.Click ? Strings::Lower(NameOf(one.Chosen)) : "");
        // The handlers refer to variables of this round, so the box gets time to finish before
        // they go out of scope.
        Frames(60);
    }
}

TEST_F(PopupToolsTest, ARefusedTextNeedNotBeTypedAgain) {
    std::vector<std::string> heard;
    const auto tool = services->Make<MessageInputYesNoTool>(static_cast<MapView*>(nullptr));
    tool->Init({.SetUp = [](UIFormMessageInputYesNo& form) { form.SetupForm({.ApplyButtonText = "Send"}); },
                .Apply = [&heard](const std::string& text) { heard.push_back(text); },
                .DestroyOnYes = false});
    tool->SetupTool({}).Forget();
    const Handle<UIFormMessageInputYesNo> form = Shown<UIFormMessageInputYesNo>();
    ASSERT_TRUE(form);
    form->input->SetMessage("Come back");
    // The first press leaves both the form and the text as they are, so the second sends the same
    // again without any typing between.
    for (int32_t press = 0; press < 2; ++press) {
        form->ApplyClicked();
        Frames(2);
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"Come back", "Come back"}));
    tool->Destroy(false);
    Frames(60);
}

TEST_F(PopupToolsTest, EnterInTheAddressSendsNoEmptyRequestToSupport) {
    Service<CustomSupportManager>().ShowCustomSupportDialog({}, "", /*modal=*/false);
    const Handle<UIFormCustomSupport> form = Shown<UIFormCustomSupport>();
    ASSERT_TRUE(form);
    // A key press is two events, down and up, each with a frame of its own so that the input sees
    // them apart.
    const auto press = [this](KeyCode key) {
        for (const bool down : {true, false}) {
            InputFeed::Key(key, down);
            Frames(1);
        }
    };
    Frames(60);
    form->MailAddressInput->StartInput("");
    InputFeed::Text("ann@example.com");
    Frames(1);
    ASSERT_EQ(form->MailAddressInput->Message(), "ann@example.com");
    press(KeyCode::Enter);
    Frames(60);
    // Enter must neither close the dialog nor send it: the description is still empty, and so the
    // button stays disabled.
    ASSERT_TRUE(Service<CustomSupportManager>().CustomSupportToolIsActive());
    EXPECT_FALSE(form->ApplyButtonEnabled());
    InputFeed::Text("It hums"); // He is led on to what lacks.
    Frames(1);
    // Typed text goes to the field that has the focus. That it lands here shows that Enter moved
    // on from the address to the description.
    EXPECT_EQ(form->DescriptionInput->Message(), "It hums");
    EXPECT_TRUE(form->ApplyButtonEnabled());
    Service<CustomSupportManager>().DestroyCustomSupportTool();
    Frames(60);
}

TEST_F(PopupToolsTest, TheBackKeyAnswersAMessageBox) {
    struct Case {
        ButtonsSetup Buttons;
        std::string Heard;
    };
    // The key takes the mildest answer the box offers: close if there is one, else no, else yes.
    // Without buttons nobody is told anything, but the box still ends.
    for (const Case& one :
         {Case{ButtonsSetup::YesNoClose, "close"}, Case{ButtonsSetup::YesClose, "close"},
          Case{ButtonsSetup::YesNo, "no"}, Case{ButtonsSetup::Yes, "yes"}, Case{ButtonsSetup::NoButtons, ""}}) {
        std::string heard;
        const auto note = [&heard](std::string answer) {
            // The answer is captured by value, because the parameter is gone when note returns,
            // long before the handler runs.
            return MessageBoxOptions::Handler([&heard, answer](const UIEventArgs&) { heard += answer; });
        };
        const auto opener = services->Make<MessagesTool>(static_cast<MapView*>(nullptr));
        const Task<Ref<MessageBoxTool>> opened = opener->AddMessageBoxTool(
            {.CanvasName = "MainCanvas",
             .SetUp = [&one](UIFormMessageBox& form) { form.SetMessage(one.Buttons, "Title", "Message"); },
             .Yes = note("yes"),
             .No = note("no"),
             .Close = note("close")});
        ASSERT_TRUE(FramesUntil([&] { return !opened.IsPending(); }));
        opened.Result()->BackHandler();
        Frames(60);
        EXPECT_EQ(heard, one.Heard);
        EXPECT_TRUE(opened.Result()->IsDestroying());
        opener->Destroy(false);
        Frames(60);
    }
}

} // namespace
} // namespace orvanta
