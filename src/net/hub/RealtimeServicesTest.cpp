// Whole clients, as the program wires them, on one practice server.
#include "app/signals/AppSignals.h"
#include "app/signals/BaseSignals.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/DonationSignals.h"
#include "app/signals/LiveReplaySignals.h"
#include "app/signals/PassSignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "app/signals/SquadSignals.h"
#include "app/signals/SyncSignals.h"
#include "core/settings/BuildSettingsAsset.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/LocalServices.h"
#include "engine/scene/Application.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/chat/ChatsHelper.h"
#include "features/chat/IChats.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/rewards/NickNameHelper.h"
#include "localisation/TestLocale.h"
#include "model/modifiers/ModifierValues.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexGameChat.h"
#include "net/hub/HalvexGameDonate.h"
#include "net/hub/HalvexGameInstantReplay.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/hub/HalvexSyncQueueActiveTransport.h"
#include "net/hub/HalvexTavikService.h"
#include "net/hub/IHalvexConnection.h"
#include "net/hub/LiveBattleData.h"
#include "net/hub/TestRealtime.h"
#include "net/messages/TopMessages.h"
#include "net/storage/Tavik.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "practice/PracticeServer.h"
#include "practice/PracticeSettings.h"
#include "practice/journey/JourneyDoor.h"
#include "sync/queue/TestSyncQueue.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SystemResponse.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using enum ConnectionState;

// The members are built from top to bottom and lean on those above them: game needs loggers,
// options, user and signals, hub is a reference into game, and the chat, donation, replay and
// store wrappers take hub. Keep that order when a member is added.
struct Client { // one player's program, as far as it talks to the realtime server
    Client(TestLocale& shared, std::string uid) : locale(shared) {
        // A develop build unless a test says otherwise; ATokenIsNotSentInTheClear turns it off.
        settings.developBuild = true;
        options.BuildSettings = &settings;
        // The uid decides who the client is for the server: two clients with the same uid are one
        // player on two devices.
        user.Set_admin_id(uid);
        // What reaches the client goes into `heard` in the order of arrival, as short texts that
        // the tests look up with Has. The subscriptions are made in the constructor's body, when
        // `heard` exists already.
        signals.Subscribe<ChatNewSquadMessageSignal>(
            [this](const ChatNewSquadMessageSignal& s) { heard.push_back(*s.Message->MessageEntry.Message); });
        signals.Subscribe<UnitDonatedToUsSignal>(
            [this](const UnitDonatedToUsSignal& s) { heard.push_back("unit " + s.Response.UnitCode.ToString()); });
        signals.Subscribe<DonateUnitSignal>(
            [this](const DonateUnitSignal& s) { heard.push_back(s.Response.Success ? "given" : "refused"); });
        signals.Subscribe<OnInstantReplaySubscribeFromUserSignal>(
            [this](const OnInstantReplaySubscribeFromUserSignal& s) { watcher = s.Res; });
        // The battle travels as a JSON text inside the message, hence the second reading. The
        // message may also come without a battle, which is noted and not taken for an error.
        signals.Subscribe<OnInstantReplayStartSignal>([this](const OnInstantReplayStartSignal& s) {
            if (!s.Res.BattleData) return heard.push_back("no battle");
            heard.push_back("battle of " +
                            Json::ReadRecord<BattleData>(*s.Res.BattleData->BattleDataJson)->attacker_name);
        });
        signals.Subscribe<OnInstantReplayUpdateSignal>([this](const OnInstantReplayUpdateSignal& s) {
            const auto update = Json::ReadRecord<BattleUpdateData>(*s.Res.BattleDataJson);
            heard.push_back("deployed " + std::to_string(update->deploy_log_size));
        });
        signals.Subscribe<OnInstantReplayBattleMessageSignal>([this](const OnInstantReplayBattleMessageSignal& s) {
            heard.push_back("emoji " + s.Res.Emoji.ToString());
        });
    }
    // StartServer calls this for the fixture's two clients. One that is made later, as `phone` is,
    // has to call it itself.
    void FindServer() { options.ForcedMoServerUrl = StartSettings::Text("mo_server_url"); } // where it is now
    bool Has(const std::string& what) const { return std::ranges::find(heard, what) != heard.end(); }

