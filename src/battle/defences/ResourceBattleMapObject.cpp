#include "battle/defences/ResourceBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

ResourceBattleMapObject::~ResourceBattleMapObject() = default;

} // namespace orvanta
