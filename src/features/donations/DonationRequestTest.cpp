/*
 * Runs fragment and event donations in a small test game where "me" gives to "ann". The fixture
 * loads the config, the world and both online records. The tests then reserve gifts, run the rules
 * that collect or count them, and compare the returned codes with the counts left in the records.
 * A rule returns an error object when it refuses, so EXPECT_FALSE on its result means that it
 * accepted.
 */
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "model/rules/TestGame.h"
#include "model/world/CostValueType.h"
#include "platform/account/TestUser.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Code = DonateData::ReserverResultCode;
using Fragments = FragmentsDonateHelper;
using Events = SpecialEventsHelper;

class DonationRequestTest : public testing::Test {
protected:
    DonationRequestTest() {
        StaticDependenciesHolder::UserInfo = user;
        user.SetUserName("me");
        // The time is in milliseconds: this is server second 1000, so a reservation made now runs
        // until 1060.
        game.sync.Queue.UpdateServerTime(1'000'000);
        Event(Now::available);
        // Has given 1 of 3 today, with fragments and event resources waiting to be collected.
        Store("me", R"({"ddl": {"c": 1, "l": 3}, "cdntu": {"701": 3, "702": 1}, "sedntu": {"4": 5}})");
        Store("ann",
              R"({"cdnts": {"l": 5, "ll": 5, "ul": 2, "cc": 701}, "sednts": {"l": 5, "ll": 5, "ul": 9, "evc": 4}})");
    }
    // The state manager and UserInfo are static, so what is left in them would carry over into the
    // next test.
    ~DonationRequestTest() override {
        states.ClearPatch();
        StaticDependenciesHolder::UserInfo.Clear();
    }

    // The same numbers that get_event_state yields for these phases in StatesOfAnEvent.
    enum class Now { started = 1, available = 2 };
    // Object 9 stands at item 801, whose upgrade 802 costs 30 ornaments; the player owns 6.
    void Event(Now state, int32_t code = 4) {
        game.LoadWorld(R"({"cards": {"7": {"1": 2}}, "special_event": {"data": {"object_id": 9, "code": )" +
                       std::to_string(code) + R"(, "state": )" + std::to_string(static_cast<int>(state)) +
                       R"(}}, "map": {"9": {"code": 801}}, "user": {"resources": {"ornament": 6}}})");
    }
    void Store(std::string_view name, std::string_view json) {
        states.UpdateOnlineState(name, Json::Read(json).AsDictionary(), 1, true);
    }
    // Also holds ReserveDonateUnit to its contract: the token is empty, and the reason ends in
    // "NOT OK!", exactly when the code is not ok.
    Code GiveFragment() {
        DonateData::DonateReserveResult result;
        const std::string token =
            Fragments::ReserveDonateUnit("me", "ann", "cdnts", "cdntus", "my_donated_cards", result);
        EXPECT_EQ(token.empty(), result.Code != Code::ok) << result.LogReason;
        EXPECT_EQ(result.LogReason.ends_with(" NOT OK!"), result.Code != Code::ok) << result.LogReason;
        return result.Code;
    }
    Code GiveResource() {
        DonateData::DonateReserveResult result;
        Events::ReserveDonateSpecialEventResource("me", "ann", "sednts", "sedntus", "my_donated_se_resources", result);
        return result.Code;
    }

    TestGame game{R"({
        "fragments": {"701": {"card_class_id": 7, "fragment_num": 1}, "702": {"card_class_id": 7, "fragment_num": 2}},
        "special_events": {
            "3": {"code": 3, "StartDate": 10, "EndDate": 20},
            "4": {"code": 4, "StartDate": 100, "AvailableToUserStart": 200, "AvailableToUserEnd": 300, "EndDate": 400,
                  "Resource": "ornament", "FirstItemCode": 800}},
        "items": {"800": {"level": 0, "UpgradeTo": 801}, "801": {"level": 1, "UpgradeTo": 802},
                  "802": {"level": 2, "BuildCost": 30, "BuildResource": "ornament", "UpgradeTo": 801}}})"};
    // Has to be declared after the game it is built from, since members are initialised in the
    // order of declaration.
    TestUser user{game};
    OnlineStateManager& states = OnlineStateManager::Instance();
};

TEST_F(DonationRequestTest, FragmentsAreGivenWithinAllLimits) {
    const auto ann = states.GetOnline("ann");
    EXPECT_EQ(GiveFragment(), Code::ok);
    EXPECT_EQ(GiveFragment(), Code::ok);
    EXPECT_EQ(Fragments::GetLimitLeft(*ann), 3);
    // The room is taken first, from 3 to 2, and then the limit of 2 per donor refuses. The reset
    // brings it back to 3.
    EXPECT_EQ(GiveFragment(), Code::no_user_limit_left);
    EXPECT_EQ(Fragments::GetLimitLeft(*ann), 3);
    EXPECT_EQ(Fragments::GetUserUnitsToDonated("me", *ann), 2);
    EXPECT_EQ(ann->ReadOnlineState("my_donated_cards", "701", 0), 2);

    // Forgets the two gifts as well; otherwise the donor's limit would refuse before the daily one
    // is reached.
    states.ClearPatch();
    Store("me", R"({"ddl": {"c": 3, "l": 3}})");
    EXPECT_EQ(GiveFragment(), Code::no_daily_limit_left);
    Store("ann", R"({"cdnts": {"l": 5, "ll": 0, "ul": 2, "cc": 701}})");
    // The day is still used up at 3 of 3, but the request's own limit is checked earlier and
    // decides the code.
    EXPECT_EQ(GiveFragment(), Code::no_limit_left);
    EXPECT_EQ(Fragments::GetLimitLeft(*ann), 0);
}

