/*
 * Runs the online states against a small game with two players, "me" and "ann": versions, patches,
 * events, live battles, donations and squad tasks. The manager is a single instance that outlives
 * each test, so the fixture forces its states in and drops the patches at the end. Server time is
 * set in milliseconds and compared in seconds, and begins at second 1000.
 */
#include "features/squad/OnlineStateManager.h"

#include "features/squadevents/SquadTasksHelper.h"
#include "model/rules/TestGame.h"
#include "platform/account/TestUser.h"
#include "sync/records/SquadEvent.h"
#include "ui/squadevents/SquadTaskItemData.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// Unit 101 has one upgrade, 102. Tasks 7, 9 and 8 have the types 1, 2 and 3, which the groups show
// as easy, normal and hard; 10 has no type and isn't expected in any group.
constexpr std::string_view configs = R"({
  "units": {"101": {"code": 101, "class_id": 100, "HousingSpace": 2, "UpgradeTo": 102},
            "102": {"code": 102, "class_id": 100, "HousingSpace": 2}},
  "squad_levels": {"5": {"code": 5, "units_send_user_limit": 2, "sent_units_lvl_increase": 3}},
  "squad_tasks": {"7": {"type": 1, "p1": "stat", "p2": "wins", "target": 3, "points": 40, "time": 3600},
                  "8": {"type": 3, "p1": "stat", "p2": "wins", "target": 9, "points": 90, "time": 3600},
                  "9": {"type": 2, "p1": "stat", "p2": "loot", "target": 9, "points": 60, "time": 60},
                  "10": {"p1": "stat", "p2": "old"}}})";

class OnlineStateManagerTest : public testing::Test {
protected:
    OnlineStateManagerTest() {
        StaticDependenciesHolder::UserInfo = user;
        user.SetUserName("me");
        game.LoadWorld(R"({"user": {"squad": {"donate_limit": 30, "lvl_code": 5}, "stats": {"next_day": 4}}})");
        game.sync.Queue.UpdateServerTime(1'000'000);
        Store("me", "{}");
        Store("ann", R"({"dnts": {"l": 10, "ll": 10}, "w": {"t": 1001, "n": "bob", "i": "r1"}})");
    }
    ~OnlineStateManagerTest() override {
        // The records stay in the shared instance; patches left on them would add to the numbers
        // of the next test.
        states.ClearPatch();
        StaticDependenciesHolder::UserInfo.Clear();
    }

    void Store(std::string_view name, std::string_view json) {
        // Forced, since version 1 would be refused where an earlier test has left the same name
        // with version 1 or more.
        states.UpdateOnlineState(name, Json::Read(json).AsDictionary(), 1, true);
    }
    int32_t Read(std::string_view p1, std::string_view p2) { return states.ReadOnlineState("ann", p1, p2, 0); }
    std::string Give(int32_t room) {
        return states.ReserveDonateUnit("me", "ann", "", 101, room, "dnts", "dntu", "dntus");
    }

    TestGame game{configs};
    TestUser user{game};
    OnlineStateManager& states = OnlineStateManager::Instance();
};

