#include "battle/heroes/HeroplaceBattleMapObject.h"

#include "core/tasks/Job.h"

namespace orvanta {

HeroplaceBattleMapObject::~HeroplaceBattleMapObject() = default;

} // namespace orvanta
