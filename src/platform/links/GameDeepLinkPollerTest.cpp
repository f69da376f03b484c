/*
 * Runs the poller against simulated frames and checks which commands are sent, which player
 * results and what a change of player wipes. The fixture fills the static holders, sets up a game
 * idle at home, and records commands and restarts instead of carrying them out. A test then writes
 * values and actions into the shared link data, starts the poller and lets game time pass. An
 * action still in the link data afterwards has not been handled yet.
 */
#include "platform/links/GameDeepLinkPoller.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/AppSignals.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/io/ProtocolCipher.h"
#include "core/settings/StartSettings.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "model/modifiers/LibModifiers.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/messages/SystemRequest.h"
#include "platform/account/UserInfo.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/queue/SyncQueue.h"
#include "sync/queue/TestSyncQueue.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

using enum DeepLinkData::ActionType;
using Actions = std::set<DeepLinkData::ActionType>;

class GameDeepLinkPollerTest : public UiFormsTest {
protected:
    GameDeepLinkPollerTest() {
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '8'));
        Service<ProtocolCipher>().Init().Forget();
        // These holders are static and outlive the fixture, so each one filled here has to be
        // cleared in the destructor too.
        Holder::ConfigLoader = Service<ConfigLoader>();
        Holder::ConfigQueryHelpers = Service<ConfigQueryHelpers>();
        Holder::LibModel = model;
        Holder::LibModifiers = Service<LibModifiers>();
        Holder::LibProcessor = Service<LibProcessor>();
        Holder::AppGlobalState = state;
        Holder::StoredPrefsManager = Service<PlayerPrefsManager>();
        Holder::Signals = Service<SignalBus>();
        Holder::SyncQueue = Service<SyncQueue>();
        Holder::LaunchOptions = options;
        Holder::UserInfo = user;
        // The config lists the four commands that the first test expects to be sent, each with an
        // empty list.
        Service<ConfigLoader>().__DangerouslyResetConfigFromJson(R"({"configs": {
            "items": {"40101": {"code": 40101, "classes": ["global"]}},
            "actions": {"global": {"-1": {"process_url": [], "set_referrer": [], "squad_join_by_link": [],
                                          "external_uid": []}}}}})");
        // Takes the place of real sending. Names are added record by record, so a request with two
        // records gives two entries and their order can be checked.
        Service<LibProcessor>().SendRequest = [this](Ref<SystemRequest> request, ActionType) {
            for (const Ref<Dictionary>& record : request->Actions) sent.push_back((*record)["cmd"].ToText());
        };
        // Stands in for the restart. The new session id set here keeps ordinary commands waiting
        // afterwards, just as the first test shows, and the administrator test relies on that.
        Service<SignalBus>().Subscribe<RestartOnAdminUrlHandledSignal>(
            [this](const RestartOnAdminUrlHandledSignal& signal) {
                restarts.push_back(signal.ServerChanged);
                model.SessionId = LibModel::NEW_SESSION_ID; // as the restart does
            });
        user.setPreferedUserId("own", {});
        // Own world and current world are one dictionary, so the player is at his own base.
        // Together with the session id, the finished sync and the Builder state below, this is the
        // idle state that lets commands through.
        model.world = model.our_world = Json::Read(R"({"user": {"tutor": {"completed": 1}}})").AsDictionary();
        model.SessionId = "session";
        state.SetIsSyncInProgress(false);
        state.AppState = AppState::Builder;
    }
    ~GameDeepLinkPollerTest() override {
        Holder::ConfigLoader.Clear();
        Holder::ConfigQueryHelpers.Clear();
        Holder::LibModel.Clear();
        Holder::LibModifiers.Clear();
        Holder::LibProcessor.Clear();
        Holder::AppGlobalState.Clear();
        Holder::StoredPrefsManager.Clear();
        Holder::Signals.Clear();
        Holder::SyncQueue.Clear();
        Holder::LaunchOptions.Clear();
        Holder::UserInfo.Clear();
    }
    // Five frames of 0.2 seconds make one second, so Seconds(2) runs ten frames. The poller's
    // interval is one second of game time, so two seconds leave room for a whole interval.
    void Seconds(int32_t count) { Frames(count * 5, 0.2f); }

    // These members are initialised before the constructor's body runs, so the services, the
    // poller included, are obtained before the holders are filled. The link member refers to the
    // processor's own data, which is how a test's changes reach the poller.
    LibModel& model = Service<LibModel>();
    AppGlobalState& state = Service<AppGlobalState>();
    LaunchOptions& options = Service<LaunchOptions>();
    UserInfo& user = Service<UserInfo>();
    GameDeepLinkProcessorHelpers& helpers = Service<GameDeepLinkProcessorHelpers>();
    GameDeepLinkPoller& poller = Service<GameDeepLinkPoller>();
    DeepLinkData& link = *Service<DeepLinkProcessor>().DeepLink;
    std::vector<std::string> sent;
    std::vector<bool> restarts;
};

