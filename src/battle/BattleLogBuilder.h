#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Badge;

enum class UnitLogAction : int32_t { A = 0, D = 1, M = 2, De = 3, Sq = 4 }; // attack, deploy, move, destroyed, squad
BOOST_DESCRIBE_ENUM(UnitLogAction, A, D, M, De, Sq)

struct LogEntry : RefCounted {
    ~LogEntry() override;
    int64_t TimeStamp = 0; // milliseconds since the battle began
};

struct LogEntryUnit : LogEntry {
    UnitLogAction Action{};
};

struct LogEntryUnitMoveDeploy : LogEntryUnit {
    int32_t X = 0, Y = 0;
    bool Squad = false, Hero = false, Ignore = false; // Ignore: not a deployment of the player's own
    int32_t HeroId = 0, TargetId = 0, PerkUnitCode = 0, ZergCellId = 0;
};

struct LogEntrySquadDeploy : LogEntryUnit {
    int32_t Period = 0, X = 0, Y = 0;
    Ref<orvanta::Badge> Badge;
    std::string Key;
};

struct LogEntryInsavionPerkeploy : LogEntryUnit {
    int32_t X = 0, Y = 0;
    std::string Key;
};

// The log of the present battle. A unit's key is its code, "i", its number, then "g" when the server does not compare
// it, and "p" for steps of its path: "201i0".
class BattleLogBuilder {
public:
    static BattleLogBuilder& Instance();

    using Entries = std::vector<Ref<LogEntry>>;
    OrderedMap<std::string, Entries> UnitsLog;
    Ref<LogEntrySquadDeploy> SquadDeploy; // none: the squad didn't help
    Entries InvasionPerksHelp;
    int64_t battleStartedTime = 0; // server milliseconds

    std::string ToString() const; // the full text
};

} // namespace orvanta
