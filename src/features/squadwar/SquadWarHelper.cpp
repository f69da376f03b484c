#include "features/squadwar/SquadWarHelper.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "model/world/LibModel.h"

namespace orvanta {

bool SquadWarHelper::IsSquadWarBattle() {
    const LibModel& model = *StaticDependenciesHolder::LibModel;
    return model.IsSquadWarOpponent || model.SquadWarReplay;
}

static const RegisteredService<SquadWarHelper> service;

} // namespace orvanta
