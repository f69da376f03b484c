/*
 * Lets obelisk buffs count everywhere but in squad war battles.
 */
#include "tools/builder/AllStatues.h"

#include "features/SquadWarHelper.h"

namespace orvanta {

bool AllStatues::UseObeliskBuffs() {
    return !SquadWarHelper::IsSquadWarBattle();
}

} // namespace orvanta
