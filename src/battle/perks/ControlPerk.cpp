#include "battle/perks/ControlPerk.h"

#include "core/tasks/Job.h"

namespace orvanta {

ControlPerk::~ControlPerk() = default;

} // namespace orvanta
