#include "battle/defences/BlackHoleBombBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

BlackHoleBombBattleMapObject::~BlackHoleBombBattleMapObject() = default;

} // namespace orvanta
