// Worlds that recipes make, and what the rules of the base do in them.
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticeFiles.h"
#include "practice/rules/TestPracticeRules.h"

namespace orvanta {
namespace {

using Cell = std::pair<int32_t, int32_t>;
using Parameters = std::initializer_list<std::pair<std::string_view, Value>>;

// Runs commands against worlds made from recipes. Do sends one at the time `now` and leaves its
// parameters in `told`. Build and Finish wrap it for starting and completing a building, and
// `built` keeps the id that the last Build asked for.
class Situations : public TestPracticeRules {
protected:
    const Dictionary& Item(int32_t code) const {
        return *FindPath(config.Sections().get(), {"items", IntKey(code)})->AsDictionary();
    }
    int32_t Of(int32_t id, std::string_view key) { return game.model.Get("map", IntKey(id), key); }
    int32_t User(std::string_view object, std::string_view key) { return game.model.Get("user", object, key); }
    std::vector<int32_t> Ids() {
        std::vector<int32_t> ids;
        for (const std::string& id : game.model.GetKeys("map", "")) ids.push_back(std::stoi(id));
        return ids;
    }
    int32_t First(int32_t classId) {
        for (const int32_t id : Ids()) {
            if (Item(Of(id, "code"))["class_id"].ToInt() == classId) return id;
        }
        // 0 stands for no such object.
        return 0;
    }
    std::string Do(std::string_view cmd, int32_t id, Parameters given = {}, int32_t code = 0) { // the refusal, or ""
        // `told` and the parameters are one dictionary, so what a rule writes into it can be read
        // after the command.
        const auto parameters = told = rules::Record(given);
        parameters->Set("object_id", id);
        parameters->Set("at", now);
        // What is yet to be built has no state, hence the 0 for "build". A code is given where the
        // object cannot supply it, as for a new building or for the id 0.
        const Ref<Dictionary> errors = game.processor.Exec(
            game.modifiers, code != 0 ? code : Of(id, "code"), cmd, cmd == "build" ? 0 : Of(id, "state"), parameters,
            /*sendRequestAndCommit=*/false, New<SystemRequest>(), nullptr);
        // A refusal takes back what the rules had changed until then, so the next command starts
        // from the world before it.
        if (errors) game.model.Rollback();
        if (errors) return (*errors->begin()->second.AsDictionary())["code"].ToText();
        game.model.Commit(/*clear=*/true, /*saveChangesToApply=*/false);
        return "";
    }
    void Finish(int32_t id) {
        // Time moves on to the moment at which the object is due, but not back, so objects may be
        // finished in another order than they are due.
        now = std::max(now, Of(id, "at"));
        ASSERT_EQ(Do("on_finish", id), "");
    }
    std::string Build(int32_t code) {
        // This is set even if the build is then refused. A refusal leaves no object behind, so the
        // next Build asks for the same id again.
        built = std::ranges::max(Ids()) + 1;
        return Do("build", built, {{"x", 15}, {"y", 15}, {"new_id", built}}, code);
    }