    // The signals are declared in the constructor, so all of them are known before the members
    // below are built with this bus. A test that needs more declares them itself.
    struct Bus : SignalBus {
        Bus() {
            Declare<HalvexConnectionStateChangedSignal>();
            Declare<MicroPassLifeTimeElapsedSignal>();
            Declare<MicroPassPresaleTimeElapsedSignal>();
            Declare<MicroPassTopCooldownSignal>();
            Declare<UpgradeFinishedSignal>();
            Declare<MainBuilderToolInitializedSignal>();
            Declare<ChatNewSquadMessageFromServerSignal>();
            Declare<ChatNewSquadMessageSignal>();
            Declare<ChatNewGlobalMessageFromServerSignal>();
            Declare<ChatNewGlobalMessageSignal>();
            Declare<ChatSquadChatHistoryReceivedSignal>();
            Declare<ChatGlobalChatHistoryReceivedSignal>();
            Declare<UserOnlineInSquadRoomSignal>();
            Declare<UserOfflineInSquadGroupSignal>();
            Declare<OnSquadLeftSignal>();
            Declare<OnSquadKickedSignal>();
            Declare<OnlineUpdatedSignal>();
            Declare<DonateUnitSignal>();
            Declare<UnitDonatedToSomeoneSignal>();
            Declare<UnitDonatedToUsSignal>();
            Declare<OnInstantReplayStartSignal>();
            Declare<OnInstantReplaySubscribeFromUserSignal>();
            Declare<OnInstantReplayUpdateSignal>();
            Declare<OnInstantReplayBattleMessageSignal>();
            Declare<HalvexForceDisconnectSignal>();
            Declare<OnForceReloadSignal>();
        }
    };

    TestLocale& locale;
    LoggerFactory loggers;
    // Gathers what the loggers write, so that a test can count lines by a part of their text.
    testnet::Lines log{loggers};
    template <class T> LoggerOf<T>& Log() { return locale.game.container.Get<LoggerOf<T>>(); }
    Bus signals;
    BuildSettingsAsset& settings = NewObject<BuildSettingsAsset>();
    LaunchOptions options;
    RODIzaviva platform;
    DODAdevizuZezoror plugin{platform, signals};
    UIDHelper uids{locale.steam, locale.mailRu, plugin};
    UserInfo user{locale.prefs, uids, locale.game.container.Get<Lazy<LibModel>>()};
    LoggerOf<AppLoadingProfiler> profilerLog{loggers};
    AppLoadingProfiler profiler{profilerLog};
    LocalHostPage page{"not on the web"};
    LoggerOf<ZoIdWebGLLib> webLogger{loggers};
    ZoIdWebGLLib web{page, webLogger};
    AnalyticsHelpers analytics{web};
    LoggerOf<HalvexGame> gameLog{loggers};
    Ref<HalvexGame> game =
        New<HalvexGame>(gameLog, loggers, options, user, signals, locale.manager, profiler, analytics);
    // Refers into `game`, whose Ref has to hold it for as long as the wrappers below are in use.
    HalvexSafeHub& hub = game->Hub();
    LoggerOf<HalvexGameChatClient> chatClientLog{loggers};
    HalvexGameChatClient chatClient{chatClientLog, hub, signals};
    MicroPassHelper passes{locale.game.model, signals};
    NickNameHelper nicks{passes};
    LoggerOf<HalvexGameChat> chatLog{loggers};
    HalvexGameChat chat{chatLog,           user,   locale.manager, chatClient, settings, locale.game.sync.Queue, nicks,
                        locale.game.model, signals};
    LoggerOf<HalvexGameDonateClient> donateClientLog{loggers};
    HalvexGameDonateClient donateClient{donateClientLog, hub, signals};
    LoggerOf<HalvexGameDonate> donateLog{loggers};
    HalvexGameDonate donate{donateLog, donateClient};
    LoggerOf<HalvexGameInstantReplay> replayLog{loggers};
    HalvexGameInstantReplay replay{replayLog, hub};
    Tavik tavik{loggers.Get("tavik"), std::make_shared<HalvexTavikService>(hub)};
    LoggerOf<HalvexSyncQueueActiveTransport> transportLog{loggers};
    HalvexSyncQueueActiveTransport transport{transportLog, *game};

    std::vector<std::string> heard;
    std::optional<Halvex::InstantReplaySubscribeFromUserRequest> watcher;
};

// Makes a chat line of ann's, so only her client sends it. The message is optional in the request
// and has to be put in place before its fields are set.
static Halvex::ChatAddMessageRequest Line(std::string text, std::string nonce) {
    Halvex::ChatAddMessageRequest request;
    request.Message.emplace();
    request.Message->Message = std::move(text);
    request.Message->UserUid = Halvex::UserUid("ann");
    request.Message->Locale = Halvex::Locale("en");
    request.Nonce = std::move(nonce);
    return request;
}

