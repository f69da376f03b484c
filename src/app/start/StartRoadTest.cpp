/*
 * Starts the built game as a child process and follows its output to see that it gets as far as
 * the home base. Start connects the child's output to a pipe, Says reads the pipe up to a wanted
 * text, and Stop ends the child and collects it. The data folder lasts for one test, so several
 * starts within it share their data.
 */
#include "engine/scene/Application.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace orvanta {
namespace {

// The program itself, beside this one, plays against its practice server over real sockets.
class StartRoadTest : public testing::Test {
protected:
    StartRoadTest() {
        char name[] = "/tmp/orvanta-test-XXXXXX";
        folder = mkdtemp(name);
    }
    ~StartRoadTest() override {
        // The child must be gone before its folder is removed. This also covers a test that
        // stopped early.
        Stop();
        std::filesystem::remove_all(folder);
        free(text);
    }
    void Start(const std::string& program) {
        int ends[2];
        // O_CLOEXEC keeps the raw pipe ends out of the child; just the copies on its stdout and
        // stderr remain there.
        ASSERT_EQ(pipe2(ends, O_CLOEXEC), 0);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDERR_FILENO);
        // A hanging program is ended after 60 seconds. That closes the pipe, so Says returns false
        // instead of waiting forever.
        std::vector<std::string> words{"timeout", "60", program, "--practice", "--headless", "--data", folder};
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        arguments.push_back(nullptr);
        // TaskInitLogs looks for this variable and without it keeps the log off the console, which
        // would leave nothing to read.
        setenv("ORVANTA_LOG", "1", 1);
        ASSERT_EQ(posix_spawnp(&process, "timeout", &actions, nullptr, arguments.data(), environ), 0);
        unsetenv("ORVANTA_LOG");
        posix_spawn_file_actions_destroy(&actions);
        // While this process held a writing end, the pipe would have no end of file and Line would
        // wait forever.
        close(ends[1]);
        log = fdopen(ends[0], "r");
    }
    void Stop() {
        if (process == 0) return;
        kill(process, SIGTERM);
        // Reading on to the end keeps the child from blocking on a full pipe while it shuts down.
        while (Line()) {
        }
        // The zero makes a second Stop, such as the destructor's, return at once.
        waitpid(std::exchange(process, 0), nullptr, 0);
        fclose(log);
    }
    bool Line() { return getline(&text, &size, log) > 0; }
    bool Says(std::string_view wanted) { // reads on until it does; everything on the way is kept for the failure
        while (Line()) {
            said += text;
            if (std::string_view(text).find(wanted) != std::string_view::npos) return true;
        }
        return false;
    }

    std::string folder, said;
    pid_t process = 0;
    FILE* log = nullptr;
    char* text = nullptr;
    size_t size = 0;
};

TEST_F(StartRoadTest, TheFirstStartAndTheNextOneReachTheHomeBase) {
    const std::string program = Application::InstallFolder() + "/orvanta";
    if (!std::filesystem::exists(program)) GTEST_SKIP() << "the program is not built";
    // The first start finds an empty folder, the second one what the first left there.
    for (int32_t start = 0; start < 2; ++start) {
        said.clear();
        Start(program);
        // Each Says reads on after the line where the last one stopped, so the four texts must
        // come in this order and on separate lines.
        EXPECT_TRUE(Says("TaskInitializeUid took") && Says("First sync has started") && Says("Loading city scene") &&
                    Says("RecordPrewarmEnd"))
            << "start " << start << "\n"
            << said;
        Stop();
    }
}

} // namespace
} // namespace orvanta
