#include "battle/heroes/Hero.h"

#include "core/tasks/Job.h"
#include "views/battle/HeroColliderHelper.h"

namespace orvanta {

Hero::Hero() = default;
Hero::~Hero() = default;

} // namespace orvanta
