/*
 * Tests the application root with its services in place but nothing sent to a server. The fixture
 * loads a small JSON configuration and world, fills the static holders and swaps the request
 * sender for an empty function. Delayed server commands then go in through Run, and Spice
 * processes what is pending before it reads the total. Two further tests look at what a factory
 * creates and at how SendRequest changes the list of commands it is given.
 */
#include "app/root/App.h"

#include "app/root/AppGlobalState.h"
#include "assets/prewarm/SimulateBattleManager.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "engine/base/text/Json.h"
#include "model/modifiers/LibModifiers.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/messages/SystemRequest.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/BasicAction.h"
#include "sync/queue/TestSyncQueue.h"
#include "ui/forms/UiFormsTest.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class AppTest : public UiFormsTest {
protected:
    AppTest() {
        // Item 7 is of class "gift". Its "open" adds 5 spice, while its "refuse" needs at least
        // 1000, which no test here reaches, so that action is the one that fails.
        Service<ConfigLoader>().__DangerouslyResetConfigFromJson(R"({"configs": {
            "items": {"7": {"code": 7, "classes": ["gift"]}},
            "actions": {"gift": {"-1": {
                "open": [{"modifier": "add", "class": "user", "object": "resources", "name": "spice", "value": 5}],
                "refuse": [{"modifier": "above_equal", "class": "user", "object": "resources", "name": "spice",
                            "value": 1000}]}}}}})");
        Holder::ConfigLoader = Service<ConfigLoader>();
        Holder::ConfigQueryHelpers = Service<ConfigQueryHelpers>();
        Holder::LibModel = Service<LibModel>();
        Holder::LibModifiers = Service<LibModifiers>();
        Holder::LibProcessor = Service<LibProcessor>();
        Holder::AppGlobalState = Service<AppGlobalState>();
        Holder::StoredPrefsManager = Service<PlayerPrefsManager>();
        Holder::Signals = Service<SignalBus>();
        Holder::SyncQueue = Service<SyncQueue>();
        Holder::LaunchOptions = Service<LaunchOptions>();
        Service<LibProcessor>().SendRequest = [](Ref<SystemRequest>, ActionType) {};
        LibModel& model = Service<LibModel>();
        // Both members get the same parsed world with 0 spice, so each total in the tests is the
        // sum of opened gifts.
        model.world = model.our_world = Json::Read(R"({"user": {"resources": {"spice": 0}}})").AsDictionary();
    }
    // The holders are static and outlast a test. Each one set in the constructor is cleared here,
    // so a new holder needs a line in both places.
    ~AppTest() override {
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
    }
    // Returns the error text, which is empty both for a command that ran and for one that was
    // passed over.
    std::string Run(std::string_view record, bool executeAtCmd = false) {
        return Service<App>().ExecuteDelayedAction(Json::Read(record).AsDictionary(), executeAtCmd);
    }
    int32_t Spice() {
        Service<LibProcessor>().ProcessRequests(false);
        return Service<LibModel>().Get("user", "resources", "spice");
    }
};

TEST_F(AppTest, CommandsOfTheServerRunOnce) {
    struct {
        std::string_view record;
        // This is the running total after the record, not its gain: the rows share one model and
        // depend on their order. The first record with id 3 raises 10 to 15, its repeat leaves 15.
        int32_t spice;
    } const cases[] = {
        {R"({"cmd": "open", "object_code": 7})", 5},
        {R"({"cmd": "open", "object_code": 7})", 10}, // without an id it is another one
        {R"({"cmd": "open", "object_code": "7", "action_id": 3})", 15},
        {R"({"cmd": "open", "object_code": 7, "action_id": 3})", 15},
        {R"({"cmd": "open"})", 15},
        {R"({"object_code": 7})", 15},
        {R"({"cmd": "PVPBattle", "object_code": 7})", 15},
    };
    for (const auto& [record, spice] : cases) {
        EXPECT_EQ(Run(record), "") << record;
        EXPECT_EQ(Spice(), spice) << record;
    }
    // The player has 15 of the 1000 spice needed, so the action fails and its id 4 must not be
    // noted as processed.
    EXPECT_NE(Run(R"({"cmd": "refuse", "object_code": 7, "action_id": 4})"), "");
    // The refused message may come again.
    EXPECT_EQ(Service<LibModel>().ProcessedDelayedActions, std::vector{3});
    // With executeAtCmd set, "execute_at_cmd" takes the place of "cmd": "open" runs instead of
    // "refuse", and 15 becomes 20.
    EXPECT_EQ(Run(R"({"cmd": "refuse", "execute_at_cmd": "open", "object_code": 7})", true), "");
    EXPECT_EQ(Spice(), 20);
}

TEST_F(AppTest, FactoriesOfTheLocatorMakeWhatTheInstallerSays) {
    // The static factory slot creates through this container. It is set back to null at the end so
    // that later tests don't reach into this one's services.
    factorySlotContainer = services;
    const Ref<SimulateBattleManager> made = Holder::SimulateBattleFactory.Create();
    // The manager stands in the scene.
    EXPECT_EQ(made->GetSceneObject().GetComponent<SimulateBattleManager>(), made.get());
    factorySlotContainer = nullptr;
}

TEST_F(AppTest, ARequestHasEachCommandOnceAndNumbered) {
    const auto request = New<SystemRequest>();
    // Two records share counter 1, so one of them has to go and two of three remain.
    for (const int32_t counter : {1, 1, 2}) request->Actions.push_back(testsync::Record(counter));
    Service<App>().SendRequest(request, ActionType::user);
    ASSERT_EQ(request->Actions.size(), 2u);
    for (const Ref<Dictionary>& record : request->Actions) EXPECT_TRUE(record->Contains("action_num"));
    EXPECT_EQ(Service<SyncQueue>().ActionQueueCount(), 1);
}

} // namespace
} // namespace orvanta
