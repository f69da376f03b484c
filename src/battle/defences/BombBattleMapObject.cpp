#include "battle/defences/BombBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

BombBattleMapObject::~BombBattleMapObject() = default;

} // namespace orvanta
