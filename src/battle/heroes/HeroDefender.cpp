#include "battle/heroes/HeroDefender.h"

#include "battle/perks/HeroPerk.h"
#include "core/tasks/Job.h"

namespace orvanta {

HeroDefender::HeroDefender() = default;
HeroDefender::~HeroDefender() = default;

} // namespace orvanta
