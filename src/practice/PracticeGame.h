#pragma once

#include "engine/base/tasks/Task.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeRules.h"
#include "practice/PracticeStatistics.h"

namespace orvanta {

class PracticeAgenda;
class PracticeCrowd;
class PracticePlayer;
class PracticeSquads;
class PracticeState;
class PracticeWars;
class Raid;
class SystemRequest;

// One sync request, and the answer that grows while it is dealt with. An answer that stays empty is not sent.
struct PracticeExchange {
    PracticePlayer& Player;
    const SystemRequest& Request;
    Ref<Dictionary> Answer = New<Dictionary>();
    Ref<Dictionary> System = New<Dictionary>(); // "system" of the answer
    bool NeedsWorld = false;                    // A command may set it: the answer then carries the player's world.
    Ref<Dictionary> Refusal;                    // More of the error's record, when a judge refuses the command.
    Ref<List> Errors = New<List>();             // one for each refusal
    bool IsRepeated = false;                    // This command was carried out before, and its answer was lost.
    bool AsksAgain = false;                     // He has not heard the answer to his last request.
    bool IsAstray = false;                      // He has ordered this in a world that is not his true one.
};

// The game server's part: players and their worlds. Every command is carried out here again, and counts only when it
// changes what the client says it changes.
class PracticeGame {
public:
    PracticeGame(std::string serverUrl, std::string dataFolder, std::string contentFolder, std::string situation);
    ~PracticeGame();

    Task<> LoadRules();
    bool AreRulesCurrent() const { return _areRulesCurrent; }
    Task<bool> RefreshContent();                  // true: the configuration is another one now
    bool IsOverdue(const PracticePlayer& player); // He plays by a former one for hours. Said once an hour.
    const PracticeContent& Content() const { return _content; }

    Ref<PracticePlayer> PlayerOf(const std::string& uid); // a new one begins with the content's first world
    void AddGuest(const std::string& uid);
    const std::string& DataFolder() const { return _dataFolder; }

    // The answer to a sync request; none when all is well and there is nothing to tell.
    Ref<Dictionary> Answer(PracticePlayer& player, const SystemRequest& request);

    // Features add to the answers here. A command is answered after it was carried out, and again when it is repeated.
    using Addition = std::function<void(PracticeExchange&)>;
    using CommandAddition = std::function<void(PracticeExchange&, const Dictionary& command)>;
    void OnCommand(std::string name, CommandAddition add) { _onCommand.emplace(std::move(name), std::move(add)); }
    void OnRequest(Addition add) { _onRequest.push_back(std::move(add)); } // after the request's commands
    void OnAnswer(Addition add) { _onAnswer.push_back(std::move(add)); }   // only when there is anything else to say
    void OnWorld(Addition add) { _onWorld.push_back(std::move(add)); }     // may still change the player's world
    // Before a player gets his world, after all that was due. His answer waits for the task.
    using Return = std::function<Task<>(Ref<PracticePlayer> player)>;
    void OnReturn(Return settle) { _onReturn.push_back(std::move(settle)); }
    Task<> SettleAbsence(Ref<PracticePlayer> player);
    Task<> RecallRules(Ref<PracticePlayer> player); // by which he has ordered what his program still holds
    // After a player's battle against another base, in a war as well, however it came to its end. The report is his.
    using Battle = std::function<void(const PracticePlayer& player, const Raid& raid, Dictionary& report)>;
    void OnBattle(Battle take) { _onBattle.push_back(std::move(take)); }
    void TellOfBattle(const PracticePlayer& player, const Raid& raid, Dictionary& report) const;
    // A battle that was cut off ends when its player returns. Whoever pays for battles asks for it before that.
    std::function<void()> TellOfCutOffBattles;
    std::function<int32_t(const PracticePlayer&)> FameToCome; // what he has won or lost in one of which they were told
    static constexpr int32_t WayOfCommand = 60; // Who has pressed a button in time may be heard so many seconds later.
    std::function<Ref<Dictionary>(Ref<Dictionary> answer)> Distort; // what a test makes of each answer to a player
    // A judge carries a command out in place of `Rules().Carry`, and answers as that does.
    using Judge = std::function<std::string(PracticeExchange&, const Dictionary& command)>;
    void SetJudge(std::string name, Judge judge) { _judges[std::move(name)] = std::move(judge); }
    PracticeRules& Rules() { return _rules; }