// Two players on one server. Settings and server start out empty and the clients are built after
// them; the constructor's body runs last, so StartServer can already reach both clients.
class RealtimeServicesTest : public testing::Test {
protected:
    RealtimeServicesTest() {
        StartServer();
        for (Client* client : {&ann, &bob}) // another port than usual when somebody plays on this machine
            client->options.ForcedMoServerUrl = StartSettings::Text("mo_server_url");
    }
    // The clients leave while the server still stands, as members are destroyed only after this
    // body. They leave with the lock on, so no late call brings a connection up again.
    ~RealtimeServicesTest() override {
        for (Client* client : {&ann, &bob}) frames.Await(client->game->DisconnectAsync(true));
        std::filesystem::remove_all(folder);
    }
    // Also serves to bring the server back within a test. The old server has to be dropped first,
    // since emplace destroys the settings that it was given.
    void StartServer() {
        settings.emplace(folder + "/settings.json");
        server = std::make_unique<PracticeServer>(*settings, folder, Application::StreamingFolder(), "camp",
                                                  /*servesJourneys=*/true);
        frames.Await(server->Start());
        // Read after the start, as the address may differ from the one before.
        for (Client* client : {&ann, &bob}) client->FindServer();
    }
    // Asks for the whole world by a first request and reads the raw bytes of the answer as JSON.
    // They are copied out before the awaited result is gone. If the call has failed, GetValue
    // raises and the test fails there.
    Ref<Dictionary> Synchronise(Client& client) {
        auto request = New<SystemRequest>();
        request->UserId = client.user.uniqueIdentifier();
        request->NeedWorld = request->RequestNum = 1;
        const Bytes answer = *frames.Await(client.transport.Send(request, "t", false, {})).GetValue().Data;
        return Json::Read({reinterpret_cast<const char*>(answer.data()), answer.size()}).AsDictionary();
    }
    Ref<Dictionary> SystemSection(Client& client) { return (*Synchronise(client))["system"].AsDictionary(); }
    std::string NameOf(Client& client) { return (*SystemSection(client))["name"].ToText(); } // the server's choice

    LiveFrames frames;
    // The process id keeps test programs that run at the same time out of each other's folders.
    const std::string folder = Application::DataFolder() + "/services" + std::to_string(getpid());
    std::optional<PracticeSettings> settings;
    std::unique_ptr<PracticeServer> server;
    TestLocale locale;
    Client ann{locale, "ann"}, bob{locale, "bob"};
};

TEST_F(RealtimeServicesTest, AnyCallConnectsAndALockKeepsItAway) {
    // Nothing has connected yet, so the connection has to come from ImplicitConnect.
    EXPECT_TRUE(frames.Await(ann.hub.TopUsers({})).IsValue());
    EXPECT_TRUE(ann.game->IsConnected());
    EXPECT_EQ(frames.Await(ann.game->ConnectAsync({}, false)), Connected);
    // The second ConnectAsync has found an open connection and must not sign in again.
    EXPECT_EQ(ann.log.Count("Sending sign in request"), 1u);

    // With true, the client stays away: the attempts below that pass false end as Disconnected,
    // and one that passes true lifts the lock. Leaving on purpose doesn't count as a lost
    // connection.
    frames.Await(ann.game->DisconnectAsync(true));
    EXPECT_FALSE(ann.game->IsLost());
    EXPECT_EQ(frames.Await(ann.game->ConnectAsync({}, false)), Disconnected);
    // ImplicitConnect connects with false, so the lock holds for calls too. It finds no open
    // connection at its end and gives this error.
    EXPECT_EQ(ErrorMessage(frames.Await(ann.hub.TopUsers({})).GetError()), "Failed to connect");
    EXPECT_EQ(frames.Await(ann.game->ConnectAsync({}, true)), Connected);
    EXPECT_TRUE(frames.Await(ann.hub.TopUsers({})).IsValue());
}

TEST_F(RealtimeServicesTest, AConnectionMayBeClosedAsSoonAsItIsOpen) {
    // The connection is closed as a restart does it.
    bool closes = true;
    // The handler closes the connection from inside the signal that announces it, while
    // ConnectAsync has not ended yet. It can't wait there, so the task is let go. The exchange
    // makes it act once, which leaves the second attempt below alone.
    ann.signals.Subscribe<HalvexConnectionStateChangedSignal>([&](const HalvexConnectionStateChangedSignal& signal) {
        if (signal.ConnectionState == Connected && std::exchange(closes, false))
            ann.game->DisconnectAsync(false).Forget();
    });
    // The caller has to learn how things stand after the handler, not the Connected that was
    // announced, and the closing must not be logged as an error.
    EXPECT_EQ(frames.Await(ann.game->ConnectAsync({}, false)), Disconnected);
    EXPECT_EQ(ann.log.Count("Error while creating connect"), 0u);
    EXPECT_EQ(frames.Await(ann.game->ConnectAsync({}, false)), Connected);
}

