#include "battle/combat/BattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

BattleMapObject::BattleMapObject() = default;
BattleMapObject::~BattleMapObject() = default;

} // namespace orvanta
