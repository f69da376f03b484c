/*
 * Runs a PracticeGame in a data folder of its own and checks what it does at the edges: a save
 * that can't be written, an agenda entry that is long overdue, and a command that fails halfway.
 * The fixture sets the protocol settings, builds the game in that folder and removes the folder at
 * the end. The tests then drive the game through its agenda or its command handlers, and look at
 * the file, the made world or the player's memory that results.
 */
#include "practice/PracticeGame.h"

#include "core/settings/StartSettings.h"
#include "engine/scene/Application.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticePlayer.h"
#include "practice/TestPlayer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class PracticeGameTest : public testing::Test {
protected:
    // The optional lets the game be built here in the body, after both settings are in place; a
    // plain member would be built before them.
    PracticeGameTest() {
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        game.emplace("", folder, Application::StreamingFolder(), "camp");
    }
    ~PracticeGameTest() override { std::filesystem::remove_all(folder); }

    // The process id keeps test processes that run at the same time out of each other's folder.
    const std::string folder = Application::DataFolder() + "/game" + std::to_string(getpid());
    std::optional<PracticeGame> game;
};

TEST_F(PracticeGameTest, AFullDiskStopsNothing) {
    const std::string saved = folder + "/players.json";
    std::filesystem::create_directories(saved); // Nothing can be written there.
    int32_t gifts = 0;
    game->Agenda().On("gift", [&](const auto&) { ++gifts; });
    game->Agenda().Add(1, "gift", "Ada");
    game->KeepAgenda();
    // This removes a directory only while it is empty. Afterwards the path is free for a regular
    // file.
    std::filesystem::remove(saved);
    game->KeepAgenda();
    // Two passes, one gift: the save that failed neither held the entry back nor let it run again.
    EXPECT_EQ(gifts, 1);
    EXPECT_TRUE(std::filesystem::is_regular_file(saved));
}

// They come into being when somebody first asks for them, which may be something that was due days ago.
TEST_F(PracticeGameTest, TheComputersMinesAreOfToday) {
    const int32_t today = game->Agenda().PresentSecond();
    game->Agenda().On("war", [&](const auto&) { game->ComputerPlayers(); });
    // That is about three and a half days ago, so the entry is due at the first pass, and its
    // handler is the first to ask for the computer's players.
    game->Agenda().Add(today - 300'000, "war", "");
    game->KeepAgenda();
    const Value* world = FindPath(game->ComputerPlayers()[0]->World.get(), {"user", "other", "made_at"});
    EXPECT_GE(world->ToInt(), today);
}

TEST_F(PracticeGameTest, ACommandWithoutItsAnswerIsNoSuccessAndLeavesNoTrace) {
    game->SetJudge("greet", [](PracticeExchange&, const Dictionary&) { return std::string(); });
    game->OnCommand("greet", [](PracticeExchange& exchange, const Dictionary& command) {
        // Both memories are changed before the error is thrown, so the failing command has
        // something to undo.
        for (const Ref<Dictionary>& memory : {exchange.Player.World, exchange.Player.Kept})
            memory->Set("greetings", rules::Int(*memory, "greetings", 0) + 1);
        if (!command.Contains("whom")) throw Error("There is nobody to greet");
    });
    SystemRequest request;
    const auto errorOf = [&](const Ref<Dictionary>& command) {
        request.StringifiedActions = {Json::Write(command)};
        return practice::TestPlayer::ErrorOf(game->Answer(*game->PlayerOf("Ada"), request));
    };
    EXPECT_EQ(errorOf(rules::Record({{"cmd", "greet"}, {"_command_counter", 1}, {"at", 0}, {"whom", "Bo"}})), "");
    // Without "whom" the handler throws when both counters already stand at 2; the checks below
    // expect 1 again.
    EXPECT_EQ(errorOf(rules::Record({{"cmd", "greet"}, {"_command_counter", 2}, {"at", 0}})), "action_failed");
    const PracticePlayer& ada = *game->PlayerOf("Ada");
    EXPECT_EQ(rules::Int(*ada.World, "greetings"), 1);
    EXPECT_EQ(rules::Int(*ada.Kept, "greetings"), 1);
    EXPECT_EQ(ada.LastCommand, 1) << "The next command would count as carried out";
}

} // namespace
} // namespace orvanta
