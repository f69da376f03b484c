#include "practice/PracticeProcess.h"

#include "core/log/LogManager.h"
#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Application.h"
#include "practice/PracticeServer.h"
#include "practice/PracticeSettings.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace orvanta {
namespace {

constexpr std::string_view readyLine = "The practice server is ready: ";

// One server a folder: a new one waits for the end of the last.
void TakeFolder(const std::string& folder) {
    std::filesystem::create_directories(folder);
    const int lock = open((folder + "/server.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    for (int32_t tries = 0; lock < 0 || flock(lock, LOCK_EX | LOCK_NB) != 0; ++tries) {
        if (lock < 0 || tries == 100) throw Error("Another practice server works in " + folder);
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}

// Whoever has started us holds the other end.
void EndWithStarter() {
    struct stat input {};
    if (fstat(STDIN_FILENO, &input) != 0 || !S_ISFIFO(input.st_mode)) return;
    std::thread([] {
        char ignored;
        while (read(STDIN_FILENO, &ignored, 1) > 0) {
        }
        Frame::Post([] { Application::Quit(); });
    }).detach();
}

Task<> StartServer(PracticeServer& server, std::string settings) {
    try {
        co_await server.Start();
        std::printf("%s%s\n", std::string(readyLine).c_str(), settings.c_str());
        std::fflush(stdout);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The practice server can't start: %s\n", error.what());
        Application::Quit(1);
    }
}

std::string ReadLine(int from) {
    std::string line;
    for (char letter; read(from, &letter, 1) == 1 && letter != '\n';) line += letter;
    return line;
}

} // namespace

int32_t PracticeProcess::Run(ApplicationOptions options, const std::string& situation) {
    umask(077); // keys and players are nobody else's business
    options.SkipDrawing = true;
    Application application(std::move(options));
    Application::SetTargetFrameRate(500); // an answer takes a few frames
    const std::string folder = Application::DataFolder();
    TakeFolder(folder);
    PracticeSettings settings(folder + "/settings.json");
    PracticeServer server(settings, folder, Application::StreamingFolder(), situation);
    EndWithStarter();
    Frame::Post([&] { StartServer(server, settings.Path()).Forget(); });
    return application.Run("");
}

PracticeProcess::PracticeProcess(const std::string& dataFolder, const std::string& contentFolder,
                                 const std::string& situation, bool startOver) {
    const Situation known(contentFolder, situation); // The player shall hear of a mistake, not the server's log.
    if (startOver) std::filesystem::remove(dataFolder + "/players.json");
    int life[2], answer[2];
    if (pipe2(life, O_CLOEXEC) != 0 || pipe2(answer, O_CLOEXEC) != 0) throw Error("There are no pipes left");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, life[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, answer[1], STDOUT_FILENO);
    const std::string log = dataFolder + "/server.log"; // what it says would only disturb the game's own log
    std::filesystem::create_directories(dataFolder);
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, log.c_str(), O_CREAT | O_WRONLY | O_TRUNC, 0600);
    std::vector<std::string> words = {"orvanta",   "--peer",      "--data",      dataFolder,
                                      "--content", contentFolder, "--situation", situation};
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    const int failure = posix_spawn(&_process, "/proc/self/exe", &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(life[0]);
    close(answer[1]);
    _life = life[1];
    const std::string line = failure == 0 ? ReadLine(answer[0]) : "";
    close(answer[0]);
    if (!line.starts_with(readyLine)) throw Error("The practice server did not start, see " + log);
    setenv("ORVANTA_SETTINGS", line.substr(readyLine.size()).c_str(), 1);
}

PracticeProcess::~PracticeProcess() {
    close(_life);
    waitpid(_process, nullptr, 0);
}

} // namespace orvanta
