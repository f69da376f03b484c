#include "battle/projectiles/Bullet.h"

#include "core/tasks/Job.h"

namespace orvanta {

Bullet::~Bullet() = default;

} // namespace orvanta
