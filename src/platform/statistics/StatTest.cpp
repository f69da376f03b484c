/*
 * Checks the form in which a Stat is written for the server, and how AnalyticsEvents packs typed
 * parameters into the numbered fields of an event and reads them back.
 */
#include "platform/statistics/Stat.h"

#include "engine/base/text/Json.h"
#include "net/messages/StatisticsMessages.h"
#include "platform/AnalyticsEvents.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(StatTest, FlagsAndTheFormThatTheServerReads) {
    Stat stat("user", "", {}, "login", 1);
    // A stat built without flags gets HalvexSync, which is written as "c" below. A null subtype is
    // written as null, while an empty type stays "".
    EXPECT_EQ(stat.Flags, Stat::FlagList{StatFlag::HalvexSync});
    stat.Timestamp = 5;
    EXPECT_EQ(Json::Write(stat.ToJson()),
              R"({"section":"user","type":"","subtype":null,"name":"login","value":1,"data":null,"flags":["c"],)"
              R"("ts":5,"parameters":null})");

    const auto flagged = [](Stat::FlagList flags) { return Stat("a", "b", "c", "d", 1, "e", std::move(flags)); };
    const Stat both = flagged({Stat::FlagNamed("af"), Stat::FlagNamed("fb")});
    EXPECT_EQ(Json::Write((*both.ToJson().AsDictionary())["flags"]), R"(["af","fb"])");
    // The flags are given here in the opposite order, so EqualEvent must not depend on it; a
    // missing flag does make a difference.
    EXPECT_TRUE(both.EqualEvent(flagged({StatFlag::Facebook, StatFlag::Appsflyer})));
    EXPECT_FALSE(both.EqualEvent(flagged({StatFlag::Facebook})));
    EXPECT_THROW(Stat::FlagNamed("IM"), ConversionError);
}

TEST(AnalyticsEventsTest, ParametersTravelInTheirPlaces) {
    IAnalyticsEvent event;
    AnalyticsEvents::BuildPromoOffers(event, 1, 2, 3, "type", "", "code");
    EXPECT_EQ(event.EventId, 309728502u);
    EXPECT_EQ(event.I3, std::nullopt);
    EXPECT_EQ(AnalyticsEvents::EventPromoOffers(event).InventoryCode, 3);

    using Reason = AnalyticsEventFirstBattlesStatsDeployFailedReason;
    using Moment = AnalyticsEventFirstBattlesStatsBattleEventType;
    AnalyticsEvents::BuildFirstBattlesStats(event, Moment::BattleEnded, 1, 2, 3, 4, Reason::None, 5, 6, 7, 8, "pvp",
                                            {});
    // Reason::None is stored as -1 and not as null, so a field that was never filled can be told
    // from "no reason".
    EXPECT_EQ(event.I6, -1);
    const auto problem = [&] {
        try {
            EXPECT_EQ(AnalyticsEvents::EventFirstBattlesStats(event).DeployFailedReason, Reason::None);
        } catch (const InvalidOperationError& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    EXPECT_EQ(problem(), "Field S2 is null, but expected a value for DeployType)");
    event.I6.reset();
    // S2 is still null here, yet I6 is the one reported: it is read first, and the first missing
    // field ends the reading.
    EXPECT_EQ(problem(), "Field ev.I6 is null, but expected a value for DeployFailedReason");
    event.I6 = -1;
    event.S2 = "auto";
    EXPECT_EQ(problem(), "");
}

} // namespace
} // namespace orvanta
