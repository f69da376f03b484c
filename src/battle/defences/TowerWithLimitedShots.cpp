#include "battle/defences/TowerWithLimitedShots.h"

#include "core/tasks/Job.h"

namespace orvanta {

TowerWithLimitedShots::~TowerWithLimitedShots() = default;

} // namespace orvanta
