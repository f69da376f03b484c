#include "battle/units/Healer.h"

#include "core/tasks/Job.h"

namespace orvanta {

Healer::~Healer() = default;

} // namespace orvanta