    // Nothing overlaps. Where nobody has drawn the walls, whoever walks in from the corner without breaking one does
    // not reach the center.
    void ExpectSoundBase(const Situation& situation) {
        std::map<Cell, int32_t> taken;
        for (const int32_t id : Ids()) {
            const Dictionary& item = Item(Of(id, "code"));
            if (!rules::Lists(item["classes"], "movable")) continue;
            const int32_t size = item["Width"].ToInt();
            for (int32_t place = 0; place < size * size; ++place) {
                // This reverses the rounding in BaseLayout::Place: a building of size 3 reported
                // at 6 covers 5, 6 and 7.
                const Cell cell{Of(id, "x") - size / 2 + place / size, Of(id, "y") - size / 2 + place % size};
                EXPECT_TRUE(taken.emplace(cell, item["class_id"].ToInt()).second) << id;
                EXPECT_TRUE(std::min(cell.first, cell.second) >= -20 && std::max(cell.first, cell.second) <= 18) << id;
            }
        }
        if (situation.Recipe().Contains("walls")) return;
        std::set<Cell> reached;
        // The walk starts just outside of the field, whose cells go from -20 to 18. The margin up
        // to 21 lets it go around the base and try it from all sides.
        for (std::vector<Cell> open{{-21, -21}}; !open.empty();) {
            const auto [x, y] = open.back();
            open.pop_back();
            // Walls stop the walk, while other buildings are passed through. A cell that was
            // reached before cannot be inserted again, and that is what ends the loop.
            if (std::max(std::abs(x), std::abs(y)) > 21 || taken[{x, y}] == 20100 || !reached.emplace(x, y).second)
                continue;
            // The nine steps include the diagonals, so walls that touch at a corner alone leave a
            // gap.
            for (int32_t step = 0; step < 9; ++step) open.emplace_back(x - 1 + step / 3, y - 1 + step % 3);
        }
        // The center may be reached just when no wall was built, as happens where the count is too
        // small to close a ring.
        EXPECT_EQ(reached.contains({Of(1, "x"), Of(1, "y")}), User("buildings", "20100") == 0);
    }

