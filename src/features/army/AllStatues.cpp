#include "features/army/AllStatues.h"

#include "features/squadwar/SquadWarHelper.h"

namespace orvanta {

bool AllStatues::UseObeliskBuffs() {
    return !SquadWarHelper::IsSquadWarBattle();
}

} // namespace orvanta
