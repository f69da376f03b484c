#pragma once

namespace orvanta {

struct ApplicationOptions;

// The practice server as a process of its own: `orvanta --peer`. With `--practice` the game starts one and ends it with
// itself, so the two share nothing but the wire and the settings file. One that dies is started again.
class PracticeProcess {
public:
    // The server's main function
    static int32_t Run(ApplicationOptions options, const std::string& situation, bool startOver, bool servesJourneys);
    static void TellPlayer(std::string_view line); // from the server, one line
    // `end` is called when the starter is gone, however that came: he holds the other end of our input.
    static void EndWithStarter(std::function<void()> end);

    using Tell = std::function<void(const std::string& text)>; // in a frame of the game

    // Starts it; the game may open its window meanwhile. No content folder: the one beside the program. Starting over
    // forgets all players.
    PracticeProcess(std::string dataFolder, std::string contentFolder, std::string situation, bool startOver,
                    bool servesJourneys, Tell tell);
    ~PracticeProcess();
    PracticeProcess(const PracticeProcess&) = delete;

    void AwaitReady(); // throws why it did not start

private:
    void Spawn();
    bool SpawnAgain();                               // false: the game ends
    std::string AwaitSettings(std::string& notices); // their path, when the server is ready; throws why it is not
    int AwaitEnd();                                  // how it has ended
    void KeepAlive();
    void TellLater(std::string text) const;

    std::string _dataFolder, _contentFolder, _situation;
    bool _startsOver, _servesJourneys;
    Tell _tell;
    int32_t _process = 0;
    int _answer = -1;
    std::mutex _lifeMutex;
    int _life = -1; // the server ends when this pipe does
    bool _isEnding = false;
    std::thread _watcher;
};

} // namespace orvanta
