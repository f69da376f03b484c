#pragma once

namespace orvanta {

struct ApplicationOptions;

// The practice server as a process of its own: `orvanta --peer`. With `--practice` the game starts one and ends it with
// itself, so the two share nothing but the wire and the settings file. One that dies is started again.
class PracticeProcess {
public:
    static int32_t Run(ApplicationOptions options, const std::string& situation,
                       bool startOver);            // the server's main function
    static void TellPlayer(std::string_view line); // from the server, before it is ready

    // Waits until it is ready, or throws its reason. Starting over forgets all players.
    PracticeProcess(std::string dataFolder, std::string contentFolder, std::string situation, bool startOver);
    ~PracticeProcess();
    PracticeProcess(const PracticeProcess&) = delete;

    const std::string& Notices() const { return _notices; } // what the server has told the player while it started

private:
    void Spawn(bool startOver);
    std::string AwaitReady(std::string& notices); // the path of its settings; "" when it has ended instead
    void KeepAlive();

    std::string _dataFolder, _contentFolder, _situation, _notices;
    int32_t _process = 0;
    int _answer = -1;
    std::mutex _lifeMutex;
    int _life = -1; // the server ends when this pipe does
    bool _isEnding = false;
    std::thread _watcher;
};

} // namespace orvanta
