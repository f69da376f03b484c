/*
 * Checks the built-in constants, the choice of an entry's value field, the handling of misfit
 * values and the parsing of positions. The constants are static and outlive each test, so the test
 * that overwrites them puts them back.
 */
#include "config/ConfigConstants.h"

#include "engine/base/Maths.h"
#include "engine/base/text/Json.h"
#include "model/rules/TestGame.h"

namespace orvanta {
namespace {

TEST(ConfigConstants, BuiltInValues) {
    // A constant added to or removed from the table changes this count.
    EXPECT_EQ(AllConstants().size(), 336u);
    EXPECT_EQ(ConfigConstants::fragments_weights, (std::vector<std::string>{"25", "22", "20", "18", "15"}));
    EXPECT_EQ(ConfigConstants::asteroid_4, "-24/1/6.6");
    EXPECT_FALSE(ConfigConstants::WallsCollision);
}

TEST(ConfigConstants, ValueOfAnEntry) {
    const auto value = [](const char* json) {
        return ConfigConstants::GetConstantValue(Json::Read(json).AsDictionary()).ToText();
    };
    EXPECT_EQ(value(R"({"value": 7})"), "7");
    EXPECT_EQ(value(R"({"type_prefix": "ios_", "ios_value": 8, "value": 7})"), "8");
    // The prefixed field is absent, and the plain one does not stand in for it.
    EXPECT_EQ(value(R"({"type_prefix": "ios_", "value": 7})"), "");
    EXPECT_EQ(value(R"({"type_prefix": 3, "value": 7})"), "7");
}

TEST(ConfigConstants, AnOddOneKeepsItsValue) {
    std::vector<std::function<void()>> restorers;
    // Keeps a typed copy of each field beside its address, since InitConstants writes through the
    // same pointers.
    for (const ConstantEntry& entry : AllConstants())
        std::visit([&](auto* place) { restorers.push_back([place, value = *place] { *place = value; }); }, entry.Place);
    const TestGame game{R"({"constants": {"max_shield_attacks": {"value": "many"}, "lua_tutorial_delay": {"value": []},
                            "fragments_daily_limit": {"value": 77}}})"};
    ConfigConstants::InitConstants();
    // Copied before the restore, which would wipe out what InitConstants wrote. Of the three, only
    // 77 fits its constant.
    const std::array found{ConfigConstants::max_shield_attacks, ConfigConstants::lua_tutorial_delay,
                           ConfigConstants::fragments_daily_limit};
    for (const auto& restore : restorers) restore();
    EXPECT_EQ(found, (std::array{10, 10, 77}));
}

TEST(ConfigConstants, Positions) {
    EXPECT_EQ(ConfigConstants::ConvertStringToVector("-24/1/6.6"), (Vector3{-24, 1, 6.6f}));
    EXPECT_EQ(ConfigConstants::ConvertStringToVector("5/x/7"), (Vector3{5, 0, 0}));
    EXPECT_EQ(ConfigConstants::ConvertStringToVector("5/6"), Vector3());
}

} // namespace
} // namespace orvanta