TEST_F(OnlineStateManagerTest, AnOlderStateNeverReplacesANewerOne) {
    const auto update = [&](int32_t count, int32_t version, bool force) {
        states.UpdateOnlineState(
            "versions", Json::Read("{\"c\": {\"1\": " + std::to_string(count) + "}}").AsDictionary(), version, force);
        return states.ReadOnlineState("versions", "c", "1", -1);
    };
    EXPECT_EQ(update(1, 0, true), 1);
    EXPECT_EQ(update(2, 0, false), 1);
    EXPECT_EQ(update(3, 5, false), 3);
    EXPECT_EQ(update(4, 4, false), 3);
    EXPECT_EQ(update(5, 4, true), 5);
    // Such a version would keep out later plain states with lower ones; Forget drops the record,
    // so version 5 is a first one again.
    EXPECT_EQ(update(6, 2'000'000'000, false), 6);
    states.Forget();
    EXPECT_EQ(update(7, 5, false), 7);
    EXPECT_EQ(update(5, 4, false), 7);
    states.UpdateOnlineState("", New<Dictionary>(), 9, true);
    states.UpdateOnlineState("versions", nullptr, 9, true);
    EXPECT_EQ(states.ReadOnlineState("versions", "c", "1", -1), 7);
    EXPECT_EQ(states.ReadOnlineState("nobody", "c", "1", -1), -1);
}

TEST_F(OnlineStateManagerTest, PatchesCountUntilTheirTokenIsDropped) {
    Store("ann", R"({"a": {"text": "12", "half": 1.5, "n": 3}})");
    EXPECT_EQ(Read("a", "text"), 12);
    EXPECT_EQ(Read("a", "half"), 0);

    const std::string first = states.PatchOnlineState("ann", "a", "n", 5, "");
    EXPECT_EQ(first.size(), 8u);
    // The first token holds 5 - 3 = 2, and now 6 + 2 - 5 = 3. The second adds 7 - 6 = 1, so
    // dropping it leaves 3 + 3 = 6, and dropping the first as well leaves the 3 received.
    states.PatchOnlineState("ann", "a", "n", 6, first);
    states.PatchOnlineState("ann", "a", "n", 7, OnlineStateManager::ToSecondary(first));
    EXPECT_EQ(Read("a", "n"), 7);
    states.ResetPatch("ann", OnlineStateManager::ToSecondary(first));
    EXPECT_EQ(Read("a", "n"), 6);
    states.ResetPatch("ann", first);
    EXPECT_EQ(Read("a", "n"), 3);

    states.PatchOnlineState("ann", "a", "n", 9, "lost");
    // Takes effect with the next accepted state, so 9 still reads here. Had the patch of 6 stayed,
    // the 4 would read as 10.
    states.SetResetPatches();
    EXPECT_EQ(Read("a", "n"), 9);
    Store("ann", R"({"a": {"n": 4}})");
    EXPECT_EQ(Read("a", "n"), 4);
}

TEST_F(OnlineStateManagerTest, ChangesAreToldOnce) {
    // Tells what the fixture has marked, so that the handlers below hear of nothing else.
    states.NotifyIfDirty();
    std::string told;
    Event<const std::string&>::Handler handler([&](const std::string& name) {
        told += name + ' ';
        // Marks a new name in the middle of the round; it is told in the same one, before "end".
        if (name == "ann") states.PatchOnlineState("me", "a", "b", 1, "");
    });
    states.OnlineChanged.Add(handler);
    Event<>::Handler end([&] { told += "end"; });
    states.NotifyOnlineChecked.Add(end);
    states.SetDirty("ann");
    states.SetDirty("ann");
    states.NotifyIfDirty();
    states.NotifyIfDirty();
    EXPECT_EQ(told, "ann me end");
    // The handlers refer to locals of this test, and the events live on after it.
    states.OnlineChanged.Clear();
    states.NotifyOnlineChecked.Clear();
}

TEST_F(OnlineStateManagerTest, BattlesCanBeWatchedUntilTheyEnd) {
    EXPECT_EQ(states.GetLiveBattleSectionForUid("", "ann"), "w");
    const auto battle = states.GetInstantReplaySubscribeData("ann", "", "w");
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->Attacker + battle->Defender + battle->Ident, "annbobr1");
    EXPECT_FALSE(states.IsLiveReplayAvailableForDefender("ann", ""));
    // Second 1001 is the end in "t", and the end itself is no longer live.
    game.sync.Queue.UpdateServerTime(1'001'000);
    EXPECT_FALSE(states.IsAnyLiveReplayAvailable("ann", ""));
    EXPECT_FALSE(states.GetInstantReplaySubscribeData("ann", "", "w"));
}

TEST_F(OnlineStateManagerTest, GivingUnitsTakesRoomAtOnce) {
    EXPECT_EQ(Give(11), "");
    EXPECT_EQ(Read("dnts", "ll"), 10);

    const std::string token = Give(4);
    EXPECT_EQ(Read("dnts", "ll"), 6);
    // The reservation holds until second 1060, 60 after the clock.
    EXPECT_EQ(Read("dnts", "pt"), 1060);
    // They are as good as this squad sends them, and leave his army as they are.
    EXPECT_EQ(Read("dntu", "102"), 1);
    EXPECT_EQ(Read("my_donated_units", "101"), 1);
    const auto ann = states.GetOnline("ann");
    EXPECT_EQ(ann->GetLimitLeft(false), 6);
    EXPECT_EQ(ann->GetUserUnitsToDonateLeft("me", false), 1);
    EXPECT_EQ(states.GetUnitsOfTypeCount("ann", false, 100, -1), 1);

    // It was never confirmed, so it is free again.
    game.sync.Queue.UpdateServerTime(1'070'000);
    // Second 1070 is past 1060, so the 4 come back, and the next gift counts down from 10 again,
    // to 6 and not to 2.
    EXPECT_EQ(ann->GetLimitLeft(false), 10);
    EXPECT_NE(Give(4), "");
    EXPECT_EQ(Read("dnts", "ll"), 6);
    // Each member may give two.
    EXPECT_EQ(Give(1), "");
    // The refusal came from the limit of 2 for each member, not from the room of 6, so neither
    // number moves.
    EXPECT_EQ(Read("dnts", "ll"), 6);
    EXPECT_EQ(Read("dntu", "102"), 2);
}

TEST_F(OnlineStateManagerTest, OurRequestAndItsUnits) {
    Store("me", R"({"dnts": {"l": 0, "ll": 0}, "dntu": {"101": 3}, "dntus": {"ann": 2}})");
    const auto cmd = New<Dictionary>(),
               params = Ref<Dictionary>(
                   Json::Read(R"({"unit_code_to_remove": 101, "unit_count_to_remove": 4})").AsDictionary());
    states.UpdateDonateRequest(*params, *cmd, "dnts", "dntus");
    const auto me = states.GetOnline("me");
    EXPECT_EQ(me->GetTotalLimit(false), 30);
    // The 3 units of 101 in "dntu" take 2 places each: 30 - 6 = 24.
    EXPECT_EQ(me->GetLimitLeft(false), 24);
    EXPECT_EQ(me->GetUserUnitsToDonated("ann", false), 0);
    EXPECT_EQ((*cmd)["online_token"].ToText().size(), 8u);

    // An error comes back as a dictionary: 4 of 3 can't be removed, and the 3 stay.
    EXPECT_TRUE(states.RemoveUnitsFromSquadHelper(*params, *cmd, "", "dntu", ""));
    EXPECT_EQ(me->ReadOnlineState("dntu", "101", 0), 3);
    params->Set("unit_count_to_remove", 3);
    EXPECT_FALSE(states.RemoveUnitsFromSquadHelper(*params, *cmd, "", "dntu", ""));
    EXPECT_EQ(me->ReadOnlineState("dntu", "101", 0), 0);
}

TEST_F(OnlineStateManagerTest, SquadTasksFromAcceptingToTheirPoints) {
    using Tasks = SquadTasksHelper;
    game.model.SquadEvents = New<ServerResponseEvents>();
    const auto event = game.model.SquadEvents->squad_event = New<ServerResponseEventsSquadEvent>();
    event->end = 5000;
    Store("me", R"({"ev": {"at": 5000, "s_id": 3, "c": 10, "tc": 2, "d": 3}, "ev_ts": {"9": 1}, "stat": {"wins": 5}})");
    Store("ann", R"({"ev": {"at": 900, "c": 10}})");
    // The points belong to the last event.
    EXPECT_EQ(Tasks::GetPoints("ann"), 0);
    // "at" is matched with the end of the event: 5000 fits and his 10 points count, while ann's
    // 900 made hers old ones.
    EXPECT_EQ(Tasks::GetPoints("me"), 10);
    EXPECT_EQ(Tasks::TasksAvailableToday("me"), 3);

    const Ref<Dictionary> cmd = Json::Read(R"({"task_id": 7, "at": 1000})").AsDictionary();
    EXPECT_FALSE(Tasks::AcceptSquadTask(*cmd, *cmd));
    EXPECT_EQ(Tasks::GetActiveTask("me"), 7);
    // Accepted at 1000 with 3600 seconds to go. Progress counts from the 5 wins he has now, so it
    // begins at 0.
    EXPECT_EQ(Tasks::GetActiveTaskAt("me"), 4600);
    EXPECT_EQ(Tasks::GetActiveTaskProgress("me"), 0);
    EXPECT_FALSE(Tasks::CompleteSquadTask(*cmd, *cmd));
    EXPECT_EQ(Tasks::GetPoints("me"), 50);
    EXPECT_TRUE(Tasks::TaskWasCompleted("me", 7));
    EXPECT_EQ(Tasks::TasksAvailableToday("me"), 2);
    // There is none to decline.
    EXPECT_TRUE(Tasks::DeclineSquadTask(*cmd, *cmd));

    // A task that outlives the event counts once it is reached.
    event->state = EServerResponseEventsSquadEventState::sustaining;
    // Task 8 has 6000, after the event's 5000, and needs 9 wins. Storing a state keeps the patches
    // of the steps above, hence ClearPatch.
    Store("me", R"({"ev": {"at": 5000, "a_id": 8, "a_at": 6000}, "ev_ts": {"9": 1}, "stat": {"wins": 8}})");
    states.ClearPatch();
    EXPECT_EQ(Tasks::GetPoints("me"), 0);
    states.PatchOnlineState("me", "stat", "wins", 9, "");
    EXPECT_EQ(Tasks::GetPoints("me"), 90);
    // 9 stands in "ev_ts"; 8 joins it because its target is reached, without CompleteSquadTask.
    EXPECT_EQ(Tasks::GetCompletedTasks("me"), (std::vector{9, 8}));
}

TEST_F(OnlineStateManagerTest, SquadTasksAreOfferedInGroups) {
    SquadTasksHelper::Groups groups;
    SquadTasksHelper::FillTasks(groups, "me");
    // Tasks with the same p1 and p2 share a group: wins has easy and hard but no normal, loot has
    // just normal.
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(groups[0].Easy->Code, 7);
    EXPECT_FALSE(groups[0].Normal);
    EXPECT_EQ(groups[0].Hard->Code, 8);
    EXPECT_EQ(groups[1].Normal->Code, 9);

    const auto order = [](int32_t seed) {
        SquadTasksHelper::Groups many(6);
        for (size_t i = 0; i < many.size(); ++i) many[i].P1 = std::to_string(i);
        SquadTasksHelper::SortEventTasks(seed, many);
        std::string names;
        for (const auto& group : many) names += group.P1;
        return names;
    };
    EXPECT_EQ(order(1), order(1));
    EXPECT_NE(order(1), order(2));
}

} // namespace
} // namespace orvanta
