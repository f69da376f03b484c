// The rules and scripts of the practice game on the world of a situation, without a server.
#pragma once

#include "app/signals/ApplyChangesSignal.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Application.h"
#include "practice/PracticeConfig.h"
#include "practice/PracticeContent.h"
#include "practice/worlds/WorldMaker.h"
#include "scripting/lua/TestScripts.h"

namespace orvanta {

// The constructor loads the configuration first, then the world of "camp", and only then makes the
// scripts, which are bound to that game.
class TestPracticeRules : public testing::Test {
protected:
    static constexpr int32_t firstSecond = 1000;

    TestPracticeRules() {
        game.LoadConfigs(Json::Write(config.Sections()));
        Begin("camp");
        game.signals.Declare<ApplyChangesSignal>();
        scripts.emplace(game, PracticeContent::Scripts(folder + "/lua/lua_code"));
    }
    // A test may call this again to move the same game to another situation; its world too starts
    // at firstSecond.
    void Begin(const std::string& situation) {
        game.LoadWorld(Json::Write(WorldMaker::Make(*config.Sections(), Situation(folder, situation), firstSecond)));
    }

    // The order of the members matters: config is read from folder, and scripts go before the game
    // they use.
    const std::string folder = Application::StreamingFolder();
    const PracticeConfig config{folder + "/config"};
    TestGame game{"{}"};
    std::optional<TestScripts> scripts;
};

} // namespace orvanta
