#pragma once

#include "engine/base/tasks/Task.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeRules.h"
#include "practice/PracticeStatistics.h"

namespace orvanta {

class PracticePlayer;
class PracticeState;
class SystemRequest;

// The game server's part: players and their worlds. Every command is carried out here again, and counts only when it
// changes what the client says it changes.
class PracticeGame {
public:
    PracticeGame(std::string serverUrl, std::string dataFolder, std::string contentFolder);
    ~PracticeGame();

    Task<> LoadRules();
    bool AreRulesCurrent() const { return _areRulesCurrent; }
    Task<bool> RefreshContent(); // true: the configuration is another one now
    const PracticeContent& Content() const { return _content; }

    Ref<PracticePlayer> PlayerOf(const std::string& uid); // a new one begins with the content's first world

    // The answer to a sync request; none when all is well and there is nothing to tell.
    Ref<Dictionary> Answer(PracticePlayer& player, const SystemRequest& request);

    PracticeState& State() const { return *_state; }
    PracticeStatistics& Statistics() { return _statistics; }
    Ref<List> NextPopups; // what the next answer tells the player to show
    void Save() const;
    int64_t NowMilliseconds() const;
    Ref<Dictionary> OpponentWorld() const;
    static const std::vector<std::string>& ComputerMembers(); // of the squad

private:
    struct Verdict {
        std::string Error; // its code; "" when all commands are carried out
        int32_t ActionNumber = 0;
        bool AsksForSquad = false;
    };
    Verdict CarryAll(PracticePlayer& player, const SystemRequest& request);
    std::string Carry(PracticePlayer& player, const Dictionary& record);
    void FollowClock(int32_t at);
    static std::string TokenOf(const PracticePlayer& player); // proves who he is
    void AddWorld(Dictionary& answer, Dictionary& system, PracticePlayer& player);
    static Ref<List> Messages(const PracticePlayer& player); // of the inbox: gifts that he has not taken yet
    void AddSquad(Dictionary& answer, Dictionary& system) const;

    std::string _statePath;
    PracticeContent _content;
    PracticeRules _rules;
    bool _areRulesCurrent = false;
    Ref<PracticeState> _state;
    PracticeStatistics _statistics;
    struct Session {
        std::string Id;           // who asked for the world last, plays
        Ref<Dictionary> Versions; // what he was last told to load
    };
    std::map<std::string, Session> _sessions; // by uid
};

} // namespace orvanta
