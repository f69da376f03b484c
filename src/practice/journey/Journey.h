#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/base/tasks/Time.h"
#include "engine/outside/ScriptHost.h"

namespace orvanta {

class ChatNewSquadMessageFromServerSignal;
class JourneyWatch;
class UnitDonatedToUsSignal;

struct JourneyOptions {
    std::string File;
    std::string ShotFolder; // "" = no pictures
    int32_t Seed = 1;       // of what is random on the screen
    int32_t BusySeed = 0;   // of what the world does by itself; 0 = nothing
    float Speed = 20;       // seconds of the game in one of ours
};

// A Lua file that plays the game: content/journeys/README.md tells what it can do. It runs beside the real program and
// steps its clock, so ten minutes of the game take seconds. The program ends with it: exit code 0, or 1 and a line
// for each thing that went wrong.
class Journey {
public:
    explicit Journey(JourneyOptions options); // before the application begins
    ~Journey();
    void Start();
    static std::string SituationOf(const std::string& file); // Its first line names one, or it is the outpost.

private:
    void AddFunctions();
    void AddReports();
    void AddWorld();
    void AddSessions();
    void AddTalk();
    void AddBusyWorld();
    void AddEyes();
    void AddHands();
    void AddWatch();
    int32_t Report(const std::string& failure); // gives the exit code
    void AddAssets();
    void Listen();
    void OnChat(const ChatNewSquadMessageFromServerSignal& signal);
    void OnDonation(const UnitDonatedToUsSignal& signal);
    Task<> TellServer(std::string path, std::string text);
    Task<> Play();
    void FollowCommands();
    bool Step(); // false: it is over
    void MoveClock();
    // What a frame of so many seconds needs besides, to keep up with the server.
    float CatchUp(float frame);

    JourneyOptions _options;
    ManualTime _clock;
    std::unique_ptr<ScriptHost> _script;
    std::unique_ptr<JourneyWatch> _watch;
    bool _followsCommands = false, _isInScript = false;
    int32_t _framesSincePress = 1000;
    int32_t _untold = 0;         // requests that the practice server has not answered yet
    double _passing = 0;         // seconds that the script lets go by
    double _longestFrame = 2;    // so many of them at once
    double _lastFrame = 0;       // seconds of the game's own time
    int32_t _framesASecond = 30; // of the game's own time
    double _behind = 0;          // our seconds that the game's clock has missed, up to the next
    std::chrono::steady_clock::time_point _countedAt = std::chrono::steady_clock::now();
    std::map<std::string, std::string> _heard; // what others said or gave, and who
};

} // namespace orvanta
