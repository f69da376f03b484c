#include "battle/combat/AttackerBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

AttackerBattleMapObject::AttackerBattleMapObject() = default;
AttackerBattleMapObject::~AttackerBattleMapObject() = default;

} // namespace orvanta
