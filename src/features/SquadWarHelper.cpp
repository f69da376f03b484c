/*
 * Tells whether the battle belongs to a squad war; a squad war opponent or a squad war replay is
 * enough.
 */
#include "features/SquadWarHelper.h"

#include "app/StaticDependenciesHolder.h"
#include "model/LibModel.h"

namespace orvanta {

bool SquadWarHelper::IsSquadWarBattle() {
    const LibModel& model = *StaticDependenciesHolder::LibModel;
    return model.IsSquadWarOpponent || model.SquadWarReplay;
}

} // namespace orvanta
