/*
 * Checks on a copy of the real content that a saved file gives a new version to its own part only,
 * and that a new week is noticed as well. Versions are compared by their checksums, and one part
 * is unpacked again to see what a client would read.
 */
#include "practice/PracticeContent.h"

#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"
#include "engine/scene/Application.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class PracticeContentTest : public testing::Test {
protected:
    PracticeContentTest() {
        // Needed before any content is made, as its constructor already encrypts the downloads.
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '7'));
    }
    ~PracticeContentTest() override {
        // The settings outlast the fixture, so the keys of this test are taken out again.
        StartSettings::Set("protocol_key", "");
        StartSettings::Set("protocol_iv", "");
    }

    static Ref<Dictionary> Part(const PracticeContent& content, std::string_view name) {
        const Value* listed = FindPath(content.Latest().Versions.get(), {"config_parts", name, "md5"});
        Bytes plain;
        // Undoes Packed in reverse: first decrypt, then decompress.
        GUnzip(DecryptAesCbc(*content.Download(listed->ToText()), StartSettings::Binary("protocol_key"),
                             StartSettings::Binary("protocol_iv")),
               plain);
        return Json::Read({reinterpret_cast<const char*>(plain.data()), plain.size()}).AsDictionary();
    }
};

TEST_F(PracticeContentTest, ASavedFileChangesItsPartAlone) {
    // The process's number keeps tests that run side by side out of each other's folder.
    const std::string folder = Application::DataFolder() + "/content" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    for (const char* part : {"/config", "/situations"})
        std::filesystem::copy(Application::StreamingFolder() + part, folder + part,
                              std::filesystem::copy_options::recursive);
    constexpr int64_t now = 1'800'000'000, week = 7 * 86400;
    PracticeContent content(folder, "camp", now);
    const auto version = [&](std::string_view part) {
        return FindPath(content.Latest().Versions.get(), {"config_parts", part, "md5"})->ToText();
    };
    const std::string units = version("units"), game = version("game");
    EXPECT_FALSE(content.Refresh(now));
    // The stream closes at the end of this statement, so the file is complete before Refresh
    // looks. Constants have no part of their own and so belong to "game".
    std::ofstream(folder + "/config/game.json") << R"({"constants": {"buffs_round": 2}})";
    EXPECT_TRUE(content.Refresh(now));
    EXPECT_EQ(version("units"), units);
    EXPECT_NE(version("game"), game);
    EXPECT_TRUE(content.Download(game)); // somebody may be loading it
    EXPECT_TRUE(content.Refresh(now + week)) << "whose events have other dates";
    EXPECT_EQ(FindPath(Part(content, "game").get(), {"configs", "constants", "buffs_round", "value"})->ToInt(), 2);
    std::filesystem::remove_all(folder);
}

} // namespace
} // namespace orvanta
