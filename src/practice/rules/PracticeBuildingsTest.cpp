// What the buttons of buildings do and cost, by the rules that client and practice server share.
#include "model/world/CostValueType.h"
#include "practice/rules/TestPracticeRules.h"
#include "sync/commands/BasicAction.h"
#include "sync/commands/BuildingActions.h"

namespace orvanta {
namespace {

// Presses the buttons of buildings by command name and checks what they change and cost. Tests
// load a save, set resources and the clock, and send commands through Give, or make the action
// themselves when they need its dry run or its parameters. Work that takes time stores its end in
// the building's "at", so tests either move the clock past it or change that value. Buildings are
// found by class, because their ids differ from save to save.
class PracticeBuildings : public TestPracticeRules {
protected:
    // The queue counts its time in milliseconds.
    void SetTime(int64_t second) { game.sync.Queue.UpdateServerTimeTESTONLY(second * 1000); }
    int32_t Of(int32_t id, std::string_view key) { return game.model.Get("map", IntKey(id), key); }
    int32_t Has(std::string_view resource) { return game.model.Get("user", "resources", resource); }
    void GiveAll(std::initializer_list<std::string_view> resources) {
        for (const std::string_view resource : resources) game.model.Set("user", "resources", resource, 1000000000);
    }
    // Without an id the command comes from the player and not from a building. Otherwise code and
    // state are read at the moment of the call, so a repeated command fits what the building has
    // become. Null means accepted.
    Ref<Dictionary> Give(std::string_view command, int32_t id = 0, CommandParameters parameters = {}) {
        const bool isOfPlayer = id == 0;
        return New<BasicAction>(
                   isOfPlayer ? ActionBase::GlobalCode : Of(id, "code"), isOfPlayer ? ActionBase::GlobalObjectId : id,
                   isOfPlayer ? ActionBase::AnyState : Of(id, "state"), New<Dictionary>(parameters), command)
            ->ExecuteImmediate();
    }
    // The first in the order of the map's keys, or 0 if there is none. Give would take that 0 for
    // a command of the player.
    int32_t FirstOf(int32_t classId) {
        for (const std::string& id : game.model.GetKeys("map")) {
            if (ClassOf(std::stoi(id)) == classId) return std::stoi(id);
        }
        return 0;
    }
    // Gives 0 when the code has no config, which also covers objects that are gone and have code
    // 0.
    int32_t ClassOf(int32_t id) {
        const Dictionary* item = game.queries.GetConfigItemByCode(Of(id, "code"));
        return item ? (*item)["class_id"].ToInt() : 0;
    }
    // Collects codes on the map that the config doesn't know. A removed object keeps its entry
    // with code 0, so 0 is no error.
    std::set<int32_t> CodesThatLeadNowhere() {
        std::set<int32_t> codes;
        for (const std::string& id : game.model.GetKeys("map")) {
            const int32_t code = game.model.Get("map", id, "code");
            if (code != 0 && !game.queries.GetConfigItemByCode(code)) codes.insert(code);
        }
        return codes;
    }
};

// A building with a level that there isn't would be gone from the base.
TEST_F(PracticeBuildings, RiseToTheirLastLevelAndNoFurther) {
    Begin("refuelling");
    GiveAll({"minerals", "uranium", "gold_ore", "spice", "builders"});
    game.model.Set("user", "upgrades", "40100", 40112);
    // Both commands come before the loop takes its list of keys, so what they add to the map is
    // upgraded as well.
    EXPECT_FALSE(Give("add_zerg_objects"));
    EXPECT_FALSE(Give("build_zerg_base_factories"));
    std::map<int32_t, int32_t> risen; // by class
    int32_t now = firstSecond;
    for (const std::string& key : game.model.GetKeys("map")) {
        const int32_t id = std::stoi(key), classId = ClassOf(id);
        // One building is enough for each class. If the first could not rise at all, the next of
        // its class gets a try.
        if (risen.contains(classId)) continue;
        // Upgrades until the command is refused, which is how the last level shows itself.
        while (!Give("upgrade", id)) {
            ++risen[classId];
            // Moves the clock to the end of the work, but never back, since an earlier building
            // may have taken longer.
            SetTime(now = std::max(now, Of(id, "at")));
            // State 1 means that the work is still to be closed, and without that the next upgrade
            // would be refused too early.
            if (Of(id, "state") == 1) ASSERT_EQ(Json::Write(Value(Give("on_finish", id))), "null") << classId;
            ASSERT_EQ(CodesThatLeadNowhere(), std::set<int32_t>()) << "after an upgrade of " << classId;
        }
    }
    // Makes sure that the loop really found buildings to raise.
    EXPECT_GT(risen.size(), 30u);
    for (const auto& [factory, center] : {std::pair{50100, 51100}, {55100, 55200}}) {
        EXPECT_GT(risen[center], 1);
        const int32_t id = FirstOf(center);
        // A factory rises with its center. If the center stands at 51104, for instance, its
        // factory must stand at 50104.
        EXPECT_EQ(Of(Of(id, "factory_id"), "code") - factory, Of(id, "code") - center);
    }
}

// What a button names as its price is taken, and nobody gets anything on credit.
TEST_F(PracticeBuildings, TakeThePriceThatTheyName) {
    Begin("veteran");
    GiveAll({"minerals", "uranium", "gold_ore", "spice"});
    // Tries one button three times: rich, to learn its price from the parameters that the dry run
    // fills in, then with one too few, then with exactly enough. The refusal must name the same
    // price and say that 1 is missing, and the last try must leave 0.
    const auto check = [&](int32_t classId, std::string_view command, std::string_view priceKey,
                           std::string_view resource) {
        SCOPED_TRACE(std::to_string(classId) + " " + std::string(command));
        const int32_t id = FirstOf(classId);
        // A new action for each try, as code and state may have changed since the one before.
        const auto make = [&] {
            return New<BasicAction>(Of(id, "code"), id, Of(id, "state"), New<Dictionary>(), command);
        };
        const auto tried = make();
        EXPECT_EQ(tried->DryRun(), "");
        const int32_t price = (*tried->Parameters)[priceKey].ToInt();
        EXPECT_GT(price, 0);
        game.model.Set("user", "resources", resource, price - 1);
        const Ref<ActionBase> refused = make();
        refused->DryRun();
        EXPECT_EQ((*refused->Parameters)[priceKey].ToInt(), price);
        const Ref<CostValueType> missing = ActionBase::GetInsufficientResource(refused->GetFirstError().get());
        ASSERT_TRUE(missing);
        EXPECT_EQ(missing->Value, 1);
        game.model.Set("user", "resources", resource, price);
        EXPECT_FALSE(make()->ExecuteImmediate());
        EXPECT_EQ(Has(resource), 0);
        GiveAll({resource});
    };
    for (const auto& [classId, resource] : {std::pair{10700, "gold_ore"}, {10800, "uranium"}, {11400, "minerals"}}) {
        // Not full any more, so a reload has something to sell.
        game.model.Set("map", IntKey(FirstOf(classId)), "attacks_left", 1);
        check(classId, "reload", "res_needed", resource);
    }
    game.model.Set("user", "resources", "energy", 0);
    game.model.Set("user", "resources", "larva", 0);
    // The order counts: recharge_all needs something left to fill after recharge, and finish_now
    // needs a charge that is running.
    for (const int32_t classId : {90100, 95100}) {
        check(classId, "recharge", "total_cost", "uranium");
        check(classId, "recharge_all", "total_cost", "uranium");
        check(classId, "finish_now", "spice_needed", "spice");
    }
}

// At home, in the factory and in the squad's hall: the first ten minutes cost one each, all others one for every five.
TEST_F(PracticeBuildings, AskTheSamePriceForTimeEverywhere) {
    Begin("veteran");
    SetTime(100000);
    GiveAll({"minerals", "uranium", "spice"});
    const int32_t cannon = FirstOf(40100), factory = FirstOf(50100);
    EXPECT_FALSE(Give("upgrade_cc_cannon", cannon));
    game.model.Set("map", IntKey(factory), "limit", 1000);
    EXPECT_FALSE(Give("order", factory, {{"unit_class_id", 100}}));
    // Reads the price from the change that a dry run would make. Nothing is spent and the work
    // goes on, so the same building can be asked about each duration.
    const auto paid = [&](std::string_view command, int32_t id) {
        const Ref<ActionBase> action =
            New<BasicAction>(Of(id, "code"), id, Of(id, "state"), New<Dictionary>(), command);
        action->DryRun();
        return -action->DiffInPath("user", "resources", "spice", /*dry=*/true);
    };
    // Begun minutes and begun fives count in full: 601 seconds are 10 + 1 = 11, and so are 900,
    // while 901 make 12. A day leaves 85800 seconds after the first ten minutes, which are 286
    // fives and 296 in all.
    for (const auto& [seconds, price] :
         {std::pair{1, 1}, {60, 1}, {61, 2}, {600, 10}, {601, 11}, {900, 11}, {901, 12}, {99 * 60, 28}, {86400, 296}}) {
        for (const int32_t id : {cannon, factory}) game.model.Set("map", IntKey(id), "at", 100000 + seconds);
        // The squad's request keeps its time with the player and not with the hall.
        game.model.Set("user", "squad", "request_at", 100000 + seconds);
        EXPECT_EQ(paid("finish_now", cannon), price) << seconds;
        EXPECT_EQ(paid("finish_production_now", factory), price) << seconds;
        EXPECT_EQ(paid("request_now", FirstOf(45200)), price) << seconds;
    }
}

TEST_F(PracticeBuildings, GiveHalfOfTheirPriceBackAlsoWhenTheyCostMoreThanTheLastOne) {
    Begin("workshop");
    constexpr int32_t id = 900, price = 2500;
    const int32_t before = Has("minerals");
    const auto build = New<BuildAction>(/*code=*/80101, id, 30, 30, id);
    // With 2499 the building can't be paid, and still the action must report a change of -2500.
    game.model.Set("user", "resources", "minerals", price - 1); // The button names the price also then.
    EXPECT_NE(build->DryRun(), "");
    EXPECT_EQ(build->DiffInPath("user", "resources", "minerals", /*dry=*/true), -price);
    // The same action is now carried out, so the minerals have to be back.
    game.model.Set("user", "resources", "minerals", before);
    EXPECT_FALSE(build->ExecuteImmediate());
    EXPECT_EQ(before - Has("minerals"), price);
    EXPECT_FALSE(Give("cancel", id));
    // Of 2500 paid 1250 come back, and as many stay lost.
    EXPECT_EQ(before - Has("minerals"), price / 2);
    EXPECT_EQ(Of(id, "code"), 0);
}

TEST_F(PracticeBuildings, AnItemTakesAWholeHourOffTheirWork) {
    Begin("veteran");
    SetTime(100000);
    GiveAll({"minerals", "uranium", "spice"});
    const int32_t factory = FirstOf(50100), ship = FirstOf(90100), center = FirstOf(40100);
    game.model.Set("map", IntKey(factory), "limit", 1000);
    // Twenty orders keep the factory at work, yet for no longer than the item can take away.
    for (int32_t unit = 0; unit < 20; ++unit) EXPECT_FALSE(Give("order", factory, {{"unit_class_id", 100}}));
    game.model.Set("user", "resources", "energy", 0);
    Give("recharge_all", ship);
    EXPECT_FALSE(Give("upgrade_cc_cannon", center));
    // Kept from before the items are used, to be compared with at the end.
    const int32_t cannon = Of(center, "at");
    for (const auto& [item, command] :
         {std::pair{106, "boost_factory"}, {109, "boost_ship"}, {110, "boost_builders"}}) {
        game.model.Set("inventory_general", IntKey(item), "count", 1);
        EXPECT_FALSE(Give(command, 0, {{"inventory_item_code", item}})) << command;
    }
    // The clock hasn't moved, so the factory and the ship can only be finished because the item
    // took off all that was left.
    for (const int32_t id : {factory, ship}) {
        EXPECT_FALSE(Give("on_finish", id));
        EXPECT_EQ(Of(id, "state"), 2) << ClassOf(id);
    }
    // This upgrade takes longer than an hour, so it goes on and ends exactly 3600 seconds earlier.
    EXPECT_EQ(Of(center, "at"), cannon - 3600);
}

} // namespace
} // namespace orvanta
