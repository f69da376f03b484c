#include "practice/PracticeGame.h"

#include "core/settings/StartSettings.h"
#include "engine/scene/Application.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticePlayer.h"
#include "practice/TestPlayer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(PracticeGameTest, ACommandWithoutItsAnswerIsNoSuccess) {
    StartSettings::Set("protocol_key", std::string(64, '7'));
    StartSettings::Set("protocol_iv", std::string(32, '1'));
    PracticeGame game("", Application::DataFolder(), Application::StreamingFolder(), "camp");
    game.SetJudge("greet", [](PracticeExchange&, const Dictionary&) { return std::string(); });
    game.OnCommand("greet", [](PracticeExchange&, const Dictionary& command) {
        if (!command.Contains("whom")) throw Error("There is nobody to greet");
    });
    SystemRequest request;
    const auto errorOf = [&](const Ref<Dictionary>& command) {
        request.StringifiedActions = {Json::Write(command)};
        return practice::TestPlayer::ErrorOf(game.Answer(*game.PlayerOf("Ada"), request));
    };
    EXPECT_EQ(errorOf(rules::Record({{"cmd", "greet"}, {"_command_counter", 1}, {"at", 0}, {"whom", "Bo"}})), "");
    EXPECT_EQ(errorOf(rules::Record({{"cmd", "greet"}, {"_command_counter", 2}, {"at", 0}})), "action_failed");
}

} // namespace
} // namespace orvanta
