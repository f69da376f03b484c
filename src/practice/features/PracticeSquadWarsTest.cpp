#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFiles.h"
#include "practice/TestServer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;

// The war is fought while the game is closed.
TEST(PracticeSquadWarsTest, UnitsThatASquadHasGivenDefendTheWarBaseInEveryAbsence) {
    LiveFrames frames;
    practice::TestServer server(frames, "veteran");
    TestPlayer player(frames, "defender");
    player.Connect();
    player.Synchronise({}, true);
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        Dictionary& online = *FindPath(&saved, {"Players", "defender", "Kept", "online"})->AsDictionary();
        ASSERT_TRUE(online["dntws"].AsDictionary()); // It is open for them.
        online.Set("dntwu", rules::Record({{"101", 7}}));
    });
    server.Rest(9 * 3600);
    int32_t attacks = 0;
    for (const std::string& path : PracticeFiles::Below(server.Folder() + "/raids", ".json")) {
        const Ref<Dictionary> raid = KeptJson::Read(path);
        const Dictionary& defender = *(*raid)["Defender"].AsDictionary();
        if (defender["Uid"].ToText() != player.Uid) continue;
        ++attacks;
        const Value* units = FindPath(defender["World"].AsDictionary(), {"online", "dntwu", "101"});
        EXPECT_EQ(units ? units->ToInt() : 0, 7);
    }
    EXPECT_GT(attacks, 0);
}

} // namespace
} // namespace orvanta
