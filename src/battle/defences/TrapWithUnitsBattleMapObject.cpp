#include "battle/defences/TrapWithUnitsBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

TrapWithUnitsBattleMapObject::~TrapWithUnitsBattleMapObject() = default;

} // namespace orvanta
