// The content of the practice game is checked as a whole: what it names must be there.
#include "battle/objects/MapObject.h"
#include "battle/results/Module.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/ModifiersCaller.h"
#include "practice/PracticeFiles.h"
#include "practice/PracticeLevels.h"
#include "practice/rules/TestPracticeRules.h"

namespace orvanta {
namespace {

using rules::Int;

// Goes through the config of the practice game and checks that its parts fit together: codes,
// classes, names, scripts, prices and tasks. The fixture Roster holds the shared walks:
// ForEachThing visits the sections of things, UnitsWithCode counts in how many of the sections
// listed here a code stands, and CheckRules searches nested rules. One test reads the program's
// own source text instead, and the last one tries PracticeLevels alone, without the fixture.
constexpr const char* unitSections[] = {"units", "heroes", "heroes_perks", "units_specials"};

class Roster : public TestPracticeRules {
protected:
    const Dictionary& Section(std::string_view name) const { return *(*config.Sections())[name].AsDictionary(); }
    template <class Visit> void ForEachThing(Visit visit) const {
        // Quests, actions and constants are not among these; tests that need them ask for them
        // directly. The trace lets a failure inside visit name its section and code.
        for (const std::string_view name : {"items", "units", "heroes", "heroes_perks", "units_specials", "cards"}) {
            for (const auto& [code, entry] : Section(name)) {
                SCOPED_TRACE(std::string(name) + " " + code);
                visit(name, *entry.AsDictionary());
            }
        }
    }
    // The tests ask for exactly 1: with 0 the code leads nowhere, and with 2 two sections claim
    // it.
    int32_t UnitsWithCode(int32_t code) const {
        return int32_t(
            std::ranges::count_if(unitSections, [&](auto name) { return Section(name).Contains(IntKey(code)); }));
    }
    // A table that names a modifier is a rule: it is checked and not searched further, while any
    // other table is gone through key by key. Elements of a list keep the place of the list, as
    // only keys add to the path.
    void CheckRules(const Value& written, const std::string& place) {
        if (const List* list = written.AsList()) {
            for (const Value& element : *list) CheckRules(element, place);
        }
        const Dictionary* table = written.AsDictionary();
        if (table == nullptr) return;
        if (const std::string* name = (*table)["modifier"].AsText()) {
            EXPECT_TRUE(ModifiersCaller::Knows(*name)) << place << ": " << *name;
            if (const std::string* script = (*table)["lua_function"].AsText()) _called.push_back(*script);
            return;
        }
        for (const auto& [key, value] : *table) CheckRules(value, place + "/" + key);
    }

