#include "battle/defences/DronBayBattleMapObject.h"

#include "core/tasks/Job.h"
#include "views/drones/DronBayHpBuff.h"

namespace orvanta {

DronBayBattleMapObject::DronBayBattleMapObject() = default;
DronBayBattleMapObject::~DronBayBattleMapObject() = default;

} // namespace orvanta
