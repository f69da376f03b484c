/*
 * Checks the global state's events and fallbacks, how long the screen stays awake, and that a
 * cached server check keeps its first answer. A manual clock replaces real waiting, so minutes
 * pass within a few frames.
 */
#include "app/root/AppGlobalState.h"

#include "app/managers/ScreenTimeout.h"
#include "app/managers/ServerCheckCached.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Screen.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {
namespace {

TEST(AppGlobalStateTest, TellsWhenSomethingChanges) {
    ManualTime time;
    AppGlobalState state;
    std::string told;
    // The events are static and these lambdas refer to locals, so both are cleared before the test
    // ends.
    AppGlobalState::SpeedChangedEvent.Set([&](int32_t speed) { told += std::to_string(speed) + " "; });
    AppGlobalState::SyncIsInProgressChanged.Set([&](bool isSync) { told += isSync ? "sync " : "idle "; });
    state.SetSpeed(1);
    state.SetSpeed(4);
    state.SetIsSyncInProgress(false);
    state.SetIsSyncInProgress(false);
    // Speed 1 was the default and stays silent, while the repeated idle is told twice.
    EXPECT_EQ(told, "4 idle idle ");
    state.SetSpeed(1);
    AppGlobalState::SpeedChangedEvent.Clear();
    AppGlobalState::SyncIsInProgressChanged.Clear();

    EXPECT_EQ(state.ServerApiVersion(), 0);
    EXPECT_EQ(state.GetSaleType(), "");
    state.LastResponse = New<SyncData>();
    state.LastResponse->system = New<SystemResponse>();
    state.LastResponse->system->v = 2;
    EXPECT_EQ(state.ServerApiVersion(), 2);

    state.AppState = AppState::BaseEditor;
    EXPECT_TRUE(state.BuilderOrVisit());
    EXPECT_FALSE(state.BattleOrReplay());
    EXPECT_EQ(AppStateExtensions::GetAppStateAsString(AppState::BaseEditor), "BaseEditor");
    // The last named state is 6, so 7 has no name.
    EXPECT_EQ(AppStateExtensions::GetAppStateAsString(static_cast<AppState>(7)), "unknown");
}

TEST(ScreenTimeoutTest, LoadingKeepsTheScreenAwakeForThreeMinutes) {
    ManualTime time;
    ScreenTimeout timeout;
    const auto pass = [&time](float seconds) {
        time.RunFrame(seconds);
        time.RunFrame(0.1f);
    };
    timeout.Loading();
    pass(120);
    timeout.Loading(); // counts anew
    // Without the new count 240 seconds would have passed, more than the 180 allowed.
    pass(120);
    EXPECT_FALSE(timeout.CanSleep());
    pass(61);
    EXPECT_TRUE(timeout.CanSleep());

    timeout.Loading();
    timeout.InBattle();
    pass(300);
    EXPECT_FALSE(timeout.CanSleep());
    timeout.BattleEnded();
    EXPECT_TRUE(timeout.CanSleep());
}

TEST(ServerCheckCachedTest, TheFirstAnswerHolds) {
    ServerCheckCached stage({"http://stage", "http://dev"});
    EXPECT_TRUE(stage.Satisfied("http://dev.x"));
    // This address matches neither prefix; it passes because the first answer was kept. After
    // Reset it is judged by itself and fails.
    EXPECT_TRUE(stage.Satisfied("http://play.x"));
    stage.Reset();
    EXPECT_FALSE(stage.Satisfied("http://play.x"));
}

} // namespace
} // namespace orvanta