TEST_F(RealtimeServicesTest, ATokenIsNotSentInTheClear) {
    ann.settings.developBuild = false;
    // On this machine a token may go in the clear.
    EXPECT_EQ(frames.Await(ann.game->ConnectAsync({}, false)), Connected);
    // An address that is neither on this machine nor encrypted. The open connection is closed
    // next, for otherwise ConnectAsync would keep it and not try the new address. The log line
    // shows that the attempt ended for this reason and not for want of an answer.
    ann.options.ForcedMoServerUrl = "http://server.example";
    frames.Await(ann.game->DisconnectAsync(false));
    EXPECT_EQ(frames.Await(ann.game->ConnectAsync({}, false)), Disconnected);
    EXPECT_EQ(ann.log.Count("would travel in the clear"), 1u);
}

TEST_F(RealtimeServicesTest, CallsComeThroughAgainWhenTheServerIsBack) {
    EXPECT_TRUE(frames.Await(ann.hub.TopUsers({})).IsValue());
    // The server goes without a word from the client, so the client has to notice it by itself;
    // Until gives it the frames for that.
    server = nullptr;
    ASSERT_TRUE(frames.Until([this] { return !ann.game->IsConnected(); }));
    EXPECT_TRUE(ann.game->IsLost());
    EXPECT_TRUE(frames.Await(ann.hub.TopUsers({})).IsError());
    // A failed attempt to come back must not wipe out the mark of the loss. Only the connection
    // made below does.
    EXPECT_TRUE(ann.game->IsLost());
    StartServer();
    // Several at once share one sign-in.
    const size_t before = ann.log.Count("Sending sign in request");
    // Both calls are started before either is awaited, so the second should find the attempt of
    // the first under way and wait for it. One more sign-in than before proves it; two would mean
    // that each call connected for itself.
    const auto first = ann.hub.TopUsers({});
    const auto second = ann.hub.TopSquads({});
    EXPECT_TRUE(frames.Await(first).IsValue());
    EXPECT_TRUE(frames.Await(second).IsValue());
    EXPECT_EQ(ann.log.Count("Sending sign in request"), before + 1);
    EXPECT_FALSE(ann.game->IsLost());
}

TEST_F(RealtimeServicesTest, AMessageIsStoredOnceAndReachesTheSquad) {
    // Bob connects first, so that the server can push ann's line to him.
    frames.Await(bob.game->ConnectAsync({}, false));
    EXPECT_TRUE(frames.Await(ann.chatClient.SendMessageToSquadChat(Line("hello", "n1"), {})).IsValue());
    // Ann hears her line twice, once when it is shown on sending and once from the server, and yet
    // her list must hold a single message.
    ASSERT_TRUE(frames.Until([this] { return bob.Has("hello") && std::ranges::count(ann.heard, "hello") == 2; }));
    frames.Await(ann.chat.LoadMoreSquadChatHistory(10, {})); // It begins before what she has just said.
    EXPECT_EQ(ann.chat.SquadMessages().size(), 1u);
    EXPECT_EQ(bob.chat.SquadMessages().size(), 1u);

    // Emptied, so that the line has to be read back from the server.
    bob.chat.ClearSquadChatHistory();
    // Two loads at the same time share one page: each reports an amount of 1, but the message is
    // listed once.
    const auto page = bob.chat.LoadMoreSquadChatHistory(10, {});
    const auto same = bob.chat.LoadMoreSquadChatHistory(10, {});
    EXPECT_EQ(frames.Await(page).GetValue().Amount, 1);
    EXPECT_EQ(frames.Await(same).GetValue().Amount, 1);
    EXPECT_EQ(bob.chat.SquadMessages().size(), 1u);
    // An empty page is how the end shows. After an amount of 0 the history counts as completed,
    // and one more load is an error instead of another question to the server.
    EXPECT_EQ(frames.Await(bob.chat.LoadMoreSquadChatHistory(10, {})).GetValue().Amount, 0);
    EXPECT_TRUE(bob.chat.SquadHistoryCompleted());
    EXPECT_TRUE(frames.Await(bob.chat.LoadMoreSquadChatHistory(10, {})).IsError());

    bob.chat.ClearSquadChatHistory();
    // Asks for the next page from inside the signal that tells of the last one, so a load has to
    // count as ended when the signal is fired. One stored message takes two pages, one with it and
    // an empty one.
    bob.signals.Subscribe<ChatSquadChatHistoryReceivedSignal>([this](const ChatSquadChatHistoryReceivedSignal&) {
        if (!bob.chat.SquadHistoryCompleted()) bob.chat.LoadMoreSquadChatHistory(10, {}).Forget(); // page by page
    });
    frames.Await(bob.chat.LoadMoreSquadChatHistory(10, {}));
    EXPECT_TRUE(frames.Until([this] { return bob.chat.SquadHistoryCompleted(); }));

    // The lock keeps the send below from connecting by itself, so it has to fail.
    frames.Await(ann.game->DisconnectAsync(true));
    EXPECT_TRUE(frames.Await(ann.chatClient.SendMessageToSquadChat(Line("lost", "n2"), {})).IsError());
    EXPECT_EQ(ann.chat.SquadMessages().size(), 1u); // what was not sent is not shown
}

