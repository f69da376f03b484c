/*
 * Checks that KeptJson falls back to the version before the last write, and that a failing save is
 * told once. The fixture's own Write and Files::Delete change single files behind its back, which
 * leaves the ".before" file as KeptJson made it.
 */
#include "practice/KeptJson.h"

#include "engine/scene/ContentTest.h"

namespace orvanta {

using KeptJsonTest = ContentTest;

TEST_F(KeptJsonTest, ADamagedFileGivesWayToTheVersionBeforeIt) {
    const std::string path = Folder() + "/players.json";
    EXPECT_FALSE(KeptJson::Read(path));
    KeptJson::Write(path, R"({"round": 1})");
    KeptJson::Write(path, R"({"round": 2})");
    EXPECT_EQ((*KeptJson::Read(path))["round"].ToInt(), 2);
    Write("players.json", R"({"rou)");
    // The second write has kept round 1 beside the file. Reading also restores it, so both names
    // now hold round 1.
    EXPECT_EQ((*KeptJson::Read(path))["round"].ToInt(), 1);
    EXPECT_TRUE(Files::Exists(path + ".damaged"));
    Files::Delete(path);
    EXPECT_EQ((*KeptJson::Read(path))["round"].ToInt(), 1) << "nor does a lost one begin the game anew";
    // The file is whole, but holds nothing that can be played.
    KeptJson::Write(path, R"({"round": "odd"})");
    int32_t round = 0;
    // The text "odd" gives no number, so `take` raises an error, and is called again with round 1.
    KeptJson::Read(path, [&](const Dictionary& tree) { round = tree["round"].ToInt(); });
    EXPECT_EQ(round, 1);
    Write("players.json", "");
    // An empty file is no JSON and a list is no object, so neither version is whole.
    Write("players.json.before", "[]");
    EXPECT_THROW(KeptJson::Read(path), FileError);
}

TEST_F(KeptJsonTest, ThePlayerIsToldOnceWhichFileCannotBeSaved) {
    // A plain file stands where the path needs a folder, so each write below it fails for the same
    // reason.
    Write("file", "no folder");
    const std::string path = Folder() + "/file/players.json";
    testing::internal::CaptureStdout();
    for (int32_t command = 0; command < 2; ++command) EXPECT_THROW(KeptJson::Write(path, "{}"), FileError);
    const std::string told = testing::internal::GetCapturedStdout();
    EXPECT_THAT(told, testing::StartsWith("The game can't be saved. " + path));
    EXPECT_EQ(std::ranges::count(told, '\n'), 1);
}

} // namespace orvanta
