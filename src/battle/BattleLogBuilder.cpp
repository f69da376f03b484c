/*
 * Keeps one battle log for the whole program, built on first use.
 */
#include "battle/BattleLogBuilder.h"

#include "sync/Badge.h"

namespace orvanta {

LogEntry::~LogEntry() = default;

BattleLogBuilder& BattleLogBuilder::Instance() {
    static BattleLogBuilder builder;
    return builder;
}

} // namespace orvanta
