/*
 * Builds a LuaHelper for a test out of the parts of a TestGame, starts it with the given code and
 * publishes it in the static holder for as long as the object lives.
 */
#pragma once

#include "app/managers/PopupsManager.h"
#include "app/root/AppViews.h"
#include "config/AbTestHelper.h"
#include "model/rules/TestGame.h"
#include "scripting/lua/LuaHelper.h"
#include "tools/micropass/MicroPassTool.h"

namespace orvanta {

class TestScripts { // of a TestGame. While it lives, the service locator has them.
public:
    explicit TestScripts(TestGame& game, std::string_view code)
        : views(game.container)
        , popups(game.container)
        , abTests(game.container)
        , passes(game.container)
        , log(game.loggers)
        , lua(game.model, game.processor, game.queries, game.options, log, views, game.prefs, popups, passes, abTests) {
        lua.Init(code, "");
        StaticDependenciesHolder::LuaHelper = lua;
    }
    // Clears the holder whoever is in it, so two of these should not overlap.
    ~TestScripts() { StaticDependenciesHolder::LuaHelper.Clear(); }

    // Members are built in the order of declaration, whatever the initializer list says. The
    // helper takes the ones before it, so it has to stay last.
    Lazy<AppViews> views;
    Lazy<PopupsManager> popups;
    Lazy<AbTestHelper> abTests;
    LuaHelper::MicroPassFactory passes;
    LoggerOf<LuaHelper> log;
    LuaHelper lua;
};

} // namespace orvanta