    int32_t now = firstSecond, built = 0;
    Ref<Dictionary> told; // the parameters of the last command, with what the rules have added
};

TEST_F(Situations, EveryRecipeMakesASoundBase) {
    std::vector<Situation> all = Situation::OfComputerPlayers(folder);
    for (const std::filesystem::path path : PracticeFiles::Below(folder + "/situations", ".json")) {
        // Files in deeper folders are the shares of a situation or the lists of computer players,
        // so they cannot be opened by their own name.
        if (path.parent_path().filename() == "situations") all.emplace_back(folder, path.stem().string());
    }
    for (const Situation& situation : all) {
        SCOPED_TRACE(situation.Name());
        game.LoadWorld(Json::Write(WorldMaker::Make(*config.Sections(), situation, firstSecond)));
        ExpectSoundBase(situation);
    }
    EXPECT_THROW(Situation(folder, "nowhere"), ArgumentError);
}

// With a new week each event has its next dates, so whatever went on beyond the last one would vanish.
TEST_F(Situations, NoEventOutlastsItsWeek) {
    constexpr std::string_view date = "\"week+";
    for (const char* part : {"/config", "/situations"}) {
        for (const std::string& path : PracticeFiles::Below(folder + part, ".json")) {
            const std::string text = PracticeFiles::Text(path);
            // std::stod stops at the first character that does not belong to the number, so
            // "week+2.5" gives 2.5 and the closing quote does no harm.
            for (size_t at = text.find(date); at != std::string::npos; at = text.find(date, at + 1))
                EXPECT_LE(std::stod(text.substr(at + date.size())), 7) << path;
        }
    }
}

TEST_F(Situations, TheVeteranHasEveryBuildingAndUnit) {
    Begin("veteran");
    for (const auto& [code, value] : *(*config.Sections())["items"].AsDictionary()) {
        const Dictionary& item = *value.AsDictionary();
        if (!item.Contains("ShopCategory") || item["Width"].ToInt() < 2) continue;
        EXPECT_GT(User("buildings", item["class_id"].ToText()), 0) << code;
    }
    for (const auto& [code, value] : *(*config.Sections())["units"].AsDictionary()) {
        const Value& classes = (*value.AsDictionary())["classes"];
        if (!rules::Lists(classes, "units") || rules::Lists(classes, "hero_drone")) continue;
        // The army is counted under the code of the level reached. Entries of other levels of the
        // same class are therefore checked against this one code too.
        const int32_t current = User("upgrades", (*value.AsDictionary())["class_id"].ToText());
        EXPECT_GT(game.model.Get("army", IntKey(current), "count"), 0) << code;
    }
}

TEST_F(Situations, EveryAsteroidIsThereFromTheBeginningAndNamesTheCenterItNeeds) {
    Begin("newcomer");
    std::set<int32_t> missing;
    for (const auto& [code, item] : *(*config.Sections())["items"].AsDictionary()) {
        if (rules::Lists((*item.AsDictionary())["classes"], "asteroid")) missing.insert(rules::Int(Value(code)));
    }
    for (const int32_t id : Ids()) {
        const int32_t code = Of(id, "code");
        // erase returns 0 for what is no asteroid, and for a second one of a code already met.
        // Codes still in the set after the loop were not on the map.
        if (missing.erase(code) == 0) continue;
        const int32_t center = Item(code)["CommandCenterLevel"].ToInt();
        ASSERT_EQ(Do("get_gui_params", id), "");
        EXPECT_EQ((*told)["hint"].ToText() == "space_needs_center", center > 1) << code;
        if (center > 1) EXPECT_EQ((*told)["hint.param_1"].ToInt(), center) << code;
    }
    EXPECT_TRUE(missing.empty());
}

TEST_F(Situations, AnOlderGameGetsTheAsteroidsThatItLacks) {
    const Ref<Dictionary> world = WorldMaker::Make(*config.Sections(), Situation(folder, "settled"), firstSecond);
    const std::string whole = Json::Write(world);
    Dictionary& map = *(*world)["map"].AsDictionary();
    // AddAsteroids counts on from the highest id that is left, so the world can become the same
    // text again only if the entry taken out had the last id.
    map.Remove(std::string(std::prev(map.end())->first));
    EXPECT_NE(Json::Write(world), whole);
    WorldMaker::AddAsteroids(*config.Sections(), *world);
    EXPECT_EQ(Json::Write(world), whole);
}

TEST_F(Situations, BuildingNeedsItsCenterRoomAndPrice) {
    EXPECT_EQ(Build(10201), "command center upgrade level mismatch");
    EXPECT_EQ(Build(30201), "limit has been reached");
    EXPECT_EQ(Build(10102), "bad action");
    EXPECT_EQ(Build(20101), "");
    EXPECT_EQ(Of(built, "state"), 2); // A wall is ready at once.
    EXPECT_EQ(Build(10101), "");
    EXPECT_EQ(Build(10101), "");
    EXPECT_EQ(Build(30101), "insufficient_resource"); // Both builders are at work.
    // The refused Build above has moved `built` on by one, so built - 1 is the second 10101. The
    // first one stays unfinished, and so a single builder comes back.
    EXPECT_EQ(Do("on_finish", built - 1), "too_early_to_finish");
    Finish(built - 1);
    EXPECT_EQ(User("resources", "builders"), 1);
    EXPECT_EQ(Do("upgrade", 1), "insufficient_resource");
}

TEST_F(Situations, AnUpgradeAddsOnlyWhatIsNew) {
    const int32_t before = User("limits", "uranium");
    ASSERT_EQ(Do("upgrade", 4), "");
    Finish(4);
    // WorldMaker::Finish adds the whole MaxStored of a level, but an upgrade may add just the
    // difference between 30202 and 30201, or the first level would count twice.
    EXPECT_EQ(User("limits", "uranium") - before, Item(30202)["MaxStored"].ToInt() - Item(30201)["MaxStored"].ToInt());
}

TEST_F(Situations, ACollectorKeepsWhatTheStoragesCannotTake) {
    // This leaves room for 100. The first collect fills it, the second is refused because of
    // check_limit, and the third passes but points at the storages. Once the store is emptied, the
    // 200 that were kept back arrive.
    game.model.Set("user", "resources", "uranium", User("limits", "uranium") - 100);
    game.model.Commit(/*clear=*/true, /*saveChangesToApply=*/false);
    EXPECT_EQ(Do("collect", 2, {{"check_limit", 1}}), "");
    EXPECT_EQ(Do("collect", 2, {{"check_limit", 1}}), "limit has been reached");
    EXPECT_EQ(Do("collect", 2), "");
    EXPECT_EQ((*told)["upgrade_storages"].ToInt(), 1);
    game.model.Set("user", "resources", "uranium", 0);
    EXPECT_EQ(Do("collect", 2), "");
    EXPECT_EQ(User("resources", "uranium"), 200);
}

TEST_F(Situations, ANewFactoryBringsItsGroupAndFillsTheArmy) {
    Begin("settled");
    game.model.Set("user", "buildings", "50100", 3);
    // WorldMaker::AddEmptyGroup puts the ruin and right after it the center, so the center has the
    // next id.
    const int32_t center = First(60200) + 1, factory = std::ranges::max(Ids()) + 1;
    ASSERT_EQ(Do("build", center, {{"new_id", factory}}), "");
    Finish(factory);
    EXPECT_EQ(Of(Of(factory, "spaceport_id"), "code"), 60101);
    EXPECT_EQ(Do("order", factory, {{"unit_class_id", 600}}), "can not build unit of this type");
    // Five of these fill the base. They raise the count below by 20, so one takes 4, and after
    // them not even a unit of class 100 is accepted.
    for (int32_t number = 0; number < 5; ++number) EXPECT_EQ(Do("order", factory, {{"unit_class_id", 400}}), "");
    EXPECT_EQ(Do("order", factory, {{"unit_class_id", 100}}), "military base is full");
    const int32_t before = User("units", "count");
    // After this wait a single on_finish delivers the whole line and leaves it empty.
    now += 1000;
    Finish(factory);
    EXPECT_EQ(User("units", "count") - before, 20);
    EXPECT_EQ(std::pair(Of(factory, "state"), Of(factory, "line")), std::pair(2, 0));

    // Upgrading the center raises the code of the factory, and upgrading the lab raises its
    // lab_code, so both results are read from the factory.
    ASSERT_EQ(Do("upgrade", center), "");
    Finish(center);
    const int32_t lab = Of(factory, "units_lab_id");
    ASSERT_EQ(Do("upgrade", lab), "");
    Finish(lab);
    EXPECT_EQ(std::tuple(Of(factory, "code"), Of(factory, "lab_code"), Of(lab, "not_upgraded")),
              std::tuple(50102, 50201, 0));
}

TEST_F(Situations, ARepairedRuinBringsAFactory) {
    Begin("settled");
    game.model.Set("user", "buildings", "50100", 3);
    const int32_t ruin = First(60200), factory = std::ranges::max(Ids()) + 1;
    ASSERT_EQ(Do("repair", ruin), "");
    // The ruin keeps its id and changes its code. The factory is a new object that points back to
    // it.
    EXPECT_EQ(std::tuple(Of(ruin, "code"), Of(factory, "code"), Of(factory, "spaceport_id")),
              std::tuple(60101, 50101, ruin));
}

TEST_F(Situations, ALevelBeginsWhereTheOneBeforeEnds) {
    Begin("outpost");
    // The exp of a level is where that level ends, so level 5 begins at endOf(4).
    const auto endOf = [&](int32_t level) {
        return FindPath(config.Sections().get(), {"levels", IntKey(level), "exp"})->ToInt();
    };
    const int32_t level = User("stats", "level");
    EXPECT_EQ(User("stats", "exp"), endOf(level - 1));
    // The id 0 has no object from which Do could read a code, so 40101 is passed along.
    EXPECT_NE(Do("level_up", 0, {}, 40101), "");
    game.model.Set("user", "stats", "exp", endOf(level));
    EXPECT_EQ(Do("level_up", 0, {}, 40101), "");
    EXPECT_EQ(std::pair(User("stats", "level"), User("stats", "exp")), std::pair(level + 1, endOf(level)));
}

// The pace

TEST_F(Situations, ANewcomerCanAttackAndGrowWithinFiveMinutes) {
    Begin("newcomer");
    // Ordering goes on until it is refused, which fills the army for the count at the end.
    while (Do("order", First(50100), {{"unit_class_id", 100}}).empty()) {
    }
    for (const int32_t code : {10101, 30301}) {
        ASSERT_EQ(Build(code), "");
        EXPECT_LE(Of(built, "at") - now, 10);
    }
    // The loop leaves `built` at the second building, so built - 1 is the first.
    Finish(built - 1);
    Finish(built);
    // The upgrade is tried before the time is checked, so a success ends the loop with the upgrade
    // under way. A refusal costs 20 seconds, which makes 15 waits at most, and what collect
    // answers does not matter.
    while (Do("upgrade", 1) != "" && now - firstSecond < 300) {
        now += 20;
        for (const int32_t id : {3, built}) Do("collect", id);
    }
    Finish(1);
    Finish(First(50100));
    EXPECT_LE(now - firstSecond, 300);
    EXPECT_EQ(User("units", "count"), User("limits", "units"));
    EXPECT_GE(Item(Of(1, "code"))["level"].ToInt(),
              FindPath(config.Sections().get(), {"constants", "battle_min_cc_lvl", "value"})->ToInt());
}

// Collectors come on top of what is counted here.
TEST_F(Situations, ARaidPaysForItsArmyAndMuchOfTheNextCenter) {
    for (const Situation& opponent : Situation::OfComputerPlayers(folder)) {
        if (opponent.Recipe()["behind"].ToInt() > 1) continue;
        SCOPED_TRACE(opponent.Name());
        game.LoadWorld(Json::Write(WorldMaker::Make(*config.Sections(), opponent, firstSecond)));
        const Dictionary& center = Item(Of(1, "code"));
        const int32_t kept = center["MaxStored"].ToInt(), stored = User("resources", "minerals") - kept;
        // With 1000 kept, 5000 stored beyond that and 20 percent, the loot is 1000 + 1000 = 2000,
        // unless max_loot is lower. The army must then cost less than 1000 and the next center
        // less than 6000.
        const int32_t loot = kept + std::min(stored * center["loot_percent"].ToInt() / 100, center["max_loot"].ToInt());
        int32_t army = 0;
        for (const std::string& code : game.model.GetKeys("army", ""))
            army += game.model.Get("army", code, "count") *
                    FindPath(config.Sections().get(), {"units", code, "Cost"})->ToInt();
        EXPECT_GT(loot, 2 * army);
        if (center.Contains("UpgradeTo")) EXPECT_GT(3 * loot, Item(center["UpgradeTo"].ToInt())["BuildCost"].ToInt());
    }
}

TEST_F(Situations, ResearchAndHeroesGrow) {
    Begin("outpost");
    const int32_t laboratory = First(70100), pad = First(46200), marine = User("upgrades", "100");
    EXPECT_EQ(Do("upgrade_unit", laboratory, {{"unit_class_id", 100}}), "incorrect laboratory level");
    ASSERT_EQ(Do("upgrade", laboratory), "");
    Finish(laboratory);
    ASSERT_EQ(Do("upgrade_unit", laboratory, {{"unit_class_id", 100}}), "");
    Finish(laboratory);
    // The units already owned move to the code of the new level.
    EXPECT_EQ(game.model.Get("army", IntKey(marine + 1), "count"), 12);
    ASSERT_EQ(Do("upgrade_unit", laboratory, {{"unit_class_id", 700}}), "");
    Finish(laboratory);
    // Both differences are levels: if class 700 stands at 702, its follower has to stand at 1852.
    EXPECT_EQ(User("upgrades", "1850") - 1850, User("upgrades", "700") - 700); // A hero calls them as good as those.
    ASSERT_EQ(Do("upgrade", pad), "");
    Finish(pad);
    EXPECT_EQ(game.model.Get("heroes", IntKey(Of(pad, "hero_id")), "code"), 6002);
    ASSERT_EQ(Do("regen", pad, {{"hp_lost", 500}}), "");
    EXPECT_EQ(Of(pad, "state"), 4);
}

} // namespace
} // namespace orvanta
