/*
 * Checks building rules by writing plain values into a test model and asking buildings, asteroids
 * and harvester timings about them. A building is fetched by its code, and its counters are then
 * set under its own object id, so the expected results can be worked out by hand. Time is moved
 * with SetTime instead of being waited for.
 */
#include "app/signals/FactorySignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/asteroids/GlobalMapHarvesterMovement.h"
#include "battle/asteroids/HarvesterJobs.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/objects/TestMapObjects.h"
#include "model/world/ReinforceData.h"

namespace orvanta {
namespace {

// The fixture is itself the subscriber, so `fills` keeps the states in the order in which they
// were fired.
class Buildings : public TestMapObjects {
public:
    void OnFill(const Factory_FillStateChangeSignal& signal) { fills.push_back(signal.fillState); }
    std::vector<FactoryFillStateType> fills;
};

TEST_F(Buildings, AFactorysLightFollowsItsCountsOnceItHasASlot) {
    game.signals.Declare<Factory_FillStateChangeSignal>();
    game.signals.Subscribe(this, &Buildings::OnFill);
    const auto factory = First<FactoryBuilderMapObject>(50100);
    const IntKey id(factory->ObjectId());
    const auto show = [&](int32_t total, int32_t line) {
        game.model.Set("map", id, "limit", 10);
        game.model.Set("map", id, "line", line);
        game.model.Set("factory_units", id, "total", total);
        factory->UpdateFillState();
    };
    // There is no slot yet, so this call fires nothing: five calls, but four states in the list
    // below.
    show(0, 0);
    factory->SetFactoryIndex(0);
    // 4 made and 5 in the line are 9 of 10, so one more fits and the light is still red.
    show(4, 5);
    EXPECT_TRUE(factory->CanProduce());
    // 4 + 6 reaches the limit, so the light is yellow and no further order fits.
    show(4, 6);
    EXPECT_FALSE(factory->CanProduce());
    // The total alone is compared first: 10 of 10 gives green, although total and line together
    // are 12.
    show(10, 2);
    game.state.AppState = AppState::Battle;
    show(10, 2);
    using enum FactoryFillStateType;
    EXPECT_EQ(fills, (std::vector{Empty_Red, Ordered_Yellow, Full_Green, Default_Gray}));
}

TEST_F(Buildings, ReinforcingCostsWhatTheLostUnitsCost) {
    const auto factory = First<FactoryBuilderMapObject>(50100);
    game.model.Set("reinforce", IntKey(factory->ObjectId()), "100", 3);
    // This key is no class number, so it must not count as a second kind of unit.
    game.model.Set("reinforce", IntKey(factory->ObjectId()), "total", 3);
    const Dictionary& marine = *game.queries.GetConfigUnitByCode(game.model.Get("user", "upgrades", "100"));
    const ReinforceData data = factory->GetReinforceCostAndTime();
    EXPECT_EQ(data.ReinforceUnits.Count(), 1);
    EXPECT_EQ(data.Time, 3 * marine["BuildTime"].ToInt());
    ASSERT_EQ(data.ReinforceCost.Count(), 1);
    for (const auto& [resource, cost] : data.ReinforceCost) EXPECT_EQ(cost->Value, 3 * marine["Cost"].ToInt());
}

TEST_F(Buildings, AGroupTurnsWithItsSlot) {
    // The offset is turned before it is added: (1.5, -6.55) in x and z becomes about (4.986,
    // -4.505).
    const Vector3 lab = FactoryBuilderMapObject::GetChildWorldPosition({27.3f, 0, -57.18f}, -35, {1.5f, 0, -6.55f});
    EXPECT_NEAR(lab.x, 32.286f, 0.01f);
    EXPECT_NEAR(lab.z, -61.685f, 0.01f);
}

TEST_F(Buildings, EveryFurtherLarvaTakesAWholeRecharge) {
    Begin("veteran");
    const auto incubator = First<IncubatorMapObject>(95100);
    game.model.Set("map", IntKey(incubator->ObjectId()), "recharges", 3);
    incubator->SetAt(firstSecond + 40);
    EXPECT_EQ(incubator->GetTotalRechargeTime(), 0);
    incubator->SetObjState(New<WorkingProcessState>(*incubator));
    // One of the 3 recharges is in progress with 40 seconds left; the other two count in full.
    EXPECT_EQ(incubator->GetTotalRechargeTime(), 40 + 2 * incubator->ItemInt("recharge_time"));
    SetTime(firstSecond + 40);
    EXPECT_EQ(incubator->GetTotalRechargeTime(), 0);
}

TEST_F(Buildings, AnAsteroidIsOpenInsideItsWindowAndFromItsLevel) {
    const Ref<Dictionary> item =
        Json::Read(R"({"available_start": 2000, "available_end": 3000, "CommandCenterLevel": 5})").AsDictionary();
    const auto isOpen = [&](int32_t second, int32_t level) {
        SetTime(second);
        return Asteroid::CheckIsAvailableByAvailabilityPeriodAnCcLevel(item.get(),
                                                                       /*resultIfNoAvailabilityPeriod=*/true, level);
    };
    // The first second belongs to the window, the last does not, and level 5 itself is enough.
    EXPECT_FALSE(isOpen(1999, 5));
    EXPECT_FALSE(isOpen(2000, 4));
    EXPECT_TRUE(isOpen(2000, 5));
    EXPECT_FALSE(isOpen(3000, 5));
}

TEST_F(Buildings, BothFlightsOfAHarvesterFillTheRun) {
    constexpr int64_t start = 1800000000000;
    const GlobalMapHarvesterMovement::HervestTime hour(start, 10, 3600000), hurried(start, 10, 30000);
    // 20000 ms of flight and 3549000 of mining leave 31000 ms of the hour for the rest of the run.
    EXPECT_EQ(hour.WayToTarget.Duration, 20000);
    EXPECT_EQ(hour.Mining.Duration, 3549000);
    EXPECT_EQ(hour.Unloading.End(), start + 3600000);
    EXPECT_EQ(hurried.WayToBase.Duration, 9450);
    EXPECT_EQ(hurried.Unloading.End(), start + 30000);
    const LocalMapHarvestJob::Timing local(start, 30000);
    EXPECT_EQ(local.WayToBase.End() + local.LANDING_TIME, start + 30000);

    // A quarter of the 20000 ms flight is left, so it ends 5000 ms from now.
    const TimePeriod back = GlobalMapHarvesterJob::GetBackWayPeriod(0.25f, 20000);
    EXPECT_EQ(back.End() - TimePeriod::Now(), 5000);
    EXPECT_FALSE(TimePeriod(0).IsActive());
}

} // namespace
} // namespace orvanta
