#pragma once

namespace orvanta {

struct ApplicationOptions;

// The practice server as a process of its own: `orvanta --peer`. With `--practice` the game starts one and ends it with
// itself, so the two share nothing but the wire and the settings file.
class PracticeProcess {
public:
    static int32_t Run(ApplicationOptions options, const std::string& situation); // the server's main function

    // Waits until it is ready. Starting over forgets all players.
    PracticeProcess(const std::string& dataFolder, const std::string& contentFolder, const std::string& situation,
                    bool startOver);
    ~PracticeProcess();
    PracticeProcess(const PracticeProcess&) = delete;

private:
    int32_t _process = 0;
    int _life = -1; // the server ends when this pipe does
};

} // namespace orvanta
