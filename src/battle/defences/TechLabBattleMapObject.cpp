#include "battle/defences/TechLabBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

TechLabBattleMapObject::~TechLabBattleMapObject() = default;

} // namespace orvanta
