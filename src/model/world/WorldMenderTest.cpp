/*
 * Runs small worlds, written as JSON, through the mending and compares the whole written result,
 * so a lost, added or reordered field fails as well. The first test mends against a tiny
 * configuration of its own; the second needs none, since completing the tutorial takes the world
 * alone.
 */
#include "model/world/WorldMender.h"

#include "engine/base/text/Json.h"
#include "model/rules/TestGame.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(WorldMenderTest, WhatNoRuleCanReadGoes) {
    // Items 101 and 103 share class 100, so a level of that class has two candidates. Class 300
    // belongs to a unit, and the map below has nothing of it.
    const TestGame game(R"({"items": {"101": {"code": 101, "class_id": 100}, "103": {"code": 103, "class_id": 100},
                                      "201": {"code": 201, "class_id": 200}},
                            "units": {"301": {"code": 301, "class_id": 300}}})");
    const auto mended = [&game](std::string_view world) {
        const Ref<Dictionary> read = Json::Read(world).AsDictionary();
        MendWorld(*read, game.queries);
        return Json::Write(read);
    };
    EXPECT_EQ(mended(R"({"invasion": [], "army": null, "quests": {"1": [], "2": {"status": 1}}, "preview": true,)"
                     R"( "online": {"version": 3, "dw": null}})"),
              R"({"quests":{"2":{"status":1}},"preview":true,"online":{"version":3,"dw":null}})");
    // Whatever the odd level is, upgrade 100 becomes 103, the higher of 101 and 103 on the map,
    // and 300 goes for want of a building. The known 201 stays.
    for (const char* odd : {"\"odd\"", "null", "2000000000", "[]"}) {
        const std::string level = odd;
        EXPECT_EQ(mended(R"({"map": {"1": {"code": 101}, "2": {"code": 103}, "3": {"code": 201, "cells": [1]}}, )"
                         R"("user": {"upgrades": {"100": )" +
                         level + R"(, "200": 201, "300": )" + level + "}}}"),
                  R"({"map":{"1":{"code":101},"2":{"code":103},"3":{"code":201,"cells":[1]}},)"
                  R"("user":{"upgrades":{"100":103,"200":201}}})")
            << odd;
    }
}

TEST(WorldMenderTest, TheTutorialOfAnyWorldCanBeCompleted) {
    for (const char* tutor : {"{}", R"({"tutor":"odd"})", R"({"tutor":{"completed":"odd"}})"}) {
        const Ref<Dictionary> world = Json::Read(std::string(R"({"user":)") + tutor + "}").AsDictionary();
        CompleteTutorial(*world);
        EXPECT_EQ(Json::Write(world), R"({"user":{"tutor":{"completed":1}}})") << tutor;
    }
}

} // namespace
} // namespace orvanta
