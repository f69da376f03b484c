#include "battle/defences/CCWithCannonBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

CCWithCannonBattleMapObject::~CCWithCannonBattleMapObject() = default;

} // namespace orvanta