struct ChatScreen : RefCounted, ISquadChat { // It notes what it is told.
    bool SquadChatIsAvailable() const override { return isShown; }
    void SquadChatMarkNeedToRefresh() override { isStale = true; }
    bool SquadChatMessageAllowedBuyFilters(const ChatMessage&) const override { return true; }
    void SquadChatJumpTo(int32_t) override {}
    // The moves of all refreshes are gathered in order, while `rows` is written anew each time and
    // shows the last refresh only.
    void SquadChatScrollTo(int32_t) override { moves += "top "; }
    void SquadChatStepUp() override { moves += "up "; }
    void SquadChatMessageFadeout(const Ref<ChatMessage>&) override {}
    void OnlineUpdated(const std::string&, bool) override {}
    void RefreshSquadChat(Messages messages, Callback<void()>) override {
        rows.clear();
        for (const Ref<ChatMessage>& message : messages) rows += message->message + ' ';
    }
    bool isShown = true, isStale = false;
    std::string rows, moves;
};

TEST_F(RealtimeServicesTest, ScreensShowTheChatNewestFirst) {
    // Shared by the whole program and pointing at a client that dies with this test, so it has to
    // be cleared at the end.
    StaticDependenciesHolder::UserInfo = ann.user;
    // Signals that the bus of Client lacks, declared before ChatsHelper is built with that bus.
    ann.signals.Declare<OnlineUpdatedForUidSignal>();
    ann.signals.Declare<OurSquadInfoCleared>();
    ann.signals.Declare<RestartAppSignal>();
    ann.signals.Declare<ChatsHelper::ResetNewSquadMessagesEventSignal>();
    ChatsHelper chats(ann.chat, locale.game.model, locale.manager, locale.web, ann.signals);
    ChatScreen open, hidden;
    hidden.isShown = false;
    for (ChatScreen* screen : {&open, &hidden}) chats.RegisterToSquadChat(*screen);
    // The Ref is a temporary: the screen is destroyed at the end of this statement and has not
    // unregistered. The messages below then have to get past a registration with no screen behind
    // it.
    chats.RegisterToSquadChat(*New<ChatScreen>()); // It has closed without a word.
    ChatMuteHelper::MuteInSquadChat("cy");
    // Fires the signal directly, without a server. The id is the hash of the words, so saying the
    // same words twice gives two messages with one id.
    const auto say = [this](const std::string& words, std::string_view sender, ChatMessageMode mode) {
        ChatMessage message;
        message.id = static_cast<int64_t>(Strings::Hash(words));
        message.type = mode;
        message.message = words;
        message.sender_name = sender;
        Halvex::MessageEntry entry;
        entry.Message = Json::WriteRecord(message);
        ann.signals.Fire(ChatNewSquadMessageSignal{New<GameMessageEntry>(entry)});
    };
    say("one", "bob", ChatMessageMode::Message);
    say("need1", "bob", ChatMessageMode::DonateMessage);
    say("need2", "dan", ChatMessageMode::DonateMessage);
    say("need3", "bob", ChatMessageMode::DonateMessage); // in place of his first
    say("muted", "cy", ChatMessageMode::Message);
    say("may-I", "eve", ChatMessageMode::YesNoMessage); // Without a role in the squad nobody answers.
    for (int32_t echo = 0; echo < 2; ++echo) say("two", ann.user.userName(), ChatMessageMode::Message);
    // Eight messages leave four rows. The second "two" is an echo with the same id, "need3"
    // replaces "need1" as bob's request, "muted" comes from a muted sender, and "may-I" is dropped
    // for want of a role. Dan's "need2" stays, as it is another player's request.
    EXPECT_EQ(open.rows, "two need3 need2 one ");
    EXPECT_EQ(open.moves, "up top top top top ");
    // A screen that isn't shown gets no rows; it is only marked, to be refreshed later.
    EXPECT_TRUE(hidden.isStale);
    EXPECT_EQ(hidden.rows, "");

    int32_t timesRead = 0; // What nobody sees stays new.
    ann.signals.Subscribe<ChatsHelper::ResetNewSquadMessagesEventSignal>(
        [&](const ChatsHelper::ResetNewSquadMessagesEventSignal&) { ++timesRead; });
    // Now neither screen is shown, so the message counts as unread until the refresh below finds
    // an open one.
    open.isShown = false;
    say("unseen", "bob", ChatMessageMode::Message);
    EXPECT_EQ(timesRead, 0);
    open.isShown = true;
    chats.RefreshSquadChat();
    EXPECT_EQ(timesRead, 1);
    StaticDependenciesHolder::UserInfo.Clear();
}