TEST_F(GameDeepLinkPollerTest, CommandsWaitUntilTheGameIsIdleAtHome) {
    link.Actions = {ProcessUrl, SetAfName, SetAfSquad, ExternalUid};
    state.AppState = AppState::Battle;
    poller.StartDeepLinkPoller().Forget();
    Seconds(3);
    state.AppState = AppState::Builder;
    state.SetIsSyncInProgress(true);
    Seconds(3);
    state.SetIsSyncInProgress(false);
    model.SessionId = LibModel::NEW_SESSION_ID; // a restart has begun
    Seconds(3);
    // The list of sent commands only grows, so this one check covers all three waits: in battle,
    // during a sync and with a new session.
    EXPECT_EQ(sent, std::vector<std::string>());
    model.SessionId = "session";
    Seconds(2);
    EXPECT_EQ(sent, (std::vector<std::string>{"process_url", "set_referrer", "squad_join_by_link", "external_uid"}));
    EXPECT_TRUE(link.Actions.empty() && restarts.empty());
}

TEST_F(GameDeepLinkPollerTest, AnotherAccountKeepsWhatBelongsToTheDevice) {
    PlayerPrefsManager& prefs = Service<PlayerPrefsManager>();
    prefs.SetInt("volume", 3);
    poller.StartDeepLinkPoller().Forget();
    // The id is already the current one, so the helper returns before it adds an action.
    helpers.SetNewPreferredIdDeferred("own");
    EXPECT_TRUE(link.Actions.empty());
    helpers.SetNewPreferredIdDeferred("other");
    EXPECT_EQ(user.uniqueIdentifier(), "own"); // not yet
    Seconds(2);
    EXPECT_EQ(user.uniqueIdentifier(), "other");
    // There was one restart, and it reports false because only the account changed, not the
    // server.
    EXPECT_EQ(restarts, std::vector{false});
    EXPECT_EQ(prefs.GetInt("volume"), 3);
}

TEST_F(GameDeepLinkPollerTest, AnAdministratorLeavesNothingOfThePlayerBefore) {
    PlayerPrefsManager& prefs = Service<PlayerPrefsManager>();
    // The preference, the token and the queued record are there to be wiped; the checks below
    // would prove nothing without them.
    prefs.SetInt("volume", 3);
    model.uid_token = "of the player before";
    Service<SyncQueue>().SendRequest(testsync::RequestWith({testsync::Record(1)}), ActionType::user);
    link.ServerUrl = "https://other.example";
    link.Actions = {SetAdminServerUrl, ProcessUrl};
    // This has to follow the assignment to Actions: the helper inserts SetAdminUid into the set,
    // and assigning afterwards would drop it.
    helpers.SetNewAdminId("somebody");
    poller.StartDeepLinkPoller().Forget();
    Seconds(1);
    EXPECT_EQ(user.uniqueIdentifier(), "somebody");
    EXPECT_EQ(options.ServerUrl(), "https://other.example");
    // A new administrator and a new server together cause a single restart, not one each.
    EXPECT_EQ(restarts, std::vector{true});
    EXPECT_EQ(model.uid_token, "");
    EXPECT_FALSE(prefs.HasKey("volume"));
    EXPECT_EQ(Service<SyncQueue>().ActionQueueCount(), 0);
    EXPECT_EQ(link.Actions, Actions{ProcessUrl}) << "for the new player's base";
    // ServerUrl() prefers the forced address to any other, so it is emptied here in case the
    // options outlive this test.
    options.ForcedServerUrl.clear();
}

TEST_F(GameDeepLinkPollerTest, FlagsAreOnlySwitchedOn) {
    link.Flags.Benchmark = true;
    link.Actions = {Flags, SetAfName};
    options.UnitsBenchmark = true;
    // The link asks for Benchmark while UnitsBenchmark is already on in the options. A plain copy
    // of the link's flags would switch that off. Only the Flags action is used up by this call.
    poller.ProcessDeepLinkFlags(&link);
    EXPECT_TRUE(options.Benchmark && options.UnitsBenchmark);
    EXPECT_EQ(link.Actions, Actions{SetAfName});
}

} // namespace
} // namespace orvanta
