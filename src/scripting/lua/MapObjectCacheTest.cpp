/*
 * Reads one small JSON object through the typed getters and checks that a missing field, or one of
 * the wrong kind, costs only the default.
 */
#include "scripting/lua/MapObjectCache.h"

#include "engine/base/text/Json.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(MapObjectCacheTest, AnOddFieldGivesTheDefault) {
    const MapObjectCache cache(
        Json::Read(R"({"speed": 12, "words": "7", "name": "hero", "list": [], "yes": true})").AsDictionary());
    // The default 5 occurs nowhere in the object, so a value read by mistake would show.
    for (const char* number : {"name", "list", "nothing"}) EXPECT_EQ(cache.GetIntValue(number, 5), 5) << number;
    EXPECT_EQ(cache.GetIntValue("speed", 5), 12);
    EXPECT_EQ(cache.GetIntValue("words", 5), 7);
    for (const char* text : {"speed", "list", "nothing"}) EXPECT_EQ(cache.GetStringValue(text, "x"), "x") << text;
    EXPECT_EQ(cache.GetStringValue("name", "x"), "hero");
    for (const char* flag : {"speed", "list", "nothing"}) EXPECT_TRUE(cache.GetBoolValue(flag, true)) << flag;
    // The default is false here, so only the field itself can give true.
    EXPECT_TRUE(cache.GetBoolValue("yes", false));
}

} // namespace
} // namespace orvanta
