#include "battle/units/UnitTargeted.h"

#include "core/tasks/Job.h"

namespace orvanta {

UnitTargeted::~UnitTargeted() = default;

} // namespace orvanta