TEST_F(RealtimeServicesTest, UnitsAndLiveBattlesReachTheOther) {
    // The server picks the names, so they have to be asked for. Asking also connects the client,
    // so that pushed messages can reach it.
    const std::string annsName = NameOf(ann);
    Halvex::DonateUnitRequest gift;
    gift.RequesterName = Halvex::UserName(NameOf(bob));
    gift.UnitCode = Halvex::UnitCode(1001);
    gift.Token = Halvex::OnlineToken("reservation");
    EXPECT_TRUE(frames.Await(ann.donate.DonateUnit(gift, {})).IsValue());
    ASSERT_TRUE(frames.Until([this] { return bob.Has("unit 1001"); }));
    EXPECT_TRUE(ann.Has("given"));
    gift.RequesterName = Halvex::UserName("nobody");
    // An unknown receiver is no failure of the call: the result is a value, and the refusal stands
    // in the answer as Success being false.
    EXPECT_TRUE(frames.Await(ann.donate.DonateUnit(gift, {})).IsValue());
    EXPECT_TRUE(ann.Has("refused"));
    // The gift's token must not turn up in the log.
    EXPECT_EQ(ann.log.Count("reservation"), 0u);

    EXPECT_FALSE(frames.Await(bob.replay.SubscribeWatchLive(annsName, "battle1")).GetValue().HasError());
    // Bob's call has its own answer; ann learns of him by a pushed message. What she keeps of it
    // says whom to send the battle to.
    ASSERT_TRUE(frames.Until([this] { return ann.watcher.has_value(); }));
    EXPECT_EQ(ann.watcher->Ident, "battle1");
    BattleData battle;
    battle.attacker_name = "ann";
    frames.Await(ann.replay.SendStartReplay(*ann.watcher, battle, 1, 2, 3));
    BattleUpdateData update;
    update.deploy_log_size = 4;
    // The updates go to a list of names that the sender supplies, here the one who subscribed.
    frames.Await(ann.replay.SendUpdateReplay(update, {ann.watcher->FromUser}));
    // Ann has scanned nobody, so the server has no worlds to show.
    EXPECT_TRUE(frames.Until([this] { return bob.Has("no battle") && bob.Has("deployed 4"); }));
    Halvex::InstantReplayBattleMessageData cheer;
    cheer.Ident = Halvex::InstantReplayIdent("battle1");
    cheer.Emoji = Halvex::GameEmojiId(7);
    // This goes against the stream, from the watcher to the one who fights.
    EXPECT_TRUE(frames.Await(bob.replay.SendInBattleMessage({Halvex::UserName(annsName)}, cheer)).IsValue());
    EXPECT_TRUE(frames.Until([this] { return ann.Has("emoji 7"); }));
}

TEST_F(RealtimeServicesTest, EntriesOfTheStoreBelongToTheirPlayer) {
    const auto written = frames.Await(ann.tavik.CreateOrUpdateKey<std::string>("layout", "1;2", -1, {}));
    ASSERT_TRUE(written);
    const auto read = frames.Await(ann.tavik.GetKey<std::string>("layout", -1, {}));
    EXPECT_EQ(read->Data, "1;2");
    EXPECT_EQ(read->Version, written->Version);
    const auto foreign = frames.Await(bob.tavik.GetKey<std::string>("layout", -1, {}));
    // Either form will do, no entry at all or an entry without data; what matters is that bob
    // doesn't see ann's value.
    EXPECT_TRUE(!foreign || !foreign->Data);
    EXPECT_EQ(frames.Await(ann.tavik.ListKeys<std::string>("", true, false, {})).size(), 1u);

    // Not one of the fixture's clients, so the test itself has to find the server for it and
    // disconnect it at the end.
    Client phone(locale, "ann"); // the same player's other device
    phone.FindServer();
    const int32_t version = frames.Await(phone.tavik.GetUpdatedKey<std::string>("layout", -1, {}))->Version;
    EXPECT_EQ(frames.Await(phone.tavik.CreateOrUpdateKey<std::string>("layout", "3;4", version, {}))->Data, "3;4");
    // Both devices start from the same version. The phone writes with it first, which moves the
    // entry on, so ann's write with the old version is refused. Her read then brings "3;4", not
    // her own "5;6".
    EXPECT_THROW(frames.Await(ann.tavik.CreateOrUpdateKey<std::string>("layout", "5;6", version, {})), RpcError);
    EXPECT_EQ(frames.Await(ann.tavik.GetUpdatedKey<std::string>("layout", version, {}))->Data, "3;4");
    frames.Await(phone.game->DisconnectAsync(true));
}

