// Units, research, statues and drones, by the rules that client and practice server share.
#include "battle/buildings/BuilderMapObject.h"
#include "battle/objects/TestMapObjects.h"
#include "core/collections/DictionaryUtils.h"
#include "features/army/AllStatues.h"
#include "features/army/AllUnits.h"
#include "model/world/ResourceType.h"
#include "sync/commands/BasicAction.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/RaidActions.h"
#include "tools/chain/CommandOn.h"
#include "ui/army/UIOrderUnitsItemWidget.h"
#include "ui/research/UIFormLaboratoryResearch.h"

namespace orvanta {
namespace {

// Plays player commands against a saved base and compares what they leave in the model with the
// prices in the config. Each test starts from the "outpost" save with a million of three
// resources, and some load "veteran" over it. Commands go out either through Give or as a
// hand-made action, and results are read back from game.model. The catalogue in AllUnits is static
// and outlives a single test, so it must be rebuilt after the save is loaded and after upgrades
// are set by hand.
class PracticeArmy : public TestMapObjects {
protected:
    PracticeArmy() {
        Begin("outpost");
        for (const char* resource : {"minerals", "uranium", "spice"})
            game.model.Set("user", "resources", resource, 1000000);
        AllUnits::UpdateAllUnits();
    }
    // The card test writes straight into catalogue records, so they are rebuilt for whoever comes
    // next. This runs before the base class is destroyed, while its game can still be asked.
    ~PracticeArmy() override { AllUnits::UpdateAllUnits(); }

