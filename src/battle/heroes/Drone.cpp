#include "battle/heroes/Drone.h"

#include "core/tasks/Job.h"

namespace orvanta {

Drone::~Drone() = default;

} // namespace orvanta
