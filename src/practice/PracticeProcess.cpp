/*
 * Runs the practice server as a child process of the game and starts it again when it dies. Two
 * pipes join them: the child's input, which closes when the game is gone, and its output, which
 * carries lines for the player and the ready line with the settings path. The constructor only
 * spawns. AwaitReady must follow, since it waits for that path, puts it into the environment and
 * starts the watcher thread that runs KeepAlive. Run is the child's side: it locks the data
 * folder, announces itself and quits when its input closes.
 */
#include "practice/PracticeProcess.h"

#include "core/log/LogManager.h"
#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"
#include "practice/KeptJson.h"
#include "practice/PracticeServer.h"
#include "practice/PracticeSettings.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace orvanta {
namespace {

// Run prints this before the settings path, and AwaitSettings knows the line by it and cuts it
// off.
constexpr std::string_view readyLine = "The practice server is ready: ";

// One server a folder: a new one waits for the end of the last.
void TakeFolder(const std::string& folder) {
    std::filesystem::create_directories(folder);
    // The descriptor stays open on purpose: the lock lasts until the process ends, in whatever
    // way. O_CLOEXEC keeps it from programs that the server might start.
    const int lock = open((folder + "/server.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (lock < 0) throw Error(folder + "/server.lock: " + std::strerror(errno));
    for (int32_t tries = 0; flock(lock, LOCK_EX | LOCK_NB) != 0; ++tries) {
        // A hundred pauses of 100 ms give the old server about ten seconds to end.
        if (tries == 100) throw Error("The game runs already: another practice server works in " + folder);
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}

Task<> StartServer(PracticeServer& server) {
    try {
        co_await server.Start();
        server.Prepare().Forget();
    } catch (const std::exception& error) {
        PracticeProcess::TellPlayer(error.what());
        Application::Quit(1);
    }
}

// The end of the pipe, an error and an empty line all give an empty string, which callers take for
// the end. Reading single bytes leaves the next line in the pipe for the next call.
std::string ReadLine(int from) {
    std::string line;
    for (char letter; read(from, &letter, 1) == 1 && letter != '\n';) line += letter;
    return line;
}

} // namespace

void PracticeProcess::TellPlayer(std::string_view line) {
    std::printf("%s\n", std::string(line).c_str());
    // Output into a pipe is held back until a block is full. Without the flush the game would wait
    // for a ready line that is still in the buffer.
    std::fflush(stdout);
}

void PracticeProcess::EndWithStarter(std::function<void()> end) {
    struct stat input {};
    // Only a pipe has a starter at its other end. With a terminal or a file as input, the server
    // does not end with it.
    if (fstat(STDIN_FILENO, &input) != 0 || !S_ISFIFO(input.st_mode)) return;
    std::thread([end = std::move(end)] {
        char ignored;
        // What is read doesn't matter. The loop ends when the last writing end closes, which the
        // kernel also does for a game that crashed.
        while (read(STDIN_FILENO, &ignored, 1) > 0) {
        }
        end();
    }).detach();
}

int32_t PracticeProcess::Run(ApplicationOptions options, const std::string& situation, bool startOver,
                             bool servesJourneys) try {
    // Keys and players are nobody else's business.
    umask(077);
    // The starter stops reading once we are ready.
    signal(SIGPIPE, SIG_IGN);
    options.SkipDrawing = true;
    Application application(std::move(options));
    // An answer takes a few frames.
    Application::SetTargetFrameRate(500);
    const std::string folder = Application::DataFolder();
    TakeFolder(folder);
    // This must come after TakeFolder, because until then an old server may still be using the
    // file.
    if (startOver) KeptJson::Delete(folder + "/players.json");
    PracticeSettings settings(folder + "/settings.json");
    PracticeServer server(settings, folder, Application::StreamingFolder(), situation, servesJourneys);
    // The callback runs on the thread that waits for the input, so it hands the quitting over to a
    // frame.
    EndWithStarter([] { Frame::Post([] { Application::Quit(); }); });
    TellPlayer(std::string(readyLine) + settings.Path()); // The game may connect, and starts while the rules are read.
    Frame::Post([&] { StartServer(server).Forget(); });
    return application.Run("");
} catch (const std::exception& error) {
    // This handler belongs to the whole function, so the server and the application are already
    // destroyed here.
    TellPlayer(error.what());
    return 1;
}

PracticeProcess::PracticeProcess(std::string dataFolder, std::string contentFolder, std::string situation,
                                 bool startOver, bool servesJourneys, Tell tell)
    : _dataFolder(std::move(dataFolder))
    , _contentFolder(std::move(contentFolder))
    , _situation(std::move(situation))
    , _startsOver(startOver)
    , _servesJourneys(servesJourneys)
    , _tell(std::move(tell)) {
    std::filesystem::create_directories(_dataFolder);
    Spawn();
}

void PracticeProcess::AwaitReady() {
    std::string notices, settings;
    try {
        settings = AwaitSettings(notices);
    } catch (const Error& error) {
        throw Error("The practice server did not start.\n" + error.Message());
    }
    // This holds when it dies later.
    _startsOver = false;
    if (!notices.empty()) TellLater(notices);
    setenv("ORVANTA_SETTINGS", settings.c_str(), 1);
    _watcher = std::thread([this] { KeepAlive(); });
}

PracticeProcess::~PracticeProcess() {
    {
        // Closing the pipe tells the server to end. Flag and pipe change under one lock, so
        // SpawnAgain either sees the flag or has already stored the pipe of its new server, which
        // is then the one closed here.
        const std::lock_guard lock(_lifeMutex);
        _isEnding = true;
        close(_life);
    }
    if (_watcher.joinable()) {
        // The watcher reads the output to its end, collects the process and stops, as SpawnAgain
        // now returns false.
        _watcher.join();
    } else if (_answer >= 0) { // it was never waited for
        AwaitEnd();
    }
}

void PracticeProcess::Spawn() {
    int life[2], answer[2];
    // With O_CLOEXEC the child keeps only the ends that are copied to its input and output below.
    // If it also inherited our end of the life pipe, its input would never close.
    if (pipe2(life, O_CLOEXEC) != 0 || pipe2(answer, O_CLOEXEC) != 0) throw Error("There are no pipes left");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, life[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, answer[1], STDOUT_FILENO);
    // What it says would only disturb the game's own log.
    const std::string log = _dataFolder + "/server.log";
    // The first start empties the log. Later ones append, so the last words of a crashed server
    // are kept.
    const int mode = O_CREAT | O_WRONLY | (_process == 0 ? O_TRUNC : O_APPEND);
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, log.c_str(), mode, 0600);
    std::vector<std::string> words = {"orvanta", "--peer", "--data", _dataFolder, "--situation", _situation};
    if (!_contentFolder.empty()) words.insert(words.end(), {"--content", _contentFolder});
    if (_startsOver) words.push_back("--new-player");
    if (_servesJourneys) words.push_back("--for-journeys");
    std::vector<char*> arguments;
    // The pointers lead into `words`, which must not change from here until the process is
    // spawned.
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    const int failure = posix_spawn(&_process, "/proc/self/exe", &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    // The child's ends must be closed here, also after a failure. While we held answer[1] open,
    // ReadLine would never see the end of the output.
    close(life[0]);
    close(answer[1]);
    _life = life[1];
    _answer = answer[0];
    if (failure != 0) throw Error("The practice server can't be started with " + log + ": " + std::strerror(failure));
}

bool PracticeProcess::SpawnAgain() {
    const std::lock_guard lock(_lifeMutex);
    if (_isEnding) return false;
    // If there are no pipes for the new server, Spawn throws and -1 stays. So the destructor does
    // not close a number that may belong to another file by then.
    close(std::exchange(_life, -1));
    Spawn();
    return true;
}

int PracticeProcess::AwaitEnd() {
    int status = 0;
    // The pipe is closed before the wait, so a server that still writes gets an error and does not
    // block on a full pipe while we wait for it.
    close(std::exchange(_answer, -1));
    waitpid(_process, &status, 0);
    return status;
}

// Who ends by himself has said why. Who was killed may have better luck.
std::string PracticeProcess::AwaitSettings(std::string& notices) {
    constexpr int32_t mostTries = 3;
    for (int32_t tries = 1;; ++tries) {
        std::string line;
        while (line = ReadLine(_answer), !line.empty() && !line.starts_with(readyLine)) notices += line + "\n";
        if (!line.empty()) return line.substr(readyLine.size());
        const int status = AwaitEnd();
        // A server that was killed, or ended without a word, gets up to three starts in all. One
        // that ended by itself with a notice gets no other, and its notice becomes the error.
        if (!WIFSIGNALED(status) && !notices.empty()) throw Error(notices);
        if (tries < mostTries && SpawnAgain()) continue;
        const std::string end = WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "no reason given";
        throw Error(Format("{0}It ended {1} times while it started: {2}. {3}/server.log may tell more.", notices, tries,
                           end, _dataFolder));
    }
}

void PracticeProcess::TellLater(std::string text) const {
    // The watcher calls this too, so the text waits for a frame of the game. It takes copies,
    // because this object may be gone by then.
    Frame::Post([tell = _tell, text = std::move(text)] { tell(text); });
}

// The new server takes the ports of the old one, so the game finds it as it would after any broken line. Who ends by
// himself has said why, and would do so again.
void PracticeProcess::KeepAlive() try {
    while (true) {
        for (std::string line; line = ReadLine(_answer), !line.empty();) TellLater(std::move(line));
        const int status = AwaitEnd();
        if (WIFEXITED(status) && WEXITSTATUS(status) != 0) return Frame::Post([] { Application::Quit(1); });
        // These two signals are sent from outside and are no crash, so they are not logged. The
        // server is started again all the same.
        if (WIFSIGNALED(status) && WTERMSIG(status) != SIGKILL && WTERMSIG(status) != SIGTERM)
            zoLog::Error("PracticeProcess", std::string("The practice server crashed: ") + strsignal(WTERMSIG(status)));
        if (!SpawnAgain()) return;
        std::string notices;
        // The ready line is consumed here. Otherwise the loop above would show it to the player as
        // a notice.
        AwaitSettings(notices);
    }
} catch (const std::exception& error) {
    // An exception that left this thread's function would end the whole game, so it becomes a
    // notice.
    TellLater(std::string("The practice server has ended and did not start again.\n") + error.what());
}

} // namespace orvanta
