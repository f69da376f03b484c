/*
 * Gives each test of a modifier its own game with an empty configuration and world, plus short
 * names for its parts. A test loads its configuration and world first, then compares trees as JSON
 * text.
 */
#pragma once

#include "model/rules/TestGame.h"

#include <gtest/gtest.h>

namespace orvanta {

class RulesFixture : public testing::Test { // for tests of single modifiers
protected:
    RulesFixture() { SetWorld("{}"); }

    void SetConfig(const std::string& configs) { game.LoadConfigs(configs); }
    void SetWorld(const std::string& world, bool dry = false) { // with a fresh change set
        // Pending dry changes go first, then the real ones, and the mode asked for is set last, so
        // loading never runs dry.
        model.DryMode = true;
        model.DryCommit(true);
        model.DryMode = false;
        game.LoadWorld(world);
        model.Commit(true, false);
        model.DryMode = dry;
    }
    static Ref<Dictionary> Tree(const std::string& json) { return Json::Read(json).AsDictionary(); }
    static std::string TextOf(const Ref<Dictionary>& tree) { return tree ? Json::Write(tree) : "null"; }

    TestGame game{"{}"};
    LibModel& model = game.model;
    LibModifiers& modifiers = game.modifiers;
    AppGlobalState& state = game.state;
};

} // namespace orvanta