    // Script names gathered by CheckRules, in the order found and with repeats, for the test below
    // to assert.
    std::vector<std::string> _called;
};

TEST_F(Roster, RulesNameWhatIsThere) {
    EXPECT_EQ(config.Conflicts(), std::vector<std::string>());
    CheckRules(config.Sections(), "");
    ASSERT_FALSE(_called.empty());
    std::string code = PracticeContent::Scripts(folder + "/lua/lua_code");
    // Each name becomes a Lua assert on its value, which throws where the name is nil. The
    // functions are looked up and not called.
    for (const std::string& name : _called) code += "assert(" + name + ", '" + name + " is not there')\n";
    ScriptHost host;
    EXPECT_NO_THROW(host.Run(code, "rules"));
}

// The program's text tells which commands somebody sends, and which of them act on the player himself.
TEST_F(Roster, RulesKnowEveryCommandWhereItIsSent) {
    // Captures the class, the word before Command in its base, such as Global, and the name that
    // is sent.
    static const Regex declared(R"~(class (\w+)\s*: public (\w*)Command<"(\w+)">)~");
    // The second group is found when GlobalCode follows the opening bracket directly, which aims a
    // command of another kind at the player himself.
    static const Regex made(R"(\b(?:New|CommandOn|TriedOn)<(\w+)>(\(ActionBase::GlobalCode)?)");
    struct Sent {
        std::string Name;
        bool ByPlayer;
    };
    std::map<std::string, Sent, std::less<>> commands;
    for (const std::string& path : PracticeFiles::Below("src/sync/commands", ".h")) {
        const std::string text = PracticeFiles::Text(path);
        for (const RegexMatch& found : declared.All(text))
            commands[std::string(*found.Group(1))] = {std::string(*found.Group(3)), found.Group(2) == "Global"};
    }
    ASSERT_FALSE(commands.empty()) << "the tests run in the project's folder";

    const Dictionary& actions = Section("actions");
    // The player has an item entry of his own under GlobalCode, and its classes decide which
    // actions count as his.
    const Value ofPlayer = (*Section("items")[IntKey(ActionBase::GlobalCode)].AsDictionary())["classes"];
    // Actions are laid out by class, then state, then command. A command on the player must stand
    // under one of his classes; for others the text does not tell the target, so a match under any
    // class will do.
    const auto isKnown = [&](const Sent& command, bool byPlayer) {
        return std::ranges::any_of(actions, [&](const auto& ofClass) {
            const bool counts = !byPlayer || rules::Lists(ofPlayer, ofClass.first);
            return counts && std::ranges::any_of(*ofClass.second.AsDictionary(), [&](const auto& ofState) {
                       const Dictionary* known = ofState.second.AsDictionary(); // Shared steps have no state.
                       return known && known->Contains(command.Name);
                   });
        });
    };
    // A set, so a command sent from many places counts once. The comparison at the end also fails
    // when one of the expected names becomes known.
    std::set<std::string> unknown;
    for (const std::string& path : PracticeFiles::Below("src", ".cpp")) {
        if (path.ends_with("Test.cpp") || path.starts_with("src/debug/")) continue;
        const std::string text = PracticeFiles::Text(path);
        for (const RegexMatch& found : made.All(text)) {
            const auto command = commands.find(*found.Group(1));
            if (command == commands.end()) continue;
            const bool byPlayer = command->second.ByPlayer || found.Group(2);
            if (!isKnown(command->second, byPlayer)) unknown.insert(command->second.Name);
        }
    }
    // Only factories of an older kind are stopped, and the roster has none.
    EXPECT_EQ(unknown, (std::set<std::string>{"resume_production", "stop_production"}));
}

TEST_F(Roster, EveryCodeLeadsSomewhere) {
    ForEachThing([&](std::string_view section, const Dictionary& thing) {
        // An upgrade stays in the thing's own section, while the codes after it may lead into any
        // of the unit sections.
        for (const char* key : {"UpgradeTo", "UpgradeFrom"})
            EXPECT_TRUE(!thing.Contains(key) || Section(section).Contains(thing[key].ToText())) << key;
        for (const char* key : {"BulletItemCode", "PerkItemCode", "perk_code", "OnDestroyedItemCode", "SpecialsCode",
                                "SpawnOnDeathCode", "SpawnCode", "AttackSpawnCode", "hero_code", "control_perk_code",
                                "ground_units_code", "air_units_code", "unit_code_on_cast", "unit_code_on_cast_perk"})
            EXPECT_TRUE(!thing.Contains(key) || UnitsWithCode(Int(thing, key)) == 1) << key;
        for (const char* key : {"CanBuildClasses", "UpgradeClasses"}) {
            if (!thing.Contains(key)) continue;
            // These lists name classes, and a class begins with its first level: class 100 needs
            // the code 101.
            for (const Value& classId : *thing[key].AsList()) EXPECT_EQ(UnitsWithCode(Int(classId) + 1), 1) << key;
        }
        if (section == "heroes")
            EXPECT_EQ(UnitsWithCode(Int(thing, "BaseAbilityPerkClass") + Int(thing, "BaseAbilityPerkLevel")), 1);
        // Items and cards are left out because UnitsWithCode does not look there.
        if (section != "items" && section != "cards") EXPECT_EQ(UnitsWithCode(Int(thing, "code")), 1);
    });
}

TEST_F(Roster, WhatAFactoryBuildsALaboratoryTeaches) {
    std::set<std::string> built, taught;
    ForEachThing([&](std::string_view, const Dictionary& thing) {
        for (const std::string& name : DictionaryUtils::GetListOrEmpty(&thing, "CanBuildClasses")) built.insert(name);
        for (const std::string& name : DictionaryUtils::GetListOrEmpty(&thing, "UpgradeClasses")) taught.insert(name);
    });
    EXPECT_FALSE(built.empty());
    std::vector<std::string> staysAtItsFirstLevel;
    // Both are sets and therefore sorted, as set_difference needs.
    std::ranges::set_difference(built, taught, std::back_inserter(staysAtItsFirstLevel));
    EXPECT_EQ(staysAtItsFirstLevel, std::vector<std::string>());
}

TEST_F(Roster, TheFactoryKnowsEveryClass) {
    std::set<std::string> unknown;
    ForEachThing([&](std::string_view, const Dictionary& thing) {
        for (const char* key : {"builder_class_name", "battle_class_name", "defender_class_name"}) {
            const ClassInfo* type = ClassInfo::Named(thing[key].ToText());
            // A name must be registered and its class must derive from MapObject; a thing without
            // the key passes.
            if (thing.Contains(key) && !(type && type->IsA(ClassInfo::Of<MapObject>())))
                unknown.insert(thing[key].ToText());
        }
    });
    EXPECT_EQ(unknown, std::set<std::string>());
}

TEST_F(Roster, EventsComeAgainEveryWeekAndAVariantMayMoveThem) {
    constexpr int32_t monday = 1700438400, day = 86400;
    const auto startOf = [&](int64_t now, const Dictionary* variant) {
        const PracticeConfig then(folder + "/config", variant, now);
        return FindPath(then.Sections().get(), {"items", "500202", "campaign_start"})->ToInt();
    };
    // The last second of a week still gets that week's event, 3.5 days after its Monday. One
    // second later the start is 10.5 days after it, the middle of the next week.
    EXPECT_EQ(startOf(monday + 7 * day - 1, nullptr), monday + 7 * day / 2);
    EXPECT_EQ(startOf(monday + 7 * day, nullptr), monday + 21 * day / 2);
    // The variant's config puts the start on the Monday itself. The Situation is a temporary that
    // lives until the whole expression ends, so the pointer holds during the call.
    EXPECT_EQ(startOf(monday, Situation(folder, "veteran").Recipe()["config"].AsDictionary()), monday);
}

TEST_F(Roster, WhatThePlayerMeetsHasAName) {
    const Ref<Dictionary> texts = PracticeContent::Texts(folder, "en");
    ForEachThing([&](std::string_view section, const Dictionary& thing) {
        if (rules::Lists(thing["classes"], "released")) return;
        // The asteroid is asked for first, so an item that is one needs asteroid_ and not
        // shop_item_. A name for the class serves all its levels, and a name for the code serves
        // one.
        const std::string prefix = rules::Lists(thing["classes"], "asteroid") ? "asteroid_"
                                   : section == "items"                       ? "shop_item_"
                                   : section == "cards"                       ? "card_"
                                                                              : "unit_";
        EXPECT_TRUE(texts->Contains(prefix + thing["class_id"].ToText()) ||
                    texts->Contains(prefix + thing["code"].ToText()));
    });
}

TEST_F(Roster, TheGameKnowsEveryModule) {
    ForEachThing([&](std::string_view, const Dictionary& thing) {
        if (thing["type"].ToText() == "module") EXPECT_TRUE(ModuleConfig::Create(&thing));
    });
}

// A drone would fly to it and wait for the end of a work that nobody does.
TEST_F(Roster, WhatComesReadyNeedsNoBuilder) {
    constexpr int32_t dataCenterFoundation = 50200;
    ForEachThing([](std::string_view, const Dictionary& thing) {
        const Value& classes = thing["classes"];
        if (rules::Lists(classes, "obstacle") || rules::Lists(classes, "statue") ||
            Int(thing, "code") == dataCenterFoundation) {
            // A thing without need_builder counts as 0 and passes.
            EXPECT_EQ(Int(thing, "need_builder", 0), 0);
        }
    });
}

// Nothing needs money: whatever a command center allows fits into the storages that it allows.
TEST_F(Roster, EveryPriceFitsIntoTheStoragesOfItsTime) {
    std::map<int32_t, Ref<Dictionary>> worlds;
    for (const Situation& player : Situation::OfComputerPlayers(folder)) {
        // A computer player with center 8 who is 2 behind has reached 6. The first player found
        // for a center provides its world.
        const int32_t reached = Int(player.Recipe(), "center") - Int(player.Recipe(), "behind");
        if (!worlds.contains(reached)) worlds[reached] = WorldMaker::Make(*config.Sections(), player, firstSecond);
    }
    const auto expectRoom = [&](int32_t level, const Value& resource, const Value& price) {
        // Takes the world with the lowest center that is not below the level. There has to be one
        // at 12 or above, or lower_bound returns the end.
        const Dictionary* world = worlds.lower_bound(std::clamp(level, 1, 12))->second.get();
        if (const Value* limit = FindPath(world, {"user", "limits", resource.ToText()}))
            EXPECT_LE(price.ToInt(), limit->ToInt()) << resource.ToText() << " at center " << level;
    };
    ForEachThing([&](std::string_view section, const Dictionary& thing) {
        const bool isCenter = Int(thing, "class_id") == 40100;
        // A center is paid for from the level before it: level 5 must fit at 4, and level 1 is
        // clamped from 0 to 1.
        const int32_t level = isCenter ? Int(thing, "level") - 1 : Int(thing, "CommandCenterLevel", 12);
        if (thing.Contains("BuildCost")) expectRoom(level, thing["BuildResource"], thing["BuildCost"]);
        if (!thing.Contains("UpgradeCost") || !thing.Contains("UpgradeTo")) return;
        const Dictionary& better = *Section(section)[thing["UpgradeTo"].ToText()].AsDictionary();
        // The price stands on the old level, but what permits the upgrade stands on the new one. A
        // ResearchLevel of 5 asks for center 6 even where CommandCenterLevel is 4.
        expectRoom(std::max(Int(better, "CommandCenterLevel"), Int(better, "ResearchLevel", 0) + 1),
                   thing["UpgradeResource"], thing["UpgradeCost"]);
    });
}

TEST_F(Roster, TasksBeginWhereTheirGoalIsAllowed) {
    const Dictionary &quests = Section("quests"), &items = Section("items");
    const auto goalOf = [](const Dictionary& task) { return Strings::Split(task["goal"].ToText(), '/'); };
    // The center that a player has at least when the task begins
    const std::function<int32_t(const Dictionary&)> centerOf = [&](const Dictionary& task) {
        // Follows _start_after back through the chain, which must not return to itself, and keeps
        // the highest center found. A former task with the goal 40100 and the target 40104 proves
        // center 4.
        int32_t center = Int(task, "_from_center", 1);
        if (const Dictionary* former = quests[task["_start_after"].ToText()].AsDictionary()) {
            center = std::max(center, centerOf(*former));
            if (goalOf(*former).back() == "40100") center = std::max(center, Int(*former, "target") - 40100);
        }
        return center;
    };
    int32_t checked = 0;
    for (const auto& [id, entry] : quests) {
        const Dictionary& task = *entry.AsDictionary();
        const std::vector<std::string> goal = goalOf(task);
        // Only goals with three parts under user are compared. Those about the center itself raise
        // the limit and are not bound by it.
        if (goal.size() != 3 || goal[0] != "user" || goal[2] == "40100") continue;
        const int32_t center = centerOf(task), target = Int(task, "target");
        if (goal[1] == "buildings") {
            ++checked;
            // For a building the target is a number, and the center's entry holds under the
            // building's class how many it allows.
            EXPECT_LE(target, Int(*items[IntKey(40100 + center)].AsDictionary(), goal[2])) << id;
        } else if (goal[1] == "upgrades") {
            ++checked;
            // For an upgrade the target is a code, whose own entry says which center it needs.
            EXPECT_LE(Int(*items[IntKey(target)].AsDictionary(), "CommandCenterLevel"), center) << id;
        }
    }
    EXPECT_GT(checked, 0);
}

TEST_F(Roster, TheScreensShowWhatThePlayerHas) {
    const auto constant = [&](std::string_view name) {
        return FindPath(config.Sections().get(), {"constants", name, "value"})->ToText();
    };
    EXPECT_EQ(constant("gold_ore_storage_cc_level"),
              (*Section("items")["30601"].AsDictionary())["CommandCenterLevel"].ToText());
    // Counted below for exactly one match, so a class listed twice fails like one that is missing.
    const std::vector<std::string> arranged = Strings::Split(constant("edit_mode_classes_wl"), '/');
    ForEachThing([&](std::string_view, const Dictionary& thing) {
        if (rules::Lists(thing["classes"], "rotatable") || rules::Lists(thing["classes"], "switchable"))
            EXPECT_EQ(std::ranges::count(arranged, thing["class_id"].ToText()), 1) << "layouts forget its direction";
    });
}

// Traces a class of three levels. Hp is 1001 * 1.5 * 1.5 = 2252.25 at the third and is written as
// 2250; R goes 1, 3 and would reach 5, but most holds it at 4. E has two values, so level 3 keeps
// the last, 8, while L gathers x, nothing and y. By level 3 up has joined the classes and the null
// has taken Shop away; r from rising is missing there, as is UpgradeTo. Whole texts are compared,
// so the order of keys counts too.
TEST(PracticeLevels, AClassGrowsByItsRules) {
    const Value kinds = Json::Read(R"({"tower": {"classes": ["a"], "rising": ["r"], "Shop": 1, "times": {"Hp": 1.5},
                                                 "from_level": {"2": {"classes": ["up"], "Shop": null}}}})");
    const Value written = Json::Read(R"({"like": "tower", "levels": 3, "classes": ["b"], "Hp": 1001, "R": 1,
        "plus": {"R": 2}, "most": {"R": 4}, "E": {"each": [7, 8]}, "L": {"adds": [["x"], [], ["y"]]}})");
    Dictionary section;
    PracticeLevels(kinds.AsDictionary()).Expand("100", *written.AsDictionary(), section);
    EXPECT_EQ(Json::Write(section["101"]),
              R"({"code":101,"class_id":100,"level":1,"UpgradeTo":102,"classes":["a","b","r"],)"
              R"("Shop":1,"Hp":1001,"R":1,"E":7,"L":["x"]})");
    EXPECT_EQ(Json::Write(section["103"]), R"({"code":103,"class_id":100,"level":3,"UpgradeFrom":102,)"
                                           R"("classes":["a","b","up"],"Hp":2250,"R":4,"E":8,"L":["x","y"]})");
}

} // namespace
} // namespace orvanta
