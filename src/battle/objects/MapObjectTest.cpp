/*
 * Checks map objects against the practice game's rules, scripts and clock: their footprint
 * arithmetic, the queue of external actions, configured and buffed values, repair plates and
 * building progress. Objects come from Make and First of the fixture, which copy the state out of
 * the world at the moment of the call. So a test first calls Begin and edits the world, then makes
 * its objects, and makes them again after an action has changed the world. Times are seconds
 * counted from firstSecond.
 */
#include "battle/ai/AIAction.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/BuilderMapObject.h"
#include "battle/objects/TestMapObjects.h"
#include "render/managers/PlateRenderMgr.h"
#include "sync/commands/BuildingActions.h"

namespace orvanta {
namespace {

using MapObjects = TestMapObjects;

// For widths 1 to 5 the mean of the listed cells must be the middle that GetFixedPosition gives,
// for even widths too, where it lies between cells. The last cell listed has to be in the column
// of the highest x, since the cell at x + 1 is taken as the first one outside. That neighbour
// counts as inside only when strict is false.
TEST_F(MapObjects, AFootprintsCellsRectangleAndMiddleAgree) {
    const Int2 position(3, -7);
    for (int32_t width = 1; width <= 5; ++width) {
        const std::vector<Int2> cells = MapObject::GetObjectCoords(width, 2, position);
        ASSERT_EQ(std::ssize(cells), width * 2);
        Vector3 sum;
        for (const Int2 cell : cells) {
            EXPECT_TRUE(MapObject::CoordIsInsideObject(position, cell, width, 2, /*strict=*/true));
            sum += cell.ToVector3_XZ();
        }
        EXPECT_EQ(sum / static_cast<float>(cells.size()), MapObject::GetFixedPosition(position, width, 2));
        const Int2 beside = cells.back() + Int2(1, 0);
        EXPECT_FALSE(MapObject::CoordIsInsideObject(position, beside, width, 2, /*strict=*/true));
        EXPECT_TRUE(MapObject::CoordIsInsideObject(position, beside, width, 2, /*strict=*/false));
    }
}

// At 300 the actions of 100, 200 and 300 are due, yet only 100 comes out. The second call returns
// none, and 200 and 300 do not come back later: at 900 the queue yields 900 and is then empty.
TEST_F(MapObjects, OfTheExternalActionsThatAreDueOnlyTheEarliestRuns) {
    const auto object = First<BuilderMapObject>(40100);
    for (const int64_t at : {200, 900, 100, 300})
        object->EnqueueExternalAIAction(New<AIAction>(at, Vector3(), nullptr, 0));
    object->LastActionAt = 300;
    EXPECT_EQ(object->DequeueExternalAIAction()->At, 100);
    EXPECT_FALSE(object->DequeueExternalAIAction());
    object->LastActionAt = 900;
    EXPECT_EQ(object->DequeueExternalAIAction()->At, 900);
    EXPECT_FALSE(object->HasQueuedExternalActions());
}

// Codes of the world without a configuration item are skipped. HPMax may exceed the item's
// Hitpoints, because bonuses can add to them, and a key that is not configured must yield the
// caller's default.
TEST_F(MapObjects, TheScriptsGiveEveryBuildingTheValuesOfItsItem) {
    Begin("veteran");
    for (const std::string& id : game.model.GetKeys("map")) {
        const int32_t code = game.model.Get("map", id, "code");
        if (!game.queries.GetConfigItemByCode(code)) continue;
        const auto object = Make<BuilderMapObject>(code, std::stoi(id));
        EXPECT_EQ(object->GetRawValue("Hitpoints"), object->ItemInt("Hitpoints")) << code;
        EXPECT_GE(object->HPMax(), object->ItemInt("Hitpoints")) << code;
        EXPECT_EQ(object->GetBuffedProperty("no such key", -5), -5) << code;
    }
}

// Cell 1 is given 900 hp and cell 3 nothing, so two zergs of the same code must differ by exactly
// 900 Hitpoints.
TEST_F(MapObjects, EachZergFightsWithWhatItsOwnCellHasEaten) {
    Begin("brood");
    game.model.Set("ruzoz_cells", "1", "hp", 900);
    std::map<int32_t, int32_t> hitpoints;
    for (const int32_t cell : {1, 3}) {
        const auto zerg = Make<BuilderMapObject>(3401, 0);
        // Make leaves the section at items, so section and cell are set first and the values
        // cached after that, with a reset.
        zerg->ConfigSection = ConfigSections::units;
        zerg->ZergCellId = cell;
        zerg->CacheConfigs(firstSecond, /*reset=*/true);
        hitpoints[cell] = zerg->GetBuffedProperty("Hitpoints");
    }
    EXPECT_EQ(hitpoints[1], hitpoints[3] + 900);

    // A request without any object must lead to the same value, so the cell has to count through
    // the request's own fields.
    ZergValueRequest fed;
    fed.ConfigSection = ConfigSections::units;
    fed.Code = 3401;
    fed.ZergCellId = 1;
    EXPECT_EQ(values.GetIntValue("Hitpoints", fed, 0), hitpoints[1]);
}

TEST_F(MapObjects, WhatADroneBayLeavesKeepsNoPlate) {
    // Deriving gives access to the protected dictionary; the member pointer still applies to the
    // one shared instance, which is not a Plates.
    struct Plates : SelectRepairPlateRenderMgr {
        static int32_t Count() { return (instance().*&Plates::m_registeredForBacklayerObjectDict).Count(); }
    };
    const auto center = First<BuilderMapObject>(40100);
    const int32_t before = Plates::Count();
    center->SetUnderDroneBayBuff(true);
    EXPECT_EQ(Plates::Count(), before + 1);
    // The object is registered with a second manager, which then forgets everything. The plate of
    // the drone bay must survive that and go away only with its own buff, bringing the count from
    // before + 1 back to before.
    IncreaseDamagePlateRenderMgr::instance().RegisterMapObject(*center);
    IncreaseDamagePlateRenderMgr::instance().ClearAll(); // A hero's aura was computed anew.
    center->SetUnderDroneBayBuff(false);
    EXPECT_EQ(Plates::Count(), before);
}

TEST_F(MapObjects, ProgressEndsWhenTheRulesEndTheUpgrade) {
    Begin("outpost");
    // Ample resources keep the upgrade from being refused for its cost.
    for (const char* resource : {"minerals", "uranium"}) game.model.Set("user", "resources", resource, 1000000);
    const auto before = First<BuilderMapObject>(40100);
    const auto upgrade = New<UpgradeAction>(before->Code(), before->State(), before->ObjectId());
    ASSERT_FALSE(upgrade->ExecuteImmediate()) << upgrade->Result;

    // The object is made again because the first one still holds the state from before the
    // upgrade.
    const auto center = First<BuilderMapObject>(40100);
    const int32_t end = center->WorldValue("at"), duration = end - firstSecond;
    // From 4 seconds on, a quarter in whole seconds is at least 1. With a duration of 10 the clock
    // moves on by 2, so 8 seconds are left and 0.2 is done.
    ASSERT_GT(duration, 3);
    center->SetObjState(center->GetObjStateBasedOnState(/*realState=*/true));
    ASSERT_TRUE(center->ObjStateIs<BuildingProcessState>());
    center->SetAt(end);
    SetTime(firstSecond + duration / 4);
    int32_t left = 0;
    float done = 0;
    center->FillTimeLeftAndPercent(left, done);
    EXPECT_EQ(left, duration - duration / 4);
    EXPECT_NEAR(done, static_cast<float>(duration / 4) / duration, 0.001f);
    // While the upgrade runs, the building keeps the Hitpoints of the level it had before.
    EXPECT_EQ(center->MaxHP(), before->ItemInt("Hitpoints"));
}

TEST_F(MapObjects, AHerosPadShowsHowFarItIsBuilt) { // before there is a hero
    Begin("outpost");
    const std::string id = std::to_string(First<BuilderMapObject>(46200)->ObjectId());
    game.model.Set("map", id, "state", 1);
    game.model.Set("map", id, "hero_id", 0);
    const auto pad = First<BuilderMapObject>(46200);
    pad->SetObjState(pad->GetObjStateBasedOnState(/*realState=*/true));
    // Half of BuildTime is left. An odd time is halved downwards, so 11 seconds leave 5 and give 6
    // / 11, about 0.545, which the tolerance still admits.
    pad->SetAt(firstSecond + pad->ItemInt("BuildTime") / 2);
    int32_t left = 0;
    float done = 0;
    pad->FillTimeLeftAndPercent(left, done);
    EXPECT_NEAR(done, 0.5f, 0.05f);
}

} // namespace
} // namespace orvanta