TEST_F(DonationRequestTest, ReceivedFragmentsGoIntoTheWorldOrNoneCount) {
    const auto me = states.GetOnline("me");
    const auto collect = [&](std::string_view units) {
        const Ref<Dictionary> cmd = Json::Read(units).AsDictionary();
        return Fragments::TransferCardsFromOnlineToWorld(*cmd, *cmd, "cdntu");
    };
    // Just 1 of 702 has arrived and 2 are asked for, so the command is refused and 701 is back at
    // 3.
    EXPECT_TRUE(collect(R"({"units": {"701": 3, "702": 2}})"));
    EXPECT_EQ(me->ReadOnlineState("cdntu", "701", 0), 3);
    game.model.Rollback(); // as after every refused command
    EXPECT_FALSE(collect(R"({"units": {"701": 3, "702": 1}})"));
    // The world had 2 of the first fragment and gains 3; of the second it had none and gains 1.
    EXPECT_EQ(game.model.Get("cards", "7", "1"), 5);
    EXPECT_EQ(game.model.Get("cards", "7", "2"), 1);
    EXPECT_EQ(Fragments::GetUnits(*me).Count(), 0);
}

TEST_F(DonationRequestTest, ADayHasItsLimit) {
    // The day starts at 1 of 3, so the counts 2 and 3 pass and 4 is refused. Removing the token
    // makes the next call start its own, and the refusal then takes back no earlier gift.
    const auto cmd = New<Dictionary>();
    EXPECT_FALSE(Fragments::UpdateDailyDonateLimit(*cmd, *cmd));
    cmd->Remove("daily_donate_token");
    EXPECT_FALSE(Fragments::UpdateDailyDonateLimit(*cmd, *cmd));
    cmd->Remove("daily_donate_token");
    EXPECT_TRUE(Fragments::UpdateDailyDonateLimit(*cmd, *cmd));
    EXPECT_EQ(Fragments::GetDailyDonationDonatedToday(*states.GetOnline("me")), 3);
}

TEST_F(DonationRequestTest, ResourcesOfAnEventOnlyWhileItIsOpen) {
    EXPECT_EQ(GiveResource(), Code::ok);
    Event(Now::started);
    EXPECT_EQ(GiveResource(), Code::special_event_not_available);
    Event(Now::available, 3);
    EXPECT_EQ(GiveResource(), Code::special_events_codes_mismatch);
    // One of 5 was taken by the first gift; the two refused ones left no trace.
    EXPECT_EQ(Events::GetLimitLeft(*states.GetOnline("ann")), 4);

    // 5 have been received, so collecting 6 is refused and collecting 5 is accepted.
    const Ref<Dictionary> cmd = Json::Read(R"({"_special_event_code": "4", "res_count": 6})").AsDictionary();
    EXPECT_TRUE(Events::TransferSpecialEventResourcesFromOnline(*cmd, *cmd, "sedntu"));
    cmd->Set("res_count", 5);
    EXPECT_FALSE(Events::TransferSpecialEventResourcesFromOnline(*cmd, *cmd, "sedntu"));
    // The default of -1 tells a stored 0 from a missing entry.
    EXPECT_EQ(states.ReadOnlineState("me", "sedntu", "4", -1), 0);
}

TEST_F(DonationRequestTest, StatesOfAnEvent) {
    const Dictionary* all = game.queries.GetConfigSpecialEvents();
    // A phase includes its first second and excludes its last: 200 is already available, 300 no
    // longer is. The table hides the fixture's member of the same name.
    const std::pair<int32_t, int32_t> states[] = {{99, 0},  {100, 1}, {199, 1}, {200, 2},
                                                  {299, 2}, {300, 3}, {399, 3}, {400, 0}};
    for (const auto& [now, state] : states)
        EXPECT_EQ(static_cast<int32_t>(Events::get_event_state(*game.queries.GetConfigSpecialEventByCode(4), now)),
                  state)
            << now;
    EXPECT_EQ((*Events::get_active_special_event(all, 15)->eventConfig)["code"].ToInt(), 3);
    EXPECT_FALSE(Events::get_active_special_event(all, 50));

    // Second 250 lies in the available phase of event 4, which ends at 300.
    game.sync.Queue.UpdateServerTime(250'000);
    EXPECT_EQ(Events::GetActiveSpecialEventStateAt(), 300);
    EXPECT_EQ(Events::GetSpecialEventResourcesCount(), 6);
    EXPECT_EQ(Events::GetCurrentSpecialEventObjectNextBuildCost(), 30);
    EXPECT_EQ(Events::GetCurrentSpecialEventObjectNextBuildCostValueType()->Type, ResourceType::ornament);
    // There are two, though the levels go round.
    EXPECT_EQ(Events::GetSpecialEventObjectConfigsItems().size(), 2u);
}

} // namespace
} // namespace orvanta