    // Sends the command from the first building of that class and hands back the server rules'
    // reply. A null reply means that the command was accepted, and a dictionary holds the refusal,
    // hence EXPECT_FALSE for success.
    template <class Action, class... More> Ref<Dictionary> Give(int32_t buildingClass, More... more) {
        return CommandOn<Action>(*First<BuilderMapObject>(buildingClass), more...)->ExecuteImmediate();
    }
    int32_t Has(std::string_view resource) { return game.model.Get("user", "resources", resource); }
    // Looks the unit up by the code of its present level, so the same call can give another number
    // after an upgrade. The key may be any number of the config, such as HousingSpace or
    // factory_pos.
    int32_t Price(int32_t unitClass, std::string_view key) {
        return (*game.queries.GetConfigUnitByCode(AllUnits::CurrentCode(unitClass)))[key].ToInt();
    }
};

// A cancel names a position in the queue, not a unit, and positions shift after each cancel.
TEST_F(PracticeArmy, AnyUnitOfTheQueueCanBeCancelledForItsWholePrice) {
    const int32_t factory = First<BuilderMapObject>(50100)->ObjectId();
    // Room for all five orders, so that none is refused for lack of it.
    game.model.Set("map", IntKey(factory), "limit", 100);
    const int32_t before = Has("uranium");
    for (const int32_t unitClass : {100, 100, 100, 200, 400}) EXPECT_FALSE(Give<OrderAction>(50100, unitClass));
    using Queue = OrderAction::UnitCounts;
    EXPECT_EQ(OrderAction::UnitsInQueue(factory), (Queue{{100, 3}, {200, 1}, {400, 1}}));

    // Positions count from 0 and the queue is 100, 100, 100, 200, 400. Position 3 is therefore the
    // 200, and position 2 is then the last of the three 100s.
    EXPECT_FALSE(Give<CancelUnitAction>(50100, 3));
    EXPECT_FALSE(Give<CancelUnitAction>(50100, 2));
    EXPECT_EQ(OrderAction::UnitsInQueue(factory), (Queue{{100, 2}, {400, 1}}));
    // Five were paid for and two given back, so the cost of two 100s and one 400 is still missing.
    EXPECT_EQ(Has("uranium"), before - 2 * Price(100, "Cost") - Price(400, "Cost"));
    // The rest moves up after each cancel, so position 0 stays valid until the queue is empty.
    for (int32_t left = 3; left > 0; --left) EXPECT_FALSE(Give<CancelUnitAction>(50100, 0));
    EXPECT_EQ(Has("uranium"), before);
    // An emptied queue must leave no line behind, and the building must be in state 2.
    EXPECT_EQ(game.model.Get("map", IntKey(factory), "line"), 0);
    EXPECT_EQ(game.model.Get("map", IntKey(factory), "state"), 2);
}

// A refund has to follow what was paid at the order. If it followed the present price, ordering
// before an upgrade and cancelling after it would create uranium from nothing.
TEST_F(PracticeArmy, WhoeverBecomesDearerInTheQueueGivesBackWhatHeHasCost) {
    const int32_t factory = First<BuilderMapObject>(50100)->ObjectId(), before = Has("uranium");
    game.model.Set("map", IntKey(factory), "limit", 100);
    EXPECT_FALSE(Give<OrderAction>(50100, 200));
    EXPECT_FALSE(Give<OrderAction>(50100, 200));
    const int32_t price = Price(200, "Cost");
    // The upgrade comes while both orders are still waiting. The catalogue is rebuilt so that the
    // price is that of code 206.
    game.model.Set("user", "upgrades", "200", 206);
    AllUnits::UpdateAllUnits();
    // If the price had not risen, the last check would hold for either way of refunding and prove
    // nothing.
    EXPECT_GT(Price(200, "Cost"), price);
    for (int32_t left = 2; left > 0; --left) EXPECT_FALSE(Give<CancelUnitAction>(50100, 0));
    EXPECT_EQ(Has("uranium"), before);
}

// Lost units wait in "reinforce" to be replaced, and they may only wait for as much room as new
// orders leave them.
TEST_F(PracticeArmy, OtherUnitsTakeTheRoomOfLostOnes) {
    const IntKey factory(First<BuilderMapObject>(50100)->ObjectId());
    // Exactly the space of the four 100s and the one 400 that are missing, so every order has to
    // push something out.
    const int32_t room = 4 * Price(100, "HousingSpace") + Price(400, "HousingSpace");
    game.model.Set("map", factory, "limit", game.model.Get("factory_units", factory, "total") + room);
    game.model.Set("reinforce", factory, "100", 4);
    game.model.Set("reinforce", factory, "400", 1);
    struct Case {
        int32_t Ordered, Marines, Vulcans; // What is still missing afterwards.
    };
    // The cases build on each other. Ordering a 100 replaces one of its own kind, 4 to 3, and
    // ordering a 400 does the same, 1 to 0. A 200 has no lost one to replace, so it takes the room
    // of two marines, 3 to 1.
    for (const auto& [ordered, marines, vulcans] : {Case{100, 3, 1}, Case{400, 3, 0}, Case{200, 1, 0}}) {
        // Comparing the text instead of testing for null puts the refusal itself into the failure
        // message.
        EXPECT_EQ(Json::Write(Value(Give<OrderAction>(50100, ordered))), "null");
        EXPECT_EQ(game.model.Get("reinforce", factory, "100"), marines) << ordered;
        EXPECT_EQ(game.model.Get("reinforce", factory, "400"), vulcans) << ordered;
    }
}

// Soldiers are counted by level code, but a player has just one level for each class. The command
// may name another level, and the soldier must still come off the count of the level in use.
TEST_F(PracticeArmy, WhoeverIsDismissedLeavesWithTheLevelThatHeHas) {
    const auto factory = First<BuilderMapObject>(50100);
    const auto soldiers = [&](int32_t code) { return game.model.Get("army", IntKey(code), "count"); };
    // The neighbouring levels start at 0, so anything taken from them or added to them shows in
    // the sum below.
    for (const int32_t code : {101, 102, 103}) game.model.Set("army", IntKey(code), "count", code == 102 ? 5 : 0);
    game.model.Set("user", "upgrades", "100", 102);
    game.model.Set("factory_units", IntKey(factory->ObjectId()), "100", 5);
    // Three dismissals of one soldier each, under three names. All of them must come from 102,
    // which goes from 5 to 2.
    for (const int32_t named : {101, 102, 103})
        EXPECT_FALSE(
            New<RemoveUnitFromFactoryAction>(factory->Code(), factory->ObjectId(), named, 1)->ExecuteImmediate());
    EXPECT_EQ(soldiers(102), 2);
    EXPECT_EQ(soldiers(101) + soldiers(103), 0);
    // Two are left, so asking for three is refused as a whole.
    EXPECT_TRUE(New<RemoveUnitFromFactoryAction>(factory->Code(), factory->ObjectId(), 102, 3)->ExecuteImmediate());
}

TEST_F(PracticeArmy, OneResearchRunsAndItsCancelCostsHalf) {
    game.model.Set("map", IntKey(First<BuilderMapObject>(70100)->ObjectId()), "code", 70111);
    const int32_t before = Has("uranium"), price = Price(100, "UpgradeCost");
    EXPECT_FALSE(Give<UpgradeUnitAction>(70100, 100));
    EXPECT_EQ(Has("uranium"), before - price);
    // The first research is still running, so a second one is refused even though there is uranium
    // enough for it.
    EXPECT_TRUE(Give<UpgradeUnitAction>(70100, 200));
    EXPECT_FALSE(Give<CancelUpgradeUnitAction>(70100));
    // The half that comes back is rounded down: of a price of 101 the player would get 50 and lose
    // 51.
    EXPECT_EQ(Has("uranium"), before - price + price / 2);
}

// Buffs are stored by statue kind, each for one value of certain classes. Reading them has to pick
// the right kind and cap it.
TEST_F(PracticeArmy, StatuesRaiseTheirValuesUpToACap) {
    const auto buff = [&](int32_t code, int32_t value) { game.model.Set("buffs", IntKey(code), "value", value); };
    // Each kind gets its own last digit as its percentage, 1, 5 and 7, so that a mix-up would show
    // in the result. The 7 must turn up in none of the cases below.
    for (const int32_t code : {20001, 20005, 20007}) buff(code, code % 10);
    buff(20011, 90);
    struct Case {
        const char *Key, *Class;
        int32_t Percent;
    };
    // Damage of class 10100 stays at 0 although class 100 gets 1, and the 90 percent set for
    // production come out as the cap of 15.
    for (const auto& [key, classId, percent] : {Case{"Damage", "100", 1},
                                                {"Damage", "10100", 0},
                                                {"Hitpoints", "40100", 5},
                                                {"ResourcePerHour", "30100", 15}})
        EXPECT_EQ(game.modifiers.GetBuff(key, classId), percent) << key << " of " << classId;

    buff(20001, 10);
    const Dictionary boiler{{"configSection", "units"}, {"code", 3901}};
    // The battle script computes its values by itself, so it is asked as well and has to agree
    // with the buff, also for the two further damage values.
    const Value inBattle = scripts->lua.CallFunction("zo.getMapObjectConfig", LuaHelper::Twice(boiler.Copy()));
    for (const char* key : {"Damage", "overheat_1_dmg", "overheat_2_dmg"}) {
        const int32_t plain = (*game.queries.GetConfigUnitByCode(3901))[key].ToInt();
        // Damage is rounded up: 25 with 10 percent more is 27.5 and becomes 28, while 20 becomes
        // exactly 22.
        EXPECT_EQ((*inBattle.AsDictionary())[key].ToInt(), (plain * 110 + 99) / 100) << key;
    }

    // Asks the script what the mine holds 360 seconds after it was last emptied. That is a tenth
    // of an hour, hence the division by 10 in the checks. The boost is written each time, so none
    // is left over from the call before.
    const auto held = [&](int32_t percent, int32_t boost = 0) {
        buff(20011, percent);
        game.model.Set("buffs_boosts", "20011", "value", boost);
        const auto mine = First<BuilderMapObject>(30100);
        const Dictionary question{{"object_id", mine->ObjectId()}, {"at", mine->WorldValue("collected_at") + 360}};
        const Value answer = scripts->lua.CallFunction("zo.getCollectResult", LuaHelper::Twice(question.Copy()));
        return (*answer.AsDictionary())["Out"].ToInt();
    };
    const int32_t perHour = First<BuilderMapObject>(30100)->ItemInt("ResourcePerHour");
    EXPECT_EQ(held(0), perHour / 10);
    // Percent first and the tenth afterwards, each rounded down. The order has to be that of the
    // script or the results could differ by one.
    EXPECT_EQ(held(10), perHour * 110 / 100 / 10);
    // With a buff of 29 the statues count for no more than 15, and the boost of 9 comes on top,
    // which makes 124 percent.
    EXPECT_EQ(held(29, /*boost=*/9), perHour * 124 / 100 / 10); // The boost counts beside the cap.
}

// Boosting a statue writes the total boost of its buff type, and only statues that stand on the
// map may enter it.
TEST_F(PracticeArmy, AStatueThatWasGivenBackBoostsNothing) {
    Begin("veteran");
    // The object has no code, so no statue is there. If its leftovers counted, their 18 would show
    // in the total.
    for (const auto& [key, value] : {std::pair{"boosted", 1}, {"buff_type_code", 20005}, {"buff_value", 18}})
        game.model.Set("map", "999", key, value); // as an older game has left it
    const auto statue = First<MapObject>(5300);
    const auto boost =
        New<BasicAction>(statue->Code(), statue->ObjectId(), /*state=*/2, New<Dictionary>(), "statue_boost");
    EXPECT_FALSE(boost->ExecuteImmediate());
    // The total is the new statue's own value and nothing more.
    EXPECT_EQ(game.model.Get("buffs_boosts", "20005", "value"), statue->ItemInt("buff_value"));
}

TEST_F(PracticeArmy, NobodySculptsAStatueThatHeCannotPlaceOrThatAddsNothing) {
    Begin("veteran");
    const auto lab = First<BuilderMapObject>(75100);
    // A dry run returns the refusal, or an empty text if the command would be accepted. It leaves
    // the base as it was, so the same question can be put again after each change.
    const auto create = [&] { return CommandOn<CreateAction>(*lab, 5001)->DryRun(); };
    const auto set = [&](std::string_view section, const char* object, const char* key, int32_t value) {
        game.model.Set(section, object, key, value);
    };
    set("user", "resources", "entity_fr", 100);
    set("user", "resources", "statues", 0);
    set("buffs", "20011", "value", 0);
    EXPECT_EQ(create(), "");
    set("buffs", "20011", "value", 15);
    // At 15 the cap from the production buff is reached, and one more statue would add nothing.
    EXPECT_EQ(create(), "code: Buff cap reached");
    set("buffs_boosts", "20011", "value", 3); // It counts beside the cap.
    // The boost is part of the 15, so the statues themselves give just 12 and another one still
    // helps.
    EXPECT_EQ(create(), "");
    set("user", "resources", "statues", lab->ItemInt("MaxStatues"));
    EXPECT_EQ(create(), "code: limit has been reached res: ");
    // The card in the window must give the very reason that the command gives, so the two can't
    // drift apart.
    EXPECT_EQ(AllStatues::GetStatueDataByCode(5001, lab.get())->LockedTextBlue, create());
}

// Who lands nothing loses fame.
TEST_F(PracticeArmy, OnlyWhatCanLandIsAnArmy) {
    const IntKey pad(First<BuilderMapObject>(46200)->ObjectId());
    // Sets all four sources of an army anew, so nothing is left from the call before, and then
    // asks whether a scan would be allowed. A refusal for another reason fails the check inside,
    // so that false really means an empty army.
    const auto hasArmy = [&](int32_t units, int32_t gifts, int32_t energy, int32_t heroIsAwayFor) {
        game.model.Set("user", "units", "count", units);
        game.model.world->Set("online", Json::Read(R"({"dntu": {"101": )" + std::to_string(gifts) + "}}"));
        game.model.Set("user", "resources", "energy", energy);
        // The hero is away as long as this second lies ahead. With 0 he is back at this moment and
        // counts.
        game.model.Set("map", pad, "at", firstSecond + heroIsAwayFor);
        const std::string refusal = New<ScanAction>(1, std::nullopt, /*check_shield=*/0, false)->DryRun();
        EXPECT_TRUE(refusal.empty() || refusal == "code: you have no army") << refusal;
        return refusal.empty();
    };
    EXPECT_FALSE(hasArmy(0, 0, 2, 60)); // His squad's units have fallen, and a strike takes more energy.
    // From here on each line leaves just one source, which has to be enough by itself: a unit, a
    // gift of the squad, energy for a strike, or the hero.
    EXPECT_TRUE(hasArmy(1, 0, 0, 60));
    EXPECT_TRUE(hasArmy(0, 1, 0, 60));
    EXPECT_TRUE(hasArmy(0, 0, 3, 60));
    EXPECT_TRUE(hasArmy(0, 0, 0, 0));

    // A zerg has landed twice, and costs more each time.
    for (const auto& [key, value] : {std::pair("unit_class", 3400), {"larva", 10}, {"deployed", 2}})
        game.model.Set("ruzoz_cells", "1", key, value);
    // One larva too few and then just enough: after two landings the price has come to 20. All
    // other sources are empty, so the larvae alone decide.
    for (const int32_t larvae : {19, 20}) {
        game.model.Set("user", "resources", "larva", larvae);
        EXPECT_EQ(hasArmy(0, 0, 0, 60), larvae == 20);
    }
}

// The catalogue is walked in its own order, and the places must rise strictly, so two units on one
// place would fail too.
TEST_F(PracticeArmy, TheCatalogueFollowsThePlacesInTheFactory) {
    int32_t last = 0;
    for (const auto& [name, unit] : AllUnits::GetAllUnits()) {
        if (!unit->HasClass("units") && !unit->HasClass("perks")) continue; // The special perks come first.
        const int32_t place = Price(unit->ClassId, "factory_pos");
        EXPECT_GT(place, last) << name;
        last = place;
    }
    // This reference is taken before the upgrade on purpose. It shows later that an update puts a
    // new record into the catalogue and leaves the old one alone.
    const Ref<UnitDetails> marine = *AllUnits::GetAllUnits().Find("100");
    EXPECT_EQ(marine->Code, game.model.Get("user", "upgrades", "100"));
    EXPECT_EQ(marine->UnitCost->Value, Price(100, "Cost"));
    EXPECT_EQ(marine->RequiredFactoryLevel, 1);
    EXPECT_EQ((*AllUnits::GetAllUnits().Find("700"))->RequiredFactoryLevel, 3);

    // The model has to know the new code before the catalogue is told to read it again. Code 104
    // is level 4 of class 100.
    game.model.Set("user", "upgrades", "100", 104);
    AllUnits::UpdateUnit(104);
    EXPECT_EQ((*AllUnits::GetAllUnits().Find("100"))->Level, 4);
    EXPECT_EQ(marine->Level, marine->Code - 100); // Whoever still shows the old record keeps it.
}

// Several reasons can hold at once, and the card shows just one. Locked goes before limit, and
// limit before new.
TEST_F(PracticeArmy, ACardTellsWhatItsUnitWaitsFor) {
    using enum UIOrderUnitsItemWidget::State;
    const Ref<UnitDetails> unit = *AllUnits::GetAllUnits().Find("400");
    struct Case {
        bool Available, IsNew;
        int32_t Room;
        UIOrderUnitsItemWidget::State State;
    };
    for (const auto& [isAvailable, isNew, room, state] : {Case{true, false, 0, available},
                                                          {true, true, 0, new_unit},
                                                          {true, false, -1, limit},
                                                          {true, true, -1, limit},
                                                          {false, true, 0, locked},
                                                          {false, false, -1, locked}}) {
        unit->Available = isAvailable;
        unit->IsNew = isNew;
        unit->currentUnits = 20;
        // With a room of 0 the unit fits exactly, and with -1 it is one place short.
        unit->maxUnits = 20 + unit->HousingSpace() + room;
        EXPECT_EQ(UIOrderUnitsItemWidget::GetCurrentState(*unit), state) << isAvailable << isNew << room;
    }
}

// The link is stored on both sides, with the hero and with the drone, and the two must change
// together.
TEST_F(PracticeArmy, AHeroCarriesOneDrone) {
    Begin("veteran");
    const auto carried = [&](int32_t hero) { return game.model.Get("heroes", IntKey(hero), "connected_drone"); };
    const std::vector<std::string> heroes = game.model.GetKeys("heroes");
    // Stops here if there are too few heroes, since the next line reads the first two without
    // looking.
    ASSERT_GE(heroes.size(), 2u);
    const int32_t first = std::stoi(heroes[0]), second = std::stoi(heroes[1]);
    const auto lab = First<BuilderMapObject>(11200);
    const auto connect = [&](int32_t drone, int32_t hero) {
        return New<ConnectDroneToHeroAction>(drone, hero, lab->Code(), lab->State(), lab->ObjectId())
            ->ExecuteImmediate();
    };
    EXPECT_FALSE(connect(6400, first));
    // The same drone goes to another hero without being taken off first, so the first hero must be
    // left with none.
    EXPECT_FALSE(connect(6400, second));
    EXPECT_EQ(carried(first), 0);
    EXPECT_EQ(carried(second), 6400);
    // The second hero already has a drone. The new one replaces it, and the old one must forget
    // him.
    EXPECT_FALSE(connect(6500, second));
    EXPECT_EQ(carried(second), 6500);
    EXPECT_EQ(game.model.Get("hero_drones", "6400", "hero_id"), 0); // It flies home.
    // There is no hero with this number, so the command is refused.
    EXPECT_TRUE(connect(6500, 999999));
}

TEST_F(PracticeArmy, AZergGainsFromWhateverTheHiveCanTrain) {
    Begin("veteran");
    game.model.Set("ruzoz_cells", "1", "unit_class", 3400);
    const IntKey factory(First<BuilderMapObject>(55100)->ObjectId());
    const auto laboratory = First<BuilderMapObject>(45000);
    for (const int32_t teacher : {55103, 55303}) { // at their last levels
        const auto foods =
            DictionaryUtils::GetListOrEmpty(game.queries.GetConfigItemByCode(teacher), "CanBuildClasses");
        // An empty list would let the loop below pass without checking anything.
        EXPECT_FALSE(foods.empty());
        for (const std::string& food : foods) {
            game.model.Set("zerg_base_factory_units", factory, food, 1);
            // Cleared before each meal, so that a gain can only come from this food. Housing is
            // cleared as well but is not looked at as a gain.
            for (const char* key : {"housing", "dmg", "hp", "ms", "as"}) game.model.Set("ruzoz_cells", "1", key, 0);
            const auto feed =
                New<SacrificeUnitAction>(laboratory->Code(), laboratory->ObjectId(), /*cellIndex=*/1, std::stoi(food));
            EXPECT_FALSE(feed->ExecuteImmediate()) << food;
            // He jumps over walls, so no damage to them counts.
            const bool gains = std::ranges::any_of(std::array{"dmg", "hp", "ms", "as"}, [&](const char* key) {
                return game.model.Get("ruzoz_cells", "1", key) != 0;
            });
            EXPECT_TRUE(gains) << food;
        }
    }
}

// A hero's strength is computed for his own side and for the opponent's, and the drone has to
// count in both.
TEST_F(PracticeArmy, ADroneLendsItsHeroStrengthOnEitherSide) {
    Begin("veteran");
    const auto lab = First<BuilderMapObject>(11200), pad = First<BuilderMapObject>(46200);
    const int32_t hero = pad->WorldValue("hero_id");
    const auto strength = [&](bool isOpponent) {
        const Dictionary question{{"configSection", "heroes"},
                                  {"code", game.model.Get("heroes", IntKey(hero), "code")},
                                  {"heroId", hero},
                                  {"isOpponent", isOpponent}};
        const Value values = scripts->lua.CallFunction("zo.getMapObjectConfig", LuaHelper::Twice(question.Copy()));
        return Int2((*values.AsDictionary())["Hitpoints"].ToInt(), (*values.AsDictionary())["Damage"].ToInt());
    };
    // Our own world also plays the opponent, so both sides must give the same numbers for the same
    // hero.
    game.model.opponent = game.model.our_world;
    const Int2 alone = strength(false);
    EXPECT_FALSE(
        New<ConnectDroneToHeroAction>(6400, hero, lab->Code(), lab->State(), lab->ObjectId())->ExecuteImmediate());
    // Damage is given for one attack, so the 70 for each second become 70 * 0.9 = 63.
    const Int2 together = alone + Int2(700, 63); // 70 damage a second, and he attacks each 0.9 seconds.
    for (const bool isOpponent : {false, true}) EXPECT_EQ(strength(isOpponent), together) << isOpponent;

    // He has lost half of the hitpoints that he has with the drone, so healing must take half of
    // the full time. Measured against his hitpoints alone, it would take longer.
    const auto hurt = New<Dictionary>(Dictionary{{"hp_lost", together.x / 2}});
    EXPECT_FALSE(New<BasicAction>(pad->Code(), pad->ObjectId(), pad->State(), hurt, "regen")->ExecuteImmediate());
    const Dictionary& healed = *game.queries.GetConfigHeroByCode(game.model.Get("heroes", IntKey(hero), "code"));
    EXPECT_EQ(pad->WorldValue("at") - firstSecond, healed["regen_time"].ToInt() / 2);

    // A drone that is being upgraded lends nothing, and the hero falls back to what he has alone.
    EXPECT_FALSE(Give<UpgradeUnitAction>(11200, 6400));
    for (const bool isOpponent : {false, true}) EXPECT_EQ(strength(isOpponent), alone) << isOpponent;
}

TEST_F(PracticeArmy, VodedsPlaceIsAsStrongAsHeIs) {
    Begin("veteran");
    game.model.opponent = game.model.our_world;
    const auto place = First<BuilderMapObject>(46400);
    const IntKey hero(place->WorldValue("hero_id"));
    const auto strength = [&] {
        // Asked as the opponent's building at a fixed second, without the buffs of the world, so
        // only what belongs to the hero can change the answer.
        const Dictionary question{{"configSection", "items"}, {"code", place->Code()}, {"mapId", place->ObjectId()},
                                  {"isOpponent", true},       {"at", firstSecond},     {"disableWorldBuffs", true}};
        const Value values = scripts->lua.CallFunction("zo.getMapObjectConfig", LuaHelper::Twice(question.Copy()));
        return (*values.AsDictionary())["Hitpoints"].ToInt();
    };
    int32_t before = (*game.queries.GetConfigHeroByCode(game.model.Get("heroes", hero, "code")))["Hitpoints"].ToInt();
    EXPECT_EQ(strength(), before);
    // The card and the drone's level do nothing yet. They count once the hero refers to them in
    // the loop below.
    game.model.Set("cards", "43", "code", 4303);
    game.model.Set("user", "upgrades", "6400", 6401);
    // The gains stay and add up. The boost ends one second after the moment asked about, so it is
    // just still running.
    for (const auto& [gain, value] :
         {std::pair("skin", 43), {"boost_till", firstSecond + 1}, {"connected_drone", 6400}}) {
        game.model.Set("heroes", hero, gain, value);
        const int32_t now = strength();
        // Each strength becomes the mark for the next one, so every gain has to add something of
        // its own.
        EXPECT_GT(now, std::exchange(before, now)) << gain;
    }
}

// The hint must go out when nothing is left to improve, or it would call the player for nothing.
TEST_F(PracticeArmy, TheLaboratoryBeckonsWhileItCanImproveSomething) {
    const auto laboratory = [&](int32_t level) { game.model.Set("user", "upgrades", "70100", 70100 + level); };
    laboratory(11);
    EXPECT_TRUE(UIFormLaboratoryResearch::HasUnlockedArmyItems());
    for (const auto& [name, unit] : AllUnits::GetAllUnits()) {
        // Follows UpgradeTo from the unit's present code until a level names no next one. That
        // last code is then entered as the player's upgrade.
        int32_t best = unit->Code;
        while (const Dictionary* one = game.queries.GetConfigAllUnitsByCode(best)) {
            if (!one->Contains("UpgradeTo")) break;
            best = (*one)["UpgradeTo"].ToInt();
        }
        game.model.Set("user", "upgrades", name, best);
    }
    EXPECT_FALSE(UIFormLaboratoryResearch::HasUnlockedArmyItems());
}

} // namespace
} // namespace orvanta