    PracticeState& State() const { return *_state; }
    PracticeStatistics& Statistics() { return _statistics; }
    Ref<List> NextPopups; // what the next answer tells the player to show
    void Save() const;
    void TrySave();                                     // What can't be saved now is saved later.
    static std::string TokenOf(const std::string& uid); // by which a player proves who he is
    int64_t NowMilliseconds() const;                    // also the moment of what happens by the agenda
    PracticeAgenda& Agenda() { return *_agenda; }
    void KeepAgenda();           // all that is due by now
    bool FollowsClients = false; // A journey's clock runs as fast as it likes, and the game's keeps up.
    const Situation& Played() const { return _content.Played(); }
    const std::vector<Ref<PracticePlayer>>& ComputerPlayers(); // Nothing that happens to them is saved.
    const std::vector<Ref<PracticePlayer>>& MissionBases();    // Nobody meets their owners elsewhere.
    std::vector<std::string> ComputerMembers() const;          // of the squad in which players begin
    PracticeSquads& Squads() { return *_squads; }
    PracticeWars& Wars() { return *_wars; }
    PracticeCrowd& Crowd() { return *_crowd; } // more computer players, who only fill the leaderboards

private:
    struct Edition { // of the content, with the rules that follow from it
        PracticeEdition Content;
        std::shared_ptr<PracticeRules::Book> Rules;
    };
    using EditionRef = std::shared_ptr<const Edition>;
    class Turn;

    void StartAnew();
    EditionRef GoBy(EditionRef edition); // gives the one before
    void CarryAll(PracticeExchange& exchange);
    std::string Carry(PracticeExchange& exchange, const Dictionary& record);
    void AnswerCommand(PracticeExchange& exchange, const Dictionary& record);
    void FollowClock(int32_t at);
    static void AddWorld(PracticeExchange& exchange);

    std::string _dataFolder, _statePath;
    Ref<PracticeState> _state;
    PracticeContent _content;
    PracticeRules _rules;
    bool _areRulesCurrent = false;
    EditionRef _newest, _present; // The game goes by another one only while it answers somebody.
    std::unique_ptr<PracticeAgenda> _agenda;
    bool _isUnsaved = false;
    std::unique_ptr<PracticeSquads> _squads;
    std::unique_ptr<PracticeWars> _wars;
    std::unique_ptr<PracticeCrowd> _crowd;
    std::vector<Ref<PracticePlayer>> _computerPlayers, _missionBases;
    std::map<std::string, Ref<PracticePlayer>> _guests; // by uid
    PracticeStatistics _statistics;
    struct Session {
        std::string Id;                         // who asked for the world last, plays
        Ref<Dictionary> Versions;               // what he was last told to load
        EditionRef Edition;                     // by which he plays until his next session
        int64_t CalledAt = 0;                   // the second when he last had to take the newest one
        bool IsAstray = false;                  // since a refusal, until he gets his true world
        int64_t OnlineSince = 0, LastHeard = 0; // seconds
        int32_t OnlineTime(int64_t now);
    };
    std::map<std::string, Session> _sessions; // by uid
    std::multimap<std::string, CommandAddition> _onCommand;
    std::map<std::string, Judge> _judges;
    std::vector<Addition> _onRequest, _onAnswer, _onWorld;
    std::vector<Return> _onReturn;
    std::vector<Battle> _onBattle;
};

} // namespace orvanta
