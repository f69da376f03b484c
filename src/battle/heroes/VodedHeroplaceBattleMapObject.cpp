#include "battle/heroes/VodedHeroplaceBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

VodedHeroplaceBattleMapObject::~VodedHeroplaceBattleMapObject() = default;

} // namespace orvanta
