#pragma once

#include "core/values/Int2.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Badge;

enum class UnitLogAction : int32_t { A = 0, D = 1, M = 2, De = 3, Sq = 4 }; // attack, deploy, move, destroyed, squad
BOOST_DESCRIBE_ENUM(UnitLogAction, A, D, M, De, Sq)
enum class BuildingLogAction : int32_t { A = 0, De = 1 }; // attack, destroyed
BOOST_DESCRIBE_ENUM(BuildingLogAction, A, De)
enum class BattleLogAction : int32_t { S = 0, E = 1 }; // start, end
BOOST_DESCRIBE_ENUM(BattleLogAction, S, E)

// The server compares the texts with its own battle, character by character.

struct LogEntry : RefCounted {
    ~LogEntry() override;
    virtual std::string ToString() const = 0;
    int64_t TimeStamp = 0; // milliseconds since the battle began; of a LogEntryBattle, the server's
};

struct LogEntryBattle : LogEntry {
    BattleLogAction Action{};
    std::string ToString() const override;
};

struct LogEntryUnit : LogEntry {
    UnitLogAction Action{};
    std::string ToString() const override;
};

struct LogEntryUnitAttack : LogEntryUnit {
    int32_t TargetId = 0; // -1: no single target
    std::string ToString() const override;
};

struct LogEntryUnitMoveDeploy : LogEntryUnit {
    int32_t X = 0, Y = 0;
    bool Squad = false, Hero = false, Ignore = false; // Ignore: not a deployment of the player's own
    int32_t HeroId = 0, TargetId = 0, PerkUnitCode = 0, ZergCellId = 0;
    std::string ToString() const override;
};

struct LogEntrySquadDeploy : LogEntryUnit {
    int32_t Period = 0, X = 0, Y = 0;
    Ref<orvanta::Badge> Badge;
    std::string Key;
    std::string ToString() const override;
};

struct LogEntryInsavionPerkeploy : LogEntryUnit {
    int32_t X = 0, Y = 0;
    std::string Key;
    std::string ToString() const override;
};

struct LogEntryBuilding : LogEntry {
    BuildingLogAction Action{};
    std::string ToString() const override;
};

struct LogEntryBuildingAttack : LogEntryBuilding {
    std::string TargetIndex;
    std::string ToString() const override;
};

struct LogEntryAirDisruptor : LogEntry {
    int32_t DisruptorID = 0, TargetID = 0;
    Vector3 DisruptorPos{}, TargetPos{}, Direction{}, MoveVector{};
    Int2 Destination;
    std::string ToString() const override;
};

// The log of the present battle: what each unit and building does, and when. A unit's key is its code, "i", its number,
// then "g" when the server does not compare it, and "p" for steps of its path: "201i0". Between `Clear` and the start
// of the next battle, units and buildings are not heard.
class BattleLogBuilder {
public:
    static constexpr std::string_view BATTLE_KEY = "battle", DISRUPTOR_KEY = "disruptor";

    static BattleLogBuilder& Instance();

    using Entries = std::vector<Ref<LogEntry>>;
    using Logs = OrderedMap<std::string, Entries>;
    Logs BattleLog, UnitsLog, BuildingsLog;
    Ref<LogEntrySquadDeploy> SquadDeploy; // none: the squad didn't help
    Entries InvasionPerksHelp;

    // Units take their numbers from these. The first is the log's own count; whoever uses the others raises them first.
    int32_t UnitsDeployed = 0, DefendersDeployed = 0, IgnoreDeployUnitsDeployed = 0;

    // Times are the server's milliseconds.
    void AddBattleEntry(int64_t timeStamp, BattleLogAction action);
    struct UnitAct {
        UnitLogAction Action{};
        Int2 Cell;               // of all acts but an attack
        int32_t AttackedId = -1; // of an attack
        bool Hero = false, NotSent = false, Squad = false, Ignore = false;
        int32_t ZergCellId = 0, HeroId = 0, TargetId = 0, PerkUnitCode = 0;
        std::string_view KeySuffix;
    };
    void AddEntryUnit(int32_t unitCode, int32_t unitNumber, int64_t timeStamp, const UnitAct& act);
    void AddEntryBuilding(int32_t objectId, int64_t timeStamp, BuildingLogAction action, int32_t attackedUnit = -1);
    void AddEntrySquadDeploy(int32_t unitCode, int32_t unitNumber, int64_t timeStamp, UnitLogAction action,
                             const Int2& cell, Ref<Badge> badge, int32_t period);
    void AddEntryInvasionHelp(int32_t unitCode, int64_t timeStamp, const Int2& cell);
    void AddDisruptorEntry(Ref<LogEntryAirDisruptor> entry); // its time counts from the start already

    std::string ToString() const { return _text; }
    int64_t BattleStartedTime() const { return _battleStartedTime; }
    int64_t BattleEndTime() const { return _battleEndTime != 0 ? _battleEndTime : _battleStartedTime; }
    bool IsEmpty() const;
    void Clear();

    // A development aid for replays: each new line is held against the text that was recorded, until one differs.
    void CompareWith(std::string serverLog, Callback<void()> onMismatch);
    bool ErrorWas() const { return _errorWas; }

private:
    template <class Entry> Ref<Entry> NewEntry(int64_t timeStamp) const;
    void Write(std::string_view key, const LogEntry& entry);
    void CompareLogs();

    int64_t _battleStartedTime = 0, _battleEndTime = 0;
    bool _logEnded = false, _errorWas = false;
    std::string _text, _serverLog;
    Callback<void()> _onMismatch;
};

} // namespace orvanta
