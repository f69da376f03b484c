#include "features/squadwar/SquadWarHelper.h"

#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"

namespace orvanta {

bool SquadWarHelper::IsSquadWarBattle() {
    const LibModel& model = *StaticDependenciesHolder::LibModel;
    return model.IsSquadWarOpponent || model.SquadWarReplay;
}

} // namespace orvanta