// The sync queue on a real line.
struct LineHost : testsync::Host {
    explicit LineHost(Client& client) : client(client) {}
    Task<Response> Send(Ref<SystemRequest> request, std::string traceId, bool adviseCacheFlush,
                        CancellationToken token) override {
        // Counted before the wait, so a try that fails counts as well.
        ++sends;
        const auto result = co_await client.transport.Send(request, traceId, adviseCacheFlush, token);
        // The queue's host tells of a failure by raising, so the error is taken out of the result
        // and raised again.
        if (result.IsError()) std::rethrow_exception(result.GetError());
        co_return result.GetValue();
    }
    std::string UserUid() const override { return client.user.uniqueIdentifier(); }
    Client& client;
    int32_t sends = 0;
};

TEST_F(RealtimeServicesTest, EveryCommandArrivesWhateverBecomesOfTheAnswers) {
    LineHost host(ann);
    // A bus apart from ann's own, with the queue's signals added to it.
    Client::Bus signals;
    signals.Declare<ActionsSentSignal>();
    signals.Declare<QueueFailedSignal>();
    signals.Declare<QueueResponseSignal>();
    signals.Declare<RestartAppSignal>();
    // Sums up the errors in all answers. A command that is sent again after its answer was lost
    // must not come back as an error, so this has to stay 0.
    size_t refusals = 0;
    signals.Subscribe<QueueResponseSignal>([&](const QueueResponseSignal& signal) {
        if (signal.Response && signal.Response->system) refusals += signal.Response->system->errors.size();
    });
    LoggerOf<SyncQueue> queueLog{ann.loggers};
    SyncQueue queue(host, signals, queueLog);
    // The session comes from a first synchronisation; without it the queue would have none of the
    // server's to send.
    host.Session = (*SystemSection(ann))["session_id"].ToText();
    queue.Start();

    // Raised before each move, so the five rounds move the object to 13, 14, 15, 16 and 17. A
    // value left from the round before can't pass for the new one.
    int32_t x = 12;
    // Each text names the fault that the server is to make in the coming round. The first names
    // none and shows the plain course.
    for (const char* fault : {"{}", R"({"Lost": 1})", R"({"Twice": 1})", R"({"Malformed": 1})", R"({"Cut": 1})"}) {
        WebRequest order = JourneyDoor::Request("POST", "/practice/faults");
        order.SetBody(Bytes(fault, fault + std::strlen(fault)));
        frames.Await(order.SendOrThrow());
        ++x;
        const auto move = testsync::Record(x, "move");
        const int32_t now = static_cast<int32_t>(DateTime::UtcNow().UnixSeconds());
        for (const auto& [name, value] :
             {std::pair("object_code", 30101), {"object_id", 2}, {"at", now}, {"x", x}, {"y", 6}}) {
            move->Set(name, value);
        }
        // The result of the move as the client sees it, in the first round "map/2/x=13".
        move->Set("changes", "map/2/x=" + std::to_string(x));
        queue.SendAction(testsync::RequestWith({move}), ActionType::fast);
        // An empty queue is not enough: it also has to be back to Waiting, or the next fault could
        // hit the traffic of this round.
        EXPECT_TRUE(frames.Until([&] {
            // The waits of the queue and the transport pass quickly.
            frames.Run(5);
            return queue.ActionQueueCount() == 0 && queue.QueueState() == EQueueState::Waiting;
        })) << fault;
        // Asks the server afresh, by a request that doesn't go through the queue, so the position
        // is the one that the server has kept.
        const Ref<Dictionary> answer = Synchronise(ann);
        EXPECT_EQ(FindPath(answer.get(), {"world", "map", "2", "x"})->ToInt(), x) << fault;
    }
    EXPECT_EQ(refusals, 0u);
    // Some went twice, and none counted twice.
    EXPECT_GT(host.sends, 5);
}

} // namespace

// A server that takes calls and doesn't answer all of them.
class SilentServerTest : public testing::Test {
protected:
    SilentServerTest() {
        StartSettings::Set("mo_server_url", server.Address());
        client.FindServer();
    }
    // The call is taken and counted, but its handler awaits a source that no test completes, so no
    // answer ever goes out.
    void Ignore(std::string_view call) {
        server.Handlers[testnet::IdOf(call)] = [this](Bytes) { return never.Awaited(); };
    }

    LiveFrames frames;
    testnet::Server server;
    const CompletionSource<Bytes> never;
    TestLocale locale;
    Client client{locale, "ann"};
};

