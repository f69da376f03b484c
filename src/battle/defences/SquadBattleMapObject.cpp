#include "battle/defences/SquadBattleMapObject.h"

#include "battle/units/UnitTargeted.h"
#include "core/tasks/Job.h"

namespace orvanta {

SquadBattleMapObject::SquadBattleMapObject() = default;
SquadBattleMapObject::~SquadBattleMapObject() = default;

} // namespace orvanta
