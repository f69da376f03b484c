/*
 * Tests the preferences through their public calls, then the file functions they rest on. The kill
 * test runs a saving program in a child process and looks at what it left on disc.
 */
#include "engine/scene/EnginePrefs.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/scene/Application.h"
#include "engine/scene/Files.h"

namespace orvanta {

TEST(EnginePrefsTest, KindsStayApartAndKeysAreAnyText) {
    EnginePrefs::SetInt("a/b", 5);
    EnginePrefs::SetString("ключ \n", "text");
    EnginePrefs::SetFloat("", 1.5f);
    EXPECT_EQ(EnginePrefs::GetInt("a/b"), 5);
    // A key asked for as another kind answers with the default, without a conversion.
    EXPECT_EQ(EnginePrefs::GetString("a/b", "none"), "none");
    EXPECT_EQ(EnginePrefs::GetFloat("a/b", 2), 2);
    EXPECT_EQ(EnginePrefs::GetString("ключ \n"), "text");
    EXPECT_EQ(EnginePrefs::GetFloat(""), 1.5f);
    EnginePrefs::DeleteKey("a/b");
    EXPECT_FALSE(EnginePrefs::HasKey("a/b"));
    EnginePrefs::DeleteAll();
    EXPECT_FALSE(EnginePrefs::HasKey(""));
}

TEST(EnginePrefsTest, AKilledProgramLeavesTheOldOrTheNewValue) {
    const size_t size = 1 << 20;
    ApplicationOptions options;
    options.Headless = true;
    options.DataFolder = Application::DataFolder() + "/killed";
    for (int32_t round = 0; round < 5; ++round) {
        // The child sends one byte through the pipe after each finished Save.
        int written[2];
        ASSERT_EQ(pipe(written), 0);
        const pid_t child = fork();
        if (child == 0) {
            const Application application(options);
            EnginePrefs::SetInt("small", 7);
            // Each text is a single letter repeated, so a mixture of two saves would show.
            for (char letter = 'a';; letter = letter == 'z' ? 'a' : char(letter + 1)) {
                EnginePrefs::SetString("queue", std::string(size, letter));
                EnginePrefs::Save();
                if (write(written[1], &letter, 1) != 1) _exit(1);
            }
        }
        char letter = 0;
        // Round 0 waits for one save and round 4 for five, so at least one is complete before the
        // kill, which can strike amid the next.
        for (int32_t i = 0; i <= round; ++i) ASSERT_EQ(read(written[0], &letter, 1), 1);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(written[0]);
        close(written[1]);
        const Application application(options);
        const std::string queue = EnginePrefs::GetString("queue");
        ASSERT_EQ(queue.size(), size);
        EXPECT_EQ(queue, std::string(size, queue[0]));
        EXPECT_EQ(EnginePrefs::GetInt("small"), 7);
    }
}

TEST(FilesTest, MissingAndEmptyAreTwoAnswers) {
    const std::string folder = Application::DataFolder() + "/files";
    EXPECT_EQ(Files::Read(folder + "/a"), std::nullopt);
    Files::Write(folder + "/deep/a", {});
    EXPECT_EQ(Files::Read(folder + "/deep/a"), Bytes());
    Files::Touch(folder + "/deep/b");
    EXPECT_EQ(Files::List(folder + "/deep").size(), 2u) << "nothing is left beside them";
    EXPECT_TRUE(Files::Delete(folder + "/deep/b"));
    EXPECT_FALSE(Files::Delete(folder + "/deep/b"));
    // "a" is a file here, so it cannot serve as the folder of "b".
    EXPECT_THROW(Files::Write(folder + "/deep/a/b", {}), FileError);
    // A folder exists but cannot be read as a file: that raises an error, while a missing path
    // gives nullopt.
    EXPECT_THROW(Files::Read(folder), FileError);
}

} // namespace orvanta
