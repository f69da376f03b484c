#include "battle/defences/Barrier.h"

#include "core/tasks/Job.h"

namespace orvanta {

Barrier::~Barrier() = default;

} // namespace orvanta