TEST_F(SilentServerTest, AConnectionWithoutALoginIsMadeAnew) {
    Ignore("Login");
    const auto first = client.game->ConnectAsync({}, false);
    // The clock is run on only when the server has the call. The 3100 frames that follow last 10
    // ms each, one second more in all than the AnswerSeconds of the connection, which are 30.
    ASSERT_TRUE(frames.Until([&] { return server.CountOf("Login") == 1; }));
    // These frames take 31 s.
    frames.Run(3100);
    // The attempt has ended by itself. Had it gone on waiting, the second ConnectAsync below would
    // have no chance to start anew.
    EXPECT_EQ(frames.Await(first), Disconnected);
    // Takes the ignoring handler away, so that Login is answered again.
    server.Handlers.clear();
    EXPECT_EQ(frames.Await(client.game->ConnectAsync({}, false)), Connected);
    frames.Await(client.game->DisconnectAsync(false));
}

TEST_F(SilentServerTest, ACallThatIsCutOffEndsAndTheNextOneGoesThrough) {
    Ignore("PrefCreateOrUpdateKey");
    Ignore("ChatSquadAddMessageAsync");
    Ignore("InstantReplaySubscribe");
    frames.Await(client.game->ConnectAsync({}, false));
    // Three calls are started and none is awaited, so all of them are still open when the server
    // closes.
    const auto note = client.tavik.CreateOrUpdateKey<std::string>("layout", "1;2", -1, {});
    const auto line = client.chatClient.SendMessageToSquadChat(Line("hello", "n1"), {});
    const auto battle = client.replay.SubscribeWatchLive("bob", "battle1");
    ASSERT_TRUE(frames.Until([&] { return server.CountOf("InstantReplaySubscribe") == 1; }));
    // The line is shown while its answer is still out; once the call has failed, it has to vanish
    // again.
    EXPECT_EQ(client.chat.SquadMessages().size(), 1u);
    server.Close();
    // One cut shows in two ways: the store raises, since HalvexTavikService turns a result's error
    // back into an exception, while the chat and the replay hand over the result.
    EXPECT_THROW(frames.Await(note), RpcError);
    EXPECT_TRUE(frames.Await(line).IsError());
    EXPECT_TRUE(frames.Await(battle).IsError());
    EXPECT_TRUE(client.chat.SquadMessages().empty()); // nobody has read it

    server.Reopen();
    // Takes the place of the handler that ignores the call. It answers with version 1, which the
    // test can only get from the new call.
    server.On<Halvex::TavikKeyValuePairResponse, Halvex::PrefsCreateOrUpdateKeyRequest>(
        "PrefCreateOrUpdateKey", [](const Halvex::PrefsCreateOrUpdateKeyRequest& request) {
            return Halvex::TavikKeyValuePairResponse{{{request.Key, request.Value, 1, {}}}};
        });
    // Nobody has called ConnectAsync since the cut; the write itself has to bring the connection
    // back.
    EXPECT_EQ(frames.Await(client.tavik.CreateOrUpdateKey<std::string>("layout", "1;2", -1, {}))->Version, 1);
    frames.Await(client.game->DisconnectAsync(false));
}

// The queue gets an error of its own, and may send again.
TEST_F(SilentServerTest, TheTransportStopsWaitingAfterItsTime) {
    Ignore("SyncQueueActiveTransportAsync");
    const auto answer = client.transport.Send(New<SystemRequest>(), "trace", false, {});
    ASSERT_TRUE(frames.Until([&] { return server.CountOf("SyncQueueActiveTransportAsync") == 1; }));
    // The server has the request, so from here on only the answer is missing.
    EXPECT_TRUE(answer.IsPending());
    // A window over the whole screen does the same.
    Time::SetScale(0);
    // These frames take 29 s.
    frames.Run(2900);
    // After 29 s the limit of 30 has one second left. The frames ran with a time scale of 0, where
    // a limit in the game's own time would not move at all.
    EXPECT_TRUE(answer.IsPending());
    // 2 s more make 31, which is past the limit.
    frames.Run(200);
    ASSERT_FALSE(answer.IsPending());
    const auto result = answer.Result();
    ASSERT_TRUE(result.IsError());
    // A timeout has to be a cancellation; the "Unknown error" of the same method is not one.
    EXPECT_TRUE(IsCancellation(result.GetError()));
    EXPECT_EQ(client.log.Count("Halvex sync queue timeout after 00:00:30"), 1u);
    // Only the wait was given up: the connection stays open for the next call.
    EXPECT_TRUE(client.game->IsConnected());
    // The scale holds for the whole program, so it is put back for the tests that follow.
    Time::SetScale(1);
    frames.Await(client.game->DisconnectAsync(false));
}

} // namespace orvanta
